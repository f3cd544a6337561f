// Celebrates one completed task, and adds its coins.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct ChallengeData;
}

namespace UIlogic {

class TaskCompleted : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnClose();

 private:
  void loadBgImage();
  void showTaskPopup();

  Ref<Text> TaskText, RewardText;
  Ref<Button> CollectBtn;
  Ref<Image> BgImg, Loader;
  // Set by the first OnClose and not cleared again, so one instance pays one time.
  bool isBtnDisabled = false;
  // Null if the data was of another type; initPopup then destroys the pop-up, which is why the
  // later methods read this unchecked.
  std::shared_ptr<objectLogic::ChallengeData> _response;
  BOOST_DESCRIBE_CLASS(TaskCompleted, (PopupBase), (OnClose), (), (TaskText, RewardText, CollectBtn, BgImg, Loader))
};

}  // namespace UIlogic
