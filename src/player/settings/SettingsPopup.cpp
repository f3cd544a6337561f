/*
 * Runs the settings popup: volumes, notifications, connecting an account, a message to support and
 * deleting the account. initPopup listens for logins, fills the rows and then wires the buttons;
 * the pages are switched by triggers on SettingsUiAnimator. Volume changes are stored and applied
 * as they happen. Deleting locks the ways out until the server answers, and after a success
 * _isDeleted turns closing the popup into a wipe and a restart of the game.
 */
#include "player/settings/SettingsPopup.h"

#include "core/ConstPlayerPrefs.h"
#include "core/LocalStorage.h"
#include "core/NumberText.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Device.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "kit/EmailSender.h"
#include "kit/KeepDraft.h"
#include "player/analytics/ClientEventManager.h"
#include "player/settings/HttpDeleteAccountCommand.h"
#include "player/settings/LegalPages.h"
#include "records/PlayState.h"
#include "services/DeviceInfo.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/InitScript.h"
#include "shell/startup/LoginProviders.h"
#include "shell/startup/Neighbours.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(SettingsPopup);

namespace {

constexpr const char* State = "State";  // of a row: on or off
constexpr size_t ShortestMessage = 4;

void Tell(const char* event) {
  ClientEventManager::SendEvent(event, AnalyticType::Attribution | AnalyticType::AnalyticsService);
}

// The network may know the player though the game server has refused the link.
bool IsAccountLinked() {
  return GameState::user && !GameState::user->facebookID.empty();
}

// Clears what the device keeps, not what the server has. It runs on deletion and again in
// WipeAndReset, so what was stored in between goes too.
void Wipe() {
  NotificationService::Get().CancelPlanned();  // they call the player back to what is gone
  Preferences::DeleteAll();
  LocalStorage::Forget();
}

// Counts characters rather than bytes: in UTF-8 the bytes after the first of a character have the
// form 10xxxxxx and are skipped. "café" has 5 bytes but counts as 4, just enough for
// ShortestMessage.
size_t CountLetters(const std::string& text) {
  return std::ranges::count_if(text, [](unsigned char byte) { return (byte & 0xC0) != 0x80; });
}

}  // namespace

void SettingsPopup::initPopup(const AnyData&) {
  try {
    // Both events lead to CheckLoginType, so the row follows a login that ends while the popup is
    // open.
    Providers::Login::FacebookLogin::OnFacebookLoginCompleted.AddListener({this, &SettingsPopup::CheckLoginType});
    InitScript::OnUserLoginComplete.AddListener({this, &SettingsPopup::CheckLoginType});
    SetComponents();
    SetButtons();
    CheckLoginType();
  } catch (const std::exception& error) {
    log::Error("{0}: Error while opening Settings popup -> ex: {1}", "SettingsPopup", ExceptionText(error));
    DestroyPopup();
  }
}

void SettingsPopup::SetComponents() {
  _animator->SetTrigger(START);
  SetUpVolume({ConstPlayerPrefs::SOUND_MUSIC_VOLUME, MusicSlider, MusicText, MusicSettingAnimator,
               [](float volume) { VoraSoundManager::Instance->SetMusicVolume(volume); }});
  SetUpVolume({ConstPlayerPrefs::SOUND_EFFECTS_VOLUME, EffectsSlider, EffectsText, EffectsSettingAnimator,
               [](float volume) { VoraSoundManager::Instance->SetEffectsVolume(volume); }});
  if (MusicSlider->Value() == 0) Tell(ClientEvents::PRESSED_MUTE);
  ShowNotifications();
  UserID->Set(GameState::user ? std::to_string(GameState::user->guid) : "");
  Version->Set(Device::Version());
  // Connecting begins a new login, which would take the player out of the tutorial or the tournament.
  bool mayConnect = !PlayState::isTutorialRunning && !PlayState::isInSurvivorSlot;
  SocialConnectButton->SetInteractable(mayConnect);
  // The row is dimmed for a player who could connect but may not now. A linked account stays
  // bright, as it has nothing left to connect.
  if (!mayConnect && !IsAccountLinked()) LoginSettingAnimator->GetObject().GetOrAdd<FadeGroup>()->SetAlpha(0.5f);
  DeleteSupport->SetActive(Utils::IsIOS());
}

void SettingsPopup::SetButtons() {
  CloseButton->OnPress.Add(this, &SettingsPopup::ClosePopup);
  NotificationsButton->OnPress.Add(this, &SettingsPopup::SwitchNotifications);
  SocialConnectButton->OnPress.Add(this, &SettingsPopup::ConnectToSocialNetwork);
  TermsOfServiceButton->OnPress.Add([] { Device::OpenAddress(LegalPages::TermsOfService()); });
  PrivacyPolicyButton->OnPress.Add([] { Device::OpenAddress(LegalPages::PrivacyPolicy()); });
  for (const auto& button : {ContactUsButton, DeleteContactUsButton})
    button->OnPress.Add(this, &SettingsPopup::OpenContactUs);
  // Three pages share the way back to the main one.
  for (const auto& button : {CancelButton, ThankYouButton, DeleteBackButton})
    button->OnPress.Add(this, [this] { SettingsUiAnimator->SetTrigger("Settings"); });

  MessageField->OnChange.Add(this, [this](const std::string& message) {
    // Counts the message alone; the address is checked on sending.
    SendButton->SetInteractable(CountLetters(message) >= ShortestMessage);
  });
  // Touching the field ends the warning at once and brings the typed address back for correction.
  EmailField->OnTouched.Add(this, [this] { _emailWarning.Complete(); });
  SendButton->OnPress.Add(this, &SettingsPopup::Send);

  DeleteAccountButton->OnPress.Add(this, [this] { SettingsUiAnimator->SetTrigger("DeleteAccount"); });
  DeleteFinalButton->OnPress.Add(this, &SettingsPopup::DeleteAccount);
  // Takes no owner, as WipeAndReset is static and needs nothing of the popup.
  DeleteConfirmationButton->OnPress.Add(&WipeAndReset);
}

void SettingsPopup::ClosePopup() {
  // Once the account is gone there is no way back into the game as it was, so closing resets it
  // instead of playing the outro.
  if (_isDeleted) return WipeAndReset();
  CloseButton->SetInteractable(false);
  _animator->SetTrigger(END);
  After(1, this, {this, &SettingsPopup::DestroyPopup});
}

// ---- The rows ----

void SettingsPopup::SetUpVolume(const VolumeRow& row) {
  // The stored volume, or 1 when there is none, is set quietly and before the handler is added, so
  // opening the popup neither stores nor applies anything.
  row.slider->SetValueQuietly(Preferences::GetFloat(row.preference, 1));
  ShowVolume(row, row.slider->Value());
  // The row is captured by value, because the callers pass a temporary that is gone when the
  // slider moves.
  row.slider->OnChange.Add(this, [row](float volume) {
    Preferences::SetFloat(row.preference, volume);
    row.apply(volume);
    ShowVolume(row, volume);
  });
}

void SettingsPopup::ShowVolume(const VolumeRow& row, float volume) {
  // The cast cuts off the fraction: 0.379 shows as 37%. A volume of 0.004 shows as 0% though its
  // row still counts as on.
  row.text->Set(fmt::format("{}%", static_cast<int>(Utils::Map(volume, 0, 1, 0, 100))));
  row.animator->SetBool(State, volume != 0);
}

void SettingsPopup::ShowNotifications() {
  // No answer about the permission counts as off.
  NotificationsSettingAnimator->SetBool(State, neighbours::areNotificationsAllowed().value_or(false));
}

// The phone may have to be asked first, and may refuse.
void SettingsPopup::SwitchNotifications() {
  bool isOn = neighbours::areNotificationsAllowed().value_or(false);
  // ShowNotifications runs twice: below for the state right after the call, and from here when the
  // phone has answered.
  neighbours::switchNotifications(!isOn, {this, &SettingsPopup::ShowNotifications});
  ShowNotifications();
}

// Reads the user's record instead of the event's outcome, so it can be called at any time, as
// initPopup does.
void SettingsPopup::CheckLoginType() {
  bool isConnected = IsAccountLinked();
  LoginSettingAnimator->SetTrigger(isConnected ? "Connected" : "Disconnect");
  SocialConnectButton->Get<FadeGroup>()->SetAlpha(isConnected ? 1 : 0.5f);
}

// The statistics count every attempt, and once more those of a player who is logged in.
void SettingsPopup::ConnectToSocialNetwork() {
  if (IsAccountLinked()) return;
  Tell(ClientEvents::FACEBOOK_CLICK_ON_CONNECT);
  // Between the two reports on purpose: an attempt without a player is counted once, one with a
  // player twice.
  if (!GameState::user) return log::Error("SettingsPopup: There is no player to connect");
  Tell(ClientEvents::FACEBOOK_CLICK_ON_CONNECT);
  InitScript::Instance->connectGuestFacebook();
}

// ---- A message to support ----

void SettingsPopup::OpenContactUs() {
  // Has to come before the fields are emptied. Completing a warning puts the typed address and its
  // colour back, which would otherwise fill the field again.
  _emailWarning.Complete();
  SendButton->SetInteractable(false);
  EmailField->SetValue("");
  MessageField->SetValue("");
  KeepDraft(EmailField, "address for support");
  KeepDraft(MessageField, "message to support");
  SettingsUiAnimator->SetTrigger("ContactUs");
}

void SettingsPopup::Send() {
  // While the warning is up, the field holds its text and not an address, so there is nothing to
  // check or send.
  if (_emailWarning.IsPending()) return;
  try {
    const std::string& email = EmailField->Value();
    // The address may be left out, but one that is given has to be valid.
    if (!email.empty() && !Utils::IsEmailValid(email)) return WarnOfInvalidEmail();
    SettingsUiAnimator->SetTrigger("Confirmation");
    EmailSender::SendMailToSupport("", MessageField->Value(), email);
  } catch (const std::exception& error) {
    log::Error(error);
    DestroyPopup();
  }
}

// The warning takes the place of what was typed, for a moment or until the player writes on.
void SettingsPopup::WarnOfInvalidEmail() {
  _emailWarning = After(2.7, this, {});
  // The typed text and the colour are copied here, before the lines below overwrite them; the
  // other way round, the warning itself would be restored. It runs after 2.7 seconds or as soon as
  // Complete is called.
  _emailWarning.OnComplete({this, [this, typed = EmailField->Value(), color = EmailField->text->color] {
                              EmailField->SetValue(typed);
                              EmailField->text->color = color;
                            }});
  EmailField->SetValue("Please enter a valid email");
  EmailField->text->color = {1, 0, 0, 1};
}

// ---- The end of the account ----

void SettingsPopup::DeleteAccount() {
  SetDeleting(true);
  // Hides the notice of an earlier failed attempt before the new one starts.
  DeletionFailed->SetActive(false);
  New<HttpDeleteAccountCommand>()
      ->WithResponseHandler({this, [this](auto) { OnAccountDeleted(); }})
      .WithErrorHandler({this, &SettingsPopup::OnDeletionFailed})
      .Execute();
}

// Who left meanwhile would play on with an account that is gone.
void SettingsPopup::SetDeleting(bool isDeleting) {
  // DeleteFinalButton is among them, so a second request can't start while one is under way.
  for (const auto& button : {DeleteFinalButton, DeleteBackButton, DeleteContactUsButton, CloseButton})
    button->SetInteractable(!isDeleting);
}

// Who leaves the game here begins anew, too.
void SettingsPopup::OnAccountDeleted() {
  _isDeleted = true;
  Wipe();
  // Of the locked buttons just this one is freed, and with _isDeleted set it leads to
  // WipeAndReset. The others stay off, as they belong to an account that is gone.
  CloseButton->SetInteractable(true);
  SettingsUiAnimator->SetTrigger("Deleted");
}

void SettingsPopup::OnDeletionFailed() {
  // The account still exists, so the ways out open again and the player may retry.
  SetDeleting(false);
  DeletionFailed->SetActive(true);
}

void SettingsPopup::WipeAndReset() {
  Wipe();
  // Has to follow Wipe, which removes the volumes that the sliders stored.
  VoraSoundManager::Instance->SetStoredVolumes();
  GameManager::Instance->ReturnedAfterXTime();
}
