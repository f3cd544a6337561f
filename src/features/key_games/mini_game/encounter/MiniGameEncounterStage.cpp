/*
 * Builds the rows of targets and carries each shot to the server and back. Init copies one target
 * per item, and a press on it runs Shoot, then PostShot, whose answer is stored in the manager
 * before the stage hears of it. OnCollectedItemResponse then reveals the target, sends the ball
 * flying and raises OnItemResponse for the pop-up. Coins are kept as a debt on the target, and
 * whichever comes first, its timer, CreditCoins called from outside or its destruction, pays them.
 */
#include "features/key_games/mini_game/encounter/MiniGameEncounterStage.h"

#include "core/Extensions.h"
#include "core/NumberText.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "network/HttpProvider.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "screens/ConnectionPopups.h"

namespace Features::MiniGame::Encounter {

REGISTER_COMPONENT(MiniGameEncounterItem);
REGISTER_COMPONENT(MiniGameEncounterStageController);

namespace {

constexpr double SecondsToHit = 1.6;  // of the ball, which flies once the server has answered

// The top bar names what flies in, also when the target has gone before anybody could read it there.
void Credit(std::int64_t coins, const std::string& balanceText, const Ref<Object>& from) {
  // Nothing owed means no command, which is what lets CreditCoins and OnDestroyed run after the
  // debt has been paid.
  if (coins <= 0) return;
  New<SetVoraCoinsCommand>()
      ->WithVoraCoinsStr(balanceText)
      .WithDeltaVoraCoins(coins)
      .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from))
      .Execute();
}

}  // namespace

// ---- A target

void MiniGameEncounterItem::InitItem(const Data::MgItemData& data, bool isEven, const SpritePtr& sprite) {
  if (!_targetImage) return log::Error("MiniGameEncounterItem - The image reference is null");
  _targetImage->SetSprite(sprite);
  // Targets in odd rows are shifted by OFFSET_TARGET, so neighbouring rows stand staggered.
  if (!isEven) childTransform->place.SetLocalX(OFFSET_TARGET);
  bool isOpened = IsWord(data.state, "opened");
  reavelEffectObj->SetActive(!isOpened);
  // A target still closed gets its press handler and nothing more. One already opened never gets
  // one, and goes on to show its result without the collecting animation.
  if (!isOpened) return btn->OnPress.Add(this, [this] { OnClickedItem(); });
  auto& prize = data.itemData;
  // A prize without text and with 0 coins is shown as empty here, whereas Reveal treats any prize
  // that is not null as a win.
  bool isWon = prize && (!prize->clientInfo.empty() || prize->voraCoins > 0);
  ShowPrize(isWon ? prize : nullptr);
  animator->SetTrigger(isWon ? COLLECT_WITH_WIN_IDLE : COLLECT_EMPTY);
}

// Shows the prize at once but keeps its coins back for 2.5, along with the balance text that
// belongs to them.
void MiniGameEncounterItem::Reveal(const Prize& prize, const std::string& voraCoinsStr) {
  ShowPrize(prize);
  animator->SetTrigger(prize ? COLLECT : COLLECT_EMPTY_PRIZE);
  _coinsOwed = prize ? prize->voraCoins : 0;
  _balanceText = voraCoinsStr;
  After(2.5, this, {this, &MiniGameEncounterItem::CreditCoins});
}

void MiniGameEncounterItem::ShowPrize(const Prize& prize) {
  _isCollected = true;
  btn->SetInteractable(false);
  prizeImage->GetObject().SetActive(static_cast<bool>(prize));
  prizeText->GetObject().SetActive(static_cast<bool>(prize));
  if (!prize) return;
  // Map parts go before everything else in the prize: a single part is enough to show their
  // sprite.
  prizeImage->SetSprite(prize->amountOfMapParts > 0 ? _mapPartSprite
                                                    : AvailablePrizesUtils::GetAvailablePrizeSprite(
                                                          AvailablePrizesUtils::Prize(prize.Pointer())));
  // The server's own text wins over the amount; without it the coins are formatted, and a negative
  // amount reads as 0.
  prizeText->Set(prize->clientInfo.empty() ? Utils::ToNumberFormatted(std::max<std::int64_t>(prize->voraCoins, 0), 3)
                                           : prize->clientInfo);
}

void MiniGameEncounterItem::CreditCoins() {
  // The debt is set to zero in the same step that reads it, so the timer and an earlier call
  // cannot both pay.
  Credit(std::exchange(_coinsOwed, 0), _balanceText, GetImageTransform());
}

void MiniGameEncounterItem::OnDestroyed() {
  // Pays what is still owed when the target goes before its timer. No starting object is given,
  // since the image is going as well.
  if (World::IsRunning()) Credit(_coinsOwed, _balanceText, {});
}

// ---- The stage

void MiniGameEncounterStageController::Init(const Ref<MiniGameCoreManager>& manager, int itemCount,
                                            const TargetData& looks) {
  _miniGameCoreManager = manager;
  auto& items = manager->UserStage()->items;
  int rows = static_cast<int>(_rowsTransforms.size());
  for (int index = 0; index < itemCount; ++index) {
    // The number of rows is tested before it is used as a divisor below, where zero would be
    // undefined.
    if (index >= std::ssize(items) || rows == 0)
      return log::Error("MiniGameEncounterStageController - getting error in the stage init e: no item {0}", index);
    // Targets are dealt out row by row. With three rows, index 4 lands in row 1 on pass 1, and the
    // sum 2 is even, so it gets typeA; index 1 is in row 1 on pass 0 and gets typeB. The two looks
    // thus alternate both ways.
    int row = index % rows, pass = index / rows;
    auto item = Object::Copy(miniGameEncounterItem, _rowsTransforms[row])->Get<MiniGameEncounterItem>();
    item->GetObject().name = Format("Target{0}", index);
    item->OnClickedItem.Add(this, [this, index] { Shoot(index); });
    item->InitItem(items[index], row % 2 == 0, (row + pass) % 2 == 0 ? looks.typeA : looks.typeB);
    // The position in this list equals the item index sent to the server, because the loop stops
    // at the first item it cannot make. OnCollectedItemResponse relies on that.
    _createdMgEncounterItems.push_back(item);
  }
  manager->ShouldOpenEncounterOnKeyReceived = false;
}

// With no key left the shot ends here with OnMissingAmmoForClick: no sound, no lock and no
// request.
void MiniGameEncounterStageController::Shoot(int index) {
  _miniGameCoreManager->ShouldOpenEncounterOnKeyReceived = true;
  if (auto at = _miniGameCoreManager->UserStage(); !at || at->amountOfKeysAvailable == 0)
    return OnMissingAmmoForClick();
  MiniGameCoreManager::PlayMiniGameSound(RandomUtils::GetRandom(_shotSounds));
  // One shot at a time: the targets stay locked until the answer, good or bad, unlocks them.
  _targetsCanvasGroup->interactable = false;
  OnItemClick();
  PostShot(index);
}

// What the server has paid counts, though the stage may have gone.
void MiniGameEncounterStageController::PostShot(int index) {
  auto shot = std::make_shared<Data::MgEncounterItemCollect>();
  shot->itemIndex = index;
  // Holds its own references to stage and manager and is not bound to this object, so it can still
  // store the state and credit the coins after the stage has gone.
  auto take = [stage = Ref(this), manager = _miniGameCoreManager, index](
                  std::shared_ptr<Data::MgStateData> answer, std::shared_ptr<objectLogic::HttpAPIError> error) {
    if (error || !answer || StringExtensions::HasContent(answer->error)) {
      log::Error("OnCollectedItemResponse - " + (error ? error->ToString() : answer ? *answer->error : ""));
      answer = nullptr;
    }
    // Stored first, because the handlers behind OnItemResponse read the new keys and map parts
    // from the manager.
    if (answer) manager->StoreState(answer);
    if (stage) return stage->OnCollectedItemResponse(index, answer);
    if (answer && answer->availablePrize) Credit(answer->availablePrize->voraCoins, answer->voraCoinsStr, {});
  };
  HttpProvider::PostData<Data::MgStateData>(Data::MiniGameServerApiCommand::LOUNGE_MINI_GAME_UNLOCK_ITEM, shot,
                                            http::requestType::Cached, true)
      ->onResult(take)
      ->Send();
}

void MiniGameEncounterStageController::OnCollectedItemResponse(int index, const MiniGameCoreManager::State& answer) {
  _targetsCanvasGroup->interactable = true;
  if (!answer) {
    OnHttpResponseError();
    return UIlogic::TellOfRefusal();
  }
  // Timed with the flight of the ball, so the sound comes as it lands.
  After(SecondsToHit, this, [this] { MiniGameCoreManager::PlayMiniGameSound(RandomUtils::GetRandom(_hitSounds)); });
  _createdMgEncounterItems[index]->Reveal(answer->availablePrize, answer->voraCoinsStr);
  FlyBallTo(_createdMgEncounterItems[index]->GetImageTransform());
  // Comes last: the pop-up may complete the stage in reply, and the target has to know its debt by
  // then.
  OnItemResponse();
}

// Flies a copy and leaves the original where it lies. Scaling and jump share one duration, and the
// copy is destroyed when the jump is done.
void MiniGameEncounterStageController::FlyBallTo(const Ref<Object>& target) {
  auto shot = Object::Copy(ball, GetObject());
  shot->SetActive(true);
  Tween::Scale(shot, 0.6f, SecondsToHit).Ease(Ease::Linear);
  Tween::JumpWorld(shot, target->place.WorldPosition(), 260, 1, SecondsToHit).Ease(Ease::Linear).OnDone([shot] {
    shot->Destroy();
  });
}

}  // namespace Features::MiniGame::Encounter
