#include "selling/purchase/KeptReceipts.h"

#include "core/Names.h"
#include "engine/platform/Preferences.h"

REGISTER_RECORD(KeptReceipt);

namespace KeptReceipts {
namespace {

constexpr const char* Key = "unanswered_receipts";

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

}  // namespace

std::vector<KeptReceipt> Of(int player) {
  return AllBut([&](auto& kept) { return kept.player != player; });
}

bool Keep(KeptReceipt receipt) {
  auto receipts = AllBut([&](auto& kept) { return kept.receipt == receipt.receipt; });
  receipts.push_back(std::move(receipt));
  Write(receipts);
  return !unsaved;
}

void Forget(const std::string& receipt) {
  Write(AllBut([&](auto& kept) { return kept.receipt == receipt; }));
}

}  // namespace KeptReceipts
