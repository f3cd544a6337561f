/*
 * Stages coin collects, free spins and the link bonus, with a character for each mode: the Maiden
 * in normal play, the Beast in free spins, the Rose in the bonus. Landing reels set the flags that
 * decide on anticipation. A win with a collect runs as a coroutine, which plays the character's
 * blow and shows the coins before it lets the slot go on and starts a bonus that was won.
 * _bonusGameInstance marks a running bonus and bars a second one, and _goesOnByItself remembers
 * whether the spins were automatic before the free spins began.
 */
#include "slots/machines/1167/CollectFeature_1167.h"

#include "core/NumberText.h"
#include "engine/content/Describe.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/SpinHold.h"
#include "slots/engine/controls/slotController.h"
#include "slots/engine/jackpots/JackpotHandler.h"
#include "slots/machines/1167/LinkFeatureBonus1167.h"
#include "slots/machines/1167/SlotReel_1167.h"

REGISTER_COMPONENT(CollectFeature_1167);

using namespace linkCoins;
using Face = SpinButton::SpinButtonStates;

namespace {

constexpr const char* AT_MAIDEN = "Maiden";
constexpr const char* AT_BEAST = "Beast";
constexpr const char* AT_ROSE = "Rose";
constexpr const char* AT_STOP = "Stop";
constexpr const char* ANTICIPATION = "Anticipation";
constexpr const char* ANTICIPATION_TO_IDLE = "AnticipationToIdle";
constexpr const char* STRIKE = "Strike";
constexpr const char* KISS = "Kiss";
constexpr const char* KISS_TO_IDLE = "KissToIdle";
constexpr const char* KISS_TOP = "Top";
constexpr const char* KISS_CENTER = "Center";
constexpr const char* KISS_BOTTOM = "Bottom";
constexpr const char* KISS_ANIMATION_TOP = "BB_Kiss_Top";
constexpr const char* KISS_ANIMATION_CENTER = "BB_Kiss_Center";
constexpr const char* KISS_ANIMATION_BOTTOM = "BB_Kiss";
constexpr const char* COLLECT_BEAST = "collect_beast";
constexpr const char* COLLECT_MAIDEN = "collect_maiden";
constexpr const char* FREE_SPINS_INTRO = "freeSpinsIntro";
constexpr const char* FREE_SPINS_OUTRO = "freeSpinsOutro";
constexpr const char* LINK_ACTIVATED = "JackpotBell";
constexpr const char* SCATTER_LAND = "ScatterLand";

struct Blow {
  const char *trigger, *clip;
};
constexpr Blow KissByRow[] = {
    {KISS_TOP, KISS_ANIMATION_TOP}, {KISS_CENTER, KISS_ANIMATION_CENTER}, {KISS_BOTTOM, KISS_ANIMATION_BOTTOM}};
// Indexed by the spins left: 3 resets the rose, 2 gives "ToStage01", and 0 gives "ToStage03".
constexpr const char* RoseBySpinsLeft[] = {"ToStage03", "ToStage02", "ToStage01", "Reset"};
constexpr int AllSpins = 3;

// Clears triggers still waiting in the animator, which could otherwise fire after the new one. A
// symbol without an animator is skipped.
void Restart(const SlotSymbol& symbol, std::string_view trigger) {
  auto animator = symbol.GetInChildren<Animator>();
  if (!animator) return;
  animator->ResetAllTriggers();
  animator->SetTrigger(trigger);
}

}  // namespace

// ---- Coming

void CollectFeature_1167::OnCreated() {
  SlotReel_1167::OnStartAnticipationEvent.Add(this, [this](int) { HandleAnticipation(); });
}

void CollectFeature_1167::OnInitializing() {
  BindReachedEndOfSpin();
  // A bonus left open by an earlier visit holds the spins back until StartBonus releases them.
  if (slot->Settings->isBonusGame) Slot::OnSetSpecialFeatures.Add(this, &CollectFeature_1167::HoldForPendingBonus);
}

void CollectFeature_1167::OnPlayIntroSounds() {
  LinkAndCollect::OnPlayIntroSounds();
  if (slot->mode == SlotMode::freeSpins) SetScene(Character_1167::Beast);
}

void CollectFeature_1167::OnSlotReady() {
  OnChangedBet();  // a feature that goes on has a bet of its own
  if (slot->Settings->isBonusGame) After(1.5, this, [this] { StartBonus(true); });
}

// Reads the minimum afresh, since OnSpinBegin calls this for each spin, and then renews the lock
// to match.
void CollectFeature_1167::ShowMinBet() {
  _minBetToQualify = slot->Settings->jackpotMinBet;
  jackpotMinBetText->Set("Min Bet: " + Utils::ToNumberFormatted(_minBetToQualify, 2) +
                         " to qualify for the GRAND JACKPOT");
  OnChangedBet();
}

void CollectFeature_1167::OnChangedBet() {
  // A bet equal to the minimum qualifies: with a minimum of 1000, 999 is locked and 1000 is not.
  bool isTooLow = slot->refs.credits->totalBet() < _minBetToQualify;
  jackpotMinBetParent->SetActive(isTooLow);
  lockGameObject->SetActive(isTooLow);
}

// ---- The characters

void CollectFeature_1167::SwitchCharacter(Character_1167 character) {
  // The enum's value is the index, so this list must keep the order of Character_1167.
  constexpr const char* Triggers[] = {AT_MAIDEN, AT_BEAST, AT_ROSE};
  _currentCharacter = character;
  characterAnimator->SetTrigger(Triggers[static_cast<int>(character)]);
}

// Changes background and character together; the bonus calls SwitchCharacter alone, so the Rose
// appears before the current background. Old triggers go first, or one left from the last scene
// could fire in the new one.
void CollectFeature_1167::SetScene(Character_1167 character) {
  ResetAllTriggers();
  backgroundAnimator->SetTrigger(character == Character_1167::Beast ? START : END);
  SwitchCharacter(character);
}

// The Rose gets nothing here; her stages are set by the spins left.
void CollectFeature_1167::TellCharacter(std::string_view trigger) const {
  if (_currentCharacter == Character_1167::Maiden) maidenAnimator->SetTrigger(trigger);
  if (_currentCharacter == Character_1167::Beast) beastAnimator->SetTrigger(trigger);
}

void CollectFeature_1167::ResetAllTriggers() const {
  for (auto& animator : {backgroundAnimator, characterAnimator, maidenAnimator, beastAnimator, roseAnimator})
    animator->ResetAllTriggers();
}

void CollectFeature_1167::HandleAnticipation() {
  // Several reels may announce anticipation in one spin; only the first moves the character.
  if (std::exchange(_isAnticipating, true)) return;
  ResetAllTriggers();
  TellCharacter(ANTICIPATION);
}

void CollectFeature_1167::EndAnticipation() {
  // Does nothing unless anticipation is on, so it may be called from each way a spin can end.
  if (std::exchange(_isAnticipating, false)) TellCharacter(ANTICIPATION_TO_IDLE);
}

// ---- A spin

void CollectFeature_1167::OnSpinBegin(const SlotWinDataPtr& data) {
  ShowMinBet();
  _isAnticipating = _landedOn1st = _landedOn3rd = false;
  LinkAndCollect::OnSpinBegin(data);
}

// reelIndex counts the reels that are down, so as an index from 0 it names the next one: with two
// down, ReelAt(2) is the third reel. After the last reel there is no next, and next is empty.
void CollectFeature_1167::OnReelLand(int reelIndex) {
  auto next = slot->ReelAt(reelIndex);
  if (!slot->HasSpinFailed()) GreetSymbols(objectLogic::ReelKeyOf(reelIndex));
  if (next && ShouldAnticipateAfter(reelIndex)) next->SetAnticipation(false, false);
  // With all reels down and neither a collect nor a bonus to come, the coins are brought to rest.
  if (!next && !IsCollecting() && !IsBonusGameWin()) TriggerCoins(AT_STOP);

  bool startsLink = !next && IsBonusGameWin();
  if (startsLink) SlotSounds::Play("startLink");
  // When the last reel brings the bonus, the engine hears of the landing 2 seconds later, which
  // leaves room for the start sound.
  After(startsLink ? 2 : 0, this, [this, reelIndex] { SlotCallbacks::OnReelLand(reelIndex); });
}

// Outside the bonus a reel plays the coin sound once, however many coins it holds; in the bonus
// each coin has its own sound.
void CollectFeature_1167::GreetSymbols(int reelKey) {
  bool hasCoin = false;
  for (int row = 0; row < slot->reelViewHeight(); ++row) {
    auto symbol = slot->SymbolAt(reelKey, row);
    if (symbol->symbolIndex == BONUS_SYMBOL_ID) symbol->AnimateSymbol(false, false, true);
    if (!IsCoin(symbol->symbolIndex)) continue;
    if (symbol->symbolIndex == DOUBLE_COIN_NUMBER) symbol->SetText("X2", true);  // its worth shows once it has doubled
    if (_bonusGameInstance)
      _bonusGameInstance->PlaySymbolSound(*symbol);
    else if (!std::exchange(hasCoin, true))
      SlotSounds::Play("link_symbol");
  }
}

// The special symbols count on the first, third and fifth reels. With two reels down the first
// must have one; with four down the first and third must. Apart from that, the last reel is
// anticipated when enough coins lie there, but not inside the bonus.
bool CollectFeature_1167::ShouldAnticipateAfter(int reelIndex) const {
  if ((reelIndex == 2 && _landedOn1st) || (reelIndex == 4 && _landedOn3rd)) return true;
  return reelIndex == slot->numberOfReels - 1 && !_bonusGameInstance &&
         CountCoins(slot->numberOfReels) >= SHOW_LINK_ANTICIPATIONS_LINK_COUNT;
}

void CollectFeature_1167::OnSpecialSymbolLanded(SetsType, const Ref<Object>& symbolObject, int count) {
  // The engine's numbered sound is stopped, as this machine plays its own, and only when the fifth
  // reel completes the set.
  SlotSounds::Stop("special_sound_" + std::to_string(count));
  int reelKey = symbolObject->Get<SlotSymbol>()->colIndex;
  if (reelKey == 0) _landedOn1st = true;
  // The third reel counts only if the first did, so _landedOn3rd alone stands for both.
  if (reelKey == 2) _landedOn3rd = _landedOn1st;
  if (reelKey == 4 && _landedOn3rd) SlotSounds::Play(SCATTER_LAND);
}

void CollectFeature_1167::OnSymbolReturningToPool(const Ref<SlotSymbol>& symbol) {
  // Brings the coin to rest before the pool has it, so its next use doesn't begin in the middle of
  // an animation.
  if (IsCoin(symbol->symbolIndex)) Trigger(symbol, AT_STOP);
}

// After a collect, which needs the reels as they are.
void CollectFeature_1167::OnSpinDone(std::int64_t totalWon, std::int64_t) {
  // After a collect with a win, Collect starts the bonus itself when it is through.
  if (IsBonusGameWin() && !(IsCollecting() && totalWon > 0)) StartBonus(false);
}

void CollectFeature_1167::OnSpinDoneNoWins() {
  LinkAndCollect::OnSpinDoneNoWins();
  EndAnticipation();
}

// What the spin has brought beside the bonus comes after it.
void CollectFeature_1167::OnReachedEndOfSpin() {
  if (!_bonusGameInstance) return LinkAndCollect::OnReachedEndOfSpin();
  slot->setState(SlotState::showingSpecialSymbols);
}

// ---- The collect

void CollectFeature_1167::OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) {
  // With a collect to come, the anticipation must stay on: Collect looks at it to choose between
  // the strike and the kiss, and ends it itself.
  if (!IsCollecting()) EndAnticipation();
  LinkAndCollect::OnShowWin(win, answer);
}

// Takes its arguments by value because it is suspended several times, and references to the
// caller's objects might not outlive that. After the blow it runs 0.5 + 2 + 1 + 1 = 4.5 seconds
// before the slot goes on.
Routine CollectFeature_1167::Collect(SlotWinSpin win, Shared<objectLogic::SpinResponse> answer) {
  if (_isAnticipating && _currentCharacter == Character_1167::Beast) co_await Strike();
  if (_isAnticipating && _currentCharacter == Character_1167::Maiden) co_await Kiss();

  BeginCollect();
  co_await Seconds(0.5);
  // Without a collecting symbol the waits stay the same; only its sound and animation are left
  // out.
  auto* collector = Find(_collectData, COLLECT_SYMBOL_ID);
  if (auto symbol = collector ? SymbolOf(*collector) : nullptr) {
    SlotSounds::Play("collect");
    symbol->Tint(true);
    Restart(*symbol, SlotSymbol::PLAY_WIN);
  }
  co_await Seconds(2);
  ShowCoins("reveal", SlotSymbol::PLAY_WIN);
  co_await Seconds(1);
  ShowCoins("collect", "Collect");
  co_await Seconds(1);

  // Jackpots are queued before the slot resumes, so their pop-ups are already waiting when it goes
  // on.
  QueueJackpots();
  ResumeSlots();
  EndAnticipation();
  if (IsBonusGameWin()) StartBonus(false);
  SlotCallbacks::OnShowWin(win, answer);  // NOLINT(bugprone-parent-virtual-call): what collects has collected
}

Routine CollectFeature_1167::Strike() {
  SlotSounds::Play(COLLECT_BEAST);
  co_await Seconds(1.2);
  beastAnimator->SetTrigger(STRIKE);
}

// Plays the kiss towards the row of the collecting symbol and returns when it is over. The sound
// comes 0.75 seconds in. A clip of 2 seconds gives a wait of 2 - 0.75 = 1.25; without a collector,
// or with a row outside the three, no clip is triggered and the wait is 0.25.
Routine CollectFeature_1167::Kiss() {
  constexpr double Lead = 0.75;
  maidenAnimator->SetTrigger(KISS);
  After(Lead, this, [] { SlotSounds::Play(COLLECT_MAIDEN); });
  KissAnimator->GetObject().SetActive(true);
  auto* collector = Find(_collectData, COLLECT_SYMBOL_ID);
  double seconds = 0.25;
  if (int row = collector ? collector->At().row : -1; row >= 0 && row < std::ssize(KissByRow)) {
    KissAnimator->SetTrigger(KissByRow[row].trigger);
    seconds = KissAnimator->ClipLength(KissByRow[row].clip) - Lead;
  }
  // A clip no longer than the lead leaves nothing to wait for.
  if (seconds > 0) co_await Seconds(seconds);
  maidenAnimator->SetTrigger(KISS_TO_IDLE);
  KissAnimator->GetObject().SetActive(false);
}

// Used twice, first to reveal the coins and then to collect them. The collector itself is passed
// over, and a coin whose symbol can't be found is skipped.
void CollectFeature_1167::ShowCoins(const std::string& sound, std::string_view trigger) const {
  for (auto& coin : _collectData) {
    auto symbol = SymbolOf(coin);
    if (!symbol || coin.symbolNumber == COLLECT_SYMBOL_ID) continue;
    symbol->SetAmount(coin.totalWin);
    symbol->Tint(true);
    SlotSounds::Play(sound);
    Restart(*symbol, trigger);
  }
}

// The symbol number is passed on as the JackpotID, so the two numberings must agree. No coin is
// filtered out here.
void CollectFeature_1167::QueueJackpots() const {
  if (auto jackpotHandler = Get<JackpotHandler>())
    for (auto& coin : _collectData)
      jackpotHandler->AddJackpotPopup(static_cast<JackpotID>(coin.symbolNumber), coin.totalWin,
                                      coin.symbolNumber == MAJOR ? "jackpotPopup_major" : "jackpotPopup");
}

// ---- The link bonus

// No spin may come before it. Free spins that it has interrupted go on when it ends.
void CollectFeature_1167::HoldForPendingBonus() {
  HoldSpins(this);
  // The free spins are resumed before the bonus opens, so that OnBonusGameEnded finds their mode
  // and returns to them.
  if (auto left = slot->Settings->isFreeSpins; left && left->number >= 1) slot->StartFreeSpins(left->number, true);
  slot->setState(SlotState::showingPopup);
}

void CollectFeature_1167::StartBonus(bool isResumed) {
  // OnSlotReady, OnSpinDone and Collect all lead here, so a second call while a bonus runs must do
  // nothing.
  if (_bonusGameInstance) return;
  ReleaseSpins(this);
  // Spins that were turned on only for the free spins are halted during the bonus;
  // OnBonusGameEnded turns them on again.
  if (slot->mode == SlotMode::freeSpins && !_goesOnByItself) slot->SpinMode = SlotSpinMode::none;
  // In free spins this music is playing already.
  if (slot->mode == SlotMode::none) {
    SlotSounds::Play(SOUNDS_NAMES::freeSpinsBg);
    SlotSounds::Play(LINK_ACTIVATED);
  }
  _bonusGameInstance = Object::Copy(slot->BonusGame, GetObject())->Get<LinkFeatureBonus1167>();
  // Both handlers are added before initPopup, so that nothing it reports while opening is missed.
  _bonusGameInstance->spinRemaining.Add(this, &CollectFeature_1167::OnSpinRemainingChanged);
  _bonusGameInstance->bonusGameEnded.Add(this, &CollectFeature_1167::OnBonusGameEnded);
  _bonusGameInstance->SetWinPanel(winPanel);
  _bonusGameInstance->initPopup(isResumed);
  blackOverlay->SetActive(true);
  EndAnticipation();
  if (!isResumed)
    OnSpinRemainingChanged(AllSpins);  // how many an earlier visit has left is for the first answer to say
}

// Brings in the Rose on the first report and then sets her stage. A count outside 0 to 3 leaves
// the stage as it is.
void CollectFeature_1167::OnSpinRemainingChanged(int spinsLeft) {
  if (_currentCharacter != Character_1167::Rose) SwitchCharacter(Character_1167::Rose);
  roseAnimator->ResetAllTriggers();
  if (spinsLeft >= 0 && spinsLeft < std::ssize(RoseBySpinsLeft)) roseAnimator->SetTrigger(RoseBySpinsLeft[spinsLeft]);
}

// The bonus has sent the machine on already: to the next free spin, to their summary, or to rest.
void CollectFeature_1167::OnBonusGameEnded() {
  blackOverlay->SetActive(false);
  auto button = slotController::instance ? slotController::instance->GetSpinButton() : nullptr;
  if (slot->mode == SlotMode::freeSpins) {
    SwitchCharacter(Character_1167::Beast);  // it is night still
    slot->SpinMode = SlotSpinMode::autoSpin;
    if (button) button->SetSpinButton(Face::AUTO);
  } else {
    SetScene(Character_1167::Maiden);
    SlotSounds::Stop(SOUNDS_NAMES::freeSpinsBg);
    if (button && slot->SpinMode != SlotSpinMode::autoSpin) button->StopIfInAutoSpin();
    if (slot->useSuppliedResult) return;  // after a failure its reels still turn
    // The slot is made ready before the pop-ups that waited for the bonus are shown.
    slot->setState(SlotState::ready);
    SlotPendingPopups::Instance().ShowPopups();
  }
}

// ---- Free spins

void CollectFeature_1167::OnFreeSpinsStart(int, bool) {
  // Free spins won during free spins come here again. Going on would replay the intro and, worse,
  // find the autoSpin set by the first call, so _goesOnByItself would become true for spins that
  // were started by hand.
  if (std::exchange(_showedFreeSpinsAnimation, true)) return;
  SlotSounds::Play(FREE_SPINS_INTRO);
  SlotSounds::Play(SOUNDS_NAMES::freeSpinsBg);
  SetScene(Character_1167::Beast);
  _goesOnByItself = std::exchange(slot->SpinMode, SlotSpinMode::autoSpin) == SlotSpinMode::autoSpin;
}

void CollectFeature_1167::OnFreeSpinsEnd() {
  SlotSounds::Play(FREE_SPINS_OUTRO);
  SetScene(Character_1167::Maiden);
  _showedFreeSpinsAnimation = false;
  // Automatic spins that ran before the free spins carry on after them; otherwise they stop here.
  if (!_goesOnByItself) slot->SpinMode = SlotSpinMode::none;
  LinkAndCollect::OnFreeSpinsEnd();
  SlotSounds::Stop(SOUNDS_NAMES::freeSpinsBg);
}
