// The server's account of whatever else than coins the player has some of: VIP points, cookies, keys. Its newest word
// counts, which is not always the last to come. Whatever REGISTER_MONEY names is entered as soon as it arrives.
#pragma once

#include "records/Money.h"

class StockLedger {
 public:
  using Stock = objectLogic::Stock;

  static void Listen();  // to all answers
  static std::int64_t Now(Stock stock);
  // The same, for who was told a number, maybe within another record that nobody has registered.
  static int Now(const objectLogic::Counted& told, const convertableObjects& record);
  static void Add(Stock stock, std::int64_t change);  // which no answer has told
};
