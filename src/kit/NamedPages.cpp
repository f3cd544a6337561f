/*
 * Activates the children that bear the given name and switches off the rest; an unknown name hides
 * them all.
 */
#include "kit/NamedPages.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(NamedPages);

void NamedPages::ShowPage(std::string name) {
  Ref<Object> pages = pagesPath.empty() ? Ref<Object>(GetObject()) : GetObject().Find(pagesPath);
  for (const auto& page : pages->Children()) page->SetActive(page->name == name);
}
