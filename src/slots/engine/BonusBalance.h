// The server pays a bonus with its last answer, and the top bar shows it only when it is collected. A player who leaves
// in between has won it all the same.
#pragma once

#include "core/Names.h"

class Slot;

// Made when a step of a bonus is asked for.
class BonusBalance {
 public:
  BonusBalance();
  void Note(std::int64_t coins, const std::string& text) const;  // what the step's answer says, if anything
  void NoteWin(std::int64_t coins) const;                        // for an answer that tells only what it has added

  static void EndBonus();  // it has shown a balance by itself; a mere win is added now
  static void Forget();
  static bool Settle();  // shows it; false when none was owed

 private:
  Ref<Slot> _machine;
  std::weak_ptr<const void> _player;
};
