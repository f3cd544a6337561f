// All records that are made while it lives were told by this answer, also those within others: these know when it came,
// and count as news of that moment.
#pragma once

#include <utility>

#include "records/convertableObjects.h"

namespace objectLogic {

class ReadingAnswer {
 public:
  explicit ReadingAnswer(const AnswerOrder& answer) : _before(std::exchange(_current, answer)) {}
  ~ReadingAnswer() { _current = _before; }
  ReadingAnswer(const ReadingAnswer&) = delete;
  ReadingAnswer& operator=(const ReadingAnswer&) = delete;
  static const AnswerOrder& Current() { return _current; }

 private:
  static inline thread_local AnswerOrder _current;
  AnswerOrder _before;
};

}  // namespace objectLogic
