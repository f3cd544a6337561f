// Shows the paying lines of a spin: all together, or one after the other until the next spin.
#pragma once

#include "engine/motion/Job.h"
#include "slots/engine/SlotEvents.h"

class Slot;

enum class PlayingWinsState { starting = 0, playing, between, suspended, playingAll, none };

class SlotWins : public Component {
 public:
  float showWinTime = 2, delayBetweenShowingWins = 0.25f;
  bool pause = false;
  PlayingWinsState playingstate = PlayingWinsState::starting;
  SlotWinDataPtr currentWin;

  void reset();
  void showAllWins();

 protected:
  void OnCreated() override;

 private:
  void OnSlotStateChangeTo(SlotState state);
  void GoOn();
  void ShowNextWin();
  void EndWin();
  void EndDelay();

  Ref<Slot> slot;
  int winLineOffset = -1;
  bool cycled = false;
  Job _timer;

  BOOST_DESCRIBE_CLASS(SlotWins, (Component), (showWinTime, delayBetweenShowingWins, pause), (), ())
};
