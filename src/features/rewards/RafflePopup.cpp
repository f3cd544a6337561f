/*
 * Opens a pop-up for a raffle win and collects the win from the server. The command turns away a
 * missing win or one already told, and otherwise passes the record on as the pop-up's data.
 * RafflePopup shows the amount, and its button sends the record's uniqID for collection. Success
 * and failure both lead to ClosePopup, which destroys the pop-up after its outro.
 */
#include "features/rewards/RafflePopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "kit/ToldOnce.h"
#include "network/httpAPICommand.h"
#include "player/balance/CollectCoins.h"
#include "records/AssetBundleControllerType.h"
#include "records/sales/PrizePopups.h"
#include "ui/PopupTurns.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(RafflePopup);

static constexpr const char* Name = "SCORE";

OpenRaffleSalePopupCommand::OpenRaffleSalePopupCommand(Shared<objectLogic::PromoScorePopup> win)
    : _rafflePopupData(std::move(win)) {
  _showPopupState = SHOW_POPUP_STATE::ADD_POPUP;
}

// Several may be drawn at once: each has its turn.
void OpenRaffleSalePopupCommand::InternalExecute() {
  auto refuse = [](const char* why) { log::Warning(std::string("OpenRaffleSalePopupCommand: ") + why); };
  if (!_rafflePopupData) return refuse("Raffle Popup Data Is Null");
  // Wins are told apart by uniqID, so two different wins both open while a repeat of one is turned
  // away. It follows the null check because it reads the record.
  if (IsToldBefore(Name, _rafflePopupData->uniqID)) return refuse("Raffle Popup Already in Popup Manager");
  Open({.package = AssetBundleControllerType::RAFFLE_POPUP,
        .templateName = RAFFLE_PREFAB_NAME,
        .request =
            Won(Popup::New()->WithName(Name)->WithData(_rafflePopupData)->WithNotification(PopupShowNotification::All)),
        .wait = _showLoadingScreen ? Wait::Shown : Wait::Unseen,
        .ifOpen = IfOpen::Again,
        .failureTexts = {Format("OpenRaffleSalePopupCommand: Couldn't find prefab named '{0}' in asset bundle!",
                                RAFFLE_PREFAB_NAME),
                         "OpenRaffleSalePopupCommand: Failed To Download Bundle"},
        .isOwed = true});
}

void RafflePopup::initPopup(const AnyData& data) {
  _promoData = data.As<objectLogic::PromoScorePopup>();
  // The animator is needed for the intro and for the outro that ends in the destroy, so the pop-up
  // does not open without it.
  if (!_popupAnimator || !_promoData) {
    log::Error("RafflePopup: Error In initPopup(), Destroying Popup");
    return DestroyPopup();
  }
  try {
    _promoName->Set(_promoData->promoName);
    Multiply();
    _multiply->Set(Format("x{0}", _promoData->multiple));
    _collectButton->OnPress.AddOnly(this, &RafflePopup::OnCollectButtonClicked);
    _popupAnimator->SetTrigger(START);
  } catch (const std::exception& error) {
    log::Error("{0}: Exception Thrown, EX - {1}, Destroying Popup", "RafflePopup", ExceptionText(error));
    DestroyPopup();
  }
}

// Before the player's eyes, or the badge would promise that much more.
void RafflePopup::Multiply() {
  std::int64_t total = _promoData->totalWin, drawn = _promoData->orginalWin;
  // With orginalWin 500 and totalWin 1500 the label starts at 500 and, after 1.2 seconds, counts
  // up to 1500. With orginalWin 0 it shows the total at once and _count stays unset.
  _amount->Set(ToText(drawn > 0 ? drawn : total, "N0"));
  if (drawn > 0) _count = Utils::TweenTextEffect(_amount, total, 1, drawn).Delay(1.2);
}

void RafflePopup::OnCollectButtonClicked() {
  // A press during the count jumps to its end, so the label shows the full total while the win is
  // collected.
  _count.Complete();
  Utils::DoPressAnimation(_collectButton);
  CollectCoins({.endpoint = httpAPICommand::COLLECT_PROMO_WIN,
                .body = std::make_shared<objectLogic::UniqueIdData>(_promoData->uniqID),
                .buttons = {_collectButton},
                .untilPaid = true,
                .onCollected = {this, [this](auto) { ClosePopup(); }},
                .onFailed = {this, &RafflePopup::ClosePopup}},
               GetObject());
}

void RafflePopup::ClosePopup() {
  Utils::PlaySound("press");
  DestroyAfterOutro(_popupAnimator, "Popup_ScaleUpWithRotation_Outro");
}
