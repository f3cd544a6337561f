// An icon among the tiles that the server describes: its picture, and the action that a tap runs.
#pragma once

#include "core/Names.h"
#include "engine/records/Shared.h"
#include "ui/widgets/VoraButton.h"

enum class AssetBundleControllerType : int;

class DownloadSign;
namespace objectLogic {
struct DynamicLobbyIcon;
}

class DynamicLobbyIcon : public Component {
 public:
  void Init(const Shared<objectLogic::DynamicLobbyIcon>& record);  // it is hidden until its picture has come
  void ShowOnceReached();                                          // by the player's level, which may have risen
  void OnDynamicLobbyIconClicked();

  static std::vector<AssetBundleControllerType> RequiredAssetBundles(const objectLogic::DynamicLobbyIcon& record);

 private:
  void FetchPicture();
  void Show(const TexturePtr&, const SpritePtr& picture);

  Ref<Image> _image;
  Ref<VoraButton> _button;
  Shared<objectLogic::DynamicLobbyIcon> _dynamicLobbyIconData;
  Ref<DownloadSign> _downloadObject;
  bool _isFetching = false;

  BOOST_DESCRIBE_CLASS(DynamicLobbyIcon, (Component), (), (), (_image, _button))
};
