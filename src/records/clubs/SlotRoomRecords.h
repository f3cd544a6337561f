// The players who sit together in a machine, and what passes between them.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

enum class BUBBLES_ACTIONS { NONE = -1, LIKE = 0, POKE = 1 };

struct socialBubblePlayer {
  std::string name, socket, image;
  int level = 0, position = 0, id = 0, club = 0;
  bool taken = false, isInvite = false;
  BOOST_DESCRIBE_CLASS(socialBubblePlayer, (), (name, socket, image, level, position, id, club, taken, isInvite), (),
                       ())
};

struct socialBubbleResponse : convertableObjects {
  // Held by pointer, so a player can be kept after the answer that brought him is gone.
  std::vector<Shared<socialBubblePlayer>> players;
  std::string roomKey;
  BOOST_DESCRIBE_CLASS(socialBubbleResponse, (convertableObjects), (players, roomKey), (), ())
};

// A gesture, on its way to the server or from it.
struct socialBubbleSendItemReqeustResponse : convertableObjects {
  // A list, so one gesture can go to several players at once.
  std::vector<int> destUsers;
  // Starts at 0, which is LIKE and not NONE, so a gesture that is left unset reads as a LIKE.
  int action = 0;  // one of BUBBLES_ACTIONS
  std::string gameType = "slots";
  int senderId = 0;
  BOOST_DESCRIBE_CLASS(socialBubbleSendItemReqeustResponse, (convertableObjects),
                       (destUsers, action, gameType, senderId), (), ())
};

struct AnnouncementActions {
  // Independent flags and not a choice of one: a big win during free spins can set two of them.
  bool BigWin = false, FiveOfAKindWin = false, FreeSpinsWin = false, BonusGameWin = false;
  BOOST_DESCRIBE_CLASS(AnnouncementActions, (), (BigWin, FiveOfAKindWin, FreeSpinsWin, BonusGameWin), (), ())
};

struct AnnouncementResponse : convertableObjects {
  int userId = 0;
  std::string userName, userLastName, gameName;
  std::int64_t totalWin = 0;
  int freeSpinsNumber = 0;
  // May be null, and then the announcement doesn't say what kind of win it was; test it before
  // reading the flags.
  Shared<AnnouncementActions> actions;
  BOOST_DESCRIBE_CLASS(AnnouncementResponse, (convertableObjects),
                       (userId, userName, userLastName, gameName, totalWin, freeSpinsNumber, actions), (), ())
};

}  // namespace objectLogic
