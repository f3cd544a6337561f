// The pet's level, and a bar of its experience that runs over its end at a new one.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"

namespace Vora::Pets {

class PetLevelProgressBar : public Designed {
 protected:
  void OnStart() override;

 private:
  void OnDataUpdated();
  void Show(std::int64_t experience, std::int64_t ofBar);
  Tween Run(std::int64_t from, std::int64_t to, std::int64_t ofBar, double seconds);

  Ref<Text> _petLevelText, _petLevelProgressText, _petReachedMaxLevelText;
  Ref<Image> _petLevelProgressImage;
  Ref<Particles> _petLevelUpdateParticle;
  float _levelUpTweenDuration = 0.5f;

  std::int64_t _currentExperience = 0, _maxExperience = 0;  // as shown
  int _level = 0;
  Tween _progressBarTween;
  BOOST_DESCRIBE_CLASS(PetLevelProgressBar, (Designed), (), (),
                       (_petLevelText, _petLevelProgressText, _petReachedMaxLevelText, _petLevelProgressImage,
                        _petLevelUpdateParticle, _levelUpTweenDuration))
};

}  // namespace Vora::Pets
