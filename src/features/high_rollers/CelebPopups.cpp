/*
 * Runs the celebrity league's pop-ups. The standings, the hall of fame and the missions each hold
 * _wait while their request is out, drop it when the answer comes, and only then call Reveal and
 * fill in the content. A bad answer ends in GiveUp or Refuse, and an exception while filling in
 * ends in CloseOnFailure. The standings and the missions also plan a fresh request for when their
 * period runs out. The reward pop-up asks nothing on opening: it shows the data it was given and
 * sends a command when the button is pressed.
 */
#include "features/high_rollers/CelebPopups.h"

#include "core/Attempt.h"
#include "core/Counted.h"
#include "core/NumberText.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "features/high_rollers/CelebCommands.h"
#include "features/high_rollers/HighRollersLoungeListener.h"
#include "kit/AskUntilAnswered.h"
#include "kit/OnePress.h"
#include "player/balance/CollectCoins.h"
#include "player/prizes/IconsManager.h"
#include "player/prizes/ProfileButton.h"
#include "player/prizes/ProfileSpriteService.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/missions/ExtraChallenges.h"
#include "records/prizes/PrizeRecords.h"
#include "screens/ConnectionPopups.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(CelebPopup);
REGISTER_COMPONENT(CelebLeaguePopup);

REGISTER_COMPONENT(CelebsHallOfFamePopup);
REGISTER_COMPONENT(CelebMission);
REGISTER_COMPONENT(DailyCelebMissionsPopup);
REGISTER_COMPONENT(CelebLeagueWinnerPopup);

void CelebPopup::Reveal() {
  parentObj->SetActive(true);
  Get<Animator>()->SetTrigger(START);
}

// OutroClip is virtual, so a pop-up with its own closing animation overrides the name and leaves
// this method alone.
void CelebPopup::ClosePopup() {
  DestroyAfterOutro(Get<Animator>(), OutroClip());
}

// The pattern takes the class name as {0} and the reason as {1}. The log gets the reason; Refuse
// then closes the pop-up and tells the player.
void CelebPopup::GiveUp(const char* pattern, const std::string& reason) {
  log::Error(pattern, ClassName(*this), reason);
  Refuse();
}

// Without a word it would look as if the tap had missed.
void CelebPopup::Refuse() {
  DestroyPopup();
  UIlogic::TellOfRefusal();
}

// Attempt gets the complaint as its pattern and reports whether the step went through. A step may
// therefore throw to have the pop-up closed, as the reward's ShowReward does.
void CelebPopup::CloseOnFailure(const char* complaint, const std::function<void()>& step) {
  if (!Attempt(complaint, ClassName(*this), step)) DestroyPopup();
}

// ---- The weekly league

void CelebLeaguePopup::initPopup(const AnyData&) {
  // Begins before the request goes out and is reset as the first thing in the answer, so the good
  // and the bad path both end it.
  _wait.emplace();
  auto onAnswer = [this](auto answer, auto error) {
    _wait.reset();
    // An empty problem also proves that the answer is there, which is why the code below reads it
    // without a null check.
    if (auto problem = ProblemOf(answer.get(), error.get()); !problem.empty())
      return GiveUp("{0}: Error, ex -> {1}", problem);
    CloseOnFailure("{0}: Error, ex -> {1} ", [&] {
      Reveal();
      VoraSoundManager::Instance->PlayMusicClip(celebLeagueBgMusic, GetObject());
      // With no league in the answer the pop-up still opens, with its music but without standings.
      if (answer->weeklyCelebLeague) Show(*answer->weeklyCelebLeague);
    });
  };
  RequestCelebLeagueStateWeekly({this, onAnswer});
}

void CelebLeaguePopup::Show(const objectLogic::WeeklyCelebLeague& league) {
  CelebStandings standings{.container = PlayersContainer,
                           .rowTemplate = HighRollersTournamentPlayer_PREFAB,
                           .ownRow = _mainUserFixedFrame,
                           .onPlayerClicked = {this, &CelebLeaguePopup::OnPlayerClickedHandler}};
  // The rows have an Attempt of their own: if they fail, that is logged, and the jackpot, the
  // prizes and the timer below are still set.
  Attempt("{0}: Couldn't update players data, ex -> {1}", ClassName(*this), [&] { standings.Show(league); });
  if (!league.info) return;
  LobbyJackpotObject->SetJackpot(league.info->prize);
  ShowPrizes(league.info->prizes);
  // An end time of 0 or less sets no timer. Otherwise the refresh leads back into Show, which sets
  // the timer for the following week in turn.
  if (league.info->endTime > 0)
    OnDate(TimerUtils::EndAfter(league.info->endTime), this, {this, &CelebLeaguePopup::AskForNextWeek});
}

void CelebLeaguePopup::AskForNextWeek() {
  AskUntilAnswered({this, [this](Action<> onFailed) {
                      auto take = [=, this](auto answer, auto error) {
                        // ProblemOf must come first: it rules out a null answer before
                        // weeklyCelebLeague is read. A good answer without a league counts as a
                        // failure here, unlike on opening, since there would be nothing to show.
                        bool isGood = ProblemOf(answer.get(), error.get()).empty() && answer->weeklyCelebLeague;
                        isGood ? Show(*answer->weeklyCelebLeague) : onFailed();
                      };
                      RequestCelebLeagueStateWeekly({this, take});
                    }});
}

void CelebLeaguePopup::ShowPrizes(const std::vector<Shared<objectLogic::Prize>>& prizes) {
  // The loop uses rows[i] for each prize, so it relies on getting at least prizes.size() rows
  // back.
  auto rows = AtLeastRows(prizes.size(), PrizeRowsContainer, TournamentPrizeRow_PREFAB);
  for (size_t i = 0; i < prizes.size(); ++i) {
    auto& prize = *prizes[i];
    // A prize without an envelope gets id 0, and id 0 gives a null sprite, which the row and the
    // top place both receive.
    int envelopeId = prize.availablePrize ? prize.availablePrize->envelopeId : 0;
    auto envelope = envelopeId != 0 ? IconsManager::Instance->GetEnvelopeSprite(envelopeId, 0) : nullptr;
    rows[i]->Init(prize.rankStart, prize.rankEnd, prize.voracoins, false, envelope);
    // With 3 top places and 10 prizes, indices 0 to 2 fill a row and a top place, and 3 to 9 fill
    // a row only.
    if (i >= _topPrizes.size()) continue;
    _topPrizes[i].image->SetSprite(envelope);
    // Set both ways, because Show runs again for the next week and a place hidden then may have an
    // envelope now, or the reverse.
    _topPrizes[i].image->GetObject().SetActive(envelope != nullptr);
    _topPrizes[i].text->Set(Utils::ToNumberFormatted(prize.voracoins, 1));
  }
}

void CelebLeaguePopup::OnPlayerClickedHandler(int playerId) {
  HighRollersLoungeListener::Instance->OnPlayerClickedHandler(playerId, {this, &PopupBase::DestroyPopup});
}

// ---- The hall of fame

namespace {

// Besides setting today's picture, this subscribes the image to later changes, so a new profile
// picture appears in the open pop-up too.
void ShowOwnFace(const Ref<Image>& image) {
  image->SetSprite(ProfileButton::Instance->GetUserSprite());
  ProfileButton::OnChangedProfileImage.Add(image.Get(), &Image::SetSprite);
}

// Somebody's place in the hall.
struct Portrait {
  // A short-lived bundle of widgets, built from the pop-up's fields just to call Show. The
  // template lets one method serve the different celebrity records, which name their id and score
  // differently; those two come in as arguments.
  Ref<Text> name;
  Ref<Image> image;
  std::vector<Ref<Text>> scores;
  Ref<Button> profileButton;

  template <class Celeb>
  void Show(const Celeb& celeb, int playerId, std::int64_t score) const {
    // Only a place that has somebody in it gets this far, so the parent of an absent leader's name
    // is left as designed.
    name->GetObject().Parent()->SetActive(true);
    name->Set(celeb.name);
    // 9999 is still written out in full, while 10000 goes through ToNumberFormatted. The same text
    // goes into each of the score widgets.
    for (auto& text : scores) text->Set(score > 9999 ? Utils::ToNumberFormatted(score, 2) : ToText(score, "N0"));
    // The player's own face comes from the profile button and not from celeb.img. Somebody else
    // with an empty img keeps the picture the design put there.
    if (playerId == GameState::user->guid)
      ShowOwnFace(image);
    else if (!celeb.img.empty())
      ProfileSpriteService::Instance().Show(celeb.img, image);
    // Captures the id alone, by value: the Portrait is a temporary and is gone long before a
    // press.
    profileButton->OnPress.Add([playerId] { ProfileButton::Instance->OnProfileClick(playerId); });
  }
};

}  // namespace

void CelebsHallOfFamePopup::initPopup(const AnyData&) {
  _wait.emplace();
  auto onAnswer = [this](auto answer, auto error) {
    _wait.reset();
    if (auto problem = ProblemOf(answer.get(), error.get()); !problem.empty())
      return GiveUp("{0}: Couldn't set popup, ex -> {1}", problem);
    CloseOnFailure("{0}: Error, ex -> {1}", [&] {
      Reveal();
      auto league = answer->weeklyCelebLeague;
      // Without a league or its info, Show gets a default-built Info, so one method handles the
      // missing data as well.
      Show(league && league->info ? *league->info : objectLogic::Info());
    });
  };
  // Sending is guarded too, so an exception before the request is out closes the pop-up.
  CloseOnFailure("{0}: CelebsHallOfFamePopup Error -> {1}", [&] { RequestCelebLeagueStateWeekly({this, onAnswer}); });
}

void CelebsHallOfFamePopup::Show(const objectLogic::Info& info) {
  if (auto winner = info.previousWeekWinner)
    Portrait{LastWeekWinnerName, LastWeekWinnerImage, LastWeekWinnerScore, LastWeekWinerProfileButton}.Show(
        *winner, winner->guid, winner->points);
  else
    LastWeekWinnerContainer->SetActive(false);

  // Just one of the two containers is switched on: the leaders, or the notice that there are none.
  auto hall = info.hallOfFame;
  (hall ? LeadersContainer : NoLeadersContainer)->SetActive(true);
  if (!hall) return;
  // The three leaders are independent; one that is missing does not keep the others from being
  // shown.
  if (auto leader = hall->maxCPLeader)
    Portrait{MaxCPLeaderName, MaxCpLeaderImage, MaxCPLeaderScore, MaxCPLeaderProfileButton}.Show(*leader, leader->id,
                                                                                                 leader->max_cp);
  if (auto leader = hall->totalWinsLeader)
    Portrait{TotalWinsLeaderName, TotalWinsLeaderImage, TotalWinsLeaderScore, TotalWinsLeaderProfileButton}.Show(
        *leader, leader->id, leader->total_wins);
  if (auto leader = hall->maxRepetitiveWinsLeader)
    Portrait{MaxRepetitiveWinsLeaderName, MaxRepetitiveWinsLeaderImage, MaxRepetitiveWinsLeaderScore,
             MaxRepetitiveWinsLeaderProfileButton}
        .Show(*leader, leader->id, leader->max_repetitive_wins);
}

// ---- The day's missions

void CelebMission::Show(const objectLogic::TasksList& task) {
  auto icon = IconsManager::Instance->GetMissionSpriteByID(task.ResolvedID(), task.iconVar);
  // A missing icon is logged but stops nothing: the text, prize and progress below are still
  // filled in.
  if (!icon)
    log::Error("{0}: Error: Missing Sprite For ResolvedID - {1}", "DailyCelebMissionsPopup", task.ResolvedID());
  MissionIcon->SetSprite(icon);
  MissionText->Set(task.Text);
  // An absent reward leaves the text empty, while a reward of 0 would be written as "0".
  PrizeAmountText->Set(task.pointsReward ? std::to_string(*task.pointsReward) : "");

  auto progress = task.Progress();
  MissionProgressText->Set(Utils::ToNumberFormatted(progress.Done(), 3) + " / <color=#ffea3a>" +
                           Utils::ToNumberFormatted(progress.num, 3));
  MissionProgressBar->SetFill(progress.Fill());
  // An absent count compares as less than 0, so both no count and a count of 0 give an empty text,
  // and the count is dereferenced only when it is there.
  MissionRepetitionText->Set(task.completedTimes > 0
                                 ? Format("- Completed <color=#ffea3a>{0}<color=#fff> {1} -", *task.completedTimes,
                                          Utils::NameFor(*task.completedTimes, "Time"))
                                 : "");
}

void DailyCelebMissionsPopup::initPopup(const AnyData&) {
  _wait.emplace();
  // Failure goes straight to Refuse, which has no reason to log here, unlike the GiveUp of the
  // other two.
  HighRollersLoungeListener::GetCelebChallengesData({this, &DailyCelebMissionsPopup::Show},
                                                    {this, &DailyCelebMissionsPopup::Refuse});
}

void DailyCelebMissionsPopup::Show(std::shared_ptr<objectLogic::CelebChallengesData> missions) {
  _wait.reset();
  // Must come before Reveal, which uses the animator without checking it.
  if (!Get<Animator>()) {
    log::Error("DailyCelebMissionsPopup: Missing animator component on popup's object!!!");
    return DestroyPopup();
  }
  Reveal();
  ShowDay(missions);
}

// Kept apart from Show so that the next day's missions can replace the old ones without playing
// the entrance again.
void DailyCelebMissionsPopup::ShowDay(std::shared_ptr<objectLogic::CelebChallengesData> missions) {
  // The widgets set the limit. With 5 of them and 3 tasks, indices 3 and 4 are hidden; with 7
  // tasks the last 2 are not shown. Since this runs again for a new day, a hidden widget is
  // switched back on when needed.
  for (size_t i = 0; i < CelebMissionsArray.size(); ++i) {
    bool isFilled = i < missions->tasksList.size();
    CelebMissionsArray[i]->GetObject().SetActive(isFilled);
    if (isFilled) CelebMissionsArray[i]->Show(*missions->tasksList[i]);
  }
  DailyCollectedText->Set(ToText(missions->dailyPointsReward, "N0"));
  // Below 1 there is nothing to count down: the text says so, no timer starts, and no new day is
  // awaited.
  if (missions->endTime < 1) return TimerText->Set("Ended");
  TimerUtils::SetTimer({.timerName = "Daily Celeb Challenges",
                        .timerType = TimerUtils::EVENT,
                        .timeLeftInterval = missions->endTime,
                        .text = TimerText,
                        .onTimerEnded = {this, &DailyCelebMissionsPopup::AwaitNextDay},
                        .includeDays = true,
                        .pauseOnDisable = true});
}

void DailyCelebMissionsPopup::AwaitNextDay() {
  TimerText->Set("Ended");
  // Waits a second after the end before asking. The answer goes to ShowDay, whose new timer leads
  // back here, so the missions go on from day to day while the pop-up is open.
  After(1, this, [this] {
    AskUntilAnswered(
        {this, [this](Action<> onFailed) {
           HighRollersLoungeListener::GetCelebChallengesData({this, &DailyCelebMissionsPopup::ShowDay}, onFailed);
         }});
  });
}

// ---- A reward

void CelebLeagueWinnerPopup::initPopup(const AnyData& data) {
  // Kept in a field because the button and the delayed count read it long after data is gone.
  responce = data.As<objectLogic::CelebLeaguePendingRewards>();
  CloseOnFailure("{0}: Error opening 'CelebLeagueWinnerPopup' ex -> {1}", [this] { ShowReward(); });
}

void CelebLeagueWinnerPopup::ShowReward() {
  // Thrown before Reveal, so nothing has appeared yet when CloseOnFailure catches it and closes
  // the pop-up.
  if (!responce) throw std::invalid_argument("there is no reward");
  Reveal();
  VoraSoundManager::Instance->PlayEffect(weeklyWinnerMusic, 0.5f);
  OnOnePress(CollectButton, this, {this, &CelebLeagueWinnerPopup::Collect});

  UserImage->SetSprite(ProfileButton::Instance->GetUserSprite());
  UserRankText->Set(Utils::GetRankText(responce->rank, true, 70));
  DescriptionText->Set(Format("{0} Celebs\nCompetition", responce->weeklyReward ? "Weekly" : "Daily"));
  for (auto& ornament : WeeklyTournamnetObjects) ornament->SetActive(responce->weeklyReward);
  // Cleared so that the design's text does not show during the second before the count starts. The
  // job is kept in _counting so that Collect can tell whether that second has passed.
  RewardCoinsText->Set("");
  _counting = After(1, this, [this] { Utils::TweenTextEffect(RewardCoinsText, responce->totalWin, 3); });
}

void CelebLeagueWinnerPopup::Collect() {
  CollectButton->SetInteractable(false);
  // A press within the first second finds the count not yet begun, so the full sum is written at
  // once; a later press leaves the running count alone. The question must come before the job is
  // killed, or it could no longer be answered.
  if (_counting.IsPending()) RewardCoinsText->Set(ToText(responce->totalWin, "N0"));
  _counting.KillSilently();
  Action<> close(this, &CelebLeagueWinnerPopup::ClosePopup);
  // Holds copies of close and of the coins' starting point and reads no field of the pop-up,
  // because the answer may come after it has gone.
  auto OnCollectCelebLeagueScore = [close, from = CoinAnimTransform](std::shared_ptr<objectLogic::VoraCoinsWin> win) {
    PayWin(*win, from);  // though the pop-up may have gone
    close();
  };
  New<CollectCelebLeagueScoreCommand>()
      ->With(responce->uniqID)
      .WithResponseHandler(OnCollectCelebLeagueScore)
      .WithErrorHandler(close)
      .Execute();
}

// Takes the place of the base's OnRemoved, which resets _wait; this pop-up does not start that
// wait. If it ever does, the base must be called here as well.
void CelebLeagueWinnerPopup::OnRemoved() {
  if (VoraSoundManager::Instance) VoraSoundManager::Instance->FadeEffect(weeklyWinnerMusic);
}
