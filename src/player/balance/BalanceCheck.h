// Answers get lost. So when the player has come to rest, the game looks at their own card, which names the server's
// balance, and takes that.
#pragma once

#include "core/Names.h"
#include "core/VoraSingleton.h"
#include "engine/motion/Job.h"

class BalanceCheck : public VoraSingleton<BalanceCheck> {
 public:
  void Initialize();

 private:
  void WaitForRest();
  void Watch();
  void Ask();
  void TakeCard(const Guid& question, const std::string& json);
  void Settle(const char* source) const;

  Job _watch;
  std::optional<double> _askAt;  // none: nothing has happened since the last card
  std::optional<Guid> _question;
  bool _hadLineTrouble = false;  // else a difference is the game's own fault
};
