// The royal match of SlotGame_1164, and the coins that it holds for the win panel.
#include "slots/machines/1164/SlotGame_1164.h"

#include "records/slots/BonusGameRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/SpinHold.h"
#include "slots/machines/1164/RoyalCoin.h"
#include "slots/machines/common/PopupGate.h"
#include "sound/VoraSoundManager.h"

using objectLogic::Cell;
using objectLogic::SymbolWorth;

namespace {

// A plate's place in its list is its number of cells less this, so two cells use the plate at 0.
constexpr std::size_t ShortestRow = 2;
constexpr double SecondsToTurn = 0.2;

void Turn(RoyalCoin& coin, const char* trigger, const char* sound) {
  if (auto animator = coin.Get<Animator>()) animator->SetTrigger(trigger);
  SlotSounds::Play(sound);
}

}  // namespace

// Plays the whole match in order: hold the spins, wait for pop-ups, darken the board, play the
// intro, lay the plates, then turn and fly the coins. Spins stay held past the end of this
// routine; without a bonus, Reset releases them a second later.
Routine SlotGame_1164::PlayRoyalMatch() {
  HoldSpins(this);
  slot->setState(SlotState::showingSpecialSymbols);
  co_await PopupGate::NoneShown();
  PlayMusic(false);
  DarkenBoardOnRoyalMatch();
  SlotSounds::Play(slot->SpinResponse->isBonusGameWin ? "RoyalMatchAndLuckyLinkTrigger" : "RoyalMatchTrigger");
  co_await Seconds(1);
  _royalMatchIntroObject->SetActive(true);
  co_await Seconds(_royalMatchIntroObjectAnimator->ClipLength(ROYAL_MATCH_INTRO_ANIM));
  _royalMatchIntroObject->SetActive(false);
  // Waits for the longest plate clip, or for no time if no plate could be made.
  co_await Seconds(CreateRoyalMatchObjects());
  co_await StartFlyingCoinsProcess();
}

// Goes row by row in the order of the answer. The coins are made in this order too, which matters
// because their worth is matched to them by index.
std::vector<Cell> SlotGame_1164::GetRoyalMatchCoinsPositions() const {
  std::vector<Cell> cells;
  for (auto& row : slot->SpinResponse->replacedRows)
    for (auto& location : row.locations) cells.push_back(location.At());
  return cells;
}

// With a bonus the worth comes from the respin game's table, otherwise from the table without the
// bonus. It may be empty or shorter than the list of coins; the caller evens that out.
std::vector<SymbolWorth> SlotGame_1164::GetCoinItemWinnings() const {
  auto& answer = *slot->SpinResponse;
  if (!answer.isBonusGameWin) return {answer.winTableWithoutBonus.begin(), answer.winTableWithoutBonus.end()};
  if (!answer.reSpinBonusGame) return {};
  return {answer.reSpinBonusGame->winTable.begin(), answer.reSpinBonusGame->winTable.end()};
}

void SlotGame_1164::DarkenBoardOnRoyalMatch() {
  // The whole board is tinted first, since the chosen symbols below must override it.
  TintAllSymbols(true);
  for (Cell cell : GetRoyalMatchCoinsPositions()) {
    auto symbol = slot->SymbolAt(cell.reel, cell.row);
    if (symbol && (symbol->symbolIndex == SYMBOL_10 || symbol->symbolIndex == SYMBOL_11)) symbol->Tint(true);
  }
}

float SlotGame_1164::CreateRoyalMatchObjects() {
  // Leftovers go first: a coin still held on a cell would stop a new one from being made there.
  ResetRoyalMatchProcess();
  float seconds = 0;
  // The plates play side by side, so the longest decides: clips of 1 and 2 seconds give 2.
  for (auto& row : slot->SpinResponse->replacedRows)
    if (!row.locations.empty()) seconds = std::max(seconds, CreatePlate(row.locations[0].At(), row.locations.size()));
  // Copies are made hidden now, and StartFlyingCoinsProcess reveals them one by one.
  for (Cell cell : GetRoyalMatchCoinsPositions())
    if (auto coin = CreateRoyalCoinObject(cell)) coin->GetObject().SetActive(false);
  return seconds;
}

float SlotGame_1164::CreatePlate(Cell first, std::size_t cells) {
  bool isWithBonus = slot->SpinResponse->isBonusGameWin;
  auto& plates = isWithBonus ? _royalMatchWithBonusObjects : _royalMatchObjects;
  auto& sounds = isWithBonus ? _royalMatchWithBonusSound : _royalMatchSound;
  auto symbol = slot->SymbolAt(first.reel, first.row);
  // Three cells give kind 1, the trigger Start03 and the clip GD_RoyalMatch_03_In. Fewer than two
  // cells wrap round to a huge number, which the check below turns away.
  std::size_t kind = cells - ShortestRow;
  if (!symbol || kind >= plates.size()) return 0;

  auto plate = _plateAnimators.emplace_back(Object::Copy(plates[kind], symbol->GetObject())->Get<Animator>());
  if (kind < sounds.size() && sounds[kind]) VoraSoundManager::Instance->PlayClip(sounds[kind]);
  // The plate owns the timer, so the trigger isn't sent to a plate that has been destroyed
  // meanwhile.
  After(0.3, plate, [plate, cells] { plate->SetTrigger(fmt::format("Start0{}", cells)); });
  return plate->ClipLength(fmt::format("GD_RoyalMatch_0{}_In", cells));
}

Routine SlotGame_1164::StartFlyingCoinsProcess() {
  // A copy, because each take-off removes its coin from _flyingCoinsList while the loops here are
  // still going through them.
  auto coins = _flyingCoinsList;
  auto worth = GetCoinItemWinnings();
  // Missing entries become default ones, so that each coin has a worth at its own index.
  worth.resize(coins.size());
  for (std::size_t each = 0; each < coins.size(); ++each) {
    coins[each].coin->GetObject().SetActive(true);
    coins[each].coin->SetWinAmount(worth[each].totalWin);
    Turn(*coins[each].coin, COIN_IN_TRIGGER, ROYAL_COIN_APPEAR_SOUND);
    co_await Seconds(SecondsToTurn);
  }
  for (auto& plate : _plateAnimators) plate->SetTrigger(END);
  co_await Seconds(1);
  RemovePlates();  // they hang on symbols, which the next spin takes to the pool
  // The coins aren't collected here but stay held, for the bonus to send off at its end.
  if (slot->SpinResponse->isBonusGameWin) co_return StartBonusGame();

  _luckyLinkWinPanel->TogglePanel(true);
  for (std::size_t each = 0; each < coins.size(); ++each) co_await CollectCoin(coins[each], worth[each]);
  slot->ShowBalanceAfterSpin();  // without a paying line, nobody else would
  Reset();
}

// Both arguments come by value, as they must last through the waits.
Routine SlotGame_1164::CollectCoin(HeldCoin held, SymbolWorth worth) {
  Turn(*held.coin, COIN_OUT_TRIGGER, ROYAL_COIN_DISAPPEAR_SOUND);
  co_await Seconds(SecondsToTurn);
  auto win = std::make_shared<objectLogic::JackpotObject>();
  win->winTable = std::make_shared<objectLogic::WinTable>(objectLogic::WinTable{worth});
  CheckForJackpot(win, {this, [this] { _isDoneWithJackpot = true; }});
  if (!_isDoneWithJackpot) co_await Until([this] { return _isDoneWithJackpot; });
  if (auto below = slot->SymbolAt(held.cell.reel, held.cell.row)->Get<RoyalCoin>()) below->Tint(false);
  StartCoinFlyingAnimation(held.coin->GetObject(), worth.totalWin);
  // Shorter than the default flight of 1 second, so the next coin sets off while this one is still
  // in the air.
  co_await Seconds(0.5);
}

// From here on the coin looks after itself, so that a reset can't take it out of the air uncounted.
void SlotGame_1164::StartCoinFlyingAnimation(const Ref<Object>& coin, std::int64_t amount) {
  auto flight = coin->Get<RoyalMatchLinkCoinIncomingExperience>();
  if (!flight) return;
  std::erase_if(_flyingCoinsList, [&](auto& held) { return held.coin == coin->Get<RoyalCoin>(); });
  flight->WithTargetTransform(_coinTargetObject)
      .WithReachedTargetCallback({this, [this, amount] { _luckyLinkWinPanel->UpdateWinPanelAmount(amount); }})
      .WithDestroyObjectOnCompletion(true)
      .PlayAnimation();
}

void SlotGame_1164::RemovePlates() {
  // The member is emptied before anything is destroyed, so no dead plate stays in the list.
  for (auto& plate : std::exchange(_plateAnimators, {}))
    if (plate) plate->GetObject().Destroy();
}

void SlotGame_1164::ResetRoyalMatchProcess() {
  RemovePlates();
  for (auto& held : std::exchange(_flyingCoinsList, {}))
    if (held.coin) held.coin->GetObject().Destroy();
}

void SlotGame_1164::OpenGate() {
  ReleaseSpins(this);
  _isReadyToShowPopups = true;
}

// Clears the match at once but keeps the panel open and the spins held for another second. The
// last coin left half a second before, so with its default flight of 1 second it has landed by
// then.
void SlotGame_1164::Reset() {
  _isBonusGame = false;
  ResetRoyalMatchProcess();
  After(1, this, [this] {
    if (_luckyLinkWinPanel) _luckyLinkWinPanel->TogglePanel(false);
    OpenGate();
  });
}

// ---- Copies of coins

Ref<RoyalCoin> SlotGame_1164::HeldAt(Cell cell) const {
  auto held = std::ranges::find(_flyingCoinsList, cell, &HeldCoin::cell);
  return held == _flyingCoinsList.end() ? nullptr : held->coin;
}

// Makes at most one copy for a cell and returns null if one is already held, so it can be called
// again over the same board.
Ref<RoyalCoin> SlotGame_1164::CreateRoyalCoinObject(Cell cell) {
  auto copy = HeldAt(cell) ? nullptr : CloneObject(cell);
  if (!copy) return nullptr;
  auto coin = copy->Get<RoyalCoin>();
  coin->IgnoreMasking();
  _flyingCoinsList.push_back({cell, coin});
  return coin;
}

Ref<Object> SlotGame_1164::CloneObject(Cell cell) {
  auto symbol = cell.row >= 0 && cell.row < Rows ? slot->SymbolAt(cell.reel, cell.row) : nullptr;
  if (!symbol) return nullptr;
  int number = symbol->symbolIndex;
  bool isCoin = (number >= SYMBOL_13 && number <= SYMBOL_16) || number == SYMBOL_29_BIG_COIN;
  // A symbol that isn't a coin can't be copied as one, so the coin template is used at that
  // symbol's place instead.
  Ref<Object> original = isCoin ? Ref<Object>(symbol->GetObject()) : GetCoinSymbolObject();
  if (!original) return nullptr;
  // The copy hangs on the slot and not on the symbol, so it stays when the reels change what lies
  // beneath.
  auto copy = Object::CopyAt(original, symbol->GetPlace().WorldPosition(), slot->GetObject());
  // Without its SlotSymbol the copy is only a picture of the coin and no longer a symbol of the
  // reels.
  copy->Get<SlotSymbol>()->Destroy();
  return copy;
}

// Takes the first template with 13 in its name, or null if there is none, in which case no copy is
// made.
Ref<Object> SlotGame_1164::GetCoinSymbolObject() const {
  for (auto& symbol : slot->symbolPrefabs)
    if (symbol && symbol->name.find("13") != std::string::npos) return symbol;
  return nullptr;
}

// ---- The end of the lucky link

void SlotGame_1164::OnShowEndFeatureSequenceEventHandler() {
  // Opened before the coins fly, because opening sets the amount back to 0.
  _luckyLinkWinPanel->TogglePanel(true);
  CheckForRoyalCoinsOnReels();
}

// Adds copies for coins that landed during the respins; those kept from a royal match are skipped.
// Mind the order: a Cell is written row first, while SymbolAt takes the reel first.
void SlotGame_1164::CheckForRoyalCoinsOnReels() {
  for (int row = 0; row < Rows; ++row)
    for (int reel = 0; reel < Reels; ++reel)
      if (slot->SymbolAt(reel, row)->Get<RoyalCoin>() && CreateRoyalCoinObject({row, reel}))
        SlotSounds::Play(ROYAL_COIN_APPEAR_SOUND);
}

void SlotGame_1164::OnBonusGameFlyCoinEventHandler(const objectLogic::WinTable& entry, std::int64_t amount) {
  Cell cell = entry.At();
  auto coin = HeldAt(cell);
  // A cell with no held coin has nothing to fly, so the panel isn't raised for it.
  if (!coin) return;
  Turn(*coin, COIN_OUT_TRIGGER, ROYAL_COIN_DISAPPEAR_SOUND);
  auto symbol = slot->SymbolAt(cell.reel, cell.row);
  // Under a copy made from the template lies an ordinary symbol, which has its own way to be
  // tinted.
  if (auto below = symbol->Get<RoyalCoin>())
    below->Tint(false);
  else
    symbol->Tint(false);
  // Waits for the coin to turn; the coin owns the timer, so a reset that destroys it also cancels
  // the flight.
  After(SecondsToTurn, coin, [this, coin, amount] { StartCoinFlyingAnimation(coin->GetObject(), amount); });
}
