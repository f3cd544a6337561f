// A machine with coins on its reels: a collect symbol gathers those that show, and enough of them win a link bonus.
#pragma once

#include "slots/engine/SlotCallbacks.h"
#include "slots/machines/common/LinkCoins.h"

class LinkAndCollect : public SlotCallbacks {
 protected:
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnSuppliedResults() override;
  void OnSpinDoneNoWins() override;
  void OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) override;
  void OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) override;
  void OnFreeSpinsEnd() override;
  void OnPlayIntroSounds() override;

  bool IsCollecting() const { return _collectData.size() > 1; }
  bool IsBonusGameWin() const;
  int CountCoins(int reels) const;  // of the result, on so many reels from the left
  Ref<SlotSymbol> SymbolOf(const objectLogic::WinTable& entry) const;
  void TriggerAll(std::string_view trigger) const;
  void TriggerCoins(std::string_view trigger) const;

  virtual Routine Collect(SlotWinSpin win, Shared<objectLogic::SpinResponse> answer) = 0;
  void BeginCollect();
  void ResumeSlots();  // ends it: no spin starts from the answer that brings a collect until then

  linkCoins::Table _collectData;

  BOOST_DESCRIBE_CLASS(LinkAndCollect, (SlotCallbacks), (), (), ())
};
