// Royal Nile: a king and a queen in one row turn it into coins, and six coins begin the lucky link.
// The end of every spin waits until the machine has shown all that.
#pragma once

#include <array>

#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "slots/engine/SlotCallbacks.h"
#include "slots/engine/jackpots/JackpotHandler.h"
#include "sound/SoundControl.h"

class LuckyLinkWinPanel1164;
class RoyalCoin;
namespace objectLogic {
struct JackpotObject;
}

class SlotGame_1164 : public SlotCallbacks {
 public:
  static void AddSortingGroupToObject(const Ref<Object>& object);

  bool IsRoyalMatch() const;
  void PlayMusic(bool plays);  // it goes on where it was; free spins have a tune of their own, which never rests
  // Goes on at once, unless the coin is a jackpot: then after its pop-up.
  void CheckForJackpot(const Shared<objectLogic::JackpotObject>& win, Action<> goOn);

 private:
  using Cell = objectLogic::Cell;
  using JACKPOTS_SYMBOLS = JackpotID;
  static constexpr int SYMBOL_10 = 10, SYMBOL_11 = 11, SYMBOL_12 = 12;  // queen, king, scatter
  static constexpr int SYMBOL_13 = 13, SYMBOL_16 = 16, SYMBOL_29_BIG_COIN = 29;
  static constexpr int Rows = 3, Reels = 5;
  static constexpr const char* ROYAL_MATCH_INTRO_ANIM = "GD_ExtraSpins_In";
  static constexpr const char *ROYAL_COIN_APPEAR_SOUND = "RoyalCoinAppear",
                              *ROYAL_COIN_DISAPPEAR_SOUND = "RoyalCoinDisappear";
  static constexpr const char *COIN_IN_TRIGGER = "Coin_In", *COIN_OUT_TRIGGER = "Coin_Out", *BOUNE_TRIGGER = "Bounce";

  struct HeldCoin {
    Cell cell;
    Ref<RoyalCoin> coin;
  };

  // ---- The spin (SlotGame_1164.cpp)
  void OnInitializing() override;
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void InitSpecialSymbolFlags();
  std::int64_t OnGetAmountForSymbol(int rowIndex, int reelKey) override;
  void OnSpecialSymbolLanded(SetsType type, const Ref<Object>& symbolObject, int count) override;
  void PlaySpecialSymbolAnimation(SlotSymbol& symbol);
  void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) override;
  void StartBonusGame();
  void TintAllSymbols(bool shouldDarken);

  void OnReachedEndOfSpin() override;
  void OnAnimatingBonusSymbol() override;
  void OnShowFreeSpinsSymbolsWin() override;
  void OnShowFreeSpinsPopup(const Ref<Object>& popup) override;
  void EndSpinWith(Action<> step);
  void OpenGate();  // the end of the spin may come
  Routine WaitForProcessToEnd(Action<> step);

  void OnFreeSpinsStart(int number, bool fromStart) override;
  void OnFreeSpinsEnd() override;
  void DoFreeSpinsTransition();
  void ToggleFreeSpinsAnimationTransition(bool state, const Action<>& goOn);

  // ---- The royal match, and the flight of coins (RoyalMatch.cpp)
  Routine PlayRoyalMatch();
  std::vector<Cell> GetRoyalMatchCoinsPositions() const;
  std::vector<objectLogic::SymbolWorth> GetCoinItemWinnings() const;
  void DarkenBoardOnRoyalMatch();
  float CreateRoyalMatchObjects();  // how long the plates take
  float CreatePlate(Cell first, std::size_t cells);
  Routine StartFlyingCoinsProcess();
  Routine CollectCoin(HeldCoin held, objectLogic::SymbolWorth worth);
  void StartCoinFlyingAnimation(const Ref<Object>& coin, std::int64_t amount);
  void RemovePlates();
  void ResetRoyalMatchProcess();
  void Reset();

  Ref<RoyalCoin> HeldAt(Cell cell) const;
  Ref<RoyalCoin> CreateRoyalCoinObject(Cell cell);  // none when one is held there
  Ref<Object> CloneObject(Cell cell);
  Ref<Object> GetCoinSymbolObject() const;
  void OnShowEndFeatureSequenceEventHandler();
  void CheckForRoyalCoinsOnReels();
  void OnBonusGameFlyCoinEventHandler(const objectLogic::WinTable& entry, std::int64_t amount);

  Ref<Object> _royalMatchIntroObject, _coinTargetObject;
  Ref<Animator> _royalMatchIntroObjectAnimator, _freeSpinBackgroundAnimator;
  std::vector<Ref<Object>> _royalMatchObjects, _royalMatchWithBonusObjects;  // for two cells, three, and so on
  std::vector<SoundControlPtr> _royalMatchSound, _royalMatchWithBonusSound;
  Ref<Object> MiniJackpotTemplate, MinorJackpotTemplate, MajorJackpotTemplate;
  Ref<LuckyLinkWinPanel1164> _luckyLinkWinPanel;
  Ref<Object> _musicsRest;

  std::vector<Ref<Animator>> _plateAnimators;
  std::vector<HeldCoin> _flyingCoinsList;
  bool _isReadyToShowPopups = false, _isDoneWithJackpot = false, _isBonusGame = false;
  int _scatterCount = 0;
  std::array<bool, Rows> _hasSeenQueenRowArray{}, _hasSeenKingRowArray{};
  Routine _endOfSpin;

  BOOST_DESCRIBE_CLASS(SlotGame_1164, (SlotCallbacks), (), (),
                       (_royalMatchIntroObject, _coinTargetObject, _royalMatchIntroObjectAnimator,
                        _freeSpinBackgroundAnimator, _royalMatchObjects, _royalMatchWithBonusObjects, _royalMatchSound,
                        _royalMatchWithBonusSound, MiniJackpotTemplate, MinorJackpotTemplate, MajorJackpotTemplate,
                        _luckyLinkWinPanel))
};
