// What players see of the pop-ups, and what they can do there.
#include <gtest/gtest.h>

#include "core/Neighbours.h"
#include "desk/server/Server.h"
#include "engine/content/Resources.h"
#include "engine/scene/Game.h"
#include "engine/text/Text.h"
#include "records/BtnActionType.h"
#include "records/design/PopupDesign.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

void PlugUi();

namespace {

// One tap must give exactly one new attempt, and also take the pop-up off the list of those
// displaying.
TEST(PopupLooksTest, WithoutAConnectionThePlayerCanTryAgain) {
  TestGame game;
  Object::Copy(Resources::LoadTemplate("PopupManager"));
  PlugUi();
  int attempts = 0;
  neighbours::showNoInternetPopup([&] { ++attempts; });
  game.Run(1);
  game.Tap("answer");
  EXPECT_EQ(attempts, 1);
  EXPECT_FALSE(game.Shows("answer"));
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("SHOW_NO_INTERNET_POPUP"));
}

// Three cases in turn: the picture arrives, it can't be found, and the request carries no data. In
// each the pop-up has to be gone at the end.
TEST(PopupLooksTest, TheServerLaysOutAPopup) {
  TestGame game;
  Object::Copy(Resources::LoadTemplate("PopupManager"));
  desk::Server server({.folder = "content/pictures"});
  server.AnswerInProcess();
  std::vector<GeneralActionClickData> clicked;
  // Only records what the button sends, so that the clicks can be counted.
  neighbours::openGameAction.Plug([&](auto, auto& data) { clicked.push_back(data); });

  auto open = [](const std::string& picture) {
    auto design = objectLogic::convertFromJSON<objectLogic::GeneralPopupObject>(R"({
      "texts": [{"text": "New machine!", "align": "Center", "fontSize": 60, "top": 160, "width": 800, "height": 90,
                 "color": "#FFD24A", "outline": {"x": 3, "y": -3, "colorUnity": {"r": 0, "g": 0, "b": 0, "a": 1}}},
                {"text": "not now", "available": false},
                {"text": "Only today", "fontSize": 40, "width": 800, "height": 60,
                 "colorUnity": {"r": 0, "g": 1, "b": 0, "a": 1}}],
      "buttonAction": {"spriteName": "button_green", "top": -190, "width": 360, "height": 110,
                       "text": {"text": "Play", "fontSize": 46, "height": 70, "top": 6},
                       "action": {"type": 1, "gameId": 1128}},
      "buttonClose": {"spriteName": "close", "left": 470, "top": 290, "width": 100, "height": 100,
                      "unityColor": {"r": 1, "g": 1, "b": 1, "a": 1}},
      "image": {"width": 960, "height": 620, "src": "https://pictures.test/)" + picture +
                                                                                R"("}})");
    // A forced pop-up skips the queues and is set up within this call, so the checks after open()
    // need no frame first.
    PopupManager::ForceOpenPopup(Popup::New()
                                     ->WithName("GENERAL")
                                     ->WithPrefabResourcePath("prefab/popups/DynamicPopus/GeneralPopupObject")
                                     ->WithData(design));
  };
  open("General/panel.svg");
  EXPECT_FALSE(game.Shows("panelImg"));
  game.Run(0.5);
  EXPECT_EQ(game.Read("panelImg"), "New machine!");
  auto texts = World::Find("panelImg")->GetAllInChildren<Text>();
  // Three texts are sent, but the one with available false is left out, so texts[1] is "Only
  // today", whose colorUnity is green.
  ASSERT_EQ(texts.size(), 2u);
  EXPECT_EQ(texts[1]->color, (Color{0, 1, 0, 1}));
  game.Tap("button_PREFAB(Clone)");
  // The second tap comes while the pop-up is leaving and must not open the feature again: one
  // click is recorded, not two.
  game.Tap("button_PREFAB(Clone)");
  ASSERT_EQ(clicked.size(), 1u);
  EXPECT_EQ(clicked[0].type, BtnActionType::GO_TO_GAME);
  EXPECT_EQ(clicked[0].gameId, 1128);
  game.Run(0.3);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("GENERAL"));

  open("General/no such picture.svg");
  // After 4.9 seconds the hidden pop-up still waits and counts as displaying; after 4.9 + 0.2 =
  // 5.1 it must have given up and ended.
  game.Run(4.9);
  EXPECT_FALSE(game.Shows("panelImg"));
  EXPECT_TRUE(PopupManager::IsPopupDisplaying("GENERAL"));
  game.Run(0.2);
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("GENERAL"));
  // Without data there is nothing to lay out, so it has to be gone at once, with no frame run in
  // between.
  PopupManager::ForceOpenPopup(
      Popup::New()->WithName("GENERAL")->WithPrefabResourcePath("prefab/popups/DynamicPopus/GeneralPopupObject"));
  EXPECT_FALSE(PopupManager::IsPopupDisplaying("GENERAL"));
}

}  // namespace
