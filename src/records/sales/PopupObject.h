// The envelope in which each of the server's pop-ups travels, and the base of what it may hold.
#pragma once

#include "engine/records/Json.h"
#include "records/convertableObjects.h"

namespace objectLogic {

BOOST_DEFINE_ENUM_CLASS(PopupType, general, coinsMultiple, TournamentPrize, CollectCoins, CotdPrizePopup, LeagueScore,
                        clubleft, scratchCard, PromoScore, onTimeSale, newsFeed, endlessSale, rewardPopup,
                        inviteFriendsReward)

struct PopupObject : convertableObjects {
  explicit PopupObject(objectLogic::PopupType kind = objectLogic::PopupType::general) : PopupType(kind) {}

  objectLogic::PopupType PopupType;
  Json object;                                // as the server sent it
  std::shared_ptr<convertableObjects> typed;  // the record that was made of it; never travels

  template <class Record>
  Shared<Record> As() const {  // none when it holds anything else
    return std::dynamic_pointer_cast<Record>(typed);
  }
  Json Content() const;  // also when the server has packed it into a text

  BOOST_DESCRIBE_CLASS(PopupObject, (convertableObjects), (PopupType, object), (), ())
};

}  // namespace objectLogic
