/*
 * Holds the watched adverts in one list in memory, which the first use fills from the protected
 * store. After that the store is only written: changes are made in the list, which is then saved
 * as a whole under one key.
 */
#include "player/adverts/WatchedAdverts.h"

#include "core/GivenUpGame.h"
#include "core/Names.h"
#include "engine/platform/Preferences.h"
#include "engine/records/Record.h"

REGISTER_RECORD(WatchedAdvert);

namespace WatchedAdverts {
namespace {

constexpr const char* Key = "watched_adverts";

// What a full disk doesn't take is at least collected while the game runs.
std::vector<WatchedAdvert>& All() {
  static std::vector<WatchedAdvert> all = [] {
    std::vector<WatchedAdvert> stored;
    if (std::string text = ProtectedStore::Get(Key); !text.empty()) ReadRecord(text, stored);
    return stored;
  }();
  return all;
}

void Write() {
  // With the last advert gone the key is deleted, so an empty list is never stored.
  All().empty() ? ProtectedStore::Delete(Key) : ProtectedStore::Set(Key, WriteRecord(All()));
}

}  // namespace

void Keep(const WatchedAdvert& advert) {
  All().push_back(advert);
  Write();
}

std::vector<WatchedAdvert> Of(int player) {
  std::vector<WatchedAdvert> found;
  std::ranges::copy_if(All(), std::back_inserter(found), [=](auto& each) { return each.player == player; });
  return found;
}

void Forget(int currentAdId) {
  // An id that is not in the list costs no write.
  if (std::erase_if(All(), [=](auto& each) { return each.currentAdId == currentAdId; }) > 0) Write();
}

void PassOn(int player, int heir) {
  if (All().empty()) return;
  PassOnKept(All(), player, heir);
  Write();
}

void BeginLogin(int player) {
  if (All().empty()) return;
  TakeOverKept(All(), player);
  Write();
}

}  // namespace WatchedAdverts
