// All that a spin can need is made before the first one. Spinning only moves objects between the pools and the reels.
#include "slots/engine/Slot.h"

#include "slots/engine/SlotErrors.h"
#include "slots/engine/SlotOverrides.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSymbol.h"

namespace {

// The tag of a box that lies in the pool. removeWinboxesOnSpin goes by it.
constexpr const char* RestingBox = "winbox";

// Taking from the front while PutBack adds at the end lets the object that has rested longest
// serve next. The parent is left as it is; the caller hangs the object where it is needed.
Ref<Object> TakeFirst(std::vector<Ref<Object>>& objects) {
  if (objects.empty()) return nullptr;
  Ref<Object> first = objects.front();
  objects.erase(objects.begin());
  first->SetActive(true);
  return first;
}

// An object already in the list is refused: listed twice, it would be handed out to two places at
// once. Without a container nothing happens, and the object stays active where it is.
void PutBack(std::vector<Ref<Object>>& objects, const Ref<Object>& object, const Ref<Object>& container) {
  if (!object || !container || std::find(objects.begin(), objects.end(), object) != objects.end()) return;
  object->SetActive(false);
  object->SetParent(container, Keep::LocalPlace);
  objects.push_back(object);
}

}  // namespace

// ---- Symbols

void Slot::CreateSymbolPool() {
  poolContainer = refs.Overrides ? refs.Overrides->SymbolPool : nullptr;
  if (!poolContainer) {
    poolContainer = Object::Make("_SymbolPool", GetObject());
    poolContainer->tag = "SymbolPool";
  }
  // The list then stays empty: createSymbol makes its symbols one by one, and returnSymbolToPool
  // destroys them, as no index lies within an empty pool.
  if (!usePool) return;
  pool.resize(symbolPrefabs.size());
  poolContainer->SetActive(false);  // a symbol wakes when it is first needed
  for (int index = 0; index < std::ssize(pool); ++index) {
    if (!symbolPrefabs[index]) {
      logConfigError(SlotErrors::MISSING_SYMBOL);
      break;
    }
    // Enough for one symbol to fill all cells: 5 reels of 7 give 35 copies of each.
    for (int count = numberOfReels * reelHeight; count > 0; --count)
      pool[index].emplace_back(MakeSymbol(index, poolContainer))->SetActive(false);
  }
  poolContainer->SetActive(true);
}

Ref<Object> Slot::MakeSymbol(int symbolIndex, const Ref<Object>& parent) const {
  if (symbolIndex < 0 || symbolIndex >= std::ssize(symbolPrefabs) || !symbolPrefabs[symbolIndex]) return nullptr;
  auto symbol = Object::Copy(symbolPrefabs[symbolIndex], parent);
  // Decides which list takes the symbol back in returnSymbolToPool.
  symbol->GetOrAdd<SlotSymbol>()->symbolIndex = symbolIndex;
  if (symbolIndex < std::ssize(symbolBgPrefabs) && symbolBgPrefabs[symbolIndex])
    Object::Copy(symbolBgPrefabs[symbolIndex], symbol);

  auto& own = refs.Overrides;
  if (own && !own->ShouldScaleSymbolsOnPoolCreation && !own->ShouldScaleToPoolParent) {
    // A machine scaled to 0.5 has its symbols enlarged by 2, which cancels out once they hang
    // below it.
    Vec2 machine = GetPlace().LocalScale();  // which the symbol is not to follow
    symbol->place.SetLocalScale(symbol->place.LocalScale() * Vec2{1 / machine.x, 1 / machine.y});
  }
  return symbol;
}

// Null has two causes: an index out of range, which is logged, and a list that is used up, which
// is not. createSymbol makes a new symbol for both.
Ref<Object> Slot::getSymbolFromPool(int symbolIndex) {
  if (symbolIndex >= 0 && symbolIndex < std::ssize(pool)) return TakeFirst(pool[symbolIndex]);
  LogFailure(fmt::format("No symbol index on pool! index: {0} ex -> {1}", symbolIndex, "out of range"));
  return nullptr;
}

void Slot::returnSymbolToPool(const Ref<SlotSymbol>& symbol) {
  if (!symbol) return;
  if (symbol->symbolIndex < 0 || symbol->symbolIndex >= std::ssize(pool)) return symbol->GetObject().Destroy();
  PutBack(pool[symbol->symbolIndex], symbol->GetObject(), poolContainer);
  OnSymbolReturningToPool(symbol);
}

void Slot::removeSymbolFromPool(const Ref<Object>& symbol) {
  for (auto& symbols : pool) std::erase(symbols, symbol);
}

// Symbols wander between the pools and the reels, so both places have to be set.
void Slot::ToggleIgnoreTintDuringBonus(bool ignores) {
  for (auto& symbols : pool)
    for (auto& symbol : symbols) symbol->Get<SlotSymbol>()->isIgnoreTintDuringBonus = ignores;
  for (auto& [key, reel] : reels)
    for (auto& symbol : reel->symbols) symbol->isIgnoreTintDuringBonus = ignores;
}

// ---- Symbols as high as a reel

void Slot::CreateSpreadedPool() {
  // Needs the container from CreateSymbolPool, since PutBack takes nothing without one.
  if (!spreadedSymbolPrefab) return;
  for (int count = numberOfReels; count > 0; --count)
    returnSpreadedToPool(Object::Copy(spreadedSymbolPrefab, poolContainer));
}

// The last ones may still be sliding out when the next are wanted.
Ref<Object> Slot::getSpreadedFromPool() {
  if (!poolSpreaded.empty()) return TakeFirst(poolSpreaded);
  if (spreadedSymbolPrefab) return Object::Copy(spreadedSymbolPrefab, poolContainer);
  LogFailure("No spread index in the pool!, ex -> the machine has no such template");
  return nullptr;
}

void Slot::returnSpreadedToPool(const Ref<Object>& spread) {
  PutBack(poolSpreaded, spread, poolContainer);
}

// ---- Frames around paying symbols

void Slot::CreateWinboxPool() {
  if (!usePool || !lineboxPrefab || lineboxPrefab->name.ends_with("winboxEmpty")) return;
  poolWinboxContainer = Object::Make("_SymbolWinboxPool", GetObject());
  // The longest pay list sets the stock: with 5 entries, 8 boxes are made. getWinboxFromPool adds
  // another when they run out.
  size_t longest = 0;
  for (auto& set : setPays) longest = std::max(longest, set.pays.size());
  while (poolWinbox.size() < longest + 3) AddWinbox();
}

// _winboxes keeps all boxes made, poolWinbox only those at rest.
void Slot::AddWinbox() {
  returnWinboxToPool(_winboxes.emplace_back(Object::Copy(lineboxPrefab, poolWinboxContainer)));
}

Ref<Object> Slot::getWinboxFromPool(int) {
  if (!poolWinboxContainer) return nullptr;
  if (poolWinbox.empty()) AddWinbox();
  return TakeFirst(poolWinbox);
}

void Slot::returnWinboxToPool(const Ref<Object>& box, int) {
  if (!box) return;
  box->tag = RestingBox;
  PutBack(poolWinbox, box, poolWinboxContainer);
}

// getWinboxFromPool does not touch the tag, so only boxes that were given another one since are
// collected here.
void Slot::removeWinboxesOnSpin() {
  for (auto& box : _winboxes)
    if (box && box->tag != RestingBox) returnWinboxToPool(box);
}

// ---- The glow of a reel that anticipates

Ref<Object> Slot::CreateAnticipation(const Ref<Object>& original) {
  if (!original) return nullptr;
  auto effect = Object::Copy(original, GetObject());
  effect->SetActive(false);
  if (auto graphic = effect->Get<Graphic>()) {
    if (ReelAnticipationMaterial) graphic->material = ReelAnticipationMaterial;
    graphic->color = ReelAnticipationMaterialColor;
  }
  // A scale of about zero counts as not set. The first effect then supplies its own, and the next
  // one made takes the same.
  if (ReelAnticipationScale.Length() < 1e-5f) ReelAnticipationScale = effect->place.LocalScale();
  effect->place.SetLocalScale(ReelAnticipationScale);
  return effect;
}

// One effect serves all reels, so it can be shown on only one at a time. Without a jackpot effect
// the ordinary one stands in.
Ref<Object> Slot::getReelAntFromPool(bool isJackpotAnt) {
  auto effect = isJackpotAnt && reelAnticipationJackpotObj ? reelAnticipationJackpotObj : reelAnticipationObj;
  if (effect) effect->SetActive(true);
  return effect;
}

void Slot::returnReelAntToPool() {
  for (auto& effect : {reelAnticipationObj, reelAnticipationJackpotObj})
    if (effect) effect->SetActive(false);
}

// The lists let go of their objects before the containers are destroyed with what hangs in them.
void Slot::ReleasePools() {
  pool.clear();
  poolSpreaded.clear();
  poolWinbox.clear();
  _winboxes.clear();
  for (auto& container : {poolContainer, poolWinboxContainer})
    if (container) container->Destroy();
}
