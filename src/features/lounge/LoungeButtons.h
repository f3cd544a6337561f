// The ways into the lounge.
#pragma once

#include "kit/PlayerWaits.h"
#include "player/buttons/LobbyDynamicButtonBase.h"
#include "player/buttons/SideButtonBase.h"
#include "sound/SoundControl.h"

enum class AssetBundleControllerType : int;

class DownloadSign;

// Goes on once the device holds them all, and covers the screen meanwhile. Never after a failure.
void WithLoungePackages(std::vector<AssetBundleControllerType> packages, Action<> goOn, const PlayerWaits& wait = {});
void FetchAndOpenLounge();

// Until the lounge's packages are stored, a tap fetches them.
class LoungeSideButton : public SideButtonBase {
 public:
  void OnButtonClickedHandler() override;

 private:
  void OnStart() override;

  Ref<DownloadSign> _downloadObject;
  BOOST_DESCRIBE_CLASS(LoungeSideButton, (SideButtonBase), (), (), ())
};

namespace Lobby::Side {

// In the lobby's column. It does only what it is told to.
class LoungeDynamicButton : public LobbyDynamicButtonBase {
 public:
  void OverrideButtonOnClick(Action<> onClick);
  void ToggleButtonInteractable(bool state);
  void KeepCaptionSize();  // however small its place makes the rest
  Ref<Image> GetButtonImage() const { return icons.empty() ? nullptr : icons.front(); }
  void ChangeBtnRaycast(bool, bool) override {}

 private:
  void OnStart() override {}
  void OnEnabled() override;
  BOOST_DESCRIBE_CLASS(LoungeDynamicButton, (LobbyDynamicButtonBase), (), (), ())
};

}  // namespace Lobby::Side

// Drives that button: in the lobby it opens the lounge's pop-up. It follows the player into the machines, where it
// stands on this object and leads to the lounge's scene.
class LoungeLobbyButton : public Component {
 public:
  void OnClick_OpenLounge();
  void toggleButtonInteraction(bool state);

 private:
  void OnStart() override;
  void FetchIcon();
  void OnMovedScene();
  void OnClick();

  SoundClipPtr click;
  Ref<Object> loaderObject;
  Ref<Lobby::Side::LoungeDynamicButton> loungeDynamicButton;
  Ref<Object> _column;
  Job _eventEnd;
  BOOST_DESCRIBE_CLASS(LoungeLobbyButton, (Component), (), (), (click, loaderObject))
};
