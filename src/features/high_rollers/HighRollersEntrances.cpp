/*
 * Lets the player into the high rollers' lounge from the lobby. The tile subscribes to the daily
 * league state, asks for it over the socket, and from the answer shows a prize pool that grows by
 * itself until the next answer corrects it. A press opens the lounge if its packages are in
 * storage and otherwise starts their download through a download object laid on the tile. The
 * footer's button only opens the lounge and leaves the rest to its base class.
 */
#include "features/high_rollers/HighRollersEntrances.h"

#include "core/Attempt.h"
#include "core/Extensions.h"
#include "core/StartState.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "features/high_rollers/HighRollersLoungeListener.h"
#include "network/NobodyWaits.h"
#include "network/socketProvidor.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/DownloadObjectManager.h"
#include "shell/scenes/ReferencerProvider.h"
#include "slots/tiles/LobbyStage.h"

namespace {

// The one place that names the packages, so the check for storage and the download ask about the
// same set.
GameUtils::Packages RequiredPackages() {
  return GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_HIGH_ROLLERS);
}

void Complain(const std::string& reason) {
  log::Error("{0}: Error setting PrizePool -> {1}", "HighRollersLoungeLobbyIcon", reason);
}

}  // namespace

// ---- The tile

REGISTER_COMPONENT(HighRollersLoungeLobbyIcon);

void HighRollersLoungeLobbyIcon::OnStart() {
  constexpr double SecondsToAskAgain = 10;
  // Subscribed before the first request below, so that its answer cannot be missed. Answers to
  // later requests arrive here as well.
  socketProvidor::socketDelegate(socketDelegateEnum::SEND_CELEB_LEAGUE_STATE_DAILY)
      .Add(this, [this](auto answer, auto error) {
        // A transport error is worth another try, 10 seconds later. An error text inside an answer
        // is only logged, and the next request then comes with a new login.
        if (error) {
          After(SecondsToAskAgain, this, {this, &HighRollersLoungeLobbyIcon::AskForPrizePool});
          return Complain(error->ToString());
        }
        if (answer && StringExtensions::HasContent(answer->error)) return Complain(*answer->error);
        // The delegate hands over a general answer; one of another type, or none, makes the cast
        // null and is passed over.
        if (auto state = std::dynamic_pointer_cast<objectLogic::CelebLeagueStateDailyResponse>(answer))
          Attempt("{0}: Error getting CelebLeagueStateDaily -> {1}", ClassName(*this), [&] { ShowPrizePool(*state); });
      });
  AskForPrizePool();
  StartState::OnUserReLogin.Add(this, &HighRollersLoungeLobbyIcon::AskForPrizePool);
  button->OnPress.Add(this, &HighRollersLoungeLobbyIcon::OnHighRollersLobbyIconClicked);
}

void HighRollersLoungeLobbyIcon::AskForPrizePool() {
  // Lives until the end of this method, so it covers the sending of the request: the player did
  // not ask for it and should not be kept waiting by it.
  NobodyWaits unseen;
  socketProvidor::emitSocket(socketAPI::socketAPIcommand::SEND_CELEB_LEAGUE_STATE_DAILY,
                             std::make_shared<objectLogic::CelebLeagueStateRequest>(false, false),
                             socketDelegateEnum::SEND_CELEB_LEAGUE_STATE_DAILY);
}

void HighRollersLoungeLobbyIcon::ShowPrizePool(const objectLogic::CelebLeagueStateDailyResponse& state) {
  // Without info the old number stays and goes on ticking.
  if (!state.weeklyCelebLeague || !state.weeklyCelebLeague->info) return;
  currentAmount = state.weeklyCelebLeague->info->prize;
  PrizePoolText->Set(ToText(currentAmount, "n0"));
  // The old job must go before a new one starts. Otherwise, after a second answer, two jobs would
  // each add 1 every 0.1 seconds and the pool would grow by 20 a second, not 10.
  _ticking.Kill();
  _ticking = Every({.every = 0.1}, this, [this] { PrizePoolText->Set(ToText(++currentAmount, "n0")); });
}

void HighRollersLoungeLobbyIcon::OnEnabled() {
  // Checked each time the tile is enabled, as the packages may have arrived in the meantime.
  IsFeatureInStorage() ? ResetDownloadObject() : CreateDownloadObject();
}

void HighRollersLoungeLobbyIcon::OnHighRollersLobbyIconClicked() {
  if (IsFeatureInStorage()) return HighRollersLoungeListener::Instance->loadAndOpenHighRollersLounge();
  // Does nothing if OnEnabled has already made the download object; it must exist before the next
  // line uses it.
  CreateDownloadObject();
  _downloadObject->StartDownloading();
}

bool HighRollersLoungeLobbyIcon::IsFeatureInStorage() {
  return ReferencerProvider::ManagerAssetsBundle()->IsFeatureInStorage(RequiredPackages());
}

void HighRollersLoungeLobbyIcon::CreateDownloadObject() {
  // Keeps a second call from laying another download object over the first.
  if (_downloadObject) return;
  _downloadObject = LobbyStage::GetDownloadObject(GetObject());
  _downloadObject->SetRequiredAssetBundles(RequiredPackages());
  // A finished download only removes the download object; the lounge opens at the next press, not
  // by itself.
  _downloadObject->OnDownloadCompleted = {this, &HighRollersLoungeLobbyIcon::ResetDownloadObject};
}

void HighRollersLoungeLobbyIcon::ResetDownloadObject() {
  if (_downloadObject) _downloadObject->GetObject().Destroy();
}

// ---- The footer's button

namespace Lobby::Footer {

REGISTER_COMPONENT(LobbyHighRollersBtn);

void LobbyHighRollersBtn::Open() {
  HighRollersLoungeListener::Instance->loadAndOpenHighRollersLounge();
}

}  // namespace Lobby::Footer
