// A machine shows the coins of a spin long after the server has booked them. A purchase or a prize that is answered
// meanwhile brings a balance that has them all, and the machine must neither go back behind it nor add them again.
#pragma once

#include <cstdint>
#include <optional>

class SpinBalance {
 public:
  static inline bool isOvertaken = false;  // from such a balance until the next machine, or its next answer

  // The machine has an answer; with all that it has won, the balance comes to this.
  static void Expect(std::optional<std::int64_t> total = {}) {
    isOvertaken = false;
    _expected = total;
    _answers += total.has_value();
  }
  static int CountAnswers() { return _answers; }  // that have named a balance
  static void NoteTotal(std::int64_t total) { isOvertaken = isOvertaken || (_expected && total > *_expected); }

 private:
  static inline std::optional<std::int64_t> _expected;
  static inline int _answers = 0;
};
