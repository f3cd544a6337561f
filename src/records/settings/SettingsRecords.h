// What the settings and the prompts tell the server.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct DeleteAccountResponse : convertableObjects {
  BOOST_DESCRIBE_CLASS(DeleteAccountResponse, (convertableObjects), (), (), ())
};

struct UserRatingData : convertableObjects {
  int appRating = 0;  // stars; -1: the player gave none
  BOOST_DESCRIBE_CLASS(UserRatingData, (convertableObjects), (appRating), (), ())
};

}  // namespace objectLogic
