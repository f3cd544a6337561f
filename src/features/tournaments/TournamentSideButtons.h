// The buttons that open a machine's tournament: a countdown, and a caption that changes every few seconds.
#pragma once

#include "engine/motion/Job.h"
#include "player/buttons/SideButtonBase.h"

// Declares a button whose caption rotates while a tournament is on, split into a shared base and
// two kinds of button. The base has the interval and the job for the rotation, and leaves what to
// show to two pure hooks. Each button answers them in its own way: ShowNextCaption goes to the
// method that picks the next state, and ShowEnded goes straight to changeTextState with ENDED.
class TournamentTicker : public SideButtonBase {
 protected:
  void OnCreated() override;
  virtual void ShowNextCaption() = 0;
  virtual void ShowEnded() = 0;

 private:
  void OnTournamentStarted(std::int64_t time);
  void OnTournamentEnded();

  float refreshTextInterval = 5;
  Job textSwitchJob;
  BOOST_DESCRIBE_CLASS(TournamentTicker, (SideButtonBase), (), (), (refreshTextInterval))
};

class TournamentSideButton : public TournamentTicker {
 public:
  enum class TextState { NONE, WIN_TO_RANK, RANK, ENDED };

  void OnButtonClickedHandler() override;

 private:
  void ShowNextCaption() override { randomChangeState(); }
  void ShowEnded() override { changeTextState(TextState::ENDED); }
  void randomChangeState();
  void changeTextState(TextState newTextState);

  Ref<engine::Text> Text;
  BOOST_DESCRIBE_CLASS(TournamentSideButton, (TournamentTicker), (), (), (Text))
};

// In a wild tournament coins make points: its button also tells how many.
class WildTournamentSideButton : public TournamentTicker {
 public:
  // Has FACTOR_DESCRIPTION on top of the plain button's states. The two enums are separate types,
  // so a state of one button can't be passed to the other.
  enum class TextState { NONE, WIN_TO_RANK, RANK, FACTOR_DESCRIPTION, ENDED };

  void SetTournamentData(const std::shared_ptr<objectLogic::convertableObjects>& answer) override;

 private:
  void ShowNextCaption() override { SetState(); }
  void ShowEnded() override { changeTextState(TextState::ENDED); }
  void SetState();
  void changeTextState(TextState newTextState);
  void ShowOnly(const Ref<Text>& label, const std::string& caption);

  Ref<Text> _textWithIcon, _textFull;
  std::int64_t _playerCMFactor = 0, _playerScoreFactor = 0;
  BOOST_DESCRIBE_CLASS(WildTournamentSideButton, (TournamentTicker), (), (), (_textWithIcon, _textFull))
};
