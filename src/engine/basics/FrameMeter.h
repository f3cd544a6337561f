// What each frame costs the game's thread, in processor time: a busy computer adds little to that.
#pragma once

#include <functional>

namespace engine {

class FrameMeter {
 public:
  static void Listen(std::function<void(double milliseconds)> hearFrame);  // nothing is measured while nobody does
  static double ThreadMilliseconds();

  // While it lives, the thread's time counts for the frame, or doesn't: a phone has no server on its game's thread.
  enum class Work { Ours, NotOurs };
  class Stretch {
   public:
    explicit Stretch(Work work);
    ~Stretch();
    Stretch(const Stretch&) = delete;
    Stretch& operator=(const Stretch&) = delete;

   private:
    Work _before;
  };
  static void EndFrame();
};

}  // namespace engine
