/*
 * Builds the score page from a complete ranking and closes it in step with the main canvas behind
 * it. initPopup sets texts, timer, rows and tutorial in turn; an exception that reaches it is
 * logged and destroys the page. One second after opening the canvas is hidden, and both closing
 * and removal bring it back through ShowMainCanvas. The rows come from copied templates, while the
 * local player also has a fixed cell that is tied to the row in the list, if there is one.
 */
#include "features/squads/SquadsScorePagePopup.h"

#include "core/TimerUtils.h"
#include "core/log.h"
#include "kit/PinnedRow.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "screens/TimeIsUp.h"
#include "shell/scenes/MainCanvas.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "ui/Utils.h"

namespace Features::Squads::Popups {

REGISTER_COMPONENT(SquadsScorePagePopup);

void SquadsScorePagePopup::initPopup(const AnyData& data) {
  auto ranking = data.As<SquadsCompleteRankingData>();
  _manager = SquadsCoreManager::Find();
  if (!ranking || !_manager) return DestroyPopup();
  try {
    SetPopupUiAndEnableParent(*ranking);
  } catch (const std::exception& error) {
    log::Error("{0}: Error loading score popup {1}", "SquadsScorePagePopup", ExceptionText(error));
    DestroyPopup();
  }
}

// The manager must hold a current event here. Hiding the canvas is arranged last, so an exception
// in an earlier step leaves the game visible.
void SquadsScorePagePopup::SetPopupUiAndEnableParent(const SquadsCompleteRankingData& ranking) {
  auto event = _manager->GetCurrentData();  // the ranking's, if it has brought one
  SetMainTexts(ranking, *event);
  SetTimer(*event);
  SquadsCoreManager::SetThemeSound(*this);
  GeneratePlayersAndSquads(ranking);
  _animator->SetTrigger(START);
  ShowMissionAndTutorial(*event);
  // The page covers all, so what is behind it need not be drawn.
  _hiding = After(1, this, [] { MainCanvas::instance->SetCanvasGroupValue(0); });
}

void SquadsScorePagePopup::SetMainTexts(const SquadsCompleteRankingData& ranking, const SquadChallengesData& event) {
  _threshold->Set(ToText(event.minimalPointsRewardForBasicPrize, "N0"));
  Utils::TweenTextEffect(_grandPrize, ranking.grandPrize, 3);
  After(5, this, [this] { _grandPrizeSwitch->SetTrigger("Switch"); });
  _lastUpdate->Set(ranking.updateDate ? "<color=#FFFFFF>Last Update: " + DateAndTime(*ranking.updateDate) : "");
}

// The last unit of time already counts as ended: with endTime at 1 or more, a remainder of 1 gives
// true and 2 gives false.
bool SquadsScorePagePopup::HasEnded(const SquadChallengesData& event) const {
  return event.endTime < 1 || _manager->TimeToEnd() <= 1;
}

void SquadsScorePagePopup::SetTimer(const SquadChallengesData& event) {
  if (HasEnded(event)) return _eventTimer->Set("ENDED");
  TimerUtils::SetTimer({.timerName = "Squads Main timer",
                        .timerType = TimerUtils::SHORT,
                        .timeLeftInterval = _manager->TimeToEnd(),
                        .text = _eventTimer,
                        .onTimerEnded = {this, &SquadsScorePagePopup::OnTimeUp},
                        .textBeforeTimer = "Ends In: ",
                        .pauseOnDisable = true});
}

// Who has a rank gets the results next.
void SquadsScorePagePopup::OnTimeUp() {
  // Without a current event the page takes the plain close, because the other way needs both an
  // event and a rank of -1.
  auto event = _manager->GetCurrentData();
  event && event->playerRank == -1 ? UIlogic::CloseAtTheEnd(*this) : ClosePopupWithAnimation();
}

// The order counts: the empty pin is the default, and CreateSquadUi replaces it when it makes the
// player's own row. An error among the rows ends the loop and is logged, but the rows made so far
// stay and the fixed cell is still filled.
void SquadsScorePagePopup::GeneratePlayersAndSquads(const SquadsCompleteRankingData& ranking) {
  localPlayerCell->GetObject().SetActive(!ranking.squadRanking.empty());
  if (!ranking.squadRanking.empty()) PinLocalPlayer({});  // who has no points has no row
  try {
    for (auto& squad : ranking.squadRanking) CreateSquadUi(squad);
  } catch (const std::exception& error) {
    log::Error("{0}: Error creating squads UI, ex -> {1}", "SquadsScorePagePopup", ExceptionText(error));
  }
  auto* own = _manager->GetLocalUserData(ranking);
  // A player who isn't in the ranking gets a record with just the name set; its other values are
  // the type's defaults.
  localPlayerCell->Init(*_manager, own ? *own : SquadsPlayerRankingData{.name = GameState::user->fname});
}

void SquadsScorePagePopup::CreateSquadUi(const SquadsRankingData& squad) {
  Object::Copy(_squadRowTemplate, _squadsContainer)->Init(*_manager, squad);
  if (!_manager->IsSquadIsLocalUserSquad(squad)) return;
  // The limit is on records read, not on rows made. With 200 records and 10 without a rank among
  // the first 150, there are 140 rows, provided the rest have a status.
  for (auto& player : std::span(squad.ranking).first(std::min(squad.ranking.size(), MAX_PLAYERS_AMOUNT)))
    if (player.playerRank > 0 && player.rankStatus) {
      auto row = Object::Copy(_playerRowTemplate, _playersContainer);
      row->Init(*_manager, player);
      if (player.isCurrentPlayer == true) PinLocalPlayer(row->GetObject());
    }
}

// The PinnedRow is searched for upwards from the player list, so the scene must have one there.
void SquadsScorePagePopup::PinLocalPlayer(const Ref<Object>& row) {
  _playersContainer->GetInParents<PinnedRow>()->Pin(row, localPlayerCell->GetObject());
}

void SquadsScorePagePopup::ShowMissionAndTutorial(const SquadChallengesData& event) {
  if (HasEnded(event)) {  // no spin counts any more
    _mission->GetObject().Parent()->SetActive(false);
    return _tutorial->GetObject().Destroy();
  }
  if (event.tasksList.empty())
    log::Error("SquadsScorePagePopup: Error getting mission text!");
  else
    _mission->Set(event.tasksList.front().text);

  // The preference is written when the tutorial opens, not when it is finished, so leaving halfway
  // doesn't bring it back. The mission label has to be set before this point, because the tutorial
  // takes its mission text from there.
  if (Preferences::Has(ConstPlayerPrefs::SQUADS_TUTORIAL)) return _tutorial->GetObject().Destroy();
  _tutorial->GetObject().SetActive(true);
  _tutorial->Init(event.clientData ? event.clientData->eventName : "", _mission->Value());
  Preferences::SetInt(ConstPlayerPrefs::SQUADS_TUTORIAL, 1);
}

// ---- Its buttons

void SquadsScorePagePopup::OpenSlotPopup() {
  constexpr const char* Machine = "1128";
  auto tiles = LobbySlotIcons::Instance;
  // Outside the lobby, or without the lobby's tiles, the click just closes the page. In the lobby
  // without an icon for this machine, it does nothing and the page stays open.
  if (!ShownScene::IsLobby() || !tiles) return ClosePopupWithAnimation();
  if (!tiles->GetCurrentSlotIcon(Machine)) return;
  ClosePopupWithAnimation();
  tiles->Play(Machine);
}

void SquadsScorePagePopup::OpenInfoPopup() {
  Object::Copy(_infoTemplate, GetObject())->SetPopup(*_manager);
}

// _closing lets the first call through and drops later ones, so the outro starts once. The canvas
// comes back at once, not after the second of outro, so that the game is there behind the page as
// it leaves.
void SquadsScorePagePopup::ClosePopupWithAnimation() {
  if (_closing) return;
  _animator->SetTrigger(END);
  ShowMainCanvas();
  _closing = After(1, this, {this, &PopupBase::DestroyPopup});
}

void SquadsScorePagePopup::ShowMainCanvas() {
  // If the page closes half a second after opening, the hiding is still due. Left alone, it would
  // blank the canvas in the middle of the outro.
  _hiding.Kill();
  if (MainCanvas::instance) MainCanvas::instance->SetCanvasGroupValue(1);
}

}  // namespace Features::Squads::Popups
