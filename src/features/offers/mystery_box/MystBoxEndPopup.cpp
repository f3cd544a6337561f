/*
 * Tells the player what a box held and, on collecting, starts the effects that belong to the
 * prize. The details arrive as the pop-up's data and carry both the wording and the paying out, so
 * a box can also pay without this window.
 */
#include "features/offers/mystery_box/MystBoxEndPopup.h"

#include "core/log.h"
#include "features/scratch/ScratchCardService.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "selling/sales/DynamicPopupTriggers.h"

REGISTER_COMPONENT(MystBoxEndPopup);

using UIlogic::MystBoxEndPopupDetails;

std::string MystBoxEndPopupDetails::Description() const {
  // A single card gets no count: 1 gives "Scratch Card", 3 gives "x3 Scratch Card".
  std::string times = ScratchAmount >= 2 ? Format("x{0} ", ScratchAmount) : "", coins = ToText(CoinsAmount, "N0");
  switch (Prize) {
    case MYSTBOX_PRIZES::WOF:
      return "Wheel Of Fortune";
    case MYSTBOX_PRIZES::COINS:
      return Format("{0} Coins", coins);
    case MYSTBOX_PRIZES::SCRATCHCARD:
      return Format("{0}Scratch Card", times);
    case MYSTBOX_PRIZES::COINSANDSCRATCH:
      return Format("{0}Scratch Card\n{1} Coins", times, coins);
    case MYSTBOX_PRIZES::VORAPOWERANDWHEEL:
      return "Wheel Of Fortune\nVORA Power";
    default:
      return {};
  }
}

// After a login the coins and the wheel are skipped, as the login has brought them. Scratch cards
// are shown either way.
void MystBoxEndPopupDetails::PayOut(const Ref<Object>& from) const {
  if (Prize == MYSTBOX_PRIZES::WOF && !isAfterLogin) DynamicPopupTriggers::checkForWof(false);
  if (HasCoins() && !isAfterLogin)
    New<SetVoraCoinsCommand>()
        ->WithDeltaVoraCoins(CoinsAmount)
        .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from))
        .Execute();
  if (HasCards()) ScratchCardService::ShowScratchCard(false);
}

void MystBoxEndPopup::initPopup(const AnyData& data) {
  response = data.As<MystBoxEndPopupDetails>();
  if (!response) {
    log::Error("MystBoxEndPopup popupData is null or cannot convert to MystBoxEndPopupDetails");
    // Closes at once, because OnCollectPrize uses the details without a check.
    return DestroyPopup();
  }
  PrizeImage->SetSprite(response->PrizeSprite);
  PrizeDescription->Set(response->Description());
}

void MystBoxEndPopup::OnCollectPrize() {
  response->PayOut(PrizeImage->GetObject());
  DestroyPopup();
}
