// Queues the day's bonus, when there is one: the strip of seven days, or that of the player's club.
#pragma once

#include "kit/OpenPopupCommand.h"

class OpenDailyBonusPopupCommand : public OpenPopupCommand<OpenDailyBonusPopupCommand> {
 public:
  static constexpr const char* DAILY_BONUS_PREFAB_NAME = "DailyBonus";
  static constexpr const char* DAILY_BONUS_ADS_PREFAB = "ClubDailyBonus_WithAds";
  static constexpr const char* CLUB_DAILY_BONUS_PREFAB_NAME = "ClubDailyBonus";

  OpenDailyBonusPopupCommand& Again() {  // the adverts have been asked for by then
    _awaitsAdverts = false;
    return *this;
  }

 private:
  void InternalExecute() override;
  static bool CheckForDailyBonus();
  bool ChooseByClub();  // false: that club has none
  void OpenChosen();

  bool _isClubDaily = false, _awaitsAdverts = true;
  std::string _popupName;
};
