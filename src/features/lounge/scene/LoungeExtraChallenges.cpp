/*
 * Shows up to three challenge tasks as rows and plays a timed celebration for those just
 * completed. An answer enters through UpdateExtraChallenges; Show then sets the headings, has
 * MakeRows rebuild the rows and starts PlayCompletions if one of them was completed. The steps run
 * from Celebrate to Renew, which puts the replacing tasks into the same rows. Rewards are added to
 * _unshownCoins when the answer comes and taken off as they are shown, so each step can pay out
 * the remainder without paying twice.
 */
#include "features/lounge/scene/LoungeExtraChallenges.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"
#include "features/lounge/LoungeHelp.h"
#include "features/lounge/LoungeListener.h"
#include "features/lounge/scene/LoungeFooter.h"
#include "features/lounge/scene/LoungeManager.h"
#include "sound/VoraSoundManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(ChallengeTask);
REGISTER_COMPONENT(LoungeExtraChallenges);

namespace {

using objectLogic::ExtraChallenges;

// A task counts as active if it is neither complete nor completed with this answer, so no task
// falls into both counts.
auto CountActive(const ExtraChallenges& challenges) {
  return std::ranges::count_if(challenges.TasksList,
                               [](auto& task) { return !task->IsComplete && !task->completedNow; });
}

auto CountCompletedNow(const ExtraChallenges& challenges) {
  return std::ranges::count_if(challenges.TasksList, [](auto& task) { return task->completedNow; });
}

}  // namespace

// ---- A row

void ChallengeTask::InitTask(const Task& task, bool doAnimation) {
  data = task;
  // A task that does not say whether it is enabled counts as disabled: it shows its points, but no
  // text, no coins and an empty bar.
  bool isEnabled = task->Enable.value_or(false);
  RewardPointsText->Set(ToText(task->RewardPoints, "N0"));
  ChallengeText->Set(isEnabled ? task->Text : "");
  CoinsText->Set(isEnabled && task->Reward ? ToText(*task->Reward, "N0") : "");
  float fill = isEnabled ? task->Progress().Fill() : 0;
  if (doAnimation)
    Tween::Fill(ProgressBarImage, fill, 1);
  else
    ProgressBarImage->SetFill(fill);
  LoungeHelp::ShowAll(RoundTwoObjects, LoungeListener::Instance->IsRoundTwoForExtraChallenges());
  // A row that is used again after a completion still has the completed background, so it is put
  // back here.
  ShowInProgress();
}

// ---- The panel

void LoungeExtraChallenges::OnStart() {
  // In the lounge's scene the LoungeManager plays the music; elsewhere the panel brings its own.
  if (!World::FindFirst<LoungeManager>()) LoungeHelp::PlayMusic(mainThemeLoopSound, GetObject());
  CloseButton->OnPress.Add(this, [this] {
    // The footer has to close the panel, since it also fades the background and may go away
    // itself. It calls TogglePanel in turn.
    if (auto footer = GetInParents<LoungeFooter>()) return footer->ShowPanel(false);
    TogglePanel(false);
  });
}

void LoungeExtraChallenges::OnDisabled() {
  LoungeHelp::StopMusic(mainThemeLoopSound);
}

void LoungeExtraChallenges::OnDestroyed() {
  // If the panel goes before the celebration has ended, the coins still outstanding are handed
  // over here, with no row to fly from.
  if (World::IsRunning()) ShowCoins(_unshownCoins, nullptr);
}

float LoungeExtraChallenges::SlideSeconds() const {
  return Utils::GetAnimationDuration(Get<Animator>(), "Popup_FromTop_Outro");
}

void LoungeExtraChallenges::TogglePanel(bool state) {
  // Without this, a panel opened again while it slides out would be switched off by the earlier
  // closing.
  _closing.Kill();
  if (state) GetObject().SetActive(true);
  Get<Animator>()->SetTrigger(state ? START : END);
  // The object stays active until the outro has played, then it is switched off.
  if (!state) _closing = After(SlideSeconds(), this, [this] { GetObject().SetActive(false); });
}

void LoungeExtraChallenges::UpdateExtraChallenges(const objectLogic::ExtraChallengesData& news) {
  try {
    // Set before Show, which may pay coins at once and passes this along.
    _paidWith = news.answerOrder;
    Show(news.ExtraChallenges);
  } catch (const std::exception& error) {
    log::Error("Error Converting ExtraChallengesData ex: " + ExceptionText(error));
  }
}

// Rewards of 500, none and 200 on completed tasks make 700. The footer also uses this when its
// panel has gone.
std::int64_t LoungeExtraChallenges::SumNewRewards(const ExtraChallenges& challenges) {
  std::int64_t coins = 0;
  for (auto& task : challenges.TasksList)
    if (task && task->completedNow) coins += task->Reward.value_or(0);
  return coins;
}

void LoungeExtraChallenges::Show(const Shared<ExtraChallenges>& challenges) {
  auto footer = GetObject().Parent()->GetInParents<LoungeFooter>();
  if (!challenges) {
    log::Error("LoungeExtraChallenges: Error getting 'extraChallengesData' !!!");
    if (footer) footer->CloseAndUnload();
    return;
  }
  TasksText->Set(Format("<color=green>{0}<color=white>/{1}", challenges->totalTasksCompleted, challenges->totalTasks));
  // An empty list means one of two things: with CompletedAll the headline shows, otherwise the
  // locked footer does.
  bool isEmpty = challenges->TasksList.empty();
  if (CompletionHeadlineImage) CompletionHeadlineImage->GetObject().SetActive(isEmpty && challenges->CompletedAll);
  LoungeHelp::ShowAll({LockedBottomFooter}, isEmpty && !challenges->CompletedAll);

  Rows completed = MakeRows(*challenges);
  // Rows that are dropped from this list stay on the panel; they merely take no part in the
  // celebration.
  std::erase_if(completed, [](auto& row) { return !row->GetIsCompletedNow(); });
  // Added and not assigned, because coins of an earlier answer may still be waiting.
  _unshownCoins += SumNewRewards(*challenges);
  // Coins can be due even here, from completed tasks that got no row.
  if (completed.empty()) return ShowCoins(_unshownCoins, nullptr);
  footer ? footer->ShowPanel(true) : TogglePanel(true);
  PlayCompletions(completed, challenges);
}

// Replaces all rows and returns the new ones in the order of the list. One active and one just
// completed task give two rows; five active ones give three.
LoungeExtraChallenges::Rows LoungeExtraChallenges::MakeRows(const ExtraChallenges& challenges) {
  // Near the end some of the completed ones are not replaced.
  auto missionsCount =
      std::min<std::ptrdiff_t>(CountActive(challenges) + CountCompletedNow(challenges), MAX_DISPLAYED_TASKS);
  VerticalLayoutGroup->DestroyChildren();
  Rows rows;
  for (auto& task : challenges.TasksList) {
    if (std::ssize(rows) == missionsCount) break;
    // Enabled tasks need both step numbers for their progress, and a task without them ends the
    // building: the rows made so far stay. Disabled tasks pass, as InitTask does not ask for their
    // progress.
    if (task->Enable.value_or(false) && !(task->Num && task->NumLeft)) {
      log::Error("LoungeExtraChallenges: Error creating challenges task object! error - the task names no steps");
      break;
    }
    rows.push_back(Object::Copy(ChallengeTaskPrefab, VerticalLayoutGroup));
    rows.back()->InitTask(task, false);
  }
  return rows;
}

// ---- Completions

void LoungeExtraChallenges::PlayCompletions(const Rows& rows, const Shared<ExtraChallenges>& challenges) {
  auto length = [row = rows.back()->Get<Animator>()](const char* clip) {
    return Utils::GetAnimationDuration(row, clip);
  };
  // The steps are tied to the last row and not to the panel, because a newer answer destroys the
  // rows they work on.
  auto later = [this, row = rows.back()](double seconds, Action<> step) { After(seconds, row, std::move(step)); };
  CloseButton->SetInteractable(false);
  // If the slide takes 0.5 seconds, TaskCompleted 2 and TaskRenew_A 1, the close button wakes at
  // 1.5, Celebrate runs at 3, RENEW_A starts at 6 and Renew follows at 7.
  double at = SlideSeconds() + 1;
  After(at, this, [this] { CloseButton->SetInteractable(true); });
  later(at += 1.5, [=, this] { Celebrate(rows); });
  later(at += length(TASK_COMPLETED) + 1, [=] {
    for (auto& row : rows) row->Get<Animator>()->SetTrigger(RENEW_A);
  });
  later(at + length(TASK_RENEW_A), [=, this] { Renew(rows, *challenges); });
}

void LoungeExtraChallenges::Celebrate(const Rows& rows) {
  for (auto& row : rows) {
    row->ShowCompleted();
    row->Get<Animator>()->SetTrigger(COMPLETED);
    // Each row takes its own reward off the total. Of 900 outstanding, rows of 500 and 300 leave
    // 100 for the call after the loop.
    ShowCoins(row->GetTaskData()->Reward.value_or(0), row->GetObject());
  }
  ShowCoins(_unshownCoins, nullptr);  // of tasks that have no row
  PlayEffect(challengeCompletedSound);
}

void LoungeExtraChallenges::ShowCoins(std::int64_t coins, const Ref<Object>& from) {
  // coins is a copy, so passing _unshownCoins itself brings the total to exactly zero.
  _unshownCoins -= coins;
  LoungeHelp::PayCoins(coins, from, _paidWith);
}

void LoungeExtraChallenges::Renew(const Rows& rows, const ExtraChallenges& challenges) {
  auto& next = challenges.taskListReplaced;
  // Only without replacements and without active tasks does the headline take over; if there is no
  // headline, the rows are renewed as usual.
  if (next.empty() && CountActive(challenges) == 0 && CompletionHeadlineImage) return ShowThatAllAreDone(rows);
  for (size_t i = 0; i < std::max(rows.size(), next.size()); ++i) {  // a new round begins with more than have ended
    auto row = i < rows.size() ? rows[i] : Object::Copy(ChallengeTaskPrefab, VerticalLayoutGroup);
    // One completed row and three new tasks give one reused row and two copies. A row without a
    // successor keeps its old task, but plays the animation too.
    if (i < next.size()) row->UpdateTaskUI(next[i], false);
    row->Get<Animator>()->SetTrigger(RENEW_B);
  }
  // The count and the bar still show the round that is over.
  auto footer = challenges.totalTasksCompleted >= challenges.totalTasks ? GetInParents<LoungeFooter>() : nullptr;
  // The new answer comes back through UpdateExtraChallenges and rebuilds the panel for the next
  // round.
  if (footer) After(2, footer, {footer.Get(), &LoungeFooter::RequestExtraChallengesData});
}

void LoungeExtraChallenges::ShowThatAllAreDone(const Rows& rows) {
  for (auto& row : rows) Tween::Fade(row->GetObject().GetOrAdd<FadeGroup>(), 0, 1);
  // Made transparent before it is activated, or it would flash up at full strength ahead of the
  // fade.
  CompletionHeadlineImage->color.a = 0;
  CompletionHeadlineImage->GetObject().SetActive(true);
  Tween::Fade(CompletionHeadlineImage, 1, 2);
}
