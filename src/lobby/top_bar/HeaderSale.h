// What the top bar advertises: the hot sale with its countdown, the server's ribbons, and the wheel in the store.
#pragma once

#include <optional>

#include "core/VoraMonoton.h"
#include "engine/drawing/Graphic.h"
#include "ui/widgets/TopBarSaleContainer.h"

class HeaderSale : public VoraMonoton<HeaderSale> {
 public:
  static constexpr const char* HOT_SALE_TIMER_PATH = "Prefab/popups/TopBarSaleTimer";

  void AfterInit();
  void CheckForHeaderTimerSale();
  Ref<TopBarSaleContainer> GetTopBarSaleContainer() const { return _currentSaleContainer; }
  std::optional<double> SecondsLeft() const;
  void OpenSale();  // the coin store when none is running
  void OpenStore();

 protected:
  void OnStart() override;

 private:
  void UpdateStoreButtonsRibbons();
  void SetSpinOfFortuneIndicator();

  Ref<Object> hotSaleTimerParent, SpinOfFortuneIndication;
  Ref<Image> CoinStoreButtonRibbon, HotSaleButtonRibbon;
  Ref<TopBarSaleContainer> _currentSaleContainer;
  UtcTime _saleEnd{};
  BOOST_DESCRIBE_CLASS(HeaderSale, (Component), (OpenStore), (),
                       (hotSaleTimerParent, SpinOfFortuneIndication, CoinStoreButtonRibbon, HotSaleButtonRibbon))
};
