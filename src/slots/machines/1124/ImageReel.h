// A small reel of pictures. Which of them comes to rest follows from the number of its steps, and so from the result.
#pragma once

#include "core/Names.h"
#include "engine/motion/Tween.h"

class ImageReel : public Component {
 public:
  Event<> OnReelStopped;

  void StartSpinning(int result, float delay);
  void ResetReel();

 private:
  void OnEnabled() override;
  void Spin();
  Tween StepDown(double seconds);

  float spinSpeed = 0.25f;  // seconds of the first step
  std::vector<Ref<Object>> ImagesForReel;

  std::vector<Ref<Object>> ImagesForReelList;  // the lowest first
  float ImageHeight = 0;
  int reelSpinsRemaining = 0;
  bool stopping = false;
  Tween spinTween;

  BOOST_DESCRIBE_CLASS(ImageReel, (Component), (), (), (spinSpeed, ImagesForReel))
};
