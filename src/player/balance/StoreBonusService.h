// The store's free bonus as the top bar knows it: when it is due, and that the store's button says so.
#pragma once

#include "core/OfLogin.h"
#include "core/TimeText.h"
#include "core/VoraEvent.h"
#include "core/VoraMonoton.h"
#include "core/VoraSingleton.h"
#include "engine/motion/Job.h"

namespace engine {
class Text;
}

class HeaderStoreBonusView : public VoraMonoton<HeaderStoreBonusView> {
 public:
  void ToggleStoreBonusUI(bool isReady);
  void ShowBonusReady();  // in two seconds

 private:
  Ref<Text> _storeTextComp;
  Ref<Object> _storeBonusReadyIcon;
  Job _showing;
  BOOST_DESCRIBE_CLASS(HeaderStoreBonusView, (Component), (), (), (_storeTextComp, _storeBonusReadyIcon))
};

class StoreBonusService : public VoraSingleton<StoreBonusService> {
 public:
  VoraEvent OnStoreBonusChange{"Store Bonus Changed"};  // each second of the countdown, and once more at its end
  UtcTime DateToCollect{};                              // by the server's clock

  void SetBonusStore(bool isReady);
  bool StoreBonusReady() const { return TimeLeftToCollect() <= TimeSpan(); }
  TimeSpan TimeLeftToCollect() const { return DateToCollect - TimeUtils::CurrentServerTime(); }

 private:
  void SetStoreBonusInterval();
  void TickStoreBonus();

  Job _storeBonusTimer;
  Ref<PresentLogin> _init;  // the login in which the modular store was asked for its bonus
};
