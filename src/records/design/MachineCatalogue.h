// The machines of the lobby, as the server lists them: how their tiles look, when they unlock, and where their scenes
// come from.
#pragma once

#include "engine/basics/Guid.h"
#include "records/convertableObjects.h"

namespace objectLogic {

// ---- The content package that holds a machine's scene ----

struct SceneBundleItem {
  int version = 0;
  std::string path;  // its address
  BOOST_DESCRIBE_CLASS(SceneBundleItem, (), (version, path), (), ())
};
struct SceneBundle {
  std::string sceneName;
  Hash128 slotHash;  // stands for this version of it; set by the machine's tile
  Shared<SceneBundleItem> iOS, android, webgl;
  BOOST_DESCRIBE_CLASS(SceneBundle, (), (sceneName, iOS, android, webgl), (), ())
};

// ---- On a tile ----

struct Unlock : convertableObjects {
  int guid = 0;   // players who hold it need no level
  int level = 0;  // from which on everybody plays the machine
  BOOST_DESCRIBE_CLASS(Unlock, (convertableObjects), (guid, level), (), ())
};

enum class SlotIconSaleActionType { OPEN_STORE = 1, OPEN_SALE = 2 };
BOOST_DESCRIBE_ENUM(SlotIconSaleActionType, OPEN_STORE, OPEN_SALE)

struct saleIcon {
  bool isSale = false;  // the tile opens a sale instead of the machine
  SlotIconSaleActionType type{};
  BOOST_DESCRIBE_CLASS(saleIcon, (), (isSale, type), (), ())
};

// The banner with the machine's jackpot.
struct jackpotObject {
  int jackpotType = 0;
  std::string jackpotImageURL;  // in place of the usual banner of that type
  BOOST_DESCRIBE_CLASS(jackpotObject, (), (jackpotType, jackpotImageURL), (), ())
};
// From these the lobby computes an amount that the server does not tell.
struct JackpotLobby {
  int rate = 0, maxRate = 0;
  double minRate = 0, minBet = 0, maxBet = 0;
  std::string id;
  int linesNum = 0;
  std::int64_t value = 0;
  BOOST_DESCRIBE_CLASS(JackpotLobby, (), (rate, minRate, maxRate, minBet, maxBet, id, linesNum, value), (), ())
};

// ---- The machines ----

struct Slot {
  std::string id;  // "1157"
  std::string name, description;
  std::string image;  // the tile's; none: the one that the game brings
  bool enable = false;
  Shared<Unlock> unlock;
  bool isNotSelectable = false;  // as the place for free spins that the player was given
  std::string ABtestingID;
  std::optional<bool> minBet, maxBet;
  std::string jackpotID;
  std::optional<bool> soon;
  std::string ribbon;  // "NEW", "SPECIAL", "ONFIRE", "FEATURED" or "100LINES", in any letter case
  float ribbonY = 0;   // 0: where ribbons are
  bool isHot = false, isSoon = false;
  Shared<SceneBundle> sceneBundle;
  Shared<::objectLogic::JackpotLobby> JackpotLobby;
  std::optional<std::int64_t> personalJackpotAmount;
  std::optional<bool> isFlamingLink, isFlamingLinkSingle, hideLobbyJackpot;
  Shared<saleIcon> saleObj;
  Shared<::objectLogic::jackpotObject> jackpotObject;
  bool isSlotInSlotsHunt = false;
  BOOST_DESCRIBE_CLASS(Slot, (),
                       (id, name, description, image, enable, unlock, isNotSelectable, ABtestingID, minBet, maxBet,
                        jackpotID, soon, ribbon, ribbonY, isHot, isSoon, sceneBundle, JackpotLobby,
                        personalJackpotAmount, isFlamingLink, isFlamingLinkSingle, hideLobbyJackpot, saleObj,
                        jackpotObject, isSlotInSlotsHunt),
                       (), ())
};

struct UnlocksInformation {
  int level = 0;  // at which the machine unlocks
  std::string name, slotsGameId;
  BOOST_DESCRIBE_CLASS(UnlocksInformation, (), (level, name, slotsGameId), (), ())
};

struct ManagerSlots : convertableObjects {
  std::vector<Shared<Slot>> slots;  // in the lobby's order
  std::vector<Shared<UnlocksInformation>> unlocksInformation;
  BOOST_DESCRIBE_CLASS(ManagerSlots, (convertableObjects), (slots, unlocksInformation), (), ())
};

// Also one that the lobby doesn't show, but a lounge, a quest or a tournament.
Shared<Slot> ListedMachine(const std::string& id);

}  // namespace objectLogic
