// What belongs to one login. The next one finds it as it was made, wherever it is kept:
//
//   static OfLogin<std::map<std::string, SaleValidator>> validators;
//   OfLogin<Shared<VoraAdsData::AdsClientInfo>> _adsClientInfo;
#pragma once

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

// Is used like the value itself; a value that is no pointer goes by -> and *.
template <class T>
class OfLogin : public ResetWithLogin {
  static constexpr bool IsPointer = requires(T value) { value.operator->(); };

 public:
  OfLogin& operator=(T value) {
    _value = std::move(value);
    return *this;
  }
  operator const T&() const { return _value; }
  explicit operator bool() const requires IsPointer { return static_cast<bool>(_value); }
  auto operator->() requires(!IsPointer) { return &_value; }
  auto operator->() const requires IsPointer { return _value.operator->(); }
  T& operator*() requires(!IsPointer) { return _value; }
  auto& operator*() const requires IsPointer { return *_value; }

 private:
  void ResetAppLogic() override { _value = T(); }
  T _value{};
};

// The present login, as an owner: Action<> goOn(PresentLogin::Get(), [] { ... }).
class PresentLogin : public Living {
 public:
  static PresentLogin* Get() { return Owner().get(); }
  static void End() { Owner() = std::make_unique<PresentLogin>(); }

 private:
  static std::unique_ptr<PresentLogin>& Owner() {
    static auto& owner = *new auto(std::make_unique<PresentLogin>());
    return owner;
  }
};

}  // namespace Vora::Core

using Vora::Core::OfLogin;
using Vora::Core::PresentLogin;
using Vora::Core::ResetWithLogin;
