// Asks a player whom the server does not know how to log in.
#pragma once

#include "records/login/LoginPref.h"
#include "ui/PopupBase.h"

namespace UIlogic {

class FirstConnectPopup : public PopupBase {
 public:
  void OnClickFriends() { Answer(LoginPref::FACEBOOK); }
  void OnClickPhone() { Answer(LoginPref::APPLE); }
  void OnClickGuest() { Answer(LoginPref::GUEST); }

 private:
  void Answer(LoginPref type);
  BOOST_DESCRIBE_CLASS(FirstConnectPopup, (PopupBase), (OnClickFriends, OnClickPhone, OnClickGuest), (), ())
};

}  // namespace UIlogic
