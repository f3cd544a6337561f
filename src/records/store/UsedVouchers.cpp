/*
 * Remembers the ids of used vouchers in one set, and tells which vouchers have ended or are still
 * running.
 */
#include "records/store/UsedVouchers.h"

#include <set>

#include "core/OfLogin.h"
#include "core/TimeLeft.h"
#include "records/store/StoreRecords.h"

namespace objectLogic {
namespace {
OfLogin<std::set<std::string>> usedUp;
}

void UseUpVoucher(const std::string& id) {
  usedUp->insert(id);
}

bool IsUsedUp(const Voucher& voucher) {
  return usedUp->contains(voucher.id);
}

bool HasEnded(const Voucher& voucher) {
  // A voucher without an end date never ends; one with exactly 0 milliseconds left already has.
  return voucher.endDate && MillisecondsUntil(voucher.endDate) <= 0;
}

Shared<Voucher> FirstRunning(const std::vector<Shared<Voucher>>& vouchers) {
  // Null entries are passed over. IsUsedUp is not asked here, so the voucher found may be a used
  // one.
  auto found = std::ranges::find_if(vouchers, [](auto& each) { return each && !HasEnded(*each); });
  return found == vouchers.end() ? nullptr : *found;
}

}  // namespace objectLogic
