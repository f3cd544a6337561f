// The tables in which pictures of prizes and teams are looked up. Each is a template without anything to show, built
// into the game or brought by a package.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"
#include "records/prizes/PrizeTypes.h"

// ---- By gift type and id

struct AvailablePrizeSprite {
  SpritePtr Sprite;         // none in a template: the built-in one
  SpritePtr DefaultSprite;  // what a reset puts back
  BOOST_DESCRIBE_CLASS(AvailablePrizeSprite, (), (Sprite, DefaultSprite), (), ())
};

struct AvailablePrizeSpriteList {
  AvailablePrizes PrizeType{};
  std::vector<AvailablePrizeSprite> SpriteListForPrize;  // id 1 is the first
  BOOST_DESCRIBE_CLASS(AvailablePrizeSpriteList, (), (PrizeType, SpriteListForPrize), (), ())
};

class AvailablePrizeSpritesDataSO : public Component {
 public:
  using Table = std::vector<AvailablePrizeSpriteList>;
  Table AvailablePrizeSprites;
  Table CopyForUse() const;
  BOOST_DESCRIBE_CLASS(AvailablePrizeSpritesDataSO, (Component), (AvailablePrizeSprites), (), ())
};

// ---- Those that the server chooses for a single prize

class DynamicAvailablePrizesSO : public Component {
 public:
  struct DynamicAvailablePrizeObject {
    int id = 1;
    SpritePtr sprite;
    BOOST_DESCRIBE_CLASS(DynamicAvailablePrizeObject, (), (id, sprite), (), ())
  };
  using Table = std::vector<DynamicAvailablePrizeObject>;
  Table dynamicAvailablePrizesSprites;
  static SpritePtr GetDynamicSprite(const Table& table, int index);
  BOOST_DESCRIBE_CLASS(DynamicAvailablePrizesSO, (Component), (dynamicAvailablePrizesSprites), (), ())
};

// ---- Teams

BOOST_DEFINE_ENUM_CLASS(TeamsSpriteTypes, NONE, TEAM_ICON, TEAM_POINTS_ICON)

struct TeamsSprite {
  int Id = 0;
  SpritePtr Sprite;
  BOOST_DESCRIBE_CLASS(TeamsSprite, (), (Id, Sprite), (), ())
};

struct TeamsSpriteList {
  TeamsSpriteTypes TeamsSpriteType = TeamsSpriteTypes::NONE;
  std::vector<TeamsSprite> ListForSpriteType;
  SpritePtr DefaultSprite;  // for an id that is not in the list
  BOOST_DESCRIBE_CLASS(TeamsSpriteList, (), (TeamsSpriteType, ListForSpriteType, DefaultSprite), (), ())
};

class TeamsSpritesDataSO : public Component {
 public:
  using Table = std::vector<TeamsSpriteList>;
  Table AllTeamsSprites;
  BOOST_DESCRIBE_CLASS(TeamsSpritesDataSO, (Component), (AllTeamsSprites), (), ())
};
