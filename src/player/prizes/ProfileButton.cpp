/*
 * Keeps the player's face in the top bar up to date and opens profiles. Login and each move to the
 * lobby set the picture afresh: the one stored on the phone if it belongs to this player, else
 * whatever ProfileSpriteService finds for the user's avatar or social account. A change of avatar
 * takes another path, through UpdateProfileSprite, which also tells the listeners. A tap opens the
 * profile only once its package is stored.
 */
#include "player/prizes/ProfileButton.h"

#include "core/StartState.h"
#include "engine/basics/Base64.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "kit/DownloadSign.h"
#include "kit/OpenPopupCommand.h"
#include "network/Neighbours.h"
#include "player/prizes/ProfileSpriteService.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "services/GameUtils.h"
#include "services/Neighbours.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(ProfileButton);

namespace {

// Avatar "12" becomes "avatars/12.png", a form that ProfileSpriteService looks up among the
// built-in ones. An empty avatar or "-1" means the social picture, and without an account or a
// network address the guest's.
std::string PictureOf(const objectLogic::User& user) {
  auto avatar = user.avatar.Text();
  if (!avatar.empty() && avatar != ProfileButton::SocialAvatarID) return "avatars/" + avatar + ".png";
  auto network = neighbours::socialNetworkAddress();
  if (user.facebookID.empty() || network.empty()) return "guest_pic.jpg";
  return network + user.facebookID + "/picture?type=normal&width=80&height=80";
}

// Of the account that this player has connected. The phone's next player has another.
SpritePtr StoredPicture() {
  // With no owner on record the current player's guid is the fallback, so the picture counts as
  // theirs. The user must be set before this is called.
  if (Preferences::GetInt(ProfileButton::PictureOwner, GameState::user->guid) != GameState::user->guid) return nullptr;
  auto bytes = FromBase64(Preferences::GetText("profile_picture_sprite"));
  auto texture = bytes && !bytes->empty() ? Texture::FromBytes(*bytes) : nullptr;
  return texture ? Sprite::Make(texture) : nullptr;
}

}  // namespace

void ProfileButton::OnStart() {
  ShownScene::MovedScene.Add(this, [this](auto&) {
    _profileImageContainer->SetActive(ShownScene::IsLobby());
    if (ShownScene::IsLobby()) SetFacebookImage();  // it may have been lost on its way
  });
  StartState::OnUserLoginComplete.AddListener({this, &ProfileButton::SetFacebookImage});
  _button->OnPress.Add(this, [this] {
    Utils::DoPressAnimation(_button);
    if (IsStoredElseFetch()) OnProfileClick();
  });
}

bool ProfileButton::IsStoredElseFetch() {
  // Made at the first tap and reused for later ones.
  if (!_downloadObject)
    _downloadObject = DownloadSign::On(_button->GetObject(),
                                       GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_PROFILE), 0.45f);
  return _downloadObject->IsStoredElseFetch();
}

void ProfileButton::OnProfileClick(int userID, SHOW_POPUP_STATE state) {
  OpenPopupFromPackage({.package = AssetBundleControllerType::AVATARSELECTIONANDUSERPROFILE,
                        .templateName = "UserProfile",
                        .request = Popup::New()
                                       ->WithName("PROFILE_POPUP")
                                       ->WithParent(neighbours::mainCanvas())
                                       ->WithData(userID)
                                       ->WithNotification(PopupShowNotification::All),
                        .wait = PopupOpener::Wait::AfterTap,
                        .failureTexts = {.missing = "Error loading 'UserProfile' AssetBundle!!!"}},
                       state);
}

void ProfileButton::SetFacebookImage() {
  if (!GameState::user) return;
  // The stored picture goes before the avatar in the user's record.
  if (auto stored = StoredPicture()) return _profileImage->SetSprite(stored);
  ProfileSpriteService::Instance().Show(PictureOf(*GameState::user), _profileImage);
}

void ProfileButton::ChangedProfileImage(const std::string& avatar) {
  ProfileSpriteService::Instance().GetSprite(avatar, {this, &ProfileButton::UpdateProfileSprite});
}

void ProfileButton::UpdateProfileSprite(const SpritePtr& sprite) {
  // An empty sprite leaves the present face in place and raises no event.
  if (!sprite) return;
  _profileImage->SetSprite(sprite);
  // Raised after the image is set, so a listener that calls GetUserSprite already gets the new
  // face.
  OnChangedProfileImage(sprite);
}
