/*
 * Runs a pick game in which boxes are opened one at a time until an answer is the last. initPopup
 * gathers the boxes while they are locked, and StartGameAfterStartPopup unlocks them. A tap goes
 * from the box to OnSelect and out through Picks; the answer returns by SelectedResult into the
 * box's ChangeImage, and the box asks the popup back for its state, picture and amount. After the
 * last pick, discoverAllResults opens the rest and showEndPopup ends the game. Picks and final
 * reveal share winSymbolCounter, so prize pictures continue in one sequence.
 */
#include "slots/engine/popups/BonusGame.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "slots/engine/SlotErrors.h"
#include "slots/engine/SlotSounds.h"

namespace UIlogic {

REGISTER_COMPONENT(BonusGameButton);
REGISTER_COMPONENT(BonusGame);

void BonusGame::initPopup(const AnyData& data) {
  if (isCustomBonus) return;
  if (overrideGameBonusScale && BgImage) BgImage->place.SetLocalScale(0);
  // A box's index is its place in this list, the same order in which discoverAllResults reads
  // winningAmounts. An empty entry ends the setup here, before the total is shown and the music
  // stops.
  for (auto& object : buttons) {
    if (!object) return log::Error(SlotErrors::MISSING_SYMBOL);
    auto box = object->Get<BonusGameButton>();
    box->index = static_cast<int>(instantiedBonusGameButton.size());
    if (BgImage && !object->IsBelow(*BgImage)) object->SetParent(BgImage, Keep::LocalPlace);
    instantiedBonusGameButton.push_back(box);
  }
  Picks::ShowFirstTotal(TotalWinText, data);
  SlotSounds::StopOwnMusic();
  Picks::Announce(GetObject());
}

void BonusGame::StartGameAfterStartPopup() {
  ButtonCounter = 0;
  Random::Shuffle(arr);
  if (StartPopupCanvas) Picks::FadeStart(StartPopupCanvas);
  LockBoxes(false);
  SlotSounds::Play(SOUNDS_NAMES::bonusGameBg);
  if (Particles) Particles->Play();
  if (overrideGameBonusScale && BgImage) Tween::Scale(BgImage, ScaleTo, 1);
}

void BonusGame::LockBoxes(bool lock) {
  // setEnabled copies _isOpen into wasClicked, so unlocking the board leaves opened boxes locked.
  for (auto& box : instantiedBonusGameButton) lock ? box->setDisabled() : box->setEnabled();
}

// ---- Picking

void BonusGame::OnSelect(int index, const Ref<BonusGameButton>& box) {
  // All boxes are locked until the answer is in, so two picks can't be under way at once and
  // selectedObj stays the box that the answer belongs to.
  LockBoxes(true);
  selectedObj = box;
  Tween::PunchScale(box->GetObject(), {0.1f, 0.1f}, 0.5);
  Picks::Send(index, {this, &BonusGame::SelectedResult});
}

void BonusGame::SelectedResult(Picks::Answer answer) {
  // Without an answer the box was never opened, so unlocking lets the player pick it again.
  if (!answer) return LockBoxes(false);
  response = answer;
  if (answer->winAmount < 1) {
    selectedObj->ChangeImage({.index = selectedObj->index}, FailItem);
    Picks::ShowMissingTotal(*TotalWinText, answer);
  } else {
    // The label is chosen by the answer's selectedId, not by the box's own index. The counter
    // rises for wins alone: the first win takes Prizes[0], even after several misses.
    selectedObj->ChangeImage(
        {answer->selectedId, answer->winAmount, false, winSymbolCounter++, answer->currentGameAmount});
  }
  if (!Picks::IsLast(answer)) return LockBoxes(false);
  After(2, this, {this, &BonusGame::discoverAllResults});
}

void BonusGame::discoverAllResults() {
  if (!Picks::HasAllAmounts(response)) return showEndPopup();
  After(Picks::SecondsToTheEnd, this, {this, &BonusGame::showEndPopup});
  // The shorter list sets the end. If two wins were picked, the counter stands at 2 and the first
  // prize revealed here takes Prizes[2].
  for (size_t i = 0; i < std::min(response->winningAmounts.size(), instantiedBonusGameButton.size()); ++i) {
    auto& box = instantiedBonusGameButton[i];
    std::int64_t amount = response->winningAmounts[i];
    if (amount >= 1)
      box->ChangeImage({box->index, amount, true, winSymbolCounter++});
    else if (amount != Picks::AlreadyPicked)
      box->ChangeImage({.index = box->index, .isShowingAll = true}, FailItem);
  }
}

// Goes round the shuffled list: with 3, 1, 4, 2 the calls give 3, 1, 4, 2 and then 3 again. The
// list must not be empty.
int BonusGame::NextWinState() {
  return arr[ButtonCounter++ % arr.size()];
}

// With three pictures, counter 2 gives the last one and 3 gives null, on which discoverPrize
// leaves the box's image as it is.
SpritePtr BonusGame::PrizePicture(int winCounter) const {
  return winCounter < std::ssize(Prizes) ? Prizes[static_cast<size_t>(winCounter)] : nullptr;
}

void BonusGame::ShowAmount(const BonusGameButton::Reveal& reveal) {
  if (reveal.index < 0 || reveal.index >= std::ssize(WinTexts)) return;
  Ref<Text> label = WinTexts[static_cast<size_t>(reveal.index)];
  label->Set(reveal.winAmount >= 1 ? ToText(reveal.winAmount, "N0") : "");
  // Boxes opened at the end show their amount but don't add to the total, since the player didn't
  // win them.
  if (reveal.winAmount < 1 || reveal.isShowingAll) return;
  SlotSounds::Play(SOUNDS_NAMES::bonusWin);
  Tween::MoveWorld(label->GetObject(), TotalWinText->GetPlace().WorldPosition(), 1)
      .Ease(Ease::InBack)
      .OnDone({this, [this, label, total = reveal.total] {
                 // The total changes when the flying label reaches it. It is set to the round's
                 // sum from the answer, not added up here.
                 label->GetObject().SetActive(false);
                 TotalWinText->Set(ToText(total, "N0"));
               }});
}

// ---- The end

void BonusGame::showEndPopup() {
  auto show = [this] { Picks::ShowEnd(*this, EndPopupPrefab, response); };
  if (!overrideGameBonusScale || !BgImage) return show();
  // The board has to be gone before the end popup appears, so showing it waits for the shrinking
  // to finish.
  Tween::Scale(BgImage, 0, 0.3).OnDone({this, [this, show] {
                                          BgImage->SetActive(false);
                                          show();
                                        }});
}

// ---- A box

Ref<BonusGame> BonusGameButton::BG() const {
  return GetInParents<BonusGame>();
}

void BonusGameButton::OnTouchDown(const Touch&) {
  if (!std::exchange(wasClicked, true)) BG()->OnSelect(index, this);
}

void BonusGameButton::ChangeImage(const Reveal& reveal, const Ref<Object>& failTemplate) {
  _isOpen = true;
  // The punch that OnSelect started may still be running on this box.
  Tweens::KillOf(GetObject());
  if (failTemplate) return ShowMiss(reveal, failTemplate);
  SlotSounds::Play(SOUNDS_NAMES::bonusClickItem);
  if (!isAnimated) return discoverPrize(reveal);
  if (downLayer) {
    downLayer->SetSprite(disabledSprite);
  } else if (stateAnim) {
    stateAnim->SetTrigger("win");
    stateAnim->SetInt("state", BG()->NextWinState());
  }
  PlayOwnAnimation();
  // The reveal is copied, because the caller's is a temporary that is gone when the delay ends.
  After(timeOutToDiscover, this, [this, reveal] { discoverPrize(reveal); });
}

void BonusGameButton::ShowMiss(const Reveal& reveal, const Ref<Object>& failTemplate) {
  if (!isAnimated) {
    Get<Image>()->SetEnabled(false);
    auto item = Object::Copy(failTemplate, GetObject());
    item->place.SetLocalPosition({XPosFailItem, YPosFailItem});
    item->place.SetLocalScale(FailItemScale);
    return SlotSounds::Play(SOUNDS_NAMES::bonusFail);
  }
  PlayOwnAnimation();
  if (downLayer && fallNull) downLayer->SetSprite(fallNull);
  if (!downLayer && stateAnim) stateAnim->SetTrigger("fall");
  if (!reveal.isShowingAll) After(timeOutToDiscover, this, [] { SlotSounds::Play(SOUNDS_NAMES::bonusFail); });
}

void BonusGameButton::PlayOwnAnimation() {
  if (auto animator = Get<Animator>()) animator->SetTrigger("playanim");
}

void BonusGameButton::discoverPrize(const Reveal& reveal) {
  // A box with neither a state animation nor a sprite of its own takes the picture that matches
  // its place in the order of wins.
  if (!stateAnim && !disabledSprite) disabledSprite = BG()->PrizePicture(reveal.winCounter);
  Vec2 at = GetPlace().LocalPosition();
  // Each axis is handled alone: with XPos 40 and YPos 0, a box at (10, 25) moves to (40, 25).
  GetPlace().SetLocalPosition({XPos != 0 ? XPos : at.x, YPos != 0 ? YPos : at.y});
  if (disabledSprite) Get<Image>()->SetSprite(disabledSprite);
  BG()->ShowAmount(reveal);
}

}  // namespace UIlogic
