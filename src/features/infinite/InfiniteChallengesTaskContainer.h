// One task, with what it adds to each bar.
#pragma once

#include "core/Names.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "records/infinite/InfiniteChallengesRecords.h"

namespace Features::InfiniteChallenges {

class InfiniteChallengesTaskContainer : public Component {
 public:
  InfiniteChallengeTask TaskData;

  void Fill(const InfiniteChallengeTask& task);
  void ToggleTaskProgress(bool showsSecondaryBar) { TopIconAmountParent->SetActive(showsSecondaryBar); }
  float ShowCompleted(bool hasFanfare);  // takes so many seconds

 private:
  Ref<Image> TopIcon, BottomIcon, ProgressBarImage;  // the top one is the secondary bar's
  Ref<Text> TaskText, TopIconAmountText, BottomIconAmountText;
  Ref<Object> ProgressBarContainer, TopIconAmountParent;
  SoundClipPtr TaskCompletedSound;
  Tween _filling;
  BOOST_DESCRIBE_CLASS(InfiniteChallengesTaskContainer, (Component), (), (),
                       (TopIcon, BottomIcon, ProgressBarImage, TaskText, TopIconAmountText, BottomIconAmountText,
                        ProgressBarContainer, TopIconAmountParent, TaskCompletedSound))
};

}  // namespace Features::InfiniteChallenges
