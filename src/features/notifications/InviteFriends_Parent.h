// The friends who have joined, the gifts that they bring, and the ways to invite more. It stands in a pop-up of its own
// or in the inbox: <object extends="InviteFriends"/>.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/notifications/InviteFriendsService.h"

namespace Features::InviteFriendRewards {

enum class GiftCellState { Init = 0, Available, Collected };

class GiftCell : public Component {
 public:
  void Init(int number, const Shared<objectLogic::AvailablePrizesData>& prize);  // hidden without a prize
  void SetState(GiftCellState state);

 private:
  Ref<Image> markedForCollectionImage, itemImage, patchImage, checkmarkImage;
  Ref<Text> text_amount, text_cellNumber;
  BOOST_DESCRIBE_CLASS(GiftCell, (Component), (), (),
                       (markedForCollectionImage, itemImage, patchImage, checkmarkImage, text_amount, text_cellNumber))
};

struct ProgressionBar {
  Ref<Text> text_progression;
  Ref<Image> img_progressionBar;
  BOOST_DESCRIBE_CLASS(ProgressionBar, (), (text_progression, img_progressionBar), (), ())
};

class InviteFriends_Parent : public Component {
 public:
  static constexpr int MaxProgressCount = 20;

  Event<> CloseButtonPressed;

  void Init(const InviteAnswer& answer);
  void TogglePopupMode(bool isPopup);  // off: part of another screen, without title and close button

 protected:
  void OnStart() override;

 private:
  void ShowGifts(const objectLogic::InviteFriends_GetResponse& answer);
  void ShowButtons(bool canCollect);
  void ShowProgress(const objectLogic::InviteFriendsResponse& answer);
  void Collect();
  void OnNothingCollected(const InviteAnswer& refusal);

  Ref<Object> titleGameObject, shareButtonsParent, collectButtonParent;
  Ref<Button> button_closeButton, button_inviteWhatsapp, button_inviteMessenger, button_inviteShare,
      button_collectRewards;
  std::vector<Ref<Text>> text_title;
  Ref<Text> text_subtitle;
  ProgressionBar progressBar;
  std::vector<Ref<GiftCell>> giftCells;
  BOOST_DESCRIBE_CLASS(InviteFriends_Parent, (Component), (), (),
                       (titleGameObject, shareButtonsParent, collectButtonParent, button_closeButton,
                        button_inviteWhatsapp, button_inviteMessenger, button_inviteShare, button_collectRewards,
                        text_title, text_subtitle, progressBar, giftCells))
};

}  // namespace Features::InviteFriendRewards

using Features::InviteFriendRewards::InviteFriends_Parent;
