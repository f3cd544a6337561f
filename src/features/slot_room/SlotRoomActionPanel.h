// Opens beside another player's bubble: like, poke, profile. Each gesture can be sent once in five minutes.
#pragma once

#include "core/Names.h"
#include "engine/basics/Clock.h"
#include "engine/motion/Job.h"
#include "engine/widgets/Widgets.h"

class SlotBubble;
class SlotRoomController;

class SlotRoomActionPanel : public Component {
 public:
  // Value-initialised, so both begin at the clock type's zero time until a gesture is recorded.
  UtcTime LastLike{}, LastPoke{};

  void SetController(const Ref<SlotRoomController>& room) { _roomController = room; }
  // Decides by isOpen alone, so calling it twice leaves the panel as it was.
  void ToggleActionPanel() { isOpen ? Close() : Open(); }
  void Close();
  bool IsOpen() const { return isOpen; }

 private:
  void Open();
  void OnLike();
  void OnPoke();
  void OnProfile();
  // The gesture comes in as a member function of SlotBubble, so several buttons can share this one
  // path and differ only in the pointer.
  void Choose(const Ref<Button>& area, void (SlotBubble::*action)());

  Ref<FadeGroup> _choices;
  Ref<Button> _like, _poke, _profile;
  Ref<Object> ForbidenLike, ForbidenPoke;
  Ref<SlotRoomController> _roomController;
  bool isOpen = false;
  Job _closing;
  BOOST_DESCRIBE_CLASS(SlotRoomActionPanel, (Component), (), (),
                       (OnLike, OnPoke, OnProfile, _choices, _like, _poke, _profile, ForbidenLike, ForbidenPoke))
};
