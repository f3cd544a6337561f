// The mini-game's side button: one face for the lobby, and two for a machine.
#pragma once

#include "features/key_games/mini_game/general/MiniGameCoreManager.h"
#include "player/buttons/SideButtonBase.h"

class DownloadSign;
class SideButtonBoosterController;

namespace Features::MiniGame {

class MiniGameWidgetSlot;

// What the faces share: the badge of keys, the countdown to the event's end, the booster and the download sign.
class MiniGameWidget : public SideButtonBase {
 protected:
  void Follow(const Ref<MiniGameCoreManager>& manager);
  virtual void OnFinished() {}
  void ShowBooster();
  enum class Size { Kept, Native };
  static void ShowPicture(const std::string& address, const Ref<Image>& image, Size size = Size::Native);
  bool IsStoredElseFetch();
  void OnEnabled() override;

  Ref<MiniGameCoreManager> _miniGameCoreManager;

 private:
  void ShowState();
  void ShowKeys();

  Ref<Object> NotificationParent;
  Ref<Text> NotificationText;
  Ref<SideButtonBoosterController> boosterController;
  Ref<DownloadSign> _downloadObject;
  BOOST_DESCRIBE_CLASS(MiniGameWidget, (SideButtonBase), (), (),
                       (NotificationParent, NotificationText, boosterController))
};

class MiniGameWidgetLobby : public MiniGameWidget {
 public:
  void InitSetup(const Ref<MiniGameCoreManager>& manager);
  void OnButtonClickedHandler() override;

 private:
  void OnFinished() override;

  Ref<Text> featureTextPro;
  BOOST_DESCRIBE_CLASS(MiniGameWidgetLobby, (MiniGameWidget), (), (), (featureTextPro))
};

class MiniGameWidgetsManager : public SideButtonBase {
 public:
  void InitButton(const Click& baseCallback, const Click& additionalCallback, const std::string& imageURL) override;
  void InitMgWidget(const Ref<MiniGameCoreManager>& manager) { _miniGameCoreManager = manager; }
  void InitLobbyWidget() { miniGameWidgetLobby->InitSetup(_miniGameCoreManager); }
  void InitSlotWidget();
  void EnableWidgetTypeAndDisableOther(MgWidgetTypes type);

 private:
  Ref<MiniGameWidgetSlot> SlotWidget() const;  // with challenges or without, as the login says

  Ref<MiniGameCoreManager> _miniGameCoreManager;
  Ref<MiniGameWidgetLobby> miniGameWidgetLobby;
  Ref<MiniGameWidgetSlot> miniGameWidgetSlot, miniGameWidgetSlotWithoutChallenges;
  BOOST_DESCRIBE_CLASS(MiniGameWidgetsManager, (SideButtonBase), (), (),
                       (miniGameWidgetLobby, miniGameWidgetSlot, miniGameWidgetSlotWithoutChallenges))
};

}  // namespace Features::MiniGame
