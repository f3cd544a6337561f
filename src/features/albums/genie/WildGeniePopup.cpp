/*
 * Opens the popup for a won genie and runs it to its end. The command picks the template by the
 * kind of genie in the message and hands the message on as the popup's data. The buttons stay off
 * until the genie's intro has played. Both then go through Leave to End, where openAlbumWithGenie
 * decides between opening the album with this kind of genie and merely closing.
 */
#include "features/albums/genie/WildGeniePopup.h"

#include "core/Counted.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/StampsAlbumController.h"
#include "kit/Collect.h"
#include "records/AssetBundleControllerType.h"
#include "records/inbox/Message.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(WildGeniePopup);
REGISTER_COMPONENT(DiamondGeniePopup);

void OpenWildGeniePopupCommand::InternalExecute() {
  constexpr auto Bundle = AssetBundleControllerType::WILD_GENIE;
  if (!_messageData) return log::Error("OpenWildGeniePopupCommand: message data is NULL!");
  // A kind other than the regular one gets the diamond template.
  bool isRegular = _messageData->genieType == WildGenieType::RegularWildGenie;
  // The wait is shown only when the bundle isn't in storage yet.
  Open({.package = Bundle,
        .templateName = isRegular ? "WildGeniePopup" : "DiamondGeniePopup",
        .request = Popup::New()->WithName("WILD_GENIE_POPUP")->WithData(_messageData)->WithPopupType(PopupType::Prizes),
        .wait = ReferencerProvider::ManagerAssetsBundle()->IsBundleInStorage(Bundle) ? Wait::Unseen : Wait::Shown,
        .ifOpen = IfOpen::Again,
        .isOwed = true});
}

void WildGeniePopup::initPopup(const AnyData& data) {
  auto message = data.As<objectLogic::Message>();
  // Without a message there is nothing to announce, so the popup goes before a sound or an
  // animation starts.
  if (!message) return DestroyPopup();
  // With no hours given, the headline and the timer text stay as they were designed.
  if (message->hours > 0) {
    HeadlineText->Set(
        Format("- YOU GOT <color=#00f6ff>{0}<color=#FFF> TO MAKE YOUR WISH -", Utils::Counted(message->hours, "HOUR")));
    // The 64-bit factor keeps the product from overflowing: 600 hours make 2,160,000,000
    // milliseconds, more than a 32-bit int holds.
    TimerUtils::SetTimer({.timerName = "Wild Genie Popup timer",
                          .timerType = TimerUtils::SHORT,
                          .timeLeftInterval = message->hours * std::int64_t{3'600'000},
                          .text = TimerText,
                          .includeDays = true,
                          .amountOfTimeParams = 3});
  }
  PlayEffect(_genieAppearSound);
  if (_genieTheme) VoraSoundManager::Instance->PlayMusicClip(_genieTheme, GetObject());

  // A press during the intro would start the outro on top of it, so the buttons come on only after
  // the 1.7 seconds and the character's intro.
  ToggleButtons(false);
  PopupAnimator->SetTrigger(START);
  After(1.7, this, [this] {
    GenieAnimator->SetTrigger(START);
    After(Utils::GetAnimationDuration(GenieAnimator, "WildGenie_Character_Intro"), this,
          [this] { ToggleButtons(true); });
  });
  OpenAlbumButton->OnPress.Add(this, [this] {
    openAlbumWithGenie = true;
    Leave(Utils::DoPressAnimation(OpenAlbumButton));
  });
  CloseButton->OnPress.Add(this, [this] {
    // The number on the lobby button goes up at once, without waiting for the album data requested
    // next.
    StampsAlbumController::instance->IncrementNotificationValueOnLobbyButton();
    StampsAlbumController::instance->GetAlbumDataResponse();  // an answer on its way may count this one, or not
    Leave(Utils::DoPressAnimation(CloseButton) / 2);
  });
}

void WildGeniePopup::ToggleButtons(bool areOn) {
  SetButtonsInteractable({OpenAlbumButton, CloseButton}, areOn);
}

// The character leaves first and the popup a second later. With a delay of 0.2 the two outros
// start at 0.2 and 1.2 seconds, and End follows the second.
void WildGeniePopup::Leave(float delay) {
  ToggleButtons(false);
  After(delay, this, [this] { GenieAnimator->SetTrigger(END); });
  After(delay + 1, this, [this] {
    DestroyAfterOutro(PopupAnimator, "WildGenieStamp_Incoming_Outro", {this, &WildGeniePopup::End});
  });
}

void WildGeniePopup::End() {
  if (!openAlbumWithGenie) {
    // The album's data is refreshed only if StampInScene says so.
    if (StampsAlbumController::StampInScene()) AlbumHelp::Refresh();
    return DestroyPopup();
  }
  PopupManager::CloseCurrentlyOpenedPopup();
  PopupManager::CloseChildPopups();
  // GenieType is virtual, so the diamond popup opens the album with its own genie.
  StampsAlbumController::instance->OpenAlbumWithWildGenie(GenieType());
  DestroyPopup();  // last, or the next of the queue would come up in between
}

void WildGeniePopup::OnDisabled() {
  // The sound may still be playing when the popup goes. The manager's instance is checked because
  // it may be gone before the popup is.
  if (_genieAppearSound && VoraSoundManager::Instance) VoraSoundManager::Instance->FadeEffect(_genieAppearSound);
}
