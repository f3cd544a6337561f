// Re-spins inside free spins: what the server names stays on its cell, and scatters fill a bar that wins more spins.
// A machine's own bonus adds how that looks.
#pragma once

#include "engine/content/Designed.h"
#include "engine/motion/Routine.h"
#include "slots/machines/common/ReSpinRound.h"
#include "slots/machines/common/StickySymbol.h"

class Slot;
class SlotSymbol;

class StickyBonus : public Designed {
 public:
  static constexpr int WILD_SYMBOL = 1, SCATTER_SYMBOL = 11;
  static constexpr int RANDOM_WILD_SYMBOL = 12;  // the server's name for a wild that was thrown onto the reels

  void OnSpinDone();
  bool CheckForStickySymbol(const SlotSymbol& symbol) const;

 protected:
  using Cells = std::vector<objectLogic::Cell>;

  void OnStart() override { initBonus(); }

  virtual void ShowStart() = 0;
  virtual void ShowResumedScatters(int count) {}
  virtual Routine FlyScatter(objectLogic::Cell cell) = 0;  // until it is in the bar
  virtual Routine AnnounceFreeSpins(int count) = 0;
  virtual Routine BeginWithScatters(Cells cells) = 0;  // until the first re-spin
  virtual Routine ShowEnd() = 0;                       // until the win is paid
  virtual std::pair<std::int64_t, std::string> TotalWin() const = 0;
  virtual void OnBackToFreeSpins(bool areSpinsLeft) {}

  Routine checkForFreeSpinsFromScatters(Cells cells);
  Ref<Object> TakeScatterTarget();  // none, and an error, when the bar lacks it

  Ref<Object> StickyContainer_TEMPLATE;
  Ref<Animator> ScatterAccumulationBar, TextAnnouncementObject;
  std::vector<Ref<Object>> scattersTargets;
  int symbolOnStickyLayer = 3;

  Ref<Slot> slot;
  ReSpinRound _round;
  ReSpinRound::Answer results;
  std::map<objectLogic::Cell, StickySymbol> stickySlotSymbols;
  int currentScatters = 0;

 private:
  void initBonus();
  Routine Begin(Cells scatters);
  Routine spinReels();
  void setResult(ReSpinRound::Answer answer);
  Routine FinishReSpin();
  void checkForStickySymbols(std::vector<std::vector<int>>& grid);
  void createStickySymbol(int symbolIndex, objectLogic::Cell cell);
  Routine showEndFeature();
  void ReturnToFreeSpins();
  void unloadBonus();

  BOOST_DESCRIBE_CLASS(StickyBonus, (Designed), (),
                       (StickyContainer_TEMPLATE, ScatterAccumulationBar, TextAnnouncementObject, scattersTargets,
                        symbolOnStickyLayer),
                       ())
};
