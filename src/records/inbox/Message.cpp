/*
 * Turns the prizes of messages into Money. AddPrize adds one message to a running result, and both
 * forms of MoneyOf start from an empty Money and call it.
 */
#include "records/inbox/Message.h"

#include "records/Money.h"
#include "records/prizes/AvailablePrizes.h"

namespace objectLogic {

REGISTER_RECORD(MessagePrize);
REGISTER_RECORD(Message);

static void AddPrize(Money& money, const Message& prize) {
  int count = prize.amountOfItems.value_or(0);
  if (prize.cookies) money.stocks.push_back({Stock::Cookies, *prize.cookies, count});
  if (prize.juice) money.stocks.push_back({Stock::Juice, *prize.juice, count});
  // Either member may hold the new balance, so the larger is taken: 0 and 5000 give 5000.
  auto total = Balance::Of(std::max(prize.totalVoraCoins, prize.newVoraCoins), prize.voraCoinsStr);
  // Without a balance the coins are not counted as won, but cookies and juice added above stay.
  if (!total) return;
  // Replaces the total of an earlier prize, while won collects them all.
  money.total = total;
  money.isShownAgain |= prize.couponSource == "collect_scratch_card_redesign";  // its card comes again
  money.won.push_back(prize.voraCoins);
}

Money MoneyOf(const std::vector<Shared<Message>>& prizes) {
  Money money;
  for (auto& prize : prizes)
    if (prize) AddPrize(money, *prize);
  return money;
}

static Money MoneyOf(const Message& prize) {
  Money money;
  AddPrize(money, prize);
  return money;
}
REGISTER_MONEY(Message, MoneyOf(it));

}  // namespace objectLogic
