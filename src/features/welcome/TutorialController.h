// The very first spins: a hand points at the spin button, and after a few spins the machine gets its other features.
#pragma once

#include "core/VoraMonoton.h"
#include "records/welcome/WelcomeRecords.h"

namespace Vora::Tutorial {

class TutorialController : public VoraMonoton<TutorialController> {
 protected:
  void OnCreated() override;
  void OnStart() override;
  void OnDestroyed() override;

 private:
  void OnSpinBegin();
  void Finish();
  void ShowHand(bool isShown) const;
  void AllowLeaving(bool isAllowed) const;

  Shared<Design::TutorialDesign> _design;
  int currentSpins = 0;

  BOOST_DESCRIBE_CLASS(TutorialController, (Component), (), (), ())
};

}  // namespace Vora::Tutorial
