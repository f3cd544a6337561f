// How quest points reach the player: they fly to a counter, which counts them.
#pragma once

#include "core/Names.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "kit/JuiceIncomingExperience.h"

namespace Vora::Features::QuestChallenges {

// One flying point.
class QuestChallengesIncomingCurrencyExperience : public IncomingExperience {
 public:
  // Starts the flight and returns; onCompleted is called when the point has landed.
  void PlayAnimation(const Ref<Object>& target, Action<> onCompleted = {});

 private:
  void OnCreated() override;
  void CheckForColor();

  Ref<Image> _iconImage, _raysImage;
  SoundClipPtr _sound;
  BOOST_DESCRIBE_CLASS(QuestChallengesIncomingCurrencyExperience, (IncomingExperience), (), (),
                       (_iconImage, _raysImage, _sound))
};

// Shows the player's points, and follows them.
class QuestPointsCounter : public Component {
 public:
  // True while the number still runs or something still hangs below the target, such as the anchor
  // of a point in flight. Both are needed, as the two need not end together.
  bool IsCounting() const { return _progressPointsTextTween.IsActive() || _incomingCurrencyTarget->ChildCount() > 0; }

 private:
  void OnCreated() override;
  void UpdateQuestPointsData();
  void Show(std::int64_t points);

  Ref<Image> _currencyIcon;
  Ref<Text> _currentPointsText;
  Ref<Object> _incomingCurrencyTarget;

  // _currentPoints is the number on the screen, _countsTo the total it is heading for. They differ
  // while the tween runs, and gains are measured against _countsTo so that an unfinished count is
  // not taken for a new gain.
  std::int64_t _currentPoints = 0, _countsTo = 0;
  Tween _progressPointsTextTween;
  BOOST_DESCRIBE_CLASS(QuestPointsCounter, (Component), (), (),
                       (_currencyIcon, _currentPointsText, _incomingCurrencyTarget))
};

}  // namespace Vora::Features::QuestChallenges
