// The cells of the link bonus: how they are laid over the reels, locked, and taken away again.
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "records/slots/BonusGameRecords.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "services/SlotUtils.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/machines/1155/CollectFeature1155.h"
#include "slots/machines/1155/LinkFeatureBonus1155.h"

using namespace linkCoins;

namespace {

constexpr const char* TimesSign = "child/Graphics/x";  // of the double

// Outside a spin of the bonus, a double is a coin like the others.
int AtRest(int symbol) {
  return symbol == DOUBLE_COIN_NUMBER ? REGULAR_COIN_NUMBER : symbol;
}

void ShowTimesSign(const SlotSymbol& symbol, bool show) {
  if (auto sign = symbol.GetObject().Find(TimesSign)) sign->SetActive(show);
}

}  // namespace

// The board comes from the spin that has just won the bonus or, failing that, from a bonus left
// pending by an earlier visit; only the second sets startGame. The strip is a copy because
// randomIndexInListWithValue may add to it, and the settings must stay as they are.
void LinkFeatureBonus1155::ReadBoard() {
  _strip = std::make_shared<std::vector<int>>(slot->Settings->s_aRandSymbols);
  if (auto answer = slot->SpinResponse; answer && answer->reSpinBonusGame) {
    _grid = answer->finalSymbol;
    _wins = answer->reSpinBonusGame->winTable;
  } else if (auto pending = slot->Settings->isBonusGame) {
    startGame = true;
    _grid = SlotUtils::ConvertFinalSymbolsListToArray(pending->finalSymbol);
    for (auto& coin : pending->winTable)
      if (coin) _wins.push_back(*coin);
  }
}

void LinkFeatureBonus1155::CreateLinkIndependentReels() {
  HideSlotSymbols(true);
  linkMask = Object::Copy(independentReelMask, slot->GetObject());
  for (int reel = 0; reel < slot->numberOfReels; ++reel)
    for (int row = 0; row < slot->reelViewHeight(); ++row) CreateReelAtPosition({row, reel});
  // Needs all cells in spinReels, from which it takes those with coins. With a delay of 0 it never
  // pauses, so the coins of the starting board lock in one go.
  Start(this, ShowWin(0));
  spinsObj->SetActive(!startGame);  // how many an earlier visit has left is for the first answer to say
  changeRemainingSpins(_leftSpinsCounter);
}

// Each reel turns behind a window of its own.
void LinkFeatureBonus1155::CreateReelAtPosition(Cell cell) {
  const SlotReel& base = *slot->ReelAt(cell.reel);
  // One symbol and its padding make up both the window's height and the step of the reel, so
  // exactly one cell shows.
  float height = base.symbolHeight + base.symbolPadding;
  auto window = Object::Make("window", GetObject());
  window->place.MakeRect();
  window->place.SetSize({base.symbolWidth + base.reelPadding, height});
  window->place.SetWorldPosition(slot->GetSymbolTransformPosition(cell.reel, cell.row));
  window->Add<Clip>();

  // Counts down each column in turn: with 3 rows, row 1 of reel 2 gets 1 + 2 * 3 = 7. It serves
  // only for the object's name.
  int id = cell.row + cell.reel * slot->reelViewHeight();
  auto reel = spinReels[cell] = Object::Make("linkReel" + std::to_string(id), window)->Add<LinkReel1155>();
  reel->reelHeight = 1;
  reel->symbolHeight = height;
  reel->reelMaxSpeed = 15000;
  reel->reelAcceleration = 1500;
  // Every cell shares this one strip, so a value appended later is there for all of them.
  reel->reelScheme = _strip;
  reel->startIndex = randomIndexInListWithValue(AtRest(objectLogic::SymbolAt(_grid, cell)));
  // The cell is captured by value, as the reel keeps the function after this call has returned.
  // Both functions are set before Init.
  reel->CreateSymbolFunction = [this, cell](int symbolId) { return CreateSymbolFunction(symbolId, cell); };
  reel->ReturnSymbolFunction = [this](const Ref<SlotSymbol>& symbol) { linkPool1155->ReturnObjectToPool(symbol); };
  reel->Init();
}

// Picks among all places that hold the value. A missing value is appended: on a strip of 40
// entries it gets index 40, and the next search finds it there.
int LinkFeatureBonus1155::randomIndexInListWithValue(int value) {
  std::vector<int> places;
  for (int place = 0; place < std::ssize(*_strip); ++place)
    if ((*_strip)[place] == value) places.push_back(place);
  if (!places.empty()) return Random::Pick(places);
  log::logMsg(LogLevel::Log, Format("Didn't find value {0} in the list", value));
  _strip->push_back(value);
  return static_cast<int>(_strip->size()) - 1;
}

// A coin that passes by shows any amount; the one that the cell stops on shows its own.
Ref<SlotSymbol> LinkFeatureBonus1155::CreateSymbolFunction(int symbolId, Cell cell) {
  // Symbol ids start at 1 and pool entries at 0, so id 1 takes entry 0.
  auto symbol = linkPool1155->GetObjectFromPool(symbolId - 1);
  if (!symbol) symbol = linkPool1155->GetObjectFromPool(0);  // a hole would stop the column
  symbol->isLinkedFeatureSymbol = IsCoin(symbolId);
  if (!_wins.empty()) symbol->SetAmount(Random::Pick(_wins).totalWin);
  symbol->OnBecameVisible();
  // Overrides the random amount once _wins has a coin for this cell, which for a spinning cell is
  // after the answer has arrived. The amount is the one before doubling, as ShowDouble raises it
  // later.
  if (auto coin = std::ranges::find(_wins, cell, &objectLogic::WinTable::At); coin != _wins.end())
    symbol->SetAmount(BeforeDoubling(*coin, _wins));
  if (symbolId == DOUBLE_COIN_NUMBER) SetDoubleSymbol(symbol, {});
  return symbol;
}

// ---- Locking

Routine LinkFeatureBonus1155::ShowWin(double delay) {
  for (auto& coin : _wins) {
    // Moves the reel itself from one map to the other, which keeps a cell in just one of them.
    // Coins locked earlier yield nothing and cost no delay: with 8 coins on the board, 2 of them
    // new, a delay of 1 takes 2 seconds.
    auto cell = spinReels.extract(coin.At());
    if (!cell) continue;
    auto symbol = stopReels.insert(std::move(cell)).position->second->getSymbol(0);
    SlotSounds::Play("reveal");
    // On a board from an earlier visit the double has already acted, so it appears as a plain coin
    // and all amounts are final.
    if (coin.symbolNumber == DOUBLE_COIN_NUMBER && !startGame)
      SetDoubleSymbol(symbol, SlotSymbol::PLAY_WIN);
    else
      SetWinSymbol(symbol, startGame ? coin.totalWin : BeforeDoubling(coin, _wins), SlotSymbol::PLAY_WIN);
    if (delay > 0) co_await Seconds(delay);
  }
}

// Gives null while the cell still spins; callers have to check.
Ref<SlotSymbol> LinkFeatureBonus1155::LockedSymbolOf(const objectLogic::WinTable& coin) const {
  auto found = stopReels.find(coin.At());
  return found == stopReels.end() ? nullptr : found->second->getSymbol(0);
}

void LinkFeatureBonus1155::SetWinSymbol(const Ref<SlotSymbol>& symbol, std::int64_t win, std::string_view anim) {
  // Also turns a double back into a plain coin, by removing its sign.
  ShowTimesSign(*symbol, false);
  Trigger(symbol, anim);
  symbol->SetAmount(win);
}

void LinkFeatureBonus1155::SetDoubleSymbol(const Ref<SlotSymbol>& symbol, std::string_view anim) {
  ShowTimesSign(*symbol, symbol->symbolIndex == DOUBLE_COIN_NUMBER);
  // A double has the sign as a separate graphic and needs only the digit; other symbols get both
  // as text.
  symbol->SetText(symbol->symbolIndex == DOUBLE_COIN_NUMBER ? "2" : "X2");
  Trigger(symbol, anim);
}

// ---- The reels below

void LinkFeatureBonus1155::HideSlotSymbols(bool hide) {
  for (auto& [key, reel] : slot->reels) reel->EnableAllSymbols(!hide);
}

void LinkFeatureBonus1155::RemoveReelsMask() {
  // There is no mask yet if the popup goes before the cells were laid out.
  if (linkMask) linkMask->Destroy();
}

void LinkFeatureBonus1155::LeaveBoardOnReels() {
  // After an earlier visit the slot may have no spin of its own, so one is made from the answer to
  // carry the board.
  if (!slot->SpinResponse) slot->SpinResponse = ReSpinRound::ResultOf(_response);
  slot->SpinResponse->reSpinBonusGame = _response;  // the coins read their amounts there
  slot->SpinResponse->personalJackpot = _response->resetJackpot;
  for (auto& [key, reel] : slot->reels) {
    for (int row = 0; row < slot->reelViewHeight(); ++row) {
      auto object = slot->getSymbolFromPool(AtRest(objectLogic::SymbolAt(_grid, {row, key})));
      if (!object) continue;
      auto symbol = object->Get<SlotSymbol>();
      // The list has reelIndent entries ahead of the first visible row: with an indent of 1, row 0
      // is entry 1.
      auto old = std::exchange(reel->symbols[row + slot->reelIndent], symbol);
      object->SetParent(reel->GetObject(), Keep::LocalPlace);
      // The old symbol's position is read before it goes back to the pool.
      object->place.SetLocalPosition(old->GetPlace().LocalPosition());
      slot->returnSymbolToPool(old);
      symbol->rowIndex = row;
      symbol->colIndex = key;
      symbol->OnBecameVisible();
      if (!IsCoin(symbol->symbolIndex)) continue;
      Trigger(symbol, "done");
      // Registers the coin so that the "done" trigger set above is cleared when it returns to the
      // pool.
      slot->Get<CollectFeature1155>()->DeleteWhenReturnToPool(symbol);
    }
  }
}
