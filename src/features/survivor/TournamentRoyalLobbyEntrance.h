// The survivor tournament's tile in the lobby: its machine under a countdown. A tap joins, and leads into the machine.
#pragma once

#include "core/VoraMonoton.h"
#include "engine/motion/Job.h"
#include "engine/motion/Routine.h"
#include "engine/text/Text.h"

class DownloadSign;
class LobbySlotIcon;

namespace Vora::TournamentRoyal {

class TournamentRoyalLobbyEntrance : public VoraMonoton<TournamentRoyalLobbyEntrance> {
 public:
  void Initialize();
  void ClickOnEntrance();

 private:
  void SlotIconClickHandler();
  bool AreStoredElseFetch();
  void OnStatusUpdated();
  void SetupSlotIcon();
  void StartTimerRoutine();
  void SetHeaderLabel();
  Routine EnterOnceStored();
  void EnterTournamentRoyalSlot();

  Ref<Text> _headLabel;
  Ref<Object> _slotParent, _downloadPlace;
  Ref<LobbySlotIcon> _slotIcon;
  Ref<DownloadSign> _downloadObject;
  Job _timerRoutine, _joining;
  Routine _entering;

  BOOST_DESCRIBE_CLASS(TournamentRoyalLobbyEntrance, (Component), (), (), (_headLabel, _slotParent, _downloadPlace))
};

}  // namespace Vora::TournamentRoyal
