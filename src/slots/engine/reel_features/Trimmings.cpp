/*
 * Emits particles from a list of places in turn, puts a picture back when its object is hidden,
 * and lets three counters creep upward with their values kept in the preferences. The components
 * share no state; they work from their own start, frame and disable hooks.
 */
#include "slots/engine/reel_features/Trimmings.h"

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "slots/engine/SlotCredits.h"

REGISTER_COMPONENT(ParticleShare);
REGISTER_COMPONENT(ResetAnimationSprite);
REGISTER_COMPONENT(PrefabUGIUSpin);
REGISTER_COMPONENT(Scatters);

namespace {

constexpr const char* ScatterKeys[] = {"Scatter5", "Scatter6", "Scatter7"};

}  // namespace

void ParticleShare::OnFrame() {
  size_t count = std::min(emitTransforms.size(), emitters.size());
  if (count == 0) return;
  auto& from = emitTransforms[emitIndex % count];
  // The index moves on here, after both lookups have used it, so a pair with an empty reference
  // costs one frame and does not hold up the rest.
  auto& emitter = emitters[emitIndex++ % count];
  if (!from || !emitter) return;
  emitter->GetPlace().SetWorldPosition(from->place.WorldPosition());
  emitter->GetPlace().SetWorldRotation(from->place.WorldRotation());
  emitter->GetPlace().SetLocalScale(from->place.LocalScale());
  emitter->Emit(emitAmount);
}

void ParticleShare::OnDisabled() {
  for (auto& emitter : emitters)
    if (emitter) emitter->Clear();
}

void ResetAnimationSprite::OnStart() {
  _renderer = Get<SpriteRenderer>();
  if (_renderer) _first = _renderer->sprite;
}

void ResetAnimationSprite::OnDisabled() {
  if (_renderer) _renderer->sprite = _first;
}

void Scatters::OnStart() {
  auto machine = World::Find("SlotMachine");
  auto credits = machine ? machine->Get<SlotCredits>() : nullptr;
  if (!credits || !credits->persistant) return;
  // Without the flag the counters stay at their reset values.
  for (size_t i = 0; i < scatters.size(); ++i) scatters[i] = Preferences::GetInt(ScatterKeys[i], scatterResets[i]);
}

void Scatters::OnFrame() {
  // Lets through about one frame in 200, so the pace follows the frame rate.
  if (Random::Int(1, 10'000) <= 9950) return;
  ++Random::Pick(scatters);
  for (size_t i = 0; i < scatters.size(); ++i) Preferences::SetInt(ScatterKeys[i], scatters[i]);
}
