/*
 * Keeps the errands as one record in the protected store, under the key given to the constructor;
 * a change reads the whole list, alters it and writes it back.
 */
#include "kit/Errands.h"

#include "engine/platform/Preferences.h"
#include "engine/records/Record.h"

std::vector<Values> Errands::Left() const {
  std::vector<Values> errands;
  if (std::string stored = ProtectedStore::Get(_key); !stored.empty()) ReadRecord(stored, errands);
  return errands;
}

void Errands::Keep(const Values& errand) const {
  auto errands = Left();
  // An equal errand is stored once, so a caller may keep the same one again each time it has to
  // wait.
  if (std::ranges::count(errands, errand) > 0) return;
  errands.push_back(errand);
  Write(errands);
}

void Errands::Forget(const Values& errand) const {
  auto errands = Left();
  if (std::erase(errands, errand) > 0) Write(errands);
}

void Errands::Write(const std::vector<Values>& errands) const {
  errands.empty() ? ProtectedStore::Delete(_key) : ProtectedStore::Set(_key, WriteRecord(errands));
}
