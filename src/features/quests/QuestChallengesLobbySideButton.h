// The way into the quest from the lobby, with the time that is left.
#pragma once

#include "player/buttons/SideButtonBase.h"

class DownloadSign;

class QuestChallengesLobbySideButton : public SideButtonBase {
 public:
  void OnButtonClickedHandler() override;
  void SetEndTimer();

 private:
  void OnStart() override;

  Guid _timerGuid;
  Ref<DownloadSign> _downloadObject;
  BOOST_DESCRIBE_CLASS(QuestChallengesLobbySideButton, (SideButtonBase), (), (), ())
};
