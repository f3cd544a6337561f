/*
 * Runs a pick game from its start panel to its end pop-up. A press goes through Pick to the
 * server, OnAnswer opens the box with discoverPrize, and the last answer leads after a pause to
 * DiscoverAll and then showEndPopup. Between a press and its answer the board is locked, because
 * currentSelected and response hold just one pick. A derived machine that listens to
 * OnClickContainerButton or OnDiscoverResult replaces the steps behind that event rather than
 * adding to them.
 */
#include "slots/engine/popups/SelectBonusGame.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "slots/engine/SlotSounds.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(BonusGameContainer);
REGISTER_COMPONENT(SelectBonusGame);

namespace {

void AnimateClick(BonusGameContainer& box) {
  if (auto animator = box.Button->Get<Animator>()) animator->SetTrigger("Clicked");
}

void FadeLid(BonusGameContainer& box) {
  Tween::Fade(box.Button->Get<Image>(), 0, 0.5);
}

}  // namespace

void SelectBonusGame::initPopup(const AnyData& data) {
  try {
    bonusGameContainer->GetObject().SetActive(true);
    startPopupParent->SetActive(true);
    Picks::Announce(GetObject());
    Picks::ShowFirstTotal(winAmountText, data);
    originalScale = bonusGameContainer->GetPlace().LocalScale();
    // The board is active from here on but has no size until StartGame scales it up, so its
    // designed scale must be read before this line.
    bonusGameContainer->GetPlace().SetLocalScale(0);
    startButton->OnPress.Add(this, &SelectBonusGame::StartGame);
    // Index is the place in containers, counted from 0. The server is sent this number, and
    // DiscoverAll matches winningAmounts to the boxes in the same order.
    for (int index = 0; auto& box : containers) {
      box->Index = index++;
      box->Button->OnPress.Add(this, [this, box] { Pick(box); });
    }
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Error, error, "bonusgame initPopup failed");
  }
}

void SelectBonusGame::StartGame() {
  SlotSounds::Play(SOUNDS_NAMES::bonusGameBg);
  Tween::Scale(bonusGameContainer->GetObject(), originalScale, startPopupScaleTime).Ease(Ease::OutBack);
  Picks::FadeStart(startPopupParent);
}

// ---- Picking

void SelectBonusGame::disableEnableAllButtons(bool state) {
  _takesPicks = state;
  // A box that is already open stays off even when state is true, which is why OnAnswer marks the
  // box before it calls this.
  for (auto& box : containers) box->Button->Get<Image>()->takesTouches = state && !box->ServerResponseSucess;
}

// A second finger may have been down before the boxes were locked, and a pressed button takes touches again by itself.
void SelectBonusGame::Pick(const Ref<BonusGameContainer>& box) {
  if (!_takesPicks || box->ServerResponseSucess) return;
  currentSelected = box;
  // A listener is called with the board still unlocked and nothing sent: both are then left to it.
  if (OnClickContainerButton.HasListeners()) return OnClickContainerButton(box);
  if (animateButtonWhenClicked && !waitForResponseForAnim) AnimateClick(*box);
  disableEnableAllButtons(false);
  Picks::Send(box->Index, {this, &SelectBonusGame::OnAnswer});
}

void SelectBonusGame::OnAnswer(Picks::Answer answer) {
  // With no answer the box is not marked as open, so the player can pick it again.
  if (!answer) return disableEnableAllButtons(true);
  response = answer;
  currentSelected->ServerResponseSucess = true;
  disableEnableAllButtons(!Picks::IsLast(answer));
  discoverPrize({.ObjData = currentSelected,
                 .EndPoint = winAmountText->GetPlace().WorldPosition(),
                 .WinAmount = std::max<std::int64_t>(answer->winAmount, 0),
                 .Total = answer->currentGameAmount,
                 .Sucess = answer->winAmount >= 1,
                 .AnimateText = true});
  if (answer->winAmount < 1) Picks::ShowMissingTotal(*winAmountText, answer);
  if (Picks::IsLast(answer)) After(discoverAllDelay, this, {this, &SelectBonusGame::DiscoverAll});
}

// ---- Opening boxes

void SelectBonusGame::discoverPrize(const DiscoverPrizeData& prize) {
  if (OnDiscoverResult.HasListeners()) return OnDiscoverResult(prize);
  if (!prize.ObjData) return;
  BonusGameContainer& box = *prize.ObjData;
  prize.Sucess ? ShowPrize(prize) : ShowMiss(box);
  if (waitForResponseForAnim && !std::exchange(box.ClickedAnimated, true)) AnimateClick(box);
}

void SelectBonusGame::ShowPrize(const DiscoverPrizeData& prize) {
  BonusGameContainer& box = *prize.ObjData;
  SlotSounds::Play(SOUNDS_NAMES::bonusClickItem);
  if (box.SucessEffectObj) box.SucessEffectObj->SetActive(true);
  // OnAnswer and DiscoverAll report success only from 1 up, so the empty text and the early return
  // below matter only to a caller that reports success without an amount.
  box.WinPrizeAmount->Set(prize.WinAmount >= 1 ? ToText(prize.WinAmount, "N0") : "");
  if (doFadeForPrize) FadeLid(box);
  if (prize.WinAmount < 1) return;
  After(timeToDiscover, this, [this, prize] {
    Ref<Object> amount = prize.ObjData->WinPrizeAmount->GetObject();
    amount->SetActive(true);
    if (prize.AnimateText) FlyAmount(amount, prize);
  });
}

void SelectBonusGame::ShowMiss(BonusGameContainer& box) {
  After(timeToDiscover, this, [] { SlotSounds::Play(SOUNDS_NAMES::bonusFail); });
  if (disableMainButtonIfFailed) FadeLid(box);
  if (box.FailedEffectObj) box.FailedEffectObj->SetActive(true);
}

void SelectBonusGame::FlyAmount(const Ref<Object>& amount, const DiscoverPrizeData& prize) {
  Ref<Object> box = amount->Parent();
  // This place is relative to the box, so it is read before the amount changes parents and set
  // again only once it is back.
  Vec2 home = amount->place.LocalPosition();
  amount->SetParent(bonusGameContainer->GetObject());  // else it would pass behind the later boxes
  auto arrive = [this, amount, box, home, total = prize.Total, won = prize.WinAmount] {
    amount->SetActive(false);
    amount->SetParent(box);
    amount->place.SetLocalPosition(home);
    Tweens::KillOf(winAmountText);  // it may still count what was won just before
    // The count starts from the total without this win: a Total of 500 with 200 won counts from
    // 300 to 500.
    Utils::TweenTextEffect(winAmountText, total, 0.4f, total - won);
  };
  Tween::MoveWorld(amount, prize.EndPoint, 1).Ease(Ease::InBack).OnDone({this, arrive});
}

// What the player has passed over is shown paler.
void SelectBonusGame::DiscoverAll() {
  if (!Picks::HasAllAmounts(response)) return showEndPopup();
  // Set before the sizes are compared, so the end comes even when the amounts do not fit the boxes
  // and none is opened.
  After(Picks::SecondsToTheEnd, this, {this, &SelectBonusGame::showEndPopup});
  if (response->winningAmounts.size() != containers.size()) return;
  for (size_t i = 0; i < containers.size(); ++i) {
    std::int64_t amount = response->winningAmounts[i];
    if (amount == Picks::AlreadyPicked) continue;
    // Without AnimateText these amounts stay on their boxes and leave the total alone.
    discoverPrize({.ObjData = containers[i], .WinAmount = amount, .Sucess = amount >= 1});
    if (auto group = containers[i]->Get<FadeGroup>(); group && !containers[i]->ServerResponseSucess)
      Tween::Fade(group, 0.55f, 0.5);
  }
}

// ---- The end

void SelectBonusGame::showEndPopup() {
  if (!endPopupParent) return;
  Tween::Scale(bonusGameContainer->GetObject(), 0, 0.6).OnDone([this] { bonusGameContainer->SetAlpha(0); });
  Picks::ShowEnd(*this, endPopupParent, response);
}
