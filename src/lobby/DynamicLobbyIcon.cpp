/*
 * Shows an icon once the player's level is high enough and its picture has come. ShowOnceReached
 * checks both and starts the download when only the picture is lacking; Show takes the picture,
 * checks again and puts a download sign on the icon if its action needs packages.
 */
#include "lobby/DynamicLobbyIcon.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/records/EnumNames.h"
#include "kit/DownloadSign.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/LobbyDesign.h"
#include "services/GameUtils.h"
#include "services/Pictures.h"

REGISTER_COMPONENT(DynamicLobbyIcon);

constexpr double SecondsToNextTry = 60;  // for its picture, without which it doesn't show

void DynamicLobbyIcon::Init(const Shared<objectLogic::DynamicLobbyIcon>& record) {
  _dynamicLobbyIconData = record;
  _image->SetSprite(nullptr);
  _button->OnPress.AddOnly(this, &DynamicLobbyIcon::OnDynamicLobbyIconClicked);
  ShowOnceReached();
}

void DynamicLobbyIcon::ShowOnceReached() {
  bool isReached = GameState::user->level->levelNumber >= _dynamicLobbyIconData->minimumRequiredLevel;
  GetObject().SetActive(isReached && _image->sprite);
  // The exchange stands last, so the flag is set only when a fetch really starts. It then stays
  // set: later calls start no second fetch, and the retries go straight to FetchPicture.
  if (isReached && !_image->sprite && !_dynamicLobbyIconData->imageURL.empty() && !std::exchange(_isFetching, true))
    FetchPicture();
}

void DynamicLobbyIcon::FetchPicture() {
  Utils::DownloadImageFromUrl(_dynamicLobbyIconData->imageURL, {this, &DynamicLobbyIcon::Show});
}

void DynamicLobbyIcon::Show(const TexturePtr&, const SpritePtr& picture) {
  if (!picture) {
    After(SecondsToNextTry, this, {this, &DynamicLobbyIcon::FetchPicture});
    return;
  }
  _image->SetSprite(picture);
  ShowOnceReached();
  auto packages = RequiredAssetBundles(*_dynamicLobbyIconData);
  if (!packages.empty()) _downloadObject = DownloadSign::On(GetObject(), packages, 1);
}

void DynamicLobbyIcon::OnDynamicLobbyIconClicked() {
  // Without a sign there is nothing to wait for. With one, a tap while packages are lacking
  // fetches them, and the action needs another tap.
  if (!_downloadObject || _downloadObject->IsStoredElseFetch())
    GameUtils::OpenGameActionByType(_dynamicLobbyIconData->buttonActionType);
}

std::vector<AssetBundleControllerType> DynamicLobbyIcon::RequiredAssetBundles(
    const objectLogic::DynamicLobbyIcon& record) {
  std::vector<AssetBundleControllerType> packages;
  auto addNamed = [&](const std::string& name) {
    if (auto package = ParseEnum<AssetBundleControllerType>(name))
      packages.push_back(*package);
    else if (!name.empty())
      log::Error("DynamicLobbyIcon: Error parsing asset bundle type of -> " + name + " !!!");
  };
  addNamed(record.mainAssetBundle);
  for (auto& name : record.additionalAssetBundles) addNamed(name);
  // Adds only what the record hasn't named: with A and B named, and B and C needed by the action,
  // the list is A, B, C.
  for (auto package : GameUtils::GetAssetBundlesByActionType(record.buttonActionType))
    if (!std::ranges::count(packages, package)) packages.push_back(package);
  return packages;
}
