// Runs code at moments of an animation. The clip says when: <event at="0.5" call="OnAnimationEvent" text="Coin"/>
#pragma once

#include <map>

#include "core/Names.h"

namespace Vora::Core {

class AnimationEventCapture : public Component {
 public:
  void SetEventCallback(const std::string& eventName, const Action<>& action);  // several run in the order added
  void OnAnimationEvent(const std::string& eventName);
  void Cleanup();

 protected:
  void OnDestroyed() override;

 private:
  struct CallbackHolder {
    Event<> Callback;
  };
  std::map<std::string, CallbackHolder> _eventDictionary;
  BOOST_DESCRIBE_CLASS(AnimationEventCapture, (Component), (OnAnimationEvent), (), ())
};

}  // namespace Vora::Core

using Vora::Core::AnimationEventCapture;
