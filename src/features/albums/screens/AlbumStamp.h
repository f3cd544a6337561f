// A stamp's place on a page: empty, waiting for its reveal, or filled. A genie dims those that it can't grant.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/albums/CollectedStamp.h"

class AlbumStamp : public Designed {
 public:
  static inline Event<AlbumStamp&> OnStampButtonClicked;  // while a genie is there

  void SetStamp(const StampPtr& stamp, Action<AlbumStamp&> onClick);
  const StampPtr& GetStampData() const { return stampData; }
  int GetStampID() const { return stampData->stampId; }
  const Ref<Button>& GetButton() const { return StampButton; }
  bool IsCollected() const { return isCollected; }

  bool IsDisplayed() const { return isDisplayed; }  // it waits for its reveal: not what the record means by it
  void setForStampDisplay(bool waits) { isDisplayed = waits; }
  void PlayCollectAnimation();
  float GetCollectAnimationDuration() const;

  AlbumStamp& WithGenieType(WildGenieType genie) { return _genieType = genie, *this; }
  void SetAsGenieDisabledStamp();     // unless it is missing, and of the genie's kind
  void SetAsGenieReplaceableStamp();  // the album is complete: any will do
  void ToggleGenieMarkOnStamp(bool isMarked);
  void ToggleSelectedByWildGenie(bool isSelected) { isCurrentlySelectedByWildGenie = isSelected; }
  void setStampButtonPostWildGenie();

 protected:
  void OnEnabled() override;

 private:
  static constexpr const char *STAMP_INTRO = "Stamp_Intro", *GLOSSY_STAMP_INTRO = "GlossyStamp_Intro";
  static constexpr const char *COLLECT = "Collect", *COLLECTED = "Collected", *RESET = "Reset",
                              *GENIE_MARK = "GenieMark", *GENIE_DISABLE = "GenieDisable";

  void setNotificationText(int amount);
  void ShowState();
  void Trigger(const char* name) const;

  Ref<Text> StampName;
  Ref<Object> StampAnimationGraphics, NotificationStamp, _newNotification, _genieMark;
  Ref<Button> StampButton;
  std::vector<Ref<Object>> _starsImages;
  Ref<CollectedStamp> _collectedStamp;
  SoundClipPtr StampCollectedSound;

  StampPtr stampData;
  WildGenieType _genieType = WildGenieType::None;  // none, while a genie is there: it takes any
  bool isCollected = false, isDisplayed = false;
  bool isWildGenieActive = false, isCurrentlySelectedByWildGenie = false;

  BOOST_DESCRIBE_CLASS(AlbumStamp, (Designed), (), (),
                       (StampName, StampAnimationGraphics, NotificationStamp, _newNotification, _genieMark, StampButton,
                        _starsImages, _collectedStamp, StampCollectedSound))
};
