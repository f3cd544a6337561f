// The modular store's card of six tiles. Each day brings a new one with a free scratch; the others cost more and more,
// and bring more and more.
#include "desk/game/PrizeMessages.h"
#include "desk/game/Prizes.h"
#include "desk/game/Purchases.h"
#include "desk/game/Refusal.h"
#include "desk/game/Store.h"

namespace desk {
namespace {

constexpr int Tiles = 6;
constexpr int Prices[Tiles] = {0, 99, 199, 299, 499, 999};

Json& Card(Player& player) {
  if (player["storeCard"]["ends"].Int() <= Now()) {
    std::int64_t scratches = std::max<std::int64_t>(player["storeCard"]["scratches"].Int(), 1);  // paid ones are kept
    player["storeCard"] =
        Json::Object{{"ends", Now() + Day}, {"scratches", scratches}, {"used", 0}, {"won", Json::List(Tiles)}};
  }
  return player["storeCard"];
}

Json::List Prize(Player& player, std::int64_t turn) {
  return {CoinsPrize(turn == 0 ? CoinsFor(player, 9) : CoinsFor(player, Prices[turn]) * (turn == Tiles - 1 ? 4 : 2))};
}

Json Describe(Player& player) {
  const Json card = Card(player);
  Json answer = Json::Object{{"isSuccess", true},
                             {"numberOfAvailableScratches", card["scratches"]},
                             {"jackpotPrize", Prize(player, Tiles - 1)},
                             {"restartDate", DateText(card["ends"].Int())}};
  for (const Json& won : card["won"].Elements())
    Append(At(answer, "availablePrizesDataForUi"), Json::Object{{"isCollected", !won.IsNull()}, {"prizesData", won}});
  std::int64_t turn = card["used"].Int();
  if (turn == Tiles) return answer;
  if (card["scratches"].Int() > 0)
    At(answer, "nextAvailablePrizeToCollect/prizesData") = Prize(player, turn);
  else
    At(answer, "nextPrice") = Product(Prices[turn]);
  return answer;
}

Json Scratch(Casino& casino, Player& player, std::int64_t tile) {
  const Json card = Card(player);
  if (card["scratches"].Int() < 1 || tile < 0 || tile >= Tiles || !card["won"][tile].IsNull())
    return Refusal("this tile can't be scratched");
  Json::List prize = Prize(player, card["used"].Int());
  At(Card(player), "won").MakeList()[tile] = prize;
  Add(At(Card(player), "scratches"), -1);
  Add(At(Card(player), "used"), 1);
  Json message = GrantPrize(casino, prize.front(), "storeScratchBonus");
  Json answer = Describe(player);
  Append(At(answer, "readMessagesResult"), message);
  return answer;
}

}  // namespace

void AnswerStoreBonusCard(Casino& casino) {
  casino.OnLogin([](Json& answer, Player&) { At(answer, "user/enableBySwitch/storeScratchBonus") = true; });
  casino.On("vorastore/get_store_scratch_bonus", [](const Request&, Player& player) { return Describe(player); });
  casino.On("vorastore/use_store_scratch_bonus", [&casino](const Request& request, Player& player) {
    return Scratch(casino, player, request.Record()["scratchIndex"].Int());
  });
  OnPurchase(casino, "storeScratchBonus", [](Purchase&, Player& player) { Add(At(Card(player), "scratches"), 1); });
}

}  // namespace desk
