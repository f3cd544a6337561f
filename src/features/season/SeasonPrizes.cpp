/*
 * Turns prizes into pairs of text and sprite, fills rows with a cell for each pair, and hands
 * prize messages on to the common prize service. DisplayOf and ShowPictures both prepare such
 * pairs; ShowRow then rebuilds the row from them.
 */
#include "features/season/SeasonPrizes.h"

#include "core/Replaced.h"
#include "player/balance/PrizeMessageService.h"
#include "records/inbox/Message.h"
#include "records/prizes/AvailablePrizes.h"
#include "ui/Popup.h"

namespace SeasonPrizes {

Display DisplayOf(const AvailablePrizesUtils::Prizes& prizes) {
  Display display;
  for (auto& prize : prizes) {
    if (!prize) continue;
    // A package adds one entry for each tuple it converts to, so the result can be longer than the
    // input: one plain prize and a package of three tuples give four cells.
    if (prize->giftType == AvailablePrizes::ENVELOPE_PACKAGE)
      std::ranges::copy(AvailablePrizesUtils::ConvertEnvelopePackageToTuple(prize->envelopePackage),
                        std::back_inserter(display));
    else
      display.emplace_back(PrizeCell::AmountOf(prize), AvailablePrizesUtils::GetAvailablePrizeSprite(prize));
  }
  return display;
}

Ref<PrizeCell> AddCell(const Ref<PrizeCell>& cell, const Ref<Object>& container,
                       const AvailablePrizesUtils::TextAndSprite& prize) {
  auto added = Object::Copy(cell, container);
  added->Show(prize);
  return added;
}

void ShowRow(const Display& prizes, const Ref<PrizeCell>& cell, const Ref<Object>& row, float scale) {
  // The old cells go before the new ones are copied, so the pattern cell must not itself be a
  // child of this row.
  row->DestroyChildren();
  for (auto& prize : prizes) AddCell(cell, row, prize)->GetPlace().SetLocalScale(scale);
}

void ShowPictures(const AvailablePrizesUtils::Prizes& prizes, const Ref<PrizeCell>& cell, const Ref<Object>& row,
                  float scale) {
  Display pictures;
  // One picture for each prize that isn't null, without an amount; a package stays a single
  // picture here.
  for (auto& prize : prizes)
    if (prize) pictures.emplace_back("", AvailablePrizesUtils::GetAvailablePrizeSprite(prize));
  ShowRow(pictures, cell, row, scale);
}

void HandBack(const AvailablePrizesUtils::Message& message, const Ref<Object>& from) {
  // The suffix is added before either call, so both see it. It changes the message that the caller
  // holds too, and a second call would add it again.
  message->couponSource += "_handled";
  PrizeMessageService::ShowEnvelopeBy(message, SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
  PrizeMessageService::Instance().HandleExternalMessage(message, from);
}

void FillIn(const Ref<Text>& label, std::string_view place, const std::string& value) {
  label->Set(Replaced(label->Value(), place, value));
}

}  // namespace SeasonPrizes
