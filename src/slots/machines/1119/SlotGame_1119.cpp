/*
 * Runs the machine's opening: the loading screen goes, the title plays, the slot is made ready
 * shortly after, and the intro sounds follow one another by timers.
 */
#include "slots/machines/1119/SlotGame_1119.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "shell/scenes/MainCanvas.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotSounds.h"

REGISTER_COMPONENT(SlotGame_1119);

void SlotGame_1119::OnSceneStart() {
  if (MainCanvas::instance) MainCanvas::instance->ShowHideLoadingScreen(false);
  GetObject().Find("Title")->Get<Animator>()->SetTrigger("Intro");
  After(0.1, this, [this] { slot->SetSlotReady(); });  // not by the title's clip: a sale may have taken its place
}

void SlotGame_1119::OnPlayIntroSounds() {
  SlotSounds::Play(SOUNDS_NAMES::bgMusic);
  // When a feature opens the machine, only the music is heard.
  if (OpensWithFeature()) return;
  SlotSounds::Play(SOUNDS_NAMES::spreadedWild);
  SlotSounds::Play("win7");
  After(0.75, this, [this] {
    SlotSounds::Play(SOUNDS_NAMES::welcome);
    // Counted from the welcome, so this second win7 comes 3.25 seconds after the first.
    After(2.5, this, [] { SlotSounds::Play("win7"); });
  });
}
