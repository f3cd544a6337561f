/*
 * Leads the player through two panels, one after the other. SetPopups activates the object, which
 * puts both panels away and hooks up their buttons, then fills in the texts and pictures and fades
 * in the first. Its button swaps it for the second panel, whose button reports the number of free
 * spins through ReachedEndEvent.
 */
#include "slots/machines/1124/BattleEndPopupManager.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "records/slots/BonusGameRecords.h"
#include "slots/engine/SlotSounds.h"

REGISTER_COMPONENT(BattleEndPopupManager);

namespace {

SpritePtr SpriteOf(const std::vector<SpritePtr>& sprites, int index) {
  if (index >= 0 && index < std::ssize(sprites)) return sprites[index];
  log::Error("Couldn't find sprite for index = {0}", index);
  return nullptr;
}

Ref<FadeGroup> PutAway(Image& panel) {
  auto group = panel.Get<FadeGroup>();
  panel.GetObject().SetActive(false);
  group->SetAlpha(0);
  group->interactable = false;
  return group;
}

// The panel is active from the start, but takes presses only when it is fully visible.
Tween FadeIn(const Ref<FadeGroup>& group) {
  group->GetObject().SetActive(true);
  return Tween::Fade(group, 1, 1).OnDone([group] { group->interactable = true; });
}

void FadeOut(const Ref<FadeGroup>& group) {
  group->interactable = false;
  Tween::Fade(group, 0, 1).OnDone([group] { group->GetObject().SetActive(false); });
}

}  // namespace

void BattleEndPopupManager::OnEnabled() {
  YouWonCanvasGroup = PutAway(*YouWonImage);
  FreeSpinsCanvasGroup = PutAway(*FreeSpinsImage);
  YouWonButton->OnPress.AddOnly(this, &BattleEndPopupManager::OnYouWonPopupButtonClick);
  FreeSpinsButton->OnPress.AddOnly(this, &BattleEndPopupManager::OnFreeSpinsButtonClick);
}

void BattleEndPopupManager::SetPopups(const objectLogic::SlotsBonusGameResponse& answer,
                                      const std::string& featureText) {
  _freeSpins = answer.freeSpinAmount;
  // Must come before FadeIn, which needs the group that OnEnabled stores.
  GetObject().SetActive(true);
  // The type is used as the index without an offset: type 1 takes the second sprite.
  YouWonImage->SetSprite(SpriteOf(YouWonSprites, answer.type));
  FreeSpinsImage->SetSprite(SpriteOf(FreeSpinsSprites, answer.type));
  // The amount as the answer words it goes first; the number is formatted only when that text is
  // empty.
  WinAmount->Set(answer.totalAmountStr.empty() ? ToText(answer.totalAmount, "N0") : answer.totalAmountStr);
  FreeSpinsText->Set(std::to_string(_freeSpins));
  FeatureText->Set(featureText);
  FadeIn(YouWonCanvasGroup);
}

void BattleEndPopupManager::OnYouWonPopupButtonClick() {
  FadeOut(YouWonCanvasGroup);
  // Waits out the one second that the first panel takes to fade.
  FadeIn(FreeSpinsCanvasGroup).Delay(1);
  SlotSounds::Play("press");
}

void BattleEndPopupManager::OnFreeSpinsButtonClick() {
  // Keeps a second press during the fade from raising the event again.
  FreeSpinsButton->SetInteractable(false);
  FadeOut(FreeSpinsCanvasGroup);
  ReachedEndEvent(_freeSpins);
  SlotSounds::Play("press");
}
