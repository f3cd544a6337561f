/*
 * Tests three text components frame by frame: symbol texts that hide outside the reels, links
 * under a finger, and typing letter by letter. The typing tests share a fixture that makes the
 * sound objects and finds out how many letters are visible by drawing the text into a painter that
 * only counts.
 */
#include "engine/drawing/Painter.h"
#include "sound/GameSounds.h"
#include "sound/VoraSoundManager.h"
#include "ui/Neighbours.h"
#include "ui/widgets/OpenHyperlinks.h"
#include "ui/widgets/SymbolTextHider.h"
#include "ui/widgets/TextWriterEffect.h"
#include "ui/widgets/WidgetTest.h"

namespace {

TEST_F(WidgetTest, TextsOfSymbolsShowOnlyInsideTheReels) {
  neighbours::reelWindow.Plug([] { return neighbours::ReelWindow{100, -100}; });
  auto symbol = Object::Make("symbol");
  auto text = Object::Make("value", symbol)->Add<Text>();
  text->GetObject().Add<SymbolTextHider>();
  // The bounds themselves still show the text; half a unit beyond them hides it.
  for (auto [y, isShown] : {std::pair(100.f, true), {100.5f, false}, {-100.f, true}, {-100.5f, false}, {0.f, true}}) {
    symbol->place.SetWorldPosition({0, y});
    game.Frame();
    EXPECT_EQ(text->IsEnabled(), isShown) << y;
  }
  neighbours::reelWindow.Unplug();
  // The symbol was left at height 0, inside the former bounds, so only the lack of a window can
  // keep this text hidden.
  auto outside = Object::Make("value", symbol)->Add<Text>();
  outside->GetObject().Add<SymbolTextHider>();
  game.Frame();
  EXPECT_FALSE(outside->IsEnabled());
}

TEST_F(WidgetTest, LinksLightUpAndTellTheirId) {
  auto links = Open<OpenHyperlinks>(R"(
    <text name="terms" component="OpenHyperlinks" initOnStart="true" openUrlOnClick="false"
          width="900"><![CDATA[<link=a>First</link><link=b>Second</link> and no link]]></text>)");
  links->OnClickedHyperLink.Add([&](const std::string& id) { told += id + " "; });
  auto text = links->Get<Text>();
  // Letters are counted without the tags: First is 0 to 4, Second 5 to 10, and 15 lies behind both
  // links.
  auto placeOf = [&](int letter) {
    return WorldToScreen(text->GetPlace().LocalToWorld(text->LetterBox(letter).Center()));
  };
  Color usual = text->LetterColor(0);
  Input::Press(0, placeOf(2));
  game.Frame();
  EXPECT_TRUE(links->isLinkHighlighted());
  EXPECT_EQ(text->LetterColor(4), links->hoverColor);
  EXPECT_EQ(text->LetterColor(5), usual);
  Input::Move(0, placeOf(7));
  game.Frame();
  EXPECT_EQ(text->LetterColor(0), usual);
  EXPECT_EQ(text->LetterColor(5), links->hoverColor);
  Input::Release(0, placeOf(7));
  game.Frame();
  EXPECT_EQ(text->LetterColor(5), usual);
  // The release over Second has already told b, though the press began on First. This tap beside
  // the links must add nothing.
  game.TapAt(placeOf(15));
  EXPECT_EQ(Told(), "b ");
}

class TextWriterTest : public WidgetTest {
 protected:
  // The members writer and text are made before this body runs, so the text exists before the
  // sound objects. They are needed only once typing starts.
  TextWriterTest() {
    setenv("VORA_SILENT", "1", 1);
    Object::Make("player")->Add<VoraSoundManager>();
    Object::Make("sounds")->Add<GameSounds>();
  }
  static bool IsTypingHeard() {
    for (auto& source : World::FindAll<SoundSource>())
      if (source->IsPlaying() && source->clip->name == "typing") return true;
    return false;
  }
  size_t CountDrawn() {
    struct : Painter {
      void Triangles(const std::shared_ptr<Texture>&, std::span<const Vertex> corners, std::span<const int>) override {
        // Each letter comes as four corners: 12 corners count as 3.
        letters += corners.size() / 4;
      }
      void LimitTextures(Vec2) override {}
      float PixelsPerUnit() const override { return 1; }
      size_t letters = 0;
    } painter;
    text->Draw(painter);
    return painter.letters;
  }
  Ref<TextWriterEffect> writer = Open<TextWriterEffect>(R"(<text component="TextWriterEffect" outline="0"/>)");
  Ref<Text> text = writer->Get<Text>();
};

TEST_F(TextWriterTest, TypesLetterByLetter) {
  writer->RunTyper("hé<br/>y");
  // The first count is taken before any frame, since without a delay the first letter shows at
  // once. The accented letter is two bytes but counts once, and the break draws nothing, hence 1,
  // 2, 3.
  std::vector<size_t> seen{CountDrawn()};
  for (int i = 0; i < 40; ++i) {
    game.Frame(0.01);
    if (CountDrawn() != seen.back()) seen.push_back(CountDrawn());
    EXPECT_EQ(IsTypingHeard(), writer->GetState());
    EXPECT_EQ(text->Value(), "hé\ny") << "each word stands where it will stay";
  }
  EXPECT_EQ(seen, (std::vector<size_t>{1, 2, 3}));
  EXPECT_FALSE(writer->GetState());
}

TEST_F(TextWriterTest, AnotherTextASkipOrAHiddenScreenEndTheTyping) {
  writer->RunTyper("AAAAAAAAAAAAAAAAAAAA");
  game.Run(0.1);
  // Three of twenty letters or so are out when this call silences them. At 0.4 seconds its own
  // delay of 0.5 still keeps the label empty; at 0.8 the new text stands.
  writer->RunTyper("bbbb", 0.5f);
  EXPECT_FALSE(IsTypingHeard());
  game.Run(0.4);
  EXPECT_EQ(text->Value(), "");
  game.Run(0.4);
  EXPECT_EQ(text->Value(), "bbbb") << "nothing of the first is mixed in";

  writer->RunTyper("a long story");
  game.Run(0.1);
  writer->SkipToFullText();
  EXPECT_EQ(text->Value(), "a long story");
  game.Run(0.1);
  EXPECT_FALSE(IsTypingHeard() || writer->GetState());

  writer->RunTyper("another long story");
  game.Run(0.1);
  // Hiding the object must end the typing with the full text in place, not cut it off.
  text->GetObject().SetActive(false);
  game.Frame();
  EXPECT_FALSE(IsTypingHeard() || writer->GetState());
  EXPECT_EQ(text->Value(), "another long story");
}

}  // namespace
