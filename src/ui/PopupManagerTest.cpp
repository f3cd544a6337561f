/*
 * Plays pop-up requests through a small running game and checks which ones are up after each step.
 * A House starts the game with a fresh PopupManager and reports the loading screen as gone, which
 * opens the main queue. Its Do turns words such as "show a" into a request and hands it to the
 * manager, and Up reads the names back from the live pop-ups in the world. What pop-ups and
 * listeners are told gathers in one shared text, which each new House empties. The player, the
 * reels and the way between scenes are played by plugging answers into the neighbours' questions
 * and unplugging them again.
 */
#include "ui/PopupManager.h"

#include <gtest/gtest.h>

#include <sstream>

#include "core/StartState.h"
#include "core/VoraEventSystem.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/drawing/Renderer.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Preferences.h"
#include "engine/scene/Game.h"
#include "engine/widgets/Widgets.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/albums/StampsEnvelope.h"
#include "records/design/AppDesign.h"
#include "records/design/ManagerSettingsUnity.h"
#include "ui/AutoSpin.h"
#include "ui/EmptyPopup.h"
#include "ui/Neighbours.h"
#include "ui/PopupTurns.h"

namespace {

// Outlives the single test, so the House constructor clears it. Tests that check it more than once
// take it with std::exchange, which empties it for the next check.
std::string story;

// Tells what happens to it, and does what its data says while it starts.
class ToldPopup : public PopupBase {
 public:
  // Runs inside the manager's InitPopup, so "ends" and "fails" strike while the pop-up is just
  // coming up: the first is gone when the call returns, the second lands in the catch there. Other
  // data, "BigWin" for example, changes nothing here.
  void initPopup(const AnyData& data) override {
    auto order = data.As<std::string>();
    if (order && *order == "ends") DestroyPopup();
    if (order && *order == "fails") throw std::runtime_error("this one can't start");
  }
  // Ends on the spot, without an outro, so after a close the queue can move on at once.
  void ClosePopup() override { DestroyPopup(); }
  // A start adds "a<" and an end "a> " to the story, so the text shows who heard of it and in
  // which order.
  void onChildPopupStart() override { story += PopupData->PopupName + "<"; }
  void onChildPopupEnd() override { story += PopupData->PopupName + "> "; }
  using PopupBase::CheckForAutoClose;
  using PopupBase::DestroyAfterOutro;
  using PopupBase::MarkAsDestroyed;
  BOOST_DESCRIBE_CLASS(ToldPopup, (PopupBase), (), (), ())
};
// The templates below name the component in their text, so it has to be registered under that
// name.
REGISTER_COMPONENT(ToldPopup);

// Counts the spins first and asks the queue once after the last of them. A page that falls due in
// the middle of the count therefore comes up after the whole count. Without a manager it just
// counts.
void PlaySpins(int count) {
  for (; count > 0; --count) CountSpinSincePage();
  if (PopupManager::Instance) PopupManager::CheckForPopups();
}

// The game's main scene, as far as pop-ups go.
struct House {
  explicit House(const GameOptions& options = GameOptions::Undrawn()) : game(options) {
    story.clear();
    Console::SetPrinting(false);
    GameState::finishedVisualLoading = true;
    Object::Copy(Resources::LoadTemplate("PopupManager"));
    game.Frame();
    // Until this event the main queue only fills. Without it a "show a" would leave nothing up.
    GameState::OnLoaderEndedEvent();
  }

  // By default the template asks for the Feature layer. With empty attributes it names no layer,
  // and the manager falls back on the request's parent or, as the stretched object is a rect, on
  // the PopupCanvas. The object is named "Told" whatever the request is called, so pop-ups are
  // told apart by popupName.
  static PopupPtr Request(const std::string& name, const std::string& attributes = "popupType=\"Feature\"") {
    auto prefab = Template::FromText(
        "<object name=\"Told\" component=\"ToldPopup\" anchor=\"stretch\" " + attributes + "/>", "test");
    return Popup::New()->WithName(name)->WithPrefab(prefab);
  }

  // Joins the names with one blank in the order in which the world finds them, and the expected
  // texts are compared as they stand: "a b" is not "b a". Pop-ups of another class, such as
  // placeholders, don't appear here.
  static std::string Up() {
    std::string names;
    for (auto& popup : World::FindAll<ToldPopup>()) names += (names.empty() ? "" : " ") + popup->popupName;
    return names;
  }
  // Gives the first one of that name, or an empty Ref. Steps such as "end a" use the result
  // unasked, so that pop-up must be up when they run.
  static Ref<ToldPopup> Find(const std::string& name) {
    for (auto& popup : World::FindAll<ToldPopup>())
      if (popup->popupName == name) return popup;
    return {};
  }

  // "open a": "a:fails" has this data, "a:BigWin" this priority, "a:Slots" belongs to a machine, "a:missing" has no
  // template.
  static void Do(const std::string& step) {
    std::istringstream words(step);
    std::string what, name;
    words >> what >> name;
    // "a:BigWin" gives the name "a" and the data "BigWin". For a plain "a" the colon is npos, so
    // the data stays empty and substr(0, npos) keeps the whole name.
    auto colon = name.find(':');
    std::string how = colon == std::string::npos ? "" : name.substr(colon + 1);
    name = name.substr(0, colon);
    // Makes the request only when a step calls for it, so "check" or "end a" builds none.
    // "missing" leaves neither template nor path, while "lost" has a path that leads nowhere:
    // these are two different ways out of setPopupScript.
    auto popup = [&] {
      auto request = Request(name)->WithData(how);
      if (how == "missing") request->WithPrefab({});
      if (how == "lost") request->WithPrefabResourcePath("no such template");
      if (how == "BigWin") request->WithPriority(SlotsPopupPriority::BigWin);
      if (how == "Slots") request->WithPopupManagerType(PopupManagerType::Slots);
      return request;
    };
    // Built anew on each call, since the entries hold references to this call's name and popup.
    const std::map<std::string, std::function<void()>> Steps{
        {"add", [&] { PopupManager::addPopup(popup()); }},
        {"add-next", [&] { PopupManager::addNext(popup()); }},
        {"show", [&] { PopupManager::AddAndShowPopup(popup()); }},
        {"show-next", [&] { PopupManager::AddAndShowNextPopup(popup()); }},
        {"open", [&] { PopupManager::OpenPopup(popup()); }},
        {"force", [&] { PopupManager::ForceOpenPopup(popup()); }},
        {"system", [&] { PopupManager::OpenSystemPopup(popup()); }},
        {"child", [&] { PopupManager::showChildPopup(popup()); }},
        {"check", [&] { PopupManager::CheckForPopups(); }},
        {"end", [&] { Find(name)->DestroyPopup(); }},
        {"mark", [&] { Find(name)->MarkAsDestroyed(); }},
        {"remove-object", [&] { Find(name)->GetObject().Destroy(); }},
        {"leave-machine", [&] { PopupManager::RemoveAllSlotsPopup(); }},
        {"close-current", [&] { PopupManager::CloseCurrentlyOpenedPopup(); }},
        {"close-children", [&] { PopupManager::CloseChildPopups(); }},
        {"loader-ends", [&] { GameState::OnLoaderEndedEvent(); }},
        {"reset", [&] { StartState::OnUserReLogin(); }},
        {"tap", [] { neighbours::doesPlayerWait.Plug([] { return true; }); }},
        {"answer", [] { neighbours::doesPlayerWait.Unplug(); }},
        {"set-out", [] { neighbours::isOnTheWay.Plug([] { return true; }); }},
        {"arrive", [] { neighbours::isOnTheWay.Unplug(); }},
        {"spin", [] { neighbours::isSpinOn.Plug([] { return true; }); }},
        {"spin-shown",
         [] {
           // Two things in this order: the reels stand still, then the queue is asked. The other
           // way round, the check would still meet turning reels. "arrive" has no such check, and
           // what waited comes up in the frame that follows.
           neighbours::isSpinOn.Unplug();
           PopupManager::CheckForPopups();
         }},
    };
    // An unknown word makes at() throw, so a misspelt step fails instead of passing unseen.
    Steps.at(what)();
  }

  TestGame game;
};

struct Journey {
  const char* name;
  std::vector<std::pair<const char*, const char*>> steps;  // what is done, and which pop-ups are up afterwards
};

// Compares whole pictures, since a pop-up that ends in its own start could still be drawn for a
// moment, fading out, though it is no longer counted as up.
TEST(PopupManagerTest, WhatEndsAsItComesUpIsNeverSeen) {
  House house({.hasWindow = false});
  // Belongs to the renderer and not to this House, so the last line of the test sets it back for
  // those that follow.
  Renderer::SetWaitsForPictures(false);
  auto picture = [&] {
    house.game.Run(0.1);
    return Renderer::ReadPicture().rgba;
  };
  auto open = [](const std::string& deed) {
    auto prefab = Template::FromText("<image component=\"ToldPopup\" plain=\"true\" anchor=\"stretch\"/>", "test");
    PopupManager::OpenPopup(Popup::New()->WithName("a")->WithPrefab(prefab)->WithData(deed));
  };
  auto before = picture();
  open("ends");
  EXPECT_TRUE(picture() == before);
  // "stays" is no word that initPopup knows, so this one lives. It proves that the image would
  // change the picture; otherwise the check before it would pass even if nothing were ever drawn.
  open("stays");
  EXPECT_FALSE(picture() == before);
  Renderer::SetWaitsForPictures(true);
}

// Each row is a story of its own: the step, then the names that must be up one frame later, with
// "" for none. In the forced row, a is open, b waits to be opened and c waits in the main queue.
// The end of the forced d changes nothing, because it never counted among those that hold the
// queue; the end of a then brings b, and only the end of b lets c through.
TEST(PopupManagerTest, ShowsPopupsInTheirTurn) {
  // The first row, traced: a and b wait with the usual priority, and c:BigWin has a lower value,
  // so the check shows c. d joins at the back and a follows c. Then e is put in front, and
  // f:BigWin in front of it, which gives f, e, b, d. In the row about ending twice, "mark a"
  // already counts as the end and brings b while a's object is still there, so the real end of a
  // must not move the queue on to c.
  const std::vector<Journey> Journeys{
      {"the lowest priority first, then as they came",
       {{"add a", ""},
        {"add b", ""},
        {"add c:BigWin", ""},
        {"check", "c"},
        {"show d", "c"},
        {"end c", "a"},
        {"add-next e", "a"},
        {"add-next f:BigWin", "a"},
        {"end a", "f"},
        {"end f", "e"},
        {"end e", "b"},
        {"end b", "d"},
        {"end d", ""}}},
      {"what can't come up makes room for the next",
       {{"add a:missing", ""},
        {"add b:lost", ""},
        {"add c:fails", ""},
        {"add d:ends", ""},
        {"add e", ""},
        {"check", "e"},
        {"end e", ""},
        {"open f:fails", ""},
        {"child g:missing", ""},
        {"show h", "h"}}},
      {"opened ones come up over the main queue and hold it",
       {{"show a", "a"},
        {"open b", "a b"},
        {"open c", "a b"},
        {"show d", "a b"},
        {"end a", "b"},
        {"end b", "c"},
        {"end c", "d"}}},
      {"a forced one holds nothing, and its end releases nobody's hold",
       {{"open a", "a"},
        {"open b", "a"},
        {"show c", "a"},
        {"force d", "a d"},
        {"end d", "a"},
        {"end a", "b"},
        {"force e", "b e"},
        {"end b", "e c"}}},
      {"a system pop-up lets opened ones go on; the main queue waits for its next trigger",
       {{"system a", "a"},
        {"open b", "a"},
        {"add c", "a"},
        {"end a", "b"},
        {"end b", "c"},
        {"end c", ""},
        {"system d", "d"},
        {"add e", "d"},
        {"end d", ""},
        {"check", "e"}}},
      {"what was to be shown under a system pop-up comes after it",
       {{"system a", "a"},
        {"show b", "a"},
        {"end a", "b"},
        {"end b", ""},
        {"system c", "c"},
        {"show-next d", "c"},
        {"end c", "d"}}},
      {"what was queued during a new login comes when the loading screen has gone",
       {{"reset", ""}, {"add a", ""}, {"loader-ends", "a"}}},
      {"who is on the way to a machine meets it there",
       {{"reset", ""}, {"add a", ""}, {"spin", ""}, {"loader-ends", ""}, {"spin-shown", "a"}}},
      {"a turn that came under a system pop-up is not lost",
       {{"show a", "a"},
        {"add b", "a"},
        {"system c", "a c"},
        {"end a", "c"},
        {"end c", "b"},
        {"open d", "b d"},
        {"system e", "b d e"},
        {"end d", "b e"},
        {"end e", "b"},
        {"end b", ""},
        {"system f", "f"},
        {"add g", "f"},
        {"check", "f"},
        {"end f", "g"}}},
      {"children come one by one, whatever else is up",
       {{"child a", "a"},
        {"child b", "a"},
        {"show c", "a c"},
        {"end a", "c b"},
        {"child d", "c b"},
        {"close-children", "c"},
        {"child e", "c e"},
        {"end c", "e"}}},
      {"however its object went, the queue goes on",
       {{"show a", "a"}, {"add b", "a"}, {"add c", "a"}, {"remove-object a", "b"}, {"close-current", "c"}}},
      {"one that ends twice does not take the next one's place",
       {{"show a", "a"}, {"add b", "a"}, {"add c", "a"}, {"mark a", "a b"}, {"end a", "b"}, {"end b", "c"}}},
      {"leaving the machine drops its pop-ups and forgets the one that is up",
       {{"show a:Slots", "a"},
        {"add b:Slots", "a"},
        {"add c", "a"},
        {"add d", "a"},
        {"leave-machine", "a c"},
        {"end a", "c"},
        {"end c", "d"}}},
      {"what a machine opens on the way out goes with it",
       {{"set-out", ""}, {"open a:Slots", ""}, {"leave-machine", ""}, {"arrive", ""}, {"open b", "b"}, {"end b", ""}}},
      {"what the player asks for comes before what waits for its turn",
       {{"show a", "a"},
        {"add b", "a"},
        {"tap", "a"},
        {"end a", ""},
        {"show c", "c"},
        {"answer", "c"},
        {"end c", "b"},
        {"add d", "b"},
        {"tap", "b"},
        {"end b", ""},
        {"answer", "d"},
        {"add e", "d"},
        {"tap", "d"},
        {"show f", "d"},
        {"answer", "d"},
        {"end d", "f"}}},
      {"what waits to be opened comes after the page to which the player has gone from the one before",
       {{"open a", "a"},
        {"open b", "a"},
        {"tap", "a"},
        {"end a", ""},
        {"show c", "c"},
        {"answer", "c"},
        {"open d", "c d"},
        {"end d", "c"},
        {"end c", "b"}}},
      {"over turning reels comes only what the player asks for",
       {{"open a", "a"},
        {"spin", "a"},
        {"show b", "a"},
        {"end a", ""},
        {"show-next c", ""},
        {"add-next d", ""},
        {"add f:BigWin", ""},
        {"tap", ""},
        {"show e", "e"},
        {"answer", "e"},
        {"end e", ""},
        {"spin-shown", "f"},
        {"end f", "d"},
        {"end d", "c"},
        {"end c", "b"}}},
      {"on the way into another scene comes nothing, whoever asks",
       {{"set-out", ""},
        {"open a", ""},
        {"child b", ""},
        {"show c", ""},
        {"tap", ""},
        {"show d", ""},
        {"answer", ""},
        {"arrive", "a b"},
        {"end a", "b d"},
        {"end d", "b c"}}},
      {"what was asked for there comes after one that has opened meanwhile",
       {{"spin", ""},
        {"add a", ""},
        {"open b", "b"},
        {"tap", "b"},
        {"show c", "b"},
        {"answer", "b"},
        {"end b", "c"},
        {"spin-shown", "c"}}},
      {"one that is not the machine's keeps its turn",
       {{"show a", "a"}, {"add b", "a"}, {"leave-machine", "a"}, {"end a", "b"}}},
      {"a login from the beginning clears them",
       {{"show a", "a"}, {"add b", "a"}, {"reset", ""}, {"show c", "c"}, {"end c", ""}}},
  };
  for (auto& journey : Journeys) {
    // A new House for each row, so that no queue, hold or shown pop-up is carried over from the
    // row before.
    House house;
    for (auto& [step, expected] : journey.steps) {
      SCOPED_TRACE(std::string(journey.name) + ": " + step);
      House::Do(step);
      // Some things move on with the frame and not within the call, for example what was asked for
      // on the way into another scene.
      house.game.Frame();
      // ASSERT leaves the whole test, so after a wrong step neither the rest of the row nor the
      // rows behind it are run. Each step builds on the one before, and what followed would mean
      // little.
      ASSERT_EQ(House::Up(), expected);
    }
  }
}

TEST(PopupManagerTest, WhatWaitsComesAfterWhatThePlayerTapsForUnlessItIsPassing) {
  House house;
  for (auto* step : {"show a", "add b", "add sale", "add c:BigWin"}) House::Do(step);
  // Marks the request that already waits in the queue, not a copy, since the list holds shared
  // pointers.
  Passing(PopupManager::GetAllPopupsByName("sale").front());
  MakeWayForTapped();
  House::Do("tap");
  // Long enough to show that the queue really holds still while the player waits, though b and c
  // are in it.
  house.game.Run(3);
  EXPECT_EQ(House::Up(), "");
  House::Do("show tapped");
  House::Do("answer");
  house.game.Run(3);
  // c comes before b because of its priority, and the sale is not met at all: being passing, it
  // was dropped when way was made. No frame runs between an end and the next check, so the next
  // one has to come up within the end itself.
  for (std::string next : {"tapped", "c", "b"}) {
    EXPECT_EQ(House::Up(), next);
    House::Do("end " + next);
  }
  EXPECT_EQ(House::Up(), "");
}

TEST(PopupManagerTest, ShowStatesChooseTheWay) {
  struct Case {
    SHOW_POPUP_STATE state;
    const char* up;     // over one of the main queue that is up already
    const char* queue;  // in its order
  };
  // first is up and second waits. Only OPEN_IMMEDIATELY and FORCE_OPEN come up over first; OPEN,
  // in spite of its name, joins the main queue. The two with NEXT go in front of second. NONE and
  // the unknown 77 neither show nor queue the request.
  const Case Cases[] = {
      {SHOW_POPUP_STATE::OPEN, "first", "second new"},
      {SHOW_POPUP_STATE::SHOW_POPUPS, "first", "second new"},
      {SHOW_POPUP_STATE::ADD_POPUP, "first", "second new"},
      {SHOW_POPUP_STATE::ADD_GLOBAL_POPUP, "first", "second new"},
      {SHOW_POPUP_STATE::OPEN_IMMEDIATELY, "first new", "second"},
      {SHOW_POPUP_STATE::ADD_AND_SHOW, "first", "second new"},
      {SHOW_POPUP_STATE::ADD_NEXT, "first", "new second"},
      {SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT, "first", "new second"},
      {SHOW_POPUP_STATE::FORCE_OPEN, "first new", "second"},
      {SHOW_POPUP_STATE::NONE, "first", "second"},
      {static_cast<SHOW_POPUP_STATE>(77), "first", "second"},
  };
  for (auto& each : Cases) {
    SCOPED_TRACE(static_cast<int>(each.state));
    House house;
    House::Do("show first");
    House::Do("add second");
    PopupManager::ShowPopupByState(House::Request("new"), each.state);
    std::string queue;
    for (auto& popup : PopupManager::PopupQueue()) queue += (queue.empty() ? "" : " ") + popup->PopupName;
    EXPECT_EQ(House::Up(), each.up);
    EXPECT_EQ(queue, each.queue);
  }
}

TEST(PopupManagerTest, OnlyQueuesUntilTheLoadingScreenHasGone) {
  House house;
  // While this is false even FORCE_OPEN only queues, and so does NONE, which is dropped once
  // loading is over. The constructor of the next House sets it back to true.
  GameState::finishedVisualLoading = false;
  PopupManager::ShowPopupByState(House::Request("a"), SHOW_POPUP_STATE::FORCE_OPEN);
  PopupManager::ShowPopupByState(House::Request("b"), SHOW_POPUP_STATE::NONE);
  EXPECT_EQ(PopupManager::CheckForPopupsCount(), 2);
  EXPECT_EQ(PopupManager::GetNextPopupName(), "a");
  EXPECT_EQ(House::Up(), "");

  // Right behind the one of that name, or else before all.
  PopupManager::Instance->GetObject().DestroyNow();
  // The new manager begins with an empty queue and has not heard the loader's end, so what is
  // added below only waits.
  Object::Copy(Resources::LoadTemplate("PopupManager"));
  EXPECT_EQ(PopupManager::GetNextPopupName(), "");
  House::Do("add a");
  House::Do("add b");
  // The queue goes from a b to a c b. Nobody has the second name, so d goes to the very front: d a
  // c b.
  PopupManager::AddPopupAfterPopupName(House::Request("c"), "a");
  PopupManager::AddPopupAfterPopupName(House::Request("d"), "nobody");
  std::string queue;
  for (auto& popup : PopupManager::PopupQueue()) queue += popup->PopupName;
  EXPECT_EQ(queue, "dacb");
  EXPECT_EQ(House::Up(), "");
  house.game.Frame();
  // Asked for directly and not by state, so it comes up although the loading flag is still false.
  House::Do("system slow");
  GameState::OnLoaderEndedEvent();
  EXPECT_EQ(House::Up(), "slow");
  House::Do("end slow");
  EXPECT_EQ(House::Up(), "d") << "the queue starts, though something lay over it at the moment";
}

// The event must come once when nothing is left to show, and not while something still lies over
// the queue.
TEST(PopupManagerTest, TellsWhenTheMachineMayGoOn) {
  House house;
  auto listener = Object::Make("machine");
  PopupManager::OnPopupSlotsEnd.Add(listener.Get(), [] { story += "on "; });
  House::Do("check");
  EXPECT_EQ(std::exchange(story, {}), "on ");
  House::Do("show a");
  House::Do("open b");
  House::Do("end a");
  // The queue is empty after a, but the opened b still holds it, so the machine is told nothing
  // until b has ended.
  EXPECT_EQ(story, "");
  House::Do("end b");
  EXPECT_EQ(story, "on ");
}

TEST(PopupManagerTest, OpenPopupsHearOfThoseThatWantIt) {
  House house;
  House::Do("force a");
  House::Do("force b");
  PopupManager::ForceOpenPopup(House::Request("c")->WithNotification(PopupShowNotification::All));
  EXPECT_EQ(std::exchange(story, {}), "a<b<");
  // b is gone when c ends, and d came after c had started. The manager keeps the list it made at
  // c's start and skips those no longer up, so only a hears of the end.
  House::Do("end b");
  House::Do("force d");
  House::Do("end c");
  EXPECT_EQ(std::exchange(story, {}), "a> ");

  // The template names the Feature layer, so e is placed on that canvas and not under a. It is
  // still a that is told, because the notice goes by the request's parent; d hears nothing.
  PopupManager::showChildPopup(House::Request("e")
                                   ->WithParent(Ref<Object>(House::Find("a")->GetObject()))
                                   ->WithNotification(PopupShowNotification::Parent));
  House::Do("end e");
  EXPECT_EQ(std::exchange(story, {}), "a<a> ");
}

TEST(PopupManagerTest, TheEndIsToldOnceAndAFailingListenerHoldsNobody) {
  House house;
  int ended = 0, destroyed = 0;
  House::Do("add next");
  // The priority puts it before "next", which was queued earlier, so its end has someone to make
  // room for.
  auto request = House::Request("a")->WithPriority(SlotsPopupPriority::BigWin);
  // The second call replaces the first: were both kept, the count would be 101 and not 1.
  request->WithPopupDestroyed([&] { destroyed += 100; })->WithPopupDestroyed([&] { ++destroyed; });
  PopupManager::AddAndShowPopup(request);
  auto popup = request->script;
  // Behaves as badly as a listener can: it ends the pop-up again while the end is being told, and
  // then throws. Neither may lead to a second telling or keep "next" from coming up.
  popup->OnPopupEnd.Add([&](const std::string&, PopupBase& ending) {
    ++ended;
    ending.DestroyPopup();
    throw std::runtime_error("a feature's mistake");
  });
  popup->OnExit();
  EXPECT_EQ(House::Up(), "next");
  // A plain Ref to a pop-up that has ended reads as empty, so the object is reached through
  // GetEvenIfDying.
  EXPECT_TRUE(popup.GetEvenIfDying()->IsDestroyed());
  house.game.Frame();
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(destroyed, 1);

  // Whoever waits for the end of one that never came up hears of it, too.
  for (const char* path : {"", "no such template"})
    PopupManager::ForceOpenPopup(
        Popup::New()->WithName("b")->WithPrefabResourcePath(path)->WithPopupDestroyed([&] { ++destroyed; }));
  // The object is copied, but has no PopupBase: the third way out of setPopupScript, after the
  // empty path and the path without a template.
  PopupManager::ForceOpenPopup(
      Popup::New()->WithName("c")->WithPrefab(Object::Make("no pop-up"))->WithPopupDestroyed([&] { ++destroyed; }));
  // One from the pop-up that was shown, two from the paths and one from the object without a
  // script.
  EXPECT_EQ(destroyed, 4);
}

// Something is up, and the request waits behind it.
TEST(PopupManagerTest, OneThatNeverComesUpTellsItsEndToo) {
  using Manager = PopupManager;
  struct Way {
    const char* name;
    std::function<void(const PopupPtr&)> ask;
    std::function<void(const PopupPtr&)> drop;
  };
  // Each row pairs a way to ask with a way to be dropped that reaches the same queue.
  // RemoveFromQueues is chosen by its argument: a name drops those of that name, a request just
  // itself. The tapped row needs Passing, since making way drops only such requests.
  const Way ways[] = {
      {"by name", &Manager::AddAndShowPopup, [](auto& request) { Manager::RemoveFromQueues(request->PopupName); }},
      {"alone", &Manager::AddAndShowPopup, [](auto& request) { Manager::RemoveFromQueues(request); }},
      {"opened", &Manager::OpenPopup, [](auto& request) { Manager::RemoveFromQueues(request); }},
      {"all", &Manager::AddAndShowPopup, [](auto&) { Manager::removeAllPopupAndCloseCurrent(); }},
      {"a tap", [](auto& request) { Manager::AddAndShowPopup(Passing(request)); }, [](auto&) { MakeWayForTapped(); }},
      {"a machine's",
       [](auto& request) { Manager::AddAndShowPopup(request->WithPopupManagerType(PopupManagerType::Slots)); },
       [](auto&) { Manager::RemoveAllSlotsPopup(); }},
      {"a child", [](auto& request) { Manager::showChildPopup(request); }, [](auto&) { Manager::CloseChildPopups(); }}};
  for (auto& way : ways) {
    House house;
    // One pop-up stands in front of each queue: the child before children, the opened one before
    // opened ones, and the opened one also holds the main queue. So the request waits whichever
    // way it was asked for.
    House::Do("add first");
    Manager::showChildPopup(House::Request("child"));
    Manager::OpenPopup(House::Request("opened"));
    int ends = 0;
    auto request = House::Request("waiting")->WithPopupDestroyed([&] { ++ends; });
    way.ask(request);
    house.game.Frame();
    EXPECT_EQ(ends, 0) << way.name;
    EXPECT_FALSE(House::Find("waiting")) << way.name;
    way.drop(request);
    // Lets go of the test's own pointer, so the telling can't depend on the caller keeping the
    // request alive.
    request.reset();
    // Several frames, so that an end told late still counts and one told twice is noticed.
    for (int i = 0; i < 3; ++i) house.game.Frame();
    EXPECT_EQ(ends, 1) << way.name;
  }
}

TEST(PopupManagerTest, ClosesByItselfWhileTheMachineSpinsByItself) {
  House house;
  auto design = GameState::AppDesign = std::make_shared<objectLogic::AppDesign>();
  design->managerSettingsUnity = Shared<objectLogic::ManagerSettingsUnity>::New();
  auto timeouts = design->managerSettingsUnity->AutoSpinTimeouts = Shared<objectLogic::AutoSpinTimeouts>::New();
  timeouts->defaultTimeout = 10;
  // The key matches the class ToldPopup in spite of its capitals. The 0 for "BigWin" doesn't mean
  // at once: that pop-up gets the default of 10 seconds.
  timeouts->Keys = {{"TOLDpopup", 5}, {"BigWin", 0}};
  for (const char* name : {"own", "default", "other"}) House::Do(std::string("force ") + name);
  House::Find("own")->CheckForAutoClose();  // the machine stands still
  neighbours::isAutoSpinning.Plug([] { return true; });
  house.game.Run(6);
  // Six seconds are more than the 5 of "own", so the check made while the machine stood still has
  // started no clock.
  EXPECT_EQ(House::Up(), "own default other");
  House::Find("own")->CheckForAutoClose();
  House::Find("default")->CheckForAutoClose("BigWin");
  house.game.Run(4.9);
  EXPECT_EQ(House::Up(), "own default other");
  // From the second check on: at 4.9 seconds all three are up, at 5.1 "own" has gone, and at 10.1
  // "default" has too. "other" was never checked and stays.
  house.game.Run(0.2);
  EXPECT_EQ(House::Up(), "default other");
  house.game.Run(5);
  EXPECT_EQ(House::Up(), "other");
  GameState::AppDesign = nullptr;
}

// What comes by itself promises something, or only tells something, or asks the player to choose.
TEST(PopupManagerTest, WhatNobodyHasTappedForPaysAndGoesWhileTheMachineSpinsByItself) {
  struct Page {
    std::string buttons, pressed;
    bool isTappedFor = false, isGone = true;
  };
  // An empty "pressed" with isGone true means that the page closes without any of its buttons
  // being pressed, as with share or ok. The last two rows stay for different reasons: one offers
  // nothing to press, the other was asked for by the player.
  const std::vector<Page> Pages{
      {"CollectButton closeButton", "CollectButton"},  // and it goes once that is paid
      {"shareButton closeButton", ""},
      {"okButton", ""},
      {"buyButton", "", false, false},  // nobody buys by himself
      {"", "", false, false},           // it plays something
      {"CollectButton", "", true, false},
  };
  for (auto& [buttons, pressed, isTappedFor, isGone] : Pages) {
    House house;
    // Enough spins must have been counted before the machine spins by itself, or the page would be
    // held back and never come up.
    PlaySpins(SpinsBetweenPages);
    neighbours::isAutoSpinning.Plug([] { return true; });
    auto request = House::Request("page");
    PopupManager::AddAndShowPopup(request);
    SetAsker(request, isTappedFor ? Asker::Player : Asker::Game);
    std::string told;
    std::istringstream names(buttons);
    for (std::string name; names >> name;) {
      auto button = Object::Make(name, request->script->GetObject())->Add<Button>();
      button->OnPress.Add([&told, name] { told += name; });
    }
    house.game.Run(6.9);
    // Checks two things in one text: the page is still up and no button was pressed. The turn
    // comes at 7 seconds, between 6.9 here and 7.1 below.
    EXPECT_EQ(House::Up() + told, "page") << buttons;
    house.game.Run(0.2);
    EXPECT_EQ(told, pressed) << buttons;
    house.game.Run(10);
    EXPECT_EQ(House::Up(), isGone ? "" : "page") << buttons;
    // A second press would have added the name again, as in "CollectButtonCollectButton".
    EXPECT_EQ(told, pressed) << "more than once";
    neighbours::isAutoSpinning.Unplug();
  }
}

// What waits doesn't hold the machine up.
TEST(PopupManagerTest, AutoSpinHasOnePageInSoManySpins) {
  House house;
  auto close = [&](const std::string& name) {
    House::Find(name)->ClosePopup();
    house.game.Run(0.1);
  };
  // Fills the count, so that the first page may come at once. From there each ordinary page needs
  // a full count of its own.
  PlaySpins(SpinsBetweenPages);
  neighbours::isAutoSpinning.Plug([] { return true; });
  for (auto* name : {"first", "second", "third"}) PopupManager::AddAndShowPopup(House::Request(name));
  house.game.Run(0.1);
  // An urgent one needs no spins: it follows as soon as first is closed, ahead of second and
  // third, which were asked for earlier.
  PopupManager::AddAndShowPopup(Urgent(House::Request("urgent")));
  EXPECT_EQ(House::Up(), "first");
  close("first");
  EXPECT_EQ(House::Up(), "urgent");
  close("urgent");
  PlaySpins(SpinsBetweenPages - 1);
  EXPECT_EQ(House::Up(), "");
  // second and third are still to come, yet they don't count as waiting in the main queue, so the
  // machine doesn't stop for them. One more spin brings second.
  EXPECT_EQ(PopupManager::CheckForPopupsCount(), 0);
  PlaySpins(1);
  EXPECT_EQ(House::Up(), "second");
  house.game.Run(0.1);
  close("second");
  EXPECT_EQ(House::Up(), "");
  neighbours::isAutoSpinning.Unplug();
  // No further spins are needed: once the machine no longer spins by itself, the next check brings
  // what was held back.
  PopupManager::CheckForPopups();
  EXPECT_EQ(House::Up(), "third") << "the player has ended it";
}

// Else news that never end would hold back a prize, and a long evening would end with a heap of sales.
TEST(PopupManagerTest, WhatAutoSpinHoldsBackComesInTheOrderInWhichItWasAskedForAndHoldsOneSale) {
  House house;
  PlaySpins(SpinsBetweenPages);
  neighbours::isAutoSpinning.Plug([] { return true; });
  PopupManager::AddAndShowPopup(House::Request("first"));
  PopupManager::AddAndShowPopup(Passing(House::Request("old sale")));
  PopupManager::AddAndShowPopup(House::Request("prize"));
  // Its priority would put it before the prize in the main queue. Held back by the auto spin it
  // keeps its place behind it, and the newer sale takes the place of the old one.
  PopupManager::AddAndShowPopup(House::Request("news")->WithPriority(SlotsPopupPriority::NewGameUnlocked));
  PopupManager::AddAndShowPopup(Passing(House::Request("sale")));
  std::vector<std::string> met;
  for (int page = 0; page < 4; ++page) {
    house.game.Run(0.1);
    met.push_back(House::Up());
    // Needs exactly one pop-up up: with none, or with two names joined, Find would come back
    // empty.
    House::Find(met.back())->ClosePopup();
    house.game.Run(0.1);
    PlaySpins(SpinsBetweenPages);
  }
  EXPECT_THAT(met, testing::ElementsAre("first", "prize", "news", "sale"));
  // The old sale was really dropped and isn't merely waiting for a fifth turn.
  EXPECT_FALSE(PopupManager::AnyPopupsLeft());
  neighbours::isAutoSpinning.Unplug();
}

TEST(PopupManagerTest, WhatWasWonComesBeforeNewsAndAfterTheMachinesWins) {
  for (bool isAutoSpinning : {false, true}) {
    House house;
    PlaySpins(SpinsBetweenPages);
    neighbours::isAutoSpinning.Plug([=] { return isAutoSpinning; });
    // With the reels turning nothing comes up while the four are added, so the order below is that
    // of the queue and not of the asking. They are added almost in reverse for that reason.
    neighbours::isSpinOn.Plug([] { return true; });
    PopupManager::addPopup(House::Request("new machine")->WithPriority(SlotsPopupPriority::NewGameUnlocked));
    PopupManager::addPopup(House::Request("letter"));
    PopupManager::addPopup(Won(House::Request("prize")));
    auto freeSpins = House::Request("free spins")->WithPriority(SlotsPopupPriority::FreeSpins);
    SetAsker(freeSpins, Asker::Machine);
    PopupManager::addPopup(freeSpins);
    neighbours::isSpinOn.Unplug();
    for (auto* name : {"free spins", "prize", "new machine", "letter"}) {
      PopupManager::CheckForPopups();
      house.game.Run(0.1);
      ASSERT_EQ(House::Up(), name);
      House::Find(name)->ClosePopup();
      // Gives the auto spin its full count before each next page. Without auto spin the order is
      // the same.
      PlaySpins(SpinsBetweenPages);
    }
    neighbours::isAutoSpinning.Unplug();
  }
}

TEST(PopupManagerTest, LeavesOnceItsOutroHasPlayed) {
  House house;
  House::Do("force a");
  auto popup = House::Find("a");
  auto animator = popup->GetObject().Add<Animator>();
  popup->DestroyAfterOutro(animator, "Popup_FromTop_Outro");
  house.game.Run(animator->ClipLength("Popup_FromTop_Outro") - 0.05);
  // A second call must not start the outro again. With a length of L the pop-up has to be gone at
  // L + 0.05; begun anew, it would stay until nearly 2 L.
  popup->DestroyAfterOutro(animator, "Popup_FromTop_Outro");  // an impatient player
  EXPECT_EQ(House::Up(), "a");
  house.game.Run(0.1);
  EXPECT_EQ(House::Up(), "");
}

TEST(PopupManagerTest, APopupIsStillThereWhileItsEndIsTold) {
  House house;
  House::Do("show a");
  auto popup = House::Find("a");
  popup->OnPopupEnd.Add(popup.Get(), [](const std::string&, PopupBase&) { story += "its own "; });
  // Looks at the pop-up through its Ref at the moment the request's end is told. The expected text
  // also fixes the order: first the listeners of the pop-up itself, then the request's own.
  popup->PopupData->OnDestroyedAction.AddListener([popup] { story += popup ? "there" : "absent"; });
  House::Do("end a");
  EXPECT_EQ(story, "its own there");
  EXPECT_FALSE(popup);
}

TEST(PopupManagerTest, EachLayerHasItsCanvas) {
  House house;
  auto canvasOf = [](const PopupPtr& request) {
    // Forced ones neither wait nor hold anything, so each is live when the call returns and its
    // script can be read at once.
    PopupManager::ForceOpenPopup(request);
    auto parent = request->script->GetObject().Parent();
    return parent ? parent->name : "";
  };
  auto home = Object::Make("home");
  auto homeless = House::Request("c", "")->WithParent(home);
  EXPECT_EQ(canvasOf(House::Request("a")), "Feature");
  // The request's own type wins over the Feature layer in the template.
  EXPECT_EQ(canvasOf(House::Request("b")->WithPopupType(PopupType::System)), "System");
  EXPECT_EQ(canvasOf(homeless), "home");
  EXPECT_EQ(PopupManager::GetCanvasChildCountByCanvasType(PopupType::Feature), 1);
  // The copies share the template's name, so the search gives the first one that was made, which
  // is a.
  EXPECT_EQ(PopupManager::GetSpawnedObj("Told"), Ref<Object>(House::Find("a")->GetObject()));

  auto veil = House::Find("a")->GetBlackBG();
  // First among the children, so that it is drawn behind what the pop-up itself shows.
  EXPECT_EQ(veil->Index(), 0);
  auto bright = House::Request("d", "DisplayBlackBg=\"false\"");
  EXPECT_EQ(canvasOf(bright), "PopupCanvas");
  EXPECT_FALSE(bright->script->GetBlackBG());

  // A reset leaves the system layer and an open coin store alone, moving to the lobby clears the machine's own.
  canvasOf(House::Request("won")->WithPopupType(PopupType::GamePopups));
  // Recognised by its name alone: in small letters it contains "coinstore", which ClearsItself
  // spares when a canvas is emptied.
  auto store = Object::Make("NewCoinStore(Clone)", PopupManager::GetCanvas(PopupType::Feature));
  ShownScene::MovedScene("slotGame_1128");
  EXPECT_TRUE(House::Find("won"));
  ShownScene::MovedScene("lobby");
  EXPECT_FALSE(House::Find("won"));
  PopupManager::removeAllPopupAndCloseCurrent();
  house.game.Frame();
  // b is on the system layer, and c hangs under "home", which is no canvas of the manager. a and d
  // were on cleared layers.
  EXPECT_EQ(House::Up(), "b c");
  EXPECT_TRUE(store);
}

TEST(PopupManagerTest, AChildThatAnotherWaitsForComesToTheFront) {
  House house;
  for (auto step : {"child a", "show b", "child c"}) House::Do(step);
  // Both are on the Feature canvas, where a higher index is drawn later and so on top. b came up
  // over a, but c can't come before a is closed, so a has to be within the player's reach again.
  EXPECT_GT(House::Find("a")->GetObject().Index(), House::Find("b")->GetObject().Index());
}

TEST(PopupManagerTest, WhatWaitsToBeOpenedEndsWithItsLogin) {
  House house;
  for (auto step : {"open a", "open b", "child c", "child d"}) House::Do(step);
  EmptyPopupsManager::Instance->CreateEmptyPopup("sequence");
  // From here until the reset nothing comes up, whoever asks. e, f and g aren't kept for later
  // either: after the reset only h is there.
  VoraEventSystem::Instance().AboutToRelogin.Invoke();
  PopupManager::removeAllPopupAndCloseCurrent();
  house.game.Frame();
  for (auto step : {"open e", "show f", "child g"}) House::Do(step);
  house.game.Frame();
  EXPECT_EQ(House::Up(), "");
  for (auto step : {"reset", "open h"}) House::Do(step);
  EXPECT_EQ(House::Up(), "h");
  // A second placeholder of the same name is refused while the first exists, so the count of 1
  // shows that the old "sequence" went with its login.
  EmptyPopupsManager::Instance->CreateEmptyPopup("sequence");
  EXPECT_EQ(PopupManager::CheckForPopupCountByName("EMPTY_POPUP"), 1) << "that of the next login";
}

TEST(PopupManagerTest, OneThatHasComeOverTheQueueIsLeftToo) {
  House house;
  EXPECT_FALSE(PopupManager::AnyPopupsLeft());
  House::Do("open a");
  EXPECT_TRUE(PopupManager::AnyPopupsLeft());
}

TEST(PopupManagerTest, CountsAndRemovesByNameAndPackage) {
  House house;
  const auto Stamps = static_cast<AssetBundleControllerType>(1);
  House::Do("show a");
  House::Do("add a");
  PopupManager::addPopup(House::Request("sale")->WithData(7)->WithBundleType(Stamps));
  House::Do("open b");
  House::Do("open a");
  // The two that wait are the one in the main queue and the one to be opened after b. The count by
  // name adds the one that is up, which gives 3.
  EXPECT_EQ(PopupManager::CheckForPopupInQueueCountByName("a"), 2);
  EXPECT_EQ(PopupManager::CheckForPopupCountByName("a"), 3);
  EXPECT_EQ(PopupManager::CheckForPopupCountByAssetBundleType(Stamps), 1);
  EXPECT_EQ(PopupManager::CheckForExitingPopupsCount(), 2);
  EXPECT_TRUE(PopupManager::IsPopupDisplaying("b"));

  // Takes a request for a sale if its data is a number. The sale has 7, while the a's carry a text
  // and stay.
  neighbours::isCoinsMultipleSale.Plug([](const AnyData& data) { return data.As<int>() != nullptr; });
  PopupManager::RemoveSalePopups();
  EXPECT_EQ(PopupManager::CheckForPopupCountByName("sale"), 0);
  PopupManager::RemoveFromQueues("a");
  // Both waiting ones are gone; the one that is up is not touched by the removal from the queues.
  EXPECT_EQ(PopupManager::CheckForPopupCountByName("a"), 1);
  // An empty entry must be passed over: comparing its name would go through a null pointer, and it
  // doesn't count as waiting.
  PopupManager::PopupQueue().push_back(nullptr);
  EXPECT_EQ(PopupManager::CheckForPopupCountByName("nobody"), 0);
  EXPECT_EQ(PopupManager::CheckForPopupsCount(), 0);
}

TEST(PopupManagerTest, EnvelopesAreKeptForThePlayer) {
  House house;
  auto user = GameState::user = std::make_shared<objectLogic::User>();
  auto envelope = std::make_shared<objectLogic::StampsEnvelope>();
  envelope->uniqId = "e1";
  PopupManager::addPopup(House::Request("OPEN_STAMPS_ENVELOPE")->WithData(envelope));
  PopupManager::addPopup(House::Request("OPEN_STAMPS_ENVELOPE")->WithData("no envelope"));
  PopupManager::removeAllPopupAndCloseCurrent();
  // Two requests had the envelope name, but only the one whose data is an envelope can be kept;
  // the text is left out.
  ASSERT_EQ(user->pedingEnvelope.size(), 1u);
  PopupManager::addPopup(House::Request("OPEN_STAMPS_ENVELOPE")->WithData(envelope));
  PopupManager::RemoveFromQueues("OPEN_STAMPS_ENVELOPE");
  // Removal by name works the other way round: it also takes the envelope off the user's list,
  // where the clearing above had put it.
  EXPECT_TRUE(user->pedingEnvelope.empty());
  GameState::user = nullptr;
}

TEST(PopupManagerTest, APlaceholderHoldsTheQueueUntilItIsClosed) {
  House house;
  auto placeholders = EmptyPopupsManager::Instance;
  placeholders->CreateEmptyPopup("level up");
  placeholders->CreateEmptyPopup("level up");  // refused
  placeholders->CreateEmptyPopup("");
  placeholders->CreateEmptyPopup("waits");
  House::Do("show a");
  // The placeholder is what is up now. It doesn't show here, since Up looks for ToldPopup only,
  // but a is waiting behind it.
  EXPECT_EQ(House::Up(), "");
  placeholders->DestroyEmptyPopup("never heard of");
  placeholders->DestroyEmptyPopup("waits");  // it won't come up any more
  placeholders->DestroyEmptyPopup("level up");
  EXPECT_EQ(House::Up(), "a");
  EXPECT_EQ(PopupManager::CheckForPopupCountByName("EMPTY_POPUP"), 0);

  // The next sequence begins the moment the last one ends.
  placeholders->CreateEmptyPopup("level up");
  // b waits before the new placeholder is made, and still the placeholder has to come first,
  // because it is made while an end is just being told.
  House::Do("add b");
  PopupManager::Instance->OnPopupDestroyed.Add(&house, [&] {
    PopupManager::Instance->OnPopupDestroyed.RemoveAllOf(&house);
    placeholders->CreateEmptyPopup("level up");
  });
  placeholders->DestroyEmptyPopup("level up");
  House::Do("end a");
  EXPECT_EQ(House::Up(), "");
  placeholders->DestroyEmptyPopup("level up");
  EXPECT_EQ(House::Up(), "b");
}

TEST(PopupManagerTest, WhatWasSeenStaysSeenThoughTheProgramIsKilled) {
  House house;
  House::Do("show welcome");
  Preferences::SetInt("wasWelcomed", 1);
  House::Do("end welcome");
  // The game is still running here, so the value must already be in the file and can't be left for
  // an orderly shutdown.
  EXPECT_NE(Files::Read(Files::DataFolder() + "preferences.json").find("wasWelcomed"), std::string::npos);
}

}  // namespace
