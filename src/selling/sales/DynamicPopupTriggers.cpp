/*
 * Decides when the server's pop-ups come up: on reaching the lobby, on coming back to it, in a
 * machine, or when coins run out. Most triggers count their calls in sinceLogin, fetch fresh data
 * for the login's list and show what is usable, unless the player has moved on or waits for
 * something else. The lobby is greeted once the sales have been fetched or have failed, and then
 * its chain of steps runs a single time. Flags keep a second request from starting while one is
 * under way, and marks keep a pop-up from coming again.
 */
#include "selling/sales/DynamicPopupTriggers.h"

#include "core/LocalStorage.h"
#include "core/log.h"
#include "kit/AfterGifts.h"
#include "kit/AskUntilAnswered.h"
#include "kit/PlayerWaits.h"
#include "kit/ShowUntilSeen.h"
#include "network/NobodyWaits.h"
#include "player/adverts/VoraAdsService.h"
#include "player/balance/Neighbours.h"
#include "player/settings/RateUsCommands.h"
#include "player/settings/RateUsPopup.h"
#include "records/PlayState.h"
#include "records/design/ManagerSettingsUnity.h"
#include "records/slots/FortuneWheelRecords.h"
#include "selling/purchase/IAPManager.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/Neighbours.h"
#include "selling/sales/SaleService.h"
#include "selling/sales/ServerPopups.h"
#include "selling/sales/generator/DynamicExtraButtonUI.h"
#include "selling/sales/generator/PopupBasicStructure.h"
#include "selling/sales/validation/SaleRestrictions.h"
#include "shell/scenes/VoraSceneManager.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

using objectLogic::SalePopup;
using Popups = SaleService::Popups;
using enum SHOW_POPUP_STATE;
using enum PopupManagerType;

namespace {

// The starting values shift the first turn. The counters are mostly raised before the test: from 1
// with a setting of 3, excitement sales come at the second call and then at every third. From 3,
// the sale on the way back to the lobby comes at the third.
struct SinceLogin {
  int changeOfShowExcitmentSaleCounter = 1, changeOfShowBackToLobbySaleCounter = 3;
  int changeOfShowAlmostOutOfCoinsCounter = 0, changeOfShowEnvelopeExcitmentSaleCounter = 0;
  bool isFetchingHotSale = false, isFetchingOutOfCoins = false;  // an impatient player taps on
  std::optional<Popups> greeting;                                // what the lobby has not shown yet
  bool isChainDue = false, hasGreeted = false;
  std::set<std::string> unseenMarks;
} sinceLogin;

// Before the first login every list is empty.
const objectLogic::DynamicPopup& Data() {
  static const objectLogic::DynamicPopup none;
  return GameManager::DynamicPopup ? *GameManager::DynamicPopup : none;
}

int Or(int setting, int usual) {
  // A setting of 0 counts as not given.
  return setting != 0 ? setting : usual;
}

bool IsItsTurn(int counter, int every) {
  // -1 means each time and 0 means not at all. The test for 0 also guards the remainder, which has
  // no value for a zero divisor. With 3, the counters 3, 6 and 9 pass.
  return every == -1 || (every != 0 && counter % every == 0);
}

void Fetch(const Popups& list, Action<const Popups&> onFetched, Action<> onFailed = {}) {
  SaleService::Instance().GetPopupObjectList(list, std::move(onFetched), std::move(onFailed));
}

// What the player has tapped for meanwhile comes first.
void WhenNobodyWaits(const Action<>& show) {
  if (!PlayerWaits::DoesAny()) return show();
  // Asks again every half second, as a call bound to the present login.
  After(0.5, nullptr, {PresentLogin::Get(), [show] { WhenNobodyWaits(show); }});
}

// For what belongs to the place where the player is.
void FetchForHere(const Popups& list, Action<const Popups&> onFetched) {
  // The visit is noted when the request goes out but tested after the wait, because the player can
  // leave at any moment in between.
  Fetch(list, [=, here = Visit()](const Popups& fetched) {
    WhenNobodyWaits([=] {
      if (!here.IsOver()) onFetched(fetched);
    });
  });
}

void Show(const AnyData& content, PopupManagerType managerType, SHOW_POPUP_STATE state) {
  DynamicPopupManager::RequestShowDynamicPopup(content, managerType, state);
}

void ShowAny(const Popups& fetched, PopupManagerType managerType, SHOW_POPUP_STATE state) {
  // Draws one at random, and an empty list shows nothing.
  if (!fetched.empty()) Show(Random::Pick(fetched)->typed, managerType, state);
}

// Any other sale would close as soon as it opens. None opens without the platform's prices.
bool CanSell(const SalePtr& sale) {
  if (!sale || !GameManager::iAPManager->HasProducts()) return false;
  // A sale without a design is tested against the club restriction only. One with a design goes
  // through its validator.
  if (!sale->popupDesign) return !DynamicPopups::RSaleCheckClub::IsRestricted(*sale, GameState::user.get());
  bool isValid = false;
  // Capturing isValid by reference works because ValidatePopup answers before it returns.
  DynamicPopupManager::ValidatePopup(sale, [&](auto, const SalePtr& valid) { isValid = bool(valid); });
  return isValid;
}

// False when there is no sale among them.
bool ShowEachSaleNext(const Popups& fetched) {
  bool hasSale = false;
  for (auto& envelope : fetched) {
    // Other kinds and sales that can't be sold are passed over. ShowOutOfCoinsPopup opens the
    // store when nothing is left.
    if (envelope->PopupType != PopupKind::coinsMultiple || !CanSell(envelope->As<SalePopup>())) continue;
    Show(envelope->typed, Slots, ADD_AND_SHOW_NEXT);
    hasSale = true;
  }
  return hasSale;
}

// True once, when its mark does not live any more. One without a mark is always due.
template <class Record>
bool TakeTurn(const Record& popup) {
  const std::string& mark = popup.localStorageKey;
  // The mark is held in memory while the pop-up waits and reaches the storage when it has been
  // shown. The second insert of a mark fails, so the same pop-up isn't queued twice in one login.
  return mark.empty() || (!LocalStorage::GetStorageBykey(mark) && sinceLogin.unseenMarks.insert(mark).second);
}

template <class Record>
void MarkAsSeen(const std::shared_ptr<Record>& popup) {
  // Erasing succeeds just for a mark that TakeTurn has noted, so a pop-up without one, or one
  // shown again, writes nothing.
  if (popup && sinceLogin.unseenMarks.erase(popup->localStorageKey) > 0)
    LocalStorage::SetStorageByKey(popup->localStorageKey, popup->localStorageKeyTTL);
}

// Takes its arguments by value, because a coroutine goes on after the caller's variables are gone.
Routine MarkOnceReadable(Ref<PopupBase> popup, AnyData content) {
  auto generated = popup->Get<DynamicPopups::PopupBasicStructure>();
  // A pop-up that isn't built from a PopupBasicStructure has nothing to load and passes at once.
  co_await Until([generated] { return !generated || generated->IsReady(); });
  // The content is one of the two types at most. The other cast gives null, which MarkAsSeen
  // ignores.
  MarkAsSeen(content.As<objectLogic::GeneralPopupObject>());
  MarkAsSeen(content.As<SalePopup>());
}

void TakeStep(LobbyStep step) {
  auto& switches = GameState::user->enableBySwitch;
  // The daily wheel runs only when its switch is present and on. The other steps have no switch
  // here.
  if (step != LobbyStep::DailyFortuneWheel || (switches && switches->dailyWheelOfFortune))
    ServerPopups::RunLobbyStep(step);
}

PopupPtr Request(const char* name, const char* path, AnyData data = {}) {
  return Popup::New()
      ->WithName(name)
      ->WithPrefabResourcePath(path)
      ->WithData(std::move(data))
      ->WithNotification(PopupShowNotification::All)
      ->WithBlackBackground(true);
}

bool IsConnectingDue() {
  auto& user = GameState::user;
  // New players and those with a connected account aren't asked.
  if (!user || user->isNewUser || !user->facebookID.empty()) return false;
  auto last = DateTime::Parse(Preferences::GetText(DynamicPopupTriggers::FacebookPreference));
  auto interval = std::chrono::days(objectLogic::ManagerSettingsUnity::Current().DaysBetweenLoginBenefits());
  // A date that is missing or can't be read makes it due. Whole days count: with an interval of 3,
  // two days and 23 hours give 2 and it is not due, while three full days are.
  return !last ||
         std::chrono::floor<std::chrono::days>(Clock::Utc() - last->Utc(DateTime::Unmarked::IsUtc)) >= interval;
}

void AskToConnect() {
  constexpr const char* Name = "FB_INCENTIVE_POPUP";
  // The date is written before the pop-up is queued, so a further check in the meantime no longer
  // finds it due.
  Preferences::SetText(DynamicPopupTriggers::FacebookPreference, DateTime(Clock::Utc()).ToText());
  ForgetUnlessSeen(Name, DynamicPopupTriggers::FacebookPreference);
  PopupManager::AddAndShowPopup(Request(Name, "Prefab/popups/FacebookBenefitsPopup"));
}

}  // namespace

void DynamicPopupTriggers::StartCounting() {
  // Replaces the whole record, so counters, flags, greeting and marks all start anew together.
  sinceLogin = {};
}

// ---- Reaching the lobby

void DynamicPopupTriggers::showLobbySales() {
  neighbours::queueWelcomeBack();
  checkForFacebookConnectPopup();
  Action<const Popups&> greet(PresentLogin::Get(), [](const Popups& fetched) {
    sinceLogin.greeting = fetched;
    WhenNobodyWaits(&GreetInLobby);
  });
  // Set before the request, since GreetInLobby reads it as soon as there is an answer.
  sinceLogin.isChainDue = true;
  auto ask = [greet](Action<> onFailed) {
    Fetch(Data().regularSale, greet, [=] {
      // A failure greets with an empty list, and onFailed then reports it to AskUntilAnswered. If
      // a later attempt succeeds, its sales are still shown, but the chain doesn't run again.
      greet({});  // the chain waits for nothing
      onFailed();
    });
  };
  AskUntilAnswered({PresentLogin::Get(), ask});
}

// Who has gone to a machine before the answer came is greeted when he is back.
void DynamicPopupTriggers::GreetInLobby() {
  if (!ShownScene::IsLobby() || VoraSceneManager::Instance->IsLoadingScreenActive()) return;
  // These returns leave the greeting where it is, so a later call can still bring it.
  if (!sinceLogin.greeting) return;
  if (IsPrizeAhead()) return void(OnceGiftsAreOver(&GreetInLobby));
  // The greeting is emptied before its pop-ups open, so a call from within them finds nothing to
  // show twice.
  HandlePopups(*std::exchange(sinceLogin.greeting, std::nullopt));
  // Sales from a later answer stop here, as the steps and rewards below belong to the first
  // greeting.
  if (!std::exchange(sinceLogin.isChainDue, false)) return;
  sinceLogin.hasGreeted = true;
  dynamicPopupEnd();
  TellGiftsAskedFor();
  HandlePopups(Data().rewardsPopups);
  if (!Data().rewardsPopups.empty()) PopupManager::showPopups();
}

void DynamicPopupTriggers::checkForFacebookConnectPopup() {
  AfterGifts([] {
    // Tested when its turn comes and not when it is queued, as the player may have connected by
    // then. The result tells AfterGifts whether a pop-up was asked for.
    bool isDue = IsConnectingDue();
    if (isDue) AskToConnect();
    return isDue;
  });
}

void DynamicPopupTriggers::HandlePopups(Popups popups) {
  for (auto& envelope : popups)
    if (envelope) Guard("opening a pop-up of the server", [&] { ServerPopups::Open(*envelope); });
}

// Who is called away before it comes up, or whose line loses its picture, finds it at the next login.
void DynamicPopupTriggers::OnShown(PopupBase& popup) {
  if (!sinceLogin.unseenMarks.empty()) Start(&popup, MarkOnceReadable(&popup, popup.PopupData->prefabObject));
}

void DynamicPopupTriggers::OpenGeneralPopup(const Shared<objectLogic::GeneralPopupObject>& popup) {
  if (TakeTurn(*popup)) Show(popup, General, ADD_AND_SHOW);
}

void DynamicPopupTriggers::OpenSale(const SalePtr& sale, bool isForClubLeft) {
  // Leaves a validator under the sale's key when it succeeds. The result doesn't decide whether
  // the sale is shown.
  DynamicPopupManager::ValidatePopup(sale);
  if (!TakeTurn(*sale)) return;
  // Noted only when the sale really takes its turn.
  if (isForClubLeft) DynamicPopupManager::GlobalClubLeft = sale;
  Show(sale, General, ADD_AND_SHOW);
}

// ---- The lobby's chain

void DynamicPopupTriggers::dynamicPopupEnd() {
  for (auto& step : EnumNamesOf<LobbyStep>()) TakeStep(LobbyStep(step.value));
}

// Who connects an account in the middle of a game isn't always greeted anew, and plays on.
void DynamicPopupTriggers::BringWhatIsHeld() {
  using enum LobbyStep;
  if (ShownScene::IsSlot() && !sinceLogin.isChainDue) sinceLogin.hasGreeted = true;
  if (!sinceLogin.hasGreeted || !ShownScene::IsLobby()) return;
  auto waits = [](auto* name) { return PopupManager::CheckForPopupCountByName(name) > 0; };
  // Both wheels are skipped if either is queued, since checkForWof makes the two requests from the
  // same record of the player.
  if (!waits("WHEEL_OF_RICHES") && !waits("WHEEL_OF_PAYMENTS"))
    for (auto wheel : {WheelOfFortune, WheelOfPayments}) TakeStep(wheel);
  if (!waits("COINS_MULTIPLE_POPUP")) neighbours::queueWelcomeBack();
  for (auto step : {PunchCard, MystBox, PendingEnvelopes, DailyFortuneWheel}) TakeStep(step);
  OpenNextAfterGifts();
}

// In a machine the way home brings it, and before the greeting the lobby's chain does.
void DynamicPopupTriggers::BringBought(PURCHASE_STATE kind) {
  using enum PURCHASE_STATE;
  // Before the greeting nothing is brought here, or the same step would run again with the chain.
  if (!sinceLogin.hasGreeted || !ShownScene::IsLobby()) return;
  if (kind == STARS_WHEEL || kind == RICHES_WHEEL) TakeStep(LobbyStep::WheelOfFortune);
  if (kind == DAILY_FORTUNE_WHEEL) TakeStep(LobbyStep::DailyFortuneWheel);
  if (kind == MYST_BOX) TakeStep(LobbyStep::MystBox);
}

void DynamicPopupTriggers::checkForWof(bool showPopup) {
  constexpr int Stars = 1, Riches = 2;
  auto wheel = GameState::user->wheelOfFortune;
  // Without a wheel, or with one of another type, there is nothing to queue.
  if (!wheel || (wheel->wheelType != Stars && wheel->wheelType != Riches)) return;
  auto request = wheel->wheelType == Riches
                     ? Request("WHEEL_OF_RICHES", "prefab/WheelOfFortune/Prefabs/WheelOfRiches", wheel)
                     : Request("WHEEL_OF_PAYMENTS", "prefab/WheelOfFortune/Prefabs/TheStarsWheel", wheel);
  request->WithPriority(SlotsPopupPriority::BigWin);
  if (showPopup)
    PopupManager::showPopups(request);
  else
    PopupManager::addGlobalPopup(request);
}

void DynamicPopupTriggers::checkForPunchesCard() {
  auto card = GameState::user->punches;
  constexpr const char* Name = "PURCHASE_POPUP";
  // Comes when the counter has reached its goal. The name is also that of the card shown after a
  // purchase, so one already waiting isn't doubled.
  if (card && card->counter >= SalePopupPunchesCard::GoalOf(*card) && PopupManager::CheckForPopupCountByName(Name) == 0)
    PopupManager::addNext(Request(Name, "prefab/popups/PurchaseCardPopup", card));
}

void DynamicPopupTriggers::CheckForPendingEnvelope() {
  ServerPopups::RunLobbyStep(LobbyStep::PendingEnvelopes);
}

void DynamicPopupTriggers::ForgetChampionOfTheDay() {
  // Needs the login's data to be there. Empty envelopes stay in the list.
  std::erase_if(GameManager::DynamicPopup->regularSale,
                [](auto& envelope) { return envelope && envelope->PopupType == PopupKind::CotdPrizePopup; });
}

// ---- Later in the lobby

void DynamicPopupTriggers::ShowBackToLobbySale() {
  if (!GameManager::DynamicPopup) return;
  // The counter rises even when the quest or a reconnection keeps the sale back, so such a return
  // still uses up a turn. Without a setting, every third one counts.
  bool isItsTurn = IsItsTurn(++sinceLogin.changeOfShowBackToLobbySaleCounter, Or(Data().changeOfShowBackToLobby, 3));
  bool isFromQuest = neighbours::isReturnedFromQuestSlot();
  if (!isItsTurn || isFromQuest || GameManager::isReConnected) return;
  FetchForHere(Data().backToLobby, [](const Popups& fetched) {
    // The lounge is looked up when the answer is shown, not when it was asked for.
    ShowAny(fetched, General, PlayState::isInHighRollersLounge ? OPEN_IMMEDIATELY : SHOW_POPUPS);
  });
}

void DynamicPopupTriggers::ShowHourlyBonusPopup() {
  FetchForHere(Data().hourlyBonus, &ShowEachSaleNext);
}

bool DynamicPopupTriggers::showSalepPopup(SHOW_POPUP_STATE showState) {
  if (!Data().salePopup) return false;
  auto summary = Data().salePopup->As<SalePopup>();
  // False above means that there is no hot sale. True here means that nothing more is to be done.
  // The flag is set last, after the checks, because without a request no answer would clear it.
  if (!summary || !summary->monitor || std::exchange(sinceLogin.isFetchingHotSale, true)) return true;
  std::optional<PlayerWaits> wait;  // none when it comes by itself, as its countdown ends
  if (!NobodyWaits::Holds()) wait.emplace();
  auto show = [showState, wait](SaleService::Answer answer, SaleService::Failure error) {
    // Cleared before any return, or the hot sale could not be asked for again in this login.
    sinceLogin.isFetchingHotSale = false;
    if (error)
      log::Error("{0} - There is an error while asking for hotSale error: {1}", "DynamicPopup", error->ToString());
    if (wait && wait->IsOver()) return;
    auto sale = answer ? answer->GetResponse<SalePopup>(0) : nullptr;
    // If the sale can't be sold, the store opens instead, but only for a player who asked and
    // still waits.
    if (CanSell(sale)) return Show(sale, Slots, showState);
    if (wait) neighbours::openCoinStore();
  };
  SaleService::Instance().GetMultiPopup(objectLogic::GetMultiPopupRequest({summary->PopupKey()}, summary->Location()),
                                        show);
  return true;
}

Shared<objectLogic::CoinsMultiPopupTimer> DynamicPopupTriggers::TimerOfHotSale() {
  auto sale = Data().salePopup ? Data().salePopup->As<SalePopup>() : nullptr;
  if (!sale) return nullptr;
  // A timer in the design goes before the sale's own. Its two values are copied into a new record
  // of the type that the caller expects.
  if (!sale->popupDesign || !sale->popupDesign->onTimeSale) return sale->onTimeSale;
  auto timer = Shared<objectLogic::CoinsMultiPopupTimer>::New();
  timer->endDate = sale->popupDesign->onTimeSale->endDate;
  timer->TTL = sale->popupDesign->onTimeSale->TTL;
  return timer;
}

// ---- In a machine

void DynamicPopupTriggers::showExcitmentSale(EXCITMENT_POPUP_STATE state) {
  if (PlayState::isInSurvivorSlot) return;  // every second counts there
  try {
    if (state != EXCITMENT_POPUP_STATE::BIG_WIN) return DrawExcitementSale(state);
    // After a big win the first that applies is taken: the rating, then an advert, then a sale.
    // The first two leave the sale's counter untouched.
    if (RateUsPopup::CheckForShowRateUs()) return New<ShowRateUsPopupCommand>()->Execute();
    auto& adverts = VoraAdsService::Instance();
    if (adverts.CanWatchAd(AdSource::BigWin, true)) return adverts.ShowAd(AdSource::BigWin);
    DrawExcitementSale(state);
  } catch (const std::exception& error) {
    log::Error(std::string("Error showing Excitement popup ex: ") + error.what());
  }
}

void DynamicPopupTriggers::DrawExcitementSale(EXCITMENT_POPUP_STATE state) {
  // The setting is used as it stands, so 0 turns these sales off here, unlike those with a usual
  // value.
  bool isItsTurn = IsItsTurn(++sinceLogin.changeOfShowExcitmentSaleCounter, Data().changeOfShowExcitmentSale);
  if (!isItsTurn || Data().excitmentPopups.empty()) return;
  auto drawn = Random::Pick(Data().excitmentPopups);
  // Only the drawn envelope is fetched, not the whole list.
  FetchForHere({drawn}, [drawn, state](const Popups& fetched) {
    if (fetched.empty())
      return log::Error("DynamicPopup: Received empty popup list in response to popup: " +
                        (drawn ? drawn->object.Write() : "PopupObject is null"));
    Show(fetched.front()->typed, Slots, state == EXCITMENT_POPUP_STATE::ENTER_GAME ? SHOW_POPUPS : ADD_POPUP);
  });
}

void DynamicPopupTriggers::ShowAlmostOutOfCoins() {
  // Here the setting is a limit per login and the old count is compared. With 1 the first call
  // passes as 0 and the second stops at 1.
  if (sinceLogin.changeOfShowAlmostOutOfCoinsCounter++ >= Or(Data().maxShowAlmostOfOutCoins, 1)) return;
  FetchForHere(Data().almostOutOfCoins, [](const Popups& fetched) { ShowAny(fetched, Slots, SHOW_POPUPS); });
}

// Whoever can't go on playing is shown a way on, whatever the server answers.
void DynamicPopupTriggers::ShowOutOfCoinsPopup() {
  if (std::exchange(sinceLogin.isFetchingOutOfCoins, true)) return;
  // The wait begins with the player's call and is kept by the callback until the answer.
  Action<const Popups&> show = [wait = PlayerWaits()](const Popups& fetched) {
    sinceLogin.isFetchingOutOfCoins = false;
    if (!wait.IsOver() && !ShowEachSaleNext(fetched)) neighbours::openCoinStore();
  };
  // A failure takes the same path with an empty list, which clears the flag and opens the store.
  Fetch(Data().slotsSalePopups, show, [show] { show({}); });
}

// ---- Features

void DynamicPopupTriggers::ShowEnvelopeExcitementSale() {
  // The turn is counted before rivals are looked for, so one that is up uses up this turn.
  if (!IsItsTurn(++sinceLogin.changeOfShowEnvelopeExcitmentSaleCounter,
                 Or(Data().changeOfShowEnvelopeExcitmentSale, 3)))
    return;
  auto hasRival = [] {
    return PopupManager::CheckForPopupCountByName("EXCITEMENT_ENVELOPE_POPUP") > 0 ||
           PopupManager::CheckForPopupCountByName(DynamicPopupManager::PopupName) > 0;
  };
  if (hasRival()) return;  // on a slow line it may have been closed when the answer comes
  FetchForHere(Data().envelopeExcitementPopup, [hasRival](const Popups& fetched) {
    if (!hasRival()) ShowAny(fetched, General, ADD_AND_SHOW);
  });
}

bool DynamicPopupTriggers::HasInfiSale() {
  auto& sales = Data().loungeSales;
  // Only the first sale of the list counts, and it must pass CanSell at this moment.
  return !sales.empty() && sales.front() && CanSell(sales.front()->As<SalePopup>());
}

void DynamicPopupTriggers::RefreshInfiSale() {
  // Holds while the request is started, so that it isn't taken for something the player waits for.
  NobodyWaits quietly;
  Fetch(Data().loungeSales, {PresentLogin::Get(), [](const Popups& fetched) {
                               auto& sales = GameManager::DynamicPopup->loungeSales;  // none: it was bought meanwhile
                               if (!fetched.empty() && !sales.empty()) sales = fetched;
                             }});
}

PopupPtr DynamicPopupTriggers::ShowInfiSale() {
  // The sale is tested again at the moment of opening, and null goes back to the caller when it no
  // longer holds.
  auto request = HasInfiSale()
                     ? DynamicPopupManager::CreateDynamicPopupObject(Data().loungeSales.front()->typed, General)
                     : nullptr;
  if (request) PopupManager::showChildPopup(request);
  return request;
}
