#include "core/Names.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "player/balance/HeaderCoinBalance.h"
#include "player/balance/header.h"

namespace {

// Fades while the balance stands in its place, which comes up over pop-ups as coins fly in.
class GivesWayToBalance : public Component {
  void OnFrame() override {
    if (header::instance)
      GetObject().GetOrAdd<FadeGroup>()->SetAlpha(1 - header::instance->CoinBalanceUI()->AlphaOfCopy());
  }
  BOOST_DESCRIBE_CLASS(GivesWayToBalance, (Component), (), (), ())
};
REGISTER_COMPONENT(GivesWayToBalance);

}  // namespace
