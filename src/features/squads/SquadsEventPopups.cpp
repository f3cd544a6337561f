/*
 * Drives two pop-ups that open on a data object, fill their labels through the squads manager and
 * end in a delayed destruction. Both initPopup methods destroy the pop-up at once when the data or
 * the manager is missing, so the later steps can rely on both. The start pop-up asks for the
 * ranking as it closes. The results pop-up keeps its coin data until it is handed over once, by
 * the close handler or on removal.
 */
#include "features/squads/SquadsEventPopups.h"

#include "core/NumberText.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "sound/VoraSoundManager.h"
#include "ui/AutoSpin.h"
#include "ui/Neighbours.h"
#include "ui/Utils.h"

namespace Features::Squads::Popups {

REGISTER_COMPONENT(SquadsStartEventPopup);
REGISTER_COMPONENT(SquadsResultsPopup);

void SquadsStartEventPopup::initPopup(const AnyData& data) {
  auto event = data.As<SquadChallengesData>();
  auto manager = SquadsCoreManager::Find();
  if (!event || !manager) return DestroyPopup();
  _squadIcon->SetSprite(manager->GetSquadSpriteById(event->squadId));
  FillIn(*_description, "{squad_name}", manager->GetSquadNameById(event->squadId));
  SquadsCoreManager::SetThemeSound(*this);
  _animator->SetTrigger(START);
}

// The pop-up stays until the score page can take over from it, unless the line is slow. Auto-spin simply goes on.
void SquadsStartEventPopup::ClosePopup() {
  // The first call gets the old value false and goes on. A second call during the outro gets true
  // and returns, so the ranking is not asked for again.
  if (std::exchange(_isLeaving, true)) return;
  if (!neighbours::isAutoSpinning()) SquadsCoreManager::Find()->SendHttpGetSquadsRanking();
  After(_animator->ClipLength("Squads_EventStarted_Popup_Outro"), this, {this, &PopupBase::DestroyPopup});
}

// ---- The results

void SquadsResultsPopup::initPopup(const AnyData& data) {
  _unpaid = data.As<CollectSquadPointsData>();
  auto manager = SquadsCoreManager::Find();
  if (!_unpaid || !manager) return DestroyPopup();
  PlayEffect(fanfare01);
  SetUiByData(*manager, *_unpaid);
  _animator->SetTrigger(START);
  LeaveByItself(*this, {this, &SquadsResultsPopup::OnClickedClose});
}

void SquadsResultsPopup::SetUiByData(const SquadsCoreManager& manager, const CollectSquadPointsData& results) {
  _squadIcon->SetSprite(manager.GetSquadSpriteById(results.squadId));
  _squadName->Set(manager.GetSquadNameById(results.squadId));
  Utils::TweenTextEffect(_coinAmount, results.totalWin);
  _rankNumber->Set(Format("#{0}", results.playerRank));
  _rankPlace->Set(Format("{0}<color=#ffff><size=80%>{1}<size=100%> Place", results.squadRank,
                         Utils::GetOnlyRankText(results.squadRank)));
  _playerPoints->Set(ToText(results.playerPoints, "N0"));
  _squadPoints->Set(ToText(results.squadPoints, "N0"));
  manager.SetPrizesActiveUiByData(results.availablePrizesData, {}, _prizeContainer);
}

// LeaveByItself is given this handler too. The coins are sent at once, the outro starts after 3
// seconds and destruction follows after 4, which leaves the outro one second.
void SquadsResultsPopup::OnClickedClose() {
  _closeButton->SetInteractable(false);
  Pay();
  Utils::PlaySound("hover");
  After(3, this, [this] { _animator->SetTrigger(END); });
  After(4, this, {this, &PopupBase::DestroyPopup});
}

// Emptying _unpaid first makes this work once: after a close, the call from OnRemoved finds null
// and returns. A pop-up removed without a close still sends its coins here, unless the world no
// longer runs.
void SquadsResultsPopup::Pay() {
  auto results = std::exchange(_unpaid, nullptr);
  if (!results || !World::IsRunning()) return;
  auto payment = New<SetVoraCoinsCommand>();
  payment->WithTotalVoraCoins(results->voraCoins).WithVoraCoinsStr(results->voraCoinsStr);
  if (_coinAmount) payment->WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(_coinAmount->GetObject()));
  payment->Execute();
}

}  // namespace Features::Squads::Popups
