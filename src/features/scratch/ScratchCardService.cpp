/*
 * Fetches the redesigned card for its callers and reports to the server when it has been shown or
 * collected. A lobby answer is stored, then either sets off a report still owed for the shown card
 * or goes on to the picture download, after which the caller is answered. A report's end asks for
 * the lobby data again. _requests numbers lobby requests and reports alike, so that late answers
 * drop out, while _isReporting holds back new requests. A failed lobby request or display report
 * ends in GiveUp, which tries again later.
 */
#include "features/scratch/ScratchCardService.h"

#include "core/log.h"
#include "features/scratch/ScratchCardCommands.h"
#include "features/scratch/ScratchCardPictures.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/IAPManager.h"
#include "services/DeviceHelperService.h"
#include "shell/startup/GameManager.h"

using objectLogic::HttpAPIError;

namespace {

constexpr const char* Name = "ScratchCardService";

bool IsSold(PRODUCTS_TYPE kind, int id = -1) {
  return GameManager::iAPManager && GameManager::iAPManager->isProductAvailable(kind, id);
}

}  // namespace

bool ScratchCardService::IsScratchCardRedesignEnabled() {
  auto& user = GameState::user;
  return user && user->enableBySwitch && user->enableBySwitch->scratchCardV3;
}

void ScratchCardService::ShowScratchCard(bool showPopup) {
  auto state = showPopup ? SHOW_POPUP_STATE::SHOW_POPUPS : SHOW_POPUP_STATE::ADD_AND_SHOW;
  auto& user = *GameState::user;
  bool isNew = IsScratchCardRedesignEnabled();
  // Who owns one may scratch it, also where none are sold.
  if ((isNew ? user.newScratchCardAmount : user.scratchCard) == 0 &&
      !IsSold(isNew ? PRODUCTS_TYPE::ScratchCardRedesign : PRODUCTS_TYPE::ScratchCard)) {
    if (showPopup) UIlogic::TellOfRefusal();
  } else if (isNew) {
    New<OpenNewScratchCardPopupCommand>()->WithShowPopupState(state).Execute();
  } else {
    New<OpenScratchCardPopupCommand>()->WithShowPopupState(state).Execute();
  }
}

// ---- Fetching

void ScratchCardService::GetScratchCardData(Action<Data> callback) {
  // An empty callback, as from RefreshData, leaves the waiting caller in place; a new one takes
  // over and the former gets no answer.
  if (callback) _requestCallback = std::move(callback);
  if (DeviceHelperService::IsInLowMemoryMode()) {
    log::Warning("ScratchCardService: GetScratchCardData canceled due to low-memory");
    // After a report the flag waits for the refreshed data; as none is asked for here, it must be
    // cleared unless a report still runs.
    _waitingForServerData = _isReporting;
    return Answer(nullptr);
  }
  if (!IsScratchCardRedesignEnabled() || _isReporting) return;  // the report's end asks
  NobodyWaits unseen(!_requestCallback);
  // An answer counts if its number is still the latest: should a report raise _requests from 4 to
  // 5 while request 4 is out, answer 4 is dropped.
  HttpProvider::PostData<objectLogic::NewScratchCardData>(httpAPICommand::GET_SCRATCH_CARD_LOBBY, nullptr,
                                                          http::requestType::Cached, true)
      ->onResult([this, request = ++_requests](Data data, std::shared_ptr<HttpAPIError> error) {
        if (request == _requests) OnLobbyDataResponse(data, error.get());
      })
      ->Send();
}

void ScratchCardService::OnLobbyDataResponse(const Data& data, const HttpAPIError* error) {
  _waitingForServerData = false;
  if (error) {
    log::Error("{0} - Error receiving scratch card lobby data: {1}", Name, error->ToString());
    return GiveUp();
  }
  if (auto refusal = data ? data->error.value_or("") : ""; !data || !refusal.empty()) {
    log::Error("ScratchCardService - There is an error with the request for lobby data error: " + refusal);
    return GiveUp();
  }
  _pause = FirstPause;
  ScratchCardAmountUpdated(data->activeScratchCardAmount);
  _scratchCardData = data;
  auto& card = data->activeScratchCard;
  log::logMsg(LogLevel::Log, card ? Format("{0} card: {1} - {2}", Name, card->uniqID, NameOf(card->state))
                                  : "ScratchCardService No scratch card");
  NobodyWaits unseen(!_requestCallback);
  // The shown card's report goes first; the caller keeps waiting, and the fetch after the report
  // answers it.
  if (ReportShownCard()) return;
  _shownCard.clear();
  ImportScratchCardData();
}

// Nobody else may ever ask: for how many cards the player holds by now, or for one that is paid with its report.
void ScratchCardService::GiveUp() {
  constexpr double LongestPause = 60;
  _isReporting = _waitingForServerData = false;
  Answer(nullptr);
  _nextTry.Kill();
  // Failures in a row wait 10, 20, 40 and then 60 seconds each; a good lobby answer sets the pause
  // back to 10.
  _nextTry = After(_pause, nullptr, {this, &ScratchCardService::RefreshData});
  _pause = std::min(2 * _pause, LongestPause);
}

void ScratchCardService::ImportScratchCardData() {
  if (!ScratchCardPictures::Design()) {
    log::Error("ScratchCardService -> scratchCardDesign is missing in couchbase!");
    return Answer(nullptr);
  }
  auto data = _scratchCardData;
  ScratchCardPictures::Download(data, data->clientData ? *data->clientData : objectLogic::ScratchCardClientData(),
                                [this, data, request = _requests](bool haveCome) {
                                  // If the numbers differ, a newer request or report has taken
                                  // over the caller, so this download stays silent.
                                  if (request == _requests) Answer(haveCome ? data : nullptr);
                                });
}

// ---- The open card

ScratchCardService::State ScratchCardService::GetActiveScratchCardState() const {
  return HasActiveScratchCard() ? _scratchCardData->activeScratchCard->state : State::Undefined;
}

bool ScratchCardService::CanUpgradeScratchCard() const {
  auto offer = _scratchCardData ? _scratchCardData->scratchCardUpgradePrice : nullptr;
  return offer && IsSold(PRODUCTS_TYPE::ScratchCardRedesign, offer->id);
}

// False while a report or the fetch after it is pending, which keeps a second report from starting
// on old data.
bool ScratchCardService::IsActiveScratchCardValid() const {
  if (_waitingForServerData || !HasActiveScratchCard() || _scratchCardData->activeScratchCard->uniqID.empty())
    return false;
  if (GetActiveScratchCardState() != State::Undefined) return true;
  log::Error("{0} - Unknown scratch card state: {1}", Name, NameOf(State::Undefined));
  return false;
}

void ScratchCardService::CollectScratchCard() {
  // Relies on the order of the enum: states before collected still allow it. A failure is treated
  // like success, since the refresh brings the server's state either way.
  if (IsActiveScratchCardValid() && GetActiveScratchCardState() < State::collected)
    Report<CollectScratchCardCommand>("ScratchCardService Collecting scratch card",
                                      {this, &ScratchCardService::ScratchCardUpdateResponse});
}

void ScratchCardService::DisplayScratchCard() {
  if (!HasActiveScratchCard()) return;
  _shownCard = _scratchCardData->activeScratchCard->uniqID;
  ReportShownCard();
}

bool ScratchCardService::ReportShownCard() {
  // When DisplayScratchCard is turned away here because a report runs, _shownCard stays set and
  // the next lobby answer reports it.
  if (!IsActiveScratchCardValid() || _scratchCardData->activeScratchCard->uniqID != _shownCard ||
      GetActiveScratchCardState() == State::displayed)
    return false;
  Report<ScratchCardDisplayedCommand>("ScratchCardService Displaying scratch card",
                                      {this, &ScratchCardService::GiveUp});
  return true;
}

template <class Command>
void ScratchCardService::Report(const char* doing, Action<> onFailed) {
  log::logMsg(LogLevel::Log, doing);
  _isReporting = _waitingForServerData = true;
  // Lobby requests and downloads begun before the report are outdated from here on, as their data
  // may lack what it tells.
  ++_requests;
  NobodyWaits unseen(!_requestCallback);
  New<Command>(_scratchCardData->activeScratchCard->uniqID)
      ->WithResponseHandler([this](typename Command::Answer) { ScratchCardUpdateResponse(); })
      .WithErrorHandler(onFailed)
      .Execute();
}

void ScratchCardService::ScratchCardUpdateResponse() {
  // Must be cleared first, or RefreshData would return without asking.
  _isReporting = false;
  RefreshData();
}
