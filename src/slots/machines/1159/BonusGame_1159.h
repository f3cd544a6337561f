// The volcano's re-spins: pictures for announcements, and scatter icons that stay in the bar.
#pragma once

#include "slots/machines/common/StickyBonus.h"

class BonusGame_1159 : public StickyBonus {
  void ShowStart() override;
  void ShowResumedScatters(int count) override;
  Routine BeginWithScatters(Cells cells) override;
  Routine FlyScatter(objectLogic::Cell cell) override;
  Routine AnnounceFreeSpins(int count) override;
  Routine ShowEnd() override;
  std::pair<std::int64_t, std::string> TotalWin() const override;
  void OnBackToFreeSpins(bool areSpinsLeft) override;

  Ref<Object> MakeScatterIcon(Vec2 place);
  float AnimateOutScatterIcons();  // the seconds that it takes
  void SetAnnouncementImage(int freeSpins);

  Ref<Object> ScatterIcon_TEMPLATE;
  Ref<SpriteRenderer> announcementSpriteRenderer;
  std::vector<SpritePtr> announcementSpritesArray;  // the re-spin; 10, 15 and 20 free spins
  std::vector<Ref<Animator>> scatterIconsAnimatorList;
  bool startedScatterAnimation = false;  // the first icon to arrive is still to be heard

  BOOST_DESCRIBE_CLASS(BonusGame_1159, (StickyBonus), (), (),
                       (ScatterIcon_TEMPLATE, announcementSpriteRenderer, announcementSpritesArray))
};
