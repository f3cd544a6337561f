// The text and the picture of any prize. A PrizeCell puts both on the screen.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Sprite.h"
#include "engine/records/Shared.h"
#include "engine/scene/Object.h"
#include "records/prizes/PrizeTypes.h"

class IconsManager;
namespace objectLogic {
struct AvailablePrizesData;
struct Message;
}  // namespace objectLogic

class AvailablePrizesUtils {
 public:
  using Prize = Shared<objectLogic::AvailablePrizesData>;
  using Prizes = std::vector<Prize>;
  using Message = Shared<objectLogic::Message>;
  using TextAndSprite = std::pair<std::string, SpritePtr>;

  static constexpr const char* SINGLE_REWARD = "x1";

  static SpritePtr GetAvailablePrizeSprite(const Prize& prize);
  static SpritePtr GetAvailablePrizeSprite(const Message& message);
  static SpritePtr GetAvailablePrizeSprite(AvailablePrizes type);
  static SpritePtr GetVisualVariationForAvailablePrize(const Prize& prize);

  // What stands beside the picture. Some gift types have none: asking for theirs is logged as an error.
  static std::string GetAvailablePrizeText(const Prize& prize);
  static std::string GetAvailablePrizeText(const Message& message);
  static bool HasPrizeText(AvailablePrizes type);
  static std::string GetPrizeAmount(const Prize& prize);
  static std::string GetPrizeName(AvailablePrizes type);  // "Scratch Card"

  static TextAndSprite ConvertAvailablePrizeData(const Prize& prize);
  static std::vector<TextAndSprite> ConvertEnvelopePackageToTuple(int envelopePackage);  // empty: no such package

  // With the amount, which each kind of message keeps in a member of its own.
  static Prize ConvertMessageToAvailablePrizesData(const Message& message);
  static Message ConvertAvailablePrizesDataToMessage(const Prize& prize, Message toFill = {});
  static bool IsValidLuckyClaw(const Message& message);

  // One entry for each gift type, wheel, claw and envelope, with nothing but its count. Throws for a claw without id.
  static Prizes CreatePrizeSummarySortedListFromNormalList(const Prizes& prizes);
  static std::int64_t GetTotalCoinsAmountInPrizes(const Prizes& prizes);

 private:
  static IconsManager& iconsManager();
};

// Gives one screen its own pictures for some gift types.
class AvailablePrizesConverter : public Component {
 public:
  struct SpecialPrizesSprites {
    AvailablePrizes prizeType{};
    SpritePtr sprite;
    BOOST_DESCRIBE_CLASS(SpecialPrizesSprites, (), (prizeType, sprite), (), ())
  };

  AvailablePrizesUtils::TextAndSprite ConvertAvailablePrizeData(const AvailablePrizesUtils::Prize& prize) const;
  SpritePtr FindSpecialSprite(AvailablePrizes type) const;

 private:
  std::vector<SpecialPrizesSprites> specialPrizesSpritesArray;

  BOOST_DESCRIBE_CLASS(AvailablePrizesConverter, (Component), (), (), (specialPrizesSpritesArray))
};
