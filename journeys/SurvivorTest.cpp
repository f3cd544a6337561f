// The survivor tournament from its tile in the lobby to its prize, and what can go wrong on the way.
#include <thread>

#include "core/NumberText.h"
#include "core/configurationManager.h"
#include "desk/game/Albums.h"
#include "desk/game/Gifts.h"
#include "desk/game/Wallet.h"
#include "desk/server/Rooms.h"
#include "engine/platform/OutsideServices.h"
#include "features/survivor/PanelRows.h"
#include "features/survivor/TournamentRoyalLobbyEntrance.h"
#include "features/survivor/TournamentRoyalService.h"
#include "features/survivor/TournamentRoyalSocketProvider.h"
#include "journeys/PromisedPrize.h"
#include "journeys/TopPopup.h"
#include "journeys/machines/MachineJourney.h"
#include "kit/DownloadSign.h"
#include "network/Neighbours.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "slots/tiles/LobbyStage.h"

namespace {

using namespace Vora::TournamentRoyal;
using enum TournamentRoyalActiveState;
using testing::HasSubstr;
using testing::StartsWith;

// Counted in bets, so whoever compares coins multiplies it by the player's bet. The product comes
// before the division: 15 bets would give 165 / 10 = 16, while 11 / 10 taken first would be 1 and
// lose the bonus.
constexpr int FirstPrize = desk::gifts::Survivor[0].bets * 11 / 10;  // with the bonus on top
constexpr const char* Welcome = "TOURNAMENT_ROYAL_WELCOME";
// The blank at the front is part of the pop-up's name. Without it the wait would be for a name
// that no pop-up has.
constexpr const char* Cheer = " TOURNAMENT_ROYAL_SURVIVED_FIREZONE_TEXT_EXPERIENCE";

// The provider outlives a single connection. Its own Socket() gives the connection, which is empty
// once the tournament is left.
TournamentRoyalSocketProvider& Socket() {
  return TournamentRoyalSocketProvider::Instance();
}

// Fixture for a veteran whose tournament is played in machine 1130. The scores are set on the
// server, so a journey decides who burns without having to win spins.
class Survivor : public MachineJourney {
 protected:
  // The player is prepared here and not in Start, so that a test can change the record before the
  // login. A derived fixture replaces the whole set of switches and has to name the quick
  // tournament again.
  explicit Survivor(std::set<std::string> switches = {"quick survivor"}) {
    Prepare(Veteran(std::move(switches)));
    machine = 1130;
  }

  // A tournament that starts so many seconds from now.
  void Schedule(int seconds) {
    // Replaces the whole record, players and scores included, so it has to come before those are
    // set. A negative number means that the tournament has begun already.
    Player()["survivor"] =
        Json::Object{{"number", 1}, {"start", desk::Now() + seconds * desk::Second}, {"bet", 50'000}};
  }

  // Shifts the row by the tile's distance from the middle: with the tile at 700 and the row at 100
  // the row goes to -600 and the tile to 0. The frames before and after let the layout settle.
  void ScrollTo(const Component& tile) {
    Place& row = LobbyStage::Instance->GetSlotsContainer()->place;
    Run(0.1);
    row.SetWorldPosition(row.WorldPosition() - Vec2{tile.GetPlace().WorldPosition().x, 0});
    Run(0.1);
  }

  // Brings the entrance into sight and sees to its downloads. The row is enabled once the tiles
  // have come in, and scrolling earlier would work with places that still change.
  void FetchEntrance() {
    WaitUntil("the entrance", [] {
      return TournamentRoyalLobbyEntrance::Instance && LobbyStage::Instance->GetSlotsScrollRect()->IsEnabled();
    });
    auto entrance = TournamentRoyalLobbyEntrance::Instance;
    ScrollTo(*entrance);
    Look("entrance");
    // Two downloads have to be there: the tournament's own package and the machine it is played
    // in.
    auto isStored = [sign = entrance->GetInChildren<DownloadSign>(), tile = entrance->GetInChildren<LobbySlotIcon>()] {
      return sign->IsStored() && tile->IsStored();
    };
    // While something is missing, a tap on the tile fetches it and doesn't enter. Hence
    // TapEntrance taps once more afterwards.
    if (!isStored()) Tap("SurvivorTile/SlotButton");
    WaitUntil("its package and the machine's", isStored);
  }

  void TapEntrance() {
    FetchEntrance();
    Tap("SurvivorTile/SlotButton");
  }

  // Goes from the welcome through the rules to the machine. It works for whichever way led to the
  // welcome: tile, reminder or advert.
  void TakeSeat() {
    WaitForPopup(Welcome);
    Tap("_joinButton");
    Run(1);
    Look("rules");
    EXPECT_THAT(game.Read("_rankRewardInfoLabel"), StartsWith("Ranks #2-#8"));
    Tap("_startButton");
    WaitForNoPopup();
  }

  // Works on the list of players on the server, so a tournament with its players has to be there.
  // The client learns of the scores with the server's next update.
  void SetScores(std::int64_t own, std::int64_t rivals) {
    for (Json& each : desk::At(Player()["survivor"], "players").MakeList())
      desk::At(each, "score") = each["guid"].Text() == Player()["guid"].Text() ? own : rivals;
  }

  // Whoever takes his seat late isn't the first in the list any more.
  void LetRivalsLead(int count) {
    // Own entries are skipped before the count goes down, so exactly as many rivals are lifted as
    // asked for, if there are that many. The player then stands one place behind them: 6 gives
    // place 7.
    for (Json& each : desk::At(Player()["survivor"], "players").MakeList())
      if (each["guid"].Text() != Player()["guid"].Text() && count-- > 0) desk::At(each, "score") = 9'000'000'000'000;
  }

  void WaitForPhase(TournamentRoyalActiveState phase) {
    WaitUntil("the phase", [=] { return Model().ActiveState() == phase; });
  }

  void WaitForWayBack() {
    // The scene counts as the lobby while the loading screen still covers it, so both are asked.
    WaitUntil("the lobby",
              [] { return ShownScene::IsLobby() && !VoraSceneManager::Instance->IsLoadingScreenActive(); });
    EXPECT_FALSE(PlayState::isInSurvivorSlot);
    // An open socket would go on bringing news of a tournament that the player has left.
    EXPECT_FALSE(Socket().Socket());
  }

  // The score as the player's row shows it, not the server's. The list must be in the scene and
  // have a row of the player.
  static std::int64_t ShownScore() {
    auto rows = World::Find("_scrollParent")->GetAllInChildren<TournamentRoyalPlayerView>();
    return (*std::ranges::find_if(rows, [](auto& row) { return row->IsPlayer; }))->ShownScore();
  }
  static int RowsThatAre(TournamentRoyalPlayerView::State state) {
    auto rows = World::Find("_scrollParent")->GetAllInChildren<TournamentRoyalPlayerView>();
    return static_cast<int>(std::ranges::count_if(rows, [=](auto& row) { return row->GetState() == state; }));
  }
};

TEST_F(Survivor, TheLastOneOutlastsEveryFireAndIsPaid) {
  Start();
  WaitFor("_headLabel");
  EXPECT_THAT(game.Read("_headLabel"), StartsWith("Starts In: "));
  TapEntrance();
  TakeSeat();
  EXPECT_THAT(game.Read("_playersLabel"), HasSubstr("Players Joined"));
  Look("pending");
  // Ahead by more than the rivals can catch up, so no fire takes the player.
  SetScores(90'000'000, 0);

  // The tournament has a connection of its own. A win before it stands would not be heard of
  // there.
  WaitUntil("the second socket", [] { return Socket().IsConnected(); });
  Spin("win");
  EXPECT_EQ(World::Find("_firstPlacePrizeLabel")->Get<Text>()->Value(),
            Utils::ToNumberFormatted(FirstPrize * Player()["survivor"]["bet"].Int(), 2));
  WaitUntil("the win to count", [] { return ShownScore() > 90'000'000; });
  EXPECT_FALSE(neighbours::areReelsTurning()) << "it would tell of the win";
  Look("started");
  WaitForPhase(FireZone);
  // Twenty players start and each of the first two fires takes six: 14 are left after one and 8
  // after the other.
  WaitUntil("six in danger", [] { return RowsThatAre(TournamentRoyalPlayerView::State::Danger) == 6; });
  Look("fire");
  WaitForPopup(Cheer);
  EXPECT_EQ(game.Read("_fireZoneText"), "1 / 4!");
  WaitForText("_playersLabel", "14 Players Left");
  // Those who burnt keep their rows in the list, marked as such.
  EXPECT_EQ(RowsThatAre(TournamentRoyalPlayerView::State::Burnt), 6);

  // The client has to come back into its room by itself. Otherwise the count of 8 below would not
  // reach it.
  server.DropSockets();
  WaitUntil("the room to be joined again", [&] { return server.Asked("join_tr_room").size() == 2; });
  WaitUntil("the next to burn", [&] { return game.Read("_playersLabel") == "8 Players Left"; });

  // Taken after the spin, so that the difference is the prize alone.
  auto before = desk::Coins(Player());
  WaitForPopup("TOURNAMENT_ROYAL_WIN", 40);
  Run(1);
  EXPECT_EQ(desk::Coins(Player()) - before, FirstPrize * Player()["survivor"]["bet"].Int());
  Tap(OnTop("_closeButton"));
  WaitForWayBack();

  TapEntrance();  // a prize that has been paid isn't shown again
  WaitFor("_timerLabel");
  Look("next");
  Tap("_signUpButton");
  WaitForPopup("TOURNAMENT_ROYAL_REMINDER", 90);
  Tap("_closePopup");
  WaitForNoPopup();
}

TEST_F(Survivor, WhoComesBackInTheNextCircleSeesWhomItsFireWillTake) {
  Start();
  TapEntrance();
  TakeSeat();
  SetScores(900'000'000, 0);
  WaitForPhase(Regular);
  Run(1);
  // The divider lies among the rows, behind those who will survive the next fire: 14 of 20 now, 8
  // of 14 after the break.
  EXPECT_EQ(World::Find("_fireZoneDivider")->Index(), 14);
  // The phase is the same before and after, so a client that watches for a change of phase alone
  // would miss that the circle is another one.
  TakeBreak(15);  // a whole circle
  Run(1.2);
  EXPECT_EQ(Model().ActiveState(), Regular);
  EXPECT_EQ(World::Find("_fireZoneDivider")->Index(), 8);
}

TEST_F(Survivor, TheLastFireGoesOutAlsoWhileTheResultWaits) {
  Start();
  TapEntrance();
  TakeSeat();
  SetScores(90'000'000, 0);
  // Index 3 is the last of four circles. The sound has to be on before the journey can show that
  // it goes out.
  WaitUntil(
      "the last fire", [] { return Model().CurrentCircleIndex() == 3 && IsHeard("survivor_fire"); }, 90);
  // The open settings keep the result waiting, while the tournament ends behind them.
  Tap("SettingsButton");
  WaitForPhase(None);
  Run(1.2);
  EXPECT_FALSE(IsHeard("survivor_fire"));
  Tap("SettingsPopup(Clone)/panel/close");
  WaitForPopup("TOURNAMENT_ROYAL_WIN");
  Tap(OnTop("_closeButton"));
  WaitForWayBack();
}

TEST_F(Survivor, ItsMachineMayBeOneThatTheLobbyDoesNotShow) {
  // The catalogue is changed before the login, so the lobby has no tile for the machine. The
  // tournament's entrance must find it all the same.
  casino->OnDocument("machines", [](Json& catalogue, desk::Player&) {
    for (Json& machine : desk::At(catalogue, "slots").MakeList())
      if (machine["id"].Text() == "1130") desk::At(machine, "enable") = false;
  });
  Start();
  TapEntrance();
  TakeSeat();
  LeaveMachine();
}

TEST_F(Survivor, FreeSpinsArePlayedToTheirEndBeforeTheWayBack) {
  Start();
  TapEntrance();
  TakeSeat();
  SetScores(90'000'000'000, 0);
  // The circle is asked for first, because there may be none before the tournament's state has
  // come.
  WaitUntil(
      "the last fire", [] { return Model().CurrentCircle() && Model().CurrentCircleIndex() == 3; }, 60);
  WaitForPhase(FireZone);
  Spin("free spins");
  PlayUntil("the result", [] { return PopupManager::IsPopupDisplaying("TOURNAMENT_ROYAL_WIN"); });
  Run(1);
  // The result came up in the middle of the free spins. Closing it must not throw the rest away.
  EXPECT_GT(Seat()["left"].Int(), 0);
  Tap(OnTop("_closeButton"));
  std::string met;
  // Added once the result has been closed, so it records what comes after it. Nothing of the
  // tournament may come up again while the spins run out.
  PopupManager::OnPopupDataCreated.Add([&](PopupBase& popup) { met += popup.popupName; });
  PlayUntil("the lobby", &ShownScene::IsLobby, 60);
  EXPECT_EQ(Seat()["left"].Int(), 0);
  EXPECT_THAT(met, testing::Not(HasSubstr("ROYAL")));
}

TEST_F(Survivor, WhoBurnsIsToldSoAlsoWhenTheyComeBack) {
  mayLosePushes = true;  // of the next circle, which begins as the player leaves
  Start();
  TapEntrance();
  TakeSeat();
  // With less than the others the player is the last of twenty and goes with the first fire.
  SetScores(0, 1000);
  WaitForPhase(FireZone);
  Run(2.9);
  Look("danger");
  // The player's row stays at the lower edge when the list is too long to show it, and has to show
  // the danger there too.
  EXPECT_EQ(World::Find("_myPlayerStickyBottom")->Find("state")->Get<FadeGroup>()->Alpha(), 1);
  WaitForPopup("TOURNAMENT_ROYAL_LOSE", 8);  // no further bets for nothing
  EXPECT_THAT(game.Read("_placeLabel"), HasSubstr("20 Place"));
  EXPECT_FALSE(game.Shows("_noPrizeActivation"));
  Tap(OnTop("_closeButton"));
  WaitForWayBack();

  TapEntrance();
  WaitForPopup("TOURNAMENT_ROYAL_LOSE");
  // Who has burnt is shown the result without joining the room again.
  EXPECT_FALSE(Socket().Socket());
  Tap(OnTop("_closeButton"));
  WaitForWayBack();
  // Place 20 wins nothing, so no prize may be asked for.
  EXPECT_TRUE(server.Asked("tournaments/collect_tournament_score").empty());
}

TEST_F(Survivor, WhoBurnsInAPaidRankIsPaidAtTheEndAndPlaysOnElsewhere) {
  mayLosePushes = true;
  Start();
  TapEntrance();
  TakeSeat();
  SetScores(1'000'000'000, 0);
  // Place 7 is among the paid ranks, 2 to 8, but burns before the end. The prize is therefore
  // fixed only when the tournament is over.
  LetRivalsLead(6);
  WaitForPopup("TOURNAMENT_ROYAL_LOSE", 60);
  Run(2);
  Look("burnt");
  EXPECT_THAT(game.Read("_placeLabel"), HasSubstr("7 Place"));
  EXPECT_TRUE(game.Shows("_paidLater"));
  Tap(OnTop("_closeButton"));
  WaitForWayBack();
  EnterMachine(1101);
  // Taken after the change of machine, while the tournament still goes on without the player.
  auto before = desk::Coins(Player());
  WaitForPopup("TOURNAMENT_ROYAL_LOSE");
  EXPECT_FALSE(game.Shows("_paidLater"));
  WaitUntil("it is paid", [&] { return desk::Coins(Player()) > before; });
  Tap(OnTop("_closeButton"));
  WaitForNoPopup();
  Run(2);
  // Closing the late result must not lead to the lobby, because the player has moved on to another
  // machine.
  EXPECT_EQ(ShownScene::currentSceneName, "slotGame_1101");
}

TEST_F(Survivor, WhoBurnsInTheLastFireReadsOfThePrizeOnce) {
  Start();
  TapEntrance();
  TakeSeat();
  SetScores(1'000'000'000, 0);
  // One rival ahead makes place 2, which lasts until the final fire. There the news of burning and
  // that of the prize fall together and must become one pop-up.
  LetRivalsLead(1);
  int told = 0;
  PopupManager::OnPopupDataCreated.Add([&](PopupBase& popup) { told += popup.popupName == "TOURNAMENT_ROYAL_LOSE"; });
  auto before = desk::Coins(Player());
  WaitForPopup("TOURNAMENT_ROYAL_LOSE", 90);
  WaitUntil("it is paid", [&] { return desk::Coins(Player()) > before; });
  EXPECT_THAT(game.Read("_placeLabel"), HasSubstr("2 Place"));
  Tap(OnTop("_closeButton"));
  WaitForWayBack();
  // Leaves time for a second pop-up to come up before they are counted.
  Run(3);
  EXPECT_EQ(told, 1);
}

TEST_F(Survivor, WhoBurnsIsToldSoThoughATapHasClearedTheNews) {
  Start();
  TapEntrance();
  TakeSeat();
  SetScores(0, 1000);
  // The state says that it is over for the player before the pop-up is read. Clearing the queue at
  // this moment removes the news, which then has to be brought anew.
  WaitUntil("the news", [] { return Model().IsTournamentEnded; });
  PopupManager::removeAllPopupAndCloseCurrent();
  WaitForPopup("TOURNAMENT_ROYAL_LOSE", 12);
  Tap(OnTop("_closeButton"));
  WaitForWayBack();
}

TEST_F(Survivor, NobodyIsCheeredBeforeTheServerHasToldWhomTheFireTook) {
  Start();
  TapEntrance();
  TakeSeat();
  SetScores(0, 1000);
  WaitForPhase(FireZone);
  // Cut off during the fire, the client sees by its clock that the phase ends but not who has
  // burnt.
  Socket().Disconnect();
  std::string met;
  PopupManager::OnPopupDataCreated.Add([&](PopupBase& popup) { met += popup.popupName; });
  mayLosePushes = true;
  WaitForPopup("TOURNAMENT_ROYAL_LOSE");
  // The names are strung together, so equality means that one pop-up came and that no cheer went
  // before it.
  EXPECT_EQ(met, "TOURNAMENT_ROYAL_LOSE");
  Tap(OnTop("_closeButton"));
  WaitForWayBack();
}

TEST_F(Survivor, WhoIsAwayAtTheEndIsToldTheirPlace) {
  Start();
  TapEntrance();
  TakeSeat();
  SetScores(90'000'000, 0);
  WaitForPhase(FireZone);
  mayLosePushes = true;
  // Longer than what is left of the tournament, so its end falls into the break.
  TakeBreak(60);
  WaitForPopup("TOURNAMENT_ROYAL_WIN");
  Tap(OnTop("_closeButton"));
  WaitForWayBack();

  WaitUntil(
      "the next", [] { return Model().Status && Model().Status->IsPending(); }, 60);
  TapEntrance();
  TakeSeat();
  // Long enough for this tournament to be over and for its result to give way to the next one.
  TakeBreak(300);
  WaitForWayBack();  // another one is open by now
}

TEST_F(Survivor, WhoCameLateIsRemindedInAnotherMachineAndTakenToTheNext) {
  // It began a second ago, so the player can enter the machine but gets no seat.
  Schedule(-1);
  Start();
  TapEntrance();
  WaitForPopup(Welcome);
  EXPECT_THAT(game.Read("_headLabel"), StartsWith("Next In: "));
  Tap("_signUpButton");
  WaitForNoPopup();
  EnterMachine(1101);
  // Changing scenes twice shows that the wish to be reminded isn't tied to the machine in which it
  // was given.
  LeaveMachine();
  EnterMachine(1101);
  WaitForPopup("TOURNAMENT_ROYAL_REMINDER", 90);
  Tap("_joinButton");
  TakeSeat();
  EXPECT_EQ(ShownScene::currentSceneName, "slotGame_1130");
  EXPECT_TRUE(PlayState::isInSurvivorSlot);
  LeaveMachine();
}

TEST_F(Survivor, ItsEntranceCountsTheHoursOfWholeDays) {
  // Fifty hours, of which a few seconds have gone by when the label is read. It must say 49h and
  // not turn a day into 24 lost hours.
  Schedule(50 * 3600);
  Start();
  FetchEntrance();
  EXPECT_THAT(game.Read("_headLabel"), StartsWith("Starts In: 49h 59m "));
}

TEST_F(Survivor, WhoJoinsAMomentTooLateHasTimeToReadSo) {
  Schedule(60);
  Start();
  FetchEntrance();
  // The start is moved on the server after the client has read it. The client still takes the
  // seats for free, and the server knows better.
  Schedule(0);
  Tap("SurvivorTile/SlotButton");
  WaitForPopup(Welcome);
  EXPECT_EQ(ShownScene::currentSceneName, "slotGame_1130");
  // The welcome has to stay until the player answers it, although the seats are gone.
  Run(15);
  Tap("_signUpButton");
  WaitForWayBack();
  EXPECT_TRUE(Service().IsSignedUp);

  TapEntrance();  // and thinks again
  // Turns the reminder off, so the same button now withdraws the sign-up.
  Tap("_remindToggle");
  Tap("_signUpButton");
  WaitForNoPopup();
  EXPECT_FALSE(Service().IsSignedUp);
}

TEST_F(Survivor, WhoWaitsForTheNextOneIsAskedIn) {
  Schedule(-1);
  Start();
  TapEntrance();
  WaitForPopup(Welcome);
  // Nobody closes the welcome. The reminder has to take its place when the next tournament opens.
  WaitForPopup("TOURNAMENT_ROYAL_REMINDER", 100);
  Tap("_joinButton");
  TakeSeat();
  LeaveMachine();
}

TEST_F(Survivor, AReminderThatNobodyHasReadGoesWithTheLastSeat) {
  Schedule(60);
  Start();
  WaitFor("_headLabel");
  // Asks for the reminder at once instead of waiting until it falls due.
  Service().Remind();
  WaitForPopup("TOURNAMENT_ROYAL_REMINDER");
  // Nothing is tapped here. The pop-up must close by itself when the tournament starts without the
  // player.
  WaitForNoPopup(60);
  EXPECT_TRUE(Service().IsSignedUp) << "for the next one";
}

TEST_F(Survivor, AReminderWhosePackageComesAfterTheLastSeatHasGoneWaitsForTheNextOne) {
  // Written without its first letter, the word fits messages with a capital and without.
  for (auto* loss : {"ownloading", "Couldn't load prefab"}) Provoke(loss);
  Schedule(60);
  server.Misbehave("packages/TOURNAMENT_ROYAL", desk::Fault::Refusal(500));
  Start();
  WaitFor("_headLabel");
  Service().Remind();
  // The package is refused until the tournament runs. A reminder shown right after that would
  // invite to one that has no seats left.
  WaitUntil(
      "the start", [] { return Model().Status && Model().Status->IsRunning(); }, 70);
  server.Behave();
  WaitForPopup("TOURNAMENT_ROYAL_REMINDER", 90);
  EXPECT_TRUE(Model().Status->IsPending());
  Tap("_joinButton");
  TakeSeat();
  LeaveMachine();
}

TEST_F(Survivor, WhoHasNoTimeForTheReminderIsRemindedOfTheNextOne) {
  Schedule(-1);
  Start();
  TapEntrance();
  WaitForPopup(Welcome);
  Tap("_signUpButton");
  WaitForNoPopup();
  Tap("CoinStoreButton");
  // The store is kept open past the start, so the reminder for this tournament finds no moment to
  // appear and must be kept for the following one.
  Run(110);  // until all seats are taken
  Tap("CoinStore_Modular(Clone)/closeButton");
  WaitForNoPopup();
  WaitForPopup("TOURNAMENT_ROYAL_REMINDER", 100);
  Tap("_joinButton");
  TakeSeat();
  LeaveMachine();
}

TEST_F(Survivor, APrizeThatWaitsBehindTheReminderComesOnceTheTournamentIsLeft) {
  Schedule(400);
  Start();
  FetchEntrance();  // else the prize comes while the machine is fetched
  auto before = desk::Coins(Player());
  Service().Remind();
  WaitForPopup("TOURNAMENT_ROYAL_REMINDER");
  // The prize of an earlier tournament, second rank, arrives while the reminder is open. It may
  // not come between the reminder and the new seat.
  casino->Push("send_tournament_score",
               Json::Object{{"isTournamentRoyal", true}, {"rank", 2}, {"uniqID", desk::PromisePrize(Player(), 7000)}});
  WaitForPushes();
  Run(1);
  Tap("_joinButton");
  TakeSeat();
  LeaveMachine();
  WaitForPopup("TOURNAMENT_ROYAL_LOSE");
  WaitUntil("it is paid", [&] { return desk::Coins(Player()) == before + 7000; });
  WaitUntil("its state", [] { return bool(Model().Status); });
  // Ends the joined tournament in the client's view. The prize that was just paid belongs to
  // another one and must not mark this one as paid.
  Model().Status->endDate = DateTime(Clock::Utc());
  EXPECT_FALSE(Service().IsPaid()) << "the one that the player has joined is still to come";
  Tap(OnTop("_closeButton"));
  WaitForNoPopup();
}

TEST_F(Survivor, AnAdvertLeadsThereThoughNothingOfItIsStored) {
  Schedule(180);
  Start();
  WaitFor("_headLabel");
  auto lobby = LobbyStage::Instance->GetSlotsScrollRect();
  WaitUntil("the tiles to come in", [&] { return lobby->IsEnabled(); });
  // Scrolls to the far end, away from the entrance, so that the advert has to bring the tile and
  // its download back into sight.
  lobby->SetHorizontal(1);
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_TOURNAMENT_ROYAL_SURVIVOR);
  Run(0.1);
  EXPECT_LT(lobby->Position().x, 0.5f) << "its download is in sight";
  TakeSeat();
  LeaveMachine();
}

TEST_F(Survivor, AMachineThatWasLostOnTheWayThereIsLaterFetchedForItself) {
  for (auto* loss : {"Lost Connection", "ownloading", "without the timer"}) Provoke(loss);
  Schedule(180);
  Start();
  WaitFor("_headLabel");
  // The line goes before the advert is followed, so the machine's download fails on the way to the
  // tournament.
  server.SetOnline(false);
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_TOURNAMENT_ROYAL_SURVIVOR);
  Run(14);
  server.SetOnline(true);
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  ScrollTo(*LobbySlotIcons::Instance->GetSlotIcon(machine));
  // Now the machine is tapped for its own sake. The wish from before must be forgotten, or the end
  // of the download would carry the player off.
  Tap("1130/SlotButton");
  Run(10);
  EXPECT_TRUE(ShownScene::IsLobby());
}

// Switches on what else likes to come up by itself, to show that it keeps away from the
// tournament.
class BusySurvivor : public Survivor {
 protected:
  BusySurvivor() : Survivor({"quick survivor", "adverts", "chests", "rate us", "squads"}) {}
};

TEST_F(BusySurvivor, WhatComesByItselfWaitsUntilThePlayerHasLeft) {
  constexpr int LevelWithAnAdvert = 125;
  Player()["level"] = LevelWithAnAdvert - 1;
  Player()["squads"] = Json::Object{{"counter", 1}, {"ends", desk::Now() + desk::Day}, {"isPlaced", true}};
  Start();
  TapEntrance();
  TakeSeat();
  SetScores(90'000'000'000, 0);
  // Set once the seat is taken, like the chest and the experience below, so that all of it falls
  // due during the tournament and not in the lobby before.
  desk::At(Player()["squads"], "isPlaced") = false;
  Player()["spinsWithoutChest"] = 100;
  Player()["chestsFound"] = 1;
  // Enough for a new level, from 124 to 125, the one that has an advert.
  Player()["experience"] = 1'000'000'000'000'000;
  std::set<std::string> met;
  PopupManager::OnPopupDataCreated.Add([&](PopupBase& popup) {
    if (popup.popupName.find("TOURNAMENT_ROYAL") == std::string::npos) met.insert(popup.popupName);
  });
  Play("big win");
  Run(8);  // so long that coins that were forgotten would be found
  EXPECT_EQ(Player()["level"].Int(), LevelWithAnAdvert);
  // The win's own pop-up may come; the chest, the squads and the advert have to wait.
  EXPECT_THAT(met, testing::ElementsAre("BIG_WIN"));
  mayLosePushes = true;  // the tournament goes on
  LeaveMachine();
  // What had waited comes in the lobby one after the other, first the chest and then the squads.
  WaitForPopup("RETENTION_BOX_REVEAL");
  Tap("_buttonCollect");
  WaitForPopup("SQUADS_EVENT_START_POPUP");
  Tap("go");
  WaitForPopup("SQUADS_SCORE_PAGE_POPUP");
  PopupManager::CloseCurrentlyOpenedPopup();
  WaitForNoPopup();
}

class SurvivorWithAdverts : public Survivor {
 protected:
  SurvivorWithAdverts() : Survivor({"quick survivor", "adverts"}) {}
};

TEST_F(SurvivorWithAdverts, WhoeverRunsOutOfCoinsMayWatchOneAtOnceAndSpinOn) {
  Schedule(180);  // else its result may come first
  desk::SetBalance(Player(), 0);
  Start();
  TapEntrance();
  TakeSeat();
  Tap("SpinBtn");
  Tap("_watchAdButton");
  Tap("CollectAdRewardPopup(Clone)/panel/_collectButton");
  WaitForNoPopup();
  Play("nothing");
  mayLosePushes = true;
  LeaveMachine();
}

TEST_F(SurvivorWithAdverts, TheRewardComesThereAlsoWhenTheNetworkTellsOfItLate) {
  Schedule(180);  // else its result may come first
  desk::SetBalance(Player(), 0);
  Start();
  // The network tells of the reward three seconds after the advert. The offer to collect must
  // still come, and hence has a longer wait of 20 seconds.
  engine::SetDeskAdverts(engine::DeskAdvert::RewardLate, 3);
  TapEntrance();
  TakeSeat();
  Tap("SpinBtn");
  Tap("_watchAdButton");
  Tap("CollectAdRewardPopup(Clone)/panel/_collectButton", 20);
  WaitForNoPopup();
  Play("nothing");
  // The late reward must not have taken the player out of the tournament.
  EXPECT_TRUE(PlayState::isInSurvivorSlot);
  mayLosePushes = true;
  LeaveMachine();
}

class SurvivorWithSales : public Survivor {
 protected:
  SurvivorWithSales() : Survivor({"quick survivor", "out_of_coins"}) {}
};

TEST_F(SurvivorWithSales, WhoeverRunsOutOfCoinsIsOfferedSomeAtOnce) {
  desk::SetBalance(Player(), 0);
  Start();
  TapEntrance();
  TakeSeat();
  Tap("SpinBtn");
  WaitForPopup("COINS_MULTIPLE_POPUP", 8);
  Tap("closePopupBtn");
  WaitForNoPopup();
  mayLosePushes = true;
  LeaveMachine();
}

class SurvivorWithEnvelopes : public Survivor {
 protected:
  SurvivorWithEnvelopes() : Survivor({"quick survivor", "envelopes"}) {}
};

TEST_F(SurvivorWithEnvelopes, AnEnvelopeThatIsWonThereOpensOnTheWayHome) {
  Start();
  TapEntrance();
  TakeSeat();
  desk::SendEnvelopes(*casino, {12}, "slotsspins");
  // Time in which the envelope would open if nothing held it back. The close button below is first
  // met after the machine has been left.
  Run(4);
  mayLosePushes = true;  // the tournament goes on
  LeaveMachine();
  Tap("parentObj/CloseButton");
  WaitForNoPopup();
}

TEST_F(SurvivorWithEnvelopes, TheEndTakesThePlaceOfTheRulesAndStaysInSightUntilTheWayBack) {
  Start();
  TapEntrance();
  WaitForPopup(Welcome);
  // The rules are left open on purpose, without the start button, so that the result finds them on
  // the screen.
  Tap("_joinButton");
  SetScores(90'000'000, 0);
  WaitForPopup("TOURNAMENT_ROYAL_WIN", 90);
  Run(3);
  EXPECT_THAT(NamesOfPopups(), testing::ElementsAre("TOURNAMENT_ROYAL_WIN"));
  Tap(OnTop("_closeButton"));
  // The envelope's pop-up comes with the lobby, not before. During the way back the result must
  // not make room for it.
  WaitForPopup("OPEN_STAMPS_ENVELOPE");
  EXPECT_TRUE(ShownScene::IsLobby());
  WaitForWayBack();
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(Survivor, ItsRulesGoWithTheMachineWhenItEndsDuringABreak) {
  Start();
  TapEntrance();
  WaitForPopup(Welcome);
  Tap("_joinButton");
  Run(1);
  // The tournament is over when the player returns. Neither the rules nor the machine have a
  // purpose then.
  TakeBreak(90);
  WaitUntil("the lobby", &ShownScene::IsLobby);
  WaitForNoPopup(3);
}

TEST_F(Survivor, WhatIsBoughtThereIsShownAtOnce) {
  Schedule(180);
  Start();
  mayLosePushes = true;  // the players' first one may be on its way when the machine is left
  TapEntrance();
  TakeSeat();
  Tap("CoinStoreButton");
  Tap("buyCoins 0/buyButton");
  Tap("collect");
  WaitForNoPopup();
  Tap("SettingsButton");
  WaitForPopup("SETTINGS");
  Run(1);
  // A tap throws when its target can't be reached, which is how the test sees that the button is
  // out of use here.
  EXPECT_ANY_THROW(game.Tap("SocialConnectButton")) << "connecting would end the tournament for the player";
  Tap("panel/close");
  WaitForNoPopup();
  LeaveMachine();
}

TEST_F(Survivor, TheWayFromALoungeLeadsThroughTheLobbySoThatSpinsCount) {
  Schedule(120);
  Start();
  WaitFor("_headLabel");

  GameUtils::OpenGameActionByType(BtnActionType::OPEN_HIGH_ROLLERS);
  Tap("HighRollersWelcomePopup(Clone)/CollectButton");
  Tap("skipTutorialButton");
  // The player sits in the lounge when the reminder comes, so joining has to leave it first.
  Service().Remind();
  Tap("_joinButton");
  TakeSeat();
  Play("nothing");
  // The last spin has to carry the tournament's key. With the lounge's it would not count for the
  // score.
  EXPECT_EQ(server.Asked("slot/spin").back().Record()["slotsFeatureKey"].Text(), "tr");
  LeaveMachine();
}

TEST_F(Survivor, ALostStatusIsAskedAgainAndAFailedJoinIsTold) {
  Provoke("tournaments/tr_");
  server.Misbehave("tournaments/tr_status", desk::Fault::Refusal(400));
  Schedule(180);
  Start();
  // Waits until the client has reported its failure, that is, until it no longer tries by itself.
  // The tap below then has to make it ask anew.
  WaitUntil(
      "the status to be given up", [&] { return !errors.empty(); }, 60);
  server.Behave();
  server.Misbehave("tournaments/tr_join", desk::Fault::Refusal(400));
  TapEntrance();
  WaitForPopup("REFUSAL_POPUP");
  EXPECT_TRUE(ShownScene::IsLobby());
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  server.Behave();

  // A second try after the failed join, this time by way of an advert, shows that nothing of the
  // first is left in the way.
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_TOURNAMENT_ROYAL_SURVIVOR);
  TakeSeat();
}

TEST_F(Survivor, APrizeThatWasWonWhileAwayComesWithTheLogin) {
  Schedule(-50);
  Json::List players{Json::Object{{"guid", "1"}, {"score", 900'000'000}, {"isBurn", false}},
                     Json::Object{{"guid", Player()["guid"].Text()}, {"score", 5}, {"isBurn", false}}};
  // Put in after Schedule, which would have wiped the list. Nobody has burnt, so the scores decide
  // and 5 against 900,000,000 makes the second rank.
  desk::At(Player()["survivor"], "players") = players;
  auto before = desk::Coins(Player()), second = desk::gifts::Survivor[1].bets * Player()["survivor"]["bet"].Int();
  Start();
  WaitForPopup("TOURNAMENT_ROYAL_LOSE");
  Run(1);
  Look("second");
  EXPECT_EQ(game.Read("_coinLabel"), ToText(second, "N0"));
  // The label shows the plain prize, the balance grows by a tenth more: 1,000,000 on the label
  // would be 1,100,000 in coins.
  EXPECT_EQ(desk::Coins(Player()) - before, second * 11 / 10);
  Tap(OnTop("_closeButton"));
}

// Runs the tournament's connection over a real socket, with no player or scenes, to check the
// choice of the room and the return after a loss.
TEST(SurvivorSocket, JoinsItsRoomOverTheLoopbackAndComesBack) {
  TestGame game(GameOptions::Undrawn());
  // Takes the replaced clock away, because real sockets need real time to pass.
  Clock::Replace(nullptr);
  desk::Server server({.eventVersion = desk::EventVersion});
  desk::Casino casino(server);
  server.Listen();
  std::string host = server.Address();
  host.pop_back();
  configurationManager::AssignConfigWithData({{"tournamentRoyalSocketHost", host}});
  // Server and game run in this one thread, so both are moved on by turns until the condition
  // holds or 20 seconds are over. The short sleep keeps the loop from spinning.
  auto until = [&](const std::function<bool()>& condition) {
    for (double end = Clock::Steady() + 20; Clock::Steady() < end && !condition();) {
      server.Step();
      Game::RunFrame();
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return condition();
  };
  std::vector<std::string> heard;
  Events().GotPlayersUpdateIO.Add(
      [&](const TournamentRoyalGroup& group) { heard.push_back(group.players.at(0).guid); });

  TournamentRoyalJoinIO join;
  join.io_room = "ours";
  Socket().Connect(join);
  // The second round begins with the sockets dropped at the end of the first, so it needs the
  // client to join by itself.
  for (size_t joins : {1, 2}) {
    ASSERT_TRUE(until([&] { return server.Asked("join_tr_room").size() == joins; }));
    // Of the three messages one is for another room and one is marked as an error. The valid one
    // goes last, so that the other two have been sent before it is heard.
    server.Push("tr_players_update", desk::ForRoom("theirs", R"({"players":[[7,1,5,false]]})"));
    server.Push("tr_players_update", desk::ForRoom("ours", R"({"isSocketAPIerror":true,"players":[[8,1,5,false]]})"));
    server.Push("tr_players_update", desk::ForRoom("ours", R"({"players":[[42,1,5,false]]})"));
    ASSERT_TRUE(until([&] { return heard.size() >= joins; }));
    server.DropSockets();
  }
  EXPECT_THAT(heard, testing::ElementsAre("42", "42"));
  Socket().Disconnect();
}

// A circle lasts 60 + 10 + 30 = 100 seconds: quiet until 60, a warning until 70, fire until 100.
// The second circle therefore burns from 170 to 200.
TEST(SurvivorModel, ThePhasesFollowTheClock) {
  TestGame game(GameOptions::Undrawn());
  UtcTime start = Clock::Utc();
  auto status = objectLogic::convertFromJSON<TournamentRoyalStatus>(R"({"status":2,"isPlayerActive":true,"circles":[
      {"delay":60,"fire_delay":10,"burning_time":30,"burn_ranks":3},
      {"delay":60,"fire_delay":10,"burning_time":30,"burn_ranks":5}]})");
  status->gameStartDate = start;
  Model().UpdateStatus(status);
  // Counts the burnt of the circles so far, 3 + 5, not those of this circle alone.
  EXPECT_EQ(status->circles[1].PlayersBurntAfterThisCircle, 8);
  // The times lie on the borders on purpose: 70 and 100 belong to the phase that begins there, and
  // 199 is the last second of fire. Before the start the first circle counts as quiet, and after
  // the end the index stays at the last circle while the circle itself is empty.
  for (auto [second, phase, index] : {std::tuple{-5, Regular, 0},
                                      {65, FireWarning, 0},
                                      {70, FireZone, 0},
                                      {100, Regular, 1},
                                      {199, FireZone, 1},
                                      {200, None, 1}}) {
    game.Time().SetUtc(start + std::chrono::seconds(second));
    EXPECT_EQ(Model().ActiveState(), phase) << second;
    EXPECT_EQ(Model().CurrentCircle().has_value(), phase != None) << second;
    EXPECT_EQ(Model().CurrentCircleIndex(), index) << second;
  }
}

}  // namespace
