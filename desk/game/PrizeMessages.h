// How the stand-in server's features give prizes. Coins and boosts of experience are booked here; a feature books its
// own gift type, and completes the message, with casino.OnDocument("prize message", ...).
//
//   SendPrizes(casino, {CoinsPrize(5000), MultiXPPrize(2, 1)}, "spinOfFortune");
#pragma once

#include "desk/game/Casino.h"

namespace desk {

Json MultiXPPrize(int multiplier, int hours);
Json FreeSpinsPrize(int machine, int spins);  // who takes it is led there
std::int64_t XPMultiplier(Player& player);    // of the boost that runs; 1: none

// The player has the prize from now on. Gives the message that says so, for a feature's own answer.
Json GrantPrize(Casino& casino, Json prize, const std::string& couponSource);
// Grants them, and pushes their messages down the game's prize chain, later if a screen is to come first. Gives
// these.
Json::List SendPrizes(Casino& casino, const Json::List& prizes, const std::string& couponSource, double seconds = 0);
// Each waits in the inbox, with a word of what it is for: for what its event's end has left over.
void SendLetters(Casino& casino, const Json::List& prizes, const std::string& title, const std::string& text);
// Pays the coins among them, sends the others, and answers as most collects do.
Json::Object GivePrizes(Casino& casino, const Json::List& prizes, const std::string& couponSource, double seconds = 0);

}  // namespace desk
