// Tells developers what goes over the wire, without what nobody may read.
#pragma once

#include <string>
#include <string_view>

void LogTraffic(const std::string& heading, std::string_view json);

// The JSON text with stars in place of tokens, password hashes, receipts and e-mail addresses. It may be broken.
std::string MaskSecrets(std::string_view json);
