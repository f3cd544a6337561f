/*
 * Drives the stages that ring wheels share: filling rings, spinning, upgrading to premium and
 * asking before leaving. A derived wheel supplies WedgeOf and passes in what should follow each
 * stage, since the stages run on timers taken from the lengths of animation clips. Jackpots are
 * noted as the rings start and shown when they stop. The note adds up over spins, so ClearJackpot
 * has to come before a spin that should start without it.
 */
#include "features/wheels/RingWheelPopup.h"

#include "core/log.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "kit/Collect.h"
#include "records/prizes/PrizeRecords.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(RingWheelPopup);

void RingWheelPopup::LogError(const std::string& text) const {
  log::Error(ClassNameOf(*this) + ": " + text);
}

// ---- The rings

void RingWheelPopup::InitRings() {
  // There are three offsets, so a fourth ring would make at() throw.
  for (size_t ring = 0; ring < WheelTiers.size(); ++ring) WheelTiers[ring]->InitWheel(degreeOffsets.at(ring));
}

bool RingWheelPopup::FillRing(size_t ring, const Prizes& prizes) {
  int count = ring < WheelTiers.size() ? WheelTiers[ring]->GetWheelWedgesCount() : 0;
  // A ring that doesn't exist counts as zero wedges and ends here too. The result is still true,
  // because false is kept for a pop-up that has been destroyed; the ring keeps what it had.
  if (count == 0 || count != std::ssize(prizes)) {
    LogError(Format("Trying to set wrong amount of wedges! -> Total wedges is {0} but trying to set {1}", count,
                    prizes.size()));
    return true;
  }
  try {
    // The whole list is built before the ring is touched, so a bad prize can't leave it half
    // filled. A ring without a jackpot template throws from at() and ends in the same catch.
    std::vector<WedgeData> wedges;
    for (auto& prize : prizes) {
      if (!prize->wheelData)
        throw std::runtime_error(
            Format("AvailablePrize ID = {0} has no wheel data in the server's database!", prize->id));
      wedges.push_back(WedgeOf(prize, JackpotPrefabs.at(ring)));
    }
    WheelTiers[ring]->SetPrizes(wedges);
    return true;
  } catch (const std::exception& error) {
    LogError("Error converting availablePrize to wedge data -> ex: " + ExceptionText(error));
    DestroyPopup();
    return false;
  }
}

void RingWheelPopup::UpgradeRings() {
  for (auto& ring : WheelTiers) ring->SwitchToPremium(PremiumPrizesSound);
}

// If the announcement lasts 3 seconds and the button's upgrade 1, onUpgraded runs at 3 seconds,
// with the rings already switched, and onReady at 4.
void RingWheelPopup::AnnouncePremium(Action<> onUpgraded, Action<> onReady) {
  PremiumWheelAnnouncement->SetTrigger(START);
  PlayWheelSound(PremiumTextSound);
  After(0.5, this, [this] { PlayWheelSound(PremiumWheelAnnouncmentSound); });
  After(PremiumWheelAnnouncement->ClipLength("PremiumWheelAnnouncement"), this, [=, this] {
    UpgradeRings();
    SpinAnimator->SetTrigger("Premium");
    onUpgraded();
    After(0.5, this, [this] { PlayWheelSound(PremiumWheelOpensSound); });
    After(SpinButtonAnimator->ClipLength("SpinButton_PremiumUpgrade"), this, onReady);
  });
}

// ---- A spin

void RingWheelPopup::SpinToWedges(const std::vector<int>& wedges, bool isPremium, Action<> onStopped) {
  // The trigger is the kind and a random number, such as "Spin2" or "PremiumSpin2".
  SpinAnimator->SetTrigger(Format("{0}Spin{1}", isPremium ? "Premium" : "", Random::Int(1, 4)));
  SpinButtonAnimator->SetTrigger(SPIN_TRIGGER);
  FrameLightsAnimator->SetTrigger(SPIN_TRIGGER);
  PlayWheelSound(Wheel1StartAndStopSound);
  float delay = SpinAnimator->ClipLength("WheelSpin_Premium_Start");
  float duration = SpinAnimator->ClipLength("WheelSpin_Premium_Spinning");
  // A free spin turns one ring at most, however many wedges are given. A premium spin with three
  // wedges and two rings turns two.
  size_t rings = std::min(wedges.size(), isPremium ? WheelTiers.size() : 1);
  for (size_t ring = 0; ring < rings; ++ring) {
    WheelTiers[ring]->Spin(wedges[ring], delay, duration);
    isJackpot |= WheelTiers[ring]->CheckForJackpot(wedges[ring]);
  }
  // With clips of 1, 4 and 2 seconds the end comes after 7. The winning wedges are lit before
  // onStopped, so the caller continues from a finished wheel.
  _endOfSpin = After(delay + duration + SpinAnimator->ClipLength("WheelSpin_Premium_SpinningEnd1"), this, [=, this] {
    ShowWinningWedges(rings);
    onStopped();
  });
}

void RingWheelPopup::ShowWinningWedges(size_t rings) {
  PlayWheelSound(Wheel1StartAndStopSound);
  PlayWheelSound(SegmentPrizeGlowSound);
  for (size_t ring = 0; ring < rings; ++ring) WheelTiers[ring]->OnSpinEnded();
  JackpotWinParticles->SetActive(isJackpot);
  if (isJackpot) PlayWheelSound(JackpotWonSound);
}

void RingWheelPopup::ClearJackpot() {
  isJackpot = false;
  JackpotWinParticles->SetActive(false);
}

void RingWheelPopup::PointAtSpinButton(bool isShown) {
  // Clears a trigger still waiting, so a quick show and hide doesn't play both.
  HandPointerAnimator->ResetAllTriggers();
  HandPointerAnimator->SetTrigger(isShown ? START : END);
}

// The record is static, so the wheels share it. If one offers at second 100, another is refused at
// 1,000 (900 < 1800) but not at 1,900. The same wheel is not held back by its own offer. A yes is
// recorded at once as an offer, so ask only when about to make one; a refusal changes nothing.
bool RingWheelPopup::MayOfferPremium() {
  constexpr double SecondsOfPeace = 1800;
  static std::string lastOffered;
  static double lastTime = 0;
  bool hasOtherJustAsked =
      !lastOffered.empty() && lastOffered != ClassNameOf(*this) && Clock::Steady() - lastTime < SecondsOfPeace;
  if (hasOtherJustAsked) return false;
  lastOffered = ClassNameOf(*this);
  lastTime = Clock::Steady();
  return true;
}

// ---- Leaving

void RingWheelPopup::SetAllButtons(bool isInteractable) {
  SetButtonsInteractable({SpinButton, CloseButton, CancelButton, ConfirmButton}, isInteractable);
}

// The buttons go off before the animation, so a second press can't start another deed meanwhile. A
// deed that keeps the pop-up open has to turn them on again.
void RingWheelPopup::AfterPress(const Ref<Button>& button, Action<> deed) {
  SetAllButtons(false);
  Utils::PlaySound("press");
  After(Utils::DoPressAnimation(button), this, deed);
}

// It is "cancel" that leaves, and "confirm" that stays.
void RingWheelPopup::AskBeforeLeaving() {
  AreYouSurePopupAnimator->GetObject().SetActive(true);
  AreYouSurePopupAnimator->SetTrigger(START);
  CancelButton->OnPress.AddOnly(this, [this] { AnswerQuestion(CancelButton, false); });
  ConfirmButton->OnPress.AddOnly(this, [this] { AnswerQuestion(ConfirmButton, true); });
  // AfterPress turns these two off with the others, so a question opened by such a press couldn't
  // be answered without this.
  SetButtonsInteractable({CancelButton, ConfirmButton}, true);
}

void RingWheelPopup::AnswerQuestion(const Ref<Button>& button, bool stays) {
  AfterPress(button, [this, stays] {
    AreYouSurePopupAnimator->SetTrigger(END);
    After(AreYouSurePopupAnimator->ClipLength("Popup_FromTop_Outro"), this, [this, stays] {
      AreYouSurePopupAnimator->GetObject().SetActive(false);
      stays ? SetAllButtons(true) : UnloadAndDestroy();
    });
  });
}

void RingWheelPopup::UnloadAndDestroy() {
  // Stopped first, so that a waiting automatic click can't act during the outro.
  autoClickJob.Kill();
  SetAllButtons(false);
  PlayWheelSound(WheelOutroSound);
  DestroyAfterOutro(popupAnimator, "DailyFortune_Outro");
}
