/*
 * Fills the summary page of a purchase and plays it from intro to outro. ShowPurchaseSummary sets
 * up the header first, since that decides which of two containers takes the tiles; then it turns
 * the rewards into tiles, fits them to the room and starts the intro after a delay. The button
 * stays locked until the intro has run, and its press leads to Collect, which plays the outro and
 * then calls back whoever opened the page. The VIP tile and its points are remembered while tiles
 * are made and used only when the intro is over.
 */
#include "selling/purchase/PurchaseSummary.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Widgets.h"
#include "player/balance/UntoldPrizes.h"
#include "player/balance/UpdateVipPointsCommand.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "player/prizes/IconsManager.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "selling/purchase/NewStoreItem.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(PurchaseSummary);

void PurchaseSummary::ShowPurchaseSummary(const RewardSummary& rewards, Action<> onCollected,
                                          const std::string& totalWin) {
  _onCollected = std::move(onCollected);
  Button->OnPress.AddOnly(this, &PurchaseSummary::Collect);
  Button->SetInteractable(false);
  ShowHeader(rewards, totalWin);
  for (auto& [kind, values] : rewards)
    Guard("listing a reward", [&, &kind = kind, &values = values] { ShowReward(kind, values); });
  // Has to follow the loop, because it counts the tiles that are in the container by then.
  FitTiles();
  parentObject->SetActive(true);
  After(1, this, {this, &PurchaseSummary::PlayIntro});
}

void PurchaseSummary::ShowHeader(const RewardSummary& rewards, const std::string& totalWin) {
  auto coins = rewards.find(Rewards::Coins);
  // A ready text is enough for the coin header; otherwise the first coin amount must be above
  // zero. With {0} or an empty list and no text, the page uses its layout without coins.
  _coinsRewardExist = !totalWin.empty() || (coins != rewards.end() && !coins->second.empty() && coins->second[0] > 0);
  for (auto& part : {_coinsRewardPanel, CoinsContainer, _headerDynamicIcon}) part->SetActive(_coinsRewardExist);
  _noCoinsRewardPanel->SetActive(!_coinsRewardExist);
  // The size counts kinds of reward, not tiles: coins with three envelopes make 2, so the plus is
  // shown.
  PlusObject->SetActive(_coinsRewardExist && rewards.size() > 1);
  CoinIcon->SetSprite(IconsManager::Instance->GetVoraCoinsSprite());
  // This text stays only if no coin amount follows; CountCoins starts again from "0".
  MainRewardAmountText->Set(totalWin);
}

// ---- Tiles

void PurchaseSummary::ShowReward(Rewards kind, const Values& values) {
  // The kinds handled first read their list as a whole, by position or by grouping. Those that
  // reach the last loop get one tile, or one count of coins, per value.
  if (kind == Rewards::SingleEnvelope) return checkForSingleEnvelope(values);
  if (kind == Rewards::EnvelopePackage)
    return MakeTile(_envelopeWithStarItem)->SetStoreItemWithStars(values.at(0), values.at(1), values.at(2));
  if (kind == Rewards::VipPoints) return createVipPointsItem(values);
  if (auto prize = PrizeOf(kind); prize != AvailablePrizes::NONE) {
    // Values come in pairs of wheel id and amount: {3, 1, 5, 2} gives (3, 1) and (5, 2). A last
    // value without a partner is left out, and an empty list gives no tile.
    for (size_t i = 0; i + 1 < values.size(); i += 2) CreateDefaultPrize(prize, values[i], values[i + 1]);
    return;
  }
  auto& icons = *IconsManager::Instance;
  for (auto amount : values) {
    if (kind == Rewards::Coins) CountCoins(amount);
    if (kind == Rewards::ScratchCard)
      createStoreItem(icons.GetAvailablePrizeSprite(AvailablePrizes::SCRATCHCARD, 1), amount);
    if (kind == Rewards::WheelOfPayment) createStoreItem(WheelOfPaymentSprite, amount);
    if (kind == Rewards::CannonBalls) createStoreItem(icons.GetCannonBallsSprite(), amount);
  }
}

void PurchaseSummary::CountCoins(std::int64_t coins) {
  MainRewardAmountText->Set("0");
  _count = Utils::TweenTextEffect(MainRewardAmountText, coins, 3).Delay(2);
}

void PurchaseSummary::checkForSingleEnvelope(const Values& types) {
  OrderedMap<std::int64_t, std::int64_t> counts;
  // Equal envelopes share a tile: types {2, 2, 5} become one tile of type 2 with count 2 and one
  // of type 5 with count 1.
  for (auto type : types) ++counts[type];
  for (auto [value, count] : counts) {
    auto type = static_cast<IconsManager::EnvelopeType>(value);
    MakeTile(StoreItem)
        ->SetStoreItemType(AvailablePrizes::ENVELOPE)
        .SetStoreItemEnvelopeType(type)
        .SetStoreItem(IconsManager::Instance->GetEnvelopeSprite(type), count);
  }
}

void PurchaseSummary::createVipPointsItem(const Values& pointsAndTotal) {
  // The list needs at least the points won, as at() throws on an empty one. The total is optional
  // and otherwise keeps its earlier value.
  _deltaVipPoints = pointsAndTotal.at(0);
  if (pointsAndTotal.size() > 1) _totalVipPoints = pointsAndTotal[1];
  auto tile = MakeTile(VipPointsItem);
  tile->SetStoreItem(IconsManager::Instance->GetVipIcon(), "+" + ToText(_deltaVipPoints, "N0"));
  // Kept because the points take off from this tile once the intro is over.
  _vipPointsTransform = tile->GetObject();
}

// The wheel id matters only for WHEEL; the other types ignore it and differ just in how the amount
// is written, so 20 reads "20%" on a voucher and 2 reads "2h" on MULTIXP.
void PurchaseSummary::CreateDefaultPrize(AvailablePrizes type, int wheelId, std::int64_t amount) {
  if (type == AvailablePrizes::WHEEL) {
    auto wheel = AvailablePrizesUtils::Prize::New();
    wheel->giftType = type;
    wheel->clientWheelId = wheelId;
    wheel->amountOfItems = static_cast<int>(amount);
    auto [text, icon] = AvailablePrizesUtils::ConvertAvailablePrizeData(wheel);
    return MakeTile(StoreItem)->SetStoreItem(icon, text);
  }
  auto icon = IconsManager::Instance->GetAvailablePrizeSprite(type, 1);
  if (type == AvailablePrizes::VOUCHER) return MakeTile(StoreItem)->SetStoreItem(icon, fmt::format("{0}%", amount));
  if (type == AvailablePrizes::MULTIXP) return MakeTile(StoreItem)->SetStoreItem(icon, fmt::format("{0}h", amount));
  if (type == AvailablePrizes::PIGGY) return MakeTile(StoreItem)->SetStoreItem(icon, "");
  createStoreItem(icon, type == AvailablePrizes::GENIE_STAMP ? 1 : amount);
}

void PurchaseSummary::createStoreItem(const SpritePtr& icon, std::int64_t amount) {
  // Without an icon the reward gets no tile at all.
  if (icon) MakeTile(StoreItem)->SetStoreItem(icon, amount);
}

Ref<NewStoreItem> PurchaseSummary::MakeTile(const Ref<NewStoreItem>& original) const {
  return Object::Copy(original, GetRewardsContainer());
}

// As large as the room allows, in as many rows as that takes.
void PurchaseSummary::FitTiles() const {
  auto grid = GetRewardsContainer()->Get<GridLayout>();
  // A row of n tiles has n - 1 gaps. Adding one gap to the room lets each tile be counted with its
  // own: four cells of 90 with gaps of 10 need 390, and 400 fit into 390 + 10.
  Vec2 room = grid->GetPlace().Size(), tile = grid->cell + grid->spacing, all = room + grid->spacing;
  int count = GetRewardsContainer()->ChildCount();
  float scale = 0;
  for (int rows = 1; rows <= count; ++rows) {
    // Rounded up, so that no tile is left over: 7 tiles in 2 rows need 4 columns.
    int columns = (count + rows - 1) / rows;
    float fits = std::min({1.f, all.x / (columns * tile.x), all.y / (rows * tile.y)});
    // On a tie the smaller number of rows stays.
    if (fits <= scale) continue;
    scale = fits;
    grid->columns = columns;
  }
  // Without tiles the loop never runs, and the division below would be by zero.
  if (scale == 0) return;
  grid->GetPlace().SetLocalScale(scale);
  // The size grows as the scale shrinks, so the grid still covers the same room: at 0.5, a width
  // of 400 becomes 800.
  grid->GetPlace().SetSize(room / scale);
}

// ---- Coming and going

void PurchaseSummary::PlayIntro() {
  if (IntroClip) Utils::PlaySoundWithDelay(0.3f, this, "purchaseSummaryIntro", {}, IntroClip, SOUNDS_NAMES::other, 1);
  popupObject->SetActive(true);
  auto animator = Get<Animator>();
  animator->SetTrigger("Start");
  // The button and the flying points both wait for the length of the intro clip, so nobody can
  // collect before it is over.
  After(Utils::GetAnimationDuration(animator, "PurchaseSummaryPopup_Intro"), this, [this] {
    Button->SetInteractable(true);
    UpdateVipPoints();
  });
}

void PurchaseSummary::UpdateVipPoints() {
  if (!_vipPointsTransform || _deltaVipPoints == 0) return;
  New<UpdateVipPointsCommand>()
      ->WithFlyEffectCommand(New<PlayVipPointsFlyEffectCommand>()->WithSourceTransform(_vipPointsTransform))
      .WithDeltaVipPoints(_deltaVipPoints)
      .WithTotalVipPoints(_totalVipPoints)
      .Execute();
}

void PurchaseSummary::Collect() {
  // Locked again at once, so a second press can't start another outro.
  Button->SetInteractable(false);
  _count.Complete();
  UntoldPrizes::WaitForPage(UntoldPrizes::Page::PurchaseSummary, 0);
  if (CollectClip) Utils::PlaySound("purchaseSummaryCollect", {}, CollectClip, SOUNDS_NAMES::other, 1);
  auto animator = Get<Animator>();
  animator->SetTrigger("End");
  // The callback is taken out now but runs after the outro, so IsCollected is already true while
  // the outro plays.
  After(Utils::GetAnimationDuration(animator, "PurchaseSummaryPopup_Outro"), this, std::exchange(_onCollected, {}));
}
