// Gives texts, buttons and countdowns of a sale the look that the server designed for them.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

namespace objectLogic {
struct BuyButton;
struct CoinsMultiPopupTimer;
struct GeneralText;
struct textEffect;
}  // namespace objectLogic

class DynamicPopupDesignUtilis {
 public:
  static void SetTextDesign(const objectLogic::GeneralText& textItem, const Ref<Text>& text, const Ref<Object>& parent);
  static void SetText(const objectLogic::GeneralText& data, const Ref<Text>& text);
  static void SetButton(const objectLogic::BuyButton* buttonAction, const Ref<Button>& button);

  // Places the text, and lets it count down as long as it lives.
  static void SetTimer(const Ref<Text>& text, const objectLogic::CoinsMultiPopupTimer& data);
  static void DoTimerByDataType(const Ref<Text>& text, const objectLogic::CoinsMultiPopupTimer& data);

 private:
  static void SetColors(const objectLogic::GeneralText& data, Text& text);
  static void SetOutline(const objectLogic::textEffect& data, Text& text, bool useOldParse);
  static void SetShadow(const objectLogic::textEffect& data, Text& text, bool useOldParse);
};
