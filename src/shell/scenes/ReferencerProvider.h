// Finds the long-lived parts of the first scene for code that holds no references of its own. The scene's template
// lists them.
//
//   auto cache = ReferencerProvider::GetMonoRefByType<CacheManager>(Mono_References::CacheManager);
#pragma once

#include <memory>
#include <vector>

#include "core/VoraMonoton.h"

namespace Providers::AssetsProviders::VoraProviders {
class ManagerAssetsBundle;
}

BOOST_DEFINE_ENUM_CLASS(Mono_References, NONE, InitScript, Notification, GeneralSounds, GameManager, PixelManager,
                        PopupManager, VoraSoundManager, StampsAlbumController, AssetBundleIconsController,
                        LoungeListener, HighRollersLoungeListener, RetentionBoxController, MainCanvas, LobbyController,
                        Header, CacheManager, IconsManager, MINI_GAME_MANAGER, SideButtonsManager, SquadsManager,
                        Clubs_Notification_Controller, SimpleScrollSnap, MissionRoyaleListener, NewsFeedListener)

namespace Providers::Referencer {

class ReferencerProvider : public VoraMonoton<ReferencerProvider> {
 public:
  struct ReferecData {
    Mono_References Type = Mono_References::NONE;
    Ref<Component> Class;  // any component of the object that has the one in question
    BOOST_DESCRIBE_CLASS(ReferecData, (), (Type, Class), (), ())
  };

  // The first entry counts: when that one is no T, there is none.
  template <class T>
  static Ref<T> GetMonoRefByType(Mono_References slot) {
    auto component = Find(slot);
    return component ? component->template Get<T>() : nullptr;
  }

  // The feature packages. Only once the first scene is there.
  static const std::shared_ptr<AssetsProviders::VoraProviders::ManagerAssetsBundle>& ManagerAssetsBundle();

  std::vector<ReferecData> ReferecDatas;

 private:
  static Ref<Component> Find(Mono_References slot);

  std::shared_ptr<AssetsProviders::VoraProviders::ManagerAssetsBundle> _managerAssetsBundle;
  BOOST_DESCRIBE_CLASS(ReferencerProvider, (Component), (ReferecDatas), (), ())
};

}  // namespace Providers::Referencer

using Providers::Referencer::ReferencerProvider;
