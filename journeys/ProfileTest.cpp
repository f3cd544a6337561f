/*
 * Plays the profile card as a player would: opens it, edits the status and the avatar, follows its
 * buttons elsewhere, and compares the widgets with the client's state and the server's player. The
 * fixture holds the taps that its tests share; OpenAvatars and LeadsNowhere need a card that is
 * already open. What the player has to be at the login is set between Prepare and Start, or handed
 * to Start. Failing answers are staged on the server or the casino before the tap that runs into
 * them.
 */
#include "desk/game/Documents.h"
#include "desk/game/Prizes.h"
#include "engine/basics/Format.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/Aim.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextField.h"
#include "journeys/Journey.h"
#include "journeys/TopPopup.h"
#include "player/prizes/ProfileButton.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "services/GameUtils.h"

namespace {

class Profile : public Journey {
 protected:
  // The first tap only fetches the package.
  void OpenOwnCard() {
    TapUntil("_profileImageContainer", [] { return PopupManager::IsPopupDisplaying("PROFILE_POPUP"); });
    WaitFor("profileImg");
    Run(1);  // it comes up
  }
  // Taps the bare place on the screen instead of the name, since game.Tap throws for a part that
  // can't be tapped, and that would end the test although nothing is wrong. The proof is that the
  // card still shows a second later.
  void LeadsNowhere(const char* part) {
    game.TapAt(game.ScreenPlaceOf(engine::Aim::Find(part)));  // it may not even take the touch
    Run(1);
    EXPECT_TRUE(PopupManager::IsPopupDisplaying("PROFILE_POPUP")) << part;
  }
  void OpenAvatars() {
    Tap("profileBtnRaycast");
    WaitForPopup("VIP_SCREEN");
  }
  void CloseCard() {
    Tap("UserProfile(Clone)/parent/close");
    WaitForNoPopup();
  }
  // Counts the children of the list, also those that are scrolled out of sight. The card starts
  // with two, so four added badges make six.
  static int Achievements() { return World::Find("achievements")->Find("content")->ChildCount(); }
  static std::string Face(const char* image) { return World::Find(image)->Get<Image>()->sprite->name; }
};

TEST_F(Profile, ThePlayerChangesTheirStatusAndTheirFace) {
  Prepare();
  Player()["formerFriends"] = desk::Json::List(1, 3101);
  Start();
  OpenOwnCard();
  EXPECT_EQ(game.Read("friendsTextAmount"), "3");
  EXPECT_FALSE(game.Shows("editUsernameObj")) << "a new name would get lost";
  EXPECT_EQ(game.Read("rankLevelNameText"), "RANK 4\nEmerald");
  EXPECT_EQ(game.Read("rankBar/label"), "12,400 / 20,000");
  game.TapAt(game.ScreenPlaceOf(*World::Find("descEditImg")));  // three quarters of it lie beside the field
  // The tag is typed as plain characters and has to reach the user's status unchanged.
  game.Type("<b>All in");
  TextField::EndFocusedEdit();
  WaitUntil("the status", [] { return GameState::user->customStatus == "<b>All in"; });

  Provoke("no such word");
  // This refusal is a proper answer with an error in it; the 500 further down is a request that
  // fails as such. The field has to go back to the former text after either.
  casino->On("player/change_player_status", [](auto&, auto&) { return desk::Refusal("no such word"); });
  Tap("statusInputField");
  game.Type(" rudely");
  TextField::EndFocusedEdit();
  auto formerOne = [this] { return game.Read("statusInputField/text") == "<b>All in"; };
  WaitUntil("the former one", formerOne);
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  Provoke("Internal Server Error");
  server.Misbehave("player/change_player_status", desk::Fault::Refusal(500).Times(1));
  Tap("statusInputField");
  game.Type(" or nothing");
  TextField::EndFocusedEdit();
  WaitUntil("the former one, though the answer failed", formerOne);
  Tap("NetworkErrorPopup(Clone)/panel/close");
  Tap("statusInputField");
  World::Find("statusInputField")->Get<TextField>()->SetValue("");
  TextField::EndFocusedEdit();
  // No wait stands before this check and no popup is closed: the field itself has to bring the
  // former text back when the edit ends empty.
  EXPECT_EQ(game.Read("statusInputField/text"), "<b>All in") << "it can't be taken back";

  OpenAvatars();
  Tap("info");
  Run(0.5);
  Look("information");
  Tap("closeInfo");
  Run(0.5);
  Tap("nextBtn");
  Run(1);
  Tap("Avatar_vip4");
  // A locked face opens the information instead of becoming the choice, so it has to be closed
  // again and vip4 is still what confirmBtn sends.
  Tap("Avatar_vip6");  // locked
  Tap("closeInfo");
  Run(0.5);
  Look("second_page");
  Tap("confirmBtn");
  // The card and the lobby's button each have an image of their own. Both names are joined so that
  // one wait covers the two changes, in whichever order they come.
  WaitUntil("the new face", [] { return Face("profileImg") + " " + Face("_profileImage") == "vip4 vip4"; });
  Look("own_card");
  EXPECT_EQ(Player()["avatar"].Text(), "vip4");

  Tap("parent/rank");
  WaitForPopup("VIP_CHARTS_POPUP");
  Tap(OnTop("panel/close"));
}

TEST_F(Profile, WhoWaitsForACardInVainIsToldSo) {
  Provoke("Request Time Out");
  Start();
  // Nothing comes back at all, so the game has to end the wait by itself and show its error popup
  // in place of the card.
  server.Misbehave("get_user_profile_by_id", desk::Fault::Silence());
  TapUntil("_profileImageContainer", [] { return PopupManager::IsPopupDisplaying("network_error_popup"); });
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
}

TEST_F(Journey, APageWhoseContentsAreRefusedSaysSo) {
  Provoke("not now");
  Start(Veteran({"endless sale"}));
  for (auto [endpoint, button] : {std::pair{"player/get_vip_ranks", "VipButton"},
                                  {"popup/get_endless_popup", "EndlessSaleSideButton/Button"},
                                  {"get_user_profile_by_id", "_profileImageContainer"}}) {
    casino->On(endpoint, [](auto&, auto&) { return desk::Refusal("not now"); });
    // A refusal is displayed as REFUSAL_POPUP, while its objects are still found under
    // NetworkErrorPopup(Clone). That is why the two names differ here.
    TapUntil(button, [] { return PopupManager::IsPopupDisplaying("REFUSAL_POPUP"); });
    Tap("NetworkErrorPopup(Clone)/panel/answer");
    WaitForNoPopup();
  }
}

TEST_F(Profile, TheAdvertisementBesideTheFacesLeadsAwayFromBothScreens) {
  Start();
  OpenOwnCard();
  OpenAvatars();
  WaitFor("sideBarImage");
  Run(0.5);
  Look("faces");
  Tap("sideBarImage");
  WaitForPopup("VIP_CHARTS_POPUP");
  Tap(OnTop("panel/close"));
  // With the charts closed nothing may be left on the screen, which shows that the card and the
  // avatars went away too and don't wait beneath.
  WaitForNoPopup();
}

TEST_F(Profile, TheStoredPictureChangesOnlyOnceTheServerAgrees) {
  Prepare();
  Player()["facebookID"] = "desk-friend";
  Start();
  OpenOwnCard();
  OpenAvatars();
  Tap("Avatar_-1");
  Tap("confirmBtn");
  auto picture = [] { return Preferences::GetText("profile_picture_sprite"); };
  WaitUntil("a picture", [&] { return picture().starts_with("/9j/"); });
  // Kept for the comparison after the refusal, when exactly this picture must still be there.
  std::string stored = picture();

  Provoke("ChangeAvatar");
  // The refusal has to come first: it must leave the picture and the avatar -1 as they are, and
  // the second pass starts from them. The accepted change to 1 then clears the picture.
  for (bool isAccepted : {false, true}) {
    server.On("player/change_avatar", [=](auto&, auto&) {
      return Json::Object{{"error", isAccepted ? "" : "Not now"}};
    });
    OpenAvatars();
    Tap("Avatar_1");
    Tap("confirmBtn");
    if (!isAccepted) Tap("NetworkErrorPopup(Clone)/panel/answer");
    WaitUntil("the verdict", [&] { return isAccepted ? GameState::user->avatar.Text() == "1" : !errors.empty(); });
    // Gives a late change the time to show. Without it the check after the refusal could pass
    // before a wrong clearing of the picture happens.
    Run(1);
    EXPECT_EQ(picture(), isAccepted ? "" : stored);
    EXPECT_EQ(GameState::user->avatar.Text(), isAccepted ? "1" : "-1");
  }
  CloseCard();
}

TEST_F(Profile, ThePhonesNextPlayerDoesNotWearTheirFace) {
  Prepare();
  Player()["facebookID"] = "desk-friend";
  Start();
  OpenOwnCard();
  OpenAvatars();
  Tap("Avatar_-1");
  Tap("confirmBtn");
  WaitUntil("a picture", [] { return Preferences::Has("profile_picture_sprite"); });
  CloseCard();
  EXPECT_NE(Face("_profileImage"), "profileIcon");
  // The phone keeps its preferences and with them the picture of the former player. The break
  // makes the game log in again, now as somebody else, whose button must show the plain icon.
  casino->HandOver(Veteran());
  TakeBreak(601);
  WaitForLobby();
  EXPECT_EQ(Face("_profileImage"), "profileIcon");
}

TEST_F(Profile, AFaceThatWasLostOnItsWayComesWithTheNextWayHome) {
  Prepare();
  Player()["facebookID"] = "desk-friend";
  Player()["avatar"] = "-1";  // chosen on another phone
  server.Misbehave("desk-friend/picture", desk::Fault::Refusal(503).Times(1));
  Start();
  Run(3);
  // The image is looked up once and read again after the trip to the machine, so it has to be the
  // same object then.
  auto face = World::Find("_profileImage")->Get<Image>();
  EXPECT_EQ(face->sprite->name, "profileIcon");
  EnterMachine(1101);
  LeaveMachine();
  WaitUntil("the face", [&] { return face->sprite->name != "profileIcon"; });
}

TEST_F(Profile, AnotherPlayersCardIsNeitherEditedNorFilledByAnEarlierAnswer) {
  Start();
  for (auto* year : {"2021", "2022", "2023", "2024"})
    GameState::user->badges.emplace_back(year, "", std::string("Champion ") + year);
  OpenOwnCard();
  EXPECT_EQ(Achievements(), 6);
  EXPECT_EQ(World::Find("achievements")->Get<ScrollView>()->Position().y, 1) << "the first are in sight";
  CloseCard();

  server.line = {};  // the seconds are counted
  // The game gives up on this request before the 6.5 seconds are over, and the other player's card
  // is asked for meanwhile. The late answer belongs to the own card and must not fill the one that
  // is open by then.
  server.Misbehave("get_user_profile_by_id", desk::Fault::Delay(6.5).Times(1));
  ProfileButton::Instance->OnProfileClick();
  WaitForPopup("network_error_popup");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  server.Misbehave("get_user_profile_by_id", desk::Fault::Delay(2).Times(1));
  ProfileButton::Instance->OnProfileClick(4243);
  WaitFor("profileImg");
  Run(2);
  Look("another_card");
  EXPECT_NE(game.Read("userNameInputField/text"), "Lucky");
  // Two again, and not six: the badges added above belong to the own user.
  EXPECT_EQ(Achievements(), 2);
  EXPECT_FALSE(game.Shows("profileEditImg"));
  EXPECT_ANY_THROW(game.Tap("statusInputField"));
  LeadsNowhere("parent/friends");
  CloseCard();
}

TEST_F(Profile, APlatinumMembersCardLeadsToThatClub) {
  Prepare(Veteran({"clubs", "platinum"}));
  Player()["platinumEnds"] = desk::Now() + 50 * desk::Hour;
  Start();
  Run(3);
  // Clears whatever came up by itself after the login, so that the tap on the profile button isn't
  // covered.
  PopupManager::removeAllPopupAndCloseCurrent();
  OpenOwnCard();
  Tap("parent/currClubImage");
  WaitForPopup("PLATINUM_MAIN");
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(Profile, CoinsThatComeMeanwhileShowOnTheOpenCardAndInTheClub) {
  Start(Veteran({"clubs"}));
  // The order matters: the second entry taps the club on the card that the first one has opened.
  // Each label gets a gift of its own, and the expected text is computed from the server's balance
  // after it.
  for (auto [label, open] :
       {std::pair<const char*, std::function<void()>>{"coinsTextAmount", [this] { OpenOwnCard(); }},
        {"_main/_coinsText", [this] { Tap("parent/currClubImage"); }}}) {
    open();
    WaitFor(label);
    Run(3);
    desk::SendPrizes(*casino, {desk::CoinsPrize(7'000'000)}, "gift");
    WaitForText(label, ToText(desk::Coins(Player()), "N0"), 10);
  }
  PopupManager::removeAllPopupAndCloseCurrent();
}

TEST_F(Profile, TheRichestReadAllTheirCoinsOnTheirCard) {
  Prepare();
  // This is beyond 64 bits and far beyond the 53 bits that a double holds exactly. If the sum went
  // through either on its way, the 7 at its end would be lost, and after the gift of 1000 so would
  // 1,007.
  desk::SetBalance(Player(), *engine::Decimal::Parse("40000000000000000007"));
  Start();
  OpenOwnCard();
  WaitForText("coinsTextAmount", "40,000,000,000,000,000,007");
  Look("rich");
  desk::SendPrizes(*casino, {desk::CoinsPrize(1000)}, "gift");
  WaitForText("coinsTextAmount", "40,000,000,000,000,001,007");
  CloseCard();
}

TEST_F(Profile, WhoIsLedToTheCardByAnotherButtonNeedsNoSecondTap) {
  Start();
  // Called just once, unlike the repeated taps in OpenOwnCard, so the card has to come although
  // its package may not be there yet.
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_PROFILE);
  WaitFor("profileImg");
  CloseCard();
}

TEST_F(Profile, TheCardLeadsToTheStoreTheInboxAndTheClub) {
  Start(Veteran({"inbox", "clubs"}));
  for (auto [button, popup] : {std::pair{"parent/coins", "OPEN_STORE"},
                               {"parent/friends", "NEW_INBOX"},
                               {"parent/currClubImage", "WELCOME_CLUB"}}) {
    OpenOwnCard();
    Tap(button);
    WaitForPopup(popup);
    // The card has to make way for the page it leads to, not lie beneath it.
    EXPECT_FALSE(PopupManager::IsPopupDisplaying("PROFILE_POPUP"));
    PopupManager::removeAllPopupAndCloseCurrent();
  }
  EnterMachine(1101);
  ProfileButton::Instance->OnProfileClick();  // as the own seat beside the reels does
  WaitFor("profileImg");
  Run(2);
  // Inside a machine the same card opens, but its ways to the lobby's pages must do nothing.
  for (const char* ofLobby : {"parent/friends", "parent/currClubImage"}) LeadsNowhere(ofLobby);
  CloseCard();
}

}  // namespace
