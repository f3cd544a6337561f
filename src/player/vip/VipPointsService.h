// Takes the player's new VIP rank from the server, and has it celebrated.
#pragma once

#include "core/VoraSingleton.h"
#include "engine/drawing/Sprite.h"
#include "records/vip/VipRecords.h"

class VipPointsService : public VoraSingleton<VipPointsService> {
 public:
  static inline Event<const objectLogic::VipStatus&> OnVipRankUpEvent;

  void Initialize();
  static SpritePtr GetCurrentVipRankSprite();  // none without a player or a rank

 private:
  void UpdateVipInfoResponse(const std::shared_ptr<convertableObjects>& push,
                             const std::shared_ptr<objectLogic::SocketAPIerror>& error);
  void ShowVipPoints();
};
