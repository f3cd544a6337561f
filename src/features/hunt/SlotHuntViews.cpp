/*
 * Draws what SlotHuntService knows and returns the player's claim to it. An item takes its size
 * and order from the login's data and sends a copy of itself to the side button. The button's
 * widget turns the bet into a chance from 0 to 1 and fills its meter with it. The gift pop-up
 * takes a copy of the unclaimed prizes, shows as many as it has places for, and asks the service
 * to pay those; the service's list decides what is still owed.
 */
#include "features/hunt/SlotHuntViews.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "features/hunt/SlotHuntService.h"
#include "kit/OnePress.h"
#include "player/analytics/ClientEventsHandler.h"
#include "player/analytics/GameEvents.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/BetWeightService.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotSymbol.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(SlotHuntItemCollectible);
REGISTER_COMPONENT(SlotHuntSideButtonWidget);
REGISTER_COMPONENT(SlotHuntSideButton);
REGISTER_COMPONENT(SlotHuntCollectGiftsPopup);

namespace {

SlotHuntService& Service() {
  return SlotHuntService::Instance();
}

// Expects at least one range, the lowest first. Percentages are interpolated within a range: a bet
// of 150 between 100 and 200, with 10 to 30 percent, gives 20 percent, so 0.2. The upper end is
// exclusive, so a bet of 200 belongs to the next range.
std::optional<float> ChanceInRanges(std::int64_t bet, const std::vector<objectLogic::BetsByRange>& ranges) {
  if (bet < ranges.front().betFrom) return {};
  for (auto& range : ranges) {
    if (bet < range.betFrom || !range.clientData) continue;
    auto [from, to] = *range.clientData;
    // A betTo of -1 marks a range without an upper end; its second percentage holds for any bet
    // from betFrom on.
    if (range.betTo == -1) return to / 100;
    if (bet < range.betTo) return Utils::Map(bet, range.betFrom, range.betTo, from, to) / 100;
  }
  // The bet is high enough but no range covers it. This 0 differs from an empty result, which asks
  // for a higher bet.
  return 0;
}

// Of the machine on screen to show an item; none: the bet is too low.
std::optional<float> CurrentChance() {
  // Needs an open machine with its Settings; neither is checked here.
  auto& machine = *Slot::instance;
  auto bet = machine.refs.credits->totalBet();
  auto& weights = BetWeightService::Instance();
  bool hasRanges = weights.UseSlotHuntBetsWeight() && !weights.GetSlotHuntBetsRange().empty();
  return hasRanges ? ChanceInRanges(bet, weights.GetSlotHuntBetsRange())
                   : SlotHuntSideButtonWidget::ChanceOf(bet, machine.Settings->slotsHuntQualifiedBets);
}

}  // namespace

// The scale that the server names counts in the reel's space, not in the symbol's.
void SlotHuntItemCollectible::OnStart() {
  GetObject().tag = SlotSymbol::COLLECTIBLE_TAG;
  if (_itemIconSprite && !_availableSpritesForItem.empty())
    _itemIconSprite->sprite = Random::Pick(_availableSpritesForItem);
  auto* look = Service().GetAvailableItemCollectibleDataForCurrentSlot();
  // Without an entry for this machine the item keeps the scale and order it was designed with.
  if (!look) return;
  float ofSymbol = GetObject().Parent()->place.LocalScale().x;
  // The symbol's own scale is divided out: a wanted 1.5 on a symbol scaled to 0.5 gives a local 3,
  // which appears as 1.5 on the reel. The check for values above 0 also prevents a division by
  // zero.
  if (look->scale > 0 && ofSymbol > 0) GetPlace().SetLocalScale(look->scale / ofSymbol);
  if (!_itemIconSprite || !_itemGlowSprite) return log::Warning("SlotHuntItemCollectible : IconSprite Not Set / Null");
  if (look->sortingOrder > 0) _itemIconSprite->layer.order = _itemGlowSprite->layer.order = look->sortingOrder;
}

// What was found leaves the reel, so that it flies on when the next spin begins.
void SlotHuntItemCollectible::FlyTo(const Ref<Object>& button, double delay) {
  auto flyer = Object::Copy(_itemIconSprite->GetObject(), GetObject());
  // Under the machine the copy outlives the symbol; keeping its world place stops it from jumping
  // as the parent changes.
  flyer->SetParent(Slot::instance->GetObject(), Keep::WorldPlace);
  // The target is the button's position at the time of this call. The button may be gone when the
  // copy lands, hence the second check.
  Tween::MoveWorld(flyer, button->place.WorldPosition(), 0.6).Delay(delay).Ease(Ease::InBack).OnDone([flyer, button] {
    flyer->Destroy();
    if (button) Tween::PunchScale(button, {0.15f, 0.15f}, 0.3);
  });
}

// ---- The side button

void SlotHuntSideButton::InitButton(const Click& baseCallback, const Click& additionalCallback,
                                    const std::string& imageURL) {
  SideButtonBase::InitButton(baseCallback, additionalCallback, imageURL);
  _slotHuntWidget->InitWidget();
  // A chance of 0 still counts as a chance, for the optional then holds a value. The hint shows
  // just while the optional is empty.
  raiseYourBet->ShowWhile([] { return !CurrentChance(); });
}

void SlotHuntSideButton::OnButtonClickedHandler() {
  SideButtonBase::OnButtonClickedHandler();
  _slotHuntWidget->ToggleWidgetOnClick();
}

void SlotHuntSideButtonWidget::InitWidget() {
  Slot::OnChangedBet.AddOnly(this, &SlotHuntSideButtonWidget::UpdateAndOpenChanceToWinMeter);
  InitPrizeWinCounts();
}

void SlotHuntSideButtonWidget::InitPrizeWinCounts() {
  // A copy, so that sorting leaves the service's list in its order.
  auto tiers = Service().CurrentSlotRewardsData;
  std::ranges::sort(tiers, {}, &objectLogic::SlotHuntAvailableRewardData::amountOfHuntItems);
  std::array labels{_smallPrizeItemCountText, _mediumPrizeItemCountText, _largePrizeItemCountText};
  // Amounts of 5, 3 and 4 are shown as x3, x4 and x5 from small to large. A label without a tier
  // is blanked, and tiers beyond the third are not shown.
  for (size_t tier = 0; tier < labels.size(); ++tier)
    labels[tier]->Set(tier < tiers.size() ? Format("x{0}", tiers[tier].amountOfHuntItems) : "");
}

void SlotHuntSideButtonWidget::ToggleWidgetOnClick() {
  ClientEventsHandler::SendEvent(SlotHuntEvents::SideButtonClickEvent);
  if (isWidgetOpen) return closeWidget();
  openWidget();
  PlayAnimation("SetRewards");
}

void SlotHuntSideButtonWidget::PlayAnimation(const char* trigger) {
  // A trigger still pending from an earlier change would otherwise play as well and could leave
  // the wrong face showing.
  _switchAnimator->ResetAllTriggers();
  _switchAnimator->SetTrigger(trigger);
}

// Grows evenly from 0 at the lowest qualified bet to 1 at the highest. With 0, 100, 300 and 500
// the 0 is dropped; then 50 gives none, 100 gives 0, 300 gives 0.5, and 500 or more gives 1. With
// a single bet, bottom equals top, and the test against top returns before Map would get an empty
// span.
std::optional<float> SlotHuntSideButtonWidget::ChanceOf(std::int64_t bet, std::vector<std::int64_t> qualifiedBets) {
  std::erase(qualifiedBets, 0);
  if (qualifiedBets.empty()) return {};
  auto [bottom, top] = std::ranges::minmax(qualifiedBets);
  if (bet < bottom) return {};
  return bet >= top ? 1 : Utils::Map(bet, bottom, top, 0, 1);
}

void SlotHuntSideButtonWidget::UpdateAndOpenChanceToWinMeter() {
  auto machine = Slot::instance;
  if (!machine || !machine->Settings) return;
  auto chance = CurrentChance();
  openWidget();
  PlayAnimation("SetProgression");
  _raiseYourBetLockLabel->SetActive(!chance);
  widgetProgressFillAmount->UpdateProgressBar(chance.value_or(0));
  // Rounding up makes this 1 for any chance above 0, such as 0.2, and 0 for no chance at all.
  widgetProgressFillAmount->UpdateIndcators(static_cast<int>(std::ceil(chance.value_or(0))));
}

// ---- The gift

// The items flash for a second before it shows.
void SlotHuntCollectGiftsPopup::initPopup(const AnyData&) {
  Get<FadeGroup>()->SetAlpha(0);
  // ClosePopup does nothing while the button is off, so the pop-up cannot be closed before its
  // prizes are read.
  _claimButton->SetInteractable(false);
  After(1, this, {this, &SlotHuntCollectGiftsPopup::ActivateLateInit});
}

void SlotHuntCollectGiftsPopup::ActivateLateInit() {
  try {
    InitPrizeIcons();
  } catch (const std::exception& error) {
    log::Error("Exception Thrown In SlotHuntCollectGiftsPopup - ActivateLateInit() Method: " + ExceptionText(error));
    // The player still gets the prizes if they cannot be shown; the whole list is paid, not just
    // what would have fitted.
    Service().ClaimMessageRewards(Service().RewardedMessages);
    return DestroyPopup();
  }
  Get<FadeGroup>()->SetAlpha(1);
  _claimButton->SetInteractable(true);
  OnOnePress(_claimButton, this, {this, &SlotHuntCollectGiftsPopup::ClaimPrizes});
  popupAnimator->SetTrigger(START);
  VoraSoundManager::Instance->PlayEffect(_giftWonSound);
  CheckForAutoClose();
}

void SlotHuntCollectGiftsPopup::ClosePopup() {
  // The button's state doubles as the mark of an open claim: a second call finds it off and does
  // not claim again.
  if (!_claimButton->IsInteractable()) return;
  _claimButton->SetInteractable(false);
  ClaimPrizes();
}

void SlotHuntCollectGiftsPopup::InitPrizeIcons() {
  _messagesToShow = Service().RewardedMessages;
  // With four prizes and three places, three are shown and the fourth stays in the service's list
  // for the next pop-up.
  _messagesToShow.resize(std::min(_messagesToShow.size(), MaxRewardsCanDisplay()));
  // The list may have been emptied during the second of waiting; the exception makes
  // ActivateLateInit close the pop-up.
  if (_messagesToShow.empty())
    throw std::runtime_error("Problem With Prizes Init At - SlotHuntCollectGiftsPopup -> InitPrizeIcons()");
  SetGiftBoxImage();
  // Runs over the places, not the prizes, so that unused pictures are hidden.
  for (size_t i = 0; i < MaxRewardsCanDisplay(); ++i) {
    _prizesImages[i]->GetObject().SetActive(i < _messagesToShow.size());
    if (i >= _messagesToShow.size()) continue;
    _prizesImages[i]->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(_messagesToShow[i]));
    _prizesTexts[i]->Set(AvailablePrizesUtils::GetAvailablePrizeText(_messagesToShow[i]));
  }
}

// Three items take the first sprite of each list, four the second, five the third. For a number
// without a sprite the image stays as designed.
void SlotHuntCollectGiftsPopup::SetGiftBoxImage() {
  constexpr int FewestItems = 3;
  auto show = [tier = Service().CurrentItemsFound - FewestItems](const Ref<Image>& image, auto& sprites) {
    if (tier >= 0 && tier < std::ssize(sprites)) image->SetSprite(sprites[tier]);
  };
  show(_itemsFoundCountImage, _itemsFoundCountSprites);
  show(_giftTopImage, _giftSpritesTop);
  show(_giftBottomImage, _giftSpritesBottom);
}

void SlotHuntCollectGiftsPopup::ClaimPrizes() {
  popupAnimator->SetTrigger(END);
  // Leaves the closing animation a second before the pop-up goes.
  After(1, this, {this, &PopupBase::DestroyPopup});
  VoraSoundManager::Instance->FadeEffect(_giftWonSound);
  Service().ClaimMessageRewards(_messagesToShow);
  // Has to follow the claim, which takes the shown prizes off the list; otherwise they would bring
  // up another pop-up.
  Service().CheckForNeedToShowAdditionalPopup();
}
