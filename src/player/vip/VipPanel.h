// One rank's row in the VIP charts.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"

namespace Features::VIP {

struct Benefits;
struct Rank;

class VipPanel : public Component {
 public:
  // Called by VipChartsPopup on a fresh copy of the row. isCurrent only chooses the background.
  void SetPanel(const Rank& rank, bool isCurrent);

 private:
  void ShowWeeklyPrizes(const Benefits& benefits);
  // May lengthen _envelopesIcon, which ends references taken from it earlier.
  const Ref<Image>& EnvelopeIconAt(size_t position);

  Ref<Image> _rankVipBadgeIcon, _vipBadgeIcon, _backgroundImage;
  // Must hold at least one icon if there are envelopes to show, since further ones are copied from
  // the first.
  std::vector<Ref<Image>> _envelopesIcon;
  SpritePtr _mainSprite, _regularSprite;  // behind the player's own rank, and behind the others
  Ref<Text> _vipPointsRequiredText, _coinsPacksBonusMultiplierText, _giftBonusMultiplierText,
      _coinRewardsMultiplierText, _noEnvelopesText, _scratchCardAmountText, _premiumSupportText;
  // Names the members for Boost.Describe; a new one must be added here to be part of it.
  BOOST_DESCRIBE_CLASS(VipPanel, (Component), (), (),
                       (_rankVipBadgeIcon, _vipBadgeIcon, _backgroundImage, _envelopesIcon, _mainSprite, _regularSprite,
                        _vipPointsRequiredText, _coinsPacksBonusMultiplierText, _giftBonusMultiplierText,
                        _coinRewardsMultiplierText, _noEnvelopesText, _scratchCardAmountText, _premiumSupportText))
};

}  // namespace Features::VIP
