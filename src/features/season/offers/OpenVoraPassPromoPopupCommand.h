// Shows what the pass would give at once: the sum of its rewards on the tiers that the player has reached. It waits
// until the season's pop-up is alone on the screen, and gives up when that goes.
#pragma once

#include "core/BasicCommand.h"
#include "features/season/MissionsRoyaleListener.h"
#include "records/prizes/PrizeRecords.h"

class OpenVoraPassPromoPopupCommand : public BasicCommand<> {
 public:
  struct VoraPassPromoPopupData {
    std::int64_t coins = 0;
    std::map<int, int, std::greater<>> envelopesDictionary;  // counts by id
    std::map<int, objectLogic::AvailablePrizesData, std::greater<>> wheelPrizesDictionary;
    std::vector<std::pair<AvailablePrizes, int>> rewardsDictionary;  // in the order in which they are met
    std::map<int, int> luckyClawDictionary;
  };
  static VoraPassPromoPopupData CheckForPremiumRewards(const std::vector<TierReward>& rewards, int points);

  OpenVoraPassPromoPopupCommand& With(Action<> onClosed) { return _onCloseCallback = std::move(onClosed), *this; }

 private:
  void InternalExecute() override;
  void ShowWhenAlone(Ref<Object> prefab);
  void ResetCommand();

  static inline bool _isOpening = false;

  VoraPassPromoPopupData voraPassPromoPopupData;
  Action<> _onCloseCallback;
};
