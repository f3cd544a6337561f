/*
 * Registers the records of the features' offers, and those of the requests and answers about them.
 */
#include "records/store/FeatureStore.h"

namespace Vora::FeatureStore {

REGISTER_RECORD(PriceStore);
REGISTER_RECORD(ClientData);
REGISTER_RECORD(StoreObject);
REGISTER_RECORD(MarketObject);
REGISTER_RECORD(StoreItem);
REGISTER_RECORD(GetStoreRequest);
REGISTER_RECORD(GetStoreResponse);
REGISTER_RECORD(TradeItemData);

}  // namespace Vora::FeatureStore
