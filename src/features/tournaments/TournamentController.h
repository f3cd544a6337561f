// The tournament beside a machine: its countdown, standings and prizes, and a TV that comments on the player's rank.
// The side bar makes it with the machine's first answer, and slides it in and out.
#pragma once

#include "core/TimeText.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "engine/text/Text.h"
#include "engine/widgets/ScrollView.h"
#include "features/tournaments/TournamentPlayer.h"
#include "features/tournaments/TournamentRules.h"
#include "player/buttons/MachinePanel.h"

class TournamentPrizeRow;

namespace UIlogic {

// The answers arrive apart from the moment they show: the getters below read the latest state
// received, while the rows, prizes and TV follow later. Keep that gap in mind when a getter and
// the screen seem to disagree.
class TournamentController : public MachinePanel {
 public:
  // The side buttons reach the panel through this and test it for null first; without a panel they
  // take the rank as -1.
  static inline Ref<TournamentController> Instance;
  // Listeners must cope with zero or less: TournamentTicker then hides its timer instead of
  // setting it, but still starts its captions.
  static inline Event<std::int64_t> OnTournamentStarted;  // with the milliseconds left, at each answer
  static inline Event<> OnTournamentEnded;

  void InitializeTournament(const std::shared_ptr<convertableObjects>& answer) override;
  void SetTournamentOpenFlag(bool isOpen) override;
  void TogglePrizesPanel();

  // Gives -1 without a known player, and Entry::Unranked for one who has no rank yet, so callers
  // ask for a rank of at least 1 rather than compare with -1.
  int GetLocalPlayerRank() const { return _localPlayer ? _localPlayer->rank : -1; }
  // An answer alone isn't enough, as its players are optional. The isWildTournament plug makes the
  // same test.
  bool IsTournamentActive() const { return _lastTournamentResponse && _lastTournamentResponse->players; }
  // Null until an answer is kept; the wild side button's dynamic_pointer_cast turns that null into
  // another null and leaves its factors alone.
  const std::shared_ptr<objectLogic::TournamentResponse>& GetTournament() const { return _lastTournamentResponse; }

 protected:
  void OnCreated() override;

 private:
  using Answer = std::shared_ptr<objectLogic::TournamentResponse>;

  Routine Begin(Answer first);
  void IO_getTournamentData(std::shared_ptr<convertableObjects> answer,
                            std::shared_ptr<objectLogic::SocketAPIerror> error);
  void HandleTournamentData(const Answer& answer);
  void AskAgainLater();
  void ApplyTournamentData();

  Routine Refresh();
  void setPrizes(const objectLogic::TournamentResponse& answer);
  void checkPrizeCategoryForPlayer();
  void setPlayers(const objectLogic::TournamentResponse& answer);
  void SnapScrollToPlayer();

  void setTimer(std::int64_t remaining);
  void checkTimer(TimeSpan left);
  void endTheTournament();
  void toggleEndMessage(bool isShown);
  void updateTvAnimationsState(TournamentTvStates state);

  void CheckAndShowTournamentPanelOnProgress(std::int64_t totalWon, std::int64_t totalBet);
  void AutoShowTournamentPanel();

  Ref<Object> RankContainer, PrizesContainer, EndMessageObject, TvObject, PrizesRowsContainer;
  Ref<Text> TotalPlayersText, TimerText, TotalPrizePool, UserPointsText, UserRankText;
  Ref<Object> _tournamentPlayerTemplate, TournamentPrizeRowTemplate;
  Ref<Button> PrizesButton;
  Ref<ScrollView> _scrollRect;

  Ref<Animator> _animator, tvAnimator;
  // The leading :: picks the row component at global scope, as objectLogic has a record of the
  // same name.
  std::vector<Ref<::TournamentPlayer>> _tournamentPlayers;
  std::vector<Ref<TournamentPrizeRow>> prizeRowList;

  Answer _lastTournamentResponse, _lastUpdatedTournamentResponse;  // received, and applied
  std::optional<double> _lastRefreshDate;
  // GetLocalPlayerRank reads the first of the two, so a side button may name a rank that the rows
  // don't show yet.
  std::optional<TournamentRules::Entry> _localPlayer, _shownLocalPlayer;  // the rows wait for the reels
  Job _tournamentUpdateRoutine, _endMessage, _autoClose;
  Routine _refresh;
  Guid _timerGuid;
  // IsLargeMove refuses ranks below 1, so the starting -1 can't count as the beginning of a large
  // move.
  int _spinCounter = 0, _prevLocalPlayerRank = -1;
  bool _isEnded = false, _isTournamentPanelOpen = false, _isPrizesOpen = false, _alreadySetPlayersOnce = false;
  bool _twoMinsLeft = false, _oneMinsLeft = false;
  // Must live from answer to answer: a fresh one has forgotten its flags and would announce the
  // same milestones again.
  TournamentRules::Commentator _commentator;
  TournamentTvStates _lastTvState = TournamentTvStates::NONE;

  // Only the members named here can be found through Boost.Describe; _animator and tvAnimator are
  // left out, so they can't be reached that way.
  BOOST_DESCRIBE_CLASS(TournamentController, (MachinePanel), (), (),
                       (RankContainer, PrizesContainer, EndMessageObject, TvObject, PrizesRowsContainer,
                        TotalPlayersText, TimerText, TotalPrizePool, UserPointsText, UserRankText,
                        _tournamentPlayerTemplate, TournamentPrizeRowTemplate, PrizesButton, _scrollRect))
};

}  // namespace UIlogic

using UIlogic::TournamentController;
