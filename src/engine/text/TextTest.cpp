/*
 * One Text in a rectangle of 400 by 100 is laid out or drawn, and its sizes, letters and quads are
 * checked. Sizes are asked for straight after a setting changes, with no draw in between, so a
 * layout kept from before the change would fail here. Where the picture matters, the text draws
 * into a painter that only records corners. The world is cleared after each test, but the time
 * allowed for making letter pictures is not part of it and has to be put back by hand.
 */
#include "engine/text/Text.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"
#include "engine/basics/Format.h"
#include "engine/drawing/Painter.h"
#include "engine/text/GlyphPictures.h"

namespace engine {
namespace {

class CountingPainter : public Painter {
 public:
  void Triangles(const std::shared_ptr<Texture>&, std::span<const Vertex> vertices, std::span<const int>) override {
    // Four vertices make a quad, so eight of them leave entries 0 and 4, and the size of the list
    // is the number of pictures drawn.
    for (std::size_t i = 0; i < vertices.size(); i += 4) quads.push_back(vertices[i]);
  }
  void LimitTextures(Vec2) override {}
  float PixelsPerUnit() const override { return 1; }
  // Clearing first makes the result belong to this draw alone, and lets the list be used again
  // after it was moved out.
  std::vector<Vertex> Take(Text& text) {
    quads.clear();
    text.Draw(*this);
    return std::move(quads);
  }
  std::vector<Vertex> quads;  // their first corners
};

class TextTest : public testing::Test {
 protected:
  // The rectangle lies around its own origin: x runs from -200 to 200 and y from -50 to 50, which
  // the points in the tests below rely on.
  void SetUp() override { text->GetPlace().SetSize({400, 100}); }
  void TearDown() override { World::Clear(); }
  Ref<Text> text = Object::Make("text")->Add<Text>();
  CountingPainter painter;
};

// The first two numbers differ in every digit but not in width, so digits must share one advance.
// An empty text has no height either, not that of one line.
TEST_F(TextTest, KnowsItsSizeWithoutBeingDrawn) {
  text->Set("1,000");
  const Vec2 short1 = text->LaidOutSize();
  text->Set("9,888");
  EXPECT_FLOAT_EQ(text->LaidOutSize().x, short1.x) << "counters must not jitter";
  text->Set("10,000");
  EXPECT_GT(text->LaidOutSize().x, short1.x);
  EXPECT_FLOAT_EQ(text->LaidOutSize().y, short1.y);
  text->size *= 2;
  EXPECT_FLOAT_EQ(text->LaidOutSize().y, short1.y * 2);
  text->Set("");
  EXPECT_EQ(text->LaidOutSize(), Vec2());
}

TEST_F(TextTest, WrapsBetweenWords) {
  text->Set("Your reward is waiting for you");
  // At a width of 400 the sentence takes two lines, so half its height is one.
  const float line = text->LaidOutSize().y / 2;
  EXPECT_LE(text->LaidOutSize().x, 400);
  // A margin of 150 leaves 250 for the letters, which makes three lines.
  text->margins.left = 150;
  EXPECT_FLOAT_EQ(text->LaidOutSize().y, line * 3);
  // The margin still counts: 250 - 150 leaves 100.
  text->GetPlace().SetWidth(250);  // narrower than a word: it is cut
  EXPECT_GT(text->LaidOutSize().y, line * 5);
  EXPECT_LE(text->LaidOutSize().x, 100);
  text->wraps = false;
  EXPECT_FLOAT_EQ(text->LaidOutSize().y, line);
  EXPECT_GT(text->LaidOutSize().x, 400);
}

TEST_F(TextTest, FindsTheSizeThatFits) {
  text->autoSize = true;
  text->minSize = 10;
  text->maxSize = 60;
  text->Set("Win");
  EXPECT_FLOAT_EQ(text->LaidOutFontSize(), 60);
  text->Set("Come back tomorrow for twice as much and invite a friend to get more of it");
  EXPECT_GT(text->LaidOutFontSize(), 20);
  EXPECT_LT(text->LaidOutFontSize(), 40);
  EXPECT_LE(text->LaidOutSize().x, 400.5f);
  EXPECT_LE(text->LaidOutSize().y, 100.5f);
  // The whole sentence now has to fit 400 on one line, so the height no longer decides the size.
  text->wraps = false;
  EXPECT_LT(text->LaidOutFontSize(), 14);
  text->minSize = 20;  // runs over rather than getting smaller
  EXPECT_FLOAT_EQ(text->LaidOutFontSize(), 20);
}

// With wrapping or without, a number too wide at minSize goes below it, since a cut number would
// read as another one. The last text shows that minSize holds again when the number in it fits.
TEST_F(TextTest, NeitherCutsANumberNorLetsItRunOver) {
  text->autoSize = true;
  text->minSize = 40;
  for (bool wraps : {false, true}) {
    text->wraps = wraps;
    text->Set("987,654,321,012,345,678");
    EXPECT_LT(text->LaidOutFontSize(), 40);
    EXPECT_NEAR(text->LaidOutSize().x, 400, 1);
    EXPECT_LT(text->LaidOutSize().y, text->LaidOutFontSize() * 2) << "on one line";
  }
  text->Set("Win 1,000 coins");
  EXPECT_GE(text->LaidOutFontSize(), 40);
}

TEST_F(TextTest, CutsANameThatIsTooLong) {
  text->autoSize = true;
  text->minSize = 10;
  text->maxSize = 40;
  // These two, together with autoSize, make the layout treat the text as a name, which is cut
  // instead of shrinking all the way to minSize.
  text->wraps = text->rich = false;
  text->Set("Ada Lovelace");
  EXPECT_EQ(text->Letters(), "Ada Lovelace");
  text->Set("Maximiliana of the Seven Seas and all their Islands");
  // The pattern wants no space before the dots.
  EXPECT_THAT(text->Letters(), testing::MatchesRegex("Maximiliana of the.*[^ ]…"));
  EXPECT_GE(text->LaidOutFontSize(), 26);
  EXPECT_LE(text->LaidOutSize().x, 400.5f);
  // The lower limit catches a cut that takes away more than it has to.
  EXPECT_GE(text->LaidOutSize().x, 340);
  // Three lines at size 40 would be well over 100 high, so a height below 50 means that line
  // breaks open no new rows.
  text->Set("A\nB\nC");
  EXPECT_LT(text->LaidOutSize().y, 50) << "over the rows beside it";
  text->Set("Maximiliana of the Seven Seas and all their Islands");
  // Without a width there is nothing to cut against, so the name comes back whole.
  text->GetPlace().SetWidth(0);
  EXPECT_THAT(text->Letters(), testing::EndsWith("Islands"));
}

// With no time for new pictures, "17" still draws the one quad of "1", and two once there is time.
// After three frames without a draw the old number counts as stale, so "38" shows nothing rather
// than "17".
TEST_F(TextTest, ShowsTheNumberBeforeWhileLettersOfTheNextAreLate) {
  auto countLetters = [&](const char* number, double milliseconds) {
    GlyphPictures::BeginFrame(milliseconds);
    text->Set(number);
    return painter.Take(*text).size();
  };
  EXPECT_EQ(countLetters("1", INFINITY), 1u);
  EXPECT_EQ(countLetters("17", 0), 1u);
  EXPECT_EQ(countLetters("17", INFINITY), 2u);
  for (int frame = 0; frame < 3; ++frame) Clock::BeginFrame();
  EXPECT_EQ(countLetters("38", 0), 0u) << "it was hidden meanwhile";
  // Gives unlimited time back, or later tests would find their letters missing.
  GlyphPictures::BeginFrame(INFINITY);
}

TEST_F(TextTest, AlignsInItsRectangle) {
  text->Set("H");
  auto place = [&](Align align) {
    text->align = align;
    return painter.Take(*text).at(0).position;
  };
  const Vec2 topLeft = place(Align::TopLeft), middle = place(Align::MiddleCenter),
             bottomRight = place(Align::BottomRight);
  EXPECT_NEAR(topLeft.x, -200, 5);
  // Left and right lie equally far from the middle, so their sum is twice the middle, whatever the
  // letter's own width and bearing. The same goes for the height.
  EXPECT_NEAR(topLeft.x + bottomRight.x, middle.x * 2, 0.01f);
  EXPECT_NEAR(topLeft.y + bottomRight.y, middle.y * 2, 0.01f);
  EXPECT_LT(bottomRight.y, middle.y);
}

TEST_F(TextTest, FindsLinks) {
  text->align = Align::MiddleLeft;
  // The quote is never closed and the tags close in the wrong order, yet the link covers letters 4
  // to 8, right after "Our ".
  text->Set("Our <link=\"TERMS><u>Terms</link></u> and <link=PRIVACY>Privacy</link>");
  const auto links = text->Links();
  ASSERT_EQ(links.size(), 2u);
  EXPECT_EQ(links[0].firstLetter, 4);
  EXPECT_EQ(links[0].letterCount, 5);
  EXPECT_EQ(text->LinkAt({-195, 0}), "");
  EXPECT_EQ(text->LinkAt({-100, 0}), "TERMS");
  // The point is above the line though still within the rectangle: only the letters of a link
  // count.
  EXPECT_EQ(text->LinkAt({-100, 45}), "");

  std::string opened;
  // A text takes presses only once somebody listens for links, so that otherwise they can go to
  // what lies behind it.
  EXPECT_FALSE(text->WantsPresses());
  text->OnLink.Add([&](const std::string& id) { opened += id; });
  EXPECT_TRUE(text->WantsPresses());
  text->OnTap({.world = text->GetPlace().LocalToWorld({-100, 0})});
  text->OnTap({.world = text->GetPlace().LocalToWorld({-195, 0})});
  EXPECT_EQ(opened, "TERMS");
}

TEST_F(TextTest, ShowsAndColoursSingleLetters) {
  // The six letters are a, b, the line break, c, the space and the emoji, which counts as one
  // despite its four bytes. Break and space draw nothing, which leaves four quads.
  text->Set("a<color=#F00>b</color>\nc <size=50%>\U0001F600");
  EXPECT_EQ(text->CountLetters(), 6);
  EXPECT_EQ(text->Letters(), "ab\nc \U0001F600");
  const auto all = painter.Take(*text);
  ASSERT_EQ(all.size(), 4u);
  text->ShowLetters(2);
  const auto two = painter.Take(*text);
  ASSERT_EQ(two.size(), 2u);
  EXPECT_EQ(two[1].position, all[1].position) << "the others keep their room";
  EXPECT_EQ(two[1].color, (Color{1, 0, 0, 1}));

  text->SetLetterColor(0, Color::Black());
  text->SetAlpha(0.5f);
  EXPECT_EQ(painter.Take(*text)[0].color, Color::Black().WithAlpha(0.5f));
  // A new text drops the colours of single letters, but keeps the alpha of the whole.
  text->Set("xy");
  EXPECT_EQ(painter.Take(*text)[0].color, Color::White().WithAlpha(0.5f));
}

// Broken UTF-8 with an unfinished tag, bare line breaks, mixed directions, joined emoji, and size
// zero with negative spacing: each must keep some height and get through a draw.
TEST_F(TextTest, BearsAnyText) {
  for (const char* odd :
       {"\xff\xfe <b", "\r\n\t\n", "\u0645\u0631\u062D\u0628\u0627 (1,234) \u05E9\u05DC\u05D5\u05DD",
        "\U0001F468\u200D\U0001F469\u200D\U0001F467 \U0001F1E9\U0001F1EA", "<size=0%>a<mspace=-3em>b"}) {
    text->Set(odd);
    EXPECT_GT(text->LaidOutSize().y, 0) << odd;
    painter.Take(*text);
  }
}

// Names may be written from right to left, or carry signs that override the direction, close an
// isolate or open one without closing it. None of that may reach the words and the number behind
// the name.
TEST_F(TextTest, ANameTurnsNothingThatStandsBesideIt) {
  text->wraps = false;
  const std::string rest = " sent you 7,251,000 coins!";
  for (std::string name : {"Stella", "\u05E9\u05E8\u05D4 \u05DB\u05D4\u05DF", "\u0645\u062D\u0645\u062F", "\u202EAnna",
                           "\u2069\u202EAnna", "Anna\u2067"}) {
    text->Set(Format("{0}{1}", name, rest));
    // The rest is plain ASCII, so its bytes are its letters. Counting back from the end works
    // however many letters the name has.
    const int end = text->CountLetters(), begin = end - static_cast<int>(rest.size());
    for (int i = 0; i < begin; ++i) EXPECT_LE(text->LetterBox(i).max.x, text->LetterBox(begin).min.x + 0.01f) << name;
    for (int i = begin + 1; i < end; ++i)
      EXPECT_GE(text->LetterBox(i).min.x, text->LetterBox(i - 1).max.x - 0.01f) << name << " turns letter " << i;
  }
}

TEST_F(TextTest, ShowsABoxForALetterThatNoTypefaceHas) {
  // Only a, the unknown letter and b give quads. The zero-width space, the line separator and the
  // two isolate signs give none.
  text->Set("a\uE123\u200B\u2028\u2068b\u2069");
  EXPECT_EQ(painter.Take(*text).size(), 3u) << "but none for signs that are never seen";
  text->Set("7\uFE0F\u20E3");
  EXPECT_EQ(painter.Take(*text).size(), 1u) << "a key is one picture";
}

TEST_F(TextTest, FindsFontsByName) {
  const int warnings = Console::Count(LogLevel::Warning);
  text->Set("a");
  for (const char* name : {"Body", "Strong", "Fonts/Heading", "Fonts/Exo2-Bold"}) {
    EXPECT_TRUE(Text::HasFont(name)) << name;
    text->font = name;
    EXPECT_EQ(painter.Take(*text).size(), 1u);
  }
  // Compared before the unknown font is tried, so that only the four known names count.
  EXPECT_EQ(Console::Count(LogLevel::Warning), warnings) << "a typeface is missing";

  EXPECT_FALSE(Text::HasFont("Fonts/NoSuchFont"));
  text->font = "Fonts/NoSuchFont";
  // An unknown font still draws the letter.
  EXPECT_EQ(painter.Take(*text).size(), 1u);
  EXPECT_TRUE(TextGradient::Find("TextGradientsStyles/GOLD")->on);
}

TEST_F(TextTest, DrawsCapitalsWhereItsFontAsksForThem) {
  text->font = "Button";
  text->Set("Collect");
  const float width = text->LaidOutSize().x;
  // Capitals are a matter of drawing: the value keeps its small letters.
  EXPECT_EQ(text->Value(), "Collect");
  text->Set("COLLECT");
  EXPECT_FLOAT_EQ(text->LaidOutSize().x, width);
  text->font = "Heading";
  text->Set("Collect");
  EXPECT_LT(text->LaidOutSize().x, width);
}

}  // namespace
}  // namespace engine
