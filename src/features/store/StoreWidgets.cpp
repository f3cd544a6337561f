/*
 * Fills pieces of a store screen: ribbons with extra percent, a punch card's holes, a sliding
 * tooltip, and helpers for VIP ranks, coins and artwork. OfferRibbons works in two steps:
 * SetRibbons remembers whether there is a coupon or a voucher, and PlayRibbonAnimation later shows
 * the ribbons by those flags. AskForVipRanks and ShowArtwork may finish after their caller has
 * returned, so their callbacks hold copies of what they need.
 */
#include "features/store/StoreWidgets.h"

#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "kit/AskUntilAnswered.h"
#include "network/socketProvidor.h"
#include "records/store/Catalogue.h"
#include "records/store/Coupons.h"
#include "records/store/StoreRecords.h"
#include "records/vip/VipRecords.h"
#include "services/Pictures.h"

REGISTER_COMPONENT(OfferRibbons);
REGISTER_COMPONENT(PunchRow);

namespace {
constexpr const char* RIBBONS_ANIMATOR_START = "Start";
constexpr const char* RIBBONS_ANIMATOR_UPGRADE = "Upgrade";
}  // namespace

void OfferRibbons::SetRibbons(const objectLogic::CoinsPackage& package) {
  auto percent = [](int more) { return fmt::format("{0}<size=70%>%", more); };
  auto& coupon = package.activeStoreCoupon;
  auto& voucher = package.activeStoreVoucher;
  _hasStoreCoupon = bool(coupon);
  _hasStoreVoucher = bool(voucher);
  // The right ribbon bears the sum: a coupon of 20 and a voucher of 30 make 50%, while the
  // voucher's own ribbon says 30%.
  couponRighRibbonAmountText->Set(
      percent((coupon ? coupon->percentMoreUI : 0) + (voucher ? voucher->percentMoreUI : 0)));
  if (!voucher) return;
  voucherRibbonAmountText->Set(percent(voucher->percentMoreUI));
  TimerUtils::SetTimer({.timerName = Name(),
                        .timerType = TimerUtils::SHORT,
                        .timeLeftInterval = MillisecondsUntil(voucher->endDate),
                        .text = voucherRibbonTimerText,
                        .onTimerEnded = {this, [this] { voucherRibbonTimerText->Set("Last chance!"); }}});
}

void OfferRibbons::PlayRibbonAnimation() {
  voucherRibbonParent->SetActive(_hasStoreVoucher);
  // The coupon's ribbon carries the sum of both, so a voucher alone brings it out too.
  couponRibbonParent->SetActive(_hasStoreCoupon || _hasStoreVoucher);
  if (_hasStoreCoupon || _hasStoreVoucher)
    Get<Animator>()->SetTrigger(_hasStoreCoupon && _hasStoreVoucher ? RIBBONS_ANIMATOR_UPGRADE
                                                                    : RIBBONS_ANIMATOR_START);
}

int PunchRow::Needed(const Shared<objectLogic::PunchCardData>& card) {
  // A card that is missing or older than version 2 takes 10 punches; later ones bring their own
  // number.
  return card && card->version >= 2 ? card->resetCounter : 10;
}

void PunchRow::Show(int punched, int needed) {
  // Holes are copied up to this many and never removed, so a row left over from a longer card is
  // just hidden at its end. With 6 needed, 2 punched and 10 children, the first 6 show and the
  // first 2 of them are marked.
  constexpr int MostThatFit = 20;
  auto& row = GetObject();
  while (row.ChildCount() < std::min(needed, MostThatFit)) Object::Copy(_punch, row);
  for (int i = 0; i < row.ChildCount(); ++i) {
    row.Child(i)->SetActive(i < needed);
    row.Child(i)->Find("mark")->SetActive(i < punched);
  }
}

void TooltipObject::Bind() {
  // The handler keeps its own copy of the struct, so changes to the durations or positions after
  // Bind don't reach it.
  clickableArea->OnPress.Add([tip = *this] {
    // The area takes no press until the window is back, or a second sequence would move the same
    // window.
    tip.clickableArea->SetInteractable(false);
    tip.window->SetActive(true);
    Sequence(tip.window)
        .Append(Tween::MoveLocalY(tip.window, tip.endYPosition, tip.endDuration).Ease(Ease::OutBack))
        .Insert(1 + tip.delay, Tween::MoveLocalY(tip.window, tip.startYPosition, tip.startDuration).Ease(Ease::InBack))
        .OnDone([tip] {
          tip.window->SetActive(false);
          tip.clickableArea->SetInteractable(true);
        });
  });
}

namespace StoreWidgets {

void TellOfHighestRank(const TooltipObject& vipHint) {
  vipHint.window->GetInChildren<Text>(true)->Set("You have the highest rank. Nobody gets more coins!");
}

void AskForVipRanks(Action<const objectLogic::VipRoot&> onAnswer) {
  AskUntilAnswered([onAnswer](Action<> onFailed) {
    if (!onAnswer) return;  // who has asked has gone
    constexpr auto Slot = socketDelegateEnum::GET_VIP_RANKS;
    // The delegate is put in its slot before the request goes out, so that the answer finds it.
    socketProvidor::socketDelegate(Slot) = [=](std::shared_ptr<convertableObjects> answer,
                                               std::shared_ptr<objectLogic::SocketAPIerror> error) {
      if (error) {
        log::Error("CoinStore - Error getting VIP response from socket: " + error->msg);
        return onFailed();
      }
      auto ranks = std::dynamic_pointer_cast<objectLogic::VipRoot>(answer);
      if (!ranks || !ranks->currentVipRank) return;
      // A new rank is told in the lobby: until then its points fill the one before.
      auto& last = ranks->currentVipRank->toVipPoints;
      // Clamped below INT64_MAX so that adding 1 in the next step can't overflow.
      last = std::clamp<std::int64_t>(last, 0, INT64_MAX - 1);
      // With a rank that ends at 999, 1500 points are told as 1000.
      ranks->vipPoints = std::min(ranks->vipPoints, last + 1);
      onAnswer(*ranks);
    };
    socketProvidor::emitSocket(socketAPI::socketAPIcommand::GET_VIP_RANKS,
                               std::make_shared<objectLogic::EmptyRequest>(), Slot);
  });
}

std::int64_t VipPointsOf(const Shared<objectLogic::IAP>& product) {
  // One point for a cent: a price of 5 dollars gives 500, and no product gives 0.
  return product ? (product->priceUSD * 100).ToInt64() : 0;
}

bool ShowCoins(const Ref<Text>& now, const Ref<Text>& before, const std::string& coins, const std::string& earlier) {
  now->Set(coins);
  if (!before) return false;
  // The two are compared as text, so the same amount written in two ways counts as a difference.
  bool differ = !earlier.empty() && earlier != coins;
  before->Set("WAS " + earlier);
  before->GetObject().SetActive(differ);
  return differ;
}

void ShowArtwork(const Shared<objectLogic::SpriteRef>& artwork, const Ref<Image>& image,
                 const std::vector<SpritePtr>& own) {
  // Hidden first, so that it stays so during a download and when no picture is found.
  image->GetObject().SetActive(false);
  if (!artwork) return;
  auto show = [image, own, index = artwork->imageIndex](const TexturePtr&, SpritePtr picture) {
    // The index matters just when no picture has come: with 3 sprites of its own, 0 to 2 will do
    // and 3 is logged.
    if (!picture && (index < 0 || index >= std::ssize(own))) {
      return log::Error("CoinsStoreController: Couldn't find sprite index of {0} defaultSpritesArray length is = {1}",
                        index, own.size());
    }
    // The image may have gone while the picture was loading.
    if (!image) return;
    image->SetSprite(picture ? picture : own[index]);
    image->GetObject().SetActive(true);
  };
  artwork->imageURL.empty() ? show(nullptr, nullptr) : Utils::DownloadImageFromUrl(artwork->imageURL, show);
}

}  // namespace StoreWidgets
