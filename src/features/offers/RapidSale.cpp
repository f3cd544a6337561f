/*
 * Fetches a short sale, checks it and floats it over a slot machine until it is bought, closed or
 * out of time. The listener asks for sales after the news feed's events and keeps one validated
 * sale; a finished scene load, or the sale's start date, then spawns the view. The view switches
 * between full size and badge, and checks in each frame whether it must step back for something
 * beneath it. Its two events make the listener drop the sale, and a payment is stored in the
 * preferences so that a bought sale is not offered again.
 */
#include "features/offers/RapidSale.h"

#include "core/ConstPlayerPrefs.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "engine/basics/Words.h"
#include "engine/motion/Tween.h"
#include "features/offers/news_feed/NewsFeedListener.h"
#include "kit/AskUntilAnswered.h"
#include "records/sales/DynamicPopup.h"
#include "screens/LevelUp.h"
#include "selling/purchase/IAPManager.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/SaleService.h"
#include "selling/sales/validation/SalePopupDataValidatorManager.h"
#include "services/Pictures.h"
#include "shell/scenes/VoraSceneManager.h"
#include "shell/startup/GameManager.h"
#include "slots/engine/OverTitle.h"
#include "slots/engine/Slot.h"
#include "ui/AfterSeen.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"
#include "ui/widgets/fitting/TakesRoom.h"

namespace Features::RapidSale {

REGISTER_COMPONENT(RapidSale);
REGISTER_COMPONENT(RapidSaleListener);

namespace {

constexpr const char* IdsKey = "purchasedRapidSaleIds";
// In milliseconds: a running sale is taken with more than a minute left, and spawned with more
// than 15 seconds left.
constexpr std::int64_t LeastTimeLeft = 60'000, TooLateToBuy = 15'000;
constexpr Vec2 OverTheTitle{-70, -181}, OnTablet{-21, -215}, SmallOnTablet{-15, -178};  // its middle
constexpr Vec2 BesideTheReels{147, -411};  // the same, from the screen's right edge
constexpr float SizeOnTablet = 0.88f;      // between the widgets of the side buttons and the seats
constexpr int SecondsOverSigns = 12;
constexpr float SoftRim = 0.2f;  // of a title's picture

Json::List PurchasedIds() {
  // Text that does not parse, as before the first purchase, falls back to an empty Json.
  return Json::Parse(Preferences::GetText(ConstPlayerPrefs::RAPID_SALE_KEY)).value_or(Json())[IdsKey].Elements();
}

void RememberPurchase(const std::string& id) {
  auto ids = PurchasedIds();
  // An answer that comes twice for the same purchase leaves one entry.
  if (std::ranges::count(ids, Json(id)) == 0) ids.emplace_back(id);
  Preferences::SetText(ConstPlayerPrefs::RAPID_SALE_KEY, Json(Json::Object{{IdsKey, ids}}).Write());
  // Writes to the device at once, so the purchase is still known if the game is killed soon after.
  Preferences::Flush();
}

}  // namespace

// ---- The view

void RapidSale::Init(const SalePtr& sale, const SaleValidator& validator, std::int64_t millisecondsLeft) {
  auto prices = validator->SalePopupPricesProvider();
  for (auto& label : {oldVoraCoinsAmountText, coinsAmountText, vipPointsAmountText, priceAmountText})
    if (label) label->SetTextByParam(*prices, BLOCK_INDEX);
  saleDynamicBtn->OnButtonClick.Add(this, [this, sale, validator] {
    if (_coversSigns) ShowSignsBelow(false);  // for its whole time again: the payment may fail
    DynamicPopupManager::RequestBuyDynamicPopup(BLOCK_INDEX, validator, sale);
  });
  ShowPictures(*sale->rapidSalePopupData);
  CountDown(millisecondsLeft);
  ToggleRapidSale(true);
}

void RapidSale::ShowPictures(const RapidSalePopupData& looks) {
  // An empty address is skipped, and what the prefab shows stays.
  auto fetch = [](const std::string& address, const Ref<Image>& into, Action<bool> onEnd = {}) {
    if (!address.empty())
      Guard("fetching a rapid sale's picture", [&] { Utils::DownloadImageFromUrl(address, into, onEnd, false); });
  };
  precentText->Set(ToText(looks.percentAmount, "N0"));
  fetch(looks.rapidSaleBgimg, maxBgImage);
  fetch(looks.rapidSaleMinBgimg, minBgImage);
  // The text picture takes the place of the percentage. If it fails to come, the number is shown
  // instead.
  fetch(looks.rapidSaleImageText, dynamicImageText, {this, [this](bool hasCome) {
                                                       precentageObj->SetActive(!hasCome);
                                                       dynamicImageText->GetObject().SetActive(hasCome);
                                                     }});
}

void RapidSale::CountDown(std::int64_t milliseconds) {
  auto write = [this](TimeSpan left) {
    // 307,000 milliseconds read "05 07". The mspace tag gives the digits one width, so the clock
    // does not shift as it counts.
    TimeFields time(left);
    for (auto& label : timersTexts) label->Set(Format("<mspace=1em>{0:D2} {1:D2}", time.minutes, time.seconds));
  };
  auto end = [this] {
    // The listener drops its sale first, so a scene that loads during the closing animation cannot
    // spawn it again.
    OnTimerEnded();
    CloseRapidSale();
  };
  TimerUtils::SetTimer({.timerName = "RapidSale Timer",
                        .timerType = TimerUtils::SHORT,
                        .timeLeftInterval = milliseconds,
                        .text = timersTexts.front(),
                        .onTimerEnded = {this, end},
                        .onTimerTick = {this, write}});
}

void RapidSale::ToggleRapidSale(bool enable) {
  GetObject().SetActive(enable);
  if (!enable) return;
  // Clearing _coversSigns lets the next OnFrame notice the change, hide the machine's signs and
  // start their wait again.
  _isMinimized = _coversSigns = false;
  maxBgImage->GetObject().SetActive(true);
  minBgImage->GetObject().SetActive(false);
  FitToView();
  Get<Animator>()->SetTrigger("Start");
}

void RapidSale::FitToView() {
  // A move still under way would carry the sale on to the place worked out for the former screen.
  _move.Kill();
  GetPlace().SetAnchoredPosition(OwnPlace());
  GetPlace().SetLocalScale(IsTablet() ? SizeOnTablet : 1);
}

bool RapidSale::HasJackpots() {
  auto jackpots = Slot::instance ? Slot::instance->GetObject().FindDeep("Meters") : nullptr;
  // A machine may have "Meters" with nothing in it, which counts as no jackpots.
  return jackpots && !jackpots->Children().empty();
}

// On a tablet a single jackpot may stand on the frame, and the title above that.
bool RapidSale::IsTitleHigh() const {
  auto title = Slot::instance ? Slot::instance->GetObject().FindDeep("Title") : nullptr;
  auto camera = title ? Camera::Of(*title) : nullptr;
  if (!camera || !title->Get<SpriteRenderer>()) return false;
  Box name = title->Get<SpriteRenderer>()->Bounds();
  // A fifth of the picture's size comes off its top, as the rim is soft. A title from 200 to 300
  // counts as ending at 280, which is high if the sale's lower edge is at 260.
  float top = camera->WorldToScreen(name.max - name.Size() * SoftRim).y;
  return top > WorldToScreen(GetPlace().WorldBox().min).y;
}

// A tablet has room for both the sale and a title without jackpots.
bool RapidSale::HasTitlesPlace() const {
  return !_isMinimized && (!IsTablet() || HasJackpots() || IsTitleHigh());
}

// The badge stands where some free spins show what they collect.
bool RapidSale::CoversBar() const {
  if (!_isMinimized) return false;
  // The badge's corners are turned into screen coordinates, because the boxes it is compared with
  // are given in those.
  const Box box = minBgImage->GetPlace().WorldBox(), own{WorldToScreen(box.min), WorldToScreen(box.max)};
  return std::ranges::any_of(TakesRoom::AllOnScreen(true),
                             [&](const Box& taken) { return !taken.Intersect(own).IsEmpty(); });
}

// The wheel and the signs of a bonus lie there, too, and for some seconds the banner of a new level.
void RapidSale::OnFrame() {
  bool isBonus = Slot::instance && Slot::instance->IsInBonusMode();
  // A full sale lying where the title is steps back during a bonus or while something is shown
  // over the title. A badge does not, as HasTitlesPlace is false for it.
  bool isTitlesTurn = HasTitlesPlace() && (isBonus || OverTitle::IsAnySeen());
  bool isSeen = !isTitlesTurn && !CoversBar() && !LevelUp::IsOut();
  auto look = Get<FadeGroup>();
  // The alpha is 1 or 0. Touches follow it, so an unseen sale cannot catch a tap meant for the
  // machine.
  look->SetAlpha(isSeen);
  look->takesTouches = look->interactable = isSeen;
  bool covers = HasTitlesPlace() && !isTitlesTurn;
  // Acts on a change only; called in each frame, it would restart the twelve seconds without end.
  // Shrinking to the badge makes covers false, and that brings the signs back.
  if (std::exchange(_coversSigns, covers) != covers) ShowSignsBelow(!covers);
}

// The machine's title and its jackpots give their place to the full sale, until the player has seen it.
void RapidSale::ShowSignsBelow(bool shown) {
  // Ends the former wait in both cases, so there is at most one, and signs that are shown again do
  // not shrink the sale later.
  _turnOfSigns.Kill();
  if (!shown) AfterSeen(SecondsOverSigns, _turnOfSigns, this, {this, &RapidSale::GiveWay});
  if (!Slot::instance) return;
  for (const char* name : {"Title", "Meters"})
    if (auto sign = Slot::instance->GetObject().FindDeep(name)) sign->SetActive(shown);
}

// The badge stands left of the title, or between reels and seats where jackpots crown them.
Vec2 RapidSale::OwnPlace() const {
  if (IsTablet()) return _isMinimized ? SmallOnTablet : OnTablet;
  if (!_isMinimized) return OverTheTitle;
  if (!HasJackpots()) return OverTheTitle;
  // The place is given from the right edge but set from the middle, so half the parent's width is
  // added: a parent 2000 wide gives 147 + 1000 = 1147.
  return BesideTheReels + Vec2{GetObject().Parent()->place.Width() / 2, 0};
}

void RapidSale::GiveWay() {
  // The player may have shrunk the sale already, and a toggle would then enlarge it.
  if (!_isMinimized) ToggleSaleSize();
}

float RapidSale::ToggleSaleSize() {
  // Flipped first, because the trigger and OwnPlace below both go by the new size.
  _isMinimized = !_isMinimized;
  blocker->SetActive(true);
  // Both pictures are needed while one turns into the other. The one for the size left behind is
  // hidden at the end, and the blocker goes with it.
  maxBgImage->GetObject().SetActive(true);
  minBgImage->GetObject().SetActive(true);
  Get<Animator>()->SetTrigger(_isMinimized ? "Minimized" : "Maximized");
  // The length of this one clip serves for both directions.
  float seconds = Utils::GetAnimationDuration(Get<Animator>(), "RapidSale_MaxToMin");
  _move = Tween::MoveAnchored(GetObject(), OwnPlace(), seconds);
  After(seconds, this, [this] {
    blocker->SetActive(false);
    (_isMinimized ? maxBgImage : minBgImage)->GetObject().SetActive(false);
  });
  return seconds;
}

void RapidSale::OnCloseClicked() {
  // At full size this button only shrinks the sale. On the badge it is final: the listener hears
  // of it and drops the sale.
  if (!_isMinimized) return OnExpandClicked();
  OnUserClosedCompletely();
  CloseRapidSale();
}

void RapidSale::CloseRapidSale() {
  // The closing animation starts from the badge, so a full sale shrinks first and calls this again
  // when that is done.
  if (!_isMinimized) return (void)After(ToggleSaleSize(), this, {this, &RapidSale::CloseRapidSale});
  blocker->SetActive(true);
  Get<Animator>()->SetTrigger("End");
  After(Utils::GetAnimationDuration(Get<Animator>(), "RapidSale_Min_Outro"), this, [this] { GetObject().Destroy(); });
}

void RapidSale::RegisterToPurchaseSummary() {
  // The sale stays up after the payment until this callback comes, and waiting pop-ups are looked
  // for before it closes.
  GameManager::iAPManager->onPurchaseCallback.Add(this, [this] {
    PopupManager::CheckForPopups();
    CloseRapidSale();
  });
}

// ---- The listener

void RapidSaleListener::OnCreated() {
  IAPManager::OnPaymentResponds.Add(this, &RapidSaleListener::OnPaymentResponds);
  VoraSceneManager::OnFinishedLoadingScene.Add(this, &RapidSaleListener::CheckForRapidSaleState);
  // Either event ends a pass of the feed, so an empty feed leads to a new request too.
  NewsFeed::NewsFeedListener::OnValidatedAllPopups.Add(this, &RapidSaleListener::Refresh);
  NewsFeed::NewsFeedListener::OnNewsFeedIsEmptyOrNull.Add(this, &RapidSaleListener::Refresh);
}

bool RapidSaleListener::IsRapidSaleDataValid(const RapidSalePopupData& times) {
  if (!times.startTime || !times.durationTimeToClose) return false;
  // A sale yet to start needs just an end that lies ahead. One that is running passes with 90
  // seconds left and fails with 45.
  return MillisecondsUntil(times.durationTimeToClose) > (MillisecondsUntil(times.startTime) > 0 ? 0 : LeastTimeLeft);
}

bool RapidSaleListener::IsPurchased(const std::string& popupKey) {
  // Purchases are stored under the shop's content id, so the key "rapidsale_7" is looked for as
  // "sale_rapidsale_7".
  return std::ranges::any_of(PurchasedIds(), [&](const Json& id) { return IsSameWord(id.Text(), "sale_" + popupKey); });
}

void RapidSaleListener::Refresh() {
  auto data = GameManager::DynamicPopup;
  if (!data || _isAsking) return;
  _isAsking = true;
  // The answer goes into the record that asked, even if GameManager holds another by then. An
  // empty answer leaves the sale taken earlier in place.
  auto take = [this, data](const SaleService::Popups& fetched) {
    _isAsking = false;
    if (fetched.empty()) return;
    data->rapidSales = fetched;
    TakeSale(fetched.front()->As<objectLogic::SalePopup>());
  };
  AskUntilAnswered({this, [=, this](Action<> onFailed) {
                      SaleService::Instance().GetPopupObjectList(data->rapidSales, {this, take}, onFailed);
                    }});
}

void RapidSaleListener::TakeSale(const SalePtr& sale) {
  if (!sale || !sale->rapidSalePopupData || !IsRapidSaleDataValid(*sale->rapidSalePopupData) ||
      IsPurchased(sale->popupKey))
    return;
  DynamicPopupManager::TryUpdateValidatePopup(sale);
  // Nothing is spawned here: a sale that is validated while a machine is open waits for the next
  // scene load.
  DynamicPopupManager::ValidatePopup(sale, [this](auto, SalePtr valid) { _rapidSaleData = valid; });
}

void RapidSaleListener::CheckForRapidSaleState() {
  // A wait for the start belongs to the scene it was set in; left running, it would add another
  // call after the scene has changed.
  _secondsTillShowJob.Kill();
  if (_spawnedRapidSale && !ShownScene::IsSlot()) return _spawnedRapidSale->ToggleRapidSale(false);
  if (_spawnedRapidSale) _spawnedRapidSale->GetObject().Destroy();  // the lobby may have fetched other prices
  if (!ShownScene::IsSlot() || !_rapidSaleData) return;
  auto& start = _rapidSaleData->rapidSalePopupData->startTime;
  if (MillisecondsUntil(start) <= 0) return Spawn();
  // At the start date this method runs again, finds the start passed and spawns the sale.
  _secondsTillShowJob =
      OnDate(start.Utc(DateTime::Unmarked::IsUtc), this, {this, &RapidSaleListener::CheckForRapidSaleState});
}

void RapidSaleListener::Spawn() {
  auto left = MillisecondsUntil(_rapidSaleData->rapidSalePopupData->durationTimeToClose);
  auto validator = DynamicPopupManager::GetPopupValidator(_rapidSaleData->PopupKey());
  // Checked again, since much time may have passed since TakeSale: with 10 seconds left, or after
  // a purchase, nothing appears.
  if (left <= TooLateToBuy || !validator || IsPurchased(_rapidSaleData->popupKey)) return;
  _spawnedRapidSale = Object::Copy(Resources::LoadTemplate(RAPID_SALE_PATH), safeArea)->Get<RapidSale>();
  // Both handlers are added before Init starts the timer, so its end is not missed. After Disable,
  // scene loads spawn nothing until Refresh has brought a sale again.
  _spawnedRapidSale->OnUserClosedCompletely.Add(this, &RapidSaleListener::Disable);
  _spawnedRapidSale->OnTimerEnded.Add(this, &RapidSaleListener::Disable);
  _spawnedRapidSale->Init(_rapidSaleData, validator, left);
}

void RapidSaleListener::OnPaymentResponds(PaymentStatus status,
                                          const Shared<objectLogic::BuyIAPCompleteResponse>& answer) {
  // The answer is read only after a success, so other statuses may come without one. Small letters
  // let "RapidSale_5" match as well.
  if (status != PaymentStatus::succeded || SmallLetters(answer->af_CONTENT_ID).find("rapidsale") == std::string::npos)
    return;
  // Stored even when no view is up, as an answer may come after the sale has closed.
  RememberPurchase(answer->af_CONTENT_ID);
  if (_spawnedRapidSale) _spawnedRapidSale->RegisterToPurchaseSummary();
}

}  // namespace Features::RapidSale
