/*
 * Turns challenge points into the fill of a bar, moves a marker along it and ticks off the prizes
 * the marker has passed. Points become a position through a table of straight stretches, and the
 * position divided by the total becomes the fill. The animated and the immediate update both end
 * in ShowFill, which sets fill and marker, makes sure the prizes exist and then checks them. The
 * one running tween is kept, so that either update can stop it first.
 */
#include "features/lounge/scene/LoungeProgressBar.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "player/prizes/IconsManager.h"
#include "records/missions/ExtraChallenges.h"
#include "records/prizes/AvailablePrizes.h"

REGISTER_COMPONENT(PickUp);
REGISTER_COMPONENT(LoungeProgressBar);

namespace {

constexpr int Sections = 16;
constexpr std::int64_t FullBar = 50'000;

// Above so many points the bar stands at this position, and goes on at this pace.
struct Stretch {
  std::int64_t above;
  double position, pace;
};
// Highest first, since the search takes the first row that fits. Positions are multiples of 3,125,
// a sixteenth of the full bar, so they fall on the places of the prizes. Each row must end about
// where the one above begins, or the bar would jump: 1,000 points give 1000 * 3.846 * 1.625 =
// 6249.75, and the next row starts at 6250.
constexpr Stretch Stretches[] = {{46750, 46875, 1.1834 * 0.8125},
                                 {39000, 43750, 0.496277 * 0.8125},
                                 {30000, 40625, 0.427 * 0.8125},
                                 {25750, 37500, 0.904 * 0.8125},
                                 {19500, 31250, 0.615 * 1.625},
                                 {13500, 28125, 0.641 * 0.8125},
                                 {11000, 25000, 1.538 * 0.8125},
                                 {8500, 21875, 1.538 * 0.8125},
                                 {7500, 18750, 3.846 * 0.8125},
                                 {5750, 12500, 2.197 * 1.625},
                                 {3500, 9375, 1.709 * 0.8125},
                                 {1000, 6250, 1.5324 * 0.8125},
                                 {0, 0, 3.846 * 1.625}};

double FillOf(const objectLogic::ExtraChallengesData& data) {
  // Avoids a division by zero. Positions run up to 50,000 whatever the total is, so the cap at 1
  // below matters for a smaller total.
  if (data.total <= 0) return 0;
  return std::min(LoungeProgressBar::GetProgressPositionByPoints(data.current) / double(data.total), 1.0);
}

SpritePtr IconOf(PickUp::PickupType type) {
  using enum PickUp::PickupType;
  auto& icons = *IconsManager::Instance;
  switch (type) {
    case Chest:
      return icons.GetChestSprite();
    case Voucher:
      return icons.GetVoucherSprite();
    case Coins:
      return icons.GetCoinsSprite(0);
    case BlackEnvelope:
      return icons.GetAvailablePrizeSprite(AvailablePrizes::ENVELOPE, 5);
    case ScratchCard:
      return icons.GetScratchCardSprite(AvailablePrizes::SCRATCHCARD, 1);
    case CoinsBag:
      return icons.GetCoinsBagSprite();
    case PinkEnvelope:
      return icons.GetAvailablePrizeSprite(AvailablePrizes::ENVELOPE, 6);
    case GoldenEnvelope:
      return icons.GetAvailablePrizeSprite(AvailablePrizes::ENVELOPE, 4);
  }
  // Reached only by a value outside the enum, as each named type returns above. The caller logs an
  // empty sprite as an error.
  return {};
}

}  // namespace

void PickUp::SetPickUp(PickupType type, int positionIndex, float barWidth) {
  if (auto icon = IconOf(type))
    PickupImage->SetSprite(icon);
  else
    log::Error("PickUp Prefab Error: Couldn't get Sprite for prize type -> " + NameOf(type));
  // A prize without an icon is still placed, so it keeps its spot and its tick.
  SetPosition(positionIndex, barWidth);
  collectedIcon->SetActive(false);
}

void PickUp::SetPosition(int positionIndex, float barWidth) {
  // Measured from the middle of the bar: index 0 is the left end, 8 the middle, 16 the right end.
  // With a width of 800, index 4 gives 800 * (0.25 - 0.5) = -200.
  GetPlace().SetLocalPosition({barWidth * (float(positionIndex) / Sections - 0.5f), -80});
}

double LoungeProgressBar::GetProgressPositionByPoints(std::int64_t points) {
  if (points > FullBar) return FullBar;
  // The bound itself belongs to the row below: 3,500 points still use the row of 1,000. Zero and
  // negative points match no row and give 0.
  for (auto [above, position, pace] : Stretches)
    if (points > above) return position + double(points - above) * pace;
  return 0;
}

void LoungeProgressBar::AnimateProgressbar(const objectLogic::ExtraChallengesData& data) {
  ProgressText->Set(Format("{0:N0} / {1:N0} <size=60%><color=#ffff62>pts.", data.current, data.total));
  ShowFill(0);
  // A former tween would go on writing its own fill beside the new one.
  _filling.Kill();
  _filling = Tween::Value(this, 0, FillOf(data), 1, [this](double fill) { ShowFill(fill); }).Delay(1.5);
}

void LoungeProgressBar::UpdateProgressbar(const objectLogic::ExtraChallengesData& data) {
  ProgressText->Set(Format("{0:N0} / {1:N0}<size=60%><color=#ffff62>pts.", data.current, data.total));
  // Stopped before the fill is set, or a running animation would overwrite it.
  _filling.Kill();
  ShowFill(FillOf(data));
}

void LoungeProgressBar::ShowFill(double fill) {
  ProgressBarImage->SetFill(float(fill));
  MarkerIcon->place.SetLocalX(ProgressBarImage->GetPlace().Width() * float(fill - 0.5));
  // Prizes may be needed before OnStart has made them. The test keeps a bar without a prefab from
  // logging an error at every step of the animation.
  if (PickUpPrefab) InitPickups();
  CheckForPickupsCompletion();
}

void LoungeProgressBar::InitPickups() {
  // Made once: later calls, one for each change of the fill, leave the existing prizes alone.
  if (!pickUpsList.empty()) return;
  if (!PickUpPrefab) return log::Error("LoungeProgressBar Error: PickUpPrefab is NULL!");
  for (auto& settings : PickUpsArray) {
    auto& pickUp = pickUpsList.emplace_back(Object::Copy(PickUpPrefab, ProgressBarImage->GetObject()));
    pickUp->GetObject().SetActive(true);
    pickUp->SetPickUp(settings.pickupType, settings.positionIndex, ProgressBarImage->GetPlace().Width());
  }
}

void LoungeProgressBar::CheckForPickupsCompletion() {
  // World positions are compared because the local ones may belong to different parents. A prize
  // exactly under the marker does not count yet, and a tick is not taken back here when the marker
  // moves left.
  for (auto& pickUp : pickUpsList)
    if (pickUp->GetPlace().WorldPosition().x < MarkerIcon->place.WorldPosition().x) pickUp->SetCompleted();
}
