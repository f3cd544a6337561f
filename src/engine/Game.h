// The running application: its window, its frame, its end.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/Clock.h"
#include "engine/Geometry.h"

namespace engine {

struct GameOptions {
  std::string title = "Vora Casino";
  Vec2 windowSize{1280, 720};
  bool hasWindow = true;      // off: drawn without a display
  bool draws = true;          // off: nothing is drawn at all, as most tests like it
  std::string contentFolder;  // none: found beside the program or in the project
  std::string dataFolder;
};

class Game {
 public:
  static bool Start(const GameOptions& options);
  static void RunFrame();  // one frame, in the order that ARCHITECTURE.md shows
  static void Run();       // until the window closes or Quit is called
  static void Quit();
  static void Stop();  // ends everything that Start began
  static void Pause(bool paused);
};

// For tests: the game without a window, under a clock that moves only with its frames.
class TestGame {
 public:
  explicit TestGame(GameOptions options = {});
  ~TestGame();
  void Run(double seconds, double frame = 1 / 60.0);  // frames until so much time has passed
  void Frame(double seconds = 1 / 60.0);
  bool RunUntil(const std::function<bool()>& condition, double atMost = 60);

  // What a player does, by the names of things. Throws when it is not there, hidden, covered or off.
  void Tap(std::string_view name);
  void TapAt(Vec2 screen);
  void Drag(Vec2 fromScreen, Vec2 toScreen, double seconds = 0.2);
  void Type(std::string_view text);
  std::string Read(std::string_view name);    // the text that is shown there, without tags
  bool Shows(std::string_view name);          // there, shown, and not faded out
  bool SavePicture(const std::string& path);  // needs a game that draws
  TestTime& Time() { return *_time; }

 private:
  std::shared_ptr<TestTime> _time;
};

}  // namespace engine
