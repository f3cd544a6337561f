// Makes the elements of a pop-up from their templates, as the server's design describes them.
#pragma once

#include "selling/sales/generator/DynamicPopupUI.h"

namespace DynamicPopups::StructurePopup::Basic {

class PopupGuiGenerator : public Designed {
 public:
  // The generator only announces how things went; closing or showing the pop-up is up to whoever
  // listens.
  Event<> OnClickedCloseButton, OnFinishedGeneratingStructureUI, OnFailedGeneratingStructureUI;

  // These four apply their values without looking at the set flags of the placement;
  // DynamicPopupUI::BindData checks those before it calls them.
  static void SetGameObjectPositions(Object& element, const GameObjectBasicData& placement);
  static void SetGameObjectLocalRotation(Object& element, const GameObjectBasicData& placement);  // turns it further
  static void SetGameObjectHeightWidth(Object& element, const GameObjectBasicData& placement);
  static void SetGameObjectLocalScale(Object& element, const GameObjectBasicData& placement);

  template <class Element>
  static Ref<Element> CreatePrefabObj(const Ref<Element>& original, const Ref<Object>& parent) {  // none without one
    return original ? Object::Copy(original, parent) : nullptr;
  }
  void GenerateTexts(const std::vector<Shared<PopupText>>& texts, const Ref<Object>& parent) const;
  Ref<DynamicBtnUI> GenerateButton(const ButtonActionStructure& design, const Ref<Object>& parent) const;
  // If the picture fails, this one turns off at most the image component, while the one with
  // onHandled hides the whole object and reports the result with its design.
  Ref<DynamicImageUI> GenerateImage(const ImageData& design, const Ref<Object>& parent) const;
  Ref<DynamicImageUI> GenerateImage(const ImageData& design, const Ref<Object>& parent,
                                    Action<const DownloadedResponseDataObject&> onHandled) const;
  // GenerateButton copies only the plain template, so a button with extras has to be made from
  // this one through CreatePrefabObj. It may be null, and then the copy is null too.
  Ref<DynamicBtnUI> GetBtnTemplatePrefab(bool isExtras) const {
    return isExtras ? btnExtraTemplate_PREFAB : btnTemplate_PREFAB;
  }

  // Logs first and then fires the failed event, so the reason is in the log before listeners act
  // on it.
  void FailedCallback(const std::string& text);

 private:
  Ref<DynamicBtnUI> btnTemplate_PREFAB, btnExtraTemplate_PREFAB;
  Ref<DynamicTextUI> textTemplate_PREFAB;
  Ref<DynamicImageUI> imageTemplate_PREFAB;
  BOOST_DESCRIBE_CLASS(PopupGuiGenerator, (Designed), (), (),
                       (btnTemplate_PREFAB, btnExtraTemplate_PREFAB, textTemplate_PREFAB, imageTemplate_PREFAB))
};

// Builds what all generated pop-ups have: texts, a close button and the main picture. The body shows once that is
// there.
class DynamicPopupGuiGenerator : public PopupGuiGenerator {
 public:
  // The wrapper is the body, which also becomes the parent of the generated texts; the loader is
  // turned off when the body appears.
  Ref<Object> wrapperObj, loaderObj;
  // The close button is bound as a picture; its Button component is looked up on the same object.
  Ref<DynamicImageUI> popupMainImage, closePopupBtn;

  void BindData(const PopupDesignStructure* design);
  // Lets exceptions through, which BindData catches. With false the finished event still fires,
  // but the body stays off until someone calls TurnOnWrapper.
  void GenerateStructureDesign(const PopupDesignStructure& design, bool turnOnWrapperOnceFinished);
  void TurnOnWrapper();
  // Only shrinks the body; removing the pop-up afterwards is left to onClosed.
  void CloseWrapperAnimation(Action<> onClosed);
  void SetActiveStateForCloseBtn(bool isActive) { closePopupBtn->GetObject().SetActive(isActive); }
  BOOST_DESCRIBE_CLASS(DynamicPopupGuiGenerator, (PopupGuiGenerator),
                       (wrapperObj, loaderObj, popupMainImage, closePopupBtn), (), ())

 private:
  void OnEnabled() override;
  engine::Routine AppearWhenDrawn();
};

}  // namespace DynamicPopups::StructurePopup::Basic
