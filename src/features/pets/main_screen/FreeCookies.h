// The day's free cookies: two places to claim them, and two signs that they are ready.
#pragma once

#include "engine/content/Designed.h"
#include "features/pets/PetsUtils.h"
#include "ui/widgets/VoraButton.h"

namespace Vora::Pets {

class FreeCookiesClaim : public Designed {
 protected:
  void OnStart() override;
  void Refresh();
  Action<> OnFailure(const std::string& endpoint);

  virtual void Claim() = 0;
  virtual void Show(bool isReady) = 0;
  virtual int TimeParts() const { return -1; }

  Ref<Text> _timerText, _cookiesAmountText;
  Ref<VoraButton> _claimButton;
  SoundControlPtr _collectFreebieCookieSound;

 private:
  Guid _timerGuid;
  BOOST_DESCRIBE_CLASS(FreeCookiesClaim, (Designed), (),
                       (_timerText, _cookiesAmountText, _claimButton, _collectFreebieCookieSound), ())
};

// On the main screen: the pet eats them at once.
class FreebiCookiesMainScreenButtonView : public FreeCookiesClaim {
  void OnCreated() override;
  void Claim() override;
  void Show(bool isReady) override;
  int TimeParts() const override { return 2; }

  Ref<Object> _timerObject;
  BOOST_DESCRIBE_CLASS(FreebiCookiesMainScreenButtonView, (FreeCookiesClaim), (), (), (_timerObject))
};

// On the store's shelf: they go into the player's stock.
class FreebiCookiesViewController : public FreeCookiesClaim {
  void OnCreated() override;
  void Claim() override;
  void Show(bool isReady) override;

  BOOST_DESCRIBE_CLASS(FreebiCookiesViewController, (FreeCookiesClaim), (), (), ())
};

// Shows while a portion is ready.
class FreeCookiesSign : public Designed {
 protected:
  void OnCreated() override;
  void OnEnabled() override { Update(); }
  virtual void Check() = 0;

 private:
  void Update();

  Job _nextPortion;
  BOOST_DESCRIBE_CLASS(FreeCookiesSign, (Designed), (), (), ())
};

class FreebieCookiesNotificationViewController : public FreeCookiesSign {
  void Check() override;

  Ref<Object> _freeCookiesSign;
  Ref<Text> _cookiesAmountText;
  BOOST_DESCRIBE_CLASS(FreebieCookiesNotificationViewController, (FreeCookiesSign), (), (),
                       (_freeCookiesSign, _cookiesAmountText))
};

class FreebieLobbyNotificationViewController : public FreeCookiesSign {
  void Check() override;

  Ref<Object> _freeCookiesNotification;
  BOOST_DESCRIBE_CLASS(FreebieLobbyNotificationViewController, (FreeCookiesSign), (), (), (_freeCookiesNotification))
};

}  // namespace Vora::Pets
