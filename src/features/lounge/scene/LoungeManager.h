// The lounge's own small lobby: its machines, the way to the collection rooms, the footer and the room bonus.
#pragma once

#include "engine/motion/Routine.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/lounge/LoungeRecords.h"
#include "sound/SoundControl.h"
#include "ui/PopupBase.h"
#include "ui/widgets/pages/Slider.h"

// Declares the lounge's scene as a popup, together with a second popup that explains it. The
// manager holds references to the controls of the scene and the lobby data the server sends, while
// the tutorial, the room bonus and the portal to the collection rooms are objects of their own.
// Its tutorial controller asks it back for a button when a step names no control.
class CollectionRoomsPortal;
class LobbySlotIcon;
class LoungeFooter;
class LoungeTutorialController;
class RoomBonusCoinCollector;
namespace objectLogic {
struct SocketAPIerror;
}

class LoungeManager : public PopupBase {
 public:
  void openCollectionRoom(int room);
  void openCurrentCollectionRoom();
  void ToggleCollectionsButtons(bool state);
  void OnGetExtraChallengesData();  // shows their round, the countdown and the room bonus
  // The tutorial raises this control at each step whose own entry is empty. An empty result is
  // allowed there: the step then highlights nothing.
  Ref<Object> GetExtraChallengesButton() const;
  void UnloadAndMoveScene();

 private:
  void OnStart() override;
  void OnDisabled() override;
  void RequestMachines();
  void OnGetLoungeLobbyData(std::shared_ptr<convertableObjects> answer, std::shared_ptr<objectLogic::SocketAPIerror>);
  void GiveUp();
  void EndWithEvent();
  Routine GetReady();
  void SetUpPortal();
  void SetUpTiles();
  void CheckForTutorial();
  void OpenInformation();
  std::vector<Ref<LoungeFooter>> LoungeFooters() const;

  void OnRequestGoToSlotScene(LobbySlotIcon& tile, const std::string& id);
  void OnClickReturnedToLobbyBtn(bool reload);
  void UnloadAndDestroy();
  void PlayLoungeBGSound();
  void StopLoungeBGSound();

  Ref<Object> parentObj;  // all that is seen; hidden until the server has answered
  Ref<LoungeTutorialController> loungeTutorialController;
  Ref<Button> loungeLogoButton, CollectionRoomHeaderButton, informationButton;
  Ref<Object> SlotsContainer, informationPrefab;
  Ref<CollectionRoomsPortal> collectionRoomsPortal;
  // The leading :: is needed because the field has the name of its type, which inside the class
  // would otherwise mean the field.
  Ref<::RoomBonusCoinCollector> RoomBonusCoinCollector;
  Ref<Text> LoungeTimerText;
  std::vector<Ref<Object>> RoundTwoObjects;
  SoundClipPtr loungeBgMusic;

  std::shared_ptr<objectLogic::LoungeSlotData> slotsData;
  Guid _countdown;
  bool _isLeaving = false;

  // The macro refers to the members by name, so a renamed field must be renamed here too. The slot
  // data, the countdown and the leaving flag are not listed, being state of the running scene.
  BOOST_DESCRIBE_CLASS(LoungeManager, (PopupBase), (), (),
                       (parentObj, loungeTutorialController, loungeLogoButton, CollectionRoomHeaderButton,
                        informationButton, SlotsContainer, informationPrefab, collectionRoomsPortal,
                        RoomBonusCoinCollector, LoungeTimerText, RoundTwoObjects, loungeBgMusic))
};

// Explains the lounge on a few pages.
class LoungeInformation : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void CloseAndUnload() { DestroyAfterOutro(animator, "Popup_FromTop_Outro"); }

 private:
  static constexpr int Pages = 6;

  Ref<Assets::SimpleSlider::Scripts::Slider> Slider;
  Ref<Button> CloseButton;
  Ref<Animator> animator;
  BOOST_DESCRIBE_CLASS(LoungeInformation, (PopupBase), (), (), (Slider, CloseButton, animator))
};
