// Hangs in the sign below the top bar while a wheel waits that the player has closed with spins left.
#include "engine/content/Describe.h"
#include "engine/scene/Object.h"
#include "features/wheels/SpinOfFortuneService.h"
#include "records/ShownScene.h"

class WheelLeftBanner : public Component {
 public:
  void OpenWheel() { New<OpenWheelCommand>()->AfterTap().Execute(); }

 protected:
  void OnFrame() override { _banner->SetActive(SpinOfFortuneService::Instance().isWheelLeft && ShownScene::IsLobby()); }

 private:
  Ref<Object> _banner;
  BOOST_DESCRIBE_CLASS(WheelLeftBanner, (Component), (OpenWheel), (), (_banner))
};
REGISTER_COMPONENT(WheelLeftBanner);
