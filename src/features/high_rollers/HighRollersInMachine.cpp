/*
 * Keeps the player informed of the daily league while spinning. Points pushed over the socket go
 * to the widget and, in the panel, also into the stored rank, which the changing texts of both
 * panel and side button read through the panel's static instance. A change of bet makes the widget
 * compare the total bet with the qualifying one. The side button asks when the day ends, and when
 * that timer runs out it clears the rank and asks again.
 */
#include "features/high_rollers/HighRollersInMachine.h"

#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "kit/AskUntilAnswered.h"
#include "network/socketProvidor.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/BetWeightService.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(HighRollersWidget);
REGISTER_COMPONENT(HighRollersGameplayPanel);
REGISTER_COMPONENT(HighRollersSideButton);

using Points = objectLogic::HighRollersGameplayPanelData;

namespace {

using TextState = HighRollersGameplayPanel::TextState;

// Who has no rank yet is called to spin.
void changeTextState(Text& tvText, TextState newTextState) {
  // Without a panel the rank counts as -1, so a wish for RANK falls through to the call to spin.
  // NONE leaves the text as it was.
  auto panel = HighRollersGameplayPanel::Instance;
  int rank = panel ? panel->GetLocalPlayerRank() : -1;
  if (newTextState == TextState::ENDED)
    tvText.Set("<color=#ffffff>Ended");
  else if (newTextState == TextState::RANK && rank >= 1)
    tvText.Set("Rank<color=#ffffff> <size=75%>#<size=100%>" + std::to_string(rank));
  else if (newTextState != TextState::NONE)
    tvText.Set("<size=65%><color=#ffffff>SPIN TO WIN!");
}

void StartTicker(const Ref<Text>& tvText, float interval) {
  auto randomChangeState = [tvText] {
    changeTextState(*tvText, Random::Int(0, 2) == 1 ? TextState::RANK : TextState::SPIN_TO_WIN);
  };
  randomChangeState();
  // The first repeat waits a full interval, because the text has just been set by the direct call.
  Every({.every = interval, .first = interval}, tvText, randomChangeState);
}

std::int64_t QualifyingBet(const Slot& machine) {  // 0: any
  auto& weights = BetWeightService::Instance();
  return weights.UseCelebLeagueBetsWeight() ? weights.GetCelebLeagueQualifiedBet()
                                            : machine.Settings->celebLeagueQulifiedBet;
}

void ListenForPoints(Component* owner, std::function<void(const Points&)> getCelebLeagueScoreData) {
  socketProvidor::socketDelegate(socketDelegateEnum::SEND_CELEB_LEAGUE_POINTS).Add(owner, [=](auto pushed, auto) {
    // A push of another type turns into null in the cast and is dropped.
    if (auto points = std::dynamic_pointer_cast<Points>(pushed)) getCelebLeagueScoreData(*points);
  });
}

}  // namespace

// ---- The widget

void HighRollersWidget::OnEnabled() {
  BaseWidget::OnEnabled();
  Slot::OnChangedBet.AddOnly(this, &HighRollersWidget::OnBetChanged);
  // Bets changed while the widget was disabled went unheard, so the current one is read now.
  OnBetChanged();
}

void HighRollersWidget::OnDisabled() {
  Slot::OnChangedBet.RemoveAllOf(this);
  closeWidgetJob.Kill();
  isWidgetOpen = false;
}

void HighRollersWidget::OnBetChanged() {
  auto machine = Slot::instance;
  if (!machine || !machine->Settings) return;
  std::int64_t qualifying = QualifyingBet(*machine);
  auto& credits = *machine->refs.credits;
  // A qualifying bet of 0 accepts any bet, so the ratio is 1 and nothing is divided by zero. A
  // total bet of 500 against 2,000 gives 0.25: a bar filled to a quarter, under the headline that
  // asks for the minimum bet.
  double ratio = qualifying > 0 ? static_cast<double>(credits.totalBet()) / static_cast<double>(qualifying) : 1;

  // When any bet qualifies, the machine's smallest bet is shown instead of 0.
  QualifiedBetText->Set(ToText(qualifying > 0 ? qualifying : credits.minBet(), "N0"));
  ProgressBarImage->SetFill(static_cast<float>(ratio));
  Headline->Set(ratio >= 1 ? "BET IS QUALIFIED!" : "MIN. BET TO QUALIFY");
  openWidget(WidgetMode::BetQualification);
}

void HighRollersWidget::openWidget(WidgetMode widgetMode) {
  // In an open widget a bet change only refreshes the texts and the bar, which were set before
  // this call. It does not push aside points that are being shown.
  if (isWidgetOpen && widgetMode == WidgetMode::BetQualification) return;
  isWidgetOpen = false;  // points take the place of a bet
  BaseWidget::openWidget();
  BetQualificationContainer->SetActive(widgetMode == WidgetMode::BetQualification);
  MissionCompletedContainer->SetActive(widgetMode == WidgetMode::MissionCompleted);
}

void HighRollersWidget::ShowMissionCompleted(const Points& highRollersGameplayPanelData) {
  MissionDescriptionText->Set("TODAY");
  MissionRewardText->Set(ToText(highRollersGameplayPanelData.totalPointsDaily, "N0"));
  openWidget(WidgetMode::MissionCompleted);
}

// ---- The panel

void HighRollersGameplayPanel::OnStart() {
  // A second panel leaves before it registers anything, so the first remains the one whose rank
  // the texts read.
  if (Instance) return GetObject().Destroy();
  Instance = this;
  HighRollersTournamentController::OnStart();
  DailyMissionsButton->OnPress.Add(this, &HighRollersGameplayPanel::OpenDailyMissions);
  ListenForPoints(this, [this](const Points& points) {
    HighRollersWidget->ShowMissionCompleted(points);
    updateUserData(points.rankDaily, points.totalPointsDaily);
  });
  StartTicker(TvText, refreshTextInterval);
}

void HighRollersGameplayPanel::OpenDailyMissions() {
  // The button stays off during its press animation, so a second tap cannot ask for the popup
  // twice.
  DailyMissionsButton->SetInteractable(false);
  After(Utils::DoPressAnimation(DailyMissionsButton), this, [this] {
    HighRollersLoungeListener::Instance->loadAndOpenHighRollersDailyMissionsPopup();
    DailyMissionsButton->SetInteractable(true);
  });
}

// ---- The side button

void HighRollersSideButton::OnStart() {
  AskForEndOfDay();
  // With a qualifying bet of 0 the hint stays hidden, as no total bet lies below that.
  raiseYourBet->ShowWhile([] { return Slot::instance->refs.credits->totalBet() < QualifyingBet(*Slot::instance); });
  ListenForPoints(this, [this](const Points& points) { HighRollersWidget->ShowMissionCompleted(points); });
  StartTicker(TvText, refreshTextInterval);
}

void HighRollersSideButton::AskForEndOfDay() {
  AskUntilAnswered({this, [this](Action<> onFailed) {
                      HighRollersLoungeListener::GetCelebChallengesData(
                          {this, &HighRollersSideButton::OnGetCelebChallengesData}, onFailed);
                    }});
}

// The new day begins without a rank.
void HighRollersSideButton::OnEndOfDay() {
  // A rank of -1 turns the texts back to the call to spin at their next change.
  if (auto panel = HighRollersGameplayPanel::Instance) panel->updateUserData(-1, 0);
  AskForEndOfDay();
}

void HighRollersSideButton::OnGetCelebChallengesData(
    std::shared_ptr<objectLogic::CelebChallengesData> celebChallengesData) {
  if (celebChallengesData->endTime < 1) return;
  SetTimer(celebChallengesData->endTime,
           {.onTimerEnd = {this, &HighRollersSideButton::OnEndOfDay}, .amountOfTimeParams = 2});
}
