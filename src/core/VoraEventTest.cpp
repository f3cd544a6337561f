/*
 * Checks who is called, and in which order, when events are raised, copied, left or changed during
 * a call. Two screens join with the same method, and each adds its letter to one shared string.
 * Raise() returns that string and empties it, so each expectation sees the calls of one raising
 * only.
 */
#include "core/VoraEvent.h"

#include "core/CoreTest.h"
#include "core/VoraEventSystem.h"

namespace {

std::string heard;

// The screens differ as owners but share the method Refresh, which is what tells removal by owner
// from removal by method.
struct Screen : Living {
  explicit Screen(const char* name) : name(name) {}
  const char* name;
  void Refresh() { heard += name; }
  Action<> OnRefresh() { return {this, &Screen::Refresh}; }
};

class VoraEventTest : public CoreTest {
 protected:
  VoraEventTest() { heard.clear(); }
  template <class Raised>
  std::string Raise(Raised& event) {
    event.Invoke();
    return std::exchange(heard, {});
  }
  Screen a{"a"}, b{"b"};
};

}  // namespace

TEST_F(VoraEventTest, CopiesShareTheirListenersOnceThereIsAList) {
  VoraEvent event("Album Refresh");
  auto copy = event;
  copy + a.OnRefresh();
  EXPECT_EQ(Raise(event), "a");

  VoraEvent fresh;
  // The operator gets a copy of an event without a list, so the list made for the listener belongs
  // to the copy alone.
  fresh + a.OnRefresh();  // not stored back
  EXPECT_EQ(Raise(fresh), "");
  fresh = fresh + a.OnRefresh();
  EXPECT_EQ(Raise(fresh), "a");
}

TEST_F(VoraEventTest, ListenersLeaveByOwnerOrByMethod) {
  VoraEvent event("it");
  event.AddListener(a.OnRefresh());
  event.AddListener(b.OnRefresh());
  event = event - a.OnRefresh();
  EXPECT_EQ(Raise(event), "b");
  event.AddListener(a.OnRefresh());
  // The list holds b and a. AddSingle takes away both, as they joined with the same method, and
  // then adds b.
  event.AddSingle(b.OnRefresh());
  EXPECT_EQ(Raise(event), "b");
  EXPECT_TRUE(event.HasListeners());
  event.RemoveListener(a.OnRefresh());
  EXPECT_FALSE(event.HasListeners());

  VoraOnceEvent once("it");
  once.AddListener(a.OnRefresh());
  once.AddListener(b.OnRefresh());
  // Here only a leaves, since VoraOnceEvent compares the owner too.
  once.RemoveListener(a.OnRefresh());
  EXPECT_EQ(Raise(once), "b");
  EXPECT_EQ(Raise(once), "");
}

TEST_F(VoraEventTest, AddOnceLeavesAfterTheFirstTime) {
  VoraEvent event("it");
  event.AddOnce(a.OnRefresh());
  event.AddListener(b.OnRefresh());
  event.AddOnce(b.OnRefresh());
  // The wrapper of a takes both wrappers off the list when it has run, but this raising goes
  // through its own copy of the list, so b is still heard twice. Only the plain listener is left
  // for the second time.
  EXPECT_EQ(Raise(event), "abb");
  EXPECT_EQ(Raise(event), "b");
}

TEST_F(VoraEventTest, AFailingListenerIsLoggedAndTheNextOneRuns) {
  auto& event = VoraEventSystem::Instance().AlbumRefresh;
  event.AddListener(Action<>([] { throw std::runtime_error("torn"); }));
  event.AddListener(a.OnRefresh());
  EXPECT_EQ(Raise(event), "a");
  ASSERT_EQ(uploaded.size(), 1u);
  EXPECT_THAT(uploaded[0], testing::StartsWith("Error Message: Failed to invoke Album Refresh callback "));
  EXPECT_THAT(uploaded[0], testing::EndsWith(" in event std.runtime_error: torn"));
}

TEST_F(VoraEventTest, ChangesWhileItRunsCountFromTheNextTime) {
  VoraEvent event("it");
  event.AddListener(Action<>([&] { event.AddListener(a.OnRefresh()); }));
  EXPECT_EQ(Raise(event), "");
  EXPECT_EQ(Raise(event), "a");

  auto once = std::make_unique<VoraOnceEvent>("it");
  // Invoke works on a copy of the event that shares the list, so b is reached although the
  // original is gone.
  once->AddListener(Action<>([&] { once.reset(); }));
  once->AddListener(b.OnRefresh());
  once->Invoke();
  EXPECT_EQ(heard, "b");
}

TEST_F(VoraEventTest, EventsAndListenersTurnIntoEachOther) {
  VoraEvent inner = a.OnRefresh();
  EXPECT_EQ(inner.Name(), "Implicit Action Event");
  VoraEvent outer("it");
  outer.AddListener(inner);
  // The temporary event ends with this statement; the Action made from it keeps a copy and so the
  // list.
  outer.AddListener(VoraEvent(b.OnRefresh()));
  EXPECT_EQ(Raise(outer), "ab");
  // Both conversions of inner name its list as the owner, which is how the second one finds the
  // first.
  outer = outer - inner;
  EXPECT_EQ(Raise(outer), "b");
}
