// Every card wins: one symbol is there three times, no other more than twice. The switch "classic scratch" chooses the
// older generation.
#include "desk/game/Lobby.h"
#include "desk/game/Purchases.h"
#include "desk/game/Rewards.h"
#include "desk/game/Store.h"
#include "engine/basics/Random.h"

namespace desk {

namespace {

// The order carries meaning: whatever is below Collected has not been paid yet. The numbers are
// kept in the player's record and sent to the game, so a new state must not shift the others.
enum State { Fresh, Upgraded, Collected, Displayed };
enum Item { CardItem = 1, UpgradeItem = 2 };
constexpr int CardCents = 199, UpgradeCents = 99, UpgradeFactor = 2, Side = 3;

struct Row {
  int percent, chance;  // of what the card's price buys in the store; of 100
  int envelope = 0;     // that a redesigned card gives in place of the coins
};
// The chances must add up to 100, or DrawRow could run past the end. On average a card gives 137
// percent of its price in coins, if the envelope is counted as its 250. An open card remembers its
// row by index, so a new order would change its prize.
constexpr Row PayTable[] = {{1000, 1}, {500, 3}, {250, 8, 4}, {150, 18}, {110, 30}, {80, 40}};
constexpr int Rows = std::size(PayTable);

// A card is worth what its table has told last.
void TellWorth(Player& player) {
  player["scratchCardWorth"] = CoinsFor(player, CardCents);
}

// With a worth of 500,000, row 0 pays 5,000,000 and row 5 pays 400,000. The worth is kept in the
// player's record so that a prize stays as announced even if the store's amounts change in
// between.
std::int64_t PrizeOf(Player& player, std::int64_t row) {
  if (!player.Has("scratchCardWorth")) TellWorth(player);
  return player["scratchCardWorth"].Int() / 100 * PayTable[row].percent;
}

// Takes the chances off the lot until it falls below zero. A lot of 5 becomes 4, then 1, then -7,
// which is row 2; that row gets the lots 4 to 11.
int DrawRow() {
  int row = 0;
  for (auto lot = engine::Random::Int(0, 100); (lot -= PayTable[row].chance) >= 0;) ++row;
  return row;
}

// Two of each losing symbol make ten cells, of which the first shuffle picks six; so none of them
// can be there three times. The three winners come after the cut, which might drop them otherwise,
// and the second shuffle spreads them. This needs at least three losing rows.
Json DrawBoard(int winner) {
  std::vector<int> cells;
  for (int row = 0; row < Rows; ++row)
    if (row != winner) cells.insert(cells.end(), 2, row);
  engine::Random::Shuffle(cells);
  cells.resize(Side * Side - 3);
  cells.insert(cells.end(), 3, winner);
  engine::Random::Shuffle(cells);
  Json::List board(Side);
  for (int i = 0; i < Side * Side; ++i) Append(board[i / Side], cells[i]);
  return board;
}

// A message may name its count in either field or in none, and then it is one card. The count is
// written back so that the message tells what was booked.
void BookCards(Json& message, Player& player) {
  auto count = std::max<std::int64_t>({message["amount"].Int(), message["amountOfItems"].Int(), 1});
  Add(player["scratchCards"], count);
  At(message, "amount") = count;
  At(message, "totalScratchCardsWithMsgGift") = player["scratchCards"];
}

// ---- The redesigned card

Json PrizesOf(Casino& casino, std::int64_t row, const Json& card) {
  bool isUpgraded = card["isUpgraded"].Bool();
  // An upgrade turns envelope 4 into envelope 5 in place of doubling coins. Without the album this
  // row pays its 250 percent in coins.
  if (int type = PayTable[row].envelope; type > 0 && !casino.IsOn("no album"))
    return Json::List{EnvelopePrize(type + isUpgraded)};
  return Json::List{CoinsPrize(PrizeOf(casino.GetPlayer(), row) * (isUpgraded ? UpgradeFactor : 1))};
}

Json OpenCard(Player& player) {
  // A card is drawn once and kept until it has been displayed, so asking again brings the same
  // board and not a new draw. It still counts among the player's cards until then.
  if (!player.Has("openScratchCard") && player["scratchCards"].Int() > 0) {
    Add(player["scratchCardsDealt"], 1);
    int winner = DrawRow();
    std::string id = "card-" + player["guid"].Text() + "-" + player["scratchCardsDealt"].Text();
    Json card = Json::Object{{"uniqID", id}, {"state", int(Fresh)}, {"oddIndex", winner}, {"board", DrawBoard(winner)}};
    player["openScratchCard"] = card;
  }
  return player.Has("openScratchCard") ? player["openScratchCard"] : Json();
}

Json DescribeLobby(Casino& casino, Player& player) {
  Json card = OpenCard(player);
  if (card["state"].Int() < Collected) TellWorth(player);  // what was paid is still to be shown
  auto reward = [&](int row) {
    return Json::Object{{"symbolIndex", row}, {"availablePrize", PrizesOf(casino, row, card)}};
  };
  Json lobby = Json::Object{{"activeScratchCardAmount", player["scratchCards"].Int()},
                            {"scratchCardPrice", Json::Object{{"id", int(CardItem)}}},
                            {"rewardsTable", ListOf(0, Rows, reward)}};
  if (card.IsNull()) return lobby;
  Json prizes = PrizesOf(casino, card["oddIndex"].Int(), card);
  At(card, "availablePrizes") = prizes;
  At(lobby, "activeScratchCard") = card;
  // The upgrade is offered only while the card is untouched and the player has bought a card since
  // the last one was displayed.
  if (card["state"].Int() == Fresh && player["hasBoughtScratchCard"].Bool())
    At(lobby, "scratchCardUpgradePrice/id") = int(UpgradeItem);
  return lobby;
}

// A card that is shown without having been collected is paid all the same.
Json Advance(State state, Casino& casino, const Json& question, Player& player) {
  const Json card = OpenCard(player);
  // The card's own id is asked for, so a repeated message about an earlier card neither pays nor
  // uses up the next one.
  if (card.IsNull() || card["uniqID"] != question["uniqID"]) return Refusal("this card is not open");
  // Collecting moves the state on, so a card that is collected and then displayed is paid once.
  if (card["state"].Int() < Collected)
    SendPrizes(casino, PrizesOf(casino, card["oddIndex"].Int(), card).Elements(), "collect_scratch_card_redesign");
  At(player["openScratchCard"], "state") = int(state);
  if (state == Displayed) {
    player.Forget("openScratchCard");
    player.Forget("hasBoughtScratchCard");
    Add(player["scratchCards"], -1);
  }
  return Json::Object{{"isSuccess", true}};
}

// An upgrade may come when its card is paid already. Then it brings the same again.
void SellCardOrUpgrade(Casino& casino, Purchase& purchase, Player& player) {
  bool isUpgrade = purchase.item["id"].Int() == UpgradeItem;
  At(purchase.answer, isUpgrade ? "isUpgradeScratchCard" : "isNewScratchCard") = true;
  // An unpaid card is marked, and PrizesOf doubles it when it is paid. For a paid one the empty
  // card stands for the plain prize, so 400,000 coins come a second time. If there is no card to
  // upgrade, the buyer gets a new card instead.
  if (const Json card = OpenCard(player); isUpgrade && !card.IsNull()) {
    if (card["state"].Int() < Collected)
      At(player["openScratchCard"], "state") = int(Upgraded);
    else
      DeliverPrizes(casino, purchase, PrizesOf(casino, card["oddIndex"].Int(), {}).Elements(), "scratchCardUpgrade");
    At(player["openScratchCard"], "isUpgraded") = true;
  } else {
    Add(player["scratchCards"], 1);
    player["hasBoughtScratchCard"] = true;
    Append(At(purchase.answer, "availablePrizesData"), ScratchCardPrize());  // only to be named
  }
}

void AnswerRedesignedCards(Casino& casino) {
  casino.On("scratchcard/get_scratch_card_lobby", DescribeLobby);
  casino.On("scratchcard/collect_scratch_card", std::bind_front(Advance, Collected));
  casino.On("scratchcard/scratch_card_displayed", std::bind_front(Advance, Displayed));
  OnPurchase(casino, "scratchCardRedesign", SellCardOrUpgrade);
}

// ---- The classic card, which is paid as it is dealt

Json Multipliers(Player& player) {
  return Json::List(player["scratchMultipliers"].Int(), Json::Object{{"multiple", UpgradeFactor}});
}

// The card and the multiplier are taken before the draw. Envelopes play no part here: row 2 pays
// its coins.
Json DealClassicCard(Player& player) {
  if (player["scratchCards"].Int() < 1) return Refusal("there is no card");
  Add(player["scratchCards"], -1);
  bool isMultiplied = player["scratchMultipliers"].Int() > 0;
  if (isMultiplied) Add(player["scratchMultipliers"], -1);
  int winner = DrawRow();
  const Json board = DrawBoard(winner);
  auto describe = [&](const Json& row) {
    // The symbols are numbered the other way round from the rows: row 0, the highest prize, is
    // symbol 6, and row 5 is symbol 1.
    return Json::Object{
        {"symbol", Rows - row.Int()}, {"isWinner", row.Int() == winner}, {"amount", PrizeOf(player, row.Int())}};
  };
  Json::List symbols = ListOf(board.Elements(), [&](const Json& line) { return ListOf(line.Elements(), describe); });
  std::int64_t win = PrizeOf(player, winner);
  // The factor is in the sum paid but not in winAmount: a win of 400,000 with a multiplier is told
  // as 400,000 and paid as 800,000.
  return Json::Object{
      {"symbols", symbols}, {"winAmount", win}, {"newAmount", Pay(player, win * (isMultiplied ? UpgradeFactor : 1))}};
}

void AnswerClassicCards(Casino& casino) {
  casino.OnGivenOnce("check_for_scratch_card", &DealClassicCard);
  casino.On("scratchcard/get_scratch_card_data", [](Player& player) {
    // Must come before the table is built, so that it shows today's worth, which the cards dealt
    // afterwards pay by.
    TellWorth(player);
    Json::List payTable = ListOf(0, Rows, [&](int row) { return Json::Object{{"prize", PrizeOf(player, row)}}; });
    return Json::Object{{"payTable", payTable}};
  });
  OnPurchase(casino, "buyScratchCard", [](Purchase& purchase, Player& player) {
    Add(player["scratchCards"], 1);
    At(purchase.answer, "scratchCard") = player["scratchCards"].Int();
  });
  OnPurchase(casino, "scratchCardCrossSale", [](Purchase& purchase, Player& player) {
    Add(player["scratchMultipliers"], 1);
    At(purchase.answer, "scratchCardCrossSale") = Multipliers(player);
  });
  TellAgain(casino, "scratchCard", [](Player& player) { return player["scratchCards"]; });
  TellAgain(casino, "scratchCardCrossSale", Multipliers);
}

}  // namespace

void AnswerScratchCards(Casino& casino) {
  // Read once, at the start. It chooses the pictures and what the login tells; the questions and
  // purchases of both generations are answered either way.
  bool isClassic = casino.IsOn("classic scratch");
  casino.OnNewPlayer([](Player& player) { player["scratchCards"] = player["isVeteran"].Bool() ? 2 : 1; });
  auto cover = ServePicture(casino, isClassic ? "Desk/scratch_cell_cover" : "Desk/scratch_cover");
  auto background = ServePicture(casino, isClassic ? "Desk/scratch_classic" : "Desk/scratch_ticket");
  auto symbols = ServePicture(casino, "Desk/scratch_symbols");
  casino.OnDesign([=](Json& design) {
    At(design, "managerDesignUnity/scratchCardDesign") = Json::Object{{"CoverOneURL", cover()},
                                                                      {"BackgroundURL", background()},
                                                                      {"SymbolSpriteURL", symbols()},
                                                                      {"prizesTableLeft", -410},
                                                                      {"prizesTableTop", -70}};
  });
  casino.OnLogin([isClassic](Json& answer, Player& player) {
    At(answer, "user/enableBySwitch/scratchCardV3") = !isClassic;
    At(answer, isClassic ? "user/scratchCard" : "user/newScratchCardAmount") = player["scratchCards"].Int();
    At(answer, "user/scratchCardCrossSale") = Multipliers(player);
    At(answer, "IAPManager/scratchCardPrice") = Product(CardCents);
    At(answer, "IAPManager/scratchCardCrossSalePrice") = Product(UpgradeCents);
    At(answer, "IAPManager/scratchCardRedesign") =
        Json::List{Json::Object{{"id", int(CardItem)}, {"IAP", Product(CardCents)}},
                   Json::Object{{"id", int(UpgradeItem)}, {"IAP", Product(UpgradeCents)}}};
  });
  OfferLobbyButton(casino, "SCRATCHCARDS");
  if (casino.MayInterrupt("packages")) SendUnasked(casino, isClassic ? "SCRATCH_CARD" : "SCRATCH_CARD_REDESIGN");
  for (auto type : {OldScratchCardGift, ScratchCardGift}) OnPrize(casino, type, BookCards);
  AnswerRedesignedCards(casino);
  AnswerClassicCards(casino);
}

}  // namespace desk
