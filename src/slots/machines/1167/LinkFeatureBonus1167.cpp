/*
 * Runs the link bonus as a chain of routines and slot events. The start pop-up leads to Begin,
 * which copies the coins on the reels and asks for a re-spin; the answer arrives in SetResult, and
 * OnSpinDone shows it and either spins again or goes to End. The count then adds coin after coin
 * to the win panel, and the end pop-up leads through Unload to Leave. _managedStickySymbols holds
 * the copy for each cell, and _animatedSymbols the cells whose coin has had its show. SetWinPanel
 * has to come first, because End and Leave use the panel unchecked.
 */
#include "slots/machines/1167/LinkFeatureBonus1167.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/slots/BonusGameRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/controls/slotController.h"
#include "slots/engine/jackpots/JackpotHandler.h"
#include "slots/machines/common/PopupGate.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(LinkFeatureBonus1167);

using namespace linkCoins;
using objectLogic::WinTable;

namespace {

constexpr const char* LINK_START = "link_start";
constexpr const char* DOUBLE_CHIP = "double_chip";
constexpr const char* ROSE_LOSE = "rose_lose";
constexpr const char* ROSE_REGROWTH = "rose_regrowth";
constexpr const char *AT_PLAYWIN = "playwin", *AT_COLLECT = "Collect", *AT_MULTIPLIER = "Multiplier",
                     *AT_TURN_TO_NUM = "TurnToNum";
constexpr const char *JACKPOT_MINI = "jackpotPopup", *JACKPOT_MAJOR = "jackpotPopup_major";
constexpr int AllSpins = 3;
constexpr double SecondsOfBells = 2;  // which the last reel has rung

// A null copy is passed over, so the result of CopyOf can be handed in directly.
void ShowAmount(const Ref<SlotSymbol>& copy, std::int64_t amount, std::string_view trigger) {
  if (!copy) return;
  copy->SetText(Utils::ToNumberFormatted(amount, 2), true);
  Trigger(copy, trigger);
}

// Puts a coin straight into its final look. A double gets at once the triggers that ShowDouble
// spreads over several seconds.
void ShowAsCounted(const Ref<SlotSymbol>& coin) {
  Trigger(coin, AT_PLAYWIN);
  if (coin->symbolIndex != DOUBLE_COIN_NUMBER) return;
  Trigger(coin, AT_MULTIPLIER);
  Trigger(coin, AT_TURN_TO_NUM);
}

}  // namespace

// ---- The start

void LinkFeatureBonus1167::SetWinPanel(const Ref<Object>& panel) {
  _winPanel = panel;
  _winAmountText = panel->GetInChildren<Text>(true);
  panel->SetActive(false);
}

void LinkFeatureBonus1167::initPopup(const AnyData& data) {
  slot = Slot::instance;
  if (!slot) {
    log::Error("{0} - No slot instance!", "LinkFeatureBonus1167");
    return DestroyPopup();
  }
  _round.Begin();
  Slot::OnSpinBegin.Add(this, [this](const SlotWinDataPtr&) { OnSpinBegin(); });
  Slot::OnSpinDone.Add(this, [this](std::int64_t, std::int64_t) { OnSpinDone(); });
  // Without a bool in the data the flag keeps its default, and the bonus counts as new.
  if (auto isResumed = data.As<bool>()) continuePreviousBonus = *isResumed;
  Start(this, ShowStart());
}

Routine LinkFeatureBonus1167::ShowStart() {
  // A resumed bonus has no last reel to wait for, so it skips the bells.
  if (!continuePreviousBonus) co_await Seconds(SecondsOfBells);
  co_await PopupGate::NoneShown();
  PopupManager::showChildPopup(ChildPopup(StartPopupPrefab, true, {this, [this](bool) { Begin(); }}));
  SlotSounds::Play(LINK_START);
}

void LinkFeatureBonus1167::Begin() {
  StickNewCoins();
  // This has to follow StickNewCoins, since Stick still reads the flag to tell old doubles from
  // new ones. A resumed bonus gets _isCounting = false, a new one true.
  _isCounting = !std::exchange(continuePreviousBonus, false);  // what lands from now on is news
  if (slotController::instance) slotController::instance->ToggleSpinButton(true, SpinButton::SpinButtonStates::AUTO);
  Start(this, Respin());
}

// ---- A re-spin

Routine LinkFeatureBonus1167::Respin() {
  co_await PopupGate::NoneShown();
  _round.Spin({this, &LinkFeatureBonus1167::SetResult});
}

void LinkFeatureBonus1167::OnSpinBegin() {
  if (!_isCounting) return;  // only an answer knows how many an earlier visit has left
  // The sound takes the number before the decrement, the listeners the one after: with 3 left,
  // "rose_lose3" plays and spinRemaining reports 2.
  SlotSounds::Play(Format("{0}{1}", ROSE_LOSE, _leftSpinsCounter));
  spinRemaining(--_leftSpinsCounter);
}

void LinkFeatureBonus1167::SetResult(ReSpinRound::Answer answer) {
  _results = std::move(answer);
  // A null answer ends the bonus at once, with neither the count nor the end pop-up.
  if (!_results) return Leave();
  // Sorted before anything reads it, because the shows and the final count walk the table in this
  // order.
  SortAsRead(_results->winTable);
  _round.Supply(ReSpinRound::ResultOf(_results));
}

void LinkFeatureBonus1167::PlaySymbolSound(const SlotSymbol& symbol) const {
  // A cell that already has a copy stays silent, as its coin is not new. Cell takes the row first,
  // then the reel.
  if (!_managedStickySymbols.contains({symbol.rowIndex, symbol.colIndex})) SlotSounds::Play("link_symbol");
}

void LinkFeatureBonus1167::OnSpinDone() {
  if (!_results) return;
  // The answer's number replaces the one counted down in OnSpinBegin. If 2 was shown and the
  // answer says 3, the rose is full again and the regrowth sound plays.
  _leftSpinsCounter = _results->spinCount;
  _isCounting = true;
  if (_leftSpinsCounter == AllSpins) SlotSounds::Play(ROSE_REGROWTH);
  spinRemaining(_leftSpinsCounter);
  slot->setState(SlotState::showingSpecialSymbols);
  Start(this, PlayRespinAnimations());
}

Routine LinkFeatureBonus1167::PlayRespinAnimations() {
  co_await Seconds(0.05);
  // The copies must exist before ShowWins, which finds its coins through CopyOf and skips those
  // without one.
  const bool hasNews = StickNewCoins();
  co_await Seconds(0.1);
  ShowWins();
  co_await Seconds(1);
  // The doubling plays only after a re-spin that brought a new coin; with none, the amounts on the
  // copies are still right.
  if (auto* twice = Find(_results->winTable, DOUBLE_COIN_NUMBER); twice && hasNews) co_await ShowDouble(*twice);
  // Respin ends as soon as the spin is requested, so this routine ends too, and the next
  // OnSpinDone starts a fresh one.
  co_await (_leftSpinsCounter > 0 && !_results->isComplete ? Respin() : End());
}

// ---- Coins that stay

bool LinkFeatureBonus1167::StickNewCoins() {
  // Cells that are already held are skipped, so a growing map is proof of a new coin.
  const std::size_t before = _managedStickySymbols.size();
  for (auto& [key, reel] : slot->reels)
    for (int row = 0; row < slot->reelViewHeight(); ++row)
      if (auto symbol = reel->SymbolAt(row);
          symbol->isLinkedFeatureSymbol && !_managedStickySymbols.contains({row, key}))
        Stick(*symbol, {row, key});
  return _managedStickySymbols.size() > before;
}

void LinkFeatureBonus1167::Stick(const SlotSymbol& symbol, Cell cell) {
  auto object = Object::CopyAt(symbol.GetObject(), slot->GetSymbolTransformPosition(cell.reel, cell.row), GetObject());
  object->Add<SortingGroup>()->layer = {"Gameplay", symbolSortingOrder};
  if (auto back = object->FindDeep("BGimage")) back->SetActive(true);  // hides the reel that turns behind it
  auto copy = _managedStickySymbols[cell] = object->Get<SlotSymbol>();
  copy->Tint(true);
  // A double that an earlier visit has counted keeps its number, too.
  if (copy->symbolIndex == DOUBLE_COIN_NUMBER && !continuePreviousBonus) return copy->SetText("");
  // The mark makes ShowWins pass this cell over. A double of the running bonus leaves above
  // without it, and so gets its "X2" there.
  _animatedSymbols.insert(cell);
  ShowAsCounted(copy);
}

Ref<SlotSymbol> LinkFeatureBonus1167::CopyOf(const WinTable& coin) const {
  auto found = _managedStickySymbols.find(coin.At());
  return found == _managedStickySymbols.end() ? nullptr : found->second;
}

void LinkFeatureBonus1167::RemoveCopies() {
  // The map is emptied before the copies are destroyed, so no later lookup can find a dead one.
  for (auto& [cell, copy] : std::exchange(_managedStickySymbols, {}))
    if (copy) copy->GetObject().Destroy();
}

void LinkFeatureBonus1167::ShowWins() {
  for (auto& coin : _results->winTable) {
    auto copy = CopyOf(coin);
    // The insert succeeds once per cell, which limits each coin to one show in the whole bonus. A
    // coin without a copy is not marked.
    if (!copy || !_animatedSymbols.insert(coin.At()).second) continue;
    if (coin.symbolNumber == DOUBLE_COIN_NUMBER) copy->SetText("X2", true);
    if (coin.symbolNumber == REGULAR_COIN_NUMBER) ShowAmount(copy, BeforeDoubling(coin, _results->winTable), {});
    Trigger(copy, AT_PLAYWIN);
  }
}

// Raises the regular coins to their doubled amounts one by one, then turns the double into its own
// number. With four regular coins this takes 0.5 + 1.5 + 4 × 0.5 + 0.5 + 1 = 5.5 seconds. The coin
// comes by value, so it outlasts the waits.
Routine LinkFeatureBonus1167::ShowDouble(WinTable twice) {
  SlotSounds::Play(DOUBLE_CHIP);
  co_await Seconds(DELAY_DOUBLE_EFFECT);
  Trigger(CopyOf(twice), AT_MULTIPLIER);
  co_await Seconds(1.5);
  for (auto& coin : _results->winTable) {
    if (coin.symbolNumber != REGULAR_COIN_NUMBER) continue;
    ShowAmount(CopyOf(coin), coin.totalWin, AT_PLAYWIN);
    SlotSounds::Play("double");
    co_await Seconds(DELAY_DOUBLE_EFFECT);
  }
  co_await Seconds(DELAY_DOUBLE_EFFECT);
  ShowAmount(CopyOf(twice), twice.totalWin, AT_TURN_TO_NUM);
  SlotSounds::Play("double");
  co_await Seconds(1);
}

// ---- The count

Routine LinkFeatureBonus1167::End() {
  // From here on the reels' own symbols take over from the copies. They get their amounts and
  // animations while the copies are still in place, so that nothing is missing when those go.
  for (auto& coin : _results->winTable)
    if (coin.symbolNumber == DOUBLE_COIN_NUMBER)
      ShowAmount(slot->SymbolAt(coin.At().reel, coin.At().row), coin.totalWin, AT_PLAYWIN);
  SingleOutCoins();
  co_await Seconds(1);
  RemoveCopies();
  WinAmountBg->SetActive(true);
  _winAmountText->Set("");
  _winPanel->SetActive(true);
  if (auto animator = _winPanel->Get<Animator>()) animator->SetTrigger(START);
  co_await Seconds(DELAY_END_FEATURE);
  for (auto& coin : _results->winTable) co_await Count(coin);
  if (_results->grandJackpotWin >= 1) co_await ShowGrandJackpot();
  co_await PopupGate::NoneShown();
  ShowEndPopup();
}

void LinkFeatureBonus1167::SingleOutCoins() {
  for (auto& [key, reel] : slot->reels)
    for (auto& symbol : reel->symbols) symbol->isLinkedFeatureSymbol ? ShowAsCounted(symbol) : symbol->Tint(false);
}

Routine LinkFeatureBonus1167::Count(WinTable coin) {
  co_await PopupGate::NoneShown();
  for (const char* sound : {"cash", "fireball", "collect"}) SlotSounds::Play(sound);
  if (IsCoin(coin.symbolNumber)) Trigger(slot->SymbolAt(coin.At().reel, coin.At().row), AT_COLLECT);
  co_await Seconds(DELAY_END_FEATURE);
  if (IsJackpot(coin.symbolNumber)) {
    // Every jackpot coin other than the major one shares the mini's sound.
    std::string sound = coin.symbolNumber == MAJOR ? JACKPOT_MAJOR : JACKPOT_MINI;
    co_await ShowJackpot(slot->Get<JackpotHandler>(), coin, sound);
  }
  // A sum that comes as text is shown as it is, and currentWinAmount stays unchanged; only coins
  // without one go through Add.
  if (!coin.totalSumStr.empty()) co_return _winAmountText->Set(coin.totalSumStr);
  co_await Add(coin.totalWin);
}

Routine LinkFeatureBonus1167::ShowGrandJackpot() {
  // Without a handler there is no pop-up, but the amount is still added below.
  if (auto handler = slot->Get<JackpotHandler>())
    handler->AddJackpotPopup(JackpotID::GRAND, _results->grandJackpotWin, JACKPOT_MAJOR);
  co_await Until([] { return !PopupGate::CheckForPopups(); });
  co_await Add(_results->grandJackpotWin);
}

Routine LinkFeatureBonus1167::Add(std::int64_t amount) {
  // The new total is stored before the tween starts, so the sum doesn't depend on the animation.
  // With 500 on the panel and 250 to add, the text runs from 500 to 750.
  std::int64_t before = std::exchange(currentWinAmount, currentWinAmount + amount);
  Tween count = Tween::Number(this, before, currentWinAmount, 0.2,
                              [this](std::int64_t coins) { _winAmountText->Set(ToText(coins, "N0")); });
  co_await count;
}

// ---- The end

void LinkFeatureBonus1167::ShowEndPopup() {
  slot->setState(SlotState::showingPopup);
  PopupManager::showChildPopup(ChildPopup(EndPopupPrefab, _results, {this, [this](bool) { Unload(); }}));
}

void LinkFeatureBonus1167::Unload() {
  try {
    _round.End();
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Exception, std::string("error unloading bonus game 1167 > ex: ") + error.what());
  }
  Leave();
}

void LinkFeatureBonus1167::Leave() {
  _winPanel->SetActive(false);
  // Listeners are told while this object still exists; destroying comes last.
  bonusGameEnded();
  DestroyPopup();  // and the copies with it
}
