/*
 * Switches the top bar between a full piggy bank and one in progress, and opens its pop-up after a
 * tap or a push from the server. SetPiggyButton draws from the bank in GameState::user; login, a
 * level update and a purchase call it directly, while a push first writes its values into that
 * bank. A tap has to pass the feature's lock and the press animation before it reaches
 * OpenPiggyBankPopup.
 */
#include "lobby/top_bar/PiggyBankButton.h"

#include "core/StartState.h"
#include "core/TimeLeft.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/store/StoreCommands.h"
#include "kit/DownloadSign.h"
#include "lobby/top_bar/OpenAfterPress.h"
#include "network/socketProvidor.h"
#include "player/balance/Neighbours.h"
#include "player/balance/header.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/store/PiggyBank.h"
#include "screens/UIRestrictionsController.h"
#include "services/GameUtils.h"

REGISTER_COMPONENT(PiggyBankButton);

void PiggyBankButton::OnStart() {
  socketProvidor::socketDelegate(socketDelegateEnum::UPDATE_PIGGY_DATA) = {this, &PiggyBankButton::UpdateMaxedPiggy};
  Action<> refresh{this, &PiggyBankButton::SetPiggyButton};
  StartState::OnUserLoginComplete.AddListener(refresh);
  header::OnUpdateLevel.Add(refresh);
  neighbours::onPiggyPurchase.Add(refresh);
}

void PiggyBankButton::SetPiggyButton() {
  if (!GameState::user || !GameState::user->piggyBank) return;
  auto& bank = *GameState::user->piggyBank;
  UtcTime end = bank.endDate.Utc(DateTime::Unmarked::IsUtc);
  // A full bank without an end date stays full. One whose date passed a minute ago shows as in
  // progress, though isMaxOut is still set.
  bool isFull = bank.isMaxOut && (!bank.endDate || end > Clock::Utc());
  // The job for an earlier date is dropped first, so that only the current one is pending. When it
  // fires, the end no longer lies ahead and the button changes back.
  _savingsEnd.Kill();
  if (isFull && bank.endDate) _savingsEnd = OnDate(end, this, {this, &PiggyBankButton::SetPiggyButton});
  _piggyBankMaxedParent->SetActive(isFull);
  _piggyBankInProgressParent->SetActive(!isFull);
}

void PiggyBankButton::OnClick() {
  auto locks = World::FindFirst<UIRestrictionsController>();
  if (!locks || !locks->IsTypeUnlocked(UIRestrictionsType::PIGGYBANK)) return;
  auto look = _piggyBankMaxedParent->IsActive() ? _piggyBankMaxedParent : _piggyBankInProgressParent;
  OpenAfterPress(look, this, [this] { OpenPiggyBankPopup(); });
}

void PiggyBankButton::OpenPiggyBankPopup(bool isTappedFor) {
  if (!_downloadObject)
    _downloadObject =
        DownloadSign::On(GetObject(), GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_PIGGY), 0.45f);
  // A tap ends here while the package is still being fetched. A push skips that check, and its
  // command runs without the loading screen.
  if (!isTappedFor || _downloadObject->IsStoredElseFetch())
    New<OpenPiggyCommand>()->WithShowLoadingScreen(isTappedFor).Execute();
}

void PiggyBankButton::UpdateMaxedPiggy(std::shared_ptr<convertableObjects> push,
                                       std::shared_ptr<objectLogic::SocketAPIerror> error) {
  if (error) return log::Error(error->msg);
  auto piggy = std::dynamic_pointer_cast<objectLogic::PiggyBank>(push);
  // The cast gives null for a push of another type, and without a bank there is nothing to update.
  if (!piggy || !GameState::user || !GameState::user->piggyBank) return;
  GameState::user->piggyBank->isMaxOut = piggy->isMaxOut;
  GameState::user->piggyBank->endDate = piggy->endDate;
  SetPiggyButton();
  if (piggy->isMaxOut) OpenPiggyBankPopup(false);
}
