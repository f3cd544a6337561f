// Here all components are known, so that every template and scene can be read.
#include <filesystem>

#include "engine/basics/Console.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/scene/Game.h"
#include "ui/PopupBase.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;

TEST(ContentTest, EveryTemplateAndSceneIsSound) {
  TestGame game;
  EXPECT_THAT(Template::CheckAll(), testing::IsEmpty());
}

// Also those that no journey passes.
TEST(ContentTest, NoPopupOfAFeatureIsOnTheDefaultLayout) {
  TestGame game;
  Console::SetPrinting(false);  // what is only there to be extended may be incomplete
  for (const auto& package : std::filesystem::directory_iterator(Resources::ContentFolder() + "packages"))
    if (package.is_directory() && package.path().filename() != "machines") Resources::AddFolder(package.path());

  int popups = 0;
  for (const std::string& name : Template::Names()) {
    auto root = Template::Find(name);
    if (!root || !root->Get<PopupBase>()) continue;
    ++popups;
    EXPECT_FALSE(root->FindDeep("default panel") || root->FindDeep("default group")) << name;
  }
  EXPECT_GT(popups, 100);
}
