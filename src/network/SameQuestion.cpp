#include "network/SameQuestion.h"

namespace {

std::string Write(convertableObjects& record) {
  auto id = std::exchange(record.RequestID, {});
  auto tse = std::exchange(record.tse, 0);
  auto slot = std::exchange(record.socketDelegateEnum, {});
  std::string text = record.convertToJSON();
  record.RequestID = id;
  record.tse = tse;
  record.socketDelegateEnum = slot;
  return text;
}

}  // namespace

bool IsSameQuestion(convertableObjects& one, convertableObjects& other) {
  return &one == &other || (typeid(one) == typeid(other) && Write(one) == Write(other));
}
