/*
 * Turns one stamp's record into what its place on the page shows. SetStamp reduces the record to
 * two flags, waiting for its reveal or collected, and ShowState combines them with the genie's
 * flags into one animator trigger. PlayCollectAnimation moves a stamp from the first flag to the
 * second. SetStamp has to come first, since the other steps read stampData.
 */
#include "features/albums/screens/AlbumStamp.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/screens/AlbumController.h"
#include "player/prizes/StampRules.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(AlbumStamp);

void AlbumStamp::SetStamp(const StampPtr& stamp, Action<AlbumStamp&> onClick) {
  stampData = stamp;
  GetObject().name = stamp->name;
  _collectedStamp->InitCollectedStamp(*stamp);
  StampName->Set(stamp->name);
  AlbumHelp::ShowFirst(_starsImages, StampRules::GetStarsCount(stamp->stampType));

  // Unseen wins over owned: a new stamp is drawn as empty, without graphics or badge, until
  // PlayCollectAnimation reveals it.
  isDisplayed = stamp->IsUnseen();
  isCollected = stamp->IsOwned() && !isDisplayed;
  StampAnimationGraphics->SetActive(isCollected);
  setNotificationText(isCollected ? stamp->count : 0);
  // The genie flag is read at the press, not here, so the button needs no new handler when a genie
  // comes or goes.
  StampButton->OnPress.Add(this, [this, onClick] { isWildGenieActive ? OnStampButtonClicked(*this) : onClick(*this); });
}

void AlbumStamp::OnEnabled() {
  if (!stampData) return;
  _newNotification->SetActive(false);
  ShowState();
}

// The badge counts spare copies: 3 gives "+2", while 1 and 0 ask for no badge.
void AlbumStamp::setNotificationText(int amount) {
  AlbumHelp::ShowBadge(NotificationStamp, amount > 1, Format("+{0}", amount - 1));
}

void AlbumStamp::Trigger(const char* name) const {
  Get<Animator>()->ResetAllTriggers();
  Get<Animator>()->SetTrigger(name);
}

// A genie with a definite type marks missing stamps of its kind and dims the rest. With no genie,
// with type None, or for the selected stamp, only isCollected decides.
void AlbumStamp::ShowState() {
  bool isPicky = isWildGenieActive && _genieType != WildGenieType::None && !isCurrentlySelectedByWildGenie;
  bool isWanted = !isCollected && AlbumController::GetGenieTypeForStampType(stampData->stampType) == _genieType;
  if (isPicky) return Trigger(isWanted ? GENIE_MARK : GENIE_DISABLE);
  Trigger(isCollected ? COLLECTED : RESET);
}

// ---- The reveal

float AlbumStamp::GetCollectAnimationDuration() const {
  return Utils::GetAnimationDuration(Get<Animator>(), stampData->isSticky ? GLOSSY_STAMP_INTRO : STAMP_INTRO);
}

// The exchange makes a second call do nothing. A stamp that was already collected but set to wait
// again is revealed without the "new" mark.
void AlbumStamp::PlayCollectAnimation() {
  if (!std::exchange(isDisplayed, false)) return;
  bool isNew = !std::exchange(isCollected, true);
  StampAnimationGraphics->SetActive(true);
  NotificationStamp->SetActive(false);
  Trigger(COLLECT);
  float seconds = GetCollectAnimationDuration();
  AlbumHelp::PlayAfter(seconds - 0.5, this, StampCollectedSound);
  After(seconds, this, [this, isNew] {
    setNotificationText(stampData->count);
    _newNotification->SetActive(isNew);
    ShowState();
  });
}

// ---- The genie

void AlbumStamp::SetAsGenieDisabledStamp() {
  isWildGenieActive = true;
  ShowState();
}

void AlbumStamp::SetAsGenieReplaceableStamp() {
  WithGenieType(WildGenieType::None).SetAsGenieDisabledStamp();
}

void AlbumStamp::ToggleGenieMarkOnStamp(bool isMarked) {
  _genieMark->SetActive(isMarked);
  isMarked ? Trigger(GENIE_MARK) : ShowState();
}

// The flags must be cleared first: ToggleGenieMarkOnStamp(false) ends in ShowState, which would
// otherwise dim or mark the stamp once more.
void AlbumStamp::setStampButtonPostWildGenie() {
  isWildGenieActive = isCurrentlySelectedByWildGenie = false;
  ToggleGenieMarkOnStamp(false);
}
