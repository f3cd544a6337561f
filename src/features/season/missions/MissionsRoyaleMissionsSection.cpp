/*
 * Lays out the tab of missions as up to three categories and passes the popup's news on to them.
 * Init builds the categories and subscribes to the popup's events; each update then either
 * rebuilds everything, if a vanished category has missions again, or goes to the existing
 * categories one by one. The section also holds the one open question about replacing a mission,
 * and locks scrolling and buttons while a mission is being collected.
 */
#include "features/season/missions/MissionsRoyaleMissionsSection.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/season/MissionsRoyalePopup.h"

REGISTER_COMPONENT(MissionsRoyaleMissionsSection);

namespace {

using Season = MissionsRoyaleListener;

void AskForNewMissions() {
  Season::Instance->RequestUpdatedData();
}

// Counts only missions that would get a visible row, so a list of hidden or collected ones doesn't
// bring a category back. A null category has none.
bool HasMissions(const auto& category) {
  return category && std::ranges::any_of(category->tasksList, [](auto& mission) {
           return mission && !mission->isHidden && !mission->isCollectedRewardNow;
         });
}

}  // namespace

void MissionsRoyaleMissionsSection::Init(const SeasonState& state, const Ref<MissionsRoyalePopup>& popup) {
  controller = popup;
  CreateCategories(*state);
  MissionsRoyalePopup::OnSeasonBegun.Add(this, [this](const SeasonState& next) {
    // A category that was hidden when its rewards expired still exists and is used again.
    if (SeasonChallengesCategory)
      SeasonChallengesCategory->BeginSeason(next->seasonChallenges->endTime);
    else  // the section was built between the two
      CreateSeasonCategory(next->seasonChallenges);
  });
  MissionsRoyalePopup::OnUpdatedMissions.Add(this, &MissionsRoyaleMissionsSection::OnUpdatedMissionsHandler);
  MissionsRoyalePopup::OnMissionReplaced.Add(this, &MissionsRoyaleMissionsSection::OnMissionReplacedHandler);
}

void MissionsRoyaleMissionsSection::CreateCategories(const objectLogic::MissionsRoyaleData& state) {
  // Daily comes first, then extra, then the season; BringBackCategories relies on this for the
  // order. Only the daily category may offer to buy a swap.
  if (auto& daily = state.dailyChallenges; daily && !daily->tasksList.empty())
    DailyChallengesCategory = CreateCategory({"Daily", daily->endTime, &AskForNewMissions, daily->tasksList,
                                              RegularMission_PREFAB, daily->isPossibleToBuySwapTask});
  if (auto& extra = state.liveOpsChallenges; extra && !extra->tasksList.empty())
    LiveOpsChallengesCategory = CreateCategory({extra->title.empty() ? "Extra Missions" : extra->title, extra->endTime,
                                                &AskForNewMissions, extra->tasksList, PremiumMission_PREFAB});
  if (Season::Instance->IsTimeToCollectRewards()) CreateSeasonCategory(state.seasonChallenges);
}

void MissionsRoyaleMissionsSection::FollowNotification() {
  Season::ToggleMissionsTabNotificationEvent.Add(
      this, &MissionsRoyaleMissionsSection::ToggleMissionsTabNotificationEventHandler);
  // Called once by hand, as the event tells only of later changes and the present count would be
  // missed.
  ToggleMissionsTabNotificationEventHandler(Season::Instance->GetUncollectedMissionsCount());
}

Ref<MissionsRoyaleCategoryContainer> MissionsRoyaleMissionsSection::CreateCategory(
    MissionsRoyaleCategoryContainer::Category category) {
  // A spacer precedes each category but the first, so three categories have two. A category that
  // removes itself takes one neighbouring spacer along, which keeps that balance.
  if (CategoriesContainer->ChildCount() > 0) Object::Copy(CategorySpacer_PREFAB, CategoriesContainer);
  auto container = Object::Copy(CategoryContainer_PREFAB, CategoriesContainer);
  container->GetObject().name = category.name;
  container->InitCategoryContainer(this, std::move(category));
  return container;
}

void MissionsRoyaleMissionsSection::CreateSeasonCategory(const Shared<objectLogic::SeasonChallenges>& season) {
  Action<> onEnd(this, [this] {
    AskForNewMissions();
    // The category may have removed itself by the time its countdown ends.
    if (SeasonChallengesCategory) SeasonChallengesCategory->CheckForEndOfSeasonAnnouncement();
  });
  // Without data for the season the category is still created, with -1 for no countdown and no
  // missions, so that the announcement has a place.
  SeasonChallengesCategory =
      CreateCategory({"Season", season ? season->endTime : -1, onEnd,
                      season ? season->tasksList : objectLogic::MissionRoyaleTasks(), PremiumMission_PREFAB});
  // Must follow the creation, which sets the headline to the words for new missions and hides the
  // announcement.
  SeasonChallengesCategory->CheckForEndOfSeasonAnnouncement();
}

// Where all missions were done, their category has gone: a new day brings it back, in its place before the others.
bool MissionsRoyaleMissionsSection::BringBackCategories(const objectLogic::MissionsRoyaleData& state) {
  // A category's reference is empty if it was never created or has removed itself. The season's
  // isn't looked at here.
  bool isMissing = (!DailyChallengesCategory && HasMissions(state.dailyChallenges)) ||
                   (!LiveOpsChallengesCategory && HasMissions(state.liveOpsChallenges));
  if (!isMissing) return false;
  // The question and the lock are cleared first: the rows are about to be destroyed, and one that
  // was being collected could no longer report its end.
  ResetWidget();
  OnCollectEnded();
  CategoriesContainer->DestroyChildren();
  CreateCategories(state);
  return true;
}

void MissionsRoyaleMissionsSection::OnUpdatedMissionsHandler(const SeasonState& state) {
  // A rebuild has already used this state, so there is nothing left to update.
  if (BringBackCategories(*state)) return;
  if (auto& daily = state->dailyChallenges; daily && DailyChallengesCategory)
    DailyChallengesCategory->UpdateMissions(*daily, daily->isPossibleToBuySwapTask);
  if (auto& extra = state->liveOpsChallenges; extra && LiveOpsChallengesCategory)
    LiveOpsChallengesCategory->UpdateMissions(*extra, false);
  if (auto& season = state->seasonChallenges; season && SeasonChallengesCategory)
    SeasonChallengesCategory->UpdateMissions(*season, false);
  // Comes after the update, which first fills free rows with missions that have just become
  // visible; only those left over are removed.
  if (SeasonChallengesCategory && Season::Instance->IsVoraPassUnlockedNow()) SeasonChallengesCategory->RemoveFreeRows();
  if (currentWidget && currentMissionDataForReplace && !currentMissionDataForReplace->IsPossibleToReplaceTask())
    ResetWidget();  // it has been completed, or the last token has gone
}

// Once the season is over, its announcement stands there.
void MissionsRoyaleMissionsSection::OnLateFrame() {
  // Looks for rows instead of categories, and in every frame, so it follows however the last row
  // went.
  _allDone->SetActive(Season::IsSeasonActive() && !CategoriesContainer->GetInChildren<MissionsRoyaleMission>());
}

// From the tap on "collect" until the gap has closed, or the request has failed.
void MissionsRoyaleMissionsSection::Lock(bool isLocked) {
  ScrollRect->SetEnabled(!isLocked);
  controller->toggleButtonsInteraction(!isLocked);
  // Any of the three may be missing.
  for (auto& category : {DailyChallengesCategory, LiveOpsChallengesCategory, SeasonChallengesCategory})
    if (category) category->ToggleCollectButtonsInteraction(!isLocked);
}

// ---- Replacing a mission

void MissionsRoyaleMissionsSection::OnSwapButtonClicked(const Ref<MissionsRoyaleMission>& row) {
  // A swap that is available leads to the question on the row; otherwise the purchase popup opens,
  // if buying is possible.
  if (row->IsPossibleToReplaceTask()) return SetReplaceMissionWidget(row);
  if (!controller->IsPossibleToBuySwapTask()) return;
  ResetWidget();
  // Set after ResetWidget, which would clear it. No widget is open in this case, only the row is
  // remembered.
  currentMissionDataForReplace = row;
  controller->OpenSwapTokensPurchasePopup(row);
}

void MissionsRoyaleMissionsSection::SetReplaceMissionWidget(const Ref<MissionsRoyaleMission>& row) {
  // Worked out before ResetWidget forgets both. A second tap on the same row therefore closes the
  // question, while a tap on another row moves it there.
  bool isSecondTap = currentWidget && currentMissionDataForReplace == row;
  ResetWidget();
  if (isSecondTap) return;
  currentMissionDataForReplace = row;
  currentWidget = Object::Copy(ReplaceMissionWidget_PREFAB, row->GetObject());
  currentWidget->SetWidget(this, row->GetActivityLogID());
}

void MissionsRoyaleMissionsSection::ResetWidget() {
  // The reference is emptied at once, though the widget lives on until its closing animation is
  // over; a new one can open meanwhile.
  if (auto widget = std::exchange(currentWidget, nullptr)) widget->CloseWidget();
  currentMissionDataForReplace = nullptr;
}

// The player may have turned to another row, or another tab, while the server thought.
void MissionsRoyaleMissionsSection::OnMissionReplacedHandler(const std::string& formerID, const SeasonMission& mission,
                                                             bool mayBuySwap) {
  // Only the daily category is searched, by the ID that the row had before the replacement.
  auto row = DailyChallengesCategory ? DailyChallengesCategory->FindRow(formerID) : nullptr;
  if (!row || !mission) return log::Error("MissionsRoyaleMissionsSection: Error finding mission to replace data with!");
  row->ReplaceMissionData(mission, mayBuySwap);
  // A question that the player has since opened on another row stays.
  if (row == currentMissionDataForReplace) ResetWidget();
}
