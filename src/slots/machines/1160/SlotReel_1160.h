// Reels that stand on anchors of the scene instead of on a computed grid, and what builds them.
#pragma once

#include "slots/engine/SlotOverrides.h"
#include "slots/engine/SlotReel.h"
#include "slots/machines/1160/Scenery_1160.h"

namespace Vora::Slots::zeus_1160 {

// What the reels take from the scene; each reel reaches it through Overrides().
class SlotOverrides_1160 : public SlotOverrides {
 public:
  Ref<SlotReel> CreateSlotReel(Slot& slot, int reelIndex) override;
  // The argument is turned round: free spins hand false to the background.
  void SetBG(bool isFreeSpins) override { _bg->SetBG(!isFreeSpins); }

  // One is needed for each reel, since at() throws beyond the end.
  std::vector<Ref<Object>> ReelAnchors;
  // Serves as the width too, so the cells are square.
  float SymbolHeight = 1.52433f;
  Ref<Object> AnticipatorPrefab;
  Ref<SlotPillars_1160> Pillars;
  Ref<BGTransition_1160> _bg;
  BOOST_DESCRIBE_CLASS(SlotOverrides_1160, (SlotOverrides),
                       (ReelAnchors, SymbolHeight, AnticipatorPrefab, Pillars, _bg), (), ())
};

class SlotReel_1160 : public SlotReel {
  void CalculateSymbolDimensions() override;
  // Empty, because the anchor decides where the reel stands.
  void SetReelXPosition() override {}
  void SetSymbolYPos(const Ref<Object>& symbol, int slotPosition) override;
  void InitiateSpin() override;
  void MoveNextSymbol() override;
  void FinalMove(float duration) override;
  Ref<Object> StartAnticipation(bool isJackpot) override;
  void PlayAnticipationSound() override;
  void StopAnticipation() override;
  void PositionSpreadedSymbol() override;
  void MoveSpreadedSymbol() override;

  Ref<SlotOverrides_1160> Overrides() const;
  // reelIndex starts at 1 and has to be set before the anchor is asked for.
  Ref<Object> Anchor() const { return Overrides()->ReelAnchors.at(reelIndex - 1); }
  Vec2 AnchorFromHere() const;
  void Finish();

  // Set by StartAnticipation and emptied by StopAnticipation, which does nothing while it is null.
  Ref<Anticipator_1160> _anticipator;
  BOOST_DESCRIBE_CLASS(SlotReel_1160, (SlotReel), (), (), ())
};

}  // namespace Vora::Slots::zeus_1160
