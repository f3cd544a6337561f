#include "core/Names.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "player/balance/HeaderCoinBalance.h"
#include "player/balance/header.h"

namespace {

// Fades while the balance stands in its place, which comes up over pop-ups as coins fly in.
class GivesWayToBalance : public Component {
  void OnFrame() override {
    if (!header::instance) return;
    float covered = header::instance->CoinBalanceUI()->AlphaOver(GetPlace().WorldBox());
    GetObject().GetOrAdd<FadeGroup>()->SetAlpha(1 - covered);
  }
  BOOST_DESCRIBE_CLASS(GivesWayToBalance, (Component), (), (), ())
};
REGISTER_COMPONENT(GivesWayToBalance);

}  // namespace
