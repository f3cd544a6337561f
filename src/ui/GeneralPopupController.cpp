/*
 * Builds a pop-up from a GeneralPopupObject: texts, an action button, a close button and a
 * picture. initPopup sets up the parts while the parent is hidden and the loader shows, and asks
 * for the picture last. OnMainImage swaps the two once the picture is there. Wrong data and
 * exceptions during the set-up are logged and close the pop-up.
 */
#include "ui/GeneralPopupController.h"

#include "core/log.h"
#include "engine/basics/Color.h"
#include "engine/basics/Words.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "network/FetchFile.h"
#include "records/design/PopupDesign.h"
#include "ui/Neighbours.h"

REGISTER_COMPONENT(GeneralPopupController);

namespace {

constexpr float LongestWait = 5;  // seconds for the picture
constexpr float LargestText = 200;

SpritePtr General(const std::string& name) {
  return Resources::Load<Sprite>("General/" + name);
}

Align AlignOf(const std::string& align) {
  if (IsSameWord(align, "center")) return Align::MiddleCenter;
  if (IsSameWord(align, "right")) return Align::MiddleRight;
  return Align::MiddleLeft;
}

template <class Effect>
void Outline(Text& text, const Effect& effect) {
  // The larger offset gives the width, whatever its sign: x = 2 and y = -3 make an outline of 3.
  text.outline = {std::max(std::abs(effect.x), std::abs(effect.y)), effect.colorUnity};
}
template <class Effect>
void Shadow(Text& text, const Effect& effect) {
  text.shadow = {{effect.x, effect.y}, effect.colorUnity};
}

void Write(Text& text, const objectLogic::GeneralText& design, float largest) {
  text.Set(design.text);
  text.font = "Fonts/" + (design.fontFamily.empty() ? "Exo2-Bold" : design.fontFamily);
  text.size = static_cast<float>(design.fontSize);
  text.autoSize = design.autoSize;
  text.minSize = 1;
  text.maxSize = largest;
  text.align = AlignOf(design.align);
}

template <class Design>
void Put(Place& place, const Design& design) {
  place.SetLocalPosition({design.left, design.top});
  place.SetSize({design.width, design.height});
}

}  // namespace

void GeneralPopupController::initPopup(const AnyData& popupData) {
  if (!popupData) {
    log::logMsg(LogLevel::Log, "General popup data is null");
    return DestroyPopup();
  }
  try {
    // The loader doubles as the sign that the picture hasn't come, since OnMainImage hides it; so
    // a failed download ends here, too.
    RunTimeout(LongestWait, {this, [this] {
                               if (loaderObj->IsActive()) DestroyPopup();
                             }});
    parent->SetActive(false);
    loaderObj->SetActive(true);
    data = popupData.As<objectLogic::GeneralPopupObject>();
    // As gives null for a record of another type; the throw leads to the same log and close as
    // other errors.
    if (!data) throw std::invalid_argument("the data is no GeneralPopupObject");
    for (auto& text : data->texts)
      if (text && text->available) AddText(*text);
    SetButton();
    SetCloseButton();
    LoadMainImage();
  } catch (const std::exception& error) {
    log::Error(error.what());
    DestroyPopup();
  }
}

void GeneralPopupController::AddText(const objectLogic::GeneralText& design) {
  // The design may name any object in the scene as the text's home; if none is found, the text
  // goes onto the panel.
  Ref<Object> home = design.parent.empty() ? nullptr : World::Find(design.parent);
  auto text = Object::Copy(text_PREFAB, home ? home : Ref<Object>(panelImg->GetObject()));
  Write(*text, design, LargestText);
  text->GetPlace().SetLocalScale(1);
  Put(text->GetPlace(), design);
  // The written colour wins over colorUnity, and one that can't be parsed turns black.
  text->color = design.color.empty() ? design.colorUnity : ParseColor(design.color).value_or(Color::Black());
  if (design.outline) Outline(*text, *design.outline);
  if (design.shadow) Shadow(*text, *design.shadow);
}

void GeneralPopupController::SetButton() {
  auto& design = data->buttonAction;
  if (!design || design->spriteName.empty()) return;
  auto button = Object::Copy(button_PREFAB, parent);
  auto image = button->Get<Image>();
  image->SetSprite(General(design->spriteName));
  image->SetNativeSize();
  // Both measures must be above 0 to count: with 200 by 0 the button keeps the size of its
  // picture.
  if (design->width > 0 && design->height > 0) button->GetPlace().SetSize({design->width, design->height});
  button->GetPlace().SetLocalPosition({design->left, design->top});
  // The action is captured by itself and may be null; the button then only closes the pop-up.
  button->OnPress.Add(this, [this, action = design->action] {
    if (action)
      neighbours::openGameAction(
          action->type, {.gameId = action->gameId, .type = action->type, .storeOfferType = action->storeOfferType});
    OnClick_Close();
  });

  auto label = button->GetInChildren<Text>(true);
  if (!design->text || !label) return;
  auto& text = *design->text;
  // With its own font size as the largest, auto-size can only shrink a label: one of 40 stays
  // between 1 and 40, while the texts from AddText may grow to 200.
  Write(*label, text, static_cast<float>(text.fontSize));
  // AlignOf answers MiddleLeft for an empty or unknown word as well as for "left"; on a button
  // they all become TopCenter.
  if (label->align == Align::MiddleLeft) label->align = Align::TopCenter;
  label->GetPlace().SetLocalPosition({text.left, text.top});
  label->GetPlace().SetSize({design->width, text.height});
  label->color = text.colorUnity;
  if (design->outline && text.outline) {
    Outline(*label, *text.outline);
    // A width given outright replaces the one that Outline took from the offsets.
    if (text.outline->outlineWidth > 0) label->outline.width = text.outline->outlineWidth;
  }
  if (design->shadow && text.shadow) Shadow(*label, *text.shadow);
}

void GeneralPopupController::SetCloseButton() {
  auto& design = data->buttonClose;
  // Without a design the close button stays as the prefab has it.
  if (!design) return;
  closeBtn->SetSprite(General(design->spriteName));
  closeBtn->color = design->unityColor;
  Put(closeBtn->GetPlace(), *design);
}

// Without a picture the pop-up stays hidden until its time is up.
void GeneralPopupController::LoadMainImage() {
  if (data->image && !data->image->src.empty())
    FetchFile(data->image->src, {this, &GeneralPopupController::OnMainImage});
}

void GeneralPopupController::OnMainImage(const HttpAnswer& answer) {
  auto picture = answer.status == 200 ? Texture::FromBytes(answer.body) : nullptr;
  // The loader stays up after a failed download or unreadable bytes, and so the timer closes the
  // pop-up.
  if (!picture) return;
  panelImg->SetSprite(Sprite::Make(picture));
  Put(panelImg->GetPlace(), *data->image);
  parent->SetActive(true);
  loaderObj->SetActive(false);
}

// While it goes, an impatient player taps on.
void GeneralPopupController::OnClick_Close() {
  // With the handlers gone, a second tap can neither run the action again nor start another tween
  // and a second DestroyPopup.
  for (auto& button : parent->GetAllInChildren<Button>()) button->OnPress.RemoveAll();
  Tween::Scale(parent, 0, 0.2).OnDone({this, &GeneralPopupController::DestroyPopup});
}
