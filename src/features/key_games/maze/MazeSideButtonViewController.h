// The maze in the side bar: its keys, its time, its widget inside a machine, and the key that flies to it.
#pragma once

#include "features/pets/machine/IncomingTreats.h"
#include "player/buttons/SideButtonBase.h"
#include "slots/engine/controls/RaiseYourBet.h"
#include "sound/SoundControl.h"

class DownloadSign;

namespace Features::Maze {

class MazeWidgetChallengesViewController;
class MazeWidgetViewController;

// Keeps no count, round or end time of its own but asks the service for them, so a change there
// needs a refresh here to be seen.
class MazeSideButtonViewController : public SideButtonBase {
 public:
  void InitButton(const Click& baseCallback, const Click& additionalCallback, const std::string& imageURL) override;
  void OnKeyReceived();
  Ref<Object> GetIncomingKeyParent() const { return _incomingKeyParent; }

 private:
  void OnCreated() override;
  void OnTapped(SideButtonBase&);
  void UpdateIndicatorBalance();
  void SetMazeSideButtonTimer();
  void OnTimerEnded();

  // InitButton starts just one of these two: the challenges widget if challenges are active,
  // otherwise the plain one.
  Ref<MazeWidgetViewController> _widgetViewController;
  Ref<MazeWidgetChallengesViewController> _widgetChallengesViewController;
  Ref<Text> _indicatorBalanceText;  // its parent is the badge
  Ref<Object> _incomingKeyParent;
  // Made in code by OnCreated, and therefore not among the described members below.
  Ref<DownloadSign> _downloadObject;
  // Shows while the bet is too low for the current round.
  Ref<RaiseYourBet> raiseYourBet;

  // Reflection sees only the members named here, so a field that is to be found by name must be
  // added to this list too.
  BOOST_DESCRIBE_CLASS(MazeSideButtonViewController, (SideButtonBase), (), (),
                       (_widgetViewController, _widgetChallengesViewController, _indicatorBalanceText,
                        _incomingKeyParent, raiseYourBet))
};

class MazeKeyIncomingExperience : public Vora::Pets::CookieIncomingExperience {
  void OnStart() override;

  SoundControlPtr _incomingKeyEffect;
  BOOST_DESCRIBE_CLASS(MazeKeyIncomingExperience, (Vora::Pets::CookieIncomingExperience), (), (), (_incomingKeyEffect))
};

}  // namespace Features::Maze
