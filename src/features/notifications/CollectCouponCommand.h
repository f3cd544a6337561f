// Asks the server for what a push, a reminder or a link has brought, once the game has started. A gift lands in the
// inbox; a refusal is shown. Neither a push nor a link is told again, and the phone may end the program before there is
// an answer: what they have brought is kept until then.
#pragma once

#include "core/BasicCommand.h"
#include "engine/platform/OutsideServices.h"
#include "records/notifications/CouponRecords.h"

namespace Vora::Commands {

class CollectCouponCommand : public BasicCommand<> {
 public:
  using Value = std::optional<std::string>;
  static constexpr const char *COUPON_KEY = "gift_coupon", *COUPON_VERSION = "coupon_version", *FB_SOURCE = "fb_source",
                              *FRIEND_APPROVE = "friend_approve", *CAMPING_NAME = "camping_name",
                              *CAMPING_TYPE = "camping_type";

  static inline Event<> UpdatedMessages;  // the player's messages were replaced

  CollectCouponCommand& WithCouponID(Value id) { return Set(_couponID, id); }
  CollectCouponCommand& WithCouponVersion(Value version) { return Set(_couponVersion, version); }
  CollectCouponCommand& WithSocialSource(Value source) { return Set(_fb_source, source); }
  CollectCouponCommand& WithFriendApprove(Value approval) { return Set(_friend_approve, approval); }
  CollectCouponCommand& WithCampingName(Value name) { return Set(_camping_name, name); }
  CollectCouponCommand& WithCampingType(Value type) { return Set(_camping_type, type); }
  CollectCouponCommand& WithPayload(const Values& payload);  // all of the above, by their keys
  CollectCouponCommand& WithOnGift(Action<> onGift) { return _onGift = std::move(onGift), *this; }

  static void AskForKept();  // by an earlier run of the program

  static std::string ForLog(const Values& payload);  // without what could be redeemed

 protected:
  void InternalExecute() override;

 private:
  CollectCouponCommand& Set(Value& input, const Value& value) {
    input = value;
    return *this;
  }
  void CollectNotificationGift();
  void Ask();
  std::shared_ptr<objectLogic::NotificationCollectRequest> MakeRequest() const;

  Value _couponID, _couponVersion, _fb_source, _friend_approve, _camping_name, _camping_type;
  Action<> _onGift;
  Values _payload;
  bool _isAskedAnew = false;
};

}  // namespace Vora::Commands

using Vora::Commands::CollectCouponCommand;
