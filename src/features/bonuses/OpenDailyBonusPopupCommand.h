// Queues the day's bonus, when there is one: the strip of seven days, or that of the player's club.
#pragma once

#include "kit/OpenPopupCommand.h"
#include "records/player/BalanceRecords.h"

class OpenDailyBonusPopupCommand : public OpenPopupCommand<OpenDailyBonusPopupCommand> {
 public:
  static constexpr const char* DAILY_BONUS_PREFAB_NAME = "DailyBonus";
  static constexpr const char* DAILY_BONUS_ADS_PREFAB = "ClubDailyBonus_WithAds";
  static constexpr const char* CLUB_DAILY_BONUS_PREFAB_NAME = "ClubDailyBonus";

  OpenDailyBonusPopupCommand& Tell(std::shared_ptr<objectLogic::VoraCoinsWin> paid) {  // of what the club has paid
    return Set(_paid, std::move(paid));
  }

 private:
  void InternalExecute() override;
  bool CheckForDailyBonus() const;
  bool ChooseByClub();  // false: that club has none
  void OpenChosen();

  bool _isClubDaily = false;
  std::string _popupName;
  std::shared_ptr<objectLogic::VoraCoinsWin> _paid;
  std::shared_ptr<void> _gift;  // while the adverts start
};
