/*
 * Registers the offer records of several namespaces from global scope, hence the full names, and
 * states which fields of two answers count as money.
 */
#include "records/offers/OfferRecords.h"

#include "records/Money.h"

REGISTER_RECORD(objectLogic::MystBox);
REGISTER_RECORD(objectLogic::OpenMysteriousBoxData);
REGISTER_RECORD(objectLogic::MystBoxResponse);
// Only coinsPrize counts as won; winAmount does not enter here.
REGISTER_MONEY(objectLogic::MystBoxResponse, {.won = {it.coinsPrize}});
REGISTER_RECORD(objectLogic::DynamicVideoPopupFeatureDesign);
REGISTER_RECORD(Features::RapidSale::RapidSalePopupData);
REGISTER_RECORD(Features::RewardPopup::ImageData);
REGISTER_RECORD(Features::RewardPopup::Description);
REGISTER_RECORD(Features::RewardPopup::PopupDesign);
REGISTER_RECORD(Features::RewardPopup::RewardPopupObject);
REGISTER_RECORD(Features::RewardPopup::RewardRequest);
REGISTER_RECORD(Features::RewardPopup::RewardResponse);
REGISTER_RECORD(Features::NewsFeed::SalesFeedBonusResponse);
REGISTER_RECORD(Features::NewsFeed::SalesFeedCollectBonusResponse);
// The balance is built from the number and its text form together, the win from the number alone.
REGISTER_MONEY(Features::NewsFeed::SalesFeedCollectBonusResponse,
               {.total = Balance::Of(it.voraCoins, it.voraCoinsStr), .won = {it.totalWin}});
