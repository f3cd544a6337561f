// The link bonus of Ember Forge: each cell spins by itself until a coin locks it, and at the end all coins are counted.
#pragma once

#include "engine/text/Text.h"
#include "slots/machines/1155/LinkReel1155.h"
#include "slots/machines/common/LinkCoins.h"
#include "slots/machines/common/ReSpinRound.h"
#include "ui/PopupBase.h"

class Slot;

class LinkFeatureBonus1155 : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;  // true: it goes on from an earlier visit

 private:
  using Cell = objectLogic::Cell;

  void OnRemoved() override { RemoveReelsMask(); }
  Routine Play(AnyData data);

  // ---- The board (LinkFeatureBonus1155Board.cpp)
  void ReadBoard();
  void CreateLinkIndependentReels();
  void CreateReelAtPosition(Cell cell);
  Ref<SlotSymbol> CreateSymbolFunction(int symbolId, Cell cell);
  int randomIndexInListWithValue(int value);
  Routine ShowWin(double delay);
  Ref<SlotSymbol> LockedSymbolOf(const objectLogic::WinTable& coin) const;
  static void SetWinSymbol(const Ref<SlotSymbol>& symbol, std::int64_t win, std::string_view anim);
  static void SetDoubleSymbol(const Ref<SlotSymbol>& symbol, std::string_view anim);
  void HideSlotSymbols(bool hide);
  void RemoveReelsMask();
  void LeaveBoardOnReels();

  // ---- Its spins and its end
  Routine OnSpinBegin();
  Routine SendSpinRequest();
  void changeRemainingSpins(int spinsLeft);
  Routine PlayAnimations();
  Routine StopReels();
  Routine ShowDouble();
  Routine ShowEndAnimation();
  void CountCoin(const objectLogic::WinTable& coin, std::int64_t before) const;
  Routine PayJackpotCoin(objectLogic::WinTable coin);
  void CheckForGrandPopup();
  void ShowEndPopup();
  void Unload();

  Ref<Object> independentReelMask;  // the template of what lies behind the cells
  Ref<Text> spinsText;
  Ref<Object> spinsObj;
  Ref<Object> StartPopupTemplate, GrandPopupTemplate, EndPopup;
  Ref<SymbolPool1155> linkPool1155;

  Ref<Slot> slot;
  ReSpinRound _round;
  ReSpinRound::Answer _response;  // of the last step; none when that has failed
  Grid<int> _grid;
  linkCoins::Table _wins;  // every coin on the board
  std::shared_ptr<std::vector<int>> _strip;
  std::map<Cell, Ref<LinkReel1155>> spinReels, stopReels;  // a cell is in one of the two
  Ref<Object> linkMask;
  int _leftSpinsCounter = 3;
  bool startGame = false;  // the board is that of an earlier visit, on which a double has done its work
  bool _isStarted = false, _isAsking = false;

  BOOST_DESCRIBE_CLASS(LinkFeatureBonus1155, (PopupBase), (), (),
                       (independentReelMask, spinsText, spinsObj, StartPopupTemplate, GrandPopupTemplate, EndPopup,
                        linkPool1155))
};
