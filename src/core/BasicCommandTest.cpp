/*
 * Tests commands, services and scene singletons with small samples of each. The commands write
 * down what happens to them, as a count, a job or a text of steps, and the tests move the game's
 * time by hand to see when it happens. Complaints are read from uploaded, where the log's errors
 * arrive.
 */
#include "core/BasicCommand.h"

#include "core/CoreTest.h"
#include "core/VoraMonoton.h"
#include "core/VoraSingleton.h"
#include "core/log.h"

using testing::ElementsAre;
using testing::EndsWith;
using testing::StartsWith;

namespace {

struct CollectCommand : BasicCommand<int> {
  int prize = 0, runs = 0;
  CollectCommand& WithPrize(int amount) {
    prize = amount;
    return *this;
  }
  int InternalExecute() override {
    if (++runs; prize < 0) throw std::runtime_error("no prize");
    // Gives 0 and a complaint, and leaves the outer run to return its prize.
    Execute();  // refused, since it runs already
    return prize;
  }
};

struct FailingCommand : BasicCommand<> {
  void InternalExecute() override { throw std::runtime_error("no luck"); }
};

struct LoadCommand : JobCommand {
  bool isLoaded = false;
  Job InternalExecute() override {
    if (isLoaded)
      _job.Complete();
    else
      After(2, nullptr, {this, [this] { _job.Complete(); }});
    return _job;
  }
};

struct PatientCommand : BasicCommand<> {
  explicit PatientCommand(std::string& steps) : steps(steps) {}
  ~PatientCommand() override { steps += "gone"; }
  void InternalExecute() override { After(1, nullptr, {this, &PatientCommand::Loaded}); }
  void Loaded() { Show(); }
  Routine Show() {
    steps += "loaded ";
    co_await Seconds(1);
    steps += "shown ";
  }
  // The destructor still writes here, so the text must outlive the command.
  std::string& steps;
};
// FailingCommand leaves MakeCommandsWithNew without a body, so it is abstract until New derives
// from it.
static_assert(!std::is_constructible_v<FailingCommand>, "it would be gone before its callbacks");

class Service : public VoraSingleton<Service>, public IResetable {
 public:
  int state = 1;
  void ResetAppLogic() override { state = 0; }
};
class PlainService : public VoraSingleton<PlainService> {};

struct Lobby : VoraMonoton<Lobby> {};

}  // namespace

class BasicCommandTest : public CoreTest {};

TEST_F(BasicCommandTest, RunsOnceAndNeverThrows) {
  auto good = New<CollectCommand>();
  EXPECT_EQ(good->WithPrize(7).Execute(), 7);
  EXPECT_EQ(good->Execute(), 0);
  EXPECT_EQ(good->runs, 1);
  EXPECT_THAT(ClassName(*good), EndsWith(".CollectCommand"));
  // Two runs were refused, one from within and one just above, but one entry is expected for the
  // same text.
  EXPECT_THAT(uploaded, ElementsAre(EndsWith("CollectCommand, was already executed")));

  uploaded.clear();
  EXPECT_EQ(New<CollectCommand>()->WithPrize(-1).Execute(), 0);
  New<FailingCommand>()->Execute();
  // Only a command without a result has the exception's type in its complaint.
  EXPECT_THAT(uploaded,
              ElementsAre(EndsWith("CollectCommand no prize"), EndsWith("FailingCommand std.runtime_error: no luck")));
  EXPECT_THAT(uploaded, testing::Each(StartsWith("Error Message: Error in Executing Command ")));
}

TEST_F(BasicCommandTest, JobCommandsEndAtOnceOrLater) {
  auto now = New<LoadCommand>();
  now->isLoaded = true;
  EXPECT_TRUE(now->Execute().IsDone());
  bool isDone = false;
  // The command's pointer is gone after this line; its own timer holds it.
  New<LoadCommand>()->Execute().OnComplete([&] { isDone = true; });
  game.Run(1.9);
  EXPECT_FALSE(isDone);
  game.Run(0.2);
  EXPECT_TRUE(isDone);
}

TEST_F(BasicCommandTest, LivesJustAsLongAsItsWorkWaits) {
  std::string steps;
  auto command = New<PatientCommand>(steps);
  EXPECT_THAT(ClassName(*command), EndsWith(".PatientCommand"));
  // Empties the variable, so after this line only the waiting work holds the command. It loads at
  // 1 second and shows at 2; then the routine ends and the destructor adds "gone".
  std::exchange(command, nullptr)->Execute();
  game.Run(1.5);
  EXPECT_EQ(steps, "loaded ");
  game.Run(1);
  EXPECT_EQ(steps, "loaded shown gone");
}

TEST_F(BasicCommandTest, ServicesExistOnceAndListWhatCanBeReset) {
  EXPECT_TRUE(VoraSingletonSystem::Resetables.empty());
  PlainService::Instance();
  EXPECT_EQ(&Service::Instance(), &Service::Instance());
  // PlainService can't be reset and isn't listed; Service is listed once, though asked for twice.
  ASSERT_EQ(VoraSingletonSystem::Resetables.size(), 1u);
  VoraSingletonSystem::Resetables[0]->ResetAppLogic();
  EXPECT_EQ(Service::Instance().state, 0);
}

TEST_F(BasicCommandTest, TheFirstSceneSingletonStays) {
  auto first = Object::Make("first"), second = Object::Make("second");
  auto lobby = first->Add<Lobby>();
  second->Add<Lobby>();
  // Adding a second Lobby destroys the object it was added to, at once.
  EXPECT_FALSE(second);
  game.Frame();
  EXPECT_EQ(Lobby::Instance, lobby);
  first->DestroyNow();
  // The place is free again, so the next Lobby can take it.
  EXPECT_FALSE(Lobby::Instance);
  auto next = Object::Make("next")->Add<Lobby>();
  EXPECT_EQ(Lobby::Instance, next);
}
