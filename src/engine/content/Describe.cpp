/*
 * Keeps one registry of the described component types and answers questions about them by name, by
 * type_info or through their bases. Register fills the registry; the lookups of fields, operations
 * and ancestry then climb from a type to its bases by asking the registry for them. A base that is
 * not registered is skipped, so nothing inherited through it is found.
 */
#include "engine/content/Describe.h"

namespace engine {
namespace {

struct Registry {
  std::vector<std::unique_ptr<ComponentType>> all;
  std::unordered_map<const std::type_info*, const ComponentType*> byType;  // the game is one program: one for each
  std::unordered_map<std::string_view, const ComponentType*> byFullName;
  std::unordered_map<std::string_view, std::vector<const ComponentType*>> byShortName;
};

// Made on first use, so static initialisers of other source files can register in whatever order
// they run.
Registry& Known() {
  static Registry registry;
  return registry;
}

}  // namespace

bool ComponentType::Register(ComponentType type) {
  type.name = TypeName(*type.type);
  auto& known = Known();
  // Held by pointer: the maps key on views into the kept name, and derived types cache pointers to
  // its fields, so a growing vector must not move it.
  known.all.push_back(std::make_unique<ComponentType>(std::move(type)));
  const ComponentType* kept = known.all.back().get();
  known.byType[kept->type] = kept;
  known.byFullName[kept->name] = kept;
  known.byShortName[kept->ShortName()].push_back(kept);
  return true;
}

const ComponentType* ComponentType::Find(std::string_view typeName) {
  auto& known = Known();
  if (auto found = known.byFullName.find(typeName); found != known.byFullName.end()) return found->second;
  auto found = known.byShortName.find(typeName);
  if (found == known.byShortName.end()) return nullptr;
  if (found->second.size() == 1) return found->second.front();
  // With a::Door and b::Door registered, "Door" alone means engine::Door or nothing.
  auto ours = known.byFullName.find("engine::" + std::string(typeName));
  return ours == known.byFullName.end() ? nullptr : ours->second;
}

const ComponentType* ComponentType::Find(const std::type_info& type) {
  auto found = Known().byType.find(&type);
  return found == Known().byType.end() ? nullptr : found->second;
}

std::vector<const ComponentType*> ComponentType::All() {
  std::vector<const ComponentType*> all;
  for (auto& each : Known().all) all.push_back(each.get());
  return all;
}

const Field* ComponentType::FindField(std::string_view fieldName) const {
  for (auto& field : fields)
    if (field.name == fieldName) return &field;
  for (auto* base : bases)
    if (auto* known = Find(*base))
      if (auto* field = known->FindField(fieldName)) return field;
  return nullptr;
}

const Operation* ComponentType::FindOperation(std::string_view operationName) const {
  for (auto& operation : operations)
    if (operation.name == operationName) return &operation;
  for (auto* base : bases)
    if (auto* known = Find(*base))
      if (auto* operation = known->FindOperation(operationName)) return operation;
  return nullptr;
}

const std::vector<const Field*>& ComponentType::AllFields() const {
  // A list that is not empty is kept from the first call, so the bases must be registered before
  // it.
  if (!_allFields.empty()) return _allFields;
  for (auto* base : bases)
    if (auto* known = Find(*base))
      _allFields.insert(_allFields.end(), known->AllFields().begin(), known->AllFields().end());
  for (auto& field : fields) _allFields.push_back(&field);
  return _allFields;
}

bool ComponentType::IsA(const ComponentType& other) const {
  if (this == &other) return true;
  return std::any_of(bases.begin(), bases.end(), [&](auto* base) {
    auto* known = Find(*base);
    return known && known->IsA(other);
  });
}

std::string_view ComponentType::ShortName() const {
  // Without a colon, npos + 1 is 0 and the whole name stays.
  return std::string_view(name).substr(name.rfind(':') + 1);
}

}  // namespace engine
