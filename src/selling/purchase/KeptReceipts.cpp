#include "selling/purchase/KeptReceipts.h"

#include "core/Names.h"
#include "engine/platform/Preferences.h"

REGISTER_RECORD(KeptReceipt);

namespace KeptReceipts {
namespace {

constexpr const char* Key = "unanswered_receipts";
constexpr int BuyersRemembered = 50;

// What the device would not store, with a full disk, is at least sent while the game runs.
std::optional<std::string> unsaved;

std::vector<KeptReceipt> AllBut(const std::function<bool(const KeptReceipt&)>& isLeftOut) {
  std::vector<KeptReceipt> receipts;
  if (std::string stored = unsaved ? *unsaved : ProtectedStore::Get(Key); !stored.empty()) ReadRecord(stored, receipts);
  std::erase_if(receipts, isLeftOut);
  return receipts;
}

void Write(const std::vector<KeptReceipt>& receipts) {
  std::string text = receipts.empty() ? "" : WriteRecord(receipts);
  text.empty() ? ProtectedStore::Delete(Key) : ProtectedStore::Set(Key, text);
  unsaved = ProtectedStore::Get(Key) == text ? std::nullopt : std::optional(text);
}

bool IsUnpaid(const KeptReceipt& kept) {
  return kept.receipt.empty();
}

}  // namespace

void RememberBuyer(int player, const std::string& uniqID) {
  auto receipts = AllBut([](auto&) { return false; });
  if (std::ranges::count_if(receipts, IsUnpaid) >= BuyersRemembered)
    receipts.erase(std::ranges::find_if(receipts, IsUnpaid));
  receipts.push_back({.player = player, .uniqID = uniqID});
  Write(receipts);
}

std::vector<KeptReceipt> Of(int player) {
  return AllBut([&](auto& kept) { return kept.player != player || IsUnpaid(kept); });
}

bool Keep(KeptReceipt receipt) {
  auto receipts = AllBut([&](auto& kept) {
    bool isSame = IsUnpaid(kept) ? kept.uniqID == receipt.uniqID : kept.receipt == receipt.receipt;
    if (isSame) receipt.player = kept.player;
    return isSame;
  });
  receipts.push_back(std::move(receipt));
  Write(receipts);
  return !unsaved;
}

void Forget(const std::string& receipt) {
  Write(AllBut([&](auto& kept) { return kept.receipt == receipt; }));
}

}  // namespace KeptReceipts
