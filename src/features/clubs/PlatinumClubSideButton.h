// In the last days of a membership: the time left, and the way to an extension.
#pragma once

#include "engine/text/Text.h"
#include "player/buttons/SideButtonBase.h"

class DownloadSign;

class PlatinumClubSideButton : public SideButtonBase {
 public:
  void InitButton(const Click& baseCallback, const Click& additionalCallback, const std::string& imageURL) override;
  void OnButtonClickedHandler() override;

 protected:
  void OnStart() override;

 private:
  void SetData();
  void TimerCountRoutine(UtcTime end);

  Ref<Text> _progressionText, _timerText;
  Ref<Image> _fillBar;
  Ref<Object> _checkmark, _notification;
  Ref<DownloadSign> _downloadObject;
  Job _timer;
  BOOST_DESCRIBE_CLASS(PlatinumClubSideButton, (SideButtonBase), (), (),
                       (_progressionText, _timerText, _fillBar, _checkmark, _notification))
};
