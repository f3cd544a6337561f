/*
 * Gives the quest screens their button presses, texts, points icon and countdown. A press runs its
 * deed only after the button's animation. A countdown belongs to a timer whose id the caller
 * keeps: the first call creates it, and later calls with that id only move its time.
 */
#include "features/quests/QuestTools.h"

#include "core/Replaced.h"
#include "core/log.h"
#include "features/quests/QuestChallengesService.h"
#include "player/prizes/IconsManager.h"
#include "ui/Utils.h"

namespace Vora::Features::QuestChallenges {

constexpr std::chrono::hours MAX_DAYS_TO_HOURS_COUNT{24};
constexpr int MAX_TIME_PARAMS_COUNT = 3;

void OnPressed(const Ref<Button>& button, Component* screen, Action<> deed) {
  button->OnPress.Add(screen, [=] { After(Utils::DoPressAnimation(button), screen, deed); });
}

void FillCurrencyName(const Ref<Text>& label) {
  label->Set(Replaced(label->Value(), "{currencyName}", Quest().GetQuestChallengesDesign().currencyName));
}

std::string PointsText(std::int64_t points) {
  return Format("x{0:N0}", points);
}

void ShowPointsIcon(const Ref<Image>& icon) {
  icon->SetSprite(IconsManager::Instance->GetQuestPointsSprite());
}

void RunCountdown(Guid& id, const Countdown& countdown) {
  // Only the time is passed on, so a new label, name or onEnd does not reach a timer that already
  // runs.
  if (TimerUtils::UpdateTimer(id, countdown.milliseconds)) return;
  std::chrono::milliseconds length(countdown.milliseconds);
  // Chosen once, from the starting length: 30 hours give 1 part, while exactly 24 hours are not
  // above the limit and give 3.
  int parts = length > MAX_DAYS_TO_HOURS_COUNT ? 1 : MAX_TIME_PARAMS_COUNT;
  auto write = [label = countdown.label, oneDay = countdown.oneDay, parts](TimeSpan left) {
    label->Set(TimerUtils::GetDaysFormat(left, MAX_DAYS_TO_HOURS_COUNT, parts, oneDay));
  };
  id = TimerUtils::SetTimer({.timerName = countdown.name,
                             .timerType = countdown.type,
                             .timeLeftInterval = countdown.milliseconds,
                             .text = countdown.label,
                             .onTimerEnded = countdown.onEnd,
                             .includeDays = true,
                             .onTimerTick = write});
  // Fills the label at once, without waiting for the first tick.
  write(length);
}

}  // namespace Vora::Features::QuestChallenges
