/*
 * Copies elements from templates, binds them to the design and puts together the body of a pop-up.
 * BindData makes the texts and the close button and then asks for the main picture, whose result
 * decides between the finished and the failed event. On success the body is turned on, but it
 * stays almost invisible until its view is ready and everything is drawn. Listeners must be added
 * before BindData, because either event can fire before it returns.
 */
#include "selling/sales/generator/PopupGuiGenerator.h"

#include "core/log.h"
#include "selling/sales/generator/PopupBasicStructure.h"
#include "shell/scenes/UntilDrawn.h"

namespace DynamicPopups::StructurePopup::Basic {

REGISTER_COMPONENT(PopupGuiGenerator);
REGISTER_COMPONENT(DynamicPopupGuiGenerator);

// ---- Places

void PopupGuiGenerator::SetGameObjectPositions(Object& element, const GameObjectBasicData& placement) {
  element.place.SetLocalPosition({placement.left, placement.top});
}

void PopupGuiGenerator::SetGameObjectLocalRotation(Object& element, const GameObjectBasicData& placement) {
  // Adds to the present rotation, unlike the other three setters: binding an element twice with 30
  // turns it by 60.
  element.place.SetLocalRotation(element.place.LocalRotation() + placement.rotation);
}

void PopupGuiGenerator::SetGameObjectHeightWidth(Object& element, const GameObjectBasicData& placement) {
  element.place.SetSize({placement.width, placement.height});
}

void PopupGuiGenerator::SetGameObjectLocalScale(Object& element, const GameObjectBasicData& placement) {
  element.place.SetLocalScale(placement.scaleFactor);
}

// ---- Elements

void PopupGuiGenerator::GenerateTexts(const std::vector<Shared<PopupText>>& texts, const Ref<Object>& parent) const {
  for (auto& text : texts)
    if (text) CreatePrefabObj(textTemplate_PREFAB, parent)->BindData(*text);
}

Ref<DynamicBtnUI> PopupGuiGenerator::GenerateButton(const ButtonActionStructure& design,
                                                    const Ref<Object>& parent) const {
  auto button = CreatePrefabObj(btnTemplate_PREFAB, parent);
  button->BindData(design);
  return button;
}

Ref<DynamicImageUI> PopupGuiGenerator::GenerateImage(const ImageData& design, const Ref<Object>& parent) const {
  auto image = CreatePrefabObj(imageTemplate_PREFAB, parent);
  image->BindData(design);
  return image;
}

Ref<DynamicImageUI> PopupGuiGenerator::GenerateImage(const ImageData& design, const Ref<Object>& parent,
                                                     Action<const DownloadedResponseDataObject&> onHandled) const {
  auto image = CreatePrefabObj(imageTemplate_PREFAB, parent);
  image->BindData(design, std::move(onHandled));
  return image;
}

void PopupGuiGenerator::FailedCallback(const std::string& text) {
  log::Error(text);
  OnFailedGeneratingStructureUI();
}

// ---- The structure

void DynamicPopupGuiGenerator::BindData(const PopupDesignStructure* design) {
  if (!design) return FailedCallback("PopupGuiGenerator data is not valid");
  // A design that throws halfway ends in the same failed event as a missing one; elements made
  // until then are not removed here.
  try {
    GenerateStructureDesign(*design, true);
  } catch (const std::exception& error) {
    FailedCallback("DynamicPopupGuiGenerator BindData failed - " + ExceptionText(error));
  }
}

void DynamicPopupGuiGenerator::GenerateStructureDesign(const PopupDesignStructure& design,
                                                       bool turnOnWrapperOnceFinished) {
  if (auto close = closePopupBtn->Get<Button>())
    close->OnPress.Add(this, [this] { OnClickedCloseButton(); });
  else
    log::Error("DynamicPopupGuiGenerator: Can't find VoraButton component on object named -> '" + Name() + "'");
  GenerateTexts(design.texts, wrapperObj);
  if (design.buttonClose) closePopupBtn->BindData(*design.buttonClose);

  // Without a picture in the design an empty record is bound, so the handler below still runs and
  // decides how this ends.
  ImageData picture = design.image ? *design.image : ImageData();
  // Put together now and copied into the handler, which can run after the design is gone.
  std::string failure = "PopupGuiGenerator Download main image URL failed " + picture.src + " " + design.PopupId;
  // Added before the picture is bound, as a picture without an address answers inside that
  // BindData.
  popupMainImage->OnFinishedSettingImage.Add(this, [=, this](bool isSet) {
    if (!isSet) return FailedCallback(failure);
    // The body is on before the event fires, so listeners find it active.
    if (turnOnWrapperOnceFinished) TurnOnWrapper();
    OnFinishedGeneratingStructureUI();
  });
  popupMainImage->BindData(picture);
}

void DynamicPopupGuiGenerator::OnEnabled() {
  if (wrapperObj->IsActive()) Start(this, AppearWhenDrawn());
}

void DynamicPopupGuiGenerator::TurnOnWrapper() {
  // A second call must not start the appearance over again.
  if (wrapperObj->IsActive()) return;
  wrapperObj->SetActive(true);
  // While this object is disabled nothing starts here; OnEnabled does it later, as the body is
  // then already on.
  if (IsActiveAndEnabled()) OnEnabled();
}

// Else its texts would hang in the air until the pictures are there, which are asked for with the first frame. One
// whose view still fetches some may yet have to close.
Routine DynamicPopupGuiGenerator::AppearWhenDrawn() {
  // Faint but not zero, so that the body is drawn and its pictures get asked for.
  constexpr float BarelySeen = 0.01f;
  auto animator = wrapperObj->Get<Animator>();
  auto group = wrapperObj->Get<FadeGroup>();
  // Held back until the body can be seen, so that its animation doesn't run unnoticed or change
  // the alpha meanwhile.
  animator->SetEnabled(false);
  group->SetAlpha(BarelySeen);
  group->takesTouches = false;  // nobody buys what can't be read yet
  // A generator without such a view on its object doesn't wait here.
  co_await Until([view = Get<PopupBasicStructure>()] { return !view || view->IsReady(); });
  co_await UntilDrawn();
  // Goes only now, so the loader covers the whole wait and gives way directly to the body.
  loaderObj->SetActive(false);
  group->SetAlpha(1);
  group->takesTouches = true;
  animator->SetEnabled(true);
}

void DynamicPopupGuiGenerator::CloseWrapperAnimation(Action<> onClosed) {
  // With no body to shrink, the object is destroyed at once and onClosed isn't called.
  if (!wrapperObj) return GetObject().Destroy();
  // A shrinking button must not take another press.
  if (auto group = wrapperObj->Get<FadeGroup>()) group->takesTouches = false;
  Tween::Scale(wrapperObj, 0, 0.5).Ease(Ease::InBack).OnDone(std::move(onClosed));
}

}  // namespace DynamicPopups::StructurePopup::Basic
