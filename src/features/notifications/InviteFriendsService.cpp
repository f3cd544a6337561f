/*
 * Talks to the server about invited friends and decides whether an answer may still be shown. Ask
 * sends a request and sorts its answer through IsGood into success or failure; opening, refreshing
 * and collecting build on it. The flag _hasCollected links them: once a collection has been sent,
 * older offers are no longer trusted as they stand. Pop-ups are queued under one name, by which a
 * collection also takes them out again. Links to share go their own way, one request at a time.
 */
#include "features/notifications/InviteFriendsService.h"

#include "core/log.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "player/balance/PrizeMessageService.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/sales/DynamicPopup.h"
#include "screens/ConnectionPopups.h"
#include "selling/sales/ServerPopups.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

using namespace objectLogic;

namespace Features::InviteFriendRewards {
namespace {

constexpr const char *Service = "InviteFriendsService", *PopupName = "INVITE_FRIENDS";

// Fails on a transport error, on a missing answer, on isSuccess being false and on an answer that
// claims success but carries an error text. The caller still gets the answer itself, so a refusal
// can be told from a lost connection.
bool IsGood(const InviteAnswer& answer, const std::shared_ptr<HttpAPIError>& error) {
  if (error) {
    log::Error("{0} - Error getting Http response: {1}", Service, error->msg);
    return false;
  }
  std::string problem = answer ? answer->error.value_or("") : "";
  if (!answer || !answer->isSuccess || !problem.empty()) {
    log::Error("{0} - Error friends invite response: {1}", Service, problem);
    return false;
  }
  log::logMsg(LogLevel::Log, fmt::format("{0} - Got friends invite response", Service));
  return true;
}

// Each request has its own answer, however they overlap.
template <class Answer>
void Ask(const char* endpoint, std::function<void(std::shared_ptr<Answer>)> onAnswer,
         Action<InviteAnswer> onFailed = {}) {
  HttpProvider::PostData<Answer>(endpoint, std::make_shared<InviteFriendsRequest>(), http::requestType::Cached, true)
      ->onResult([=](auto answer, auto error) { IsGood(answer, error) ? onAnswer(answer) : onFailed(answer); })
      ->Send();
}

// What the login has brought for the lobby knows nothing of it.
void OfferNothingMore() {
  PopupManager::RemoveFromQueues(PopupName);
  // Offers that came with the login lie in a list of their own, not in the pop-up queues, so they
  // are removed separately.
  if (auto& offers = GameManager::DynamicPopup)
    std::erase_if(offers->rewardsPopups,
                  [](auto& envelope) { return envelope && envelope->PopupType == PopupKind::inviteFriendsReward; });
}

}  // namespace

void InviteFriendsService::OpenInviteFriendsPopup(const AnyData& data) {
  const auto& user = GameState::user;
  if (!user || !user->enableBySwitch || !user->enableBySwitch->inviteFriendsRewards) return;
  auto open = [](const InviteAnswer& answer) { New<OpenInvitePopupCommand>()->WithData(answer).Execute(); };
  auto offer = data.As<InviteFriends_GetResponse>();
  // The data handed in is shown without a request only while nothing has been collected;
  // afterwards it may describe gifts already taken.
  if (offer && !_hasCollected) return open(offer);
  // What is older than the collecting may arrive later, and would offer the same gifts.
  SendGetRequest([=, this, hadCollected = bool(_hasCollected)](const InviteAnswer& now) {
    // The cast can't yield null here, because SendGetRequest asks for exactly this type and IsGood
    // has turned away a null answer.
    bool canCollect = std::dynamic_pointer_cast<InviteFriends_GetResponse>(now)->isClaimAvailable;
    if (!_hasCollected || (hadCollected && canCollect)) open(now);
  });
}

void InviteFriendsService::SendGetRequest(Action<InviteAnswer> onAnswer, Action<> onFailed) {
  Ask<InviteFriends_GetResponse>(httpAPICommand::GET_FRIENDS_INVITE_REWARDS, onAnswer,
                                 [onFailed](const auto&) { onFailed(); });
}

void InviteFriendsService::SendCollectRequest(Action<InviteAnswer> onAnswer, Action<InviteAnswer> onFailed) {
  // Set before the request leaves, not on its answer, so that a state requested earlier and
  // arriving in between already counts as outdated.
  _hasCollected = true;
  auto deliver = [onAnswer](const std::shared_ptr<InviteFriends_CollectResponse>& answer) {
    // Repeats the removal made before sending, for a pop-up may have been queued while the request
    // was under way.
    OfferNothingMore();
    // With a receiver, paying out the prizes is left to it, as InviteFriends_Parent::Init does;
    // otherwise they are handled here, so they are not paid twice.
    if (onAnswer) return onAnswer(answer);
    PrizeMessageService::Instance().HandlePrizeMessages(answer->readMessageResult);
  };
  PopupManager::RemoveFromQueues(PopupName);  // it would offer what is being collected
  Ask<InviteFriends_CollectResponse>(httpAPICommand::COLLECT_FRIENDS_INVITE_REWARDS, deliver, onFailed);
}

void InviteFriendsService::ShareCouponLink(ShareType type) {
  // A press while the last request is still running is dropped, whatever its share type.
  if (_link && !_link->HasEnded()) return;
  _link = HttpProvider::PostData<InviteUrlCoupon>(httpAPICommand::NEW_INBOX_CREATE_COUPON)
              ->disableNetworkPopup()
              ->onResult([type](const std::shared_ptr<InviteUrlCoupon>& coupon, auto) {
                if (!coupon || coupon->url.empty()) return UIlogic::TellOfRefusal();
                SocialShareService::ShareCouponLink(type, coupon->url);
              });
  _link->Send();
}

OpenInvitePopupCommand& OpenInvitePopupCommand::WithData(InviteAnswer answer) {
  _popupData = std::move(answer);
  return *this;
}

void OpenInvitePopupCommand::InternalExecute() {
  PopupManager::ShowPopupByState(Popup::New()
                                     ->WithName(PopupName)
                                     ->WithPrefabResourcePath("Prefab/popups/InviteFriendsPopup")
                                     ->WithData(_popupData),
                                 SHOW_POPUP_STATE::ADD_AND_SHOW);
}

}  // namespace Features::InviteFriendRewards
