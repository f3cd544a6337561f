/*
 * Shows a completed challenge, counts its reward up and pays it when the pop-up is closed. The
 * picture is fetched first, and its answer and a timer race to call showTaskPopup, where the first
 * one wins. Closing adds the coins once and destroys the pop-up two seconds later.
 */
#include "features/rewards/TaskCompleted.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "network/FetchFile.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "records/design/FeatureDesigns.h"
#include "records/design/ManagerDesignUnity.h"
#include "records/missions/ChallengeData.h"
#include "ui/Utils.h"

using objectLogic::ManagerDesignUnity;

namespace UIlogic {

REGISTER_COMPONENT(TaskCompleted);

void TaskCompleted::initPopup(const AnyData& data) {
  _response = data.As<objectLogic::ChallengeData>();
  _response ? loadBgImage() : DestroyPopup();
}

void TaskCompleted::loadBgImage() {
  constexpr double LongestWait = 8;
  auto& picture = ManagerDesignUnity::Current(&ManagerDesignUnity::challengesDesign).task;
  if (picture.empty()) return showTaskPopup();
  // Covers a slow answer. A picture that comes after 8 seconds still replaces the sprite, but its
  // call to showTaskPopup returns at once.
  After(LongestWait, this, {this, &TaskCompleted::showTaskPopup});
  FetchFile(picture, {this, [this](const auto& answer) {
                        if (auto texture = Texture::FromBytes(answer.body)) BgImg->SetSprite(Sprite::Make(texture));
                        showTaskPopup();
                      }});
}

void TaskCompleted::showTaskPopup() {
  // The picture's active state marks the pop-up as shown, so it must start inactive, or the loader
  // would never go away.
  if (BgImg->GetObject().IsActive()) return;
  Loader->GetObject().SetActive(false);
  BgImg->GetObject().SetActive(true);
  TaskText->Set(_response->text);
  Tween::Number(this, 0, _response->reward, 2,
                [this](std::int64_t coins) { RewardText->Set(Format("{0}<size=70%> Coins", ToText(coins, "N0"))); })
      .Delay(0.7)
      .OnDone({this, [this] { CollectBtn->Get<Animator>()->SetTrigger("Hint"); }});
  Utils::PlaySound("crowd", "Slots/Sounds/crowd_large");
  Utils::PlaySound("challengeComplete", "Sounds/challengeComplete");
}

void TaskCompleted::OnClose() {
  // The first call reads false and goes on; later ones read true and return, so the reward is
  // added once.
  if (std::exchange(isBtnDisabled, true)) return;
  Utils::PlaySound("coins_use", "Sounds/coins_use");
  New<UpdateVoraCoinsCommand>()
      ->WithDeltaVoraCoins(_response->reward)
      .Of(_response->answerOrder)
      .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(CollectBtn->GetObject()))
      .Execute();
  After(2, this, {this, &PopupBase::DestroyPopup});
}

}  // namespace UIlogic
