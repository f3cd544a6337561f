// The server's account of the player's coins. The top bar shows its last word, less what still waits for its show.
//
// An answer that tells of coins is entered as soon as it arrives, and its coins wait until a command names them. Which
// answer is the newer one is known, whatever their amounts: see CoinLedger.cpp.
#pragma once

#include "records/Money.h"

class CoinLedger {
 public:
  using Balance = objectLogic::Balance;
  using Order = objectLogic::AnswerOrder;

  static void Listen();  // to all answers
  static Balance Shown();

  // These coins may show now. What no answer has told counts as the server's latest word, but a prize lowers no
  // balance.
  static void ShowTotal(const Balance& total, bool isPrize = false);
  // A notice tells of these coins, which its answer has not counted, and of the balance with them. Told again long
  // after, it is no news.
  static void ShowNotice(const Balance& total, const Decimal& coins);
  static void ShowChange(const Decimal& change, const Order& answer);  // of that answer, or of none

  // The same for a machine, which shows what its own answers have told, and nothing else.
  static void ShowWins(const std::optional<Balance>& upTo = {});  // none: all
  static void ShowWin(const Decimal& win);
  // One of its last answer waits for a pop-up of its own, though the next answers show what came before them.
  static void KeepWin(const Decimal& win);
  static Decimal KeptWin();
  static void KeepNone();
  static void BeginMachine(int id);
  static void EndMachine();  // the player has left, and has won it all the same
  // What its bonus games had paid when the player left it, and had not shown yet. Once.
  static Decimal TakeUntoldWin();
  static void AddUntoldWin(const Decimal& win);  // no answer has told of it
  static void NoteUntoldWin();                   // what it has under way: the program may end before it shows
  static inline engine::Event<> OnUntoldWin;     // its answer has come late
  static Decimal WaitingPrizes();                // of all else, but for what the server shows again
  static bool IsWaiting(const Decimal& prize);   // one of just as many coins, among these
  static Decimal ServersCount();                 // with all that waits

  static void ShowPrizes();  // what waited for a pop-up that won't come any more; the top bar names them instead
  static void ShowAll();
  static void Correct(const Balance& balance);  // the server has it, whatever was told
};
