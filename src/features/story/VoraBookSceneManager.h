// Keeps hands off the story book while it opens, and leaves it: back to the lobby, or into a machine.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Job.h"

class LobbySlotIcon;

namespace VoraStoryBook {

class VoraBookSceneManager : public Designed {
 public:
  void Unload(int gameId, const Ref<LobbySlotIcon>& tile);
  void ChangeToLobby();
  void OnClick_MoveToLobby() { ChangeToLobby(); }
  void SetCanvasInteractable(bool state);
  bool IsCanvasInteractable() const { return bookCanvasGroup->interactable; }

 private:
  void OnStart() override;

  Ref<FadeGroup> bookCanvasGroup;
  Job _opening;
  BOOST_DESCRIBE_CLASS(VoraBookSceneManager, (Designed), (OnClick_MoveToLobby), (), (bookCanvasGroup))
};

}  // namespace VoraStoryBook
