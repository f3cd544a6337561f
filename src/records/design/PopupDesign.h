// How the server lays out the simpler ones of its pop-ups: texts, pictures and buttons, each with its place on the
// canvas, and what a button does.
#pragma once

#include "records/convertableObjects.h"

enum class BtnActionType;

namespace DynamicPopups::GeneralPopup::Objects {

struct GeneralPopupDesignData;

// What opening the feature behind a button needs.
struct GeneralActionClickData {
  int gameId = 0;
  BtnActionType type{-1};  // none
  std::string urlToOpenAndroid, urlToOpenIos;
  std::optional<int> storeOfferType;
  BOOST_DESCRIBE_CLASS(GeneralActionClickData, (), (gameId, type, urlToOpenAndroid, urlToOpenIos, storeOfferType), (),
                       ())
};

}  // namespace DynamicPopups::GeneralPopup::Objects

using DynamicPopups::GeneralPopup::Objects::GeneralActionClickData;

namespace objectLogic {

struct Monitor;

struct ColorRecord {
  float r = 1, g = 1, b = 1, a = 1;
  operator Color() const { return {r, g, b, a}; }
  BOOST_DESCRIBE_CLASS(ColorRecord, (), (r, g, b, a), (), ())
};

// An outline or a shadow.
struct textEffect {
  float x = 0, y = 0;
  std::string color;  // as "#FFD24A"; wins over the other one
  ColorRecord colorUnity;
  float outlineWidth = 0;
  BOOST_DESCRIBE_CLASS(textEffect, (), (x, y, color, colorUnity, outlineWidth), (), ())
};

struct GeneralText {
  bool enable = false, available = true;
  int textIndex = 0;   // the price whose values fill the text's places
  std::string parent;  // the scene object below which it hangs; none: the pop-up's panel
  std::string text, spriteName;
  float top = 0, left = 0, width = 0, height = 0;
  bool autoSize = false;
  int fontSize = 0;
  std::string fontFamily, align;
  std::string color;  // wins over the other one
  ColorRecord colorUnity;
  Shared<textEffect> outline, shadow;
  bool isVoucherMultipleText = false;  // only shown while a voucher multiplies
  bool isVoucherDiscountText = false;
  bool isHourlyBonusTimer = false;
  bool isNotReplaceable = false;  // its places stay as they are
  BOOST_DESCRIBE_CLASS(GeneralText, (),
                       (enable, available, textIndex, parent, text, spriteName, top, left, width, height, autoSize,
                        fontSize, fontFamily, align, color, colorUnity, outline, shadow, isVoucherMultipleText,
                        isVoucherDiscountText, isHourlyBonusTimer, isNotReplaceable),
                       (), ())
};

struct PopUpByGame {
  int gameId = 0;
  std::string src;
  BOOST_DESCRIBE_CLASS(PopUpByGame, (), (gameId, src), (), ())
};

struct PopupBackgroundImage {
  float top = 0, left = 0, width = 0, height = 0;
  std::string src;                 // an address
  std::vector<PopUpByGame> games;  // other pictures for single machines
  bool visible = false;
  BOOST_DESCRIBE_CLASS(PopupBackgroundImage, (), (top, left, width, height, src, games, visible), (), ())
};

struct ButtonClose {
  float top = 0, left = 0, width = 0, height = 0;
  std::string spriteName;
  ColorRecord unityColor;
  BOOST_DESCRIBE_CLASS(ButtonClose, (), (top, left, width, height, spriteName, unityColor), (), ())
};

struct BuyActionOutlineShadow {
  float x = 0, y = 0;
  ColorRecord colorUnity;
  BOOST_DESCRIBE_CLASS(BuyActionOutlineShadow, (), (x, y, colorUnity), (), ())
};

struct classBtnAction {
  BtnActionType type{-1};  // none
  std::optional<int> storeOfferType;
  int gameId = 0;
  BOOST_DESCRIBE_CLASS(classBtnAction, (), (type, storeOfferType, gameId), (), ())
};

struct BuyButton {
  int priceIndex = 0;
  float top = 0, left = 0, width = 0, height = 0, scale = 0;
  std::string spriteName;
  float rotation = 0;
  bool available = false;
  Shared<BuyActionOutlineShadow> outline, shadow;
  Shared<GeneralText> text;
  Shared<classBtnAction> action;
  BOOST_DESCRIBE_CLASS(BuyButton, (),
                       (priceIndex, top, left, width, height, scale, spriteName, rotation, available, outline, shadow,
                        text, action),
                       (), ())
};

// The countdown of a sale.
struct CoinsMultiPopupTimer {
  DateTime endDate;  // none: that of the sale in the top bar
  std::int64_t TTL = 0;
  std::string fontFamily, text;
  int fontSize = 0;
  float top = 0, left = 0, width = 0, height = 0;
  ColorRecord colorUnity;
  Shared<textEffect> outline, shadow;
  BOOST_DESCRIBE_CLASS(CoinsMultiPopupTimer, (),
                       (endDate, TTL, fontFamily, text, fontSize, top, left, width, height, colorUnity, outline,
                        shadow),
                       (), ())
};

// A pop-up that sells nothing.
struct GeneralPopupObject : convertableObjects {
  std::string type, subType, popupClientTitle, popupKey;
  std::string localStorageKey;          // while this mark lives, it is not shown again
  std::int64_t localStorageKeyTTL = 0;  // minutes
  Shared<Monitor> monitor;
  Shared<DynamicPopups::GeneralPopup::Objects::GeneralPopupDesignData> popupDesign;  // none: the layout below
  std::vector<Shared<GeneralText>> texts;
  Shared<PopupBackgroundImage> image;
  Shared<BuyButton> buttonAction;
  Shared<ButtonClose> buttonClose;
  BOOST_DESCRIBE_CLASS(GeneralPopupObject, (convertableObjects),
                       (type, subType, popupClientTitle, popupKey, localStorageKey, localStorageKeyTTL, monitor,
                        popupDesign, texts, image, buttonAction, buttonClose),
                       (), ())
};

}  // namespace objectLogic
