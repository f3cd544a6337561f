// The bet that is chosen on the open machine. It never takes or pays a coin: the server does.
#pragma once

#include "core/Names.h"

class Slot;

class SlotCredits : public Component {
 public:
  bool persistant = true;   // the counters of Scatters go on from the last visit
  int betPerLineIndex = 0;  // in the machine's bet table
  int linesPlayed = 0;
  std::int64_t EnvelopeBet = -1;  // on each line, for the album's envelope; -1: none

  std::int64_t getBetByIndex(int index) const;  // on each line, rounded up; -1 for a negative index
  std::int64_t getCurrentBet() const { return getBetByIndex(betPerLineIndex); }
  double getCurrentBetOption() const;
  std::int64_t totalBet() const { return getCurrentBet() * linesPlayed; }
  std::int64_t minBet() const { return getBetByIndex(0) * linesPlayed; }
  std::int64_t totalCredits() const;
  bool canPlaceBet() const { return totalCredits() >= totalBet(); }
  bool placeBet() const { return canPlaceBet(); }
  bool IsMinBetReached() const { return betPerLineIndex == 0; }
  bool IsMaxBetReached() const { return betPerLineIndex >= getMaxBetIndex(); }
  bool IsHighestOnOffer() const { return betPerLineIndex >= CountBets() - 1; }  // a dive may end below it

  // The player's choices: remembered for the next machine.
  bool incBetPerLine();  // true at the last bet of the table
  void decBetPerLine();
  void betMaxPerLine() { SetBetIndex(getMaxBetIndex()); }

  // The game's choices.
  void setCreditsAndBets(int lines, int index, std::int64_t betPerLine);  // 0, -1, 0: as the player had it last
  void SetTotalBet(std::int64_t total);                                   // the first bet that reaches it
  void UnlockJackpot(std::int64_t total);  // so, if the player can pay that; else they read what it takes
  void SetBetByEnvelope(int envelope);
  void setBetIndex(int index);
  void BorrowBet(int lines, std::int64_t betPerLine);  // of what an earlier visit has won, or a letter
  bool ReturnBet();  // once that is played: as the player had it last; false: none was borrowed

 protected:
  void OnCreated() override;

 private:
  int CountBets() const;
  std::optional<int> FirstReaching(double betPerLine) const;
  int ChooseStartingBet(int index, std::int64_t betPerLine) const;
  int getMaxBetIndex() const;
  int IndexReaching(std::int64_t total) const;  // else the last one
  void Step(bool up);
  void SetBetIndex(int index);
  void ShowTotalBet() const;

  Ref<Slot> slot;
  std::int64_t _ownBet = -1;  // on each line, while another is borrowed; -1: none is
  BOOST_DESCRIBE_CLASS(SlotCredits, (Component), (persistant), (), ())
};
