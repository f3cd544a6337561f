// What is named in the game but leads nowhere answers "nothing" without a word. This is the word.
#include <cxxabi.h>
#include <dlfcn.h>

#include <fstream>

#include "core/Hook.h"
#include "journeys/Journey.h"
#include "network/SocketEvents.h"
#include "player/balance/PrizeMessageService.h"
#include "selling/sales/ServerPopups.h"
#include "services/GameUtils.h"
#include "shell/startup/Neighbours.h"

namespace {

// The program exports the names of the neighbours.
std::string NameOfHook(const AnyHook* hook) {
  Dl_info about{};
  if (!dladdr(hook, &about) || !about.dli_sname) return "(one outside the namespace neighbours)";
  std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(about.dli_sname, nullptr, nullptr, nullptr), free);
  std::string plain = name.get();
  plain = plain.substr(0, plain.find('['));
  return plain.substr(plain.rfind(':') + 1);
}

std::set<std::string> FindLooseEnds() {
  std::set<std::string> ends;
  for (const AnyHook* hook : AnyHook::All())
    if (!hook->IsPlugged()) ends.insert("hook " + NameOfHook(hook));
  for (const auto& steps : {neighbours::servicesToStart, neighbours::servicesToStartLater})
    for (const auto& step : steps)
      if (!step.run) ends.insert(std::string("start ") + step.name);
  for (BtnActionType action : GameUtils::ActionsWithoutOpener()) ends.insert("action " + NameOf(action));
  for (auto prize : PrizeMessageService::PrizesWithoutHandler()) ends.insert("prize " + NameOf(prize));
  for (auto kind : ServerPopups::KindsWithoutOpener()) ends.insert("pop-up " + NameOf(kind));
  for (auto step : ServerPopups::StepsWithoutFeature()) ends.insert("step " + NameOf(step));
  for (auto events : {socketAPI::Pushes, socketAPI::Replies})
    for (const auto& event : events)
      if (event.record && !event.record->make) ends.insert(std::string("record ") + event.label);
  return ends;
}

std::set<std::string> ReadKnownOnes() {
  std::set<std::string> known;
  std::ifstream file("journeys/loose_ends.txt");
  for (std::string line; std::getline(file, line);) {
    line = line.substr(0, line.find('#'));
    line.erase(line.find_last_not_of(' ') + 1);
    if (!line.empty()) known.insert(line);
  }
  return known;
}

TEST_F(Journey, AllLooseEndsAreKnown) {
  Start();
  auto found = FindLooseEnds(), known = ReadKnownOnes();
  std::string news;
  for (const auto& end : found)
    if (!known.erase(end)) news += "+ " + end + "\n";
  for (const auto& end : known) news += "- " + end + "\n";
  if (!news.empty()) ADD_FAILURE() << "journeys/loose_ends.txt: plug or list (+), strike off (-)\n" << news;
}

}  // namespace
