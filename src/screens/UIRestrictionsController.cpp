/*
 * Keeps a lock state for each entry of uiRestrictionObjs and moves it from locked to broken to
 * shown as broken. Setup decides at login which entries are locked; CheckForNewResults marks what
 * a spin has reached. The opening itself often comes later, on a scene change, after a popup's
 * answer or at the next tap, and ends in Unlock, the one place that clears IsLocked. Callbacks
 * hold references to the entries, so the vector must not grow or shrink while a shake, a hint or a
 * popup is pending.
 */
#include "screens/UIRestrictionsController.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/basics/Words.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Preferences.h"
#include "network/Neighbours.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "screens/Neighbours.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(UIRestrictionsController);

namespace {

// The bound is inclusive: at level 11 the server's list still locks, at 12 everything opens
// whatever the list says.
constexpr int LastLevelWithLocks = 11;
constexpr float HintSeconds = 1;

// The server's letter case doesn't matter here: "Tournaments" finds TOURNAMENTS, and a word that
// fits no entry is simply passed over.
bool IsNamed(const UiRestrictionObj& item, const std::string& feature) {
  return IsSameWord(feature, NameOf(item.ObjType));
}

// These two wait for the answer of their popup; the others break at once in the lobby or on the
// next scene change.
bool BreaksWithItsNews(const UiRestrictionObj& item) {
  return item.ObjType == UIRestrictionsType::PIGGYBANK || item.ObjType == UIRestrictionsType::ENVELOPES;
}

// Only hidden for good it stays so: a lobby that is shown anew forgets its clips.
Job PlayAndHide(const Ref<Animator>& animator, const char* clip, const Ref<Object>& object) {
  // The job is handed back so that a caller can kill the hiding before the clip has ended.
  animator->Play(clip);
  return After(Utils::GetAnimationDuration(animator, clip), object, [object] { object->SetActive(false); });
}

void Remember(const std::string& feature) {
  Preferences::SetText(feature, feature);
  Preferences::Flush();
}

}  // namespace

void UIRestrictionsController::OnEnabled() {
  // The event is shared by all, so OnDisabled has to take this listener off again. What a spin
  // reaches in between goes unheard, and the next Setup makes up for it.
  OnFeaturesReached.Add(this, &UIRestrictionsController::CheckForNewResults);
  ShownScene::MovedScene.Add(this, &UIRestrictionsController::CheckForBreakingLocksViaPlayerPrefs);
}

void UIRestrictionsController::OnDisabled() {
  OnFeaturesReached.Remove(this, &UIRestrictionsController::CheckForNewResults);
  ShownScene::MovedScene.Remove(this, &UIRestrictionsController::CheckForBreakingLocksViaPlayerPrefs);
}

// ---- Questions

bool UIRestrictionsController::IsTypeUnlocked(UIRestrictionsType type) const {
  // A type without an entry counts as not unlocked.
  return std::any_of(uiRestrictionObjs.begin(), uiRestrictionObjs.end(),
                     [type](auto& item) { return item.ObjType == type && !item.IsLocked; });
}

bool UIRestrictionsController::IsLobbyBtnARestrictedType(UIRestrictionsType type) {
  return type == UIRestrictionsType::SCRATCHCARDS || type == UIRestrictionsType::TOURNAMENTS ||
         type == UIRestrictionsType::NEW_INBOX;
}

// A word that isn't exactly an enum name counts as broken, and so does SCRATCHCARDS. A known type
// without an entry doesn't. This reads IsBreaked, which turns true before the lock is seen to
// break, while IsTypeUnlocked goes by IsLocked.
bool UIRestrictionsController::CheckIfBreaked(const std::string& type) const {
  auto known = ParseEnum<UIRestrictionsType>(type);
  if (!known || NameOf(*known) != type || *known == UIRestrictionsType::SCRATCHCARDS) return true;
  for (auto& item : uiRestrictionObjs)
    if (item.ObjType == *known) return item.IsBreaked;
  return false;
}

// ---- Locks

void UIRestrictionsController::Setup(const objectLogic::User& data) {
  if (!GameState::user || !GameState::user->levelInfo) return;
  int level = GameState::user->levelInfo->levelNum;
  // The new guid is stored and compared with the old one in one step. Flags left by another player
  // would harm the new one's locks: with a stale IsBreaked, the first tap would open a lock
  // instead of showing its hint.
  if (std::exchange(_player, data.guid) != data.guid) ForgetLocks();
  try {
    if (level <= LastLevelWithLocks) {
      // Whatever the list no longer names opens first, then the named ones are locked, also those
      // that are locked already.
      BreakLocksExcept(data.uiRestrictions);
      for (auto& feature : data.uiRestrictions)
        for (auto& item : uiRestrictionObjs)
          if (IsNamed(item, feature)) Lock(item);
      return;
    }
    // Entries that were never locked pass through here too, so OnUnlockedUI can be told for every
    // feature at each such login. IsBreaked is set before the shake, so a scene change can still
    // finish the job.
    for (auto& item : uiRestrictionObjs) {
      item.IsBreaked = true;
      DoLockBreakAnimation(item);
      if (item.ObjType == UIRestrictionsType::ENVELOPES && neighbours::areStampsAndAlbumDownloaded())
        neighbours::refreshAlbumIcon();
      Remember(NameOf(item.ObjType));
    }
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Error, error, "Failed to setup UiRestrictions");
  }
}

// The locks were another player's.
void UIRestrictionsController::ForgetLocks() {
  // With the icon hidden first, Unlock finds no visible lock and leaves the breaking object
  // hidden.
  for (auto& item : uiRestrictionObjs) {
    if (item.IsLocked && item.LockIcon) item.LockIcon->SetActive(false);
    if (item.IsLocked) Unlock(item);
    // Has to follow Unlock, which sets both flags.
    item.IsBreaked = item.DidBreakAnimation = false;
  }
}

// The player may have reached them on another device, or the news of it got lost.
void UIRestrictionsController::BreakLocksExcept(const std::vector<std::string>& locked) {
  // Asking for IsLocked keeps features that were never locked from being told as unlocked.
  for (auto& item : uiRestrictionObjs)
    if (item.IsLocked && std::ranges::none_of(locked, [&](auto& feature) { return IsNamed(item, feature); }))
      DoLockBreakAnimation(item);
}

// The button's own presses give way to the hint, and clearing them first keeps repeated logins
// from piling up handlers. IsBreaked stays as it is.
void UIRestrictionsController::Lock(UiRestrictionObj& item) {
  if (item.Btn) {
    item.Btn->OnPress.RemoveAll();
    item.Btn->OnPress.Add(this, [this, name = NameOf(item.ObjType)] { OnBtnClick(name); });
  }
  if (item.LockIcon) item.LockIcon->SetActive(true);
  item.IsLocked = true;
  if (item.UnlockLevelText) item.UnlockLevelText->Set(Format("Unlocks at level {0}", item.OldEconomyUnlockLevel));
  OnLockedUI(item.ObjType);
  OnUnlockedOrLockedUI(false);
}

void UIRestrictionsController::OnBtnClick(const std::string& name) {
  for (auto& item : uiRestrictionObjs) {
    if (NameOf(item.ObjType) != name) continue;
    // Unlock leaves IsBreaked set, so the next line skips the hint.
    if (item.IsBreaked && item.IsLocked) Unlock(item);  // the news of it was cleared away
    if (item.IsBreaked) continue;
    auto hint = item.LockSmallPopup;
    hint->GetObject().SetActive(true);
    hint->Play("ShowLocked");
    // Without this, taps at 0 and 0.9 seconds would lose the second hint at 1.0, when the first
    // one's wait runs out.
    item.HintsEnd.Kill();  // that of an earlier tap
    // The wait and then the hiding clip live in the same HintsEnd, so a new tap can stop either of
    // them.
    item.HintsEnd = After(HintSeconds, this,
                          [hint, &end = item.HintsEnd] { end = PlayAndHide(hint, "HideLocked", hint->GetObject()); });
    return;
  }
}

// ---- Breaking them

void UIRestrictionsController::CheckForNewResults(const std::vector<std::string>& unlocked) {
  try {
    for (auto& item : uiRestrictionObjs) {
      auto feature = std::ranges::find_if(unlocked, [&](auto& each) { return IsNamed(item, each); });
      if (feature == unlocked.end()) continue;
      // Set before anything is shown: the next scene change looks for entries that are broken but
      // not yet shown so.
      item.IsBreaked = true;
      if (item.ObjType == UIRestrictionsType::TOURNAMENTS)
        neighbours::refreshGameplayPanels();
      else
        Announce(item, *feature);
      // PIGGYBANK is stored by Setup alone, above the last level with locks.
      if (item.ObjType != UIRestrictionsType::PIGGYBANK) Remember(NameOf(item.ObjType));
      if (ShownScene::IsLobby() && !BreaksWithItsNews(item)) DoLockBreakAnimation(item);  // the player left in mid-spin
    }
  } catch (const std::exception& error) {
    log::Error(std::string("UIRestrictionsController - Failed to get spin response. ex: ") + error.what());
  }
}

void UIRestrictionsController::Announce(UiRestrictionObj& item, const std::string& feature) {
  auto popup = Popup::New()
                   ->WithParent(neighbours::mainCanvas())
                   ->WithPrefabResourcePath("Prefab/popups/Unlocked_Features_Popup")
                   ->WithData(feature)
                   ->WithNotification(PopupShowNotification::All)
                   ->WithName("UNLOCKED_UI_RESTRICTION")
                   ->WithBlackBackground(true);
  // The answer's bool is ignored, so confirming and closing both break the lock.
  if (BreaksWithItsNews(item)) popup->WithDialogResponse({this, [this, &item](bool) { DoLockBreakAnimation(item); }});
  PopupManager::addGlobalPopup(popup);
}

// Also opens a feature whose announcement is still unanswered. DidBreakAnimation, set by Unlock,
// keeps later scene changes from opening it again.
void UIRestrictionsController::CheckForBreakingLocksViaPlayerPrefs(const std::string&) {
  for (auto& item : uiRestrictionObjs) {
    if (item.IsBreaked && !item.DidBreakAnimation) DoLockBreakAnimation(item);
    if (item.ObjType == UIRestrictionsType::ENVELOPES && GameState::user && GameState::user->levelInfo &&
        GameState::user->levelInfo->levelNum > LastLevelWithLocks)
      neighbours::refreshAlbumIcon();
  }
}

// An entry without button or image is left as it is, and one whose lock nobody can see opens at
// once. Otherwise IsLocked stays true until the shake is done.
void UIRestrictionsController::DoLockBreakAnimation(UiRestrictionObj& item) {
  if (!item.Btn || !item.Img) return;
  if (!item.LockIcon || !item.LockIcon->IsActiveInScene()) return Unlock(item);
  Tween::ShakePosition(item.LockIcon, {10, 10}, 1.8, 16, 6).OnDone({this, [this, &item] { Unlock(item); }});
}

void UIRestrictionsController::Unlock(UiRestrictionObj& item) {
  if (item.Img && item.OriginSprite) item.Img->SetSprite(item.OriginSprite);
  if (item.Img) item.Img->material = nullptr;
  // Has to be read before the icon is switched off in the next line, or the breaking would never
  // be seen.
  bool isSeen = item.LockIcon && item.LockIcon->IsActiveInScene();
  if (item.LockIcon) item.LockIcon->SetActive(false);
  if (item.BreakingLockObj) item.BreakingLockObj->SetActive(isSeen);
  item.IsLocked = false;
  item.IsBreaked = item.DidBreakAnimation = true;
  // Comes before OnUnlockedUI, where the owner adds its own presses: cleared afterwards, those
  // would be lost.
  if (item.Btn) item.Btn->OnPress.RemoveAll();
  if (item.BreakingLockObj && item.BreakingLockObj->ChildCount() > 0)
    if (auto broken = item.BreakingLockObj->Child(0)->Get<Animator>())
      PlayAndHide(broken, "BreakingLock", item.BreakingLockObj);
  neighbours::refreshTopBar(NameOf(item.ObjType));
  OnUnlockedUI(item.ObjType);
  OnUnlockedOrLockedUI(true);
}

// Blanks the stored names only; locks and flags of the entries stay as they are.
void UIRestrictionsController::ResetPrefs() {
  log::logMsg(LogLevel::Log, "Reset UI UIRestrictionsController prefs");
  for (auto& item : uiRestrictionObjs) Preferences::SetText(NameOf(item.ObjType), "");
  Preferences::Flush();
}
