/*
 * Moves a short column of symbols down a ring-shaped strip until it rests on a chosen index, and
 * keeps spare symbols for reuse. Init fills the column. After Spin each frame lowers it, and
 * whenever it has dropped by one place the lowest symbol is handed back and the strip's next one
 * goes on top. Stop only moves the place on the strip, so the wanted symbols still slide in from
 * above before the column rests.
 */
#include "slots/machines/1155/LinkReel1155.h"

#include "engine/content/Describe.h"
#include "slots/engine/SlotSymbol.h"

REGISTER_COMPONENT(SymbolPool1155);

namespace {

constexpr float UsualFrame = 1 / 60.f;  // not the present one: after a break it may last no time at all

}  // namespace

void LinkReel1155::Init() {
  numOfSymbolsInReel = reelHeight + upperSymbolLength + bottomSymbolLength;
  pointer = startIndex;
  for (int place = 0; place < numOfSymbolsInReel; ++place) CreateSymbol(place + pointer - upperSymbolLength);
}

// The strip is a ring: with 10 entries, index -1 gives (-1 + 10) % 10 = 9. It must hold at least
// one entry.
int LinkReel1155::getSymbolIdAtIndex(int index) const {
  auto length = std::ssize(*reelScheme);
  return (*reelScheme)[(index % length + length) % length];
}

// The middle place rests at height 0: with 5 symbols, places 0 to 4 lie at -2, -1, 0, 1 and 2
// times symbolHeight.
float LinkReel1155::RestHeight(int place) const {
  int middle = numOfSymbolsInReel / 2;
  return -symbolHeight * static_cast<float>(numOfSymbolsInReel - middle - 1 - place);
}

// On top of the column.
void LinkReel1155::CreateSymbol(int stripIndex) {
  auto symbol = CreateSymbolFunction(getSymbolIdAtIndex(stripIndex));
  symbol->GetObject().SetParent(GetObject(), Keep::LocalPlace);
  symbol->GetPlace().SetLocalPosition({0, RestHeight(static_cast<int>(symbols.size()))});
  symbols.push_back(symbol);
}

void LinkReel1155::Spin() {
  OnSpin();
  _status = reelStatus::StartSpin;
}

// The jump on the strip shows only in the symbols that are still to come.
void LinkReel1155::Stop(int index) {
  _status = reelStatus::StartStop;
  // With one hidden symbol, a stop on 7 sets 5: two more steps bring in 7 and 8, and pointer is 7.
  // The index must lie within the strip, because pointer wraps at its length before the two are
  // compared.
  pointer = index - upperSymbolLength - 1;
  stopOnIndex = index;
}

void LinkReel1155::OnFrame() {
  if (_status == reelStatus::StartSpin) {
    currentSpeed = std::min(reelAcceleration * UsualFrame, reelMaxSpeed);
    if (currentSpeed == reelMaxSpeed) _status = reelStatus::Spinning;
  }
  if (!IsStopped()) MoveSymbolsDown();
}

void LinkReel1155::MoveSymbolsDown() {
  // The top symbol speaks for all, as they move in step. The frame after it has reached the place
  // below, the column is renewed.
  bool hasArrived = symbols.back()->GetPlace().LocalPosition().y <= RestHeight(numOfSymbolsInReel - 2);
  float way = currentSpeed * static_cast<float>(Clock::Delta());
  for (int below = -1; auto& symbol : symbols) {
    float target = RestHeight(below++), y = symbol->GetPlace().LocalPosition().y;
    symbol->GetPlace().SetLocalY(hasArrived ? target : std::max(y - way, target));
  }
  if (!hasArrived) return;
  // Comes before pointer moves on, since the new symbol is chosen by the old value.
  CreatNextSymbol();
  pointer = (pointer + 1) % static_cast<int>(reelScheme->size());
  if (_status != reelStatus::StartStop || pointer != stopOnIndex) return;
  _status = reelStatus::Stopped;
  if (!disableStopAnimation) StopAnimation();
}

void LinkReel1155::CreatNextSymbol() {
  if (ReturnSymbolFunction) ReturnSymbolFunction(symbols.front());
  symbols.erase(symbols.begin());
  CreateSymbol(pointer + upperSymbolLength + 1);
}

void LinkReel1155::StopAnimation() {
  float y = GetPlace().LocalPosition().y;
  Sequence(this)
      .Append(Tween::MoveLocalY(GetObject(), y - 0.25f * symbolHeight, stopAnimDuration))
      .Append(Tween::MoveLocalY(GetObject(), y, stopAnimDuration))
      .OnDone([this] { OnStop(); });
}

// ---- The pool

Ref<SlotSymbol> SymbolPool1155::GetObjectFromPool(int id) {
  if (id < 0 || id >= std::ssize(templates) || !templates[id]) return nullptr;
  auto& resting = pool[id];
  if (resting.empty()) resting.push_back(Object::Copy(templates[id], GetObject())->Get<SlotSymbol>());
  auto symbol = resting.back();
  resting.pop_back();
  // ReturnObjectToPool finds the list by this number, so it has to stay the same while the symbol
  // is out.
  symbol->symbolIndex = id + 1;
  symbol->GetObject().SetActive(true);
  return symbol;
}

void SymbolPool1155::ReturnObjectToPool(const Ref<SlotSymbol>& symbol) {
  symbol->GetObject().SetActive(false);
  symbol->GetObject().SetParent(GetObject(), Keep::LocalPlace);
  pool[symbol->symbolIndex - 1].push_back(symbol);
}
