// What the device's disk does to the player: it is full, or has damaged what the game had stored.
#include <filesystem>

#include "engine/basics/Guid.h"
#include "engine/drawing/Texture.h"
#include "engine/platform/Preferences.h"
#include "journeys/Journey.h"
#include "kit/OpenPopupCommand.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/design/MachineCatalogue.h"
#include "shell/packages/CacheManager.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"

namespace {

class Disk : public Journey {
 protected:
  // The next download to this file finds no room. The one after that does.
  static void Fill(const std::string& file) {
    // A download is written under this name first. Linux refuses each write to /dev/full for lack
    // of space, so a link to it there makes the disk look full for this file and no other.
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
  // The byte E5 opens a UTF-8 character of three bytes, but a quotation mark follows, so the text
  // is not valid UTF-8. Reaching the end of Start is the whole test.
  Files::WriteSafely(Files::DataFolder() + "preferences.json", "{\"deviceUniqueIdentifier\":\"0f\xE5\"}");
  Start();
}

TEST_F(Disk, WhoTapsOnAFullDeviceIsToldWhatToDoAndCanTryAgain) {
  for (auto* error : {"The device is full", "Error downloading slot"}) Provoke(error);
  Start();
  auto machine =
      (*std::ranges::find(GameState::managerSlots->slots, "1101", [](auto& slot) { return slot->id; }))->sceneBundle;
  // The link has to lie exactly where the cache will store the machine: the hash of the bundle's
  // path, a hyphen and the machine's own hash.
  Fill("PackageCache/" + Hash128::Of(CacheManager::GetSceneBundleByPlatform(machine)->path).ToText() + "-" +
       machine->slotHash.ToText());
  LobbySlotIcons::Instance->GetSlotIcon(1101)->ClickOnGame();
  ReadWhatToDo();
  // The same download now finds room, since the link served for the first attempt alone.
  EnterMachine(1101);
}

TEST_F(Disk, APageThatFindsNoRoomOnItSaysSo) {
  for (auto* error : {"The device is full", "trying every 5 seconds", "RAFFLE"}) Provoke(error);
  Start();
  Fill("Assets/RAFFLE_POPUP");
  // The package can't be stored, so the name of the popup inside it is not reached and need not
  // exist.
  OpenPopupFromPackage(
      {AssetBundleControllerType::RAFFLE_POPUP, "NoSuchPopup", Popup::Named("RAFFLE"), PopupOpener::Wait::AfterTap});
  ReadWhatToDo();
}

// The list of what it holds is whole.
void SpoilFiles(std::string& package, std::string_view ending) {
  // Copies the bytes as they are into the low end of value. That is right for ZIP, which is
  // little-endian, on a machine that is little-endian too.
  auto number = [&](size_t at, size_t length) {
    size_t value = 0;
    std::memcpy(&value, &package.at(at), length);
    return value;
  };
  int spoilt = 0;
  // Goes from one local file header to the next and stops at the first other signature, where the
  // list of contents begins. That list is not touched, so the package still opens and the damage
  // shows only when a file is read.
  for (size_t at = 0; package.compare(at, 4, "PK\3\4") == 0;) {
    // These places are fixed in a ZIP header of 30 bytes: packed size at 18, length of the name at
    // 26, of the extra field at 28. The size must stand in the header itself, or the next step
    // would land in the wrong place.
    size_t size = number(at + 18, 4), nameLength = number(at + 26, 2);
    bool isMeant = std::string_view(package).substr(at + 30, nameLength).ends_with(ending);
    // Moves to the end of this file's data, from where the byte in its middle is found. With a
    // name of 5, no extra field and 100 bytes of data, at goes from 0 to 135 and byte 84 is
    // changed, within the data from 35 to 134.
    at += 30 + nameLength + number(at + 28, 2) + size;
    if (!isMeant) continue;
    package[at - size / 2 - 1] ^= 1;
    ++spoilt;
  }
  // Guards the tests against a package in which hardly anything matched, where they would pass
  // without having damaged much.
  ASSERT_GT(spoilt, 10);
}

TEST_F(Disk, APageWhosePicturesItHasDamagedGetsFreshOnesFirst) {
  Start();
  Provoke("damaged");
  // Asks for the package and waits for the callback. The first call stores the file on the disk;
  // the second has to notice the damage done in between.
  auto fetch = [this] {
    bool isThere = false;
    ReferencerProvider::ManagerAssetsBundle()->GetBundleByType(AssetBundleControllerType::STAMPS,
                                                               [&](auto) { isThere = true; });
    WaitUntil("the package", [&] { return isThere; });
  };
  fetch();
  std::string file = Files::DataFolder() + "Assets/STAMPS", whole = Files::Read(file), spoilt = whole;
  SpoilFiles(spoilt, ".svg");
  Files::WriteSafely(file, spoilt);
  fetch();
  // Compared as a plain condition, so that a failure doesn't print two whole packages.
  EXPECT_TRUE(Files::Read(file) == whole);
}

// What a journey doesn't draw it reads all the same.
void ReadPicturesAsIfDrawn(const std::string&) {
  auto machines = ReferencerProvider::GetMonoRefByType<CacheManager>(Mono_References::CacheManager);
  if (!machines->LastAssetBundle) return;
  // Even a picture of 4 by 4 has to be unpacked and read, which is where a changed byte comes to
  // light.
  for (auto& picture : machines->LastAssetBundle->LoadAllSprites()) picture->texture->Render(4, 4);
}

class DamagedMachine : public Disk, public testing::WithParamInterface<std::string> {};
INSTANTIATE_TEST_SUITE_P(Disk, DamagedMachine, testing::Values("", ".svg"),
                         [](const auto& info) { return info.param.empty() ? "AllOfIt" : "ItsPictures"; });

TEST_P(DamagedMachine, IsFetchedAnew) {
  Start();
  EnterMachine(1101);
  LeaveMachine();
  for (auto* error : {"damaged", "slotGame_1101"}) Provoke(error);
  // Takes the first entry of the folder, whatever it is. Just one machine has been entered, so its
  // package is the one expected there.
  std::string file = std::filesystem::directory_iterator(Files::DataFolder() + "PackageCache")->path();
  std::string bytes = Files::Read(file);
  SpoilFiles(bytes, GetParam());
  Files::WriteSafely(file, bytes);
  // Added before the move, so that the pictures are read on arrival and damage to them alone is
  // met as well.
  ShownScene::MovedScene.Add(&ReadPicturesAsIfDrawn);
  VoraSceneManager::MoveToSlot("1101");
  WaitForPopup("REFUSAL_POPUP");
  // By the time the player is told, the damaged file must already be gone or replaced. Otherwise
  // the next attempt would meet the same bytes.
  EXPECT_NE(Files::Read(file), bytes);
  Tap("NetworkErrorPopup(Clone)/panel/answer");
  WaitForNoPopup();
  EnterMachine(1101);
}

}  // namespace
