/*
 * Turns an element as written into one that holds all it takes over, before any object is made.
 * Complete follows "extends" to other templates first, then merges the element over its kind from
 * elements.xml and over each kind that this one is like. Merge does the joining at every step,
 * with the nearer element winning. ComponentsOf then reads the component types from the finished
 * element. The kinds are read once, on first need, and again after ForgetElementKinds.
 */
#include "engine/content/TemplateElement.h"

#include "engine/basics/Console.h"
#include "engine/content/ContentFolder.h"
#include "engine/content/TemplateShelf.h"
#include "engine/platform/Preferences.h"

namespace engine {
namespace {

constexpr std::string_view Completed = " completed";  // no name that a file can hold
constexpr size_t MarksOfLoader = 2;                   // attributes like that, which every element gets

// The map loses the order of the file, so it is kept apart: among kinds equally near to a class,
// ElementKindFor takes the first. "object" is in the map but not in the order.
struct Kinds {
  std::map<std::string, ContentValue, std::less<>> byName;
  std::vector<std::string> order;
  bool isRead = false;
};

Kinds& State() {
  static auto* kinds = new Kinds;
  return *kinds;
}

std::map<std::string, std::string, std::less<>>& Replacements() {
  static auto* replacements = new std::map<std::string, std::string, std::less<>>;
  return *replacements;
}

void MarkParts(ContentValue& kind) {
  for (auto& part : kind.elements) {
    if (!State().byName.contains(part.name)) continue;  // a value of its component
    part.SetAttribute(InnerPart, "yes");
    MarkParts(part);
  }
}

const Kinds& KnownKinds() {
  auto& folders = ContentFolder::All();  // opening them forgets what was known
  auto& kinds = State();
  if (kinds.isRead) return kinds;
  // Set before the files are read, so that a call from within the reading does not start it again.
  kinds.isRead = true;
  kinds.byName["object"].name = "object";
  for (auto& folder : folders) {
    std::string file = folder->Find("elements.xml");
    if (file.empty()) continue;
    Guard("reading the short forms of templates", [&] {
      // The first folder to declare a kind wins, and "object" is taken before any file is read.
      for (auto& kind : ContentValue::Read(Files::Read(file), file).elements)
        if (kinds.byName.emplace(kind.name, kind).second) kinds.order.push_back(kind.name);
    });
  }
  // Only now, as a part may be of a kind that is declared later or in another folder.
  for (auto& [name, kind] : kinds.byName) MarkParts(kind);
  return kinds;
}

std::string Joined(const std::string& first, const std::string& second) {
  return first.empty() ? second : second.empty() ? first : first + " " + second;
}

// The object of this name that lies nearest to the top.
ContentValue* FindNamed(ContentValue& element, std::string_view name, const std::vector<ContentValue*>& taken) {
  // Goes level by level, so a direct child comes before a deeper one. What is in "taken" is passed
  // over: a second child of the same name finds the next match or is added.
  std::vector<ContentValue*> level{&element}, below;
  for (; !level.empty(); level = std::exchange(below, {}))
    for (auto* each : level)
      for (auto& child : each->elements) {
        if (!IsObjectElement(child)) continue;
        if (child.Text("name") == name && std::find(taken.begin(), taken.end(), &child) == taken.end()) return &child;
        below.push_back(&child);
      }
  return nullptr;
}

// A <close> is a <button> with more to it.
bool IsLike(std::string_view kind, std::string_view other) {
  // Follows "like" upwards only: a close is like a button, but a button is not like a close.
  auto& kinds = State().byName;
  auto found = kinds.find(kind);
  return kind == other || (found != kinds.end() && IsLike(found->second.Text("like"), other));
}

// What the second element says goes before what the first says; children of the same name become one.
ContentValue Merge(ContentValue base, ContentValue over) {
  // Components add up where other attributes replace: "Image" under "Button" gives "Image Button".
  // They are joined before the loop below overwrites the base's own.
  std::string components = Joined(base.Text("component"), over.Text("component"));
  // A copy, because the second element may bring a "children" of its own, which must not decide
  // where its children go here.
  const std::string inner = base.Text("children");  // where added children go
  base.attributes.reserve(base.attributes.size() + over.attributes.size() + MarksOfLoader);
  for (auto& attribute : over.attributes) base.SetAttribute(std::move(attribute));
  if (!components.empty()) base.SetAttribute("component", components);
  if (!over.text.empty()) base.text = over.text;
  if (over.name != "object" && !IsLike(base.name, over.name)) base.name = over.name;
  base.file = over.file;
  base.line = over.line;

  // These point into the elements of both sides, so base.elements must not grow during the loop;
  // what is new is collected and added after it.
  std::vector<ContentValue*> taken;
  std::vector<ContentValue*> addedObjects, addedValues;
  for (auto& child : over.elements) {
    ContentValue* same = nullptr;
    bool isObject = IsObjectElement(child);
    if (!isObject) {
      auto found = std::find_if(base.elements.begin(), base.elements.end(),
                                [&](auto& each) { return !IsObjectElement(each) && each.name == child.name; });
      if (found != base.elements.end()) same = &*found;
    } else if (!child.Text("name").empty()) {
      same = FindNamed(base, child.Text("name"), taken);
    }
    if (!same) {
      (isObject ? addedObjects : addedValues).push_back(&child);
      continue;
    }
    // A <button> over a <close> of the same name is merged into it, but a <close> over a <button>
    // replaces it whole. Values are always replaced whole.
    bool isAlike = isObject && (child.name == "object" || IsLike(same->name, child.name));
    *same = isAlike ? Merge(std::move(*same), std::move(child)) : std::move(child);
    taken.push_back(same);
  }
  ContentValue* home = &base;
  if (!inner.empty())
    if (auto* found = FindNamed(base, inner, {})) home = found;
  // Objects go in before values: adding to base.elements may move its children, and "home" may
  // point to one of them.
  for (auto* child : addedObjects) home->elements.push_back(std::move(*child));
  for (auto* child : addedValues) base.elements.push_back(std::move(*child));  // they stay with their object
  return base;
}

ContentValue WithoutAttribute(ContentValue element, std::string_view name) {
  std::erase_if(element.attributes, [&](auto& each) { return each.name == name; });
  return element;
}

ContentValue Complete(ContentValue element, int depth) {
  // Taking over twice would list the components twice.
  if (element.Attribute(Completed)) return element;
  if (depth > 20) element.Fail("this template extends itself");
  if (const std::string& other = element.Text("extends"); !other.empty()) {
    const ContentValue* base = TemplateShelf::FindSource(other);
    if (!base) element.Fail(fmt::format("there is no template named {} to extend", other));
    // Without its own "extends" the element leaves that of the base in place, and the next round
    // follows it. A template that extends itself never runs out of them and fails at depth 21.
    return Complete(Merge(*base, WithoutAttribute(std::move(element), "extends")), depth + 1);
  }
  auto& kinds = KnownKinds().byName;
  auto kind = kinds.find(element.name);
  if (kind == kinds.end()) element.Fail(fmt::format("there is no element named {}", element.name));
  ContentValue merged = Merge(kind->second, std::move(element));
  if (const std::string& like = kind->second.Text("like"); !like.empty()) {
    merged.name = like;
    return Complete(WithoutAttribute(std::move(merged), "like"), depth + 1);
  }
  merged.SetAttribute(Completed, "yes");
  return merged;
}

const ComponentType* Preferred(const ComponentType* type) {
  auto found = Replacements().find(type->ShortName());
  const ComponentType* special = found == Replacements().end() ? nullptr : ComponentType::Find(found->second);
  return special ? special : type;
}

// 0 for the class itself, 1 for a direct base, the shortest way if there are several; 1000 means
// that no way leads there.
int StepsBetween(const ComponentType& type, const ComponentType& base) {
  if (&type == &base) return 0;
  int fewest = 1000;
  for (auto* each : type.bases)
    if (auto* known = ComponentType::Find(*each)) fewest = std::min(fewest, 1 + StepsBetween(*known, base));
  return fewest;
}

}  // namespace

bool IsObjectElement(const ContentValue& element) {
  return KnownKinds().byName.contains(element.name);
}

// Looks at what the kind brings, at any depth, and then at the kind that it is like; what the
// element itself holds does not count.
bool BringsPart(const ContentValue& element, std::string_view name) {
  auto kind = KnownKinds().byName.find(element.name);
  if (kind == KnownKinds().byName.end()) return false;
  auto hasPart = [&](auto& self, const ContentValue& each) -> bool {
    return std::any_of(each.elements.begin(), each.elements.end(),
                       [&](auto& part) { return part.Text("name") == name || self(self, part); });
  };
  if (hasPart(hasPart, kind->second)) return true;
  const std::string& like = kind->second.Text("like");
  ContentValue other;
  other.name = like;
  return !like.empty() && BringsPart(other, name);
}

ContentValue CompleteElement(ContentValue element) {
  return Complete(std::move(element), 0);
}

bool IsKnownAs(const ComponentType& type, std::string_view base) {
  const ComponentType* known = ComponentType::Find("engine::" + std::string(base));
  if (!known) known = ComponentType::Find(base);
  return known && type.IsA(*known);
}

// With Button listed, a class derived from it takes its place in the list; adding Button after
// that changes nothing.
void AddComponent(ComponentTypes& types, const ComponentType& type) {
  for (auto*& each : types) {
    if (each->IsA(type)) return;
    if (type.IsA(*each)) {
      each = &type;
      return;
    }
  }
  types.push_back(&type);
}

ComponentTypes ComponentsOf(const ContentValue& element) {
  ComponentTypes types;
  std::string_view names = element.Text("component");
  size_t end = 0;
  for (size_t begin; (begin = names.find_first_not_of(" ,", end)) != std::string_view::npos;) {
    end = std::min(names.find_first_of(" ,", begin), names.size());
    std::string_view name = names.substr(begin, end - begin);
    const ComponentType* type = ComponentType::Find(name);
    // A class that can't be made, having no "make", fails like an unknown name.
    if (!type || !type->make) element.Fail(fmt::format("there is no component named {}", name));
    AddComponent(types, *Preferred(type));
  }
  return types;
}

const ContentValue* ElementKindFor(const ComponentType& type) {
  const ContentValue* nearest = nullptr;
  int fewest = 1000;
  for (auto& name : KnownKinds().order) {
    const ContentValue& kind = KnownKinds().byName.find(name)->second;
    const ComponentType* base = kind.Text("for").empty() ? nullptr : ComponentType::Find(kind.Text("for"));
    int steps = base ? StepsBetween(type, *base) : 1000;
    // Drops kinds without a way to the class, which stand at 1000, and those no nearer than an
    // earlier one.
    if (steps >= fewest) continue;
    fewest = steps;
    nearest = &kind;
  }
  return nearest;
}

void UseComponentInstead(std::string_view plain, std::string_view special) {
  // Preferred looks up short names, so "plain" has to be one. If no component is registered as
  // "special", the plain one stays in use.
  Replacements()[std::string(plain)] = special;
}

void ForgetElementKinds() {
  // Pointers from ElementKindFor end here. Replacements stay, as they come from the program and
  // not from the folder.
  State() = {};
}

}  // namespace engine
