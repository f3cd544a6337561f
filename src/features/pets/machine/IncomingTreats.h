// Cookies and juice that a spin has won fly to the pet before they are counted.
#pragma once

#include "core/BasicCommand.h"
#include "kit/JuiceIncomingExperience.h"

namespace Vora::Pets {

class CookieIncomingExperience : public IncomingExperience {
 public:
  void PlayAnimation(const Ref<Object>& target, Action<> completed, Action<> reached = {},
                     bool destroyOnCompletion = true);
  BOOST_DESCRIBE_CLASS(CookieIncomingExperience, (IncomingExperience), (), (), ())
};

// One flies after the other. Its callback runs exactly once: at the end of the flight, without a pets room, and when
// the machine is left meanwhile.
class IncomingTreatCommand : public BasicCommand<> {
 public:
  IncomingTreatCommand& With(Action<> onComplete) {
    return _onAnimationCompleteCallback = std::move(onComplete), *this;
  }

 protected:
  virtual void Fly() = 0;
  // Shows the room and makes what flies, in the middle of the screen. None when there is no room.
  Ref<Object> Launch(const std::string& templateName, bool isCookie);
  static Ref<Object> Target();
  void Complete() { std::exchange(_onAnimationCompleteCallback, {})(); }

 private:
  void InternalExecute() override;

  static inline Ref<Object> _inTheAir;
  Action<> _onAnimationCompleteCallback;
};

class HandleIncomingCookieCommand : public IncomingTreatCommand {
  void Fly() override;
};

class HandleIncomingJuiceCommand : public IncomingTreatCommand {
  void Fly() override;
};

}  // namespace Vora::Pets
