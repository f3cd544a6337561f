// Greets the player at the survivor tournament with its rules and prizes, or tells them when the next one opens.
#pragma once

#include "engine/text/Text.h"
#include "features/survivor/SurvivorPopup.h"
#include "player/prizes/PrizeCell.h"
#include "ui/widgets/VoraButton.h"

namespace Vora::TournamentRoyal {

// What one rank wins.
class TournamentRoyalPrizeItem : public Component {
 public:
  void SetTitle(int index);  // 0 is "1st"
  // Taken by value, because the coins are split off and the list is resized to fit the cells. An
  // empty list hides the whole item.
  void SetupPrize(AvailablePrizesUtils::Prizes gifts);

 private:
  void SetMainCoinPrize(const AvailablePrizesUtils::Prize& coins) { _mainCoinAP->Show(coins); }  // none hides it
  // The index is not checked; it must be below APCount().
  void SetAP(size_t index, const AvailablePrizesUtils::Prize& gift) { _ap[index]->Show(gift); }
  size_t APCount() const { return _ap.size(); }

  Ref<Text> _title;
  Ref<PrizeCell> _mainCoinAP;
  // The number of cells limits how many gifts besides the coins can be seen. It may be empty.
  std::vector<Ref<PrizeCell>> _ap;

  BOOST_DESCRIBE_CLASS(TournamentRoyalPrizeItem, (Component), (), (), (_title, _mainCoinAP, _ap))
};

// Its views are states of one animator, entered by triggers. No field remembers which view is up,
// so the handlers decide by the tournament's status and by _isClosing.
class TournamentRoyalWelcomePopup : public SurvivorPopup {
 public:
  // {0} is the number of circles. SetupInfo fills this and the duration, SetupPrizeInfo the ranks.
  static constexpr const char* FIREZONE_AMOUNT_FORMAT = "Be the last\n survivor of all\n {0} Fire-Zones!";
  static constexpr const char* DURATION_FORMAT = "<color=#FFE400>{0} Min. <color=#331B0E>to\nrule them all!";
  static constexpr const char* RANK_FORMAT = "Ranks #{0}-#{1}\nwill earn\nsmall Rewards!";

  void initPopup(const AnyData& data) override;
  // Also bound directly to the event for leaving the tournament's machine, so it has to work from
  // whichever view is up.
  void ClosePopup() override { CloseWith("RoyaleSurvivor_JoinPopup_Outro"); }

 private:
  // The triggers must match the names in the animator, as they are passed on as plain text.
  static constexpr const char *StartStartedTrigger = "StartStarted", *StartInfoTrigger = "WelcomePopup";
  static constexpr const char* TournamentStartedNoJoinTrigger = "TournamentStarted";

  void ShowFirstView();
  void PlayerJoinedTournament();
  void SetTournamentStartedNoJoin();
  void OnTournamentStarted();
  void OnTournamentEnded();
  void PlayMusicOnSlotReady();
  void PlayBackgroundThemeMusic() { PlayTheme(_welcomeRoyalSurvivorTheme); }
  void PlayInfoMusic() { PlayTheme(_infoRoyalSurvivorTheme); }

  // Calls write once at once and then each second, replacing what ran in job before.
  void EverySecond(Job& job, void (TournamentRoyalWelcomePopup::*write)());
  // This and NextTournamentRoutine use the same job on purpose: only one of the two labels ticks
  // at a time.
  void TournamentStartsRoutine() { EverySecond(_countdown, &TournamentRoyalWelcomePopup::SetStartLabel); }
  void NextTournamentRoutine() { EverySecond(_countdown, &TournamentRoyalWelcomePopup::SetHeaderLabel); }
  void UpdateCapacityLabel();
  void SetStartLabel();
  // More than a label: it closes the pop-up when the awaited tournament has opened for a player
  // who has not joined.
  void SetHeaderLabel();
  void SetupInfo();
  void SetupPrizeInfo();

  void OnJoinClicked();
  void OnStartClicked();
  void OnRemindToggle();
  void OnSignUpClicked();
  void OnCloseClicked();

  Ref<Animator> _animatorReminderToggle;
  Ref<VoraButton> _closeButton, _signUpButton, _startButton, _joinButton, _remindToggle;
  Ref<Text> _timerLabel, _capacityLabel, _startLabel;
  Ref<Text> _rankRewardInfoLabel, _firezoneAmountInfoLabel, _durationInfoLabel;
  // The first shows the top rank. The second is copied for each further rank that is shown.
  Ref<TournamentRoyalPrizeItem> _1stPrizeItem, _otherPrizeItem;
  SoundControlPtr _welcomeRoyalSurvivorTheme, _joinButtonClickSound, _infoRoyalSurvivorTheme, _startButtonClickSound;
  // A player who signs up without touching the switch is reminded.
  bool _isSetToRemind = true;
  // Kept apart, so that a change of view replaces the countdown but leaves the seat count running.
  Job _capacity, _countdown;

  // Only fields named here can be found through the description, so a new reference or sound must
  // be added to the list. The reminder flag and the jobs are run-time state and stay out.
  BOOST_DESCRIBE_CLASS(TournamentRoyalWelcomePopup, (SurvivorPopup), (), (),
                       (_animatorReminderToggle, _closeButton, _signUpButton, _startButton, _joinButton, _remindToggle,
                        _timerLabel, _capacityLabel, _startLabel, _rankRewardInfoLabel, _firezoneAmountInfoLabel,
                        _durationInfoLabel, _1stPrizeItem, _otherPrizeItem, _welcomeRoyalSurvivorTheme,
                        _joinButtonClickSound, _infoRoyalSurvivorTheme, _startButtonClickSound))
};

// A new tournament has opened, for who asked to be told.
class TournamentRoyalReminderPopup : public SurvivorPopup {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override { CloseWith("RoyaleSurvivor_JoinPopup_Outro"); }

 private:
  // This and OnTournamentStarted both stop when the pop-up is closing, so whichever comes first
  // decides between joining now and being told of the next tournament.
  void OnJoinClicked();
  void OnTournamentStarted();

  // _closePopup is the button; its press calls the method ClosePopup.
  Ref<VoraButton> _joinButton, _closePopup;
  SoundControlPtr _welcomeRoyalSurvivorTheme, _joinButtonClickSound;

  BOOST_DESCRIBE_CLASS(TournamentRoyalReminderPopup, (SurvivorPopup), (), (),
                       (_joinButton, _closePopup, _welcomeRoyalSurvivorTheme, _joinButtonClickSound))
};

}  // namespace Vora::TournamentRoyal
