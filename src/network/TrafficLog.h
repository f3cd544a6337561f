// Tells developers what goes over the wire.
#pragma once

#include <string>
#include <string_view>

void LogTraffic(const std::string& heading, std::string_view json);
