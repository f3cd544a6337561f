// Up to three prizes that the server has granted. They are collected now, or sent to the inbox by the close button.
#pragma once

#include "kit/OpenPopupCommand.h"
#include "records/offers/OfferRecords.h"
#include "ui/PopupBase.h"

class PrizeCell;

namespace Features::RewardPopup {

// Holds a reward and its options until execution; the setters return the command, so they can be
// chained before it runs.
class OpenRewardPopupCommand : public OpenPopupCommand<OpenRewardPopupCommand> {
 public:
  static constexpr const char* REWARD_PREFAB_NAME = "RewardPopup";
  explicit OpenRewardPopupCommand(Shared<RewardPopupObject> reward) : _rewardPopupObjectData(std::move(reward)) {}
  OpenRewardPopupCommand& AfterTap() { return Set(_wait, Wait::AfterTap); }
  OpenRewardPopupCommand& WithParentObject(Ref<Object> page) { return Set(_parentObject, page); }  // of the news feed

 private:
  void InternalExecute() override;
  void PlaceOnPage(Ref<Object> loaded);

  Shared<RewardPopupObject> _rewardPopupObjectData;
  // Also decides isOwed: true for the default Shown, false after AfterTap().
  Wait _wait = Wait::Shown;
  Ref<Object> _parentObject;
};

class RewardPopup : public PopupBase {
 public:
  // The popup manager's way in; a copy on a page gets StartPopup called directly instead.
  void initPopup(const AnyData& data) override { StartPopup(data.As<RewardPopupObject>()); }
  void StartPopup(const Shared<RewardPopupObject>& reward);
  void ClosePopup() override;

 private:
  static constexpr size_t Podiums = 3;
  using Answer = std::shared_ptr<RewardResponse>;
  // PopupData tells the two ways of opening apart; StartPopup hides the close button when it is
  // missing.
  bool IsNewsFeedPopup() const { return !PopupData; }
  void CreatePriceObjects();
  void OnCollect();
  void OnSendToInbox();
  // Sends the reward's key; pay is the part that differs between the two buttons.
  void Send(const char* endpoint, Action<Answer> pay);

  Ref<Text> _subTitleText;
  Ref<Image> _backgroundImage;
  Ref<Button> _collectButton, _xButton;
  Ref<Animator> _popupAnimator;
  Ref<Object> _prizeAvailablePodium, _contentParent;

  // Null until StartPopup, and needed by both requests and by ClosePopup.
  Shared<RewardPopupObject> _reward;
  // Summed while the cells are made, and paid out only after the server's answer to OnCollect.
  std::int64_t _coinsReward = 0;
  std::string _voraCoinsStr;  // the balance afterwards, if the server names it
  BOOST_DESCRIBE_CLASS(RewardPopup, (PopupBase), (), (),
                       (_subTitleText, _backgroundImage, _collectButton, _xButton, _popupAnimator,
                        _prizeAvailablePodium, _contentParent, OnCollect, OnSendToInbox))
};

}  // namespace Features::RewardPopup
