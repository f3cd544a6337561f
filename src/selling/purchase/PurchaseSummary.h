// Shows what a purchase has brought: the coins count up, each other reward has its tile, the VIP points fly home.
#pragma once

#include "engine/drawing/Sprite.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Object.h"
#include "selling/purchase/RewardSummary.h"

namespace engine {
class Button;
class Image;
class SoundClip;
class Text;
}  // namespace engine
class NewStoreItem;

// One call of ShowPurchaseSummary starts everything; the private methods rely on its order, header
// before tiles and tiles before fitting.
class PurchaseSummary : public Component {
 public:
  // A non-empty totalWin is shown as it stands and brings up the coin header even without a coin
  // reward.
  void ShowPurchaseSummary(const RewardSummary& rewards, Action<> onCollected, const std::string& totalWin);
  // Tells whether a callback is still owed, so it is also true before the first showing.
  bool IsCollected() const { return !_onCollected; }

 private:
  using Values = std::vector<std::int64_t>;

  void ShowHeader(const RewardSummary& rewards, const std::string& totalWin);
  // What the values mean depends on the kind: amounts, envelope types, pairs of id and amount, or
  // points followed by a total.
  void ShowReward(Rewards kind, const Values& values);
  void CountCoins(std::int64_t coins);
  void checkForSingleEnvelope(const Values& types);
  void createVipPointsItem(const Values& pointsAndTotal);
  void CreateDefaultPrize(AvailablePrizes type, int wheelId, std::int64_t amount);
  void createStoreItem(const SpritePtr& icon, std::int64_t amount);
  Ref<NewStoreItem> MakeTile(const Ref<NewStoreItem>& original) const;
  // Gives the right container only after ShowHeader has set the flag; a later change would split
  // the tiles between both.
  Ref<Object> GetRewardsContainer() const {
    return _coinsRewardExist ? _rewardsContainerWithCoins : _rewardsContainerWithoutCoins;
  }
  void FitTiles() const;

  void PlayIntro();
  void UpdateVipPoints();
  void Collect();

  Ref<Object> parentObject, popupObject, CoinsContainer, PlusObject, _headerDynamicIcon;
  Ref<Object> _coinsRewardPanel, _noCoinsRewardPanel, _rewardsContainerWithCoins, _rewardsContainerWithoutCoins;
  // The type is written with its namespace because the member has the same name and hides it
  // inside the class.
  Ref<engine::Button> Button;
  Ref<Image> CoinIcon;
  Ref<Text> MainRewardAmountText;
  // Originals that MakeTile copies for each reward; they are not filled in themselves.
  Ref<NewStoreItem> StoreItem, VipPointsItem, _envelopeWithStarItem;
  SpritePtr WheelOfPaymentSprite;
  std::shared_ptr<SoundClip> IntroClip, CollectClip;

  // Chosen once per showing in ShowHeader, and read for the header as well as for the tiles'
  // container.
  bool _coinsRewardExist = false;
  // Empty until a VIP tile has been made, and then no points fly.
  Ref<Object> _vipPointsTransform;
  std::int64_t _deltaVipPoints = 0, _totalVipPoints = 0;
  Tween _count;  // of the coins: who collects early reads them all, too
  // Held from the showing until the button is pressed; Collect empties it.
  Action<> _onCollected;
  BOOST_DESCRIBE_CLASS(PurchaseSummary, (Component), (), (),
                       (parentObject, popupObject, CoinsContainer, PlusObject, _headerDynamicIcon, _coinsRewardPanel,
                        _noCoinsRewardPanel, _rewardsContainerWithCoins, _rewardsContainerWithoutCoins, Button,
                        CoinIcon, MainRewardAmountText, StoreItem, VipPointsItem, _envelopeWithStarItem,
                        WheelOfPaymentSprite, IntroClip, CollectClip))
};
