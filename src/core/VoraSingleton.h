// Services that exist once, and what a login from the beginning resets.
#pragma once

#include <type_traits>
#include <vector>

namespace Vora::Core {

// A service that keeps something of the present login.
class IResetable {
 public:
  virtual ~IResetable() = default;
  virtual void ResetAppLogic() = 0;  // back to how it was before the login
};

class VoraSingletonSystem {
 public:
  static inline std::vector<IResetable*> Resetables;  // in the order in which they were first used
};

// A plain service, made when first asked for and kept to the end of the program. T::Instance() is the one.
template <class T>
class VoraSingleton {
 public:
  static T& Instance() {
    if (!_instance) {
      _instance = new T;
      if constexpr (std::is_base_of_v<IResetable, T>) VoraSingletonSystem::Resetables.push_back(_instance);
    }
    return *_instance;
  }

 private:
  static inline T* _instance = nullptr;
};

}  // namespace Vora::Core

using Vora::Core::IResetable;
using Vora::Core::VoraSingleton;
using Vora::Core::VoraSingletonSystem;
