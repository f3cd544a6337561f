// How the lobby is arranged, which features are still locked, and what its marquee says.
#include "desk/game/Lobby.h"

#include "desk/game/Openings.h"
#include "desk/game/Rewards.h"
#include "desk/game/Turns.h"
#include "desk/game/slots/HighestLevel.h"
#include "desk/game/slots/Machine.h"

namespace desk {
namespace {

// The lobby's bar begins with what has no other way in, and ends with what the column and the podium show as well.
enum Where { InLobby = 1, InMachine = 2, Everywhere = InLobby | InMachine, FirstInLobby = 4, LastInLobby = 8 };

// From the top of the bar downwards.
constexpr std::pair<const char*, int> SideButtons[] = {{"WelcomeMissions", Everywhere},
                                                       {"Tournament", InMachine},
                                                       {"QuestChallengesGameplay", InMachine},
                                                       {"HighRollersTournament", InMachine},
                                                       {"PetsFTUeMissions", Everywhere},
                                                       {"QuestChallengesLobby", InLobby | FirstInLobby},
                                                       {"MiniGame", Everywhere | FirstInLobby},
                                                       {"Maze", Everywhere | FirstInLobby},
                                                       {"Pets", Everywhere | LastInLobby},
                                                       {"VoraChase", Everywhere},
                                                       {"SlotHunt", Everywhere},
                                                       {"Lounge", Everywhere | LastInLobby},
                                                       {"Squads", Everywhere},
                                                       {"LeagueOfStars", Everywhere | LastInLobby},
                                                       {"RetentionBox", Everywhere | FirstInLobby},
                                                       {"EndlessSale", Everywhere},
                                                       {"MissionsRoyale", InMachine},
                                                       {"Teams", InMachine},
                                                       {"StampAlbum", InMachine},
                                                       {"StampAlbum_Glossy", InMachine},
                                                       {"ChampionOfTheDay", Everywhere | FirstInLobby},
                                                       {"PlatinumClub", InLobby},
                                                       {"WatchAd", Everywhere}};

const std::set<std::string> Column{"LOUNGE", "LEAGUEOFSTARS", "VORACHASE"};  // the lounge opens last

// Of what is always in sight there.
constexpr const char* PackagesOfLobby[] = {
    "NEW_INBOX", "TOURNAMENTS", "HIGH_ROLLERS_LOUNGE",     "HIGH_ROLLERS_LOUNGE_SCENE", "AVATARSELECTIONANDUSERPROFILE",
    "VIP",       "PETS_LOUNGE", "TOURNAMENTSCHAMPIONSHALL"};

// `button` is compared with the feature's name in OfferLobbyButton, while `name` is what goes into
// the "locks" document. The two may differ, as with GIFTINBOX and NEW_INBOX.
struct Lock {
  const char *button, *name;
  int level;  // the lobby's scene names the same to the player
};
constexpr Lock FooterLocks[] = {{"GIFTINBOX", "NEW_INBOX", OpensAt("inbox")},
                                {"SCRATCHCARDS", "SCRATCHCARDS", OpensAt("scratch cards")},
                                {"TOURNAMENTS", "TOURNAMENTS", OpensAt("tournaments")},
                                {"ENVELOPES", "ENVELOPES", OpensAt("album")}};

// The features that unlock above the first level, up to the second.
Json UnlockedBetween(Casino& casino, int level, int laterLevel) {
  Json locks = Json::List{};
  casino.AddTo("locks", locks);
  return ListOf(locks.Elements(), [=](const Json& lock) {
    // The lower end is left out and the upper one included: from 4 to 6, locks at 5 and 6 are
    // given and one at 4 is not. The null for a lock outside must not become an entry, since
    // callers take a size above zero for an unlocking.
    return level < lock["level"].Int() && lock["level"].Int() <= laterLevel ? lock["name"] : Json();
  });
}

void LockFeatures(Casino& casino) {
  LockUntil(casino, "PIGGYBANK", OpensAt("piggy"));
  LockUntil(casino, "VIP", OpensAt("vip"));
  casino.OnLogin([&casino](Json& answer, Player& player) {
    // Sets where the first spin begins to compare, so that what was open before the login isn't
    // announced again.
    player["unlockedUpTo"] = LevelOf(player);
    At(answer, "user/uiRestrictions") = UnlockedBetween(casino, LevelOf(player), Casino::VeteranLevel);
  });
  casino.OnSpin([&casino](Spin& spin, Player& player) {
    int level = LevelOf(player);
    // With 7 noted and level 9 reached, locks at 8 and 9 are both found, so a jump over several
    // levels misses none.
    Json unlocked = UnlockedBetween(casino, static_cast<int>(player["unlockedUpTo"].Int()), level);
    if (unlocked.Size() > 0) TakeTurn(casino);
    At(spin.answer, "scoreResult/unlockedRestrictions") = unlocked;
    // Moves up only after the comparison. Set earlier, it would leave nothing between the two
    // levels; left alone, it would announce the same features at each spin.
    player["unlockedUpTo"] = level;
  });
}

Json Button(const std::string& feature, bool isEnabled = true) {
  return Json::Object{
      {"featureID", feature}, {"enabled", isEnabled}, {"enableTimer", true}, {"enableNotification", true}};
}

Json SideBar() {
  // The counter lives in the lambda, which is made anew at each call of SideBar, so the numbering
  // begins at 1 again.
  auto describe = [order = 0](auto& button) mutable {
    // Adding 0, 100 or 200 makes three groups in the lobby, while the table's order holds within
    // each. The ninth row, Pets, gets 9 in a game and 209 in the lobby; the sixth,
    // QuestChallengesLobby, stays at 6. The groups keep apart as long as the table has no more
    // than a hundred rows.
    int where = button.second, turn = where & FirstInLobby ? 0 : where & LastInLobby ? 200 : 100;
    // The braces are evaluated from left to right, so `lobbyOrder` sees the number that
    // `inGameOrder` has just raised.
    return With(Button(button.first), {{"showInLobby", (where & InLobby) != 0},
                                       {"showInGamePlay", (where & InMachine) != 0},
                                       {"inGameOrder", ++order},
                                       {"lobbyOrder", order + turn}});
  };
  return Json::Object{{"sideButtons", ListOf(SideButtons, describe)}};
}

// What the server hangs between the machines and on the store's button, once a player has settled in.
void FurnishLobby(Casino& casino) {
  constexpr int SettledFrom = 8, VipCharts = 25, OpensStore = 1, PlaceOfSale = 9;
  auto vip = ServePicture(casino, "Desk/vip_tile"), store = ServePicture(casino, "Desk/special_store"),
       tag = ServePicture(casino, "Desk/tag_store");
  auto isWanted = [&casino] {
    return casino.MayInterrupt("lobby icons") && LevelOf(casino.GetPlayer()) >= SettledFrom;
  };
  // Copies the pictures and `isWanted`, since the callback outlives this function's variables. The
  // casino is held by reference and has to outlive the callback.
  casino.OnDesign([=, &casino](Json& design) {
    // This icon carries its own minimum level, so it goes out to players below it too. The ribbon
    // further down has no such field, hence the separate check before it.
    if (casino.MayInterrupt("lobby icons"))
      Append(At(design, "managerDesignUnity/dynamicLobbyIcons"), Json::Object{{"buttonActionType", VipCharts},
                                                                              {"positionIndex", 7},
                                                                              {"minimumRequiredLevel", SettledFrom},
                                                                              {"imageURL", vip()}});
    if (!isWanted()) return;
    At(design, "managerSettingsUnity/UseIconsManagerAssetBundle") = true;
    At(design, "managerDesignUnity/lobbyDesign/CoinStoreButtonRibbon/imgURL") = tag();
  });
  casino.OnDocument("machines", [=](Json& catalogue, Player&) {
    if (!isWanted()) return;
    auto& tiles = At(catalogue, "slots").MakeList();
    Json sale = Json::Object{{"id", "9001"},
                             {"name", "Coins of the day"},
                             {"image", store()},
                             {"enable", true},
                             {"isNotSelectable", true},
                             {"saleObj", Json::Object{{"isSale", true}, {"type", OpensStore}}}};
    // An index beyond the end would be invalid for `insert`, so a short catalogue gets the tile
    // last: with 4 machines it goes in at 4, with 30 at 9, as the tenth.
    tiles.insert(tiles.begin() + std::min<std::ptrdiff_t>(PlaceOfSale, std::ssize(tiles)), sale);
  });
}

}  // namespace

// The callback copies the pointer `name` and not its text, so pass a literal or something else
// that lives as long as the callback. Registering a name twice appends it twice.
void LockUntil(Casino& casino, const char* name, int level) {
  casino.OnDocument("locks", [=](Json& locks, Player&) {
    Append(locks, Json::Object{{"name", name}, {"level", level}});
  });
}

void OfferLobbyButton(Casino& casino, const std::string& feature) {
  // The name is copied, for a caller's literal makes a string that is gone once this call ends.
  casino.OnDesign([&casino, feature](Json& design) {
    Json& lobby = At(design, "managerDesignUnity/lobbyDesign");
    if (Column.contains(feature))
      Append(At(lobby, "leftButtons"), Button(feature, casino.IsOpen("lobby column", "lounge")));
    else
      Append(At(lobby, "footerButtons"), Button(feature));
  });
  // The lock is registered only along with the button, so a footer feature that nobody offers
  // isn't announced as unlocked from here.
  for (auto& lock : FooterLocks)
    if (feature == lock.button) LockUntil(casino, lock.name, lock.level);
}

bool UnlocksFeature(Casino& casino, int level) {
  // Asks for locks at exactly this level: for 5, the range above 4 up to 5. A player who gains
  // several levels at once needs a call for each.
  return UnlockedBetween(casino, level - 1, level).Size() > 0;
}

void SendUnasked(Casino& casino, const std::string& package, const std::string& feature) {
  casino.OnDesign([&casino, package, feature](Json& design) {
    if (!feature.empty() && !casino.IsOpen("packages", feature)) return;
    // Changes a bundle that the design already lists, where FeaturePackages has marked it as
    // loaded on demand; a package that isn't there is passed over. Hence the bundles have to be in
    // the design before this callback runs.
    if (Json* bundle = Find(At(design, "managerAssetsBundle/bundles"), "bundleName", package))
      At(*bundle, "isLoadOnDemand") = false;
  });
}

void AnswerLobby(Casino& casino) {
  if (casino.MayInterrupt("packages")) {
    for (const char* package : PackagesOfLobby) SendUnasked(casino, package);
    if (!casino.IsOn("no album"))
      for (const char* package : {"STAMP_ALBUM_BASE", "STAMPS"}) SendUnasked(casino, package);
  }
  // Replaces the empty bar that DesignDocument puts there. The manager below is given the same
  // function, so the two can't differ in their order.
  casino.OnDesign([](Json& design) { At(design, "managerSideButtons") = SideBar(); });
  casino.OnManager("managerSideButtons", &SideBar);
  casino.OnLogin([&casino](Json& answer, Player&) {
    At(answer, "user/enableBySwitch/useHttpSlotManager") = !casino.IsOn("catalogue by socket");
  });
  LockFeatures(casino);
  FurnishLobby(casino);
  if (casino.IsOn("other halls"))
    casino.OnDesign([dawn = ServePicture(casino, "Desk/league_dawn")](Json& design) {
      for (const char* who : {"oldUser", "newUser"})
        At(design, std::string("managerDesignUnity/userLobbyDesign/") + who + "/lobbyDynamicBackground") = dawn();
    });
  casino.On("get_lobby_announcement", [](Player& player) {
    bool isAnyLocked = std::ranges::any_of(slots::Machine::All(),
                                           [&](auto& machine) { return machine->about.unlockLevel > LevelOf(player); });
    Json::List news{"Welcome to <color=gold>Vora Casino</color>!", "Below, a free bonus is yours once an hour"};
    // At most one of the two hints is given, locked machines first. A machine at exactly the
    // player's level counts as open. At HighestLevel the bets compare equal, so the second hint is
    // left out.
    if (isAnyLocked)
      news.push_back("Level up to unlock new machines and higher bets");
    else if (UsualBet(LevelOf(player)) < UsualBet(HighestLevel))
      news.push_back("Level up for higher bets");
    return Json::Object{{"announcementList", news}};
  });
}

}  // namespace desk
