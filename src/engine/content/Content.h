// What stands in the XML files of the content folder, as plain values: an element or an attribute with its place in the
// file.
#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Says what is wrong in which file and line: "content/templates/RateUs.xml:3: there is no component named Butten".
class ContentError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

struct ContentValue {
  std::string name;                      // of the element or attribute
  std::string text;                      // of the attribute, or the words between the element's tags
  std::vector<ContentValue> attributes;  // of an element
  std::vector<ContentValue> elements;    // inside it, in their order
  std::shared_ptr<const std::string> file;
  int line = 0;

  const ContentValue* Attribute(std::string_view attribute) const;
  const std::string& Text(std::string_view attribute) const;  // nothing when it is not there
  void SetAttribute(std::string_view attribute, std::string value);
  void SetAttribute(ContentValue attribute);                    // with the place where it stands
  const ContentValue* Element(std::string_view element) const;  // the first of this name

  std::string Where() const;  // "file:line"
  [[noreturn]] void Fail(std::string_view what) const;

  // Throws ContentError when it is no XML.
  static ContentValue Read(std::string_view xml, std::string_view fileName);
};

}  // namespace engine
