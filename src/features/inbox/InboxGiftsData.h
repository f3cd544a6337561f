// Beside the lobby's inbox button: recounts its badge when a push or a link has brought a gift.
#pragma once

#include "core/Names.h"
#include "engine/scene/Object.h"

class InboxGiftsData : public Component {
 public:
  void UpdateNotifications();

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

  BOOST_DESCRIBE_CLASS(InboxGiftsData, (Component), (), (), ())
};
