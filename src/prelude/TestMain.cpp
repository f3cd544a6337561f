// The main of every test program. A game leaves much behind that would mislead the next one, so each of several tests
// has a process of its own, as under ctest. One that is named alone stays in this process, for a debugger:
//
//   build/bin/core_tests --gtest_filter=LoggerTest.WritesToTheConsole
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <mutex>
#include <thread>

#include <gtest/gtest.h>

namespace {

struct Outcome {
  std::string output;
  int status = 0;
};

Outcome RunAlone(std::vector<std::string> arguments, const std::string& test) {
  arguments.push_back("--gtest_filter=" + test);
  std::vector<char*> values;
  for (auto& argument : arguments) values.push_back(argument.data());
  values.push_back(nullptr);

  int ends[2];
  if (pipe2(ends, O_CLOEXEC) != 0) return {"No pipe is left\n", 1};
  pid_t process = fork();
  if (process == 0) {
    dup2(ends[1], STDOUT_FILENO);
    dup2(ends[1], STDERR_FILENO);
    execv("/proc/self/exe", values.data());
    _exit(127);
  }
  close(ends[1]);
  Outcome outcome;
  char some[4096];
  for (ssize_t count; (count = read(ends[0], some, sizeof some)) > 0;) outcome.output.append(some, count);
  close(ends[0]);
  if (process < 0 || waitpid(process, &outcome.status, 0) < 0) outcome.status = 1;
  return outcome;
}

class EachInItsOwnProcess : public testing::EmptyTestEventListener {
 public:
  EachInItsOwnProcess(int count, char** values) : _arguments(values, values + count) {}

 private:
  void OnTestProgramStart(const testing::UnitTest& program) override {
    if (program.test_to_run_count() < 2) return;
    for (int i = 0; i < program.total_test_suite_count(); ++i) {
      auto& suite = *program.GetTestSuite(i);
      for (int j = 0; j < suite.total_test_count(); ++j)
        if (auto& test = *suite.GetTestInfo(j); test.should_run())
          _tests.push_back(std::string(suite.name()) + "." + test.name());
    }
    std::vector<std::thread> workers(std::max(std::thread::hardware_concurrency(), 1u));
    for (auto& worker : workers) worker = std::thread([this] { Work(); });
    for (auto& worker : workers) worker.join();

    printf("[==========] %zu tests ran.\n[  PASSED  ] %zu tests.\n", _tests.size(), _tests.size() - _failed.size());
    for (auto& name : _failed) printf("[  FAILED  ] %s\n", name.c_str());
    fflush(stdout);
    std::exit(_failed.empty() ? 0 : 1);
  }

  void Work() {
    std::unique_lock lock(_mutex);
    while (_next < _tests.size()) {
      auto& name = _tests[_next++];
      lock.unlock();
      auto [output, status] = RunAlone(_arguments, name);
      lock.lock();
      // Of what the other process says, only the test itself counts here.
      auto begin = std::min(output.find("[ RUN "), output.size());
      output.resize(std::min(output.find("\n[---", begin), output.size()));
      printf("%s\n", output.c_str() + begin);
      if (status != 0) _failed.push_back(name);
      if (WIFSIGNALED(status)) printf("[  FAILED  ] %s (%s)\n", name.c_str(), strsignal(WTERMSIG(status)));
      fflush(stdout);
    }
  }

  std::vector<std::string> _arguments;
  std::vector<std::string> _tests, _failed;
  std::size_t _next = 0;
  std::mutex _mutex;
};

}  // namespace

int main(int count, char** values) {
  auto* listener = new EachInItsOwnProcess(count, values);  // before the flags are taken out
  testing::InitGoogleMock(&count, values);
  testing::UnitTest::GetInstance()->listeners().Append(listener);
  return RUN_ALL_TESTS();
}
