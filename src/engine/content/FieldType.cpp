/*
 * Turns the text, attributes and child elements of a ContentValue into typed values, and binds
 * operations that content names. The ReadValue overloads parse plain values; groups and lists
 * split their content into smaller ContentValues and pass these to the reader of the member's
 * type. References are searched from a nearby object outwards, then among templates, and
 * operations can find their target by the same nearby search. Bad content is reported through Fail
 * on the value it came from, and the code after such a call counts on it not returning.
 */
#include "engine/content/FieldType.h"

#include <charconv>

#include "engine/basics/Color.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/motion/Animator.h"

namespace engine {

// ---- CopyMap

CopyMap::CopyMap() : _pairs(256) {}

// Open addressing: gives the slot that holds the original, or the empty one where it would go. The
// mask needs a size that is a power of two, and the probing ends only because Add keeps at least
// half of the slots empty.
size_t CopyMap::Slot(const Living* original) const {
  size_t mask = _pairs.size() - 1;
  size_t slot = reinterpret_cast<size_t>(original) * 0x9E3779B97F4A7C15u >> 32 & mask;
  while (_pairs[slot].original && _pairs[slot].original != original) slot = (slot + 1) & mask;
  return slot;
}

void CopyMap::Add(const Living& original, Living& copy) {
  // The 129th Add makes 258 > 256 and doubles the table to 512. The mask changes with the size, so
  // the old pairs must be placed anew. Adding the same original twice counts twice but takes one
  // slot.
  if (++_count * 2 > _pairs.size()) {
    auto old = std::move(_pairs);
    _pairs = std::vector<Pair>(old.size() * 2);
    for (auto& pair : old)
      if (pair.original) _pairs[Slot(pair.original)] = pair;
  }
  _pairs[Slot(&original)] = {&original, &copy};
}

Living* CopyMap::Find(const Living* original) const {
  return _pairs[Slot(original)].copy;
}

// ---- Plain values

namespace {

// The result is a view into the given text. The casts matter because isspace is undefined for a
// negative char.
std::string_view Trim(std::string_view text) {
  while (!text.empty() && std::isspace(static_cast<unsigned char>(text.front()))) text.remove_prefix(1);
  while (!text.empty() && std::isspace(static_cast<unsigned char>(text.back()))) text.remove_suffix(1);
  return text;
}

std::vector<std::string_view> Words(std::string_view text) {
  std::vector<std::string_view> words;
  size_t end = 0;
  // Commas and white space separate alike and a run of them counts once: "1, 2  3" gives three
  // words. They are views into the text, which must outlive them.
  for (size_t begin; (begin = text.find_first_not_of(" ,\t\r\n", end)) != std::string_view::npos;) {
    end = std::min(text.find_first_of(" ,\t\r\n", begin), text.size());
    words.push_back(text.substr(begin, end - begin));
  }
  return words;
}

template <class Number>
Number ReadNumber(const ContentValue& from, std::string_view word) {
  word = Trim(word);
  // from_chars takes no leading plus, so it is dropped first. It also stops quietly at the first
  // odd character, so the end is compared too: "12px" fails instead of giving 12.
  if (word.starts_with('+')) word.remove_prefix(1);
  Number number{};
  auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
  if (error != std::errc() || end != word.data() + word.size())
    from.Fail(fmt::format("\"{}\" is no {}number", word, std::is_integral_v<Number> ? "whole " : ""));
  // from_chars accepts "inf" and "nan" for floating-point types; neither may reach a field.
  if constexpr (std::is_floating_point_v<Number>)
    if (!std::isfinite(number)) from.Fail("this number has no end");
  return number;
}

std::vector<float> ReadNumbers(const ContentValue& from) {
  std::vector<float> numbers;
  for (auto word : Words(from.text)) numbers.push_back(ReadNumber<float>(from, word));
  return numbers;
}

template <class T>
void ReadResource(const ContentValue& from, std::shared_ptr<T>& to, const char* kind) {
  // Empty text or "none" clears the field on purpose; another name that finds nothing is an error.
  if (from.text.empty() || from.text == "none") {
    to = nullptr;
    return;
  }
  to = Resources::Find<T>(from.text);
  if (!to) from.Fail(fmt::format("there is no {} named {}", kind, from.text));
}

}  // namespace

void ReadValue(const ContentValue& from, bool& to) {
  std::string_view text = Trim(from.text);
  if (text == "true" || text == "yes" || text == "on" || text == "1") {
    to = true;
  } else if (text == "false" || text == "no" || text == "off" || text == "0") {
    to = false;
  } else {
    from.Fail(fmt::format("\"{}\" is neither true nor false", text));
  }
}

void ReadValue(const ContentValue& from, double& to) {
  to = ReadNumber<double>(from, from.text);
}

void ReadValue(const ContentValue& from, std::string& to) {
  to = from.text;
}

void ReadValue(const ContentValue& from, Vec2& to) {
  auto numbers = ReadNumbers(from);
  if (numbers.empty() || numbers.size() > 2) from.Fail(fmt::format("\"{}\" is not one or two numbers", from.text));
  // One number serves for both axes: "3" gives {3, 3}, as front and back are then the same
  // element.
  to = {numbers.front(), numbers.back()};
}

void ReadValue(const ContentValue& from, Color& to) {
  auto color = ParseColor(from.text);
  if (!color) from.Fail(fmt::format("\"{}\" is no colour", from.text));
  to = *color;
}

void ReadValue(const ContentValue& from, Box& to) {
  auto numbers = ReadNumbers(from);
  if (numbers.size() != 4) from.Fail(fmt::format("\"{}\" is not four numbers", from.text));
  to = {{numbers[0], numbers[1]}, {numbers[2], numbers[3]}};
}

void ReadValue(const ContentValue& from, std::shared_ptr<Sprite>& to) {
  ReadResource(from, to, "picture");
}
void ReadValue(const ContentValue& from, std::shared_ptr<Texture>& to) {
  ReadResource(from, to, "picture");
}
void ReadValue(const ContentValue& from, std::shared_ptr<SoundClip>& to) {
  ReadResource(from, to, "sound");
}
void ReadValue(const ContentValue& from, std::shared_ptr<Material>& to) {
  // Without attributes the text names a registered material. With them a new one is built here,
  // for this field alone.
  if (from.attributes.empty()) return ReadResource(from, to, "material");
  to = std::make_shared<Material>();
  // A colour is tried before a number, so text that ParseColor accepts never becomes a float.
  for (auto& property : from.attributes) {
    if (property.name == "name") {
      to->name = property.text;
    } else if (auto color = ParseColor(property.text)) {
      to->Set(property.name, *color);
    } else {
      to->Set(property.name, ReadNumber<float>(property, property.text));
    }
  }
}
void ReadValue(const ContentValue& from, std::shared_ptr<AnimatorSet>& to) {
  if (from.elements.empty()) return ReadResource(from, to, "animator set");
  to = ReadAnimatorSet(from);
}
void ReadValue(const ContentValue& from, std::shared_ptr<const AnimationClip>& to) {
  to = Animator::FindShared(from.text);
  if (!to) from.Fail(fmt::format("there is no clip named {}", from.text));
}

// The original is dereferenced, so it must not be null.
std::shared_ptr<Material> CopyMaterial(const std::shared_ptr<Material>& original) {
  return std::make_shared<Material>(*original);
}

std::int64_t ReadWhole(const ContentValue& from, std::int64_t least, std::int64_t most) {
  // Parsed at 64 bits before the range check, so a value too large for a narrower field is
  // reported and not cut. Both limits are allowed.
  auto number = ReadNumber<std::int64_t>(from, from.text);
  if (number < least || number > most) from.Fail(fmt::format("{} is not between {} and {}", number, least, most));
  return number;
}

std::int64_t ReadEnum(const ContentValue& from, std::span<const EnumName> names) {
  std::string_view text = Trim(from.text);
  // Names go first. A number is taken only if it is the value of one of the names, or if there are
  // no names to compare with.
  if (auto value = FindEnumValue(names, text)) return *value;
  if (!text.empty() && (std::isdigit(static_cast<unsigned char>(text[0])) || text[0] == '-')) {
    auto number = ReadNumber<std::int64_t>(from, text);
    if (names.empty() || std::any_of(names.begin(), names.end(), [&](auto& each) { return each.value == number; }))
      return number;
  }
  // A long list of names would drown the message, so beyond 12 they are left out.
  if (names.size() > 12) from.Fail(fmt::format("there is no value named {}", text));
  std::string known;
  for (auto& each : names) known += (known.empty() ? "" : ", ") + std::string(each.name);
  from.Fail(fmt::format("\"{}\" is none of {}", text, known));
}

// ---- Groups and lists

bool IsCalled(std::string_view member, std::string_view name) {
  // One leading underscore of the member is forgiven: "size" finds "_size", but "_size" does not
  // find "size".
  return member == name || (member.starts_with('_') && member.substr(1) == name);
}

std::vector<ContentValue> ListItems(const ContentValue& from) {
  // Child elements win over text, which is then ignored.
  if (!from.elements.empty()) return from.elements;
  std::vector<ContentValue> items;
  if (Trim(from.text).empty() || from.text == "none") return items;
  // With <= the empty piece after a last comma counts as well: "a," gives "a" and "", and "a,,b"
  // gives three items.
  for (size_t begin = 0; begin <= from.text.size();) {
    size_t end = std::min(from.text.find(',', begin), from.text.size());
    std::string_view item = Trim(std::string_view(from.text).substr(begin, end - begin));
    items.push_back({from.name, std::string(item), {}, {}, from.file, from.line});
    begin = end + 1;
  }
  return items;
}

std::vector<ContentValue> GatherLists(const std::vector<ContentValue>& elements,
                                      const std::function<bool(std::string_view)>& isMember) {
  std::vector<ContentValue> gathered;
  for (auto& element : elements) {
    // Elements written one by one are collected under the plural: two "row" elements, where "rows"
    // is a member and "row" is not, become one "rows" with two children, standing where the first
    // "row" stood. An element that is a member itself stays as it is.
    std::string list = element.name + "s";
    if (isMember(element.name) || !isMember(list)) {
      gathered.push_back(element);
      continue;
    }
    auto found = std::find_if(gathered.begin(), gathered.end(), [&](auto& each) { return each.name == list; });
    if (found == gathered.end())
      found = gathered.insert(gathered.end(), {list, {}, {}, {}, element.file, element.line});
    found->elements.push_back(element);
  }
  return gathered;
}

namespace {

// "0 -3 #0008": the members' values in their order. One number alone counts for all of them.
void ReadGroupText(const ContentValue& from, void* group, std::span<const GroupMember> members, Object* near) {
  auto words = Words(from.text);
  bool isNumbers =
      std::all_of(members.begin(), members.end(), [](auto& each) { return *each.type->type == typeid(float); });
  // "5" for four float members is read as "5 5 5 5". With a member of another type in the group
  // this does not apply.
  if (words.size() == 1 && isNumbers) words.resize(members.size(), words[0]);
  size_t next = 0;
  for (auto& member : members) {
    // Too few words are no error: the remaining members keep what they had.
    if (next == words.size()) return;
    // A Vec2 takes two words, so "1 2 3" fills a Vec2 and then a float. If only one word is left,
    // the Vec2 uses it for both axes.
    size_t count = *member.type->type == typeid(Vec2) ? 2 : 1;
    ContentValue value{member.name, {}, {}, {}, from.file, from.line};
    for (; count > 0 && next < words.size(); --count) value.text += std::string(words[next++]) + " ";
    value.text.pop_back();
    member.type->read(value, member.slot(group), near);
  }
  if (next < words.size()) from.Fail(fmt::format("\"{}\" has more values than there is room for", from.text));
}

}  // namespace

void ReadGroup(const ContentValue& from, void* group, std::span<const GroupMember> members, Object* near) {
  if (from.attributes.empty() && from.elements.empty()) return ReadGroupText(from, group, members, near);
  auto find = [&](std::string_view name) {
    return std::find_if(members.begin(), members.end(), [&](auto& each) { return IsCalled(each.name, name); });
  };
  auto read = [&](const ContentValue& value) {
    auto member = find(value.name);
    if (member == members.end()) value.Fail(fmt::format("{} has no value named {}", from.name, value.name));
    member->type->read(value, member->slot(group), near);
  };
  // Attributes are read before elements, so an element has the last word on a member given both
  // ways. A name that no member answers to is an error.
  for (auto& attribute : from.attributes) read(attribute);
  for (auto& element : GatherLists(from.elements, [&](auto name) { return find(name) != members.end(); }))
    read(element);
}

// ---- References and operations

Ref<Object> FindNear(std::string_view path, Object& from) {
  // The search widens from the object through its parents, and the first level with a match wins,
  // so a near object hides a farther one of the same name.
  for (Ref<Object> each = from; each; each = each->Parent()) {
    if (each->name == path) return each;
    if (auto found = each->Find(path)) return found;
    auto slash = path.find('/');  // a path may begin anywhere below
    // For "Panel/Title" this looks for Panel at any depth and then for Title from there. Only the
    // one Panel that FindDeep returns is tried at this level.
    auto first = each->FindDeep(path.substr(0, slash));
    if (auto found = first && slash != path.npos ? first->Find(path.substr(slash + 1)) : first) return found;
  }
  return {};
}

bool Refer(const FieldType& type, void* to, Object& target, Below below) {
  if (*type.refersTo == typeid(Object)) {
    if (type.isList)
      static_cast<std::vector<Ref<Object>>*>(to)->push_back(target);
    else
      *static_cast<Ref<Object>*>(to) = target;
    return true;
  }
  bool found = false;
  target.Walk([&](Object& each) {
    // After the first component that point accepts, no other is offered, so one call adds at most
    // one entry to a list. With Below::No only the target's own components are tried.
    for (auto& component : each.Components())
      if (!found) found = type.point(to, *component);
    return !found && below == Below::Yes;
  });
  return found;
}

void ReadReference(const ContentValue& from, void* to, const FieldType& type, Object* near) {
  // The field is left untouched here, while ReadResource clears its own for the same text.
  if (from.text == "none" || from.text.empty()) return;
  Ref<Object> target = near ? FindNear(from.text, *near) : nullptr;
  // Templates come second, so a nearby object hides a template of its name. Without a near object
  // they are all there is.
  if (!target) target = Template::Find(from.text);
  if (!target) from.Fail(fmt::format("there is no object or template named {}", from.text));
  if (!Refer(type, to, *target, Below::Yes))
    from.Fail(fmt::format("{} has no {}", from.text, TypeName(*type.refersTo)));
}

namespace {

struct Call {
  std::string component, operation;
  std::optional<std::string> argument;
};

Call ParseCall(std::string_view text) {
  text = Trim(text);
  Call call;
  // The brackets are cut off before the dot is searched, so the one in "Scale(0.5)" does not split
  // the name. "Door.Open(3)" gives Door, Open and "3"; "Open()" counts as having no argument.
  if (auto open = text.find('('); open != std::string_view::npos && text.ends_with(')')) {
    std::string_view argument = Trim(text.substr(open + 1, text.size() - open - 2));
    if (!argument.empty()) call.argument = argument;
    text = Trim(text.substr(0, open));
  }
  auto dot = text.rfind('.');
  if (dot != std::string_view::npos) call.component = text.substr(0, dot);
  call.operation = dot == std::string_view::npos ? text : text.substr(dot + 1);
  return call;
}

std::pair<Ref<Component>, const Operation*> FindOperationOn(const Object& object, const Call& call) {
  for (auto& component : object.Components()) {
    const ComponentType* type = component->Type();
    // Components without a description are passed over. A written component may be the full or the
    // short name; with none written, the first component that has the operation is taken.
    if (!type || (!call.component.empty() && type->name != call.component && type->ShortName() != call.component))
      continue;
    if (auto* operation = type->FindOperation(call.operation)) return {component, operation};
  }
  return {};
}

}  // namespace

BoundOperation BoundOperation::Find(const ContentValue& from, Object& object, const FieldType* eventValue) {
  Call call = ParseCall(from.text);
  BoundOperation bound;
  // The nearest object upwards that has the operation becomes the target. What stands before the
  // dot is taken for a component first, and for an object only if that fails.
  for (Ref<Object> each = object; each && !bound._operation; each = each->Parent())
    std::tie(bound._target, bound._operation) = FindOperationOn(*each, call);
  if (!bound._operation && !call.component.empty()) {
    // "object.Operation"
    std::string named = std::exchange(call.component, {});
    // The component name is empty by now, so whichever component of the found object has the
    // operation will do.
    if (auto other = FindNear(named, object)) std::tie(bound._target, bound._operation) = FindOperationOn(*other, call);
  }
  if (!bound._operation) from.Fail(fmt::format("there is no operation named {}", Trim(from.text)));

  const FieldType* argument = bound._operation->argument;
  if (call.argument) {
    if (!argument) from.Fail(fmt::format("{} takes no argument", call.operation));
    bound._argument = bound._operation->makeArgument();
    // Copied from the whole value so that an error in the argument still tells its file and line.
    ContentValue value = from;
    value.text = *call.argument;
    argument->read(value, bound._argument.get(), &object);
  } else if (argument && (!eventValue || *eventValue->type != *argument->type)) {
    from.Fail(fmt::format("{} needs an argument of type {}", call.operation, TypeName(*argument->type)));
  }
  return bound;
}

void BoundOperation::Run(const void* eventValue) const {
  // A written argument takes precedence over the value of the event.
  if (_target) _operation->call(*_target, _argument ? _argument.get() : eventValue);
}

BoundOperation BoundOperation::Copy(const CopyMap& map) const {
  BoundOperation copy = *this;
  copy._target = map.Translate(_target);
  // Only an argument that holds references is made anew, to point into the copied objects. Any
  // other stays shared between the copies, as Run hands it over as const.
  if (_argument && _operation->argument->refersTo) {
    copy._argument = _operation->makeArgument();
    _operation->argument->copy(_argument.get(), copy._argument.get(), map);
  }
  return copy;
}

bool RunOperation(Object& object, std::string_view call) {
  BoundOperation bound;
  try {
    // Content errors want a file and a line; here the object's name stands in for the file. No
    // event value is given, so an operation that needs an argument must have it in the call text.
    ContentValue value{"call", std::string(call), {}, {}, std::make_shared<const std::string>(object.name), 0};
    bound = BoundOperation::Find(value, object);
  } catch (const ContentError& error) {
    Console::Warning("{}", error.what());
    return false;
  }
  return Guard("running what content calls", [&] { bound.Run(); });
}

}  // namespace engine
