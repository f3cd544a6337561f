// What belongs to one login. The next one finds it as it was made, wherever it is kept:
//
//   static OfLogin<std::map<std::string, SaleValidator>> validators;
//   OfLogin<Shared<objectLogic::RetentionChestData>> _chest;
#pragma once

#include <algorithm>

#include "core/Names.h"
#include "core/VoraSingleton.h"

namespace Vora::Core {

// Is reset with the services for as long as it lives, though it is none.
class ResetWithLogin : public IResetable {
 protected:
  ResetWithLogin() { VoraSingletonSystem::Resetables.push_back(this); }
  ~ResetWithLogin() override { std::erase(VoraSingletonSystem::Resetables, this); }
  ResetWithLogin(const ResetWithLogin&) = delete;
  ResetWithLogin& operator=(const ResetWithLogin&) = delete;
};

template <class T>
class OfLogin : public ResetWithLogin {
 public:
  OfLogin& operator=(T value) {
    _value = std::move(value);
    return *this;
  }
  operator const T&() const { return _value; }
  explicit operator bool() const { return static_cast<bool>(_value); }
  T& operator*() { return _value; }
  const T& operator*() const { return _value; }
  T* operator->() { return &_value; }
  const T* operator->() const { return &_value; }

 private:
  void ResetAppLogic() override { _value = T(); }
  T _value{};
};

// Owns what ends with the present login: Action<> goOn(PresentLogin(), [] { ... });
inline Living* PresentLogin() {
  struct Present {
    std::unique_ptr<Living> owner = std::make_unique<Living>();
  };
  static auto& present = *new OfLogin<Present>;
  return present->owner.get();
}

}  // namespace Vora::Core

using Vora::Core::OfLogin;
using Vora::Core::PresentLogin;
using Vora::Core::ResetWithLogin;
