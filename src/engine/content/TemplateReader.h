// Makes the objects of a template out of what its file says.
#pragma once

#include <memory>
#include <set>
#include <vector>

#include "engine/content/TemplateElement.h"
#include "engine/content/TemplateShelf.h"

namespace engine {

class TemplateReader {
 public:
  explicit TemplateReader(ContentValue source) : _source(std::move(source)) {}

  TemplateTreePtr MakeObjects();  // throws ContentError when the outermost one can't be made
  void FillFields();              // places, values and references; a fault leaves out that value

  // Called when a template is looked up: the one that is being read keeps those that it uses.
  static void NoteUse(const TemplateTreePtr& tree);
  // The template tree to which an outermost object belongs.
  static std::shared_ptr<const void> TreeOf(const Object& root);

 private:
  struct Made {
    Object* object;
    ContentValue element;
    ComponentTypes above;  // its own components and those of the objects around it
  };
  // A field somewhere above that will be filled by the object of this name, and what it has to be.
  struct Expected {
    std::string_view field;
    const ComponentType* type;
  };
  std::unique_ptr<Object> Make(ContentValue raw, int depth);
  void Expect(const ComponentTypes& types, const ContentValue& element);
  void SetPlace(const Made& made);
  static Vec2 SizeOf(const Made& made);
  void SetFields(const Made& made);
  void SetField(const Made& made, const ContentValue& value);
  void SetWords(const Made& made);
  void FindReferences(const Made& made);
  std::vector<Ref<Object>> FindNamed(Object& top, std::string_view field) const;
  static void FillFromAround(Component& component, const Field& field);
  void FillByName(const FieldType& reference, void* slot, std::vector<Ref<Object>> named);
  void FillApart(const FieldType& reference, void* slot, const ContentValue& element, const Made& made);

  ContentValue _source;
  TemplateTreePtr _tree;
  std::vector<Made> _made;
  std::vector<Expected> _expected;
  std::set<const Object*> _parts;  // that short forms brought
  ComponentTypes _above;           // the components of the objects around the one that is made
};

}  // namespace engine
