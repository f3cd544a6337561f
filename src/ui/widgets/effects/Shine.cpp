/*
 * Moves a light across a picture by changing a number in its material frame by frame, and repeats
 * this, or a pulse in size, on timers. The component's timers call Shine and Scale; Shine goes
 * through ShineUtil, which finds the material, puts it on the object and starts the routine that
 * moves the light.
 */
#include "ui/widgets/effects/Shine.h"

#include "core/log.h"
#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/motion/Tween.h"
#include "ui/UIRestrictionsEvents.h"

REGISTER_COMPONENT(ScaleShineByTime);

// ---- ShineUtil

void ShineUtil::ShineOnGameObject(const Ref<Object>& object, float width, float duration, const std::string& path) {
  // Which component it is doesn't matter for the picture: it only owns the routine.
  auto behaviour = object->Get<Component>();
  if (!behaviour) return log::Warning("{0} has no component that could shine", object->name);
  ShineOnMono(behaviour, width, duration, path);
}

void ShineUtil::ShineOnMono(const Ref<Component>& behaviour, float width, float duration, const std::string& path) {
  // Two sweeps at once would both move the light. This ends the component's other routines as
  // well.
  Routines::StopAll(behaviour.Get());
  auto material = CreatMaterial(path);
  if (!material) return;
  AssignMaterial(behaviour->GetObject(), material);
  material->Set("_ShineWidth", width);
  Start(behaviour, ShineRoutine(material, duration));
}

std::shared_ptr<Material> ShineUtil::CreatMaterial(const std::string& path) {
  auto material = Resources::Find<Material>(path);
  if (!material) log::Warning("Did not find Material {0}", path);
  return material;
}

void ShineUtil::AssignMaterial(const Ref<Object>& object, const std::shared_ptr<Material>& material) {
  Ref<Graphic> shown = object->Get<SpriteRenderer>();
  if (!shown) shown = object->Get<Image>();
  if (!shown) return log::Warning("cannot get the render or image component!");
  shown->material = material;
}

Routine ShineUtil::ShineRoutine(std::shared_ptr<Material> material, float duration) {
  if (!material) {
    log::logMsg(LogLevel::Log, "there is no material parameter!");
    co_return;
  }
  // With a duration of 0.2, the light stands at 0.05 / 0.2 = 0.25 after 0.05 seconds. A duration
  // of 0 isn't divided by.
  for (float passed = 0; passed <= duration; passed += static_cast<float>(Clock::Delta())) {
    material->Set("_ShineLocation", duration > 0 ? passed / duration : 0);
    co_await NextFrame();
  }
  // The last step leaves the light at or short of 1, where it would stay visible to later readers
  // of the number.
  material->Set("_ShineLocation", 0.f);
}

// ---- ScaleShineByTime

void ScaleShineByTime::OnEnabled() {
  if (isUiRestrict)
    UIRestrictionsEvents::OnUnlockedOrLockedUI.Add(this, &ScaleShineByTime::UnlockedOrLockedUIRestriction);
}

// Doesn't ask isUiRestrict, which may have been changed since OnEnabled.
void ScaleShineByTime::OnDisabled() {
  UIRestrictionsEvents::OnUnlockedOrLockedUI.Remove(this, &ScaleShineByTime::UnlockedOrLockedUIRestriction);
}

void ScaleShineByTime::OnStart() {
  // Must be read before the first pulse changes it, as each pulse returns to it.
  orginalScale = GetPlace().LocalScale();
  StartMethods();
}

void ScaleShineByTime::StartMethods() {
  ShineReapet();
  ScaleReapet();
}

void ScaleShineByTime::ShineReapet() {
  if (!useShineShader) return;
  if (shineReapetEachX <= 0) return Shine();
  Every({.every = static_cast<double>(shineReapetEachX)}, this, {this, &ScaleShineByTime::Shine});
}

// Asks useShineShader at each turn, because locking clears it but leaves the timer running.
void ScaleShineByTime::Shine() {
  if (useShineShader && !shaderName.empty())
    ShineUtil::ShineOnGameObject(GetObject(), shineShaderWidth, shineShaderSpeed, "Shaders/" + shaderName);
}

void ScaleShineByTime::ScaleReapet() {
  if (!useScale) return;
  // Without a repeat time there is a single pulse, and it doesn't wait for the delay.
  if (scaleRepeatEachX <= 0) return Scale();
  Every({.every = static_cast<double>(scaleRepeatEachX), .first = delay}, this, {this, &ScaleShineByTime::Scale});
}

void ScaleShineByTime::Scale() {
  // Starts when the growth is done: with both speeds at 0.5, a pulse takes a second.
  auto goBack = [this] { Tween::Scale(GetObject(), orginalScale, scaleOutSpeed); };
  Tween::Scale(GetObject(), scaleIn, scaleInSpeed).OnDone({this, goBack});
}

void ScaleShineByTime::UnlockedOrLockedUIRestriction(bool isUnlocked) {
  if (!isUiRestrict) return;
  useShineShader = isUnlocked;
  if (!isUnlocked) return;
  ShineReapet();
  ScaleReapet();
}
