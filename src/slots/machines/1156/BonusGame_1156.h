// The panda's re-spins: a banner with words, and scatters that shrink into a bar of three lamps.
#pragma once

#include "engine/text/Text.h"
#include "slots/machines/common/StickyBonus.h"

class BonusGame_1156 : public StickyBonus {
  void ShowStart() override;
  void ShowResumedScatters(int count) override;
  Routine BeginWithScatters(Cells cells) override;
  Routine FlyScatter(objectLogic::Cell cell) override;
  Routine AnnounceFreeSpins(int count) override;
  Routine ShowEnd() override;
  std::pair<std::int64_t, std::string> TotalWin() const override;
  void Announce(const std::string& words);

  Ref<Text> textAnnouncementTextMeshPro;
  Ref<Animator> ScatterAccumulationAnimater;  // lights the lamps

  BOOST_DESCRIBE_CLASS(BonusGame_1156, (StickyBonus), (), (),
                       (textAnnouncementTextMeshPro, ScatterAccumulationAnimater))
};
