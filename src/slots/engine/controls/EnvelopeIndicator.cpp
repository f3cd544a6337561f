/*
 * Shows which album envelope the current bet can win, on a sliding indicator and on a progress
 * widget that stays. Bet changes, unlocking and Prepare all lead to Refresh, which turns the bet
 * into an index among the qualified bets and from it sets icon, stars and fill. Prepare and the
 * helpers that read the game data need an open machine with its Settings; Refresh checks for them
 * itself. Whatever the callers ask for, the widget appears only while the envelopes are unlocked.
 */
#include "slots/engine/controls/EnvelopeIndicator.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "kit/ShouldDoService.h"
#include "player/buttons/BoosterVisualController.h"
#include "player/prizes/IconsManager.h"
#include "player/prizes/StampRules.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/User.h"
#include "records/slots/GameDataRecords.h"
#include "screens/UIRestrictionsController.h"
#include "slots/engine/BetWeightService.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/controls/Tooltips.h"

REGISTER_COMPONENT(EnvelopeIndicator);

namespace {

constexpr float ShownHeight = 320, HiddenHeight = -100;
constexpr size_t FewestQualifiedBets = 3;

const std::vector<std::int64_t>& QualifiedBets() {
  auto& weights = BetWeightService::Instance();
  return weights.UseAlbumBetsWeight() ? weights.GetAlbumQualifiedBet() : Slot::instance->Settings->albumsQulifiedBets;
}

std::int64_t CurrentBet() {
  return Slot::instance->refs.credits->getCurrentBet();
}

bool IsWanted() {
  return ShouldDoService::Instance().ShouldShowEnvelopeSlotTooltip();
}

size_t StarsOf(int envelopeType) {
  return static_cast<size_t>(StampRules::GetStarsCount(envelopeType));
}

float Between(std::int64_t bet, std::int64_t low, std::int64_t high, float from, float to) {
  // A range without width can't be scaled, so it is either full or empty: with both ends at 100, a
  // bet of 100 gives the upper value and 50 the lower.
  if (high <= low) return bet >= low ? to : from;
  return Utils::Map(static_cast<float>(bet), static_cast<float>(low), static_cast<float>(high), from, to);
}

float FillFor(std::int64_t bet) {
  auto& weights = BetWeightService::Instance();
  // Reads the first and last bet, so the list must not be empty; Refresh checks that before it
  // comes here.
  if (!weights.UseAlbumBetsWeight()) return Between(bet, QualifiedBets().front(), QualifiedBets().back(), 0, 1);
  for (auto& range : weights.GetAlbumBetsRange())
    if (range.clientData && range.betFrom <= bet && (bet <= range.betTo || range.betTo == -1))
      return Between(bet, range.betFrom, range.betTo, range.clientData->mobileFromPercent,
                     range.clientData->mobileToPercent);
  return 0;
}

}  // namespace

int EnvelopeIndicator::QualifiedIndex(const std::vector<std::int64_t>& qualifiedBets, std::int64_t bet) {
  // Searches from the top, so the bets have to ascend. Among 100, 200 and 500, a bet of 300 passes
  // over 500 and stops at index 1; a bet of 50 runs down to -1, as does an empty list.
  int index = static_cast<int>(qualifiedBets.size()) - 1;
  while (index >= 0 && qualifiedBets[static_cast<size_t>(index)] > bet) --index;
  return index;
}

void EnvelopeIndicator::OnCreated() {
  Slot::OnChangedBet.Add(this, &EnvelopeIndicator::OnChangedBet);
  _uiRestrictionsController = World::FindFirst<UIRestrictionsController>(true);
  if (_uiRestrictionsController) {
    _uiRestrictionsController->OnLockedUI.Add(this, &EnvelopeIndicator::OnLocked);
    _uiRestrictionsController->OnUnlockedUI.Add(this, &EnvelopeIndicator::OnUnlocked);
  }
  Disable();
}

void EnvelopeIndicator::Prepare() {
  bool hasEnvelopes = !Slot::instance->Settings->albumsQualifiedEnvelopes.empty();
  // Before Check, because that fills the bar which is chosen here.
  if (hasEnvelopes) ChooseProgressBar();
  ShowBooster();
  if (GameState::user->level && GameState::user->level->levelNumber > 1) Check(false);
  // Has to come last: Check may have switched the widget on through ShowProgress, even on a
  // machine without envelopes.
  ShowProgressWidget(hasEnvelopes && IsWanted());
}

void EnvelopeIndicator::OnChangedBet() {
  if (!Slot::instance || !Slot::instance->Settings) return;
  int index = QualifiedIndex(QualifiedBets(), CurrentBet());
  // Kept up to date even when Refresh then shows nothing; -1 stands for a bet below all qualified
  // ones.
  Slot::instance->refs.credits->EnvelopeBet = index < 0 ? -1 : QualifiedBets()[static_cast<size_t>(index)];
  Refresh();  // a locked jackpot that is tapped raises the bet, too
}

// ---- The album's lock

bool EnvelopeIndicator::IsUnlocked() const {
  // Without a controller the envelopes count as locked.
  return _uiRestrictionsController && _uiRestrictionsController->IsTypeUnlocked(UIRestrictionsType::ENVELOPES);
}

void EnvelopeIndicator::OnLocked(UIRestrictionsType type) {
  if (type == UIRestrictionsType::ENVELOPES) ShowProgressWidget(false);
}

void EnvelopeIndicator::OnUnlocked(UIRestrictionsType type) {
  if (type == UIRestrictionsType::ENVELOPES) Check(true);
}

// ---- What it shows

void EnvelopeIndicator::Check(bool show) {
  if (Refresh()) Toggle(show);
}

// False where there is nothing to show.
bool EnvelopeIndicator::Refresh() {
  if (!Slot::instance || !Slot::instance->Settings || PlayState::isTutorialRunning) return false;
  if (!IsWanted() || QualifiedBets().empty()) return false;
  try {
    int index = QualifiedIndex(QualifiedBets(), CurrentBet());
    ShowEnvelope(index);
    ShowProgress(index);
  } catch (const std::exception& error) {
    // A failure is only logged, and the result stays true, so Check still slides the indicator in
    // or out.
    log::Error("{0}: Error loading stamps bet indicator on slot - ex: {1}", "slotController", ExceptionText(error));
  }
  return true;
}

// A spin may have brought more bets than there are envelopes.
void EnvelopeIndicator::ShowEnvelope(int index) {
  auto& envelopes = Slot::instance->Settings->albumsQualifiedEnvelopes;
  if (index < 0 || envelopes.empty()) return;
  // Bets beyond the last envelope share it: with three envelopes, bet index 4 takes envelope 2.
  auto typeAt = [&](size_t bet) { return envelopes[std::min(bet, envelopes.size() - 1)]; };
  int type = typeAt(static_cast<size_t>(index)), best = typeAt(QualifiedBets().size() - 1);
  if (IconsManager::Instance) EnvelopeIcon->SetSprite(IconsManager::Instance->GetEnvelopeSprite(0, type));
  for (size_t i = 0; i < StarObjects.size(); ++i) StarObjects[i]->SetActive(i < StarsOf(type));
  // Unlike the loop above, this lights a single object, the one for the best envelope's number of
  // stars: three stars light only index 2.
  for (size_t i = 0; i < ProgressBarStarObjects.size(); ++i)
    ProgressBarStarObjects[i]->SetActive(i + 1 == StarsOf(best));
}

void EnvelopeIndicator::ShowProgress(int index) {
  ShowProgressWidget(true);
  // The new index is stored whether it rises or falls, but only a rise is celebrated. Going from 2
  // to 1 is silent, and going back to 2 plays the effect again. As the index starts at -1, the
  // first qualified bet counts as a rise.
  if (index > std::exchange(_previousEnvelopeIndex, index)) {
    EnvelopeProgressionParticles->Play();
    EnvelopeProgressionAnimator->Play("EnvelopeBump1");
  }
  for (auto& bar : {NewIndicatorProgressionFillImage, _envelopeProgressionFill})
    if (bar) Tween::Fill(bar, FillFor(CurrentBet()), 0.5);
}

void EnvelopeIndicator::ShowProgressWidget(bool show) {
  EnvelopeProgressionAnimator->GetObject().SetActive(show && IsUnlocked());
}

void EnvelopeIndicator::ChooseProgressBar() {
  for (size_t bets = FewestQualifiedBets; auto& bar : EnvelopeProgressionFill) {
    // The first bar stands for 3 bets, the next for 4, so 5 bets light the third. If no bar fits,
    // all bases go dark and _envelopeProgressionFill keeps what it had.
    bool fits = bets++ == QualifiedBets().size();
    if (bar.FillBase) bar.FillBase->SetActive(fits);
    if (fits) _envelopeProgressionFill = bar.FillProgression;
  }
}

void EnvelopeIndicator::ShowBooster() {
  auto& booster = Slot::instance->Settings->albumBoosterData;
  // Includes the test for missing booster data, so the lines after the early return may read it.
  bool isRunning = booster && BoosterUtils::IsBoosterValid(booster->albumBoosterEndDate);
  albumBooster->GetObject().SetActive(isRunning);
  albumBoosterNotification->SetActive(isRunning);
  if (!isRunning) return;
  albumBooster->SetBooster(booster->albumBoosterEndDate, booster->albumBoosterMultiple);
  albumBooster->TimeEnded.AddOnly(this, [this] {
    albumBooster->GetObject().SetActive(false);
    albumBoosterNotification->SetActive(false);
  });
}

void EnvelopeIndicator::Toggle(bool show, bool doImmediate) {
  if (!NewStampsBetIndicator) return;
  NewStampsBetIndicator->place.SetLocalX(-600);
  // Hiding needs neither the unlocked album nor a machine, so OnCreated can use it through
  // Disable; sliding out needs both, and ShowEnvelopeBet as well.
  if (!show) return Tooltips::SlideBack(_slide, NewStampsBetIndicator, HiddenHeight, doImmediate);
  if (IsUnlocked() && Slot::instance && Slot::instance->ShowEnvelopeBet)
    Tooltips::SlideOut(_slide, NewStampsBetIndicator, ShownHeight);
}

void EnvelopeIndicator::Disable() {
  Toggle(false, true);
  ShowProgressWidget(false);
}
