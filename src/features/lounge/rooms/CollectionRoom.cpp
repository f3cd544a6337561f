/*
 * Draws a room as a row of numbered items that are hidden, waiting or collected, and plays the
 * unlocking of new ones. The items are sorted by number, so a mere count of collected items tells
 * which to show. For new items, ShowItems comes first and puts them in waiting, then
 * DoUnlockedItemsAnimation releases them one by one. The completion effect is shown when no item
 * is hidden.
 */
#include "features/lounge/rooms/CollectionRoom.h"

#include <charconv>

#include "core/CameraTypes.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/widgets/Layout.h"
#include "features/lounge/LoungeHelp.h"
#include "records/design/DesignSections.h"
#include "slots/tiles/LobbyStage.h"
#include "sound/VoraSoundManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(CollectableItem);
REGISTER_COMPONENT(CollectionRoom);

// ---- An item

void CollectableItem::Init() {
  // Either the item's enabling or the room may come first; the work is done once.
  if (std::exchange(init, true)) return;
  const std::string& name = GetObject().name;
  // Leading digits are enough: "12" and "12b" both give 12. A name such as "b12" gives an error,
  // and the item keeps number 0, without motion or a button.
  if (std::from_chars(name.data(), name.data() + name.size(), itemdId).ec != std::errc{})
    return log::Error("{0}: Error initiating collection item {1}, error -> {2}", "CollectableItem", name,
                      "its name is no number");
  auto& design = LoungeHelp::Design();
  if (design.isCollectableItemAnimatable) animator = Get<Animator>();
  if (animator) Hide();
  if (!design.isCollectableItemClickable) return;
  Get<Image>()->takesTouches = true;
  GetObject().GetOrAdd<Button>()->OnPress.Add(this, &CollectableItem::OnPress);
}

void CollectableItem::OnEnabled() {
  Init();
  // Sets the last state again at each enabling; before there is one, isLocked decides.
  setAnimationState(!currentAnimationState.empty() ? currentAnimationState : isLocked ? LOCKED : COLLECTED);
}

void CollectableItem::OnPress() {
  if (isLocked) return;
  Utils::PlaySound(PRESS_SOUND);
  if (animator) animator->SetTrigger(PRESS_ANIM);
}

void CollectableItem::Hide() {
  isLocked = true;
  setAnimationState(LOCKED);
}

void CollectableItem::Show() {
  isLocked = false;
  setAnimationState(COLLECTED);
}

void CollectableItem::DoUnlockAnimation() {
  isLocked = false;
  setAnimationState(UNLOCKED);
}

// One that may not move takes its new look at once.
void CollectableItem::setAnimationState(const std::string& state) {
  if (state.empty()) return;
  // Kept even without an Animator, so OnEnabled can apply it later.
  currentAnimationState = state;
  // Asked for anew because the animator field stays empty for items that may not move, which still
  // need their look changed.
  auto looks = Get<Animator>();
  if (!looks) return;
  looks->ResetAllTriggers();
  looks->SetTrigger(!animator && state == UNLOCKED ? COLLECTED : state);
}

float CollectableItem::GetUnlockAnimationDuration() const {
  return animator ? Utils::GetAnimationDuration(animator, "PuzzlePieceAssemble_Intro") : 0.5f;
}

// ---- The room

void CollectionRoom::OnStart() {
  if (modifiedSlider) modifiedSlider->OnMovedPage.Add(this, &CollectionRoom::OnMovedPage);
  FitToScreen();
}

void CollectionRoom::Init() {
  if (std::exchange(isInit, true)) return;
  for (auto& item : Items) item->Init();
  // Only after every Init, which reads the numbers. ShowItems relies on this order.
  std::ranges::stable_sort(Items, {}, [](auto& item) { return item->itemdId; });
}

// For rooms that fill the screen.
void CollectionRoom::FitToScreen() {
  auto layout = Get<LayoutItem>();
  if (!layout || !LobbyStage::Instance) return;
  auto screen = Utils::GetCurrentDeviceType(LobbyStage::Instance->GetMainCamera());
  layout->wanted.x = screen == CameraTypes::WIDE_PHONE ? 2340 : screen == CameraTypes::PHONE ? 1980 : 1920;
}

void CollectionRoom::OnMovedPage(int) {
  // An effect that is off must not be switched on by a page move.
  if (!CollectionCompletedObject || !CollectionCompletedObject->IsActive()) return;
  ToggleCompletionEffect(false);
  After(speed, this, [this] { ToggleCompletionEffect(true); });
}

void CollectionRoom::ShowItems(int collected, const std::vector<int>& newIds) {
  Init();
  if (collected == 0) return HideAll();
  auto isNew = [&](auto& item) { return std::ranges::count(newIds, item->itemdId) > 0; };
  // With 5 collected and new ids 4 and 5, older is 3: items 1 to 3 are shown, 4 and 5 wait, and a
  // sixth is hidden.
  auto older = collected - std::ranges::count_if(Items, isNew);
  bool isAnyHidden = false;
  for (auto& item : Items) {
    if (isNew(item)) {
      item->ShowNow();
    } else if (older-- > 0) {
      item->Show();
    } else {
      item->Hide();
      isAnyHidden = true;
    }
  }
  ToggleCompletionEffect(!isAnyHidden);
}

void CollectionRoom::ShowAsCompleted() {
  ShowAll();
  ToggleCompletionEffect(true);
}

void CollectionRoom::ShowAll() {
  Init();
  for (auto& item : Items) item->Show();
}

void CollectionRoom::HideAll() {
  Init();
  for (auto& item : Items) item->Hide();
  ToggleCompletionEffect(false);
}

void CollectionRoom::ToggleCompletionEffect(bool state) {
  if (CollectionCompletedObject) CollectionCompletedObject->SetActive(state);
}

void CollectionRoom::DoUnlockedItemsAnimation(const std::vector<int>& newIds) {
  // ShowItems does not count waiting items as hidden and may have switched the effect on.
  ToggleCompletionEffect(false);
  int seconds = 0;
  for (int id : newIds) {
    auto found = std::ranges::find(Items, id, [](auto& item) { return item->itemdId; });
    if (found == Items.end()) continue;
    // Ids 4 and 7 unlock after one and two seconds; an id without an item takes up no second.
    After(++seconds, this, [this, item = *found] {
      item->DoUnlockAnimation();
      PlayEffect(MiniatureUnlockedSound);
    });
    // Numbers are taken to run from 1, so among 8 items id 8 is the last and brings the effect
    // back.
    if (id == std::ssize(Items))
      After((*found)->GetUnlockAnimationDuration() + 1.5, this, [this] { ToggleCompletionEffect(true); });
  }
}
