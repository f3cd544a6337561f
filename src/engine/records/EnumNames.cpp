/*
 * Translates between the names and numbers of an enumeration, and lets values be added to it at
 * run time. The described names stay in their own fixed array; added ones are kept in a map under
 * that array's address, and lookups try the described ones first. Adding has to be over before
 * lookups may come from several threads, as nothing here locks.
 */
#include "engine/records/EnumNames.h"

#include <strings.h>

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/records/NewValue.h"

namespace engine {
namespace {

using Names = std::span<const EnumName>;

// What features have added to each enumeration, whose own names tell which one it is. Only read once the game runs.
std::map<const EnumName*, std::vector<EnumName>>& NewValues() {
  // Made at the first call, so constants set up before main can already add to it, and never
  // destroyed.
  static auto& values = *new std::map<const EnumName*, std::vector<EnumName>>;
  return values;
}

// The result points into the stored vector, so it holds only until another value is added to the
// same enumeration.
Names NewValuesOf(Names names) {
  auto found = NewValues().find(names.data());
  return found == NewValues().end() ? Names() : found->second;
}

std::optional<std::int64_t> FindIn(Names names, std::string_view name) {
  for (const auto& each : names) {
    if (each.name == name) return each.value;
  }
  for (const auto& each : names) {
    // The sizes are compared first, since strncasecmp looks at no more than the given length and
    // would take a longer name that merely starts alike.
    if (each.name.size() == name.size() && strncasecmp(each.name.data(), name.data(), name.size()) == 0) {
      return each.value;
    }
  }
  return {};
}

}  // namespace

std::optional<std::int64_t> FindEnumValue(Names names, std::string_view name) {
  auto value = FindIn(names, name);
  // Tests whether there is a value, not what it is, so a found 0 counts. A described name in
  // another case wins over an added one in the exact case.
  return value ? value : FindIn(NewValuesOf(names), name);
}

std::string FindEnumName(Names names, std::int64_t value) {
  for (auto list : {names, NewValuesOf(names)}) {
    for (const auto& each : list) {
      if (each.value == value) return std::string(each.name);
    }
  }
  return std::to_string(value);
}

std::vector<EnumName> WithNewValues(Names names) {
  std::vector<EnumName> all(names.begin(), names.end());
  auto added = NewValuesOf(names);
  all.insert(all.end(), added.begin(), added.end());
  return all;
}

// A constant in a header asks once for each file that includes it.
std::int64_t AddEnumValue(Names names, const char* name, std::optional<std::int64_t> number) {
  auto all = WithNewValues(names);
  auto there = std::ranges::find(all, name, &EnumName::name);
  if (there != all.end()) return there->value;
  // One above the highest so far: 0, 1 and 4 give 5. It depends on what was added before, and
  // there must be at least one value to start from.
  if (!number) number = std::ranges::max(all, {}, &EnumName::value).value + 1;
  if (std::ranges::count(all, *number, &EnumName::value) > 0)
    throw std::logic_error(std::string(name) + " has the number of " + FindEnumName(names, *number));
  // The name is not copied, so its characters must live as long as the program looks names up.
  NewValues()[names.data()].push_back({name, *number});
  return *number;
}

}  // namespace engine
