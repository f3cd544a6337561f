/*
 * Asks the server for the VIP ranks and fills the pop-up from the answer. The request goes through
 * AskUntilAnswered, which is given a way to hear of failure. The loader stays until a usable
 * answer comes; then the current rank and the list are filled in, and only after that does the
 * intro start.
 */
#include "player/vip/VipChartsPopup.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/widgets/Layout.h"
#include "kit/AskUntilAnswered.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "player/prizes/IconsManager.h"
#include "records/vip/VipChartsData.h"
#include "screens/ConnectionPopups.h"
#include "ui/Utils.h"

namespace Features::VIP {

REGISTER_COMPONENT(VipChartsPopup);

void VipChartsPopup::initPopup(const AnyData&) {
  _informationButton->OnPress.Add(this, &VipChartsPopup::OpenInformation);
  _closeButton->OnPress.Add(this, &VipChartsPopup::ClosePopup);
  AskUntilAnswered({this, &VipChartsPopup::AskForRanks});
}

void VipChartsPopup::AskForRanks(Action<> onFailed) {
  HttpProvider::PostData<VipChartsData>(httpAPICommand::GET_VIP_RANKS, nullptr, http::requestType::Cached, true)
      ->onResult([onFailed](auto charts, auto) {
        // An answer without charts counts as a failure too, whatever the reason.
        if (!charts) onFailed();
      })
      ->onSuccess({this, &VipChartsPopup::OnRanks})
      ->Send();
}

void VipChartsPopup::OnRanks(const std::shared_ptr<VipChartsData>& charts) {
  // The close button also serves as the sign of closing. ClosePopup turns it off, so an answer
  // that comes during the outro is dropped.
  if (!charts || !_closeButton->IsInteractable()) return;
  // Both Show methods dereference the current rank, so this check must stay ahead of them.
  if (!charts->currentVipRank) return UIlogic::CloseRefused(*this);
  _loader->SetActive(false);
  try {
    ShowCurrentRank(*charts);
    ShowRanks(*charts);
    _popupAnimator->SetTrigger(START);
  } catch (const std::exception& error) {
    log::Error("{0}: Error getting VIP Charts popup response, ex -> {1}", "VipChartsPopup", ExceptionText(error));
    // Goes at once, without the outro that ClosePopup would play.
    DestroyPopup();
  }
}

// The rank with the last badge is the highest.
void VipChartsPopup::ShowCurrentRank(const VipChartsData& charts) {
  const Rank& rank = *charts.currentVipRank;
  _leftBadgeIcon->SetSprite(IconsManager::Instance->GetVipBadgeIconByIndex(rank.id));
  _rightBadgeIcon->SetSprite(IconsManager::Instance->GetVipBadgeIconByIndex(rank.id + 1));
  _progressbarImage->SetFill(0);
  // No badge for the next id means that this is the top rank: the bar fills up and there is
  // nothing to count down.
  if (!_rightBadgeIcon->sprite) {
    _rightBadgeIcon->GetObject().Parent()->SetActive(false);
    Tween::Fill(_progressbarImage, 1, TWEEN_ANIMATION_DURATION);
    return _progressbarText->Set("Master Level!");
  }
  // The next rank begins one point past this one's end. The clamp leaves room for the + 1, and
  // keeps the end at 1 or more for the division below. With toVipPoints 999 and 250 points, the
  // end is 1000, the bar goes to 0.25 and the text counts from 1,000 down to 750.
  std::int64_t end = std::clamp<std::int64_t>(rank.toVipPoints, 0, INT64_MAX - 1) + 1;
  std::int64_t points = std::clamp<std::int64_t>(charts.vipPoints, 0, end);
  Tween::Fill(_progressbarImage, static_cast<float>(points) / static_cast<float>(end), TWEEN_ANIMATION_DURATION);
  Tween::Number(this, end, end - points, TWEEN_ANIMATION_DURATION,
                [this](std::int64_t left) { _progressbarText->Set(ToText(left, "N0") + " pts. Left"); });
}

void VipChartsPopup::ShowRanks(const VipChartsData& charts) {
  // The pop-up still opens then, with the current rank alone.
  if (charts.ranks.empty()) return log::Error("VipChartsPopup: Missing ranks array information!");
  for (const Rank& rank : charts.ranks)
    Object::Copy(_vipPanelPrefab, _contentTransform)->SetPanel(rank, rank.id == charts.currentVipRank->id);
  // The new rows change the height of the content, so they are arranged before the scroll position
  // is set.
  _contentTransform->Get<Layout>()->Arrange();
  _scrollRect->SetVertical(1);
}

void VipChartsPopup::OpenInformation() {
  _informationButton->SetInteractable(false);
  After(Utils::DoPressAnimation(_informationButton), this, [this] {
    // The button comes back only when the information pop-up is destroyed, so two can't be open at
    // once.
    Object::Copy(_informationPopupPrefab, GetObject())->InformationPopupDestroyedEvent = {
        this, [this] { _informationButton->SetInteractable(true); }};
  });
}

void VipChartsPopup::ClosePopup() {
  _closeButton->SetInteractable(false);
  _informationButton->SetInteractable(false);
  DestroyAfterOutro(_popupAnimator, "VipCharts_Popup_Outro");
}

}  // namespace Features::VIP
