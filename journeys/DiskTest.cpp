// What the device's disk does to the player: it is full, or has damaged what the game had stored.
#include <filesystem>

#include "engine/basics/Guid.h"
#include "engine/platform/Preferences.h"
#include "journeys/Journey.h"
#include "kit/OpenPopupCommand.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/design/MachineCatalogue.h"
#include "shell/packages/CacheManager.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"

namespace {

class Disk : public Journey {
 protected:
  // The next download to this file finds no room. The one after that does.
  static void Fill(const std::string& file) {
    std::string path = Files::DataFolder() + file + ".new.part";
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    std::filesystem::create_symlink("/dev/full", path);
  }
  void ReadWhatToDo() {
    WaitForPopup("full_device_popup", 5);
    Look("full device");
    Tap("FullDevicePopup(Clone)/panel/answer");
    WaitForNoPopup();
  }
};

TEST_F(Disk, AWrongByteInTheSettingsLocksNobodyOut) {
  Files::WriteSafely(Files::DataFolder() + "preferences.json", "{\"deviceUniqueIdentifier\":\"0f\xE5\"}");
  Start();
}

TEST_F(Disk, WhoTapsOnAFullDeviceIsToldWhatToDoAndCanTryAgain) {
  for (auto* error : {"The device is full", "Error downloading slot", "trying every 5 seconds", "RAFFLE"})
    Provoke(error);
  Start();
  auto machine =
      (*std::ranges::find(GameState::managerSlots->slots, "1101", [](auto& slot) { return slot->id; }))->sceneBundle;
  Fill("PackageCache/" + Hash128::Of(CacheManager::GetSceneBundleByPlatform(machine)->path).ToText() + "-" +
       machine->slotHash.ToText());
  LobbySlotIcons::Instance->GetSlotIcon(1101)->ClickOnGame();
  ReadWhatToDo();

  Fill("Assets/RAFFLE_POPUP");
  OpenPopupFromPackage(
      {AssetBundleControllerType::RAFFLE_POPUP, "NoSuchPopup", Popup::Named("RAFFLE"), PopupOpener::Wait::AfterTap});
  ReadWhatToDo();
  EnterMachine(1101);
}

}  // namespace
