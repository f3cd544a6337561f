// Whether something may open by itself now: not in the middle of a tournament, often not in a quest, and nothing large
// once the device has run short of memory.
#pragma once

#include <string>

#include "core/VoraSingleton.h"

namespace General::PopupSystem {

class ShouldDoService : public VoraSingleton<ShouldDoService> {
 public:
  void Initialize();

  bool ShouldAutoOpenMissionRoyal() const;
  bool ShouldAutoOpenMaze() const;
  bool ShouldAutoOpenMiniGame() const { return ShouldAutoOpenMaze(); }
  bool ShouldAutoOpenPetMissions() const { return ShouldAutoOpenMaze(); }
  bool ShouldAutoOpenEnvelopes() const;
  bool ShouldAutoOpenLevelUpPopup() const;
  bool ShouldAutoOpenTrickPerkPopup() const;
  bool ShouldShowSlotHuntPopup() const;
  bool ShouldShowEnvelopeSlotTooltip() const;
  bool ShouldShowUnlockSlotPopup() const;

  bool IsLowMemory(const std::string& feature) const;  // logs what is not shown for that
  void OnLowMemory() { _isLowMemory = _watchesMemory; }

 private:
  void OnLoginDataReady();

  bool _watchesMemory = false, _isLowMemory = false;
};

}  // namespace General::PopupSystem

using General::PopupSystem::ShouldDoService;
