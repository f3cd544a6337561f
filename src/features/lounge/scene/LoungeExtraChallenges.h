// The footer's panel of tasks: shows three of them, and celebrates those that were completed since the last look.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/missions/ExtraChallenges.h"
#include "sound/SoundControl.h"

// One row of the panel. It keeps the task it shows, because the celebration later asks it for the
// reward.
class ChallengeTask : public Designed {
 public:
  using Task = Shared<objectLogic::TasksList>;

  // Fills the whole row anew and resets its background, so it serves a fresh row as well as one
  // that gets its next task.
  void InitTask(const Task& task, bool doAnimation);
  void UpdateTaskUI(const Task& task, bool doAnimation) { InitTask(task, doAnimation); }
  void ShowInProgress() { BackgroundImage->SetSprite(BackgroundSprite); }
  void ShowCompleted() { BackgroundImage->SetSprite(BackgroundCompletedSprite); }
  const Task& GetTaskData() const { return data; }
  // Reads the task directly, so InitTask must have run with one.
  bool GetIsCompletedNow() const { return data->completedNow; }

 private:
  Ref<Text> ChallengeText, RewardPointsText, CoinsText;
  Ref<Image> ProgressBarImage, BackgroundImage;
  SpritePtr BackgroundSprite, BackgroundCompletedSprite;
  std::vector<Ref<Object>> RoundTwoObjects;
  Task data;
  BOOST_DESCRIBE_CLASS(ChallengeTask, (Designed), (), (),
                       (ChallengeText, RewardPointsText, CoinsText, ProgressBarImage, BackgroundImage, BackgroundSprite,
                        BackgroundCompletedSprite, RoundTwoObjects))
};

// Shows an answer's tasks and keeps account of the coins that are still to fly. It works inside a
// LoungeFooter, which then controls opening and closing, or without one.
class LoungeExtraChallenges : public Designed {
 public:
  // Replaces what is shown. Errors thrown on the way are logged here and do not reach the caller.
  void UpdateExtraChallenges(const objectLogic::ExtraChallengesData& news);
  static std::int64_t SumNewRewards(const objectLogic::ExtraChallenges& challenges);  // paid with this answer
  void TogglePanel(bool state);
  // A panel that is sliding out counts as closed although its object is still active, so the
  // footer's button opens it again.
  bool IsOpen() const { return GetObject().IsActive() && !_closing; }

 private:
  using Rows = std::vector<Ref<ChallengeTask>>;
  // The first five are triggers of the animators; the last two name clips, whose lengths time the
  // steps.
  static constexpr const char *START = "Start", *END = "End", *COMPLETED = "Completed", *RENEW_A = "Renew_A",
                              *RENEW_B = "Renew_B", *TASK_COMPLETED = "TaskCompleted", *TASK_RENEW_A = "TaskRenew_A";
  static constexpr int MAX_DISPLAYED_TASKS = 3;

  void OnStart() override;
  void OnDisabled() override;
  void OnDestroyed() override;
  void Show(const Shared<objectLogic::ExtraChallenges>& challenges);
  // Returns every row it made, at most MAX_DISPLAYED_TASKS, whether completed or not.
  Rows MakeRows(const objectLogic::ExtraChallenges& challenges);
  // Expects at least one row, since the last one carries the timing.
  void PlayCompletions(const Rows& rows, const Shared<objectLogic::ExtraChallenges>& challenges);
  void Celebrate(const Rows& rows);
  // Takes the coins off _unshownCoins before paying; from is the object they start at, or null if
  // there is none.
  void ShowCoins(std::int64_t coins, const Ref<Object>& from);
  void Renew(const Rows& rows, const objectLogic::ExtraChallenges& challenges);
  void ShowThatAllAreDone(const Rows& rows);
  // The length of the outro, which also stands for the slide in.
  float SlideSeconds() const;

  Ref<Button> CloseButton;
  Ref<Object> VerticalLayoutGroup;
  Ref<ChallengeTask> ChallengeTaskPrefab;
  Ref<Text> TasksText;
  SoundClipPtr mainThemeLoopSound, challengeCompletedSound;
  // May be missing; the end of the tasks is then shown without it.
  Ref<Image> CompletionHeadlineImage;
  Ref<Object> LockedBottomFooter;
  std::int64_t _unshownCoins = 0;  // the server has paid them, and they have not flown yet
  // Comes with the latest answer and goes along with each payment.
  objectLogic::AnswerOrder _paidWith;
  // Pending only while the panel slides out, which is how IsOpen tells closing from open.
  Job _closing;
  BOOST_DESCRIBE_CLASS(LoungeExtraChallenges, (Designed), (TogglePanel), (),
                       (CloseButton, VerticalLayoutGroup, ChallengeTaskPrefab, TasksText, mainThemeLoopSound,
                        challengeCompletedSound, CompletionHeadlineImage, LockedBottomFooter))
};
