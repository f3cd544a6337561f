// A button that asks for something looks pressed until the answer is there, and soon shows the template WaitingSign: so
// the player sees that he was heard.
#pragma once

#include <functional>

#include "engine/scene/Object.h"

namespace engine {

// For whoever is called by a press: of another time, nothing happens.
void StayPressedUntil(std::function<bool()> isOver);
bool IsCalledByPress();
Ref<Object> LastPressed();                        // the button, as long as it is there
const std::vector<Ref<Object>>& LastPressedIn();  // what it stood on, though it may have gone

// A press means what stood on the button when the finger came down: other words on it, and it means nothing.
bool SaysTheSame(const class Button& button);

// What the fingers hold means something else by now, though it says the same: they count as lifted, without a tap. The
// one whose tap is being told has been lifted already.
void EndHeldTouches();

// The same sign for who asks without a button.
void ShowWaitOn(const Ref<Object>& object, std::function<bool()> isOver);

}  // namespace engine
