// A machine that can be chosen. The lobby's own tile derives from it.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

namespace objectLogic {
struct Slot;
}

class MachineTile : public Component {
 public:
  struct Parts {
    bool isGallery = false, includeJackpot = false, includeSlotHunt = false;
  };

  Event<const std::string&> selectedGameAction;  // its id. While somebody listens, a tap chooses and does not play
  Event<> downloadingGameAction;                 // it was chosen, but has to be fetched first

  virtual void BindData(const objectLogic::Slot& machine, Parts parts);

 private:
  Ref<Button> _button;
  Ref<Image> _picture;
  Ref<Text> _caption;
  BOOST_DESCRIBE_CLASS(MachineTile, (Component), (), (), (_button, _picture, _caption))
};
