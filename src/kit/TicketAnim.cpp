/*
 * Launches 13 copies of the prefab, 0.15 s apart, which jump to the target's position and shrink
 * away with a sound.
 */
#include "kit/TicketAnim.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(TicketAnim);

namespace {
constexpr float JumpHeight = 50;  // half a unit of a machine's world
}

void TicketAnim::StartEffect(Ref<Object> target) {
  try {
    // Read once: the tickets fly to where the target stood at the start, even if it moves later.
    Vec2 destination = target->place.WorldPosition();
    Every({.every = 0.15, .times = 13}, this, [this, destination] {
      // The tickets are children of this object, so the 3 s before it is destroyed must outlast
      // the last one's jump of 1.3 s and shrinking of 0.2 s.
      Launch(destination);
    }).OnComplete({this, [this] { After(3, this, [this] { GetObject().Destroy(); }); }});
  } catch (const std::exception& error) {
    log::Warning(std::string("error on TicketAnim > ex: ") + error.what());
  }
}

void TicketAnim::Launch(Vec2 destination) {
  auto ticket = Object::Copy(ticketPrefab, GetObject());
  ticket->SetActive(true);
  Tween::JumpWorld(ticket, destination, JumpHeight, 1, 1.3).OnDone([ticket] { Land(ticket); });
}

void TicketAnim::Land(const Ref<Object>& ticket) {
  try {
    Tween::Scale(ticket, 0, 0.2);
    Utils::PlaySound("hover", "Sounds/boop");
  } catch (const std::exception& error) {
    log::Warning(std::string("error on TicketAnim DOJUMP complete> ex: ") + error.what());
  }
}
