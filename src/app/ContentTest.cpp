// Here all components are known, so that every template and scene can be read.
#include <filesystem>

#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/scene/Game.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;

TEST(ContentTest, EveryTemplateAndSceneIsSound) {
  TestGame game;
  EXPECT_THAT(Template::CheckAll(), testing::IsEmpty());
}

// Also the screens that no journey passes. The machines' packages are read in the machines' own journeys.
TEST(ContentTest, TheFeaturesPackagesAreSoundAndNoScreenIsOnTheDefaultLayout) {
  TestGame game;
  for (const auto& package : std::filesystem::directory_iterator(Resources::ContentFolder() + "packages"))
    if (package.is_directory() && package.path().filename() != "machines") Resources::AddFolder(package.path());
  EXPECT_THAT(Template::CheckAll(), testing::IsEmpty());

  std::vector<std::string> undesigned;
  for (const std::string& name : Template::Names())
    if (auto root = Template::Find(name); root && (root->FindDeep("default panel") || root->FindDeep("default group")))
      undesigned.push_back(name);
  EXPECT_THAT(undesigned, testing::ElementsAre("Example"));
}
