// Announces Potion Cellar's bonus, and makes way for the bottles.
#pragma once

#include "engine/motion/Tween.h"
#include "ui/PopupBase.h"

namespace UIlogic {

class BonusGame_1135 : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnStartPressed();

 private:
  Ref<Object> Bg;
  Ref<Object> FreeSpinsMultiplierObj;  // a template
  Tween _exit;

  BOOST_DESCRIBE_CLASS(BonusGame_1135, (PopupBase), (OnStartPressed), (), (Bg, FreeSpinsMultiplierObj))
};

}  // namespace UIlogic
