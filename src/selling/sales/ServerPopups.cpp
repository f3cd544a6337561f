/*
 * Keeps two tables, one of pop-up kinds and one of lobby steps, which features fill and the lobby
 * then uses. An envelope is converted to its typed record before its opener runs, and what nobody
 * registered is passed over without an error. Two lists tell which entries are still lacking.
 */
#include "selling/sales/ServerPopups.h"

#include "network/NobodyWaits.h"

using objectLogic::PopupObject;

namespace {

template <class Enum, class Table>
std::vector<Enum> MissingIn(const Table& table) {
  std::vector<Enum> missing;
  for (auto& each : EnumNamesOf<Enum>())
    if (!table.contains(Enum(each.value))) missing.push_back(Enum(each.value));
  return missing;
}

}  // namespace

void ServerPopups::SetKind(PopupKind kind, Reader read, Opener open) {
  _kinds[kind] = {std::move(read), std::move(open)};
}

// Without a reader Convert succeeds and leaves the envelope untyped, so the opener gets the raw
// JSON.
void ServerPopups::SetRawKind(PopupKind kind, std::function<void(const Json&)> open) {
  SetKind(kind, nullptr, [open](const PopupObject& envelope) { open(envelope.object); });
}

void ServerPopups::SetLobbyStep(LobbyStep step, std::function<void()> run) {
  _steps[step] = std::move(run);
}

bool ServerPopups::Convert(PopupObject& envelope) {
  auto kind = _kinds.find(envelope.PopupType);
  // An envelope that is typed already isn't read again, so Open may follow an earlier Convert.
  if (envelope.typed || kind == _kinds.end() || !kind->second.read) return true;
  // Content that is no JSON object leaves typed null, which makes the result false.
  if (auto json = envelope.Content(); json.IsObject()) envelope.typed = kind->second.read(json.Write());
  return envelope.typed != nullptr;
}

void ServerPopups::Open(PopupObject& envelope) {
  auto kind = _kinds.find(envelope.PopupType);
  if (kind != _kinds.end() && Convert(envelope)) kind->second.open(envelope);
}

void ServerPopups::RunLobbyStep(LobbyStep step) {
  NobodyWaits unseen;
  if (auto found = _steps.find(step); found != _steps.end()) Guard("taking a step of the lobby's chain", found->second);
}

std::vector<PopupKind> ServerPopups::KindsWithoutOpener() {
  auto kinds = MissingIn<PopupKind>(_kinds);
  // These kinds are exempt, so having no opener for them isn't reported.
  for (auto neverOpened : {PopupKind::CollectCoins, PopupKind::scratchCard, PopupKind::onTimeSale})
    std::erase(kinds, neverOpened);
  return kinds;
}

std::vector<LobbyStep> ServerPopups::StepsWithoutFeature() {
  return MissingIn<LobbyStep>(_steps);
}
