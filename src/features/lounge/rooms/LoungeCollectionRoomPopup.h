// The rooms of the collections side by side: as rooms that are furnished, or as puzzles.
#pragma once

#include "features/lounge/rooms/CollectionInformationPanel.h"
#include "features/lounge/rooms/CollectionRoom.h"
#include "screens/InformationPopup.h"
#include "ui/widgets/pages/HorizontalScrollSnap.h"
#include "ui/widgets/pages/Slider.h"

// What the two have in common.
class RoomPagesPopup : public PopupBase {
 public:
  struct LoungeCollectionRoomData {
    int currentCollectionIndex = 0;  // the room to open at
    std::vector<int> newItemsIDs;    // that have just come into it
  };

  void initPopup(const AnyData& data) override;
  void ClosePopup() override { unloadAndDestroy(); }
  void openCollectionRoom(int room, const std::vector<int>& newIds);
  void movedPage(int room);
  virtual void OnClick_Info() = 0;
  virtual void OnClick_Info_Close() { toggleInformationPopup(false); }
  virtual void toggleInformationPopup(bool state);
  void unloadAndDestroy();
  void DeletePrefs();

 protected:
  struct Complaints {
    const char *cannotOpen, *otherRoomCount, *cannotDraw, *noPanels;
  };
  virtual Complaints GetComplaints() const = 0;
  virtual const char* OutroClip() const = 0;
  virtual void playCollectionRoomSound(int room) = 0;
  void PlayMusic(const SoundClipPtr& clip);  // in place of the one that plays

  Ref<Animator> popupAnimator;  // turns between the rooms and the information
  SoundClipPtr collectionRoomsBgSound;

 private:
  void Open(const LoungeCollectionRoomData& data);
  void ShowRulesOnce();
  void BindButtons();
  void StopBackgroundSounds() { PlayMusic(nullptr); }
  void SetUpPages(int room);
  void updateCollectionsItemsUI(int room, const std::vector<int>& newIds);
  void updateInformationPanel(int room);

  Ref<Button> InformationButton, CloseButton, BackButton;
  std::vector<Ref<CollectionRoom>> collectionRoomsUI;
  std::vector<Ref<CollectionInformationPanel>> CollectionInformationPanels;  // one, or one for each room
  Ref<ModifyedSlider> modifiedSlider;
  Ref<Assets::SimpleSlider::Scripts::Slider> slider;
  Ref<::HorizontalScrollSnap> HorizontalScrollSnap;
  Ref<Object> RoundTwoObjectsContainer;
  SoundClipPtr _music;
  Job _press;  // whose deed is yet to come
  bool _isClosing = false;
  BOOST_DESCRIBE_CLASS(RoomPagesPopup, (PopupBase), (DeletePrefs), (popupAnimator, collectionRoomsBgSound),
                       (InformationButton, CloseButton, BackButton, collectionRoomsUI, CollectionInformationPanels,
                        modifiedSlider, slider, HorizontalScrollSnap, RoundTwoObjectsContainer))
};

class LoungeCollectionRoomPopup : public RoomPagesPopup {
 public:
  void OnClick_Info() override;
  void toggleInformationPopup(bool state) override;

 private:
  Complaints GetComplaints() const override;
  const char* OutroClip() const override { return "Popup_FromTop_Outro"; }
  void playCollectionRoomSound(int room) override;

  bool withInformationPopup = false;  // the information is a pop-up of its own, and no page of this one
  Ref<Object> informationPopupPrefab;
  Ref<FadeGroup> InformationPopupCanvasGroup;
  std::vector<SoundClipPtr> collecitonsBgMusic;  // for each room, where there is no music for all
  BOOST_DESCRIBE_CLASS(LoungeCollectionRoomPopup, (RoomPagesPopup), (), (),
                       (withInformationPopup, informationPopupPrefab, InformationPopupCanvasGroup, collecitonsBgMusic))
};

class PuzzleCollectionsRoomPopup : public RoomPagesPopup {
 public:
  void initPopup(const AnyData& data) override;
  void OnClick_Info() override;
  void OnClick_Info_Close() override;

 private:
  Complaints GetComplaints() const override;
  const char* OutroClip() const override { return "PuzzleCollection_Outro"; }
  void playCollectionRoomSound(int room) override;

  Ref<InformationPopup> PuzzleInformationPopup;
  std::vector<SoundClipPtr> collectionsBgMusic;
  BOOST_DESCRIBE_CLASS(PuzzleCollectionsRoomPopup, (RoomPagesPopup), (), (),
                       (PuzzleInformationPopup, collectionsBgMusic))
};

// One page of information.
class PuzzleInfoController : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnClickedCloseBtn();

 private:
  Ref<Button> CloseButton;
  Ref<Animator> anim;
  BOOST_DESCRIBE_CLASS(PuzzleInfoController, (PopupBase), (), (), (CloseButton, anim))
};
