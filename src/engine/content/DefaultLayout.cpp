/*
 * Makes child objects for those fields of game components that a template leaves empty, and
 * arranges them after the shapes in default_layout.xml. AddMissingWidgets gathers loose things,
 * namely written children without a place and elements that Build makes for fields, dresses them
 * by hints and calls itself for nested groups. An Arranger then deals them out to the sections of
 * the chosen shape and returns the filled tree, whose children are added to the element. The
 * parsed layout file is shared state, kept until ForgetDefaultLayout.
 */
#include "engine/content/DefaultLayout.h"

#include "engine/basics/Console.h"
#include "engine/content/ContentFolder.h"
#include "engine/content/FieldType.h"
#include "engine/platform/Preferences.h"

namespace engine {
namespace {

// An attribute name in XML cannot begin with a space, so this mark never meets a written
// attribute.
constexpr std::string_view LaidOut = " laid out";
constexpr int DeepestGroup = 4;

struct Layouts {
  ContentValue root;
  bool isRead = false;
};

Layouts& State() {
  static auto* layouts = new Layouts;
  return *layouts;
}

const ContentValue& KnownLayouts() {
  auto& folders = ContentFolder::All();  // opening them forgets what was known
  auto& layouts = State();
  if (layouts.isRead) return layouts.root;
  // Set before reading, so a faulty file is not tried again at each call.
  layouts.isRead = true;
  for (auto& folder : folders)
    if (std::string file = folder->Find("default_layout.xml"); !file.empty())
      Guard("reading the default layout", [&] { layouts.root = ContentValue::Read(Files::Read(file), file); });
  return layouts.root;
}

// "_rateButton2" → rate, button, 2
std::vector<std::string> WordsOf(std::string_view name) {
  std::vector<std::string> words;
  auto kind = [](char letter) { return std::isdigit(static_cast<unsigned char>(letter)) != 0; };
  bool isNew = true;
  for (size_t i = 0; i < name.size(); ++i) {
    char letter = name[i];
    bool isCapital = std::isupper(static_cast<unsigned char>(letter)) != 0;
    // A capital starts a word after anything but a capital, or when a small letter follows:
    // "XMLReader" gives xml, reader. The first letter is treated as if a small one stood before
    // it.
    bool startsWord = isCapital && (!std::isupper(static_cast<unsigned char>(i > 0 ? name[i - 1] : 'a')) ||
                                    (i + 1 < name.size() && std::islower(static_cast<unsigned char>(name[i + 1]))));
    // Digits and letters part as well: "button2" gives button, 2.
    if (i > 0 && kind(letter) != kind(name[i - 1])) startsWord = true;
    // Other signs belong to no word; they only make the next letter start one.
    if (!std::isalnum(static_cast<unsigned char>(letter))) {
      isNew = true;
      continue;
    }
    if (isNew || startsWord) words.emplace_back();
    isNew = false;
    words.back() += static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  }
  return words;
}

// The wanted words are separated by spaces, and one of them is enough. Whole words are compared:
// "items" does not match a field named itemRow.
bool HasWord(const std::vector<std::string>& words, std::string_view wanted) {
  size_t end = 0;
  for (size_t begin; (begin = wanted.find_first_not_of(' ', end)) != std::string_view::npos;) {
    end = std::min(wanted.find(' ', begin), wanted.size());
    if (std::find(words.begin(), words.end(), wanted.substr(begin, end - begin)) != words.end()) return true;
  }
  return false;
}

bool IsPartOfEngine(const ComponentType& type) {
  return type.name.starts_with("engine::");
}

bool WantsTemplate(const Field& field) {
  return HasWord(WordsOf(field.name), "prefab prefabs template templates");
}

// For a list, a plain number under the field's name says how many elements to build: buttons="5"
// gives 5. More than 200 is cut to 200, and without a number there are 3.
int CountGiven(const ContentValue& element, const Field& field) {
  for (auto& attribute : element.attributes)
    if (IsCalled(field.name, attribute.name) && !attribute.text.empty() &&
        attribute.text.find_first_not_of("0123456789") == std::string::npos)
      return std::min(std::atoi(attribute.text.c_str()), 200);
  return 3;
}

// Searches the whole tree below the element. A child whose name BringsPart accepts does not count
// itself, but its own children are still searched.
bool HasObjectNamed(const ContentValue& element, std::string_view field) {
  return std::any_of(element.elements.begin(), element.elements.end(), [&](auto& child) {
    if (!IsObjectElement(child)) return false;
    const std::string& name = child.Text("name");
    return (IsCalled(field, name) && !BringsPart(element, name)) || HasObjectNamed(child, field);
  });
}

bool HasWords(const ContentValue& kind) {
  return kind.name == "text" || std::any_of(kind.elements.begin(), kind.elements.end(), HasWords);
}

// Takes over the file and line of the other element, so that errors in what is built point to a
// place in a real file.
ContentValue NewElement(const ContentValue& like, std::string name) {
  return {std::move(name), {}, {}, {}, like.file, like.line};
}

// The asking component itself does not count, even if it is of the wanted type.
bool HasOther(const ComponentTypes& types, const ComponentType& than, const std::type_info& wanted) {
  const ComponentType* type = ComponentType::Find(wanted);
  return type && std::any_of(types.begin(), types.end(), [&](auto* each) { return each != &than && each->IsA(*type); });
}

// One or more elements that can fill the field; none when it is better left alone.
std::vector<ContentValue> Build(const Field& field, const ContentValue& element, const ComponentTypes& above) {
  std::string name = field.name;
  ContentValue built = NewElement(element, "object");
  built.SetAttribute("name", name);
  if (*field.type->refersTo != typeid(Object)) {
    const ComponentType* type = ComponentType::Find(*field.type->refersTo);
    // Nothing is built for a type that cannot be made by itself, nor for a canvas or camera.
    if (!type || !type->make || IsKnownAs(*type, "Canvas") || IsKnownAs(*type, "Camera")) return {};
    const ContentValue* kind = ElementKindFor(*type);
    if (kind) {
      built.name = kind->name;
      // The element's kind already stands for the type in its "for"; only a different type has to
      // be named as a component.
      if (kind->Text("for") != type->ShortName()) built.SetAttribute("component", type->name);
      if (HasWords(*kind)) built.text = LabelFor(name);
    } else {
      bool isAround = std::any_of(above.begin(), above.end(), [&](auto* each) { return each->IsA(*type); });
      auto depth = std::count_if(above.begin(), above.end(), [](auto* each) { return IsGameBehaviour(*each); });
      // Keeps building from going on forever. A behaviour is not built inside one of its own type,
      // which would happen when A refers to B and B to A, nor below four levels of game
      // behaviours.
      if (IsGameBehaviour(*type) && (isAround || depth >= DeepestGroup)) return {};
      built.SetAttribute("component", type->name);
    }
  } else if (HasWord(WordsOf(name), "content container parent holder list root rows items grid")) {
    built.name = "column";
    built.SetAttribute("fitsItself", "true");
  }
  // A list gets equal copies that all bear the field's name, a single field gets one.
  return std::vector<ContentValue>(field.type->isList ? CountGiven(element, field) : 1, built);
}

// ---- Sections

// Something that the layout has to find a place for.
struct Loose {
  ContentValue element;
  ComponentTypes types;
  ComponentTypes seenAs;  // a button has a picture, but it is no picture
  std::vector<std::string> words;
  bool isTaken = false;
};

// None when the element is faulty: whoever makes its object will say so.
std::optional<Loose> MakeLoose(const ContentValue& element) {
  try {
    // The completed copy only serves to find the types; Loose keeps the element as it was given.
    ContentValue complete = CompleteElement(element);
    ComponentTypes types = ComponentsOf(complete);
    // When the kind names an engine type in "for", sections see only that type; otherwise they see
    // all components.
    const ComponentType* kind = ComponentType::Find("engine::" + complete.Text("for"));
    return Loose{element, types, kind ? ComponentTypes{kind} : types, WordsOf(element.Text("name"))};
  } catch (const ContentError&) {
    return {};
  }
}

bool Suits(const ContentValue& section, const Loose& loose) {
  const std::string& named = section.Text("named");
  // "named" narrows whatever "takes" allows, even "rest".
  if (!named.empty() && !HasWord(loose.words, named)) return false;
  const std::string& takes = section.Text("takes");
  if (takes == "rest") return true;
  // Unseen things consist only of engine components that have no element of their own. An object
  // without components fits as well.
  if (takes.starts_with("unseen") && std::all_of(loose.types.begin(), loose.types.end(), [](auto* type) {
        return IsPartOfEngine(*type) && !ElementKindFor(*type);
      }))
    return true;
  // Otherwise "takes" is a list of type names, and one that fits one of the seen types is enough.
  size_t end = 0;
  for (size_t begin; (begin = takes.find_first_not_of(' ', end)) != std::string::npos;) {
    end = std::min(takes.find(' ', begin), takes.size());
    for (auto* type : loose.seenAs)
      if (IsKnownAs(*type, takes.substr(begin, end - begin))) return true;
  }
  return false;
}

// The substitute is for a missing or empty attribute only; text that is no number gives 0.
float Number(const ContentValue& element, std::string_view attribute, float otherwise = 0) {
  const std::string& text = element.Text(attribute);
  return text.empty() ? otherwise : std::strtof(text.c_str(), nullptr);
}

// What the section says of its things goes for those that do not say it themselves.
void Dress(ContentValue& thing, const ContentValue& section) {
  // These steer the section itself and are not handed to its things.
  static const std::set<std::string_view> own{"takes",   "named", "most",      "columns", "rows", "cell",
                                              "spacing", "room",  "otherwise", "words",   "turn"};
  for (auto& attribute : section.attributes) {
    if (own.contains(attribute.name)) continue;
    // Components add up, while other attributes only fill gaps: a thing with width 200 keeps it in
    // a section that says 300.
    if (attribute.name == "component")
      thing.SetAttribute("component", thing.Text("component") + " " + attribute.text);
    else if (!thing.Attribute(attribute.name))
      thing.SetAttribute(attribute.name, attribute.text);
  }
  if (section.Text("words") == "none") thing.text.clear();
}

// How many lines a text will take that is as wide as a row.
float LinesOf(const ContentValue& thing) {
  if (thing.name != "text") return 1;
  auto breaks = std::count(thing.text.begin(), thing.text.end(), '\n');
  // A text of 140 letters with one line break counts as 1 + 1 + 140 / 70 = 4 lines, which is also
  // the most.
  return static_cast<float>(std::min<size_t>(4, 1 + static_cast<size_t>(breaks) + thing.text.size() / 70));
}

// Rows of nearly the same length.
std::vector<ContentValue> RowsOf(const ContentValue& section, std::vector<ContentValue> things) {
  int count = static_cast<int>(things.size());
  int rows = std::max(1, static_cast<int>(Number(section, "rows", 1)));
  // Divisions round up. Four things with columns="3" first get 3 columns, which takes 2 rows; 2
  // rows need only 2 columns, so the rows hold 2 and 2, not 3 and 1.
  int columns = std::clamp((count + rows - 1) / rows, 1, std::max(1, static_cast<int>(Number(section, "columns", 1))));
  rows = (count + columns - 1) / columns;
  columns = (count + rows - 1) / rows;
  Vec2 cell{400, 80};
  if (auto* size = section.Attribute("cell")) ReadValue(*size, cell);
  float spacing = Number(section, "spacing", 20), room = Number(section, "room", 1000);
  // Cells shrink until a full row fits: 3 columns in a room of 1000 with spacing 20 leave (1000 -
  // 40) / 3 = 320, so a cell of 400 becomes 320 wide.
  cell.x = std::min(cell.x, (room - spacing * static_cast<float>(columns - 1)) / static_cast<float>(columns));

  std::vector<ContentValue> made;
  for (int i = 0; i < count; ++i) {
    if (i % columns == 0) {
      made.push_back(NewElement(section, "row"));
      made.back().SetAttribute("name", "default row");
      made.back().SetAttribute("width", fmt::format("{}", room));
      // Starts at 0 and grows below to the height of the tallest thing in the row.
      made.back().SetAttribute("height", "0");
      made.back().SetAttribute("spacing", fmt::format("{}", spacing));
    }
    ContentValue& thing = things[i];
    if (!thing.Attribute("width")) thing.SetAttribute("width", fmt::format("{}", cell.x));
    if (!thing.Attribute("height")) thing.SetAttribute("height", fmt::format("{}", cell.y * LinesOf(thing)));
    if (Number(thing, "height") > Number(made.back(), "height"))
      made.back().SetAttribute("height", thing.Text("height"));
    made.back().elements.push_back(std::move(thing));
  }
  return made;
}

class Arranger {
 public:
  Arranger(std::vector<Loose>& loose, std::string title) : _loose(loose), _title(std::move(title)) {}

  ContentValue Arrange(const ContentValue& layout) {
    // Each turn passes through the whole layout, so a section with an early turn picks first
    // wherever it stands. All picking is done before anything is filled in.
    for (int turn = 1; turn <= 4; ++turn) Choose(layout, turn);
    return Fill(layout);
  }

 private:
  void Choose(const ContentValue& element, int turn) {
    for (auto& child : element.elements) {
      if (child.name != "section") {
        Choose(child, turn);
        continue;
      }
      // Sections without a turn pick in the second; one outside 1 to 4 gets nothing.
      if (static_cast<int>(Number(child, "turn", 2)) != turn) continue;
      // Kept by the section's address: Fill must be given the same layout, unmoved, to find the
      // things again.
      auto& chosen = _chosen[&child];
      for (auto& loose : _loose) {
        if (loose.isTaken || !Suits(child, loose)) continue;
        // With most="2" the section stops after two things and leaves the others to later
        // sections.
        if (child.Attribute("most") && static_cast<float>(chosen.size()) >= Number(child, "most")) break;
        loose.isTaken = true;
        chosen.push_back(loose.element);
      }
    }
  }

  // Copies the layout element with its sections replaced by the things they chose. The sections
  // themselves do not appear in the result.
  ContentValue Fill(const ContentValue& element) {
    ContentValue filled = element;
    filled.elements.clear();
    bool hadSections = false;
    for (auto& child : element.elements) {
      if (child.name != "section") {
        ContentValue inner = Fill(child);
        if (!inner.Attribute("empty")) filled.elements.push_back(std::move(inner));
        // Plain children count too: an element that had children and lost them all is marked empty
        // and dropped by its parent, while one that never had any, such as a picture, stays.
        hadSections = true;
        continue;
      }
      hadSections = true;
      auto things = std::move(_chosen[&child]);
      // A section that got nothing may put a substitute in its place, with the title as its words.
      if (things.empty() && child.Attribute("otherwise")) {
        things.push_back(NewElement(child, child.Text("otherwise")));
        things.back().SetAttribute("name", "default title");
        things.back().text = _title;
      }
      // Comes before the rows, so that a width or height from the section counts there as the
      // thing's own.
      for (auto& thing : things) Dress(thing, child);
      if (child.Attribute("columns") && !things.empty()) things = RowsOf(child, std::move(things));
      for (auto& thing : things) filled.elements.push_back(std::move(thing));
    }
    if (hadSections && filled.elements.empty()) filled.SetAttribute("empty", "yes");
    // Needs the final children; their own heights were settled when they were filled.
    FitHeight(filled);
    return filled;
  }

  // height="contents": what lies in it one below the other; at most "tallest".
  static void FitHeight(ContentValue& element) {
    if (element.Text("height") != "contents") return;
    struct Margins {
      float left = 0, top = 0, right = 0, bottom = 0;
    } margins;
    // Starts one spacing below zero because each child adds one: three of height 80 with spacing
    // 20 give -20 + 3 * 100 = 280. Without children it would be negative and is raised to 0 below.
    // Anchored children take no room.
    float height = -Number(element, "spacing");
    for (auto& child : element.elements)
      if (!child.Attribute("anchor")) height += Number(child, "height") + Number(element, "spacing");
    // Margins are left, top, right, bottom; those that are not given stay 0.
    std::sscanf(element.Text("margins").c_str(), "%f %f %f %f", &margins.left, &margins.top, &margins.right,
                &margins.bottom);
    height = std::max(height, 0.0f) + margins.top + margins.bottom;
    if (element.Attribute("tallest")) height = std::min(height, Number(element, "tallest"));
    // The limit, which includes the margins, has done its work and would mean nothing to the
    // finished object.
    std::erase_if(element.attributes, [](auto& each) { return each.name == "tallest"; });
    element.SetAttribute("height", fmt::format("{}", height));
  }

  std::vector<Loose>& _loose;
  std::string _title;
  std::map<const ContentValue*, std::vector<ContentValue>> _chosen;
};

// One of these attributes is enough for a child to stay where it was written.
bool IsPlaced(const ContentValue& child) {
  for (const char* name : {"x", "y", "anchor", "inset", "extends"})
    if (child.Attribute(name)) return true;
  return false;
}

void DressByHints(Loose& loose) {
  const ContentValue* hints = KnownLayouts().Element("hints");
  if (!hints) return;
  // Hints are matched like sections, but a thing can take several. Of two that set the same
  // attribute the first wins; their components add up.
  for (auto& hint : hints->elements)
    if (Suits(hint, loose)) Dress(loose.element, hint);
}

}  // namespace

// A type of the game itself, unless it is a graphic or a widget. Only the fields of such types are
// filled.
bool IsGameBehaviour(const ComponentType& type) {
  return !IsPartOfEngine(type) && !IsKnownAs(type, "Graphic") && !IsKnownAs(type, "Widget");
}

std::string LabelFor(std::string_view name) {
  // Words for what a thing is say nothing to a player and are left out: "_rateButton2" becomes
  // "Rate 2". A name made only of them gives an empty label, which AddMissingWidgets uses as a
  // sign.
  static const std::set<std::string> kinds{
      "button",    "btn",    "text",   "txt",       "label",  "lbl",      "image",  "img",      "icon",
      "sprite",    "toggle", "slider", "field",     "input",  "object",   "obj",    "game",     "go",
      "transform", "rect",   "parent", "container", "popup",  "animator", "anim",   "canvas",   "group",
      "component", "green",  "red",    "gold",      "purple", "ui",       "prefab", "template", "main"};
  std::string label;
  for (auto& word : WordsOf(name))
    if (!kinds.contains(word)) label += (label.empty() ? "" : " ") + word;
  if (!label.empty()) label[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(label[0])));
  return label;
}

bool IsFieldGiven(const ContentValue& element, const ComponentType& type, const Field& field) {
  // A plural field may be given in the singular as well: "rewards" also accepts "reward".
  const std::string_view whole = field.name, single = whole.substr(0, whole.size() - whole.ends_with('s'));
  // Asked for each field and each value: most are ruled out by their name.
  auto names = [&](const ContentValue& value) {
    const size_t dot = value.name.find('.');
    // Without a dot, npos + 1 is 0 and the whole name is kept. With one, "Shop.title" means the
    // field title, and Shop must name this type.
    std::string_view name = std::string_view(value.name).substr(dot + 1);
    if (!IsCalled(whole, name) && (single == whole || !IsCalled(single, name))) return false;
    if (dot != std::string::npos && !IsKnownAs(type, value.name.substr(0, dot))) return false;
    // A plain number for a list of references is a count for CountGiven, so the field still has to
    // be filled.
    bool isCount = field.type->isList && field.type->refersTo && !value.text.empty() &&
                   value.text.find_first_not_of("0123456789") == std::string::npos;
    return !isCount;
  };
  if (std::any_of(element.attributes.begin(), element.attributes.end(), names)) return true;
  // Objects that bear the field's name are left to HasObjectNamed.
  return std::any_of(element.elements.begin(), element.elements.end(),
                     [&](auto& each) { return names(each) && !IsObjectElement(each); });
}

void AddMissingWidgets(ContentValue& element, const ComponentTypes& types, const ComponentTypes& above) {
  // The mark makes a second call for the same element do nothing, so no widgets are added twice.
  if (element.Attribute(LaidOut)) return;
  element.SetAttribute(LaidOut, "yes");
  std::vector<Loose> loose;
  std::string layout = element.Text("layout");
  bool isScreen = !layout.empty() && layout != "none", hasPlaced = false;
  if (isScreen) {
    std::vector<ContentValue> staying;
    for (auto& child : element.elements) {
      bool isPlaced = IsObjectElement(child) && IsPlaced(child);
      hasPlaced |= isPlaced;
      // Children that are no objects, have a place or are faulty stay with the element; the others
      // are loose.
      auto known = IsObjectElement(child) && !isPlaced ? MakeLoose(child) : std::nullopt;
      if (known)
        loose.push_back(std::move(*known));
      else
        staying.push_back(std::move(child));
    }
    element.elements = std::move(staying);
  }
  // Noted before the fields add more, as it speaks only of written children.
  bool hasWritten = !loose.empty();

  // The components of this object count as lying above whatever is built for it, which Build needs
  // to stop in time.
  ComponentTypes around = above;
  around.insert(around.end(), types.begin(), types.end());
  // What is added to a widget works with that widget.
  bool isWidget = std::any_of(types.begin(), types.end(), [](auto* type) { return IsKnownAs(*type, "Widget"); });
  for (auto* type : types) {
    if (isWidget || !IsGameBehaviour(*type) || IsKnownAs(*type, "Designed")) continue;
    for (auto* field : type->AllFields()) {
      if (!field->type->refersTo || WantsTemplate(*field) || IsFieldGiven(element, *type, *field)) continue;
      // A field such as "_animator" has a name without a label; if another component of this
      // object is of its type, no child is made for it.
      if (LabelFor(field->name).empty() && HasOther(types, *type, *field->type->refersTo)) continue;
      // What was built for earlier fields is in the list too, so two components with a field of
      // the same name share one object.
      bool isWritten = std::any_of(loose.begin(), loose.end(), [&](auto& each) {
        return IsCalled(field->name, each.element.Text("name")) || HasObjectNamed(each.element, field->name);
      });
      if (isWritten || HasObjectNamed(element, field->name) || BringsPart(element, field->name)) continue;
      for (auto& built : Build(*field, element, around))
        if (auto known = MakeLoose(built)) loose.push_back(std::move(*known));
    }
  }
  if (loose.empty()) return;

  for (auto& each : loose) {
    DressByHints(each);
    // Groups are built first: how large they are decides about the rest.
    if (std::none_of(each.types.begin(), each.types.end(), [](auto* type) { return IsGameBehaviour(*type); })) continue;
    // Completed first, so that the nested call sees the children its kind brings along.
    each.element = CompleteElement(each.element);
    AddMissingWidgets(each.element, each.types, around);
  }
  // The screen's own layout is used when it has loose written children or none with a place. If
  // all of its objects are placed by hand, the additions are arranged as a group.
  const ContentValue* shape = KnownLayouts().Element(isScreen && (hasWritten || !hasPlaced) ? layout : "group");
  if (!shape) return;
  Arranger arranger(loose, LabelFor(element.Text("name")));
  ContentValue filled = arranger.Arrange(*shape);
  // A size written on the element wins over that of the layout.
  for (const char* side : {"width", "height"})
    if (!element.Attribute(side) && filled.Attribute(side)) element.SetAttribute(side, filled.Text(side));
  for (auto& child : filled.elements) element.elements.push_back(std::move(child));
}

std::vector<ContentValue> TemplatesFor(const ComponentType& type, const Field& field, const ContentValue& element,
                                       const ComponentTypes& above) {
  // Serves the fields that AddMissingWidgets passes over because their names speak of a prefab or
  // template; what is built is returned and not added to the element.
  if (IsPartOfEngine(type) || IsKnownAs(type, "Designed") || !WantsTemplate(field)) return {};
  return Build(field, element, above);
}

void ForgetDefaultLayout() {
  // Empties the tree that KnownLayouts hands out by reference, so pointers into it, such as a
  // chosen shape, must not be used afterwards. The next call reads the files again.
  State() = {};
}

}  // namespace engine
