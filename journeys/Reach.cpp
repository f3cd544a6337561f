// Each journey writes down which templates it has met, for tools/check_reach.sh, which knows what none has met.
#include <filesystem>
#include <fstream>

#include "engine/content/TemplateShelf.h"
#include "journeys/Life.h"

namespace {

std::ofstream FileOfJourney(std::ios::openmode mode) {
  std::string folder = Journey::Setting("JOURNEY_REACHED"), journey = testing::GTEST_FLAG(filter);
  if (folder.empty()) return {};
  std::ranges::replace(journey, '/', '_');
  std::filesystem::create_directories(folder);
  return std::ofstream(folder + "/" + journey, mode);
}

class Reach : public testing::Environment {
  void SetUp() override { FileOfJourney(std::ios::trunc); }
  void TearDown() override { WriteDownReached(); }
};

const auto* registered = testing::AddGlobalTestEnvironment(new Reach);

}  // namespace

void WriteDownReached() {
  auto file = FileOfJourney(std::ios::app);
  for (const std::string& name : engine::TemplateShelf::Copied()) file << name << "\n";
}
