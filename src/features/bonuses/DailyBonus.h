// The strip of seven days that stamps and pays today's by itself. A package chooses between it and DailyBonusPopup.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/text/Text.h"
#include "ui/PopupBase.h"

class DailyBonusClearRect;
namespace objectLogic {
struct VoraCoinsWin;
}

namespace UIlogic {

class DailyBonus : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void CreateCoins(const Ref<Object>& from);
  void ShowClear();
  void OnClose();

 private:
  void OnRemoved() override { CreateCoins({}); }
  void OnCollected(std::shared_ptr<objectLogic::VoraCoinsWin> win);
  void setRetentionData();
  void StampDays();

  Ref<Object> TomorrowArrow, Wrapper;
  Ref<Text> VaultAmount, Remarks;
  Ref<engine::Particles> Particles;
  std::vector<Vec2> TomorrowArrowPositions;
  std::vector<Ref<Text>> DaysPrizes;
  std::vector<Ref<DailyBonusClearRect>> dailyRects;
  int currentDay = 0;  // until the server has answered
  std::int64_t vaultAmount = 0;
  std::shared_ptr<objectLogic::VoraCoinsWin> _owed;
  bool _isClosing = false;
  BOOST_DESCRIBE_CLASS(DailyBonus, (PopupBase), (ShowClear, OnClose), (),
                       (TomorrowArrow, Wrapper, VaultAmount, Remarks, Particles, TomorrowArrowPositions, DaysPrizes,
                        dailyRects))
};

}  // namespace UIlogic
