// The order, the retries and the reports of downloads, under the test clock.
#include "shell/packages/HttpPartitionDownloadManager.h"

#include "shell/packages/PackagesRoomTest.h"

using testing::ElementsAre;

namespace {

// Collects the starts, ends and failures of all requests in one story, in the order in which they
// come, so that a test can compare the whole course at once. Progress is only counted.
class Downloads : public PackagesRoomTest {
 protected:
  Downloads() {
    server.AnswerInProcess();
    Publish("ANY", "Album");
  }
  // Each takes a second: half of it to ask for the size.
  DownloadRequestPtr Add(const std::string& name, bool isForced = false) {
    Publish(name, "Album");
    server.Misbehave("packages/" + name, desk::Fault::Delay(0.5).Times(2));
    auto request = std::make_shared<DownloadRequest>();
    request->FileName = name;
    request->Uri = server.Address() + "packages/" + name;
    request->TargetLocation = Files::DataFolder() + "Assets/" + name;
    request->ForceUpdate = isForced;
    request->OnStartedDownload.Add([this](const std::string& started) { story.push_back(started + " starts"); });
    request->OnComplete.Add([this, name] { story.push_back(name); });
    request->OnFail.Add([this](const DownloadRequestPtr& failed) { story.push_back(failed->FileName + " fails"); });
    request->OnProgress.Add([this](float) { ++reports; });
    downloads->AddDownloadRequest(request);
    return request;
  }
  std::vector<std::string> story;
  int reports = 0;
};

// Bumping puts a behind b and c, so it goes next. Bumping two changes nothing, as it is already
// running.
TEST_F(Downloads, GoTwoAtATimeTheLatestFirst) {
  Add("one");
  auto two = Add("two");
  auto a = Add("a");
  Add("b");
  Add("c");
  downloads->BumpRequest(a);
  downloads->BumpRequest(two);
  Add("forced", true);
  // Late enough for the answers about size after 0.5 seconds, too early for the first end after 1.
  game.Run(0.7);
  EXPECT_THAT(story, ElementsAre("one starts", "two starts", "forced starts"));
  story.clear();
  game.Run(5);
  // When one ends, two and forced still fill both places, so a has to wait for the end of two. The
  // start of b is told only after its size is known, and c ends before that.
  EXPECT_THAT(story, ElementsAre("one", "two", "forced", "a starts", "c starts", "a", "c", "b starts", "b"));
  EXPECT_GT(reports, 0);

  // What is there is not transferred again, unless that is wanted.
  story.clear();
  Add("one");
  Add("two", true);
  game.Run(3);
  EXPECT_THAT(story, ElementsAre("one", "two starts", "two"));
}

// The question for the size gives up after 5 seconds, which leaves two for the transfer.
TEST_F(Downloads, DoNotWaitForASizeThatNeverComes) {
  server.Misbehave("packages/quiet", desk::Fault::Silence().Times(1));
  Add("quiet");
  game.Run(7);
  EXPECT_THAT(story, ElementsAre("quiet starts", "quiet"));
}

TEST_F(Downloads, AreTriedAgainForAsLongAsTheGameRuns) {
  server.SetOnline(false);
  auto lost = Add("lost");
  game.Run(0.5);
  EXPECT_THAT(story, ElementsAre("lost starts", "lost fails"));
  game.Run(0.7);
  EXPECT_EQ(story.size(), 4u) << "a second later";
  game.Run(60 * 10, 0.25);
  int attempts = static_cast<int>(story.size()) / 2;
  // Each attempt tells a start and a failure, hence the half. 600 seconds hold 120 tries, and two
  // came before.
  EXPECT_NEAR(attempts, 122, 2) << "then every five seconds";
  downloads->BumpRequest(lost);
  game.Run(0.5);
  EXPECT_EQ(static_cast<int>(story.size()) / 2, attempts + 1) << "at once for who asks again";

  server.SetOnline(true);
  game.Run(10);
  EXPECT_EQ(story.back(), "lost");
  size_t events = story.size();
  server.SetOnline(false);
  auto cancelled = Add("cancelled");
  game.Run(2);
  downloads->CancelDownload(cancelled);
  size_t before = story.size();
  EXPECT_GT(before, events);
  // Long enough for several retries, had the request stayed in the list.
  game.Run(20);
  EXPECT_EQ(story.size(), before);
}

// The retry job alone takes one request every five seconds and would bring back about two in this
// time. The first success has to release the rest.
TEST_F(Downloads, AllGoOnOnceTheLineIsBack) {
  server.SetOnline(false);
  for (const char* name : {"cabin", "deck", "mast", "sail"}) Add(name);
  game.Run(12);
  server.SetOnline(true);
  game.Run(10);
  EXPECT_THAT(story, testing::IsSupersetOf({"cabin", "deck", "mast", "sail"}));
}

TEST_F(Downloads, WhatTheServerDoesNotHaveWaitsInTheEndUntilSomebodyAsks) {
  for (auto& fault : {desk::Fault::Refusal(404), desk::Fault::Broken()}) {
    story.clear();
    // A file left by the first round would have the right size, and nothing would be transferred.
    std::filesystem::remove(Files::DataFolder() + "Assets/gone");
    auto gone = Add("gone");
    server.Behave();
    server.Misbehave("packages/gone", fault);
    game.Run(60 * 10, 0.25);
    EXPECT_EQ(std::ranges::count(story, "gone fails"), 50);
    server.Behave();
    // Asking goes past the limit of 50, which holds only for the retry job.
    downloads->BumpRequest(gone);
    game.Run(1);
    EXPECT_EQ(story.back(), "gone");
  }
}

}  // namespace
