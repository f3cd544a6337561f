// The screens of the celebrity league: this week's standings, the hall of fame, the day's missions, and a reward.
#pragma once

#include "engine/platform/Sound.h"
#include "features/high_rollers/HighRollersTournamentPlayer.h"
#include "kit/PlayerWaits.h"
#include "player/prizes/TournamentPrizeRow.h"
#include "slots/tiles/LobbyJackpotsManager.h"
#include "ui/PopupBase.h"
#include "ui/widgets/VoraButton.h"

// Its content stays hidden until the server has answered.
class CelebPopup : public PopupBase {
 public:
  void ClosePopup() override;

 protected:
  // The usual closing clip. An override must name a clip that the pop-up's own animator has, as
  // ClosePopup plays it by this name.
  virtual const char* OutroClip() const { return "Popup_ScaleUp_Outro"; }
  // Called by each screen itself once it has something to show; until then parentObj stays as the
  // design left it.
  void Reveal();
  void GiveUp(const char* pattern, const std::string& reason);
  // Closes the pop-up and tells the player, but logs nothing; a caller with a reason uses GiveUp.
  void Refuse();
  // For steps that may throw: the failure is logged with the complaint as its pattern, and the
  // pop-up closes without a message to the player.
  void CloseOnFailure(const char* complaint, const std::function<void()>& step);
  // Ends the wait when the pop-up is removed before the answer has come.
  void OnRemoved() override { _wait.reset(); }

  std::optional<PlayerWaits> _wait;  // for the answer

 private:
  Ref<Object> parentObj;

  BOOST_DESCRIBE_CLASS(CelebPopup, (PopupBase), (), (), (parentObj))
};

class CelebLeaguePopup : public CelebPopup {
 public:
  void initPopup(const AnyData& data) override;

 private:
  // One of the emphasised places for the first prizes, filled in addition to the prize's ordinary
  // row.
  struct TopPrize {
    Ref<Image> image;
    Ref<Text> text;
    BOOST_DESCRIBE_CLASS(TopPrize, (), (image, text), (), ())
  };

  const char* OutroClip() const override { return "CelebsLeague_Outro"; }
  // Runs on opening and again for each new week, so it must overwrite whatever the week before has
  // left.
  void Show(const objectLogic::WeeklyCelebLeague& league);
  void AskForNextWeek();
  void ShowPrizes(const std::vector<Shared<objectLogic::Prize>>& prizes);
  void OnPlayerClickedHandler(int playerId);

  Ref<Object> PrizeRowsContainer, PlayersContainer;
  Ref<::LobbyJackpotObject> LobbyJackpotObject;
  // Filled in the order of the prizes. Its size is the design's choice and may differ from the
  // number of prizes.
  std::vector<TopPrize> _topPrizes;
  Ref<TournamentPrizeRow> TournamentPrizeRow_PREFAB;
  // The prefab is the template for the rows in PlayersContainer; the fixed frame is a single row
  // that CelebStandings gets as the player's own.
  Ref<HighRollersTournamentPlayer> HighRollersTournamentPlayer_PREFAB, _mainUserFixedFrame;
  SoundClipPtr celebLeagueBgMusic;

  BOOST_DESCRIBE_CLASS(CelebLeaguePopup, (CelebPopup), (), (),
                       (PrizeRowsContainer, PlayersContainer, LobbyJackpotObject, _topPrizes, TournamentPrizeRow_PREFAB,
                        HighRollersTournamentPlayer_PREFAB, _mainUserFixedFrame, celebLeagueBgMusic))
};

class CelebsHallOfFamePopup : public CelebPopup {
 public:
  void initPopup(const AnyData& data) override;

 private:
  void Show(const objectLogic::Info& info);

  Ref<Object> LeadersContainer, NoLeadersContainer, LastWeekWinnerContainer;
  Ref<Text> LastWeekWinnerName, MaxCPLeaderName, TotalWinsLeaderName, MaxRepetitiveWinsLeaderName;
  Ref<Image> LastWeekWinnerImage, MaxCpLeaderImage, TotalWinsLeaderImage, MaxRepetitiveWinsLeaderImage;
  // Vectors, because one score can be shown by several texts at once; each gets the same string.
  std::vector<Ref<Text>> LastWeekWinnerScore, MaxCPLeaderScore, TotalWinsLeaderScore, MaxRepetitiveWinsLeaderScore;
  Ref<Button> LastWeekWinerProfileButton, MaxCPLeaderProfileButton, TotalWinsLeaderProfileButton,
      MaxRepetitiveWinsLeaderProfileButton;

  BOOST_DESCRIBE_CLASS(CelebsHallOfFamePopup, (CelebPopup), (), (),
                       (LeadersContainer, NoLeadersContainer, LastWeekWinnerContainer, LastWeekWinnerName,
                        LastWeekWinnerImage, LastWeekWinnerScore, LastWeekWinerProfileButton, MaxCPLeaderName,
                        MaxCpLeaderImage, MaxCPLeaderScore, MaxCPLeaderProfileButton, TotalWinsLeaderName,
                        TotalWinsLeaderImage, TotalWinsLeaderScore, TotalWinsLeaderProfileButton,
                        MaxRepetitiveWinsLeaderName, MaxRepetitiveWinsLeaderImage, MaxRepetitiveWinsLeaderScore,
                        MaxRepetitiveWinsLeaderProfileButton))
};

// One mission's widget. It keeps no task of its own, so Show sets each of its parts afresh and the
// widget can be reused the next day.
class CelebMission : public Designed {
 public:
  void Show(const objectLogic::TasksList& task);

 private:
  Ref<Image> MissionIcon, MissionProgressBar;
  Ref<Text> MissionText, PrizeAmountText, MissionProgressText, MissionRepetitionText;

  BOOST_DESCRIBE_CLASS(CelebMission, (Designed), (), (),
                       (MissionIcon, MissionProgressBar, MissionText, PrizeAmountText, MissionProgressText,
                        MissionRepetitionText))
};

class DailyCelebMissionsPopup : public CelebPopup {
 public:
  void initPopup(const AnyData& data) override;

 private:
  const char* OutroClip() const override { return "Popuptp_ScaleUp_Outro"; }
  // The first answer: ends the wait, reveals the pop-up and passes the missions on to ShowDay.
  void Show(std::shared_ptr<objectLogic::CelebChallengesData> missions);
  // The content alone, for the first answer and for each later day.
  void ShowDay(std::shared_ptr<objectLogic::CelebChallengesData> missions);
  void AwaitNextDay();

  Ref<Text> DailyCollectedText, TimerText;
  // A fixed set of widgets from the design; none are created for further tasks.
  std::vector<Ref<CelebMission>> CelebMissionsArray;

  BOOST_DESCRIBE_CLASS(DailyCelebMissionsPopup, (CelebPopup), (), (),
                       (DailyCollectedText, TimerText, CelebMissionsArray))
};

class CelebLeagueWinnerPopup : public CelebPopup {
 public:
  void initPopup(const AnyData& data) override;

 private:
  void OnRemoved() override;
  void ShowReward();
  void Collect();

  Ref<Image> UserImage;
  Ref<Text> DescriptionText, RewardCoinsText, UserRankText;
  Ref<Button> CollectButton;
  // Where the coins start from. Collect copies it into the answer's handler, which may outlive the
  // pop-up.
  Ref<Object> CoinAnimTransform;
  // Shown for a weekly reward and hidden for a daily one.
  std::vector<Ref<Object>> WeeklyTournamnetObjects;
  SoundClipPtr weeklyWinnerMusic;
  // Null when initPopup was given something else; ShowReward checks it before the other methods
  // rely on it.
  Shared<objectLogic::CelebLeaguePendingRewards> responce;
  // The second's delay before the sum starts counting, not the count itself.
  Job _counting;

  // responce and _counting are left out: they are set at run time and are no part of the design.
  BOOST_DESCRIBE_CLASS(CelebLeagueWinnerPopup, (CelebPopup), (), (),
                       (UserImage, DescriptionText, RewardCoinsText, UserRankText, CollectButton, CoinAnimTransform,
                        WeeklyTournamnetObjects, weeklyWinnerMusic))
};
