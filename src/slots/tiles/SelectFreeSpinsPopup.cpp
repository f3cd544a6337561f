/*
 * Fills a paged gallery with tiles of the machines that are enabled and selectable, and answers
 * with the id of the chosen one. The tiles report back through two events: a started download
 * hides the close button, and a selection sends the answer and removes the pop-up. OnFrame brings
 * the button back once no tile is fetching.
 */
#include "slots/tiles/SelectFreeSpinsPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/widgets/Layout.h"
#include "records/GameState.h"
#include "records/design/MachineCatalogue.h"

REGISTER_COMPONENT(SelectFreeSpinsPopup);

void SelectFreeSpinsPopup::loadSlots() {
  slotsSliders.clear();
  allSlotsIcons.clear();
  if (!GameState::managerSlots) return;
  for (auto& machine : GameState::managerSlots->slots) {
    if (!machine || !machine->enable || machine->isNotSelectable) continue;
    // Skipped machines don't count, so pages fill without gaps. Seven tiles open pages at 0, 3 and
    // 6, and the last page holds one.
    if (allSlotsIcons.size() % MAX_SLOTS_PER_PAGE == 0) slotsSliders.push_back(AddPage());
    auto tile = Object::Copy(SlotIconPrefab, slotsSliders.back());
    tile->selectedGameAction.Add(this, &SelectFreeSpinsPopup::gameIdSelected);
    tile->downloadingGameAction.Add(this, &SelectFreeSpinsPopup::downloadingGame);
    tile->BindData(machine, {.includeJackpot = true, .includeSlotHunt = true});
    allSlotsIcons.push_back(tile);
  }
  try {
    scrollSnapRect->StartSlider();
  } catch (const std::exception& error) {
    log::Error(std::string("error initializing sliders on select free spins, ex: ") + error.what());
  }
}

Ref<Object> SelectFreeSpinsPopup::AddPage() {
  // Named after the number of tiles before it: slide_0, slide_3, slide_6.
  auto page = Object::Make(fmt::format("slide_{}", allSlotsIcons.size()), SlotsIconsWrapper);
  page->place.SetSize({1670.4f, 656.84f});
  auto row = page->Add<RowLayout>();
  row->spacing = 19.05f;
  row->align = Align::MiddleCenter;
  row->stretchAcross = true;
  return page;
}

void SelectFreeSpinsPopup::gameIdSelected(const std::string& gameID) {
  // The answer goes out while the pop-up still exists.
  DialogResponseObj(gameID);
  DestroyPopup();
}

// The pop-up must be there for the machine's answer.
void SelectFreeSpinsPopup::downloadingGame() {
  CloseBtn->SetActive(false);
}

// It may never come.
void SelectFreeSpinsPopup::OnFrame() {
  // Asks the tiles instead of waiting for an event, so a failed download frees the button as well.
  // Without tiles the condition holds too.
  if (std::ranges::none_of(allSlotsIcons, [](auto& tile) { return tile && tile->IsBeingFetched(); }))
    CloseBtn->SetActive(true);
}
