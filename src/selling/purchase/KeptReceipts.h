// Receipts that the server has not answered yet. They outlive the game, in the protected store, so that nothing that
// was paid is lost.
#pragma once

#include <string>
#include <vector>

#include "engine/records/Record.h"

struct KeptReceipt {
  int player = 0;
  std::string productId, uniqID, receipt;
  BOOST_DESCRIBE_CLASS(KeptReceipt, (), (player, productId, uniqID, receipt), (), ())
};

namespace KeptReceipts {

// A payment may be approved days after it was begun, when somebody else plays on this device.
void RememberBuyer(int player, const std::string& uniqID);

std::vector<KeptReceipt> Of(int player);  // the oldest first
bool Keep(KeptReceipt receipt);           // for its buyer. False: it lasts only as long as the game runs
void Forget(const std::string& receipt);

}  // namespace KeptReceipts
