/*
 * Turns the template of prize pictures into a table ready for use, and finds the server-chosen
 * pictures by an id that counts from 1.
 */
#include "player/prizes/PictureTables.h"

#include "core/log.h"
#include "engine/content/Describe.h"

REGISTER_COMPONENT(AvailablePrizeSpritesDataSO);
REGISTER_COMPONENT(DynamicAvailablePrizesSO);
REGISTER_COMPONENT(TeamsSpritesDataSO);

AvailablePrizeSpritesDataSO::Table AvailablePrizeSpritesDataSO::CopyForUse() const {
  Table copy = AvailablePrizeSprites;
  // A picture that the template sets itself stays. Only an empty one takes the default, which is
  // kept beside it for a later reset.
  for (auto& list : copy)
    for (auto& entry : list.SpriteListForPrize)
      if (!entry.Sprite) entry.Sprite = entry.DefaultSprite;
  return copy;
}

SpritePtr DynamicAvailablePrizesSO::GetDynamicSprite(const Table& table, int index) {
  constexpr const char* Name = "DynamicAvailablePrizesSO";
  if (index < 1) {
    log::Error("{0} - Do not call {1} with index = 0!", Name, "GetDynamicSprite");
    return nullptr;
  }
  // The first entry with the id wins, even if its sprite is empty.
  for (auto& each : table)
    if (each.id == index) return each.sprite;
  log::Error("{0} - Could not find sprite at index = {1}", Name, index - 1);
  return nullptr;
}
