/*
 * Shows a received voucher with its percentage running up and its end date, then leads the player
 * on when he claims it. initPopup finds the voucher in the data, switches on the parts for its
 * kind and connects the button. Claim plays the outro, and FollowVoucher runs after it. All of
 * them rely on _voucher, which initPopup must have set.
 */
#include "selling/purchase/VoucherPopup.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/BtnActionType.h"
#include "records/design/FeatureDesigns.h"
#include "records/design/ManagerDesignUnity.h"
#include "services/GameUtils.h"
#include "ui/PopupTurns.h"
#include "ui/Utils.h"

namespace UIlogic {

using namespace objectLogic;

REGISTER_COMPONENT(VoucherPopup);

void VoucherPopup::initPopup(const AnyData& data) {
  _voucher = data.As<Voucher>();
  if (!_voucher) _voucher = data.As<StoreVoucher>();
  if (!_voucher) _voucher = data.As<SaleVoucher>();
  if (!_voucher) {
    log::Error("VoucherPopup: init popup voucher - object is not voucher or null");
    return DestroyPopup();
  }
  // typeid compares the exact class, so a plain Voucher passes the check above and still ends in
  // the error branch.
  if (Is(typeid(SaleVoucher))) {
    ActivateVoucher(_saleVoucherImage, _saleSubText, _saleAmountText, _saleCoinsIntro);
  } else if (Is(typeid(StoreVoucher))) {
    ActivateVoucher(_storeVoucherImage, _storeSubText, _storeAmountText, _storeCoinsIntro);
  } else {
    log::Error("VoucherPopup - Unknown voucher type " + ClassName(*_voucher));
    return DestroyPopup();
  }

  std::string text = _expirationText->Value();
  // The 6 is the length of "(Date)". A text without that mark stays as it is.
  if (auto place = text.find("(Date)"); place != text.npos)
    _expirationText->Set(text.replace(place, 6, EndText(_voucher->endDate)));
  Get<Animator>()->SetTrigger(START);
  _claimButton->OnPress.Add(this, &VoucherPopup::Claim);
}

std::string VoucherPopup::EndText(const DateTime& date) {
  return ToText(date.Local(DateTime::Unmarked::IsUtc), "MMM d, yyyy h:mm tt");
}

void VoucherPopup::ActivateVoucher(const Ref<Object>& image, const Ref<Object>& subText, const Ref<Text>& amount,
                                   const std::shared_ptr<SoundClip>& intro) {
  image->SetActive(true);
  subText->SetActive(true);
  Utils::RunToAmount(amount, _voucher->percentMoreUI, 1, animationDelay);
  if (intro) Utils::PlaySound("voucherIntro", {}, intro);
}

void VoucherPopup::Claim() {
  // A second tap during the outro would otherwise start it again.
  _claimButton->SetInteractable(false);
  DestroyAfterOutro(Get<Animator>(), "VoucherPopup_Outro", {this, &VoucherPopup::FollowVoucher});
}

// The voucher makes way itself: what waits behind it would else come up before the action, and go with all others.
void VoucherPopup::FollowVoucher() {
  auto& design = ManagerDesignUnity::Current().voucherDesign;
  auto action = !design ? BtnActionType::NONE : Is(typeid(StoreVoucher)) ? design->storeAction : design->saleAction;
  // A negative action leads nowhere, so the pop-up just closes.
  if (static_cast<int>(action) < 0) return OnExit();
  Utils::PlaySound("press");
  MakeWayForTapped();
  GameUtils::OpenGameActionByType(action);
}

}  // namespace UIlogic
