// What the pick games have in common.
#pragma once

#include "records/slots/BonusGameRecords.h"
#include "ui/PopupBase.h"

namespace Picks {

using Answer = std::shared_ptr<objectLogic::SlotsBonusGameResponse>;
constexpr std::int64_t AlreadyPicked = -1;  // among the amounts of all boxes
constexpr double SecondsToTheEnd = 1.5;     // once all are open

void Announce(const Ref<Object>& game);
void FadeStart(const Ref<Object>& panel);  // which stood before the game
void ShowFirstTotal(const Ref<Text>& total, const AnyData& popupData);
void ShowMissingTotal(Text& total, const Answer& answer);  // if nothing has shown it yet
void Send(int index, Action<Answer> onAnswer);             // told none, however it fails
void SendAgain(int index, Action<Answer> onAnswer);        // the one that failed: the server may have taken it
bool IsLast(const Answer& answer);
bool HasAllAmounts(const Answer& answer);  // logs when it has not
void ShowEnd(PopupBase& game, const Ref<Object>& endTemplate, const Answer& answer);

// What a game ends with comes once the player has closed what he has opened over it. Then the game goes, too.
void EndWith(PopupBase& game, const PopupPtr& last);

}  // namespace Picks
