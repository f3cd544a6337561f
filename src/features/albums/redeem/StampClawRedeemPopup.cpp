/*
 * Lets the player choose duplicates until their tickets reach a claw, then trades them and starts
 * the game. A change in the grid runs UpdateProgress, which recounts the tickets and redraws what
 * depends on them. After the trade is posted, the server's answer and the prize can arrive in
 * either order: OnConverted and Handle each store their part and call TryStartGame, which goes on
 * only with both. _isClosing marks the end of choosing, whether by a trade or by closing.
 */
#include "features/albums/redeem/StampClawRedeemPopup.h"

#include "core/TimeLeft.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/redeem/StampRedeemProgressBar.h"
#include "kit/AskOnceMore.h"
#include "kit/ShowUntilSeen.h"
#include "network/httpAPICommand.h"
#include "records/albums/AlbumRecords.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "screens/ConnectionPopups.h"
#include "screens/TimeIsUp.h"

namespace Vora::Albums {

REGISTER_COMPONENT(StampRedeemInfoPopup);
REGISTER_COMPONENT(ClawRedeemMenuAnimator);
REGISTER_COMPONENT(StampClawRedeemPopup);

void StampRedeemInfoPopup::Populate(const std::map<std::string, int>& stampTypeToTickets) {
  AlbumHelp::WriteByStampType(_stampLabels, stampTypeToTickets);
}

// The empty job does nothing but end with the clip, so that a caller can act on its completion.
Job ClawRedeemMenuAnimator::PlayEnterAnimation() {
  _animator->SetTrigger("Start");
  _introAnimator->SetTrigger("Start");
  return After(_animator->ClipLength(_startAnimation), this, [] {});
}

Job ClawRedeemMenuAnimator::PlayHideAnimation() {
  _animator->SetTrigger("End");
  // Ends after two thirds of the clip: one of 1.5 seconds gives a job of 1 second.
  return After(_animator->ClipLength(_endAnimation) / 1.5, this, [] {});
}

// ---- Choosing

void StampClawRedeemPopup::initPopup(const AnyData& data) {
  _dataResponse = data.As<GetStampRedeemDataResponse>();
  if (!_dataResponse) return DestroyPopup();
  _convertButton->OnPress.Add(this, &StampClawRedeemPopup::OnConvertPressed);
  _menuGrid->Populate(_dataResponse->stampsToConvert, *this);
  _menuGrid->OnValueChanged.Add(this, &StampClawRedeemPopup::UpdateProgress);
  _progressBar->Populate(_dataResponse->priceList);
  _autoSelector->Populate(_menuGrid, *this);
  _autoSelector->OnFinishedAutoSelecting.Add(this, &StampClawRedeemPopup::UpdateTossedText);
  _infoPopupButton->OnInfoPopupInstantiated.Add(this, [this](const Ref<InfoPopup>& info) {
    if (auto table = info->Get<StampRedeemInfoPopup>()) table->Populate(_dataResponse->stampTypeToTickets);
  });
  // Draws the first state. It reads the grid, the bar and the selector, so all of them must be
  // filled by now.
  UpdateProgress();
  _menuAnimator->PlayEnterAnimation();
  CloseWithTheirCollections();
}

void StampClawRedeemPopup::CloseWithTheirCollections() {
  for (UtcTime end : AlbumHelp::NextEnds())
    OnDate(end, this, [this] {
      // The first date to pass closes the pop-up and the later ones stop here. A trade that is
      // under way isn't broken off either.
      if (_isClosing) return;
      UIlogic::TellThatTimeIsUp();
      Close();
    });
}

const std::vector<Ref<StampDuplicatePodium>>& StampClawRedeemPopup::Podiums() const {
  return _menuGrid->Podiums;
}

int StampClawRedeemPopup::TicketsAvailable() const {
  int tickets = 0;
  // Counts every duplicate, selected or not: 3 at 5 tickets and 2 at 10 make 35.
  for (auto& podium : Podiums()) tickets += podium->Stamp().ticketValue * podium->Stamp().Duplicates();
  return tickets;
}

ClawType StampClawRedeemPopup::ReachedClaw() const {
  // Goes from the dearest down, so the first match is the best claw. If the costs were 100, 200
  // and 300, then 250 tickets would give Gold.
  for (auto claw : {ClawType::Diamond, ClawType::Gold, ClawType::Silver})
    if (_ticketsCollected >= CostOf(claw)) return claw;
  return ClawType::NONE;
}

void StampClawRedeemPopup::UpdateProgress() {
  _ticketsCollected = 0;
  for (auto& podium : Podiums()) _ticketsCollected += podium->Stamp().ticketValue * podium->SelectedAmount();
  _progressBar->Show(_ticketsCollected);
  // A loop of its own, because the podiums can ask this pop-up for the total, which is complete
  // only after the first loop.
  for (auto& podium : Podiums()) podium->RefreshButtons();
  UpdateTossedText();
  _autoSelector->RefreshButtons();
}

void StampClawRedeemPopup::UpdateTossedText() {
  ClawType reached = ReachedClaw();
  // What goes beyond the cost of the reached claw buys nothing: 250 tickets for a claw of 200
  // leave 50 to be tossed.
  int tossed = reached == ClawType::NONE ? 0 : _ticketsCollected - CostOf(reached);
  _tossedLabel->Set(tossed > 0 ? Format(TOSSED_TEXT_FORMAT, tossed) : "");
  // Falling below the claw that was warned of takes the warning back, so the next press warns
  // again; climbing higher keeps it. The comparison relies on claw types that rise with their
  // cost.
  if (reached < _warnedOf && std::exchange(_isWarned, false)) _warnAnimator->SetTrigger(END);

  bool isBusy = _autoSelector->IsAutoSelecting(), canConvert = reached != ClawType::NONE && !isBusy;
  _convertButton->SetInteractable(canConvert);
  _convertButton->Get<FadeGroup>()->SetAlpha(canConvert ? 1 : 0.75f);
  // While the selector is at work the button is faded but not covered.
  _convertButtonDisabledOverlay->SetActive(!canConvert && !isBusy);
  _totalTicketsLabel->Set(ToText(TicketsAvailable(), "N0"));
}

void StampClawRedeemPopup::OnTargetClawClicked(int claw) {
  if (_isClosing) return;
  int cost = CostOf(ClawType(claw));
  // If even all duplicates together can't pay for the claw, the tap goes to the bar's own claw,
  // whose index is one lower; otherwise the stamps are selected for the player.
  TicketsAvailable() < cost ? _progressBar->Claw(claw - 1)->OnClick() : _autoSelector->AutoSelect(cost);
}

// ---- Trading

void StampClawRedeemPopup::OnConvertPressed() {
  if (_isClosing || ReachedClaw() == ClawType::NONE) return;
  // The first press only warns and the second one trades. Without a warning animator the first
  // press trades.
  if (_warnAnimator && !std::exchange(_isWarned, true)) {
    _warnedOf = ReachedClaw();
    _warnAnimator->SetTrigger(START);
    _convertButton->SetInteractable(false);  // who taps twice has not read it
    // Gives the button back after 0.4 seconds, but only if a claw is still within reach.
    After(0.4, this, {this, &StampClawRedeemPopup::UpdateTossedText});
    return;
  }
  if (_warnAnimator) _warnAnimator->SetTrigger(END);
  _isClosing = true;
  _clawType = ReachedClaw();
  // Stops the selector before the amounts are read, so that the request and its ticket count
  // agree.
  _autoSelector->Stop();
  // Listens before the trade is posted, because the prize can come ahead of the answer. That is
  // why the command below is told not to hold prizes back itself.
  PrizeMessageService::Instance().SubscribeForMessages(this);

  auto request = std::make_shared<StampConvertRequest>();
  request->ticketsCheck = _ticketsCollected;
  for (auto& podium : Podiums())
    if (podium->SelectedAmount() > 0)
      request->stampsToConvert.push_back({podium->Stamp().stampId, podium->SelectedAmount()});
  _wait.emplace();
  // The listener shares the request, so that the same trade can be asked about again after the
  // login.
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, [this, request] { ComeAfterLogin(request); }});
  New<PostStampConvertCommand>()
      ->WithRequest(request)
      .WithShouldImpedeAvailablePrizes(false)
      .WithResponseHandler({this, &StampClawRedeemPopup::OnConverted})
      .WithErrorHandler({this,
                         [this] {
                           GiveUp();
                           UIlogic::TellOfRefusal();
                         }})
      .Execute();
}

void StampClawRedeemPopup::OnConverted(PostStampConvertCommand::Answer answer) {
  if (answer->rewardMessages.size() > 1)
    log::Error("Error client can't visualize more than 1 prize in the Converts, will only display the first");
  _stampConvertResponse = answer;
  // Set before TryStartGame, which stops it again if the prize is already here.
  _waitForPrize = After(SecondsToWaitForPrize, this, {this, &StampClawRedeemPopup::LeavePrizeToGame});
  TryStartGame();
}

// The login brings the prize, and its envelope by itself: the claw only shows what it was.
void StampClawRedeemPopup::ComeAfterLogin(const std::shared_ptr<StampConvertRequest>& request) const {
  // Takes a copy of the claw instead of this pop-up, which can be gone when the answer comes.
  auto tell = [claw = _clawType](const PostStampConvertCommand::Answer& answer) {
    if (answer->rewardMessages.empty()) return;
    // A copy, so that the new type set below doesn't change the answer.
    PrizeMessage prize = std::make_shared<objectLogic::Message>(*answer->rewardMessages.front());
    if (prize->giftType == AvailablePrizes::ENVELOPE) return;
    // Must come before the type is replaced, since text and picture are made from the real prize.
    auto game = ClawPredefinedData::For(prize, claw, ClawBallType(answer->packageId));
    prize->giftType = AvailablePrizes::MESSAGE_HAS_BEEN_READ_ON_SERVER;
    New<Claw::OpenLuckyClawPopupCommand>()->With(game).WithPostponedMessage(prize).Execute();
  };
  ShowAfterLogin("LUCKY_CLAW_POPUP", AskOnceMore<StampConvertResponse>(httpAPICommand::REDEEM_STAMPS, request, tell));
}

// As after a lost connection, which brings the answer before the prize.
void StampClawRedeemPopup::LeavePrizeToGame() {
  // The command gets the game without a message, so it waits for the prize by itself after this
  // pop-up has gone.
  New<Claw::OpenLuckyClawPopupCommand>()->With(GameOf(_stampConvertResponse->rewardMessages.front())).Execute();
  GiveUp();
}

ClawPredefinedData StampClawRedeemPopup::GameOf(const PrizeMessage& prize) const {
  // The claw was fixed at the press, but the ball comes from the server's answer, so this can't be
  // called before there is one.
  return ClawPredefinedData::For(prize, _clawType, ClawBallType(_stampConvertResponse->packageId));
}

// The server may have converted all the same.
void StampClawRedeemPopup::GiveUp() {
  AlbumHelp::Refresh();
  DestroyPopup();
}

// The claw shows one prize: further ones go their usual way.
void StampClawRedeemPopup::Handle(const PrizeMessage& message) {
  PrizeMessageService::Instance().Unsubscribe(this);
  _impededAvailablePrizeMessage = message;
  TryStartGame();
}

void StampClawRedeemPopup::TryStartGame() {
  if (!_stampConvertResponse || !_impededAvailablePrizeMessage) return;
  // The prize came in time; left running, this would open a second game.
  _waitForPrize.Kill();
  _wait.reset();
  // An envelope is pushed without its title.
  if (auto& title = _impededAvailablePrizeMessage->title; title.empty())
    title = _stampConvertResponse->rewardMessages.front()->title;
  // Built after the title is filled in, which the summary shows, and before the exchange below
  // empties the message.
  auto game = GameOf(_impededAvailablePrizeMessage);
  _menuAnimator->PlayHideAnimation();
  // The command takes over the prize, so OnRemoved has none left to hand on. This pop-up stays
  // until the game has opened or failed.
  New<Claw::OpenLuckyClawPopupCommand>()
      ->With(game)
      .WithPostponedMessage(std::exchange(_impededAvailablePrizeMessage, {}))
      .WithOpenPopupCallback({this, &StampClawRedeemPopup::DestroyPopup})
      .Execute();
}

// ---- Closing

void StampClawRedeemPopup::Close() {
  // The first call plays the hiding animation. A second one, or one during a trade, removes the
  // pop-up at once.
  if (std::exchange(_isClosing, true)) return DestroyPopup();
  _menuAnimator->PlayHideAnimation().OnComplete({this, &StampClawRedeemPopup::DestroyPopup});
}

void StampClawRedeemPopup::OnRemoved() {
  // A prize is still here if it came but the answer didn't, or the trade was refused; it goes on
  // without a game.
  if (_impededAvailablePrizeMessage && World::IsRunning()) HandOn(_impededAvailablePrizeMessage);
  OnExitRedeemMenu();
}

}  // namespace Vora::Albums
