// A feature's button in the lobby's footer or column: what the server's design says of it, its badge, its countdown and
// its click.
#pragma once

#include "core/Names.h"
#include "engine/basics/Guid.h"
#include "engine/motion/Animator.h"
#include "engine/records/Shared.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "player/buttons/ButtonTypes.h"
#include "records/BtnActionType.h"

namespace objectLogic {
struct DynamicButtonData;
}

namespace Lobby::Base {

struct LobbyButtonNotification {
  Ref<Object> Parent;
  Ref<Animator> NotificationAnimator;
  Ref<Text> NotificationText;
  BOOST_DESCRIBE_CLASS(LobbyButtonNotification, (), (Parent, NotificationAnimator, NotificationText), (), ())
};

struct LobbyButtonTimer {
  Ref<Object> Parent;
  Ref<Text> TimerText;
  BOOST_DESCRIBE_CLASS(LobbyButtonTimer, (), (Parent, TimerText), (), ())
};

class LobbyDynamicButtonBase : public Component {
 public:
  Event<LobbyDynamicButtonBase&, LobbyButtonTypes> OnEnabledGameObj;
  Event<> OnButtonClick;  // before the button's own action

  virtual void BindData(const Shared<objectLogic::DynamicButtonData>& entry);
  virtual void tryOverridedFeatureText(const std::string& text);
  void tryDownloadOverridedImages(const std::vector<std::string>& addresses);

  virtual void SetTimer(std::int64_t milliseconds, bool secondCondition, Action<> onEnd = {});
  void trySetTimer(std::int64_t milliseconds, Action<> onEnd = {});
  void ToggleTimerObject(bool state);
  void SetNotification(const std::string& text, bool secondCondition);  // as far as the design allows it
  void toggleNotification(bool state, const std::string& text = {});

  virtual void OnButtonClicked();  // the press is shown and the badge goes; subclasses add what it opens
  void setBtn();
  virtual void ChangeBtnRaycast(bool state, bool setBtnMethods);
  void SetLockedClick(Action<> showHint);  // in place of its own click, until it is given none

  static bool IsInStorage(const std::string& packageName);
  bool IsAvailableAndVisible() const { return IsActiveAndEnabled(); }
  const Shared<objectLogic::DynamicButtonData>& GetBtnData() const { return _data; }
  Ref<Button> GetBtn() const { return btn; }
  LobbyButtonTypes GetBtnType() const { return btnType; }

  void TakePartsOf(const LobbyDynamicButtonBase& other);

 protected:
  static constexpr const char* PRESS = "Press";  // triggers
  static constexpr const char* NOTIFICATIONS_ON = "NotificationsOn";
  static constexpr const char* NOTIFICATIONS_OFF = "NotificationsOff";

  void OnEnabled() override;
  void OnStart() override { setBtn(); }

  LobbyButtonTypes btnType = LobbyButtonTypes::NONE;
  Ref<Animator> idleAnimator;
  Ref<Button> btn;
  Ref<Text> featureText, featureTextPro;
  LobbyButtonNotification lobbyButtonNotification;
  LobbyButtonTimer lobbyButtonTimer;
  std::vector<Ref<Image>> icons;  // that the design may replace
  bool downloadImageWithNaitveSize = true;
  bool blockPressTriggerAnimation = false;
  Shared<objectLogic::DynamicButtonData> _data;

 private:
  std::vector<std::string> _ownPictures;  // the server's, in place of those of the template
  bool notificationsTriggerState = false;
  Guid _countdown;
  Action<> _lockedClick;

  BOOST_DESCRIBE_CLASS(LobbyDynamicButtonBase, (Component), (),
                       (btnType, idleAnimator, btn, featureText, featureTextPro, lobbyButtonNotification,
                        lobbyButtonTimer, icons, downloadImageWithNaitveSize, blockPressTriggerAnimation),
                       ())
};

// A button that has no class of its own: it runs one of the game's actions.
class LobbyActionButton : public LobbyDynamicButtonBase {
 public:
  void OnButtonClicked() override;

 private:
  BtnActionType action = BtnActionType::NONE;
  BOOST_DESCRIBE_CLASS(LobbyActionButton, (LobbyDynamicButtonBase), (), (), (action))
};

}  // namespace Lobby::Base

using Lobby::Base::LobbyDynamicButtonBase;
