/*
 * Takes an advert from the server's placements to its paid reward. Placements arrive by request or
 * push and go to the model, and their units to AdsManager. Choose makes one advert current,
 * WatchAd listens to the manager and shows it, and its start is noted in _unrewarded. When the
 * network grants the reward, that film is found by its unit, kept in WatchedAdverts and asked for
 * from the server, which may refuse it as too early; then it waits its turn. _collecting holds the
 * ids being dealt with, and ResetService ends the current advert.
 */
#include "player/adverts/VoraAdsService.h"

#include "core/StartState.h"
#include "core/TimeLeft.h"
#include "core/log.h"
#include "kit/AskUntilAnswered.h"
#include "kit/BringTemplate.h"
#include "network/HttpCommand.h"
#include "network/Neighbours.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/adverts/AdCommands.h"
#include "player/adverts/AdReports.h"
#include "player/adverts/AdsManager.h"
#include "player/adverts/WatchAdSideButton.h"
#include "player/balance/PrizeMessageService.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/PlayState.h"
#include "records/ShownScene.h"
#include "screens/ConnectionPopups.h"
#include "services/DeviceInfo.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

using namespace VoraAdsData;
using Ad = VoraAdsModel::Ad;
using AdType = AdData::ClientData::Type;

class GetAdsHttpCommand : public HttpCommand<VoraAdsData::AdsClient, GetAdsHttpCommand> {
 protected:
  std::string EndPoint() const override { return httpAPICommand::GET_ADS_ITEMS; }
};

namespace {

// Films without a reward are remembered up to this number. A reward that comes for one already
// dropped is ignored.
constexpr size_t FilmsRemembered = 20;

VoraAdsModel& Model() {
  return VoraAdsModel::Instance();
}

void Log(const std::string& text, LogLevel level = LogLevel::Log) {
  log::logMsg(level, "VoraAdsService: " + text);
}

// Returns false so that a check can log its refusal and return in one statement.
bool Refuse(const std::string& source, const char* where) {
  Log("Can't watch ad for source '" + source + ", since ad is not available in " + where + "!");
  return false;
}

AdsManager::Units UnitsOf(const AdsClientInfo& info, AdType type) {
  AdsManager::Units units;
  for (const auto& ad : info.placements) {
    if (ad->clientData.type != type) continue;
    // With the switch on, the arrays are joined in order. Otherwise a unit shared by several
    // placements is listed once: "x", "y", "x" gives "x", "y".
    if (VoraAdsModel::UsesAdUnitsArray())
      units.insert(units.end(), ad->adUnitsIDArray.begin(), ad->adUnitsIDArray.end());
    else if (std::find(units.begin(), units.end(), ad->adUnitsID) == units.end())
      units.push_back(ad->adUnitsID);
  }
  return units;
}

int PresentPlayer() {
  // 0 stands for nobody being logged in.
  return GameState::user ? GameState::user->guid : 0;
}

WatchedAdvert Watched(int player, const VoraAdsModel::Offer& offer) {
  // A gift has no film and so no unit. AskForReward recognises it by that empty unit.
  bool isGift = offer.ad->clientData.type == AdType::noad;
  return {.player = player,
          .adsItemId = offer.ad->adsItemId,
          .currentAdId = offer.id,
          .placement = offer.ad->placement,
          .adUnitsID = isGift ? "" : offer.unit,
          .openClaimPopup = offer.ad->clientData.openClaimPopup};
}

// The rewards of one place are paid in the order in which the network has told of them.
bool IsNextOfItsPlace(const WatchedAdvert& advert) {
  auto owed = WatchedAdverts::Of(PresentPlayer());
  auto next = std::ranges::find(owed, advert.placement, &WatchedAdvert::placement);
  // With ids 11 and 12 owed for the same place, 11 is next and 12 waits. If nothing is owed there,
  // the advert counts as next.
  return next == owed.end() || next->currentAdId == advert.currentAdId;
}

Ref<WatchAdSideButton> FindSideButton() {
  auto button =
      SideButtonsManager::Instance ? SideButtonsManager::Instance->CheckForButton(SideButtonType::WatchAd) : nullptr;
  return button ? button->Get<WatchAdSideButton>() : nullptr;
}

}  // namespace

// ---- The start, and the placements ----

bool VoraAdsService::MayShowAdverts() {
  const auto& user = GameState::user;
  return user && user->privacyAuthorization && user->enableBySwitch && user->enableBySwitch->adsMonetization &&
         !Utils::CheckBlacklist();
}

void VoraAdsService::Initialize() {
  // Rewards still owed are collected before consent is looked at, so they are paid even to a
  // player who may not see adverts.
  WatchedAdverts::BeginLogin(PresentPlayer());
  CollectWatchedAds();
  if (!MayShowAdverts()) return FinishInitializing();
  RequestAdsFromServer();
  socketProvidor::socketDelegate(socketDelegateEnum::ADS_ITEM_UPDATE) = {this, &VoraAdsService::OnGetVoraAdsResponse};
  // May run again after another login: the request and the socket delegate are renewed, but the
  // handlers below are added once, or each event would be handled twice.
  if (std::exchange(_isInitialized, true)) return;
  AdsManager::Instance().Initialize();
  AdsManager::Instance().ViewingAdCompleted.Add(this, &VoraAdsService::OnViewingAdCompletedHandler);
  AdsManager::Instance().AdLoaded.Add([this] {
    if (!FindSideButton()) CheckForAdSideButton();  // the placements always come before their first advert
  });
  StartState::OnUserReLogin.Add(this, &VoraAdsService::OnUserReLogin);
  ShownScene::MovedScene.Add(this, &VoraAdsService::OnMovedScene);
}

// After a change of account, the last player's consent does not count.
void VoraAdsService::SetNotInitialized() {
  // Without placements no source has a record, so CanWatchAd refuses them all.
  Model().UpdateAdsClientInfo(nullptr);
  FinishInitializing();
}

void VoraAdsService::FinishInitializing() {
  // Raises the event for the first caller that finds the flag unset. Several paths lead here:
  // refusal, answer and timeout.
  if (!std::exchange(*_hasFinishedInitializing, true)) OnAdsFinishedInitializing.Invoke();
}

void VoraAdsService::RequestAdsFromServer() {
  // Consent is tested first, so a refused call does not leave _isRequesting set. While that is
  // set, further calls do nothing.
  if (!MayShowAdverts() || std::exchange(_isRequesting, true)) return;
  constexpr double UntilNextAnswer = 3;  // which is worth waiting for
  auto take = [this](const std::shared_ptr<AdsClient>& answer) {
    // An answer that _latest does not take leaves the placements as they are, but still ends the
    // request and the start.
    if (_latest.Take(*answer)) UpdateClientInfo(answer->adsClientInfo);
    _isRequesting = false;
    FinishInitializing();
    // _isRequesting has to be cleared by now, or this repeat would return at once.
    if (std::exchange(_shouldRequestAgain, false)) RequestAdsFromServer();
  };
  AskUntilAnswered([=, this](Action<> onFailed) {
    auto fail = [=, this] {
      _isRequesting = false;
      // After a failure the start is reported as finished in three seconds, even if the repeated
      // attempts have not succeeded. It is tied to the present login.
      After(UntilNextAnswer, nullptr, {PresentLogin::Get(), [this] { FinishInitializing(); }});
      onFailed();
    };
    New<GetAdsHttpCommand>()->WithResponseHandler(take).WithErrorHandler(fail).Execute();
  });
}

void VoraAdsService::OnGetVoraAdsResponse(const std::shared_ptr<convertableObjects>& push,
                                          const std::shared_ptr<objectLogic::SocketAPIerror>& error) {
  // An error of the connection goes before one inside the push; either leaves the placements
  // untouched.
  std::string problem = error ? error->ToString() : push ? push->error.value_or("") : "";
  if (!problem.empty()) return Log("Error in 'OnGetVoraAdsResponse', ex -> " + problem, LogLevel::Error);
  auto ads = std::dynamic_pointer_cast<AdsClient>(push);
  // A push that is not an AdsClient clears the placements, while one that _latest does not take is
  // dropped.
  if (!ads || _latest.Take(*ads)) UpdateClientInfo(ads ? ads->adsClientInfo : nullptr);
}

void VoraAdsService::UpdateClientInfo(Shared<AdsClientInfo> info) {
  // The model comes first, since the listeners and the side button below read the new placements
  // from it. Null clears just the model; the manager keeps its units.
  Model().UpdateAdsClientInfo(info);
  if (!info) return;
  AdsManager::Instance().SetRewardedAdsUnitIds(UnitsOf(*info, AdType::rewarded));
  AdsManager::Instance().SetInterstitialAdsUnitIds(UnitsOf(*info, AdType::interstitial));
  OnAdsRefreshedPlacements.Invoke();
  CheckForAdSideButton();
}

void VoraAdsService::OnMovedScene(const std::string&) {
  if (ShownScene::IsLobby()) RequestAdsFromServer();
}

void VoraAdsService::OnUserReLogin() {
  _backToLobbyAdCounter = 0;
  ResetService();
}

// ---- Choosing an advert ----

bool VoraAdsService::CanWatchAd(AdSource source, bool sendClientEvent) {
  // Passing this also guarantees that the source has a record, which the lines below use without a
  // null check.
  if (!Model().CanWatchAd(source)) return Refuse(NameOf(source), "Model");
  auto ad = Model().GetAdDataBySource(source);
  // The placement rests from now on, though the server doesn't know yet.
  auto owed = WatchedAdverts::Of(PresentPlayer());
  if (std::ranges::count(owed, ad->placement, &WatchedAdvert::placement) > 0) return Refuse(NameOf(source), "Model");
  if (!Model().IsAdAvailable(source, ad)) return Refuse(NameOf(source), "AdsService");
  // Callers that only want to know pass false, so that repeated checks don't count as impressions.
  if (sendClientEvent) AdReports::Impression(ad->placement, AdsEvents::APPLICABLE);
  return true;
}

bool VoraAdsService::CanWatchAd(const Ad& ad) {
  // For a record in hand only a loaded rewarded advert counts; neither its date nor owed rewards
  // are looked at.
  if (!AdsManager::Instance().IsRewardedAdReady(Model().GetAdUnitIdFromAdData(ad)))
    return Refuse(ad->placement, "AdsService");
  AdReports::Impression(ad->placement, AdsEvents::APPLICABLE);
  return true;
}

bool VoraAdsService::CheckInitialized() const {
  if (!IsInitialized()) Log("Ads service is not initialized!", LogLevel::Error);
  return IsInitialized();
}

// An advert that plays, or whose reward is still to come, is not pushed aside by another.
bool VoraAdsService::Choose(AdSource source) {
  if (!CheckInitialized()) return false;
  // The asker is told of the failure without a reset, because Fail would end the advert that is
  // still running.
  if (_isRegisteredToEvents) {
    ViewingAdFailed();
    return false;
  }
  if (!CanWatchAd(source, false)) {
    Fail();
    return false;
  }
  Model().UpdateCurrentAdDataBySource(source);
  return true;
}

void VoraAdsService::ShowAd(AdSource source) {
  ShowAd(Model().GetAdDataBySource(source), SHOW_POPUP_STATE::NONE);
}

void VoraAdsService::ShowAd(const Ad& ad, SHOW_POPUP_STATE state) {
  // A source without a record ends here too, so whoever waits for the advert hears of the failure.
  if (!ad) return ViewingAdFailed();
  AdSource source = VoraAdsModel::ConvertPlacementToAdSource(ad->placement);
  ad->clientData.autoShowAd ? WatchAdWithoutPopup(source) : WatchAdWithPopup(source, state);
}

// Who has tapped for one that has gone meanwhile is told so.
void VoraAdsService::WatchAdWithoutPopup(AdSource source) {
  if (!AdsManager::Instance().IsShowing() && !CanWatchAd(source, false)) UIlogic::TellOfRefusal();
  // Choose checks once more and raises the failure event itself; the line above only speaks to the
  // player.
  if (Choose(source)) WatchAd();
}

void VoraAdsService::WatchAdWithPopup(AdSource source, SHOW_POPUP_STATE state) {
  if (Choose(source)) LoadWatchAdPopup(state);
}

void VoraAdsService::LoadWatchAdPopup(SHOW_POPUP_STATE state) {
  auto command = New<OpenWatchAdPopupCommand>();
  if (state != SHOW_POPUP_STATE::NONE) command->WithShowPopupState(state);
  command->WithPrefabByAdSource(Model().CurrentAdSource())
      .WithErrorHandler([this] {
        Log("Error showing 'WatchAdPopup'!");  // or the player has gone on; a true failure has been logged as one
        // Without the popup the chosen advert can't be started, so it must not stay current.
        Fail();
      })
      .Execute();
}

void VoraAdsService::WatchAd(const Ad& ad) {
  if (!CheckInitialized()) return;
  // The record gets a new id and a unit here; whether it is ready shows when the manager tries to
  // play it.
  Model().UpdateCurrentAdDataBySource(ad);
  WatchAd();
}

void VoraAdsService::WatchAd(const Offer& offer) {
  // Keeps the id and unit of the offer, even if another advert has become current since it was
  // made.
  Model().Resume(offer);
  WatchAd();
}

void VoraAdsService::WatchNoAd(const Ad& ad) {
  // Only makes the gift current, so that CollectRewards without arguments can ask for it. No film
  // plays and no handlers are added.
  if (CheckInitialized()) Model().UpdateCurrentAdDataBySource(ad);
}

// ---- Watching it ----

void VoraAdsService::WatchAd() {
  if (!CheckInitialized()) return;
  if (!Model().HasCurrentAd()) return Log("Can't watch ad when 'CurrentAdData' is NULL!");
  auto& manager = AdsManager::Instance();
  if (!manager.IsInitialized()) return Fail();
  // The handlers have to be in place before the advert is shown, or a failure reported during the
  // call would be missed.
  RegisterToAdEvents();
  std::string unit = Model().GetCurrentAdUnitId();
  Model().CurrentAdData()->IsInterstitial() ? manager.ShowInterstitial(unit) : manager.ShowAd(unit);
}

void VoraAdsService::RegisterToAdEvents() {
  // Cleared for every film, even when the handlers are already there; otherwise a film closed
  // early could pass as completed.
  _isCompleted = false;
  if (std::exchange(_isRegisteredToEvents, true)) return;
  // ViewingAdCompleted is missing here because Initialize listens to it for good: a reward may
  // come after these handlers are gone.
  auto& manager = AdsManager::Instance();
  manager.ViewingAdStarted.Add(this, &VoraAdsService::OnViewingAdStartedHandler);
  manager.ViewingAdFailed.Add(this, &VoraAdsService::OnViewingAdFailedHandler);
  manager.ViewingAdClosed.Add(this, &VoraAdsService::OnViewingAdClosedHandler);
}

void VoraAdsService::OnViewingAdStartedHandler() {
  Log("Ad Event -> AD STARTED!");
  auto ad = Model().CurrentAdData();
  AdReports::Step(*ad, AdsEvents::VIEW_AD_STARTED, ad->adUnitsID);
  // Holds until ResetService releases it.
  GameManager::BlockPauseTimeOut = true;
  // An interstitial's pause counts from its start, not from its end.
  Model().UpdateAdView();
  if (_unrewarded.size() == FilmsRemembered) _unrewarded.erase(_unrewarded.begin());
  _unrewarded.push_back({PresentPlayer(), Model().Current()});
}

// The network names no more than the unit, so the reward is that of its last film without one. That film may have ended
// long ago, and a player who has left meanwhile is paid later.
void VoraAdsService::OnViewingAdCompletedHandler(const std::string& unit) {
  // Searches from the newest film back: after films of units "a", "b", "a", a reward for "a"
  // belongs to the third.
  auto film =
      std::find_if(_unrewarded.rbegin(), _unrewarded.rend(), [&](auto& each) { return each.offer.unit == unit; });
  if (film == _unrewarded.rend()) return;
  // Copied before the erase, which destroys the element.
  auto [player, offer, watchedHere] = *film;
  // The base of a reverse iterator points one element further on, hence the step before it is
  // taken.
  _unrewarded.erase(std::next(film).base());
  // A film that was closed before its reward came has been reset, so it no longer counts as
  // current.
  bool isCurrent = _isRegisteredToEvents && offer.id == Model().GetCurrentAdId();
  if (isCurrent) _isCompleted = true;
  // Who is still where he has watched it needs it to play on, so it is none of the game's news: those come later.
  Asker asker = isCurrent ? Asker::Player : watchedHere.IsOver() ? Asker::Game : Asker::Machine;
  // A late reward takes the current place only if no other advert holds it.
  if (!Model().HasCurrentAd()) Model().Resume(offer);
  AdReports::Step(*offer.ad, AdsEvents::VIEW_AD_COMPLETED, unit);
  if (!offer.ad->availablePrizes.empty()) {
    auto advert = Watched(player, offer);
    // Kept before the server is asked, so that a lost connection or a change of player does not
    // lose the reward.
    WatchedAdverts::Keep(advert);
    if (player == PresentPlayer()) {
      // The film just watched is collected at once. A late one first waits until its place is due
      // and no older reward of that place is owed.
      if (!isCurrent && !IsItsTurn(advert))
        OfferInItsTurn(advert);
      else
        offer.ad->clientData.openClaimPopup ? OpenCollectPopup(offer, asker) : void(CollectRewards(offer));
    }
  }
  Log("Ad Event -> AD COMPLETED! Placement - " + offer.ad->placement + " | AdUnitId - " + unit);
  // Told only for the current film, so a late reward does not set off whoever waits for another
  // one.
  if (isCurrent) ViewingAdCompleted();
}

void VoraAdsService::OnViewingAdClosedHandler() {
  if (!_isCompleted) return WatchAdCanceled();
  // With prizes the advert stays current until the collection ends, which keeps Choose from
  // starting another in between.
  if (Model().CurrentAdData()->availablePrizes.empty()) ResetService();
}

void VoraAdsService::OnViewingAdFailedHandler() {
  Log("Error showing ad!", LogLevel::Error);
  // A film that did not play must not be matched with a later reward of the same unit. This goes
  // before Fail, which resets the current id.
  std::erase_if(_unrewarded, [](auto& film) { return film.offer.id == Model().GetCurrentAdId(); });
  // The player is not told when it was an interstitial that failed.
  if (auto ad = Model().CurrentAdData(); ad && !ad->IsInterstitial()) UIlogic::TellOfRefusal();
  Fail();
}

void VoraAdsService::WatchAdCanceled() {
  Log("Ad was canceled by user");
  Fail();
}

// Listeners may ask for the next advert.
void VoraAdsService::Fail() {
  ResetService();
  ViewingAdFailed();
}

void VoraAdsService::ResetService() {
  // The pause timeout is released only if an advert of this service was registered.
  if (std::exchange(_isRegisteredToEvents, false)) GameManager::BlockPauseTimeOut = false;
  auto& manager = AdsManager::Instance();
  // The handler for completed adverts stays, and so does _unrewarded, so late rewards are still
  // recognised after a reset.
  for (auto* event : {&manager.ViewingAdStarted, &manager.ViewingAdFailed, &manager.ViewingAdClosed})
    event->RemoveAllOf(this);
  Model().ResetModel();
}

// ---- Its reward ----

void VoraAdsService::OpenCollectPopup(const Offer& offer, Asker asker) {
  New<OpenCollectAdRewardPopupCommand>()
      ->WithOffer(offer, asker)
      .WithErrorHandler([=, this] {
        Log("Error showing 'CollectAdRewardPopup'!");
        // The reward is collected without the popup rather than lost.
        CollectRewards(offer);
      })
      .Execute();
}

void VoraAdsService::CollectRewards() {
  if (Model().HasCurrentAd()) CollectRewards(Model().Current());
}

bool VoraAdsService::CollectRewards(const Offer& offer) {
  // An id already in the set is being dealt with, so a second press asks for nothing.
  if (!_collecting->insert(offer.id).second) return false;
  auto advert = Watched(PresentPlayer(), offer);
  // Tied to the present login, under which the reward is owed.
  Action<> askAgain(PresentLogin::Get(), [=, this] { CollectOnceTheLineIsBack(advert); });
  auto take = [=, this](auto answer, auto error) {
    std::string problem = error ? error->ToString() : answer ? answer->error.value_or("") : "no answer";
    if (problem.empty()) return OnCollectAdRewardResponse(offer, *answer);
    OnCollectFailed(offer, problem);
    // A connection error leaves it unknown whether the reward was paid, so the same id is asked
    // for again. A refusal is final, and the player is told.
    if (error) return askAgain();
    if (answer) UIlogic::TellOfRefusal();
  };
  AskForReward(advert, take, {this, &VoraAdsService::OnCollectedEarly});
  return true;
}

// Whatever the server answers, nothing is owed any more, but what it refuses as too early. Only without an answer there
// is an error.
void VoraAdsService::AskForReward(const WatchedAdvert& advert,
                                  const std::function<void(RewardAnswer, RewardError)>& onEnd,
                                  const Action<>& onEarly) {
  auto request = std::make_shared<CollectAdRewardRequest>();
  request->adsItemId = advert.adsItemId;
  request->placement = advert.placement;
  request->currentAdId = advert.currentAdId;
  request->adUnitsID = advert.adUnitsID;
  HttpProvider::PostData<CollectAdRewardResponse>(httpAPICommand::COLLECT_ADS_PLACEMENT, request,
                                                  http::requestType::Cached, true)
      ->onResult([=, this](auto answer, auto error) {
        bool isGift = advert.adUnitsID.empty(), isRefused = answer && !answer->error.value_or("").empty();
        // A refusal counts as too early as long as the placement is not surely due. The advert
        // then stays kept and queues again, and onEnd is not called. Gifts are excepted.
        if (isRefused && !isGift && !IsDue(advert.placement)) {
          OfferInItsTurn(advert);
          return onEarly();
        }
        // After a connection error the advert stays kept, so that it can be asked for again, at
        // the next login if need be.
        if (!error) WatchedAdverts::Forget(advert.currentAdId);
        onEnd(answer, error);
      })
      ->Send();
}

// False while nobody knows. Phones' clocks may be ahead; but a fresh word of the server names a date that is long past.
bool VoraAdsService::IsDue(const std::string& placement) const {
  constexpr std::int64_t LongestLead = 60'000;
  // While an answer is awaited, or no placements are there, the reward waits. If adverts aren't
  // allowed no answer will come, so it counts as due.
  if (_isRequesting || !Model().AdsClientInfo()) return !MayShowAdverts();
  auto ad = Model().GetAdDataByPlacement(placement);
  // The date must lie more than a minute back: 45 seconds ago gives -45,000 and is not due, 90
  // seconds ago gives -90,000 and is. A missing placement or date does not hold the reward up.
  return !ad || !ad->nextDate || MillisecondsUntil(*ad->nextDate) < -LongestLead;
}

bool VoraAdsService::IsItsTurn(const WatchedAdvert& advert) const {
  return IsDue(advert.placement) && IsNextOfItsPlace(advert);
}

// A reward that is late looks like a film that was closed early, so the player may have watched another of that place.
// It pays one, and rests. Once it could be watched again, the other is paid without a film.
Routine VoraAdsService::OfferInItsTurn(WatchedAdvert advert) {
  // Another advert may play while this one waits.
  if (advert.currentAdId == Model().GetCurrentAdId()) ResetService();
  // Marked as dealt with, so that CollectWatchedAds does not start a second wait for it.
  _collecting->insert(advert.currentAdId);
  Ref login = PresentLogin::Get();
  // The end of the login ends the wait as well; the advert is still kept in WatchedAdverts.
  co_await Until([=, this] { return !login || IsItsTurn(advert); });
  if (!login) co_return;  // the next one asks for it
  auto ad = Model().GetAdDataByPlacement(advert.placement);
  // With the placement gone there is no record to show in a popup, so the reward is asked for
  // quietly.
  if (!ad) co_return CollectOnceTheLineIsBack(advert);
  // Has to leave the set before the popup opens, or CollectRewards would take the press for a
  // repeat and refuse it.
  _collecting->erase(advert.currentAdId);
  // Shows the placement's present record, but under the id and unit of the film that was watched.
  OpenCollectPopup({ad, advert.currentAdId, advert.adUnitsID}, Asker::Game);
}

void VoraAdsService::OnCollectedEarly() {
  CollectedAdReward();  // whoever waits for it goes on
  PopupManager::OpenSystemPopup(
      Popup::New()
          ->WithName("AD_REWARD_COMES_LATER")
          ->WithPrefabResourcePath("Prefab/popups/UntoldPrizesPopup")
          ->WithParent(neighbours::mainCanvas())
          ->WithNotification(PopupShowNotification::All)
          ->WithData(objectLogic::ErrorPopupObj{
              "Thanks for watching!", "This reward is yours, too.\nIt comes in a while: no need to watch again.",
              "GREAT"}));
}

void VoraAdsService::EndWith(const Offer& offer) {
  // A late reward must not end another advert that has become current meanwhile.
  if (offer.id == Model().GetCurrentAdId()) ResetService();
}

void VoraAdsService::OnCollectFailed(const Offer& offer, const std::string& reason) {
  Log("Error collecting ad reward!, ex -> " + reason, LogLevel::Error);
  EndWith(offer);
  CollectingAdRewardFailed();
  RequestAdsFromServer();  // when only the answer was lost, that advert rests now
}

void VoraAdsService::OnCollectAdRewardResponse(const Offer& offer, const CollectAdRewardResponse& answer) {
  CollectedAdReward();
  AdReports::Step(*offer.ad, AdsEvents::COLLECT_REWARD, offer.ad->adUnitsID, EventNameTypes::click);
  EndWith(offer);
  TakeReward(answer, offer.ad->clientData.openClaimPopup);
}

void VoraAdsService::TakeReward(const CollectAdRewardResponse& answer, bool isInAnswer) {
  if (_latest.Take(answer)) {
    UpdateClientInfo(answer.adsClientInfo);
  } else {  // those that were asked for later may have been answered before it
    // If a request is already out, the call below does nothing, and this flag has it repeated once
    // that one is answered.
    _shouldRequestAgain = _isRequesting;
    RequestAdsFromServer();
  }
  if (isInAnswer) PrizeMessageService::Instance().HandlePrizeMessages(answer.rewardMessages);  // else they are pushed
}

void VoraAdsService::CollectWatchedAds() {
  for (auto& advert : WatchedAdverts::Of(PresentPlayer())) {
    // Skips rewards that a popup, a request or a wait already takes care of.
    if (!_collecting->insert(advert.currentAdId).second) continue;
    if (advert.currentAdId == Model().GetCurrentAdId()) ResetService();
    // With 11 and 12 owed for one place and 13 for another, 11 and 13 are asked for at once while
    // 12 waits.
    IsNextOfItsPlace(advert) ? CollectOnceTheLineIsBack(advert) : void(OfferInItsTurn(advert));
  }
}

void VoraAdsService::CollectOnceTheLineIsBack(const WatchedAdvert& advert) {
  AskUntilAnswered([=, this](Action<> onFailed) {
    AskForReward(advert, [=, this](auto answer, auto error) {
      // Only a connection error leads to another attempt. A refusal ends it without a word to the
      // player, who isn't waiting for this.
      if (error) return onFailed();
      if (answer && answer->error.value_or("").empty()) TakeReward(*answer, advert.openClaimPopup);
    });
  });
}

// ---- Those that the game brings up by itself ----

void VoraAdsService::CheckForLevelUpAd() {
  if (PlayState::isInSurvivorSlot) return;  // every second counts there
  if (!CanWatchAd(AdSource::LevelUp, true) || !GameState::user->level) return;
  auto ad = Model().GetAdDataBySource(AdSource::LevelUp);
  int level = GameState::user->level->levelNumber, every = ad->clientData.showEveryLevel;
  // Zero turns the advert off and must be ruled out before the division. With every 5 levels from
  // level 12 on, it shows at 15 and 20, but not at 10.
  if (every != 0 && level % every == 0 && level >= ad->clientData.showFromLevel)
    ShowAd(ad, SHOW_POPUP_STATE::ADD_GLOBAL_POPUP);
}

void VoraAdsService::CheckForBackToLobbyAd() {
  if (!CanWatchAd(AdSource::BackToLobby, true)) return;
  auto ad = Model().GetAdDataBySource(AdSource::BackToLobby);
  int every = ad->clientData.backToLobbyAdInterval;
  // Only returns at which an advert could be watched are counted. With an interval of 3, the third
  // and the sixth bring one.
  if (every != 0 && ++_backToLobbyAdCounter % every == 0) ShowAd(ad, SHOW_POPUP_STATE::NONE);
}

void VoraAdsService::CheckForAdSideButton() {
  // This check replaces the one that was planned for the end of the rest.
  _restOfSideButton.Kill();
  if (!CanWatchAd(AdSource::LobbySideButton, false)) {
    RemoveAdsSideButton();
    return BringSideButtonAfterItsRest();
  }
  // A button that is already there only gets the present record.
  if (auto button = FindSideButton()) return button->Show(*Model().GetAdDataBySource(AdSource::LobbySideButton));
  if (!SideButtonsManager::Instance) return;
  BringTemplateFromPackage(AssetBundleControllerType::WATCH_ADS, "WatchAdSideButton", [this](Ref<Object> prefab) {
    // The template may arrive much later, so both conditions are tested again: the lobby's buttons
    // or the advert may be gone by then.
    if (!SideButtonsManager::Instance || !CanWatchAd(AdSource::LobbySideButton, false)) return;
    SideButtonsManager::Instance->CreateWatchAdButton(prefab);
    if (auto button = FindSideButton()) button->Show(*Model().GetAdDataBySource(AdSource::LobbySideButton));
  });
}

// The server tells of it, too, but not who is away just then.
void VoraAdsService::BringSideButtonAfterItsRest() {
  auto ad = Model().GetAdDataBySource(AdSource::LobbySideButton);
  // A timer is set only for a date still ahead. If it is just the film that is missing, the
  // AdLoaded handler brings the button back.
  if (ad && ad->nextDate && MillisecondsUntil(*ad->nextDate) >= 0)
    _restOfSideButton =
        OnDate(ad->nextDate->Utc(DateTime::Unmarked::IsUtc), nullptr, {this, &VoraAdsService::CheckForAdSideButton});
}

void VoraAdsService::RemoveAdsSideButton() {
  // A button is found only while the manager exists, so Instance is not null here.
  if (FindSideButton()) SideButtonsManager::Instance->RemoveButton(SideButtonType::WatchAd);
}
