/*
 * Fills a cell with the picture, amount and name of a prize, and a row with one cell per prize.
 * The overloads of Show lead into one another: a message is converted to a prize, a prize is
 * boiled down to a text and a sprite, and that pair is what reaches the screen. An empty prize
 * hides the cell, and any later pair shows it again.
 */
#include "player/prizes/PrizeCell.h"

#include "engine/content/Describe.h"
#include "engine/text/Text.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"

REGISTER_COMPONENT(PrizeCell);
REGISTER_COMPONENT(PrizeRow);

using Prize = AvailablePrizesUtils::Prize;

void PrizeCell::Show(const Prize& prize) {
  if (!prize) return GetObject().SetActive(false);
  // Picks the overload for a ready-made pair, which blanks the caption. The name must therefore be
  // set after it.
  Show({AmountOf(prize), PictureOf(prize)});
  if (_caption) _caption->Set(AvailablePrizesUtils::GetPrizeName(prize->giftType));
}

void PrizeCell::Show(const AvailablePrizesUtils::Message& message) {
  Show(message ? AvailablePrizesUtils::ConvertMessageToAvailablePrizesData(message) : Prize());
}

void PrizeCell::Show(const AvailablePrizesUtils::TextAndSprite& readyMade) {
  GetObject().SetActive(true);
  _picture->SetSprite(readyMade.second);
  if (_amount) _amount->Set(readyMade.first);
  if (_caption) _caption->Set("");
}

void PrizeCell::ShowCoins(std::int64_t coins) {
  auto prize = Prize::New();
  prize->giftType = AvailablePrizes::COINS;
  prize->voraCoins = coins;
  Show(prize);
}

std::string PrizeCell::AmountOf(const Prize& prize) {
  if (!prize) return {};
  // Keys, else map parts, but at least one: no keys and 4 parts give "x4", and neither gives "x1".
  if (prize->giftType == AvailablePrizes::MINI_GAMES_KEY)
    return Format("x{0}", std::max(prize->amountOfGameKeys < 1 ? prize->amountOfMapParts : prize->amountOfGameKeys, 1));
  bool hasText = AvailablePrizesUtils::HasPrizeText(prize->giftType);
  auto text = hasText ? AvailablePrizesUtils::GetAvailablePrizeText(prize) : prize->clientInfo;
  if (!text.empty()) return text;
  // Reached only without a text: 2 hours give "2h". Without hours it falls to the item count,
  // where 0 still reads "x1".
  if (prize->giftType == AvailablePrizes::MULTIXP && prize->multiXPHours > 0)
    return Format("{0}h", prize->multiXPHours);
  return Format("x{0}", std::max(prize->amountOfItems, 1));
}

// A screen may have pictures of its own. A prize that nobody has one for is shown wrapped.
SpritePtr PrizeCell::PictureOf(const Prize& prize) const {
  auto screen = GetInParents<AvailablePrizesConverter>();
  auto picture = screen ? screen->FindSpecialSprite(prize->giftType) : nullptr;
  if (!picture) picture = AvailablePrizesUtils::GetAvailablePrizeSprite(prize);
  return picture ? picture : Resources::Load<Sprite>("General/gift");
}

void PrizeRow::Show(const AvailablePrizesUtils::Prizes& prizes) {
  while (_cells.size() < prizes.size()) _cells.push_back(Object::Copy(_cell, GetObject()));
  // Cells beyond the list get an empty prize and so hide: with 5 cells and 3 prizes, the last two
  // vanish.
  for (size_t i = 0; i < _cells.size(); ++i) _cells[i]->Show(i < prizes.size() ? prizes[i] : Prize());
}
