/*
 * Opens the new and the classic scratch card pop-ups, and fetches the classic card. Both open
 * commands go on to ask for a card only when their package is provided. The classic fetch takes
 * its steps in a fixed order: prices, pictures, and last the socket question that deals the card,
 * so a failure in the earlier steps costs the player nothing. A question that ends in an error is
 * remembered and asked again with the same id after a login.
 */
#include "features/scratch/ScratchCardCommands.h"

#include "core/OfLogin.h"
#include "core/log.h"
#include "features/scratch/ScratchCardPictures.h"
#include "features/scratch/ScratchCardService.h"
#include "kit/ShowUntilSeen.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/IAPManager.h"

namespace {

PopupOpener::Plan PlanOf(AssetBundleControllerType package, const char* templateName, LoadFailureTexts failures) {
  return {.package = package,
          .templateName = templateName,
          .request = Popup::New()
                         ->WithName(NameOf(package))
                         ->WithNotification(PopupShowNotification::All)
                         ->WithBundleType(package),
          .wait = PopupOpener::Wait::Shown,
          .failureTexts = std::move(failures)};
}

// Asked for, and perhaps dealt, but the answer was lost: with the line, or with a login that a new one has ended. Asked
// again by the id of that question, the server tells of the same card.
struct UntoldCard {
  Guid question;
  // The count shows later whether a login has already taken this card off; the multiple goes onto
  // the card when it is told.
  int cards, multiple;  // that the player had then
  // Set once an answer has come, so that the reminder left for the next login does nothing.
  bool isTold = false;
};
OfLogin<std::shared_ptr<UntoldCard>> untoldCard;

void TellAfterLogin(const Guid& question) {
  // A question asked again may fail again; the first record then stays, with its count and its
  // reminder. Without an id there is nothing to ask by.
  if (untoldCard || !question) return;
  auto& user = *GameState::user;
  std::shared_ptr<UntoldCard> card(
      new UntoldCard{question, user.scratchCard, user.getUserScratchCardCrossSaleMultiple()});
  untoldCard = card;
  ShowAfterLogin(NameOf(AssetBundleControllerType::SCRATCH_CARD), [card] {
    if (card->isTold) return;
    // Put back before the command opens, because AskForCard looks here for the id to send.
    untoldCard = card;
    New<OpenScratchCardPopupCommand>()->Execute();
  });
}

}  // namespace

void OpenNewScratchCardPopupCommand::InternalExecute() {
  LoadFailureTexts failures{.notDownloaded = "ScratchCardService - Failed getting bundle"};
  auto plan = PlanOf(AssetBundleControllerType::SCRATCH_CARD_REDESIGN, "ScratchCardPopup", failures);
  bool isTappedFor = _showPopupState == SHOW_POPUP_STATE::SHOW_POPUPS;  // else it was bought or won
  if (isTappedFor) plan.wait = Wait::AfterTap;
  if (!OpenWhenProvided(plan)) return;
  NobodyWaits unseen(!isTappedFor);
  ScratchCardService::Instance().GetScratchCardData(
      {this, [this](ScratchCardService::Data data) { data ? Provide(data) : Fail(); }});
}

void OpenScratchCardPopupCommand::InternalExecute() {
  LoadFailureTexts failures{"OpenScratchCardPopupCommand - Failed getting 'ScratchCardWrapper' object from bundle!",
                            "OpenScratchCardPopupCommand - Failed getting bundle"};
  if (!OpenWhenProvided(PlanOf(AssetBundleControllerType::SCRATCH_CARD, "ScratchCardWrapper", failures))) return;
  // A card already in hand is shown without asking, as another question could deal another card.
  if (_dealt) return Provide(_dealt);
  // Not AfterTap: the card that is dealt shows, wherever the player is by then.
  bool isTappedFor = _showPopupState == SHOW_POPUP_STATE::SHOW_POPUPS;  // else it was bought or won
  auto wait = isTappedFor ? std::optional(PlayerWaits()) : std::nullopt;
  NobodyWaits unseen(!isTappedFor);
  New<GetClassicScratchCardCommand>(Action<Data>(this, [this, wait](Data card) {
    if (card) return Provide(card);
    Fail();
    // The player hears of the failure only after a tap, and only while still waiting; for a card
    // bought or won it stays in the log.
    if (wait && !wait->IsOver()) UIlogic::TellOfRefusal();
  }))->Execute();
}

// ---- The classic card

void GetClassicScratchCardCommand::InternalExecute() {
  HttpProvider::PostData<objectLogic::ScratchCardPriceAndPrizes>(httpAPICommand::GET_SCRATCH_CARD_DATA, nullptr)
      ->onResult({this, &GetClassicScratchCardCommand::OnScratchCardPriceAndPrizesDataReceived})
      ->Send();
}

void GetClassicScratchCardCommand::OnScratchCardPriceAndPrizesDataReceived(
    std::shared_ptr<objectLogic::ScratchCardPriceAndPrizes> answer, std::shared_ptr<objectLogic::HttpAPIError> error) {
  // A failure may come as an error object or as a text inside the answer; an empty text counts as
  // none.
  if (error || (answer && !answer->error.value_or("").empty()))
    return Fail("OnScratchCardPriceAndPrizesDataReceived : Error With Response");
  if (!answer) return Fail("OnScratchCardPriceAndPrizesDataReceived : Problem With ScratchCardPriceAndPrizes Data");
  if (!ScratchCardPictures::Design()) return Fail("scratchCardDesign is missing in couchbase!");
  _card->scratchCardPriceAndPrizesData = answer;
  ScratchCardPictures::Download(_card, {},
                                {this, [this](bool haveCome) { haveCome ? AskForCard() : _onReady(nullptr); }});
}

// Last of all: a card that is dealt is gone.
void GetClassicScratchCardCommand::AskForCard() {
  // With no card to deal and no question open, the pop-up gets the prices and pictures alone, and
  // the server is not asked.
  if (GameState::user->scratchCard < 1 && !untoldCard) return _onReady(_card);
  constexpr auto Slot = socketDelegateEnum::CHECK_FOR_SCRATCH_CARD;
  // Set before the question is sent, so that the answer finds its handler.
  socketProvidor::socketDelegate(Slot) = {this, &GetClassicScratchCardCommand::OnScratchCardDataReceived};
  if (untoldCard) _question->RequestID = untoldCard->question;
  socketProvidor::emitSocket(socketAPI::socketAPIcommand::CHECK_FOR_SCRATCH_CARD, _question, Slot);
}

void GetClassicScratchCardCommand::OnScratchCardDataReceived(std::shared_ptr<convertableObjects> answer,
                                                             std::shared_ptr<objectLogic::SocketAPIerror> error) {
  // Removing the handlers below may release the last hold on this command, which is still needed
  // to the end of the method.
  auto kept = KeepAlive();
  auto& user = *GameState::user;
  socketProvidor::socketDelegate(socketDelegateEnum::CHECK_FOR_SCRATCH_CARD).RemoveAll();
  if (error) {
    // After an error it is unknown whether a card was dealt, so the count is left alone and the id
    // is kept.
    TellAfterLogin(_question->RequestID);
    return Fail("OnScratchCardDataReceived : Error With Response");
  }
  std::shared_ptr<UntoldCard> before = untoldCard;
  // An answer settles the open question, even when it is a refusal; the copy above serves the
  // multiple and the count below.
  untoldCard = nullptr;
  if (before) before->isTold = true;
  if (answer && !answer->error.value_or("").empty()) {  // the answer to an earlier question has got lost, and its card
    log::Warning("OpenScratchCardPopupCommand -> no card: " + *answer->error);
    user.SetScratchCard(0);
    return _onReady(_card);
  }
  auto dealt = std::dynamic_pointer_cast<objectLogic::ScratchCardData>(answer);
  if (!dealt) return Fail("OnScratchCardDataReceived : Problem With ScratchCardData");
  // The cast limits the copy to the pictures, so what the server dealt is not overwritten. The
  // prices are set apart on the next line.
  static_cast<objectLogic::ScratchCardImages&>(*dealt) = *_card;
  dealt->scratchCardPriceAndPrizesData = _card->scratchCardPriceAndPrizesData;
  dealt->multiple = before ? before->multiple : user.getUserScratchCardCrossSaleMultiple();
  // Say the player had 3 cards when the question was lost. If the count is now 2, the login has
  // already taken this card off; if it is still 3, it is taken off here.
  bool hasLoginCounted = before && user.scratchCard < before->cards;
  if (!hasLoginCounted) user.UpdateScratchCardAmountAfterComplete();
  IAPManager::NoteUse();
  _onReady(dealt);
}

void GetClassicScratchCardCommand::Fail(const std::string& why) {
  log::Error("OpenScratchCardPopupCommand -> " + why);
  // The null tells the waiting open command that there is no card, and it then fails in its turn.
  _onReady(nullptr);
}
