// Spare parts for the scenes of machines.
#pragma once

#include "slots/engine/controls/KitButtons.h"
#include "ui/PopupBase.h"
#include "ui/widgets/SymbolTextHider.h"

// Only marks its object.
class PrefabUGIUSpin : public Component {
  BOOST_DESCRIBE_CLASS(PrefabUGIUSpin, (Component), (), (), ())
};

// Three counters that creep up by themselves, and go on at the next visit.
class Scatters : public Component {
 public:
  int GetScatter(int which) const { return scatters.at(which); }
  void ResetScatter(int which) { scatters.at(which) = scatterResets.at(which); }

 protected:
  void OnStart() override;
  void OnFrame() override;

 private:
  static constexpr std::array<int, 3> scatterResets{1000, 10'000, 100'000};
  std::array<int, 3> scatters = scatterResets;
  BOOST_DESCRIBE_CLASS(Scatters, (Component), (), (), ())
};

class MaxBetButton : public SlotStateButton {
  BOOST_DESCRIBE_CLASS(MaxBetButton, (SlotStateButton), (), (), ())
};

class BetButton : public SlotStateButton {
  BOOST_DESCRIBE_CLASS(BetButton, (SlotStateButton), (), (), ())
};

// For symbols that cover several rows: goes by where the reels' mask lies, seen from the text.
class HugeSymbolTextHider : public SymbolTextHider {
 public:
  float offsetY = 0.4f;

 protected:
  void OnEnabled() override { TakeText(); }
  void OnFrame() override;

 private:
  BOOST_DESCRIBE_CLASS(HugeSymbolTextHider, (SymbolTextHider), (offsetY), (), ())
};

// Says what an ErrorPopupObj says.
class ErrorPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnOK();

 private:
  Ref<Text> Title, Content, BtnText;
  BOOST_DESCRIBE_CLASS(ErrorPopup, (PopupBase), (OnOK), (), (Title, Content, BtnText))
};
