/*
 * Runs the jackpot pop-up from its start trigger, through a count that can be skipped, to its end
 * trigger and removal. One press handler serves both buttons, and the mode decides which of them
 * is seen.
 */
#include "slots/machines/1155/Popups1155.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(FeatureLinkEndPopup1155);

namespace UIlogic {

REGISTER_COMPONENT(Jackpot1155);
REGISTER_COMPONENT(FreeSpinsEndPopup1155);

void Jackpot1155::OnCreated() {
  popupType = PopupType::GamePopups;
  if (_tweenAnimation) _tweenAnimation->OnStarted.Add(this, [this] { AnimAmount(); });
}

void Jackpot1155::initPopup(const AnyData& data) {
  RegisterButtonEvents();
  UpdateCollectBtn();
  CountedJackpot::initPopup(data);
  // The base call may already have destroyed the pop-up.
  if (!IsDestroyed() && Anim) Anim->SetTrigger(START);
}

void Jackpot1155::RegisterButtonEvents() {
  for (auto& button : {CollectBtn, SkipBtn}) {
    if (!button) continue;
    // Cleared first, so that a second initPopup does not make one press close twice.
    button->OnPress.RemoveAll();
    button->OnPress.Add(this, [this] { OnClose(); });
  }
}

void Jackpot1155::PlayOpeningSounds() {
  if (playDefaultSound) CountedJackpot::PlayOpeningSounds();
}

void Jackpot1155::updateCollectText() {
  _mode = PopupMode::Collect;
  UpdateCollectBtn();
}

void Jackpot1155::UpdateCollectBtn() {
  // Without a skip button, the collect button shows from the beginning.
  CollectBtn->GetObject().SetActive(!SkipBtn || _mode == PopupMode::Collect);
  if (SkipBtn) SkipBtn->GetObject().SetActive(_mode == PopupMode::Skip);
}

void Jackpot1155::Leave() {
  if (Anim) Anim->SetTrigger(END);
  // Leaves the end animation a second to play.
  After(Anim ? 1 : 0, this, [this] { DestroyPopup(); });
}

}  // namespace UIlogic
