// What the bonus games share whose outcome the server draws in one go: a wheel, a box, a bottle, a crystal ball.
#pragma once

#include "engine/motion/Tween.h"
#include "records/slots/BonusGameRecords.h"
#include "ui/PopupBase.h"

namespace DrawnBonus {

using Answer = std::shared_ptr<objectLogic::SlotsBonusGameSelectionResponse>;
constexpr const char* WrongType = "SPIN BONUS SELECTOR REEL response not of type freeSpinsSelectResponse";

// A bonus that goes on from an earlier visit finds the machine in the mode of re-spins, which these games never end.
void LeaveBonusMode();
void Ask(Action<Answer> onAnswer);  // told none, however it fails

// To an angle that may lie several turns away.
Tween TurnWheel(const Ref<Object>& wheel, float degrees);

// Marks the meters as won in a bonus game, and wraps them as a jackpot's pop-up wants them.
Shared<objectLogic::JackpotObject> JackpotOf(const Answer& answer, const Shared<objectLogic::personalJackpot>& meters);

// The game ends with these pop-ups.
void ShowJackpot(PopupBase& game, const Ref<Object>& popup, AnyData jackpot);
void ShowFreeSpins(PopupBase& game, const Ref<Object>& popup, const Answer& answer, std::string description = {});

}  // namespace DrawnBonus
