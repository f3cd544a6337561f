// A bar that certain symbols fill, spin by spin, and that pays a jackpot when it is full.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/motion/Tween.h"
#include "engine/records/Shared.h"
#include "engine/text/Text.h"

class SlotSymbol;
namespace objectLogic {
struct ProgressBar;
}

class ProgressBar : public Designed {
 public:
  Ref<Object> PB_Icon;         // with an animator
  Ref<Graphic> ProgressBarBg;  // what fills
  Ref<Text> pb_Text;
  Ref<Graphic> BlackBg;
  Vec2 FillingIconDestination;  // in the machine's own units
  Ref<Object> Hint;
  Ref<Object> jp;  // the template of the jackpot's pop-up
  std::int64_t currentProgressAmount = 0;

  void OnHintClicked();

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  using Record = Shared<objectLogic::ProgressBar>;

  void OnInitializing();
  void OnSpinDone();
  void OnProgressBarCompleted();
  void HoldMachine();
  void Fly(SlotSymbol& symbol) const;
  void GoToStart();
  void Animate(const Record& bar);
  void ShowAmount(std::int64_t coins);
  void ShowFill(double share);
  void PayJackpot(const Record& bar);

  double _fill = 0;
  Tween _counting, _filling;

  BOOST_DESCRIBE_CLASS(ProgressBar, (Designed),
                       (PB_Icon, ProgressBarBg, pb_Text, BlackBg, FillingIconDestination, Hint, jp, OnHintClicked), (),
                       ())
};
