/*
 * Checks what the design records do to real texts, images and buttons on the main canvas. Texts
 * and buttons get their designs from JSON, as from the server, while countdowns get theirs built
 * in place. The countdown test depends on its order: game.Run moves time on, so what it expects of
 * the first timer follows from all the runs before.
 */
#include "screens/DynamicPopupDesignUtilis.h"

#include "records/design/PopupDesign.h"
#include "screens/ScreensRoomTest.h"

namespace {

using objectLogic::convertFromJSON;

class DesignTest : public ScreensRoomTest {
 protected:
  template <class T>
  Ref<T> Make(const char* name) {
    auto object = Object::Make(name, neighbours::mainCanvas());
    object->place.MakeRect();
    return object->Add<T>();
  }
};

TEST_F(DesignTest, TextsLookAsTheServerDrewThem) {
  auto text = Make<Text>("text");
  // No design can ask for this alignment, so finding it again below proves that "justify" changed
  // nothing.
  text->align = Align::BottomLeft;
  auto design = convertFromJSON<objectLogic::GeneralText>(R"({
      "text": "50% more", "left": 20, "top": -30, "width": 400, "height": 80, "fontSize": 44, "autoSize": true,
      "align": "justify", "color": "#FF0000", "colorUnity": {"r": 0, "g": 1, "b": 0, "a": 1},
      "outline": {"x": 2, "y": -3, "colorUnity": {"r": 0, "g": 0, "b": 1, "a": 1}}})");
  DynamicPopupDesignUtilis::SetTextDesign(*design, text, neighbours::mainCanvas());
  // color and colorUnity disagree in this design: red must win as long as the string is there, and
  // green once it is emptied. The outline has no color string, so its blue comes from colorUnity.
  EXPECT_EQ(game.Read("50% more"), "50% more");
  EXPECT_EQ(text->GetPlace().AnchoredPosition(), (Vec2{20, -30}));
  EXPECT_EQ(text->GetPlace().Size(), (Vec2{400, 80}));
  EXPECT_EQ(text->maxSize, 44);
  EXPECT_EQ(text->align, Align::BottomLeft);
  EXPECT_EQ(text->color, (Color{1, 0, 0, 1}));
  EXPECT_EQ(text->outline, (TextOutline{3, Color{0, 0, 1, 1}}));
  EXPECT_EQ(text->shadow, TextShadow());

  design->color = "";
  design->align = "Right";
  DynamicPopupDesignUtilis::SetTextDesign(*design, text, neighbours::mainCanvas());
  EXPECT_EQ(text->color, (Color{0, 1, 0, 1}));
  EXPECT_EQ(text->align, Align::MiddleRight);
}

TEST_F(DesignTest, ButtonsWithoutASizeKeepThatOfTheirPicture) {
  auto picture = Make<Image>("buy");
  auto button = picture->GetObject().Add<Button>();
  auto design = convertFromJSON<objectLogic::BuyButton>(
      R"({"spriteName": "button_green", "scale": 0.5, "rotation": 90, "left": 5, "top": 7})");
  // Without a design the call must return before it touches the button.
  DynamicPopupDesignUtilis::SetButton(nullptr, button);
  DynamicPopupDesignUtilis::SetButton(design.get(), button);
  // The design names neither width nor height, so both are 0: the scale applies and the picture
  // gives the size.
  EXPECT_EQ(picture->GetPlace().Size(), picture->sprite->PixelSize());
  EXPECT_EQ(picture->GetPlace().LocalScale(), (Vec2{0.5f, 0.5f}));
  EXPECT_EQ(picture->GetPlace().LocalRotation(), 90);
  EXPECT_EQ(picture->GetPlace().LocalPosition(), (Vec2{5, 7}));
}

TEST_F(DesignTest, CountdownsRunWithTheirSale) {
  auto timer = Make<Text>("timer");
  auto run = [&](objectLogic::CoinsMultiPopupTimer design) {
    design.text = "Ends in ";
    DynamicPopupDesignUtilis::SetTimer(timer, design);
    game.Run(0.1);
    return timer->Value();
  };
  using namespace std::chrono;
  // About 90.4 seconds are left after the short run; rounded to 90, less the running one, that is
  // 1 minute 29.
  EXPECT_EQ(run({.endDate = Clock::Utc() + 90500ms}), "0:1:29");
  game.Run(1);
  EXPECT_EQ(timer->Value(), "0:1:28");
  timer->GetObject().SetActive(false);
  game.Run(30);
  timer->GetObject().SetActive(true);
  game.Run(1);
  EXPECT_EQ(timer->Value(), "0:0:58") << "time goes on while it is hidden";
  game.Run(70);
  EXPECT_EQ(timer->Value(), "Ends in 00 00 00 00");
  // Each further design gets a new text, since the job on the former one goes on writing to it.
  timer = Make<Text>("another");
  EXPECT_EQ(run({.endDate = Clock::Utc() + 1500h + 30min + 500ms}), "1,500:29:59");
  timer = Make<Text>("third");
  EXPECT_EQ(run({}), "Ends in 00 00 00 00");
  Plug(neighbours::secondsLeftOfSale, [] { return 3601; });
  timer = Make<Text>("fourth");
  // 3601 seconds less the running one are 3600, exactly an hour.
  EXPECT_EQ(run({}), "1:0:0");
}

}  // namespace
