// Which pop-up a tap has led to, from that tap until the queue has it. Whatever arrives meanwhile comes after it.
#pragma once

#include "ui/Popup.h"

void Await(const PopupPtr& popup);
void StopAwaiting(const PopupPtr& popup);
bool IsAwaited(const PopupPtr& popup);  // or the player waits, and nobody knows yet for which one

// One of that name is up or waits in the queue. What waits there comes at once when the player taps for it.
bool IsUpOrComing(const std::string& name, bool isTappedFor);
