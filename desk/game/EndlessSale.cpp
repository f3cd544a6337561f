// A chain of free and paid stages that begins anew every three days. Switch at a quiet casino: "endless sale".
#include "desk/game/Popups.h"
#include "desk/game/Purchases.h"
#include "desk/game/Store.h"

namespace desk {

namespace {

constexpr const char* Key = "endless_treasures";
constexpr std::int64_t Lasts = 3 * Day;
constexpr int StagesShown = 5;

struct Stage {
  int cents;    // 0: it is free
  int percent;  // more than the store gives; of a free one, its share of the smallest package
  int cards = 0, boostHours = 0;
};
// A paid stage opens the free ones up to the next price: the one for 199 cents opens stages 2 and
// 3, the one for 499 only stage 5. The first and the last stage are free, which the purchase
// handler below relies on.
constexpr Stage Chain[] = {{0, 20},          {199, 100, 1}, {0, 40},          {0, 30, 0, 1},
                           {499, 150, 1, 2}, {0, 100, 1},   {999, 250, 2, 4}, {0, 300, 1}};
constexpr int Length = std::size(Chain);

std::string EndDate() {
  // Rounds are counted in whole three days since 1970, so they begin at the same moment for
  // everybody, whenever a player first came.
  return DateText((Now() / Lasts + 1) * Lasts);
}

Json::List PrizesOf(const Stage& stage, Player& player) {
  // Divided by 100 first, so the base is rounded down to whole hundreds: a package of 12,345 coins
  // with 100 percent more gives 123 * 200 = 24,600.
  Json::List prizes{CoinsPrize(stage.cents > 0 ? CoinsFor(player, stage.cents) / 100 * (100 + stage.percent)
                                               : CoinsFor(player, 99) / 100 * stage.percent)};
  if (stage.cards > 0) prizes.push_back(ScratchCardPrize(stage.cards));
  if (stage.boostHours > 0) prizes.push_back(MultiXPPrize(2, stage.boostHours));
  return prizes;
}

// What a purchase has opened is the player's, though the chain begins anew.
Json::List FreePrizesFrom(int stage, Player& player) {
  Json::List prizes;
  // Stops at the first stage with a price: from 2 it gathers stages 2 and 3, from 4 nothing.
  for (; stage < Length && Chain[stage].cents == 0; ++stage)
    std::ranges::copy(PrizesOf(Chain[stage], player), std::back_inserter(prizes));
  return prizes;
}

// Not a plain getter: the first call in a new round resets the chain and may send letters. Whoever
// needs the stage has to ask here, since player["endlessStage"] alone may belong to a round that
// is over.
int StageOf(Casino& casino) {
  Player& player = casino.GetPlayer();
  auto stage = static_cast<int>(player["endlessStage"].Int());
  if (player["endlessRound"].Int() == Now() / Lasts) return stage;
  // The new round is noted before the letters go out, so a further call returns early and sends
  // nothing twice.
  player["endlessRound"] = Now() / Lasts;
  player["endlessStage"] = 0;
  // Only stages already passed are looked at. Who stopped at stage 3 has bought stage 1 and gets
  // the rest by letter; who never took the free stage 0 gets nothing.
  bool hasBought = std::any_of(Chain, Chain + stage, [](const Stage& each) { return each.cents > 0; });
  if (hasBought)
    SendLetters(casino, FreePrizesFrom(stage, player), "The endless sale",
                "You had unlocked this before it began anew.");
  return 0;
}

Json DescribeStage(int index, Player& player) {
  // One past the last stage is a valid index and stands for the end of the chain.
  if (index >= Length) return Json::Object{{"type", "finish"}, {"stageIndex", index}};
  const Stage& stage = Chain[index];
  Json described = Json::Object{{"type", stage.cents > 0 ? "purchase" : "collect"},
                                {"stageIndex", index},
                                {"availablePrizes", PrizesOf(stage, player)}};
  if (stage.cents == 0) return described;
  At(described, "salePercentage") = stage.percent;
  At(described, "storeItem") = Json::Object{{"storeItemId", 900 + index},
                                            {"storeItemName", ProductId(stage.cents)},
                                            {"IAPProductID", ProductId(stage.cents)},
                                            {"priceAtCurrency", stage.cents / 100.0},
                                            {"currency", "USD"}};
  return described;
}

Json Describe(Casino& casino) {
  Player& player = casino.GetPlayer();
  int first = StageOf(casino);
  Json sale = Json::Object{{"endlessSaleId", Key},
                           {"pathId", "main"},
                           {"stageIndex", first},
                           {"type", first < Length ? "running" : "finish"}};
  // Near the end there are fewer than five: from stage 6 on it lists 6, 7 and the finish at 8.
  for (int index = first; index < first + StagesShown && index <= Length; ++index)
    Append(At(sale, "stages"), DescribeStage(index, player));
  return Json::Object{{"userEndlessSale", sale}, {"endDate", EndDate()}};
}

}  // namespace

void AnswerEndlessSale(Casino& casino) {
  auto isOffered = [&casino](Player&) { return casino.IsOpen("endless sale") && StageOf(casino) < Length; };
  AddPopup(casino,
           {.key = Key, .type = "endlessSale", .lists = {"salesFeed"}, .isOffered = isOffered, .describe = [](Player&) {
              return Json::Object{};
            }});
  casino.OnLogin([isOffered](Json& answer, Player& player) {
    At(answer, "user/endlessSale") =
        Json::Object{{"endlessSalePopupId", isOffered(player) ? Key : ""}, {"endDate", EndDate()}};
  });
  casino.On("popup/get_endless_popup", Describe);
  casino.On("popup/collect_endless_popup_stage", [&casino](Player& player) -> Json {
    int index = StageOf(casino);
    // The length is checked first, because a finished chain has the index 8, which isn't in the
    // array.
    if (index >= Length || Chain[index].cents > 0) return Refusal("this stage is not free");
    SendPrizes(casino, PrizesOf(Chain[index], player), "endlessSaleFree");
    Add(player["endlessStage"], 1);
    return Describe(casino);
  });
  // By the stage that was paid for, though the chain may have begun anew since.
  OnPurchase(casino, "endlessSale", [&casino](Purchase& purchase, Player& player) {
    // An index out of range becomes 0 or 7. Both are free stages, so the comparison of prices
    // turns a paid purchase away there.
    int index = static_cast<int>(std::clamp<std::int64_t>(purchase.item["stageIndex"].Int(), 0, Length - 1));
    if (Chain[index].cents != purchase.cents) return;
    Json::List prizes = PrizesOf(Chain[index], player);
    int open = StageOf(casino);
    if (index == open) Add(player["endlessStage"], 1);
    // The chain has gone back since the payment, so the free stages it would have opened come
    // along at once. Stage 4 paid while stage 0 is open brings the prizes of 4 and 5, and the new
    // chain stays at 0.
    if (index > open) std::ranges::copy(FreePrizesFrom(index + 1, player), std::back_inserter(prizes));
    DeliverPrizes(casino, purchase, prizes, "endlessSale");
  });
}

}  // namespace desk
