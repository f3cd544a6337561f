/*
 * Shows the bets on offer and returns the chosen one. initPopup fills the texts and points the
 * arrow at the current bet; OnSelectBet sets the slot's total bet, answers with the index and
 * closes. Without options the popup stays unfilled, but a choice is still answered.
 */
#include "slots/machines/1131/ChooseBet.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"

namespace UIlogic {

REGISTER_COMPONENT(ChooseBet);

namespace {

// Both tables are read with the same selected index, so their rows must stay paired.
constexpr Vec2 arrowPositions[] = {{-357, -330.7f}, {-368, -204}, {-396.87f, -71.5f}, {-396.87f, 77.5f}, {-415, 219}};
constexpr Vec2 arrowTextPositions[] = {
    {-376, -213.9f}, {-396.87f, -82.62f}, {-396.87f, -200.5f}, {-396.87f, -45.5f}, {-415, 97.52f}};

}  // namespace

void ChooseBet::initPopup(const AnyData& options) {
  data = options.As<objectLogic::SpecialBetOptions>();
  if (!data) return;
  try {
    MarkCurrentBet();
    for (std::size_t i = 0; i < std::min(data->betOptions.size(), Bets.size()); ++i)
      Bets[i]->Set(Format("({0} Coins)", ToText(data->betOptions[i].totalBet, "N0")));
  } catch (const std::exception& error) {
    log::Error(std::string("Error initializing Choose Bet Popup on 1131 - ex: ") + error.what());
  }
}

void ChooseBet::MarkCurrentBet() {
  int index = data->selctedIndex;
  // An index outside the five places leaves the arrow unmoved and does not show it.
  if (index < 0 || index >= std::ssize(arrowPositions)) return;
  Arrow->place.SetLocalPosition(arrowPositions[index]);
  ArrowText->place.SetLocalPosition(arrowTextPositions[index]);
  for (auto& part : {Arrow, ArrowText}) part->SetActive(true);
}

void ChooseBet::OnSelectBet(int index) {
  if (data && Slot::instance)
    for (auto& option : data->betOptions)
      if (option.index == index) Slot::instance->refs.credits->SetTotalBet(option.totalBet);
  DialogResponseObj(index);
  DestroyPopup();
}

}  // namespace UIlogic
