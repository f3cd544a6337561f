// Fetches what is only looked at or heard. A connection that is lost for a moment takes no picture, no face and no tune
// away until the next login: it is asked for again.
#pragma once

#include <string>

#include "engine/network/Http.h"

void FetchFile(const std::string& address, const engine::Action<const engine::HttpAnswer&>& done);
void FetchAhead(const std::string& address);  // for somebody who asks for it soon, once another file is there
