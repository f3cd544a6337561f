// How the lobby is arranged, which features are still locked, and what its marquee says.
#include "desk/game/Casino.h"
#include "desk/game/slots/Levels.h"

namespace desk {
namespace {

enum Where { InLobby = 1, InMachine = 2, Everywhere = InLobby | InMachine };

// From the top of the bar downwards.
constexpr std::pair<const char*, Where> SideButtons[] = {{"WelcomeMissions", InMachine},
                                                         {"Tournament", InMachine},
                                                         {"QuestChallengesGameplay", InMachine},
                                                         {"HighRollersTournament", InMachine},
                                                         {"PetsFTUeMissions", InMachine},
                                                         {"QuestChallengesLobby", InLobby},
                                                         {"MiniGame", Everywhere},
                                                         {"Maze", Everywhere},
                                                         {"Pets", Everywhere},
                                                         {"VoraChase", Everywhere},
                                                         {"SlotHunt", Everywhere},
                                                         {"Lounge", Everywhere},
                                                         {"Squads", Everywhere},
                                                         {"LeagueOfStars", Everywhere},
                                                         {"RetentionBox", Everywhere},
                                                         {"EndlessSale", Everywhere},
                                                         {"MissionsRoyale", InMachine},
                                                         {"Teams", InMachine},
                                                         {"StampAlbum", InMachine},
                                                         {"StampAlbum_Glossy", InMachine},
                                                         {"ChampionOfTheDay", Everywhere},
                                                         {"PlatinumClub", InLobby},
                                                         {"WatchAd", Everywhere}};

// The lobby's scene names the same levels to the player.
constexpr std::pair<const char*, int> UnlockLevels[] = {{"NEW_INBOX", 3},   {"PIGGYBANK", 4}, {"SCRATCHCARDS", 5},
                                                        {"TOURNAMENTS", 7}, {"VIP", 8},       {"ENVELOPES", 10}};

// The features that unlock above the first level, up to the second.
Json UnlockedBetween(int level, int laterLevel) {
  Json::List features;
  for (auto [feature, unlockLevel] : UnlockLevels)
    if (level < unlockLevel && unlockLevel <= laterLevel) features.push_back(feature);
  return features;
}

void LockFeatures(Casino& casino) {
  casino.OnLogin([](Json& answer, Player& player) {
    player["unlockedUpTo"] = LevelOf(player);
    At(answer, "user/uiRestrictions") = UnlockedBetween(LevelOf(player), Casino::VeteranLevel);
  });
  casino.OnSpin([](Spin& spin, Player& player) {
    int level = LevelOf(player);
    At(spin.answer, "scoreResult/unlockedRestrictions") =
        UnlockedBetween(static_cast<int>(player["unlockedUpTo"].Int()), level);
    player["unlockedUpTo"] = level;
  });
}

Json Button(const char* feature, bool isEnabled = true) {
  return Json::Object{
      {"featureID", feature}, {"enabled", isEnabled}, {"enableTimer", true}, {"enableNotification", true}};
}

void ArrangeButtons(Json& design, bool hasColumn) {
  for (auto* feature : {"GIFTINBOX", "SCRATCHCARDS", "TOURNAMENTS", "TEAMS", "ENVELOPES", "HOTSALE", "CHALLENGES",
                        "MISSIONS_ROYALE", "HIGHROLLERS"})
    Append(At(design, "managerDesignUnity/lobbyDesign/footerButtons"), Button(feature));
  // The side bar has these features too.
  for (auto* feature : {"LOUNGE", "LEAGUEOFSTARS", "VORACHASE"})
    Append(At(design, "managerDesignUnity/lobbyDesign/leftButtons"), Button(feature, hasColumn));
}

Json SideBar() {
  Json::List buttons;
  int order = 0;
  for (auto [feature, where] : SideButtons) {
    Json button = Button(feature);
    At(button, "showInLobby") = (where & InLobby) != 0;
    At(button, "showInGamePlay") = (where & InMachine) != 0;
    At(button, "lobbyOrder") = ++order;
    At(button, "inGameOrder") = order;
    buttons.push_back(button);
  }
  return Json::Object{{"sideButtons", buttons}};
}

}  // namespace

void AnswerLobby(Casino& casino) {
  casino.OnDesign([&casino](Json& design) { ArrangeButtons(design, casino.IsOn("lobby column")); });
  casino.OnDesign([](Json& design) { At(design, "managerSideButtons") = SideBar(); });
  casino.OnManager("managerSideButtons", &SideBar);
  casino.OnLogin([&casino](Json& answer, Player&) {
    At(answer, "user/enableBySwitch/useHttpSlotManager") = !casino.IsOn("catalogue by socket");
  });
  LockFeatures(casino);
  casino.On("get_lobby_announcement", [](const Request&, Player&) {
    return Json::Object{{"announcementList", Json::List{"Welcome to <color=gold>Vora Casino</color>!",
                                                        "Your free bonus is waiting below: collect it every hour",
                                                        "Level up to unlock new machines and higher bets"}}};
  });
}

}  // namespace desk
