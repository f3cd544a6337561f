// What nobody may read in a log. The logger passes every line through here.
#pragma once

#include <string>
#include <string_view>

// The text with stars in place of tokens, password hashes, receipts and e-mail addresses, wherever JSON stands in it.
// That may be broken.
std::string MaskSecrets(std::string_view text);
