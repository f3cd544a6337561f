/*
 * Builds one category of missions and keeps its rows, countdown and announcement in step with the
 * server's data. InitCategoryContainer makes the first rows; UpdateMissions later matches rows to
 * missions by their log ID, reuses free rows and drops outdated ones. When a row reports that it
 * was collected, the next ones close the gap and the section is then unlocked. The category of the
 * season also switches between its missions and the announcement about expiring rewards.
 */
#include "features/season/missions/MissionsRoyaleCategoryContainer.h"

#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/widgets/Layout.h"
#include "features/season/MissionsRoyalePopup.h"
#include "features/season/missions/MissionsRoyaleMissionsSection.h"

REGISTER_COMPONENT(MissionsRoyaleCategoryContainer);

using Season = MissionsRoyaleListener;

void MissionsRoyaleCategoryContainer::InitCategoryContainer(const Ref<MissionsRoyaleMissionsSection>& section,
                                                            Category category) {
  controller = section;
  missionPrefab = category.missionPrefab;
  CategoryNameText->Set(category.name);
  TimerHeadlineText->Set("New Missions in: ");
  TimerHeadlineText->GetObject().SetActive(false);  // until there is a countdown
  _name = category.name;
  // Name and action are kept so that UpdateMissions and BeginSeason can start the countdown again.
  _onEnd = category.onEnd;
  if (category.endTime >= 0) StartCountdown(_name, category.endTime, _onEnd);
  ToggleAnnouncement(false);
  // The event is shared by all rows of all categories, so the handler has to check whether the row
  // is one of its own.
  MissionsRoyaleMission::OnMissionCollected.Add(this, &MissionsRoyaleCategoryContainer::OnMissionCollectedHandler);

  // The kept state still lists one that was collected after the screen had closed.
  std::erase_if(category.missions, [](auto& mission) { return !mission || mission->isCollectedRewardNow; });
  // Completed missions come first, and both groups keep their order: open A, done B, open C, done
  // D becomes B, D, A, C.
  std::stable_partition(category.missions.begin(), category.missions.end(),
                        [](auto& mission) { return mission->isComplete; });
  for (auto& mission : category.missions) CreateMission(mission, category.mayBuySwap);
}

void MissionsRoyaleCategoryContainer::StartCountdown(const std::string& name, std::int64_t milliseconds,
                                                     Action<> onEnd) {
  // A category has one countdown at most, so a running one is taken away before the next starts.
  if (_countdown) TimerUtils::RemoveTimer(_countdown);
  TimerHeadlineText->GetObject().SetActive(true);
  _countdown = TimerUtils::SetTimer({.timerName = name + " Category Timer",
                                     .timerType = TimerUtils::EVENT,
                                     .timeLeftInterval = milliseconds,
                                     .text = CategoryTimerText,
                                     .onTimerEnded = {this,
                                                      [this, onEnd] {
                                                        // The id is cleared before onEnd runs:
                                                        // UpdateMissions starts a new countdown only while
                                                        // there is none.
                                                        _countdown = {};
                                                        onEnd();
                                                      }},
                                     .includeDays = true,
                                     .pauseOnDisable = true});
}

// ---- The rows

void MissionsRoyaleCategoryContainer::CreateMission(const SeasonMission& mission, bool mayBuySwap) {
  if (!missionPrefab) return log::Error("MissionsRoyaleCategoryContainer: Missing mission's prefab object!");
  // A hidden mission still gets a row, but an inactive one without InitMission. Its log ID stays
  // empty, which marks the row as free for a mission that appears later.
  auto row = missionsList.emplace_back(Object::Copy(missionPrefab, MissionsContainer));
  row->GetObject().SetActive(!mission->isHidden);
  if (!mission->isHidden) row->InitMission(controller, mission, mayBuySwap);
}

// An empty ID finds the first free row. The result is null if no row matches.
Ref<MissionsRoyaleMission> MissionsRoyaleCategoryContainer::FindRow(const std::string& activityLogID) const {
  for (auto& row : missionsList)
    if (row->GetActivityLogID() == activityLogID) return row;
  return {};
}

void MissionsRoyaleCategoryContainer::UpdateMissions(const objectLogic::MissionCategory& news, bool mayBuySwap) {
  auto& missions = news.tasksList;
  // An empty list means that the category has nothing left, so it removes itself; nothing may
  // touch its rows after that.
  if (missions.empty()) return Remove();
  // A countdown that is still running is left alone, even if the news has another end time.
  if (!_countdown && news.endTime > 0) StartCountdown(_name, news.endTime, _onEnd);
  // Former rows go first, so that the loop below only meets rows that are still valid, being
  // collected or free.
  RemoveFormerRows(missions);
  for (auto& mission : missions) {
    if (!mission || mission->isHidden) continue;
    // For each visible mission: its own row is updated; failing that, a free row is taken and
    // faded in; failing that, a new row is added at the end. With rows A and one free, news of A,
    // B and C updates A, puts B in the free row and creates C.
    if (auto row = FindRow(mission->activityLogID)) {
      row->UpdateMissionData(mission, mayBuySwap);
    } else if (mission->isCollectedRewardNow) {
      continue;  // its row has gone, but the kept state still lists it
    } else if (auto free = FindRow("")) {
      free->InitMission(controller, mission, mayBuySwap);
      free->ShowMission();
    } else {
      CreateMission(mission, mayBuySwap);
    }
  }
}

// A new day has brought others, or a replacement whose answer got lost; or one was collected before the screen was
// opened anew. A row that is collected here goes by itself.
void MissionsRoyaleCategoryContainer::RemoveFormerRows(const objectLogic::MissionRoyaleTasks& missions) {
  std::erase_if(missionsList, [&](auto& row) {
    auto isShown = [&](auto& mission) {
      return mission && mission->activityLogID == row->GetActivityLogID() && !mission->isCollectedRewardNow;
    };
    // Free rows stay for later missions, and a row being collected must stay until its animation
    // has ended and the gap is closed.
    if (row->GetActivityLogID().empty() || row->IsBeingCollected() || std::ranges::any_of(missions, isShown))
      return false;
    row->GetObject().Destroy();
    return true;
  });
}

void MissionsRoyaleCategoryContainer::RemoveFreeRows() {
  // The search starts afresh after each removal, since erasing shifts the list; it ends when no
  // row has an empty ID.
  while (auto free = FindRow("")) {
    std::erase(missionsList, free);
    free->GetObject().Destroy();
  }
}

void MissionsRoyaleCategoryContainer::ToggleCollectButtonsInteraction(bool isOn) {
  for (auto& row : missionsList) row->ToggleCollectButtonInteraction(isOn);
}

// A row that was being collected goes along, and can't tell its end any more. So does the spacer beside it.
void MissionsRoyaleCategoryContainer::Remove() {
  // The section is unlocked here because the handler that would do it after the gap has closed
  // goes away with this object.
  controller->OnCollectEnded();
  auto categories = GetObject().Parent();
  // The spacer after the category is preferred, else the one before. Of five children, index 2
  // takes 3 and the last, 4, takes 3; an only child gets -1 and has no spacer to remove.
  int index = GetObject().Index(), spacer = index + 1 < categories->ChildCount() ? index + 1 : index - 1;
  if (spacer >= 0) categories->Child(spacer)->Destroy();
  GetObject().Destroy();
}

// The next rows move up one after the other; the rest jump when the grid takes over again.
void MissionsRoyaleCategoryContainer::OnMissionCollectedHandler(MissionsRoyaleMission& row) {
  auto found = std::find(missionsList.begin(), missionsList.end(), Ref(&row));
  if (found == missionsList.end()) return;
  // Once the row is erased, this index is that of the row which followed it, where the moving
  // starts.
  size_t index = found - missionsList.begin();
  missionsList.erase(found);
  if (missionsList.empty()) return Remove();
  auto grid = MissionsContainer->Get<Layout>();
  // The grid is off during the tweens, as it would otherwise place the rows itself.
  grid->SetEnabled(false);

  Sequence closing(this);
  Vec2 gap = row.GetPlace().LocalPosition();
  for (size_t i = index; i < std::min(missionsList.size(), index + MostMovingRows); ++i) {
    Object& next = missionsList[i]->GetObject();
    // Each row moves to where the one before it stood, and exchange keeps its own old place for
    // the next. With rows at 0, -100 and -200, losing the first sends the second to 0 and the
    // third to -100. Inactive rows are passed over and leave the gap as it is.
    if (next.IsActive())
      closing.Append(Tween::MoveLocal(next, std::exchange(gap, next.place.LocalPosition()), moveDuration));
  }
  closing.Wait(moveDuration).OnDone({this, [this, grid] {
                                       // The grid takes over before the section is unlocked, so
                                       // the rows have settled when buttons work again.
                                       grid->SetEnabled(true);
                                       controller->OnCollectEnded();
                                     }});
}

// ---- When the season is over

void MissionsRoyaleCategoryContainer::ToggleAnnouncement(bool isShown) {
  AnnouncementsContainer->SetActive(isShown);
  MissionsContainer->SetActive(!isShown);
}

// The countdown goes by the server's clock, the season by the phone's.
void MissionsRoyaleCategoryContainer::CheckForEndOfSeasonAnnouncement() {
  // A check that is still waiting for an earlier end date is dropped, so that only one is pending.
  _seasonEnd.Kill();
  if (Season::IsSeasonActive()) {
    ToggleAnnouncement(false);
    // At the end date this method runs again and then finds either the time for collecting or
    // nothing to announce.
    _seasonEnd = OnDate(Season::GetSeasonEndDate().Utc(DateTime::Unmarked::IsUtc), this,
                        {this, &MissionsRoyaleCategoryContainer::CheckForEndOfSeasonAnnouncement});
    return TimerHeadlineText->Set("Ends in: ");
  }
  if (!Season::Instance->IsTimeToCollectRewards()) return;
  TimerHeadlineText->Set("Rewards Expire In: ");
  ToggleAnnouncement(true);
  // This replaces the season's own countdown. At its end the category is only hidden, not
  // destroyed, so that BeginSeason can show it again.
  StartCountdown(TimerHeadlineText->Value(), Season::Instance->GetDurationToCollectRewards(),
                 [this] { GetObject().SetActive(false); });
}

void MissionsRoyaleCategoryContainer::BeginSeason(std::int64_t milliseconds) {
  GetObject().SetActive(true);
  StartCountdown(_name, milliseconds, _onEnd);
  // Comes after StartCountdown, and sets the headline and swaps the announcement back for the
  // missions.
  CheckForEndOfSeasonAnnouncement();
}
