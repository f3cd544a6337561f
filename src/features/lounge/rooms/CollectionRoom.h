// One room of the collections, and the items that furnish it.
#pragma once

#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "sound/SoundControl.h"
#include "ui/widgets/pages/ModifyedSlider.h"

// Its object's name is its number in the room.
class CollectableItem : public Component {
 public:
  static constexpr const char *LOCKED = "Locked", *UNLOCKED = "Unlock", *COLLECTED = "Collected";

  int itemdId = 0;

  void Init();
  void Hide();
  void Show();
  void ShowNow() { setAnimationState(LOCKED); }  // a new one waits like this for its unlock
  void DoUnlockAnimation();
  void setAnimationState(const std::string& state);
  const std::string& State() const { return currentAnimationState; }
  float GetUnlockAnimationDuration() const;

 private:
  static constexpr const char *PRESS_ANIM = "Press", *PRESS_SOUND = "press";

  void OnEnabled() override;
  void OnPress();

  bool isLocked = false, init = false;
  Ref<Animator> animator;
  std::string currentAnimationState;
  BOOST_DESCRIBE_CLASS(CollectableItem, (Component), (), (), ())
};

class CollectionRoom : public Designed {
 public:
  void ShowItems(int collected, const std::vector<int>& newIds);  // items are collected in the order of their numbers
  void ShowAsCompleted();
  void ShowAll();
  void HideAll();
  void ToggleCompletionEffect(bool state);
  void DoUnlockedItemsAnimation(const std::vector<int>& newIds);

 private:
  void OnStart() override;
  void Init();
  void FitToScreen();
  void OnMovedPage(int page);

  std::vector<Ref<CollectableItem>> Items;
  SoundClipPtr MiniatureUnlockedSound;
  Ref<Object> CollectionCompletedObject;
  Ref<ModifyedSlider> modifiedSlider;
  float speed = 0.3f;  // until the completion effect is back after a page has moved
  bool isInit = false;
  BOOST_DESCRIBE_CLASS(CollectionRoom, (Designed), (), (),
                       (Items, MiniatureUnlockedSound, CollectionCompletedObject, modifiedSlider, speed))
};
