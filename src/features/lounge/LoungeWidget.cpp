/*
 * Turns the total bet into the fill of a progress bar and opens the widget to show it. While
 * enabled it listens to the slot: a raised or lowered bet refreshes the bar, and the maximum bet
 * closes the widget. The fill comes from weighted bet ranges or, where those are not in use, from
 * the slot's list of qualifying bets. Records of the collections can mark the feature as done,
 * after which refreshes stop.
 */
#include "features/lounge/LoungeWidget.h"

#include "core/NumberText.h"
#include "records/design/ManagerDesignUnity.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/BetWeightService.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"

using objectLogic::ManagerDesignUnity;

REGISTER_COMPONENT(LoungeWidget);

namespace {

// A range without an end is as full as it gets.
float FillByRanges(std::int64_t bet) {
  for (auto& range : BetWeightService::Instance().GetCollectionModelBetsRange()) {
    bool isOpen = range.betTo == -1;
    // Both ends belong to a range, so a bet on a shared border takes the first range listed.
    if (!range.clientData || bet < range.betFrom || (bet > range.betTo && !isOpen)) continue;
    // In a range from 100 to 300 a bet of 150 has a share of 0.25; between 20 and 60 percent that
    // gives 30, a fill of 0.3. An open range has the share 1, one of a single bet 0.
    double share =
        range.betTo > range.betFrom ? double(bet - range.betFrom) / double(range.betTo - range.betFrom) : isOpen;
    return std::lerp(range.clientData->mobileFromPercent, range.clientData->mobileToPercent, float(share)) / 100;
  }
  return 0;
}

float FillFor(std::int64_t bet) {
  if (BetWeightService::Instance().UseCollectionModelsBetsWeight()) return FillByRanges(bet);
  auto& settings = *Slot::instance->Settings;
  auto& bets = settings.albumsQulifiedBets;
  if (settings.qualifiedForCollectionModelsItems.empty() || bets.empty()) return 0;
  // A single bet leaves no span to map over, so the bar is either full or empty.
  if (bets.front() == bets.back()) return bet >= bets.front();
  return Utils::Map(float(bet), float(bets.front()), float(bets.back()), 0, 1);
}

}  // namespace

void LoungeWidget::OnEnabled() {
  _enableLoungeWidget = ManagerDesignUnity::Current().enableLoungeWidget;
  if (!_enableLoungeWidget) return;
  BaseWidget::OnEnabled();
  Slot::OnIncrementBetPerLine.AddOnly(this, &LoungeWidget::UpdateWidgetProgressBar);
  Slot::OnDecrementBetPerLine.AddOnly(this, &LoungeWidget::UpdateWidgetProgressBar);
  Slot::OnMaxBet.AddOnly(this, &LoungeWidget::CloseWidget);
  LoungeListener::OnModelCollectionsClientData.AddOnly(this, &LoungeWidget::LoungeListenerOnModelCollections);
  _featureIsDone = false;
  UpdateWidgetProgressBar();
}

void LoungeWidget::OnDisabled() {
  for (auto* event : {&Slot::OnIncrementBetPerLine, &Slot::OnDecrementBetPerLine, &Slot::OnMaxBet})
    event->RemoveAllOf(this);
  LoungeListener::OnModelCollectionsClientData.RemoveAllOf(this);
}

void LoungeWidget::UpdateWidgetProgressBar() {
  if (_featureIsDone || LoungeListener::Instance->FeatureIsDone || !_enableLoungeWidget) return;
  if (!Slot::instance || !Slot::instance->Settings) return;
  openWidget();
  Tween::Fill(ProgressBarImage, FillFor(Slot::instance->refs.credits->totalBet()), 0.2);
}

void LoungeWidget::LoungeListenerOnModelCollections(const LoungeListener::Models& data) {
  // Once set it stays set until the widget is enabled again, whatever later records say.
  _featureIsDone |=
      LoungeListener::IsLastRoomOfRoundTwoCompleted(data->ModelCollectionsItemsClientData, data->defaultModelId);
}
