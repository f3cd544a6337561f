// One column of a machine. The reel moves down a cell at a time; after each step its lowest symbol leaves and a new one
// comes on top: any, while it waits, and the server's column, lowest row first, once it is told to stop.
//
// A "slot position" counts cells from the bottom; the list of symbols begins at the top. Lengths are in the machine's
// own units.
#pragma once

#include "core/Names.h"
#include "engine/motion/Tween.h"
#include "slots/engine/ReelFiller.h"

class Slot;
class SlotSymbol;
namespace objectLogic {
struct Position;
}

class SlotReel : public Component {
 public:
  static constexpr int ANY_SYMBOL = 999;  // in a result
  static inline Event<int> OnReelDoneSpinning;

  int reelIndex = 0;  // from 1
  bool isWildReel = false;
  std::vector<Ref<SlotSymbol>> symbols;
  float symbolHeight = 0, symbolWidth = 0, symbolPadding = 0, reelPadding = 0, heightOffset = 0, widthOffset = 0;
  int numberOfRows = 3;
  float speed = 0;  // seconds for a step
  bool snapped = false, stopped = true, isStopping = false, anticipation = false;
  Ref<Object> spreadedSymbol;
  std::set<int> heldRows;  // their special symbols stay for this re-spin

  void SpinReel(float spinTime);
  void StopSpinning();
  void snapReel();  // without waiting for the reel to its left
  void SetAnticipation(bool customFrame, bool isJackpot);
  int getSymbol(bool final);

  Ref<SlotSymbol> SymbolAt(int row) const;  // none outside the reel
  Vec2 GetIndexPosition(int row) const;     // for what lies over that cell, as a child of the machine
  int CountSymbols(int symbolIndex) const;
  std::vector<Ref<SlotSymbol>> GetProgressBarSymbols() const;
  void AnimateSymbol(int row, bool isLast, bool isSpecial, bool noWinFrame, const std::string& animation = "playwin");
  void TintAllSymbols(bool isActive);  // true lights them
  void TintAllSymbolsWithException(const std::string& name, bool isActive);
  void EnableAllSymbols(bool shown);
  void ShowSpreadedSymbol(bool fade, bool animateWithoutFade);

  // Copies that stand still while the reel turns, by the list position of their symbol.
  const std::map<int, Ref<Object>>& GetStickySymbols() const { return stickySymbols; }
  std::vector<objectLogic::Position> GetStickySymbolsPositions() const;  // col: the reelIndex; row: the list position
  void AnimateStickySymbols();
  void RemoveStickySymbols();

  virtual void SetSymbolYPos(const Ref<Object>& symbol, int slotPosition);
  virtual void PlayAnticipationSound();
  void OnReelStopped();

 protected:
  void OnEnabled() override;

  // A machine's own reel replaces these one by one.
  virtual void CalculateSymbolDimensions();
  virtual void SetReelXPosition();
  virtual void InitiateSpin();             // ends in OnNextSymbol
  virtual void MoveNextSymbol();           // ends in OnNextSymbol
  virtual void FinalMove(float duration);  // comes to OnReelStopped, once
  virtual Ref<Object> StartAnticipation(bool isJackpot);
  virtual void StopAnticipation();
  virtual void PositionSpreadedSymbol();
  virtual void MoveSpreadedSymbol();
  virtual void checkForStickySymbols();
  virtual void checkForLinkedFeatureStickySymbols();

  // And builds them from these.
  Tween MoveDown(float distance, double seconds);  // goes on evenly from the move before
  void OnNextSymbol();
  float CellHeight() const { return symbolHeight + symbolPadding; }
  float LocalYOf(int slotPosition) const;  // for a child of the reel, wherever the reel is by now
  float StartDelay() const { return static_cast<float>(reelIndex) / 7; }
  void StopAnticipationSound();

  Ref<Slot> slot;
  int finalSymbolsDisplayed = 0;  // rows of the result that are still to come
  int symbolsSpinRemaining = 0;
  std::map<int, Ref<Object>> stickySymbols;
  Tween reelInitSpinTween, reelSpinTween, stopReelTween;

 private:
  struct Choice {
    int symbolIndex = 0;
    int row = -1;  // in the result
    bool isOfResult = false;
  };

  void FillColumn();
  float HeightOf(int slotPosition) const;
  void Recentre();
  void Advance();
  Choice ChooseNext();
  Choice ChooseFromResult();
  Ref<SlotSymbol> createSymbol(int slotPosition, Choice choice);
  void ReportLandedSymbols();
  void EndAnticipation();
  void RemoveSpreadedSymbol();
  Ref<SlotSymbol> Stick(int row);

  ReelFiller _filler;
  std::optional<float> _restY;
  bool _isStopAsked = false;
  Tween _move;
  Job _anticipationEnd;

  BOOST_DESCRIBE_CLASS(SlotReel, (Component), (reelIndex), (), ())
};
