/*
 * Opens the wheel popup for wheels the player owns and keeps their prizes apart while it is open.
 * GameState's event starts it: a player with wheels gets the popup, and isWheelOwed makes
 * OnMovedScene try again in the lobby until the popup clears that flag. While the popup listens,
 * matching prize messages gather in RewardedMessages, and ClaimAnyRemainingRewards marks them and
 * passes them on. OpenWheelCommand fetches the wheels into AllWheel, where the popup looks for the
 * one to show.
 */
#include "features/wheels/SpinOfFortuneService.h"

#include "core/log.h"
#include "kit/AskUntilAnswered.h"
#include "network/NobodyWaits.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/inbox/Message.h"

namespace {

// Replaces couponSource once a held prize is passed on. CanHandle and HandleReceivedWheel both
// compare that field, so a marked message is neither held back a second time nor opens another
// wheel.
constexpr const char* HandedOn = "spinOfFortune_handled";

void LogFailure(const char* step) {
  log::Error("SpinOfFortuneService: {0}() - Received A Server Response Error", step);
}

}  // namespace

void SpinOfFortuneService::Initialize() {
  GameState::OnReceivedManagers.AddOnly(this, &SpinOfFortuneService::InitializeSpinOfFortuneService);
}

void SpinOfFortuneService::InitializeSpinOfFortuneService() {
  auto& user = GameState::user;
  if (!user) return;
  _isEnabled = user->enableBySwitch && user->enableBySwitch->spinOfFortune;
  UserWheelsData = user->wheelsOfFortune;
  if (!_isEnabled) return;
  ShowSpinOfFortuneWheel(UserWheelsData, SHOW_POPUP_STATE::ADD_AND_SHOW);
  ShownScene::MovedScene.AddOnly(this, &SpinOfFortuneService::OnMovedScene);
}

void SpinOfFortuneService::OnMovedScene(const std::string&) {
  if (isWheelOwed && ShownScene::IsLobby()) OpenWheel(SHOW_POPUP_STATE::ADD_AND_SHOW);
}

void SpinOfFortuneService::ShowSpinOfFortuneWheel(const Wheels& wheels, SHOW_POPUP_STATE state) {
  if (!wheels.empty()) OpenWheel(state);
}

void SpinOfFortuneService::OpenWheel(SHOW_POPUP_STATE state) {
  // Set before the command runs and cleared by the wheel's initPopup. If the popup does not get
  // that far, the flag stays and OnMovedScene tries again in the lobby.
  isWheelOwed = true;
  NobodyWaits unseen;
  New<OpenWheelCommand>()->SetPopupOpenState(state).WithShowLoadingScreen().Execute();
}

void SpinOfFortuneService::HandleReceivedWheel(const PrizeMessage& message) {
  if (message->couponSource == HandedOn) return;
  // A wheel is open now. The flag keeps the new one for later, and the event lets the open wheel
  // decide whether to give way at once.
  if (_isListening) {
    isWheelOwed = true;
    return OnWheelWaits.Raise();
  }
  auto show = [this](Answer answer) {
    UpdateCurrentWheelData(answer);
    if (_isEnabled) ShowSpinOfFortuneWheel(answer->wheelsOfFortune, SHOW_POPUP_STATE::ADD_AND_SHOW);
  };
  AskUntilAnswered([show](Action<> onFailed) {
    New<GetAllAvailableWheelsCommand>()
        ->WithRequestType(http::requestType::Cached)
        .WithResponseHandler(show)
        .WithErrorHandler([onFailed] {
          LogFailure("HandleResponseError");
          onFailed();
        })
        .Execute();
  });
}

void SpinOfFortuneService::CollectSpinPrize(std::shared_ptr<objectLogic::WheelRequestExtraData> question,
                                            Action<Answer> onCollected, Action<> onFailed) {
  New<CollectWheelCommand>(question)
      ->WithResponseHandler([this, onCollected](Answer answer) {
        UpdateCurrentWheelData(answer);
        onCollected(answer);
      })
      .WithErrorHandler([onFailed] {
        LogFailure("OnCollectResponseError");
        onFailed();
      })
      .Execute();
}

// ---- Prizes that wait for the wheel

void SpinOfFortuneService::RegisterPrizeMessageServiceEvents() {
  // Leaving first keeps a repeated call from subscribing twice.
  RemovePrizeMessageServiceEvents();
  PrizeMessageService::Instance().SubscribeForMessages(this);
  _isListening = true;
}

void SpinOfFortuneService::RemovePrizeMessageServiceEvents() {
  PrizeMessageService::Instance().Unsubscribe(this);
  _isListening = false;
}

bool SpinOfFortuneService::CanHandle(const PrizeMessage& message) {
  return message->couponSource == SPIN_OF_FORTUNE_COUPON_SOURCE;
}

void SpinOfFortuneService::ClaimAnyRemainingRewards(const Ref<Object>& from) {
  // The list is emptied before the loop, so a message that Handle adds during the hand-over goes
  // into the new list and does not disturb the iteration.
  for (auto& message : std::exchange(RewardedMessages, {})) {
    message->couponSource = HandedOn;
    PrizeMessageService::Instance().HandleExternalMessage(message, from);
  }
}

// ---- Commands

void OpenWheelCommand::InternalExecute() {
  auto request = Popup::New()->WithName("SPIN_OF_FORTUNE_WHEEL_POPUP")->WithNotification(PopupShowNotification::All);
  if (!OpenWhenProvided({.package = AssetBundleControllerType::SPIN_OF_FORTUNE,
                         .templateName = "SpinOfFortuneWheel",
                         .request = request,
                         .wait = _wait,
                         .isOwed = _wait != Wait::AfterTap}))
    return;
  // The answer must be in AllWheel before Provide: the popup ignores the data passed to it and
  // reads its wheel from the service.
  auto take = [this](SpinOfFortuneService::Answer answer) {
    SpinOfFortuneService::Instance().UpdateCurrentWheelData(answer);
    Provide({});
  };
  AskForData({this, [=, this](Action<> onFailed) {
                auto fail = [onFailed] {
                  log::Error(
                      "OpenWheelCommand: HandleResponseError() - Received A Response Error For "
                      "GET_WHEEL_OF_FORTUNE Request");
                  onFailed();
                };
                New<GetAllAvailableWheelsCommand>()->WithResponseHandler({this, take}).WithErrorHandler(fail).Execute();
              }});
}
