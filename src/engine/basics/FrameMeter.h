// What each frame costs the game's thread, in processor time: a busy computer adds little to that.
#pragma once

#include <functional>
#include <optional>

namespace engine {

class FrameMeter {
 public:
  static void Listen(std::function<void(double milliseconds)> hearFrame);
  static double ThreadMilliseconds();  // without what doesn't count

  // While it lives, the thread's time counts for the frame, or doesn't: a phone has no server on its game's thread.
  enum class Work { Ours, NotOurs };
  class Stretch {
   public:
    explicit Stretch(Work work);
    ~Stretch();
    Stretch(const Stretch&) = delete;
    Stretch& operator=(const Stretch&) = delete;

   private:
    std::optional<Work> _before;
  };
  static void EndFrame();
};

}  // namespace engine
