// Draws the hot zone of a spin and takes over that spin's end: the gems pay, those in the zone are multiplied, and in a
// red zone stones break and bring more. After each of the two phases its jackpots have their pop-ups.
#pragma once

#include "engine/motion/Job.h"
#include "engine/motion/Routine.h"
#include "records/slots/MachineFeatureRecords.h"
#include "slots/machines/1165/HotZoneViews.h"

class Slot;
class SlotGame_1165;
class SlotSymbol;
class GemSymbol;

class HotZoneHandler : public Designed {
 public:
  void ResetCurrentHotZone();

 private:
  using Win = objectLogic::ExtendedWinTable;
  using Gem = Ref<GemSymbol>;

  // Something of the last win that goes when this symbol leaves its reel.
  struct Rider {
    Ref<Object> symbol, object;
  };

  // ---- The zone, and the order of things (HotZoneHandler.cpp)
  void OnCreated() override { RegisterEvents(); }
  void RegisterEvents();
  void InitHotZoneHandler();
  void OnSpinBegin();
  void OnSuppliedResults();
  void OnSymbolReturningToPool(const Ref<SlotSymbol>& symbol);
  void CheckForHotZone();
  Ref<Object> GetHotZoneTemplate(int width, int height) const;
  bool IsExistWinInHotZone() const;
  void ShowPanelMarker(bool isRed);
  void FadeZoneSound();

  void OnReachedEndOfSpin();
  Routine WaitForProcessToEnd();
  Routine CheckAndShowJackpots();
  void ContinueGameProcess() { --_jackpotCounter; }
  void EndCurrentRound();

  // ---- The wins (HotZoneWins.cpp)
  void OnRegularSymbolLanded(int symbol) const;
  void OnSpinDone();
  bool PlayRegularWin(const Win& win);
  void AddWinAmount(const Win& win);
  void EndRegularWinsPhaseProcess();
  void PlayHighestWinSound(const Win& win);
  void EnableHasCompletedJackpotSoundWithDelay(double seconds);

  void StartHotZoneMultiplyProcessForSymbol(const Gem& gem, const Win& win, bool isRed);
  void RunToAmount(const Gem& gem, const Win& win, bool isRed);
  void EndPhase(bool isRed);
  void UpdateTotalWinAmountOnUI(double seconds);

  void CheckForRedZone();
  void RevealRedZone();
  bool BreakStone(const Win& win);
  void PlayRevealedWin(const Gem& gem, const Win& win);
  void Later(double seconds, Action<> step);  // but not after the next spin has begun

  std::vector<Ref<Object>> _hotZoneObjects;  // by HotZoneType
  Ref<Object> _multiplierObject;
  float _jackpotWinSymbolSoundDelay = 4, _freeSpinsCoinSymbolSpecialSoundDelay = 6;
  float _freeSpinsCoinSymbolInRedZoneSpecialSoundDelay = 6, _freeSpinsNotInHotZoneDelay = 1;
  Ref<MultiTextFieldHotZoneView> _gamePanelMultiTextFieldHotZone, _freeSpinsPanelMultiTextFieldHotZone;

  Ref<Slot> _slot;
  Ref<SlotGame_1165> _slotGame;
  std::vector<Win> _winTableWithoutBonus, _jackpotWins;
  Shared<objectLogic::HotZoneData> _hotZoneData;
  Ref<HotZoneView> _currentHotZoneObject;
  std::vector<Rider> _riders;
  std::vector<Job> _steps;
  std::int64_t _totalWinAmount = 0;
  int _jackpotCounter = 0;  // pop-ups that are still to close
  bool _hasProcessStarted = false, _isRegularWinsPhaseDone = false, _isRedWinsPhaseDone = false;
  bool _hasCompletedHighestWinSymbolSound = false, _isHotZoneSoundPlaying = false;

  BOOST_DESCRIBE_CLASS(HotZoneHandler, (Designed), (), (),
                       (_hotZoneObjects, _multiplierObject, _jackpotWinSymbolSoundDelay,
                        _freeSpinsCoinSymbolSpecialSoundDelay, _freeSpinsCoinSymbolInRedZoneSpecialSoundDelay,
                        _freeSpinsNotInHotZoneDelay, _gamePanelMultiTextFieldHotZone,
                        _freeSpinsPanelMultiTextFieldHotZone))
};
