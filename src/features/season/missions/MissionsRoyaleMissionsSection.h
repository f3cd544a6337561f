// The missions' tab: up to three categories side by side. One mission at a time is collected or replaced.
#pragma once

#include "engine/widgets/ScrollView.h"
#include "features/season/missions/MissionsRoyaleCategoryContainer.h"

class MissionsRoyalePopup;

class MissionsRoyaleMissionsSection : public Designed {
 public:
  // Expects the season's state as it stands when the tab is built, and the pop-up that rows later
  // reach through GetPopup.
  void Init(const SeasonState& state, const Ref<MissionsRoyalePopup>& popup);
  void FollowNotification();  // its tab's badge, also before the tab was shown

  // ---- For its rows and categories
  const Ref<MissionsRoyalePopup>& GetPopup() const { return controller; }
  // Rows ask here for their background, so that the two sprites are linked once in the section's
  // design and not in each row.
  SpritePtr GetMissionBackgroundImage(bool isPremium) const {
    return isPremium ? PremiumBackgroundSprite : FreemiumBackgroundSprite;
  }
  // Locks the section for the whole request. OnCollectEnded is the counterpart, so a collect has
  // to report its end there even if it brought nothing; otherwise this lock is not released by the
  // pair.
  void OnCollectButtonClicked() { Lock(true); }
  void OnCollectEnded() { Lock(false); }
  void OnSwapButtonClicked(const Ref<MissionsRoyaleMission>& row);
  void ResetWidget();

 protected:
  void OnLateFrame() override;
  // The tab can be hidden at any moment, with or without a replacement under way, so ResetWidget
  // has to cope with having nothing to reset.
  void OnDisabled() override { ResetWidget(); }

 private:
  using CategoryRef = Ref<MissionsRoyaleCategoryContainer>;

  void CreateCategories(const objectLogic::MissionsRoyaleData& state);
  bool BringBackCategories(const objectLogic::MissionsRoyaleData& state);
  CategoryRef CreateCategory(MissionsRoyaleCategoryContainer::Category category);
  void CreateSeasonCategory(const Shared<objectLogic::SeasonChallenges>& season);
  void OnUpdatedMissionsHandler(const SeasonState& state);
  void OnMissionReplacedHandler(const std::string& formerID, const SeasonMission& mission, bool mayBuySwap);
  // Only the sign of the count matters: 0 hides the badge, 1 and 5 show the same one.
  // TabNotificationObject has to be linked, as it is used unchecked.
  void ToggleMissionsTabNotificationEventHandler(int count) { TabNotificationObject->SetActive(count > 0); }
  void SetReplaceMissionWidget(const Ref<MissionsRoyaleMission>& row);
  void Lock(bool isLocked);

  Ref<Object> CategoriesContainer, CategorySpacer_PREFAB, TabNotificationObject, _allDone;
  CategoryRef CategoryContainer_PREFAB;
  Ref<MissionsRoyaleMission> RegularMission_PREFAB, PremiumMission_PREFAB;
  Ref<MissionRoyaleReplaceMissionWidget> ReplaceMissionWidget_PREFAB;
  SpritePtr PremiumBackgroundSprite, FreemiumBackgroundSprite;
  Ref<ScrollView> ScrollRect;

  Ref<MissionsRoyalePopup> controller;
  CategoryRef DailyChallengesCategory, LiveOpsChallengesCategory, SeasonChallengesCategory;
  Ref<MissionRoyaleReplaceMissionWidget> currentWidget;
  Ref<MissionsRoyaleMission> currentMissionDataForReplace;

  // The last list names the private fields that are linked in the design. Fields filled at run
  // time, from controller to currentMissionDataForReplace, stay out of it; a new designed field
  // has to be added by hand.
  BOOST_DESCRIBE_CLASS(MissionsRoyaleMissionsSection, (Designed), (), (),
                       (CategoriesContainer, CategorySpacer_PREFAB, TabNotificationObject, _allDone,
                        CategoryContainer_PREFAB, RegularMission_PREFAB, PremiumMission_PREFAB,
                        ReplaceMissionWidget_PREFAB, PremiumBackgroundSprite, FreemiumBackgroundSprite, ScrollRect))
};
