// The event's main screen: its prize, its time and its mission, the squads, and the players of the player's own.
#pragma once

#include "core/ConstPlayerPrefs.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Preferences.h"
#include "engine/text/Text.h"
#include "features/squads/SquadsPages.h"
#include "features/squads/SquadsRows.h"
#include "ui/PopupBase.h"

namespace Features::Squads::Popups {

class SquadsScorePagePopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  // Routes the general close request through the outro, so that the canvas is back before the page
  // is destroyed.
  void ClosePopup() override { ClosePopupWithAnimation(); }
  // Afterwards the tutorial shows again, at the next opening of the page while the event still
  // runs.
  static void ResetTutorialPrefs() { Preferences::Delete(ConstPlayerPrefs::SQUADS_TUTORIAL); }

 protected:
  // Covers a removal that didn't go through the outro, which would otherwise leave the main canvas
  // at 0. After an ordinary close it sets the value to 1 once more, which does no harm.
  void OnRemoved() override { ShowMainCanvas(); }

 private:
  // Counts from the front of the own squad's ranking, in the order in which it arrives.
  static constexpr size_t MAX_PLAYERS_AMOUNT = 150;

  void SetPopupUiAndEnableParent(const SquadsCompleteRankingData& ranking);
  void SetMainTexts(const SquadsCompleteRankingData& ranking, const SquadChallengesData& event);
  bool HasEnded(const SquadChallengesData& event) const;
  void SetTimer(const SquadChallengesData& event);
  void OnTimeUp();
  void GeneratePlayersAndSquads(const SquadsCompleteRankingData& ranking);
  void CreateSquadUi(const SquadsRankingData& squad);
  void PinLocalPlayer(const Ref<Object>& row);
  void ShowMissionAndTutorial(const SquadChallengesData& event);
  void OpenSlotPopup();
  void OpenInfoPopup();
  void ClosePopupWithAnimation();
  void ShowMainCanvas();

  // Set at the start of initPopup; the building steps and the timer depend on it.
  Ref<SquadsCoreManager> _manager;
  // _hiding is killed by ShowMainCanvas. _closing also serves as the flag that the outro has
  // begun.
  Job _hiding, _closing;
  Ref<Data::SquadsRankLeadarboard> _squadRowTemplate;
  // The template is copied for each listed player, whereas localPlayerCell is a single row that is
  // filled in place.
  Ref<Data::SquadsPlayerLeaderboard> _playerRowTemplate, localPlayerCell;
  Ref<SquadsInfoPopup> _infoTemplate;
  // Part of the page itself, not a template like _infoTemplate. It is destroyed when it isn't to
  // be shown.
  Ref<SquadsTutorialPopup> _tutorial;
  Ref<Animator> _animator, _grandPrizeSwitch;
  Ref<Text> _grandPrize, _threshold, _eventTimer, _mission, _lastUpdate;
  Ref<Object> _playersContainer, _squadsContainer;
  BOOST_DESCRIBE_CLASS(SquadsScorePagePopup, (PopupBase), (), (),
                       (_squadRowTemplate, _playerRowTemplate, localPlayerCell, _infoTemplate, _tutorial, _animator,
                        _grandPrizeSwitch, _grandPrize, _threshold, _eventTimer, _mission, _lastUpdate,
                        _playersContainer, _squadsContainer, OpenSlotPopup, OpenInfoPopup))
};

}  // namespace Features::Squads::Popups
