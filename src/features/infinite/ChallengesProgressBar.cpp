/*
 * Draws the main bar and counts its points up as completions are shown. Initialising sets the bar
 * back by the points not yet seen. CountCompletion then adds them one completion at a time, and
 * UpdateProgress finally sets what the server's state says. _points keeps the true sum, which may
 * lie outside the bar, while _previousPointsInText keeps the value last shown, clamped to it.
 */
#include "features/infinite/ChallengesProgressBar.h"

#include "features/infinite/InfiniteChallengesListener.h"
#include "player/prizes/PrizeCell.h"
#include "records/slots/ClientData.h"

namespace Features::InfiniteChallenges {

REGISTER_COMPONENT(ChallengesProgressBar);

namespace {

// After its last round the bar stays full.
int PointsOf(const InfiniteChallengesData& state, int unseen = 0) {
  auto settings = InfiniteChallengesListener::LoungeSettings();
  int rounds = settings ? settings->maxRepetitionsForChallengesProgressBar : 0;
  // Without a usable setting 2 rounds are assumed. Rounds count from 0, so rounds 0 and 1 then
  // show their points, less the unseen ones, and from 2 on the bar is full.
  return state.mainBarRound < (rounds < 1 ? 2 : rounds) ? state.pointsRewardMainBar - unseen : state.maxPointsOnMainBar;
}

}  // namespace

void ChallengesProgressBar::InitChallengesProgressBar(const InfiniteChallengesData& state, int earned) {
  _maximum = state.maxPointsOnMainBar;
  _points = PointsOf(state, earned);
  // The maximum is raised to at least 0 because clamp needs its upper bound not to lie below the
  // lower one.
  _previousPointsInText = std::clamp(_points, 0, std::max(_maximum, 0));
  CreatePrizes(state);
  // Goes straight to the bar, since the method of the same name here skips a value equal to the
  // last one and would draw nothing.
  progressBar->ShowPoints(_previousPointsInText);
  ShowLabel(_previousPointsInText);
  ShowRound(state);
  UltimateRewardButton->OnPress.AddOnly(this, &ChallengesProgressBar::animateBigPrizeTooltip);
  UltimateRewardTooltip->GetPlace().SetLocalY(bottomPos);
  UltimateRewardTooltip->SetAlpha(0);
}

void ChallengesProgressBar::CreatePrizes(const InfiniteChallengesData& state) {
  MilestoneBar::Milestones milestones;
  for (auto& each : state.mainBar)
    milestones.push_back({each.pointsRewardMainBar, static_cast<float>(each.locationOnBar / 100)});
  auto& marks = progressBar->SetMilestones(milestones, _maximum, prizePrefab);

  Prizes ultimate;
  // The marks come in the order of the milestones, so one index serves both.
  for (size_t i = 0; i < marks.size(); ++i) {
    auto& prizes = state.mainBar[i].availablePrizes;
    bool isUltimate = state.mainBar[i].isUltimateReward == true;
    // An ultimate milestone has no mark on the bar. Its prizes are gathered for the tooltip, which
    // joins those of several such milestones.
    marks[i]->SetActive(!isUltimate);
    if (isUltimate)
      ultimate.insert(ultimate.end(), prizes.begin(), prizes.end());
    else if (prizes.size() == 1)
      marks[i]->GetInChildren<PrizeCell>()->Show(prizes.front());
  }
  UltimateRewardTooltip->GetInChildren<PrizeRow>(true)->Show(ultimate);
}

void ChallengesProgressBar::CountCompletion(int earned) {
  // The sum is kept unclamped so that it comes out right. With 120 points and 150 unseen it starts
  // at -30, shown as 0, and a completion of 150 brings it to 120.
  ShowPoints(_points += earned);
}

void ChallengesProgressBar::ShowPoints(int points) {
  points = std::clamp(points, 0, std::max(_maximum, 0));
  int before = std::exchange(_previousPointsInText, points);
  if (points == before) return;
  progressBar->ShowPoints(points, 1);
  // An unfinished count is stopped, or two would write the label in turn. The new one starts from
  // the target of the old.
  _counting.Kill();
  _counting = Tween::Number(this, before, points, 1, [this](std::int64_t shown) { ShowLabel(shown); });
}

void ChallengesProgressBar::UpdateProgress(const InfiniteChallengesData& state) {
  // The new maximum has to be in place first, because the points are clamped to it.
  _maximum = state.maxPointsOnMainBar;
  ShowPoints(_points = PointsOf(state));
  ShowRound(state);
}

bool ChallengesProgressBar::Shows(const InfiniteChallengesData& state) const {
  // Compares the unclamped sum, so it is true once the completions counted so far add up to the
  // state.
  return _points == PointsOf(state);
}

void ChallengesProgressBar::ShowRound(const InfiniteChallengesData& state) {
  for (auto& decoration : roundTwoObjects) decoration->SetActive(state.mainBarRound > 0);
}

void ChallengesProgressBar::ShowLabel(std::int64_t points) {
  progressionText->Set(Format("{0:N0} / {1:N0} <size=60%><color=#ffff62>pts.", points, _maximum));
}

void ChallengesProgressBar::animateBigPrizeTooltip() {
  Ref<Object> tooltip = UltimateRewardTooltip->GetObject();
  tooltip->SetActive(true);
  // Locked for the six seconds of the sequence, so that a second press cannot start another one on
  // the same tooltip.
  UltimateRewardButton->SetInteractable(false);
  Sequence(this)
      .Append(Tween::MoveLocalY(tooltip, topPos, 0.5).Ease(Ease::OutBack))
      .Join(Tween::Fade(UltimateRewardTooltip, 1, 0.5))
      .Wait(5)
      .Append(Tween::MoveLocalY(tooltip, bottomPos, 0.5).Ease(Ease::InBack))
      .OnDone([this, tooltip] {
        // The way back moves without fading, so the alpha is reset here for the next fade to start
        // from 0.
        tooltip->SetActive(false);
        UltimateRewardTooltip->SetAlpha(0);
        UltimateRewardButton->SetInteractable(true);
      });
}

}  // namespace Features::InfiniteChallenges
