/*
 * Darkens the reels when free spins start and flashes premade tiles at random, each labelled with
 * a coin amount. OnCreated stores the tiles' home positions, which RandomizePremadeSpins puts back
 * on each tick, so it has to run first.
 */
#include "slots/machines/1141/SlotGame_1141.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(SlotGame_1141);

namespace {

// 999,999 still goes through ToText; 1,000,000 is the first amount to take the other format.
std::string LabelOf(std::int64_t coins) {
  return coins > 999'999 ? Utils::ToNumberFormatted(coins, 2) : ToText(coins, "N0");
}

}  // namespace

void SlotGame_1141::OnCreated() {
  for (auto& tile : premadeSpinsObjs) originalPos.push_back(tile->place.LocalPosition());
}

void SlotGame_1141::OnFreeSpinsStart(int, bool) {
  blackBG->SetActive(true);
  // The ticks run from 2.3 s to 12.1 s (2.3 + 49 × 0.2). A tick that picks a tile still lit starts
  // nothing new.
  Every({.every = 0.2, .first = 2.3, .times = 50}, this, {this, &SlotGame_1141::RandomizePremadeSpins});
  ShowDiamonds(1.9, 11, [this] { blackBG->SetActive(false); });
}

void SlotGame_1141::RandomizePremadeSpins() {
  if (premadeSpinsObjs.empty() || !slot->SpinResponse) return;  // which says what the coins are worth
  auto pick = static_cast<std::size_t>(Random::Int(0, std::ssize(premadeSpinsObjs)));
  for (std::size_t tile = 0; tile < premadeSpinsObjs.size(); ++tile)
    premadeSpinsObjs[tile]->place.SetLocalPosition(originalPos[tile]);
  if (premadeSpinsObjs[pick]->IsActive()) return;
  StartPremadeSpinsEffect(pick);
  for (auto& tile : premadeSpinsObjs) {
    if (tile->IsActive()) break;
    tile->place.SetLocalPosition(Random::Pick(premadeSpinsObjs)->place.LocalPosition());
  }
}

void SlotGame_1141::StartPremadeSpinsEffect(std::size_t index) {
  Ref<Object> tile = premadeSpinsObjs[index];
  tile->SetActive(true);
  auto parts = tile->GetAllInChildren<Graphic>();
  for (auto& part : parts) {
    Tweens::KillOf(part);  // its last fade may still run
    part->color = Color::White();
  }
  if (auto label = tile->GetInChildren<Text>()) label->Set(LabelOf(slot->GetAmountForSymbol(0, 0)));
  tile->Get<Animator>()->SetTrigger("playwin");
  // The tile is switched off 1.6 s after it lit, 0.1 s before its 0.5 s fade would end.
  After(1.2, this, [this, tile, parts] {
    for (auto& part : parts) Tween::Fade(part, 0, 0.5);
    After(0.4, this, [tile] { TurnOffObj(tile); });
  });
}
