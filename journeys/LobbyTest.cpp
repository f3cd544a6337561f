// The lobby: its catalogue, its tiles and the way through them, its footer.
#include "core/ConstPlayerPrefs.h"
#include "desk/game/Lobby.h"
#include "desk/game/Openings.h"
#include "desk/game/Purchases.h"
#include "desk/game/Rewards.h"
#include "desk/game/slots/HighestLevel.h"
#include "desk/game/slots/Levels.h"
#include "engine/content/Resources.h"
#include "engine/drawing/Renderer.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Sound.h"
#include "engine/scene/Canvas.h"
#include "engine/widgets/Aim.h"
#include "engine/widgets/Input.h"
#include "journeys/TopPopup.h"
#include "journeys/machines/MachineJourney.h"
#include "lobby/DynamicLobbyIcon.h"
#include "lobby/HotSlotsGallery.h"
#include "player/buttons/DynamicButtonManager.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/design/MachineCatalogue.h"
#include "records/design/PopupDesign.h"
#include "services/GameUtils.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/tiles/LobbyJackpotsManager.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "slots/tiles/LobbyStage.h"
#include "slots/tiles/Neighbours.h"
#include "ui/PopupManager.h"

using desk::At;
using desk::Fault;
using testing::HasSubstr;

namespace {

// The catalogue's address over HTTP. Over the socket the question is called
// request_for_manager_slots, so a test that must hit both names both.
constexpr const char* Catalogue = "slot/request_for_manager_slots";

// Offer decides what the server's catalogue holds, and the other helpers read what the lobby has
// made of it.
class LobbyJourney : public MachineJourney {
 protected:
  // The catalogue is these machines of the stand-in, without any ribbon, lock or jackpot but those given here.
  void Offer(std::vector<std::pair<std::string, Json::Object>> machines, desk::CasinoSettings settings = Veteran()) {
    // The list is captured by value, because the callback runs at each request for the catalogue,
    // long after Offer has returned.
    Prepare(settings).OnDocument("machines", [machines](Json& catalogue, desk::Player&) {
      Json::List offered;
      for (auto& [id, more] : machines)
        for (auto& known : At(catalogue, "slots").Elements()) {
          if (known["id"].Text() != id) continue;
          // Starts from the given fields and takes just four from the known machine, so its own
          // ribbon, lock or jackpot doesn't slip in.
          Json entry = more;
          for (auto* key : {"id", "name", "enable", "sceneBundle"}) At(entry, key) = known[key];
          offered.push_back(entry);
        }
      At(catalogue, "slots") = offered;
    });
  }
  // The guid names the lock. A login whose user/unlocks lists it opens the machine below its
  // level, as 7 does for machine 1119 in the test of locked machines.
  static Json UnlockAt(int level, int guid = 1) { return Json::Object{{"guid", guid}, {"level", level}}; }

  static std::string Grid() {
    std::string names;
    // Keeps what follows the last slash of a name. Without a slash, npos + 1 wraps to 0 and the
    // whole name stays. Each name is followed by a space, so expected texts end with one too.
    for (auto& item : LobbyStage::Instance->GetSlotsContainer()->Children())
      names += item->name.substr(item->name.rfind('/') + 1) + " ";
    return names;
  }
  static Ref<LobbySlotIcon> Tile(int id) { return LobbySlotIcons::Instance->GetSlotIcon(id); }
  // Needs a tile that has a jackpot: one with an amount of 0 has no such object.
  static std::int64_t ShownJackpot(int id) {
    std::string amount = Tile(id)->GetInChildren<LobbyJackpotObject>()->GetInChildren<Text>()->Value();
    // std::stoll stops at the first comma and would read "5,000,000" as 5.
    std::erase(amount, ',');
    return std::stoll(amount);
  }
  // A tile without the icon counts as one that offers no download, and so does one whose icon or
  // any parent of it is inactive.
  static bool OffersDownload(const Ref<LobbySlotIcon>& tile) {
    auto icon = tile->GetObject().FindDeep("_downloadIcon");
    return icon && icon->IsActiveInScene();
  }
};

// Each question is refused once, so the texts can appear only if the game asks again by itself.
TEST_F(LobbyJourney, NewsThatWereRefusedComeLater) {
  for (auto* question : {"get_lobby_announcement", "send_celeb_league_state_daily"})
    server.Misbehave(question, Fault::Refusal(500).Times(1));
  for (auto* error : {"refused by the desk", "Error setting PrizePool"}) Provoke(error);
  Start(Veteran({"high rollers"}));
  WaitUntil("the announcements",
            [&] { return game.Read("announcement").find("Casino! • Below") != std::string::npos; });
  WaitUntil("the prize pool", [&] { return !game.Read("PrizePoolText").empty(); });
}

// A line break inside one piece of news becomes a space, and the pieces are joined by a bullet.
TEST_F(LobbyJourney, NewsOfSeveralLinesPassOnOne) {
  Prepare().On("get_lobby_announcement", [](const desk::Request&, desk::Player&) {
    return Json::Object{{"announcementList", Json::List{"Tonight:\ndouble wins", "Good luck"}}};
  });
  Start();
  WaitForText("announcement", "Tonight: double wins • Good luck");
}

TEST_F(LobbyJourney, TheRowOfMachinesScrollsToItsEnd) {
  Start();
  Run(3);
  Look("lobby");
  EXPECT_THAT(game.Read("announcement"), HasSubstr("Casino! • Below"));
  Vec2 screen = Screen::Size();
  // Stops just short of 1, as a scroll position may settle slightly below it. The limit of 40
  // drags ends the loop if the row doesn't move at all.
  for (int i = 0; i < 40 && LobbyStage::Instance->GetSlotsScrollRect()->Position().x < 0.99f; ++i) {
    game.Drag({screen.x * 0.7f, screen.y / 2}, {screen.x * 0.3f, screen.y / 2});
    Run(1.5);
  }
  Look("end");
  auto last = LobbyStage::Instance->GetSlotsContainer()->Children().back();
  EXPECT_THAT(last->name, HasSubstr("ComingSoon"));
  EXPECT_LT(game.ScreenPlaceOf(*last).x, screen.x);
  EXPECT_TRUE(ShownScene::IsLobby()) << "a drag is no tap";
}

TEST_F(LobbyJourney, ACurtainIsDrawnBackWhileItHoldsNothing) {
  // A curtain counts as seen while the point that stands for its place lies between the left and
  // right edges of the screen.
  auto isSeen = [this](const char* curtain) {
    float x = game.ScreenPlaceOf(*World::Find(curtain)).x;
    return x > 0 && x < Screen::Size().x;
  };
  Start();
  WaitFor("ChampionOfTheDaySideButton");
  WaitUntil("the bare side", [&] { return !isSeen("rightCurtain"); });
  EXPECT_TRUE(isSeen("leftCurtain"));
  // This was the left side's last button, so its curtain must follow the right one out of sight.
  SideButtonsManager::Instance->RemoveButton(SideButtonType::ChampionOfTheDay);
  WaitUntil("the other one", [&] { return !isSeen("leftCurtain"); });
}

TEST_F(LobbyJourney, TheServersOwnIconsStandAmongTheMachines) {
  Start(Veteran({"lobby icons", "wheel in store"}));
  Run(1);
  // Scrolls in steps of a hundredth until the tile stands left of 70 percent of the screen's
  // width, where it can be tapped. It moves at least once, and the second at the end lets the row
  // come to rest.
  auto lookAt = [&](const Object& tile, const char* name) {
    float place = 0;
    do {
      LobbyStage::Instance->GetSlotsScrollRect()->SetPosition({place += 0.01f, 0});
      Run(0.05);
    } while (game.ScreenPlaceOf(tile).x > Screen::Size().x * 0.7f);
    Run(1);
    Look(name);
  };
  lookAt(World::FindFirst<DynamicLobbyIcon>()->GetObject(), "icon");
  TapUntil("DynamicLobbyIcon(Clone)/_button", [] { return PopupManager::IsPopupDisplaying("VIP_CHARTS_POPUP"); });
  Tap(OnTop("panel/close"));
  WaitForNoPopup();
  lookAt(Tile(9001)->GetObject(), "sale");
  Tap("9001/SlotButton");
  WaitFor("buyCoins 0/buyButton");
  Tap("closeButton");
}

TEST_F(LobbyJourney, ATileFetchesItsMachineAndThenOpensIt) {
  // A hot machine has two tiles, one in the row and one in the gallery. Both must agree on whether
  // it still has to be fetched.
  Offer({{"1101", {{"isHot", true}}}, {"1119", {}}});
  Start();
  auto inGallery = World::FindFirst<HotSlotsGallery>()->GetInChildren<LobbySlotIcon>();
  EXPECT_TRUE(OffersDownload(Tile(1101)) && OffersDownload(inGallery));

  Provoke("1101");
  Provoke("CacheManager");
  // The package is refused, so after the error is answered both tiles must offer the download
  // again.
  server.Misbehave("packages/machines/1101", Fault::Refusal(404));
  Tile(1101)->ClickOnGame();
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  EXPECT_TRUE(OffersDownload(Tile(1101)) && OffersDownload(inGallery));

  server.Behave();
  // Tapping a machine that isn't stored fetches it and stays in the lobby. Opening it takes a
  // second step, here a link.
  Tile(1101)->ClickOnGame();
  Run(3);
  EXPECT_FALSE(OffersDownload(Tile(1101)) || OffersDownload(inGallery));
  EXPECT_TRUE(ShownScene::IsLobby());

  GeneralActionClickData link{.gameId = 1101};
  GameUtils::OpenGameActionByType(BtnActionType::GO_TO_GAME, &link);
  WaitUntil("the machine", [] { return ShownScene::currentSceneName == "slotGame_1101"; });
  Run(3);
  EXPECT_FALSE(game.Shows("Footer"));
  LeaveMachine();
  Run(1);
  // Asked once at the start and once on coming home.
  EXPECT_EQ(server.Asked(Catalogue).size(), 2u);
  EXPECT_EQ(Grid(), "HotSlotsGallery(Clone) 1101 1119 ComingSoon_SlotIcon(Clone) ");
  EXPECT_TRUE(OffersDownload(Tile(1119)));
}

TEST_F(LobbyJourney, ANewVersionOfAMachineIsFetchedOnceWhicheverWayLeadsThere) {
  // Shared with the callback, which reads it at each request. Raising it while the player is in
  // the machine makes the catalogue of the way home name version 2.
  auto version = std::make_shared<int>(1);
  Prepare().OnDocument("machines", [version](desk::Json& catalogue, auto&) {
    for (auto& entry : desk::At(catalogue, "slots").MakeList())
      if (entry["id"].Text() == "1101") desk::At(entry, "sceneBundle/android/version") = *version;
  });
  Start();
  EnterMachine(1101);
  *version = 2;
  LeaveMachine();
  Run(3);
  // Goes past the tile, straight to the scene, so the new version has to be noticed on this way as
  // well.
  VoraSceneManager::MoveToSlot("1101");
  WaitUntil("the machine", [] { return ShownScene::IsSlot() && MachineJourney::IsAtRest(); });
  LeaveMachine();
  EnterMachine(1101);
  // One fetch for each version. The last visit, through EnterMachine, finds version 2 stored.
  EXPECT_EQ(server.Asked("packages/machines/1101").size(), 2u);
}

TEST_F(LobbyJourney, AHotMachineStaysInSightWhileItIsFetched) {
  Offer({{"1101", {{"isHot", true}}}, {"1119", {{"isHot", true}}}});
  Start();
  auto gallery = World::FindFirst<HotSlotsGallery>();
  auto fetched = gallery->GetInChildren<LobbySlotIcon>();
  // The gallery turns its pages by itself, and the first machine's tile is in sight on page 1.
  auto isInSight = [pages = gallery->GetInChildren<HorizontalScrollSnap>()] { return pages->GetPage() == 1; };
  WaitUntil("it comes into sight", isInSight);
  Run(1.5);
  server.Misbehave("packages/machines/1101", Fault::Delay(10));
  fetched->ClickOnGame();
  // Outlasts the ten seconds of the fetch. The page must have stayed all that time and turn again
  // only afterwards.
  Run(12);
  EXPECT_TRUE(isInSight() && fetched->IsStored());
  WaitUntil("the next one", [&] { return !isInSight(); });
}

TEST_F(LobbyJourney, AMachineThatIsTappedTogetherWithAButtonOpensAlone) {
  // The visit leaves the machine's package stored. Without it, the joint tap would fetch the
  // machine and not open it.
  Start();
  EnterMachine(1101);
  LeaveMachine();
  for (std::string button : {"VipButton", "PiggyButton"}) {
    // Each button first opens its popup alone, which shows that it works and that its absence
    // after the joint tap means something.
    TapUntil(button, [] { return PopupManager::CheckForExitingPopupsCount() > 0; });
    Run(1);
    PopupManager::CloseCurrentlyOpenedPopup();
    WaitForNoPopup();
    Run(1);
    // Both places are taken before the first finger goes down, so that no reaction to one touch
    // can shift the other.
    std::vector places{Aim::At("SlotsContainer/1101/SlotButton"), Aim::At(button)};
    for (int finger : {0, 1}) Input::Press(finger, places[finger]);
    Run(0.05);
    for (int finger : {0, 1}) Input::Release(finger, places[finger]);
    WaitUntil("the machine", &ShownScene::IsSlot);
    // Gives a popup that was asked for by the same touch time to arrive late.
    Run(5);
    EXPECT_EQ(PopupManager::CheckForExitingPopupsCount(), 0) << button;
    LeaveMachine();
  }
}

TEST_F(LobbyJourney, LockedMachinesTellTheirLevelAndOpenWithIt) {
  // Three cases in one catalogue: 1101 is locked and its picture never comes, 1119 has the same
  // level but a lock that the login opens by its guid, and 1121 is still to come and can't be
  // tapped.
  Offer({{"1101", {{"unlock", UnlockAt(12)}, {"image", "https://pictures.test/late"}}},
         {"1119", {{"unlock", UnlockAt(12, 7)}, {"ribbon", "featured"}}},
         {"1121", {{"isSoon", true}}}},
        Newcomer());
  casino->OnLogin([](Json& answer, desk::Player&) { At(answer, "user/unlocks") = Json::List{7}; });
  server.Misbehave("late", Fault::Silence());
  Start();
  EXPECT_FALSE(Tile(1119)->IsLocked());
  EXPECT_EQ(Tile(1119)->GetObject().FindDeep("Badge")->Get<Image>()->sprite->name, "ribbon_featured");
  EXPECT_THROW(game.Tap("1121/SlotButton"), std::runtime_error);

  Tap("1101/SlotButton");
  Run(0.5);
  Look("hint");
  EXPECT_EQ(game.Read("LockedLevel"), "UNLOCK AT\nLEVEL 12");
  Run(2);
  EXPECT_FALSE(game.Shows("LockedLevel"));
  EXPECT_TRUE(server.Asked("packages/machines/1101").empty());

  // Raises the level in the game's own state alone, then asks for the catalogue, with which the
  // tiles weigh their locks anew.
  GameState::user->level->levelNumber = 12;
  LobbyStage::Instance->GetSlotsData();
  WaitUntil("the lock to open", [] { return !Tile(1101)->IsLocked(); });
  EXPECT_TRUE(OffersDownload(Tile(1101)));
}

TEST_F(LobbyJourney, AFailingCatalogueIsAskedForAgainWithoutHaste) {
  Prepare();
  Provoke("request_for_manager_slots");
  // Four refusals and one answer make five questions by the time the lobby stands. More would mean
  // that the game asks without waiting.
  server.Misbehave(Catalogue, Fault::Refusal(500).Times(4));
  Start();
  EXPECT_EQ(server.Asked(Catalogue).size(), 5u);
  EXPECT_GT(LobbySlotIcons::Instance->SlotIconCount(), 0);
}

TEST_F(LobbyJourney, TheTenthFailureOfTheCatalogueBeginsTheLoginAnew) {
  server.line = {};  // on a slow one the player is asked before
  Prepare();
  Provoke("request_for_manager_slots");
  // Ten refusals use up the tries of the first login. The second login, counted below, meets a
  // server that answers.
  server.Misbehave(Catalogue, Fault::Refusal(500).Times(10));
  Start();
  EXPECT_EQ(server.Asked("login/finish_login").size(), 2u);
  WaitUntil("the machines", [] { return LobbySlotIcons::Instance->SlotIconCount() > 0; });
  EnterMachine(1101);
}

// Whatever answer the server has for who comes home, the tiles are there.
struct LostRefresh {
  // Becomes part of the test's name through PrintTo, so it has to be unique and made of letters,
  // digits or underscores.
  std::string name;
  // Given to Veteran. "catalogue by socket" moves the question from HTTP to the socket.
  std::set<std::string> switches;
  Fault fault;
};
// googletest finds this by its name and signature, and PrintToStringParamName uses its output.
void PrintTo(const LostRefresh& refresh, std::ostream* out) {
  *out << refresh.name;
}

class LostRefreshJourney : public LobbyJourney, public testing::WithParamInterface<LostRefresh> {};
INSTANTIATE_TEST_SUITE_P(All, LostRefreshJourney,
                         testing::Values(LostRefresh{"Refused", {}, Fault::Refusal(500)},
                                         LostRefresh{"Broken", {}, Fault::Broken()},
                                         LostRefresh{"Silent", {}, Fault::Silence()},
                                         LostRefresh{"RefusedBySocket", {"catalogue by socket"}, Fault::Refusal(500)},
                                         LostRefresh{"SilentSocket", {"catalogue by socket"}, Fault::Silence()}),
                         testing::PrintToStringParamName());

TEST_P(LostRefreshJourney, ACatalogueThatCantBeRefreshedLetsThePlayerPlayOn) {
  Start(Veteran(GetParam().switches));
  EnterMachine(1101);
  Provoke("");
  // Faults go to both channels, whichever of them the case uses.
  for (auto* endpoint : {Catalogue, "request_for_manager_slots"}) server.Misbehave(endpoint, GetParam().fault);
  LeaveMachine();
  game.Run(200, 0.25);
  EXPECT_TRUE(TakesTouches());
  EnterMachine(1101);
  // Counted inside the machine, after the failed refresh, so that the next wait shows whether the
  // game goes on asking there. One question may still have been under way.
  auto asked = server.Asked(Catalogue).size();
  game.Run(200, 0.25);
  EXPECT_TRUE(ShownScene::IsSlot());
  EXPECT_LE(server.Asked(Catalogue).size(), asked + 1) << "nobody needs it there";
  // Unlike ten failures at the start, failures on the way home must not lead to a new login.
  EXPECT_EQ(server.Asked("login/finish_login").size(), 1u);
  server.Behave();
  LeaveMachine();
}

TEST_F(LobbyJourney, WhoComesHomeWithoutAConnectionCanStayThere) {
  Start();
  EnterMachine(1101);
  Provoke("cant reach host");
  Provoke("Lost Connection");
  // Tells the fixture beforehand, since the server is about to be offline and pushes may get lost.
  mayLosePushes = true;
  server.SetOnline(false);
  Tap("_backButton");
  Run(20);
  server.SetOnline(true);
  Run(8);
  EXPECT_EQ(server.Asked("login/finish_login").size(), 1u);
}

TEST_F(LobbyJourney, TheCatalogueAlsoComesOverTheSocket) {
  Start(Veteran({"catalogue by socket"}));
  EXPECT_TRUE(server.Asked(Catalogue).empty());
  EXPECT_GT(LobbySlotIcons::Instance->SlotIconCount(), 0);
}

// A lobby design whose music and background arrive twelve seconds late, when the player may be
// elsewhere.
class LateLobbyDesign : public LobbyJourney {
 protected:
  void StartWithLateDesignFor(const std::string& players) {
    // Captures the name by value, because the design is asked for at the login, after this
    // lambda's surroundings have moved on.
    Prepare().OnDesign([=, this](desk::Json& design) {
      Json& lobby = At(design, "managerDesignUnity/userLobbyDesign/" + players);
      At(lobby, "lobbyMusic") = server.Address() + "music.ogg";
      At(lobby, "lobbyDynamicBackground") = server.Address() + "pictures/Desk/story_tile.svg";
    });
    // Serves the game's own tune under the new address. What tells it apart is the clip's name,
    // lobbyMusic.
    server.On("music.ogg", [](auto&, auto&) { return Resources::LoadText("sounds/bg_music.ogg").value_or(""); });
    for (auto* file : {"music.ogg", "pictures/Desk/story_tile.svg"}) server.Misbehave(file, desk::Fault::Delay(12));
    Start();
  }
  static bool IsServersMusicPlaying() {
    // Looks at the clip only of a source that is playing.
    return std::ranges::any_of(World::FindAll<SoundSource>(),
                               [](auto& each) { return each->IsPlaying() && each->clip->name == "lobbyMusic"; });
  }
};

TEST_F(LateLobbyDesign, ForNewPlayersLeavesAnOldOnesLobbyAlone) {
  StartWithLateDesignFor("newUser");
  // Well past the delay of twelve seconds, so a design for the wrong group would have shown itself
  // by now.
  Run(20);
  EXPECT_FALSE(IsServersMusicPlaying());
  EXPECT_FALSE(game.Shows("_lobbyImage"));
}

TEST_F(LateLobbyDesign, IsHeardOnceTheMachineIsLeft) {
  StartWithLateDesignFor("oldUser");
  EnterMachine(1101);
  // The files arrive while the machine is open. The lobby's tune has to wait until the player is
  // home.
  Run(10);
  EXPECT_THAT(Ear::Faults(), testing::IsEmpty());
  LeaveMachine();
  WaitUntil("its tune", &IsServersMusicPlaying);
  EXPECT_TRUE(game.Shows("_lobbyImage"));
}

TEST_F(LobbyJourney, ALongBreakInAMachineEndsInALobbyThatWorks) {
  Start();
  // The names before the break. After the new login the row must hold the same ones in the same
  // order, without doubles or gaps.
  std::string grid = Grid();
  EnterMachine(1119);
  TakeBreak(3600);
  WaitUntil("the reset", [] { return !IsInLobby(); });
  WaitForLobby();
  Run(2);
  EXPECT_EQ(Grid(), grid);

  auto inbox = DynamicButtonManager::Instance->GetBtnByType(LobbyButtonTypes::GIFTINBOX, true);
  EXPECT_TRUE(inbox->GetBtn()->OnPress.HasListeners()) << "every login breaks its lock anew";
  EnterMachine(1119);
}

TEST_F(LobbyJourney, TheServerPlacesIconsAndABackgroundOfItsOwn) {
  Offer({{"1101", {}}, {"1119", {}}});
  Provoke("GetAssetBundlesByActionType");  // a sale has none
  server.On("picture", [](const desk::Request&, desk::Player&) {
    return R"(<svg xmlns="http://www.w3.org/2000/svg" width="40" height="60"><path d="M0 0h40v60H0Z" fill="teal"/></svg>)";
  });
  casino->OnDesign([](Json& design) {
    auto icon = [](int place, int level) {
      return Json::Object{{"positionIndex", place},
                          {"minimumRequiredLevel", level},
                          {"buttonActionType", 6},
                          {"imageURL", "https://pictures.test/picture"}};
    };
    // Of three icons two appear: level 999 is out of the player's reach, while place 9, beyond the
    // end of a row of two machines, still gets a spot.
    At(design, "managerDesignUnity/dynamicLobbyIcons") = Json::List{icon(1, 1), icon(0, 999), icon(9, 1)};
    for (std::string ribbon : {"CoinStoreButtonRibbon", "HotSaleButtonRibbon"})
      At(design, "managerDesignUnity/lobbyDesign/" + ribbon + "/imgURL") = "https://pictures.test/picture";
    // Both groups get the background, so the test doesn't depend on which one the player belongs
    // to.
    for (std::string who : {"oldUser", "newUser"})
      At(design, "managerDesignUnity/userLobbyDesign/" + who + "/lobbyDynamicBackground") =
          "https://pictures.test/picture";
  });
  Start();
  int opened = 0;
  // Takes the place of the sale's own handler. The icons carry action type 6, and a tap on one has
  // to arrive here exactly once.
  GameUtils::SetAction(BtnActionType::OPEN_SALE, [&](auto*) { ++opened; });
  EXPECT_EQ(Grid(), "DynamicLobbyIcon(Clone) 1101 DynamicLobbyIcon(Clone) 1119 ComingSoon_SlotIcon(Clone) ");
  EXPECT_TRUE(game.Shows("_lobbyImage"));
  Run(1);
  EXPECT_TRUE(World::Find("HotSaleButtonRibbon")->Get<Image>()->IsEnabled());
  Tap("DynamicLobbyIcon(Clone)/_button");
  EXPECT_EQ(opened, 1);
}

TEST_F(LobbyJourney, TheStoryHasItsTileAsSoonAsItsLevelIsReached) {
  Prepare();
  // One level short, so the tile is missing at first. The level is then raised during the visit to
  // a machine, and coming home must be enough to show it.
  Player()["level"] = desk::OpensAt("story") - 1;
  Start();
  Run(2);
  EXPECT_FALSE(game.Shows("DynamicLobbyIcon(Clone)"));
  EnterMachine(1101);
  GameState::user->level->levelNumber = desk::OpensAt("story");
  LeaveMachine();
  WaitFor("DynamicLobbyIcon(Clone)");
}

TEST_F(LobbyJourney, AnIconWhosePictureIsLostOnTheWayComesAllTheSame) {
  Prepare();
  Provoke("StatusCode - 503");
  // Two broken transfers and one refusal: the picture comes with the fourth try at the earliest,
  // hence the longer limit of 80 for the wait.
  server.Misbehave("pictures/Desk/story_tile.svg", Fault::CutOff().Times(2));
  server.Misbehave("pictures/Desk/story_tile.svg", Fault::Refusal(503).Times(1));
  Start();
  WaitFor("DynamicLobbyIcon(Clone)", 80);
}

TEST_F(LobbyJourney, JackpotsRunAtOnePaceHoweverOftenTheCatalogueComes) {
  Offer({{"1101", {{"personalJackpotAmount", 5'000'000'000'000}}}, {"1119", {{"personalJackpotAmount", 0}}}});
  Start();
  // Brings the catalogue a second time. If each arrival started a counter of its own, the amount
  // would grow twice as fast.
  LobbyStage::Instance->GetSlotsData();
  Run(1);
  auto before = ShownJackpot(1101);
  Run(2);
  EXPECT_GT(before, 5'000'000'000'000);
  // The pace is 10 a second, so 20 in two seconds, give or take a few for the frames at either
  // end.
  EXPECT_NEAR(ShownJackpot(1101) - before, 20, 3);
  EXPECT_FALSE(Tile(1119)->GetInChildren<LobbyJackpotObject>());
}

TEST_F(LobbyJourney, AJackpotIsWhatItsMachineShowsAtTheUsualBet) {
  Start();
  for (int level : {1, desk::HighestLevel}) {
    Player()["level"] = level;
    // Long enough away for a new login, which brings the level just written into the record.
    TakeBreak(601);
    WaitForLobby();
    // The amount is a number of usual bets: machine 1145 shows 200 of them at either level. The
    // number of lines serves the message alone. The tolerance of 10,000 leaves room for what the
    // running counter has added.
    for (auto [machine, lines, bets] : {std::tuple{1168, 1, 500}, {1128, 10, 777}, {1145, 20, 200}, {1157, 50, 1500}})
      EXPECT_NEAR(ShownJackpot(machine), bets * desk::UsualBet(level), 10'000) << lines << " lines";
  }
}

TEST_F(LobbyJourney, OnADoubleEveningTheTilesShowTheDoubledJackpots) {
  Start(Veteran({"double grand"}));
  // 1145 has 200 usual bets on other evenings and 400 here. 1121 stands for a machine whose
  // jackpot isn't doubled and stays at 60.
  for (auto [machine, bets] : {std::pair{1145, 2 * 200}, {1136, 2 * 250}, {1121, 60}})
    EXPECT_NEAR(ShownJackpot(machine), bets * desk::UsualBet(desk::Casino::VeteranLevel), 10'000) << machine;
}

TEST(LobbyJackpots, TheRulesGiveAnAmountWhateverTheServerSends) {
  auto amount = [](objectLogic::JackpotLobby rules) { return LobbyJackpotsManager::AmountByRules(rules, 1000); };
  EXPECT_EQ(amount({.rate = 100, .maxRate = 50, .minBet = 1, .value = 7}), 70) << "50 lines";
  // A rate of 0 must not break the division. The upper limit holds instead: 50 times 7 is 350.
  EXPECT_EQ(amount({.rate = 0, .maxRate = 50, .minBet = 1, .linesNum = 20, .value = 7}), 350);
  // The limits contradict each other here, and the lower one wins: 10 times 7 is 70, where the
  // upper one would give 35.
  EXPECT_EQ(amount({.rate = 1, .maxRate = 5, .minRate = 10, .minBet = 1, .value = 7}), 70);
  EXPECT_EQ(amount({.value = 7}), 0) << "0 by 0";
  // 7 times 1e30 is far beyond a 64-bit integer, yet the amount must not turn negative or zero.
  EXPECT_GT(amount({.minRate = 1e30, .minBet = 1, .value = 7}), 0);
}

TEST_F(LobbyJourney, AMachineIsAnnouncedAndAnotherChosenForFreeSpins) {
  Offer({{"1101", {}}, {"1119", {{"isNotSelectable", true}}}, {"1121", {}}});
  Start();
  auto unlocked =
      Shared<objectLogic::UnlocksInformation>::New(objectLogic::UnlocksInformation{12, "Polar Crown", "1119"});
  PopupManager::AddAndShowPopup(Popup::New()
                                    ->WithName("UNLOCKED_SLOTS")
                                    ->WithPrefabResourcePath("Slots/Prefabs/Unlocked_Slot_Popup")
                                    ->WithData(unlocked));
  WaitForPopup("UNLOCKED_SLOTS");
  EXPECT_EQ(game.Read("_levelText"), "12");
  Tap("_playNowButton");
  WaitForNoPopup();

  // Written by the popup's response, so it has to live until that popup is closed.
  std::string chosen;
  PopupManager::AddAndShowPopup(
      Popup::New()
          ->WithName("CHOOSE")
          ->WithPrefabResourcePath("Prefab/popups/SelectFreeSpinsPopup")
          ->WithDialogResponseObject([&](const AnyData& id) { chosen = *id.As<std::string>(); }));
  WaitForPopup("CHOOSE");
  // Two of the three machines: 1119 is marked as not selectable.
  EXPECT_EQ(World::Find("slide_0")->ChildCount(), 2);
  for (auto* complaint : {"1121", "CacheManager"}) Provoke(complaint);
  server.Misbehave("packages/machines/1121", Fault::Refusal(404).Times(1));
  Tap("slide_0/1121/SlotButton");
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  EXPECT_TRUE(game.Shows("CloseBtn")) << "the machine may never come";
  // The refusal held for one question. Further taps first fetch the machine and then choose it,
  // which closes the popup but leaves the player in the lobby.
  TapUntil("slide_0/1121/SlotButton", [&] { return !chosen.empty(); });
  WaitForNoPopup();
  EXPECT_EQ(chosen, "1121");
  EXPECT_TRUE(ShownScene::IsLobby());
}

TEST_F(LobbyJourney, TheLoungeIsOfferedOnTheWayIntoAMachineEverySoOften) {
  Offer({{"1101", {}}});
  casino->OnLogin([](Json& answer, desk::Player&) { At(answer, "user/enableBySwitch/highRollersLoungePopup") = true; });
  casino->OnDesign([](Json& design) {
    // With a limit of 1, one entry without an offer lies between two with one.
    At(design, "managerDesignUnity/highRollerLoungePopupDesign") =
        Json::Object{{"globalMaxClickCounter", 1}, {"supportedSlots", Json::List{"1101"}}};
  });
  Start();
  GameState::user->club = Shared<Vora::Clubs::Club>::New(Vora::Clubs::Club{.id = 2});
  std::string story;
  // Stands in for the real popup and notes each offer. It has to call goOn, since the way into the
  // machine continues from there.
  neighbours::openHighRollersPopup.Plug([&](const SpritePtr&, Action<> goOn) {
    story += "offer ";
    goOn();
  });
  for (int i = 0; i < 3; ++i) {
    EnterMachine(1101);
    story += "machine ";
    LeaveMachine();
  }
  // Three entries: offered, not offered, offered again. Each offer comes before its machine opens.
  EXPECT_EQ(story, "offer machine machine offer machine ");
}

TEST_F(LobbyJourney, ANewLevelUnlocksAMachineAndAFeature) {
  Prepare(Newcomer()).OnDocument("machines", [](Json& catalogue, desk::Player&) {
    At(catalogue, "unlocksInformation") =
        Json::List{Json::Object{{"level", 3}, {"name", "Frost Crown"}, {"slotsGameId", "1119"}}};
  });
  Offer({{"1101", {}}, {"1119", {{"unlock", UnlockAt(3)}}}});
  for (auto* feature : {"GIFTINBOX", "SCRATCHCARDS"}) desk::OfferLobbyButton(*casino, feature);
  // Level 2 with plenty of experience, so that a single spin brings level 3, the one that machine
  // 1119 asks for.
  Player()["level"] = 2;
  Player()["experience"] = 1'000'000;
  StartAt(1101);
  EXPECT_TRUE(Tile(1119)->IsLocked());
  Spin("nothing");
  PlayUntil(
      "the new machine", [&] { return Shows("UNLOCKED_SLOTS"); }, 40);
  PlayToTheEnd();
  // Holds the new catalogue back for eight seconds, so the next check sees tiles that are built
  // from the old one.
  server.Misbehave(Catalogue, Fault::Delay(8).Times(1));
  LeaveMachine();
  EXPECT_FALSE(Tile(1119)->IsLocked()) << "the catalogue of before knows its level";
  Run(4);
  // Level 3 is enough for the inbox but not for the scratch cards, which keep their lock.
  EXPECT_FALSE(game.Shows("InboxLock/LockIcon"));
  EXPECT_TRUE(game.Shows("ScratchCardsLock/LockIcon"));
}

TEST_F(LobbyJourney, WhoLeavesInMidSpinFindsWhatItHasUnlocked) {
  Prepare(Newcomer());
  desk::OfferLobbyButton(*casino, "SCRATCHCARDS");
  Player()["level"] = 8;
  Player()["experience"] = 1'000'000'000;
  StartAt(1101);
  // The spin's answer is four seconds late, so it arrives after the player has left. The lock is
  // still whole in the lobby and breaks only after the popup is answered.
  server.Misbehave("slot/spin", Fault::Delay(4).Times(1));
  Tap("SpinBtn");
  LeaveMachine();
  EXPECT_TRUE(game.Shows("ScratchCardsLock/LockIcon"));
  WaitForPopup("UNLOCKED_UI_RESTRICTION");
  Tap("_greatButton");
  WaitUntil("the lock to break", [this] { return !game.Shows("ScratchCardsLock/LockIcon"); });
}

TEST_F(LobbyJourney, WhoLeavesInMidSpinIsToldOfTheNewMachineInTheLobby) {
  Prepare();
  Player()["level"] = 24;
  Start();
  // The first round has its answer at once, so the new level is known before the machine is left.
  // In the second it comes four seconds late, on the way home or in the lobby. The news must reach
  // the player either way.
  for (auto [level, delay] : {std::pair{24, 0}, {26, 4}}) {
    Player()["level"] = level;
    Player()["experience"] = 100'000'000'000;
    EnterMachine(1101);
    server.Misbehave("slot/spin", Fault::Delay(delay).Times(1));
    Tap("SpinBtn");
    Run(0.6);
    LeaveMachine();
    WaitUntil("the news", [] { return PopupManager::IsPopupDisplaying("UNLOCKED_SLOTS"); });
    EXPECT_FALSE(VoraSceneManager::Instance->IsLoadingScreenSeen()) << "it has come behind the curtain";
    Tap("_playNowButton");
    WaitForNoPopup();
  }
}

TEST_F(LobbyJourney, ALevelThatComesWithAPurchaseUnlocksItsMachineAtOnce) {
  // Any purchase raises the level to 4, both in the server's record and in the answer, from which
  // the game learns of it without a new login.
  desk::OnPurchase(Prepare(Newcomer()), "*", [](desk::Purchase& purchase, desk::Player& player) {
    player["level"] = 4;
    At(purchase.answer, "levelInfo") = desk::LevelInfo(player, 4);
  });
  Offer({{"1101", {}}, {"1119", {{"unlock", UnlockAt(4)}}}});
  Start();
  EXPECT_TRUE(Tile(1119)->IsLocked());
  Tap("CoinStoreButton");
  Tap("buyCoins 0/buyButton");
  Tap("collect");
  WaitForPopup("UNLOCKED_SLOTS");
  EXPECT_EQ(game.Read("levelNumber"), "LVL 4");
  // No machine was entered and no login repeated, so the lock must have opened through the
  // purchase's answer.
  EXPECT_FALSE(Tile(1119)->IsLocked());
  EXPECT_EQ(game.Read("CollectHourlyAmountText"), ToText(GameState::user->levelInfo->HourlyBonus, "N0"));
  PopupManager::CloseCurrentlyOpenedPopup();
}

// ---- The footer

TEST_F(LobbyJourney, AFullFooterFitsBesideTheHourlyBonus) {
  Prepare();
  for (auto* feature : {"GIFTINBOX", "SCRATCHCARDS", "TOURNAMENTS", "CHALLENGES", "HIGHROLLERS"})
    desk::OfferLobbyButton(*casino, feature);
  Start();
  Run(2);
  auto buttons = World::FindAll<LobbyDynamicButtonBase>();
  Box bonus = World::Find("LobbyHourlyBonus")->place.WorldBox();
  EXPECT_EQ(buttons.size(), 6u);
  // Compares boxes in world coordinates, as the bonus and the buttons have different parents. An
  // empty intersection means that they don't overlap.
  for (auto& button : buttons) EXPECT_TRUE(bonus.Intersect(button->GetBtn()->GetPlace().WorldBox()).IsEmpty());
}

// The manager creates the button, so the test hands it a type and not an object, and the count is
// static to be readable from outside.
struct CountingButton : LobbyDynamicButtonBase {
  void OnButtonClicked() override {
    // Keeps the usual handling of a tap, after which the badge is expected to be gone.
    LobbyDynamicButtonBase::OnButtonClicked();
    ++clicks;
  }
  static inline int clicks = 0;
};

TEST_F(LobbyJourney, ALockedFooterButtonOnlyTellsItsLevel) {
  desk::OfferLobbyButton(Prepare(Newcomer()), "SCRATCHCARDS");
  Start();
  int opened = 0;
  // Listens to the button's own event. A locked button must show its hint without raising it.
  DynamicButtonManager::Instance->GetBtnByType(LobbyButtonTypes::SCRATCHCARDS, true)->OnButtonClick.Add([&] {
    ++opened;
  });
  Tap("ScratchCardsButton/btn");
  Run(0.5);
  Look("hint");
  EXPECT_EQ(game.Read("ScratchCardsLock/LockSmallPopup/UnlockLevelText"), "Unlocks at level 9");
  EXPECT_EQ(opened, 0);
  Run(2);
  // Hiding and showing the lobby switches its objects off and on, which must not bring the expired
  // hint back.
  for (bool isShown : {false, true}) MainCanvas::instance->ShowHideLobby(isShown);  // as an album over it does
  Run(1);
  EXPECT_FALSE(game.Shows("ScratchCardsLock/LockSmallPopup"));
}

TEST_F(LobbyJourney, ALaterLoginBringsItsOwnColumn) {
  Prepare(Veteran({"lobby column"}));
  Player()["level"] = 19;
  Start();
  Run(2);
  EXPECT_FALSE(game.Shows("leftSideGrid/LoungeButton/btn"));
  // Up to 20 and back to 19: the button has to appear with one login and go again with the next,
  // not merely be added.
  for (int level : {20, 19}) {
    Player()["level"] = level;
    TakeBreak(601);
    WaitForLobby();
    Run(2);
    EXPECT_EQ(game.Shows("leftSideGrid/LoungeButton/btn"), level == 20);
  }
}

TEST_F(LobbyJourney, ALaterLoginBringsAButtonsNewPicture) {
  bool isNew = false;
  auto before = desk::ServePicture(Prepare(), "General/clock"), after = desk::ServePicture(*casino, "General/trophy");
  // isNew is captured by reference and read at each request for the design, so flipping it changes
  // the picture of the next login. The two picture makers are copied.
  casino->OnDesign([&, before, after](Json& design) {
    Json::List pictures{isNew ? after() : before()};
    At(design, "managerDesignUnity/lobbyDesign/footerButtons") =
        Json::List{Json::Object{{"featureID", "GIFTINBOX"}, {"enabled", true}, {"overrideDeafultImgs", pictures}}};
  });
  Start();
  auto button = DynamicButtonManager::Instance->GetBtnByType(LobbyButtonTypes::GIFTINBOX, true)->GetBtn()->Get<Image>();
  WaitUntil("its picture", [&] { return button->sprite->name == "DownloadedTexture"; });
  // The object is kept, not its name, since both downloaded pictures are named alike. The same
  // object after a login means that the button was left untouched.
  auto first = button->sprite;
  auto logIn = [this] {
    TakeBreak(601);
    WaitForLobby();
  };
  logIn();
  Run(2);
  EXPECT_EQ(button->sprite, first) << "nothing has changed";
  isNew = true;
  logIn();
  WaitUntil("the new picture", [&] { return button->sprite != first; });
}

TEST_F(LobbyJourney, AFeatureGivesItsButtonAClassAndTheDesignHasItsSay) {
  // Registered before Start, so that the footer is built with this class for its challenges
  // button.
  DynamicButtonManager::SetButton<CountingButton>(LobbyButtonTypes::CHALLENGES);
  Prepare(Veteran({"lobby column"})).OnDesign([](Json& design) {
    // Covers three forms of an entry: an id in lower case with extras, one that is switched off,
    // and one that doesn't say whether it is enabled and is shown.
    At(design, "managerDesignUnity/lobbyDesign/footerButtons") = Json::List{
        Json::Object{{"featureID", "challenges"},
                     {"enabled", true},
                     {"enableNotification", true},
                     {"overrideFeatureText", "TASKS"}},
        Json::Object{{"featureID", "ENVELOPES"}, {"enabled", false}}, Json::Object{{"featureID", "HOTSALE"}}};
  });
  // Three features are offered to the side column, which has room for two, so the chase is left
  // out.
  for (auto* feature : {"LOUNGE", "LEAGUEOFSTARS", "VORACHASE"}) desk::OfferLobbyButton(*casino, feature);
  Start();
  auto& buttons = *DynamicButtonManager::Instance;
  auto button = buttons.GetBtnByType(LobbyButtonTypes::CHALLENGES, true);
  button->GetObject().SetActive(true);  // the season pass may have its place
  button->SetNotification("3", true);
  // The design's entry speaks of a notification but of no timer, and the timer stays hidden
  // although it is set.
  button->SetTimer(60'000, true);
  Run(0.2);
  Look("footer");
  EXPECT_EQ(game.Read("ChallengesButton/badge/count"), "3");
  EXPECT_FALSE(game.Shows("ChallengesButton/timer"));
  Tap("ChallengesButton/btn");
  EXPECT_EQ(CountingButton::clicks, 1);
  EXPECT_FALSE(game.Shows("ChallengesButton/badge"));

  EXPECT_TRUE(game.Shows("SaleButton")) << "in place of the album";
  EXPECT_FALSE(game.Shows("AlbumButton") || game.Shows("InboxButton"));
  EXPECT_TRUE(game.Shows("LoungeButton") && game.Shows("LeagueButton"));
  EXPECT_FALSE(game.Shows("ChaseButton")) << "two at most";
}

// The taps lead from the lobby into a machine. The last page is seen until the curtain has closed over it.
struct Way {
  // The server switch that brings the page up, and also the test's name, so it is limited to
  // letters, digits and underscores.
  std::string from;
  // Tapped in this order; the last one leads into the machine.
  std::vector<std::string> taps;
};
class WayIntoMachine : public Journey, public testing::WithParamInterface<Way> {};

TEST_P(WayIntoMachine, ShowsNoBareLobbyBeforeTheCurtain) {
  auto& [from, taps] = GetParam();
  Preferences::SetInt(ConstPlayerPrefs::SQUADS_TUTORIAL, 1);
  Start(Veteran({from}));
  // Fetches the machines to which these pages may lead, so that no download comes between the last
  // tap and the curtain.
  for (int id : {1101, 1128}) {
    auto tile = LobbySlotIcons::Instance->GetSlotIcon(id);
    tile->IsStoredElseFetch();
    WaitUntil("its package", [=] { return tile->IsStored(); });
  }
  for (auto& tap : taps) Tap(tap);
  // Shared, because the listener added below isn't removed and may still be called when this
  // test's locals are gone.
  auto hasClosed = std::make_shared<bool>();
  VoraSceneManager::OnFinishedLoadingScene.Add([=] { *hasClosed = true; });
  // The check sits inside the condition and so runs each time the wait looks. Until the curtain
  // has closed, either drawing is held or a popup is still there. A moment with neither would show
  // the bare lobby and fail.
  WaitUntil("the curtain", [=] {
    EXPECT_TRUE(*hasClosed || Renderer::IsHeld() || PopupManager::CheckForExitingPopupsCount() > 0);
    return *hasClosed;
  });
  WaitUntil("the machine", [] { return ShownScene::IsSlot(); });
}
INSTANTIATE_TEST_SUITE_P(Of, WayIntoMachine,
                         testing::Values(Way{"machine_of_the_week", {"ActionButton"}},
                                         Way{"league", {"_confirmButton", "MainButton"}},
                                         Way{"squads", {"go", "play"}}),
                         [](auto& way) { return way.param.from; });

}  // namespace
