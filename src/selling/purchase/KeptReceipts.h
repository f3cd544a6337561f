// The purchases of this device, from the moment the platform is asked for the money until the server has given its
// verdict. They outlive the game, in the protected store, so that nothing that was paid is lost or counts twice.
#pragma once

#include <string>
#include <vector>

#include "engine/platform/OutsideServices.h"

struct KeptReceipt {
  int player = 0;
  std::string productId, uniqID;  // no id: begun on another device
  std::string receipt;            // none: not paid yet
  std::string soldOnce;           // names what the player can have once
  std::int64_t waitsUntil = 0;    // for somebody's approval; in seconds since 1970
  bool isSettled = false;
  int heir = 0;  // the player's other game, if it is the one that goes on
  BOOST_DESCRIBE_CLASS(KeptReceipt, (), (player, productId, uniqID, receipt, soldOnce, waitsUntil, isSettled, heir), (),
                       ())
};

namespace KeptReceipts {

void Keep(KeptReceipt purchase);
void Waits(const std::string& uniqID);  // it may be paid later; nobody approves one after some days
void Forget(const std::string& productId, const std::string& uniqID = {});  // it won't be paid; no id: one that waits
bool IsOpen(int player, const std::string& soldOnce);

// For core/GivenUpGame.h.
void PassOn(int player, int heir);
void BeginLogin(int player);

// Finds the purchase that was paid: the one that the platform names, else the running one, else the oldest unpaid one
// of that product. A payment that comes again finds its own.
KeptReceipt Pay(const engine::StoreProduct& payment, const std::string& runningID, int player);

std::vector<KeptReceipt> Of(int player);  // paid, and without a verdict; the oldest first
void Settle(const std::string& receipt);

}  // namespace KeptReceipts
