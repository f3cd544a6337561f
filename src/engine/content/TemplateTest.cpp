/*
 * Checks that XML templates turn into working objects: values, places, events, built parts,
 * inheritance and the wording of faults. A few small components are described and registered
 * first, so that the templates can name them, their fields and their operations. Most tests pass
 * XML to the fixture's Open, which reads it, keeps the faults that this reading added and returns
 * a copy to examine. The later ones run a popup inside a TestGame and check the content that
 * ships.
 */
#include "engine/content/Template.h"

#include <gtest/gtest.h>

#include "engine/basics/Console.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/content/TemplateShelf.h"
#include "engine/drawing/Graphic.h"
#include "engine/scene/Canvas.h"
#include "engine/scene/Game.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

namespace game {

using namespace engine;

// Differs from Button by a field that no template here sets, so reading volume through a reference
// shows which type was made for a plain <button>.
struct LoudButton : Button {
  int volume = 3;
  BOOST_DESCRIBE_CLASS(LoudButton, (Button), (volume), (), ())
};
REGISTER_COMPONENT(LoudButton);

BOOST_DEFINE_ENUM_CLASS(Mood, Calm, Wild)

struct Prize {
  std::string name;
  // Has to be 64 bits wide: the test's 9000000000 is beyond what 32 bits can hold.
  std::int64_t coins = 0;
  Mood mood = Mood::Calm;
  Ref<Object> place;
  BOOST_DESCRIBE_CLASS(Prize, (), (name, coins, mood, place), (), ())
};

// _other is of the view's own type. If it were built like the other missing parts, each view would
// need one more inside it, without end.
struct OfferView : Component {
  Ref<Text> _price;
  Ref<Button> _buyButton;
  Ref<OfferView> _other;
  BOOST_DESCRIBE_CLASS(OfferView, (Component), (_price, _buyButton, _other), (), ())
};
REGISTER_COMPONENT(OfferView);

// Gathers the kinds of field that a template can fill: single references, lists, structs, numbers,
// a colour and a vector. The operations append to done, so its text shows which ones ran, in what
// order and with what argument.
struct PrizePopup : Component {
  Ref<LoudButton> _claimButton;
  Ref<Text> _amountText;
  Ref<Image> _coinIcon;
  Ref<Text> label;
  std::vector<Ref<Button>> starsButton;
  Ref<OfferView> _offer;
  Ref<OfferView> _offerPrefab;
  Ref<Animator> _popupAnimator;
  std::vector<Prize> _prizes;
  std::vector<int> steps;
  Color glow;
  Vec2 offset;
  float delay = 0.5f;
  bool isQuick = false;
  std::string done;

  void OnClaim() { done += "claimed;"; }
  void OnStar(int star) { done += fmt::format("star {};", star); }
  void OnChange(bool on) { done += on ? "on;" : "off;"; }
  void OnPick(const Ref<Object>& picked) { done += picked->name + ";"; }
  // Templates reach fields and operations by the names listed here, so a new one has to be added
  // to the list. The field done is left out, as only the tests read it.
  BOOST_DESCRIBE_CLASS(PrizePopup, (Component),
                       (_claimButton, _amountText, _coinIcon, label, starsButton, _offer, _offerPrefab, _popupAnimator,
                        _prizes, steps, glow, offset, delay, isQuick, OnClaim, OnStar, OnChange, OnPick),
                       (), ())
};
REGISTER_COMPONENT(PrizePopup);

class TemplateTest : public testing::Test {
 protected:
  void TearDown() override { World::Clear(); }

  // The list of faults lasts as long as the program, so only those beyond the earlier size belong
  // to this reading. A fault with the same text as an earlier one isn't added again and won't show
  // up in _faults. Gives an empty reference when no template could be made.
  Ref<Object> Open(std::string_view xml) {
    size_t known = TemplateShelf::Faults().size();
    auto original = Template::FromText(xml, "test.xml");
    _faults = {TemplateShelf::Faults().begin() + static_cast<std::ptrdiff_t>(known), TemplateShelf::Faults().end()};
    if (!original) return {};
    return Object::Copy(original);
  }
  std::vector<std::string> _faults;
};

TEST_F(TemplateTest, ValuesReachTheirFields) {
  auto popup = Open(R"xml(
    <object name="prizes" component="PrizePopup" steps="3, 5,8" glow="#F80" offset="10 -4" delay="2" isQuick="yes"
            _offer="none" starsButton="none" width="400" height="300">
      <prize name="Small" coins="9000000000" place="left"/>
      <prize name="Big win" mood="wild"/>
      <text name="_amountText" anchor="top right" x="-20" y="-10" width="100" height="40">Won  much,\nvery
        much</text>
      <image name="left" anchor="stretch left" inset="5 10 0 20" width="50"/>
      <button name="_claimButton"/>
    </object>)xml");
  ASSERT_TRUE(popup);
  EXPECT_EQ(_faults, std::vector<std::string>());
  auto prizes = popup->Get<PrizePopup>();
  EXPECT_EQ(prizes->steps, (std::vector{3, 5, 8}));
  // Each digit of the short form is doubled: F is FF or 255, 8 is 88 or 136, 0 stays 0. Alpha is 1
  // when left out.
  EXPECT_EQ(prizes->glow, (Color{1, 136 / 255.0f, 0, 1}));
  EXPECT_EQ(prizes->offset, (Vec2{10, -4}));
  EXPECT_EQ(prizes->delay, 2);
  EXPECT_TRUE(prizes->isQuick);
  ASSERT_EQ(prizes->_prizes.size(), 2u);
  EXPECT_EQ(prizes->_prizes[0].coins, 9000000000);
  EXPECT_EQ(prizes->_prizes[0].place, popup->Find("left"));
  EXPECT_EQ(prizes->_prizes[1].name, "Big win");
  EXPECT_EQ(prizes->_prizes[1].mood, Mood::Wild);
  // In the raw string \n is a backslash and a letter, which the reader turns into a line break.
  // The real line break and the runs of spaces shrink to one space.
  EXPECT_EQ(prizes->_amountText->Value(), "Won much,\nvery much");
  EXPECT_FALSE(prizes->_offer);
  EXPECT_EQ(prizes->_claimButton->volume, 3);  // the field makes it a loud one
  // The popup is 400 by 300 around the origin, so its top right corner is (200, 150). The offset
  // moves the text's own corner to (180, 140), and its size of 100 by 40 reaches back to (80,
  // 100).
  EXPECT_EQ(prizes->_amountText->GetPlace().WorldBox(), (Box{{80, 100}, {180, 140}}));
  // The inset runs left, top, right, bottom. Left is -200 + 5 = -195, and the width of 50 ends at
  // -145; top is 150 - 10 = 140 and bottom is -150 + 20 = -130.
  EXPECT_EQ(popup->Find("left")->place.WorldBox(), (Box{{-195, -130}, {-145, 140}}));
}

TEST_F(TemplateTest, EventsCallOperationsOfTheSameCopy) {
  auto popup = Open(R"xml(
    <object name="prizes" component="PrizePopup" _offer="none">
      <button name="_claimButton" press="OnClaim; PrizePopup.OnPick(_amountText)"/>
      <button name="starsButton" press="OnStar(1)"/>
      <button name="starsButton" press="OnStar(2)"/>
      <toggle name="switch" change="OnChange"/>
    </object>)xml");
  EXPECT_EQ(_faults, std::vector<std::string>());
  // A copy of a copy: its events must lead to its own PrizePopup, which is why the first one's
  // done has to stay empty at the end.
  auto second = Object::Copy(popup);
  auto first = popup->Get<PrizePopup>(), prizes = second->Get<PrizePopup>();
  prizes->_claimButton->OnPress.Add([] {});
  // Removes the listeners that code added. The press below must still do what the template says,
  // which is kept apart from them.
  prizes->_claimButton->OnPress.RemoveAll();
  prizes->_claimButton->Press();
  ASSERT_EQ(prizes->starsButton.size(), 2u);
  // Buttons that share the field's name fill the list in the order of the file, so index 1 is the
  // one with OnStar(2).
  prizes->starsButton[1]->Press();
  second->FindDeep("switch")->Get<Toggle>()->SetOn(true);
  EXPECT_EQ(prizes->done, "claimed;_amountText;star 2;on;");
  EXPECT_EQ(first->done, "");
}

TEST_F(TemplateTest, FaultsNameTheirLineAndLeaveTheRestAlone) {
  Console::SetPrinting(false);
  auto popup = Open(R"xml(<object name="prizes" component="PrizePopup" _offer="none"
    starsButton="none" delay="soon">
    <button name="_claimButton" press="OnNothing"/>
    <butten/>
    <object component="Bomb"/>
    <image sprite="General/nothing"
           colour="red"/>
    <object name="kept" x="5"/>
  </object>)xml");
  ASSERT_TRUE(popup);
  EXPECT_TRUE(popup->Find("kept"));
  EXPECT_FALSE(popup->Get<PrizePopup>()->_claimButton->OnTemplatePress.HasListeners());
  std::string all;
  for (auto& fault : _faults) all += fault + "\n";
  EXPECT_EQ(all,
            "test.xml:5: there is no component named Bomb\n"
            "test.xml:1: \"soon\" is no number\n"
            "test.xml:4: prizes has no field named butten, and there is no such element\n"
            "test.xml:3: there is no operation named OnNothing\n"
            "test.xml:6: there is no picture named General/nothing\n"
            "test.xml:6: image has no field named colour\n");
  // Unsound XML leaves nothing to keep, unlike the single faults above: no object comes back at
  // all.
  EXPECT_FALSE(Open("<object>\n<text>\n</object>"));
  EXPECT_NE(_faults.at(0).find("test.xml:3: this is no sound XML"), std::string::npos) << _faults.at(0);
}

TEST_F(TemplateTest, WhatIsLeftOutIsBuilt) {
  auto popup = Open(R"xml(<popup name="PrizePopup" component="PrizePopup" starsButton="5"/>)xml");
  EXPECT_EQ(_faults, std::vector<std::string>());
  auto prizes = popup->Get<PrizePopup>();
  // Captions come from the field's name without its type: _claimButton reads "Claim" and
  // _amountText "Amount". In the same way _coinIcon gets the picture "coin".
  EXPECT_EQ(prizes->_claimButton->GetInChildren<Text>()->Value(), "Claim");
  EXPECT_EQ(prizes->_amountText->Value(), "Amount");
  EXPECT_FALSE(prizes->label->GetInParents<Button>()) << "this is the label of a button";
  EXPECT_EQ(prizes->_coinIcon->sprite->name, "coin");
  EXPECT_EQ(prizes->starsButton.size(), 5u);
  EXPECT_EQ(prizes->_popupAnimator, popup->Get<Animator>());
  EXPECT_TRUE(prizes->_offer->_buyButton);
  EXPECT_FALSE(prizes->_offer->_other);
  ASSERT_TRUE(prizes->_offerPrefab);
  // The prefab is made apart from the popup, as something to copy; only the copy made below stands
  // inside it.
  EXPECT_FALSE(prizes->_offerPrefab->GetObject().IsBelow(*popup));
  auto copy = Object::Copy(prizes->_offerPrefab, popup);
  EXPECT_TRUE(copy->_price->GetObject().IsBelow(*popup));
}

TEST_F(TemplateTest, AScreenOfAFewLinesIsReadAndTapped) {
  GameOptions options;
  options.draws = false;
  TestGame game(options);
  auto canvas = Object::Make("canvas");
  canvas->Add<Canvas>();
  auto original = Template::FromText(R"xml(
    <popup name="PrizePopup" component="PrizePopup">
      <text name="title">You won!</text>
      <button name="_claimButton" press="OnClaim">Take it</button>
    </popup>)xml",
                                     "test.xml");
  auto popup = Object::Copy(original, canvas);
  game.Run(1);
  // The template doesn't mention _amountText, so this shows that a part that was built is on the
  // screen too.
  EXPECT_TRUE(game.Shows("_amountText"));
  EXPECT_EQ(game.Read("title"), "You won!");
  EXPECT_EQ(game.Read("_claimButton"), "Take it");
  game.Tap("_claimButton");
  EXPECT_EQ(popup->Get<PrizePopup>()->done, "claimed;");
}

TEST_F(TemplateTest, ATemplateOverridesWhatItExtends) {
  Console::SetPrinting(false);
  auto popup = Open(R"xml(
    <popup extends="Example" name="Other">
      <text name="title">Changed</text>
      <image name="added" sprite="General/gem" x="40"/>
      <button name="close" y="-90"/>
    </popup>)xml");
  ASSERT_TRUE(popup);
  // Elements are matched by name with those of Example: a known name changes what is there, a new
  // one such as "added" joins it.
  EXPECT_EQ(popup->FindDeep("title")->Get<Text>()->Value(), "Changed");
  EXPECT_TRUE(popup->FindDeep("added"));
  EXPECT_EQ(popup->FindDeep("close")->Get<Image>()->sprite->name, "close") << "a button may change a <close>";
}

TEST(ContentTest, AllThatShipsIsSound) {
  Console::SetPrinting(false);
  // Without this, a run that finds no content at all would pass, as the loop would have nothing to
  // tell.
  EXPECT_FALSE(Template::Names().empty());
  for (auto& fault : Template::CheckAll()) {
    // Components of the rooms above are not part of this program, nor are templates made of them: the whole game's
    // tests look for them.
    if (fault.find("there is no component named") == std::string::npos && !fault.ends_with(" to extend"))
      ADD_FAILURE() << fault;
  }
}

}  // namespace game
