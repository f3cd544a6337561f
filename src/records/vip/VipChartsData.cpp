/*
 * Registers the VIP chart together with the records nested in it.
 */
#include "records/vip/VipChartsData.h"

namespace Features::VIP {

REGISTER_RECORD(VipPointRewards);
REGISTER_RECORD(Benefits);
REGISTER_RECORD(Rank);
REGISTER_RECORD(VipChartsData);

}  // namespace Features::VIP
