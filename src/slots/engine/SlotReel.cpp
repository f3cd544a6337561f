/*
 * Turns one column of symbols by moving the whole reel down a cell at a time; after each step the
 * lowest symbol goes back to the pool and a new one is put on top. SpinReel starts the chain, and
 * OnNextSymbol continues it until a stop is asked for. From then on the result is fed in from its
 * bottom row upwards, and FinalMove brings it into the window. On landing, the reel reports its
 * symbols and, unless snapped, has the machine stop the next one. The list of symbols runs from
 * top to bottom, slot positions from bottom to top.
 */
#include "slots/engine/SlotReel.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "records/slots/Cells.h"
#include "slots/engine/Neighbours.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotErrors.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSpinSpeedService.h"
#include "slots/engine/SlotSymbol.h"
#include "sound/GameSounds.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(SlotReel);

namespace {

constexpr int MeasuredSymbol = 2;
constexpr float WindUp = 1.2f;          // symbols that the first move is long
constexpr double LandsAt = 0.65;        // of the last move; the rest is its bounce
constexpr float ShortestStep = 0.005f;  // seconds
constexpr const char* AnticipationSound = "reel_ant";

Vec2 SizeOf(const Object& symbol) {
  if (symbol.place.IsRect()) return symbol.place.Size() * symbol.place.LocalScale();
  auto sprite = symbol.GetInChildren<SpriteRenderer>(true);
  if (!sprite) throw std::runtime_error(SlotErrors::MISSING_RENDERER);
  Vec2 size = sprite->DrawnBox().Size() * sprite->GetPlace().LocalScale();
  // With the sprite on the symbol itself its scale is already included; on a child, that of the
  // symbol comes on top.
  return &sprite->GetObject() == &symbol ? size : size * symbol.place.LocalScale();
}

// Numbers of 0 and below are ordinary, so a special index left at such a value matches nothing.
SetsType KindOf(const Slot& slot, int symbol) {
  if (symbol <= 0) return SetsType::normal;
  if (symbol == slot.ScatterSymbolIndex) return SetsType::scatter;
  if (symbol == slot.BonusSymbolIndex) return SetsType::bonus;
  if (symbol == slot.JackpotSymbolIndex) return SetsType::jackpot;
  return symbol == slot.WildSymbolIndex ? SetsType::wild : SetsType::normal;
}

// If the participating rows give 2, rows 0 to 2 count, but a wild with SingleRow counts on row 2
// alone. The value -1 lets all rows count.
bool CountsOnRow(const Slot& slot, SetsType kind, int row) {
  auto& rule = slot.ConfigOf(kind);
  int lastRow = rule.SpecificRows ? Slot::GetParticipatingRows() : -1;
  if (lastRow == -1) return true;
  return kind == SetsType::wild && rule.SingleRow ? row == lastRow : row <= lastRow;
}

void PlayWin(const Ref<Object>& object) {
  if (auto animator = object->GetInChildren<Animator>()) animator->SetTrigger(SlotSymbol::PLAY_WIN);
}

}  // namespace

// ---- Setting up

void SlotReel::OnEnabled() {
  slot = Slot::instance;
  // A reel that has its symbols is not set up again when it is enabled once more. The order below
  // matters: the filler must be ready and the cells measured before the column is filled.
  if (!slot || slot->symbolPrefabs.empty() || !symbols.empty()) return;
  _filler.Prepare(*slot, *this);
  CalculateSymbolDimensions();
  SetReelXPosition();
  FillColumn();
}

void SlotReel::CalculateSymbolDimensions() {
  Vec2 size = SizeOf(*slot->symbolPrefabs.at(MeasuredSymbol));
  symbolWidth = size.x;
  symbolHeight = size.y;
  symbolPadding = symbolHeight * slot->verticalSymbolPaddingPercent / 100;
  reelPadding = symbolWidth * slot->horizontalReelPaddingPercent / 100;
  // The middle cell lies on reelCenter: with a reelHeight of 7 that is slot position 3.
  int middleRow = slot->reelHeight / 2, middleReel = slot->numberOfReels / 2;
  heightOffset = static_cast<float>(middleRow) * CellHeight();
  widthOffset = static_cast<float>(middleReel) * (symbolWidth + reelPadding);
  if (slot->useCenterReelsObj) widthOffset -= slot->LocalPlaceOf(*slot->reelCenter).x;
  numberOfRows = slot->reelViewHeight();
}

void SlotReel::SetReelXPosition() {
  // reelIndex counts from 1. Of 5 reels the third gets 2 widths less an offset of 2 widths, thus
  // 0, the middle.
  float x = static_cast<float>(reelIndex - 1) * (symbolWidth + reelPadding) - widthOffset;
  GetPlace().SetWorldPosition(slot->GetPlace().LocalToWorld({x, 0}));
}

void SlotReel::FillColumn() {
  for (int position = 0; position < slot->reelHeight; ++position) {
    // symbolArray holds one reel after the other, each from the bottom up: with 7 cells, position
    // 1 of reel 2 is entry 8.
    size_t entry = position + slot->reelHeight * (reelIndex - 1);
    SymbolParam given = slot->symbleInit && entry < slot->symbolArray.size() ? slot->symbolArray[entry] : SymbolParam{};
    // With 7 cells and an indent of 2, position 4 is row 0, the top of the window; position 6 is
    // row -2, above it.
    int row = slot->reelHeight - 1 - slot->reelIndent - position;
    auto symbol = createSymbol(position, given.value >= 1 ? Choice{given.value, row} : ChooseNext());
    if (!given.isAnim) continue;
    if (!symbol->GetInChildren<Animator>())
      log::Error("Symbol " + symbol->Name() + " doesn't have an 'Animator' component!");
    symbol->IsFirstAnim = slot->IdexOfAnimate = true;
    PlayWin(symbol->GetObject());
  }
}

// ---- Places

float SlotReel::HeightOf(int slotPosition) const {
  return slot->LocalPlaceOf(*slot->reelCenter).y + static_cast<float>(slotPosition) * CellHeight() - heightOffset;
}

// The reel itself sinks as it turns, so its own height is taken off: for a cell at height 3 while
// the reel is at -10, the local height is 13.
float SlotReel::LocalYOf(int slotPosition) const {
  return HeightOf(slotPosition) - slot->LocalPlaceOf(GetObject()).y;
}

void SlotReel::SetSymbolYPos(const Ref<Object>& symbol, int slotPosition) {
  symbol->place.SetLocalPosition({0, LocalYOf(slotPosition)});
}

Vec2 SlotReel::GetIndexPosition(int row) const {
  return {slot->LocalPlaceOf(GetObject()).x, HeightOf(slot->reelHeight - 1 - slot->reelIndent - row)};
}

// A reel only ever moves down. Left there, its place would lose its precision in an evening of spins.
void SlotReel::Recentre() {
  float y = GetPlace().LocalPosition().y;
  if (!_restY) _restY = y;
  // The children take over the way the reel has gone, so nothing moves on screen. A reel 40 below
  // its rest with a scale of 2 goes back up, and its children go down by 20.
  float way = (y - *_restY) / GetPlace().LocalScale().y;
  GetPlace().SetLocalY(*_restY);
  GetObject().ForEachChild([way](Object& child) { child.place.SetLocalY(child.place.LocalPosition().y + way); });
}

// ---- Turning

void SlotReel::SpinReel(float spinTime) {
  // The old moves have to end before Recentre, or they would carry the reel on from its new place.
  stopReelTween.Complete();  // it may still be bouncing
  _move.Kill();
  _move = {};
  _anticipationEnd.Kill();
  Recentre();
  // Copies and held rows are taken while the landed symbols still lie in their rows; the first
  // step shifts them all.
  if (slot->mode == SlotMode::freeSpins) checkForStickySymbols();
  if (slot->IsInBonusMode()) checkForLinkedFeatureStickySymbols();
  heldRows.clear();
  for (int row = 0; slot->IsInBonusMode() && row < numberOfRows; ++row)
    if (auto symbol = SymbolAt(row); symbol && KindOf(*slot, symbol->symbolIndex) != SetsType::normal)
      heldRows.insert(row);
  RemoveSpreadedSymbol();

  snapped = stopped = isStopping = _isStopAsked = false;
  // speed is the seconds that one cell takes. The lower limit also keeps the division below from a
  // zero.
  speed = std::max(slot->spinningSpeed, ShortestStep);
  finalSymbolsDisplayed = -numberOfRows;
  // 2 seconds at 0.1 a cell make 20 steps. The small addition keeps a quotient such as 19.9999
  // from being cut to 19.
  symbolsSpinRemaining = static_cast<int>(spinTime / speed + 0.001f);
  InitiateSpin();
}

Tween SlotReel::MoveDown(float distance, double seconds) {
  // Read before _move is replaced: the new move starts with the time the last one left over, so
  // that a chain of short steps does not fall behind.
  double leftOver = _move.LeftOver();
  return _move = Tween::MoveLocalBy(GetObject(), {0, -distance}, seconds).StartAt(leftOver);
}

void SlotReel::InitiateSpin() {
  // InBack draws the reel up a little before it falls. The length need not match a cell, as new
  // symbols are placed by the machine's cells and not by their neighbours.
  reelInitSpinTween = MoveDown(WindUp * symbolHeight, 0.5)
                          .Delay(StartDelay())
                          .Ease(Ease::InBack)
                          .Speed(SlotSpinSpeedService::GetSlotInitSpinSpeed())
                          .OnDone([this] { OnNextSymbol(); });
}

void SlotReel::MoveNextSymbol() {
  // Half the time for a cell means double the speed while the reel anticipates.
  reelSpinTween = MoveDown(CellHeight(), anticipation && !isWildReel ? speed / 2 : speed)
                      .Ease(Ease::Linear)
                      .Speed(SlotSpinSpeedService::GetSlotMidSpinSpeed())
                      .OnDone([this] { OnNextSymbol(); });
}

void SlotReel::FinalMove(float duration) {
  stopReelTween = MoveDown(CellHeight(), duration)
                      .Ease(slot->reelEase)
                      .Speed(SlotSpinSpeedService::GetSlotStopSpinSpeed())
                      .OnStep([this, hasLanded = std::make_shared<bool>(false)](double share) {
                        // The flag is shared, so that copies of the callback also report the
                        // landing only once.
                        if (share >= LandsAt && !std::exchange(*hasLanded, true)) OnReelStopped();
                      });
}

void SlotReel::OnNextSymbol() {
  if (symbols.empty()) return;
  // Comes first, as it may set stopped, which is read below. A stop asked for further down
  // therefore shows only with the next symbol.
  Advance();
  bool hasRunOut = symbolsSpinRemaining-- <= 1;
  if (slot->waitingForResult || slot->waitingForAnimations) {
    // No result yet, so the reel gets more steps: 7 cells on reel 2 make 14.
    if (hasRunOut) symbolsSpinRemaining = slot->reelHeight * reelIndex;
  } else if (snapped || (reelIndex == 1 && hasRunOut && !anticipation)) {
    StopSpinning();
  }
  if (stopped)
    FinalMove(slot->Hurried(slot->easeOutTime));
  else
    MoveNextSymbol();
}

void SlotReel::Advance() {
  auto lowest = symbols.back();
  symbols.pop_back();
  // Goes back before the next is drawn, so that even a list that was used up can serve the same
  // kind again.
  slot->returnSymbolToPool(lowest);
  createSymbol(slot->reelHeight - 1, ChooseNext());
}

// ---- What comes on top

int SlotReel::getSymbol(bool final) {
  return _filler.Draw(symbolsSpinRemaining, final);
}

SlotReel::Choice SlotReel::ChooseNext() {
  if (isStopping) return ChooseFromResult();
  // A wild reel shows the first symbol marked as wild while it turns; once it is stopping, the
  // result comes first. Without such a symbol the filler draws.
  if (isWildReel) {
    auto& infos = slot->symbolInfo;
    auto wild = std::find_if(infos.begin(), infos.end(), [](auto& info) { return info.isWild; });
    if (wild != infos.end()) return {static_cast<int>(wild - infos.begin())};
  }
  return {getSymbol(false)};
}

SlotReel::Choice SlotReel::ChooseFromResult() {
  const Grid<int>& result = slot->suppliedResult;
  int key = reelIndex - 1;
  if (!result.Has(0, key)) {
    stopped = true;
    return {getSymbol(true)};
  }
  bool isInsideResult = finalSymbolsDisplayed >= 0 && std::cmp_less(finalSymbolsDisplayed, result.Rows());
  // A long symbol of the filler is completed before the result begins, else it would be cut off.
  if (!isInsideResult && _filler.IsInsideLongSymbol()) return {getSymbol(false)};

  // With 3 rows the count starts at 3, and the calls give rows 2, 1, 0. The fourth gives -1 and
  // sets stopped; landing adds one more on top. Two symbols thus lie above row 0 at rest, which
  // fits a reelIndent of 2.
  int row = --finalSymbolsDisplayed;
  if (row < 0) {
    if (row == -1) _filler.GoOnFrom(result(0, key));
    stopped = true;
    return {getSymbol(true), -1, true};
  }
  // In fast mode the next reel is asked to stop before this one has landed: with 3 rows at row 0,
  // with 4 at row 1.
  if (slot->isFastMode && !snapped && numberOfRows == row + 3) slot->StopNextReel(reelIndex);
  int symbol = objectLogic::SymbolAt(result, {row, key});
  // A cell without a fixed symbol is filled by the filler but keeps its row.
  return {symbol < 0 || symbol == ANY_SYMBOL ? getSymbol(true) : symbol, row, true};
}

Ref<SlotSymbol> SlotReel::createSymbol(int slotPosition, Choice choice) {
  auto object = slot->usePool ? slot->getSymbolFromPool(choice.symbolIndex) : nullptr;
  if (!object) object = slot->MakeSymbol(choice.symbolIndex, GetObject());
  if (!object) {
    log::Error("Couldn't get Symbol object from symbols pool!");
    object = slot->MakeSymbol(MeasuredSymbol, GetObject());  // a hole would shift all rows
  }
  auto symbol = object->Get<SlotSymbol>();
  object->SetParent(GetObject(), Keep::LocalPlace);
  SetSymbolYPos(object, slotPosition);
  symbol->Tint(true);
  symbol->rowIndex = choice.row;
  symbol->colIndex = reelIndex - 1;
  // Put in front, because SymbolAt counts from the top of the list.
  symbols.insert(symbols.begin(), symbol);
  symbol->OnBecameVisible();
  if (choice.isOfResult && !slot->HasSpinFailed())
    Guard("hiding something on a symbol",
          [&] { neighbours::offerSymbolToSlotHunt(symbol, choice.row, reelIndex - 1); });
  return symbol;
}

// ---- Stopping

void SlotReel::StopSpinning() {
  isStopping = true;
  // A snapped reel asks again at each step. Setting the count anew would start the result over
  // from its bottom row.
  if (stopped || std::exchange(_isStopAsked, true)) return;
  finalSymbolsDisplayed = static_cast<int>(slot->suppliedResult.Rows());
  if (slot->suppliedResult.IsEmpty()) log::Error("SlotReel: Couldn't stop reel because of error in SuppliedResult!");
}

void SlotReel::snapReel() {
  if (isStopping || stopped) return;
  // Only marks the reel; the stop follows in OnNextSymbol, once the result is there.
  snapped = true;
  EndAnticipation();
}

void SlotReel::OnReelStopped() {
  // Moves the result to its final rows, on which SymbolAt in ReportLandedSymbols relies.
  Advance();
  if (!snapped) slot->StopNextReel(reelIndex);
  if (!slot->HasSpinFailed()) ReportLandedSymbols();
  EndAnticipation();
  if (slot->mode == SlotMode::freeSpins)
    for (auto& [position, copy] : stickySymbols)
      if (copy) copy->SetActive(false);
  OnReelDoneSpinning(reelIndex);
}

void SlotReel::ReportLandedSymbols() {
  for (int row = 0; slot->suppliedResult.Has(row, reelIndex - 1); ++row) {
    int number = slot->suppliedResult(row, reelIndex - 1);
    SetsType kind = KindOf(*slot, number);
    // A special symbol on a row that does not count is reported in neither way.
    if (kind == SetsType::normal)
      slot->regularSymbolLanded(number, reelIndex, row);
    else if (SymbolAt(row) && CountsOnRow(*slot, kind, row))
      slot->symbolLanded(kind, SymbolAt(row)->GetObject(), reelIndex);
  }
}

// ---- Anticipation

void SlotReel::SetAnticipation(bool customFrame, bool isJackpot) {
  if (isWildReel || slot->isFastMode || snapped || stopped) return;
  if (!customFrame && !StartAnticipation(isJackpot) && !slot->HandleAnticipationLogicWithinSlot) return;
  // Takes back a stop already asked for; the timer below asks again. A second call neither
  // restarts that timer nor the sound.
  isStopping = _isStopAsked = false;
  if (!anticipation) PlayAnticipationSound();
  anticipation = true;
  if (!_anticipationEnd) _anticipationEnd = After(slot->ReelAnticipationResultTimer, this, [this] { StopSpinning(); });
  if (slot->HandleAnticipationLogicWithinSlot) slot->HandleAnticipationOnReel(reelIndex);
}

Ref<Object> SlotReel::StartAnticipation(bool isJackpot) {
  auto effect = slot->getReelAntFromPool(isJackpot);
  if (effect)
    effect->place.SetLocalPosition(
        {GetIndexPosition(0).x + slot->reelAntPadX, slot->reelAntPosY + slot->ReelAnticipationOffsetY});
  return effect;
}

void SlotReel::EndAnticipation() {
  // Ended even without anticipation, so that no late timer stops the reel in its next spin.
  _anticipationEnd.Kill();
  if (!anticipation) return;
  StopAnticipation();
  anticipation = false;
}

void SlotReel::StopAnticipation() {
  slot->returnReelAntToPool();
  StopAnticipationSound();
}

void SlotReel::PlayAnticipationSound() {
  if (slot->IgnoreReelAnticipationSound || !GameSounds::instance || !VoraSoundManager::Instance) return;
  if (auto sound = GameSounds::instance->GetControl(SOUNDS_NAMES::other, AnticipationSound))
    VoraSoundManager::Instance->PlayEffect(sound->audioclip, sound->volume, true);
}

void SlotReel::StopAnticipationSound() {
  if (!slot->IgnoreReelAnticipationSound) SlotSounds::Stop(AnticipationSound);
}

// ---- Its symbols

Ref<SlotSymbol> SlotReel::SymbolAt(int row) const {
  // Computed in 64 bits, so that an extreme row cannot overflow. Rows from -reelIndent up reach
  // the symbols above the window.
  std::int64_t position = std::int64_t{row} + slot->reelIndent;
  return position >= 0 && position < std::ssize(symbols) ? symbols[position] : nullptr;
}

int SlotReel::CountSymbols(int symbolIndex) const {
  // Includes the symbols above and below the window, unlike GetProgressBarSymbols.
  return static_cast<int>(std::ranges::count_if(symbols, [&](auto& each) { return each->symbolIndex == symbolIndex; }));
}

std::vector<Ref<SlotSymbol>> SlotReel::GetProgressBarSymbols() const {
  std::vector<Ref<SlotSymbol>> found;
  for (int row = 0; row < slot->reelViewHeight(); ++row)
    if (auto symbol = SymbolAt(row); symbol && symbol->symbolIndex == slot->ProgressBarFillingSymbol)
      found.push_back(symbol);
  return found;
}

void SlotReel::AnimateSymbol(int row, bool isLast, bool isSpecial, bool noWinFrame, const std::string& animation) {
  auto symbol = SymbolAt(row);
  if (!symbol) return;
  if (!symbol->isEmpty) return symbol->AnimateSymbol(isLast, isSpecial, noWinFrame, animation);

  // The cell is part of a long symbol, which hangs on its lowest one.
  symbol->AnimateOnlyWinFrame();
  // If rows 0 and 1 are empty and row 2 carries the symbol, a win on row 0 gets its frame there,
  // while row 2 plays the animation without one. The search ends after three rows.
  for (int below = row + 1; below <= row + 3 && symbol->isEmpty && SymbolAt(below); ++below) symbol = SymbolAt(below);
  symbol->AnimateSymbol(isLast, isSpecial, true);
}

void SlotReel::TintAllSymbols(bool isActive) {
  for (auto& symbol : symbols) symbol->Tint(isActive);
}

void SlotReel::TintAllSymbolsWithException(const std::string& name, bool isActive) {
  for (auto& symbol : symbols)
    if (!log::Contains(symbol->Name(), name)) symbol->Tint(isActive);
}

void SlotReel::EnableAllSymbols(bool shown) {
  for (auto& symbol : symbols) symbol->GetObject().SetActive(shown);
}

// ---- A symbol as high as the reel

void SlotReel::ShowSpreadedSymbol(bool fade, bool animateWithoutFade) {
  if (spreadedSymbol) return;
  auto spread = spreadedSymbol = slot->getSpreadedFromPool();
  // Checked before the symbols are hidden, so that a reel without a template keeps showing its
  // own.
  if (!spread) return;
  EnableAllSymbols(false);
  spread->SetParent(GetObject(), Keep::LocalPlace);
  PositionSpreadedSymbol();

  auto group = spread->GetOrAdd<FadeGroup>();
  // Set in both cases, since a pooled object may still have the alpha of its last use.
  group->SetAlpha(fade ? 0 : 1);
  if (fade)
    Tween::Fade(group, 1, 1.5).OnDone([spread] { PlayWin(spread); });
  else if (animateWithoutFade)
    PlayWin(spread);
}

void SlotReel::PositionSpreadedSymbol() {
  // The middle of three rows: slot position 3 with an indent of 2.
  spreadedSymbol->place.SetLocalPosition({0, LocalYOf(slot->reelIndent + 1)});
}

// The symbols behind it stay hidden until they have left the reel.
void SlotReel::RemoveSpreadedSymbol() {
  if (!spreadedSymbol) return;
  // With 7 cells and an indent of 2, list positions 0, 1, 5 and 6 are shown again. Those in the
  // window become active when the pool next hands them out.
  for (int position = 0; position < std::ssize(symbols); ++position)
    if (position < slot->reelIndent || position >= slot->reelHeight - slot->reelIndent)
      symbols[position]->GetObject().SetActive(true);
  MoveSpreadedSymbol();
}

void SlotReel::MoveSpreadedSymbol() {
  // The field is emptied at once, so that another can be shown while this one is still sliding;
  // the callback holds its own reference.
  auto spread = std::exchange(spreadedSymbol, nullptr);
  Tween::MoveLocalBy(spread, {0, -3 * WindUp * symbolHeight}, 0.7)
      .Delay(StartDelay())
      .Ease(Ease::InBack)
      .OnDone({this, [this, spread] { slot->returnSpreadedToPool(spread); }});
}

// ---- Symbols that stay

// The new copy; none when the one from an earlier spin serves again.
Ref<SlotSymbol> SlotReel::Stick(int row) {
  auto& copy = stickySymbols[row + slot->reelIndent];
  Object& symbol = SymbolAt(row)->GetObject();
  bool isNew = !copy;
  if (isNew) {
    // The copy hangs on the machine and not on the reel, so it stays in place while the reel
    // turns.
    copy = Object::CopyAt(symbol, symbol.place.WorldPosition(), slot->GetObject());
    copy->Get<SlotSymbol>()->Tint(true);
  }
  copy->SetActive(true);
  symbol.SetActive(false);  // else it would come out from behind its copy as the reel starts
  // Callers adjust the order or scale of what they get. Returning only new copies keeps those
  // changes from adding up spin after spin.
  return isNew ? copy->Get<SlotSymbol>() : nullptr;
}

void SlotReel::checkForStickySymbols() {
  for (int row = 0; row < numberOfRows; ++row) {
    auto copy = SymbolAt(row) && SymbolAt(row)->isSticky ? Stick(row) : nullptr;
    if (auto sprite = copy ? copy->GetSpriteRenderer() : nullptr) ++sprite->layer.order;
  }
}

void SlotReel::checkForLinkedFeatureStickySymbols() {
  for (int row = 0; row < numberOfRows; ++row) {
    auto copy = SymbolAt(row) && SymbolAt(row)->isLinkedFeatureSymbol ? Stick(row) : nullptr;
    if (!copy) continue;
    // Outside the reel the copy no longer gets the reel's scale, so it is multiplied in.
    copy->GetPlace().SetLocalScale(copy->GetPlace().LocalScale() * GetPlace().LocalScale());
    copy->increaseOrder = true;
  }
}

std::vector<objectLogic::Position> SlotReel::GetStickySymbolsPositions() const {
  std::vector<objectLogic::Position> positions;
  for (auto& [position, copy] : stickySymbols)
    if (copy) positions.push_back({.col = reelIndex, .row = position});
  return positions;
}

void SlotReel::AnimateStickySymbols() {
  for (auto& [position, copy] : stickySymbols)
    if (copy) copy->Get<SlotSymbol>()->AnimateSymbol(false, false, true);
}

void SlotReel::RemoveStickySymbols() {
  // The map is emptied before the copies are destroyed, so the next Stick makes new ones.
  for (auto& [position, copy] : std::exchange(stickySymbols, {}))
    if (copy) copy->Destroy();
}
