// Gives the level bar another colour, and a mark, for as long as experience is multiplied.
#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/motion/Job.h"
#include "player/balance/DoubleXPService.h"

class XPBarViewController : public Component {
 protected:
  void OnCreated() override;

 private:
  void ActivateIndicatorAndSetExpireTimer(const DoubleXPService::Boost& boost);
  void Show(bool isMultiplied);

  Ref<Object> _doubleXPIndicator;
  Ref<Image> _fillImage;
  Color _normalXpColor, _doubleXpColor;
  Job _expiry;
  BOOST_DESCRIBE_CLASS(XPBarViewController, (Component), (), (),
                       (_doubleXPIndicator, _fillImage, _normalXpColor, _doubleXpColor))
};
