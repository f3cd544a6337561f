// What the buttons do that the server describes. One table knows the content packages that each action needs. The
// features fill in how they open, when the application starts:
//
//   GameUtils::SetAction(BtnActionType::OPEN_TEAMS, [](auto*) { New<OpenTeamsMainScreenCommand>()->Execute(); });
#pragma once

#include <functional>
#include <vector>

#include "records/design/PopupDesign.h"

enum class AssetBundleControllerType : int;

class GameUtils {
 public:
  using Data = const GeneralActionClickData*;  // may be none
  using Packages = std::vector<AssetBundleControllerType>;

  // Asked first by buttons that show how the download goes.
  static Packages GetAssetBundlesByActionType(BtnActionType buttonActionType);
  static void OpenGameActionByType(BtnActionType type, Data data = nullptr);

  static void SetAction(BtnActionType type, std::function<void(Data data)> open);
  static void SetPackages(BtnActionType type, std::function<Packages()> choose);  // where they depend on the player
  static std::vector<BtnActionType> ActionsWithoutOpener();
};
