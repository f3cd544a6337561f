/*
 * Keeps callbacks by event name and runs those of the name that an animation reports; a name that
 * has none is ignored.
 */
#include "ui/widgets/effects/AnimationEventCapture.h"

#include "engine/content/Describe.h"

namespace Vora::Core {

REGISTER_COMPONENT(AnimationEventCapture);

void AnimationEventCapture::SetEventCallback(const std::string& eventName, const Action<>& action) {
  _eventDictionary[eventName].Callback.Add(action);
}

void AnimationEventCapture::OnAnimationEvent(const std::string& eventName) {
  auto found = _eventDictionary.find(eventName);
  if (found == _eventDictionary.end()) return;
  auto callback = found->second.Callback;  // what it runs may clean up here
  callback();
}

// Forgets the callbacks of every name; new ones can be set afterwards.
void AnimationEventCapture::Cleanup() {
  _eventDictionary.clear();
}

void AnimationEventCapture::OnDestroyed() {
  Cleanup();
}

}  // namespace Vora::Core
