// What the balance comes to when everything that a spin has won is shown.
#pragma once

#include <cstdint>
#include <optional>

namespace objectLogic {
struct SpinResponse;
}

std::optional<std::int64_t> BalanceWithAllWins(const objectLogic::SpinResponse& answer);  // none: it names no number
