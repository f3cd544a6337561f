/*
 * Holds coins as the reels land, reveals their amounts when a collect symbol pays, and opens free
 * spins with a shower of copied coins. OnReelLand settles each reel and, after the last one,
 * either announces the link bonus or releases coins that nothing collects. Collect then runs on
 * fixed waits over _collectData and only afterwards hands the win to the usual display. Symbols
 * registered by the link bonus stay in deleteSymbols until they return to the pool, where their
 * animation is reset.
 */
#include "slots/machines/1155/CollectFeature1155.h"

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/jackpots/JackpotHandler.h"

REGISTER_COMPONENT(CollectFeature1155);

using namespace linkCoins;

namespace {

constexpr int ShowerSize = 10;

// Steps on by one when the draw repeats the previous value, wrapping at the end: with a count of
// 5, a repeated 4 becomes 0. A count of 1 can only give 0 again.
int AnyOther(int previous, int count) {
  auto drawn = static_cast<int>(Random::Int(0, count));
  return drawn == previous ? (drawn + 1) % count : drawn;
}

}  // namespace

// ---- Landing

void CollectFeature1155::OnReelLand(int reelIndex) {
  SlotCallbacks::OnReelLand(reelIndex);
  if (slot->HasSpinFailed()) return;
  auto reel = slot->ReelAt(objectLogic::ReelKeyOf(reelIndex));
  for (int row = 0; row < slot->reelViewHeight(); ++row) {
    auto symbol = reel->SymbolAt(row);
    if (symbol->symbolIndex == BONUS_SYMBOL_ID) reel->AnimateSymbol(row, false, false, true);
    if (!IsCoin(symbol->symbolIndex)) continue;
    Trigger(symbol, "hold");
    SlotSounds::Play("link_symbol");
  }

  // The landed reel was found through ReelKeyOf; the plain index is the key of the one after it.
  // Finding none means that the last reel is down, so the closing branches run once per spin.
  if (auto next = slot->ReelAt(reelIndex)) {
    if (CountCoins(reelIndex) == SHOW_LINK_ANTICIPATIONS_LINK_COUNT) next->SetAnticipation(false, false);
  } else if (IsBonusGameWin()) {
    SlotSounds::Play("startLink");
  } else if (_collectData.empty()) {
    TriggerCoins("stopanim");
  }
}

void CollectFeature1155::OnSymbolReturningToPool(const Ref<SlotSymbol>& symbol) {
  // A registered symbol still carries the "done" trigger from the link bonus, which must be
  // cleared before the pool hands it out again.
  if (auto animator = symbol->Get<Animator>(); animator && std::erase(deleteSymbols, symbol) > 0) {
    animator->ResetTrigger("done");
    animator->SetTrigger("stopAnim");
  }
  if (IsCoin(symbol->symbolIndex)) Trigger(symbol, "stopanim");
}

// ---- The collect

Routine CollectFeature1155::Collect(SlotWinSpin win, Shared<objectLogic::SpinResponse> answer) {
  BeginCollect();
  co_await Seconds(0.5);
  PlayCollectSymbolAnimation();
  co_await Seconds(2);
  PlayLinkSymbols();
  co_await Seconds(2);
  CheckForJackpotFeature();
  ResumeSlots();
  SlotCallbacks::OnShowWin(win, answer);  // NOLINT(bugprone-parent-virtual-call): what collects has collected
}

void CollectFeature1155::PlayCollectSymbolAnimation() {
  auto* collector = Find(_collectData, COLLECT_SYMBOL_ID);
  SlotSounds::Play("collect");
  if (auto symbol = collector ? SymbolOf(*collector) : nullptr) symbol->AnimateSymbol(false, true, true);
}

void CollectFeature1155::PlayLinkSymbols() {
  for (auto& coin : _collectData) {
    auto symbol = SymbolOf(coin);
    // The collector is an entry of _collectData too, but it has played already and shows no
    // amount.
    if (!symbol || coin.symbolNumber == COLLECT_SYMBOL_ID) continue;
    symbol->SetAmount(coin.totalWin);
    SlotSounds::Play("reveal");
    symbol->AnimateSymbol(false, true, true);
  }
}

void CollectFeature1155::CheckForJackpotFeature() {
  if (auto handler = Get<JackpotHandler>())
    for (auto& coin : _collectData) handler->AddJackpotPopup(static_cast<JackpotID>(coin.symbolNumber), coin.totalWin);
}

// ---- Free spins

void CollectFeature1155::OnFreeSpinsStart(int, bool) {
  auto answer = slot->SpinResponse;
  // The exchange stands last so that the flag is set only when there are amounts to show. Later
  // calls within the same free spins then start no second shower.
  if (!answer || answer->respinCoinsMultipleArray.empty() || std::exchange(showedFreeSpinsAnimation, true)) return;
  Start(this, ShowerCoins(answer->respinCoinsMultipleArray));
}

void CollectFeature1155::OnFreeSpinsEnd() {
  showedFreeSpinsAnimation = false;
  LinkAndCollect::OnFreeSpinsEnd();
}

// The amounts come by value because the routine outlives its caller. Ten drops at 0.4 seconds and
// the last second hold the slot for about 5 seconds.
Routine CollectFeature1155::ShowerCoins(std::vector<std::int64_t> amounts) {
  slot->waitingForAnimations = true;
  blackBgSymbols->SetActive(true);
  std::vector<Ref<Object>> coins;
  for (objectLogic::Cell cell; coins.size() < ShowerSize;) {
    cell = {AnyOther(cell.row, slot->reelViewHeight()), AnyOther(cell.reel, slot->numberOfReels)};
    coins.push_back(DropCoin(cell, Random::Pick(amounts)));
    co_await Seconds(0.4);
  }
  blackBgSymbols->SetActive(false);
  co_await Seconds(1);
  for (auto& coin : coins) coin->Destroy();
  slot->waitingForAnimations = false;
}

Ref<Object> CollectFeature1155::DropCoin(objectLogic::Cell cell, std::int64_t amount) {
  auto coin = Object::Copy(Random::Pick(linkSymbols), GetObject());
  coin->place.SetWorldPosition(slot->GetSymbolTransformPosition(cell.reel, cell.row));
  coin->Add<SortingGroup>()->layer = {"Gameplay", 12};
  auto symbol = coin->Get<SlotSymbol>();
  symbol->StopAnimOnSpin = false;  // the first free spin starts while it flies
  symbol->SetAmount(amount);
  Trigger(symbol, "IntoTheReel");
  SlotSounds::Play("fireball");
  return coin;
}
