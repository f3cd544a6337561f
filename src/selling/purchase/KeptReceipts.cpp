#include "selling/purchase/KeptReceipts.h"

#include "core/Names.h"
#include "engine/platform/Preferences.h"

REGISTER_RECORD(KeptReceipt);

namespace KeptReceipts {
namespace {

constexpr const char* Key = "unanswered_receipts";

std::vector<KeptReceipt> AllBut(const std::function<bool(const KeptReceipt&)>& isLeftOut) {
  std::vector<KeptReceipt> receipts;
  if (std::string stored = ProtectedStore::Get(Key); !stored.empty()) ReadRecord(stored, receipts);
  std::erase_if(receipts, isLeftOut);
  return receipts;
}

void Write(const std::vector<KeptReceipt>& receipts) {
  receipts.empty() ? ProtectedStore::Delete(Key) : ProtectedStore::Set(Key, WriteRecord(receipts));
}

}  // namespace

std::vector<KeptReceipt> Of(int player) {
  return AllBut([&](auto& kept) { return kept.player != player; });
}

void Keep(KeptReceipt receipt) {
  auto receipts = AllBut([&](auto& kept) { return kept.receipt == receipt.receipt; });
  receipts.push_back(std::move(receipt));
  Write(receipts);
}

void Forget(const std::string& uniqID) {
  Write(AllBut([&](auto& kept) { return kept.uniqID == uniqID; }));
}

}  // namespace KeptReceipts
