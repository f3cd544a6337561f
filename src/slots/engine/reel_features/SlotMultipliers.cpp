/*
 * Puts multiplier badges on winning cells and shows them while a win with those cells is
 * displayed. MakeBadges builds them hidden from the spin's winning lines, ShowBadges turns on
 * those that belong to the win now shown, and RemoveBadges destroys them when the next spin
 * begins. MakeBadges has to run before ShowBadges, which finds only badges that exist. A badge
 * with a WinMultiplierImage also has its pictures changed to suit the multiplier.
 */
#include "slots/engine/reel_features/SlotMultipliers.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"

REGISTER_COMPONENT(SlotMultipliers);
REGISTER_COMPONENT(WinMultiplierImage);

namespace {

void Show(Object& badge, int multiplier) {
  badge.SetActive(true);
  if (auto text = badge.GetInChildren<Text>()) text->Set(fmt::format("x{}", multiplier));
  if (auto animator = badge.Get<Animator>()) animator->SetTrigger("Start");
  if (auto pictures = badge.Get<WinMultiplierImage>()) pictures->SetWinMultiplierImages(multiplier);
}

void PlaySound(int multiplier, bool isFirstLoop) {
  if (!isFirstLoop || multiplier == 0) return SlotSounds::Play("ReDisplayPayline");
  // 2, 4, 8 and 16 play sounds 1 to 4; another value, such as 3 or 32, plays nothing on the first
  // loop.
  for (int step = 1; step <= 4; ++step)
    if (multiplier == 1 << step) SlotSounds::Play(fmt::format("PaylineDisplayMultiplier{}", step));
}

void Choose(const Ref<SpriteRenderer>& image, const std::vector<SpritePtr>& sprites, int multiplier,
            std::string_view whenNone) {
  if (sprites.empty())
    return log::Error(whenNone, "SlotMultipliers", multiplier, Slot::instance ? Slot::instance->gameId : 0);
  // A negative multiplier is raised to 0 before the root is taken, and 0 gives entry -1. An entry
  // outside the list leaves the picture as it was.
  int entry = static_cast<int>(std::sqrt(std::max(multiplier, 0))) - 1;
  if (image && entry >= 0 && entry < std::ssize(sprites)) image->sprite = sprites[entry];
}

}  // namespace

void SlotMultipliers::OnEnabled() {
  // Leaving before the events are joined means that no badge is made, so MakeBadge can copy the
  // prefab without a check.
  if (!WildMultiplier) return log::Error("SlotMultipliers: Missing multiplier prefab reference!");
  Slot::OnShowMultiplier.Add(this, &SlotMultipliers::MakeBadges);
  Slot::OnLineWinDisplayed.Add(this, &SlotMultipliers::ShowBadges);
  Slot::OnSpinBegin.Add(this, [this](const SlotWinDataPtr&) { RemoveBadges(); });
}

void SlotMultipliers::OnDisabled() {
  Slot::OnShowMultiplier.RemoveAllOf(this);
  Slot::OnLineWinDisplayed.RemoveAllOf(this);
  Slot::OnSpinBegin.RemoveAllOf(this);
}

void SlotMultipliers::MakeBadges() {
  auto slot = Slot::instance;
  if (!slot || !slot->SpinResponse || !slot->IsInOneOf(AllowedModes)) return;
  for (auto& line : slot->SpinResponse->winningLine)
    for (auto& cell : line.list)
      if (cell.multiplier > 0) MakeBadge(cell);
}

void SlotMultipliers::MakeBadge(const objectLogic::WinPosition& cell) {
  Slot& slot = *Slot::instance;
  if (_showSingleMultiplier) slot.SetWinMultiplier(cell.multiplier);
  // Either one badge for the whole spin, or one for each cell and multiplier: a cell that two
  // lines share with the same multiplier gets just one.
  bool isWanted = _showSingleMultiplier ? _badges.empty() : slot.SymbolAt(cell.col, cell.row) && !BadgeOf(cell);
  if (!isWanted) return;
  auto badge = Object::Copy(WildMultiplier, GetObject());
  badge->SetActive(false);
  if (!_showSingleMultiplier) badge->place.SetWorldPosition(slot.GetSymbolTransformPosition(cell.col, cell.row));
  _badges.push_back({cell, badge});
}

Ref<Object> SlotMultipliers::BadgeOf(const objectLogic::WinPosition& cell) const {
  for (auto& [place, badge] : _badges)
    if (place.At() == cell.At() && place.multiplier == cell.multiplier) return badge;
  return nullptr;
}

void SlotMultipliers::ShowBadges(const SlotWinDataPtr& win, bool isFirstLoop) {
  for (auto& each : _badges) each.Multiplier->SetActive(false);
  // _seenOnce is tested last, so a call without a win or in a bonus does not use up the one
  // showing.
  if (!win || Slot::instance->IsInBonusMode() || (_showOnce && std::exchange(_seenOnce, true))) return;
  // Stays 0 when no cell has a badge, and PlaySound then plays the redisplay sound; otherwise the
  // last badge shown decides.
  int last = 0;
  for (auto& cell : win->winPositions) {
    auto badge = BadgeOf(cell);
    if (badge) Show(*badge, last = cell.multiplier);
  }
  PlaySound(last, isFirstLoop);
}

void SlotMultipliers::RemoveBadges() {
  for (auto& each : std::exchange(_badges, {})) each.Multiplier->Destroy();
  _seenOnce = false;
}

void WinMultiplierImage::SetWinMultiplierImages(int multiplier) {
  Choose(_mainImage, _multiplierSprites, multiplier,
         "{0}: Error getting multiplier sprite for multiplier x{1} in slotGame {2}!");
  Choose(_glowImage, _multiplierGlowSprites, multiplier,
         "{0}: Error getting multiplier glow sprite for multiplier x{1} in slotGame {2}!");
}
