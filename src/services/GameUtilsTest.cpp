/*
 * Taps buttons through neighbours::openGameAction, as the rooms below do, and now and then through
 * GameUtils directly, where data may be none. Clearing and openers both append to one string, so a
 * comparison checks their order as well as whether they ran. Log lines are compared whole, so an
 * unexpected one fails the test.
 */
#include "records/BtnActionType.h"
#include "services/GameUtils.h"

#include "engine/content/Resources.h"
#include "records/AssetBundleControllerType.h"
#include "services/ServicesRoomTest.h"
#include "ui/Neighbours.h"

void PlugServices();

namespace {

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using Package = AssetBundleControllerType;

class GameUtilsTest : public ServicesRoomTest {
 protected:
  GameUtilsTest() {
    Object::Copy(Resources::LoadTemplate("PopupManager"));
    game.Frame();
    neighbours::onPopupsCleared.Add([this] { story += "clears "; });
    PlugServices();
    // Drops what the setup has logged, so that each test starts with an empty list.
    TakeWritten();
  }
  // The handler added above holds this fixture, so it must go before the fixture does.
  ~GameUtilsTest() override { neighbours::onPopupsCleared.RemoveAll(); }

  void Fill(BtnActionType type) {
    GameUtils::SetAction(
        type, [this, type](auto* data) { story += NameOf(type) + (data ? fmt::format(" {}", data->gameId) : ""); });
  }
  std::string Open(BtnActionType type, const GeneralActionClickData& data = {}) {
    // What is returned then belongs to this tap alone.
    story.clear();
    neighbours::openGameAction(type, data);
    return story;
  }
  std::string story;
};

TEST_F(GameUtilsTest, FeaturesFillInTheActions) {
  using enum BtnActionType;
  // Nothing has filled in this type yet, so the tap just logs.
  EXPECT_EQ(Open(OPEN_TEAMS), "");
  for (auto type : {OPEN_TEAMS, OPEN_STORE, GO_TO_GAME}) Fill(type);
  EXPECT_EQ(Open(OPEN_TEAMS, {.gameId = 3}), "OPEN_TEAMS 3");
  EXPECT_EQ(Open(GO_TO_GAME, {.gameId = 1164}), "clears GO_TO_GAME 1164");
  // Without a game number the tap ends before the pop-ups are cleared, hence no "clears".
  EXPECT_EQ(Open(GO_TO_GAME), "");

  neighbours::openSaleOfTopBar.Plug([this] { story += "sale"; });
  EXPECT_EQ(Open(OPEN_SALE), "sale");

  story.clear();
  // Both calls pass no data: the first is refused for that, the second reaches its opener with a
  // null pointer and so adds no number.
  GameUtils::OpenGameActionByType(GO_TO_GAME);
  GameUtils::OpenGameActionByType(OPEN_STORE);
  EXPECT_EQ(story, "clears OPEN_STORE");
}

TEST_F(GameUtilsTest, ActionsTellTheirPackages) {
  auto packages = &GameUtils::GetAssetBundlesByActionType;
  EXPECT_THAT(packages(BtnActionType::OPEN_ALBUM), ElementsAre(Package::STAMP_ALBUM_BASE, Package::STAMPS));
  EXPECT_THAT(packages(BtnActionType::OPEN_REWARD), ElementsAre(static_cast<Package>(68)));
  EXPECT_THAT(packages(BtnActionType::OPEN_CLAW_REDEEM), ElementsAre(Package::CLAW_REDEEM));
  EXPECT_THAT(packages(BtnActionType::OPEN_MINIGAME), ElementsAre());
  GameUtils::SetPackages(BtnActionType::OPEN_MINIGAME, [] { return GameUtils::Packages{Package::MAZE}; });
  EXPECT_THAT(packages(BtnActionType::OPEN_MINIGAME), ElementsAre(Package::MAZE));
  // An empty list that comes from a chooser is a valid answer and logs nothing.
  EXPECT_THAT(written, ElementsAre());

  // These have no entry, or one with neither packages nor chooser. Each must log exactly one line.
  for (int none : {-1, 0, 1, 6, 11, 14, 29, 33}) {
    EXPECT_THAT(packages(static_cast<BtnActionType>(none)), ElementsAre());
    EXPECT_THAT(TakeWritten(), ElementsAre(HasSubstr("GameUtils: Error in 'GetAssetBundlesByActionType' -> "))) << none;
  }
}

TEST_F(GameUtilsTest, WhatOpensNothingIsAnError) {
  // NONE has an opener that does nothing, so it counts as handled.
  Open(BtnActionType::NONE);
  EXPECT_THAT(written, ElementsAre());
  for (int none : {0, 11, 27, 33}) {
    Open(static_cast<BtnActionType>(none));
    EXPECT_THAT(TakeWritten(), ElementsAre(HasSubstr("GameUtils: Error in 'OpenGameActionByType' type id : "))) << none;
  }
}

TEST_F(GameUtilsTest, AddressesAreOpenedForThePlatform) {
  GameState::user->guid = 1234;
  GeneralActionClickData data{.urlToOpenAndroid = "https://game.test/for/", .urlToOpenIos = "https://ios.test/"};
  Open(BtnActionType::OPEN_URL, data);
  Open(BtnActionType::OPEN_URL_WITH_USER_ID, data);
  EXPECT_THAT(TakeWritten(), ElementsAre("Would open https://game.test/for/", "Would open https://game.test/for/1234"));
  // No address in the data, then no data at all: both must stay silent.
  Open(BtnActionType::OPEN_URL_WITH_USER_ID);
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_URL);
  EXPECT_THAT(written, ElementsAre());
}

}  // namespace
