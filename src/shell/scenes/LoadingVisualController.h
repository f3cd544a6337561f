// What the player sees while the game starts: a bar that fills, and pictures that the server may replace. It ends by
// itself once the lobby is ready.
#pragma once

#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Routine.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

namespace Features::LoadingScreen {
namespace Base {

class LoadingVisualController : public Component {
 public:
  Action<> OnDisablingLoadingScreenEvent;  // it is over, and its object goes

 protected:
  void OnCreated() override;
  void OnFrame() override;
  virtual void OnReadyToCloseVisualLoader() {}
  void Close();

  Ref<Image> fillAmountImage;
  float fillAmountSpeed = 0.3f;  // in hundredths, each frame

 private:
  Routine WaitForLobby();
  Routine WaitForDesign();
  void ApplyDynamicAssets();
  void LoadDynamicImage(const std::string& address, const Ref<Image>& image);

  Ref<Image> DynamicLogoImage, DynamicBackgroundImage;
  Ref<Object> DynamicLogoContainer;
  std::vector<Ref<Object>> DynamicBackgroundObjects;
  BOOST_DESCRIBE_CLASS(LoadingVisualController, (Component), (), (fillAmountImage, fillAmountSpeed),
                       (DynamicLogoImage, DynamicLogoContainer, DynamicBackgroundImage, DynamicBackgroundObjects))
};

}  // namespace Base

// With a slot machine that runs until the player is logged in, and wins then.
namespace Zel {

class ZelVisualLoadingController : public Base::LoadingVisualController {
 public:
  void SetPercentage(float percentage);

 protected:
  void OnCreated() override;
  void OnFrame() override;
  void OnReadyToCloseVisualLoader() override;

 private:
  Routine WaitForConnection();

  Ref<Text> LoadingPercentageText;
  Ref<Animator> LoadingScreenAnimator, GameLoadingSequenceAnimator, SlotsMachinesAnimator;
  bool finishedLoading = false;
  float loadingPercentage = 0;
  BOOST_DESCRIBE_CLASS(ZelVisualLoadingController, (Base::LoadingVisualController), (), (),
                       (LoadingPercentageText, LoadingScreenAnimator, GameLoadingSequenceAnimator,
                        SlotsMachinesAnimator))
};

}  // namespace Zel

// Fades away.
namespace Tam {

class TamVisualLoadingController : public Base::LoadingVisualController {
 protected:
  void OnReadyToCloseVisualLoader() override;

 private:
  Ref<FadeGroup> canvasGroup;
  BOOST_DESCRIBE_CLASS(TamVisualLoadingController, (Base::LoadingVisualController), (), (), (canvasGroup))
};

}  // namespace Tam
}  // namespace Features::LoadingScreen
