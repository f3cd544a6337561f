/*
 * Carries a trade from the server's offer to the claw's game: one command opens the choice of
 * stamps, one posts the selection and one opens the machine. The last two can subscribe to the
 * prize chain, so that a prize isn't shown before its game. Whoever holds a prize back must also
 * let it go, on failure as on success, or the player would not see it.
 */
#include "features/albums/redeem/RedeemCommands.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/envelopes/ShowEnvelopeCommand.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/AssetBundleControllerType.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "ui/Popup.h"

namespace {
constexpr auto ClawPackage = AssetBundleControllerType::CLAW_REDEEM;
}

namespace Vora::Albums {

// Text and picture come from the converted prize, while the message itself goes along so that it
// can be handed on after the game.
ClawPredefinedData ClawPredefinedData::For(const PrizeMessage& message, ClawType claw, ClawBallType ball) {
  auto prize = AvailablePrizesUtils::ConvertMessageToAvailablePrizesData(message);
  auto [text, picture] = AvailablePrizesUtils::ConvertAvailablePrizeData(prize);
  return {claw, ball, text, picture, prize, message};
}

bool ClawPrizeSubscriber::CanHandle(const PrizeMessage& message) {
  // An envelope counts only when its data is there, and it may come under a source of its own.
  bool isEnvelope = message->giftType == AvailablePrizes::ENVELOPE && message->EnvelopeData;
  return message->couponSource == "albumClawMachine" ||
         (isEnvelope && message->couponSource == ShowEnvelopeCommand::REDEEM);
}

void ClawPrizeSubscriber::HandOn(const PrizeMessage& message, const Ref<Object>& from) {
  message->clawId = message->packageId = 0;
  // The suffix makes CanHandle refuse the message: "albumClawMachine" becomes
  // "albumClawMachine_handled". It has to be there before the message goes back into the chain,
  // and it changes the message for everyone who shares it.
  message->couponSource += "_handled";
  PrizeMessageService::ShowEnvelopeBy(message, SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
  PrizeMessageService::Instance().HandleExternalMessage(message, from);
}

// ---- Opening the choice

std::string GetStampRedeemDataCommand::EndPoint() const {
  return httpAPICommand::GET_STAMP_REDEEM_DATA;
}

bool GetStampRedeemDataCommand::IsDataValid(const Answer& answer, std::string& message) const {
  // Written for valid answers too. Fewer than 3 levels fail, more than 3 pass.
  message = Format("Redeem UI has only support for 3 Redeem Levels, we got {0}", answer->priceList.size());
  return answer->priceList.size() >= 3;
}

void GetStampRedeemDataCommand::HandleResponse(const Answer& answer) {
  // Stable, so equal values keep the server's order: 5, 2, 5 becomes 2, 5, 5 with the fives as
  // they came.
  std::ranges::stable_sort(answer->stampsToConvert, {}, [](auto& stamp) { return stamp->ticketValue; });
}

void OpenStampRedeemPopupCommand::InternalExecute() {
  constexpr const char* Name = "STAMP_REDEEM_POPUP";
  if (IsAlreadyExecuting(Name)) return;
  _showPopupState = SHOW_POPUP_STATE::OPEN_IMMEDIATELY;
  // The data is asked for only when this agrees to open; Provide or Fail then settles the opening.
  if (!OpenWhenProvided({.package = ClawPackage,
                         .templateName = "ConvertStampsPopup",
                         .request = AlbumHelp::Request(Name)->WithBundleType(ClawPackage),
                         .wait = Wait::AfterTap}))
    return;
  AskForDuplicates();
}

// Those whose collection ends before the answer comes are gone by then.
void OpenStampRedeemPopupCommand::AskForDuplicates() {
  // The end dates are read before the request leaves. If one is 12:00:00 and the answer comes at
  // 12:00:01, that answer is dropped and a new request goes out with newly read dates.
  auto take = [this, ends = AlbumHelp::NextEnds()](std::shared_ptr<GetStampRedeemDataResponse> answer) {
    bool hasAnyEnded = std::ranges::any_of(ends, [](UtcTime end) { return end <= Clock::Utc(); });
    hasAnyEnded ? AskForDuplicates() : Provide(answer);
  };
  New<GetStampRedeemDataCommand>()
      ->WithResponseHandler({this, take})
      .WithErrorHandler({this, [this] { Fail(); }})
      .Execute();
}

// ---- Posting it

void PostStampConvertCommand::InternalExecute() {
  // Subscribed before posting, as the prize may arrive ahead of the answer. A caller that turns
  // this off has to hold the prize back itself.
  if (_shouldImpede) PrizeMessageService::Instance().SubscribeForMessages(this);
  HttpProvider::PostData<StampConvertResponse>(httpAPICommand::REDEEM_STAMPS, _request, http::requestType::Cached)
      ->onResult({this, &PostStampConvertCommand::OnResult})
      ->Send();
}

// The checks go from the outside in: a failed request, no answer, an error within the answer, no
// rewards. The order matters, since the later ones read the answer and would fail on null.
void PostStampConvertCommand::OnResult(Answer answer, std::shared_ptr<objectLogic::HttpAPIError> error) {
  std::string endpoint = httpAPICommand::REDEEM_STAMPS, problem;
  if (error)
    problem = Format("Error requesting {0} - {1}", endpoint, error->ToString());
  else if (!answer)
    problem = "Null response " + endpoint;
  else if (!answer->error.value_or("").empty())
    problem = "Error in response " + endpoint + ", ex -> " + *answer->error;
  else if (answer->rewardMessages.empty())
    problem = "Error no rewards found from convert, can't convert";

  if (!problem.empty()) log::Error(problem);
  Guard("telling how a conversion ended", [&] { problem.empty() ? _onResponse(answer) : _onError(); });
  // Comes after either outcome, so a failed trade keeps no prize back.
  ReleaseMessages();
}

void PostStampConvertCommand::ReleaseMessages() {
  auto& chain = PrizeMessageService::Instance();
  // Must come first: these messages keep their source, so this command would still accept them
  // when they go back into the chain.
  chain.Unsubscribe(this);
  for (auto& message : std::exchange(_impededAvailablePrizeMessages, {})) {
    PrizeMessageService::ShowEnvelopeBy(message, SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
    chain.HandleExternalMessage(message);
  }
}

}  // namespace Vora::Albums

namespace Vora::Claw {

void OpenLuckyClawPopupCommand::InternalExecute() {
  if (!_data) return log::Error("Can't open lucky claw without data");
  _showPopupState = SHOW_POPUP_STATE::OPEN_IMMEDIATELY;
  // With a message in hand, as after a login, there is nothing to wait for. Otherwise it listens
  // before opening, so that a prize which comes meanwhile isn't missed.
  if (!_postponedMessage) PrizeMessageService::Instance().SubscribeForMessages(this);
  OpenWhenProvided(
      {.package = ClawPackage,
       .templateName = "ClawMachinePopup",
       .request =
           AlbumHelp::Request("LUCKY_CLAW_POPUP")->WithBundleType(ClawPackage)->WithPopupDestroyed(&AlbumHelp::Refresh),
       .ifOpen = IfOpen::Again});
  // Takes the same path as a prize from the chain. It comes after the opening has been asked for,
  // because Handle ends by providing the data.
  if (_postponedMessage) Handle(_postponedMessage);
}

void OpenLuckyClawPopupCommand::Handle(const PrizeMessage& message) {
  // Keeps the command alive to the end of this method, as the chain may let go of it on the next
  // line.
  auto kept = KeepAlive();
  PrizeMessageService::Instance().Unsubscribe(this);
  // The pop-up gets the message within the data; the command keeps it as well, for OnFailed, until
  // the pop-up is open.
  _data->PostponedMessage = _postponedMessage = message;
  Provide(*_data);
}

void OpenLuckyClawPopupCommand::OnOpened() {
  // From here on the pop-up answers for the prize, and the command must not hand it on too.
  _postponedMessage = nullptr;
}

void OpenLuckyClawPopupCommand::OnFailed() {
  // Nothing would provide a game any more, so later prizes have to pass by.
  PrizeMessageService::Instance().Unsubscribe(this);
  if (auto message = std::exchange(_postponedMessage, {})) HandOn(message);
  AlbumHelp::Refresh();
}

}  // namespace Vora::Claw
