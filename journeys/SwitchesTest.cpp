// An evening with other switches than usual, and the next morning on the same phone: rough play must find nothing
// wrong, and nothing is told, sold or given that this casino doesn't have (see AbsentFeatures.h). The switches are
// those of README's table, so a new one joins by itself.
//
// Usually that is one pair for each player. SWITCHES=1/1 plays each switch alone and twenty pairs, SWITCHES=2/3 the
// second third of them; ROUGH_SWITCHES="no album,maze" plays these, and ROUGH_STEPS and ROUGH_SEED choose the evening.
#include <fstream>
#include <regex>

#include "app/Start.h"
#include "engine/content/ContentFolder.h"
#include "journeys/Life.h"
#include "journeys/RoughPlay.h"

using namespace rough;

namespace {

using Switches = std::set<std::string>;

constexpr int Pairs = 20, StepsWithPair = 60, StepsOfWholeEvening = 450, StepsPerLevel = 6;
constexpr int FirstLevel = 8;  // of a newcomer, for whom things then open one after another
constexpr double Night = 11 * 3600;

// With these there is no evening.
const Switches NotToBePlayed{"outdated"};

std::vector<std::string> SwitchesOfReadme() {
  std::ifstream readme(ContentFolder::All().back()->Path() + "../README.md");
  std::vector<std::string> names;
  const std::regex name("`([^`]+)`");
  for (std::string line; std::getline(readme, line);) {
    if (!line.starts_with("| `")) continue;
    std::string column = line.substr(0, line.find('|', 1));
    for (std::sregex_iterator each(column.begin(), column.end(), name), end; each != end; ++each)
      if (!NotToBePlayed.contains((*each)[1])) names.push_back((*each)[1]);
  }
  return names;
}

std::vector<Switches> ChosenSets() {
  if (auto chosen = ChosenSwitches(); !chosen.empty()) return {chosen};
  const auto names = SwitchesOfReadme();
  Random::Generator chance(static_cast<std::uint64_t>(NumberSetting("ROUGH_SEED", 1)));
  auto pair = [&] { return Switches{Random::Pick(names, chance), Random::Pick(names, chance)}; };
  const std::string part = Journey::Setting("SWITCHES");
  if (part.empty()) return {pair()};
  std::vector<Switches> all, sets;
  for (auto& name : names) all.push_back({name});
  for (int i = 0; i < Pairs; ++i) all.push_back(pair());
  const int number = std::stoi(part), parts = std::stoi(part.substr(part.find('/') + 1));
  for (int i = number - 1; i < std::ssize(all); i += parts) sets.push_back(all[i]);
  return sets;
}

class SwitchedEvening : public LifeOf<RoughPlay> {
 public:
  SwitchedEvening(const std::string& folder, const Switches& switches) : LifeOf(folder) {
    Prepare({GetParam().player, switches});
    if (IsNewcomer() && Player()["level"].Int() < FirstLevel) {
      Player()["level"] = FirstLevel;
      Player().Forget("welcomeMissions");
    }
  }

  void PlayEvening() { Play(); }
  void PlayNextMorning() {
    game.Time().SetUtc(Clock::Utc() + std::chrono::seconds(static_cast<int>(Night)));
    Play();
  }

 private:
  static bool IsNewcomer() { return GetParam().player == desk::PlayerKind::New; }

  void Play() {
    StartGame();
    for (int tap = 0; tap < 200 && !(IsInLobby() && Rests()); ++tap, game.Run(1.5, LongFrame)) _hand.TapWayOut();
    const bool isWhole = !Setting("SWITCHES").empty();
    const int steps = NumberSetting("ROUGH_STEPS", isWhole ? StepsOfWholeEvening : StepsWithPair);
    for (; step < steps; ++step) {
      if (IsNewcomer() && step % StepsPerLevel == 0) Player()["experience"] = 1'000'000'000'000;
      Step();
    }
    if (FindBack()) CheckBalance();
  }
};

class SwitchesTest : public testing::TestWithParam<Evening> {};

TEST_P(SwitchesTest, TellOfNothingThatIsNotThere) {
  const std::string folder = (std::filesystem::temp_directory_path() / fmt::format("switches_{}/", getpid())).string();
  for (const Switches& switches : ChosenSets()) {
    std::filesystem::create_directories(folder + "phone");
    SCOPED_TRACE(fmt::format("ROUGH_SWITCHES=\"{}\"", fmt::join(switches, ",")));
    fmt::print("{}: {}\n", GetParam().name, fmt::join(switches, ", "));
    auto begin = [&] { return std::make_unique<SwitchedEvening>(folder, switches); };
    PlayLife<SwitchedEvening>(begin, std::mem_fn(&SwitchedEvening::PlayEvening));
    PlayLife<SwitchedEvening>(begin, std::mem_fn(&SwitchedEvening::PlayNextMorning));
    std::filesystem::remove_all(folder);
  }
}
INSTANTIATE_TEST_SUITE_P(Evenings, SwitchesTest,
                         testing::Values(Evening{"Veteran", desk::PlayerKind::Veteran, false},
                                         Evening{"Newcomer", desk::PlayerKind::New, false}),
                         testing::PrintToStringParamName());

}  // namespace
