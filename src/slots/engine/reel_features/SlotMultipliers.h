// Badges on the symbols that multiply a line's win, shown whenever that line is.
#pragma once

#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "slots/engine/SlotEvents.h"

class SlotMultipliers : public Designed {
 public:
  Ref<Object> WildMultiplier;          // the badge's template
  std::vector<SlotMode> AllowedModes;  // none: all
  bool _showSingleMultiplier = false;  // one badge, where its template stands, for the whole win
  bool _showOnce = false;              // with the first line only

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  struct MultiplierObject {
    objectLogic::WinPosition WinPosition;
    Ref<Object> Multiplier;
  };

  void MakeBadges();
  void MakeBadge(const objectLogic::WinPosition& cell);
  Ref<Object> BadgeOf(const objectLogic::WinPosition& cell) const;
  void ShowBadges(const SlotWinDataPtr& win, bool isFirstLoop);
  void RemoveBadges();

  std::vector<MultiplierObject> _badges;
  bool _seenOnce = false;

  BOOST_DESCRIBE_CLASS(SlotMultipliers, (Designed), (WildMultiplier, AllowedModes, _showSingleMultiplier, _showOnce),
                       (), ())
};

// On a badge: grander pictures for higher multipliers, from x2, x4, x9 and x16 on.
class WinMultiplierImage : public Designed {
 public:
  void SetWinMultiplierImages(int multiplier);

 private:
  Ref<SpriteRenderer> _mainImage, _glowImage;
  std::vector<SpritePtr> _multiplierSprites, _multiplierGlowSprites;

  BOOST_DESCRIBE_CLASS(WinMultiplierImage, (Designed), (), (),
                       (_mainImage, _glowImage, _multiplierSprites, _multiplierGlowSprites))
};
