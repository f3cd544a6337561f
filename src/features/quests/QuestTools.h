// What the screens of the quest do alike.
#pragma once

#include "core/TimerUtils.h"
#include "core/VoraEventSystem.h"
#include "engine/widgets/Widgets.h"

namespace Vora::Features::QuestChallenges {

inline VoraEventSystem& Events() {
  return VoraEventSystem::Instance();
}

void OnPressed(const Ref<Button>& button, Component* screen, Action<> deed);  // after its press animation

void FillCurrencyName(const Ref<Text>& label);
std::string PointsText(std::int64_t points);  // "x1,200"
void ShowPointsIcon(const Ref<Image>& icon);

// Counts whole days, and from the last one on hours, minutes and seconds.
struct Countdown {
  std::string name = "QuestChallenges MainScreen timer";
  TimerUtils::TIMER_TYPES type = TimerUtils::EVENT;
  Ref<Text> label;
  std::int64_t milliseconds = 0;
  const char* oneDay = " Day";
  Action<> onEnd;
};
void RunCountdown(Guid& id, const Countdown& countdown);  // one that runs is only moved

}  // namespace Vora::Features::QuestChallenges
