/*
 * Takes the game into the free spins' night and back to day. After the start pop-up's outro,
 * BringNight hides it and sets two things going side by side: a routine that drops wilds on the
 * symbols in random order, and the machine's transition. The free spins start when both are done.
 * The end pop-up waits before it shows, and closing it runs the transition back before the free
 * spins end.
 */
#include "slots/machines/1163/FreeSpins_1163.h"

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"
#include "slots/machines/1163/SlotGame_1163.h"

REGISTER_COMPONENT(FlyingWildSymbol_1163);
REGISTER_COMPONENT(FreeSpins_1163);
REGISTER_COMPONENT(ReFreeSpins_1163);
REGISTER_COMPONENT(FreeSpinsEnd_1163);

namespace {

constexpr const char* WILD_IN_ANIMATION_NAME = "Medusa_Wild_In";
constexpr const char* MEDUSA_FREE_SPINS_OUT_ANIMATION_NAME = "Medusa_FreespinsMode_Out";
constexpr const char* MEDUSA_FREE_SPINS_END_OUT_ANIMATION_NAME = "Medusa_FreespinsEndPopup_Out";
constexpr const char* FREE_SPINS_END_POPUP_SOUND = "FreeSpinsEndPopupSound";
constexpr const char *PopupLoop = "FS_PopUp_Loop", *ButtonTune = "Button_Tune";

Ref<SlotGame_1163> Machine() {
  return Slot::instance ? Slot::instance->Get<SlotGame_1163>() : nullptr;
}

// While the light changes, what stands around the reels answers.
void Hide(const PopupBase& popup, const Ref<FadeGroup>& contents) {
  // Only the contents vanish; the object stays active, as the start pop-up still has its routine
  // to run.
  contents->SetAlpha(0);
  contents->takesTouches = false;
  if (auto shade = popup.GetBlackBG()) shade->SetActive(false);
}

}  // namespace

// ---- A flying wild

void FlyingWildSymbol_1163::OnStart() {
  // Hides the symbol again at every spin, in case its colour has been set since.
  Slot::OnSpinBegin.AddOnly(this, [this](const SlotWinDataPtr&) { HideParentSymbol(); });
  InitSymbol();
}

void FlyingWildSymbol_1163::InitSymbol() {
  if (!_flyingWildSymbolAnimator) return;
  _flyingWildSymbolAnimator->SetTrigger("Start");
  // The symbol stays in sight until the wild has flown in. Its colour is read just before it is
  // hidden, for OnDisabled to give back.
  After(_flyingWildSymbolAnimator->ClipLength(WILD_IN_ANIMATION_NAME), this, [this] {
    _ParentSymbolSpriteRenderer = GetObject().Parent()->Get<SpriteRenderer>();
    if (_ParentSymbolSpriteRenderer) _previousParentSymbolColor = _ParentSymbolSpriteRenderer->color;
    HideParentSymbol();
  });
}

void FlyingWildSymbol_1163::HideParentSymbol() {
  if (_ParentSymbolSpriteRenderer) _ParentSymbolSpriteRenderer->color = {0, 0, 0, 0};
}

void FlyingWildSymbol_1163::OnDisabled() {
  Slot::OnSpinBegin.RemoveAllOf(this);
  // Without this the symbol would stay transparent after the wild has gone.
  if (_ParentSymbolSpriteRenderer) _ParentSymbolSpriteRenderer->color = _previousParentSymbolColor;
  GetObject().Destroy();
}

// ---- The start

void FreeSpins_1163::initPopup(const AnyData& data) {
  FreeSpins::initPopup(data);
  SlotSounds::Play(PopupLoop);
}

void FreeSpins_1163::OnStartPressed() {
  SlotSounds::Stop(PopupLoop);
  // Without this machine there is no night to bring, and the inherited start takes over.
  if (!Machine()) return FreeSpins::OnStartPressed();
  if (std::exchange(_isStarting, true)) return;
  playFreeSpinSound();
  SlotSounds::Play(ButtonTune);
  SlotSounds::Play(SlotGame_1163::NIGHT_MUSIC);
  DestroyAfterOutro(Get<Animator>(), MEDUSA_FREE_SPINS_OUT_ANIMATION_NAME, {this, &FreeSpins_1163::BringNight});
}

void FreeSpins_1163::BringNight() {
  if (!Machine()) return StartFreeSpins();
  Hide(*this, _popupCanvasGroup);
  if (_ParticlesObject) _ParticlesObject->SetActive(false);
  Start(this, StartFlyingSymbolsSequence());
  Machine()->ToggleDayNightTransition(true, {this, &FreeSpins_1163::OnTransitionComplete});
}

Routine FreeSpins_1163::StartFlyingSymbolsSequence() {
  Ref<Slot> slot = Slot::instance;
  // The cells still without a wild: 5 reels with 3 rows in view give 15 entries, and so 15 rounds
  // below.
  std::vector<Ref<Object>> bare;
  for (int reel = 0; reel < slot->numberOfReels; ++reel)
    for (int row = 0; row < slot->reelViewHeight(); ++row) bare.push_back(slot->GetMPFSymbol(reel, row));
  while (!bare.empty()) {
    // Each cell drawn is also removed, so none gets two wilds and the loop comes to an end. A null
    // symbol still takes its turn, with sound and pause.
    auto symbol = bare.begin() + Random::Int(0, std::ssize(bare));
    if (*symbol && _flyingWildSymbolTemplate) Object::Copy(_flyingWildSymbolTemplate, *symbol);
    bare.erase(symbol);
    SlotSounds::Play("medusa_fireball");
    co_await Seconds(_flyingSymbolsInstantiationDuration);
  }
  // The transition may end before or after the last wild; the free spins wait for the later of the
  // two.
  Until night([this] { return _hasTransitionCompleted; });
  co_await night;
  StartFreeSpins();
}

// ---- The end

void FreeSpinsEnd_1163::initPopup(const AnyData& data) {
  _popupCanvasGroup->SetAlpha(0);
  // The data is copied into the callback, since the reference may not last through the delay.
  After(_initDelayTime, this, [this, data] { Show(data); });
}

void FreeSpinsEnd_1163::Show(const AnyData& data) {
  _popupCanvasGroup->SetAlpha(1);
  FreeSpinsEndPopup::initPopup(data);
  if (!Machine()) return;
  SlotSounds::Stop(SlotGame_1163::NIGHT_MUSIC);
  SlotSounds::Play(FREE_SPINS_END_POPUP_SOUND);
  // The inherited handlers would close the pop-up without the way back to day.
  CloseButton->OnPress.RemoveAll();
  CloseButton->OnPress.Add(this, &FreeSpinsEnd_1163::BringDay);
}

void FreeSpinsEnd_1163::BringDay() {
  // The button and ClosePopup both lead here, and only the first call goes on.
  if (std::exchange(_isClosing, true)) return;
  SlotSounds::Stop(FREE_SPINS_END_POPUP_SOUND);
  SlotSounds::Play(ButtonTune);
  DestroyAfterOutro(Get<Animator>(), MEDUSA_FREE_SPINS_END_OUT_ANIMATION_NAME, [this] {
    Hide(*this, _popupCanvasGroup);
    // Without the machine the free spins end at once, with no transition to wait for.
    Machine() ? Machine()->ToggleDayNightTransition(false, {this, &FreeSpinsEnd_1163::EndFreeSpins}) : EndFreeSpins();
  });
}

void FreeSpinsEnd_1163::EndFreeSpins() {
  if (Slot::instance) Slot::instance->EndFreeSpins();
  OnExit();
}
