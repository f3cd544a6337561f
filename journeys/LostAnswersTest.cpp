// A gift whose answer gets lost is given to whoever asks again: once, and without "collected already".
#include "core/ConstPlayerPrefs.h"
#include "desk/game/Prizes.h"
#include "desk/game/Wallet.h"
#include "engine/drawing/Graphic.h"
#include "engine/platform/Preferences.h"
#include "journeys/Journey.h"
#include "player/prizes/EnvelopeResourceService.h"
#include "ui/PopupManager.h"

namespace {

// Loses, refuses or cuts off what the server sends and checks that the player still gets it, gets
// it once, or is told. Rows of Gift, Resident and Loss feed parameterised tests, and each body
// runs once per row. In a Gift the switches equip the player, all taps but the last lead to the
// button, and the last one sends the request to the endpoint. The fault has to be set before the
// step that asks. LostGift also compares the "tse" stamps of the requests, which tell whether
// asking again is the same question or a new one.
struct Gift {
  std::string name, endpoint;
  std::vector<std::string> taps;  // the last one asks for it
  std::set<std::string> switches;
};

// PrintToStringParamName makes the test's name from this, so a gift's name must be unique in its
// suite and consist of letters, digits and underscores.
void PrintTo(const Gift& gift, std::ostream* out) {
  *out << gift.name;
}

const Gift ClubsGift{
    "ClubsGift", "player/collect_platinum_club_daily_reward", {"gift1/_collectButton"}, {"clubs", "platinum"}};
const Gift HourlyBonus{"HourlyBonus", "vorastore/collect_user_bonus", {"LobbyHourlyBonus/_collectButton"}};
const Gift Invitations{
    "Invitations", "coupon/collect_friends_invite_rewards", {"button_collectRewards"}, {"invitations"}};

class LostGift : public Journey, public testing::WithParamInterface<Gift> {
 protected:
  // Ends with the first request sent, its answer lost and the error pop-up, if there was one,
  // closed, so that the button can be tapped again.
  void StartAndLose() {
    auto& [name, endpoint, taps, switches] = GetParam();
    Start(Veteran(switches));
    // Taps each name until the next one shows and leaves the last for Ask. The announcement's four
    // taps make three such steps; a gift with a single tap makes none.
    for (size_t next = 1; next < taps.size(); ++next) TapUntil(taps[next - 1], [&] { return game.Shows(taps[next]); });
    server.Misbehave(endpoint, desk::Fault::Broken().Times(1));
    Ask(1);
    // The exchange empties the list as it checks it, so that this expected error isn't held
    // against the test later.
    EXPECT_FALSE(std::exchange(errors, {}).empty()) << "the loss is logged";
    if (game.Shows("NetworkErrorPopup(Clone)")) Tap("NetworkErrorPopup(Clone)/panel/answer");
  }
  // Here times is the number of requests since the start, not those of this tap: the second call
  // passes 2. The count must match exactly, and the run afterwards lets the answer take effect.
  void Ask(size_t times) {
    Tap(GetParam().taps.back());
    WaitUntil("the server is asked", [&] { return server.Asked(GetParam().endpoint).size() == times; });
    Run(3);
  }
  // Questions count from zero, so the request that Ask(1) waited for is StampOf(0).
  std::int64_t StampOf(size_t question) { return server.Asked(GetParam().endpoint).at(question).Record()["tse"].Int(); }
};

INSTANTIATE_TEST_SUITE_P(All, LostGift,
                         testing::Values(ClubsGift, Invitations, HourlyBonus,
                                         Gift{"Announcement",
                                              "social/delete_message_by_user",
                                              {"InboxButton/btn", "updatesTab", "_readButton", "_deleteMessageButton"},
                                              {"inbox"}}),
                         testing::PrintToStringParamName());

TEST_P(LostGift, IsGivenOnceToWhoAsksAgain) {
  StartAndLose();
  // Read after the answer was lost but before asking again, so it already holds what the first
  // request gave. The second must add nothing to it.
  auto given = desk::Coins(Player());
  Ask(2);
  EXPECT_EQ(desk::Coins(Player()), given);
  EXPECT_EQ(StampOf(0), StampOf(1)) << "the server knows it as one question";
  PopupManager::removeAllPopupAndCloseCurrent();
}

// A class of its own, because the announcement isn't to run here and a suite's rows apply to all
// its tests.
class LongLostGift : public LostGift {};
INSTANTIATE_TEST_SUITE_P(All, LongLostGift, testing::Values(ClubsGift, Invitations, HourlyBonus),
                         testing::PrintToStringParamName());

TEST_P(LongLostGift, IsToldOfOnceItIsRefused) {
  Provoke("No screen names");  // the answer that did is lost for good
  StartAndLose();
  // Lets so much time pass that the next tap is stamped as a new question and not as the old one
  // repeated.
  game.Run(400, 0.25);
  // One tap, but two more requests. Request 0 was the lost one, request 1 goes out with a new
  // stamp and is refused, and request 2 repeats the stamp of request 0 to fetch the answer that
  // was missed.
  Ask(3);
  EXPECT_NE(StampOf(0), StampOf(1)) << "it may be another gift";
  EXPECT_EQ(StampOf(0), StampOf(2));
  if (GetParam().name != HourlyBonus.name) EXPECT_FALSE(game.Shows(GetParam().taps.back()));  // its button stays
  PopupManager::removeAllPopupAndCloseCurrent();
}

// Each row leads to a different request, which is refused once with 500. The player must see the
// message, be able to close it and go on playing.
class RefusedWish : public Journey, public testing::WithParamInterface<Gift> {};
INSTANTIATE_TEST_SUITE_P(
    All, RefusedWish,
    testing::Values(
        ClubsGift, HourlyBonus,
        Gift{"StoreBonus", "vorastore/collect_store_bonus", {"CoinStoreButton", "BonusButton"}, {"classic store"}},
        Gift{"StoreCard", "vorastore/use_store_scratch_bonus", {"CoinStoreButton", "autoScratchButton"}},
        Gift{"FeedBonus", "vorastore/collect_user_bonus_salesfeed", {"NewsButton", "collectBtn"}, {"news feed"}},
        Gift{"RoomBonus",
             "vorastore/collect_user_bonus_infi",
             {"LoungeButton/btn", "RoomBonusCollectButton"},
             {"infinite challenges", "lounge", "lobby column"}},
        Gift{"Cookies", "pets/use_pet_daily_reward", {"PetsSideButton/Button", "claim/_claimButton"}, {"pets"}},
        Gift{"EndlessSale",
             "popup/collect_endless_popup_stage",
             {"EndlessSaleSideButton/Button", "stage 0/card/_greenButton"},
             {"endless sale"}},
        Gift{"VersionBonus",
             "vorastore/collect_user_bonus_unity",
             {"_postUpdatePanel/_collectButton"},
             {"version bonus"}},
        Gift{"Team", "teams/add_team_member", {"_continueButton", "team0/_joinTeamButton"}, {"teams", "teamless"}},
        Gift{"Farewell",
             "teams/leave_team",
             {"TeamsButton/btn", "ownMember/_optionsButton", "_leaveTeamButton", "_confirmButton"},
             {"teams"}},
        Gift{"Trade",
             "quest_challenges/purchase",
             {"QuestChallengesLobbySideButton/Button", "_marketButton", "TradeOffer_2/_tradeButton", "_confirmButton"},
             {"quests"}},
        Gift{"Claw",
             "album/convert_stamps_to_random_prize",
             {"AlbumButton/btn", "NewRedeemerMachineButton/_button", "_autoSelectButton", "_convertButton",
              "_convertButton"},
             {"no glossy"}}),
    testing::PrintToStringParamName());

TEST_P(RefusedWish, IsAnsweredWithAWord) {
  auto& [name, endpoint, taps, switches] = GetParam();
  // Marked as done before the start, so that no lesson comes between the taps of a row.
  for (auto* lesson :
       {ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL, ConstPlayerPrefs::QUEST_CHALLENGES_TUTORIAL,
        ConstPlayerPrefs::QUEST_CHALLENGES_MARKET_TUTORIAL, ConstPlayerPrefs::TEAMS_MAIN_SCREEN_TUTORIAL})
    Preferences::SetInt(lesson, 1);
  Start(Veteran(switches));
  // Gives the trade something to pay with. Players without a quest are left as they are, so that
  // none is created for them.
  if (Player().Has("quest")) desk::At(Player()["quest"], "points") = 1000;
  server.Misbehave(endpoint, desk::Fault::Refusal(500).Times(1));
  Provoke("");
  for (size_t next = 1; next < taps.size(); ++next) {
    // Where the next name already shows, waiting for it would prove nothing, so it is one plain
    // tap. The claw needs this: its last two taps are both "_convertButton", so the first is made
    // here and the second after the loop.
    bool isThere = game.Shows(taps[next]);
    isThere ? Tap(taps[next - 1]) : TapUntil(taps[next - 1], [&] { return game.Shows(taps[next]); });
  }
  Tap(taps.back());
  WaitForText("NetworkErrorPopup(Clone)/panel/message", "An error has occurred. Please try again later.");
  Run(1);
  Look("told");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitUntil("it has gone", [this] { return !game.Shows("NetworkErrorPopup(Clone)"); });
  // With the pop-up gone, nothing may be left that still blocks the screen after the refused
  // request.
  EXPECT_TRUE(TakesTouches());
  PopupManager::removeAllPopupAndCloseCurrent();
}

struct LostNews : Journey {};

TEST_F(LostNews, ComesWithTheNextConnection) {
  Start();
  // Sent twice: the first boost is under way when the sockets drop, the second is sent while they
  // are down. The indicator has to appear without the player doing anything.
  auto boost = [this] { desk::SendPrizes(*casino, {desk::MultiXPPrize(2, 1)}, "test"); };
  boost();
  Run(0.04);  // it is on its way
  server.DropSockets();
  boost();
  WaitFor("_doubleXPIndicator");
}

struct Resident {
  std::string name, package;  // the package that it comes with
  std::set<std::string> switches;
};

// Named by its package, since a name such as "SlotHuntIndicator(Clone)" has brackets, which a
// test's name may not contain.
void PrintTo(const Resident& resident, std::ostream* out) {
  *out << resident.package;
}

class LostPackage : public Journey, public testing::WithParamInterface<Resident> {};

TEST_P(LostPackage, ComesLateButComes) {
  auto& [name, package, switches] = GetParam();
  Prepare(Veteran(switches));
  // Set before Start, as the package may be asked for from then on. Four fetches are cut off, so
  // it takes a fifth for the object to appear.
  server.Misbehave("packages/" + package, desk::Fault::CutOff().Times(4));
  Provoke(package);
  Provoke("Failed Attempt");
  Start();
  WaitFor(name);
}
INSTANTIATE_TEST_SUITE_P(All, LostPackage,
                         testing::Values(Resident{"dragon1_LOBBY", "DRAGON", {"pets"}},
                                         Resident{"WatchAdSideButton", "WATCH_ADS", {"adverts"}},
                                         Resident{"SlotHuntIndicator(Clone)", "SLOT_HUNT", {"slot hunt"}}),
                         testing::PrintToStringParamName());

// The name serves as the test's name, the fault is the way in which the machine's package gets
// lost.
struct Loss {
  std::string name;
  desk::Fault fault;
};

void PrintTo(const Loss& loss, std::ostream* out) {
  *out << loss.name;
}

class LostMachine : public Journey, public testing::WithParamInterface<Loss> {};
INSTANTIATE_TEST_SUITE_P(All, LostMachine,
                         testing::Values(Loss{"Silence", desk::Fault::Silence()},
                                         Loss{"CutOff", desk::Fault::CutOff()}),
                         testing::PrintToStringParamName());

TEST_P(LostMachine, IsFetchedWithOneTap) {
  Start();
  // Copies the fault first, because the row is const and Times(1) is meant for this one use.
  server.Misbehave("packages/machines/1101", desk::Fault(GetParam().fault).Times(1));
  // Entered just once, so the game itself has to fetch the package again after the loss.
  EnterMachine(1101);
}

TEST_F(LostNews, WhatComesByItselfIsAskedForAgain) {
  Prepare(Veteran({"quests"}));
  // The first question gets no answer at all. Nothing is tapped in this test, so the main screen
  // can come only if the game asks again by itself.
  server.Misbehave("quest_challenges/get_lobby", desk::Fault::Silence().Times(1));
  Provoke("get_lobby");
  Provoke("Error initialising QuestChallenges");
  Start();
  WaitForPopup("QUEST_CHALLENGES_MAIN_SCREEN");
  PopupManager::CloseCurrentlyOpenedPopup();
  WaitForNoPopup();
}

TEST_F(LostNews, ThePetsButtonWearsItsFaceHoweverLateItComes) {
  server.Misbehave("packages/DRAGON", desk::Fault::CutOff().Times(4));
  Provoke("DRAGON");
  Start(Veteran({"pets"}));
  // The button can be there before its picture is, so the name of the sprite is checked and not
  // just the button. Until the button exists the answer is no.
  auto wearsFace = [] {
    auto button = World::Find("PetsSideButton");
    return button && button->FindDeep("Button")->Get<Image>()->sprite->name == "dragon1_portrait";
  };
  WaitUntil("its face", wearsFace, 60);
}

// The list stays empty until an answer has arrived. Two are cut off, so the third question is the
// first that can fill it, and the wait is given a limit of 45 for that.
TEST_F(LostNews, TheKindsOfEnvelopesAreAskedForUntilTheyAreKnown) {
  Provoke("Could not get envelopes data");
  server.Misbehave("economy_resource", desk::Fault::CutOff().Times(2));
  Start();
  WaitUntil(
      "the kinds", [] { return !EnvelopeResourceService::Instance().Envelopes().empty(); }, 45);
}

}  // namespace
