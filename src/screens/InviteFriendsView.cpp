/*
 * Shows how many friends have joined and lets the player share the coupon link. OnStart binds the
 * buttons, Init fills texts and bar from the answer, and TogglePopupMode shows or hides what only
 * a pop-up needs. The view does not close itself but raises CloseButtonPressed for its host.
 */
#include "screens/InviteFriendsView.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/InviteFriends.h"
#include "screens/Neighbours.h"

namespace Features::InviteFriendRewards {

REGISTER_COMPONENT(InviteFriendsView);

void InviteFriendsView::OnStart() {
  using neighbours::ShareType;
  button_closeButton->OnPress.Add(this, [this] { CloseButtonPressed(); });
  button_inviteWhatsapp->OnPress.Add(this, [] { neighbours::shareCouponLink(ShareType::WhatsApp); });
  button_inviteMessenger->OnPress.Add(this, [] { neighbours::shareCouponLink(ShareType::Messenger); });
  button_inviteShare->OnPress.Add(this, [] { neighbours::shareCouponLink(ShareType::ShareSheet); });
}

void InviteFriendsView::Init(const std::shared_ptr<objectLogic::InviteFriendsResponse>& answer) {
  // Pads to two digits: 3 friends read "03".
  progressBar.text_progression->Set(Format("{0:00} / {1} Friends Joined", answer->numberOfFriends, MaxProgressCount));
  // The cast keeps the fraction in the division.
  progressBar.img_progressionBar->SetFill(static_cast<float>(answer->numberOfFriends) / MaxProgressCount);
  // An empty title or subtitle keeps the words already there.
  if (!answer->title.empty())
    for (auto& title : text_title) title->Set(answer->title);
  if (!answer->subTitle.empty()) text_subtitle->Set(answer->subTitle);
}

void InviteFriendsView::TogglePopupMode(bool isPopup) {
  titleGameObject->SetActive(isPopup);
  // Switches the button's parent, so whatever else hangs on it goes too.
  button_closeButton->GetObject().Parent()->SetActive(isPopup);
}

}  // namespace Features::InviteFriendRewards
