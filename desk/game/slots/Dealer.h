// Deals the spins and bonus rounds of all machines, and takes wishes.
//
// Features hear of each spin through Casino::OnSpin, and through Casino::OnWin of what bonus games pay, too.
// Machines add to the documents "machines" (the catalogue) and "game data" through Casino::OnDocument.
#pragma once

namespace desk {

class Player;

// Queues the outcome of a coming spin: "nothing", "win", one of the machine's features ("big win", "free spins",
// "bonus", "jackpot", "jackpot 2" for the second smallest, ...), or several joined by "+". At a quiet casino all other
// spins come without a feature, unless its switch "slotFeatures" is on. With a "?" at its end, an outcome that can't
// come just now is no fault.
void AskFor(Player& player, const std::string& outcome);

}  // namespace desk
