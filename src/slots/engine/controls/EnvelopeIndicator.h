// The album on the controls bar: which envelope the bet can win, how far it is to the best one, and the booster.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"

class BoosterVisualController;
class UIRestrictionsController;
enum class UIRestrictionsType;

// The progress bar with the marks for one number of bets.
struct FillProgressionObject {
  Ref<Object> FillBase;
  Ref<Image> FillProgression;
  BOOST_DESCRIBE_CLASS(FillProgressionObject, (), (FillBase, FillProgression), (), ())
};

class EnvelopeIndicator : public Component {
 public:
  void Prepare();  // once the machine has its game data
  void Check(bool show);
  void Toggle(bool show, bool doImmediate = false);
  void ShowBooster();  // of the machine's game data
  void Disable();

  // The last of the ascending bets that this one reaches, or -1.
  static int QualifiedIndex(const std::vector<std::int64_t>& qualifiedBets, std::int64_t bet);

 protected:
  void OnCreated() override;

 private:
  bool IsUnlocked() const;
  void OnLocked(UIRestrictionsType type);
  void OnUnlocked(UIRestrictionsType type);
  void OnChangedBet();
  bool Refresh();
  void ChooseProgressBar();
  void ShowEnvelope(int index);
  void ShowProgress(int index);
  void ShowProgressWidget(bool show);

  Ref<Object> NewStampsBetIndicator;  // slides out when the bet changes
  Ref<Image> EnvelopeIcon, NewIndicatorProgressionFillImage;
  std::vector<Ref<Object>> StarObjects, ProgressBarStarObjects;
  Ref<Animator> EnvelopeProgressionAnimator;  // on the widget that stays
  Ref<Particles> EnvelopeProgressionParticles;
  std::vector<FillProgressionObject> EnvelopeProgressionFill;  // for three bets, four bets, and so on
  Ref<BoosterVisualController> albumBooster;
  Ref<Object> albumBoosterNotification;

  Ref<UIRestrictionsController> _uiRestrictionsController;
  Ref<Image> _envelopeProgressionFill;
  int _previousEnvelopeIndex = -1;
  Tween _slide;
  BOOST_DESCRIBE_CLASS(EnvelopeIndicator, (Component), (), (),
                       (NewStampsBetIndicator, EnvelopeIcon, NewIndicatorProgressionFillImage, StarObjects,
                        ProgressBarStarObjects, EnvelopeProgressionAnimator, EnvelopeProgressionParticles,
                        EnvelopeProgressionFill, albumBooster, albumBoosterNotification))
};
