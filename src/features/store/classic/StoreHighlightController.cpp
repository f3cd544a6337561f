/*
 * Fills the store's highlighted offer from the first of the server's sales. OnStart hands that
 * sale to the base class, and OnFinishedValidation fills prices, voucher, boosters and envelope
 * once the base has dealt with the result. The voucher and the sale's timer then keep themselves
 * up to date by looking again after a second. onSaleIsValidate is raised last, so that its
 * listeners find the offer filled.
 */
#include "features/store/classic/StoreHighlightController.h"

#include "core/TimeLeft.h"
#include "core/TimeText.h"
#include "engine/basics/Words.h"
#include "engine/content/Describe.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "player/prizes/IconsManager.h"
#include "records/User.h"
#include "records/sales/DynamicPopup.h"
#include "selling/sales/SalePopupPricesInfoProvider.h"
#include "selling/sales/validation/SaleRestrictions.h"
#include "services/Pictures.h"
#include "shell/startup/GameManager.h"

REGISTER_COMPONENT(StoreHighlightController);

namespace {

// Each of these labels lies on a tile or a frame of its own, which is hidden until there is something to say.
void ShowFrameOf(const Ref<Text>& label, bool isShown = true) {
  label->GetObject().Parent()->SetActive(isShown);
}

}  // namespace

void StoreHighlightController::OnStart() {
  auto& popups = GameManager::DynamicPopup;
  if (!popups || popups->storeSales.empty() || !popups->storeSales.front()) return CloseCallback();
  Button->OnPress.Add(this, [this] { OnClickBuySale(0); });
  // The button and both flags are set before initPopup, so they already hold when the base starts
  // on the sale.
  _finishedBindingData = true;
  _closeChildAtEnd = false;  // it stays in its row, whatever becomes of a purchase
  initPopup(popups->storeSales.front()->As<objectLogic::SalePopup>());
}

void StoreHighlightController::OnFinishedValidation(const SalePtr& sale, SaleValidatorFinishedTypes result) {
  SalePopupStructure::OnFinishedValidation(sale, result);
  // The base may have destroyed this object over the result; nothing is filled or announced then.
  if (IsDestroyed()) return;
  ShowPrices();
  ShowVoucher();
  CheckForVoraPower();
  PickEnvelope();
  CheckOneTimeSaleTimer();
  onSaleIsValidate();
}

void StoreHighlightController::ToggleBuyButtons(bool areOn) {
  Button->SetInteractable(areOn);
}

void StoreHighlightController::ShowPrices() {
  auto& prices = *_salePopupPricesInfoProvider;
  priceText->Set(prices.GetTotalPrice(0));
  coinsText->Set(prices.GetOriginalVoraCoins(0));
  // Each label's own text is the pattern for its price info, and is overwritten with the result.
  for (auto& label : {wasCoinsText, wasPriceText, vipPoints})
    label->Set(prices.GetTextInfoByReplaceParams(label->Value(), 0));
  ShowFrameOf(vipPoints, !vipPoints->Value().empty());
}

// Until it ends, which may be under the player's eyes.
void StoreHighlightController::ShowVoucher() {
  float rate = GameState::user->GetVoucherMultipleRate();
  RightRibbon->SetActive(rate > 0);
  // The rate is a multiplier: 1.25 reads as 25%. Rounding keeps a float just under a whole number
  // from losing one percent.
  RightRibbon->GetInChildren<Text>(true)->Set(fmt::format("{}<size=70%>%", std::lrint((rate - 1) * 100)));
  // Drops the look that is still pending, so that no more than one chain of them runs. It ends
  // when the rate falls to 0.
  _nextLook.Kill();
  if (rate > 0) _nextLook = After(1, this, {this, &StoreHighlightController::ShowVoucher});
}

void StoreHighlightController::CheckForVoraPower() {
  auto boosters = GameManager::DynamicPopup->managerBoosters;
  if (!boosters || !boosters->voraPower || boosters->voraPower->duration <= 0) return;
  voraPower->Set(fmt::format("{}h", boosters->voraPower->duration));
  ShowFrameOf(voraPower);
}

void StoreHighlightController::PickEnvelope() {
  auto& user = *GameState::user;
  auto enp = DynamicPopups::RSaleCheckIapPrices::getClientENP(&user, *_popupData);
  // The first setting that fits is taken, by the player's segment or by ENP, and null entries are
  // passed over.
  auto setting = std::ranges::find_if(_popupData->albumSetting, [&](auto& each) {
    if (!each) return false;
    bool isForSegment =
        user.segment && !each->segmentValue.empty() && IsSameWord(each->segmentValue, user.segment->value);
    // The upper end is left out: with a range from 10 to 20, 10 fits and 20 does not, so
    // neighbouring ranges don't overlap.
    return isForSegment || (enp && each->ENPFrom <= *enp && *enp < each->ENPTo);
  });
  if (setting != _popupData->albumSetting.end()) setEnvelopeSprite((*setting)->envelopeId, (*setting)->image);
}

void StoreHighlightController::setEnvelopeSprite(int envelopeId, const std::string& address) {
  if (envelopeId > 0) ItemAmount->Set("x1");
  auto show = [this](const TexturePtr&, const SpritePtr& picture) {
    envelopeImage->SetSprite(picture);
    // Without a picture the frame with the amount is hidden as well.
    ShowFrameOf(ItemAmount, picture != nullptr);
  };
  // A sprite of the game's own is shown at once; the address is used just when there is none for
  // this id.
  if (auto own = IconsManager::Instance->GetEnvelopeSprite(envelopeId, 0)) return show(nullptr, own);
  Utils::DownloadImageFromUrl(address, {this, show});
}

void StoreHighlightController::CheckOneTimeSaleTimer() {
  auto oneTimeSale = _popupData->popupDesign ? _popupData->popupDesign->onTimeSale : nullptr;
  if (!oneTimeSale) return;
  // The end date is copied into the job, so the ticks don't go back to _popupData.
  Every({.every = 1}, this, [this, end = oneTimeSale->endDate] {
    std::chrono::milliseconds left(MillisecondsUntil(end));
    // The frame goes in the last second, at 999 ms, before the clock could stand at zero.
    ShowFrameOf(timer, left >= std::chrono::seconds(1));
    timer->Set(TimeUtils::ToClockString(left));
  });
}
