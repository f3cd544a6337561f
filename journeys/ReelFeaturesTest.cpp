// What any machine may hang on its reels, hung on a plain one whose answers are made to bring it.
#include "desk/game/Wallet.h"
#include "engine/content/Template.h"
#include "journeys/machines/MachineJourney.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/reel_features/ProgressBar.h"
#include "slots/engine/reel_features/RandomWilds.h"
#include "ui/PopupManager.h"

namespace {

using testing::ElementsAre;
using List = Json::List;

// Starts each test on the same machine, already at rest. A test hangs a feature on it from a
// template written as text, puts what the feature needs into add, and spins; CountShown then
// counts objects by their exact name, "(Clone)" included.
class ReelFeatures : public MachineJourney {
 protected:
  void SetUp() override {
    Prepare().OnSpin([this](desk::Spin& spin, desk::Player&) {
      // Taking add out before the call makes it serve a single spin: the next answers come plain
      // unless the test sets it again.
      if (add) std::exchange(add, {})(spin.answer.MakeObject());
    });
    StartAt(1101);
    PlayToTheEnd();
  }

  static Slot& Machine() { return *Slot::instance; }
  static Ref<Object> Hang(std::string_view xml) {
    return Object::Copy(Template::FromText(xml, "feature"), Machine().GetObject());
  }
  static int CountShown(std::string_view name) {
    int count = 0;
    // The comma gives true whatever was counted, so that the walk goes on.
    Machine().GetObject().Walk([&](Object& each) { return count += each.name == name, true; }, false);
    return count;
  }

  std::function<void(Json::Object& answer)> add;  // to the next answer
};

TEST_F(ReelFeatures, RandomWildsDropOneByOneWhileTheReelsWait) {
  Hang(R"(<object name="Wilds" component="RandomWilds" RandomWildSymbol="small" BigRandomWildSymbol="big">
            <sprite name="PreAnimBg" active="false"/> <sprite name="SymbolPreAnim" active="false"/>
            <sprite name="BigSymbolPreAnim" active="false"/>
            <sprite name="small" active="false"/> <sprite name="big" active="false"/>
          </object>)");
  add = [](Json::Object& answer) {
    answer["randomWilds"] = List{List{0, 1}, List{0, 9}, List{2, 4}};
    answer["randomWildsBig"] = List{Json(List{List{1, 2}, List{2, 2}})};
  };
  Spin("nothing");
  WaitFor("big(Clone)");
  // The big wild comes first: no small one may be there yet.
  EXPECT_EQ(CountShown("small(Clone)"), 0);
  Vec2 off = World::Find("big(Clone)")->place.WorldPosition() - Machine().GetSymbolTransformPosition(2, 1);
  EXPECT_LT(off.Length(), 0.5f);
  WaitUntil(
      "the reels' release", [] { return !Machine().waitingForResult; }, 2);
  EXPECT_EQ(CountShown("small(Clone)"), 2);

  PlayToTheEnd();
  EXPECT_EQ(CountShown("small(Clone)"), 0);
  // The big one stays on the stopped reels and goes with the next spin, while the small ones are
  // gone by the end of this one.
  EXPECT_TRUE(Machine().instatiedRandomBigSymbols.at(0).Covers(2, 2));
  Play("nothing");
  EXPECT_EQ(CountShown("big(Clone)"), 0);
}

TEST_F(ReelFeatures, ASingleWildOffTheReelsShowsNothingAndHoldsNothing) {
  Hang(
      R"(<object name="Wild" component="SimpleRandomWild" RandomWildPrefab="wild"><sprite name="wild" active="false"/></object>)");
  int landings = 0;
  SimpleRandomWild::OnRandomWildLanded.Add([&] { ++landings; });
  // Column 3 lands one wild and brings the count to 1; column 5 must leave it there. That Play
  // returns for both shows that the reels are not held.
  for (int reel : {3, 5}) {
    add = [reel](Json::Object& answer) { answer["randomWildLocation"] = Json::Object{{"col", reel}, {"row", 1}}; };
    Play("nothing");
    EXPECT_EQ(landings, 1);
  }
}

TEST_F(ReelFeatures, AMultiplierShowsWithItsLineAndGoesWithTheNextSpin) {
  Hang(R"(<object name="Badges" component="SlotMultipliers" WildMultiplier="badge">
            <object name="badge" active="false"><text name="times"/></object>
          </object>)");
  add = [](Json::Object& answer) {
    // Needs an answer with a winning line to write to, hence the "win" below. The multiplier goes
    // to the second symbol of the first line.
    answer["winningLine"].MakeList()[0].MakeObject()["list"].MakeList()[1].MakeObject()["multiplier"] = 4;
  };
  Spin("win");
  WaitFor("badge(Clone)");
  EXPECT_EQ(game.Read("badge(Clone)/times"), "x4");
  Play("nothing");
  EXPECT_FALSE(World::Find("badge(Clone)"));
}

TEST_F(ReelFeatures, TheProgressBarFillsAndHoldsTheMachineUntilItsJackpotIsCollected) {
  auto bar = Hang(R"(<object name="Bar" component="ProgressBar" jp="Slots/JackpotWin">
                       <sprite name="ProgressBarBg"/> <text name="pb_Text"/>
                     </object>)")
                 ->Get<ProgressBar>();
  add = [](Json::Object& answer) { answer["progressBar"] = Json::Object{{"percent", 130}, {"amount", 12'000}}; };
  Play("nothing");
  Run(1);
  EXPECT_EQ(bar->ProgressBarBg->material->Number("_Fill"), 1);
  EXPECT_EQ(bar->pb_Text->Value(), "12,000");

  add = [this](Json::Object& answer) {
    // The desk's account gets the jackpot along with the answer, so that the shown balance and the
    // server's can agree afterwards.
    desk::Pay(Player(), 15'000);
    answer["progressBar"] = Json::Object{{"percent", 100}, {"amount", 15'000}, {"isComplete", true}};
  };
  Spin("nothing");
  WaitForReels();
  Run(0.5);
  PopupManager::showPopups();  // as when some other pop-up closes
  // The jackpot's pop-up has still to come, but the player must already be unable to spin past it.
  EXPECT_FALSE(Machine().TakesPlayersSpin());
  WaitForPopup("PROGRESS_BAR_JACKPOT");
  PlayToTheEnd();
  EXPECT_EQ(bar->pb_Text->Value(), "0");
}

TEST_F(ReelFeatures, APayingSymbolSpreadsOverItsReelAndSlidesAway) {
  Machine().spreadedSymbolPrefab = Template::FromText(R"(<sprite name="tall"/>)", "spread");
  Slot::OnSuppliedResults.Add([] {
    auto& lines = Machine().SpinResponse->winningLine;
    // The paying symbol is known only once the result is there; an answer without a line leaves
    // the number as it was.
    if (!lines.empty()) Machine().spreadedSymbolNumber = static_cast<int>(lines[0].list[0].value);
  });
  Spin("win");
  WaitUntil("the spread", [] { return bool(Machine().ReelAt(0)->spreadedSymbol); });
  EXPECT_FALSE(Machine().SymbolAt(0, 1)->GetObject().IsActive());
  PlayToTheEnd();
  Play("nothing");
  EXPECT_EQ(CountShown("tall(Clone)"), 0);
  for (auto& symbol : Machine().ReelAt(0)->symbols) EXPECT_TRUE(symbol->GetObject().IsActive());
}

TEST_F(ReelFeatures, StickySymbolsStandStillDuringFreeSpinsAndGoWithThem) {
  Spin("free spins");
  PlayUntil("the free spins", [] { return Machine().mode == SlotMode::freeSpins; });
  // The mark has to be there when the free spin starts, as the copy is made by then. It is taken
  // off once the reels turn, and the copy must last until the free spins are over.
  Machine().SymbolAt(1, 2)->isSticky = true;
  WaitUntil("a free spin", [] { return Machine().GetSlotState() == SlotState::spinning; });
  Machine().SymbolAt(1, 2)->isSticky = false;
  Run(1);
  EXPECT_THAT(Machine().ReelAt(1)->GetStickySymbolsPositions(), ElementsAre(objectLogic::Position{2, 4}));
  auto copy = Machine().ReelAt(1)->GetStickySymbols().at(4);
  EXPECT_LT((copy->place.WorldPosition() - Machine().GetSymbolTransformPosition(1, 2)).Length(), 0.5f);
  PlayToTheEnd();
  EXPECT_FALSE(copy);
}

TEST_F(ReelFeatures, WhatScrollsByKeepsTheRulesOfItsSymbols) {
  // In the string of seen symbols these three are the letters c, d and e.
  constexpr int Long = 2, Off = 3, Empty = 4;
  Machine().symbolInfo[Long].isLong = true;
  Machine().symbolInfo[Off].active = Machine().symbolInfo[Empty].active = false;
  Machine().emptySymbolIndex = Empty;
  std::string seen;
  Slot::OnSymbolReturningToPool.Add([&](const Ref<SlotSymbol>& symbol) {
    if (symbol->colIndex == 0 && Machine().waitingForResult) seen += static_cast<char>('a' + symbol->symbolIndex);
  });
  // The late answer keeps the reels turning, so that many symbols return to the pool.
  server.Misbehave("slot/spin", desk::Fault::Delay(4.9).Times(1));
  Play("nothing");
  // The first seven letters are dropped, and two e are added so that a long symbol cut off at the
  // end is complete.
  seen = seen.substr(7, seen.size() - 7) + "ee";  // without those from before
  // Neither a nor d may come, each c is followed by two e, at least one c is needed, and further e
  // stand only at the ends, where a long symbol may have been cut.
  EXPECT_THAT(seen, testing::MatchesRegex("e*([bf-z]|cee)*cee([bf-z]|cee)*e*"));
}

}  // namespace
