/*
 * Answers from the current play state and the memory flag whether something may open now. A login
 * clears the flag and reads anew whether the user's switch turns the watch on; a warning from the
 * engine then sets it, and it holds until the next login data. Without that switch a warning
 * changes nothing.
 */
#include "kit/ShouldDoService.h"

#include "core/StartState.h"
#include "core/log.h"
#include "records/PlayState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

namespace General::PopupSystem {
namespace {

constexpr std::array<std::string_view, 1> ENVELOPE_PROGRESSION_IGNORED_SLOTS{"1131"};

// The engine tells only components of low memory.
class MemoryWatch : public Component {
  void OnLowMemory() override { ShouldDoService::Instance().OnLowMemory(); }
};

}  // namespace

void ShouldDoService::Initialize() {
  StartState::OnUserLoginComplete.AddSingle({this, &ShouldDoService::OnLoginDataReady});
  if (GameManager::Instance) GameManager::Instance->GetObject().GetOrAdd<MemoryWatch>();
  // The login may have been completed before this subscription, so what is there already is read
  // at once.
  OnLoginDataReady();
}

void ShouldDoService::OnLoginDataReady() {
  auto& user = GameState::user;
  _isLowMemory = false;
  _watchesMemory = user && user->enableBySwitch && user->enableBySwitch->lowMemoryFeature;
}

// Asking writes to the log, so the order of the conditions in the callers matters: those for
// level-up and trick perk ask only when the slot allows the pop-up.
bool ShouldDoService::IsLowMemory(const std::string& feature) const {
  if (_isLowMemory) log::Error("Low Memory on device, did not display " + feature + ".");
  return _isLowMemory;
}

bool ShouldDoService::ShouldAutoOpenMissionRoyal() const {
  return ShouldAutoOpenMaze() && !PlayState::arePetsMissionsActive;
}

bool ShouldDoService::ShouldAutoOpenMaze() const {
  return !PlayState::isInSurvivorSlot && !PlayState::isInQuestSlot;
}

bool ShouldDoService::ShouldAutoOpenEnvelopes() const {
  // Memory comes first here and is logged even where the slot would refuse. In a survivor slot
  // envelopes still open if the pop-up count is above zero.
  return !IsLowMemory("Envelopes") && (PopupManager::CheckForExitingPopupsCount() > 0 || !PlayState::isInSurvivorSlot);
}

bool ShouldDoService::ShouldAutoOpenLevelUpPopup() const {
  return !PlayState::isInSurvivorSlot && !IsLowMemory("LevelUp");
}

bool ShouldDoService::ShouldAutoOpenTrickPerkPopup() const {
  return !PlayState::isInSurvivorSlot && !IsLowMemory("TrickPerk");
}

bool ShouldDoService::ShouldShowSlotHuntPopup() const {
  return !PlayState::isInSurvivorSlot;
}

bool ShouldDoService::ShouldShowEnvelopeSlotTooltip() const {
  // The recent slot's id counts only while a slot is on the screen.
  bool isIgnored =
      ShownScene::IsSlot() && std::ranges::count(ENVELOPE_PROGRESSION_IGNORED_SLOTS, GameState::RecentSlotSceneID) > 0;
  return !PlayState::isInSurvivorSlot && !isIgnored;
}

bool ShouldDoService::ShouldShowUnlockSlotPopup() const {
  return !PlayState::isInSurvivorSlot;
}

}  // namespace General::PopupSystem
