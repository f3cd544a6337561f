// Answers get lost, and prizes are shown in another order than they were paid. So when the player has come to rest
// outside the machines, the game looks at their own card, which names the server's balance, and takes that.
#pragma once

#include "core/Names.h"
#include "core/VoraSingleton.h"
#include "engine/motion/Job.h"

class BalanceCheck : public VoraSingleton<BalanceCheck> {
 public:
  void Initialize();
  void WaitForRest();  // also for who is about to show coins that the server has paid

 private:
  void Watch();
  void Ask();
  void TakeCard(const Guid& question, const std::string& json);

  Job _watch;
  std::optional<double> _askAt;  // none: nothing has happened since the last card
  std::optional<Guid> _question;
  bool _hadLineTrouble = false;  // else a difference is the game's own fault
};
