/*
 * Remembers on the device which purchases were begun, paid and settled, so that a payment can be
 * matched to its player and id later. A begun purchase has no receipt; Pay adds it, and Settle
 * replaces it with a hash. ReceiptList holds the rules, while each function of KeptReceipts loads
 * the list into a Stored, acts on it and writes it back when that is destroyed. Two Stored objects
 * must not overlap, or the last to end overwrites what the other changed.
 */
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

namespace {

// Three days, or 259200 seconds. After that an unpaid purchase no longer counts as open, but a
// payment can still find it.
constexpr std::int64_t SecondsToApprove = 3 * 24 * 3600;

bool IsUnpaid(const KeptReceipt& purchase) {
  return purchase.receipt.empty();
}

std::int64_t Now() {
  return std::chrono::floor<std::chrono::seconds>(Clock::Utc()).time_since_epoch().count();
}

// Receipts are long, and a settled one is only ever recognised.
std::string Mark(const std::string& receipt) {
  return Hash128::Of(receipt).ToText();
}

// A settled entry holds only the hash, so the receipt is hashed too before the two are compared.
bool IsOf(const KeptReceipt& purchase, const std::string& receipt) {
  return purchase.receipt == (purchase.isSettled ? Mark(receipt) : receipt);
}

// Picks the likeliest unpaid entry for a product when no id names it. The running purchase ranks
// 2, one still within its waiting time 1, any other 0, and the later of two equals wins: ranks 1,
// 0, 1 give the third.
auto FindUnnamed(std::vector<KeptReceipt>& purchases, const std::string& productId, const std::string& runningID) {
  auto likeliest = purchases.end();
  auto chance = [&](auto& each) { return each.uniqID == runningID ? 2 : each.waitsUntil > Now() ? 1 : 0; };
  for (auto each = purchases.begin(); each != purchases.end(); ++each)
    if (IsUnpaid(*each) && each->productId == productId &&
        (likeliest == purchases.end() || chance(*each) >= chance(*likeliest)))
      likeliest = each;
  return likeliest;
}

}  // namespace

void ReceiptList::Waits(const std::string& uniqID) {
  for (auto& each : purchases)
    if (IsUnpaid(each) && each.uniqID == uniqID) each.waitsUntil = Now() + SecondsToApprove;
}

void ReceiptList::Forget(const std::string& productId, const std::string& runningID) {
  // Uses the same choice as Pay, so a failed purchase drops the entry that a payment without an id
  // would have taken.
  if (auto found = FindUnnamed(purchases, productId, runningID); found != purchases.end()) purchases.erase(found);
}

KeptReceipt ReceiptList::Pay(const StoreProduct& payment, const std::string& runningID, int player) {
  // An entry that wasn't begun here counts as paid only for the player it was told to. Another
  // player can therefore still be given the same receipt.
  auto isPaid = [&](auto& each) { return !IsUnpaid(each) && (!each.isFromElsewhere || each.player == player); };
  auto isPaidID = [&](const std::string& uniqID) {
    return std::ranges::any_of(purchases, [&](auto& each) { return isPaid(each) && each.uniqID == uniqID; });
  };
  bool wasTold = false;  // to another player, who hadn't begun it: then nobody has begun it here
  for (auto& each : purchases) {
    if (IsUnpaid(each) || !IsOf(each, payment.receipt)) continue;
    // The platform may report a payment again: the entry is returned unchanged, even if it is
    // settled.
    if (isPaid(each)) return each;
    wasTold = true;
  }

  // An id that already belongs to a paid entry can't stand for a second payment, so the product
  // has to decide instead.
  std::string named = isPaidID(payment.payload) ? "" : payment.payload;
  auto found = purchases.end();
  if (!named.empty())
    found = std::ranges::find_if(purchases, [&](auto& each) { return IsUnpaid(each) && each.uniqID == named; });
  else if (!wasTold)
    found = FindUnnamed(purchases, payment.id, runningID);
  if (found == purchases.end()) {
    if (named.empty() && !playerSettings::IsUserUniqIdForRestore(payment.id, ""))  // an earlier version's
      named = playerSettings::getUserUniqIdForRestore(payment.id);
    found = purchases.insert(
        found,
        {.player = player, .productId = payment.id, .uniqID = isPaidID(named) ? "" : named, .isFromElsewhere = true});
  }
  found->receipt = payment.receipt;
  return *found;
}

std::vector<KeptReceipt> ReceiptList::Of(int player) const {
  auto waiting = purchases;
  std::erase_if(waiting, [&](auto& each) { return each.player != player || IsUnpaid(each) || each.isSettled; });
  return waiting;
}

bool ReceiptList::Settle(const std::string& receipt, int player, bool isDelivered) {
  bool isOver = isDelivered;
  for (auto& each : purchases) {
    // A refusal closes only this player's entries, a delivery those of every player with this
    // receipt.
    if (!IsOf(each, receipt) || each.isSettled || (!isDelivered && each.player != player)) continue;
    // From now on the entry counts as paid for everybody, so Pay gives it to any player who brings
    // this receipt again.
    if (isDelivered) each.isFromElsewhere = false;
    isOver |= !each.isFromElsewhere;
    each.isSettled = true;
    // The hash and isSettled have to change together, because IsOf compares by that flag.
    each.receipt = Mark(receipt);
  }
  return isOver;
}

namespace KeptReceipts {
namespace {

constexpr const char* Key = "unanswered_receipts";
constexpr int UnpaidRemembered = 50, SettledRemembered = 100;

// What the device would not store, with a full disk, lasts at least while the game runs.
std::optional<std::string> unsaved;

// Erases from the front of the list: of 103 settled entries with 100 allowed, the first three go.
// Paid entries that aren't settled belong to neither kind and are never dropped here.
void ForgetOldest(std::vector<KeptReceipt>& purchases, int remembered, bool (*isOfKind)(const KeptReceipt&)) {
  for (auto count = std::ranges::count_if(purchases, isOfKind); count > remembered; --count)
    purchases.erase(std::ranges::find_if(purchases, isOfKind));
}

// For one deed: Stored().Keep(purchase). What that changes is written at its end.
class Stored : public ReceiptList {
 public:
  Stored() : _text(unsaved ? *unsaved : ProtectedStore::Get(Key)) {
    if (!_text.empty()) ReadRecord(_text, purchases);
  }
  ~Stored() {
    ForgetOldest(purchases, UnpaidRemembered, &IsUnpaid);
    ForgetOldest(purchases, SettledRemembered, [](auto& purchase) { return purchase.isSettled; });
    std::string text = purchases.empty() ? "" : WriteRecord(purchases);
    // An unchanged list isn't written again, unless an earlier write is still owed.
    if (text == _text && !unsaved) return;
    text.empty() ? ProtectedStore::Delete(Key) : ProtectedStore::Set(Key, text);
    // Reading it back shows whether the device has really stored the text. If not, unsaved keeps
    // it and the next Stored starts from there.
    unsaved = ProtectedStore::Get(Key) == text ? std::nullopt : std::optional(text);
  }

 private:
  const std::string _text;
};

}  // namespace

void Keep(KeptReceipt purchase) {
  Stored().Keep(std::move(purchase));
}
void Waits(const std::string& uniqID) {
  Stored().Waits(uniqID);
}
void Forget(const std::string& productId, const std::string& runningID) {
  Stored().Forget(productId, runningID);
}
KeptReceipt Pay(const StoreProduct& payment, const std::string& runningID, int player) {
  Stored list;
  // This has to be asked before Pay, which enters the receipt and would make it look known.
  bool isNew = std::ranges::none_of(list.purchases, [&](auto& each) { return IsOf(each, payment.receipt); });
  auto purchase = list.Pay(payment, runningID, player);
  if (isNew && (runningID.empty() || runningID != purchase.uniqID))
    log::Error("Uniq ID {0} for restore", purchase.uniqID);
  return purchase;
}
std::vector<KeptReceipt> Of(int player) {
  return Stored().Of(player);
}
bool Settle(const std::string& receipt, int player, bool isDelivered) {
  return Stored().Settle(receipt, player, isDelivered);
}

bool IsOpen(int player, const std::string& soldOnce) {
  // A paid purchase stays open until it is settled, however long that takes, an unpaid one only
  // while its waiting time runs.
  return !soldOnce.empty() && std::ranges::any_of(Stored().purchases, [&](auto& each) {
    return each.player == player && each.soldOnce == soldOnce && !each.isSettled &&
           (!IsUnpaid(each) || each.waitsUntil > Now());
  });
}

void PassOn(int player, int heir) {
  // The list needs a name here, so that it lives to the end of the function and is written after
  // PassOnKept has changed it.
  Stored list;
  PassOnKept(list.purchases, player, heir);
}

void BeginLogin(int player) {
  Stored list;
  TakeOverKept(list.purchases, player);
}

}  // namespace KeptReceipts
