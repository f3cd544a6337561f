// The ways in.
#pragma once

#include <boost/describe/enum.hpp>

// How the player logged in.
BOOST_DEFINE_ENUM_CLASS(LoginPref, GUEST, FACEBOOK, APPLE, LOCAL, NOTSET)

// What a login with the social network is for.
enum class FACEBOOK_LOGIN_TYPE_ENUM {
  CONNECT_DIRECT = 1,            // to play with that account
  CHECK_USER_ALREADY_EXIST = 2,  // to connect the guest who plays now to it
};
