/*
 * Runs a machine with a coin pot, weighted jackpot symbols and a choice of bets. OnInitializing
 * restores the pot's pile and the bet from the settings and may open the bet popup. After each
 * spin, coins fly to the pot and the jackpot symbols are weighed for the highlights. A new bet
 * empties the pot, is told to the server and decides which jackpots look locked. The bonus game
 * reaches the pot through the static instance.
 */
#include "slots/machines/1131/SlotGame_1131.h"

#include "core/NumberText.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "kit/AskUntilAnswered.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "records/slots/SpinRecords.h"
#include "services/playerSettings.h"
#include "shell/scenes/MainCanvas.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"

REGISTER_COMPONENT(SlotGame_1131);

namespace {

constexpr int LightestJackpotSymbol = 10, HeaviestJackpotSymbol = 12;  // they weigh 1, 2 and 3
constexpr int LowestJackpotWeight = 5, NoHighlight = -1;
constexpr int EmptyPile = -1, SmallestPile = 2;
constexpr float LongestFlight = 1.2f;

}  // namespace

void SlotGame_1131::OnCreated() {
  // ResetPot and the bonus game find the machine through this pointer.
  instance = this;
  toggleReelsShaderValue(false);
  resetMachineLightsAnimator();
}

void SlotGame_1131::OnInitializing() {
  BindReachedEndOfSpin();
  Every({.every = 10}, this, [pot = FuPot->Get<Animator>()] {
    // The idle clip starts only if nothing else is playing, so it does not cut off a fill or the
    // bonus shake.
    if (pot->Playing().empty()) pot->SetTrigger("play_static");
  });
  auto& settings = *slot->Settings;
  if (settings.fuPotBonusGame && settings.fuPotBonusGame->count > 0)
    checkForFuPotCoinsState(settings.fuPotBonusGame->count);
  // Without these options _betOptions stays empty, and showChooseBetPopup then does nothing.
  if (!settings.specialBetOptions) return;
  _betOptions = settings.specialBetOptions->betOptions;
  _selectedBetIndex = settings.specialBetOptions->selctedIndex;
  ShowJackpotLocks();
  // The index must be set first, because the next line stores the option that is current by then.
  slot->refs.credits->setBetIndex(_selectedBetIndex);
  playerSettings::RemeberedLastBetSlotDictionary[slot->gameId] = slot->refs.credits->getCurrentBetOption();
  if (!settings.isFreeSpins && !settings.isBonusGame) showChooseBetPopup(true);  // these keep the bet that has won them
}

// ---- A spin

void SlotGame_1131::OnSpinBegin(const SlotWinDataPtr&) {
  toggleJackpotHighlighter(NoHighlight);
  resetMachineLightsAnimator();
}

void SlotGame_1131::OnSpinDone(std::int64_t, std::int64_t) {
  CollectCoins();
  int jackpotCount = countJackpotSymbols();
  if (jackpotCount < 1) return;
  DragonsObject->SetActive(toggleJackpotHighlighter(jackpotCount));
  // A timer left from the spin before would hide this spin's dragons too early.
  _hideDragons.Kill();
  _hideDragons = After(3, this, [this] { DragonsObject->SetActive(false); });
}

int SlotGame_1131::countJackpotSymbols() const {
  int weight = 0;
  for (auto& [key, reel] : slot->reels) {
    for (int row = 0; row < slot->reelViewHeight(); ++row) {
      int symbol = reel->SymbolAt(row)->symbolIndex;
      // Symbols 10, 10 and 12 weigh 1 + 1 + 3 = 5, which is just enough for the first highlight.
      if (symbol >= LightestJackpotSymbol && symbol <= HeaviestJackpotSymbol)
        weight += symbol - LightestJackpotSymbol + 1;
    }
  }
  return weight;
}

// True when one is lit.
bool SlotGame_1131::toggleJackpotHighlighter(int weight) {
  // Weight 7 gives index 2, the third highlight. NoHighlight gives -6, which matches none, so the
  // loop switches all of them off. A weight past the last highlight also lights none.
  int lit = weight - LowestJackpotWeight;
  for (int each = 0; auto& highlight : JackpotsHighlighter) highlight->SetActive(each++ == lit);
  return lit >= 0 && lit < std::ssize(JackpotsHighlighter);
}

// ---- The pot

void SlotGame_1131::CollectCoins() {
  bool hasCoins = false;
  for (auto& [key, reel] : slot->reels) {
    for (auto& coin : reel->GetProgressBarSymbols()) {
      animateFuCoin(coin);
      hasCoins = true;
    }
  }
  if (!hasCoins) return;
  MachineLightsAnimator->SetTrigger(WIN);
  FuPot->Get<Animator>()->SetTrigger("play_fill");
  SlotSounds::Play(SOUNDS_NAMES::pbFill);
  // The pot record is captured now, so a newer spin response cannot change the count within the
  // second.
  if (auto pot = slot->SpinResponse->fuPotBonusGame)
    After(1, this, [this, pot] { checkForFuPotCoinsState(pot->count); });
}

void SlotGame_1131::animateFuCoin(const Ref<SlotSymbol>& coin) {
  if (auto animator = coin->Get<Animator>()) animator->SetTrigger(SlotSymbol::PLAY_WIN);
  // Both places are taken in the slot's local space, so the copies can fly from one to the other.
  Vec2 from = slot->LocalPlaceOf(coin->GetObject()), pot = slot->LocalPlaceOf(*FuPot);
  // Five copies with random offsets and speeds make a loose swarm; each destroys itself on
  // arrival.
  for (int count = 0; count < 5; ++count) {
    auto copy = Object::Copy(slot->ProgressBarFillingSprite, GetObject());
    copy->place.SetLocalPosition(from + Vec2{Random::Float(-0.5f, 0.5f), Random::Float(-0.5f, 0.5f)});
    Tween::MoveLocal(copy, pot + Vec2{Random::Float(-0.4f, 0.4f), 0}, Random::Float(0.3f, LongestFlight))
        .OnDone([copy] { copy->Destroy(); });
  }
}

// The bonus darkens the machine, so the coins that spill the pot fly into it first.
void SlotGame_1131::OnReachedEndOfSpin() {
  bool hasBonus = slot->SpinResponse && slot->SpinResponse->isBonusGameWin;
  if (!hasBonus) return SlotCallbacks::OnReachedEndOfSpin();
  slot->setState(SlotState::showingSpecialSymbols);
  // No coin flies longer than this, so all have landed before the end of the spin goes on to the
  // bonus.
  After(LongestFlight, this, [this] { SlotCallbacks::OnReachedEndOfSpin(); }).Tag(Slot::END_OF_SPIN_JOB);
}

void SlotGame_1131::checkForFuPotCoinsState(int count) {
  if (count < 0) return;
  int state = SmallestPile;
  // Each threshold reached adds one: a fifth, two fifths, about 61% and four fifths of the
  // maximum. A half-full pot passes two of them and gets state 4; the range is 2 to 6.
  for (float part : {5.f, 2.5f, 1.65f, 1.25f}) state += static_cast<float>(count) >= MAX_COINS_COUNTER / part;
  FuPotCoins->Get<Animator>()->SetInt("state", state);
}

void SlotGame_1131::ResetPot() {
  // This changes only the pile on show; it does nothing when there is no machine.
  if (instance) instance->FuPotCoins->Get<Animator>()->SetInt("state", EmptyPile);
}

// ---- Lights

void SlotGame_1131::OnFreeSpinsStart(int, bool) {
  MachineLightsAnimator->SetTrigger(FREE_SPINS);
  toggleReelsShaderValue(true);
}

void SlotGame_1131::OnFreeSpinsEnd() {
  MachineLightsAnimator->Reset();
  toggleReelsShaderValue(false);
}

void SlotGame_1131::resetMachineLightsAnimator() {
  // Clears triggers that were set but not yet used, so that they cannot start a light show in the
  // next spin.
  for (const char* trigger : {FREE_SPINS, WIN}) MachineLightsAnimator->ResetTrigger(trigger);
}

void SlotGame_1131::toggleReelsShaderValue(bool isFreeSpins) {
  for (auto& reel : Reels) reel->Get<SpriteRenderer>()->material->Set("_Opacity", isFreeSpins ? 1.f : 0.f);
}

// ---- The bet

void SlotGame_1131::showChooseBetPopup(bool fromLoad) {
  if (_betOptions.empty()) return;
  // The popup gets the index of the current bet to mark, and its answer comes back to OnBetChosen.
  auto options = std::make_shared<objectLogic::SpecialBetOptions>(_betOptions, _selectedBetIndex, fromLoad);
  SlotPendingPopups::Instance().AddAndShowPopup(
      SlotPendingPopups::MakePopup("CHOOSE_BET_POPUP", ChooseBetPopup, SlotsPopupPriority::ChooseBetPopup, options)
          ->WithParent(MainCanvas::instance->GetObject())
          ->WithDialogResponseObject({this, &SlotGame_1131::OnBetChosen}));
}

void SlotGame_1131::OnBetChosen(const AnyData& choice) {
  // The answer must hold an int, as ChooseBet sends it; the pointer is used without a check.
  int index = *choice.As<int>();
  // The exchange stores the new index and compares the old one, so choosing the same bet again
  // neither empties the pot nor sends a request.
  if (std::exchange(_selectedBetIndex, index) != index) {
    ResetPot();
    AskUntilAnswered({this, [=, this](Action<> onFailed) { TellBetOption(index, onFailed); }});
  }
  ShowJackpotLocks();
}

// By it the server knows which jackpots are paid for.
void SlotGame_1131::TellBetOption(int index, Action<> onFailed) {
  // If bet 2 failed and the player then chose 3, the repeat for 2 ends here and cannot overwrite 3
  // on the server.
  if (index != _selectedBetIndex) return;  // the player has chosen again since
  auto choice = std::make_shared<objectLogic::SlotsChangeBetRequest>(slot->gameId, index);
  HttpProvider::PostData<convertableObjects>(httpAPICommand::SLOTS_BET_OPTION_CHANGE, choice)
      ->onResult([onFailed](auto, auto error) {
        // Only a failure is reported back, which asks for another try.
        if (error) onFailed();
      })
      ->Send();
}

// With the first bet that wins them.
void SlotGame_1131::ShowJackpotLocks() {
  // With fromOption 2, bets 0 and 1 show the notice and the lock, and bet 2 or higher hides both.
  // Either object may be unset.
  auto show = [this](const Ref<Object>& notice, const Ref<Object>& lock, int fromOption) {
    for (auto& part : {notice, lock})
      if (part) part->SetActive(_selectedBetIndex < fromOption);
    // The bound matters when fewer bets are on offer than fromOption needs; the notice then keeps
    // its old text.
    if (notice && fromOption < std::ssize(_betOptions))
      notice->GetInChildren<Text>(true)->Set("BET " + Utils::ToNumberFormatted(_betOptions[fromOption].totalBet, 1));
  };
  show(NoticeWindowUltimate, DisabledJackpotUltimate, UltimateOption);
  show(NoticeWindowMega, DisabledJackpotMega, MegaOption);
}
