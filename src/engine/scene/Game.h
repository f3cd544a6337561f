// The running application: its window, its frame, its end.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/basics/Clock.h"
#include "engine/basics/Geometry.h"
#include "engine/scene/Object.h"

namespace engine {

struct GameOptions {
  std::string title = "Vora Casino";
  Vec2 windowSize{1280, 720};
  bool hasWindow = true;      // off: drawn without a display
  bool draws = true;          // off: nothing is drawn at all, as most tests like it
  std::string contentFolder;  // none: found beside the program or in the project
  std::string dataFolder;     // none: the player's own

  static GameOptions Undrawn() { return {.hasWindow = false, .draws = false}; }
};

class Game {
 public:
  static bool Start(const GameOptions& options);  // false, and the log tells why, when there is no display
  static void RunFrame();                         // one frame, in the order that ARCHITECTURE.md shows
  static void Run();                              // until the window closes or Quit is called
  static void Quit();
  static void Stop();              // ends everything that Start began
  static void Pause(bool paused);  // in the background: nothing ticks, and the time away counts as no game time
  static bool IsPaused();
};

// For tests: the game without a window, under a clock that moves only with its frames. Its preferences are its own.
class TestGame {
 public:
  explicit TestGame(GameOptions options = GameOptions::Undrawn());
  ~TestGame();
  TestGame(const TestGame&) = delete;
  TestGame& operator=(const TestGame&) = delete;

  void Run(double seconds, double frame = 1 / 60.0);  // frames until so much time has passed
  void Frame(double seconds = 1 / 60.0);
  bool RunUntil(const std::function<bool()>& condition, double atMost = 60);

  // What a player does, by the names of things, or by paths as "RateUs/_laterButton". Throws when it is not there,
  // hidden, covered or off, and says which.
  void Tap(std::string_view name);
  void TapAt(Vec2 screen);
  void Drag(Vec2 fromScreen, Vec2 toScreen, double seconds = 0.2);
  void Type(std::string_view text);
  std::string Read(std::string_view name);    // the text that is shown there, without tags
  bool Shows(std::string_view name);          // there, shown, and not faded out
  bool SavePicture(const std::string& path);  // needs a game that draws
  Vec2 ScreenPlaceOf(const Object& object) const;
  TestTime& Time() { return *_time; }

 private:
  std::shared_ptr<TestTime> _time;
  std::string _ownFolder;
};

}  // namespace engine
