/*
 * Plays the whole pick game on its own board: a start banner, the boxes, the reveal and the prize
 * popup. The banner's exit leads to ShowBoard, which numbers the boxes and makes them clickable;
 * the first pick is stored and sent as a request. A known prize is then kept in res for Reveal and
 * endBonusGame, while a missing or unknown one closes the popup.
 */
#include "slots/machines/1133/BonusGame_1133.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "records/GameState.h"
#include "slots/engine/SlotSounds.h"
#include "slots/machines/1133/BoxPrizes.h"

REGISTER_COMPONENT(BonusGame_1133);

void BonusGame_1133::initPopup(const AnyData&) {
  DrawnBonus::LeaveBonusMode();
  if (Particles) Particles->Play();
  if (autoStrech && GameState::IsTabletOrIpad()) autoStrech->place.SetLocalScale(1.3915f);
  SlotSounds::PlayOn(GetObject(), SOUNDS_NAMES::bonusGameIntro);
  StartPopupCanvas->SetActive(true);
  BonusGameObject->SetActive(false);
}

void BonusGame_1133::StartGameAfterStartPopup() {
  // Ignores presses while the banner is leaving. A second exit would run ShowBoard again and add a
  // second click handler to each box.
  if (_bannerExit.IsActive()) return;
  _bannerExit = Tween::MoveLocalY(StartPopupImage, 1000, 0.5).OnDone({this, &BonusGame_1133::ShowBoard});
}

void BonusGame_1133::ShowBoard() {
  StartPopupCanvas->SetActive(false);
  BonusGameObject->SetActive(true);
  SlotSounds::PlayOn(GetObject(), SOUNDS_NAMES::bonusGameBg);
  SlotSounds::Play("bonus_reveal");
  // Ids count from 0 in the order of items. The picked id later indexes both items and
  // winningTexts, so the two lists must be in the same order.
  for (int index = 0; auto& box : items) {
    box->id = index++;
    box->IsClickable = true;
    box->onClicked.Add(this, [this, box] { OnSelect(box->id); });
  }
}

void BonusGame_1133::OnSelect(int index) {
  // The id is -1 until the first pick, and is never reset, so one popup takes one pick.
  if (_selectedId >= 0) return;
  _selectedId = index;
  // Needs _selectedId to be set already, since the picked box is the one that keeps its colour.
  disableAllItems();
  SlotSounds::Play(BoxPrizes::press);
  DrawnBonus::Ask({this, &BonusGame_1133::SelectedResult});
}

void BonusGame_1133::disableAllItems() {
  for (auto& box : items) {
    box->IsEnabled = false;
    if (box->id != _selectedId) box->Get<Graphic>()->color = {114 / 255.f, 112 / 255.f, 112 / 255.f, 163 / 255.f};
  }
}

void BonusGame_1133::SelectedResult(DrawnBonus::Answer answer) {
  if (!answer) return DestroyPopup();
  // The id becomes an index into the prize texts, so it is checked before Reveal starts.
  if (!BoxPrizes::IsKnown(answer->selectedId)) {
    log::Error("Something went wrong on bonus 1133, ex: there is no prize {0}", answer->selectedId);
    return DestroyPopup();
  }
  res = answer;
  Start(this, Reveal());
}

Routine BonusGame_1133::Reveal() {
  BoxPrizes::Show show{.texts = winningTexts,
                       .pickedBox = items.at(_selectedId)->GetObject(),
                       .picked = _selectedId,
                       .prize = res->selectedId,
                       .punchSeconds = 3,
                       .othersAlpha = 0.5f,
                       .onOpened = [] { SlotSounds::Play(SOUNDS_NAMES::bonusClickItem); }};
  co_await BoxPrizes::Reveal(show);
  co_await Seconds(2);
  SlotSounds::Play(BoxPrizes::bonus_end);
  // The picture grows for 2 seconds, but the prize popup comes after 0.7. The board is switched
  // off behind it, when the growing ends.
  Tween::Scale(BonusImage, 4, 2).OnDone([this] { BonusGameObject->SetActive(false); });
  co_await Seconds(0.7);
  endBonusGame();
}

void BonusGame_1133::endBonusGame() {
  SlotSounds::Stop(SOUNDS_NAMES::bonusGameBg);
  // Five prizes share four templates: ids 0 to 3 have their own, and 4 is lowered to 3. With a
  // shorter list, at() throws.
  auto& popup = WinningTemplates.at(std::min(res->selectedId, 3));
  if (res->selectedId > 0) return DrawnBonus::ShowFreeSpins(*this, popup, res);
  auto jackpot = DrawnBonus::JackpotOf(res, res->resetJackpot);
  // Only id 0 gets here. The popup is handed the reset jackpot when the answer has one, and
  // otherwise the jackpot found above.
  DrawnBonus::ShowJackpot(*this, popup, res->resetJackpot ? AnyData(res->resetJackpot) : AnyData(jackpot));
}
