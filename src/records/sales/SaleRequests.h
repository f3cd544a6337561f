// What the game and the server tell each other about sales.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct GetMultiPopupRequest : convertableObjects {
  explicit GetMultiPopupRequest(std::vector<std::string> popupKeys = {}, std::string where = {})
      : popupKeys(std::move(popupKeys)) {
    if (!where.empty()) location = std::move(where);
  }
  std::vector<std::string> popupKeys;
  std::optional<std::string> location;
  BOOST_DESCRIBE_CLASS(GetMultiPopupRequest, (convertableObjects), (popupKeys, location), (), ())
};

struct MultiPopupResponse : convertableObjects {
  template <class Record>
  Shared<Record> GetResponse(std::size_t index) const {  // none when there is no such one
    return index < popups.size() && popups[index].IsObject() ? convertFromJSON<Record>(popups[index].Write()) : nullptr;
  }
  std::vector<Json> popups;
  BOOST_DESCRIBE_CLASS(MultiPopupResponse, (convertableObjects), (popups), (), ())
};

// How many purchases a promotion has counted.
struct promoID : convertableObjects {
  explicit promoID(std::string id = {}) : id(std::move(id)) {}
  std::string id;
  BOOST_DESCRIBE_CLASS(promoID, (convertableObjects), (id), (), ())
};
struct promoRes : convertableObjects {
  int length = 0;
  BOOST_DESCRIBE_CLASS(promoRes, (convertableObjects), (length), (), ())
};

// Known to the server; the game never asks.
struct coinsMultipleMinVoraCoinsReqAndRes : convertableObjects {
  std::int64_t minVoraCoins = 0;
  BOOST_DESCRIBE_CLASS(coinsMultipleMinVoraCoinsReqAndRes, (convertableObjects), (minVoraCoins), (), ())
};

}  // namespace objectLogic
