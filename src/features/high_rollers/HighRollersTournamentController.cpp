/*
 * Shows the daily league's standings, prizes and countdown, and feeds the rows with players'
 * pictures. The board subscribes to the lounge listener when it starts; each league state then
 * rebuilds the rows and replaces the countdown. Rows ask the board for pictures, which wait in a
 * queue and are fetched one after another, each with a time limit. Fetching pauses after a first
 * batch until the player scrolls down, and while the board is inactive. A picture that arrives is
 * kept by player id and handed to all rows, which pick out their own.
 */
#include "features/high_rollers/HighRollersTournamentController.h"

#include "core/Attempt.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "player/prizes/ProfileSpriteService.h"

namespace UIlogic {

constexpr const char* Board = "HighRollersTournamentController";  // in the log, also for the panel

REGISTER_COMPONENT(HighRollersTournamentController);

void HighRollersTournamentController::OnStart() {
  PrizesButton->OnPress.Add(this, [this] {
    // Both lists return to the top, so the side about to appear is not left half scrolled.
    resetScrollRectsPositions();
    animator->SetBool("ShowsPrizes", !animator->GetBool("ShowsPrizes"));
    // The flag is turned before the trigger is set, so the transition and the button's name below
    // both go by the new side.
    animator->SetTrigger(SWITCH);
    NamePrizesButton(*PrizesButton, animator->GetBool("ShowsPrizes"));
  });
  PlayersScrollRect->OnMoved.Add(this, &HighRollersTournamentController::ContinueDownloadingPlayersProfilePictures);
  HighRollersLoungeListener::Instance->SubscribeForCelebLeagueState(*this);
}

// The queue stands still while the board is inactive, so it has to be set going again here.
void HighRollersTournamentController::OnEnabled() {
  resetScrollRectsPositions();
  CheckForNextRequest();
}

// The listener may already be gone, hence the check.
void HighRollersTournamentController::OnDisabled() {
  if (auto listener = HighRollersLoungeListener::Instance) listener->Unsubscribe(*this);
}

// The first child glides from wherever it stands to local x 0, so its starting place decides the
// side it comes from.
void HighRollersTournamentController::AnimateTournamentContainer() {
  Tween::MoveLocalX(GetObject().Child(0), 0, 1).Ease(Ease::InOutBack);
}

// 1 is the top of a list and 0 its bottom.
void HighRollersTournamentController::resetScrollRectsPositions() {
  PlayersScrollRect->SetVertical(1);
  PrizesScrollRect->SetVertical(1);
}

// ---- What it shows

void HighRollersTournamentController::OnGetCelebLeagueStateDaily(
    const objectLogic::CelebLeagueStateDailyResponse& state) {
  if (!IsAlive()) return;  // it leaves the listener's list only when the frame ends
  // A state without a league or its info leaves the board as it is.
  if (!state.dailyCelebLeague || !state.dailyCelebLeague->info) return;
  Attempt("{0}: Error Init daily high rollers tournament -> {1}", Board, [&] { Init(*state.dailyCelebLeague); });
}

// Either the waiting text or the list is visible, depending on whether there are any standings.
void HighRollersTournamentController::Init(const objectLogic::DailyCelebLeague& league) {
  WaitingForPlayersText->GetObject().SetActive(league.top100.empty());
  PlayersScrollRect->GetObject().SetActive(!league.top100.empty());
  Attempt("{0}: Couldn't update players data, ex: {1}", Board, [&] { setPlayers(league); });

  // States come repeatedly. The old countdown must go first, or two timers would write to the same
  // text. An end time of 0 or less starts none.
  TimerUtils::RemoveTimer(_countdown);
  if (league.info->endTime > 0)
    _countdown = TimerUtils::SetTimer({.timerName = "HighRollers Tournament",
                                       .timerType = TimerUtils::SHORT,
                                       .timeLeftInterval = league.info->endTime,
                                       .text = TimerText,
                                       .includeDays = true,
                                       .pauseOnDisable = true});
  setPrizes(league.info->prizes);
}

void HighRollersTournamentController::setPlayers(const objectLogic::DailyCelebLeague& league) {
  // Only logged: CelebStandings passes over a missing own row and still fills the list.
  if (!_mainUserFixedFrame)
    log::Error("HighRollersTournamentController: _mainUserFixedFrame is Null / Fix Link On Prefab");
  CelebStandings{.container = PlayersContainer,
                 .rowTemplate = _playerRowTemplate,
                 .ownRow = _mainUserFixedFrame,
                 .board = this,
                 .onPlayerClicked = {this, &HighRollersTournamentController::OnPlayerClickedHandler}}
      .Show(league);
}

// Rows are reused, and there may be more of them than prizes. After a league with 8 prizes, one
// with 5 gets 8 rows back: all are reset, the first 5 are filled, and the last 3 stay reset.
void HighRollersTournamentController::setPrizes(const std::vector<Shared<objectLogic::Prize>>& prizes) {
  prizeRowList = AtLeastRows(prizes.size(), PrizeRowsContainer, _prizeRowTemplate);
  resetPrizesRows();
  for (size_t i = 0; i < prizes.size(); ++i)
    prizeRowList[i]->Init(prizes[i]->from, prizes[i]->to, prizes[i]->voraCoins, true);
}

void HighRollersTournamentController::resetPrizesRows() {
  for (auto& row : prizeRowList) row->Reset();
}

void HighRollersTournamentController::OnPlayerClickedHandler(int playerId) {
  HighRollersLoungeListener::Instance->OnPlayerClickedHandler(playerId);
}

// ---- Pictures

SpritePtr HighRollersTournamentController::GetPlayerSprite(int playerId) const {
  auto known = playerImagesDic.find(playerId);
  return known == playerImagesDic.end() ? nullptr : known->second;
}

// The set keeps a player from being queued twice while a picture is pending. The id leaves the set
// when the picture comes, not when the time limit passes, since a late one may still arrive.
void HighRollersTournamentController::GetPlayerImage(int playerId, const std::string& address) {
  if (!address.empty() && ImagesRequestsDictionary.insert(playerId).second)
    ImagesRequestsQueue.push_back({address, playerId});
}

// Harmless to call at any time: it starts a download only if none is running, something waits, the
// board is active and the first batch is not used up. With 15 pictures handled and no scrolling
// yet, the rest stay queued.
void HighRollersTournamentController::CheckForNextRequest() {
  bool isBudgetSpent = !handleAllRequests && currentNumberOfRequestHandled >= INITIAL_REQUESTS_AMOUNT_TO_HANDLE;
  if (isBudgetSpent || currentRequest || ImagesRequestsQueue.empty() || !IsActiveAndEnabled()) return;

  // The request is recorded and its deadline set before the picture is asked for, so that even an
  // immediate answer finds a request to end.
  auto [address, playerId] = *(currentRequest = ImagesRequestsQueue.front());
  ImagesRequestsQueue.pop_front();
  _requestDeadline = After(PictureTimeLimit, this, {this, &HighRollersTournamentController::EndRequest});
  ProfileSpriteService::Instance().GetSprite(
      address, {this, [this, id = playerId](const SpritePtr& picture) { OnImageLoadedCallback(id, picture); }});
}

// May also be called for a request that has timed out. If player 7 comes late while 9 is being
// fetched, the picture of 7 is stored, shown and counted, but 9 goes on, because only a matching
// id ends the current request.
void HighRollersTournamentController::OnImageLoadedCallback(int playerId, const SpritePtr& picture) {
  ++currentNumberOfRequestHandled;
  ImagesRequestsDictionary.erase(playerId);
  Attempt("{0}: Error in 'OnImageLoadedCallback', ex -> {1}", Board, [&] {
    UpdatePlayersImagesDictionary(playerId, picture);
    for (auto& row : PlayersContainer->GetAllInChildren<HighRollersTournamentPlayer>(true))
      row->ShowPictureOf(playerId, picture);
  });
  if (currentRequest && currentRequest->playerUID == playerId) EndRequest();
}

// Reached by an answer or by the deadline. The deadline is killed first, or it would cut short the
// request started below. A timeout by itself does not count towards the first batch.
void HighRollersTournamentController::EndRequest() {
  _requestDeadline.Kill();
  currentRequest.reset();
  CheckForNextRequest();
}

void HighRollersTournamentController::UpdatePlayersImagesDictionary(int playerId, const SpritePtr& picture) {
  // The size is tested before the insertion, so the map can reach 151 entries. The next picture
  // then empties it and starts again with one; rows keep the sprites they already show.
  if (playerImagesDic.size() > MAX_SPRITES_CAPACITY) playerImagesDic.clear();
  playerImagesDic[playerId] = picture;
}

// A list that is too short to scroll reports the position 0.
void HighRollersTournamentController::ContinueDownloadingPlayersProfilePictures(Vec2 position) {
  // Being within 2% of the top does not count as scrolling. Once the player goes further, the
  // limit is lifted for good, and the halted queue needs the call below to move again.
  if (handleAllRequests || position.y >= 0.98f || PlayersScrollRect->Room().y <= 0) return;
  handleAllRequests = true;
  CheckForNextRequest();
}

}  // namespace UIlogic
