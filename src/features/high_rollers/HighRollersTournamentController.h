// The board of the daily celebrity league: its countdown, its standings and its prizes.
#pragma once

#include <deque>
#include <map>
#include <set>

#include "engine/widgets/ScrollView.h"
#include "features/high_rollers/HighRollersLoungeListener.h"
#include "features/high_rollers/HighRollersTournamentPlayer.h"
#include "player/prizes/TournamentPrizeRow.h"
#include "ui/widgets/VoraButton.h"

namespace UIlogic {

// Acts both as a view of the league and as the picture source for its rows. The rows hold a Ref
// back to it, and it finds them again through PlayersContainer, so rows must stay below that
// object to receive late pictures.
class HighRollersTournamentController : public Designed, public ICelebLeagueSubscriber {
 public:
  void OnGetCelebLeagueStateDaily(const objectLogic::CelebLeagueStateDailyResponse& state) override;
  void AnimateTournamentContainer();

  // The players' pictures are fetched one at a time, and only the first few until the list is scrolled.
  SpritePtr GetPlayerSprite(int playerId) const;  // none: it has not come
  // Only queues. The caller must follow with CheckForNextRequest, as a row does, or an idle queue
  // stays idle.
  void GetPlayerImage(int playerId, const std::string& address);
  void CheckForNextRequest();

 protected:
  void OnStart() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  struct ImageRequest {
    std::string imageURL;
    int playerUID = 0;
  };

  static constexpr const char* SWITCH = "Switch";
  static constexpr size_t MAX_SPRITES_CAPACITY = 150;
  // Counts pictures that have arrived, not requests sent.
  static constexpr int INITIAL_REQUESTS_AMOUNT_TO_HANDLE = 15;
  // Afterwards the next request goes ahead; the slow picture is still used if it arrives.
  static constexpr double PictureTimeLimit = 4;

  void Init(const objectLogic::DailyCelebLeague& league);
  void setPlayers(const objectLogic::DailyCelebLeague& league);
  void setPrizes(const std::vector<Shared<objectLogic::Prize>>& prizes);
  void resetPrizesRows();
  void resetScrollRectsPositions();
  void OnPlayerClickedHandler(int playerId);
  void ContinueDownloadingPlayersProfilePictures(Vec2 position);
  void OnImageLoadedCallback(int playerId, const SpritePtr& picture);
  void UpdatePlayersImagesDictionary(int playerId, const SpritePtr& picture);
  void EndRequest();

  Ref<Text> TimerText, WaitingForPlayersText;
  Ref<Object> PrizeRowsContainer, PlayersContainer;
  Ref<ScrollView> PlayersScrollRect, PrizesScrollRect;
  Ref<TournamentPrizeRow> _prizeRowTemplate;
  Ref<HighRollersTournamentPlayer> _playerRowTemplate, _mainUserFixedFrame;
  Ref<Button> PrizesButton;
  Ref<Animator> animator;
  // Kept so that the running countdown can be removed before another is set.
  Guid _countdown;
  // Can be longer than the current list of prizes; the surplus rows are in their reset state.
  std::vector<Ref<TournamentPrizeRow>> prizeRowList;

  std::map<int, SpritePtr> playerImagesDic;
  std::set<int> ImagesRequestsDictionary;  // whose picture is still to come
  std::deque<ImageRequest> ImagesRequestsQueue;
  // Having a value means that a download is running, which holds back all others.
  std::optional<ImageRequest> currentRequest;
  Job _requestDeadline;
  // Only grows, so a new league state does not bring a new first batch.
  int currentNumberOfRequestHandled = 0;
  bool handleAllRequests = false;

  // These members are visible to reflection under these names; the queue, the pictures and the
  // counters are run-time state and are left out.
  BOOST_DESCRIBE_CLASS(HighRollersTournamentController, (Designed), (), (),
                       (TimerText, WaitingForPlayersText, PrizeRowsContainer, PlayersContainer, PlayersScrollRect,
                        PrizesScrollRect, _prizeRowTemplate, _playerRowTemplate, _mainUserFixedFrame, PrizesButton,
                        animator))
};

}  // namespace UIlogic
