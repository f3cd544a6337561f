// Machines on which six coins begin a bonus: they stay, the other cells spin three more times, and each new coin
// brings the three spins back. Coins pay what they show, or a jackpot; a full window adds the grand one.
#pragma once

#include "desk/game/slots/Machine.h"

namespace desk::slots {

class HoldAndSpin : public Machine {
 public:
  static constexpr int PlainCoin = 13, MiniCoin = 14, MinorCoin = 15, MajorCoin = 16;
  static constexpr int Covered = 17, HugeScatter = 28, HugeCoin = 29;  // these cover the three middle reels
  static constexpr const char *JACKPOT_COIN = "jackpot coin", *HUGE_COIN = "huge coin";
  static inline const Symbol UsualCoins{PlainCoin, SymbolKind::Other, 3, {}, {}, 2};

  struct Coin {
    Cell cell;
    int symbol = PlainCoin;
    std::int64_t amount = 0;
  };
  using Coins = std::vector<Coin>;

  // What free spins bring beside: a coin in so many cells, or now and then a huge symbol.
  static constexpr int Nothing = 0, HugeSymbols = -1;
  explicit HoldAndSpin(Description description, int inFreeSpins = Nothing);  // without jackpots, it gets four

  std::vector<std::string> Features() const override;
  void Arrange(Round& round) const override;
  void PayLines(Round& round) const override;
  void AwardFeatures(Round& round) const override;
  Json SpinSelector(const Json& question, Seat& seat) const override;
  void AddToGameData(Json& data, Seat& seat) const override;

 protected:
  static constexpr std::size_t CoinsForTheBonus = 6;
  static constexpr int Grand = 3;  // the meter of a full window

  virtual bool WinsReSpins(const Round& round) const;
  Coin Mint(Seat& seat, Cell cell, int symbol) const;
  int AnyCoin(const Seat& seat) const;
  void TakeCoins(Round& round, Coins& coins) const;  // adds those of the window that it lacks
  void BeginReSpins(Round& round, const Coins& coins) const;
  void AwardScatters(Round& round) const;
  void WriteLooseValues(Round& round) const;
  static Coins Held(const Seat& seat);  // by the bonus that is under way
  static Json Kept(const Coin& coin);   // as the seat notes it
  static Json WinTable(const Coins& coins);
  virtual bool MayWin(int meter, const Seat& seat) const { return seat.totalBet >= LeastJackpotBet(seat); }
  static bool HasJackpot(const Coins& coins);
  void ResetJackpotsOf(const Coins& coins, Seat& seat) const;
  Window WindowOf(const Coins& coins, const Dice& dice) const;

 private:
  void DropHugeSymbol(Round& round) const;

  int _inFreeSpins;
};

}  // namespace desk::slots
