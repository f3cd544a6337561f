// Collecting what a notification or a link has brought.
#pragma once

#include "records/inbox/Message.h"

namespace objectLogic {

struct Gift;

// A value that did not come is sent as null.
struct NotificationCollectRequest : convertableObjects {
  std::optional<std::string> gift_coupon, coupon_version, fb_source, friend_approve, camping_name, camping_type;
  int userid = 0;
  std::optional<std::string> loginesguid;
  BOOST_DESCRIBE_CLASS(NotificationCollectRequest, (convertableObjects),
                       (gift_coupon, coupon_version, fb_source, friend_approve, camping_name, camping_type, userid,
                        loginesguid),
                       (), ())
};

// The server's verdict on a coupon.
struct CouponRes : convertableObjects {
  std::string couponId, version;
  bool isSuccess = false;
  std::string text;
  int type = 0;
  std::int64_t endTime = 0;  // milliseconds until it can be collected again
  bool isOneTimeOnly = false;
  std::optional<bool> showMsgToClient;
  int hoursToValidateAgain = 0;
  std::string title;
  BOOST_DESCRIBE_CLASS(CouponRes, (convertableObjects),
                       (couponId, version, isSuccess, text, type, endTime, isOneTimeOnly, showMsgToClient,
                        hoursToValidateAgain, title),
                       (), ())
};

struct NotificationCollectResponse : convertableObjects {
  std::vector<Shared<Gift>> gifts;
  std::vector<Shared<Message>> messages;  // the whole inbox; empty: it has not changed
  Shared<CouponRes> couponRes;
  std::string type, text, approvedUserFirstName, approvedUserLastName;
  BOOST_DESCRIBE_CLASS(NotificationCollectResponse, (convertableObjects),
                       (gifts, messages, couponRes, type, text, approvedUserFirstName, approvedUserLastName), (), ())
};

}  // namespace objectLogic
