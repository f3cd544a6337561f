// What is named in the game but leads nowhere answers "nothing" without a word. This is the word.
#include <cxxabi.h>
#include <dlfcn.h>

#include "core/Hook.h"
#include "journeys/Journey.h"
#include "network/SocketEvents.h"
#include "player/balance/PrizeMessageService.h"
#include "records/BtnActionType.h"
#include "records/prizes/AvailablePrizes.h"
#include "selling/sales/ServerPopups.h"
#include "services/GameUtils.h"
#include "shell/startup/Neighbours.h"

namespace {

// The program exports the names of the neighbours.
std::string NameOfHook(const AnyHook* hook) {
  // dladdr finds a name just for symbols that are exported. A hook without one still gets a text,
  // so that it is reported and not passed over.
  Dl_info about{};
  if (!dladdr(hook, &about) || !about.dli_sname) return "(one outside the namespace neighbours)";
  // The demangled name is allocated with malloc, hence free as the deleter.
  std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(about.dli_sname, nullptr, nullptr, nullptr), free);
  std::string plain = name.get();
  // Takes off an ABI tag: "neighbours::open[abi:cxx11]" becomes "neighbours::open" and then
  // "open". The cut must come first, as the tag has a colon of its own. Without a bracket the
  // whole name stays.
  plain = plain.substr(0, plain.find('['));
  return plain.substr(plain.rfind(':') + 1);
}

// Each entry starts with its kind, so that a hook and an action of the same name stay two entries
// and a failure tells where to look.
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
  // An event may do without a record. It counts as a loose end when it has one that can't be made.
  for (auto events : {socketAPI::Pushes(), socketAPI::Replies})
    for (const auto& event : events)
      if (event.record && !event.record->make) ends.insert(std::string("record ") + event.label);
  return ends;
}

// Searches after Start, so that what is plugged in during the start counts as plugged.
TEST_F(Journey, NothingIsNamedThatLeadsNowhere) {
  Start();
  EXPECT_THAT(FindLooseEnds(), testing::IsEmpty());
}

}  // namespace
