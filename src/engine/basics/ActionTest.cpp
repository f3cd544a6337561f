/*
 * Tests which listeners an event keeps, in what order it calls them and what a raise survives, and
 * how a reference treats a target that is dying or gone. Screen serves as the owner: it records
 * each call in a string, so one comparison checks both the calls and their order, and it can mark
 * itself dying while its memory still exists.
 */
#include "engine/basics/Action.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

struct Screen : Living {
  std::string heard;
  void OnCoins(int coins) { heard += "coins " + std::to_string(coins) + ";"; }
  void OnOther(int) { heard += "other;"; }
  void Close() { MarkDying(); }
};

TEST(Event, KeepsListenersByOwnerAndMethod) {
  Event<int> event;
  Screen first, second;
  event.Add(&first, &Screen::OnCoins);
  event.Add(&second, &Screen::OnCoins);
  event.Add(&first, &Screen::OnOther);
  // Takes the first entry out and joins it again at the end, which is why "other;" comes before
  // "coins 5;".
  event.AddOnly(&first, &Screen::OnCoins);
  event.Remove(&second, &Screen::OnCoins);
  event.Remove(&second, &Screen::OnOther);  // never joined
  event.Raise(5);
  EXPECT_EQ(first.heard, "other;coins 5;");
  EXPECT_EQ(second.heard, "");
}

TEST(Event, GoesOnPastFailingAndDeadListeners) {
  Console::SetPrinting(false);
  Event<int> event;
  Screen alive;
  auto dying = std::make_unique<Screen>();
  event.Add([](int) { throw std::runtime_error("no"); });
  event.Add(dying.get(), &Screen::OnCoins);
  event.Add(&alive, &Screen::OnCoins);
  dying->Close();
  int before = Console::Count(LogLevel::Exception);
  event.Raise(1);
  EXPECT_EQ(dying->heard, "");
  dying.reset();
  event.Raise(2);
  EXPECT_EQ(alive.heard, "coins 1;coins 2;");
  // The throwing listener stays in the list, so each of the two raises logs one exception.
  EXPECT_EQ(Console::Count(LogLevel::Exception), before + 2);
}

TEST(Event, CallsTheListAsItWasWhenRaised) {
  Event<> event;
  int calls = 0;
  std::function<void()> once = [&] {
    ++calls;
    event.RemoveAll();
    event.Add([&calls] { calls += 100; });
  };
  event.Add(once);
  event.Add([&calls] { calls += 10; });
  event.Raise();
  // The raise walks a copy: 1 from the first listener plus 10 from the removed one, while the
  // added 100 would wait for the next raise.
  EXPECT_EQ(calls, 11);
}

TEST(Ref, ToADyingTargetTestsAbsentButServesTheRunningCode) {
  auto screen = std::make_unique<Screen>();
  Ref<Screen> ref = screen.get();
  EXPECT_TRUE(ref);
  screen->Close();
  EXPECT_FALSE(ref);
  EXPECT_NO_THROW(ref->OnCoins(1));
  screen.reset();
  EXPECT_THROW(ref->OnCoins(1), AbsentReference);
}

}  // namespace
}  // namespace engine
