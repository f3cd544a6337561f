// The server's own advertisement at the side of a screen.
//
//   ShowSideAdvert(sideBarImage);
//   if (auto advert = SideAdvert()) GameUtils::OpenGameActionByType(advert->action);
#pragma once

#include "core/Names.h"
#include "engine/drawing/Graphic.h"
#include "records/design/LobbyDesign.h"

Shared<objectLogic::advertising> SideAdvert();  // may be none
void ShowSideAdvert(const Ref<Image>& image);   // it stays hidden until the picture has come
