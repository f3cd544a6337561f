// The genies of one kind on the main screen: how many, and how long the first of them stays.
#pragma once

#include "core/Names.h"
#include "engine/basics/Guid.h"
#include "engine/content/Designed.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/albums/AlbumRecords.h"

class WildGenieButton : public Designed {
 public:
  Action<> OnGenieButtonTimerEndedEvent, OnWildGenieButtonClicked;

  void SetWildGenieButton(const objectLogic::GenieStampData& activeWildGenie, int genieStampsCount);

 private:
  void OnClick();

  Ref<engine::Button> Button;
  Ref<Text> TimerText, AmountText;
  Guid _timerGUID;

  BOOST_DESCRIBE_CLASS(WildGenieButton, (Designed), (), (), (Button, TimerText, AmountText))
};
