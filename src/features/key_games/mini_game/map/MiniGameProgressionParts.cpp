/*
 * Shows a player's progress on the map by unlocking pieces, raising flags and moving a marker
 * between pieces. The control takes the stage from the manager, and the manager's
 * AdvancedToNextPage flag decides between placing the marker at once and letting it travel.
 * ShowWhereItWas draws the position before the move and leaves that flag set; UpdateSetup then
 * clears it and starts the move. Pieces pass their unlocking on through events, so those without a
 * stage follow the piece they are linked to.
 */
#include "features/key_games/mini_game/map/MiniGameProgressionParts.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"

namespace Features::MiniGame {

REGISTER_COMPONENT(MiniGameProgressionPart);
REGISTER_COMPONENT(MiniGameEmptyProgressionPart);
REGISTER_COMPONENT(MiniGameProgressionPartsControl);

void MiniGameProgressionPart::UnlockPartWithAnimation() {
  OnUnlockWithAnimation();
  PartAnimator->SetTrigger(UNLOCK_PART);
}

void MiniGameProgressionPart::UnlockedPartIdle() {
  OnUnlockIdle();
  PartAnimator->SetTrigger(UNLOCKED_IDLE);
}

// UnlockedPartIdle and UnlockPartWithAnimation raise this piece's own events too, so further empty
// pieces can hang on it in a chain. A ring of links would never end.
void MiniGameEmptyProgressionPart::OnEnabled() {
  AfterThisProgressionPart->OnUnlockIdle.Add(this, [this] { UnlockedPartIdle(); });
  AfterThisProgressionPart->OnUnlockWithAnimation.Add(this, [this] { UnlockPartWithAnimation(); });
}

void MiniGameEmptyProgressionPart::OnDisabled() {
  if (!AfterThisProgressionPart) return;
  AfterThisProgressionPart->OnUnlockIdle.RemoveAllOf(this);
  AfterThisProgressionPart->OnUnlockWithAnimation.RemoveAllOf(this);
}

// Without stage data this is 0. A finished event gives 15, which finds a piece only if the list
// holds at least sixteen.
int MiniGameProgressionPartsControl::Stage() const {
  if (_miniGameCoreManager->IsUserFinishedMgFeature()) return MiniGameCoreManager::MAX_STAGE_COUNT;
  return _miniGameCoreManager->UserStage() ? _miniGameCoreManager->UserStage()->stage : 0;
}

// A new round begins on its first piece, with nowhere to come from.
bool MiniGameProgressionPartsControl::IsAdvancing() const {
  return _miniGameCoreManager->AdvancedToNextPage && !_miniGameCoreManager->IsUserFinishedMgFeature() && Stage() > 0 &&
         GetPartByIndex(Stage());
}

MiniGameProgressionPartsControl::Part MiniGameProgressionPartsControl::GetPartByIndex(int index) const {
  return index >= 0 && index < std::ssize(parts) ? parts[index] : nullptr;
}

void MiniGameProgressionPartsControl::ShowWhereItWas(const Ref<MiniGameCoreManager>& manager) {
  _miniGameCoreManager = manager;
  if (IsAdvancing()) exploreParentBtn->SetActive(false);  // until the ship is there
  int stage = Stage() - IsAdvancing();
  if (!GetPartByIndex(stage)) return;
  ShowFinishedIndicators(stage);
  PlaceMarker(stage);
}

void MiniGameProgressionPartsControl::UpdateSetup(const Ref<MiniGameCoreManager>& manager) {
  _miniGameCoreManager = manager;
  // Read before the flag is cleared below, since IsAdvancing depends on it. With the flag down,
  // the next setup places the marker directly.
  bool isAdvancing = IsAdvancing();
  manager->AdvancedToNextPage = false;
  // While advancing to stage 4, flags go up on pieces 0 to 3 and piece 4 shows without; its flag
  // waits for the marker.
  ShowFinishedIndicators(Stage() - isAdvancing);
  TurnMarker(Stage());
  if (!manager->IsFirstTimeStageState())
    exploreParentBtn->SetActive(!isAdvancing && !manager->IsUserFinishedMgFeature());
  isAdvancing ? MoveFromPreviousStage(Stage()) : PlaceMarker(Stage());
}

// The pieces that were reached have their flag; the next one shows without.
void MiniGameProgressionPartsControl::ShowFinishedIndicators(int stage) {
  if (!GetPartByIndex(stage)) return;
  for (int index = 0; index <= stage + 1; ++index) {
    auto part = GetPartByIndex(index);
    if (!part) continue;
    if (index <= stage) part->ShowFinishedIndicator();
    part->UnlockedPartIdle();
  }
}

void MiniGameProgressionPartsControl::TurnMarker(int stage) {
  if (_flippedOnce) return;
  // Each turning stage already reached multiplies the scale again. With a factor of -0.8, a scale
  // of 1 becomes -0.8 after one and 0.64 after two; the height takes the absolute value, so the
  // marker is mirrored but never upside down.
  for (int turningStage : stageIndexesToScaleAfterPassed) {
    if (turningStage > stage) continue;
    float scale = playerMarker->place.LocalScale().x * playerMarkscaleFactorBy;
    playerMarker->place.SetLocalScale({scale, std::abs(scale)});
    _flippedOnce = true;
  }
}

void MiniGameProgressionPartsControl::PlaceMarker(int stage) {
  if (auto part = GetPartByIndex(stage)) return playerMarker->place.SetLocalPosition(part->GetPlace().LocalPosition());
  log::Error("{0}: Can't move player's marker since progressionPart is NULL for stageIndex = {1}",
             "MiniGameProgressionPartsControl", stage);
}

void MiniGameProgressionPartsControl::DoUnlockAnimationForPartByIndex(int index) {
  if (auto part = GetPartByIndex(index)) part->UnlockPartWithAnimation();
}

void MiniGameProgressionPartsControl::MoveFromPreviousStage(int stage) {
  DoUnlockAnimationForPartByIndex(stage + 1);
  PlaceMarker(stage - 1);
  MiniGameCoreManager::PlayMiniGameSound(_sailingSound);
  // The stage is captured by value, so the target stays the same through the wait.
  After(1.5, this, [this, stage] { DoMovePlayerMarkToPartPos(GetPartByIndex(stage), 3); });
}

// The piece must exist; IsAdvancing has checked that before a move begins.
void MiniGameProgressionPartsControl::DoMovePlayerMarkToPartPos(const Part& part, double seconds) {
  MiniGameCoreManager::PlayMiniGameSound(_playerMarkerMovesSound);
  Tween::MoveLocal(playerMarker, part->GetPlace().LocalPosition(), seconds)
      .Ease(Ease::InOutSine)
      .OnDone({this, [this, part] {
                 part->ShowFinishedIndicator();
                 MiniGameCoreManager::PlayMiniGameSound(_nextEncounterSound);
                 exploreParentBtn->SetActive(true);
                 OnPlayerMarkerReachedPos();
               }});
}

}  // namespace Features::MiniGame
