/*
 * Copies the server's design records onto live texts, buttons and countdowns. SetTextDesign lets
 * SetText apply words, font, size and alignment, then attaches, places and colours the text;
 * SetButton uses the same two steps for its caption. A font that is not there, or an alignment or
 * colour string that is not understood, leaves the text as it was. SetTimer sets the look first
 * and then starts the repeating job that rewrites the text.
 */
#include "screens/DynamicPopupDesignUtilis.h"

#include "core/TimeText.h"
#include "engine/basics/Color.h"
#include "engine/basics/Format.h"
#include "engine/basics/Words.h"
#include "engine/content/Resources.h"
#include "records/design/PopupDesign.h"
#include "screens/Neighbours.h"

using namespace objectLogic;

namespace {

constexpr const char* UsualFont = "Exo2-Bold";

void SetFont(Text& text, const std::string& family) {
  std::string font = "Fonts/" + (family.empty() ? UsualFont : family);
  if (Text::HasFont(font)) text.font = font;
}

// As people write it ("#FFD24A"); what makes no sense changes nothing.
Color ColorOf(const std::string& written, Color before) {
  return ParseColor(written).value_or(before);
}
// A colour comes in two notations: written in color, or as components in colorUnity. The caller
// says which one counts; before is used only if the written one cannot be parsed.
Color ColorOf(const textEffect& effect, bool useOldParse, Color before) {
  return useOldParse ? ColorOf(effect.color, before) : Color(effect.colorUnity);
}

template <class Design>
void Put(Place& place, const Design& design) {
  place.SetAnchoredPosition({design.left, design.top});
  place.SetSize({design.width, design.height});
}

}  // namespace

// ---- Texts

void DynamicPopupDesignUtilis::SetTextDesign(const GeneralText& textItem, const Ref<Text>& text,
                                             const Ref<Object>& parent) {
  text->GetObject().name = textItem.text;
  SetText(textItem, text);
  text->GetObject().SetParent(parent);
  text->GetPlace().SetLocalScale(1);
  // Must come after SetText, which puts the text at x 0 and ignores left. With left 20 and top -30
  // the text ends up anchored at {20, -30}.
  Put(text->GetPlace(), textItem);
  SetColors(textItem, *text);
}

void DynamicPopupDesignUtilis::SetText(const GeneralText& data, const Ref<Text>& text) {
  text->Set(data.text);
  SetFont(*text, data.fontFamily);
  text->size = static_cast<float>(data.fontSize);
  text->autoSize = data.autoSize;
  if (data.autoSize) {
    // The text may shrink to fit but not outgrow the design: fontSize 44 allows sizes from 1 to
    // 44.
    text->minSize = 1;
    text->maxSize = text->size;
  }
  text->GetPlace().SetSize({data.width, data.height});
  text->GetPlace().SetLocalPosition({0, data.top});
  std::string align = SmallLetters(data.align);
  // Case does not matter here, so "Right" works; any other word, such as "justify", keeps the
  // alignment the text had.
  if (align == "center") text->align = Align::MiddleCenter;
  if (align == "right") text->align = Align::MiddleRight;
  if (align == "left") text->align = Align::MiddleLeft;
}

void DynamicPopupDesignUtilis::SetColors(const GeneralText& data, Text& text) {
  text.color = data.color.empty() ? Color(data.colorUnity) : ColorOf(data.color, text.color);
  if (data.outline) SetOutline(*data.outline, text, !data.outline->color.empty());
  if (data.shadow) SetShadow(*data.shadow, text, !data.shadow->color.empty());
}

void DynamicPopupDesignUtilis::SetOutline(const textEffect& data, Text& text, bool useOldParse) {
  // An outline has one width for both directions, so the larger distance counts: x 2 and y -3 give
  // 3.
  text.outline = {std::max(std::abs(data.x), std::abs(data.y)), ColorOf(data, useOldParse, text.outline.color)};
}

void DynamicPopupDesignUtilis::SetShadow(const textEffect& data, Text& text, bool useOldParse) {
  text.shadow = {{data.x, data.y}, ColorOf(data, useOldParse, text.shadow.color)};
}

// ---- Buttons

void DynamicPopupDesignUtilis::SetButton(const BuyButton* buttonAction, const Ref<Button>& button) {
  if (!buttonAction) return;
  auto& design = *buttonAction;
  Place& place = button->GetPlace();
  // The scale counts only for a design without any size; otherwise width and height say it all.
  if (design.width == 0 && design.height == 0) place.SetLocalScale(design.scale);
  auto image = button->Get<Image>();
  image->SetSprite(Resources::Load<Sprite>("General/" + design.spriteName));
  place.SetLocalRotation(design.rotation);
  place.SetLocalPosition({design.left, design.top});
  place.SetSize({design.width, design.height});
  // Replaces the size set just above by that of the picture, so it has to follow both SetSize and
  // SetSprite. One missing side is enough for this.
  if (design.width <= 0 || design.height <= 0) image->SetNativeSize();

  auto caption = button->GetInChildren<Text>(true);
  if (!design.text || !caption) return;
  SetText(*design.text, caption);
  SetColors(*design.text, *caption);
}

// ---- Countdowns

void DynamicPopupDesignUtilis::SetTimer(const Ref<Text>& text, const CoinsMultiPopupTimer& data) {
  text->GetObject().SetActive(true);
  Put(text->GetPlace(), data);
  text->color = data.colorUnity;
  if (data.fontSize != 0) text->size = static_cast<float>(data.fontSize);
  SetFont(*text, data.fontFamily);
  // False: a timer's effects take their colours from colorUnity, as its text does.
  if (data.outline) SetOutline(*data.outline, *text, false);
  if (data.shadow) SetShadow(*data.shadow, *text, false);
  DoTimerByDataType(text, data);
}

// By the clock, since the job sleeps with the game.
void DynamicPopupDesignUtilis::DoTimerByDataType(const Ref<Text>& text, const CoinsMultiPopupTimer& data) {
  using namespace std::chrono;
  duration<double> leftOfSale(neighbours::secondsLeftOfSale().value_or(0));
  // The end is fixed once, here. Each tick subtracts the clock from it, so ticks that were late or
  // left out do not make the countdown wrong. Without an endDate the sale's remaining seconds
  // count from now.
  UtcTime end =
      data.endDate ? data.endDate.Utc(DateTime::Unmarked::IsUtc) : Clock::Utc() + duration_cast<TimeSpan>(leftOfSale);
  Every({.every = 1}, text, [text, end, caption = data.text] {
    // With 90.4 seconds left this rounds to 90 and gives 89, shown as 0:1:29.
    auto left = round<seconds>(end - Clock::Utc()) - 1s;  // the one that runs counts as gone
    if (left <= 0s) return text->Set(caption + "00 00 00 00");
    TimeFields fields(left);
    // Hours are the total and do not turn into days: 1500 of them read "1,500". Minutes and
    // seconds are not padded, and the caption appears only once the time is up.
    text->Set(Format("{0:N0}:{1}:{2}", duration_cast<hours>(left).count(), fields.minutes, fields.seconds));
  });
}
