// What the pick games have in common.
#pragma once

#include "records/slots/BonusGameRecords.h"
#include "ui/Popup.h"

namespace Picks {

using Answer = std::shared_ptr<objectLogic::SlotsBonusGameResponse>;
constexpr std::int64_t AlreadyPicked = -1;  // among the amounts of all boxes
constexpr double SecondsToTheEnd = 1.5;     // once all are open

void Announce(const Ref<Object>& game);
void ShowFirstTotal(Text& total, const AnyData& popupData);
void Send(int index, Action<Answer> onAnswer);  // told none, however it fails
bool IsLast(const Answer& answer);
bool HasAllAmounts(const Answer& answer);  // logs when it has not
void ShowEnd(const Ref<Object>& game, const Ref<Object>& endTemplate, const Answer& answer);

}  // namespace Picks
