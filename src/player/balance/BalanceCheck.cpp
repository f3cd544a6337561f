#include "player/balance/BalanceCheck.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "kit/OpenPopupCommand.h"
#include "network/HttpProvider.h"
#include "network/LineTrouble.h"
#include "network/SocketAnswers.h"
#include "network/socketProvidor.h"
#include "player/balance/CoinLedger.h"
#include "player/balance/HeaderCoinBalance.h"
#include "player/balance/Neighbours.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/balance/header.h"
#include "records/User.h"
#include "records/player/ProfileRecords.h"
#include "services/BigNumberService.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

namespace {

constexpr double SecondsOfRest = 5, SecondsToAskAgain = 15;

bool IsAtRest() {
  return GameManager::IsFinishedLoading() && GameState::user && !neighbours::isMachineBusy() &&
         PopupManager::Instance &&
         // Also of those that are held back or whose package is on its way: their coins come with them.
         !PopupManager::AnyPopupsLeft() && !PopupOpener::IsAnyOpening() &&
         !UpdateVoraCoinsCommand::AreCoinsInTheAir() && !HttpProvider::IsAwaitingAnswers() &&
         !socketProvidor::IsAwaitingAnswers();
}

}  // namespace

void BalanceCheck::Initialize() {
  if (_watch.IsPending()) return;
  _watch = Every({.every = 0.5}, nullptr, {this, &BalanceCheck::Watch});
  objectLogic::OnMoney.Add(this, [this](auto&, auto&, auto) { WaitForRest(); });
  header::VoraCoinsValueChanged.Add(this, [this](auto, auto) { WaitForRest(); });
  socketAPI::OnUnawaitedAnswer.Add(this, &BalanceCheck::TakeCard);
  OnLineTrouble.Add(this, [this] {
    _hadLineTrouble = true;
    WaitForRest();
  });
}

void BalanceCheck::Watch() {
  if (!IsAtRest()) return WaitForRest();
  if (_askAt && Clock::Time() >= *_askAt) Ask();
}

// A card that is on its way may be out of date by now.
void BalanceCheck::WaitForRest() {
  _askAt = Clock::Time() + SecondsOfRest;
  _question.reset();
}

// Past the list of requests, so that it is never in the way of a card that the player asks for.
void BalanceCheck::Ask() {
  _askAt = Clock::Time() + SecondsToAskAgain;
  CoinLedger::ShowAll();  // nothing is left that could
  Settle("the answers tell");
  if (BigNumberService::IsQuintillionQualified()) return;  // the card has only a number
  auto request = std::make_shared<objectLogic::UserProfileRequest>(GameState::user->guid);
  _question = request->RequestID = Guid::New();
  socketProvidor::emitDirectSocket(socketAPI::socketAPIcommand::GET_USER_PROFILE_BY_ID, request);
}

void BalanceCheck::TakeCard(const Guid& question, const std::string& json) {
  if (question != _question || !IsAtRest()) return;
  auto card = objectLogic::convertFromJSON<objectLogic::userProfileResponse>(json);
  if (!card || !card->isCurrentUser) return;
  bool tellsCoins = !Json::Parse(json).value_or(Json())["coins"].IsNull();
  if (tellsCoins && card->coins >= 0 && CoinLedger::Shown().coins != card->coins) CoinLedger::Correct({card->coins});
  Settle("the server has");
  _hadLineTrouble = false;
  _askAt.reset();
  _question.reset();
}

void BalanceCheck::Settle(const char* source) const {
  auto before = header::StoredBalance(), right = CoinLedger::Shown().coins;
  if (before == right) return;
  log::logMsg(_hadLineTrouble ? LogLevel::Log : LogLevel::Error,
              Format("BalanceCheck: The top bar had {0}, {1} {2}", before, source, right));
  header::ShowBalance();
  // No page tells of what a lost answer has brought, so the top bar names it.
  if (right > before && header::instance)
    header::instance->CoinBalanceUI()->PlayCoinAddedAnim((right - before).ToInt64());
}
