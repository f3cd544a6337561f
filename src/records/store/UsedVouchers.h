// Sales that were fetched before may still name a voucher that the player has used up since. One that has ended stays
// in the player's list until the next login.
#pragma once

#include <string>
#include <vector>

#include "engine/records/Shared.h"

namespace objectLogic {

struct Voucher;

void UseUpVoucher(const std::string& id);
bool IsUsedUp(const Voucher& voucher);
bool HasEnded(const Voucher& voucher);
engine::Shared<Voucher> FirstRunning(const std::vector<engine::Shared<Voucher>>& vouchers);

}  // namespace objectLogic
