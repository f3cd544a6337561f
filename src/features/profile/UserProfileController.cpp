/*
 * Asks the server for one player's profile over the socket and lays it out as a card. initPopup
 * decides whose card it is and sets the socket delegates before AskForProfile sends the question.
 * GetProfileDataResponse sorts out answers that do not belong to it and hands the right one to
 * Setup, where own and other cards part ways before they share level, coins, rank and
 * achievements. A status edit goes out over HTTP. Its answer and a status change from the socket
 * both end in TakeStatus, which updates GameState::user and then the field.
 */
#include "features/profile/UserProfileController.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/widgets/StayPressed.h"
#include "features/clubs/ClubCommands.h"
#include "kit/OpenPopupCommand.h"
#include "network/ConnectionWarnings.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/balance/Neighbours.h"
#include "player/balance/header.h"
#include "player/prizes/IconsManager.h"
#include "player/prizes/ProfileButton.h"
#include "player/prizes/ProfileSpriteService.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "services/BigNumberService.h"
#include "services/GameUtils.h"
#include "services/Pictures.h"

using namespace objectLogic;

REGISTER_COMPONENT(ProfileAchievement);
REGISTER_COMPONENT(UserProfileController);

namespace {

constexpr auto Package = AssetBundleControllerType::AVATARSELECTIONANDUSERPROFILE;
constexpr int OwnCard = -1, HighestRank = 7;
constexpr float SecondsForAnswer = 4, SecondsToCountUp = 1.5f;

// The buttons send these as plain numbers, so a new entry in the middle would shift the meaning of
// those after it.
enum class CardButton { Inbox, Vip, Store, Club, Nothing, Avatar, Close };

// The closure copies the pointer to the suffix and not its characters, so the suffix has to
// outlive the count, as a literal does.
void UpdateNumberTween(const Ref<Text>& text, std::int64_t end, const char* suffix = "") {
  text->Set(std::string("0") + suffix);
  Tween::Number(text, 0, end, SecondsToCountUp, [=](std::int64_t shown) { text->Set(ToText(shown, "n0") + suffix); });
}

// Takes 0 to 100 and drops the fraction: 57.9 fills the bar to 0.57.
void UpdateFillAmountTween(const Ref<Image>& bar, double percent) {
  bar->SetFill(0);
  Tween::Fill(bar, static_cast<float>(std::trunc(percent) / 100), SecondsToCountUp);
}

// Names the same two cases in which OpenClub does something. A change to one needs the same change
// in the other.
bool LeadsToClub() {
  return PlayState::isInPlatinumClub || ShownScene::IsLobby();
}

void OpenClub() {
  if (PlayState::isInPlatinumClub)
    GameUtils::OpenGameActionByType(BtnActionType::OPEN_PLATINUM_CLUB);
  else if (ShownScene::IsLobby())
    Vora::Clubs::OnClick_PqnClub();
}

void OpenInbox() {
  if (ShownScene::IsLobby()) GameUtils::OpenGameActionByType(BtnActionType::OPEN_INBOX);
}

}  // namespace

// Whatever its size, the icon is fitted into its place.
void ProfileAchievement::Setup(const std::string& text, const std::string& number, SpritePtr icon) {
  // The number "0" stands for none, as the badges use it: only the text is shown.
  descText->Set(Format("{0} {1}", text, number == "0" ? "" : number));
  iconImg->SetSprite(std::move(icon));
}

// ---- Asking ----

void UserProfileController::initPopup(const AnyData& data) {
  try {
    ShowLoader();
    // Once the content is shown or the card is closing, IsLoading is false and the timer does
    // nothing. Otherwise the card goes at once, without shrinking.
    RunTimeout(SecondsForAnswer, {this, [this] {
                                    if (!IsLoading()) return;
                                    http::TellOfLostConnection();
                                    DestroyPopup();
                                  }});
    PopupData->BundleType = Package;
    if (_vipIcon) _vipIcon->SetSprite(IconsManager::Instance->GetVipIcon());

    // Data that holds no number means one's own card. One's own id leads there too.
    int ownId = GameState::user->guid, id = data.As<int>() ? *data.As<int>() : OwnCard;
    isLocalPlayer = id == OwnCard || id == ownId;
    // A new avatar can be chosen while the card stays open beneath, and this brings it onto the
    // card.
    ProfileButton::OnChangedProfileImage.Add(this, &UserProfileController::SetLocalUserProfileImage);
    // Assigned rather than added, so the newest card takes over from an earlier one. Both
    // delegates are in place before the question goes out.
    socketProvidor::socketDelegate(socketDelegateEnum::CHANGE_PLAYER_STATUS) = {
        this, &UserProfileController::OnStatusChanged};
    socketProvidor::socketDelegate(socketDelegateEnum::GET_USER_PROFILE_BY_ID) = {
        this, &UserProfileController::GetProfileDataResponse};
    _request = std::make_shared<UserProfileRequest>(isLocalPlayer ? ownId : id);
    AskForProfile();
  } catch (const std::exception& error) {
    log::Error("{0}: Failed to InitPopup UserProfile: {1}", "UserProfileController", ExceptionText(error));
    Close();
  }
}

void UserProfileController::AskForProfile() {
  socketProvidor::emitSocket(socketAPI::socketAPIcommand::GET_USER_PROFILE_BY_ID, _request,
                             socketDelegateEnum::GET_USER_PROFILE_BY_ID);
}

// What comes late for an earlier card is passed over. While that was under way, the socket took no second question.
void UserProfileController::GetProfileDataResponse(const Answer& answer, const Failure& error) {
  if (!IsLoading()) return;
  // Without an id the question was never sent, so this answer belongs to an earlier one. Now that
  // it is through, the same request is sent again.
  if (!_request->RequestID) return AskForProfile();
  auto profile = std::dynamic_pointer_cast<Profile>(answer);
  // Only an answer that carries another id is turned away. One without an id is accepted.
  if (profile && profile->RequestID && profile->RequestID != _request->RequestID) return;
  std::string problem = error ? error->msg : profile ? profile->error.value_or("") : "";
  if (error || !problem.empty()) {
    log::Error(problem);
    return UIlogic::CloseRefused(*this);
  }
  // Neither a profile nor an error: the card goes on waiting, and the timer ends it if nothing
  // better comes.
  if (!profile) return;
  // Setup dereferences both this and the VIP record, so each gets a default when the server sent
  // none.
  if (!profile->levelObject) profile->levelObject = Shared<LevelObject>::New();  // a newcomer's
  if (!profile->VIPinfo) profile->VIPinfo = Shared<VIPinfo>::New();
  try {
    Setup(*profile);
  } catch (const std::exception& failure) {
    log::Error("{0}: Failed to Get Response UserProfile: {1}", "UserProfileController", ExceptionText(failure));
    Close();
  }
}

// ---- The card ----

void UserProfileController::Setup(const Profile& profile) {
  userNameInputField->SetValue(profile.name);
  ForbidNameChange();
  isLocalPlayer ? SetUpOwnCard() : SetUpOtherCard(profile);
  friends->takesTouches = isLocalPlayer && ShownScene::IsLobby();  // elsewhere they lead nowhere
  currClubImage->takesTouches = isLocalPlayer && LeadsToClub();
  // Comes after SetUpOwnCard, so a status from the server replaces the local one, while an empty
  // one leaves it standing.
  if (!profile.customStatus.empty()) statusInputField->SetValue(profile.customStatus);
  friendsTextAmount->Set(std::to_string(profile.friendsAmount));
  ShowAchievements(profile);
  // Ends IsLoading, so later answers and the timer are ignored from here on.
  ShowContent();

  double percent = std::clamp(profile.levelObject->experiencePercent, 0.0, 100.0);
  levelNumberText->Set(std::to_string(profile.levelObject->levelNumber));
  // The text rounds while the bar cuts off: 57.9 reads 58% over a fill of 0.57.
  UpdateNumberTween(progressPrecentText, std::llround(percent), "%");
  UpdateFillAmountTween(nextLevelFillAmount, percent);
  if (isLocalPlayer && BigNumberService::IsQuintillionQualified())  // the card has only a number
    coinsTextAmount->Set(BigNumberService::Instance().GetCoinsString());
  else
    UpdateNumberTween(coinsTextAmount, profile.coins);
  ShowRank(*profile.VIPinfo);
}

void UserProfileController::SetUpOwnCard() {
  const User& user = *GameState::user;
  SetLocalUserProfileImage(nullptr);
  // Id 0 stands for no club and hides the picture.
  ShowClub(user.club ? user.club->id : 0, PlayState::isInPlatinumClub);
  statusInputField->SetValue(user.customStatus);
  header::OnBalance.Add(this, [this] {
    // A count still running would write its old numbers over the new balance.
    Tweens::KillOf(coinsTextAmount);
    coinsTextAmount->Set(BigNumberService::Instance().GetCoinsString());
  });
}

// Takes away whatever could edit the card. The platinum flag is passed as false because PlayState
// speaks only of the local player.
void UserProfileController::SetUpOtherCard(const Profile& profile) {
  saleObj->SetActive(false);
  profileBtnRaycast->takesTouches = false;
  profileEditImg->GetObject().SetActive(false);
  descEditImg->GetObject().SetActive(false);
  statusInputField->SetInteractable(false);
  statusInputField->placeholder->Set("");
  ShowClub(profile.club, false);
  ProfileSpriteService::Instance().Show(profile.userFbImageUrl.empty() ? profile.userImageUrl : profile.userFbImageUrl,
                                        profileImg);
}

// The server takes no other: a field that can be edited would lose what was typed.
void UserProfileController::ForbidNameChange() {
  editUsernameObj->SetActive(false);
  userNameInputField->SetInteractable(false);
}

void UserProfileController::SetLocalUserProfileImage(const SpritePtr& picture) {
  // The event also reaches the card of another player, whose face must not change with one's own.
  if (isLocalPlayer) profileImg->SetSprite(picture ? picture : ProfileButton::Instance->GetUserSprite());
}

void UserProfileController::ShowClub(int id, bool isPlatinum) {
  // Clubs count from 1: id 3 shows clubIcons[2]. An id outside the list hides the picture, even
  // for the platinum club.
  bool isInClub = id >= 1 && id <= std::ssize(clubIcons);
  currClubImage->GetObject().SetActive(isInClub);
  if (isInClub) currClubImage->SetSprite(isPlatinum ? clubIcons.back() : clubIcons[id - 1]);
}

void UserProfileController::ShowRank(const VIPinfo& rank) {
  // Ids count from 0, so id 0 reads RANK 1. The sum is done in long long, where the largest int
  // cannot overflow.
  rankLevelNameText->Set(Format("RANK {0}\n{1}", rank.id + 1LL, rank.name));
  // Needs a sprite for each id from 0 to 7. With fewer, at() may throw, and GetProfileDataResponse
  // then closes the card.
  currRankIcon->SetSprite(rankSprites.at(std::clamp(rank.id, 0, HighestRank)));
  // The last rank has nothing to climb towards, so its bar is full whatever the points.
  if (rank.id == HighestRank) {
    currRankProgressText->Set("Master level!");
    return UpdateFillAmountTween(currRankProgressFillAmount, 100);
  }
  double from = rank.fromVipPoints, span = rank.toVipPoints - from;
  // From 1000 to 3000, 1500 points make 500 * 100 / 2000 = 25 percent. An empty span, as in a
  // default record, gives 0 instead of a division by zero.
  UpdateFillAmountTween(currRankProgressFillAmount, span == 0 ? 0 : (rank.vipPoints - from) * 100 / span);
  // Shows one more than the end of the range, so 999 appears as 1000. Decimal keeps the largest
  // value from overflowing.
  currRankProgressText->Set(ToText(rank.vipPoints, "n0") + " / " + ToText(Decimal(rank.toVipPoints) + 1, "n0"));
}

// The server tells nobody of another player's badges.
void UserProfileController::ShowAchievements(const Profile& profile) {
  auto showRecord = [this](const char* text, std::int64_t coins, size_t icon) {
    // A record of zero gets no row.
    if (coins != 0) SpawnAchievment()->Setup(text, Utils::ToNumberFormatted(coins, 1), achievementsIcons.at(icon));
  };
  if (const auto& games = profile.userGamesData) {
    showRecord("Total Wins", games->totalWinsSlots, 0);
    showRecord("Highest Win", games->highestWinSlots, 1);
    if (games->totalWinsSlots == 0)
      SpawnAchievment()->Setup("The first win is still to come", "0", achievementsIcons.at(1));
  }
  if (!isLocalPlayer) return;
  for (const auto& badge : GameState::user->badges) {
    auto row = SpawnAchievment();
    // The row stands at once with a stock icon, which the badge's own replaces when it has loaded.
    row->Setup(badge.text, "0", achievementsIcons.at(1));
    if (badge.image.empty()) continue;
    Utils::DownloadImageFromUrl(badge.image, [row, text = badge.text](const TexturePtr&, const SpritePtr& icon) {
      // The row may have gone with the card by then. A download that brings no icon leaves the
      // stock one.
      if (row && icon) row->Setup(text, "0", icon);
    });
  }
}

Ref<ProfileAchievement> UserProfileController::SpawnAchievment() {
  return Object::Copy(achievement_PREFAB, contentGrid);
}

// ---- What the player does with it ----

// The edit often ends with the tap that closes the card, so the answer does not depend on the card.
void UserProfileController::OnEndEdit_Input(bool isStatus) {
  const std::string& status = statusInputField->Value();
  if (!isStatus || !isLocalPlayer) return;
  if (status.empty()) return statusInputField->SetValueQuietly(GameState::user->customStatus);  // the old one stays
  auto question =
      HttpProvider::PostData<ChangeProfileStatus>(httpAPICommand::CHANGE_PLAYER_STATUS,
                                                  std::make_shared<ChangeProfileStatus>(status),
                                                  http::requestType::Regular, true)
          ->onResult([field = statusInputField](auto answer, auto error) { TakeStatus(answer, error, field); });
  question->Send();
  ShowWaitOn(statusInputField->GetObject(), [=] { return question->HasEnded(); });
}

void UserProfileController::OnStatusChanged(const Answer& answer, const Failure& error) {
  // On another player's card no field is passed, so one's own new status is stored but not written
  // onto their card.
  TakeStatus(answer, error, isLocalPlayer ? statusInputField : nullptr);
}

void UserProfileController::TakeStatus(const Answer& answer, const Failure& error, const Ref<TextField>& field) {
  auto changed = std::dynamic_pointer_cast<ChangeProfileStatus>(answer);
  // An answer of another kind without an error changes nothing.
  if (!error && !changed) return;
  if (error) {
    log::Error(error->msg);
  } else if (changed->error && !changed->error->empty()) {
    log::Error("Failed to Get Response Profile Change Status: " + *changed->error);
    UIlogic::TellOfRefusal();
  } else {
    GameState::user->customStatus = changed->userStatus;
  }
  // Reached after a failure as well, which puts the old status back. A field in use is left alone,
  // so that typing is not overwritten.
  if (field && !field->IsFocused()) field->SetValue(GameState::user->customStatus);  // the card shows what others see
}

void UserProfileController::OnClick_Btn(int index) {
  switch (static_cast<CardButton>(index)) {
    case CardButton::Inbox:
      // What a button opens is handed to Close, so it runs only after the card has been destroyed.
      return Close(&OpenInbox);
    case CardButton::Vip:
      return Close([] { GameUtils::OpenGameActionByType(BtnActionType::OPEN_VIP_CHARTS); });
    case CardButton::Store:
      return Close([] { neighbours::openCoinStore(); });
    case CardButton::Club:
      return Close(&OpenClub);
    case CardButton::Avatar:
      // The one button that leaves the card open. The chosen face then arrives through
      // OnChangedProfileImage.
      return OpenPopupFromPackage({Package, "AvatarSelection",
                                   Popup::New()->WithName("VIP_SCREEN")->WithNotification(PopupShowNotification::All)},
                                  SHOW_POPUP_STATE::FORCE_OPEN);  // the card itself may have been opened at once
    case CardButton::Close:
      return Close();
    case CardButton::Nothing:
      return;
  }
}
