/*
 * Builds the popup of a sale and sells its blocks. The steps form a chain: the data is checked, a
 * promotion may swap in another sale, the main picture is downloaded, and only when it has come
 * are the row chosen and the buttons, texts and badges added. These main steps run through
 * Attempt, so an exception in one of them closes the popup. Texts, buttons, the voucher badge and
 * the purchase all read the row in CurrCoinsMultiplePrice, which is therefore set before them.
 */
#include "selling/sales/views/CoinsMultipleController.h"

#include "core/Replaced.h"
#include "core/log.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/User.h"
#include "screens/DynamicPopupDesignUtilis.h"
#include "selling/purchase/Buy.h"
#include "selling/purchase/PurchasePopup.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/SalePopupPaymentProcessor.h"
#include "selling/sales/SalePopupPricesInfoProvider.h"
#include "selling/sales/SalePromotion.h"
#include "selling/sales/SaleService.h"
#include "selling/sales/validation/SaleRestrictions.h"
#include "services/Pictures.h"

using DynamicPopups::RSaleCheckIapPrices;
using Prices = DynamicPopups::SalePopupPricesInfoProvider;

namespace UIlogic {

REGISTER_COMPONENT(CoinsMultipleController);

namespace {

// Decides twice: at loading, whether another sale is fetched in place of this one, and after a
// purchase, whether the popup is asked for again.
bool HasOwnSale(const Shared<objectLogic::promo>& promo) {
  return promo && promo->popupByPromoIndicator && !promo->popupByPromoIndicator->empty();
}

// By the name of the player's segment; the last one that fits.
PriceRow FindRowByUserType(const objectLogic::SalePopup& sale, const Shared<objectLogic::Segment>& segment) {
  PriceRow last;
  for (auto& row : sale.coinsMultiplePrice) {
    // Only rows with a userType count here, just those that FindRowByENP leaves out, so the two
    // searches never give the same row. Both ranges exclude their upper end: 0 to 7 days takes in
    // 0 but not 7.
    if (row && segment && !row->userType.empty() && row->userType == segment->value &&
        row->daysFromPurchase <= segment->DFP && segment->DFP < row->daysToPurchase && row->PPSFrom <= segment->PPS &&
        segment->PPS < row->PPSTo)
      last = row;
  }
  return last && RSaleCheckIapPrices::HasPrice(*last) ? last : nullptr;
}

std::string AddressOfPicture(const objectLogic::SalePopup& sale) {
  // A picture made for the sale's game goes before the common one. The caller has already made
  // sure that there is an image.
  auto own = std::ranges::find(sale.image->games, sale.gameId, &objectLogic::PopUpByGame::gameId);
  return sale.gameId > 0 && own != sale.image->games.end() ? own->src : sale.image->src;
}

template <class Design>
void Put(Place& place, const Design& design) {
  place.SetLocalPosition({design.left, design.top});
}

}  // namespace

void CoinsMultipleController::initPopup(const AnyData& data) {
  coinsMultiplePopup = data.As<objectLogic::SalePopup>();
  if (!coinsMultiplePopup) {
    log::Error("CoinsMultipleController - The data object type is not as expected.,");
    return Close();
  }
  // Checked at opening too, because the player's club or coins may have changed since the sale was
  // chosen.
  if (DynamicPopups::RSaleCheckClub::IsRestricted(*coinsMultiplePopup, GameState::user.get())) return Close();
  // Loader is switched off once a row has been found and the layout begins, so if it is still on
  // after LongestWait, the popup has nothing to show.
  auto closeUnlessReady = [this] {
    if (Loader->IsActive()) Close();
  };
  RunTimeout(LongestWait, {this, closeUnlessReady});
  Attempt({this, &CoinsMultipleController::loadPopup});
}

// Catches only what the step throws while it runs. A callback that comes later, such as that of a
// download, is outside this try and needs an Attempt of its own.
void CoinsMultipleController::Attempt(Action<> step) {
  try {
    step();
  } catch (const std::exception& error) {
    log::Error("{0} - there is an error while initializing a popup {1}", _className, error.what());
    Close();
  }
}

// ---- The promotion

void CoinsMultipleController::loadPopup() {
  HasOwnSale(coinsMultiplePopup->promo) ? ShowPromoPopup() : ShowSale();
}

void CoinsMultipleController::ShowPromoPopup() {
  SaleService::Instance().GetSale(coinsMultiplePopup->PopupKey(), coinsMultiplePopup->Location(),
                                  {this, &CoinsMultipleController::showAnotherPromoPopup});
}

void CoinsMultipleController::showAnotherPromoPopup(const SalePtr& sale) {
  if (!sale) return Close();
  coinsMultiplePopup = sale;
  // Goes straight to ShowSale and not back to loadPopup, so a promotion inside the fetched sale
  // does not lead to yet another fetch.
  Attempt({this, &CoinsMultipleController::ShowSale});
}

void CoinsMultipleController::ShowSale() {
  // The check marks and stamps are extras: the main picture does not wait for them, and their
  // failure does not close the popup.
  SalePromotion::AskForCheckMarks(coinsMultiplePopup->promo, {this, &CoinsMultipleController::CreateDoneImage});
  SetGuaranteedStamps();
  loadImage();
}

void CoinsMultipleController::CreateDoneImage(int count) {
  for (auto& design : coinsMultiplePopup->BuyXGetY) {
    // Counts places in the list, not marks made. With a count of 2 and a null second entry, the
    // first place gets its mark and the third gets none.
    if (count-- <= 0) return;
    if (!design || design->vPos.size() < 2) continue;
    auto mark = Object::Copy(doneIcon_PREFAB, PopupImage->GetObject());
    mark->GetPlace().SetLocalPosition({design->vPos[0], design->vPos[1]});
    mark->GetPlace().SetLocalRotation(design->rotation);
    auto show = [mark](const TexturePtr&, const SpritePtr& sprite) {
      // Without a picture the copy is removed, or an unfilled mark would stay on the popup.
      if (!sprite) return mark->GetObject().Destroy();
      mark->SetSprite(sprite);
      mark->SetNativeSize();
    };
    // With no address the picture comes from the resources, and VIcon stands in when no name is
    // given either.
    if (design->src.empty())
      show(nullptr, Resources::Find<Sprite>("General/" + (design->spriteName.empty() ? "VIcon" : design->spriteName)));
    else
      Utils::DownloadImageFromUrl(design->src, {mark.Get(), show});
  }
}

void CoinsMultipleController::SetGuaranteedStamps() {
  auto stamps = SalePromotion::ChooseStamps(coinsMultiplePopup->promo);
  if (stamps.empty()) return;
  auto strip = Object::Copy(guaranteedStamps_PREFAB, PopupImage->GetObject());
  // The position is taken now, since the callback runs after the download. Without one, the strip
  // stays where its prefab puts it.
  strip->Setup(stamps, [strip, position = coinsMultiplePopup->guaranteedStampsPosition] {
    if (position) Put(strip->GetPlace(), *position);
    log::logMsg(LogLevel::Log, "Finished downloading Guaranteed Stamps");
  });
}

// ---- The layout

void CoinsMultipleController::loadImage() {
  auto design = coinsMultiplePopup->image;
  // The popup is laid out on this picture, so it closes when there is none.
  if (!design || design->src.empty()) {
    log::Error("{0} - The url in the image object is null or empty. Popup data: {1}", _className,
               coinsMultiplePopup->popupKey);
    return Close();
  }
  auto show = [this, design](const TexturePtr&, const SpritePtr& sprite) {
    if (!sprite) return Close();
    PopupImage->SetSprite(sprite);
    // Size and place come from the common design, even when the picture shown is the game's own.
    PopupImage->GetPlace().SetSize({design->width, design->height});
    Put(PopupImage->GetPlace(), *design);
    Attempt({this, &CoinsMultipleController::SetPopupAfterImageLoaded});
  };
  Utils::DownloadImageFromUrl(AddressOfPicture(*coinsMultiplePopup), {this, show});
}

void CoinsMultipleController::SetPopupAfterImageLoaded() {
  auto& sale = *coinsMultiplePopup;
  GetObject().name = sale.popupKey;
  // Comes first, because it throws when there is no usable row. The popup then closes before
  // Wrapper is shown or a button is made.
  GetCurrCoinsMultiplePrice();
  Loader->SetActive(false);
  Wrapper->SetActive(true);
  SetButtons();
  // Has to run before setTexts: it decides which voucher texts are available and sets the numbers
  // that go into them.
  CheckForVoucherMultiple();
  setTexts();
  if (sale.onTimeSale) DynamicPopupDesignUtilis::SetTimer(timerText, *sale.onTimeSale);
  loadEnvelopeBadge();
  SetCoinVoucherBadage();
  EmitMonitorPopup(PopupMonitorActionID::IMPRESSION);
  if (sale.buttonClose) Put(CloseBtn->place, *sale.buttonClose);
  CloseBtn->MoveLast();
  if (sale.isDropClubPopup && header::instance) header::instance->UpdateIsValidForDrop(true);
}

void CoinsMultipleController::GetCurrCoinsMultiplePrice() {
  auto& sale = *coinsMultiplePopup;
  auto& user = GameState::user;
  // Failures here are thrown, not returned; the Attempt around the layout logs them and closes the
  // popup.
  if (!user || !user->levelInfo || user->levelInfo->defaultBet <= 0)
    throw std::runtime_error("no user or coins multiple popup");
  if (sale.coinsMultiplePrice.empty()) throw std::runtime_error("no prices in the coins multiple popup");
  vipFactor = RSaleCheckIapPrices::VipFactorOf(*user);
  RSaleCheckIapPrices::FillPrices(sale);

  // row is a reference to the member, so each fallback below replaces the view's row directly. The
  // order is expected payment, then the name of the segment, then the default.
  auto& row = CurrCoinsMultiplePrice = RSaleCheckIapPrices::FindRowByENP(sale, *user);
  if (!row) row = FindRowByUserType(sale, user->segment);
  if (!row) row = RSaleCheckIapPrices::FindDefaultRow(sale);
  // Stricter than HasPrice, which is content with one priced block: here a single block at 0
  // rejects the whole row.
  if (!row || std::ranges::any_of(row->coinsMultiplePriceItemArray,
                                  [](auto& item) { return item && item->priceAtCurrency == 0; }))
    throw std::runtime_error("Could Not Find Any Price!!");
  // One missing or unavailable product is enough to reject the row, so no button is made for
  // something the store cannot sell.
  if (std::ranges::any_of(row->IAPArray, [](auto& product) { return !product || !product->Available; }))
    throw std::runtime_error("Price for popup is not available!!");
}

void CoinsMultipleController::SetButtons() {
  for (auto& design : coinsMultiplePopup->buttonAction) {
    auto button = _buttons.emplace_back(Object::Copy(BuyBtn_PREFAB, Wrapper));
    button->GetObject().name = Format("BuyButton{0}", design->priceIndex);
    DynamicPopupDesignUtilis::SetButton(design.Get(), button);
    // The caption is read after SetButton has applied the design, and its placeholders are then
    // filled for the button's own block.
    auto caption = button->GetInChildren<Text>(true);
    caption->Set(replaceTextWithParams(caption->Value(), design->priceIndex));
    // The index is copied into the handler, so each button keeps its own block.
    button->OnPress.Add(this, [this, index = design->priceIndex] { BuyCoinsMultiple(index); });
  }
}

void CoinsMultipleController::CheckForVoucherMultiple() {
  auto& user = *GameState::user;
  auto voucher = user.ActiveVoucher();
  bool multiplies =
      voucher && voucher->type == objectLogic::VOUCHER_TYPE::MULTIPLE && user.GetVoucherMultipleRate() > 0;
  for (auto& text : coinsMultiplePopup->texts) {
    if (!text || !text->isVoucherMultipleText) continue;
    // The voucher overrides what the design says: without a multiplying one, the text is left out
    // by setTexts. The two numbers are set only if the sale has such a text.
    text->available = multiplies;
    VoucherMultipleRate = multiplies ? user.GetVoucherMultipleRate() : 0;
    VoucherMultiplePercent = multiplies ? user.GetVoucherMultiplePercent() : 0;
  }
}

void CoinsMultipleController::setTexts() {
  for (auto& text : coinsMultiplePopup->texts) {
    if (!text || !text->available) continue;
    // A named parent is looked for inside the popup first and then in the whole world. With no
    // name, or if neither search finds it, the text goes onto the main picture.
    Ref<Object> parent = text->parent.empty() ? nullptr : GetObject().FindDeep(text->parent);
    if (!parent && !text->parent.empty()) parent = World::Find(text->parent);
    SetTextProps(*text, parent ? parent : Ref<Object>(PopupImage->GetObject()));
  }
}

void CoinsMultipleController::SetTextProps(const objectLogic::GeneralText& design, const Ref<Object>& parent) {
  auto label = Object::Copy(text_PREFAB, parent);
  DynamicPopupDesignUtilis::SetTextDesign(design, label, parent);
  // A text that is not replaceable keeps its braces as they were written.
  if (!design.isNotReplaceable) label->Set(replaceTextWithParams(design.text, design.textIndex));
  if (!design.isHourlyBonusTimer) return;
  // There is one such label: if several texts ask for the timer, the last one is kept up to date.
  TimerText = label;
  if (auto countdown = World::Find("collectHourlyTimerText")) hourlyBonusText = countdown->Get<Text>();
}

// Right after a collect the lobby's label shows the win, with a plus.
void CoinsMultipleController::OnFrame() {
  if (!hourlyBonusText || !TimerText) return;
  // The flag stays set once it is true. While the lobby shows "+500" nothing is copied; the first
  // value without a plus, such as "12:30", starts the copying, which then goes on every frame.
  isTextTimer |= hourlyBonusText->Value().find('+') == std::string::npos;
  if (isTextTimer) TimerText->Set(hourlyBonusText->Value());
}

std::string CoinsMultipleController::replaceTextWithParams(std::string text, int index) const {
  // The value is worked out only if its placeholder is in the text. A text without prices
  // therefore never looks up its block, and an index out of range does no harm to it. With a rate
  // of 3, "{MUTIPLE}x" becomes "3x".
  auto fill = [&text](const char* place, auto value) {
    if (text.find(place) != text.npos) text = Replaced(text, place, value());
  };
  fill(Prices::COINS_FORMAT, [&] { return GetOrginalVoraCoins(index); });
  fill("{MUTIPLE}", [&] { return ToText(VoucherMultipleRate, "N0"); });
  fill(Prices::MUTIPLE_PERCENT_FORMAT, [&] { return ToText(VoucherMultiplePercent, "N0"); });
  fill(Prices::OLD_COINS_FORMAT, [&] { return GetOrginalVoraCoins(index); });
  fill(Prices::PRICE_FORMAT, [&] { return GetTotalPrice(index); });
  fill(Prices::OLD_PRICE_FORMAT, [] { return ""; });  // this view knows of no former prices
  if (Prices::IsVipPointsAvailable(index))
    fill(Prices::VIP_POINTS_FORMAT, [&] { return ToText(Prices::VipPointsOf(*CurrCoinsMultiplePrice, index), "N0"); });
  return text;
}

std::string CoinsMultipleController::GetOrginalVoraCoins(int index) const {
  // at() throws for an index outside the row; during the layout that closes the popup through
  // Attempt.
  return CurrCoinsMultiplePrice->voraCoinsStrWasArray.at(index);
}

std::string CoinsMultipleController::GetTotalPrice(int index) const {
  return CurrCoinsMultiplePrice->coinsMultiplePriceItemArray.at(index)->localizedPriceString;
}

// All styles share the one badge: the picture that comes last stays.
void CoinsMultipleController::loadEnvelopeBadge() {
  auto& sale = *coinsMultiplePopup;
  auto& user = *GameState::user;
  if (!user.isAlbumExist || !user.segment || sale.albumSetting.empty()) return;
  // A single style is treated as a list of one. The list is stored in the sale, and on the next
  // opening it is no longer empty and is used as it is.
  if (sale.defaultStyleEnvelope && sale.defaultStyleEnvelopeList.empty())
    sale.defaultStyleEnvelopeList = {sale.defaultStyleEnvelope};
  for (auto& style : sale.defaultStyleEnvelopeList) {
    // The style's own picture is only for a player whom no setting fits, by segment or by expected
    // payment. Each setting that fits starts a download.
    bool hasMatched = false;
    for (auto& setting : sale.albumSetting) {
      if (!RSaleCheckIapPrices::IsForSegment(*setting, user) && !RSaleCheckIapPrices::IsForENP(*setting, user, sale))
        continue;
      LoadEnvelope(setting->image, style);
      hasMatched = true;
    }
    if (!hasMatched) LoadEnvelope(style->src, style);
  }
}

void CoinsMultipleController::LoadEnvelope(const std::string& address,
                                           const Shared<objectLogic::DefaultStyleEnvelope>& style) {
  // The badge is switched on only when its picture has come, so a failed download leaves it as it
  // was.
  auto show = [this, style](const TexturePtr&, const SpritePtr& sprite) {
    if (!sprite) return;
    EnvelopeBadge->SetSprite(sprite);
    Place& place = EnvelopeBadge->GetPlace();
    place.SetSize({style->width, style->height});
    place.SetLocalRotation(style->rotation);
    Put(place, *style);
    EnvelopeBadge->GetObject().SetActive(true);
  };
  if (!address.empty()) Utils::DownloadImageFromUrl(address, {this, show});
}

void CoinsMultipleController::SetCoinVoucherBadage() {
  auto& indication = coinsMultiplePopup->voucherIndication;
  int percent = Prices::PercentOfMultiplyingVoucher(*CurrCoinsMultiplePrice);
  // The badge tells of a percentage, so without one above zero it is not made.
  if (!indication || percent <= 0) return;
  auto badge = Object::Copy(couponBlue_PREFAB, Wrapper);
  Put(badge->GetPlace(), *indication);
  auto label = badge->GetInChildren<Text>(true);
  // A badge with no label could not show its number, so the copy is removed again.
  if (!label) return badge->GetObject().Destroy();
  label->Set(Replaced(indication->text, Prices::VOUCHER_INDECATION_FORMAT, ToText(percent, "N0")));
}

// ---- The purchase

void CoinsMultipleController::BuyCoinsMultiple(int index) {
  EmitMonitorPopup(PopupMonitorActionID::CLICK);
  // The callbacks hold this row themselves, so the purchase goes on with the row that was
  // prepared.
  auto row = CurrCoinsMultiplePrice;
  // Has to come before Buy, as row->IAP is read when the purchase starts. An index that cannot be
  // prepared closes the popup.
  if (!DynamicPopups::SalePopupPaymentProcessor::PrepareItem(row, index, coinsMultiplePopup, vipFactor)) {
    log::Error("no price index for popup object - critical error");
    return Close();
  }
  Buy({.start = [this, row, index](
                    IAPManager& store) { return store.buyCoinsMultiple(row, row->IAP, GetOrginalVoraCoins(index)); },
       .buttons = _buttons,
       .isSoldOnce = coinsMultiplePopup->isOneTimeSale,
       .onBought =
           [view = Ref(this), sale = coinsMultiplePopup](const IAPManager::Answer&) {
             // The sale is held apart from the view, so one that is sold only once is cleared even
             // if the popup has gone by the time the purchase ends.
             DynamicPopupManager::ClearFromPopupsIfOneTimeSale(sale);
             if (view) view->onPaymentComplete();
           },
       .onFailed = {this, &CoinsMultipleController::onPaymentCanceled}});
}

void CoinsMultipleController::onPaymentComplete() {
  // Lets onChildPopupEnd close the popup, even if an earlier try was declined.
  _isDeclined = false;
  EmitMonitorPopup(PopupMonitorActionID::BUY);
  if (HasOwnSale(coinsMultiplePopup->promo))
    DynamicPopupManager::RequestShowDynamicPopup(coinsMultiplePopup, PopupManagerType::Slots,
                                                 SHOW_POPUP_STATE::ADD_POPUP);
}

void CoinsMultipleController::onPaymentCanceled() {
  // A purchase that is still to be waited for does not count as declined, so the popup closes
  // after the message about it.
  _isDeclined = !PurchasePopup::TellsToWait();
  log::logMsg(LogLevel::Log, "CoinsMultipleController Purchase canceled");
  EmitMonitorPopup(PopupMonitorActionID::CANCEL);
}

void CoinsMultipleController::onChildPopupEnd() {
  // After a declined purchase the sale stays open, and the player can try again.
  if (!_isDeclined) ShrinkAndClose();
}

void CoinsMultipleController::EmitMonitorPopup(PopupMonitorActionID action) const {
  // A sale without a monitor is not reported.
  if (coinsMultiplePopup->monitor && !coinsMultiplePopup->coinsMultiplePrice.empty())
    DynamicPopups::SalePopupMonitor::Emit(action, coinsMultiplePopup, CurrCoinsMultiplePrice);
}

void CoinsMultipleController::ShrinkAndClose() {
  // Touches are turned off first, so that no button can be pressed during the half second of
  // shrinking. Close comes only when the tween is done.
  Wrapper->Get<FadeGroup>()->takesTouches = false;
  Tween::Scale(Wrapper, 0, 0.5).Ease(Ease::InBack).OnDone({this, &CoinsMultipleController::Close});
}

}  // namespace UIlogic
