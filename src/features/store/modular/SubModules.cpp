/*
 * Shows the parts of a store tile, each filled by the tile's Init and set moving later by
 * HandleModuleInteraction, once the store has come in. What the entrance needs is therefore kept
 * from Init, such as whether the coins are to be animated. A press on a buy button starts no
 * purchase here: it raises the static BuyItemEvent with the package for whoever listens.
 */
#include "features/store/modular/SubModules.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/store/StoreWidgets.h"
#include "player/prizes/PrizeCell.h"
#include "records/BtnActionType.h"
#include "records/prizes/PrizeRecords.h"
#include "selling/purchase/Buy.h"
#include "selling/purchase/NewStoreItem.h"
#include "services/GameUtils.h"

REGISTER_COMPONENT(SubModule_BuyButton);
REGISTER_COMPONENT(SubModule_CoinOffer);
REGISTER_COMPONENT(SubModule_Prizes);
REGISTER_COMPONENT(SubModule_Ribbons);
REGISTER_COMPONENT(SubModule_Timer);
REGISTER_COMPONENT(SubModule_ActionButton);

namespace {
constexpr const char* COIN_UPDATE = "CoinUpdate";
}  // namespace

void SubModule_BuyButton::Init(const Package& package, const Design&) {
  ShowPriceOf(package->IAP, currentPriceText);
  // The handler holds its package, so after a second Init the old one would still offer the former
  // package.
  buyButton->OnPress.RemoveAll();
  buyButton->OnPress.Add([package] { BuyItemEvent(package); });
}

void SubModule_BuyButton::HandleButtonInteraction(bool isActive) {
  buyButton->SetInteractable(isActive);
}

void SubModule_CoinOffer::Init(const Package& package, const Design&) {
  _shouldPlayAnimation =
      StoreWidgets::ShowCoins(currentCoinsText, previousCoinsText, package->voraCoinsStr, package->voraCoinsWasStr);
}

void SubModule_CoinOffer::HandleModuleInteraction() {
  if (_shouldPlayAnimation) coinOfferAnimator->SetTrigger(COIN_UPDATE);
}

// Containers are filled in the order envelope, prizes, VIP. With 4 containers, an envelope and 2
// prizes leave the last one for VIP; with 3 prizes VIP finds no room and is only logged.
void SubModule_Prizes::Init(const Package& package, const Design& design) {
  if (createEnvelopeObject && design.minimumStampsAmount > 0 && HasRoom("Envelope")) {
    auto& tile = AddTile(storeItemDB.Envelope);
    tile.SetStoreItemWithStars(design);
    ShowLarge(tile.GetDisplayedSprite());
  }
  for (auto& prize : package->availablePrizesData) {
    // Null prizes take no container, and prizes beyond the last container are dropped without a
    // warning.
    if (!prize || !HasRoom()) continue;
    auto picture = AvailablePrizesUtils::GetAvailablePrizeSprite(prize);
    AddTile(storeItemDB.General).SetStoreItem(picture, PrizeCell::AmountOf(prize));
    ShowLarge(picture);
  }
  // Done before the VIP tile is added: that one has no large picture, and counting it would leave
  // an icon showing without one.
  for (size_t i = _prizeCount; i < dynamicPrizeIcons.size(); ++i) dynamicPrizeIcons[i]->GetObject().SetActive(false);
  if (createVipObject && HasRoom("VIP"))
    AddTile(storeItemDB.VIP)
        .SetStoreItem(IconsManager::Instance->GetVipIcon(),
                      Utils::ToNumberFormatted(StoreWidgets::VipPointsOf(package->IAP), 2));
  for (size_t i = _prizeCount; i < prizeContainers.size(); ++i) prizeContainers[i]->SetActive(false);
}

bool SubModule_Prizes::HasRoom(const char* whatFor) const {
  if (_prizeCount < prizeContainers.size()) return true;
  if (whatFor) log::Warning("SubModule_Prizes - No room for {0} object", whatFor);
  return false;
}

NewStoreItem& SubModule_Prizes::AddTile(const Ref<NewStoreItem>& original) {
  // HasRoom must have said yes, as the index isn't tested here.
  return *Object::Copy(original, prizeContainers[_prizeCount++]);
}

void SubModule_Prizes::ShowLarge(const SpritePtr& picture) {
  // The count has already moved past the tile: the third tile has count 3 and takes icon 2, or
  // none if there are only two icons. At least one tile must exist, since 0 - 1 would wrap around.
  if (_prizeCount <= dynamicPrizeIcons.size()) dynamicPrizeIcons[_prizeCount - 1]->SetSprite(picture);
}

void SubModule_Ribbons::Init(const Package& package, const Design&) {
  _ribbons->SetRibbons(*package);
}

void SubModule_Ribbons::HandleModuleInteraction() {
  _ribbons->PlayRibbonAnimation();
}

// Without an action the banner is only a picture.
void SubModule_ActionButton::Init(const objectLogic::AnnouncmentSettings& settings) {
  auto action = settings.actionData;
  button->SetEnabled(action && action->type != BtnActionType::NONE);
  // The handler keeps the action itself, because the settings are only lent for this call.
  if (action) button->OnPress.Add([action] { GameUtils::OpenGameActionByType(action->type, action.Get()); });
}

void SubModule_ActionButton::HandleButtonInteraction(bool isActive) {
  button->SetInteractable(isActive);
}
