/*
 * Shows quest points on their way to the player and in the counter that receives them. The counter
 * listens for changed totals; for a gain on an uncovered screen it asks the quest service for a
 * flight to its target, and then runs its number to the new total. A flight hangs an anchor below
 * its target and removes it on landing, and the counter's IsCounting looks for just such children.
 */
#include "features/quests/QuestPoints.h"

#include "core/log.h"
#include "engine/basics/Color.h"
#include "features/quests/QuestChallengesService.h"
#include "features/quests/QuestTools.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"

namespace Vora::Features::QuestChallenges {

REGISTER_COMPONENT(QuestChallengesIncomingCurrencyExperience);
REGISTER_COMPONENT(QuestPointsCounter);

// ---- The flight

void QuestChallengesIncomingCurrencyExperience::OnCreated() {
  IncomingExperience::OnCreated();
  ShowPointsIcon(_iconImage);
  CheckForColor();
}

void QuestChallengesIncomingCurrencyExperience::CheckForColor() {
  auto& hex = Quest().GetQuestChallengesDesign().QuestCurrencyIncomingExperienceObjectDesigner.RaysColorHex;
  // Without a configured colour, or with one that cannot be parsed, the rays keep the colour they
  // have.
  if (hex.empty()) return;
  if (auto color = ParseColor(hex))
    _raysImage->color = *color;
  else
    log::Error("QuestChallengesIncomingCurrencyExperience: Failed parsing color hex of = '" + hex + "'!");
}

// The flying point hangs below an anchor at the target, whose turning bends its way.
void QuestChallengesIncomingCurrencyExperience::PlayAnimation(const Ref<Object>& target, Action<> onCompleted) {
  float volume = Quest().GetQuestChallengesDesign().IncomingExperienceObjectSoundVolume;
  // The configured volume is forced into 0 to 1, so 1.5 plays as 1.
  if (_sound) VoraSoundManager::Instance->PlayEffect(_sound, std::clamp(volume, 0.f, 1.f));
  auto anchor = Object::Make("anchor", target);
  Fly(anchor, true, {}, [anchor, onCompleted] {
    // The callback runs while the anchor still exists, so a counter whose target this is still
    // reports that it is counting.
    onCompleted();
    anchor->Destroy();
  });
}

// ---- The counter

// The map's counter goes along unseen while the market lies over it.
static bool IsCovered(const PopupBase& screen) {
  auto& child = PopupManager::currentShownChildPopup;
  // A counter inside the child pop-up itself is not covered, hence the comparison with its own
  // screen.
  return child && child->script && child->script.Get() != &screen;
}

void QuestPointsCounter::OnCreated() {
  ShowPointsIcon(_currencyIcon);
  // Both numbers start at the present total, so opening the screen neither counts up nor sends
  // points flying.
  Show(_countsTo = Quest().GetQuestChallengesCurrentPoints());
  Events().QuestChallengesUpdatedQuestPointsEvent.AddListener({this, &QuestPointsCounter::UpdateQuestPointsData});
}

void QuestPointsCounter::UpdateQuestPointsData() {
  std::int64_t total = Quest().GetQuestChallengesCurrentPoints();
  // Going from 100 to 120 gives a gain of 20; a second event with the same 120 gives 0 and ends
  // below. A loss skips the flight but still counts down.
  std::int64_t gain = total - std::exchange(_countsTo, total);  // whichever answer has told of it first
  if (gain == 0) return;
  auto popup = GetInParents<PopupBase>();
  if (gain > 0 && !IsCovered(*popup)) {
    Ref<Object> screen = popup->GetObject(), source = Quest().SourceTransform;
    // A source that lies on another screen is passed over, and the points then start from this
    // pop-up.
    source = source && source->IsBelow(*screen) ? Quest().GetQuestPointsSourceTransform() : nullptr;
    Quest().StartIncomingCurrencyExperience(source ? source : screen, _incomingCurrencyTarget, gain);
  }
  // The new run starts from the number now shown. Stopped at 110 on the way to 120, with a new
  // total of 150, it goes on from 110 to 150 without a jump.
  _progressPointsTextTween.Kill();
  _progressPointsTextTween =
      Tween::Number(this, _currentPoints, total, 2, [this](std::int64_t points) { Show(points); });
}

void QuestPointsCounter::Show(std::int64_t points) {
  _currentPoints = points;
  _currentPointsText->Set(PointsText(points));
}

}  // namespace Vora::Features::QuestChallenges
