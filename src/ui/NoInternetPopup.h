// Tells that there is no connection, and answers when the player wants another try.
#pragma once

#include "ui/PopupBase.h"

namespace UIlogic {

class NoInternetPopup : public PopupBase {
 public:
  void OnTryAgainClick();
  BOOST_DESCRIBE_CLASS(NoInternetPopup, (PopupBase), (OnTryAgainClick), (), ())
};

}  // namespace UIlogic
