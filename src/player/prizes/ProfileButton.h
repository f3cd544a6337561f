// The player's face in the top bar. It opens their profile, and for the features those of other players.
#pragma once

#include "core/VoraMonoton.h"
#include "engine/drawing/Graphic.h"
#include "ui/Popup.h"

class DownloadSign;
namespace engine {
class Button;
}

class ProfileButton : public VoraMonoton<ProfileButton> {
 public:
  static constexpr int OwnProfile = -1;
  static constexpr const char* SocialAvatarID = "-1";  // the picture of the account that the player has connected
  static constexpr const char* PictureOwner = "profile_picture_player";  // whose picture the phone has stored
  static inline Event<const SpritePtr&> OnChangedProfileImage;

  // For who has tapped elsewhere, too. While its package is missing, a tap on this very button only fetches it.
  void OnProfileClick(int userID = OwnProfile, SHOW_POPUP_STATE state = SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT);
  SpritePtr GetUserSprite() const { return _profileImage->sprite; }
  void ChangedProfileImage(const std::string& avatar);
  void ChangedProfileImage(const SpritePtr& sprite) { UpdateProfileSprite(sprite); }

 protected:
  void OnStart() override;

 private:
  bool IsStoredElseFetch();
  void SetFacebookImage();
  void UpdateProfileSprite(const SpritePtr& sprite);

  Ref<Button> _button;
  Ref<Image> _profileImage;
  Ref<Object> _profileImageContainer;
  Ref<DownloadSign> _downloadObject;
  BOOST_DESCRIBE_CLASS(ProfileButton, (Component), (), (), (_button, _profileImage, _profileImageContainer))
};
