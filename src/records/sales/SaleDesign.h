// How the server designs the pop-ups that the game generates: each text, picture and button with its place.
#pragma once

#include "records/design/PopupDesign.h"

namespace DynamicPopups::StructurePopup::Objects {

using objectLogic::ColorRecord;

// What a design leaves out is applied with its default all the same, unless its flag is off.
struct GameObjectBasicData {
  // Each flag guards one group of values. The members keep their odd spellings because the
  // description below turns a member's name into text, so a rename changes the name that
  // reflection reports.
  bool setScaleFactor = true, setWidthHeight = true, setLocalPositon = true, setLocalRotation = true;
  // A design that gives just left = 40 with the flags on therefore also gets width 0, height 0,
  // top 0 and rotation 0, while scale 1 leaves the size as it is.
  float scaleFactor = 1, width = 0, height = 0, left = 0, top = 0, rotation = 0;
  // The four lists are bases, public, protected and private members. A new field has to be added
  // by hand; one that is forgotten still compiles but stays invisible to reflection.
  BOOST_DESCRIBE_CLASS(GameObjectBasicData, (),
                       (setScaleFactor, setWidthHeight, setLocalPositon, setLocalRotation, scaleFactor, width, height,
                        left, top, rotation),
                       (), ())
};

struct Distance {
  float x = 0, y = 0;
  BOOST_DESCRIBE_CLASS(Distance, (), (x, y), (), ())
};

struct UIColorEffectWrapper {
  // Four explicit zeros, whereas the colours of PopupText and ButtonActionStructure start with
  // whatever ColorRecord itself defaults to.
  ColorRecord unityColor{0, 0, 0, 0};
  BOOST_DESCRIBE_CLASS(UIColorEffectWrapper, (), (unityColor), (), ())
};

// An outline or a shadow.
struct UIExtraEffector : UIColorEffectWrapper {
  Distance effectDistance;
  // Naming the base is what brings the colour into the description; the member list holds just
  // what this type adds.
  BOOST_DESCRIBE_CLASS(UIExtraEffector, (UIColorEffectWrapper), (effectDistance), (), ())
};
using OutLineEffector = UIExtraEffector;

// The values run from NONE = 0 to GREEN = 3. Add new ones at the end, since one put in between
// shifts the numbers after it.
BOOST_DEFINE_ENUM_CLASS(GRADIENT_TYPES, NONE, GOLD, SILVER, GREEN)

struct PopupText : GameObjectBasicData {
  std::string txt, fontFamliy;
  std::string align;  // "LEFT", "RIGHT"; all else is the middle
  int fontSize = 60;
  bool autoSize = true;
  GRADIENT_TYPES gradientType = GRADIENT_TYPES::NONE;
  ColorRecord unityColor;
  // Either may be null, so a text can have an outline, a shadow, both or neither.
  Shared<UIExtraEffector> outline, shadow;
  BOOST_DESCRIBE_CLASS(PopupText, (GameObjectBasicData),
                       (txt, fontFamliy, align, fontSize, autoSize, gradientType, unityColor, outline, shadow), (), ())
};

struct ImageData : GameObjectBasicData {
  std::string spriteName;  // one of the game's own
  std::string src;         // an address; wins over the name
  BOOST_DESCRIBE_CLASS(ImageData, (GameObjectBasicData), (spriteName, src), (), ())
};

struct EnvelopeStyle : ImageData {
  // The first price is 1, so the default 0 belongs to no price.
  int priceIndex = 0;  // counted from 1
  BOOST_DESCRIBE_CLASS(EnvelopeStyle, (ImageData), (priceIndex), (), ())
};

struct PercentageImagesStyle : ImageData {
  int priceIndex = 0;
  BOOST_DESCRIBE_CLASS(PercentageImagesStyle, (ImageData), (priceIndex), (), ())
};

// The picture is given by name alone: the base is GameObjectBasicData and not ImageData, so there
// is no src to load it from.
struct ButtonActionStructure : GameObjectBasicData {
  std::string spriteName;
  ColorRecord unityColor;
  Shared<UIExtraEffector> outline, shadow;
  // The label is a full PopupText and has a placement and flags of its own, apart from those of
  // the button.
  Shared<PopupText> text;
  bool isExtras = false;
  BOOST_DESCRIBE_CLASS(ButtonActionStructure, (GameObjectBasicData),
                       (spriteName, unityColor, outline, shadow, text, isExtras), (), ())
};

struct PopupDesignStructure {
  std::string PopupId;  // for the log; never travels
  bool isUsingPrefabs = false;
  Shared<ImageData> image, buttonClose;
  std::vector<Shared<PopupText>> texts;
  // PopupId is absent from this list, which fits its staying local. Types that derive from this
  // one inherit the field, but reflection does not report it for them either.
  BOOST_DESCRIBE_CLASS(PopupDesignStructure, (), (isUsingPrefabs, image, buttonClose, texts), (), ())
};

}  // namespace DynamicPopups::StructurePopup::Objects

namespace DynamicPopups {
using namespace StructurePopup::Objects;
}

namespace DynamicPopups::SalePopup::Objects {

BOOST_DEFINE_ENUM_CLASS(SALE_TEXT_TYPES, NONE, OLD_COINS, OLD_PRICE, COINS_AMOUNT, VIP_POINTS, PRICE)

struct SalePopupText : PopupText {
  // A text whose design gives no type stays NONE. The type is an addition to PopupText, so
  // wording, font and placement are still there whatever it says.
  SALE_TEXT_TYPES textType = SALE_TEXT_TYPES::NONE;
  BOOST_DESCRIBE_CLASS(SalePopupText, (PopupText), (textType), (), ())
};

// One thing to buy: its button and its texts.
struct SaleBlock : GameObjectBasicData {
  int blockIndex = 0;
  Shared<ButtonActionStructure> btnUIData;
  std::vector<Shared<SalePopupText>> blockTexts;
  BOOST_DESCRIBE_CLASS(SaleBlock, (GameObjectBasicData), (blockIndex, btnUIData, blockTexts), (), ())
};

struct SalePopupTimer {
  DateTime endDate;
  // A TTL of 90 is an hour and a half, but it has no say once endDate is given.
  std::int64_t TTL = 0;  // minutes; counts when there is no date
  bool isWhiteColor = false;
  Shared<PopupText> textDesign;
  // Optional, so that a value left out differs from 0. A duration of 30 with a cooldown of 60
  // describes a sale that is there for half an hour and then away for an hour.
  std::optional<int> saleDuration, saleCooldown;  // minutes: a sale that comes and goes
  BOOST_DESCRIBE_CLASS(SalePopupTimer, (), (endDate, TTL, isWhiteColor, textDesign, saleDuration, saleCooldown), (), ())
};

struct VoucherIndication {
  bool onTopVoucher = false;
  Shared<ImageData> imageData;
  Shared<PopupText> childText;
  DateTime endTime;
  BOOST_DESCRIBE_CLASS(VoucherIndication, (), (onTopVoucher, imageData, childText, endTime), (), ())
};

struct AreYouSureCloseData {
  // Starts false, so filling in the texts is not enough to make the record active.
  bool active = false;
  std::string subText, closeBtnTxt, rightBtnTxt;
  BOOST_DESCRIBE_CLASS(AreYouSureCloseData, (), (active, subText, closeBtnTxt, rightBtnTxt), (), ())
};

// Beyond the inherited parts there are just pointers and lists here. A pointer can be null and a
// list empty or holding nulls, so test before following one.
struct SalePopupDesign : PopupDesignStructure {
  Shared<VoucherIndication> voucherIndication;
  Shared<SalePopupTimer> onTimeSale;
  Shared<ImageData> guaranteedStamps, punchesCard;
  std::vector<Shared<ImageData>> buyXGetY;
  std::vector<Shared<EnvelopeStyle>> defaultStyleEnvelopeList;
  std::vector<Shared<SaleBlock>> buttonBlocks;
  Shared<AreYouSureCloseData> areYouSureMsg;
  std::vector<Shared<PercentageImagesStyle>> percentageImagesStyleList;
  BOOST_DESCRIBE_CLASS(SalePopupDesign, (PopupDesignStructure),
                       (voucherIndication, onTimeSale, guaranteedStamps, punchesCard, buyXGetY,
                        defaultStyleEnvelopeList, buttonBlocks, areYouSureMsg, percentageImagesStyleList),
                       (), ())
};

}  // namespace DynamicPopups::SalePopup::Objects

namespace DynamicPopups::GeneralPopup::Objects {

struct GeneralButtonAction {
  // What a click does is kept apart from how the button looks, and either half may be null.
  Shared<GeneralActionClickData> clickActionData;
  Shared<ButtonActionStructure> btnUIData;
  BOOST_DESCRIBE_CLASS(GeneralButtonAction, (), (clickActionData, btnUIData), (), ())
};

struct VideoData {
  std::string src;
  BOOST_DESCRIBE_CLASS(VideoData, (), (src), (), ())
};

// Only its being there counts.
struct WatchAd {
  // The empty description still marks the type as described, which a bare empty struct would not
  // be.
  BOOST_DESCRIBE_CLASS(WatchAd, (), (), (), ())
};

struct SpaceVector {
  float X = 0, Y = 0, Z = 0;
  BOOST_DESCRIBE_CLASS(SpaceVector, (), (X, Y, Z), (), ())
};

struct PrizesContainer {
  // The scale needs its own default: with the zeros of SpaceVector the prizes would shrink to
  // nothing. The braces rely on SpaceVector having no constructor of its own.
  SpaceVector localPosition, localScale{1, 1, 1};
  BOOST_DESCRIBE_CLASS(PrizesContainer, (), (localPosition, localScale), (), ())
};

struct GeneralPopupDesignData : PopupDesignStructure {
  // Three named slots and not a list, so each needs its own null test, and a fourth would need a
  // place in the description too.
  Shared<GeneralButtonAction> buttonAction, buttonAction2, buttonAction3;
  Shared<VideoData> video;
  Shared<WatchAd> watchAd;
  Shared<PrizesContainer> prizesContainer;
  BOOST_DESCRIBE_CLASS(GeneralPopupDesignData, (PopupDesignStructure),
                       (buttonAction, buttonAction2, buttonAction3, video, watchAd, prizesContainer), (), ())
};

}  // namespace DynamicPopups::GeneralPopup::Objects

namespace DynamicPopups {
using namespace SalePopup::Objects;
using namespace GeneralPopup::Objects;
}  // namespace DynamicPopups
