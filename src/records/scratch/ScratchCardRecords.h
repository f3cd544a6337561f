// Scratch cards of both generations. The server has decided each card before its cover is touched.
#pragma once

#include "engine/drawing/Sprite.h"
#include "records/prizes/PrizeRecords.h"

namespace objectLogic {

struct Message;

// Downloaded by the game, from the addresses of the design; they never travel.
struct ScratchCardImages {
  SpritePtr backgroundSpriteRequestResponse, coverOneSpriteRequestResponse;
  SpritePtr symbolSpriteRequestResponse;  // six pictures side by side
  SpritePtr upgradeOfferPopupSpriteRequestResponse;
};

// ---- The redesigned card: one cover over a board

enum class ScratchCardState {
  Undefined = -1,
  init,
  upgraded,
  collected,  // the server has paid its prize
  displayed   // the player has seen all of it
};
BOOST_DESCRIBE_ENUM(ScratchCardState, Undefined, init, upgraded, collected, displayed)

struct ActiveScratchCardData : convertableObjects {
  std::vector<int> Cells() const;  // of the board, row by row, without its empty places

  int scratchCardId = 0, scratchCardItemId = 0;
  int oddIndex = 0;  // the row of the pay table that wins
  std::vector<int> availablePrizesIds;
  std::string couponSource, couponSourceId;
  ScratchCardState state = ScratchCardState::Undefined;
  std::string uniqID;
  std::vector<std::vector<std::optional<int>>> board;  // rows of the pay table
  std::vector<Shared<AvailablePrizesData>> availablePrizes;
  BOOST_DESCRIBE_CLASS(ActiveScratchCardData, (convertableObjects),
                       (scratchCardId, scratchCardItemId, oddIndex, availablePrizesIds, couponSource, couponSourceId,
                        state, uniqID, board, availablePrizes),
                       (), ())
};

struct TableRewardData : convertableObjects {
  int symbolIndex = 0;  // on the sheet, from the left
  std::vector<Shared<AvailablePrizesData>> availablePrize;
  BOOST_DESCRIBE_CLASS(TableRewardData, (convertableObjects), (symbolIndex, availablePrize), (), ())
};

struct ScratchCardSaleData : convertableObjects {
  int id = 0;  // in the catalogue
  Decimal price;
  std::string title, image;
  BOOST_DESCRIBE_CLASS(ScratchCardSaleData, (convertableObjects), (id, price, title, image), (), ())
};

struct ScratchCardClientData : convertableObjects {
  std::string upgradeOfferPopupURL, overrideBackgroundURL, overrideCoverURL;
  BOOST_DESCRIBE_CLASS(ScratchCardClientData, (convertableObjects),
                       (upgradeOfferPopupURL, overrideBackgroundURL, overrideCoverURL), (), ())
};

struct NewScratchCardData : convertableObjects, ScratchCardImages {
  Shared<ActiveScratchCardData> activeScratchCard;
  int activeScratchCardAmount = 0;  // with the open one
  Shared<ScratchCardSaleData> scratchCardPrice, scratchCardUpgradePrice;
  Shared<ScratchCardClientData> clientData;
  std::vector<Shared<TableRewardData>> rewardsTable;
  BOOST_DESCRIBE_CLASS(NewScratchCardData, (convertableObjects),
                       (activeScratchCard, activeScratchCardAmount, scratchCardPrice, scratchCardUpgradePrice,
                        clientData, rewardsTable),
                       (), ())
};

struct CollectScratchCardRequestExtraData : convertableObjects {
  std::string uniqID;
  BOOST_DESCRIBE_CLASS(CollectScratchCardRequestExtraData, (convertableObjects), (uniqID), (), ())
};
using ScratchCardDisplayedRequestExtraData = CollectScratchCardRequestExtraData;

struct ScratchCardDisplayedResponseData : convertableObjects {
  bool isSuccess = false;
  BOOST_DESCRIBE_CLASS(ScratchCardDisplayedResponseData, (convertableObjects), (isSuccess), (), ())
};

struct CollectScratchCardResponseData : ScratchCardDisplayedResponseData {
  std::vector<Shared<Message>> readMessage;  // they are pushed as well
  BOOST_DESCRIBE_CLASS(CollectScratchCardResponseData, (ScratchCardDisplayedResponseData), (readMessage), (), ())
};

// ---- The classic card: a cover for each cell

struct ScratchCardSymbol : convertableObjects {
  int symbol = 0;  // 1 to 6
  bool isWinner = false;
  std::int64_t amount = 0;
  BOOST_DESCRIBE_CLASS(ScratchCardSymbol, (convertableObjects), (symbol, isWinner, amount), (), ())
};

struct ScratchCardPriceData : convertableObjects {
  std::string currency, currencySymbol, displayCurrency, title, image;
  int price = 0;
  BOOST_DESCRIBE_CLASS(ScratchCardPriceData, (convertableObjects),
                       (currency, currencySymbol, displayCurrency, title, image, price), (), ())
};

struct ScratchCardPayTable : convertableObjects {
  std::int64_t prize = 0;
  int prob = 0;
  bool isBold = false;
  BOOST_DESCRIBE_CLASS(ScratchCardPayTable, (convertableObjects), (prize, prob, isBold), (), ())
};

struct ScratchCardPriceAndPrizes : convertableObjects {
  Shared<ScratchCardPriceData> priceData;
  std::vector<Shared<ScratchCardPayTable>> payTable;
  BOOST_DESCRIBE_CLASS(ScratchCardPriceAndPrizes, (convertableObjects), (priceData, payTable), (), ())
};

struct ScratchCardData : convertableObjects, ScratchCardImages {
  std::vector<std::vector<Shared<ScratchCardSymbol>>> symbols;
  std::vector<std::int64_t> winningCells;
  std::int64_t winAmount = 0;  // before the multiplier
  std::int64_t newAmount = 0;  // the balance with the win
  bool showCrossSale = false;
  int remainingScratchCards = 0;
  std::string encVoraAmount;
  int multiple = 0;                                                 // set by the game when the card ends
  Shared<ScratchCardPriceAndPrizes> scratchCardPriceAndPrizesData;  // an answer of its own
  BOOST_DESCRIBE_CLASS(ScratchCardData, (convertableObjects),
                       (symbols, winningCells, winAmount, newAmount, showCrossSale, remainingScratchCards,
                        encVoraAmount, multiple),
                       (), ())
};

}  // namespace objectLogic
