// What both stores show alike.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/records/Shared.h"
#include "records/store/Products.h"

namespace engine {
class Animator;
class Button;
class Text;
}  // namespace engine
namespace objectLogic {
struct PunchCardData;
struct SpriteRef;
struct VipRoot;
}  // namespace objectLogic

// How much more a package brings for the player's coupon and voucher.
class OfferRibbons : public Designed {
 public:
  void SetRibbons(const objectLogic::CoinsPackage& package);
  void PlayRibbonAnimation();  // they are hidden until then

 private:
  Ref<Object> couponRibbonParent, voucherRibbonParent;
  Ref<Text> couponRighRibbonAmountText, voucherRibbonAmountText, voucherRibbonTimerText;
  bool _hasStoreVoucher = false, _hasStoreCoupon = false;
  BOOST_DESCRIBE_CLASS(OfferRibbons, (Designed), (), (),
                       (couponRibbonParent, voucherRibbonParent, couponRighRibbonAmountText, voucherRibbonAmountText,
                        voucherRibbonTimerText))
};

// The holes of the punch card, as many as it needs, in the layout that this is on.
class PunchRow : public Designed {
 public:
  static int Needed(const Shared<objectLogic::PunchCardData>& card);

  void Show(int punched, int needed);  // a new punch is stamped on

 private:
  Ref<Object> _punch;  // a template with the child "mark"
  BOOST_DESCRIBE_CLASS(PunchRow, (Designed), (), (), (_punch))
};

// A few words that slide out when their area is pressed, and go by themselves.
struct TooltipObject {
  void Bind();

  Ref<Object> window;
  Ref<Button> clickableArea;
  float startYPosition = 0, startDuration = 0.5f, endYPosition = 0, endDuration = 0.5f, delay = 5;
  BOOST_DESCRIBE_CLASS(TooltipObject, (),
                       (window, clickableArea, startYPosition, startDuration, endYPosition, endDuration, delay), (), ())
};

namespace StoreWidgets {

inline constexpr int HighestVipRank = 7;
void TellOfHighestRank(const TooltipObject& vipHint);  // in place of the way up

void AskForVipRanks(Action<const objectLogic::VipRoot&> onAnswer);  // one with a rank
std::int64_t VipPointsOf(const Shared<objectLogic::IAP>& product);
bool ShowCoins(const Ref<Text>& now, const Ref<Text>& before, const std::string& coins,
               const std::string& earlier);  // true: they differ

// The server's picture, else the one at its index among the screen's own. Without either the image is hidden.
void ShowArtwork(const Shared<objectLogic::SpriteRef>& artwork, const Ref<Image>& image,
                 const std::vector<SpritePtr>& own);

}  // namespace StoreWidgets
