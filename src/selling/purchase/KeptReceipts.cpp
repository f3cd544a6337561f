#include "selling/purchase/KeptReceipts.h"

#include "core/GivenUpGame.h"
#include "core/Names.h"
#include "core/log.h"
#include "engine/basics/Guid.h"
#include "engine/platform/Preferences.h"
#include "engine/records/Record.h"
#include "services/playerSettings.h"

REGISTER_RECORD(KeptReceipt);

using config::playerSettings;

namespace KeptReceipts {
namespace {

constexpr const char* Key = "unanswered_receipts";
constexpr int UnpaidRemembered = 50, SettledRemembered = 100;
constexpr std::int64_t SecondsToApprove = 3 * 24 * 3600;

// What the device would not store, with a full disk, lasts at least while the game runs.
std::optional<std::string> unsaved;

std::vector<KeptReceipt> Read() {
  std::vector<KeptReceipt> purchases;
  if (std::string stored = unsaved ? *unsaved : ProtectedStore::Get(Key); !stored.empty())
    ReadRecord(stored, purchases);
  return purchases;
}

void ForgetOldest(std::vector<KeptReceipt>& purchases, int remembered, bool (*isOfKind)(const KeptReceipt&)) {
  for (auto count = std::ranges::count_if(purchases, isOfKind); count > remembered; --count)
    purchases.erase(std::ranges::find_if(purchases, isOfKind));
}

bool IsUnpaid(const KeptReceipt& purchase) {
  return purchase.receipt.empty();
}

void Write(std::vector<KeptReceipt> purchases) {
  ForgetOldest(purchases, UnpaidRemembered, &IsUnpaid);
  ForgetOldest(purchases, SettledRemembered, [](auto& purchase) { return purchase.isSettled; });
  std::string text = purchases.empty() ? "" : WriteRecord(purchases);
  text.empty() ? ProtectedStore::Delete(Key) : ProtectedStore::Set(Key, text);
  unsaved = ProtectedStore::Get(Key) == text ? std::nullopt : std::optional(text);
}

std::int64_t Now() {
  return std::chrono::floor<std::chrono::seconds>(Clock::Utc()).time_since_epoch().count();
}

// Receipts are long, and a settled one is only ever recognised.
std::string Mark(const std::string& receipt) {
  return Hash128::Of(receipt).ToText();
}

bool IsOf(const KeptReceipt& purchase, const std::string& receipt) {
  return purchase.receipt == (purchase.isSettled ? Mark(receipt) : receipt);
}

}  // namespace

void Keep(KeptReceipt purchase) {
  auto purchases = Read();
  purchases.push_back(std::move(purchase));
  Write(purchases);
}

void Forget(const std::string& productId, const std::string& uniqID) {
  auto purchases = Read();
  auto found = std::ranges::find_if(purchases, [&](auto& each) {
    return IsUnpaid(each) && each.productId == productId &&
           (uniqID.empty() ? each.waitsUntil > 0 : each.uniqID == uniqID);
  });
  if (found == purchases.end()) return;
  purchases.erase(found);
  Write(std::move(purchases));
}

void Waits(const std::string& uniqID) {
  auto purchases = Read();
  for (auto& each : purchases)
    if (IsUnpaid(each) && each.uniqID == uniqID) each.waitsUntil = Now() + SecondsToApprove;
  Write(purchases);
}

bool IsOpen(int player, const std::string& soldOnce) {
  return !soldOnce.empty() && std::ranges::any_of(Read(), [&](auto& each) {
    return each.player == player && each.soldOnce == soldOnce && !each.isSettled &&
           (!IsUnpaid(each) || each.waitsUntil > Now());
  });
}

void PassOn(int player, int heir) {
  auto purchases = Read();
  PassOnKept(purchases, player, heir);
  Write(std::move(purchases));
}

void BeginLogin(int player) {
  auto purchases = Read();
  TakeOverKept(purchases, player);
  Write(std::move(purchases));
}

KeptReceipt Pay(const StoreProduct& payment, const std::string& runningID, int player) {
  auto purchases = Read();
  auto found = std::ranges::find_if(purchases, [&](auto& each) { return IsOf(each, payment.receipt); });
  if (found != purchases.end()) return *found;

  auto isPaid = [&](const std::string& uniqID) {
    return std::ranges::any_of(purchases, [&](auto& each) { return each.uniqID == uniqID && !IsUnpaid(each); });
  };
  std::string named = isPaid(payment.payload) ? "" : payment.payload;
  auto find = [&](auto fits) {
    if (found == purchases.end())
      found = std::ranges::find_if(purchases, [&](auto& each) {
        return IsUnpaid(each) && fits(each) && (!named.empty() || each.productId == payment.id);
      });
  };
  find([&](auto& each) { return each.uniqID == (named.empty() ? runningID : named); });
  if (named.empty()) find([](auto&) { return true; });
  if (found == purchases.end()) {
    if (named.empty() && !playerSettings::IsUserUniqIdForRestore(payment.id, ""))  // an earlier version's
      named = playerSettings::getUserUniqIdForRestore(payment.id);
    found = purchases.insert(found, {.player = player, .productId = payment.id, .uniqID = isPaid(named) ? "" : named});
  }
  found->receipt = payment.receipt;
  if (runningID.empty() || runningID != found->uniqID) log::Error("Uniq ID {0} for restore", found->uniqID);
  auto purchase = *found;
  Write(std::move(purchases));
  return purchase;
}

std::vector<KeptReceipt> Of(int player) {
  auto purchases = Read();
  std::erase_if(purchases, [&](auto& each) { return each.player != player || IsUnpaid(each) || each.isSettled; });
  return purchases;
}

void Settle(const std::string& receipt) {
  auto purchases = Read();
  for (auto& each : purchases) {
    if (!IsOf(each, receipt) || each.isSettled) continue;
    each.isSettled = true;
    each.receipt = Mark(receipt);
  }
  Write(std::move(purchases));
}

}  // namespace KeptReceipts
