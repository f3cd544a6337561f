// What is asked while one of these lives is of no concern to the player: no button stays pressed for it, and when its
// answer is lost, no pop-up tells of the connection.
#pragma once

#include "core/Meanwhile.h"

class NobodyWaits : public Meanwhile<NobodyWaits> {};
