/*
 * Hands out templates by name from the open content folders, the first folder that has one
 * winning, or builds one at once from a text. Callers get a reference to the root object only; the
 * trees built from texts are held by FromTexts until ForgetAll drops them.
 */
#include "engine/content/Template.h"

#include "engine/content/ContentFolder.h"
#include "engine/content/DefaultLayout.h"
#include "engine/content/TemplateReader.h"
#include "engine/content/TemplateShelf.h"
#include "engine/motion/Animator.h"

namespace engine {
namespace {

std::vector<TemplateTreePtr>& FromTexts() {
  static auto* trees = new std::vector<TemplateTreePtr>;
  return *trees;
}

}  // namespace

Ref<Object> Template::Find(std::string_view name) {
  if (name.empty()) return {};
  for (auto& folder : ContentFolder::All())
    if (auto tree = folder->Templates().Find(name)) {
      // If another template is being read just now, its tree takes hold of this one, so that what
      // its fields refer to stays alive.
      TemplateReader::NoteUse(tree);
      return *tree->root;
    }
  return {};
}

Ref<Object> Template::FromText(std::string_view xml, std::string_view fileName) {
  try {
    TemplateReader reader(ContentValue::Read(xml, fileName));
    auto tree = reader.MakeObjects();
    // Needs all objects to exist, since a field may refer to one further down.
    reader.FillFields();
    FromTexts().push_back(tree);
    return *tree->root;
  } catch (const ContentError& error) {
    TemplateShelf::TellFault(error.what());
    return {};
  }
}

bool Template::UseInstead(std::string_view plainComponent, std::string_view special) {
  UseComponentInstead(plainComponent, special);
  return true;
}

std::vector<std::string> Template::CheckAll() {
  Animator::FindShared("Rest");  // reads the shared clips
  for (auto& name : Names()) Find(name);
  return TemplateShelf::Faults();
}

std::vector<std::string> Template::Names() {
  std::vector<std::string> names;
  for (auto& folder : ContentFolder::All())
    for (auto& name : folder->Templates().Names()) names.push_back(name);
  return names;
}

void Template::ForgetAll() {
  FromTexts().clear();
  ForgetElementKinds();
  ForgetDefaultLayout();
}

}  // namespace engine
