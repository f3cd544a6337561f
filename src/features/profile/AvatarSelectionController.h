// Lets the player choose the face that stands for them. Those for VIPs are locked below their rank.
#pragma once

#include "core/OfLogin.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/profile/ZoomingPopup.h"
#include "records/player/ProfileRecords.h"
#include "ui/widgets/pages/Slider.h"

// Declared ahead because a face refers to the controller, and the controller to its faces.
class AvatarSelectionController;

// One face.
class AvatarProfile : public Component {
 public:
  void Setup(const objectLogic::UserAvatar& avatar, SpritePtr frame, Ref<AvatarSelectionController> popup);
  void OnClick_ThisAvatar();

 private:
  void SetupSocialAvatar();

  Ref<Text> txtName;
  Ref<Image> image, frameImg;
  Ref<Object> lockIcon;
  std::string avatarID;
  // Given in Setup and therefore not in the description below.
  Ref<AvatarSelectionController> controller;
  BOOST_DESCRIBE_CLASS(AvatarProfile, (Component), (OnClick_ThisAvatar), (), (txtName, image, frameImg, lockIcon))
};

// One page of them.
class AvatarScreenLayout : public Component {
 public:
  // The copy goes straight into the grid, which is what the count below relies on.
  Ref<AvatarProfile> Setup(const Ref<AvatarProfile>& prefab) { return Object::Copy(prefab, grid); }
  // Counts the grid's children, so anything else placed in there would pass for a face.
  int GetAvatarsCountInLayout() const { return grid->ChildCount(); }
  void Check();  // a page of two rows begins at the top left

 private:
  Ref<Object> grid;
  BOOST_DESCRIBE_CLASS(AvatarScreenLayout, (Component), (), (), (grid))
};

class AvatarSelectionController : public ZoomingPopup {
 public:
  // Static, so it outlives the popup that loaded it.
  static inline OfLogin<SpritePtr> socialAvaterSprite;  // the last one loaded

  void initPopup(const AnyData& data) override;
  void OnClick_Btn(int index);
  // Only notes the choice. Nothing reaches the server before Confirm.
  void SetCurrentAvatarID(const std::string& id, const Ref<Object>& item);
  void MoveGlowToCurrentIconPosition(const Ref<Object>& item);
  void ShowInfo();

 private:
  // Two rows of four. AvatarScreenLayout::Check tells the second row by a count above 4, so the
  // two numbers belong together.
  static constexpr int maxPerPage = 8;

  void GetAvatarsDataResponse(const std::shared_ptr<objectLogic::Avatars>& catalogue,
                              const std::shared_ptr<objectLogic::HttpAPIError>& error);
  void ShowCatalogue(const objectLogic::Avatars& catalogue);
  void SetAvatarSelection(objectLogic::UserAvatar avatar);
  SpritePtr GetFrameSprite(objectLogic::UserAvatar& avatar) const;  // none: it is not shown
  void Confirm();

  Ref<AvatarScreenLayout> avatarScreenLayout_PREFAB;
  Ref<AvatarProfile> avatarProfile_PREFAB;
  // This grid holds the pages, whereas the one in AvatarScreenLayout holds the faces of a page.
  // The single glowObj becomes a child of whichever face is marked.
  Ref<Object> togglePage_PREFAB, glowObj, grid, infoParent;
  Ref<Assets::SimpleSlider::Scripts::Slider> slider;
  Ref<Button> confirmBtn;
  Ref<Image> sideBarImage;
  // By level - 1. VIP avatars without a level load their frame from the resources instead.
  std::vector<SpritePtr> frameSprites;
  std::vector<Ref<AvatarScreenLayout>> avatarScreenLayouts;
  // Empty until the player taps an open face, in which case Confirm just closes.
  std::string ChosenAvatarID;
  BOOST_DESCRIBE_CLASS(AvatarSelectionController, (ZoomingPopup), (OnClick_Btn), (),
                       (avatarScreenLayout_PREFAB, avatarProfile_PREFAB, togglePage_PREFAB, glowObj, grid, infoParent,
                        slider, confirmBtn, sideBarImage, frameSprites))
};
