// The survivor tournament's panel beside its machine: the group by rank, the fire line, and the fire that climbs to it.
// Until the game starts, blank rows fill it up.
#pragma once

#include "engine/motion/Routine.h"
#include "features/survivor/PanelRows.h"
#include "features/survivor/TournamentRoyalModel.h"
#include "features/survivor/TournamentRoyalPanelTV.h"
#include "player/buttons/MachinePanel.h"

namespace Vora::TournamentRoyal {

class TournamentRoyalPanel : public MachinePanel {
  using Row = Ref<TournamentRoyalPlayerView>;

  void OnStart() override;
  void OnFrame() override;

  Routine CapacityLabelUpdateRoutine();
  void OnTournamentStarted();
  void StartTournament();
  void SetPlayersStart();
  void CreateRealPlayers();
  void CreateFakePlayers(int count);
  void AddRow(const TournamentRoyalPlayer& player);
  void LayOut(bool atOnce);

  bool TellOfTurningReels() const;  // the scores: the player's has their win already
  void UpdatePlayers();
  void UpdatePlayerState();
  void SetPlayerLeftLabel();
  Row FindRow(const std::string& guid) const;
  std::vector<Row> WithCopies(const Row& row) const;

  void SetFireZone();
  Routine TopFireIncreaseRoutine(TournamentRoyalCircle circle);

  bool IsAboveList() const;  // the player's own row
  bool IsBelowList() const;

  Ref<TournamentRoyalPanelTV> _tv;
  Row _userPrefab, _myPlayerPrefab;
  Ref<Text> _playersLabel;
  Ref<Object> _scrollParent;
  Ref<Object> _bottomFirezoneFire, _topFirezoneFire, _topFireRect;
  Ref<TournamentRoyalPanelFireZoneDivider> _fireZoneDivider;
  Row _myPlayerView, _myPlayerStickyTop, _myPlayerStickyBottom;
  std::vector<Row> _userViews;
  Ref<VoraVerticalLayoutView> _layoutGroup;
  TournamentRoyalModel::Phase _shownPhase{TournamentRoyalActiveState::None, -1};
  Routine _topFireRoutine;

  BOOST_DESCRIBE_CLASS(TournamentRoyalPanel, (MachinePanel), (), (),
                       (_tv, _userPrefab, _myPlayerPrefab, _playersLabel, _scrollParent, _bottomFirezoneFire,
                        _topFirezoneFire, _topFireRect, _fireZoneDivider, _myPlayerStickyTop, _myPlayerStickyBottom,
                        _layoutGroup))
};

}  // namespace Vora::TournamentRoyal
