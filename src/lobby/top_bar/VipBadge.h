// The player's VIP rank in the lobby's top bar. It opens the charts of all ranks.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"

class DownloadSign;

class VipBadge : public Component {
 public:
  void UpdateVipRankSprite();

 protected:
  void OnStart() override;

 private:
  void OnClick();

  Ref<Image> _vipImage;
  Ref<DownloadSign> _downloadObject;
  BOOST_DESCRIBE_CLASS(VipBadge, (Component), (), (), (_vipImage, OnClick))
};
