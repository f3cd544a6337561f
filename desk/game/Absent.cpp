/*
 * Walks lists and objects to any depth and hands whatever has a positive giftType to the "prize in
 * doubt" handlers, without looking further inside it.
 */
#include "desk/game/Absent.h"

namespace desk {

Json WithPrizesThatExist(Casino& casino, Json told) {
  if (told.IsList()) {
    for (Json& each : told.MakeList()) each = WithPrizesThatExist(casino, std::move(each));
  } else if (told.IsObject() && told["giftType"].Int() > 0) {
    casino.AddTo(PrizeInDoubt, told);
  } else if (told.IsObject()) {
    for (auto& [key, value] : told.MakeObject()) value = WithPrizesThatExist(casino, std::move(value));
  }
  return told;
}

}  // namespace desk
