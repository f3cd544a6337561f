// Free coins beside the bars, every so often.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/widgets/Widgets.h"
#include "records/infinite/InfiniteChallengesRecords.h"

namespace Features::InfiniteChallenges {

// Its methods form a loop around Check, which is entered at the start and again after each
// countdown or attempt to collect.
class InfiniteChallengesRoomBonus : public Component {
  void OnStart() override;
  void Check();
  // Needs an answer that is not null; it also brings back a component that a failed question has
  // hidden.
  void Show(std::shared_ptr<InfiChallengesBonusResponse> bonus);
  void CollectBonus();

  Ref<Text> RoomBonusRewardText, RoomBonusTimerText;
  Ref<Button> RoomBonusCollectButton;
  Ref<Particles> CoinsParticles;
  BOOST_DESCRIBE_CLASS(InfiniteChallengesRoomBonus, (Component), (), (),
                       (RoomBonusRewardText, RoomBonusTimerText, RoomBonusCollectButton, CoinsParticles))
};

}  // namespace Features::InfiniteChallenges
