/*
 * Checks the rules by which a sale is shown, its price row chosen, its texts filled and its marks
 * counted. Most cases build a sale from JSON, run it through the real validator for one fixed
 * player, and compare the id of the chosen row or the text that results. The numbers of that
 * player and of the three rows belong together, so changing one shifts what several tests expect.
 */
#include <gtest/gtest.h>

#include "engine/platform/OutsideServices.h"
#include "engine/scene/Game.h"
#include "records/GameState.h"
#include "records/User.h"
#include "selling/sales/SalePopupPricesInfoProvider.h"
#include "selling/sales/SalePromotion.h"
#include "selling/sales/validation/SalePopupDataValidatorManager.h"
#include "selling/sales/validation/SaleRestrictions.h"

namespace {

using objectLogic::convertFromJSON;

class SaleRules : public testing::Test {
 protected:
  // The cases lean on these values: club 3, 1000 coins, segment "Fish", and expected payments of
  // 5, at most 50, and 2 when reduced.
  SaleRules() {
    GameState::user = convertFromJSON<objectLogic::User>(R"({"levelInfo": {"defaultBet": 5}, "club": {"id": 3},
      "winnings": {"voraCoins": 1000}, "segment": {"value": "Fish", "ENP": 5, "maxENP": 50, "BENP": 0, "reducedENP": 2}})");
  }

  // Its rows have their prices already: a default one, and one each for who is expected to pay little and much.
  static SalePtr Sale(const std::string& more = R"("gameId": 0)") {
    // Block 1 has the same coins before and now, and no price item. The text cases need both.
    auto row = [](int id, const char* fits) {
      return fmt::format(R"({{"id": {}, {}, "TCTo": 1, "DSPCTo": 1, "voraCoinsStrArray": ["900", "70"],
        "voraCoinsStrWasArray": ["300", "70"],
        "coinsMultiplePriceItemArray": [{{"priceAtCurrency": 1, "localizedPriceString": "$1"}}]}})",
                         id, fits);
    };
    // The extra rules are spliced in among the members of the object, so they are written without
    // outer braces.
    return convertFromJSON<objectLogic::SalePopup>(fmt::format(
        R"({{"popupKey": "k", {}, "coinsMultiplePrice": [{}, {}, {}]}})", more, row(1, R"("isDefualtPrice": true)"),
        row(2, R"("ENPFrom": 3, "ENPTo": 60)"), row(3, R"("ENPFrom": 50, "ENPTo": 60)")));
  }
  // 0: it is not shown.
  int RowOf(const SalePtr& sale) {
    // One validator serves all cases of a test, so the result of the case before has to be
    // cleared.
    validator->ResetValidation();
    return validator->ValidatePopupData(sale) == SaleValidatorFinishedTypes::SUCCESS
               ? validator->CurrCoinsMultiplePriceData->id
               : 0;
  }

  // Members are built before the constructor's body runs, so the game exists before the user is
  // set.
  TestGame game;
  SaleValidator validator = std::make_shared<DynamicPopups::SalePopupDataValidatorManager>();
};

// An expected payment of 5 fits only row 2 (3 to 60). The maximum of 50 fits rows 2 and 3, and row
// 3 is expected. The reduced 2 fits neither, which leaves the default row 1. The coin limit is
// strict: 1000 coins pass below 1001 but not below 1000. Segments match whatever their case, an
// empty segment list turns the reduced logic off, and an end date in the year 1 counts as no end.
TEST_F(SaleRules, RestrictAndChooseTheRow) {
  const std::pair<const char*, int> cases[] = {
      {R"("showOnClub": 3)", 2},
      {R"("showOnClub": 2)", 0},
      {R"("showIfVoraCoinsIsLessThen": 1001)", 2},
      {R"("showIfVoraCoinsIsLessThen": 1000)", 0},
      {R"("isMaxENPSale": true, "isReducedENPLogic": true)", 3},  // two rows fit
      {R"("isBENPSale": true)", 2},
      {R"("isBENPSale": true, "isReducedENPLogic": true)", 1},
      {R"("isReducedENPLogic": true, "isReducedENPLogicForSegmentsOnly": ["FISH"])", 1},
      {R"("isReducedENPLogic": true, "isReducedENPLogicForSegmentsOnly": [])", 2},
      {R"("popupDesign": {"onTimeSale": {"endDate": "0001-01-01T00:00:00"}})", 2},
      {R"("popupDesign": {"onTimeSale": {"endDate": "2001-01-01T00:00:00"}})", 0}};
  for (auto [rules, row] : cases) EXPECT_EQ(RowOf(Sale(rules)), row) << rules;
}

TEST_F(SaleRules, ARepeatingSaleRunsRestsAndRunsAgain) {
  constexpr const char* Repeating = R"("popupDesign": {"onTimeSale": {"saleDuration": 60, "saleCooldown": 120}})";
  // The waits add up, so the checks fall at minutes 0, 20, 90 and 200. A fixed cycle of 60 plus
  // 120 minutes would leave 40 at minute 200; the expected 60 means that a new run starts when the
  // sale is next validated.
  for (auto [minutesLater, minutesLeft] : {std::pair{0, 60}, {20, 40}, {70, 0}, {110, 60}}) {
    game.Time().Pass(minutesLater * 60);
    // The sale is built anew each round, so the start of its run has to be remembered outside it.
    auto sale = Sale(Repeating);
    ASSERT_EQ(RowOf(sale) != 0, minutesLeft > 0) << minutesLater;
    // Rounding to minutes absorbs the moments that pass between validating and measuring.
    auto left = std::chrono::round<std::chrono::minutes>(sale->popupDesign->onTimeSale->endDate.Utc() - Clock::Utc());
    if (minutesLeft > 0) EXPECT_EQ(left.count(), minutesLeft);
  }
}

// The player's payment of 5 chooses the second row, index 1, so its new id tells whether the fresh
// rows were used. Validating the validator's own data again shows that they were kept there too.
TEST_F(SaleRules, FreshPricesOutlastTheNextValidation) {
  RowOf(Sale());
  auto fresh = Sale();
  fresh->coinsMultiplePrice[1]->id = 7;
  validator->RefreshPrices(fresh);
  EXPECT_EQ(RowOf(SalePtr(validator->PopupData)), 7);
}

// The product without a price must leave an empty slot, or "b" would slide to block 0. Setting the
// prices twice shows that they are replaced and not appended.
TEST_F(SaleRules, PricesStayWithTheirBlocks) {
  auto sale = convertFromJSON<objectLogic::SalePopup>(
      R"({"coinsMultiplePrice": [{"IAPArray": [{"ProductID": "gone"}, {"ProductID": "b"}]}]})");
  for (int time = 0; time < 2; ++time)
    sale->SetPopupPrice({{.id = "b", .isAvailable = true, .priceText = "$2", .price = "2"}});
  auto& items = sale->coinsMultiplePrice[0]->coinsMultiplePriceItemArray;
  ASSERT_EQ(items.size(), 2u);
  EXPECT_FALSE(items[0]);
  EXPECT_EQ(items[1]->localizedPriceString, "$2");
}

TEST_F(SaleRules, OnlyTheFirstKindOfPlaceIsFilled) {
  RowOf(Sale());
  const std::tuple<const char*, int, const char*> cases[] = {
      {"{price} for {coins}, {coins}!", 0, "{price} for 900, 900!"},
      {"Was {OLDVORACOINS}", 0, "Was 300"},
      {"Was {OLDVORACOINS}", 1, ""},
      {"{price}", 0, "$1"},
      {"{price}", 1, "{error}"},
      {"{price}", -1, "{error}"},
      {"Was {OLDPRICE}", 0, ""},
      {"+{VIPPOINTS}", 0, ""}};
  for (auto [text, block, filled] : cases)
    EXPECT_EQ(validator->SalePopupPricesProvider()->GetTextInfoByReplaceParams(text, block), filled);
}

// 5 purchases leave 5 % 3 = 2 marks, and 7 are past the cap of 3 * 2 = 6.
TEST_F(SaleRules, CheckMarksStartAnewAfterEachGift) {
  auto promo = convertFromJSON<objectLogic::promo>(R"({"type": 8, "giftRate": 3, "giftLimit": 2})");
  for (auto [purchases, marks] : {std::pair{3, 0}, {5, 2}, {7, 6}})
    EXPECT_EQ(SalePromotion::CountCheckMarks(*promo, purchases), marks);
}

}  // namespace
