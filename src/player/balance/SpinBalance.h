// A machine shows the coins of a spin long after the server has booked them. A purchase or a prize that is answered
// meanwhile brings a balance that has them all, and the machine must neither go back behind it nor add them again.
// An answer that tells only what it has added comes on top of whatever the machine has still to show.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "player/balance/PlayCoinFlyEffectCommand.h"

class SpinBalance {
 public:
  static inline bool isOvertaken = false;  // from such a balance until the next machine, or its next answer

  // The machine has an answer; with all that it has won, the balance comes to this.
  static void Expect(std::optional<std::int64_t> total = {});
  static int CountAnswers() { return _answers; }  // that have named a balance

  // How a machine writes that answer's balance, or adds a win of it. A text wins. Once overtaken, the coins only fly.
  static void Show(std::int64_t total, const std::string& text, CoinFlight flight = {});
  static void Add(std::int64_t win, const std::string& text, CoinFlight flight = {});

  // What the road of all balances tells.
  static void NoteTotal(std::int64_t total);
  static void NoteChange(std::int64_t change) { _changedSince += change; }

 private:
  static inline std::optional<std::int64_t> _expected;
  static inline std::int64_t _changedSince = 0;
  static inline int _answers = 0;
};
