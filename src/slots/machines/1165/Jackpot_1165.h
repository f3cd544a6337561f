// The five jackpot meters of Geode Grotto, of which the higher ones ask for a higher bet.
#pragma once

#include "slots/engine/jackpots/JackpotMeters.h"

class Jackpot_1165 : public JackpotClassic {
  void OnCreated() override;
  void SetUp(const Settings& settings) override;
  void ShowLock(bool) override { BetChanged(); }
  void BetChanged();
  void HideQualifyMessages();
  void UpdateJackpotTexts();

  std::vector<Ref<Text>> _JackpotAmountTexts;  // by level
  // By meter that can be locked, as are the server's minimums.
  std::vector<Ref<Object>> _lockedJackpotObjects, _particleObjects, _qualifyMessageObjects;
  std::vector<Ref<Text>> _qualifyMessageAmountTexts;
  std::vector<std::int64_t> _minBetQualifiedArray;

  BOOST_DESCRIBE_CLASS(Jackpot_1165, (JackpotClassic), (), (),
                       (_JackpotAmountTexts, _lockedJackpotObjects, _particleObjects, _qualifyMessageObjects,
                        _qualifyMessageAmountTexts))
};
