/*
 * Presents the state of UpdateVersionWidgetService as a panel that slides in and out of the lobby.
 * At the start it subscribes to the service's events and to scene changes, then reads the state
 * once for itself. The state picks one of two panels: one button opens the store, the other sends
 * the collect request. The reward event then pays the coins and slides the widget away. Showing
 * and hiding the whole widget goes through ToggleWidgetAnimation.
 */
#include "features/rewards/UpdateVersionWidget.h"

#include "core/NumberText.h"
#include "engine/content/Describe.h"
#include "engine/platform/Device.h"
#include "features/rewards/UpdateVersionWidgetService.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "records/ShownScene.h"
#include "services/DeviceInfo.h"

namespace Vora::Features::UpdateVersionWidget {

REGISTER_COMPONENT(UpdateVersionWidget);

using Service = UpdateVersionWidgetService;
using State = Service::WidgetState;

void UpdateVersionWidget::ResetAppLogic() {
  // Hides without a slide, so that nothing of an earlier state is seen before a handler picks a
  // panel.
  ToggleWidgetAnimation(Slide::Hide, true);
  _preUpdatePanel->SetActive(false);
  _postUpdatePanel->SetActive(false);
}

void UpdateVersionWidget::OnStart() {
  ResetAppLogic();
  _updateButton->OnPress.Add(this, &UpdateVersionWidget::OnUpdate);
  _collectButton->OnPress.Add(this, &UpdateVersionWidget::OnCollect);
  Service::ShowWidgetEvent.Add(this, &UpdateVersionWidget::OnShowWidgetHandler);
  Service::CollectRewardEvent.Add(this, &UpdateVersionWidget::OnCollectRewardHandler);
  ShownScene::MovedScene.Add(this, &UpdateVersionWidget::OnMovedSceneHandler);
  OnShowWidgetHandler();  // the answer may have come while the lobby was hidden
}

void UpdateVersionWidget::OnShowWidgetHandler() {
  auto state = Service::Instance().GetWidgetState();
  // Past this line the bonus response is not null, since the service gives a state other than None
  // only when it holds one.
  if (state == State::None) return;
  auto reward = Service::Instance().GetBonusResponse()->reward;
  state == State::CollectReward ? SetPostUpdatePanel(reward) : SetPreUpdatePanel(reward);
  // In another scene the panel is just prepared; OnMovedSceneHandler slides it in when the player
  // reaches the lobby.
  if (ShownScene::IsLobby()) ShowWidget();
}

void UpdateVersionWidget::SetPreUpdatePanel(std::int64_t reward) {
  _postUpdatePanel->SetActive(false);
  _preUpdatePanel->SetActive(true);
  _rewardAmountText->Set(ToText(reward, "N0"));
}

void UpdateVersionWidget::SetPostUpdatePanel(std::int64_t reward) {
  _preUpdatePanel->SetActive(false);
  _postUpdatePanel->SetActive(true);
  _collectButton->SetInteractable(true);
  _coinsAmountText->Set(Utils::ToNumberFormatted(reward, 3));
}

void UpdateVersionWidget::OnUpdate() {
  Device::OpenAddress(Utils::GetStoreLink());
}

void UpdateVersionWidget::OnCollect() {
  Service::Instance().SendCollectRequest(_collectButton);
}

void UpdateVersionWidget::OnCollectRewardHandler(std::int64_t amount, const std::string& balance) {
  New<SetVoraCoinsCommand>()
      ->WithVoraCoinsStr(balance)
      .WithDeltaVoraCoins(amount)
      .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(_collectButton->GetObject()))
      .Execute();
  After(2.5, this, [this] { ToggleWidgetAnimation(Slide::Hide); });
}

void UpdateVersionWidget::OnMovedSceneHandler(const std::string&) {
  // The service drops its response after a collect, so moving to another scene within the 2.5
  // seconds hides the widget at once.
  if (Service::Instance().GetWidgetState() == State::None) return ToggleWidgetAnimation(Slide::Hide, true);
  ToggleWidgetAnimation(ShownScene::IsLobby() ? Slide::Show : Slide::Hide);
}

void UpdateVersionWidget::ShowWidget() {
  ToggleWidgetAnimation(Slide::Show);
}

// Hidden it has no turn in the sign.
void UpdateVersionWidget::ToggleWidgetAnimation(Slide slide, bool isImmediate) {
  bool isShown = slide == Slide::Show;
  auto height = static_cast<float>(isShown ? yBottomPos : yTopPos);
  // Stops the running slide first. Otherwise a hide that is half done could finish later and
  // switch off a widget that has since been told to show.
  _slide.Kill();
  if (isShown) GetObject().SetActive(true);
  if (isImmediate) {
    GetPlace().SetLocalY(height);
    return GetObject().SetActive(isShown);
  }
  _slide = Tween::MoveLocalY(GetObject(), height, 0.5).Ease(isShown ? Ease::InBack : Ease::OutBack);
  // Switched off at the end of the slide and not before, so that the way out can be seen.
  if (!isShown) _slide.OnDone({this, [this] { GetObject().SetActive(false); }});
}

}  // namespace Vora::Features::UpdateVersionWidget
