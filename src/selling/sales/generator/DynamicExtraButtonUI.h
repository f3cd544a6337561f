// A price button with a second one beside it, whose tooltip lists what else the purchase brings.
#pragma once

#include "records/store/StoreRecords.h"
#include "selling/sales/generator/SaleElements.h"

// One line of the tooltip. The text of its template holds the places that it fills.
class ExtraButtonWidget : public Designed {
 protected:
  // One pattern is kept for each widget, so a widget must pass the same label every time: a second
  // label would get the wording of the first.
  const std::string& PatternOf(const Ref<Text>& label);

 private:
  // Unset until the first PatternOf. Being optional, it tells a template with empty text from one
  // that has not been read yet.
  std::optional<std::string> _pattern;
  BOOST_DESCRIBE_CLASS(ExtraButtonWidget, (Designed), (), (), ())
};

class DynamicExtraButtonWidget_AP : public ExtraButtonWidget {
 public:
  void SetPrize(const DynamicPopups::EnvelopeStyle& prize);

 private:
  Ref<Image> prizeImage;
  Ref<Text> amountText;
  BOOST_DESCRIBE_CLASS(DynamicExtraButtonWidget_AP, (ExtraButtonWidget), (), (), (prizeImage, amountText))
};

class DynamicExtraButtonWidget_Punches : public ExtraButtonWidget {
 public:
  void InitWidget();

 private:
  Ref<Text> punchesText;
  BOOST_DESCRIBE_CLASS(DynamicExtraButtonWidget_Punches, (ExtraButtonWidget), (), (), (punchesText))
};

class DynamicExtraButtonWidget_VIP : public ExtraButtonWidget {
 public:
  void InitWidget(const DynamicPopups::SalePopupPricesInfoProvider& prices, int block);

 private:
  Ref<Text> vipText;
  BOOST_DESCRIBE_CLASS(DynamicExtraButtonWidget_VIP, (ExtraButtonWidget), (), (), (vipText))
};

// The same progress of the punch card, on a sale without such buttons.
class SalePopupPunchesCard : public DynamicPopups::DynamicPopupUI {
 public:
  // Hides the BindData of the base, which is not virtual: called through a DynamicPopupUI it would
  // only place the card and leave the count unwritten.
  void BindData(const DynamicPopups::GameObjectBasicData& placement);
  // Only cards from version 2 on bring their own goal. With resetCounter 6, a version 1 card still
  // has the goal 10 and a version 2 card has 6.
  static int GoalOf(const objectLogic::PunchCardData& card) { return card.version >= 2 ? card.resetCounter : 10; }

 private:
  Ref<DynamicPopups::DynamicTextUI> amountText;
  BOOST_DESCRIBE_CLASS(SalePopupPunchesCard, (DynamicPopups::DynamicPopupUI), (), (), (amountText))
};

namespace DynamicPopups::StructurePopup::General {

class DynamicExtraButtonUI : public SaleDynamicBtn {
 public:
  // Trigger names, which have to match those in the tooltip's animator.
  static constexpr const char *START = "Start", *END = "End";

  // Virtual in the base, so binding through a plain button reference hides the tooltip lines too.
  void BindData(const ButtonActionStructure& design) override;
  void SetVipWidget(const SalePopupPricesInfoProvider& prices, int block);
  void SetPunches();
  void SetAvailablePrize(const EnvelopeStyle& prize);
  void ToggleTooltip();

 private:
  Ref<Button> _extrasButton;
  Ref<Animator> _tooltipAnimator;
  Ref<DynamicExtraButtonWidget_AP> _prizeWidget;
  Ref<DynamicExtraButtonWidget_VIP> _vipWidget;
  Ref<DynamicExtraButtonWidget_Punches> _punchesWidget;
  // What the last press asked for, not how far the animation has come.
  bool _shouldOpenTooltip = false;
  BOOST_DESCRIBE_CLASS(DynamicExtraButtonUI, (SaleDynamicBtn), (), (),
                       (_extrasButton, _tooltipAnimator, _prizeWidget, _vipWidget, _punchesWidget))
};

}  // namespace DynamicPopups::StructurePopup::General
