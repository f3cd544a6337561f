// Announces a voucher that the player has just received, and leads to where it counts.
#pragma once

#include "records/store/StoreRecords.h"
#include "ui/PopupBase.h"

namespace engine {
class Button;
class SoundClip;
class Text;
}  // namespace engine

namespace UIlogic {

class VoucherPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;

  static std::string EndText(const DateTime& end);  // date and time, as the device has them

 private:
  bool Is(const std::type_info& kind) const { return typeid(*_voucher) == kind; }
  void ActivateVoucher(const Ref<Object>& image, const Ref<Object>& subText, const Ref<Text>& amount,
                       const std::shared_ptr<SoundClip>& intro);
  void Claim();
  void FollowVoucher();

  Ref<Text> _expirationText, _saleAmountText, _storeAmountText;
  Ref<Button> _claimButton;
  float animationDelay = 0.5f;
  Ref<Object> _saleVoucherImage, _saleSubText, _storeVoucherImage, _storeSubText;
  std::shared_ptr<SoundClip> _saleCoinsIntro, _storeCoinsIntro;

  std::shared_ptr<objectLogic::Voucher> _voucher;
  BOOST_DESCRIBE_CLASS(VoucherPopup, (PopupBase), (), (),
                       (_expirationText, _saleAmountText, _storeAmountText, _claimButton, animationDelay,
                        _saleVoucherImage, _saleSubText, _storeVoucherImage, _storeSubText, _saleCoinsIntro,
                        _storeCoinsIntro))
};

}  // namespace UIlogic
