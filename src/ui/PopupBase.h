// The base of every pop-up: its request, its layer, its dark background, and the one way in which it ends.
//
//   class RateUsPopup : public PopupBase {
//     void initPopup(const AnyData& data) override { _rating = data.As<Rating>(); }
//     void ClosePopup() override { DestroyAfterOutro(_animator, "Popup_FromTop_Outro"); }
//     void OnClickRate() { DialogResponse(true); ClosePopup(); }
//   };
//
// Its template names the class: <popup name="Prefab/popups/RateUs" component="RateUsPopup">.
#pragma once

#include "engine/motion/Job.h"
#include "ui/Popup.h"

namespace engine {
class Animator;
}

namespace UIlogic {

class PopupBase : public Component {
 public:
  bool IsDestroyed() const { return _isDestroyed; }  // it has ended, and goes at the end of the frame
  std::string popupName;
  PopupPtr PopupData;
  PopupType popupType = PopupType::DEFAULT;  // the layer that the template wants
  bool DisplayBlackBg = true;
  Ref<Object> blackBG_Object;
  Event<const std::string&, PopupBase&> OnPopupEnd;
  Action<bool> DialogResponse;
  Action<const AnyData&> DialogResponseObj;

  virtual void onChildPopupStart() {}  // another pop-up has come up over this one, and wanted this one to know
  virtual void onChildPopupEnd() {}
  virtual void initPopup(const AnyData& data) {}
  virtual void DestroyPopup();  // tells everybody that it ends; the object goes at the end of the frame
  virtual void OnExit();        // the close button
  virtual void ClosePopup() {}  // asked by the queue, and by the auto-close of auto-spin

  void SetBlackBG(Ref<Object> background);
  Ref<Object> GetBlackBG() const { return blackBG_Object; }
  PopupType GetPopupType() const { return popupType; }

 protected:
  static constexpr const char* START = "Start";  // triggers
  static constexpr const char* END = "End";

  virtual void RunTimeout(float seconds, Action<> callback);
  void MarkAsDestroyed();  // tells that it ends, while the object stays

  // Plays the clip that the trigger "End" starts, then ends the pop-up or does what it is told to. Asked again
  // meanwhile, it does nothing.
  void DestroyAfterOutro(const Ref<Animator>& animator, const std::string& outroClip, Action<> insteadOfEnding = {});

  // While the machine spins by itself, the pop-up closes after a time that the server sets for its class, or this name.
  void CheckForAutoClose(const std::string& name = {});

  // In place of OnDestroyed(), which makes sure that the end is told however the pop-up went.
  virtual void OnRemoved() {}

 private:
  void OnDestroyed() final;
  void ReportEnd();

  bool _isEnding = false, _isDestroyed = false;
  Job _timerGuid, _outro;
  BOOST_DESCRIBE_CLASS(PopupBase, (Component), (popupType, DisplayBlackBg, OnExit, ClosePopup, DestroyPopup), (), ())
};

}  // namespace UIlogic

using UIlogic::PopupBase;
