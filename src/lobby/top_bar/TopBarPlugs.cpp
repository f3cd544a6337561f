// What the top bar's buttons and hints answer to the rooms below.
#include "lobby/top_bar/HeaderMaxBet.h"
#include "lobby/top_bar/HeaderSale.h"
#include "lobby/top_bar/HeaderScriptedSpins.h"
#include "lobby/top_bar/PiggyBankButton.h"
#include "player/balance/Neighbours.h"
#include "player/balance/PrizeMessageService.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/prizes/ProfileButton.h"
#include "records/BtnActionType.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "screens/Neighbours.h"
#include "services/GameUtils.h"
#include "shell/startup/Neighbours.h"
#include "ui/Neighbours.h"

namespace {

// Hands the message's new total and its text to the command, with a coin effect that starts at the
// piggy bank's button. The object passed along is not used.
void PayPiggyBank(const PrizeMessage& message, const Ref<Object>&) {
  New<SetVoraCoinsCommand>()
      ->WithTotalVoraCoins(message->newVoraCoins)
      .WithVoraCoinsStr(message->voraCoinsStr)
      .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(PiggyBankButton::Instance->GetObject()))
      .Execute();
}

}  // namespace

// Lets other code reach the top bar through plugs and actions, without its classes. The handlers
// look up Instance when they are called, not here, so this can run before the components exist.
void PlugTopBar() {
  neighbours::checkHeaderSale.Plug([] { HeaderSale::Instance->AfterInit(); });
  // Without a HeaderSale the request does nothing.
  neighbours::openSaleOfTopBar.Plug([] {
    if (HeaderSale::Instance) HeaderSale::Instance->OpenSale();
  });
  // No HeaderSale gives the same answer as no countdown: nullopt.
  neighbours::secondsLeftOfSale.Plug(
      [] { return HeaderSale::Instance ? HeaderSale::Instance->SecondsLeft() : std::nullopt; });

  // SetMaxBetRush returns a Routine, so it has to be handed to Start.
  neighbours::showMaxBetRush.Plug(
      [](Action<> done) { Start(HeaderMaxBet::Instance, HeaderMaxBet::Instance->SetMaxBetRush(done)); });
  neighbours::setMaxBetSaga.Plug([](bool isActive) { HeaderMaxBet::Instance->SetMaxBetSaga(isActive); });
  neighbours::setScriptedScripts.Plug([](auto& spins) { HeaderScriptedSpins::Instance->SetScriptedScripts(spins); });

  PrizeMessageService::SetPrize(AvailablePrizes::PIGGY, PayPiggyBank);
  // The default argument makes this count as a tap, so a missing package is fetched instead of the
  // pop-up opening.
  GameUtils::SetAction(BtnActionType::OPEN_PIGGY, [](auto*) { PiggyBankButton::Instance->OpenPiggyBankPopup(); });
  GameUtils::SetAction(BtnActionType::OPEN_PROFILE, [](auto*) { ProfileButton::Instance->OnProfileClick(); });
}
