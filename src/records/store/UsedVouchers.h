// Sales that were fetched before may still name a voucher that the player has used up since.
#pragma once

#include <string>

namespace objectLogic {

struct Voucher;

void UseUpVoucher(const std::string& id);
bool IsUsedUp(const Voucher& voucher);

}  // namespace objectLogic
