/*
 * Looks up grid tiles by their machine's id and drives them as a tap would, and serves the
 * machines' pictures from a cache. Play picks between a single click and Lead, which lets one
 * click start the download and then leaves a routine to click again once the package is there. An
 * id without a tile does nothing. Refresh goes through the catalogue instead and hands its entries
 * to the tiles that match.
 */
#include "slots/tiles/LobbySlotIcons.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "kit/PlayerWaits.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/design/MachineCatalogue.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/PopupManager.h"

namespace UIlogic {

REGISTER_COMPONENT(LobbySlotIcons);

void LobbySlotIcons::Refresh(const std::vector<Ref<LobbySlotIcon>>& tiles) {
  for (auto& entry : GameState::managerSlots->slots)
    for (auto& tile : tiles)
      if (entry && tile && tile->GetSlotId() == entry->id) tile->UpdateSlotData(entry);
}

Ref<LobbySlotIcon> LobbySlotIcons::GetCurrentSlotIcon(const std::string& id) const {
  for (auto& tile : allSlotsIcons)
    if (tile && tile->GetSlotId() == id) return tile;
  return {};
}

std::string LobbySlotIcons::RecentMachineOr(const std::string& other) const {
  return GetCurrentSlotIcon(GameState::RecentSlotSceneID) ? GameState::RecentSlotSceneID : other;
}

// The player sees how the tile's download goes, or from which level on it opens. In a machine he couldn't.
void LobbySlotIcons::GoToSlotIconOnLobbyByIdAndClick(const std::string& id) const {
  auto tile = GetCurrentSlotIcon(id);
  if (!tile) return;
  if (!tile->GetObject().IsActiveInScene()) return tile->GotoGame();
  if (!tile->IsStored() || tile->IsLocked()) LobbyStage::Instance->ShowTile(*tile);
  tile->ClickOnGame();
}

void LobbySlotIcons::Play(const std::string& id) {
  auto tile = GetCurrentSlotIcon(id);
  // Without a tile this is false too, and the click below then returns at once.
  bool isToFetch = tile && tile->GetObject().IsActiveInScene() && !tile->IsStored() && !tile->IsLocked();
  isToFetch ? Lead(id) : GoToSlotIconOnLobbyByIdAndClick(id);
}

void LobbySlotIcons::Lead(const std::string& id) {
  auto tile = GetCurrentSlotIcon(id);
  if (!tile) return;
  if (!tile->IsStored()) GoToSlotIconOnLobbyByIdAndClick(id);  // this only fetches it
  // With the package already stored, the routine skips its first wait and only waits for a free
  // screen.
  Start(this, LeadWhenFree(id));
}

// The id is taken by value, as the routine outlives the call that started it.
Routine LobbySlotIcons::LeadWhenFree(std::string id) const {
  constexpr double LongestDownload = 60;
  Visit here;
  auto tile = GetCurrentSlotIcon(id);
  // Looks five times a second and gives up after 60 seconds. A download that ends later leaves the
  // opening to the player's tap.
  for (double end = Clock::Time() + LongestDownload; !tile->IsStored(); co_await Seconds(0.2))
    if (Clock::Time() > end) co_return;
  co_await Until([] { return !PopupManager::AnyPopupsLeft() && !PlayerWaits::DoesAny(); });
  if (!here.IsOver()) GoToSlotIconOnLobbyByIdAndClick(id);
}

void LobbySlotIcons::LoadSlotIconsSprites() {
  auto paths = Resources::List("slotsIcons");
  // Returning before the clear keeps the pictures of an earlier call.
  if (paths.empty()) return log::Error("LobbyController: Missing SlotsIcons file at path -> slotsIcons");
  _slotIconsDictionary.clear();
  // The key is the picture's own name, not its path.
  for (auto& path : paths)
    if (auto picture = Resources::Load<Sprite>(path)) _slotIconsDictionary[picture->name] = picture;
}

SpritePtr LobbySlotIcons::GetSlotIconSprite(const std::string& name) {
  if (Instance && Instance->_slotIconsDictionary.contains(name)) return Instance->_slotIconsDictionary[name];
  auto picture = Resources::Find<Sprite>(ICONS_PATH + name);
  if (!picture) log::Error("LobbyController: Error finding SlotIcon Sprite for slot " + name + "!!!");
  // A miss isn't kept, so the next call searches and reports again.
  if (picture && Instance) Instance->_slotIconsDictionary[name] = picture;
  return picture;
}

}  // namespace UIlogic
