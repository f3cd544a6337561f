/*
 * Runs the player's wheels in one popup. initPopup takes the wheel from the service, SetUpWheel
 * draws it, and OnSpinClick either buys a spin or asks the server for the result. The answer names
 * the wedges, the rings turn to them, and ShowPrizes releases the held prizes before GoToNextWheel
 * starts again with SetUpWheel. _collectedWheelData, the last answer, decides whether the next
 * spin must be paid for. The service's isWheelOwed and isWheelLeft carry an unfinished wheel
 * beyond the life of the popup.
 */
#include "features/wheels/SpinOfFortuneWheelViewController.h"

#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/widgets/StayPressed.h"
#include "features/wheels/DailyWheelViews.h"
#include "features/wheels/SpinOfFortuneService.h"
#include "features/wheels/WheelSummary.h"
#include "kit/AskOnceMore.h"
#include "kit/ShowUntilSeen.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/Buy.h"
#include "selling/purchase/FeatureStoreCommands.h"
#include "shell/startup/GameManager.h"
#include "ui/AutoSpin.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(SpinOfFortuneSummaryPopupViewController);
REGISTER_COMPONENT(SpinOfFortuneWheelViewController);

namespace {

constexpr int PremiumWheel = 2;

SpinOfFortuneService& Service() {
  return SpinOfFortuneService::Instance();
}

// What lies on that wedge by the wheel's own account.
AvailablePrizesUtils::Prize OnWedge(const objectLogic::InternalWheelData& ring,
                                    const AvailablePrizesUtils::Prize& won) {
  // Compares wedge indexes and skips entries without wheel data. If no wedge has the index, the
  // won prize itself is shown.
  for (auto& prize : ring.availablePrizesData)
    if (prize && prize->wheelData && prize->wheelData->index == won->wheelData->index) return prize;
  return won;
}

// Keeps the order of the messages, because InitSummaryPopup pairs prize and ring by position.
AvailablePrizesUtils::Prizes Won(const objectLogic::AllWheelsOfFortuneResponse& spin) {
  AvailablePrizesUtils::Prizes won;
  for (auto& message : spin.prizesData)
    won.push_back(AvailablePrizesUtils::ConvertMessageToAvailablePrizesData(message));
  return won;
}

}  // namespace

void SpinOfFortuneSummaryPopupViewController::InitSummaryPopup(const AvailablePrizesUtils::Prizes& won,
                                                               const std::vector<objectLogic::InternalWheelData>& rings,
                                                               bool isPremium, Action<> onEnd) {
  auto board = Get<WheelSummary>();
  board->Open(isPremium, {this, [this, onEnd] {
                            onEnd();
                            GetObject().Destroy();
                          }});
  std::int64_t total = 0;
  // Stops at the shortest list: 3 prizes, 2 rings and 3 reels fill 2 reels here.
  for (size_t reel = 0; reel < std::min({won.size(), rings.size(), board->ReelCount()}); ++reel) {
    auto prize = OnWedge(rings[reel], won[reel]);
    auto look = AvailablePrizesUtils::ConvertAvailablePrizeData(prize);
    bool isJackpot = won[reel]->wheelData->isJackpot;
    isJackpot ? board->PutJackpot(reel) : board->PutItem(reel, look);
    // Coins go into the total even from a jackpot wedge, and other prizes stand beside the reel
    // unless they are a jackpot. Wedges of 500 coins, a jackpot of 2000 coins and a wheel give a
    // total of 2500, with the wheel shown beside its reel.
    if (prize->giftType == AvailablePrizes::COINS || prize->giftType == AvailablePrizes::COINSMULTI)
      total += prize->voraCoins;
    else if (!isJackpot)
      board->ShowBeside(reel, look);
  }
  // Gives FillReels random wedges of the same ring to show. A reel without a ring, or with an
  // empty one, is left alone, as there is nothing to pick from.
  board->FillReels([&](size_t reel) {
    if (reel < rings.size() && !rings[reel].availablePrizesData.empty())
      board->PutItem(reel,
                     AvailablePrizesUtils::ConvertAvailablePrizeData(Random::Pick(rings[reel].availablePrizesData)));
  });
  board->CountUp(total);
}

// ---- Setting a wheel up

void SpinOfFortuneWheelViewController::initPopup(const AnyData&) {
  if (Service().AllWheel) _currentWheel = Service().AllWheel->nextWheelOfFortune;
  // Both flags are cleared before the check below, so an answer without a wheel does not bring the
  // popup back at the next visit to the lobby.
  Service().isWheelOwed = false;
  Service().isWheelLeft = false;
  if (!_currentWheel || !_currentWheel->wheelOfFortune) return DestroyPopup();
  Service().RegisterPrizeMessageServiceEvents();
  SpinButton->OnPress.Add(this, &Self::OnSpinClick);
  CloseButton->OnPress.Add(this, &Self::OnCloseClick);
  Service().OnWheelWaits.Add(this, &Self::MakeWayForWheel);
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, &Self::ComeAfterLogin});
  popupAnimator->SetTrigger(START);
  SetUpWheel();
}

void SpinOfFortuneWheelViewController::SetUpWheel() {
  // Comes first because it sets _spinsAvailable, which the next line tests. With no spins left,
  // the popup stays only if the next spin is for sale and may be offered.
  ShowSpins(Service().AllWheel->totalSpinsAvailable);
  if (_spinsAvailable < 1 && !(MustBeBought() && MayOfferPremium())) return UnloadAndDestroy();
  SetAllButtons(false);
  // Must come before the rings are filled: WedgeOf reads _isDirectPremiumWedgeTextUpdate, which is
  // set here.
  ShowKindOfWheel();
  ShowJackpot();
  // A prize made up only to look up the sprite for this kind of wheel.
  auto icon = Prize::New();
  icon->giftType = AvailablePrizes::WHEEL;
  icon->clientWheelId = _currentWheel->wheelOfFortune->clientWheelId;
  wheelTypeIcon->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(icon));
  InitRings();
  for (size_t ring = 0; ring < _currentWheel->wheelsPrizes.size(); ++ring)
    if (!FillRing(ring, _currentWheel->wheelsPrizes[ring].availablePrizesData)) return;
  if (_isDirectPremiumWedgeTextUpdate) UpgradeRings();
}

void SpinOfFortuneWheelViewController::ShowKindOfWheel() {
  _isPremium = _currentWheel->wheelOfFortune->clientWheelId == PremiumWheel;
  // The exchange stands first so that the kind is remembered whatever the second test gives. A
  // premium wheel after a regular spin is announced. One that opens the popup has no collected
  // answer yet, and one after another premium wheel follows no regular one, so both take the
  // direct way.
  bool followsRegular = !std::exchange(_wasPreviousPremium, _isPremium) && _collectedWheelData;
  _isDirectPremiumWedgeTextUpdate = _isPremium && !followsRegular;
  if (_isPremium && followsRegular) return AnnouncePremium({this, &Self::ShowPrice}, {this, &Self::InviteToSpin});
  SpinAnimator->SetTrigger(_isPremium ? NEXT_PREMIUM_TRIGGER : "Regular");
  ShowPrice();
  InviteToSpin();
}

WedgeData SpinOfFortuneWheelViewController::WedgeOf(const Prize& prize, const Ref<Object>& jackpotTemplate) {
  WedgeData wedge{.shouldRenewWedgeJackpot = _shouldRenewWedgeJackpots,
                  .isDirectPremiumWedgeTextUpdate = _isDirectPremiumWedgeTextUpdate};
  // A jackpot wedge gets neither text nor sprite, and a fresh copy of the template only when the
  // wheel has changed.
  if (!prize->wheelData->isJackpot)
    std::tie(wedge.PrizeText, wedge.Sprite) = AvailablePrizesUtils::ConvertAvailablePrizeData(prize);
  else if (_shouldRenewWedgeJackpots)
    wedge.jackpotObj = Object::Copy(jackpotTemplate, GetObject());
  return wedge;
}

void SpinOfFortuneWheelViewController::ShowSpins(int count) {
  _spinsAvailable = count;
  amountOfSpins->Set(Format(SPINS_COUNT_TEXT_FORMAT, count));
}

void SpinOfFortuneWheelViewController::ShowJackpot() {
  auto amount = _currentWheel->wheelOfFortune->jackpotAmount;
  // The exchange hands over the old amount and stores the new one in a single step: first 0 and
  // 1000, then 1000 and 1500.
  Utils::TweenTextEffect(JackpotText, amount, 2, std::exchange(_previousJackpotAmount, amount));
}

void SpinOfFortuneWheelViewController::ShowPrice() {
  // Stays empty both for a free spin and for an item the store does not know, and either way no
  // price is shown.
  Shared<objectLogic::IAP> product;
  if (MustBeBought()) {
    int id = _collectedWheelData->nextWheelPaymentData->storeItemId;
    product = GameManager::iAPManager->GetProductIAP(id);
    if (!product) log::Error("{0} - Could not find store item with id = {1}", ClassNameOf(*this), id);
  }
  SpinButtonText->Set(product ? PriceOf(product) : "");
  SpinButtonAnimator->SetTrigger(product ? PREMIUM_TRIGGER : PREMIUM_NO_PRICE_TRIGGER);
}

void SpinOfFortuneWheelViewController::InviteToSpin() {
  // The buttons come on first, because MakeWayForWheel does nothing while the close button cannot
  // be pressed.
  SetAllButtons(true);
  PointAtSpinButton(true);
  autoClickJob.Kill();
  // A spin that costs money is not started by a timer. The popup gives way to an owed wheel or may
  // close by itself instead.
  if (MustBeBought()) return Service().isWheelOwed ? MakeWayForWheel() : CheckForAutoClose();
  // A free spin starts by itself: LeaveByItself may supply the job, and otherwise AUTO_CLICK_DELAY
  // applies.
  autoClickJob = LeaveByItself(*this, {this, &Self::OnSpinClick});
  if (!autoClickJob) autoClickJob = After(AUTO_CLICK_DELAY, this, {this, &Self::OnSpinClick});
}

void SpinOfFortuneWheelViewController::ClosePopup() {
  if (MustBeBought()) UnloadAndDestroy();
}

bool SpinOfFortuneWheelViewController::MustBeBought() const {
  // False until the first answer, then true if that answer carries payment data. A successful
  // payment makes it false again for one spin, until GoToNextWheel resets the purchase.
  return _collectedWheelData && _collectedWheelData->nextWheelPaymentData && !_wasPremiumWheelPurchased;
}

// No price stands where a spin is free. Who is about to pay or to leave finds that wheel on the way home.
void SpinOfFortuneWheelViewController::MakeWayForWheel() {
  // During a spin or a purchase the close button is off, so nothing happens here. isWheelOwed
  // stays set, and InviteToSpin or a failed payment looks at it again.
  if (!MustBeBought() || !CloseButton->IsInteractable()) return;
  // Must be set before the popup goes, since OnRemoved reads it to open the other wheel.
  _makesWay = true;
  UnloadAndDestroy();
}

// ---- A spin

void SpinOfFortuneWheelViewController::OnSpinClick() {
  // Tells a tap from a start by autoClickJob; OnRefused treats the two differently.
  _isTappedFor = IsCalledByPress();
  SetAllButtons(false);
  autoClickJob.Kill();
  SpinButtonAnimator->SetTrigger(_isPremium ? PremiumPress : RegularPress);
  PointAtSpinButton(false);
  PlayWheelSound(SpinButtonSound);
  // Paying does not turn the wheel. OnPayment turns the buttons on again, and the next press finds
  // MustBeBought false and collects.
  if (MustBeBought())
    New<Vora::FeatureStore::PurchaseStoreItemCommand>()
        ->With(_collectedWheelData->nextWheelPaymentData)
        .WithStoreType(StoreType::buyStorePrize)
        .With(Action<PaymentStatus>(this, &Self::OnPayment))
        .SoldOnce()
        .Execute();
  else
    Collect();
}

void SpinOfFortuneWheelViewController::Collect() {
  // Kept in a member until the answer comes, so that ComeAfterLogin can repeat the same question
  // if a login cuts in.
  _question = std::make_shared<objectLogic::WheelRequestExtraData>();
  _question->wheelOfFortuneId = _currentWheel->wheelOfFortune->wheelOfFortuneId;
  Service().CollectSpinPrize(_question, {this, &Self::OnSpinPrizeCollected}, {this, &Self::OnRefused});
}

// A wheel that turned by itself must not hold up auto-spin: it comes again on the way home.
void SpinOfFortuneWheelViewController::OnRefused() {
  Service().isWheelOwed = !_isTappedFor;
  if (!_isTappedFor) return UnloadAndDestroy();
  SetAllButtons(true);
  UIlogic::TellOfRefusal();
}

void SpinOfFortuneWheelViewController::OnPayment(PaymentStatus status) {
  _wasPremiumWheelPurchased = status == PaymentStatus::succeded;
  log::logMsg(LogLevel::Log, _wasPremiumWheelPurchased ? "SpinOfFortuneWheel: Payment SUCCEEDED!"
                                                       : "SpinOfFortuneWheel: Payment FAILED!");
  SetAllButtons(true);
  if (!_wasPremiumWheelPurchased) return Service().isWheelOwed ? MakeWayForWheel() : void();  // one came meanwhile
  // From here the spin is paid for, so the wheel stays owed until its result arrives.
  Service().isWheelOwed = true;
  ShowPrice();
  // The bought spin is added by hand: with 0 spins on the wheel the sign shows 1, and OnRemoved
  // then counts a wheel as left.
  ShowSpins(_currentWheel->wheelOfFortune->spinsAvailable + 1);
}

void SpinOfFortuneWheelViewController::OnSpinPrizeCollected(Answer answer) {
  Service().isWheelOwed = false;
  _collectedWheelData = answer;
  _question = nullptr;
  std::vector<int> wedges;
  for (auto& message : answer->prizesData)
    if (message && message->wheelData) wedges.push_back(message->wheelData->index);
  // Each prize needs a wedge. With 3 messages and only 2 indexes, the rings could no longer be
  // matched to their prizes, so the popup closes.
  if (wedges.empty() || wedges.size() != answer->prizesData.size()) {
    LogError("OnSpinPrizeCollected - The answer names no wedge");
    return DestroyPopup();
  }
  // Until GoToNextWheel clears this, a new login shows the prizes from the stored answer.
  _isUntold = true;
  SpinToWedges(wedges, _isPremium, [this] { Start(this, ShowPrizes()); });
  ShowSpins(answer->totalSpinsAvailable);
}

Routine SpinOfFortuneWheelViewController::ShowPrizes() {
  co_await Seconds(ShowPrizeSeconds);
  // The prizes are released before the wait, so that popups they open are counted and the next
  // wheel does not start over them.
  Service().ClaimAnyRemainingRewards();
  co_await Until([] {
    return PopupManager::GetCanvasChildCountByCanvasType(PopupType::PopupCanvas) +
               PopupManager::GetCanvasChildCountByCanvasType(PopupType::Prizes) ==
           0;
  });
  // A regular wheel moves on without a summary; a premium one continues when its summary has
  // ended.
  if (!_isPremium) co_return GoToNextWheel();
  Object::Copy(WheelSummaryPopup, parentObj)
      ->InitSummaryPopup(Won(*_collectedWheelData), _currentWheel->wheelsPrizes, _isPremium,
                         {this, &Self::GoToNextWheel});
}

void SpinOfFortuneWheelViewController::GoToNextWheel() {
  _isUntold = false;
  ClearJackpot();
  // Read before _currentWheel changes, to find out below whether another wheel has come.
  auto previousId = _currentWheel->wheelOfFortune->wheelOfFortuneId;
  // Without a next wheel the old one stays on display with no spins, so that a further spin can be
  // offered on it.
  if (auto next = _collectedWheelData->nextWheelOfFortune; next && next->wheelOfFortune)
    _currentWheel = next;
  else
    _currentWheel->wheelOfFortune->spinsAvailable = 0;
  _shouldRenewWedgeJackpots = _currentWheel->wheelOfFortune->wheelOfFortuneId != previousId;
  // A payment covers one spin, so the next offer has to be bought anew.
  _wasPremiumWheelPurchased = false;
  SetUpWheel();
}

// ---- Leaving

void SpinOfFortuneWheelViewController::ComeAfterLogin() {
  using SummaryPopup = DailyFortuneWheelSummaryPopup;
  // Copies the kind of wheel, since the summary is opened after the login and must not depend on
  // this popup.
  auto tell = [isPremium = _isPremium](const Answer& answer) {
    objectLogic::DailyFortuneWheelSummaryData spin;
    spin.prizesData = Won(*answer);
    for (auto& prize : spin.prizesData) spin.totalWin += prize->voraCoins;
    spin.isPremiumSpin = isPremium;
    SummaryPopup::OpenAfterLogin(spin);
  };
  // The result is already known here, so it is shown without asking the server again.
  if (_isUntold) return ShowAfterLogin(SummaryPopup::Name, [tell, answer = _collectedWheelData] { tell(answer); });
  if (!_question) return;
  // Compares the spins left after the login with the count before it: 3 before and 2 after means
  // the spin was taken, 3 and 3 means it was not.
  auto wasSpun = [before = _spinsAvailable] {
    int left = 0;
    for (auto& wheel : GameState::user->wheelsOfFortune) left += wheel->spinsAvailable;
    return left < before;
  };
  ShowAfterLogin(SummaryPopup::Name,
                 AskOnceMore<objectLogic::AllWheelsOfFortuneResponse>(
                     SpinOfFortuneServerEndPoints::COLLECT_WHEEL_OF_FORTUNE, _question, tell, wasSpun));
}

void SpinOfFortuneWheelViewController::OnCloseClick() {
  // The timer stops first, or the wheel could start to turn while the player is asked about
  // leaving.
  autoClickJob.Kill();
  PointAtSpinButton(false);
  AfterPress(CloseButton, [this] { _isPremium ? AskBeforeLeaving() : UnloadAndDestroy(); });
}

void SpinOfFortuneWheelViewController::OnRemoved() {
  Service().RemovePrizeMessageServiceEvents();
  // When the whole world is shutting down, no prizes are passed on and no further wheel is opened.
  if (!World::IsRunning()) return;
  Service().isWheelLeft = _spinsAvailable > 0 || Service().isWheelOwed;  // one may have come while this one turned
  // Pays out what is still held, for instance when the popup closes before ShowPrizes has run.
  Service().ClaimAnyRemainingRewards();
  if (_makesWay) Service().OpenWheel(SHOW_POPUP_STATE::ADD_AND_SHOW);
}
