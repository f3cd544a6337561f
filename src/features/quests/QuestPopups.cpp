/*
 * Runs the small pop-ups of the quest on one shared base. QuestPopup::initPopup fills the common
 * parts and plays the entrance, and each pop-up then adds its own texts and buttons, so the base
 * call comes first. Every closing, by button or by date, goes through ClosePopup, which plays the
 * outro and then calls OnClosed; a pop-up that has something to do after its exit overrides that
 * and must itself call DestroyPopup. The trade confirmation also talks to the server and closes
 * only when the answer is good.
 */
#include "features/quests/QuestPopups.h"

#include "core/TimeLeft.h"
#include "core/log.h"
#include "engine/basics/Color.h"
#include "features/quests/QuestChallengesMainScreen.h"
#include "features/quests/QuestPopupCommands.h"
#include "features/quests/QuestRequests.h"
#include "features/quests/QuestTools.h"
#include "player/balance/header.h"
#include "screens/ConnectionPopups.h"
#include "slots/engine/Slot.h"
#include "sound/SoundComponents.h"
#include "ui/Utils.h"

namespace Vora::Features::QuestChallenges {

REGISTER_COMPONENT(QuestPopup);
REGISTER_COMPONENT(QuestChallenges_MilestoneMissionCompletedPopup);
REGISTER_COMPONENT(QuestChallenges_MilestoneAllMissionsCompletedPopup);
REGISTER_COMPONENT(QuestChallenges_CompletedRoundPopup);
REGISTER_COMPONENT(QuestChallenges_NextRoundConfirmationPopup);
REGISTER_COMPONENT(QuestChallenges_EventCompletedPopup);
REGISTER_COMPONENT(QuestChallenges_EventEndedPopup);
REGISTER_COMPONENT(QuestChallenges_ExchangeConfirmationPopup);

namespace {

void OpenMarket() {
  New<OpenQuestChallengesMarketPopupCommand>()->Execute();
}

}  // namespace

// ---- What they share

void QuestPopup::initPopup(const AnyData&) {
  // The templates differ, so each of these parts may be missing; only the animator is taken for
  // granted.
  if (_closeButton) Closes(_closeButton);
  if (_descriptionText) FillCurrencyName(_descriptionText);
  if (_currencyIcon) ShowPointsIcon(_currencyIcon);
  if (_confettiParticleSystem) ColorConfetti();
  Fanfare::Play(_sound, GetObject());
  _popupAnimator->SetTrigger(START);
}

void QuestPopup::ColorConfetti() {
  auto read = [this](const char* which, const std::string& text) {
    auto color = text.empty() ? std::nullopt : ParseColor(text);
    // An empty text means that no colour is configured and stays silent; only a text that cannot
    // be read is logged.
    if (!color && !text.empty()) log::Error("{0}: Failed parsing {1} = {2}!", ClassNameOf(*this), which, text);
    return color;
  };
  auto& design = Quest().GetQuestChallengesDesign();
  auto start = read("startColor", design.confettiStartColor), end = read("endColor", design.confettiEndColor);
  // The two colours change together or not at all, so a configured one is not mixed with one from
  // the template.
  if (!start || !end) return;
  _confettiParticleSystem->color = *start;
  _confettiParticleSystem->secondColor = *end;
}

// Makes a button close the pop-up. atPress runs at once, before the press animation and the outro;
// work that must wait for the exit belongs in OnClosed.
void QuestPopup::Closes(const Ref<Button>& button, Action<> atPress) {
  button->OnPress.Add(this, [=, this] {
    // All buttons are locked first, so neither a second press nor another button can start a
    // second closing during the animation.
    SetButtons(false);
    atPress();
    After(Utils::DoPressAnimation(button), this, {this, &QuestPopup::ClosePopup});
  });
}

void QuestPopup::ClosesOn(const DateTime& end) {
  // Without an end date the pop-up stays until a button closes it. A date that carries no zone is
  // read as UTC.
  if (end) OnDate(end.Utc(DateTime::Unmarked::IsUtc), this, {this, &QuestPopup::ClosePopup});
}

void QuestPopup::SetButtons(bool areInteractable) {
  SetButtonsInteractable(GetObject().GetAllInChildren<Button>(), areInteractable);
}

void QuestPopup::ClosePopup() {
  DestroyAfterOutro(_popupAnimator, Outro(), {this, &QuestPopup::OnClosed});
}

// ---- In a machine

void QuestChallenges_MilestoneMissionCompletedPopup::initPopup(const AnyData& data) {
  QuestPopup::initPopup(data);
  auto mission = data.As<QuestMissionData>();
  // The shared part is already set up, so without a mission the pop-up still appears, with its
  // texts left as they are.
  if (!mission) return;
  _headlineText->Set(mission->text);
  _winAmountText->Set(Format("x{0}", mission->pointsReward));
}

void QuestChallenges_MilestoneAllMissionsCompletedPopup::initPopup(const AnyData& data) {
  QuestPopup::initPopup(data);
  if (auto mission = data.As<QuestMissionData>()) _winAmountText->Set(Format("x{0}", mission->pointsReward));
  Closes(_openMarketButton, &OpenMarket);
  // Only notes the wish; the machine is left in OnClosed, after the outro.
  Closes(_openQuestButton, [this] { _leavesMachine = true; });
}

// This pop-up holds the queue until the machine has gone, so that no further spin starts there.
void QuestChallenges_MilestoneAllMissionsCompletedPopup::OnClosed() {
  if (!_leavesMachine || !header::instance) return DestroyPopup();
  header::instance->ReturnToLobby(true);
  // Looks ten times a second whether the machine is gone. The deadline is fixed once, 15 after the
  // start, so a machine that fails to close cannot hold the queue for good.
  Every({.every = 0.1}, this, [this, patience = Clock::Time() + 15] {
    if (!Slot::instance || Clock::Time() > patience) DestroyPopup();
  });
}

// ---- Rounds

void QuestChallenges_CompletedRoundPopup::initPopup(const AnyData& data) {
  QuestPopup::initPopup(data);
  Closes(_advanceRoundButton);
  ClosesOn(Quest().GetQuestChallengesEndDate());
}

void QuestChallenges_CompletedRoundPopup::OnClosed() {
  // Runs after every way of closing, so the next round begins whether the player pressed a button
  // or the end date closed the pop-up.
  QuestChallengesMainScreen::OnStartAdvancingToNextRoundEvent();
  DestroyPopup();
}

void QuestChallenges_NextRoundConfirmationPopup::initPopup(const AnyData& data) {
  QuestPopup::initPopup(data);
  // Unlike after a completed round, only this button starts the advance; closing in another way
  // leaves the round as it is.
  Closes(_advanceRoundButton, [] { QuestChallengesMainScreen::OnStartAdvancingToNextRoundEvent(); });
  ClosesOn(Quest().GetQuestChallengesEndDate());
}

// ---- The end

void QuestChallenges_EventCompletedPopup::initPopup(const AnyData& data) {
  QuestPopup::initPopup(data);
  Closes(_openMarketButton, &OpenMarket);
}

void QuestChallenges_EventEndedPopup::initPopup(const AnyData& data) {
  QuestPopup::initPopup(data);
  // Kept for OnClosed instead of being opened at the press, so that the market comes after the
  // outro and only if this button was used.
  Closes(_openMarketButton, [this] { OnCloseAction = &OpenMarket; });
}

void QuestChallenges_EventEndedPopup::OnClosed() {
  DestroyPopup();
  OnCloseAction();
}

// ---- A trade

void QuestChallenges_ExchangeConfirmationPopup::initPopup(const AnyData& data) {
  QuestPopup::initPopup(data);
  _marketObject = data.As<MarketObject>();
  // Returns before the confirm button is connected, so without an offer nothing can be traded,
  // while the close button already works.
  if (!_marketObject) return log::Error("QuestChallenges_ExchangeConfirmationPopup: Market object is NULL!");
  _itemContainer->Show(_marketObject->availablePrizes);
  _currencyAmountText->Set(PointsText(_marketObject->pointsReward));
  // Not connected through Closes, because the pop-up has to stay open until the server has
  // answered.
  _confirmButton->OnPress.Add(this, &QuestChallenges_ExchangeConfirmationPopup::Trade);
  ClosesOn(Quest().GetMarketEndDate());
}

void QuestChallenges_ExchangeConfirmationPopup::Trade() {
  // Locked until the answer comes, so that a double press does not send two trades.
  SetButtons(false);
  // The success handler holds a reference to the pop-up instead of being bound to it: the changed
  // state must be stored and the event raised even if the end date has closed the pop-up
  // meanwhile. The state is stored first, so listeners to the event find the new one.
  New<TradeStoreItemCommand>()
      ->With(_marketObject)
      .WithResponseHandler([popup = Ref<QuestPopup>(this)](QuestChallengesService::LobbyAnswer answer) {
        Quest().StoreChange(*answer);
        if (popup) popup->ClosePopup();
        OnExchangeEvent();
      })
      .WithErrorHandler({this,
                         [this] {
                           // A failed request does not tell whether the trade took place. The
                           // buttons are released for another try, and the doubt is remembered for
                           // OnClosed, which then fetches the true state.
                           _isInDoubt = true;
                           SetButtons(true);
                           UIlogic::TellOfRefusal();
                         }})
      .Execute();
}

// Only the answer may have been lost. Asked earlier, the market would make the next try a second trade.
void QuestChallenges_ExchangeConfirmationPopup::OnClosed() {
  DestroyPopup();
  if (_isInDoubt) Quest().RequestQuestChallengesLobbyData();
}

}  // namespace Vora::Features::QuestChallenges
