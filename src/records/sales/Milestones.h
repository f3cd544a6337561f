// Sales that are offered once, when the player reaches a level, a VIP rank or a number of days.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

enum class MileStoneStatusType { None = -1, Shown = 0, FailedToShow = 1 };
BOOST_DESCRIBE_ENUM(MileStoneStatusType, None, Shown, FailedToShow)

struct MilestoneData {
  std::int64_t value = 0;
  std::string IOS, ANDROID;  // the keys of its sale
  std::string PopupKeyForCurrentPlatform;
  MileStoneStatusType StatusType = MileStoneStatusType::None;
  std::string Key;  // what kind of value it is
  DateTime SavedDate = Clock::Utc();
  BOOST_DESCRIBE_CLASS(MilestoneData, (), (value, IOS, ANDROID, PopupKeyForCurrentPlatform, StatusType, Key, SavedDate),
                       (), ())
};

struct ManagerMilestoneSales {
  std::vector<Shared<MilestoneData>> levelUpSales, vipSales, createdDateSales;
  BOOST_DESCRIBE_CLASS(ManagerMilestoneSales, (), (levelUpSales, vipSales, createdDateSales), (), ())
};

struct SavedMileStonesWrapper {
  std::vector<Shared<MilestoneData>> MilestoneDatas;
  BOOST_DESCRIBE_CLASS(SavedMileStonesWrapper, (), (MilestoneDatas), (), ())
};

}  // namespace objectLogic
