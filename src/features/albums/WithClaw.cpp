#include "engine/content/Describe.h"
#include "engine/scene/Object.h"
#include "features/albums/AlbumHelp.h"

namespace {

// Shows where the album has its claw machine, or only where it has none.
class WithClaw : public Component {
  void OnCreated() override { GetObject().SetActive(AlbumHelp::IsClawSwitchedOn() != isWithout); }

  bool isWithout = false;
  BOOST_DESCRIBE_CLASS(WithClaw, (Component), (), (), (isWithout))
};
REGISTER_COMPONENT(WithClaw);

}  // namespace
