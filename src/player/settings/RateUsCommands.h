// Asking for a rating, and recording it.
#pragma once

#include "core/BasicCommand.h"

// Whether it is time to ask is the caller's to find out: RateUsPopup::CheckForShowRateUs. Who has given stars is never
// asked again.
class ShowRateUsPopupCommand : public BasicCommand<> {
 public:
  static bool CurrentlyShowingRateUs();

 protected:
  void InternalExecute() override;
};

class SendRateUsCommand : public BasicCommand<> {
 public:
  SendRateUsCommand& With(int appRating);

 protected:
  void InternalExecute() override;

 private:
  int _appRating = 0;
};
