// Each journey writes down which templates it has met, for tools/check_reach.sh, which knows what none has met.
#include <filesystem>
#include <fstream>

#include "engine/content/TemplateShelf.h"
#include "journeys/Journey.h"

namespace {

class Reach : public testing::Environment {
  void TearDown() override {
    std::string folder = Journey::Setting("JOURNEY_REACHED"), journey = testing::GTEST_FLAG(filter);
    if (folder.empty()) return;
    std::ranges::replace(journey, '/', '_');
    std::filesystem::create_directories(folder);
    std::ofstream file(folder + "/" + journey);
    for (const std::string& name : engine::TemplateShelf::Copied()) file << name << "\n";
  }
};

const auto* registered = testing::AddGlobalTestEnvironment(new Reach);

}  // namespace
