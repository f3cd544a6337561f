/*
 * Turns a looping reel of images by moving its own object down one image height per step.
 * StartSpinning works out the number of steps and starts the first; each finished step calls Spin,
 * which puts the lowest image on top and starts the next. ResetReel must come before another spin,
 * as it alone clears the flag that lets OnReelStopped fire.
 */
#include "slots/machines/1124/ImageReel.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(ImageReel);

void ImageReel::OnEnabled() {
  ImageHeight = std::floor(ImagesForReel.at(0)->place.Height());
  ResetReel();
}

void ImageReel::ResetReel() {
  spinTween.Kill();
  stopping = false;
  GetPlace().SetLocalPosition({});
  ImagesForReelList = ImagesForReel;
  for (float index = 0; auto& image : ImagesForReel) image->place.SetLocalPosition({0, ImageHeight * index++});
}

void ImageReel::StartSpinning(int result, float delay) {
  const float SpinTime = static_cast<float>(result) + 4;
  // With spinSpeed 0.25 and result 3 this is 7 / 0.25 = 28, so one more in result means four more
  // steps.
  reelSpinsRemaining = static_cast<int>(SpinTime / spinSpeed);
  spinTween = StepDown(spinSpeed).Ease(Ease::InBack).Delay(delay).OnDone({this, &ImageReel::Spin});
}

void ImageReel::Spin() {
  Place& gone = ImagesForReelList.front()->place;
  gone.SetLocalY(gone.LocalPosition().y + ImageHeight * static_cast<float>(ImagesForReel.size()) - 1);
  std::ranges::rotate(ImagesForReelList, ImagesForReelList.begin() + 1);
  if (--reelSpinsRemaining > 0) {
    spinTween = StepDown(spinSpeed * 0.5).Ease(Ease::Linear).OnDone({this, &ImageReel::Spin});
    return;
  }
  spinTween = StepDown(0.8).Ease(Ease::OutBack).OnStep([this](double share) {
    // Fires before the reel has settled, and once only, as later steps of the tween find stopping
    // set.
    if (share >= 0.65 && !std::exchange(stopping, true)) OnReelStopped();
  });
}

Tween ImageReel::StepDown(double seconds) {
  return Tween::MoveLocalBy(GetObject(), {0, -ImageHeight}, seconds);
}
