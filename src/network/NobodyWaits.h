// What is asked while one of these lives is of no concern to the player: no button stays pressed for it, and when its
// answer is lost, no pop-up tells of the connection.
#pragma once

#include "core/Meanwhile.h"
#include "engine/basics/Action.h"

class NobodyWaits : public Meanwhile<NobodyWaits> {
  using Meanwhile::Meanwhile;
};

// With each other question, until it is over: journeys look whether the player sees that he waits.
inline engine::Event<std::string, std::function<bool()>> OnPlayerWaits;
