#include "ui/PopupBase.h"

#include "engine/content/Describe.h"
#include "engine/drawing/Renderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "ui/AutoSpin.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

namespace UIlogic {

REGISTER_COMPONENT(PopupBase);

// ---- The end

void PopupBase::DestroyPopup() {
  if (!World::IsRunning() || _isEnding) return;
  _isEnding = true;
  Renderer::LetFade(GetObject());
  _timerGuid.Kill();
  ReportEnd();
  if (PopupData) PopupData->OnDestroyedAction.Invoke();
  _isDestroyed = true;
  GetObject().Destroy();  // only now: from here on references to it are absent, and its own listeners deaf
}

void PopupBase::ReportEnd() {
  PopupManager::ClearSpawnObj(GetObject());
  PopupManager::RemoveExistingPopup(PopupData);
  OnPopupEnd(popupName, *this);
}

void PopupBase::MarkAsDestroyed() {
  if (World::IsRunning()) ReportEnd();
}

// Its object may have gone with its canvas, its parent or its scene.
void PopupBase::OnDestroyed() {
  Guard("removing a pop-up", [this] { OnRemoved(); });
  if (!_isEnding) Guard("ending a pop-up", [this] { DestroyPopup(); });
  PopupBase::DestroyPopup();  // in case the pop-up's own way to end got stuck
}

void PopupBase::OnExit() {
  DestroyPopup();
  Utils::PlaySound("press");
}

void PopupBase::DestroyAfterOutro(const Ref<Animator>& animator, const std::string& outroClip,
                                  Action<> insteadOfEnding) {
  if (_outro) return;
  if (animator) animator->SetTrigger(END);
  if (!insteadOfEnding) insteadOfEnding = {this, &PopupBase::DestroyPopup};
  float seconds = Utils::GetAnimationDuration(animator, outroClip);
  if (blackBG_Object) Tween::Fade(blackBG_Object->GetOrAdd<FadeGroup>(), 0, seconds).Ease(Ease::Linear);
  _outro = After(seconds, this, insteadOfEnding);
}

// ---- Time

void PopupBase::RunTimeout(float seconds, Action<> callback) {
  After(seconds, this, std::move(callback));
}

void PopupBase::CheckForAutoClose(const std::string& name) {
  _timerGuid = LeaveByItself(*this, {this, &PopupBase::ClosePopup}, name);
}

// ---- The background

void PopupBase::SetBlackBG(Ref<Object> background) {
  blackBG_Object = background;
  background->MoveFirst();
}

}  // namespace UIlogic
