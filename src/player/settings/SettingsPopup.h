// Volumes, the link to the social network, a line to support, and on iOS the end of the account.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/widgets/TextField.h"
#include "ui/PopupBase.h"

// Holds the pop-up's widgets in plain Ref members and groups each volume's widgets in a VolumeRow,
// so that one pair of methods serves both the music and the effects.
class SettingsPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  // One volume setting. SetUpVolume and ShowVolume work from the row alone and need not know which
  // volume it is.
  struct VolumeRow {
    // Not owned by the row, so the text must outlive it. A string literal does.
    const char* preference;
    Ref<engine::Slider> slider;
    Ref<Text> text;
    Ref<Animator> animator;
    // A plain function pointer, so it takes a static function or a lambda without captures.
    void (*apply)(float volume);
  };

  void SetComponents();
  void SetButtons();
  void SetUpVolume(const VolumeRow& row);
  static void ShowVolume(const VolumeRow& row, float volume);
  void ShowNotifications();
  void SwitchNotifications();
  void CheckLoginType();
  void ConnectToSocialNetwork();

  void OpenContactUs();
  void Send();
  void WarnOfInvalidEmail();

  void DeleteAccount();
  void SetDeleting(bool isDeleting);
  void OnAccountDeleted();
  void OnDeletionFailed();
  // Static, so it needs no pop-up and can run when this one is gone.
  static void WipeAndReset();

  Ref<Animator> _animator, SettingsUiAnimator, MusicSettingAnimator, EffectsSettingAnimator,
      NotificationsSettingAnimator, LoginSettingAnimator;
  Ref<Button> CloseButton, NotificationsButton, SocialConnectButton, ContactUsButton, TermsOfServiceButton,
      PrivacyPolicyButton, SendButton, CancelButton, ThankYouButton;
  Ref<Object> DeleteSupport, DeletionFailed;
  Ref<Button> DeleteAccountButton, DeleteBackButton, DeleteFinalButton, DeleteConfirmationButton, DeleteContactUsButton;
  Ref<engine::Slider> MusicSlider, EffectsSlider;
  Ref<Text> MusicText, EffectsText, UserID, Version;
  Ref<TextField> EmailField, MessageField;
  bool _isDeleted = false;
  Job _emailWarning;
  // Boost.Describe knows only the members listed here. A new widget must be added to the list as
  // well, or code that goes through the description won't find it. _isDeleted and _emailWarning
  // are state of the running pop-up and stay out.
  BOOST_DESCRIBE_CLASS(SettingsPopup, (PopupBase), (), (),
                       (_animator, SettingsUiAnimator, MusicSettingAnimator, EffectsSettingAnimator,
                        NotificationsSettingAnimator, LoginSettingAnimator, CloseButton, NotificationsButton,
                        SocialConnectButton, ContactUsButton, TermsOfServiceButton, PrivacyPolicyButton, SendButton,
                        CancelButton, ThankYouButton, DeleteSupport, DeletionFailed, DeleteAccountButton,
                        DeleteBackButton, DeleteFinalButton, DeleteConfirmationButton, DeleteContactUsButton,
                        MusicSlider, EffectsSlider, MusicText, EffectsText, UserID, Version, EmailField, MessageField))
};
