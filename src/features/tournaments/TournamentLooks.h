// What the tournaments' screens show alike.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"

namespace TournamentLooks {

std::string OwnId();  // as standings name the player
bool IsLocked(int unlockLevel);
void ShowFace(const Ref<Image>& image, const std::string& picture, bool isOwn);
void GoToMachine(int id);  // fetches it first, if need be

}  // namespace TournamentLooks
