// The part of the high rollers' lounge that lives as long as the game: it opens the lounge, keeps the daily league
// fresh for whoever shows it, and brings up the rewards of leagues that have ended.
#pragma once

#include "core/VoraMonoton.h"
#include "engine/motion/Job.h"
#include "records/PlayState.h"
#include "records/league/CelebLeagueRecords.h"

class ICelebLeagueSubscriber {
 public:
  virtual void OnGetCelebLeagueStateDaily(const objectLogic::CelebLeagueStateDailyResponse& state) = 0;

 protected:
  ~ICelebLeagueSubscriber() = default;  // it has unsubscribed by then
};

class HighRollersLoungeListener : public VoraMonoton<HighRollersLoungeListener> {
 public:
  static constexpr const char* POPUP_NAME = "HIGH_ROLLERS_LOUNGE";  // of all the lounge's pop-ups
  static constexpr const char* DAILY_CELEB_MISSIONS_POPUP = "DailyCelebMissionsPopup";

  static bool IsInHighRollersLounge() { return PlayState::isInHighRollersLounge; }  // also in one of its machines
  static bool IsHighRollersLoungeOpen() { return Instance && Instance->isHighRollersLoungeOpen; }
  void UpdateIsInLounge(bool state) { PlayState::isInHighRollersLounge = state; }
  void UpdateIsHighRollersLoungeOpen(bool state) { isHighRollersLoungeOpen = state; }

  void loadAndOpenHighRollersLounge();
  void loadAndOpenHighRollersDailyMissionsPopup();
  void OnPlayerClickedHandler(int playerId, Action<> beforeOpening = {});
  void ShowRewardsOfLogin();

  // The server is asked at once for the first subscriber, and again and again until the last has left.
  void SubscribeForCelebLeagueState(ICelebLeagueSubscriber& subscriber);
  void Unsubscribe(ICelebLeagueSubscriber& subscriber);
  void UpdateCelebLeagueStateDaily(bool isRoomFirstEnter, bool checkIfExist);
  void UpdateCelebLeagueStateDailyIn(float seconds);

  static void GetCelebChallengesData(Action<std::shared_ptr<objectLogic::CelebChallengesData>> onAnswer,
                                     Action<> onError = {});
  static void GetCelebExtraChallengesData(Action<std::shared_ptr<objectLogic::CelebExtraChallengesData>> onAnswer,
                                          Action<> onError = {});

 private:
  static constexpr const char *CELEB_LEAGUE_WINNER_POPUP = "CelebLeagueWinnerPopup", *USER_PROFILE = "UserProfile";
  static constexpr double CELEB_LEAGUE_REFRESH_INTERVAL = 30;

  void OnStart() override;
  void onUserRelogin() { UpdateIsInLounge(false); }
  void OnMovedScene(const std::string& scene);
  void onReceiveCelebLeagueScore(const Shared<objectLogic::CelebLeaguePendingRewards>& reward);
  void GetCelebLeagueStateDaily(const std::shared_ptr<objectLogic::CelebLeagueStateDailyResponse>& answer);

  Job UpdateCelebLeagueStateDailyInterval;
  bool isCurrentWeekData = false, isExist = false;
  bool isHighRollersLoungeOpen = false;
  std::vector<ICelebLeagueSubscriber*> _celebLeagueStateSubscribers;

  BOOST_DESCRIBE_CLASS(HighRollersLoungeListener, (Component), (), (), ())
};
