/*
 * Shows wilds over the reels while the reels wait, then lets them stop by clearing
 * waitingForResult. RandomWilds runs as a chain of callbacks: Begin darkens the reels, FlyFigure
 * plays the figure, AnnounceNext and Drop take the wilds one by one, and End releases the reels.
 * Small wilds are destroyed when the spin is done, while big ones go into the machine's own list
 * and stay until the next spin begins or longer. SimpleRandomWild drops one wild after a delay and
 * destroys it when its clip is over.
 */
#include "slots/engine/reel_features/RandomWilds.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(RandomWilds);
REGISTER_COMPONENT(SimpleRandomWild);

namespace {

constexpr double FadeSeconds = 0.2, FlightSeconds = 0.7;

void PlayAll(const std::vector<std::string>& sounds) {
  for (auto& name : sounds) SlotSounds::Play(name);
}

void PutOnMachine(Object& object, Vec2 place) {
  object.place.SetWorldPosition(Slot::instance->GetPlace().LocalToWorld(place));
}

// Of the wild in this row of the server's list; none when that is no cell of the machine.
std::optional<Vec2> PlaceOf(const Grid<int>& wilds, size_t entry) {
  // Column 0 of an entry is the row on the reel and column 1 is the reel, so an entry without a
  // column 1 gives no place.
  auto reel = wilds.Has(entry, 1) ? Slot::instance->ReelAt(wilds(entry, 1)) : nullptr;
  return reel ? std::optional(reel->GetIndexPosition(wilds(entry, 0))) : std::nullopt;
}

void ReleaseReels() {
  if (Slot::instance) Slot::instance->waitingForResult = false;
}

}  // namespace

// ---- Several

void RandomWilds::OnEnabled() {
  Slot::OnShowRandomWilds.Add(this, &RandomWilds::Begin);
  Slot::OnSpinDone.Add(this, [this](std::int64_t, std::int64_t) { OnSpinDone(); });
  Slot::OnSpinBegin.Add(this, [this](const SlotWinDataPtr&) { OnSpinBegin(); });
}

void RandomWilds::OnDisabled() {
  Slot::OnShowRandomWilds.RemoveAllOf(this);
  Slot::OnSpinDone.RemoveAllOf(this);
  Slot::OnSpinBegin.RemoveAllOf(this);
}

void RandomWilds::Begin() {
  // Without the background the whole show is skipped and no wild is dropped, yet the reels must
  // still be released or they would go on waiting.
  if (!PreAnimBg) return ReleaseReels();
  counter = counterBig = 0;
  PreAnimBg->SetAlpha(0);
  PreAnimBg->GetObject().SetActive(true);
  Tween::Fade(PreAnimBg, 0.7f, FadeSeconds).OnDone({this, &RandomWilds::FlyFigure});
}

void RandomWilds::FlyFigure() {
  PlayAll(PreAnimSoundNames);
  if (!PreAnimSprite) return AnnounceNext();
  PreAnimSprite->place.SetLocalPosition(PreAnimFromPoint);
  PreAnimSprite->SetActive(true);
  // Takes 2.4 seconds: 0.7 in, 1 at rest and 0.7 out.
  Sequence(this)
      .Append(Tween::MoveLocal(PreAnimSprite, PreAnimToPoint, FlightSeconds))
      .Wait(1)
      .Append(Tween::MoveLocal(PreAnimSprite, PreAnimFromPoint, FlightSeconds))
      .OnDone([this] {
        PreAnimSprite->SetActive(false);
        AnnounceNext();
      });
}

void RandomWilds::AnnounceNext() {
  auto answer = Slot::instance->SpinResponse;
  if (!answer) return End();
  bool isBig = counterBig < answer->randomWildsBig.size();
  if (!isBig && counter >= answer->randomWilds.Rows()) return End();
  // The counter moves on before the place is checked, so an entry that is off the machine is
  // skipped rather than tried again. With one big and two small wilds the calls take big 0, small
  // 0 and small 1, and the fourth reaches End.
  auto place = isBig ? PlaceOf(answer->randomWildsBig[counterBig++], 0) : PlaceOf(answer->randomWilds, counter++);
  if (!place) return AnnounceNext();

  auto sign = isBig ? BigSymbolPreAnim : SymbolPreAnim;
  if (sign) {
    PutOnMachine(*sign, *place);
    sign->SetActive(true);
    PlayAll(SymbolPreAnimSoundNames);
  }
  After(sign ? DelayBetweenSymbols : 0, this, [=, this] {
    if (sign) sign->SetActive(false);
    // AnnounceNext stays outside the guarded part, since the chain has to reach End for the reels
    // to be released.
    Guard("dropping a wild", [&] { Drop(isBig, *place); });
    AnnounceNext();
  });
}

void RandomWilds::Drop(bool isBig, Vec2 place) {
  Slot& slot = *Slot::instance;
  auto wild = Object::Copy(isBig ? BigRandomWildSymbol : RandomWildSymbol, slot.GetObject());
  wild->place.SetLocalPosition(place);
  wild->SetActive(true);
  SlotSounds::Play(AnimSoundName);
  if (!isBig) return _wilds.push_back(wild);
  // AnnounceNext has already raised counterBig, so the entry of this wild is the one before it.
  slot.instatiedRandomBigSymbols.push_back({.randObject = wild,
                                            .position = slot.SpinResponse->randomWildsBig[counterBig - 1],
                                            .symbolIndex = static_cast<int>(counterBig - 1),
                                            .animSoundName = AnimSoundName});
}

void RandomWilds::End() {
  Tween::Fade(PreAnimBg, 0, FadeSeconds).OnDone({this, [this] { PreAnimBg->GetObject().SetActive(false); }});
  // The reels do not wait for the background to fade.
  ReleaseReels();
}

// The grid shows the wilds now.
void RandomWilds::OnSpinDone() {
  for (auto& wild : std::exchange(_wilds, {}))
    if (wild) wild->Destroy();
  Slot::instance->PreventSpreadSymbol = true;
}

void RandomWilds::OnSpinBegin() {
  Slot::instance->PreventSpreadSymbol = false;
  // An entry leaves the list once its object is gone. One marked notRemoveOnSpin is not destroyed
  // here and so stays listed for as long as its object lives.
  std::erase_if(Slot::instance->instatiedRandomBigSymbols, [](BigRandomSymbol& big) {
    if (!big.notRemoveOnSpin && big.randObject) big.randObject->Destroy();
    return !big.randObject;
  });
}

// ---- One

void SimpleRandomWild::OnEnabled() {
  Slot::OnShowSimpleRandomWild.Add(this, &SimpleRandomWild::OnShow);
}

void SimpleRandomWild::OnDisabled() {
  Slot::OnShowSimpleRandomWild.RemoveAllOf(this);
}

void SimpleRandomWild::OnShow(const objectLogic::Position& cell) {
  if (!Slot::instance || !Slot::instance->IsInOneOf(AllowedModes)) return;
  After(AnimationDelay, this, [this, cell] {
    // An error in the drop is caught so that ReleaseReels below still runs.
    try {
      Drop(cell.row, cell.col);
    } catch (const std::exception& error) {
      log::Error("SimpleRandomWild: Error showing RandomWild!!! ex -> " + ExceptionText(error));
    }
    ReleaseReels();
  });
}

void SimpleRandomWild::Drop(int row, int reelKey) {
  auto reel = Slot::instance->ReelAt(reelKey);
  if (!reel) return;
  auto wild = Object::Copy(RandomWildPrefab, GetObject());
  PutOnMachine(*wild, reel->GetIndexPosition(row) + Vec2{0, randomWildOffsetY});
  wild->SetActive(true);
  if (!SoundName.empty()) SlotSounds::Play(SoundName);

  auto animator = wild->Get<Animator>();
  if (animator) animator->SetTrigger("playwin");
  // Timed on the copy itself, by the length of its intro clip, or one second when it has no
  // animator.
  After(animator ? Utils::GetAnimationDuration(animator, IntroAnimationName) : 1, wild, [wild] { wild->Destroy(); });
  // The landing is told on its own clock, apart from the length of the clip; a negative time
  // counts as 0.
  After(std::max(randomWildLandTimout, 0.f), this, [] { OnRandomWildLanded(); });
}
