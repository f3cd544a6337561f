// The screen may change its shape at any time: a phone folds open, a window is drawn narrower. What is open then looks
// as if it had been opened in that shape.
//
// Usually each page is turned between a long phone and one that has unfolded. SHAPES=all turns it from each of six
// shapes to each other one, SHAPES="1280x720 1180x820" between these.
#include "engine/records/EnumNames.h"
#include "engine/scene/Canvas.h"
#include "journeys/Journey.h"
#include "journeys/Shapes.h"
#include "records/BtnActionType.h"
#include "records/ShownScene.h"
#include "services/GameUtils.h"
#include "shell/scenes/VoraSceneManager.h"
#include "ui/PopupManager.h"

namespace {

using enum BtnActionType;
using testing::IsEmpty;

constexpr double SecondsToOpen = 5, SecondsToRest = 1;

// An empty SHAPES setting falls back to two shapes, and "all" is swapped for a list before
// anything is parsed, so the loop below reads a single format. The order of the list is kept; its
// first shape is also the one in which the test warms up.
std::vector<Vec2> ChosenShapes() {
  std::string chosen = Journey::Setting("SHAPES");
  if (chosen.empty()) chosen = "1600x720 904x720";
  if (chosen == "all") chosen = "1600x720 1280x720 1152x720 1133x744 1024x768 904x720";
  std::istringstream list(chosen);
  std::vector<Vec2> shapes;
  char x = 0;
  // Each round takes a number, one character and a number: "904x720" gives 904, swallows the x and
  // gives 720. The stream skips the blanks between shapes. The first piece that doesn't fit ends
  // the list, and what was read before it is kept.
  for (Vec2 shape; list >> shape.x >> x >> shape.y;) shapes.push_back(shape);
  return shapes;
}

// One case of the test: the action opens a page, the switches go to Veteran() for the player who
// sees it, and the taps are made one after another once the page is there.
struct Page {
  BtnActionType action;
  std::set<std::string> switches;
  std::vector<std::string> taps;  // that lead on from there
};

// Becomes the name of the test through PrintToStringParamName, so two pages must not print the
// same and just letters, digits and underscores may come out. Of a path the last part is used:
// "_tabs/giftsTab" adds "_giftsTab". A tap without a slash is added whole, since npos plus one is
// 0.
void PrintTo(const Page& page, std::ostream* out) {
  *out << engine::NameOf(page.action);
  for (auto& tap : page.taps) *out << "_" << tap.substr(tap.rfind('/') + 1);
}

class Shapes : public Journey, public testing::WithParamInterface<Page> {
 protected:
  Shapes() {
    mayLosePushes = true;
    server.line = {};  // looks are compared: nothing may still be on its way
  }

  void OpenIn(Vec2 shape) {
    // The size is set before the page opens, so the page is laid out for this shape from the
    // start; that makes it the measure for one that was turned.
    Screen::SetSize(shape);
    GameUtils::OpenGameActionByType(GetParam().action);
    Run(SecondsToOpen);
    for (auto& tap : GetParam().taps) {
      Tap(tap);
      Run(SecondsToOpen / 2);
    }
  }
  void SkipLessons() {
    Run(2);
    // The try block is the loop's body, so a button that can't be tapped doesn't keep the next
    // name from being tried.
    for (const char* button : {"skip", "skipButton", "skipTutorialButton"}) try {
        game.Tap(button);
      } catch (const std::runtime_error&) {  // there is none, or a page lies over it
      }
    Run(SecondsToRest);
  }
  void Close() {
    // An action may open a pop-up or change the scene, so both are undone; otherwise the next page
    // would open on top of this one.
    PopupManager::removeAllPopupAndCloseCurrent();
    if (!ShownScene::IsLobby()) VoraSceneManager::SwitchScene(MainScene::lobby);
    Run(3);
  }
};

TEST_P(Shapes, APageLooksAsIfItHadBeenOpenedInTheNewOne) {
  const auto shapes = ChosenShapes();
  Start(Veteran(GetParam().switches));
  for (int i = 0; i < 2; ++i) {  // its package comes, and lessons are given
    Screen::SetSize(shapes[0]);
    GameUtils::OpenGameActionByType(GetParam().action);
    Run(SecondsToOpen);
    SkipLessons();
    Close();
  }
  // Keyed by width alone, so the chosen shapes must differ in width: emplace would keep the first
  // of two sights.
  std::map<float, Sight> wanted;
  for (Vec2 shape : shapes) {
    SCOPED_TRACE(fmt::format("opened at {}x{}", shape.x, shape.y));
    OpenIn(shape);
    Look(fmt::format("{}x{}", shape.x, shape.y));
    EXPECT_THAT(wanted.emplace(shape.x, game).first->second.Faults(), IsEmpty());
    Close();
  }
  for (Vec2 first : shapes) {
    OpenIn(first);
    // The page isn't opened anew between turns: opened in the first of three shapes, it goes to
    // the second and from there to the third. Two shapes make two turns in all, six make thirty.
    for (Vec2 shape : shapes) {
      if (shape == first) continue;
      SCOPED_TRACE(fmt::format("opened at {}x{}, turned to {}x{}", first.x, first.y, shape.x, shape.y));
      Screen::SetSize(shape);
      Run(SecondsToRest);
      Look(fmt::format("{}x{}-{}x{}", first.x, first.y, shape.x, shape.y));
      EXPECT_THAT(Sight(game).DifferencesTo(wanted.at(shape.x)), IsEmpty());
    }
    Close();
  }
}
INSTANTIATE_TEST_SUITE_P(
    All, Shapes,
    testing::Values(Page{OPEN_ALBUM, {"no glossy"}}, Page{OPEN_ALBUM, {"no glossy"}, {"parentObject/InfoButton"}},
                    Page{OPEN_ALBUM, {"no glossy"}, {"StoreEnvelopeButton"}},
                    Page{OPEN_CHANPION_OF_THE_DAY, {"tournaments"}},
                    Page{OPEN_CHANPION_OF_THE_DAY, {"tournaments"}, {"_board/TournamentsTab"}},
                    Page{OPEN_CHANPION_OF_THE_DAY, {"tournaments"}, {"ChampionsSeeAll"}},
                    Page{OPEN_ENDLESS_SALE, {"endless sale"}}, Page{OPEN_HIGH_ROLLERS, {"high rollers"}},
                    Page{OPEN_INBOX, {"inbox"}}, Page{OPEN_INBOX, {"inbox"}, {"_tabs/giftsTab"}},
                    Page{OPEN_INBOX, {"inbox"}, {"_tabs/inviteTab"}}, Page{OPEN_INBOX, {"inbox"}, {"_tabs/supportTab"}},
                    Page{OPEN_LEAGUE_OF_STARS, {"league"}},
                    Page{OPEN_LEAGUE_OF_STARS, {"league"}, {"PointChartButton"}},
                    Page{OPEN_LEAGUE_OF_STARS, {"league"}, {"stage/info"}}, Page{OPEN_LOUNGE, {"lounge"}},
                    Page{OPEN_LOUNGE, {"lounge"}, {"InformationButton"}}, Page{OPEN_MINIGAME, {"maze"}},
                    Page{OPEN_MISSION_ROYALE, {"season"}}, Page{OPEN_MISSION_ROYALE, {"season"}, {"MissionsTab"}},
                    Page{OPEN_MISSION_ROYALE, {"season"}, {"LeaderboardTab"}},

                    Page{OPEN_MISSION_ROYALE, {"season"}, {"SwapTokensButton"}}, Page{OPEN_PETS_LOUNGE, {"pets"}},
                    Page{OPEN_PETS_LOUNGE, {"pets"}, {"_moreInfoButton"}}, Page{OPEN_PETS_STORE, {"pets"}},
                    Page{OPEN_PETS_STORE, {"pets"}, {"_tabsToggleObject"}}, Page{OPEN_PIGGY, {}},
                    Page{OPEN_PIGGY, {}, {"board/_infoButton"}}, Page{OPEN_PLATINUM_CLUB, {"clubs", "platinum"}},
                    Page{OPEN_PLATINUM_CLUB, {"clubs", "platinum"}, {"panel/dailyGift"}}, Page{OPEN_PROFILE, {}},
                    Page{OPEN_PROFILE, {}, {"profileBtnRaycast"}}, Page{OPEN_PROFILE, {}, {"parent/friends"}},
                    Page{OPEN_QUESTS, {"quests"}}, Page{OPEN_QUESTS, {"quests"}, {"_marketButton"}},
                    Page{OPEN_QUESTS, {"quests"}, {"_informationButton"}}, Page{OPEN_SQUADS, {"squads"}},
                    Page{OPEN_SQUADS, {"squads"}, {"stage/info"}}, Page{OPEN_STAMPS_MASTER, {}},
                    Page{OPEN_STAMPS_MASTER, {}, {"board/info"}}, Page{OPEN_STORE, {}}, Page{OPEN_TEAMS, {"teams"}},
                    Page{OPEN_TOURNAMENTS, {"tournaments"}}, Page{OPEN_VIP_CHARTS, {}},
                    Page{OPEN_VIP_CHARTS, {}, {"panel/_informationButton"}}, Page{OPEN_VORASTORY, {}},
                    Page{OPEN_VORASTORY, {}, {"beginButton"}}, Page{SHOW_SCRATCH_CARD, {}}),
    testing::PrintToStringParamName());

}  // namespace
