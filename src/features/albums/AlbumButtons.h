// The album's buttons: in the lobby's footer, and beside a machine. StampsAlbumController keeps them up to date.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/text/Text.h"
#include "player/buttons/LobbyDynamicButtonBase.h"
#include "player/buttons/SideButtonBase.h"

class DownloadSign;

namespace Lobby::Footer {

class LobbyAlbumBtn : public LobbyDynamicButtonBase {
 public:
  void BindData(const Shared<objectLogic::DynamicButtonData>& entry) override;
  void OnButtonClicked() override;
  void ToggleGoldenRoundRibbon(bool state);
  // Null when the button has no icons, so callers have to test it.
  Ref<Image> Icon() const { return icons.empty() ? nullptr : icons.front(); }

 protected:
  void OnStart() override;

 private:
  void ShowDownloadSign();

  // Null until the first ToggleGoldenRoundRibbon, which looks it up by name and keeps it.
  Ref<Object> _goldenRoundRibbonObject;
  // Stays null while the album is locked; a click then tries once more to create it before going
  // on.
  Ref<DownloadSign> _downloadObject;

  BOOST_DESCRIBE_CLASS(LobbyAlbumBtn, (LobbyDynamicButtonBase), (), (), ())
};

}  // namespace Lobby::Footer

class StampAlbumSideButton : public SideButtonBase {
 public:
  void ToggleNotification(bool active, const std::string& text);

 private:
  // ToggleNotification uses this and the text without a null test, so both must be set before it
  // is called.
  Ref<Object> notificationObject;
  Ref<Text> notificationText;

  // Boost.Describe finds the private fields through this list, so a renamed field must be renamed
  // here too.
  BOOST_DESCRIBE_CLASS(StampAlbumSideButton, (SideButtonBase), (), (), (notificationObject, notificationText))
};
