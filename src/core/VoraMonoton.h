// A scene component that may exist once: the first stays, a later one removes its own object.
#pragma once

#include "core/Names.h"

namespace Vora::Core {

// Subclasses that extend the hooks call the base's first, and go on only when they are the instance.
template <class T>
class VoraMonoton : public Component {
 public:
  static inline Ref<T> Instance;

 protected:
  void OnCreated() override {
    if (Instance && Instance.Get() != this) {
      GetObject().Destroy();
      return;
    }
    Instance = static_cast<T*>(this);
  }
  void OnDestroyed() override {
    if (Instance.GetEvenIfDying() == this) Instance = nullptr;
  }
  bool IsTheInstance() const { return Instance.GetEvenIfDying() == this; }
};

}  // namespace Vora::Core

using Vora::Core::VoraMonoton;
