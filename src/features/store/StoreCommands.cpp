/*
 * Carries out the store's commands: two server requests that name their endpoints, one that opens
 * the coin store and one that opens the piggy bank. The store command checks its offer type and
 * leaves the rest to CoinStoreService. The piggy command sets up the popup first and then asks the
 * server for the bank, which reaches the popup through Provide.
 */
#include "features/store/StoreCommands.h"

#include "core/log.h"
#include "features/store/CoinStoreService.h"
#include "network/httpAPICommand.h"
#include "player/analytics/ClientEventManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/store/PiggyBank.h"
#include "ui/PopupTurns.h"

std::string RequestIAPStoreCommand::EndPoint() const {
  return httpAPICommand::REQUEST_FOR_IAP_STORE;
}

std::string CollectLoyaltyPunchCardCommand::EndPoint() const {
  return httpAPICommand::COLLECT_LOYALTY_PUNCH_CARD;
}

void OpenStoreAtLocationCommand::InternalExecute() {
  auto type = static_cast<CoinStoreService::OfferType>(_storeOfferType.value_or(0));
  // The number may come from the server, and the cast accepts any value. One outside the range is
  // logged and replaced by NONE, so the store still opens. The check needs NONE to stay the lowest
  // and HighRollers the highest value.
  if (type < CoinStoreService::OfferType::NONE || type > CoinStoreService::OfferType::HighRollers) {
    log::Warning("OpenStoreAtLocationCommand - OpenStore() - OPEN_STORE at location of type - No Such Offer Type");
    type = CoinStoreService::OfferType::NONE;
  }
  CoinStoreService::Instance().OpenStore(type);
}

void OpenPiggyCommand::InternalExecute() {
  constexpr const char* Name = "PIGGY_BANK";
  constexpr const char* PIGGY_PREFAB_NAME = "Piggy";
  auto line = [](const std::string& text) { return "OpenPiggyCommand: " + text; };
  // A popup still being opened and one already up or queued are separate states, so both are
  // checked. In either case the command ends without asking the server.
  if (IsOpening(Name)) return log::Warning(line("Already Opening Piggy Popup"));
  if (IsUpOrComing(Name, _wait == Wait::AfterTap)) return log::Warning(line("Piggy Popup Already in Popup Manager"));
  OpenWhenProvided(
      {.package = AssetBundleControllerType::PIGGYBANK,
       .templateName = PIGGY_PREFAB_NAME,
       .request = Passing(Popup::New()->WithName(Name)->WithNotification(PopupShowNotification::All)),
       .wait = _wait,
       .failureTexts = {line(Format("Couldn't find prefab named '{0}' in asset bundle!", PIGGY_PREFAB_NAME)),
                        line("Failed To Download Bundle")}});
  std::string failed = line("Received Response Error On Piggy Data Request ");
  FailureTexts texts{failed, line("Data Object Is Null Or Not Of Type PiggyBank"), failed};
  AskForData({this, [=, this](Action<> onFailed) {
                auto take = [=, this](std::shared_ptr<objectLogic::PiggyBank> bank,
                                      std::shared_ptr<objectLogic::HttpAPIError> error) {
                  bool isGood = IsGoodAnswer(httpAPICommand::GET_PIGGY_DATA, bank.get(), error.get(), texts);
                  // An error, a missing bank or a bad answer goes to onFailed, and only a good
                  // bank is provided to the waiting popup.
                  isGood ? Provide(bank) : onFailed();
                };
                HttpProvider::PostData<objectLogic::PiggyBank>(httpAPICommand::GET_PIGGY_DATA, nullptr)
                    ->onResult({this, take})
                    ->Send();
              }});
}

// Reported on opening and not on execution, so a command turned away as a duplicate is not
// counted.
void OpenPiggyCommand::OnOpened() {
  ClientEventManager::SendEvent(ClientEvents::OPEN_PIGGY_ICON,
                                AnalyticType::Attribution | AnalyticType::AnalyticsService);
}
