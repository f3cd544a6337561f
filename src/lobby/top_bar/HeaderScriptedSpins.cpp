/*
 * Offers the scripted spins it is given in a drop-down, and sends the server the chosen id
 * together with the current machine's. SetScriptedScripts fills and shows the panel, and a move to
 * a scene that is no slot hides it.
 */
#include "lobby/top_bar/HeaderScriptedSpins.h"

#include "core/socketAPIcommand.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "network/socketProvidor.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(HeaderScriptedSpins);

void HeaderScriptedSpins::OnStart() {
  ShownScene::MovedScene.Add(this, [this](auto&) {
    if (!ShownScene::IsSlot()) ScriptedScriptsUIPanel->SetActive(false);
  });
  ScriptedScriptsDDL->OnChange.Add(this, &HeaderScriptedSpins::OnChangeScripted);
}

void HeaderScriptedSpins::SetScriptedScripts(const std::vector<objectLogic::ScriptedSpin>& spins) {
  if (GameState::user) GameState::user->isDev = true;
  std::vector<std::string> entries{"Select Feature"};
  for (auto& spin : spins) entries.push_back(Format("{0} {1}", spin.id, spin.name));
  ScriptedScriptsDDL->SetOptions(std::move(entries));
  // Set quietly, since the call at the end reports the first entry itself.
  ScriptedScriptsDDL->SetValueQuietly(0);
  ScriptedScriptsUIPanel->SetActive(true);
  OnChangeScripted(0);
}

void HeaderScriptedSpins::OnChangeScripted(int index) {
  auto& entries = ScriptedScriptsDDL->options;
  auto choice = std::make_shared<objectLogic::adminScriptedSpinsReq>();
  // The heading at 0 and an index out of range send "-1". Otherwise the entry's first two
  // characters are sent: "12 Wild" gives "12".
  choice->selectedId = index > 0 && index < std::ssize(entries) ? entries[index].substr(0, 2) : "-1";
  choice->gameId = Slot::instance ? Slot::instance->gameId : 0;
  socketProvidor::emitSocket(socketAPIcommand::ADMIN_SCRIPTED_SPIN, choice, socketDelegateEnum::ADMIN_SCRIPTED_SPIN);
}
