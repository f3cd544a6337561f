/*
 * Compares two records by their JSON text, taken while RequestID, tse and slot are blanked; these
 * are put back before the text is returned.
 */
#include "network/SameQuestion.h"

std::string TextOfQuestion(convertableObjects& record) {
  auto id = std::exchange(record.RequestID, {});
  auto tse = std::exchange(record.tse, 0);
  auto slot = std::exchange(record.socketDelegateEnum, {});
  std::string text = record.convertToJSON();
  record.RequestID = id;
  record.tse = tse;
  record.socketDelegateEnum = slot;
  return text;
}

// The types are compared too, since records of two types may give the same text.
bool IsSameQuestion(convertableObjects& one, convertableObjects& other) {
  return &one == &other || (typeid(one) == typeid(other) && TextOfQuestion(one) == TextOfQuestion(other));
}
