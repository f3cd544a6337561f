/*
 * Fills the tooltip of a price button line by line. BindData hides the three lines, and each
 * setter shows its own line again and writes it, so the setters have to come after BindData. A
 * line takes its wording from the text its label holds before it is first written. One helper
 * writes the punch count for both the tooltip line and the separate card.
 */
#include "selling/sales/generator/DynamicExtraButtonUI.h"

#include "records/GameState.h"
#include "records/User.h"
#include "selling/sales/SalePopupPricesInfoProvider.h"
#include "services/Pictures.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(ExtraButtonWidget);
REGISTER_COMPONENT(DynamicExtraButtonWidget_AP);
REGISTER_COMPONENT(DynamicExtraButtonWidget_Punches);
REGISTER_COMPONENT(DynamicExtraButtonWidget_VIP);
REGISTER_COMPONENT(SalePopupPunchesCard);

namespace {

std::string WritePunches(std::string_view pattern) {
  // Without a user or a punch card a default card stands in, so the text is still written. A
  // version 2 card with counter 3 and resetCounter 8 turns "{0}/{1}" into "3/8".
  auto card = GameState::user && GameState::user->punches ? *GameState::user->punches : objectLogic::PunchCardData();
  return Format(pattern, card.counter, SalePopupPunchesCard::GoalOf(card));
}

}  // namespace

const std::string& ExtraButtonWidget::PatternOf(const Ref<Text>& label) {
  // Read once, before the caller's Set overwrites the places to fill; a later call would otherwise
  // find finished text with nothing left to replace.
  if (!_pattern) _pattern = label->Value();
  return *_pattern;
}

void DynamicExtraButtonWidget_AP::SetPrize(const DynamicPopups::EnvelopeStyle& prize) {
  amountText->Set(Format(PatternOf(amountText), 1));
  Utils::DownloadImageFromUrl(
      prize.src, {this, [this](const TexturePtr&, const SpritePtr& sprite) { prizeImage->SetSprite(sprite); }});
}

void DynamicExtraButtonWidget_Punches::InitWidget() {
  punchesText->Set(WritePunches(PatternOf(punchesText)));
}

void DynamicExtraButtonWidget_VIP::InitWidget(const DynamicPopups::SalePopupPricesInfoProvider& prices, int block) {
  vipText->Set(prices.GetTextInfoByReplaceParams(PatternOf(vipText), block));
}

void SalePopupPunchesCard::BindData(const DynamicPopups::GameObjectBasicData& placement) {
  DynamicPopupUI::BindData(placement);
  amountText->Label()->Set(WritePunches("{0}/{1}"));
}

namespace DynamicPopups::StructurePopup::General {

REGISTER_COMPONENT(DynamicExtraButtonUI);

void DynamicExtraButtonUI::BindData(const ButtonActionStructure& design) {
  SaleDynamicBtn::BindData(design);
  Utils::ResetAllAnimatorTriggers(_tooltipAnimator);
  // One handler only, even after binding twice: two toggles for one press would cancel each other
  // out.
  _extrasButton->OnPress.AddOnly(this, &DynamicExtraButtonUI::ToggleTooltip);
  _prizeWidget->GetObject().SetActive(false);
  _vipWidget->GetObject().SetActive(false);
  _punchesWidget->GetObject().SetActive(false);
}

void DynamicExtraButtonUI::SetVipWidget(const SalePopupPricesInfoProvider& prices, int block) {
  _vipWidget->GetObject().SetActive(true);
  _vipWidget->InitWidget(prices, block);
}

void DynamicExtraButtonUI::SetPunches() {
  _punchesWidget->GetObject().SetActive(true);
  _punchesWidget->InitWidget();
}

void DynamicExtraButtonUI::SetAvailablePrize(const EnvelopeStyle& prize) {
  // Without an address the line stays hidden, as BindData left it.
  if (prize.src.empty()) return;
  _prizeWidget->GetObject().SetActive(true);
  _prizeWidget->SetPrize(prize);
}

void DynamicExtraButtonUI::ToggleTooltip() {
  // The flag flips before it is read, so the first press sends START and the second END.
  _shouldOpenTooltip = !_shouldOpenTooltip;
  if (_shouldOpenTooltip) GetObject().MoveLast();  // over the texts of the blocks
  _tooltipAnimator->SetTrigger(_shouldOpenTooltip ? START : END);
}

}  // namespace DynamicPopups::StructurePopup::General
