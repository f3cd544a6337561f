// The pieces of the map, and the marker that travels over them. It always comes to rest on the piece of the stage
// that is being played.
#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "features/key_games/mini_game/general/MiniGameCoreManager.h"

namespace Features::MiniGame {

class MiniGameProgressionPart : public Component {
 public:
  Event<> OnUnlockWithAnimation, OnUnlockIdle;

  void UnlockPartWithAnimation();
  void UnlockedPartIdle();
  void ShowFinishedIndicator() { FinishedIndicator->GetObject().SetActive(true); }

 private:
  static constexpr const char *UNLOCK_PART = "UnlockPart", *UNLOCKED_IDLE = "UnlockedIdle";

  Ref<Animator> PartAnimator;
  Ref<Image> FinishedIndicator;
  BOOST_DESCRIBE_CLASS(MiniGameProgressionPart, (Component), (), (), (PartAnimator, FinishedIndicator))
};

// A piece of the way without a stage, which is unlocked together with another.
class MiniGameEmptyProgressionPart : public MiniGameProgressionPart {
 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Ref<MiniGameProgressionPart> AfterThisProgressionPart;
  BOOST_DESCRIBE_CLASS(MiniGameEmptyProgressionPart, (MiniGameProgressionPart), (), (), (AfterThisProgressionPart))
};

class MiniGameProgressionPartsControl : public Component {
 public:
  Event<> OnPlayerMarkerReachedPos;

  void UpdateSetup(const Ref<MiniGameCoreManager>& manager);
  void ShowWhereItWas(const Ref<MiniGameCoreManager>& manager);  // until the move may begin

 private:
  using Part = Ref<MiniGameProgressionPart>;

  int Stage() const;  // the last piece, once the event is finished
  bool IsAdvancing() const;
  Part GetPartByIndex(int index) const;
  void ShowFinishedIndicators(int stage);
  void TurnMarker(int stage);
  void PlaceMarker(int stage);
  void DoUnlockAnimationForPartByIndex(int index);
  void MoveFromPreviousStage(int stage);
  void DoMovePlayerMarkToPartPos(const Part& part, double seconds);

  Ref<Object> exploreParentBtn, playerMarker;
  float playerMarkscaleFactorBy = -0.8f;
  std::vector<Part> parts;
  std::vector<int> stageIndexesToScaleAfterPassed;
  SoundControlPtr _sailingSound, _playerMarkerMovesSound, _nextEncounterSound;

  Ref<MiniGameCoreManager> _miniGameCoreManager;
  bool _flippedOnce = false;
  BOOST_DESCRIBE_CLASS(MiniGameProgressionPartsControl, (Component), (), (),
                       (exploreParentBtn, playerMarker, playerMarkscaleFactorBy, parts, stageIndexesToScaleAfterPassed,
                        _sailingSound, _playerMarkerMovesSound, _nextEncounterSound))
};

}  // namespace Features::MiniGame
