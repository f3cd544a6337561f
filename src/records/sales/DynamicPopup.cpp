/*
 * Registers the record of pop-up lists, and gives a voucher to the current user before telling the
 * listeners.
 */
#include "records/sales/DynamicPopup.h"

#include "records/GameState.h"
#include "records/User.h"

namespace objectLogic {

REGISTER_RECORD(DynamicPopup);

void DynamicPopup::AddVoucherToUser(const Shared<Voucher>& voucher) {
  // Without a voucher or a user nothing is added and no event is raised; the caller is not told.
  if (!voucher || !GameState::user) return;
  GameState::user->AddVoucher(voucher);
  // Comes after the adding, so that listeners who look at prices again find the voucher with the
  // user.
  OnVoucherAdded();
}

}  // namespace objectLogic
