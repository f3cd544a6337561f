// Throws a stream of tickets from its own place to a target, then removes its object.
#pragma once

#include "core/Names.h"
#include "engine/scene/Object.h"

class TicketAnim : public Component {
 public:
  void StartEffect(Ref<Object> target);

 private:
  void Launch(Vec2 destination);
  static void Land(const Ref<Object>& ticket);

  Ref<Object> ticketPrefab;

  BOOST_DESCRIBE_CLASS(TicketAnim, (Component), (StartEffect), (), (ticketPrefab))
};
