/*
 * Builds reels that stand on scene anchors and moves them down one symbol height at a time.
 * CreateSlotReel puts each reel on its anchor; since the reel itself moves during a spin, symbols
 * are placed by where the anchor lies in the reel's own space. InitiateSpin and MoveNextSymbol
 * each end in OnNextSymbol, while FinalMove ends in Finish, which brings the reel home.
 */
#include "slots/machines/1160/SlotReel_1160.h"

#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "sound/GameSounds.h"
#include "sound/VoraSoundManager.h"

namespace Vora::Slots::zeus_1160 {

REGISTER_COMPONENT(SlotOverrides_1160);
REGISTER_COMPONENT(SlotReel_1160);

Ref<SlotReel> SlotOverrides_1160::CreateSlotReel(Slot& slot, int reelIndex) {
  auto object = Object::Make("Reel" + std::to_string(reelIndex), slot.GetObject(), false);
  auto reel = object->Add<SlotReel_1160>();
  // Reels count from 1 and anchors from 0: index 0 makes reel 1, which Anchor() looks up at 1 - 1
  // = 0.
  reel->reelIndex = reelIndex + 1;
  object->place.SetWorldPosition(ReelAnchors.at(reelIndex)->place.WorldPosition());
  // Switched on last, when the reel has its index and its place.
  object->SetActive(true);
  return reel;
}

// ---- Places

Ref<SlotOverrides_1160> SlotReel_1160::Overrides() const {
  return slot->Get<SlotOverrides_1160>();
}

Vec2 SlotReel_1160::AnchorFromHere() const {
  return GetPlace().WorldToLocal(Anchor()->place.WorldPosition());
}

void SlotReel_1160::CalculateSymbolDimensions() {
  symbolHeight = symbolWidth = Overrides()->SymbolHeight;
  numberOfRows = slot->reelViewHeight();
}

void SlotReel_1160::SetSymbolYPos(const Ref<Object>& symbol, int slotPosition) {
  // Centres the reel on its anchor: with a reelHeight of 5, positions 0 to 4 give -2 to 2 cells,
  // so position 2 sits on the anchor itself.
  float cells = static_cast<float>(slotPosition) - static_cast<float>(slot->reelHeight - 1) / 2;
  symbol->place.SetLocalPosition(AnchorFromHere() + Vec2{0, cells * symbolHeight});
}

// ---- Turning

void SlotReel_1160::InitiateSpin() {
  Overrides()->Pillars->StopAnimating();
  reelInitSpinTween =
      MoveDown(symbolHeight, 0.5).Delay(StartDelay()).Ease(Ease::InBack).OnDone([this] { OnNextSymbol(); });
}

void SlotReel_1160::MoveNextSymbol() {
  // The second argument is a duration, as in FinalMove, so halving it makes the reel turn twice as
  // fast during anticipation.
  reelSpinTween =
      MoveDown(symbolHeight, anticipation ? speed / 2 : speed).Ease(Ease::Linear).OnDone([this] { OnNextSymbol(); });
}

void SlotReel_1160::FinalMove(float duration) {
  stopReelTween = MoveDown(symbolHeight, duration).Ease(slot->reelEase).OnDone([this] { Finish(); });
}

// The reel goes back to its anchor, and leaves its symbols where they are seen.
void SlotReel_1160::Finish() {
  OnReelStopped();
  // Measured before the reel goes back, as afterwards the anchor would lie at zero and the symbols
  // would jump. A reel 3 units below its anchor has a drift of 3, and a child at height 3 ends at
  // 0.
  Vec2 drift = AnchorFromHere();
  GetPlace().SetWorldPosition(Anchor()->place.WorldPosition());
  GetObject().ForEachChild([&](Object& child) { child.place.SetLocalPosition(child.place.LocalPosition() - drift); });
}

// ---- Anticipation

Ref<Object> SlotReel_1160::StartAnticipation(bool) {
  // Copied once; further calls get the same one until StopAnticipation lets go of it.
  if (!_anticipator) _anticipator = Object::Copy(Overrides()->AnticipatorPrefab, Anchor())->Get<Anticipator_1160>();
  return _anticipator->GetObject();
}

void SlotReel_1160::PlayAnticipationSound() {
  if (auto music = GameSounds::instance->GetControl(SOUNDS_NAMES::other, "spinMusic_1"))
    VoraSoundManager::Instance->PauseEffect(music);
  SlotReel::PlayAnticipationSound();
}

void SlotReel_1160::StopAnticipation() {
  if (!_anticipator) return;
  std::exchange(_anticipator, nullptr)->Stop();
  StopAnticipationSound();
}

// ---- A symbol as high as the reel

void SlotReel_1160::PositionSpreadedSymbol() {
  spreadedSymbol->place.SetLocalPosition(AnchorFromHere() + Vec2{-0.1f, 0.03f});
  spreadedSymbol->place.SetLocalScale(1);
  Overrides()->Pillars->Animate();
}

// The spread symbol rides out of the window with the reel.
void SlotReel_1160::MoveSpreadedSymbol() {
  // The field is emptied now, so it is free for another spread symbol while the callback keeps
  // this one until it goes back to the pool.
  After(StartDelay() + 1, this,
        [this, spread = std::exchange(spreadedSymbol, nullptr)] { slot->returnSpreadedToPool(spread); });
}

}  // namespace Vora::Slots::zeus_1160
