// The rules of a machine. As they stand here they play lines, wilds, free spins, a pick game and jackpots. A machine
// is one file in machines/, with its description and the steps in which it differs:
//
//   struct HoneyHollow : Machine {
//     using Machine::Machine;
//     void Arrange(Round& round) const override { if (round.isFree) round.window.FillReel(2, wild); }
//   };
//   REGISTER_MACHINE(HoneyHollow, {.id = 1117, .title = "Honey Hollow", .unlockLevel = 8});
//
// One that differs in nothing is its description alone:
//
//   REGISTER_MACHINE(Machine, {.id = 1126, .title = "Pumpkin Manor", .unlockLevel = 9});
//
// Rules keep nothing themselves: what lasts is in the Seat, and all chance comes from its dice. A spin may be dealt
// many times over, on copies of the seat, until it is the outcome that somebody has asked for.
#pragma once

#include "desk/game/Documents.h"
#include "desk/game/slots/Description.h"
#include "desk/game/slots/Seat.h"
#include "desk/game/slots/Window.h"

namespace desk::slots {

// The features of every machine, by the names under which they can be asked for.
constexpr const char *BIG_WIN = "big win", *FREE_SPINS = "free spins", *BONUS = "bonus", *JACKPOT = "jackpot";
constexpr const char* MULTIPLIED_LINE = "multiplied line";  // of the few whose symbols multiply

// One spin, while it is dealt.
struct Round {
  Seat& seat;
  Dice& dice;
  std::int64_t totalBet = 0, lineBet = 0;
  bool isFree = false;
  bool isShown = false;      // only then is the answer wanted; writing it is what takes time
  Window* paying = nullptr;  // takes the symbols of the lines that pay

  Window window;
  int multiplier = 1;                 // of the lines
  std::int64_t win = 0, jackpot = 0;  // both are paid with the spin
  bool isWished = false;              // somebody has asked for its outcome
  Json answer;                        // what is written here goes before what the dealer would say

  // Names something that has happened, so that it can be asked for; a quiet casino deals it only then.
  void Mark(const char* feature) { features[featureCount++] = feature; }
  bool Has(std::string_view feature) const;
  bool PaysAnything() const;
  const char* features[12] = {};
  int featureCount = 0;
};

class Machine {
 public:
  explicit Machine(Description description);
  virtual ~Machine() = default;

  static const std::vector<std::unique_ptr<Machine>>& All();  // in the order in which they unlock
  static const Machine* Find(int id);
  static bool Register(std::unique_ptr<Machine> machine);

  static constexpr int SymbolsForAFeature = 3;

  const Description about;
  int wild = 0, scatter = 0, bonus = 0, jackpot = 0;  // the first symbol of each kind; 0: there is none

  // ---- A visit
  Json GameData(Seat& seat) const;                             // all but the bets
  virtual void AddToGameData(Json& data, Seat& seat) const {}  // the machine's own, and its pending bonus in full
  // Of what was won before this visit. It keeps the locks under which it was won, though a new level has raised them.
  virtual bool IsMoreToPlay(const Seat& seat) const { return seat.freeSpins.left > 0 || !seat.bonus.IsNull(); }
  virtual std::vector<std::string> Features() const;  // all that its rounds are marked with
  // Which one the game begins with. False: by the rule of all.
  virtual bool ChooseBet(Json& data, const Seat& seat) const { return false; }

  // ---- A spin: these steps, in this order
  void Deal(Round& round) const;
  // Deals on trial until it is as wished, and leaves the dice as they were before that deal. False: it never was.
  bool LoadDice(const Round& coming, int tries, const std::function<bool(const Round&)>& isAsWished) const;
  virtual void StopReels(Round& round) const;
  virtual void Arrange(Round& round) const;  // changes the window before it is read
  virtual void PayLines(Round& round) const;
  virtual void AwardFeatures(Round& round) const;  // those that three of their symbols win
  virtual void BeginBonus(Round& round) const;     // notes it in the seat

  // ---- A bonus game is under way until its step sets seat.bonus to null. A step without an answer is refused.
  virtual Json Pick(const Json& question, Seat& seat) const;                        // "slot/slots_bonus_game"
  virtual Json SpinSelector(const Json& question, Seat& seat) const { return {}; }  // "slot/spin_bonus_selector_reel"
  virtual Json SpinProgressWheel(const Json& question, Seat& seat) const { return {}; }
  virtual Json ChangeBetOption(const Json& question, Seat& seat) const { return Json::Object{}; }
  virtual Json ChooseFreeSpins(const Json& question, Seat& seat) const;
  // Any next step of the bonus, as a player might take it: for the test of the odds, and for a bonus that was left.
  virtual void PlayBonusStep(Seat& seat) const;
  void FinishWhatIsPending(Seat& seat) const;

  // ---- What rules are made of
  std::int64_t PayOf(int symbol, int count) const { return _pays[symbol][count]; }  // in line bets
  void AddWin(Round& round, int line, int symbol, const std::vector<Cell>& cells, std::int64_t amount) const;
  void WinFreeSpins(Round& round, const std::vector<Cell>& cells) const;
  void GrantFreeSpins(Seat& seat, FreeSpinsOffer offer) const;  // a new series, or more of the one that runs
  void WinBonus(Round& round, const std::vector<Cell>& cells) const;
  void WinJackpot(Round& round, int meter, const std::vector<Cell>& cells) const;
  std::int64_t JackpotAmount(const Seat& seat, int meter) const;
  std::int64_t TakeJackpot(Seat& seat, int meter) const;  // the meter begins again; nothing is paid yet
  Json Meters(const Seat& seat) const;                    // a "personalJackpot"
  void PayBonus(Json::Object& answer, Seat& seat, std::int64_t won) const;  // and ends it
  Json Series(const Seat& seat) const;                                      // of free spins, as "isFreeSpins"
  std::int64_t LeastJackpotBet(const Seat& seat) const;
  bool IsJackpotLocked(const Round& round) const { return round.totalBet < LeastJackpotBet(round.seat); }
  static void KeepAtMost(Round& round, int symbol, int most);  // cards take the place of the others

 private:
  static constexpr int MostSymbols = 40, MostLines = 100;

  void LayStrip(int reel);
  void LayLines();
  Json PayTable(int multiplier = 1) const;
  Json LineShapes() const;
  Json Line(const Round& round, int line, int symbol, const std::vector<Cell>& cells, std::int64_t amount) const;
  void FeedJackpots(Round& round) const;
  void LetJackpotsGrow(Seat& seat) const;  // by what the game's meters count up by themselves
  void TellMeters(Json& answer, const Seat& seat) const;
  bool IsHighest(int meter) const { return meter + 1 == std::ssize(about.jackpotBets); }
  bool IsDoubled(const Seat& seat, int meter) const;
  void WriteAnswer(Round& round) const;

  std::vector<int> _strips[Window::MostReels];
  int _shapes[MostLines][Window::MostReels] = {};
  int _pays[MostSymbols][Window::MostReels + 1] = {};
  int _bestOf[Window::MostReels + 1] = {};  // the symbol for which so many pay most
  SymbolKind _kinds[MostSymbols] = {};
};

template <class Rules>
bool Add() {
  return Machine::Register(std::make_unique<Rules>());
}
template <class Rules, class... More>
bool Add(Description about, More... more) {
  return Machine::Register(std::make_unique<Rules>(std::move(about), more...));
}

#define JOINED(left, right) left##right
#define NAMED_BY_LINE(name, line) JOINED(name, line)
#define REGISTER_MACHINE(Rules, ...) \
  [[maybe_unused]] static const bool NAMED_BY_LINE(isRegistered, __LINE__) = ::desk::slots::Add<Rules>(__VA_ARGS__)

}  // namespace desk::slots
