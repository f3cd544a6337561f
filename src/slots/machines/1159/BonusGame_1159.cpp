/*
 * Stages the volcano's bonus round on top of StickyBonus: the bar comes in, scatter icons fly to
 * their targets in it, free spins are announced, and at the end the bar and the stuck symbols
 * leave. Icons join scatterIconsAnimatorList as they are made, whether flown or resumed, and
 * AnimateOutScatterIcons takes them from the front. Its result is the time that the announcement
 * and the ending wait before they go on.
 */
#include "slots/machines/1159/BonusGame_1159.h"

#include "engine/content/Describe.h"
#include "records/slots/BonusGameRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "ui/Utils.h"
#include "ui/widgets/fitting/LongPhone.h"

REGISTER_COMPONENT(BonusGame_1159);

namespace {

constexpr const char *START = "Start", *END = "End";
constexpr int IconsInBar = 3;
constexpr float IconDrop = 0.135f;

}  // namespace

void BonusGame_1159::ShowStart() {
  _round.namesStory = false;
  SetAnnouncementImage(0);
  ScatterAccumulationBar->SetTrigger(START);
  SlotSounds::Play("AccumulationBarIn");
  SlotSounds::Stop(SOUNDS_NAMES::freeSpinsBg);
}

void BonusGame_1159::SetAnnouncementImage(int freeSpins) {
  // 15 free spins choose picture 2; a number other than 10, 15 or 20 falls back to picture 0, the
  // one ShowStart asks for. Where the array is too short for the picture, neither the image nor
  // its animation changes.
  int picture = freeSpins == 10 ? 1 : freeSpins == 15 ? 2 : freeSpins == 20 ? 3 : 0;
  if (!announcementSpriteRenderer || picture >= std::ssize(announcementSpritesArray)) return;
  announcementSpriteRenderer->sprite = announcementSpritesArray[picture];
  TextAnnouncementObject->SetTrigger(START);
  if (picture > 0) SlotSounds::Play("TextExperience");
}

// ---- Scatters

// On a long phone it keeps its shape, as the bar does.
Ref<Object> BonusGame_1159::MakeScatterIcon(Vec2 place) {
  auto icon = Object::CopyAt(ScatterIcon_TEMPLATE, place, GetObject());
  icon->place.SetLocalScale(icon->place.LocalScale() * Vec2{KeepsShape::Correction(GetObject()), 1});
  return icon;
}

void BonusGame_1159::ShowResumedScatters(int count) {
  for (; count > 0; --count) {
    auto target = TakeScatterTarget();
    // A scatter without a target still uses up its turn, so the loop ends after count rounds.
    if (!target) continue;
    auto icon = MakeScatterIcon(target->place.WorldPosition());
    icon->SetParent(target);  // the bar is still coming in
    scatterIconsAnimatorList.push_back(icon->Get<Animator>());
  }
}

Routine BonusGame_1159::BeginWithScatters(Cells cells) {
  co_await checkForFreeSpinsFromScatters(cells);
  co_await Seconds(1);
}

Routine BonusGame_1159::FlyScatter(objectLogic::Cell cell) {
  auto target = TakeScatterTarget();
  if (!target) co_return;
  auto icon = MakeScatterIcon(slot->GetSymbolTransformPosition(cell.reel, cell.row));
  icon->place.SetLocalY(icon->place.LocalPosition().y - IconDrop);
  auto animator = scatterIconsAnimatorList.emplace_back(icon->Get<Animator>());
  animator->SetTrigger(START);
  // Each flight sets this and the first to arrive clears it, so three icons that fly together
  // sound once, not three times.
  startedScatterAnimation = true;
  // The flight must wait for the intro clip, which plays where the symbol landed.
  co_await Seconds(animator->ClipLength("Volcano_ScatterIcon_In"));

  SlotSounds::Play("ScatterFlyToTarget");
  icon->SetParent(target);  // the bar stands elsewhere once the screen turns
  Tween flight = Tween::MoveLocal(icon, {}, 1);
  co_await flight;
  if (std::exchange(startedScatterAnimation, false))
    SlotSounds::Play("ScatterAccumulation" + std::to_string(currentScatters));
}

Routine BonusGame_1159::AnnounceFreeSpins(int count) {
  co_await Seconds(AnimateOutScatterIcons());
  SetAnnouncementImage(count);
  co_await Seconds(TextAnnouncementObject->ClipLength("Volcano_TextExperiance_In"));
}

float BonusGame_1159::AnimateOutScatterIcons() {
  auto& icons = scatterIconsAnimatorList;
  // Zero lets a caller that waits for the result go on without a pause.
  if (icons.empty()) return 0;
  float seconds = icons.front()->ClipLength("Volcano_ScatterIcon_Out");
  // One bar's worth leaves at a time: of four icons the first three go, and the fourth stays in
  // the list for the next call.
  auto kept = icons.begin() + std::min<std::ptrdiff_t>(std::ssize(icons), IconsInBar);
  std::for_each(icons.begin(), kept, [](auto& icon) { icon->SetTrigger(END); });
  icons.erase(icons.begin(), kept);
  return seconds;
}

// ---- The end

Routine BonusGame_1159::ShowEnd() {
  co_await Seconds(AnimateOutScatterIcons());
  SlotSounds::Play("AccumulationBarOut");
  ScatterAccumulationBar->SetTrigger(END);
  After(ScatterAccumulationBar->ClipLength("Volcano_ScatterAccumulator_In"), this,
        [] { SlotSounds::Play("EndBonusSound"); });
  for (auto& [cell, sticky] : stickySlotSymbols) {
    if (sticky.Animator) sticky.Animator->SetTrigger(END);
    // Each root is destroyed by a timer of its own, which holds a copy of the reference and so
    // does not depend on the entry in stickySlotSymbols. ShowEnd returns without waiting for these
    // timers.
    After(Utils::GetAnimationDuration(sticky.Animator, "Volcano_LockedSymbol_Out"), sticky.Root,
          [root = sticky.Root] { root->Destroy(); });
  }
}

std::pair<std::int64_t, std::string> BonusGame_1159::TotalWin() const {
  // The plain total is used only if the coin sum is below 1 and its text is empty too; a sum of 0
  // that comes with a text is still returned as the coin pair.
  if (results->deltaVoraCoinsSum < 1 && results->deltaVoraCoinsSumStr.empty())
    return {results->totalWin, results->totalWinStr};
  return {results->deltaVoraCoinsSum, results->deltaVoraCoinsSumStr};
}

void BonusGame_1159::OnBackToFreeSpins(bool areSpinsLeft) {
  SlotSounds::Stop(SOUNDS_NAMES::bonusGameBg);
  // After the last spin nothing takes the place of the stopped bonus music here.
  if (areSpinsLeft) SlotSounds::Play(SOUNDS_NAMES::freeSpinsBg);
}
