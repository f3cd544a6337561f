// A button of the side bar. Features derive theirs from it, in a template that extends "SideButtonLook".
#pragma once

#include "player/buttons/ButtonTypes.h"
#include "player/buttons/SideButtonTimer.h"
#include "ui/widgets/VoraButton.h"

namespace objectLogic {
class convertableObjects;
}

class SideButtonBase : public Component {
 public:
  using Click = Action<SideButtonBase&>;

  SideButtonType Type = SideButtonType::NONE;
  Ref<VoraButton> Button;  // none: the first one among its children

  virtual void InitButton(const Click& baseCallback, const Click& additionalCallback, const std::string& imageURL);
  virtual void OnButtonClickedHandler();
  // Gives the id of a new countdown; none when the running one was only moved, so don't store that.
  virtual Guid SetTimer(std::int64_t time, const SideTimerOptions& options = {});
  virtual void SetTournamentData(const std::shared_ptr<objectLogic::convertableObjects>& answer) {}  // of a wild one

  void CreateTimerObject();
  void ToggleTimer(bool state);
  void ToggleTimerVisibility(bool state);
  bool CanSetTimer() const { return enableTimer; }

  void SetButtonImage(const std::string& imageURL);  // hidden until the picture has come
  void SetButtonImage(const SpritePtr& picture);
  void SetButton(const SpritePtr& picture, const std::string& name) { SetButtonImage(picture); }
  void SetButtonName(const std::string& buttonName) {}  // the pictures speak for themselves
  bool IsFinishedDownloadingImage() const { return finishedDownloadingImage; }

  void ToggleInteraction(bool state);
  SideButtonType GetButtonType() const { return Type; }
  void SetType(SideButtonType type) { Type = type; }

 protected:
  void OnDestroyed() override { OnButtonClick.RemoveAll(); }

  bool enableTimer = true;
  bool finishedDownloadingImage = false;
  Event<SideButtonBase&> OnButtonClick;  // the bar's handler, then the feature's
  Ref<Text> sideButtonName;
  Ref<SideButtonTimer> sideButtonTimer;  // made when it is first needed

 private:
  Ref<Image> Picture();

  bool _awaitsImage = false;

  BOOST_DESCRIBE_CLASS(SideButtonBase, (Component), (Type, Button), (enableTimer), ())
};
