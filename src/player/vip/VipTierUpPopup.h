// Celebrates a new VIP rank, in that rank's colours. The charts follow it. Its data is the new VipStatus.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct VipStatus;
}

namespace Features::VIP {

// Show picks the texts and the badge by the rank's id, and ApplyColors the look. Both run before
// the intro is triggered.
class VipTierUpPopup : public PopupBase {
 public:
  // Colours are hexadecimal, without "#".
  struct DynamicColorsGuide {
    std::string LeatherPatternColor;
    // Low, high and the sprite colour switch go to the hue effect of each leather image, if it has
    // one.
    float LeatherPatternLow = 0, LeatherPatternHigh = 0;
    bool LeatherPatternUseSpriteOriginalColor = false;
    std::string NeonFrameColor;
    float NeonFrameLow = 0, NeonFrameHigh = 0;
    // Only the neon frame can turn on the vivid blend mode.
    bool NeonFrameUseSpriteOriginalColor = false, NeonBlendModeVividMulti = false;
    // The glow and the coin row are only painted; they have no hue settings.
    std::string GlowShaderColor, CoinRowColor;
    // The fields are public, so they stand in the second list, unlike the private members of the
    // pop-up below.
    BOOST_DESCRIBE_CLASS(DynamicColorsGuide, (),
                         (LeatherPatternColor, LeatherPatternLow, LeatherPatternHigh,
                          LeatherPatternUseSpriteOriginalColor, NeonFrameColor, NeonFrameLow, NeonFrameHigh,
                          NeonFrameUseSpriteOriginalColor, NeonBlendModeVividMulti, GlowShaderColor, CoinRowColor),
                         (), ())
  };

  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  void Show(const objectLogic::VipStatus& status);
  void ApplyColors(const DynamicColorsGuide& guide);
  // Starts the closing and also asks for the premium support pop-up.
  void OnClaim();

  Ref<Animator> _popupAnimator;
  Ref<Button> _claimButton;
  Ref<Text> _headlineText, _mainText;
  Ref<Image> _vipIcon, _neonFrameImage, _glowShaderImage, _coinRowImage;
  // Any number of images, all given the same colour and hue.
  std::vector<Ref<Image>> _leatherPatternImages;
  // Entry 0 belongs to the rank with id 0, so the order matters. A rank past the end gets no
  // colours from here.
  std::vector<DynamicColorsGuide> _dynamicColorsGuid;  // by rank
  SoundClipPtr _openPopupSound;
  // Boost.Describe sees only what is listed, so a new widget must be added here as well.
  BOOST_DESCRIBE_CLASS(VipTierUpPopup, (PopupBase), (), (),
                       (_popupAnimator, _claimButton, _headlineText, _mainText, _vipIcon, _neonFrameImage,
                        _glowShaderImage, _coinRowImage, _leatherPatternImages, _dynamicColorsGuid, _openPopupSound))
};

}  // namespace Features::VIP
