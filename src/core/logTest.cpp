/*
 * Tests the logger from outside: records go in through log or the engine's Console, and the texts
 * that reach the upload and the console are compared. Single neighbours are plugged or unplugged
 * to change one condition at a time.
 */
#include "core/log.h"

#include <unistd.h>

#include "core/CoreTest.h"
#include "core/RunState.h"
#include "core/StartState.h"
#include "core/configurationManager.h"

using testing::ElementsAre;
using testing::IsEmpty;

class LogTest : public CoreTest {
 protected:
  // The number makes each text different, so a second call repeats the same texts from 0 on.
  static void LogErrors(int count) {
    for (int i = 0; i < count; ++i) log::Error("Lobby: error {0}", i);
  }
};

TEST_F(LogTest, UploadsEachErrorOnceAndTenInAMinute) {
  LogErrors(11);
  EXPECT_EQ(uploaded.size(), 10u);
  EXPECT_EQ(uploaded.front(), "Error Message: Lobby: error 0");
  game.Run(61);
  // Errors 0 to 9 are known and don't count again; error 10, refused before, is the eleventh
  // upload.
  LogErrors(11);
  ASSERT_EQ(uploaded.size(), 11u);
  EXPECT_EQ(uploaded.back(), "Error Message: Lobby: error 10");
}

TEST_F(LogTest, UploadsOnlyErrorsThatMayBe) {
  // Assert and Exception are not printed, so "quiet" is written twice, not four times.
  for (auto level : {LogLevel::Warning, LogLevel::Log, LogLevel::Assert, LogLevel::Exception})
    log::logMsg(level, "quiet");
  log::logMsg(LogLevel::Error, "kept here", false);
  neighbours::ignoredErrors.Plug([] { return std::vector<std::string>{"harmless"}; });
  // Matches "harmless" without letter case, and so is missing from the console, too.
  log::Error("Harmless");
  EXPECT_THAT(uploaded, IsEmpty());
  EXPECT_THAT(written, ElementsAre("quiet", "quiet", "kept here"));

  log::logMsg(LogLevel::Error, std::runtime_error("torn"), "while dealing");
  EXPECT_THAT(uploaded, ElementsAre("Error Message : torn\nCustom Message: while dealing"));
}

TEST_F(LogTest, TheConsoleIsForDevelopersAndTestEnvironments) {
  neighbours::isDeveloper.Unplug();
  log::Warning("in production");
  StartState::ChangeEnvironment(Environment::Stage);
  log::Warning("on the stage");
  EXPECT_THAT(written, ElementsAre("on the stage"));
}

TEST_F(LogTest, TheEnginesErrorsAreUploadedToo) {
  // Without a record first, the hook would not be there to hear the engine.
  log::logMsg(LogLevel::Log, "the first record sets it up");
  Console::Error("no texture");
  Console::Write(LogLevel::Exception, "secret");
  neighbours::mayUploadExceptions.Plug([] { return true; });
  Console::Write(LogLevel::Exception, "crash", "main.cpp:1");
  EXPECT_THAT(uploaded, ElementsAre("Error Message: no texture",
                                    "Error Message: crash\nCustom Message: \nStack Trace main.cpp:1"));
}

TEST_F(LogTest, RepeatsWhatTheConsoleDidNotTake) {
  Console::SetPrinting(true);
  int kept = dup(STDERR_FILENO);
  // With the error stream closed the write fails, and the line is kept.
  close(STDERR_FILENO);
  log::Warning("lost");
  dup2(kept, STDERR_FILENO);
  close(kept);
  written.clear();
  testing::internal::CaptureStderr();
  // Any line of the engine makes LogCallback repeat the kept ones.
  Console::Log("the next line of the engine");
  EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::HasSubstr("[warning] lost\n"));
}

TEST_F(LogTest, FollowsTheConfigurationAsSoonAsItIsThere) {
  log::logMsg(LogLevel::Log, "the start begins");
  configurationManager::AssignConfigWithData({{"AppID", "1"},
                                              {"socketTimeOut", "15"},
                                              {"resetErrorsEmitCounter", "60"},
                                              {"maxErrorEmitAllowd", "many"},
                                              {"debugMode", "True"}});
  // "many" can't be read as a number, so the limit is 0 and not even the first error goes up.
  LogErrors(1);
  EXPECT_THAT(uploaded, IsEmpty());

  std::vector<std::string> lines;
  neighbours::uploadDebugLine.Plug([&](auto& event, auto& text) { lines.push_back(event + " " + text); });
  // Dropped, not kept for the time after the connection.
  log::logDebug("too early");
  RunState::IsConnectToVoraServer = true;
  log::logDebug("spin");
  EXPECT_THAT(lines, ElementsAre("log_unity_debug spin"));
}
