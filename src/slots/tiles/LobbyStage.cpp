/*
 * Gives features the parts of the lobby they may use: machine entries, new tiles and download
 * overlays, the scroll position, the tournament entrance in the grid and the two halls. Tiles and
 * overlays are copied from templates in the resources, while the halls are opened from packages.
 * The entrance is the one thing made here that is also remembered here, and that reference decides
 * whether another may be made.
 */
#include "slots/tiles/LobbyStage.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "kit/OpenPopupCommand.h"
#include "network/Neighbours.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/design/MachineCatalogue.h"
#include "records/design/ManagerDesignUnity.h"
#include "shell/scenes/DownloadObjectManager.h"
#include "slots/tiles/LobbyJackpotsManager.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "ui/Utils.h"

using objectLogic::ManagerDesignUnity;

REGISTER_COMPONENT(LobbyStage);

namespace {

// Both halls open under the same pop-up name and differ in their package and template.
void OpenHall(AssetBundleControllerType package, const std::string& templateName) {
  OpenPopupFromPackage({.package = package,
                        .templateName = templateName,
                        .request = Popup::New()
                                       ->WithName("TOURNAMENTS_AND_CHAMPIONSHALL")
                                       ->WithParent(neighbours::mainCanvas())
                                       ->WithNotification(PopupShowNotification::All),
                        .wait = PopupOpener::Wait::AfterTap});
}

}  // namespace

// The result is empty when there is no catalogue yet, when no entry has the id and when the entry
// is disabled, so callers have to test it.
LobbyStage::Entry LobbyStage::GetSlotDataById(const std::string& id) {
  if (!GameState::managerSlots) return {};
  for (auto& entry : GameState::managerSlots->slots)
    if (entry && entry->enable && entry->id == id) return entry;
  return {};
}

Ref<LobbyJackpotsManager> LobbyStage::GetLobbyJackpotsManager() const {
  return Get<LobbyJackpotsManager>();
}

void LobbyStage::ShowTile(const LobbySlotIcon& tile) {
  Place& row = SlotsContainer->place;
  // Moves the row by the tile's distance from world x 0, which brings the tile there. With the
  // tile at 300 and the row at -200, the row goes to -500 and the tile to 0. The height stays as
  // it is.
  row.SetWorldPosition(row.WorldPosition() - Vec2{tile.GetPlace().WorldPosition().x, 0});
  SlotsScrollRect->SetHorizontal(std::clamp(SlotsScrollRect->Position().x, 0.f, 1.f));  // no further than the row goes
}

// ---- Tiles

Ref<LobbySlotIcon> LobbyStage::GetSlotIconObject() {
  const std::string path = "Prefab/LobbySlotIcon";
  // This is the template's own component, to be copied before use: a change to it would show in
  // later copies.
  if (auto tile = Resources::LoadTemplate(path)) return tile->Get<LobbySlotIcon>();
  log::Error("GameManager: Error loading SlotIcon object from path " + path + "!");
  return {};
}

std::vector<Ref<LobbySlotIcon>> LobbyStage::CreateLoungeSlots(
    const std::vector<Entry>& entries, const Ref<Object>& container,
    const Action<LobbySlotIcon&, const std::string&>& goToSlot) {
  // The entries only give the number of tiles. Their contents are not read here.
  std::vector<Ref<LobbySlotIcon>> tiles(entries.size());
  for (auto& tile : tiles) {
    tile = Object::Copy(GetSlotIconObject(), container);
    // With this listener the tile no longer enters the machine by itself, but asks goToSlot.
    tile->OnRequestGoToSlotScene.Add(goToSlot);
  }
  return tiles;
}

Ref<DownloadObjectManager> LobbyStage::GetDownloadObject(const Ref<Object>& parent) {
  auto prefab = Resources::LoadTemplate("Prefab/DownloadObject");
  if (!prefab) return {};
  auto overlay = Object::Copy(prefab, parent);
  // Without a parent the overlay keeps the template's size, and the caller places it.
  if (parent) SetAndStretchToParentSize(*overlay, parent);
  return overlay->Get<DownloadObjectManager>();
}

void LobbyStage::SetAndStretchToParentSize(Object& area, const Ref<Object>& parent) {
  // The parent comes first, because the area is stretched to whatever parent it has at that
  // moment.
  area.SetParent(parent, Keep::LocalPlace);
  area.place.SetPivot({0.5f, 0.5f});
  area.place.Stretch();
}

// ---- The survivor tournament's entrance

Ref<Object> LobbyStage::CreateTournamentRoyalEntrance(const Ref<Object>& prefab) {
  // A second call gets an empty reference, not the entrance that is already there.
  if (_tournamentRoyalLobbyEntranceInstance) return {};
  int place = ManagerDesignUnity::Current(&ManagerDesignUnity::tournamentRoyalDesign).positionIndex;
  _tournamentRoyalLobbyEntranceInstance = Object::Copy(prefab, SlotsContainer);
  // The count already includes the new entrance, so its last valid index is one less. With ten
  // children before it, a configured 50 becomes 10, and a negative place becomes 0.
  _tournamentRoyalLobbyEntranceInstance->SetIndex(std::clamp(place, 0, SlotsContainer->ChildCount() - 1));
  return _tournamentRoyalLobbyEntranceInstance;
}

void LobbyStage::DestroyTournamentRoyalEntrance() {
  // Another entrance can be made as soon as this reference tests as empty.
  if (_tournamentRoyalLobbyEntranceInstance) _tournamentRoyalLobbyEntranceInstance->Destroy();
}

// ---- Halls

void LobbyStage::OpenTournamentsHall() {
  Utils::PlaySound("press");
  OpenHall(AssetBundleControllerType::TOURNAMENTS, "TournamentsControllerLobby");
}

void LobbyStage::OpenChampionOfTheDayPopup() {
  OpenHall(AssetBundleControllerType::TOURNAMENTSCHAMPIONSHALL, "Tournaments&ChampionsHall");
}
