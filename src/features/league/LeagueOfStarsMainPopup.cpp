/*
 * Builds the league's screen: a ranking tab, a tab on how points are earned, and a countdown. The
 * buttons are bound first, then Build fills the pages from the shared LeagueOfStarsModel under the
 * new API, or from the response passed in as data under the old one. Both ranking builders feed
 * AddRow, which may leave the player's own row in _targetChild for Build to pin. An exception on
 * the way is logged and destroys the popup rather than leaving it half built.
 */
#include "features/league/LeagueOfStarsMainPopup.h"

#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/league/LeagueOfStarsModel.h"
#include "features/league/LeagueOfStarsService.h"
#include "kit/Collect.h"
#include "kit/PinnedRow.h"
#include "player/analytics/GameEvents.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/design/DesignSections.h"
#include "shell/scenes/VoraSceneManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(LeagueOfStarsMainPopup);

namespace {

// Compared with an index from zero: the player's row counts as in sight at indices 0 to 5 and is
// pinned from index 6, the seventh entry, on.
constexpr size_t RowsInSight = 6;

// Both ends of a range belong to it, and the first match wins. With prizes for 1 to 1 and 2 to 10,
// position 10 gets the second one and position 11 gets null.
Shared<objectLogic::LeaguePrize> PrizeFor(int position, const Shared<objectLogic::LeagueInfo>& info) {
  if (!info) return {};
  for (auto& prize : info->prizes)
    if (prize && prize->from <= position && position <= prize->to) return prize;
  return {};
}

}  // namespace

void LeagueOfStarsMainPopup::initPopup(const AnyData& data) {
  try {
    BindButtons();
    Build(data);
  } catch (const std::exception& failure) {
    log::Error("{0}: Error opening popup! ex -> {1}", ClassName(*this), failure.what());
    DestroyPopup();
  }
}

void LeagueOfStarsMainPopup::Build(const AnyData& data) {
  Background background;
  // Hidden before StartTimer runs, because with no time left StartTimer shows them again at once.
  for (auto& object : TimeEndedObjects) object->SetActive(false);
  if (LeagueOfStarsModel::UsesNewAPI()) {
    StartTimer(LeagueOfStarsModel::Instance().GetLeagueDurationTime());
    BuildRankBoard();
    BuildPointChart();
    background = {.url = Design().mainPopupBackgroundURL, .notModifiedCounts = true};
  } else if (auto state = data.As<objectLogic::LeagueOfStarResponse>()) {
    // A response without info counts as zero time, so the screen opens in its ended state.
    StartTimer(state->info ? state->info->duration : 0);
    BuildOldRankBoard(*state);
    PointChartButton->GetObject().SetActive(false);  // there is no chart
    background.url = state->unityDesign ? state->unityDesign->mainPopupURL : "";
    background.complaint = "LeagueOfStarsMainPopup: Couldn't download background image from URL " + background.url;
  }
  // AddRow sets _targetChild only for a player's row that is far down, so this has to wait until
  // the ranking is built.
  if (_targetChild) _scrollRectView->Get<PinnedRow>()->Pin(_targetChild, _localPlayerStickyObject);
  SwitchTab(Tab::RankBoard);
  Show(PopupAnimator, BackgroundImage, background);
}

// ---- Buttons

void LeagueOfStarsMainPopup::BindButtons() {
  auto bindTab = [this](Ref<VoraButton> button, const GameEvent& click, Tab tab) {
    // The handler outlives this call, so it copies the button, the event and the tab instead of
    // keeping references.
    button->OnPress.Add(this, [=, this] {
      LeagueOfStarsEvents::SendAnalyticsEvent(click);
      Utils::DoPressAnimation(Ref<Button>(button));
      SwitchTab(tab);
    });
  };
  bindTab(RankBoardButton, LeagueOfStarsEvents::RankChartButtonClickEvent, Tab::RankBoard);
  bindTab(PointChartButton, LeagueOfStarsEvents::PointsChartButtonClickEvent, Tab::PointChart);
  CloseButton->OnPress.Add(this, [this] { Leave(CloseButton, {}); });
  MainButton->OnPress.Add(this, [this] { Leave(MainButton, &VoraSceneManager::MoveToRecentSlot); });
  // Offered only while the league runs and the player is not in a machine already. Build comes
  // later and may hide it again through OnTimeEnded.
  MainButton->GetObject().SetActive(LeagueOfStarsService::Instance().IsLeagueActive() && !ShownScene::IsSlot());
}

void LeagueOfStarsMainPopup::SwitchTab(Tab tab) {
  bool isBoard = tab == Tab::RankBoard;
  // The other tab's trigger is cleared first, since one left pending by a quick switch could turn
  // the panel back.
  PanelAnimator->ResetTrigger(isBoard ? POINT_CHART : RANKBOARD);
  PanelAnimator->SetTrigger(isBoard ? RANKBOARD : POINT_CHART);
  // The open tab's button is disabled, so only the other tab can be chosen.
  RankBoardButton->SetInteractable(!isBoard);
  PointChartButton->SetInteractable(isBoard);
  RankboardButtonEnable->SetActive(isBoard);
  PointChartButtonEnable->SetActive(!isBoard);
}

void LeagueOfStarsMainPopup::Leave(const Ref<VoraButton>& pressed, Action<> then) {
  // Closing waits for the press animation, and until then a second press on either button would
  // run the exit twice.
  SetButtonsInteractable({MainButton, CloseButton}, false);
  // DoPressAnimation returns the time to wait. The given action runs before the popup closes.
  After(Utils::DoPressAnimation(Ref<Button>(pressed)), this, [this, then] {
    then();
    ClosePopup();
  });
}

// ---- The countdown

void LeagueOfStarsMainPopup::StartTimer(std::int64_t milliseconds) {
  if (milliseconds < 1) return OnTimeEnded();
  // Shows the time at once, so the text does not have to wait for the timer's first tick.
  ShowTime(TimerUtils::EndAfter(milliseconds) - Clock::Utc());
  TimerUtils::SetTimer({.timerName = "League of Stars Main timer",
                        .timerType = TimerUtils::SHORT,
                        .timeLeftInterval = milliseconds,
                        .text = TimerText,
                        .onTimerEnded = {this, &LeagueOfStarsMainPopup::OnTimeEnded},
                        .onTimerTick = {this, &LeagueOfStarsMainPopup::ShowTime}});
}

void LeagueOfStarsMainPopup::ShowTime(TimeSpan left) {
  // The mspace tag gives the characters an equal width, which keeps the clock from shifting as its
  // digits change.
  TimerText->Set("<mspace=0.5em>" + TimeUtils::ToClockString(left));
}

// Runs when the timer ends, but also straight from StartTimer, so it must not rely on a timer
// having been set.
void LeagueOfStarsMainPopup::OnTimeEnded() {
  ShowTime({});
  for (auto& object : TimeEndedObjects) object->SetActive(true);
  prizesLater->SetActive(LeagueOfStarsService::Instance().PaysWithNextLogin());
  hint->SetActive(false);
  MainButton->GetObject().SetActive(false);
}

// ---- The two pages

template <class Row>
void LeagueOfStarsMainPopup::AddRow(size_t index, const Row& row,
                                    const std::function<void(LeagueOfStarsUserPanel&)>& showPrizes) {
  bool isOwn = row.guid == GameState::user->guid;
  // Used for the row in the list and again for the pinned copy, so both show the same player data
  // and prizes.
  auto make = [&](const Ref<Object>& parent) {
    auto made = Object::Copy(UserPanel_PREFAB, parent);
    auto panel = made->Get<LeagueOfStarsUserPanel>();
    panel->SetUserPanel(row, isOwn ? _localUserSprite : nullptr);
    showPrizes(*panel);
    return made;
  };
  auto made = make(RankBoardContainer);
  if (!isOwn || index < RowsInSight) return;
  _targetChild = made;
  // The pinned copy is made only once, while _targetChild follows the latest matching row.
  if (!_localPlayerStickyObject) _localPlayerStickyObject = make(_localPlayerStickyContainer);
}

void LeagueOfStarsMainPopup::BuildRankBoard() {
  auto& rows = LeagueOfStarsModel::Instance().PlayerRankings();
  // Rows with a rank of -1 are left out but still counted in i, so the index handed to AddRow is
  // the place in the list, not among the rows shown.
  for (size_t i = 0; i < rows.size(); ++i)
    if (rows[i] && rows[i]->rank != -1)
      AddRow(i, *rows[i], [&](auto& panel) { panel.SetPrizes(rows[i]->availablePrizes); });
}

void LeagueOfStarsMainPopup::BuildOldRankBoard(const objectLogic::LeagueOfStarResponse& state) {
  auto& rows = state.top100;
  for (size_t i = 0; i < rows.size(); ++i) {
    if (!rows[i]) continue;
    AddRow(i, *rows[i], [&](auto& panel) {
      // The position comes from the place in the list: the third entry has i = 2 and gets the
      // prize for position 3. A null entry before it still takes up a position.
      panel.SetMainReward(PrizeFor(static_cast<int>(i) + 1, state.info));
      panel.SetExtraRewards(PicturesOfLeaguePrizes(rows[i]->availablePrizes));
    });
  }
}

void LeagueOfStarsMainPopup::BuildPointChart() {
  auto& league = LeagueOfStarsModel::Instance().LeagueChallengesData();
  // Without challenge data the chart stays empty, and the rest of the popup is built as usual.
  if (!league) return;
  for (auto& task : league->tasksList) {
    if (!_pointsChartObject_PREFAB) {
      log::Error("LeagueOfStarsMainPopup - The prefab _pointsChartObject_PREFAB is null.");
      continue;
    }
    // A row that fails is logged and the next one follows. Uncaught, the exception would reach
    // initPopup and take down the whole popup.
    try {
      auto row = Object::Copy(_pointsChartObject_PREFAB, _pointsChartObjectsContainer);
      row->Get<LeagueOfStarsPointChart>()->SetPointChartObject(*task);
    } catch (const std::exception& failure) {
      log::Error("{0}: Error creating 'PointChart' object of type {1} with id {2}!,  ex -> {3}", ClassName(*this),
                 task->category, task->id, failure.what());
    }
  }
}
