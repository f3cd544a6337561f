/*
 * Runs the season pass: a row of levels whose prizes the player claims, and the purchase that
 * opens the premium ones. The popup copies a node for each level, and the node then works out its
 * own state from the service and follows updates of the data. A claim is met from two sides: the
 * server's answer marks the level as collected, and a prize message is routed by the popup to the
 * node that awaits it. A bought pass comes as a message too; it refreshes the data, unlocks the
 * premium nodes and is then told to other listeners.
 */
#include "features/teams/season/TeamWorkPopup.h"

#include "core/ConstPlayerPrefs.h"
#include "engine/platform/Preferences.h"
#include "features/teams/TeamsCommands.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"
#include "kit/OnePress.h"
#include "kit/ShowInRow.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/prizes/AvailablePrizes.h"
#include "selling/purchase/Buy.h"
#include "shell/startup/GameManager.h"

using namespace Teams;

REGISTER_COMPONENT(TeamWorkProgressionNode);
REGISTER_COMPONENT(TeamWorkBundleImageView);
REGISTER_COMPONENT(TeamWorkPopup);

namespace {

// The server may not have told it.
const UserTeamData& Standing() {
  // Static, so that the reference stays valid after the return; with no standing the callers find
  // an empty list of levels.
  static const UserTeamData none;
  return Model().UserTeamData ? *Model().UserTeamData : none;
}

}  // namespace

// ---- The pass

void TeamWorkPopup::initPopup(const AnyData&) {
  if (!_popupAnimator || !_premiumPassStatesAnimator) return DestroyPopup();
  PrizeMessageService::Instance().SubscribeForMessages(this);
  CloseWithoutTeam(this);
  _countdown.RunToSeasonEnd("Team Work Pass Screen Season Timer", _seasonTimeLeftTextDisplay,
                            {this, &TeamWorkPopup::ShowSeasonEnd});
  InitButtons();
  SetPassItems();
  SetPassLockState();
  _popupAnimator->SetTrigger(START);
}

void TeamWorkPopup::InitButtons() {
  _closeButton->OnPress.Add(this, &TeamWorkPopup::ClosePopup);
  _infoButton->OnPress.Add(this, &TeamWorkPopup::OpenInfoScreen);
  _infoCloseButton->OnPress.Add(this, &TeamWorkPopup::CloseInfoScreen);
  // Hidden until SetPremiumPassStoreItemPriceTag has found a product, so nothing is offered
  // without a price.
  _premiumPurchaseButton->GetObject().SetActive(false);
  _premiumPurchaseButton->OnPress.Add(this, &TeamWorkPopup::OnPremiumPurchaseButtonClicked);
}

void TeamWorkPopup::OpenInfoScreen() {
  _popupAnimator->SetTrigger(INFO_OPEN_TRIGGER);
}

void TeamWorkPopup::CloseInfoScreen() {
  _popupAnimator->SetTrigger(INFO_CLOSE_TRIGGER);
}

void TeamWorkPopup::OnPremiumPurchaseButtonClicked() {
  if (auto& standing = Model().UserTeamData)
    BuyUpgrade(standing->premiumPassStoreItem, _premiumPurchaseButton, "TeamWorkPopup Pass - PremiumPurchase");
}

void TeamWorkPopup::SetPassItems() {
  auto& levels = Standing().passRewards;
  for (size_t i = 0; i < levels.size(); ++i) {
    auto node = Object::Copy(_passProgressionNodeTemplate, _progressionNodeContainer);
    node->GetObject().name = "level" + ToText(levels[i].id);
    node->SetProgressionNode(levels[i], i + 1 < levels.size() ? &levels[i + 1] : nullptr);
    _progressionNodesList.push_back(node);
  }
  After(0.01, this, {this, &TeamWorkPopup::ShowNextPrize});  // by then the track has its size
}

// The first that waits, or else where the team stands.
void TeamWorkPopup::ShowNextPrize() {
  auto& levels = Standing().passRewards;
  // The first match in the list's order wins, so the levels must come lowest first. With level 5
  // reached and 3 unlocked but not collected, 3 is found before 5. With 1 to 4 collected or locked
  // it is 5 itself, collected or not. Without a match the track stays where it is.
  auto next = std::ranges::find_if(levels, [reached = Service().GetCurrentTeamLevel()](auto& level) {
    return level.id == reached || (level.id < reached && !level.isCollected && !level.isLocked);
  });
  if (next != levels.end())
    ShowInRow(_progressionNodeContainer->GetInParents<ScrollView>(), next - levels.begin(), std::ssize(levels));
}

void TeamWorkPopup::SetPassLockState() {
  int points = Service().GetUserPoints(), least = Service().GetPersonalPointsToQualify();
  _pointsToQualify->Set(Format("{0} / {1}", points, least));
  // Without a threshold this would divide by zero, so the bar stays empty.
  _progressFillImage->SetFill(least > 0 ? static_cast<float>(points) / static_cast<float>(least) : 0);
  _qualificationRowObject->SetActive(!Service().IsUserQualified());
  // The order decides: the end of the season outweighs a missing qualification, and that outweighs
  // the offer to buy.
  if (Service().GetSeasonTimeLeft() <= 0) return ShowSeasonEnd();
  if (!Service().IsUserQualified()) return _premiumPassStatesAnimator->SetTrigger(PASS_LOCK);

  auto& standing = Standing();
  if (!standing.premiumPassStoreItem || standing.isPremium) return _premiumPassStatesAnimator->SetTrigger(ALL_UNLOCKED);
  SetPremiumPassStoreItemPriceTag(*standing.premiumPassStoreItem);
  // Read before the key is written below, or the unlocking would count as shown already on its
  // first time.
  bool wasShown = Preferences::Has(ConstPlayerPrefs::TEAMS_TEAM_WORK_PASS_UNLOCKED);
  _premiumPassStatesAnimator->SetTrigger(wasShown ? PASS_UNLOCKED : PASS_UNLOCKING);
  Preferences::SetInt(ConstPlayerPrefs::TEAMS_TEAM_WORK_PASS_UNLOCKED, 1);
}

// It can't be unlocked any more, neither for coins nor with diamonds.
void TeamWorkPopup::ShowSeasonEnd() {
  bool isOwned = Service().IsUserQualified() && Standing().isPremium;
  _premiumPassStatesAnimator->SetTrigger(isOwned ? ALL_UNLOCKED : SEASON_ENDED);
}

void TeamWorkPopup::SetPremiumPassStoreItemPriceTag(const Vora::FeatureStore::StoreObject& item) {
  auto& store = GameManager::iAPManager;
  auto product = store ? store->GetProductIAP(item.storeItemId) : nullptr;
  if (!product) return;
  _premiumPurchaseButton->GetObject().SetActive(true);
  ShowPriceOf(product, _premiumUnlockPriceText);
}

bool TeamWorkPopup::CanHandle(const PrizeMessage& message) {
  return IsBought(message, AvailablePrizes::TEAMS_PREMIUM_PASS) || FindLevelOf(message);
}

void TeamWorkPopup::Handle(const PrizeMessage& message) {
  // A level's prize is looked for first. What else CanHandle lets through is the bought pass,
  // which is dealt with once its prizes have been seen.
  if (auto level = FindLevelOf(message)) return level->Pay(message);
  WhenPrizesAreSeen({this, &TeamWorkPopup::OnUpdatedDataReceived});
}

Ref<TeamWorkProgressionNode> TeamWorkPopup::FindLevelOf(const PrizeMessage& message) const {
  auto level = std::ranges::find_if(_progressionNodesList, [&](auto& node) { return node->Awaits(message); });
  return level == _progressionNodesList.end() ? nullptr : *level;
}

void TeamWorkPopup::OnUpdatedDataReceived(TeamsService::TeamAnswer answer) {
  // The data goes first, for the nodes and the event's listeners read it from the service.
  Service().UpdateTeamsData(answer);
  _premiumPassStatesAnimator->SetTrigger(PREMIUM_UNLOCKING);
  for (auto& node : _progressionNodesList) node->UnlockPremiumNode();
  Events().OnTeamPremiumPassUnlocked.Invoke();
}

void TeamWorkPopup::ClosePopup() {
  AfterPress(_closeButton, this, [this] { DestroyAfterOutro(_popupAnimator, "TeamWorkPass_Outro"); });
}

// ---- A level

void TeamWorkProgressionNode::SetProgressionNode(const PassReward& level, const PassReward* next) {
  _progressionNodeData = level;
  // Must come before SetNodeStatus, as it picks the animator used there.
  InitNode();
  _nodeLevelNumber->Set(ToText(level.id));
  _nodePoints->Set(ToText(level.pointsReward));
  _currentTeamPoints->Set(ToText(Service().GetUserTeamPoints()));
  SetNodeProgressBar(next);
  SetPrizeData();
  SetNodeStatus();
  OnOnePress(ClaimButton(), this, {this, &TeamWorkProgressionNode::ClaimNodeReward});
  Events().OnTeamsDataUpdated.AddListener({this, &TeamWorkProgressionNode::FollowLevel});
}

void TeamWorkProgressionNode::InitNode() {
  bool isPremium = _progressionNodeData.isPremium;
  _regularNode->SetActive(!isPremium);
  _premiumNode->SetActive(isPremium);
  _nodeStatusAnimator = (isPremium ? _premiumNode : _regularNode)->Get<Animator>();
}

bool TeamWorkProgressionNode::IsReached() const {
  return Service().GetUserTeamPoints() >= _progressionNodeData.pointsReward;
}

void TeamWorkProgressionNode::SetNodeProgressBar(const PassReward* next) {
  std::int64_t points = Service().GetUserTeamPoints(), from = _progressionNodeData.pointsReward;
  // Take a level at 100 and the next at 300. With 150 points share is 50 / 200 = 0.25, and the
  // pointer stands a quarter along the bar. With 300 the level is passed: full bar, no pointer.
  // With 80 the bar is empty and the pointer hidden. isHere with a next level means from <= points
  // < next, so the divisor is above zero. The last level has no bar; once reached, it shows the
  // pointer at the start.
  bool isPassed = next && IsReached() && points >= next->pointsReward, isHere = IsReached() && !isPassed;
  float share = isHere && next ? static_cast<float>(points - from) / static_cast<float>(next->pointsReward - from) : 0;
  _progressBar->SetActive(next);
  _progressBarFillImage->SetFill(isPassed ? 1 : share);
  _currentPositionPointer->SetActive(isHere);
  _currentPositionPointer->place.SetLocalX(_fillStartPositionObject->place.LocalPosition().x +
                                           share * _progressBarFillImage->GetPlace().Width());
}

void TeamWorkProgressionNode::SetPrizeData() {
  auto& level = _progressionNodeData;
  if (level.availablePrizes.empty() || !level.availablePrizes.front()) return;
  auto [text, sprite] = AvailablePrizesUtils::ConvertAvailablePrizeData(level.availablePrizes.front());
  (level.isPremium ? _premiumPrizeIcon : _prizeIcon)->SetSprite(sprite);
  (level.isPremium ? _premiumPrizeAmountText : _prizeAmountText)->Set(text);
}

void TeamWorkProgressionNode::SetNodeStatus() {
  auto& level = _progressionNodeData;
  bool isOpen = Service().IsUserQualified() && (!level.isPremium || Standing().isPremium);
  // Collected outranks ready. A premium level at 100 with 150 points earned is ready only if the
  // player is qualified and the pass is owned; otherwise it stays in progress.
  _nodeStatusAnimator->SetTrigger(level.isCollected       ? CLAIMED_TRIGGER
                                  : isOpen && IsReached() ? READY_TRIGGER
                                                          : IN_PROGRESS_TRIGGER);
  if (level.isPremium)
    _nodeStatusAnimator->SetTrigger(level.isCollected || Standing().isPremium ? PREMIUM_UNLOCKED_TRIGGER
                                                                              : PREMIUM_LOCKED_TRIGGER);
}

void TeamWorkProgressionNode::UnlockPremiumNode() {
  if (!_progressionNodeData.isPremium) return;
  // The triggers are set here and not through SetNodeStatus, which would show the level as already
  // unlocked instead of playing the unlocking.
  _nodeStatusAnimator->SetTrigger(IsReached() ? READY_TRIGGER : IN_PROGRESS_TRIGGER);
  _nodeStatusAnimator->SetTrigger(PREMIUM_UNLOCK_TRIGGER);
}

// The answer counts also when the pass has been closed.
void TeamWorkProgressionNode::ClaimNodeReward() {
  // Set before the request leaves, since the prize message finds its level by this flag.
  _awaitsPrize = true;
  // Holds a Ref and not this: the model and the event are served even if the node is gone, and
  // only its look depends on it.
  auto take = [node = Ref(this)](std::shared_ptr<CollectPassRewardResponseData> answer) {
    Service().UpdateDataOnTeamWorkPassRewardCollected(answer);
    Events().OnTeamWorkPrizeCollected.Invoke();
    if (node) answer->isSuccess ? node->ShowClaim() : node->OnNodeRewardClaimFailed();
  };
  New<CollectPassRewardCommand>(_progressionNodeData.id)
      ->WithResponseHandler(take)
      .WithErrorHandler({this, &TeamWorkProgressionNode::OnNodeRewardClaimFailed})
      .Execute();
}

bool TeamWorkProgressionNode::Awaits(const PrizeMessage& message) const {
  auto& prizes = _progressionNodeData.availablePrizes;
  // The match is by gift type and coins of the first prize, not by level. If two awaiting levels
  // have the same prize, the first in the list takes the message.
  return _awaitsPrize && message->voraCoins > 0 && !prizes.empty() && prizes.front() &&
         prizes.front()->giftType == message->giftType && prizes.front()->voraCoins == message->voraCoins;
}

void TeamWorkProgressionNode::Pay(const PrizeMessage& message) {
  // Cleared so that the next message of the same amount can go to another level that waits.
  _awaitsPrize = false;
  auto& icon = _progressionNodeData.isPremium ? _premiumPrizeIcon : _prizeIcon;
  PrizeMessageService::Instance().HandlePrizeMessage(message, icon->GetObject());
}

void TeamWorkProgressionNode::ShowClaim() {
  // Both the server's answer and FollowLevel come here; the old value keeps the claim from being
  // played twice.
  if (!std::exchange(_progressionNodeData.isCollected, true)) _nodeStatusAnimator->SetTrigger(CLAIM_TRIGGER);
}

// It may have been claimed in the pass as it was opened before, and a prize that is for sale may have grown.
void TeamWorkProgressionNode::FollowLevel() {
  for (auto& level : Standing().passRewards) {
    if (level.id != _progressionNodeData.id) continue;
    _progressionNodeData.availablePrizes = level.availablePrizes;
    SetPrizeData();
    if (level.isCollected) ShowClaim();
  }
}

void TeamWorkProgressionNode::OnNodeRewardClaimFailed() {
  ClaimButton()->SetInteractable(true);
  // A claim reported as failed may still turn up as collected in later data, by way of
  // FollowLevel; that, or the node being gone, settles the question. _awaitsPrize stays set, so a
  // late prize still finds its level.
  Service().SeeWhetherDone([node = Ref(this)] { return !node || node->_progressionNodeData.isCollected; });
}

void TeamWorkBundleImageView::SetBundleImageIcons() {
  if (!Model().UserTeamData) return;
  auto images = _bundleImageIconsList.begin();
  SpritePtr last;
  for (auto& level : Model().UserTeamData->passRewards) {
    if (!level.isPremium || images == _bundleImageIconsList.end()) continue;
    if (!level.availablePrizes.empty())
      last = AvailablePrizesUtils::GetAvailablePrizeSprite(level.availablePrizes.front());
    (*images++)->SetSprite(last);
  }
  // Images left over repeat the last one: with five images and three premium levels, the fourth
  // and fifth show the third's. If no sprite was found they stay as they are.
  for (; last && images != _bundleImageIconsList.end(); ++images) (*images)->SetSprite(last);
}
