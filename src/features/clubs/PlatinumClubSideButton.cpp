/*
 * Draws the extension progress, the countdown and the gift mark on the side button, and opens the
 * main platinum page when pressed. SetData redraws everything at the start and on each
 * PlatinumClubUpdated, and removes the button once the player is no longer a member.
 */
#include "features/clubs/PlatinumClubSideButton.h"

#include "core/Extensions.h"
#include "core/TimerUtils.h"
#include "core/VoraEventSystem.h"
#include "engine/content/Describe.h"
#include "features/clubs/PlatinumClubService.h"
#include "features/clubs/PlatinumCommands.h"
#include "kit/DownloadSign.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"

using namespace Vora::Clubs;

REGISTER_COMPONENT(PlatinumClubSideButton);

void PlatinumClubSideButton::InitButton(const Click& baseCallback, const Click& additionalCallback,
                                        const std::string& imageURL) {
  SideButtonBase::InitButton(baseCallback, additionalCallback, imageURL);
  VoraEventSystem::Instance().PlatinumClubUpdated.AddListener({this, &PlatinumClubSideButton::SetData});
}

void PlatinumClubSideButton::OnStart() {
  _downloadObject = DownloadSign::On(Button->GetObject(),
                                     GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_PLATINUM_CLUB), 0.5f);
  SetData();
}

void PlatinumClubSideButton::SetData() {
  if (!PlatinumClubService::IsInPlatinumClub())
    return SideButtonsManager::Instance->RemoveButton(SideButtonType::PlatinumClub);
  auto state = PlatinumClubService::PlatinumClubData();
  auto progress = state->Extending();
  // The job holds a copy of the end, so an extended membership needs a new job; the old one would
  // count to the old end.
  _timer.Kill();
  _timer = Every({.every = 1}, this, [this, end = state->End()] { TimerCountRoutine(end); });
  _progressionText->Set(StringExtensions::Short3Amount(progress.points) + "/" +
                        StringExtensions::Short3Amount(progress.target));
  _fillBar->SetFill(progress.Share());
  _checkmark->SetActive(PlatinumClubService::IsPlatinumExtended());
  _notification->SetActive(PlatinumClubService::IsDailyGiftAvailable());
}

// At zero the text is emptied and the job stops, but the button stays until an update reports that
// the membership is over.
void PlatinumClubSideButton::TimerCountRoutine(UtcTime end) {
  auto left = end - Clock::Utc();
  _timerText->Set(left.count() > 0 ? TimerUtils::GetShortTimerFormat(left, true, 2) : "");
  if (left.count() <= 0) _timer.Kill();
}

void PlatinumClubSideButton::OnButtonClickedHandler() {
  // While the package is not yet stored, a press only sets off its download, and neither the base
  // handler nor the page runs.
  if (_downloadObject && !_downloadObject->IsStoredElseFetch()) return;
  SideButtonBase::OnButtonClickedHandler();
  New<OpenPlatinumMainPopupCommand>()->With(PlatinumClubService::PlatinumClubData()).Execute();
}
