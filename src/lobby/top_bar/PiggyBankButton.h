// The piggy bank in the top bar. It shows when it is full, and opens by itself at that moment.
#pragma once

#include <memory>

#include "core/VoraMonoton.h"
#include "records/convertableObjects.h"

class DownloadSign;

class PiggyBankButton : public VoraMonoton<PiggyBankButton> {
 public:
  void OpenPiggyBankPopup(bool isTappedFor = true);  // while its package is missing, this only fetches it

 protected:
  void OnStart() override;

 private:
  void OnClick();
  void SetPiggyButton();
  void UpdateMaxedPiggy(std::shared_ptr<convertableObjects> push, std::shared_ptr<objectLogic::SocketAPIerror> error);

  Ref<Object> _piggyBankMaxedParent, _piggyBankInProgressParent;
  Ref<DownloadSign> _downloadObject;
  Job _savingsEnd;
  BOOST_DESCRIBE_CLASS(PiggyBankButton, (Component), (), (),
                       (_piggyBankMaxedParent, _piggyBankInProgressParent, OnClick))
};
