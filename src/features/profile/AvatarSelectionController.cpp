/*
 * Fills pages of avatars from the server's catalogue and sends the player's choice back. initPopup
 * asks for the catalogue, and the answer passes GetAvatarsDataResponse on its way to
 * ShowCatalogue, which adds the faces one by one and only then shows the content and starts the
 * slider. A tap on an open face merely notes its id and moves the glow. Confirm sends that id, and
 * TakeAvatar changes the local user once the server has agreed. The social picture travels through
 * a static member, since a face loads it but TakeAvatar needs it when the popup is closing or
 * gone.
 */
#include "features/profile/AvatarSelectionController.h"

#include <charconv>

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/basics/Base64.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/drawing/Jpeg.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/Layout.h"
#include "features/profile/UserProfileController.h"
#include "kit/SideAdvert.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "player/prizes/ProfileButton.h"
#include "player/prizes/ProfileSpriteService.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/AppDesign.h"
#include "screens/ConnectionPopups.h"
#include "services/GameUtils.h"
#include "services/Neighbours.h"

using namespace objectLogic;

REGISTER_COMPONENT(AvatarProfile);
REGISTER_COMPONENT(AvatarScreenLayout);
REGISTER_COMPONENT(AvatarSelectionController);

namespace {

// OnClick_Btn casts a button's index to this, so the order here has to match the numbers that the
// buttons send.
enum class SelectionButton { Confirm, SideAdvert, OpenInfo, CloseInfo, Close };

// Reads the first run of digits and stops at the next other character: "vip-12b3" gives 12, and
// the dash is no sign. Text without digits gives nothing.
std::optional<int> FirstNumberIn(const std::string& text) {
  size_t first = text.find_first_of("0123456789");
  if (first == std::string::npos) return std::nullopt;
  int number = INT_MAX;  // stays when it is too large
  std::from_chars(text.data() + first, text.data() + text.size(), number);
  return number;
}

bool IsForVips(const std::string& id) {
  return log::Contains(id, "vip");
}

// Its number is the rank that it needs, counted from 1.
bool IsLocked(const std::string& id) {
  // Rank ids count from 0, so "vip3" is locked for id 1 (1 < 2) and open for id 2. A VIP id
  // without a number has the limit -1, which no rank from 0 up falls below. While no status is
  // known, nothing is locked.
  const auto& status = GameState::user->vipStatus;
  return IsForVips(id) && status && status->id < FirstNumberIn(id).value_or(0) - 1;
}

// Preferences hold text, hence the Base64. The guid stored beside it tells whose picture it is.
// TakeAvatar has already deleted the earlier one, so a failed encoding leaves no picture rather
// than an outdated one.
void SaveSocialAvatarSpriteToLocalStorage(const SpritePtr& picture) {
  std::string bytes = ToJpeg(picture->texture->Read());
  if (bytes.empty()) return log::Error("AvatarSelectionController: The picture could not be stored");
  Preferences::SetText(ConstPlayerPrefs::PROFILE_PICTURE_SPRITE, ToBase64(bytes));
  Preferences::SetInt(ProfileButton::PictureOwner, GameState::user->guid);
  Preferences::Flush();
}

// Only once the server has agreed.
void TakeAvatar(const std::string& id) {
  GameState::user->avatar = id;
  // Whatever was chosen, the stored picture is out of date now. Only the social avatar writes a
  // new one below.
  Preferences::Delete(ConstPlayerPrefs::PROFILE_PICTURE_SPRITE);
  if (id != ProfileButton::SocialAvatarID) return ProfileButton::Instance->ChangedProfileImage(id);
  if (const SpritePtr& picture = AvatarSelectionController::socialAvaterSprite) {
    SaveSocialAvatarSpriteToLocalStorage(picture);
    ProfileButton::Instance->ChangedProfileImage(picture);
  }
}

}  // namespace

// ---- One face ----

void AvatarProfile::Setup(const UserAvatar& avatar, SpritePtr frame, Ref<AvatarSelectionController> popup) {
  avatarID = avatar.id;
  // Set before the last line of this method, which already calls the controller.
  controller = popup;
  GetObject().name = "Avatar_" + avatarID;
  txtName->Set(avatar.name);
  frameImg->SetSprite(std::move(frame));
  lockIcon->SetActive(IsLocked(avatarID));
  if (avatar.isFbAvatar)
    SetupSocialAvatar();
  else
    ProfileSpriteService::Instance().Show(avatarID, image);
  // The glow starts on the avatar in use, but nothing counts as chosen by that: ChosenAvatarID
  // stays empty until a tap.
  if (avatarID == GameState::user->avatar.Text()) controller->MoveGlowToCurrentIconPosition(GetObject());
}

void AvatarProfile::SetupSocialAvatar() {
  ProfileSpriteService::Instance().GetSprite(
      neighbours::socialNetworkAddress() + GameState::user->facebookID + "/picture?type=normal&width=80&height=80",
      {this, [this](const SpritePtr& picture) {
         // Kept in the static as well, so that TakeAvatar can store it without loading it again.
         image->SetSprite(AvatarSelectionController::socialAvaterSprite = picture);
       }});
}

void AvatarProfile::OnClick_ThisAvatar() {
  if (lockIcon->IsActive()) return controller->ShowInfo();  // which says how it opens
  controller->SetCurrentAvatarID(avatarID, GetObject());
}

void AvatarScreenLayout::Check() {
  // Up to four faces keep the placing that the page was copied with.
  if (GetAvatarsCountInLayout() <= 4) return;
  auto layoutGroup = grid->Get<GridLayout>();
  layoutGroup->align = Align::TopLeft;
  layoutGroup->margins = {79, 104, 0, 0};
}

// ---- The catalogue ----

void AvatarSelectionController::initPopup(const AnyData&) {
  ShowLoader();
  HttpProvider::PostData<Avatars>(httpAPICommand::GET_AVATARS)
      ->onResult({this, &AvatarSelectionController::GetAvatarsDataResponse})
      ->Send();
}

void AvatarSelectionController::GetAvatarsDataResponse(const std::shared_ptr<Avatars>& catalogue,
                                                       const std::shared_ptr<HttpAPIError>& error) {
  auto fail = [this](const std::string& reason) {
    log::Error(reason);
    UIlogic::CloseRefused(*this);
  };
  if (error) return fail(error->msg);
  if (!catalogue || catalogue->avatars.empty() || catalogue->avatarsDesign.empty())
    return fail("Response AvatarData Is null");
  // An exception while the pages are built ends the popup too, instead of leaving the player in
  // front of the loader.
  try {
    ShowCatalogue(*catalogue);
  } catch (const std::exception& failure) {
    fail(std::string("Failed to Get Response AvatarData: ") + failure.what());
  }
}

void AvatarSelectionController::ShowCatalogue(const Avatars& catalogue) {
  ShowSideAdvert(sideBarImage);
  if (!GameState::user->facebookID.empty())
    SetAvatarSelection(
        {.id = ProfileButton::SocialAvatarID, .name = "My picture", .frameLevel = "1", .isFbAvatar = true});
  // The design gives the order and the catalogue the data. An id without an entry is skipped, and
  // an avatar that the design does not name is not shown.
  for (const auto& ids : catalogue.avatarsDesign) {
    for (const auto& id : ids) {
      auto avatar =
          std::find_if(catalogue.avatars.begin(), catalogue.avatars.end(), [&](auto& each) { return each.id == id; });
      if (avatar != catalogue.avatars.end()) SetAvatarSelection(*avatar);
    }
  }
  // Waits until all faces are in, because the layout depends on the final count of each page.
  for (const auto& page : avatarScreenLayouts) page->Check();
  ShowContent();
  slider->InitSlider(static_cast<int>(avatarScreenLayouts.size()), togglePage_PREFAB);
}

// Takes a copy, since GetFrameSprite may rename the avatar. Premium or priced ones get no frame
// and are left out.
void AvatarSelectionController::SetAvatarSelection(UserAvatar avatar) {
  auto frame = avatar.isPremium || avatar.price != 0 ? nullptr : GetFrameSprite(avatar);
  if (!frame) return;
  // A page is made only when a face needs it, so none stays empty: the ninth face opens the second
  // page.
  if (avatarScreenLayouts.empty() || avatarScreenLayouts.back()->GetAvatarsCountInLayout() == maxPerPage)
    avatarScreenLayouts.push_back(Object::Copy(avatarScreenLayout_PREFAB, grid));
  avatarScreenLayouts.back()->Setup(avatarProfile_PREFAB)->Setup(avatar, frame, this);
}

SpritePtr AvatarSelectionController::GetFrameSprite(UserAvatar& avatar) const {
  // Levels count from 1 and are held within the frames there are. With 5 frames, level 0 takes
  // index 0 and level 9 takes index 4.
  if (auto level = FirstNumberIn(avatar.frameLevel))
    return frameSprites.at(std::clamp<size_t>(*level, 1, frameSprites.size()) - 1);
  if (!IsForVips(avatar.id)) return nullptr;
  avatar.name = "Vip " + ToText(FirstNumberIn(avatar.id));
  return Resources::Load<Sprite>("Avatars/Frames/frame-lvl-vip");
}

// ---- Choosing ----

void AvatarSelectionController::SetCurrentAvatarID(const std::string& id, const Ref<Object>& item) {
  ChosenAvatarID = id;
  MoveGlowToCurrentIconPosition(item);
}

void AvatarSelectionController::MoveGlowToCurrentIconPosition(const Ref<Object>& item) {
  glowObj->SetActive(true);
  glowObj->SetParent(item, Keep::LocalPlace);
  glowObj->MoveFirst();
}

void AvatarSelectionController::Confirm() {
  // Without a tap there is nothing to ask the server.
  if (ChosenAvatarID.empty()) return Close();
  // Keeps a second tap from sending another request while this one is under way.
  confirmBtn->SetInteractable(false);
  // Holds its own copy of the id and checks the popup, which may be gone when the answer comes.
  // The avatar is taken either way.
  auto onAnswer = [popup = Ref<AvatarSelectionController>(this), id = ChosenAvatarID](auto answer, auto error) {
    std::string problem = error ? error->msg : answer ? answer->error.value_or("") : "";
    if (popup) popup->Close();
    // The error is tested by itself too, because its message may be empty.
    if (!error && problem.empty()) return TakeAvatar(id);
    log::Error("{0}: Failed to Get Response ChangeAvatar: {1}", "AvatarSelectionController", problem);
    UIlogic::TellOfRefusal();
  };
  HttpProvider::PostData<AvatarID>(httpAPICommand::CHANGE_AVATAR, std::make_shared<AvatarID>(ChosenAvatarID))
      ->onResult(onAnswer)
      ->Send();
}

void AvatarSelectionController::ShowInfo() {
  infoParent->SetActive(true);
  // Starts from nothing each time, so that the panel grows whenever it is opened.
  infoParent->place.SetLocalScale(0);
  Tween::Scale(infoParent, 1.0641f, 0.3);
}

void AvatarSelectionController::OnClick_Btn(int index) {
  switch (static_cast<SelectionButton>(index)) {
    case SelectionButton::Confirm:
      return Confirm();
    case SelectionButton::SideAdvert:
      if (!SideAdvert()) return;
      // The profile card may lie beneath this popup and is closed as well, before the advert's
      // action runs.
      if (auto card = World::FindFirst<UserProfileController>()) card->ClosePopup();
      return Close([action = SideAdvert()->action] { GameUtils::OpenGameActionByType(action); });
    case SelectionButton::OpenInfo:
      return ShowInfo();
    case SelectionButton::CloseInfo:
      // Switched off only when it has shrunk. Doing so at once would cut the movement short.
      Tween::Scale(infoParent, 0, 0.3).OnDone({this, [this] { infoParent->SetActive(false); }});
      return;
    case SelectionButton::Close:
      return Close();
  }
}
