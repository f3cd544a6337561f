// Which pop-up a tap has led to, from that tap until the queue has it. Whatever arrives meanwhile comes after it.
#pragma once

#include "ui/Popup.h"

void Await(const PopupPtr& popup);
void StopAwaiting(const PopupPtr& popup);
bool IsAwaited(const PopupPtr& popup);  // or the player waits, and nobody knows yet for which one
