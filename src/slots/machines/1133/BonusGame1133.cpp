/*
 * Runs the pick on the engine's board, from the click on a box to the popup that shows the prize.
 * A click locks the board and asks for the answer, selectedResult finds the end popup that fits
 * it, and Reveal plays the opening before endBonusGame shows that popup. The answer is kept in
 * res, which must be set before Reveal starts.
 */
#include "slots/machines/1133/BonusGame1133.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "slots/engine/SlotSounds.h"
#include "slots/machines/1133/BoxPrizes.h"
#include "slots/machines/common/ReSpinRound.h"

REGISTER_COMPONENT(BonusGame1133);

void BonusGame1133::OnStart() {
  DrawnBonus::LeaveBonusMode();
  // Both options of the base are turned off, as the showing of the prize is left to
  // BoxPrizes::Reveal.
  doFadeForPrize = animateButtonWhenClicked = false;
  OnClickContainerButton.Add(this, &BonusGame1133::OnClickedContainerButton);
}

void BonusGame1133::OnClickedContainerButton(Ref<BonusGameContainer>) {
  // Comes before the request, so that no other box is picked while the answer is awaited.
  disableEnableAllButtons(false);
  SlotSounds::Play(BoxPrizes::press);
  ReSpinRound::Ask({this, &BonusGame1133::selectedResult},
                   {.error = "BonusGame1133 - Error with the slot bonus game response: {0}"});
}

void BonusGame1133::selectedResult(DrawnBonus::Answer answer) {
  // The one way out on failure. An answer without a matching template is sent here too, by the
  // call with nullptr below.
  if (!answer) {
    SlotSounds::Stop(SOUNDS_NAMES::bonusGameBg);
    return DestroyPopup();
  }
  res = answer;
  // Searches by type, so the templates may stand in any order. An id without one never reaches
  // Reveal, which uses it as an index into the prize texts.
  auto end = std::ranges::find(endPopupTemplateContainers, static_cast<EndPopupTypes>(res->selectedId),
                               &EndPopupTemplateContainer::Type);
  if (end == endPopupTemplateContainers.end()) {
    log::Error("{0}: Error selecting end popup for selectedId = {1}!", "BonusGame1133", res->selectedId);
    return selectedResult(nullptr);
  }
  SlotSounds::Play(SOUNDS_NAMES::bonusClickItem);
  Start(this, Reveal(end->Template));
}

Routine BonusGame1133::Reveal(Ref<Object> endPopup) {
  BoxPrizes::Show show{.pickedBox = currentSelected->GetObject(),
                       .picked = currentSelected->Index,
                       .prize = res->selectedId,
                       .punchSeconds = 1.3,
                       .othersAlpha = 0.7f};
  // The texts follow the order of the containers, and the picked box's Index must count the same
  // way, or the prize is told on the wrong box.
  for (auto& box : containers) show.texts.push_back(box->WinPrizeAmount);
  show.onOpened = [box = currentSelected] {
    box->ServerResponseSucess = box->ClickedAnimated = true;
    box->SucessEffectObj->SetActive(true);
  };
  co_await BoxPrizes::Reveal(show);
  co_await Seconds(3);
  SlotSounds::Play(BoxPrizes::bonus_end);
  // Not awaited: the board takes 1 second to shrink, and the end popup comes after 0.7, while the
  // last of it is still going.
  Tween::Scale(bonusGameContainer->GetObject(), 0, 1);
  co_await Seconds(0.7);
  endBonusGame(endPopup);
}

void BonusGame1133::endBonusGame(const Ref<Object>& endPopup) {
  SlotSounds::Stop(SOUNDS_NAMES::bonusGameBg);
  if (static_cast<EndPopupTypes>(res->selectedId) == EndPopupTypes::JACKPOT)
    DrawnBonus::ShowJackpot(*this, endPopup, DrawnBonus::JackpotOf(res, res->resetJackpot));
  else
    DrawnBonus::ShowFreeSpins(*this, endPopup, res);
}
