/*
 * Lays the server's design over elements copied from templates. Each BindData first places its
 * element through DynamicPopupUI and then sets what is special to a text, a button or a picture.
 * What the design leaves out, or names but can't be found, mostly stays as the template has it.
 * Pictures may arrive later, so they report their result through an event or a callback instead of
 * a return value.
 */
#include "selling/sales/generator/DynamicPopupUI.h"

#include "engine/basics/Words.h"
#include "selling/sales/generator/EdgedImage.h"
#include "selling/sales/generator/PopupGuiGenerator.h"
#include "services/Pictures.h"

namespace DynamicPopups::StructurePopup::General {

REGISTER_COMPONENT(DynamicPopupUI);
REGISTER_COMPONENT(DynamicTextUI);
REGISTER_COMPONENT(DynamicBtnUI);
REGISTER_COMPONENT(DynamicImageUI);

namespace {

void SetEffects(Text& label, const Shared<UIExtraEffector>& outline, const Shared<UIExtraEffector>& shadow) {
  // The label's outline has one width for both directions, so the larger distance counts: (2, -3)
  // gives 3. Without a record the template's outline stays.
  if (outline)
    label.outline = {std::max(std::abs(outline->effectDistance.x), std::abs(outline->effectDistance.y)),
                     outline->unityColor};
  if (shadow) label.shadow = {{shadow->effectDistance.x, shadow->effectDistance.y}, shadow->unityColor};
}

void SetEffect(EdgedImage::Edge& edge, const Shared<UIExtraEffector>& design) {
  if (design) edge = {{design->effectDistance.x, design->effectDistance.y}, design->unityColor};
}

}  // namespace

void DynamicPopupUI::BindData(const GameObjectBasicData& placement) {
  // Each flag decides on its own whether the design or the template rules that part of the
  // placement.
  if (placement.setLocalPositon) PopupGuiGenerator::SetGameObjectPositions(GetObject(), placement);
  if (placement.setLocalRotation) PopupGuiGenerator::SetGameObjectLocalRotation(GetObject(), placement);
  if (placement.setWidthHeight) PopupGuiGenerator::SetGameObjectHeightWidth(GetObject(), placement);
  if (placement.setScaleFactor) PopupGuiGenerator::SetGameObjectLocalScale(GetObject(), placement);
}

// ---- Texts

void DynamicTextUI::BindData(const PopupText& design) {
  DynamicPopupUI::BindData(design);
  GetObject().name = design.txt;
  auto label = Label();
  // An element without a label has still got its place and name by now.
  if (!label) return;
  label->Set(design.txt);
  if (!_keepsLook) SetLook(*label, design);
  // Comes after the look and also applies to texts that keep the look of their template. A style
  // that isn't found leaves the label's gradient alone.
  if (design.gradientType == GRADIENT_TYPES::NONE) return;
  if (auto gradient = TextGradient::Find(GRADIENT_STYLES_PATH + NameOf(design.gradientType)))
    label->gradient = *gradient;
}

void DynamicTextUI::SetLook(Text& label, const PopupText& design) {
  constexpr int Largest = 400;
  label.autoSize = design.autoSize;
  // A font size of 0 becomes 1 and 500 becomes 400.
  label.size = label.maxSize = static_cast<float>(std::clamp(design.fontSize, 1, Largest));
  // Keeps the smallest size from exceeding the largest: a template minimum of 20 drops to 12 when
  // the design asks for 12.
  label.minSize = std::min(label.minSize, label.maxSize);
  label.color = design.unityColor;
  label.align = TextGetAnchor(design.align);
  if (std::string font = FONT_PATH + design.fontFamliy; Text::HasFont(font)) label.font = font;
  SetEffects(label, design.outline, design.shadow);
}

Align DynamicTextUI::TextGetAnchor(const std::string& align) {
  if (IsSameWord(align, LEFT_ALLIGN)) return Align::MiddleLeft;
  if (IsSameWord(align, RIGHT_ALLIGN)) return Align::MiddleRight;
  // Any other word, an empty one included, is centred.
  return Align::MiddleCenter;
}

// ---- Buttons

void DynamicBtnUI::OnStart() {
  // The call is virtual, so a derived button reacts to presses by overriding OnButtonClicked and
  // needs no handler of its own.
  Get<Button>()->OnPress.Add(this, &DynamicBtnUI::OnButtonClicked);
}

void DynamicBtnUI::BindData(const ButtonActionStructure& design) {
  DynamicPopupUI::BindData(design);
  auto image = Get<Image>();
  // Extras buttons keep the picture of their template, and so does a button whose sprite isn't
  // found; the colour below applies to them all the same.
  if (!design.spriteName.empty() && !design.isExtras)
    if (auto sprite = Resources::Find<Sprite>(SPRITES_PATH + design.spriteName)) image->SetSprite(sprite);
  image->color = design.unityColor;
  if (auto edged = Get<EdgedImage>()) {
    SetEffect(edged->outline, design.outline);
    SetEffect(edged->shadow, design.shadow);
  }
  if (childText && design.text) childText->BindData(*design.text);
}

// ---- Pictures

void DynamicImageUI::BindData(const ImageData& design) {
  auto image = Get<Image>();
  if (!image) return;
  DynamicPopupUI::BindData(design);
  auto show = [this, image](const TexturePtr&, const SpritePtr& sprite) {
    SetSprite(sprite, false);
    // Looks at the picture the image now holds, not at the one that came: after a failed download
    // the template's own picture shows, while the event still reports false.
    image->SetEnabled(image->sprite != nullptr);
    OnFinishedSettingImage(sprite != nullptr);
  };
  image->SetEnabled(false);
  // Without an address the answer comes before this method returns, so listeners must be added to
  // OnFinishedSettingImage before binding.
  if (design.src.empty()) return show(nullptr, Resources::Find<Sprite>(SPRITES_PATH + design.spriteName));
  Utils::DownloadImageFromUrl(design.src, {this, show});
}

void DynamicImageUI::BindData(const ImageData& design, Action<const DownloadedResponseDataObject&> onHandled) {
  DynamicPopupUI::BindData(design);
  // Keeps a copy of the design, as the download may end after the caller's record is gone.
  auto show = [this, design, onHandled](const TexturePtr&, const SpritePtr& sprite) {
    SetSprite(sprite, false);
    GetObject().SetActive(sprite != nullptr);
    onHandled({design, sprite != nullptr});
  };
  // Reports failure at once and hides the object; the sprite name is not tried here.
  if (design.src.empty()) return show(nullptr, nullptr);
  GetObject().SetActive(false);
  Utils::DownloadImageFromUrl(design.src, {this, show});
}

void DynamicImageUI::SetSprite(const SpritePtr& sprite, bool setNativeSize) {
  auto image = Get<Image>();
  // No new sprite means that the old one stays.
  if (!image || !sprite) return;
  image->SetSprite(sprite);
  if (setNativeSize) image->SetNativeSize();
}

}  // namespace DynamicPopups::StructurePopup::General
