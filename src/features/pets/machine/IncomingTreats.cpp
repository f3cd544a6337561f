/*
 * Lets a won treat fly to the pet and then runs the command's callback. Each command waits until
 * the shared _inTheAir is free, after which its Fly calls Launch to turn the room up and copy the
 * template, and starts the animation towards the room's target.
 */
#include "features/pets/machine/IncomingTreats.h"

#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "features/pets/machine/PetsRoomSwitch.h"
#include "ui/PopupManager.h"

namespace Vora::Pets {

REGISTER_COMPONENT(CookieIncomingExperience);

void CookieIncomingExperience::PlayAnimation(const Ref<Object>& target, Action<> completed, Action<> reached,
                                             bool destroyOnCompletion) {
  Fly(target, target->IsActiveInScene(), reached, [=, this] {
    // The callback runs before the object is destroyed. Its destruction frees _inTheAir for the
    // next treat.
    completed();
    if (destroyOnCompletion) GetObject().Destroy();
  });
}

void IncomingTreatCommand::InternalExecute() {
  if (_inTheAir)
    After(0.2, nullptr, {this, &IncomingTreatCommand::InternalExecute});
  else
    Fly();
}

Ref<Object> IncomingTreatCommand::Launch(const std::string& templateName, bool isCookie) {
  constexpr double LongestFlight = 2.5;
  auto room = PetsRoomSwitch::Instance;
  // Set before the room is checked, so the callback also runs without a room, then with no delay.
  // With one, it runs after 2.5 seconds at the latest; Complete takes the callback out, so a later
  // call finds none.
  After(room ? LongestFlight : 0, nullptr, {this, &IncomingTreatCommand::Complete});
  if (!room) return {};
  room->TogglePanel();
  room->GetPetRoomController()->ToggleCookieButtonAnimator(isCookie);
  return _inTheAir =
             Object::Copy(Resources::LoadTemplate(templateName), PopupManager::GetCanvas(PopupType::MainCanvas));
}

Ref<Object> IncomingTreatCommand::Target() {
  return PetsRoomSwitch::Instance->GetPetRoomController()->GetIncomingPrizesTarget();
}

void HandleIncomingCookieCommand::Fly() {
  // Target() reads the room without a check, so it is asked only after Launch has returned
  // something.
  if (auto cookie = Launch("Prefab/Pets/CookieIncomingExperience", true))
    cookie->Get<CookieIncomingExperience>()->PlayAnimation(Target(), {this, [this] { Complete(); }});
}

void HandleIncomingJuiceCommand::Fly() {
  if (auto juice = Launch("Prefab/Pets/juiceIncomingExperience", false))
    juice->Get<JuiceIncomingExperience>()
        ->WithAnimationCompleteCallback({this, [this] { Complete(); }})
        .PlayAnimation(Target());
}

}  // namespace Vora::Pets
