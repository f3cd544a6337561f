// The points of the extra challenges on a bar, with a marker for each prize on the way.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"

namespace objectLogic {
struct ExtraChallengesData;
}

// Only a marker: the server pays its prize with a challenge's reward.
class PickUp : public Designed {
 public:
  enum class PickupType { Chest, Voucher, Coins, BlackEnvelope, ScratchCard, CoinsBag, PinkEnvelope, GoldenEnvelope };
  BOOST_DESCRIBE_NESTED_ENUM(PickupType, Chest, Voucher, Coins, BlackEnvelope, ScratchCard, CoinsBag, PinkEnvelope,
                             GoldenEnvelope)

  void SetPickUp(PickupType type, int positionIndex, float barWidth);
  void SetPosition(int positionIndex, float barWidth);
  void SetCompleted() { collectedIcon->SetActive(true); }

 private:
  Ref<Object> collectedIcon;
  Ref<Image> PickupImage;
  BOOST_DESCRIBE_CLASS(PickUp, (Designed), (), (), (collectedIcon, PickupImage))
};

class LoungeProgressBar : public Designed {
 public:
  struct PickUpSettings {
    PickUp::PickupType pickupType = PickUp::PickupType::Chest;
    int positionIndex = 0;  // in sixteenths of the bar
    BOOST_DESCRIBE_CLASS(PickUpSettings, (), (pickupType, positionIndex), (), ())
  };

  void AnimateProgressbar(const objectLogic::ExtraChallengesData& data);
  void UpdateProgressbar(const objectLogic::ExtraChallengesData& data);
  static double GetProgressPositionByPoints(std::int64_t points);  // from 0 to 50,000; the first points go furthest

 private:
  void OnStart() override { InitPickups(); }
  void InitPickups();
  void ShowFill(double fill);
  void CheckForPickupsCompletion();

  Ref<Image> ProgressBarImage;
  Ref<Object> MarkerIcon;
  Ref<Text> ProgressText;
  Ref<PickUp> PickUpPrefab;
  std::vector<PickUpSettings> PickUpsArray;
  std::vector<Ref<PickUp>> pickUpsList;
  Tween _filling;
  BOOST_DESCRIBE_CLASS(LoungeProgressBar, (Designed), (), (),
                       (ProgressBarImage, MarkerIcon, ProgressText, PickUpPrefab, PickUpsArray))
};
