#include "records/store/UsedVouchers.h"

#include <set>

#include "core/OfLogin.h"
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

}  // namespace objectLogic
