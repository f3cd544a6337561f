// The genie over the album's pages: the player taps a stamp and confirms, and the server grants it.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/albums/AlbumRecords.h"
#include "records/convertableObjects.h"

class AlbumStamp;

// Init has to come first, as it sets the callback and the genie's id that the later steps use. A
// derived genie changes only GenieType, which decides what stamps an unfinished album lets the
// player choose.
class WildGenieController : public Designed {
 public:
  // The body that RequestGenieWish posts. Boost.Describe knows only the members listed here, so a
  // new field has to join the list.
  struct WildGenieStampSelected : convertableObjects {
    int stampId = 0;
    std::string genieId;
    BOOST_DESCRIBE_CLASS(WildGenieStampSelected, (convertableObjects), (stampId, genieId), (), ())
  };
  using Wish = std::shared_ptr<objectLogic::GenieStampUsedResponse>;

  // The callback hears none when the wish has failed, or its time has ended.
  void Init(bool albumIsCompleted, Action<const Wish&> onEnd, std::string genieId, const DateTime& end);
  virtual WildGenieType GenieType() const { return WildGenieType::RegularWildGenie; }

 private:
  static constexpr const char *START = "Start", *END = "End", *WISH = "Wish";
  // Triggers of the bubble's animator. ALREADY_OWN_STAMP_TEXT is also used for a missing stamp
  // that belongs to another kind of genie.
  static constexpr const char *WELCOME_TEXT = "Text1", *ALREADY_OWN_STAMP_TEXT = "Text2", *CONFIRM_TEXT = "Text3";

  void PlayIntro();
  void OnStampButtonClickedHandler(AlbumStamp& stamp);
  void Select(const Ref<AlbumStamp>& stamp, std::string_view bubble);
  void ToggleButtons(bool areOn);
  void OnConfirm();
  void RequestGenieWish();
  void onGenieStampUsedResponse(Wish wish, std::shared_ptr<objectLogic::HttpAPIError> error);
  void Grant(const Wish& wish);
  void End(const Wish& wish);
  void OnTimeOut();
  void SayFarewell(const char* words);
  void OnAlbumClosing();
  void CloseGenie(float delay);

  Ref<Animator> ControllerAnimator, GenieAnimator, BubbleTextAnimator;
  Ref<Text> WelcomeText;
  Ref<Button> ConfirmButton, CancelButton;
  SoundClipPtr WildGenieConfirmSound;

  // isClosingGenie is set by CloseGenie and not taken back, so one object serves one visit.
  bool isAlbumCompleted = false, isClosingGenie = false;
  Action<const Wish&> onWildGenieEndCallback;
  std::string _genieId;
  // Empty while nothing is chosen. Change it through Select, or the mark and the buttons fall out
  // of step; Grant alone takes it out directly.
  Ref<AlbumStamp> selectedAlbumStamp;
  // The first holds off taps for a second, the second ends the visit at the genie's date unless
  // the player confirms before, and the third holds off taps while the last words are read.
  Job _tapPause, _timeOut, _farewell;

  BOOST_DESCRIBE_CLASS(WildGenieController, (Designed), (), (),
                       (ControllerAnimator, GenieAnimator, BubbleTextAnimator, WelcomeText, ConfirmButton, CancelButton,
                        WildGenieConfirmSound))
};

class DiamondGenieController : public WildGenieController {
  WildGenieType GenieType() const override { return WildGenieType::DiamondWildGenie; }
  BOOST_DESCRIBE_CLASS(DiamondGenieController, (WildGenieController), (), (), ())
};
