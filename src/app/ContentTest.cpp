// Here all components are known, so that every template and scene can be read.
#include "engine/content/Template.h"
#include "engine/scene/Game.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

TEST(ContentTest, EveryTemplateAndSceneIsSound) {
  engine::TestGame game;
  EXPECT_THAT(engine::Template::CheckAll(), testing::IsEmpty());
}
