/*
 * Sends what a push or a link has brought to the server and deals with the answer. A command
 * stores its payload, waits for the game's initial data and then asks, repeating the request on
 * failure and once more after a new login. An answer replaces the player's messages and may open a
 * popup, and only then is the payload forgotten. Payloads left from an earlier run go the same
 * way, but marked as asked anew, which keeps back the analytics event and the popup of a refusal.
 */
#include "features/notifications/CollectCouponCommand.h"

#include <set>

#include "core/OfLogin.h"
#include "core/StartState.h"
#include "core/log.h"
#include "kit/AskUntilAnswered.h"
#include "kit/Errands.h"
#include "network/HttpCommand.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "player/analytics/ClientEventManager.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

using namespace objectLogic;

namespace Vora::Commands {
namespace {

constexpr const char* Endpoint = httpAPICommand::COLLECT_NOTIFICATION_GIFT;
constexpr Errands kept("coupons");

void LogAnswer(const NotificationCollectResponse& answer) {
  auto tell = [](const std::string& what) {
    log::logMsg(LogLevel::Log, "CollectCouponCommand: NotificationCollectResponse " + what);
  };
  if (!answer.type.empty()) tell("of type -> " + answer.type);
  if (answer.text.empty()) return;
  tell("of text -> " + answer.text);
  if (!answer.approvedUserFirstName.empty() && !answer.approvedUserLastName.empty())
    tell("Approved friend request from User -> " + answer.approvedUserFirstName + " " + answer.approvedUserLastName);
}

std::set<std::string> IdsOfLetters() {
  std::set<std::string> ids;
  if (GameState::user)
    for (auto& letter : GameState::user->messages)
      if (letter) ids.insert(letter->id);
  return ids;
}

void OnCollectNotificationGiftResponse(const NotificationCollectResponse& answer,
                                       const std::set<std::string>& lettersBefore, bool isAskedAnew) {
  // An answer without messages leaves the inbox as it is, instead of emptying it.
  if (!answer.messages.empty() && GameState::user) {
    auto letters = answer.messages;
    // The server's list can be older than the inbox. If letter 7 was there when the request went
    // out and is gone now, it is dropped from the answer; a letter that was not there before is
    // new and stays.
    std::erase_if(letters, [&, present = IdsOfLetters()](auto& letter) {  // it was collected meanwhile
      return letter && lettersBefore.contains(letter->id) && !present.contains(letter->id);
    });
    GameState::user->ReplaceMessages(letters);
    // Told after the replacement, so that listeners find the new messages.
    CollectCouponCommand::UpdatedMessages();
  }
  if (!answer.couponRes || answer.couponRes->isSuccess || isAskedAnew) return;
  PopupManager::showPopups(Popup::New()
                               ->WithName("COLLECTION_GIFT_BLOCKER")
                               ->WithPrefabResourcePath("Prefab/popups/GiftPopupBlocker.Popup")
                               ->WithData(answer.couponRes)
                               ->WithNotification(PopupShowNotification::All));
}

void OnResponse(const std::shared_ptr<NotificationCollectResponse>& answer, const std::shared_ptr<HttpAPIError>& error,
                const std::set<std::string>& lettersBefore, bool isAskedAnew) {
  if (!IsGoodAnswer(Endpoint, answer.get(), error.get(), FailureTexts::OfCommand("CollectCouponCommand", Endpoint)))
    return;
  LogAnswer(*answer);
  OnCollectNotificationGiftResponse(*answer, lettersBefore, isAskedAnew);
}

}  // namespace

CollectCouponCommand& CollectCouponCommand::WithPayload(const Values& payload) {
  _payload = payload;
  // A key that is missing gives an empty value, which also clears whatever an earlier call has
  // set.
  auto at = [&](const char* key) { return payload.contains(key) ? Value(payload.at(key)) : std::nullopt; };
  return WithCouponID(at(COUPON_KEY))
      .WithCouponVersion(at(COUPON_VERSION))
      .WithSocialSource(at(FB_SOURCE))
      .WithFriendApprove(at(FRIEND_APPROVE))
      .WithCampingName(at(CAMPING_NAME))
      .WithCampingType(at(CAMPING_TYPE));
}

void CollectCouponCommand::AskForKept() {
  for (const Values& payload : kept.Left()) {
    auto command = New<CollectCouponCommand>();
    // Set before Execute, which asks at once if the initial data is already there.
    command->_isAskedAnew = true;
    command->WithPayload(payload).Execute();
  }
}

std::string CollectCouponCommand::ForLog(const Values& payload) {
  std::string lines;
  for (const auto& [key, value] : payload)
    lines += fmt::format("{}: {}\n", key, key == COUPON_KEY || key == FRIEND_APPROVE ? "***" : value);
  return lines;
}

// Each of several waiting commands is a listener of its own.
void CollectCouponCommand::InternalExecute() {
  // Kept before the wait for the initial data, during which the program may end. Only WithPayload
  // fills the payload: a command built from the single setters is not kept.
  if (!_payload.empty()) kept.Keep(_payload);
  if (GameManager::InitDataReady()) return CollectNotificationGift();
  GameManager::OnInitDataReady.AddListener({this, &CollectCouponCommand::CollectNotificationGift});
}

void CollectCouponCommand::CollectNotificationGift() {
  // A later round of initial data would otherwise send the gift again. When called directly, there
  // is no listener yet to remove.
  GameManager::OnInitDataReady.Actions().Remove(this, &CollectCouponCommand::CollectNotificationGift);
  Ask();
  if (_isAskedAnew) return;
  ClientEventManager::SendEvent(ClientEvents::START_APP_FROM_NOTFICATION,
                                AnalyticType::Attribution | AnalyticType::AnalyticsService | AnalyticType::PushEvents);
}

// The push that has brought it is gone: it is asked for until there is an answer, also by the next login, which often
// begins just as the player comes back with that push. Who is refused then has got it by the former one. A push and a
// link may be under way together, so neither joins the other's request.
void CollectCouponCommand::Ask() {
  Action<> askAnew(this, [this, login = Ref<PresentLogin>(PresentLogin::Get())] {
    // The reference is still set while the login that asked lasts, so the completion of that same
    // login does not ask a second time. Once it is empty, the login is a new one.
    if (login) return;
    _isAskedAnew = true;
    Ask();
  });
  StartState::OnUserLoginComplete.Actions().Remove(askAnew);  // of the former login
  StartState::OnUserLoginComplete.AddListener(askAnew);
  // The request is built once for each Ask, so repeated tries send the same one. A new login runs
  // Ask again and thereby gets a request with its own user ids.
  auto ask = [=, this, request = MakeRequest()](Action<> onFailed) {
    // The letters are noted anew at each try, as the inbox may change between two of them.
    auto take = [=, this, lettersBefore = IdsOfLetters()](std::shared_ptr<NotificationCollectResponse> answer,
                                                          std::shared_ptr<HttpAPIError> error) {
      OnResponse(answer, error, lettersBefore, _isAskedAnew);
      // Only a missing answer counts as failure and leads to another try. A refusal is an answer
      // too: it ends the asking and lets the payload go.
      if (!answer) return onFailed();
      if (answer->couponRes && answer->couponRes->isSuccess) _onGift();
      kept.Forget(_payload);
      // Once answered, the next login has nothing left to ask for.
      StartState::OnUserLoginComplete.Actions().Remove(askAnew);
    };
    HttpProvider::PostData<NotificationCollectResponse>(Endpoint, request, http::requestType::Cached, true)
        ->onResult({this, take})
        ->Send();
  };
  AskUntilAnswered({this, ask});
}

std::shared_ptr<NotificationCollectRequest> CollectCouponCommand::MakeRequest() const {
  auto request = std::make_shared<NotificationCollectRequest>();
  request->gift_coupon = _couponID;
  request->coupon_version = _couponVersion;
  request->fb_source = _fb_source;
  request->friend_approve = _friend_approve;
  request->camping_name = _camping_name;
  request->camping_type = _camping_type;
  // Without a user the request still goes out, with both ids left at their defaults.
  if (const auto& user = GameState::user) {
    request->userid = user->guid;
    request->loginesguid = user->loginESGuid;
  }
  return request;
}

}  // namespace Vora::Commands
