// The arena: the season's ranking of the teams and of the player's mates, and its results.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/scene/Object.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/teams/TeamsLooks.h"
#include "ui/PopupBase.h"

// One kind of prize. TeamsArenaPrizes copies a template of this for the kinds it shows.
class TeamsArenaPrizeItem : public Component {
 public:
  void SetPrizeData(const Shared<objectLogic::AvailablePrizesData>& prize);

 private:
  Ref<Image> _icon;
  Ref<Text> _amountText;
  BOOST_DESCRIBE_CLASS(TeamsArenaPrizeItem, (Component), (), (), (_icon, _amountText))
};

// The coins of a list of prizes, and the first few of its kinds.
class TeamsArenaPrizes : public Component {
 public:
  void Show(const Teams::Prizes& prizes);

 private:
  // Coins don't use up a place, since they have a text of their own.
  static constexpr int MAX_PRIZE_TYPES_DISPLAY_NUMBER = 3;

  Ref<Text> _coinPrizeText;
  Ref<Object> _prizeContainer;
  Ref<TeamsArenaPrizeItem> _prizeItemTemplate;
  BOOST_DESCRIBE_CLASS(TeamsArenaPrizes, (Component), (), (), (_coinPrizeText, _prizeContainer, _prizeItemTemplate))
};

// Serves both as a row copied into the list and as the pinned row, which is filled in place with
// the same data.
class ArenaLeaderboardTeamMember : public Component {
 public:
  // The row supplies id, rank and prizes; name and picture are looked up in the model by userId.
  void InitPlayerRankingData(const Teams::Player& row);

 private:
  Ref<Image> _memberAvatarImage;
  Ref<Text> _playerName, _playerPointsText, _playerRankText;
  Ref<TeamsArenaPrizes> _prizes;
  Ref<Object> _ownMark;
  BOOST_DESCRIBE_CLASS(ArenaLeaderboardTeamMember, (Component), (), (),
                       (_memberAvatarImage, _playerName, _playerPointsText, _playerRankText, _prizes, _ownMark))
};

class ArenaGlobalLeaderboardTeamPanel : public Component {
 public:
  // Pass the very element of the ranking, not a copy: the own team is recognized by its address.
  void InitTeamRankingData(const Teams::TeamRankingData& row);

 private:
  Ref<Image> _teamIcon;
  Ref<Text> _teamNameText, _teamDiamondsAmountText, _teamRankText;
  Ref<TeamsArenaPrizes> _prizes;
  Ref<Object> _ownMark;
  BOOST_DESCRIBE_CLASS(ArenaGlobalLeaderboardTeamPanel, (Component), (), (),
                       (_teamIcon, _teamNameText, _teamDiamondsAmountText, _teamRankText, _prizes, _ownMark))
};

class TeamsArenaPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  static constexpr const char *YOUR_TEAM = "YourTeam", *GLOBAL_TEAMS = "GlobalTeams";

  void InitLeaderBoards();
  void ToggleArenaTabs();
  // Forms of ShowInfo without an argument, listed by name in the description below.
  void MoveToInfoScreen() { ShowInfo(true); }
  void MoveBackFromInfoScreen() { ShowInfo(false); }
  void ShowInfo(bool shows);
  void ShowTab();

  // initPopup fires the start trigger without calling ShowTab, so the animator's opening state
  // must show the player's own team to agree with this value.
  bool _isYourTeamTab = true;
  Teams::Countdown _countdown;
  Ref<Animator> _popupAnimator;
  Ref<Button> _closeButton, _infoButton, _backFromInfoButton;
  Ref<Object> _teamsContainer, _membersContainer;
  // The template is copied for each team of the ranking, while _ownTeam exists once and is filled
  // when the player's team comes by. The member pair below works alike.
  Ref<ArenaGlobalLeaderboardTeamPanel> _teamRowTemplate, _ownTeam;
  Ref<ArenaLeaderboardTeamMember> _memberRowTemplate, _ownMember;
  Ref<Text> _seasonTimeLeftTextDisplay, _rules;
  // Three methods are described along with the fields, so they can be found by name through
  // reflection. Renaming one changes the name under which it is found.
  BOOST_DESCRIBE_CLASS(TeamsArenaPopup, (PopupBase), (), (),
                       (_popupAnimator, _closeButton, _infoButton, _backFromInfoButton, _teamsContainer,
                        _membersContainer, _teamRowTemplate, _memberRowTemplate, _ownTeam, _ownMember,
                        _seasonTimeLeftTextDisplay, _rules, ToggleArenaTabs, MoveToInfoScreen, MoveBackFromInfoScreen))
};

// Needs a CheckSeasonRewardResponseData in initPopup and destroys itself without one, whereas
// TeamsArenaPopup ignores its argument and reads the model.
class TeamsArenaResultsPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;

 private:
  // One format serves the player's and the team's rank: 4 gives "Rank #4".
  static constexpr const char *RANK_TEXT_FORMAT = "Rank #{0}", *CLAIM_TEXT = "CLAIM", *OK_TEXT = "OK";

  void ClaimSeasonEndRewards();

  Ref<Animator> _popupAnimator;
  Ref<Text> _teamRankText, _personalRankText, _claimButtonText;
  Ref<Button> _claimButton;
  // Show hides these on an empty list, and initPopup switches on the matching object below by the
  // same test, so one of the two is visible for the player and one for the team.
  Ref<TeamsArenaPrizes> _personalPrizesActiveObject, _teamPrizesActiveObject;
  Ref<Object> _noPersonalPrizesActiveObject, _noTeamPrizesActiveObject;
  BOOST_DESCRIBE_CLASS(TeamsArenaResultsPopup, (PopupBase), (), (),
                       (_popupAnimator, _teamRankText, _personalRankText, _claimButtonText, _claimButton,
                        _personalPrizesActiveObject, _teamPrizesActiveObject, _noPersonalPrizesActiveObject,
                        _noTeamPrizesActiveObject))
};
