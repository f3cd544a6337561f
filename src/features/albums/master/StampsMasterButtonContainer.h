// The ways into the ranking of collectors: the command, and its button on the album's main screen.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/widgets/Widgets.h"
#include "kit/OpenPopupCommand.h"

class DownloadSign;

namespace StampsMaster {

class OpenStampsMasterPopupCommand : public OpenPopupCommand<OpenStampsMasterPopupCommand> {
  static constexpr const char* STAMPS_MASTER_POPUP_NAME = "StampsMaster_Leaderboard_Popup";
  void InternalExecute() override;
};

class StampsMasterButtonContainer : public Designed {
 protected:
  void OnCreated() override;

 private:
  void OnClick();

  Ref<Button> _stampMastersButton;
  Ref<DownloadSign> _downloadObject;
  bool _isClosing = false;

  BOOST_DESCRIBE_CLASS(StampsMasterButtonContainer, (Designed), (), (), (_stampMastersButton))
};

}  // namespace StampsMaster
