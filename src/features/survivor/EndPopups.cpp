/*
 * Shows the end of a survivor tournament from one of two payloads. A TournamentRoyalEndPayload
 * only displays place and prizes, while a TournamentPrizePopup also collects the prize by its id.
 * Either way the machine's fire is then removed, the service hears that the result was told, and
 * the subclass's theme starts. Closing plays the subclass's outro and then may lead back to the
 * lobby.
 */
#include "features/survivor/EndPopups.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "features/survivor/MachineDecorations.h"
#include "features/survivor/TournamentRoyalService.h"
#include "features/tournaments/CollectTournamentScoreCommand.h"
#include "network/NobodyWaits.h"
#include "player/balance/CollectCoins.h"
#include "records/sales/PrizePopups.h"
#include "records/survivor/TournamentRoyalRecords.h"
#include "ui/Utils.h"

namespace Vora::TournamentRoyal {

REGISTER_COMPONENT(EndPopup);
REGISTER_COMPONENT(TournamentRoyalWinPopup);
REGISTER_COMPONENT(TournamentRoyalLosePopup);

void EndPopup::initPopup(const AnyData& data) {
  _closeButton->OnPress.Add(this, &EndPopup::ClosePopup);
  _animator->SetTrigger(START);
  _noPrizeActivation->SetActive(false);
  if (auto payload = data.As<TournamentRoyalEndPayload>()) {
    // A payload without a win gives an empty prize list, so only the place is shown.
    Populate(payload->Rank, payload->Win.value_or(TournamentRoyalPrize()).availablePrizes);
    // The note appears only for a winner whose tournament has an end date still ahead.
    _paidLater->SetActive(payload->Win && Model().Status && !HasPassed(Model().Status->endDate));
  } else if (auto score = data.As<objectLogic::TournamentPrizePopup>()) {
    Populate(score->rank, score->availablePrizes);
    CollectPrize(score->uniqID);
    Service().OnPaid();
  } else {
    // Data of neither type leaves nothing to show, so the pop-up closes before the service is told
    // of a result.
    log::Error("Failed to populate the End popup");
    return ClosePopup();
  }
  if (auto fire = World::FindFirst<TournamentRoyalSlotFire>()) fire->EndFire();
  Service().OnToldResult();
  PlayTheme(Theme());
}

// Takes the list by value because the biggest coin gift is cut out of it for the coin label. With
// coin gifts of 500 and 2000, the label counts to 2000 and the row lists the 500.
void EndPopup::Populate(int rank, AvailablePrizesUtils::Prizes gifts) {
  _placeLabel->Set(Format("<size=60%>#<size=100%><voffset=-0.15em>{0} Place", rank));
  if (gifts.empty()) return;
  _noPrizeActivation->SetActive(true);
  if (auto coins = TakeBiggestCoinGift(gifts)) Utils::TweenTextEffect(_coinLabel, coins->voraCoins);
  // A lone coin gift leaves the list empty, and the row is hidden.
  _gifts->GetObject().SetActive(!gifts.empty());
  _gifts->Show(gifts);
}

// The coins reach the top bar also when the pop-up has been closed by then.
void EndPopup::CollectPrize(const std::string& uniqID) {
  if (uniqID.empty()) return log::Error("Error collecting tournament's prizes since 'uniqId' is missing!");
  // Subscribes before the command runs, so an envelope that comes with the answer already finds
  // CanHandle().
  PrizeMessageService::Instance().SubscribeForMessages(this);
  Ref<Object> from = _coinLabel->GetObject();
  NobodyWaits unseen;
  New<CollectTournamentScoreCommand>()
      ->With(uniqID)
      .WithResponseHandler([from](const auto& win) { PayWin(*win, from); })
      .Execute();
}

// An envelope that comes with the prize waits until the result has been read.
bool EndPopup::CanHandle(const PrizeMessage& message) {
  PrizeMessageService::ShowEnvelopeBy(message, SHOW_POPUP_STATE::ADD_GLOBAL_POPUP);
  return false;
}

// Who has gone to another machine meanwhile plays on there.
void EndPopup::ClosePopup() {
  // The callback replaces the normal ending of the outro, so it has to destroy the pop-up itself.
  CloseWith(OutroClip(), {this, [this] {
                            DestroyPopup();
                            if (Service().IsInTournamentRoyalSlot()) ReturnToLobby();
                          }});
}

}  // namespace Vora::TournamentRoyal
