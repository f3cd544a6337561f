/*
 * Remembers objects that have just come up, first as hidden, then as visible but not yet seen,
 * until they are dropped. There is no update for each frame: All moves the entries on by the clock
 * whenever one of the methods asks for the list, so go through it and not around it.
 */
#include "engine/drawing/Newcomers.h"

#include "engine/basics/Clock.h"
#include "engine/drawing/Renderer.h"

namespace engine {
namespace {

constexpr double LongestHidden = 1;   // seconds; then it comes as it is
constexpr double SecondsToSee = 0.4;  // and to stop a finger that was on its way

struct Newcomer {
  Ref<Object> object;
  double since;  // it is hidden, or can be seen
  bool isHidden;

  bool Has(const Object& part) const { return object && (&part == object.Get() || part.IsBelow(*object)); }
};

std::vector<Newcomer>& All() {
  static std::vector<Newcomer> all;
  for (auto& each : all)
    if (each.isHidden && Clock::Steady() - each.since > LongestHidden) each = {each.object, Clock::Steady(), false};
  // Drops destroyed objects, too. One that was only now shown has a fresh time and stays.
  std::erase_if(all, [](const Newcomer& each) {
    return !each.object || (!each.isHidden && Clock::Steady() - each.since > SecondsToSee);
  });
  return all;
}

}  // namespace

void Newcomers::Add(const Ref<Object>& object) {
  // If no pictures can be lacking, it starts out visible and only the wait for touches remains.
  All().push_back({object, Clock::Steady(), Renderer::MayLackPictures()});
}

bool Newcomers::AreAnyHidden() {
  return std::ranges::any_of(All(), &Newcomer::isHidden);
}

bool Newcomers::IsHidden(const Object& part) {
  return std::ranges::any_of(All(), [&](const Newcomer& each) { return each.isHidden && each.Has(part); });
}

bool Newcomers::IsUnseen(const Object& part) {
  return std::ranges::any_of(All(), [&](const Newcomer& each) { return each.Has(part); });
}

void Newcomers::Show() {
  for (auto& each : All())
    if (each.isHidden) each = {each.object, Clock::Steady(), false};
}

}  // namespace engine
