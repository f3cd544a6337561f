/*
 * Shows how many tickets the album's duplicates are worth and opens the redeem pop-up when the
 * claw can be used. Populate redraws everything from the album and ends in one of three states: no
 * duplicates, waiting for the timer, or ready to press. The waiting state runs a countdown that
 * asks for a refresh when its time is up.
 */
#include "features/albums/redeem/AlbumRedeemEnterButton.h"

#include "core/TimeText.h"
#include "engine/content/Describe.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/redeem/RedeemCommands.h"
#include "kit/DownloadSign.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "ui/Utils.h"

namespace Vora::Albums {

REGISTER_COMPONENT(AlbumRedeemEnterButton);

void AlbumRedeemEnterButton::Populate(const AlbumPtr& album) {
  if (!_downloadObject)
    _downloadObject = DownloadSign::On(_button->GetObject(),
                                       GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_CLAW_REDEEM), 0.5f);
  std::int64_t tickets = 0, duplicates = 0;
  for (auto& collections : {album->Regular(), album->Glossy()}) {
    for (auto& collection : collections) {
      duplicates += collection->CountDuplicates();
      for (auto& stamp : collection->stamps) tickets += stamp->convertToTicketsAmount;
    }
  }
  _totalTicketsLabel->Set(ToText(tickets, "N0"));
  _noTicketsBillboard->SetActive(duplicates == 0);
  _timerBlockBillboard->SetActive(duplicates > 0 && !album->CanUseClaw());
  // Populate can run again on the same button, so the old handler goes first; otherwise one press
  // would call OnClick more than once.
  _button->OnPress.RemoveAll();
  _button->SetInteractable(duplicates > 0 && album->CanUseClaw());
  // Stops the countdown of an earlier call even when this one starts none.
  _countdown.Kill();
  if (duplicates == 0) return;
  album->CanUseClaw() ? _button->OnPress.Add(this, &AlbumRedeemEnterButton::OnClick) : SetTimerBillboard(*album);
}

void AlbumRedeemEnterButton::SetTimerBillboard(const objectLogic::StampsAlbumResponse& album) {
  bool opensThen = album.TimeUntilClaw().count() > 0;  // else it is switched off
  // The end is fixed once and each tick measures against the clock, so late ticks don't add up.
  // With 0.6 seconds left the label already reads "Opening Soon".
  _countdown = Every({.every = 0.25}, this, [=, this, end = Clock::Utc() + album.TimeUntilClaw()] {
    auto left = end - Clock::Utc();
    if (left >= std::chrono::seconds(1)) return _notReadyLabel->Set(TimeUtils::ToHoursString("{}h {}m {}s", left));
    _notReadyLabel->Set("Opening Soon");
    _countdown.Kill();
    if (opensThen) After(1, this, [] { AlbumHelp::Refresh(); });  // only the server opens it
  });
}

void AlbumRedeemEnterButton::OnClick() {
  // An unset ShouldOpen counts as consent.
  if ((ShouldOpen && !ShouldOpen()) || !_downloadObject->IsStoredElseFetch()) return;
  After(Utils::DoPressAnimation(_button) / 2, this, [this] {
    New<OpenStampRedeemPopupCommand>()->Execute();
    OnEnterRedeemFeature();
  });
}

}  // namespace Vora::Albums
