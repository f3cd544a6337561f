/*
 * Saves numbered PNG pictures of a test's screens into the folder that JOURNEY_PICTURES names;
 * while that setting is empty, Options yields an undrawn game and Take returns at once.
 */
#include "journeys/Pictures.h"

#include <gtest/gtest.h>

#include "engine/drawing/Renderer.h"
#include "journeys/Journey.h"

namespace {

std::string WithoutFolders(std::string name) {
  std::ranges::replace(name, '/', '_');
  return name;
}

}  // namespace

namespace pictures {

engine::GameOptions Options() {
  if (Journey::Setting("JOURNEY_PICTURES").empty()) return engine::GameOptions::Undrawn();
  engine::GameOptions options;
  // A size such as 1280x720 sets both fields; a part that does not parse keeps the value it had.
  std::sscanf(Journey::Setting("JOURNEY_SIZE").c_str(), "%fx%f", &options.windowSize.x, &options.windowSize.y);
  return options;
}

std::string FileNameOfTest() {
  auto* test = testing::UnitTest::GetInstance()->current_test_info();
  // A slash in the name would otherwise be read as a folder in the picture's path.
  return WithoutFolders(fmt::format("{}.{}", test->test_suite_name(), test->name()));
}

void Take(engine::TestGame& game, const std::string& screen) {
  std::string folder = Journey::Setting("JOURNEY_PICTURES");
  if (folder.empty()) return;
  static int taken = 0;  // a process plays one journey
  engine::Renderer::SetResting(false);
  for (int i = 0; i < 2; ++i) engine::Renderer::Draw();  // texts find their sharpness in the second
  game.SavePicture(fmt::format("{}/{}-{:02}-{}.png", folder, FileNameOfTest(), ++taken, WithoutFolders(screen)));
  engine::Renderer::SetResting(true);
}

}  // namespace pictures
