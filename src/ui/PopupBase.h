// The base of every pop-up: its request, its layer, its dark background, and the one way in which it ends.
#pragma once

#include "engine/Job.h"
#include "ui/Popup.h"

namespace UIlogic {

class PopupBase : public Component {
 public:
  bool IsDestroyed() const { return _isDestroyed; }
  std::string popupName;
  PopupPtr PopupData;
  PopupType popupType = PopupType::DEFAULT;  // the layer that the template wants
  bool DisplayBlackBg = true;
  Ref<Object> blackBG_Object;
  Event<const std::string&, PopupBase&> OnPopupEnd;
  Action<bool> DialogResponse;
  Action<const PopupObject&> DialogResponseObj;

  virtual void onChildPopupStart() {}  // another pop-up has come up over this one
  virtual void onChildPopupEnd() {}
  virtual void initPopup(const PopupObject& data) {}
  virtual void DestroyPopup();  // reports the end to the queue; the object goes at the end of the frame
  virtual void OnExit();        // the close button
  virtual void ClosePopup() {}  // asked by the queue and by the auto-close of auto-spin

  void SetBlackBG(Ref<Object> background);
  Ref<Object> GetBlackBG() const { return blackBG_Object; }
  PopupType GetPopupType() const { return popupType; }

 protected:
  static constexpr const char* START = "Start";  // triggers
  static constexpr const char* END = "End";

  virtual void RunTimeout(float seconds, Action<> callback);
  void MarkAsDestroyed();  // reports the end, while the object stays
  void CheckForAutoClose(const std::string& name = {});
  void OnDestroyed() override;  // whoever extends it calls it

 private:
  float GetAutoCloseTimeout(const std::string& name) const;
  bool _isDestroyed = false;
  bool _hasReportedEnd = false;
  Job _timerGuid;
  BOOST_DESCRIBE_CLASS(PopupBase, (Component), (popupType, DisplayBlackBg, OnExit, ClosePopup, DestroyPopup), (), ())
};

}  // namespace UIlogic

using UIlogic::PopupBase;
