/*
 * Fills the rings of a wheel, turns them and upgrades them to premium. A ring passes each call on
 * to its wedges, and a wedge to its prize and its jackpot. SetPrizes has to come before
 * SwitchToPremium, because each wedge keeps the data from which it is upgraded later. InitWheel
 * has to come before Spin, which multiplies by the angle set there.
 */
#include "features/wheels/WheelRings.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/wheels/SpinOfFortuneWheelViewController.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(DailyFortuneWheelPrize);
REGISTER_COMPONENT(DailyFortuneWheelPrizeTier1);
REGISTER_COMPONENT(DailyFortuneWheelWedge);
REGISTER_COMPONENT(DailyFortuneWheelTier);
REGISTER_COMPONENT(DailyFortuneWheelPlaySound);

void PlayWheelSound(const SoundClipPtr& clip, float volume) {
  if (clip) Utils::PlaySound(clip->name, {}, clip, SOUNDS_NAMES::other, volume);
}

// ---- Prizes

void DailyFortuneWheelPrize::InitPrize(const SpritePtr& sprite, std::int64_t amount, const std::string& prizeText) {
  // A count left over from an earlier upgrade would go on writing its amounts over the new prize.
  _count.Kill();
  RewardIcon->SetSprite(sprite);
  // An amount above zero wins over the text; with neither, the label keeps what it had.
  if (amount > 0)
    updateCurrentAmount(amount);
  else if (!prizeText.empty())
    AmountText->Set(prizeText);
}

void DailyFortuneWheelPrize::updateCurrentAmount(std::int64_t amount) {
  // Stored at each step of a count, so that the next count starts from the amount on show.
  currentAmount = amount;
  AmountText->Set(Utils::ToNumberFormatted(amount, 2, 70) + "<voffset=0.2em>");
}

void DailyFortuneWheelPrize::HidePrizeImage(bool hide) {
  RewardIcon->SetAlpha(hide ? 0 : 1);
  AmountText->SetAlpha(hide ? 0 : 1);
}

void DailyFortuneWheelPrize::SwitchToPremium(const WedgeData& data, const SoundClipPtr&) {
  // Zero, the default, means that there is no premium amount: the prize stays as it is.
  if (data.PremiumPrizeAmount <= 0) return;
  _count.Kill();
  // With 500 on show and a premium amount of 1500, the label runs from 500 up to 1500.
  _count = Tween::Number(this, currentAmount, data.PremiumPrizeAmount, 1.2,
                         [this](std::int64_t amount) { updateCurrentAmount(amount); });
}

void DailyFortuneWheelPrizeTier1::SwitchToPremium(const WedgeData& data, const SoundClipPtr& sound) {
  auto animator = Get<Animator>();
  animator->SetTrigger(data.UpgradeTrigger());
  // The count and its sound wait for the upgrade clip to end. The data and the sound are captured
  // as copies, since the caller's references may no longer be valid by then.
  After(animator->ClipLength("WedgePrize_Tier1_PremiumUpgrade"), this, [this, data, sound] {
    DailyFortuneWheelPrize::SwitchToPremium(data, sound);
    PlayWheelSound(sound, 0.3f);
  });
}

// ---- Wedges

void DailyFortuneWheelWedge::SetWedge(const WedgeData& data) {
  wedgeData = data;
  prize = GetInChildren<DailyFortuneWheelPrize>(true);
  if (!prize) return;
  // This must happen before the reference is overwritten below, after which the wedge could no
  // longer reach its old jackpot.
  if (data.shouldRenewWedgeJackpot && jackpotObj) jackpotObj->Destroy();
  if (data.jackpotObj) {
    jackpotObj = data.jackpotObj;
    jackpotObj->SetParent(GetObject(), Keep::LocalPlace);
    jackpotAnimator = jackpotObj->Get<Animator>();
  } else {
    prize->InitPrize(data.Sprite, data.PrizeAmount, data.PrizeText);
  }
  // Asked only now, because the lines above decide it. A jackpot kept from an earlier call counts
  // too, and hides the ordinary prize.
  prize->HidePrizeImage(IsJackpot());
}

void DailyFortuneWheelWedge::HighlightJackpots(const SoundClipPtr& blink) {
  if (!jackpotAnimator) return;
  jackpotAnimator->SetTrigger("Start");
  PlayWheelSound(blink);
}

void DailyFortuneWheelWedge::SwitchToPremium(const SoundClipPtr& sound) {
  if (!prize) return;
  prize->SwitchToPremium(wedgeData, sound);
  if (jackpotAnimator) jackpotAnimator->SetTrigger(wedgeData.UpgradeTrigger());
}

// ---- Rings

void DailyFortuneWheelTier::InitWheel(int wedgeAngle) {
  degreeOffset = wedgeAngle;
  Reset();
}

void DailyFortuneWheelTier::SetPrizes(const std::vector<WedgeData>& wedges) {
  // There must be at least as many entries as wedges: at() throws on a shorter list, when the
  // first wedges have already been set. Surplus entries are ignored.
  for (size_t i = 0; i < WheelWedges.size(); ++i) WheelWedges[i]->SetWedge(wedges.at(i));
}

void DailyFortuneWheelTier::Spin(int wedge, float animationDelay, float animationDuration) {
  // With a wedge angle of 45 degrees, wedge 3 gives 3 * 45 = 135 degrees.
  Tween::Rotate(wheelTransform, static_cast<float>(wedge) * static_cast<float>(degreeOffset), animationDuration)
      .Delay(animationDelay)
      .Ease(Ease::InOutSine);
}

bool DailyFortuneWheelTier::CheckForJackpot(int wedge) const {
  // An index outside the ring, such as -1, is logged below and counts as no jackpot.
  if (wedge >= 0 && wedge < GetWheelWedgesCount()) return WheelWedges[wedge]->IsJackpot();
  log::logMsg(
      LogLevel::Error,
      Format(
          "DailyFortuneWheelTier Error: Couldn't check if wedge (index = {0}) is of type Jackpot! Transform name: {1}",
          wedge, Name()));
  return false;
}

void DailyFortuneWheelTier::HighlightJackpots(const SoundClipPtr& blink) {
  for (auto& wedge : WheelWedges) wedge->HighlightJackpots(blink);
}

void DailyFortuneWheelTier::SwitchToPremium(const SoundClipPtr& sound) {
  for (auto& wedge : WheelWedges) wedge->SwitchToPremium(sound);
}

void DailyFortuneWheelPlaySound::PlayTickSound() {
  PlayWheelSound(SingleTickSound);
  auto wheel = GetInParents<SpinOfFortuneWheelViewController>();
  // The extra ticks need a wheel controller among the parents; without one only the single tick
  // sounds.
  if (wheel && wheel->IsCurrentWheelPremium()) Utils::PlayRandomSound(MultipleTicksSound, SOUNDS_NAMES::other, 1);
}
