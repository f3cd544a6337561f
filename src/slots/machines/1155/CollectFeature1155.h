// Ember Forge: coins hold when they land, the tongs collect them, and free spins begin with a shower of them.
#pragma once

#include "slots/machines/common/LinkAndCollect.h"

class CollectFeature1155 : public LinkAndCollect {
 public:
  void DeleteWhenReturnToPool(const Ref<SlotSymbol>& symbol) { deleteSymbols.push_back(symbol); }

 private:
  static constexpr int SHOW_LINK_ANTICIPATIONS_LINK_COUNT = 5;

  void OnStopSymbolsAnim() override { TriggerAll("stopAnim"); }
  void OnReelLand(int reelIndex) override;
  void OnSymbolReturningToPool(const Ref<SlotSymbol>& symbol) override;
  void OnFreeSpinsStart(int number, bool fromStart) override;
  void OnFreeSpinsEnd() override;

  Routine Collect(SlotWinSpin win, Shared<objectLogic::SpinResponse> answer) override;
  void PlayCollectSymbolAnimation();
  void PlayLinkSymbols();
  void CheckForJackpotFeature();

  Routine ShowerCoins(std::vector<std::int64_t> amounts);
  Ref<Object> DropCoin(objectLogic::Cell cell, std::int64_t amount);

  std::vector<Ref<Object>> linkSymbols;  // the templates of the shower
  Ref<Object> blackBgSymbols;
  std::vector<Ref<SlotSymbol>> deleteSymbols;  // that the link bonus has left on the reels
  bool showedFreeSpinsAnimation = false;

  BOOST_DESCRIBE_CLASS(CollectFeature1155, (LinkAndCollect), (), (), (linkSymbols, blackBgSymbols))
};
