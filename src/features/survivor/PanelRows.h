// What the survivor's panel lists: a row for each player, and the line below which they burn.
#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "engine/text/Text.h"
#include "records/survivor/TournamentRoyalRecords.h"
#include "ui/widgets/VoraVerticalLayoutView.h"

namespace Vora::TournamentRoyal {

class TournamentRoyalPlayerView : public Component {
 public:
  enum class State { Safe = 0, Danger = 1, Burnt = 2 };

  bool IsPlayer = false;  // the local one
  std::string Guid;

  void SetPlayer(const TournamentRoyalPlayer& player);
  void UpdatePlayer(const TournamentRoyalPlayer& player);  // all but the picture
  void SetPlayerState(bool isBurnt, bool isInFire);
  State GetState() const { return _state; }
  bool IsZero() const { return _isZero; }
  std::int64_t ShownScore() const { return _previousScore; }  // of the local player
  void SetVisibility(bool isVisible);                         // of a copy that sticks to an edge
  void SetSiblingIndex(int index) { GetObject().SetIndex(index); }

 private:
  static constexpr const char *BurntTrigger = "Burnt", *DangerTrigger = "Danger", *SafeTrigger = "Safe";
  static constexpr const char* GemsAnimationTrigger = "Start";

  void SetLabels(const TournamentRoyalPlayer& player);
  void CheckForIncomingGemsAnimation(std::int64_t score);
  void PlayIncomingGemsAnimation();

  Ref<Image> _profileImage;
  Ref<Text> _rankLabel, _scoreLabel;
  Ref<Animator> _gemsAnimator;
  State _state = State::Safe;
  bool _isZero = true;
  std::int64_t _previousScore = 0;

  BOOST_DESCRIBE_CLASS(TournamentRoyalPlayerView, (Component), (), (),
                       (_profileImage, _rankLabel, _scoreLabel, _gemsAnimator))
};

class TournamentRoyalPanelFireZoneDivider : public Component {
 public:
  void ShowFireZone();
  void SetFireZoneAsActive();
  void EndFireZone();
  void SetSiblingIndex(int index) { GetObject().SetIndex(index); }
  void SetSiblingIndex();  // above those who burn when the current circle ends

 private:
  static constexpr const char *StartTrigger = "Start", *EndTrigger = "End", *ActiveTrigger = "Active";

  void ToggleFireZone(bool isInFireZone);
  void CenterToFireZone();
  Routine UpdateLayoutRoutine();
  void FocusOnFireZoneDivider();

  Ref<Animator> _animator;
  Ref<VoraVerticalLayoutView> _layoutView;
  float _focusSpeed = 2;  // seconds
  bool _isInFireZone = false;

  BOOST_DESCRIBE_CLASS(TournamentRoyalPanelFireZoneDivider, (Component), (), (), (_animator, _layoutView, _focusSpeed))
};

}  // namespace Vora::TournamentRoyal
