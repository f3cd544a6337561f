/*
 * Checks that StockLedger settles on the server's newest balance however its words overtake each
 * other, and that a record nobody has registered is entered just once. The words go through
 * OnMoney, the same road that Listen hears, and the balance is read back with Now.
 */
#include "player/balance/StockLedger.h"

#include <gtest/gtest.h>

#include "engine/scene/Game.h"

using objectLogic::AnswerOrder;
using objectLogic::Counted;
using Stock = StockLedger::Stock;

namespace {

// Both orders are offsets from the number at which the case starts.
struct Word {
  int asked, arrived;  // 0: nobody has asked
  std::int64_t total, change;
};

// Most begin with 10 cookies, and the words come in the order in which they arrive.
TEST(StockLedgerTest, TheServersNewestWordCounts) {
  TestGame game;
  StockLedger::Listen();
  struct Case {
    const char* what;
    std::vector<Word> words;
    int left;
    bool doesLoginTell = true;
  };
  // In the second case the push goes from 9 to 10 and the answer from 10 to 9. Only login, answer,
  // push makes an unbroken chain, so 10 is left although 9 came last.
  for (auto& [what, words, left, doesLoginTell] :
       std::vector<Case>{{"an old answer comes late", {{3, 4, 15, 5}, {1, 6, 10, 0}}, 15},
                         {"one is won while another is eaten", {{0, 4, 10, 1}, {1, 6, 9, -1}}, 10},
                         {"one is eaten after another was won", {{0, 4, 11, 1}, {1, 6, 10, -1}}, 10},
                         {"a purchase is answered before it is known elsewhere", {{3, 5, 10, 0}, {2, 6, 15, 5}}, 15},
                         {"a gift comes before the first answer", {{0, 4, 7, 2}, {1, 6, 5, 0}}, 7, false},
                         {"the first answer comes before a gift", {{1, 4, 5, 0}, {0, 6, 7, 2}}, 7, false},
                         {"one answer after the other", {{1, 2, 9, -1}, {3, 4, 8, -1}, {5, 6, 12, 0}}, 12}}) {
    auto start = AnswerOrder::Next();
    // Uses up the numbers that the offsets stand for, of which 6 is the highest, so that the next
    // case starts beyond them.
    for (int i = 0; i < 10; ++i) AnswerOrder::Next();
    objectLogic::Money login{.isOfLogin = true};
    if (doesLoginTell) login.stocks = {{Stock::Cookies, 10}};
    // A login clears the books, which keeps the cases apart. If it names no cookies, the book
    // begins with the first word.
    objectLogic::OnMoney(login, {start, start}, objectLogic::Road::Http);
    for (auto& word : words)
      objectLogic::OnMoney({.stocks = {{Stock::Cookies, word.total, word.change}}},
                           {word.asked ? start + word.asked : 0, start + word.arrived},
                           word.asked ? objectLogic::Road::Http : objectLogic::Road::Socket);
    EXPECT_EQ(StockLedger::Now(Stock::Cookies), left) << what;
  }
}

TEST(StockLedgerTest, WhatNobodyHasRegisteredIsTakenOnce) {
  TestGame game;
  StockLedger::Listen();
  objectLogic::EmptyRequest record;
  record.answerOrder = {AnswerOrder::Next(), AnswerOrder::Next()};
  // The record never went through OnMoney, so this call itself enters the 3.
  EXPECT_EQ(StockLedger::Now({Stock::Juice, 3, 3}, record), 3);
  objectLogic::OnMoney({.stocks = {{Stock::Juice, 2, -1}}}, {AnswerOrder::Next(), AnswerOrder::Next()},
                       objectLogic::Road::Http);
  // The old record is asked again after a newer answer. Its entry is found by arrival and total,
  // so it isn't entered anew, and the newer 2 counts.
  EXPECT_EQ(StockLedger::Now({Stock::Juice, 3, 3}, record), 2);
}

}  // namespace
