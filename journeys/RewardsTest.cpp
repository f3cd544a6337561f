
/*
 * Plays through the pop-ups that bring prizes and bonuses, and checks what they pay both in the
 * desk's account and in the balance shown. A prize is first promised at the desk, and its uniqID
 * goes into the record that opens the pop-up, so that a second try to collect it can be refused.
 * The tests differ in what gets in the way: another pop-up, free spins, a late package, a lost
 * picture or a new login. Faults and expected errors are announced before the step that meets
 * them.
 */
#include "desk/game/Lobby.h"
#include "features/rewards/RafflePopup.h"
#include "features/rewards/ResultPopups.h"
#include "features/rewards/UpdateVersionWidgetService.h"
#include "features/rewards/WelcomeBackPopupController.h"
#include "journeys/PromisedPrize.h"
#include "journeys/machines/MachineJourney.h"
#include "player/balance/CoinLedger.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/player/LevelRecords.h"
#include "records/sales/PrizePopups.h"
#include "records/slots/SpinRecords.h"
#include "services/GameUtils.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"
#include "ui/UIRestrictionsEvents.h"

namespace {

using objectLogic::convertFromJSON;

class Rewards : public Journey {
 protected:
  // Queues the pop-up under the name SCORE whatever the prefab, so that is the name to wait for.
  void Show(const char* prefab, AnyData data, Action<bool> answer = {}) {
    PopupManager::AddAndShowPopup(
        Popup::Named("SCORE")->WithPrefabResourcePath(prefab)->WithData(data)->WithDialogResponse(answer));
  }

  template <class Record>
  std::shared_ptr<Record> Promised(Json::Object record) {
    record["totalWin"] = record["prize"] = 12'500'000;
    // Each call promises a new prize; a test that needs the same one twice must keep the record.
    record["uniqID"] = desk::PromisePrize(Player(), 12'500'000);
    return convertFromJSON<Record>(Json(record).Write());
  }

  // Waits for GetButton even when another button is tapped. With isPaid false the desk is expected
  // to refuse, and the error box has to be answered before the pop-up can go.
  void CollectPrize(AnyData prize, const char* button = "GetButton", bool isPaid = true) {
    Show("prefab/popups/CollectCoinsPopup", prize);
    WaitFor("GetButton");
    Run(1.2);
    EXPECT_EQ(game.Read("{totalWin}"), "12,500,000");
    Tap(button);
    if (!isPaid) Tap("NetworkErrorPopup(Clone)/panel/answer");
    WaitForNoPopup();
  }

  void ExpectGain(std::int64_t before, std::int64_t gain) {
    // The desk must have the coins at once, but the top bar gets them only when they have flown
    // there, so the second check waits.
    EXPECT_EQ(desk::Coins(Player()), before + gain);
    WaitUntil("the coins have arrived", [&] { return ShownBalance() == std::to_string(before + gain); });
  }
};

class NewLevel : public MachineJourney {
 protected:
  void StartBeforeLevel150() {
    Prepare(Veteran({"level-up pop-up"}));
    StartAt(1101);
    // Set in the desk's record after the start: with so much experience, the next spin lifts the
    // level to 150.
    Player()["level"] = 149;
    Player()["experience"] = 1'000'000'000'000'000;
  }
};

TEST_F(MachineJourney, ALevelThatRaisesTheBetsComesWithItsPopupAndPaysOnceWhetherCollectedOrSkipped) {
  Prepare(Veteran({"level-up pop-up"}));
  StartAt(1101);
  for (auto [level, button] : {std::pair{150, "LevelUp_PopUp(Clone)/_collectButton"}, {185, "_skipButton"}}) {
    Player()["level"] = level - 1;
    Player()["experience"] = 1'000'000'000'000'000;
    Spin("win");
    WaitForPopup("NEW_USER_LEVEL_UP");
    EXPECT_EQ(game.Read("_levelUpText"), std::to_string(level));
    // The win must have arrived before the balance is read, so that the difference is the bonus
    // alone.
    Run(3);
    auto before = std::stoll(ShownBalance());
    Tap(button);
    // This second close after the button must not pay the bonus again.
    PopupManager::currentShownPopup->script->ClosePopup();  // as the queue does while the machine spins by itself
    Run(4);
    EXPECT_EQ(std::stoll(ShownBalance()) - before, Slot::instance->SpinResponse->scoreResult->levelInfo->levelUpBonus);
    PlayToTheEnd();
    ExpectServersBalance();
  }
}

TEST_F(NewLevel, ALevelThatWaitsForTheEndOfFreeSpinsIsCelebratedOnce) {
  StartBeforeLevel150();
  Spin("free spins");
  PlayUntil("the new level", [this] { return Shows("NEW_USER_LEVEL_UP"); });
  EXPECT_LT(std::stoll(ShownBalance()), desk::Coins(Player())) << "the bonus has still to fly there";
  Tap("LevelUp_PopUp(Clone)/_collectButton");
  WaitForNoPopup();
  Run(2);
  EXPECT_FALSE(game.Shows("LevelUp")) << "the top bar's banner";
}

TEST_F(NewLevel, InAutoSpinABonusIsPaidAtOnceThoughAPageCameLately) {
  Prepare(Veteran({"level-up pop-up"}));
  StartAt(1101);
  Spin("nothing");
  Slot::instance->SpinMode = SlotSpinMode::autoSpin;
  // Thirty wishes for nothing keep the automatic spins from bringing a win or a feature meanwhile.
  for (int spin = 0; spin < 30; ++spin) desk::AskFor(Player(), "nothing");
  casino->Push("send_cotd_score", desk::Owe(Player(), "champion", Json::Object{{"rank", 3}}, {desk::CoinsPrize(7000)}));
  WaitForPopup("CHAMPION_OF_THE_DAY_SCORE");
  WaitForNoPopup();
  Player()["level"] = 149;
  Player()["experience"] = 1'000'000'000'000'000;
  WaitUntil("the new level", [this] { return Player()["level"].Int() == 150; });
  Run(8);
  // The bonus comes without its pop-up here: no coins may be kept back, and nothing may wait in
  // the queue.
  EXPECT_EQ(CoinLedger::KeptWin(), 0);
  EXPECT_EQ(PopupManager::CheckForPopupInQueueCountByName("NEW_USER_LEVEL_UP"), 0);
  // Otherwise the machine would go on spinning and not come to rest.
  Slot::instance->SpinMode = SlotSpinMode::none;
  PlayToTheEnd();
  ExpectServersBalance();
}

TEST_F(NewLevel, ALevelThatWaitsForTheEndOfFreeSpinsIsToldAfterALongBreak) {
  StartBeforeLevel150();
  Spin("free spins");
  PlayUntil("the free spins", [] { return Slot::instance->mode == SlotMode::freeSpins; });
  // A break of 601 seconds brings a new login. The free spins are not played to their end here,
  // yet the news that was held back for it must still come.
  TakeBreak(601);
  WaitForPopup("NEW_USER_LEVEL_UP");
  Tap("LevelUp_PopUp(Clone)/_collectButton");
  WaitForNoPopup();
  ExpectServersBalance();
}

TEST_F(NewLevel, AFeatureThatIsUnlockedInFreeSpinsIsToldAfterALongBreak) {
  Prepare(Newcomer());
  desk::OfferLobbyButton(*casino, "SCRATCHCARDS");
  Player()["level"] = 8;
  Player()["experience"] = 1'000'000'000;
  StartAt(1101);
  Spin("free spins");
  PlayUntil("the free spins", [] { return Slot::instance->mode == SlotMode::freeSpins; });
  // Stops here if the level has not come, for the unlocking below rests on it.
  ASSERT_EQ(Player()["level"].Int(), 9);
  UIRestrictionsEvents::OnFeaturesReached({"PIGGYBANK"});  // levels come fast in auto-spin
  TakeBreak(601);
  // Two pop-ups, one for each feature, each closed by a different button.
  for (auto* answer : {"_greatButton", "_closeButton"}) {
    WaitForPopup("UNLOCKED_UI_RESTRICTION");
    Tap(answer);
    Run(1);
  }
  WaitForNoPopup();
  WaitUntil("the piggy's lock to break", [this] { return !game.Shows("PiggyLock/LockIcon"); });
}

TEST_F(NewLevel, ANewLevelIsToldAfterWhatThePlayerHasTappedForMeanwhile) {
  StartBeforeLevel150();
  Spin("win");
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_PIGGY);
  WaitForPopup("PIGGY_BANK");
  // For all of these 8 seconds the piggy must stay in front; only its closing lets the new level
  // come.
  Run(8);
  PopupManager::currentShownPopup->script->ClosePopup();
  Tap("LevelUp_PopUp(Clone)/_collectButton");
  WaitForNoPopup();
  ExpectServersBalance();
}

TEST_F(Rewards, EachKindOfPrizeIsCollectedInTheServersDesignAndOnlyOnce) {
  Start();
  auto before = desk::Coins(Player());
  CollectPrize(Promised<objectLogic::TournamentPrizePopup>({{"tournamentName", "Golden Hour"}, {"rank", 2}}));
  // Closing this one pays as well: the sum at the end counts it.
  CollectPrize(Promised<objectLogic::leagueScorePopup>({{"leagueName", "Ruby League"}, {"rank", 5}}), "CloseBtn");
  CollectPrize(Promised<objectLogic::CotdPrizePopup>({}));
  auto promotion = Promised<objectLogic::PromoScorePopup>({{"promoName", "Buy 2, Get 1"}, {"promoyType", 9}});
  CollectPrize(promotion);
  Provoke("there is no such prize");
  // The same record with the same uniqID again: the desk refuses, and the gain stays at four
  // prizes, 50,000,000.
  CollectPrize(promotion, "GetButton", false);
  ExpectGain(before, 4 * 12'500'000);
}

TEST_F(Rewards, APrizeWithoutDesignOrPictureLeavesTheQueueFree) {
  Start();
  Provoke("design for type  NOT_SET is not found");
  Show("prefab/popups/CollectCoinsPopup", Promised<objectLogic::PromoScorePopup>({{"promoyType", 3}}));
  WaitForNoPopup();
  // The picture gets no answer at all; the pop-up has to go by itself within 16 seconds.
  server.Misbehave("pictures/Desk/collect_crown.svg", desk::Fault::Silence());
  Show("prefab/popups/CollectCoinsPopup", Promised<objectLogic::CotdPrizePopup>({}));
  WaitForPopup("SCORE");
  WaitForNoPopup(16);
}

TEST_F(Rewards, APrizeComesThoughItsPictureWasLostOnTheWay) {
  Start();
  auto before = desk::Coins(Player());
  // Two requests for the picture fail in different ways, so the pop-up must be ready to ask a
  // third time.
  server.Misbehave("pictures/Desk/collect_crown.svg", desk::Fault::Silence().Times(1));
  server.Misbehave("pictures/Desk/collect_crown.svg", desk::Fault::CutOff().Times(1));
  CollectPrize(Promised<objectLogic::CotdPrizePopup>({}));
  ExpectGain(before, 12'500'000);
}

TEST_F(Rewards, APrizeThatWaitsComesAfterWhatThePlayerHasTappedFor) {
  Start();
  // With its package there already, the piggy can open ahead of the prize that waits in the queue.
  WaitForPackage(AssetBundleControllerType::PIGGYBANK);
  auto before = desk::Coins(Player());
  // Occupies the screen first, so that the prize has to queue.
  Show("Prefab/popups/AllowNotificationPopup", {});
  ResultPopups::ShowTournamentResultsPopup(Promised<objectLogic::TournamentPrizePopup>({{"rank", 2}}),
                                           SHOW_POPUP_STATE::ADD_GLOBAL_POPUP);
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_PIGGY);
  WaitForPopup("PIGGY_BANK");
  Run(2);
  PopupManager::currentShownPopup->script->ClosePopup();
  Tap("_amazingButton");
  WaitForNoPopup();
  ExpectGain(before, 12'500'000);
}

TEST_F(Rewards, APushedPrizeThatALoginBringsAgainShowsOnce) {
  Start();
  auto before = desk::Coins(Player());
  auto prize = Promised<objectLogic::TournamentPrizePopup>({{"rank", 2}});
  // One prize reaches the queue in two ways, and must be known as the same.
  for (auto state : {SHOW_POPUP_STATE::ADD_GLOBAL_POPUP, SHOW_POPUP_STATE::ADD_POPUP})
    ResultPopups::ShowTournamentResultsPopup(prize, state);
  Tap("_amazingButton");
  // One frame after the tap, the count must have jumped to the full amount.
  game.Frame();
  EXPECT_EQ(game.Read("_coinsAmount"), "12,500,000") << "though it was still counting";
  WaitForNoPopup();
  ExpectGain(before, 12'500'000);
}

TEST_F(Rewards, APrizeWhosePackageIsStillFetchedComesAfterWhatThePlayerHasTappedFor) {
  Start();
  WaitForPackage(AssetBundleControllerType::PIGGYBANK);
  // The raffle's package comes after 4 seconds and the VIP one after 10, which fits the order
  // expected behind the piggy.
  server.Misbehave("packages/RAFFLE_POPUP", desk::Fault::Delay(4));
  server.Misbehave("packages/VIP", desk::Fault::Delay(10));
  New<OpenRaffleSalePopupCommand>(Promised<objectLogic::PromoScorePopup>({{"multiple", 5}}))->Execute();
  casino->Push("update_vip_info", Json::Object{{"id", 3}, {"name", "Gold"}});
  // Both have to be on their way before the piggy is asked for.
  WaitUntil("both", [] { return PopupOpener::IsOpening("SCORE") && PopupOpener::IsOpening("VIP_TIER_UP_POPUP"); });
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_PIGGY);
  for (auto* popup : {"PIGGY_BANK", "SCORE", "VIP_TIER_UP_POPUP", "VIP_CHARTS_POPUP"}) {
    WaitForPopup(popup);
    Run(2);
    PopupManager::currentShownPopup->script->ClosePopup();
  }
  WaitForNoPopup();
}

TEST_F(Rewards, OfTwoRaffleWinsEachOpensAndPays) {
  Start();
  auto before = desk::Coins(Player());
  // Both are opened before either is collected, each with a promise of its own, and must come in
  // this order.
  for (int multiple : {5, 2}) {
    New<OpenRaffleSalePopupCommand>(
        Promised<objectLogic::PromoScorePopup>({{"promoName", "Weekend Raffle"}, {"multiple", multiple}}))
        ->WithPopupOpenState(SHOW_POPUP_STATE::ADD_AND_SHOW)
        .Execute();
  }
  for (const char* multiple : {"x5", "x2"}) {
    WaitForText("_multiply", multiple);
    Run(1.2);
    Tap("board/_collectButton");
    Run(1.5);
  }
  WaitForNoPopup();
  ExpectGain(before, 2 * 12'500'000);
}

TEST_F(Rewards, WhoStayedAwayIsWelcomedBack) {
  Prepare(Veteran({"welcome back"}));
  // Set before Start, because the gift comes with the login.
  Player()["lastSeen"] = desk::Now() - 9 * desk::Day;
  Start();
  // The gift is read now, since collecting clears welcomeBackPopup, as checked below.
  auto before = desk::Coins(Player()), gift = GameState::user->welcomeBackPopup->totalWin;
  WaitFor("CollectButton");
  Run(0.5);
  Look("counted");
  EXPECT_EQ(game.Read("PrizeText"), ToText(gift, "N0"));
  Tap("CollectButton");
  WaitForNoPopup();
  EXPECT_FALSE(GameState::user->welcomeBackPopup);
  ExpectGain(before, gift);
}

TEST_F(Rewards, TheVersionBonusIsCollectedAtTheSecondTry) {
  Start(Veteran({"version bonus"}));
  auto before = desk::Coins(Player());
  Run(2.5);
  Look("offered");
  Provoke("collect_user_bonus_unity");
  server.Misbehave("vorastore/collect_user_bonus_unity", desk::Fault::Refusal(500));
  Tap("_postUpdatePanel/_collectButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  // Ends the refusals; the second try must then pay, and the two together only once.
  server.Behave();
  Tap("_postUpdatePanel/_collectButton");
  Run(0.5);
  ExpectGain(before, 40'000'000);
}

TEST_F(Rewards, AnOldBuildIsAskedToUpdate) {
  Start(Veteran({"version bonus", "old version"}));
  Run(2.5);
  EXPECT_EQ(game.Read("_rewardAmountText"), "40,000,000");
  // The answer turns between 0.99.7 and 1.0.0. An empty version and one with a letter in it are
  // expected to count as the latest, too.
  for (auto [version, isLatest] :
       {std::pair{"", true}, {"0.99.7", true}, {"1.x", true}, {"1.0.0", false}, {"1.0.10", false}})
    EXPECT_EQ(UpdateVersionWidgetService::IsLatestVersion(version), isLatest) << version;
}

}  // namespace
