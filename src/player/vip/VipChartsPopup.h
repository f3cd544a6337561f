// All VIP ranks with their benefits, and how far the player is from the next.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Widgets.h"
#include "player/vip/VipPanel.h"
#include "screens/InfoPopup.h"
#include "ui/PopupBase.h"

namespace Features::VIP {

struct VipChartsData;

class VipChartsPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  // Shared by the bar and the countdown beside it, so that both end together.
  static constexpr float TWEEN_ANIMATION_DURATION = 2;

  // Calls onFailed when an answer brings no charts.
  void AskForRanks(Action<> onFailed);
  // May come after ClosePopup, and then does nothing.
  void OnRanks(const std::shared_ptr<VipChartsData>& charts);
  void ShowCurrentRank(const VipChartsData& charts);
  void ShowRanks(const VipChartsData& charts);
  void OpenInformation();

  Ref<Animator> _popupAnimator;
  Ref<Button> _closeButton, _informationButton;
  Ref<Image> _leftBadgeIcon, _rightBadgeIcon, _progressbarImage;
  Ref<Text> _progressbarText;
  // _contentTransform is the parent of the copied rows. _loader is hidden once a usable answer is
  // there.
  Ref<Object> _contentTransform, _loader;
  Ref<ScrollView> _scrollRect;
  // Copied once for each rank in the answer.
  Ref<VipPanel> _vipPanelPrefab;
  Ref<InfoPopup> _informationPopupPrefab;
  // Names the members for Boost.Describe. A new widget has to be added here too, or the
  // description won't include it.
  BOOST_DESCRIBE_CLASS(VipChartsPopup, (PopupBase), (), (),
                       (_popupAnimator, _closeButton, _informationButton, _leftBadgeIcon, _rightBadgeIcon,
                        _progressbarImage, _progressbarText, _contentTransform, _scrollRect, _vipPanelPrefab,
                        _informationPopupPrefab, _loader))
};

}  // namespace Features::VIP
