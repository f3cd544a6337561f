/*
 * Runs one symbol on a reel: its tint, its dance when it wins, its frame and its place in the
 * drawing order. AnimateSymbol starts a dance, raising the symbol above the win lines and
 * borrowing a frame from the machine's pool; StopSymbolAnimation undoes all this, and also runs
 * whenever the machine raises OnStopSymbolsAnim. A special symbol has a timer besides, so that a
 * machine waiting for the dance's end is told even if the clip stays silent.
 */
#include "slots/engine/SlotSymbol.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/slots/Cells.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotWinLines.h"

REGISTER_COMPONENT(SlotSymbol);

namespace {

constexpr float LongestSpecialDance = 6;  // seconds, should its clip never tell the end
constexpr float Swell = 1.1f;

// Null for other kinds of graphic. Those are never entered in _raised, which is why LowerAgain can
// use the result unchecked.
Layer* LayerOf(Graphic& graphic) {
  if (auto* sprite = dynamic_cast<SpriteRenderer*>(&graphic)) return &sprite->layer;
  auto* text = dynamic_cast<Text*>(&graphic);
  return text ? &text->layer : nullptr;
}

}  // namespace

void SlotSymbol::OnCreated() {
  slot = Slot::instance;
  symbolSprite = GetInChildren<SpriteRenderer>(true);
  if (symbolSprite) {
    awakeSprite = symbolSprite->sprite;
    // The size at rest, from which the dances reckon, so it is read before any of them can change
    // it.
    _startScale = symbolSprite->GetPlace().LocalScale();
  }
  if (_tintChildObject && GetObject().ChildCount() > 0) childSymbol = GetObject().Child(0)->Get<SpriteRenderer>();
  amount = GetInChildren<Text>(true);
  animator = GetInChildren<Animator>(true);
  thisObjAnim = Get<Animator>();
  Slot::OnStopSymbolsAnim.Add(this, [this] { StopSymbolAnimation(); });
}

void SlotSymbol::OnEnabled() {
  if (symbolSprite) symbolSprite->sprite = awakeSprite;
  ResetAnimator();
}

void SlotSymbol::OnStart() {
  if (increaseOrder) increaseSortingOrder();
}

// ---- Light and dark

void SlotSymbol::Tint(bool isActive) {
  if (!isActive) ResetAnimator();
  _isLit = isActive;
  _isLitForDance = false;
  Paint(isActive);
}

// Changes colours only and leaves _isLit alone, so that a dance can light or blink the symbol and
// still know what to return to.
void SlotSymbol::Paint(bool isLit) {
  Color color = isLit ? onColor : offColor;
  if (symbolSprite && (isLit || !ignoreTintColorForSprite)) symbolSprite->color = color;
  if (symbolSprite && amount && !ignoreTintColorForAmountText) amount->color = color;
  if (childSymbol) childSymbol->color = color;
  for (auto& child : TintChildes)
    if (child) child->color = color;
}

// The first call only uses up IsFirstAnim; the symbol darkens from the second on.
void SlotSymbol::TintSymbol() {
  if (!std::exchange(IsFirstAnim, false) && symbolSprite) symbolSprite->color = offColor;
}

void SlotSymbol::RemoveTintAndSetAnimationController(bool state) {
  blockAnimationController = state;
  Tint(state);
}

void SlotSymbol::TurnOnThisSymbolAndOffTheRest() {
  if (slot && slot->mode == SlotMode::bonusFeature) slot->TintAllSymbols(false);
}

// ---- Its dance

void SlotSymbol::AnimateSymbol(bool isLast, bool isSpecial, bool noWinFrame, const std::string& animation) {
  // Set before the check of blockAnimationController: the machine must hear of the end even when
  // nothing is allowed to move.
  if (isSpecial && (showWinTime > 0 || isLast)) {
    _specialEnd.Kill();
    _specialEnd = After(showWinTime > 0 ? showWinTime : LongestSpecialDance, this, [this] { SpecialSymbolAnimEnd(); });
  }
  // While a special dance runs, an ordinary one must not overwrite the flag, or the machine would
  // never be told of the end.
  if (isSpecial || !_specialEnd) isLastAnimatedSymbolOnLine = isLast;  // the machine may be waiting for this one
  if (blockAnimationController) return;
  try {
    _isPlaying = true;
    RaiseAboveLines();
    if (!audioName.empty()) SlotSounds::Play(audioName);
    if (GetObject().IsActive() || isSpecial || isSticky) Play(animation);
    bool isFramed = !noWinFrame && (!slot->useWinFrameInFSOnly || slot->mode == SlotMode::freeSpins);
    if (isFramed) ShowWinFrame();
  } catch (const std::exception& error) {
    log::Error("Animating symbol error, ex: {0}", error.what());
  }
}

void SlotSymbol::Play(const std::string& animation) {
  // Throb takes the scale it finds as the one to return to, so a tween still under way is finished
  // first.
  tween.Complete();
  LightForDance();
  switch (animType) {
    case SymbolAnimationType::anim:
      return Trigger(animation);
    case SymbolAnimationType::childAnim:
      if (ChildObject) Trigger(animation);
      return;
    case SymbolAnimationType::tweenIn:
      return Throb(symbolSprite->GetObject(), _startScale / Swell, 0.5, 4);
    case SymbolAnimationType::tweenOut:
      return Throb(symbolSprite->GetObject(), _startScale * Swell, 0.5, slot->playAlwaysAllWins ? -1 : 4);
    case SymbolAnimationType::fade:
      tween = Tween::Fade(Ref<Graphic>(symbolSprite), 0, 0.4).Loops(4, Loop::BackAndForth);
      return;
    case SymbolAnimationType::layered:
      if (!layerSprite) return;
      layerSprite->GetObject().SetActive(true);
      return Throb(layerSprite->GetObject(), {Swell, Swell}, 0.8, 2);
    case SymbolAnimationType::tint:
      return Blink();
    case SymbolAnimationType::none:
      return;
  }
}

// On a dimmed board it is what stands out.
void SlotSymbol::LightForDance() {
  // Remembers that the symbol was dark, so that StopSymbolAnimation can darken it again.
  _isLitForDance = !_isLit || isColorOff;
  Paint(true);
}

void SlotSymbol::Trigger(const std::string& animation) {
  ResetAnimator();
  if (!animator) return;
  animator->SetTrigger(animation);
  _isAnimating = true;
}

void SlotSymbol::Throb(const Ref<Object>& object, Vec2 to, double seconds, int loops) {
  auto rest = [object, scale = object->place.LocalScale()] {
    if (object) object->place.SetLocalScale(scale);
  };
  tween = Tween::Scale(object, to, seconds).Loops(loops, Loop::BackAndForth).OnKill(rest);
}

// Lit at 0, 0.6 and 1.2 seconds, dark at 0.3, 0.9 and 1.8, so a round ends dark. In free spins the
// next round follows at once, until tintSequence is killed.
void SlotSymbol::Blink() {
  tintSequence.Kill();
  Sequence blinks(this);
  bool isLit = true;
  for (double at : {0.0, 0.3, 0.6, 0.9, 1.2, 1.8}) {
    blinks.CallAt(at, [this, isLit] { Paint(isLit); });
    isLit = !isLit;
  }
  tintSequence = blinks.OnDone([this] {
    if (slot && slot->mode == SlotMode::freeSpins) Blink();
  });
}

void SlotSymbol::ResetAnimator() {
  if (std::exchange(_isAnimating, false) && animator && GetObject().IsActiveInScene()) animator->Reset();
}

void SlotSymbol::StopSymbolAnimation() {
  bool wasPlaying = std::exchange(_isPlaying, false);
  // Read first, because the steps below may lead to Tint, which clears _isLitForDance.
  bool restsDark = _isLitForDance || (isColorOff && animType == SymbolAnimationType::anim);
  // Done even if nothing danced, since AnimateOnlyWinFrame shows a frame without setting
  // _isPlaying.
  ReturnWinFrame();
  if (wasPlaying) {
    tween.Complete();
    tintSequence.Kill();
    if (animType == SymbolAnimationType::layered && layerSprite) layerSprite->GetObject().SetActive(false);
    if (animType == SymbolAnimationType::tint) Paint(_isLit);
    ResetAnimator();
    LowerAgain();
  }
  if (StopAnimOnSpin && animType == SymbolAnimationType::anim && animator) animator->SetTrigger("stopanim");
  if (restsDark && slot && !slot->IsInBonusMode()) Tint(false);
}

void SlotSymbol::SpecialSymbolAnimEnd() {
  _specialEnd.Kill();
  // The flag is lowered before the machine is called, so the end is told once, whether the timer
  // or the clip brings it.
  if (std::exchange(isLastAnimatedSymbolOnLine, false) && slot) slot->SpecialSymbolAnimEnd();
  StopSymbolAnimation();
}

void SlotSymbol::ConvertToWild(bool convert, bool animationState) {
  IsWildConverted = convert;
  if (ChildObject) ChildObject->SetActive(convert);
  if (thisObjAnim && thisObjAnim->IsEnabled() != animationState) blockAnimationController = !animationState;
  for (auto& each : {thisObjAnim, animator})
    if (each) each->SetEnabled(animationState);
}

// Calls itself with one repeat less, so `repeats` of 2 gives three swells. From a scale of 1 each
// goes to 1.2 and back.
void SlotSymbol::DoScaleInOutEffect(float seconds, int repeats, bool convertToWild) {
  ConvertToWild(convertToWild, false);
  Sequence(this)
      .Append(Tween::Scale(GetObject(), _startScale.x + 0.2f, seconds))
      .Append(Tween::Scale(GetObject(), _startScale, seconds))
      .OnDone([=, this] {
        if (repeats > 0) DoScaleInOutEffect(seconds, repeats - 1, convertToWild);
      });
}

// ---- Its frame

void SlotSymbol::AnimateOnlyWinFrame() {
  if (!winbox) ShowWinFrame();
}

// The frame in use goes back first, so that a symbol never holds two.
void SlotSymbol::ShowWinFrame() {
  ReturnWinFrame();
  winbox = slot->getWinboxFromPool(symbolIndex);
  if (!winbox) return;
  winbox->tag = "winbox_active";
  winbox->SetParent(slot->GetObject(), Keep::LocalPlace);
  winbox->place.SetWorldPosition(GetPlace().WorldPosition());
}

// symbolIndex is given both when a frame is fetched and when it is returned, so it must not change
// in between. The exchange keeps a frame from being returned twice.
void SlotSymbol::ReturnWinFrame() {
  if (winbox && slot) slot->returnWinboxToPool(std::exchange(winbox, nullptr), symbolIndex);
}

// ---- Its order among what is drawn

// All its parts rise by as much, so that they keep their order among themselves.
void SlotSymbol::RaiseAboveLines() {
  auto main = layerSprite ? layerSprite : symbolSprite;
  // A second raise before LowerAgain would record the raised orders as those at rest, hence the
  // test of _raised.
  if (!slot->refs.winLines || !main || !_raised.empty()) return;
  // With the lines at 10 and the main sprite at 5, the rise is 6: the sprite goes to 11, and a
  // text at 7 goes to 13.
  int rise = slot->refs.winLines->GetWinLineLayer() + 1 - main->layer.order;
  if (rise <= 0) return;
  GetObject().Walk([&](Object& part) {
    if (part.tag == COLLECTIBLE_TAG) return false;
    for (auto& graphic : part.GetAll<Graphic>())
      if (auto* layer = LayerOf(*graphic))
        _raised.push_back({graphic, std::exchange(layer->order, layer->order + rise)});
    return true;
  });
}

void SlotSymbol::LowerAgain() {
  for (auto& [graphic, atRest] : std::exchange(_raised, {}))
    if (graphic) LayerOf(*graphic)->order = atRest;
}

// Adds to the present order, so a second call would lift the symbol further; OnStart makes the one
// call.
void SlotSymbol::increaseSortingOrder() {
  if (childSymbol) childSymbol->layer.order = 7;
  if (symbolSprite) symbolSprite->layer.order += 2;
  if (amount) amount->layer.order += 2;
}

// ---- Its amount and its cell

void SlotSymbol::OnBecameVisible() {
  if (!slot) return;
  std::int64_t coins = amount ? slot->GetAmountForSymbol(rowIndex, colIndex) : 0;
  if (coins > 0) amount->Set(coins > MaxAmountOnTextAmount ? Utils::ToNumberFormatted(coins, 2) : ToText(coins, "N0"));
  if (slot->IsInBonusMode() && !isIgnoreTintDuringBonus && !isLinkedFeatureSymbol) Tint(false);
}

void SlotSymbol::SetAmount(std::int64_t coins, bool includeHidden) {
  if (coins > 0) SetText(Utils::ToNumberFormatted(coins, 3), includeHidden);
}

void SlotSymbol::SetText(const std::string& text, bool includeHidden) {
  if (!amount) amount = GetInChildren<Text>(includeHidden);
  if (amount) amount->Set(text);
}

// Counts from 0, while reelIndex counts from 1: reel 1 gives 0. A symbol whose direct parent is no
// reel gives -1.
int SlotSymbol::GetSymbolReelIndex() const {
  auto parent = GetObject().Parent();
  auto reel = parent ? parent->Get<SlotReel>() : nullptr;
  return reel ? reel->reelIndex - 1 : -1;
}

objectLogic::Position SlotSymbol::GetSymbolPosition() const {
  int key = GetSymbolReelIndex();
  if (key < 0) return {.col = key, .row = rowIndex};
  auto& column = GetObject().Parent()->Get<SlotReel>()->symbols;
  auto found = std::find_if(column.begin(), column.end(), [this](auto& each) { return each.Get() == this; });
  // The row is the place in the reel's list less the indent: third in the list, at index 2, with a
  // reelIndent of 1 gives row 1. Symbols before the indent get negative rows.
  return {.col = key, .row = static_cast<int>(found - column.begin()) - slot->reelIndent};
}
