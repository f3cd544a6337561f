// A journey to a slot machine. Every machine of the stand-in server is played by the journeys of EveryMachineTest.cpp;
// its own file says what they can't know, and holds the tests of what is special about it.
#pragma once

#include "desk/game/slots/Dealer.h"
#include "journeys/Journey.h"

struct MachineGuide {
  // By feature, the pop-up or object that has to show for it. Those that all machines have are known.
  std::map<std::string, std::string> shows;
  std::vector<std::string> bonusGames;  // the features that wait at the server until they are played, beside "bonus"
  std::vector<std::string> taps;        // what a player taps that is no button of a pop-up
  std::vector<std::string> complaints;  // errors that the machine logs when a step of its bonus is refused
  std::string firstTap;                 // in a pop-up that stands before the machine

  static MachineGuide& Of(int machine);
};
#define GUIDE_TO_MACHINE(id, ...) [[maybe_unused]] static const auto& guideTo##id = MachineGuide::Of(id) = {__VA_ARGS__}

class MachineJourney : public Journey {
 protected:
  void StartAt(int machine, desk::CasinoSettings settings = Veteran());  // from the start until it can be played

  void Spin(const std::string& outcome);  // see desk::AskFor; until the server has answered
  void HoldSpinButton();                  // which starts auto-spin
  void WaitForReels();
  static void ForgetBets();  // as a game that is started anew
  // Taps whatever asks to be tapped, as a player would.
  void PlayUntil(const std::string& what, const std::function<bool()>& condition, double seconds = 400);
  void PlayToTheEnd();  // of all that the spin has brought
  void Play(const std::string& outcome);
  void Pick(const std::string& name);  // in a bonus game, where a tap does nothing while another is being answered

  bool Shows(const std::string& popupOrObject);
  static bool IsAtRest();
  bool OffersSpin();          // by its green button
  std::string OpenButtons();  // SPIN, bets, and the way home: those that take a tap
  static bool IsHeard(const std::string& clip);
  const engine::Json& Seat();  // as the server keeps it

  int machine = 0;

 private:
  void TapSomething();

  std::size_t _taps = 0;
};
