// The store's card of covered prizes. The server says what the next scratch brings; the player chooses under which
// tile.
#pragma once

#include "engine/content/Designed.h"
#include "features/store/CoinStoreService.h"

namespace engine {
class Button;
class Text;
}  // namespace engine
class SpriteScratchEffect;

class StoreBonusScratchCard : public Designed {
 public:
  Event<bool> ScratchInProgress;
  Event<> ScratchCompleted;       // the server has answered
  Event<bool> BuyScratchProcess;  // false as a purchase begins, true at its end

  void Init(CoinStoreService::BonusCard card);  // none changes nothing
  void ToggleBuyButton(bool isActive);

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void SetTimer();
  void SetButtons();
  void SetPrizeContainers();
  bool IsScratchable() const { return _data->numberOfAvailableScratches > 0; }
  bool IsCovered(int index) const;
  void Fetch();
  void TakeNews(CoinStoreService::BonusCard card);

  void OnScratchStarted(int index);
  void ScratchStartedCallback(bool isActive);
  void ScratchCompletedCallback();
  void NotifyScratchEndAndInit(CoinStoreService::BonusCard card);
  void HandleAutoScratchButton();
  void HandleBuyButton();
  void OnDelivered();

  Ref<Text> bestRewardText, timerDynamicText, buyButton_priceText, _hintText;
  Ref<Object> timerDynamicParent;
  Ref<Button> buyButton, autoScratchButton;

  CoinStoreService::BonusCard _data;
  std::vector<Ref<SpriteScratchEffect>> _scratchTiles;
  std::optional<int> _selectedPrizeTile;
  bool _isReported = false;  // the chosen tile
  Guid _timerGuid;
  Job _nextCard;
  BOOST_DESCRIBE_CLASS(StoreBonusScratchCard, (Designed), (), (),
                       (bestRewardText, timerDynamicText, buyButton_priceText, _hintText, timerDynamicParent, buyButton,
                        autoScratchButton))
};
