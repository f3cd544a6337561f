/*
 * Shows the progress of an invitation, a row of gift cells, and either the share buttons or the
 * collect button. Init is the entry for both kinds of server answer: a state fills the cells and
 * chooses the buttons, a collection pays its prizes and brings the share buttons back. Both then
 * refresh progress through ShowProgress. Collect sends the request and returns to Init on success,
 * while a refusal leads to a fresh look at the server's state.
 */
#include "features/notifications/InviteFriends_Parent.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "player/balance/PrizeMessageService.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "screens/ConnectionPopups.h"

using namespace objectLogic;

namespace Features::InviteFriendRewards {

REGISTER_COMPONENT(GiftCell);
REGISTER_COMPONENT(InviteFriends_Parent);

// ---- One gift ----

void GiftCell::Init(int number, const Shared<AvailablePrizesData>& prize) {
  // Switched on as well as off, so a cell hidden by an earlier answer comes back when it has a
  // prize.
  GetObject().SetActive(bool(prize));
  if (!prize) return;
  SetState(GiftCellState::Init);
  text_cellNumber->Set(std::to_string(number));
  try {
    text_amount->Set(AvailablePrizesUtils::GetPrizeAmount(prize));
    itemImage->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(prize));
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Exception, fmt::format("{0} - Exception: {1}", "GiftCell", ExceptionText(error)));
    // A prize whose amount or picture can't be made hides its own cell; the other cells are still
    // filled.
    GetObject().SetActive(false);
  }
}

// The mark shows for Available and Collected alike; what tells them apart is the checkmark, which
// takes the place of the picture and the amount.
void GiftCell::SetState(GiftCellState state) {
  bool isCollected = state == GiftCellState::Collected;
  markedForCollectionImage->GetObject().SetActive(state != GiftCellState::Init);
  itemImage->GetObject().SetActive(!isCollected);
  text_amount->GetObject().SetActive(!isCollected);
  patchImage->GetObject().SetActive(true);
  checkmarkImage->GetObject().SetActive(isCollected);
}

// ---- All of them ----

void InviteFriends_Parent::OnStart() {
  auto share = [](ShareType type) { return [type] { InviteFriendsService::Instance().ShareCouponLink(type); }; };
  button_closeButton->OnPress.Add(this, [this] { CloseButtonPressed(); });
  button_collectRewards->OnPress.Add(this, &InviteFriends_Parent::Collect);
  button_inviteWhatsapp->OnPress.Add(share(ShareType::WhatsApp));
  button_inviteMessenger->OnPress.Add(share(ShareType::Messenger));
  button_inviteShare->OnPress.Add(share(ShareType::ShareSheet));
}

void InviteFriends_Parent::TogglePopupMode(bool isPopup) {
  titleGameObject->SetActive(isPopup);
  // Hides the button's parent, so whatever else hangs under it goes too.
  button_closeButton->GetObject().Parent()->SetActive(isPopup);
}

void InviteFriends_Parent::Init(const InviteAnswer& answer) {
  if (!answer) return log::Error("{0} - Received invalid response", "InviteFriends_Parent");
  // The concrete type of the answer decides what it means. The title, the counts and the reward
  // states are in the common base, so ShowProgress runs for each type, even an unknown one.
  if (auto* state = dynamic_cast<InviteFriends_GetResponse*>(answer.get())) {
    ShowGifts(*state);
    ShowButtons(state->isClaimAvailable);
  } else if (auto* collected = dynamic_cast<InviteFriends_CollectResponse*>(answer.get())) {
    PrizeMessageService::Instance().HandlePrizeMessages(collected->readMessageResult, GetObject());
    ShowButtons(false);
  } else {
    log::Error("{0} - Unknown response received: {1}", "InviteFriends_Parent", ClassName(*answer));
  }
  ShowProgress(*answer);
}

void InviteFriends_Parent::ShowGifts(const InviteFriends_GetResponse& answer) {
  const auto& prizes = answer.availablePrizesForClient;
  // Cells are counted from 1 for the player. Each takes the first prize of its list; with three
  // lists and five cells, the cells 4 and 5 get null and hide.
  for (size_t i = 0; i < giftCells.size(); ++i)
    giftCells[i]->Init(static_cast<int>(i) + 1, i < prizes.size() && !prizes[i].empty() ? prizes[i].front() : nullptr);
}

void InviteFriends_Parent::ShowButtons(bool canCollect) {
  shareButtonsParent->SetActive(!canCollect);
  collectButtonParent->SetActive(canCollect);
  // Undoes the lock that Collect puts on the button, so it can be pressed when it next appears.
  button_collectRewards->SetInteractable(true);
}

void InviteFriends_Parent::ShowProgress(const InviteFriendsResponse& answer) {
  using enum GiftCellState;
  for (size_t i = 0; i < giftCells.size(); ++i) {
    // The server may send fewer states than there are cells; the rest take a default one.
    // Collected is tested first, since a collected reward may be completed as well.
    RewardState reward = i < answer.rewardsStates.size() ? answer.rewardsStates[i] : RewardState();
    giftCells[i]->SetState(reward.isCollected ? Collected : reward.isCompleted ? Available : GiftCellState::Init);
  }
  progressBar.text_progression->Set(Format("{0} / {1} Friends Joined", answer.numberOfFriends, MaxProgressCount));
  // Five friends fill 5 / 20 = 0.25 of the bar; the cast keeps the division from being cut to a
  // whole number.
  progressBar.img_progressionBar->SetFill(static_cast<float>(answer.numberOfFriends) / MaxProgressCount);
  // An empty title or subtitle leaves the present text in place.
  if (!answer.title.empty())
    for (auto& title : text_title) title->Set(answer.title);
  if (!answer.subTitle.empty()) text_subtitle->Set(answer.subTitle);
}

void InviteFriends_Parent::Collect() {
  // Locked until an answer comes, so a second press can't send a second collection.
  button_collectRewards->SetInteractable(false);
  InviteFriendsService::Instance().SendCollectRequest({this, &InviteFriends_Parent::Init},
                                                      {this, &InviteFriends_Parent::OnNothingCollected});
}

// Who is refused may have collected them before: the answer came after that screen had closed.
void InviteFriends_Parent::OnNothingCollected(const InviteAnswer& refusal) {
  Action<> allowAgain(this, [this] {
    ShowButtons(true);
    UIlogic::TellOfRefusal();
  });
  // Without a refusal the server's view is unknown, so the button is simply offered again. With
  // one, its present state is fetched first.
  if (!refusal) return allowAgain();
  auto show = [this](const InviteAnswer& now) {
    Init(now);
    // Init has just set the buttons from the new state. If collecting is still offered, the
    // refusal was a real one and the player hears of it; if not, the gifts were already taken and
    // the screen is right without a message.
    if (collectButtonParent->IsActive()) UIlogic::TellOfRefusal();
  };
  InviteFriendsService::Instance().SendGetRequest({this, show}, allowAgain);
}

}  // namespace Features::InviteFriendRewards
