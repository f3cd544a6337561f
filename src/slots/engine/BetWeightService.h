// From which bet on the features that ride on spins count it, and how strongly. It keeps what a machine or a spin said
// last; each feature makes its own meter or lock of that.
#pragma once

#include "core/OfLogin.h"
#include "records/player/PlayerSwitches.h"
#include "records/slots/BetWeights.h"

// Keeps the bet ranges and qualifying bets that machine settings and spin responses carry, for the
// features to read. Initialize has to be called first; it waits for a login, after which the
// machine's events fill the fields. The Use methods say whether a feature should weigh bets at
// all. The Get methods hand out the kept values without asking that, so a caller checks the one
// before relying on the other.
class BetWeightService : public VoraSingleton<BetWeightService> {
 public:
  using BetsByRange = objectLogic::BetsByRange;
  using MiniGameBetsByRange = objectLogic::MiniGameBetsByRange;
  using Ranges = std::vector<BetsByRange>;

  // Set after the subscriptions are made. While it is false the Use methods answer false, whatever
  // the switches say.
  bool IsInitialized = false;
  void Initialize();

  bool UseSlotHuntBetsWeight() const { return IsOn(&Switches::slotHuntBetsWeight); }
  bool UseMiniGameBetsWeight() const { return IsOn(&Switches::miniGameBetsWeight); }
  bool UseAlbumBetsWeight() const { return IsOn(&Switches::albumBetsWeight); }
  bool UseCollectionModelsBetsWeight() const { return IsOn(&Switches::collectionModelsBetsWeight); }
  bool UseCelebLeagueBetsWeight() const { return IsOn(&Switches::celebLeagueBetsWeight); }
  bool UseChaseBetsWeight() const { return IsOn(&Switches::chaseBetsWeight); }
  bool UseQuestChallengesBetsWeight() const { return IsOn(&Switches::questsChallengesBetsWeight); }

  // The lists are handed out by reference and change when settings or a spin bring new ones, so
  // copy what must last longer.
  const Ranges& GetSlotHuntBetsRange() const { return _slotHuntBetsByRange; }
  const std::vector<MiniGameBetsByRange>& GetMiniGameBetsRange() const { return _miniGameBetsByRange; }
  const Ranges& GetAlbumBetsRange() const { return _albumBetsByRange; }
  const Ranges& GetCollectionModelBetsRange() const { return _collectionModelBetsByRange; }
  std::int64_t GetCelebLeagueQualifiedBet() const { return _celebLeagueQualifiedBet; }
  std::int64_t GetVoraChaseQualifiedBet() const { return _chaseChallengesQualifiedBet; }
  std::int64_t GetMiniGameQualifiedBet() const { return _miniGameChallengesQualifiedBet; }
  std::int64_t GetTeamsQualifiedBet() const { return _teamChallengesQualifiedBet; }
  std::int64_t GetQuestChallengesQualifiedBet() const { return _questChallengesQualifiedBet; }
  const std::vector<std::int64_t>& GetAlbumQualifiedBet() const { return _albumQualifiedBets; }

 private:
  using Switches = objectLogic::EnableBySwitch;

  // The pointer to a member lets one test serve all the switches. It is false when nobody is
  // logged in.
  bool IsOn(bool Switches::*which) const;
  void InitializePostLogin();
  void OnSlotObjectsReady();
  void OnSuppliedResults();
  void Take(const objectLogic::BetWeights& news);

  OfLogin<Ranges> _slotHuntBetsByRange, _albumBetsByRange, _collectionModelBetsByRange;
  OfLogin<std::vector<MiniGameBetsByRange>> _miniGameBetsByRange;
  OfLogin<std::int64_t> _celebLeagueQualifiedBet, _chaseChallengesQualifiedBet, _teamChallengesQualifiedBet;
  OfLogin<std::int64_t> _questChallengesQualifiedBet, _miniGameChallengesQualifiedBet;
  OfLogin<std::vector<std::int64_t>> _albumQualifiedBets;
};
