// Who may take the screen, and when: the table of "The road of a pop-up" in docs/roads.md. Whoever opens a pop-up
// needn't ask what goes on: PopupManager asks here whenever the screen comes free.
#pragma once

#include "core/Meanwhile.h"
#include "ui/Popup.h"

enum class Asker {
  Game,     // nobody: news, a prize, a sale
  Machine,  // a spin has won it
  Player    // he has tapped for it
};

// What goes on where the player is.
struct Moment {
  bool isPageUp = false;
  bool doesPlayerWait = false;  // for what he has tapped for
  bool isSpinOn = false;        // until its wins are shown
  bool hadPageLately = false;   // in auto-spin
  bool isFeatureOn = false;     // free spins, or what goes on by itself like them
  bool isTournamentOn = false;  // in a survivor's machine every second counts
  bool isOnTheWay = false;      // into another scene; or an advert plays

  static Moment Now();
};

enum class Turn { Now, AfterPage, AfterWait, AfterSpin, AfterMoreSpins, AfterFeature, AfterTournament };  // ever longer

Turn TurnOf(Asker asker, const Moment& moment);
Turn TurnOf(const PopupPtr& popup, const Moment& moment);
bool MayComeOverPage(const PopupPtr& popup);  // what a page brings, or needs no free screen

// The machine has the screen, or its pop-up: nobody is led away from it.
bool IsMachineShowing();

// A machine lets pop-ups come though the spin isn't over.
class SpinMakesRoom : public Meanwhile<SpinMakesRoom> {
  using Meanwhile::Meanwhile;
};

// ---- Who has asked. The player, only as long as he stays where he was.

void SetAsker(const PopupPtr& popup, Asker asker);
Asker AskerOf(const PopupPtr& popup);
bool IsTappedFor(const PopupPtr& popup);
bool IsWon(const PopupPtr& popup);
bool IsAskedFor(const PopupPtr& popup);  // at this moment: within a press, or while the player waits for it

PopupPtr Won(PopupPtr popup);     // a prize: it comes before what is merely new
PopupPtr Urgent(PopupPtr popup);  // some spins later it would be too late: auto-spin lets it come at once

// What a tap has led to, until the queue has it. Whatever arrives meanwhile comes after it.
void Await(const PopupPtr& popup);
void StopAwaiting(const PopupPtr& popup);

// The player has come to a page. What has waited to be opened over the one before comes once he leaves it.
void ComeBefore(const std::vector<PopupPtr>& waiting, const PopupPtr& page);
bool IsUp(const std::weak_ptr<Popup>& request);

// One of that name is up or waits in the queue. What waits there comes at once when the player taps for it.
bool IsUpOrComing(const std::string& name, bool isTappedFor);

// ---- What closes. A tap for something else clears the screen, and all that waits comes after it, but for what is
// passing: sales and adverts, pages that greet the player, and what he had tapped for before.

PopupPtr Passing(PopupPtr popup);             // is one of them from now on
void KeepFromPassing(const PopupPtr& popup);  // something is won in it
bool IsPassing(const PopupPtr& popup);
void KeepInTheWay(const PopupPtr& popup);  // it tells of the connection, or of the account: it waits for its answer
bool StaysInTheWay(const PopupPtr& popup);
void MakeWayForTapped();
bool IsMakingWay();  // the screen is being cleared
