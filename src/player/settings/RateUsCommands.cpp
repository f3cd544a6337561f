/*
 * Holds the two ends of asking for a rating: one command opens the popup unless it is up already
 * or stars were given, the other sends the result to the server and notes it on the user. That
 * note is what the first command and RateUsPopup::CheckForShowRateUs read later.
 */
#include "player/settings/RateUsCommands.h"

#include "engine/basics/Format.h"
#include "kit/AskUntilAnswered.h"
#include "kit/OpenPopupCommand.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/settings/SettingsRecords.h"
#include "ui/PopupManager.h"

using namespace objectLogic;

namespace {

constexpr const char* PopupName = "RATE_US";

}  // namespace

// Counts by name, so the popup has to be opened under this same PopupName.
bool ShowRateUsPopupCommand::CurrentlyShowingRateUs() {
  return PopupManager::CheckForPopupCountByName(PopupName) > 0;
}

void ShowRateUsPopupCommand::InternalExecute() {
  if (CurrentlyShowingRateUs()) return;
  // A rate of -1, left by a popup closed without stars, doesn't stop the popup here; 1 and more
  // do.
  if (auto& player = GameState::user; player && player->rating && player->rating->rate > 0) return;
  constexpr auto Package = AssetBundleControllerType::RATE_US;
  OpenPopupFromPackage(
      {Package, "RateUsPopup",
       Popup::New()->WithName(PopupName)->WithNotification(PopupShowNotification::All)->WithBundleType(Package)},
      SHOW_POPUP_STATE::ADD_GLOBAL_POPUP);
}

SendRateUsCommand& SendRateUsCommand::With(int appRating) {
  _appRating = appRating;
  return *this;
}

void SendRateUsCommand::InternalExecute() {
  auto report = std::make_shared<UserRatingData>();
  report->appRating = _appRating;
  // The lambda shares the report and not the command, so a repeated request sends the same rating.
  AskUntilAnswered([report](Action<> onFailed) {
    HttpProvider::PostData<EmptyRequest>(httpAPICommand::APP_RATE_LOG, report, http::requestType::Cached)
        ->onNetworkError([onFailed](auto) { onFailed(); })
        ->Send();
  });

  // The user's record changes at once, without waiting for the server, so the same session already
  // knows the answer. The date must stay in a form that DateTime::Parse reads.
  auto rating = Shared<UserRating>::New();
  rating->date = ToText(Clock::Local(), "MM/dd/yyyy HH:mm:ss");
  rating->rate = _appRating;
  GameState::user->rating = rating;
}
