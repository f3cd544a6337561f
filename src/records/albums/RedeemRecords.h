// Duplicate stamps are worth tickets, and tickets buy a grab of the claw.
#pragma once

#include "records/albums/AlbumRecords.h"

namespace objectLogic {
struct Message;
}

namespace Vora::Albums {

enum class ClawType { NONE = 0, Silver, Gold, Diamond };
enum class ClawBallType { Yellow = 1, Orange, Green, Blue, Red, Pink, Purple };

struct ClawPrizeBallData {
  int packageId = 0;  // a ClawBallType
  std::vector<Shared<objectLogic::AvailablePrizesData>> availablePrizes;
  BOOST_DESCRIBE_CLASS(ClawPrizeBallData, (), (packageId, availablePrizes), (), ())
};

// One claw: what it costs, and what it may bring.
struct StampClawPrize {
  int cost = 0;
  std::vector<ClawPrizeBallData> packages;
  std::vector<Shared<objectLogic::AvailablePrizesData>> uniquePossibleAvailablePrizes;
  BOOST_DESCRIBE_CLASS(StampClawPrize, (), (cost, packages, uniquePossibleAvailablePrizes), (), ())
};

struct GetStampRedeemDataResponse : convertableObjects {
  std::vector<Shared<objectLogic::Stamp>> stampsToConvert;
  std::vector<StampClawPrize> priceList;          // silver, gold, diamond
  std::map<std::string, int> stampTypeToTickets;  // from "10" to "19"
  BOOST_DESCRIBE_CLASS(GetStampRedeemDataResponse, (convertableObjects),
                       (stampsToConvert, priceList, stampTypeToTickets), (), ())
};

struct StampConvertData {
  int stampId = 0, count = 0;
  BOOST_DESCRIBE_CLASS(StampConvertData, (), (stampId, count), (), ())
};

struct StampConvertRequest : convertableObjects {
  std::vector<StampConvertData> stampsToConvert;
  int ticketsCheck = 0;  // what the game makes of them
  BOOST_DESCRIBE_CLASS(StampConvertRequest, (convertableObjects), (stampsToConvert, ticketsCheck), (), ())
};

// The prize that is shown comes as a message of its own.
struct StampConvertResponse : convertableObjects {
  std::vector<Shared<objectLogic::Message>> rewardMessages;
  int packageId = 0;  // a ClawBallType
  BOOST_DESCRIBE_CLASS(StampConvertResponse, (convertableObjects), (rewardMessages, packageId), (), ())
};

struct StampRedeemValue {
  int ticketsRequired = 0;
  BOOST_DESCRIBE_CLASS(StampRedeemValue, (), (ticketsRequired), (), ())
};

}  // namespace Vora::Albums
