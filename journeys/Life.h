// A journey from one start of the program until the phone ends it. The phone, the player and the time outlast it.
//
//   PlayLife<Life>([&] { return std::make_unique<Life>(folder); }, [](Life& life) { life.Play(); });
#pragma once

#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "engine/platform/OutsideServices.h"
#include "journeys/Journey.h"

void WriteDownReached();  // the templates that this process has met: see Reach.cpp

template <class AnyJourney>
class LifeOf : public AnyJourney {
 public:
  explicit LifeOf(std::string folder) : _folder(std::move(folder)) {
    std::filesystem::remove_all(engine::Files::DataFolder());
    engine::Files::SetDataFolder(_folder + "phone/");
    SetDeskPermission(engine::Permission::Allowed);
    if (auto time = engine::Files::Read(_folder + "time"); !time.empty())
      this->game.Time().SetUtc(engine::UtcTime(std::chrono::seconds(std::stoll(time))));
    this->server.GetPlayer() = desk::Player(_folder + "player");
  }

  // As phones do it: nothing is told, and what was not written yet is lost.
  [[noreturn]] void End() {
    auto now = std::chrono::floor<std::chrono::seconds>(engine::Clock::Utc()).time_since_epoch().count();
    engine::Files::WriteSafely(_folder + "time", std::to_string(now));
    WriteDownReached();
    std::fflush(nullptr);
    _exit(CountFailures() > _failuresBefore);
  }

 protected:
  const std::string _folder;

 private:
  void TestBody() override {}
  static int CountFailures() {
    return testing::UnitTest::GetInstance()->current_test_info()->result()->total_part_count();
  }

  const int _failuresBefore = CountFailures();  // of lives before this one
};
using Life = LifeOf<Journey>;

// In a process of its own, since a game starts once in each.
template <class OneLife>
void PlayLife(const std::function<std::unique_ptr<OneLife>()>& begin, const std::function<void(OneLife&)>& play) {
  std::fflush(nullptr);
  pid_t child = fork();
  if (child == 0) {
    auto life = begin();
    try {
      play(*life);
    } catch (const std::exception& error) {
      ADD_FAILURE() << error.what();
    }
    life->End();
  }
  int end = 0;
  waitpid(child, &end, 0);
  EXPECT_EQ(end, 0);
}

// One after another, on the same phone.
template <class OneLife>
void PlayLives(std::initializer_list<void (OneLife::*)()> lives) {
  const std::string folder = (std::filesystem::temp_directory_path() / fmt::format("lives_{}/", getpid())).string();
  std::filesystem::create_directories(folder + "phone");
  for (auto play : lives) PlayLife<OneLife>([&] { return std::make_unique<OneLife>(folder); }, std::mem_fn(play));
  std::filesystem::remove_all(folder);
}
