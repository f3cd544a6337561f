// The lounge's free coins: counts down to them, then offers them.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/lounge/LoungeRecords.h"

// Holds the state of one room bonus at a time: whoever has the bonus data passes it to
// SetRoomBonus, and the class itself moves on from waiting to ready to collected.
class RoomBonusCoinCollector : public Designed {
 public:
  void SetRoomBonus(const objectLogic::RoomBonus& bonus);
  void OnReadyToCollect();
  void ToggleRoomBonus(bool state) { GetObject().SetActive(state); }

 private:
  void OnStart() override;
  void CollectBonus();

  Ref<Object> CoinsStartPosition;
  Ref<Button> CollectButton;
  Ref<Text> RoomBonusPrizeText, RoomBonusTimerText;
  // The timer flag stays true after the countdown has ended, until the bonus is collected.
  bool isReadyToCollect = false, isTimerRunning = false;
  BOOST_DESCRIBE_CLASS(RoomBonusCoinCollector, (Designed), (), (),
                       (CoinsStartPosition, CollectButton, RoomBonusPrizeText, RoomBonusTimerText))
};
