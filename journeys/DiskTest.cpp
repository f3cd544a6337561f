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
#include "shell/scenes/VoraSceneManager.h"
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
  for (auto* error : {"The device is full", "Error downloading slot"}) Provoke(error);
  Start();
  auto machine =
      (*std::ranges::find(GameState::managerSlots->slots, "1101", [](auto& slot) { return slot->id; }))->sceneBundle;
  Fill("PackageCache/" + Hash128::Of(CacheManager::GetSceneBundleByPlatform(machine)->path).ToText() + "-" +
       machine->slotHash.ToText());
  LobbySlotIcons::Instance->GetSlotIcon(1101)->ClickOnGame();
  ReadWhatToDo();
  EnterMachine(1101);
}

TEST_F(Disk, APageThatFindsNoRoomOnItSaysSo) {
  for (auto* error : {"The device is full", "trying every 5 seconds", "RAFFLE"}) Provoke(error);
  Start();
  Fill("Assets/RAFFLE_POPUP");
  OpenPopupFromPackage(
      {AssetBundleControllerType::RAFFLE_POPUP, "NoSuchPopup", Popup::Named("RAFFLE"), PopupOpener::Wait::AfterTap});
  ReadWhatToDo();
}

// The list of what it holds is whole, each of its files has a wrong byte.
TEST_F(Disk, AMachineThatTheDiskHasDamagedIsFetchedAnew) {
  Start();
  EnterMachine(1101);
  LeaveMachine();
  for (auto* error : {"damaged", "slotGame_1101"}) Provoke(error);
  std::string file = std::filesystem::directory_iterator(Files::DataFolder() + "PackageCache")->path();
  std::string bytes = Files::Read(file);
  auto number = [&](size_t at, size_t length) {
    size_t value = 0;
    std::memcpy(&value, &bytes.at(at), length);
    return value;
  };
  int spoilt = 0;
  for (size_t at = 0; bytes.compare(at, 4, "PK\3\4") == 0; ++spoilt) {
    size_t size = number(at + 18, 4);
    at += 30 + number(at + 26, 2) + number(at + 28, 2);
    bytes[at + size / 2] ^= 1;
    at += size;
  }
  ASSERT_GT(spoilt, 10);
  Files::WriteSafely(file, bytes);
  VoraSceneManager::MoveToSlot("1101");
  WaitForPopup("REFUSAL_POPUP");
  EXPECT_NE(Files::Read(file), bytes);
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  EnterMachine(1101);
}

}  // namespace
