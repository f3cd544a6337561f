// The season's missions on the controls bar: a button that counts those to collect, and a hint of the last progress.
#pragma once

#include "core/Names.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

struct MissionProgress {
  std::string title, text;
  std::int64_t num = 0, numLeft = 0;  // to do in all, and still
  bool isPremium = false, isComplete = false;
};

class MissionsIndicator : public Component {
 public:
  void ShowTooltip(const MissionProgress& task);  // nothing while one is out
  void CloseTooltip();

 protected:
  void OnStart() override;

 private:
  void CheckStatus();
  void ShowCount(int uncollected);
  void Write(const MissionProgress& task);

  Ref<Button> MissionsRoyaleButton, MissionsRoyaleTooltipButton;
  Ref<Object> MissionsRoyaleTooltipTransform, MissionsRoyaleNotificationObject;
  Ref<Text> MissionsRoyaleMissionText, MissionsRoyaleMissionProgressText, MissionsRoyaleNotificationText;
  Ref<Image> MissionsRoyaleMissionProgressImage, MissionsRoyaleMissionBackgroundImage;
  Ref<FadeGroup> MissionsRoyaleCompletedCanavsGroup;
  bool _tooltipState = false;
  Tween _slide, _progress;
  BOOST_DESCRIBE_CLASS(MissionsIndicator, (Component), (), (),
                       (MissionsRoyaleButton, MissionsRoyaleTooltipButton, MissionsRoyaleTooltipTransform,
                        MissionsRoyaleNotificationObject, MissionsRoyaleMissionText, MissionsRoyaleMissionProgressText,
                        MissionsRoyaleNotificationText, MissionsRoyaleMissionProgressImage,
                        MissionsRoyaleMissionBackgroundImage, MissionsRoyaleCompletedCanavsGroup))
};
