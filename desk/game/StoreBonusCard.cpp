// The modular store's card of six tiles. Each day brings a new one with a free scratch; the others cost more and more,
// and bring more and more. A scratch that was paid for keeps its prize until it is used, on whichever card.
#include "desk/game/Purchases.h"
#include "desk/game/Store.h"
#include "engine/basics/Random.h"

namespace desk {
namespace {

constexpr int Tiles = 6;
constexpr int Prices[Tiles] = {0, 99, 199, 299, 499, 999};
constexpr int CardsPerLuckyOne = 50;
constexpr std::int64_t CardTime = 20 * Hour;  // so that who comes each evening finds a new one

Json::List PrizesOfTurns(Player& player) {
  Json::List prizes{CoinsPrize(CoinsFor(player, 9))};
  for (int turn = 1; turn < Tiles; ++turn)
    prizes.push_back(CoinsPrize(CoinsFor(player, Prices[turn]) * (turn == Tiles - 1 ? 4 : 2)));
  return prizes;
}

// The store names the largest prize over all tiles, so now and then it comes before the last.
Json::List PrizesOfNewCard(Casino& casino, Player& player) {
  Json::List prizes = PrizesOfTurns(player);
  if (casino.MayInterrupt("lucky tile") && engine::Random::Int(0, CardsPerLuckyOne) == 0)
    prizes[engine::Random::Int(0, Tiles - 1)] = prizes.back();
  return prizes;
}

// Its free scratch comes after those that wait.
Json& Card(Casino& casino, Player& player) {
  Json& card = player["storeCard"];
  if (card["prizes"].IsNull()) {  // the first one, or that of an older file, with one kind of scratch
    At(card, "prizes") = PrizesOfTurns(player);
    if (card["used"].Int() > 0)
      At(card, "paid") = Json::List(std::exchange(At(card, "scratches"), 0).Int(), card["prizes"][card["used"].Int()]);
  }
  if (card["ends"].Int() <= Now())
    card = Json::Object{{"ends", Now() + CardTime}, {"scratches", 1},
                        {"paid", card["paid"]},     {"used", 0},
                        {"won", Json::List(Tiles)}, {"prizes", PrizesOfNewCard(casino, player)}};
  return card;
}

// What is still for sale follows the store, and so does the free scratch: the player may have risen many levels since
// the card began.
void KeepUpWithStore(Json& card, Player& player) {
  const Json::List now = PrizesOfTurns(player);
  auto& prizes = At(card, "prizes").MakeList();
  const Json largest = prizes.back();  // which a lucky tile holds, too
  std::int64_t free = card["scratches"].Int(), sold = card["used"].Int() + free + std::int64_t(card["paid"].Size());
  for (int turn = 0; turn < Tiles; ++turn)
    if (turn < free || turn >= sold) prizes[turn] = prizes[turn] == largest ? now.back() : now[turn];
}

Json NextPrize(const Json& card) {
  if (card["used"].Int() == Tiles) return {};
  if (card["paid"].Size() > 0) return card["paid"][0];
  return card["scratches"].Int() > 0 ? card["prizes"][0] : Json();
}

Json Describe(Casino& casino, Player& player) {
  KeepUpWithStore(Card(casino, player), player);
  const Json card = Card(casino, player);
  std::int64_t used = card["used"].Int(), scratches = card["scratches"].Int() + std::int64_t(card["paid"].Size());
  Json answer = Json::Object{{"isSuccess", true},
                             {"numberOfAvailableScratches", std::min(scratches, Tiles - used)},
                             {"jackpotPrize", Json::List{card["prizes"][Tiles - 1]}},
                             {"restartDate", DateText(card["ends"].Int())}};
  for (const Json& won : card["won"].Elements())
    Append(At(answer, "availablePrizesDataForUi"), Json::Object{{"isCollected", !won.IsNull()}, {"prizesData", won}});
  if (Json prize = NextPrize(card); !prize.IsNull())
    At(answer, "nextAvailablePrizeToCollect/prizesData") = Json::List{prize};
  else if (used < Tiles)
    At(answer, "nextPrice") = Product(Prices[used]);
  return answer;
}

Json Scratch(Casino& casino, const Json& question, Player& player) {
  std::int64_t tile = question["scratchIndex"].Int();
  Json& card = Card(casino, player);
  const Json prize = NextPrize(card);
  if (prize.IsNull() || tile < 0 || tile >= Tiles || !card["won"][tile].IsNull())
    return Refusal("this tile can't be scratched");
  if (auto& paid = At(card, "paid").MakeList(); !paid.empty())
    paid.erase(paid.begin());
  else
    Add(At(card, "scratches"), -1);
  At(card, "won").MakeList()[tile] = Json::List{prize};
  Add(At(card, "used"), 1);
  Json message = GrantPrize(casino, prize, "storeScratchBonus");
  Json answer = Describe(casino, player);
  Append(At(answer, "readMessagesResult"), message);
  return answer;
}

// Its payment may have taken longer than the card.
void SellScratch(Casino& casino, Purchase& purchase, Player& player) {
  Json& card = Card(casino, player);
  KeepUpWithStore(card, player);
  auto turn = std::ranges::find(Prices, purchase.cents) - Prices;
  if (turn < Tiles) Append(At(card, "paid"), card["prizes"][turn]);
}

}  // namespace

void AnswerStoreBonusCard(Casino& casino) {
  casino.OnLogin([](Json& answer, Player&) { At(answer, "user/enableBySwitch/storeScratchBonus") = true; });
  casino.On("vorastore/get_store_scratch_bonus", Describe);
  casino.On("vorastore/use_store_scratch_bonus", Scratch);
  OnPurchase(casino, "storeScratchBonus", SellScratch);
}

}  // namespace desk
