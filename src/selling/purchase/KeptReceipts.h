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
  int heir = 0;                  // the player's other game, if it is the one that goes on
  bool isFromElsewhere = false;  // nobody has begun it here: it may be another player's, until the server delivers it
  BOOST_DESCRIBE_CLASS(KeptReceipt, (),
                       (player, productId, uniqID, receipt, soldOnce, waitsUntil, isSettled, heir, isFromElsewhere), (),
                       ())
};

// Finds out which purchase the platform speaks of. Without a name it is the running one. While none runs, it is the
// last one of that product that waits, else the last one that is unpaid: older ones may have been broken off without a
// word.
struct ReceiptList {
  std::vector<KeptReceipt> purchases;

  void Keep(KeptReceipt purchase) { purchases.push_back(std::move(purchase)); }
  void Waits(const std::string& uniqID);  // it may be paid later; nobody approves one after some days
  void Forget(const std::string& productId, const std::string& runningID);  // it won't be paid
  // Gives the purchase that was paid. A payment that comes again finds its own.
  KeptReceipt Pay(const engine::StoreProduct& payment, const std::string& runningID, int player);
  std::vector<KeptReceipt> Of(int player) const;  // paid, and without a verdict; the oldest first
  // The server has given its verdict. False: another player may have paid, so the platform has to tell of it again.
  bool Settle(const std::string& receipt, int player, bool isDelivered);
};

// The list of this device.
namespace KeptReceipts {

void Keep(KeptReceipt purchase);
void Waits(const std::string& uniqID);
void Forget(const std::string& productId, const std::string& runningID);
KeptReceipt Pay(const engine::StoreProduct& payment, const std::string& runningID, int player);
std::vector<KeptReceipt> Of(int player);
bool Settle(const std::string& receipt, int player, bool isDelivered);
bool IsOpen(int player, const std::string& soldOnce);

// For core/GivenUpGame.h.
void PassOn(int player, int heir);
void BeginLogin(int player);

}  // namespace KeptReceipts
