// Slides into the lobby with the version bonus: to those who must update first, and to those who may collect it.
#pragma once

#include "core/OfLogin.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

namespace Vora::Features::UpdateVersionWidget {

class UpdateVersionWidget : public Component, ResetWithLogin {
 protected:
  void OnStart() override;

 private:
  enum class Slide { Hide = 0, Show = 1 };

  void ResetAppLogic() override;
  void OnShowWidgetHandler();
  void OnCollectRewardHandler(std::int64_t amount, const std::string& balance);
  void OnMovedSceneHandler(const std::string& scene);
  void SetPreUpdatePanel(std::int64_t reward);
  void SetPostUpdatePanel(std::int64_t reward);
  void OnUpdate();
  void OnCollect();
  void ShowWidget();
  void ToggleWidgetAnimation(Slide slide, bool isImmediate = false);

  int yTopPos = 0, yBottomPos = 0;  // hidden, and shown
  Ref<Object> _preUpdatePanel, _postUpdatePanel;
  Ref<Button> _updateButton, _collectButton;
  Ref<Text> _rewardAmountText, _coinsAmountText;
  Tween _slide;

  BOOST_DESCRIBE_CLASS(UpdateVersionWidget, (Component), (), (),
                       (yTopPos, yBottomPos, _preUpdatePanel, _postUpdatePanel, _updateButton, _collectButton,
                        _rewardAmountText, _coinsAmountText))
};

}  // namespace Vora::Features::UpdateVersionWidget
