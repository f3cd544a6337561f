// A player's card: face, status line, VIP rank, level, coins and achievements. Its data is the player's id, -1 for
// one's own; that one can be edited.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/TextField.h"
#include "features/profile/ZoomingPopup.h"
#include "records/player/ProfileRecords.h"

// One row of the list. Setup may be called again on the same row, as happens when a badge's icon
// arrives late.
class ProfileAchievement : public Component {
 public:
  void Setup(const std::string& text, const std::string& number, SpritePtr icon);

 private:
  Ref<Text> descText;
  Ref<Image> iconImg;
  BOOST_DESCRIBE_CLASS(ProfileAchievement, (Component), (), (), (descText, iconImg))
};

class UserProfileController : public ZoomingPopup {
 public:
  void initPopup(const AnyData& data) override;
  void OnClick_Btn(int index);
  // Edits of the name field, where isStatus is false, are passed over, and so are those on another
  // player's card.
  void OnEndEdit_Input(bool isStatus);
  void SetLocalUserProfileImage(const SpritePtr& picture);  // none: the top bar's

 private:
  using Profile = objectLogic::userProfileResponse;
  using Answer = std::shared_ptr<convertableObjects>;
  using Failure = std::shared_ptr<objectLogic::NetworkError>;

  // May run more than once for one card, each time with the same _request.
  void AskForProfile();
  void GetProfileDataResponse(const Answer& answer, const Failure& error);
  void Setup(const Profile& profile);
  void SetUpOwnCard();
  void SetUpOtherCard(const Profile& profile);
  void ForbidNameChange();
  // Takes ids from 1. Any id outside clubIcons hides the picture.
  void ShowClub(int id, bool isPlatinum);
  void ShowRank(const objectLogic::VIPinfo& rank);
  void ShowAchievements(const Profile& profile);
  Ref<ProfileAchievement> SpawnAchievment();
  // Concerns the local player's status, whoever's card is open.
  void OnStatusChanged(const Answer& answer, const Failure& error);
  // Static, so an answer can be handled after the card has gone. The field may be null, and then
  // only the stored status changes.
  static void TakeStatus(const Answer& answer, const Failure& error, const Ref<TextField>& field);

  Ref<ProfileAchievement> achievement_PREFAB;
  std::vector<SpritePtr> achievementsIcons;  // total wins, highest win
  std::vector<SpritePtr> clubIcons;          // by id - 1; the last is the platinum club's
  // By rank id, 0 to 7.
  std::vector<SpritePtr> rankSprites;
  // _vipIcon may be left unset. It is the one picture here that is checked before use.
  Ref<Image> _vipIcon, profileImg, currRankIcon, currRankProgressFillAmount, profileBtnRaycast, profileEditImg,
      descEditImg, nextLevelFillAmount, currClubImage, friends;
  Ref<Object> editUsernameObj, contentGrid, saleObj;
  Ref<Text> currRankProgressText, rankLevelNameText, coinsTextAmount, friendsTextAmount, levelNumberText,
      progressPrecentText;
  Ref<TextField> userNameInputField, statusInputField;
  // Kept after sending, because its RequestID tells this card's answer from others and shows
  // whether the socket took the question.
  std::shared_ptr<objectLogic::UserProfileRequest> _request;
  // Settled in initPopup before anything is asked. It decides what can be edited, whether clicks
  // on friends and club count, and whether badges appear.
  bool isLocalPlayer = false;
  BOOST_DESCRIBE_CLASS(UserProfileController, (ZoomingPopup), (OnClick_Btn, OnEndEdit_Input), (),
                       (achievement_PREFAB, achievementsIcons, clubIcons, rankSprites, _vipIcon, profileImg,
                        currRankIcon, currRankProgressFillAmount, profileBtnRaycast, profileEditImg, descEditImg,
                        nextLevelFillAmount, currClubImage, friends, editUsernameObj, contentGrid, saleObj,
                        currRankProgressText, rankLevelNameText, coinsTextAmount, friendsTextAmount, levelNumberText,
                        progressPrecentText, userNameInputField, statusInputField))
};
