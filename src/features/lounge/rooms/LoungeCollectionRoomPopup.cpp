/*
 * Shows the collection rooms as pages, in two forms that share RoomPagesPopup and differ in their
 * rules, music and log texts. Open binds the buttons, draws the rooms, plays the unlocking of new
 * items in the shown one and then connects the page controls. Every page move ends in movedPage,
 * which updates music and panels. Three members guard the flow: _press against a second press,
 * _isClosing against rules opening during the outro, and _music against restarting the same clip.
 */
#include "features/lounge/rooms/LoungeCollectionRoomPopup.h"

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "features/infinite/InfiniteChallengesEvents.h"
#include "features/infinite/InfiniteChallengesListener.h"
#include "features/lounge/LoungeDataManager.h"
#include "features/lounge/LoungeHelp.h"
#include "features/lounge/LoungeListener.h"
#include "kit/OnePress.h"
#include "records/AssetBundleControllerType.h"
#include "screens/RulesOf.h"
#include "screens/TimeIsUp.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(RoomPagesPopup);
REGISTER_COMPONENT(LoungeCollectionRoomPopup);
REGISTER_COMPONENT(PuzzleCollectionsRoomPopup);
REGISTER_COMPONENT(PuzzleInfoController);

// ---- Coming and going

void RoomPagesPopup::initPopup(const AnyData& data) {
  PopupData->BundleType = AssetBundleControllerType::LOUNGE_COLLECTION_ROOMS;
  auto asked = data.As<LoungeCollectionRoomData>();
  // Data of another type close the pop-up the usual way, so the opener still gets its response.
  if (!asked) return unloadAndDestroy();
  try {
    Open(*asked);
  } catch (const std::exception& error) {
    log::Error(GetComplaints().cannotOpen + ExceptionText(error));
    unloadAndDestroy();
  }
}

void RoomPagesPopup::Open(const LoungeCollectionRoomData& data) {
  BindButtons();
  LoungeHelp::ShowAll({RoundTwoObjectsContainer}, LoungeListener::Instance->IsRoundTwoActiveForItemsCollections());
  PlayMusic(collectionRoomsBgSound);
  // With 6 rooms, index 9 opens room 5 and -1 opens room 0. The inner max keeps the upper bound
  // from falling below 0 when there are no rooms, which std::clamp requires.
  int room = std::clamp<int>(data.currentCollectionIndex, 0, std::max<int>(std::ssize(collectionRoomsUI) - 1, 0));
  // Before SetUpPages, so a page event raised while moving to the first room finds no handler yet;
  // openCollectionRoom calls movedPage itself.
  openCollectionRoom(room, data.newItemsIDs);
  SetUpPages(room);
  Get<Animator>()->SetTrigger(START);
  LoungeHelp::OnEventEnd(this, {this, [this] { UIlogic::CloseAtTheEnd(*this); }});
  // Items unlock one second apart, so 3 new ones are through after 3 and the rules wait until 5.
  // Without new items there is no wait.
  double untilItemsAreSeen = data.newItemsIDs.empty() ? 0 : 2 + static_cast<double>(data.newItemsIDs.size());
  After(untilItemsAreSeen, this, {this, &RoomPagesPopup::ShowRulesOnce});
}

void RoomPagesPopup::ShowRulesOnce() {
  // The timer may run out while the outro plays. Of the stored key only its presence counts, not
  // its value.
  if (_isClosing || Preferences::Has(ConstPlayerPrefs::PUZZLES_INFO_FIRST_TIME)) return;
  OnClick_Info();
  Preferences::SetInt(ConstPlayerPrefs::PUZZLES_INFO_FIRST_TIME, 1);
}

void RoomPagesPopup::BindButtons() {
  auto bind = [this](const Ref<Button>& button, Action<> deed) {
    if (!button) return;
    // The handler outlives this call, so it copies the button and the deed.
    button->OnPress.Add(this, [=, this] {
      // While _press is set, a press on any of the three buttons is ignored, so two deeds cannot
      // be started together. The deed waits for the press animation.
      if (!_press) _press = After(Utils::DoPressAnimation(button), this, deed);
    });
  };
  bind(InformationButton, {this, &RoomPagesPopup::OnClick_Info});
  bind(BackButton, {this, &RoomPagesPopup::OnClick_Info_Close});
  bind(CloseButton, {this, &RoomPagesPopup::unloadAndDestroy});
  // Hidden until toggleInformationPopup shows it along with the rules.
  if (BackButton) BackButton->GetObject().SetActive(false);
}

void RoomPagesPopup::SetUpPages(int room) {
  int count = static_cast<int>(collectionRoomsUI.size());
  // Each page control is optional, and the handlers are added only to those that exist.
  if (HorizontalScrollSnap) {
    HorizontalScrollSnap->MovedPage.Add(this, &RoomPagesPopup::movedPage);
    HorizontalScrollSnap->DraggedPage.Add(this, &RoomPagesPopup::movedPage);  // a slow drag is no step
  }
  if (slider) slider->InitSlider(count);
  if (!modifiedSlider) return;
  // Initialize waits for the slider's own start; count and room are copied for that later call.
  modifiedSlider->OnInitializeStart.Add(this, [=, this] { modifiedSlider->Initialize(count, room); });
  modifiedSlider->OnMovedPage.Add(this, &RoomPagesPopup::movedPage);
  modifiedSlider->OnEndDragCall.Add(this, &RoomPagesPopup::movedPage);
}

void RoomPagesPopup::unloadAndDestroy() {
  // Set at once and not after the outro, so that ShowRulesOnce sees it in between.
  _isClosing = true;
  // Sounds stop and the response is given only once the outro is over, and both come before the
  // destruction.
  DestroyAfterOutro(Get<Animator>(), OutroClip(), {this, [this] {
                                                     StopBackgroundSounds();
                                                     DialogResponse(true);
                                                     DestroyPopup();
                                                   }});
}

// Without the key, the rules open by themselves again the next time.
void RoomPagesPopup::DeletePrefs() {
  Preferences::Delete(ConstPlayerPrefs::PUZZLES_INFO_FIRST_TIME);
}

// ---- The rooms

void RoomPagesPopup::openCollectionRoom(int room, const std::vector<int>& newIds) {
  updateCollectionsItemsUI(room, newIds);
  if (HorizontalScrollSnap) HorizontalScrollSnap->SetSpsefhic(room);
  // Called directly, so music and panels are set even where there is no scroll control.
  movedPage(room);
}

// The collections may have begun anew since the items came: then there is nothing to unlock.
void RoomPagesPopup::updateCollectionsItemsUI(int shownRoom, const std::vector<int>& newIds) {
  auto& rooms = LoungeDataManager::Instance->GetAllCollectionRoomData();
  // A difference is logged but does not stop the drawing; only a missing record does, further
  // down.
  if (rooms.size() != collectionRoomsUI.size()) log::Error(GetComplaints().otherRoomCount);
  for (int index = 0; index < std::ssize(collectionRoomsUI); ++index) {
    // With 6 views and 5 records, views 0 to 4 are drawn and the loop ends at index 5. Surplus
    // records are simply not drawn.
    if (index == std::ssize(rooms))
      return log::Error(GetComplaints().cannotDraw + Format("there is no room {0}", index));
    auto& view = collectionRoomsUI[index];
    // New items belong to the shown room only; the other rooms are drawn at rest.
    bool hasNews = index == shownRoom && !newIds.empty() && rooms[index].CurrentItems > 0;
    if (hasNews) {
      // Must come before the animation, as it puts the new items into the waiting state that they
      // unlock from.
      view->ShowItems(rooms[index].CurrentItems, newIds);
      view->DoUnlockedItemsAnimation(newIds);
    } else if (rooms[index].IsCompleted) {
      view->ShowAsCompleted();
    } else {
      view->ShowItems(rooms[index].CurrentItems, {});
    }
  }
}

void RoomPagesPopup::movedPage(int room) {
  playCollectionRoomSound(room);
  updateInformationPanel(room);
}

void RoomPagesPopup::updateInformationPanel(int room) {
  auto& panels = CollectionInformationPanels;
  if (panels.empty()) return log::Error(GetComplaints().noPanels);
  // A single panel follows the page. Several panels stand for one room each: three of them get
  // rooms 0, 1 and 2, whichever page is shown.
  for (int own = 0; auto& panel : panels) panel->UpdatePanelUI(panels.size() == 1 ? room : own++);
}

void RoomPagesPopup::PlayMusic(const SoundClipPtr& clip) {
  // Pages that share a clip let it play on without a restart.
  if (clip == _music) return;
  // The exchange records the new clip and hands the old one to StopMusic in one step.
  LoungeHelp::StopMusic(std::exchange(_music, clip));
  LoungeHelp::PlayMusic(clip, GetObject());
}

void RoomPagesPopup::toggleInformationPopup(bool state) {
  popupAnimator->SetTrigger(state ? "Info" : "Rooms");
  if (BackButton) BackButton->GetObject().SetActive(state);
}

// ---- As rooms

RoomPagesPopup::Complaints LoungeCollectionRoomPopup::GetComplaints() const {
  // Filled by position, so the texts must keep the order of the fields in Complaints.
  return {"LoungeCollectionRoomPopup: Error opening collections popup ex: ",
          "LoungeCollectionRoomPopup: Data objects length doesn't match UI objects length!",
          "Error Update Collections Items UI. ex: ",
          "LoungeCollectionRoomPopup: array of 'CollectionInformationPanels' is empty!"};
}

// This may be a child pop-up itself, behind which another would wait.
void LoungeCollectionRoomPopup::OnClick_Info() {
  // Without a pop-up of their own, the rules are a state of this one's animator.
  if (!withInformationPopup) return toggleInformationPopup(true);
  PopupManager::ForceOpenPopup(RulesOf(*this, "LOUNGE", informationPopupPrefab));
}

void LoungeCollectionRoomPopup::toggleInformationPopup(bool state) {
  RoomPagesPopup::toggleInformationPopup(state);
  // The rules take touches only while they are shown.
  InformationPopupCanvasGroup->takesTouches = state;
}

void LoungeCollectionRoomPopup::playCollectionRoomSound(int room) {
  // Music by room is used only where no common sound is set; a room beyond the list keeps what is
  // playing.
  if (!collectionRoomsBgSound && room >= 0 && room < std::ssize(collecitonsBgMusic))
    PlayMusic(collecitonsBgMusic[room]);
}

// ---- As puzzles

void PuzzleCollectionsRoomPopup::initPopup(const AnyData& data) {
  RoomPagesPopup::initPopup(data);
  // Comes after the base has opened the rooms, and is sent only while both the challenges and the
  // collection models are active.
  if (InfiniteChallengesListener::IsInfiChallengesActive() && LoungeListener::IsCollectionModelsActive())
    ClientEventsHandler::SendEvent(InfiniteChallengesEvents::CollectionImpressionEvent);
}

RoomPagesPopup::Complaints PuzzleCollectionsRoomPopup::GetComplaints() const {
  return {"PuzzleCollectionsRoomPopup: Error opening collections popup, ex -> ",
          "PuzzleCollectionsRoomPopup: Data objects length doesn't match UI objects length!",
          "PuzzleCollectionsRoomPopup: Error updating Collections Items UI. ex -> ",
          "PuzzleCollectionsRoomPopup: Array of 'CollectionInformationPanels' is empty!"};
}

void PuzzleCollectionsRoomPopup::OnClick_Info() {
  if (PuzzleInformationPopup) PuzzleInformationPopup->OpenPopup();
}

void PuzzleCollectionsRoomPopup::OnClick_Info_Close() {
  if (PuzzleInformationPopup) PuzzleInformationPopup->CloseWithOutro();
  // Returns the animator to the rooms and hides the back button, even where there is no
  // PuzzleInformationPopup.
  toggleInformationPopup(false);
}

void PuzzleCollectionsRoomPopup::playCollectionRoomSound(int room) {
  if (collectionRoomsBgSound && room >= 0 && room < std::ssize(collectionsBgMusic)) PlayMusic(collectionsBgMusic[room]);
}

void PuzzleInfoController::initPopup(const AnyData&) {
  OnOnePress(CloseButton, this, {this, &PuzzleInfoController::OnClickedCloseBtn});
  anim->SetTrigger(START);
}

void PuzzleInfoController::OnClickedCloseBtn() {
  anim->SetTrigger(END);
  // Leaves the end animation 0.7 seconds before the destruction.
  After(0.7, this, {this, &PopupBase::DestroyPopup});
}
