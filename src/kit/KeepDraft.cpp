#include "kit/KeepDraft.h"

#include "core/VoraEventSystem.h"
#include "records/GameState.h"
#include "records/User.h"

// What was sent or given up is out of sight by then.
void KeepDraft(const Ref<TextField>& field, const std::string& name) {
  static std::map<std::string, std::string> drafts;
  std::string key = fmt::format("{} {}", GameState::user->guid, name);
  if (auto draft = drafts.extract(key)) field->SetValue(draft.mapped());
  VoraEventSystem::Instance().AboutToRelogin.Actions().AddOnly(field.Get(), [field, key] {
    if (field->GetObject().IsActiveInScene() && !field->Value().empty()) drafts[key] = field->Value();
  });
}
