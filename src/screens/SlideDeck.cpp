/*
 * Shows one slide and hides the others.
 */
#include "screens/SlideDeck.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(SlideDeck);

void SlideDeck::Show(int index) {
  auto all = slides->Children();
  // Keeps the index in range: with three slides 7 becomes 2, and an empty deck gives 0.
  _shown = std::max(0, std::min(index, static_cast<int>(all.size()) - 1));
  for (int i = 0; auto& slide : all) slide->SetActive(i++ == _shown);
}
