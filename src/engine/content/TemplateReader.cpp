#include "engine/content/TemplateReader.h"

#include "engine/content/DefaultLayout.h"
#include "engine/content/FieldType.h"
#include "engine/drawing/Graphic.h"

namespace engine {
namespace {

constexpr int MostDepth = 120;
constexpr size_t MostObjects = 20'000;

// Other faults leave out one object; this one gives up the whole template.
struct Endless {
  std::string where;
};

std::vector<TemplateTree*>& BeingRead() {
  static auto* trees = new std::vector<TemplateTree*>;
  return *trees;
}

std::unordered_map<const Object*, std::weak_ptr<TemplateTree>>& Roots() {
  static auto* roots = new std::unordered_map<const Object*, std::weak_ptr<TemplateTree>>;
  return *roots;
}

// What belongs to the object and not to its components.
bool IsOwnAttribute(std::string_view name) {
  static const std::set<std::string_view> names{"name",   "tag",       "active", "x",        "y",       "width",
                                                "height", "anchor",    "inset",  "pivot",    "scale",   "rotation",
                                                "for",    "component", "layout", "children", "extends", "like"};
  return names.contains(name) || name.starts_with(' ');
}

template <class T>
T Read(const ContentValue& element, std::string_view attribute, T otherwise) {
  if (auto* value = element.Attribute(attribute)) ReadValue(*value, otherwise);
  return otherwise;
}
float ReadFloat(const ContentValue& element, std::string_view attribute, float otherwise = 0) {
  return static_cast<float>(Read<double>(element, attribute, otherwise));
}

struct Anchors {
  Vec2 min{0.5f, 0.5f}, max{0.5f, 0.5f};
};

// "top right", "left", "stretch" for both directions, "stretch top" along an edge; or numbers from 0 to 1: a point, or
// two corners.
Anchors ReadAnchors(const ContentValue& value) {
  Anchors anchors;
  if (value.text.find_first_of("0123456789") != std::string::npos) {
    ContentValue corners = value;
    if (std::count(value.text.begin(), value.text.end(), ' ') < 2) corners.text += " " + value.text;
    Box box;
    ReadValue(corners, box);
    return {box.min, box.max};
  }
  bool stretches = false, hasX = false, hasY = false;
  auto put = [](float& min, float& max, bool& has, float share) {
    min = max = share;
    has = true;
  };
  size_t end = 0;
  for (size_t begin; (begin = value.text.find_first_not_of(' ', end)) != std::string::npos;) {
    end = std::min(value.text.find(' ', begin), value.text.size());
    std::string word = value.text.substr(begin, end - begin);
    if (word == "left" || word == "right") {
      put(anchors.min.x, anchors.max.x, hasX, word == "right");
    } else if (word == "bottom" || word == "top") {
      put(anchors.min.y, anchors.max.y, hasY, word == "top");
    } else if (word == "stretch") {
      stretches = true;
    } else if (word != "center") {
      value.Fail(fmt::format("\"{}\" is no anchor: left, right, top, bottom, center, stretch", word));
    }
  }
  if (stretches && !hasX) anchors.min.x = 0, anchors.max.x = 1;
  if (stretches && !hasY) anchors.min.y = 0, anchors.max.y = 1;
  return anchors;
}

struct Inset {
  float left = 0, top = 0, right = 0, bottom = 0;
  BOOST_DESCRIBE_CLASS(Inset, (), (left, top, right, bottom), (), ())
};

void TellFault(const ContentError& error) {
  TemplateShelf::TellFault(error.what());
}

template <class Work>
void WithFaults(const Work& work) {
  try {
    work();
  } catch (const ContentError& error) {
    TellFault(error);
  }
}

}  // namespace

void TemplateReader::NoteUse(const TemplateTreePtr& tree) {
  if (!BeingRead().empty() && BeingRead().back() != tree.get()) BeingRead().back()->uses.push_back(tree);
}

std::shared_ptr<const void> TemplateReader::TreeOf(const Object& root) {
  auto found = Roots().find(&root);
  auto tree = found == Roots().end() ? nullptr : found->second.lock();
  if (tree) TemplateShelf::Copied().insert(tree->name);
  return tree;
}

TemplateTreePtr TemplateReader::MakeObjects() {
  _tree = TemplateTreePtr(new TemplateTree, [](TemplateTree* tree) {
    Roots().erase(tree->root.get());
    delete tree;
  });
  try {
    _tree->root = Make(std::move(_source), 0);
  } catch (const Endless& endless) {
    throw ContentError(endless.where + ": this template has no end: does a child extend the template that it lies in?");
  }
  _tree->root->_isTemplate = true;
  Roots()[_tree->root.get()] = _tree;
  return _tree;
}

// Elements are handed down, not copied: each level would copy all that lies below it.
std::unique_ptr<Object> TemplateReader::Make(ContentValue raw, int depth) {
  if (depth > MostDepth || _made.size() > MostObjects) throw Endless{raw.Where()};
  ContentValue element = CompleteElement(std::move(raw));
  ComponentTypes types = ComponentsOf(element);
  bool isPart = element.Attribute(InnerPart) != nullptr;
  for (auto& expected : _expected)
    if (!isPart && IsCalled(expected.field, element.Text("name"))) AddComponent(types, *expected.type);
  AddMissingWidgets(element, types, _above);

  auto object = Object::MakeLoose(element.Text("name").empty() ? element.name : element.Text("name"));
  if (isPart) _parts.insert(object.get());
  for (auto* type : types) object->Attach(std::unique_ptr<Component>(type->make()));

  size_t expected = _expected.size(), above = _above.size();
  Expect(types, element);
  _above.insert(_above.end(), types.begin(), types.end());
  size_t made = _made.size();
  _made.push_back({object.get(), {}, _above});
  for (auto& child : std::exchange(element.elements, {})) {
    if (!IsObjectElement(child)) {
      element.elements.push_back(std::move(child));
      continue;
    }
    WithFaults([&] {
      auto below = Make(std::move(child), depth + 1);
      below->_parent = object.get();
      object->_children.push_back(std::move(below));
    });
  }
  _expected.resize(expected);
  _above.resize(above);
  _made[made].element = std::move(element);
  return object;
}

// A field says what the object that fills it has to be: a plain <button> becomes the game's own kind of button.
void TemplateReader::Expect(const ComponentTypes& types, const ContentValue& element) {
  for (auto* type : types)
    for (auto* field : type->AllFields()) {
      const ComponentType* wanted = field->type->refersTo ? ComponentType::Find(*field->type->refersTo) : nullptr;
      if (wanted && wanted->make && !element.Attribute(field->name)) _expected.push_back({field->name, wanted});
    }
}

void TemplateReader::FillFields() {
  BeingRead().push_back(_tree.get());
  // By index: what is made apart is filled by readers of its own.
  for (auto& made : _made) {
    SetFields(made);
    WithFaults([&] { SetPlace(made); });
  }
  for (auto& made : _made) WithFaults([&] { SetWords(made); });
  for (auto& made : _made) FindReferences(made);
  BeingRead().pop_back();
}

void TemplateReader::SetPlace(const Made& made) {
  const ContentValue& element = made.element;
  Object& object = *made.object;
  Place& place = object.place;
  object.tag = element.Text("tag");
  object._active = Read(element, "active", true);
  if (auto* scale = element.Attribute("scale")) {
    Vec2 factor;
    ReadValue(*scale, factor);
    place.SetLocalScale(factor);
  }
  place.SetLocalRotation(ReadFloat(element, "rotation"));

  Vec2 offset{ReadFloat(element, "x"), ReadFloat(element, "y")};
  Vec2 size = SizeOf(made);
  bool isRect = size != Vec2{};
  for (const char* name : {"width", "height", "anchor", "inset", "pivot"}) isRect |= element.Attribute(name) != nullptr;
  if (!isRect) return place.SetLocalPosition(offset);

  Anchors anchors;
  if (auto* anchor = element.Attribute("anchor")) anchors = ReadAnchors(*anchor);
  Vec2 pivot = Read(element, "pivot", Vec2{0.5f, 0.5f});
  Inset inset;
  if (auto* value = element.Attribute("inset")) ReadGroup(*value, &inset, GroupMembersOf<Inset>(), nullptr);

  // The numbers place the rectangle from its anchor, wherever the pivot is: "top right" with -20 -20 keeps both edges
  // 20 units away.
  Vec2 anchored;
  auto hang = [](float min, float max, float pivotShare, float before, float after, float by, float& length) {
    if (min == max) return by + before * (1 - min) - after * min + length * (pivotShare - min);
    length = -(before + after);
    return by + before + pivotShare * length;
  };
  anchored.x = hang(anchors.min.x, anchors.max.x, pivot.x, inset.left, inset.right, offset.x, size.x);
  anchored.y = hang(anchors.min.y, anchors.max.y, pivot.y, inset.bottom, inset.top, offset.y, size.y);
  place.SetAnchors(anchors.min, anchors.max);
  place.SetPivot(pivot);
  place.SetAddedSize(size);
  place.SetAnchoredPosition(anchored);
}

// What the template says; what it leaves out is as the picture was drawn.
Vec2 TemplateReader::SizeOf(const Made& made) {
  bool hasWidth = made.element.Attribute("width"), hasHeight = made.element.Attribute("height");
  Vec2 size{ReadFloat(made.element, "width"), ReadFloat(made.element, "height")};
  auto image = made.object->Get<Image>();
  if ((hasWidth && hasHeight) || !image || !image->sprite) return size;
  Vec2 drawn = image->sprite->PixelSize();
  if (drawn.x <= 0 || drawn.y <= 0) return size;
  if (hasWidth) return {size.x, size.x * drawn.y / drawn.x};
  if (hasHeight) return {size.y * drawn.x / drawn.y, size.y};
  return drawn;
}

void TemplateReader::SetFields(const Made& made) {
  for (auto& attribute : made.element.attributes)
    if (!IsOwnAttribute(attribute.name)) WithFaults([&] { SetField(made, attribute); });
  auto isField = [&](std::string_view name) {
    for (auto& component : made.object->_components)
      for (auto* field : component->Type()->AllFields())
        if (IsCalled(field->name, name)) return true;
    return false;
  };
  for (auto& element : GatherLists(made.element.elements, isField)) WithFaults([&] { SetField(made, element); });
}

// "field" is looked for in the components from the last to the first; "Component.field" names one. Events that a
// template binds are called press, change and so on.
void TemplateReader::SetField(const Made& made, const ContentValue& value) {
  std::string_view name = value.name, component;
  if (auto dot = name.find('.'); dot != std::string_view::npos) {
    component = name.substr(0, dot);
    name = name.substr(dot + 1);
  }
  std::string event = "OnTemplate" + std::string(name);
  if (event.size() > 10 && event[10] >= 'a') event[10] += 'A' - 'a';
  auto& components = made.object->_components;
  for (auto each = components.rbegin(); each != components.rend(); ++each) {
    const ComponentType& type = *(*each)->Type();
    if (!component.empty() && !IsKnownAs(type, component)) continue;
    if (name == "enabled" && !component.empty()) {
      bool enabled = true;
      ReadValue(value, enabled);
      return (*each)->SetEnabled(enabled);
    }
    for (auto* field : type.AllFields()) {
      if (!IsCalled(field->name, name) && field->name != event) continue;
      if (field->type->isList && field->type->refersTo && !value.text.empty() &&
          value.text.find_first_not_of("0123456789") == std::string::npos)
        return;  // so many were built: they are found by their name
      return field->type->read(value, field->slot(**each), made.object);
    }
  }
  // A short form may say how the game's own kind of a widget is to be, which is not there in every program.
  if (!component.empty() && value.file && value.file->ends_with("elements.xml")) return;
  bool isElement = std::any_of(made.element.elements.begin(), made.element.elements.end(),
                               [&](auto& each) { return each.name == value.name; });
  value.Fail(fmt::format("{} has no field named {}{}", made.object->name, value.name,
                         isElement ? ", and there is no such element" : ""));
}

// The words between an element's tags go into the first text in it.
void TemplateReader::SetWords(const Made& made) {
  if (made.element.text.empty()) return;
  bool isSet = false;
  made.object->Walk([&](Object& each) {
    for (auto& component : each._components) {
      const Field* field = component->Type()->FindField("_text");
      if (isSet || !field || *field->type->type != typeid(std::string)) continue;
      *static_cast<std::string*>(field->slot(*component)) = made.element.text;
      isSet = true;
    }
    return !isSet;
  });
  if (!isSet)
    made.element.Fail(fmt::format("{} has no text that could say \"{}\"", made.object->name, made.element.text));
}

// References that the template does not mention are filled by the object of the field's name, by a template made for
// the purpose, or by what the object itself and those around it are.
void TemplateReader::FindReferences(const Made& made) {
  for (auto& component : made.object->_components) {
    const ComponentType& type = *component->Type();
    for (auto* field : type.AllFields()) {
      const FieldType& reference = *field->type;
      if (!reference.refersTo || IsFieldGiven(made.element, type, *field)) continue;
      void* slot = field->slot(*component);
      auto named = FindNamed(*made.object, field->name);
      if (!named.empty()) {
        FillByName(reference, slot, std::move(named));
      } else if (auto apart = TemplatesFor(type, *field, made.element, made.above); !apart.empty()) {
        for (auto& element : apart) FillApart(reference, slot, element, made);
      } else if (!reference.isList && *reference.refersTo != typeid(Object)) {
        FillFromAround(*component, *field);
      }
    }
  }
}

// "_text" means the text of the object itself; a part of the game one of those around it; a toggle its group.
void TemplateReader::FillFromAround(Component& component, const Field& field) {
  const ComponentType* wanted = ComponentType::Find(*field.type->refersTo);
  if (!wanted || IsKnownAs(*component.Type(), "Designed")) return;
  void* slot = field.slot(component);
  Object& object = component.GetObject();
  bool isItself = component.Type()->IsA(*wanted);
  if (!isItself && LabelFor(field.name).empty() && Refer(*field.type, slot, object, Below::No)) return;
  if (!IsGameBehaviour(*wanted) && !IsKnownAs(*wanted, "ToggleGroup")) return;
  for (Ref<Object> each = isItself ? object.Parent() : object; each; each = each->Parent())
    if (Refer(*field.type, slot, *each, Below::No)) return;
}

// All on the level nearest to the top, in their order. What a short form brought counts for that one only.
std::vector<Ref<Object>> TemplateReader::FindNamed(Object& top, std::string_view field) const {
  struct Place {
    Ref<Object> object;
    bool isOwnPart;  // the top one's short form brought it and all above it
  };
  std::vector<Place> level{{top, true}};
  std::vector<Ref<Object>> found;
  while (found.empty() && !level.empty()) {
    std::vector<Place> below;
    for (auto& [object, isOwnPart] : level)
      for (auto& child : object->Children()) {
        bool isPart = _parts.contains(child.Get());
        below.push_back({child, isOwnPart && isPart});
        if (IsCalled(field, child->name) && (!isPart || isOwnPart)) found.push_back(child);
      }
    level = std::move(below);
  }
  return found;
}

void TemplateReader::FillByName(const FieldType& reference, void* slot, std::vector<Ref<Object>> named) {
  if (!reference.isList) {
    Refer(reference, slot, *named[0], Below::Yes);
    return;
  }
  // A single object of that name may hold the things that are listed.
  bool isHolder = named.size() == 1 && named[0]->ChildCount() > 0;
  if (isHolder && *reference.refersTo != typeid(Object) && Refer(reference, slot, *named[0], Below::No)) return;
  if (isHolder) named = named[0]->Children();
  for (auto& each : named) Refer(reference, slot, *each, Below::Yes);
}

void TemplateReader::FillApart(const FieldType& reference, void* slot, const ContentValue& element, const Made& made) {
  WithFaults([&] {
    TemplateReader reader(element);
    reader._above = made.above;
    auto tree = reader.MakeObjects();
    reader.FillFields();
    Refer(reference, slot, *tree->root, Below::Yes);
    _tree->uses.push_back(std::move(tree));
  });
}

}  // namespace engine
