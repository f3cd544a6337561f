// The daily, the extra or the season's missions: a heading, a countdown, and a row for each.
#pragma once

#include "features/season/missions/MissionsRoyaleMission.h"

class MissionsRoyaleCategoryContainer : public Designed {
 public:
  // What a category is built from. The fields are filled by position, so their order matters to
  // the section that creates them.
  struct Category {
    std::string name;
    std::int64_t endTime = -1;  // milliseconds from now; below 0: no countdown
    Action<> onEnd;
    objectLogic::MissionRoyaleTasks missions;
    Ref<MissionsRoyaleMission> missionPrefab;
    bool mayBuySwap = false;
  };

  void InitCategoryContainer(const Ref<MissionsRoyaleMissionsSection>& section, Category category);
  void UpdateMissions(const objectLogic::MissionCategory& news, bool mayBuySwap);
  // Also used with an empty ID, to find a free row.
  Ref<MissionsRoyaleMission> FindRow(const std::string& activityLogID) const;
  void RemoveFreeRows();
  void CheckForEndOfSeasonAnnouncement();
  void BeginSeason(std::int64_t milliseconds);  // in place of the one before
  void ToggleCollectButtonsInteraction(bool isOn);

 private:
  static constexpr double moveDuration = 0.1;
  // Limits how many rows are animated after one has gone; those beyond it are placed by the grid.
  static constexpr size_t MostMovingRows = 7;

  void StartCountdown(const std::string& name, std::int64_t milliseconds, Action<> onEnd);
  void RemoveFormerRows(const objectLogic::MissionRoyaleTasks& missions);
  void CreateMission(const SeasonMission& mission, bool mayBuySwap);
  void ToggleAnnouncement(bool isShown);
  void OnMissionCollectedHandler(MissionsRoyaleMission& row);
  void Remove();

  Ref<Text> CategoryNameText, CategoryTimerText, TimerHeadlineText;
  Ref<Object> MissionsContainer, AnnouncementsContainer;

  // The section that is locked during collecting and has to be told when that ends.
  Ref<MissionsRoyaleMissionsSection> controller;
  Ref<MissionsRoyaleMission> missionPrefab;
  // In the order of creation, which the closing of a gap relies on. Rows with an empty log ID are
  // free and inactive.
  std::vector<Ref<MissionsRoyaleMission>> missionsList;
  // Empty while no countdown runs; UpdateMissions goes by that.
  Guid _countdown;
  // The pending check at the season's end date, killed before another is set.
  Job _seasonEnd;
  std::string _name;
  Action<> _onEnd;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleCategoryContainer, (Designed), (), (),
                       (CategoryNameText, CategoryTimerText, TimerHeadlineText, MissionsContainer,
                        AnnouncementsContainer))
};
