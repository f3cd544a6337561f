// A phone ends the program as it likes, and programs crash. What the server had paid by then, and the player had yet to
// see, is noted in the phone's preferences, for each player: the next start tells of it. Machines tell of their bonus
// games by themselves (see CoinLedger::TakeUntoldWin).
#pragma once

#include <cstdint>

class UntoldPrizes {
 public:
  static void Watch();
  static void Note(bool isLeaving);
  // An answer has brought these, and a page of their own is to tell of them. 0: it has.
  enum class Page { WelcomeToClub, PurchaseSummary };
  static void WaitForPage(Page page, std::int64_t coins);
};
