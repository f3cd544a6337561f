// What the server's answer to a receipt changes.
#include "core/ConstPlayerPrefs.h"
#include "core/StartState.h"
#include "core/configurationManager.h"
#include "core/log.h"
#include "engine/basics/Words.h"
#include "engine/platform/Preferences.h"
#include "player/analytics/AttributionHelper.h"
#include "player/analytics/ClientEventManager.h"
#include "player/balance/UntoldPrizes.h"
#include "player/balance/UpdateVipPointsCommand.h"
#include "player/balance/header.h"
#include "player/settings/SaveProgressionPostPurchasePopup.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/slots/FortuneWheelRecords.h"
#include "selling/purchase/IAPManager.h"
#include "selling/purchase/Neighbours.h"
#include "selling/purchase/PurchasePopup.h"
#include "services/BigNumberService.h"
#include "shell/startup/GameManager.h"

using namespace objectLogic;

namespace {

// The kinds of purchases, as answers name them in any letter case.
constexpr std::string_view BUY_COINS = "BUYCOINS", BUY_ENVELOPES = "BUYENVELOPES", BUY_STOREPRIZE = "BUYSTOREPRIZE",
                           ENDLESS_SALE = "ENDLESSSALE", STORE_SCRATCH_BONUS = "STORESCRATCHBONUS",
                           BUY_DAILY_FORTUNE_WHEEL_PREUMIUM = "BUYMEGAWHEEL", BUY_VORAPASS = "VORAPASS",
                           BUY_SWAPCHALLENGES = "SWAPCHALLENGES", BUY_SCRATCH_CARD = "BUYSCRATCHCARD",
                           BUY_SCRATCH_CARD_CROSS_SALE = "SCRATCHCARDCROSSSALE",
                           BUY_NEW_SCRATCH_CARD = "SCRATCHCARDREDESIGN", BUY_WHEELOFFORTUNE = "BUYWHEELOFFORTUNE",
                           BUY_MYSTBOX = "BUYMYSTBOX", BUY_PIGGY = "BUYPIGGY";

// One mask for all three services, so that the events sent from here reach the same ones.
constexpr int AllServices = AnalyticType::Attribution | AnalyticType::AnalyticsService | AnalyticType::PushEvents;

// The user's figure is set before the change is announced, so a listener that reads it finds the
// new balance.
void WriteWallet(const BuyIAPCompleteResponse& answer) {
  GameState::user->winnings->voraCoinsQuintillion = answer.voraCoinsQuintillion;
  IAPManager::voraCoinsChange(answer.voracoins, answer.voraCoinsStr);
}

// The receipt is settled, so after a crash nobody would ask for them again. The next purchase comes once the summary of
// the last one has gone.
void WaitUntilNamed(std::int64_t coins) {
  constexpr double SecondsToCountUp = 5;
  // One timer for all purchases. If a second one comes three seconds after the first, the first
  // timer would clear the new coins two seconds later, so it is killed before they are noted.
  static Job countingUp;
  countingUp.Kill();
  UntoldPrizes::WaitForPage(UntoldPrizes::Page::PurchaseSummary, coins);
  countingUp =
      After(SecondsToCountUp, nullptr, [] { UntoldPrizes::WaitForPage(UntoldPrizes::Page::PurchaseSummary, 0); });
}

// Tells the analytics of a purchase that went through. The count of those made outside the lobby
// lies in the preferences, so it goes on after a restart.
void CountDeposit(const BuyIAPCompleteResponse& answer) {
  if (!ShownScene::IsLobby()) {
    int count = Preferences::GetInt(ConstPlayerPrefs::DEPOSITED_SLOTS) + 1;
    Preferences::SetInt(ConstPlayerPrefs::DEPOSITED_SLOTS, count);
    // Only these steps are told: the second and third purchase send an event, the fourth none, the
    // fifth one again.
    if (count == 2 || count == 3 || count == 5 || count == 10)
      ClientEventManager::SendEvent(ClientEvents::DEPOSITED_FROM_X + ShownScene::currentSceneName, AllServices);
  }
  // Set to 1 right after the event, so that the next purchase isn't told as the first, too.
  if (GameState::user->paymentsAmount == 0) {
    ClientEventManager::SendEvent(AnalyticEvent(ClientEvents::FTD).With("product", answer.productId), AllServices);
    GameState::user->paymentsAmount = 1;
  }
  constexpr const char* Name = ClientEvents::PURCHASE_OR_PURCHASE_ITEM;
  AnalyticEvent purchase(Name);
  purchase.With("product", answer.productId);
  if (answer.USDPrice) purchase.With("usdPrice", CentsOf(*answer.USDPrice));
  // The price and currency for attribution go along only if the event has a token there; the other
  // services get the event either way.
  if (auto token = AttributionHelper::GetEventByName(Name))
    purchase.With(AttributionEvent{*token, {{answer.price, answer.currency}}});
  ClientEventManager::SendEvent(purchase, AllServices);
}

// Each part may be missing from the answer, and then the user keeps the level or club as it is.
// The user's record is changed before the header or the hook is called, since they may read it.
void RaiseLevelAndClub(const BuyIAPCompleteResponse& answer) {
  if (answer.levelInfo) {
    GameState::user->UpdateLevelInfo(answer.levelInfo);
    if (header::instance) header::instance->ShowLevelUp(false);
  }
  if (answer.club) {
    GameState::user->updateClub(*answer.club);
    ClientEventManager::SendEvent(answer.club->type, AllServices);
    neighbours::upgradeClubAfterPurchase(answer.club);
  }
}

}  // namespace

// Carries an answer through to its end, whether it succeeded or not. On success the order counts:
// the attempt is closed, the coins are noted as untold, the feature and the pop-up are told, then
// come the listeners and the buyer who waits for this uniqID, and the level and club last.
void IAPManager::Complete(const Answer& answer, const std::string& uniqID) {
  // Comes before the question of success: a refusal that brings a balance still corrects the
  // wallet. An empty text means that the answer has none, and nothing is overwritten.
  if (!answer->voraCoinsStr.empty()) {
    BigNumberService::Instance().SetQuintillionQualification(true);
    WriteWallet(*answer);
  }
  if (!answer->HasSucceeded()) {
    EmitFailed(answer);
    RaiseCompletion(PaymentStatus::failed);
    OnPaymentResponds(PaymentStatus::failed, answer);
    return FailAttempt(PURCHASE_STATE::VALIDATE_ERROR);
  }

  // Taken out first: the pop-up may go on the way, which would end it as failed.
  _attempt.reset();
  GameManager::BlockPauseTimeOut = false;
  if (answer->buycoins > 0) WaitUntilNamed(answer->buycoins);
  Guard("counting a deposit", [&] { CountDeposit(*answer); });
  if (!answer->vouchersID.empty()) GameState::user->RemoveVoucher(answer->vouchersID);
  if (configurationManager::LoadEnvironment() != Environment::Production)
    log::logMsg(LogLevel::Log, "IAPManager: " + answer->convertToJSON());

  Guard("delivering a purchase", [&] { TellFeature(answer); });
  if (!PurchasePopup::OnScreen())  // else its summary does that
    New<UpdateVipPointsCommand>()
        ->WithFlyEffectCommand(New<PlayVipPointsFlyEffectCommand>())
        .WithDeltaVipPoints(VipPointsOf(*answer))
        .WithTotalVipPoints(answer->totalVIPPoints)
        .Execute();
  RaiseCompletion(PaymentStatus::succeded);
  // Taken out of the map before it is called, so it can't be called twice for one purchase. An id
  // that nobody waits for is passed over.
  if (auto buyer = _buyers.extract(uniqID)) buyer.mapped()(answer);
  RaiseLevelAndClub(*answer);
  OnPaymentResponds(PaymentStatus::succeded, answer);
  neighbours::checkForPlatinumClubUpgrade();
  New<CheckForSaveProgressionPostPurchasePopupCommand>()->Execute();
}

// The pop-up is told in any case, since nothing else would end its wait.
void IAPManager::TellFeature(const Answer& answer) {
  using enum PURCHASE_STATE;
  // The answer's kind is put into small letters once, then each name is compared in the same way:
  // "BuyCoins" matches BUYCOINS.
  auto is = [kind = SmallLetters(answer->type)](std::string_view name) {
    return kind == SmallLetters(std::string(name));
  };
  // The common way: the delivery is announced, the feature gets its event, and the pop-up gets its
  // state. If nobody listens, say for a late purchase with 500 coins, the pop-up gets SUCCESS and
  // the rewards to show instead of the feature's own state, and bringBought is called.
  auto tell = [&](PURCHASE_STATE state, const auto& event, const auto&... values) {
    // Asked before the event is raised, since a listener may take itself off while it is called.
    bool wasPaidLate = !event.HasListeners();
    OnDelivered(state, answer);
    event(values...);
    if (wasPaidLate && (answer->buycoins > 0 || !answer->availablePrizesData.empty()))
      updatePurchasePopupStatus(SUCCESS, CreateAvailablePrizesRewardsDictionary(*answer));
    else
      updatePurchasePopupStatus(state);
    if (!event.HasListeners()) neighbours::bringBought(state);
  };
  if (is(BUY_COINS) || is(BUY_ENVELOPES)) return HandleEnvelopesOrCoinsPaymentPurchase(answer);
  if (is(BUY_STOREPRIZE)) return HandleStorePrize(answer);
  // The colons are needed: inside this method the plain name is the state from PURCHASE_STATE, not
  // the text that answers use.
  if (is(::STORE_SCRATCH_BONUS)) {
    OnDelivered(PURCHASE_STATE::STORE_SCRATCH_BONUS, answer);
    return updatePurchasePopupStatus(PURCHASE_STATE::STORE_SCRATCH_BONUS);
  }
  if (is(BUY_DAILY_FORTUNE_WHEEL_PREUMIUM)) return tell(DAILY_FORTUNE_WHEEL, onBuydeilyFortuneWheelPreumiumComplete);
  if (is(BUY_VORAPASS)) return tell(VORA_PASS, onBuyVoraPassComplete);
  if (is(BUY_SWAPCHALLENGES)) return tell(SWAP_CHALLENGES, onBuySwapChallengesComplete);
  if (is(BUY_SCRATCH_CARD)) return tell(SCRATCH_CARD, onBuyScratchCardComplete, answer->scratchCard);
  if (is(BUY_SCRATCH_CARD_CROSS_SALE))
    return tell(SCRATCH_CARD_CROSS_SALE, onBuyScratchCardCrossSaleComplete, answer->scratchCardCrossSale);
  // Both kinds come under one name, and only the flag tells them apart. The upgrade has to be
  // asked for first, since the next line takes everything of that name.
  if (is(BUY_NEW_SCRATCH_CARD) && answer->isUpgradeScratchCard)
    return tell(NEW_SCRATCH_CARD_UPGRADE, onBuyNewScratchCardUpgradeComplete);
  if (is(BUY_NEW_SCRATCH_CARD)) return tell(NEW_SCRATCH_CARD, onBuyNewScratchCardComplete);
  if (is(BUY_WHEELOFFORTUNE)) {
    // Type 1 is the wheel with stars. Any other type, and an answer without a wheel, counts as the
    // riches wheel.
    bool hasStars = answer->wheelOfFortune && answer->wheelOfFortune->wheelType == 1;
    return tell(hasStars ? STARS_WHEEL : RICHES_WHEEL, OnWOFComplete, answer->wheelOfFortune);
  }
  if (is(BUY_MYSTBOX)) {
    if (!answer->mystBox) return updatePurchasePopupStatus(MYST_BOX);  // it was opened before its answer came
    OnDelivered(MYST_BOX, answer);
    // Unlike in tell, the event is handed over as the pop-up's exit action, so the box doesn't
    // open beneath it.
    updatePurchasePopupStatus(MYST_BOX, {}, {this, [this, answer] { onMystBoxComplete(answer->mystBox); }});
    if (!onMystBoxComplete.HasListeners()) neighbours::bringBought(MYST_BOX);
    return;
  }
  if (is(BUY_PIGGY)) {
    // Before tell, so that whoever hears of the piggy bank already finds its coins in the wallet.
    WriteWallet(*answer);
    return tell(PIGGY, OnBuyPiggyComplete);
  }
  // An unknown kind is logged and then treated like a stage of the endless sale, so that the
  // pop-up still gets a state.
  if (!is(::ENDLESS_SALE)) log::Warning("IAPManager: Unknown kind of purchase " + answer->type);
  tell(PURCHASE_STATE::ENDLESS_SALE, OnBuyEndlessStageComplete);
}

// The wallet is written first, so that OnDelivered and the summary meet the new balance.
// OnCoinsPaymentComplete is raised only when the summary is left, as its exit action.
void IAPManager::HandleEnvelopesOrCoinsPaymentPurchase(const Answer& answer) {
  WriteWallet(*answer);
  OnDelivered(PURCHASE_STATE::SUCCESS, answer);
  updatePurchasePopupStatus(PURCHASE_STATE::SUCCESS, CreateAvailablePrizesRewardsDictionary(*answer),
                            {this, [this] { OnCoinsPaymentComplete(); }}, answer->totalWinStr);
}

// One prize for teams is enough to send the whole purchase that way: of three prizes with one
// TEAMS_PREMIUM_PASS, none gets into the summary. The rewards are then left empty, since that
// state is for the feature to show. Empty entries in the list are skipped.
void IAPManager::HandleStorePrize(const Answer& answer) {
  bool isForTeams = std::ranges::any_of(answer->availablePrizesData, [](auto& prize) {
    return prize && (prize->giftType == AvailablePrizes::TEAMS_TICKET_UPGRADE ||
                     prize->giftType == AvailablePrizes::TEAMS_PREMIUM_PASS);
  });
  auto state = isForTeams ? PURCHASE_STATE::TEAMS_PURCHASED_UPGRADES : PURCHASE_STATE::STOREPRIZE;
  OnDelivered(state, answer);
  updatePurchasePopupStatus(state, isForTeams ? RewardSummary() : CreateAvailablePrizesRewardsDictionary(*answer));
}
