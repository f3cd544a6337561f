/*
 * Turns XML text into a tree of ContentValue and offers lookups in it. Read lets pugixml parse the
 * whole text, then XmlReader converts the nodes depth first and gives each value its file and
 * line, so that Fail can name the place later. The values of one reading share a single string for
 * the file name. The lookups walk the lists and return pointers into the tree, which no longer
 * hold once the list they point into grows.
 */
#include "engine/content/Content.h"

#include <pugixml.hpp>

namespace engine {
namespace {

constexpr int MostDepth = 100;

// Words as they are meant: runs of spaces and line breaks count as one space, "\n" is a line break.
std::string MeantText(std::string_view written, bool joinsSpaces) {
  std::string text;
  for (size_t i = 0; i < written.size(); ++i) {
    char letter = written[i];
    if (letter == '\\' && i + 1 < written.size() && written[i + 1] == 'n') {
      text += '\n';
      ++i;
    } else if (joinsSpaces && std::strchr(" \t\r\n", letter)) {
      // Spaces at the start and after a line break are dropped: "Buy  \n  now" becomes "Buy ", a
      // line break and "now".
      if (!text.empty() && text.back() != ' ' && text.back() != '\n') text += ' ';
    } else {
      text += letter;
    }
  }
  if (joinsSpaces && !text.empty() && text.back() == ' ') text.pop_back();
  return text;
}

bool IsElement(pugi::xml_node node) {
  return node.type() == pugi::node_element;
}

class XmlReader {
 public:
  XmlReader(std::string_view xml, std::string_view fileName)
      : _xml(xml), _file(std::make_shared<const std::string>(fileName)) {}

  ContentValue Read() {
    pugi::xml_document document;
    // load_buffer parses a copy, so _xml keeps its line breaks for LineAt to count.
    auto result = document.load_buffer(_xml.data(), _xml.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!result)
      throw ContentError(
          fmt::format("{}:{}: this is no sound XML: {}", *_file, LineAt(result.offset), result.description()));
    return Convert(document.document_element(), 0);
  }

 private:
  // Nodes come in the order of the file, so this only ever counts on.
  int LineAt(std::ptrdiff_t offset) {
    if (offset < _counted) _counted = 0, _line = 1;
    auto end = std::min<std::ptrdiff_t>(offset, static_cast<std::ptrdiff_t>(_xml.size()));
    _line += static_cast<int>(std::count(_xml.begin() + _counted, _xml.begin() + end, '\n'));
    _counted = end;
    return _line;
  }

  ContentValue Convert(pugi::xml_node node, int depth) {
    ContentValue value;
    value.name = node.name();
    value.file = _file;
    value.line = LineAt(node.offset_debug());
    // The root has depth 0, so an element at depth 101 fails. This bounds the recursion of
    // Convert.
    if (depth > MostDepth) value.Fail(fmt::format("elements lie more than {} deep", MostDepth));
    // Templates are kept as they were read, so no list has room to spare.
    value.attributes.reserve(std::distance(node.attributes_begin(), node.attributes_end()));
    value.elements.reserve(std::count_if(node.begin(), node.end(), IsElement));
    // An attribute gets the line of its element, even when it is written on a later one.
    for (auto attribute : node.attributes())
      value.attributes.push_back({attribute.name(), MeantText(attribute.value(), false), {}, {}, _file, value.line});
    for (auto child : node.children()) {
      if (IsElement(child)) value.elements.push_back(Convert(child, depth + 1));
      if (child.type() == pugi::node_pcdata) value.text += MeantText(child.value(), true);
      // CDATA keeps its runs of spaces, but a written "\n" still becomes a line break.
      if (child.type() == pugi::node_cdata) value.text += MeantText(child.value(), false);
    }
    return value;
  }

  std::string_view _xml;
  std::shared_ptr<const std::string> _file;
  std::ptrdiff_t _counted = 0;
  int _line = 1;
};

}  // namespace

const ContentValue* ContentValue::Attribute(std::string_view attribute) const {
  for (auto& each : attributes)
    if (each.name == attribute) return &each;
  return nullptr;
}

// The result is a reference, so a missing attribute needs a string that outlives the call. A
// missing attribute and an empty one look the same here.
const std::string& ContentValue::Text(std::string_view attribute) const {
  static const std::string nothing;
  const ContentValue* found = Attribute(attribute);
  return found ? found->text : nothing;
}

void ContentValue::SetAttribute(std::string_view attribute, std::string value) {
  SetAttribute({std::string(attribute), std::move(value), {}, {}, file, line});
}

// An attribute of the same name is replaced where it stands, with its file and line; a new one
// goes to the end, which may move the others in memory.
void ContentValue::SetAttribute(ContentValue attribute) {
  for (auto& each : attributes)
    if (each.name == attribute.name) {
      each = std::move(attribute);
      return;
    }
  attributes.push_back(std::move(attribute));
}

const ContentValue* ContentValue::Element(std::string_view element) const {
  for (auto& each : elements)
    if (each.name == element) return &each;
  return nullptr;
}

// A value made in code without a file or line reads "content:0".
std::string ContentValue::Where() const {
  return fmt::format("{}:{}", file ? *file : "content", line);
}

void ContentValue::Fail(std::string_view what) const {
  throw ContentError(Where() + ": " + std::string(what));
}

ContentValue ContentValue::Read(std::string_view xml, std::string_view fileName) {
  return XmlReader(xml, fileName).Read();
}

}  // namespace engine
