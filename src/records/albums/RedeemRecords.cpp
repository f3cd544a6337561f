/*
 * Registers the records of the stamp exchange and the claw, and takes a convert response's money
 * from the reward messages it carries.
 */
#include "records/albums/RedeemRecords.h"

#include "records/Money.h"

#include "engine/records/Record.h"

namespace Vora::Albums {
REGISTER_RECORD(ClawPrizeBallData);
REGISTER_RECORD(StampClawPrize);
REGISTER_RECORD(GetStampRedeemDataResponse);
REGISTER_RECORD(StampConvertData);
REGISTER_RECORD(StampConvertRequest);
REGISTER_RECORD(StampConvertResponse);
REGISTER_MONEY(StampConvertResponse, MoneyOf(it.rewardMessages));
REGISTER_RECORD(StampRedeemValue);
}  // namespace Vora::Albums
