// Lays locks over the features that new players don't have yet, and breaks them when their level is reached.
#pragma once

#include "core/Names.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/UIRestrictionsEvents.h"

namespace objectLogic {
class User;
}

// The server calls the features by these names, in any letter case.
BOOST_DEFINE_ENUM_CLASS(UIRestrictionsType, ENVELOPES, PIGGYBANK, SCRATCHCARDS, TOURNAMENTS, NEW_INBOX, VIP)

struct UiRestrictionObj {
  bool IsLocked = false;
  bool IsBreaked = false;          // for good, or about to be once the break is shown
  bool DidBreakAnimation = false;  // it was shown
  UIRestrictionsType ObjType = UIRestrictionsType::ENVELOPES;
  SpritePtr OriginSprite;  // of the button, while it is not locked
  Ref<Object> LockIcon;
  Ref<Animator> LockSmallPopup;  // the hint that a tap on the lock shows
  Ref<Button> Btn;
  Ref<Image> Img;
  Ref<Object> BreakingLockObj;  // its first child plays how the lock breaks
  Ref<Text> UnlockLevelText;
  int OldEconomyUnlockLevel = 0;
  Job HintsEnd;
  BOOST_DESCRIBE_CLASS(UiRestrictionObj, (),
                       (ObjType, OriginSprite, LockIcon, LockSmallPopup, Btn, Img, BreakingLockObj, UnlockLevelText,
                        OldEconomyUnlockLevel),
                       (), ())
};

// Locking and unlocking take the presses off a feature's button. Its owner adds its own again on OnUnlockedUI.
class UIRestrictionsController : public Component, public UIRestrictionsEvents {
 public:
  Event<UIRestrictionsType> OnUnlockedUI, OnLockedUI;

  void Setup(const objectLogic::User& data);  // after each login
  bool IsTypeUnlocked(UIRestrictionsType type) const;
  static bool IsLobbyBtnARestrictedType(UIRestrictionsType type);
  bool CheckIfBreaked(const std::string& type) const;
  void OnBtnClick(const std::string& name);
  void DoLockBreakAnimation(UiRestrictionObj& item);
  void Unlock(UiRestrictionObj& item);
  void CheckForNewResults(const std::vector<std::string>& unlocked);
  void CheckForBreakingLocksViaPlayerPrefs(const std::string& scene);
  void ResetPrefs();

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void ForgetLocks();
  void BreakLocksExcept(const std::vector<std::string>& locked);
  void Lock(UiRestrictionObj& item);
  void Announce(UiRestrictionObj& item, const std::string& feature);

  std::vector<UiRestrictionObj> uiRestrictionObjs;
  int _player = 0;
  BOOST_DESCRIBE_CLASS(UIRestrictionsController, (Component), (OnBtnClick, ResetPrefs), (), (uiRestrictionObjs))
};
