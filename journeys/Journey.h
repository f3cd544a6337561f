// The whole game, started as the program starts it and played by taps against the stand-in server.
//
//   TEST_F(Journey, ThePiggyBankIsBroken) {
//     Start();
//     Tap("PiggyButton");
//     WaitForPopup("PIGGY");
//     Tap("_breakButton");
//   }
//
// Every journey ends with the same checks: see TearDown.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "desk/game/Casino.h"
#include "desk/game/Login.h"
#include "engine/scene/Game.h"
#include "journeys/Ear.h"

enum class AssetBundleControllerType : int;

class Journey : public testing::Test {
 public:
  static std::string Setting(const char* name);  // from the environment

 protected:
  Journey();
  ~Journey() override;
  void TearDown() override;

  // Who plays. At a quiet casino nothing comes up by itself but what the switches name.
  static desk::CasinoSettings Veteran(std::set<std::string> switches = {});
  static desk::CasinoSettings Newcomer(std::set<std::string> switches = {});

  // Prepare is for those who change the player or the server before the game starts; Start does it for the others.
  desk::Casino& Prepare(desk::CasinoSettings settings = Veteran());
  void Start(desk::CasinoSettings settings = Veteran());  // until the lobby is there
  desk::Player& Player() { return casino->GetPlayer(); }

  // These wait until it is so, and end the journey with the reason when it never is. On a slow line, where one answer
  // may need another, they wait three times as long.
  void WaitUntil(const std::string& what, const std::function<bool()>& condition, double seconds = 30);
  void WaitFor(const std::string& name, double seconds = 30);  // an object that shows
  void WaitUntilGone(const std::string& name, double seconds = 30);
  void WaitForPopup(const std::string& name, double seconds = 30);
  void WaitForPushes();  // until the game has heard all that the server has to say by itself
  void WaitForNoPopup(double seconds = 30);
  void WaitForPackage(AssetBundleControllerType package);  // before it is there, a tap may only fetch it
  void WaitForLobby(double seconds = 30);
  void WaitForText(const std::string& name, const std::string& text, double seconds = 30);
  void Tap(const std::string& name, double seconds = 15);  // as soon as it can be tapped
  void TapUntil(const std::string& name,
                const std::function<bool()>& hasLed);  // the first tap may only fetch a package
  void EnterMachine(int id);  // scrolls to its tile and taps it, until the machine can be played
  void LeaveMachine();
  void Run(double seconds);
  void TakeBreak(double seconds);  // the game is in the background

  void Provoke(const std::string& error);                   // errors that hold this text are expected
  void ExpectServersBalance(const std::string& when = {});  // the top bar counts up to the server's
  void Look(const std::string& screen);  // with ./test --pictures, a picture; each pop-up gets one by itself

  static bool IsInLobby();
  static bool TakesTouches();  // some button can be tapped
  static std::vector<std::string> NamesOfPopups();
  static std::string ShownBalance();  // as plain digits

  engine::TestGame game;
  desk::Server server{{.eventVersion = desk::EventVersion}};
  std::optional<desk::Casino> casino;
  std::vector<std::string> errors;
  bool mayLosePushes = false;  // as between two logins

 private:
  static double AtMost(double seconds);
  void Frame();
  void LookAtNewPopup();
  void CheckLetters();
  void CheckScreen();
  void CheckSounds();
  void CheckTraffic();

  Ear _ear;
  int _logHook = 0;
  std::vector<std::string> _provoked, _smallLetters;
  engine::Ref<engine::Object> _lastPopup;
  std::optional<double> _lookAtPopupAt;
};
