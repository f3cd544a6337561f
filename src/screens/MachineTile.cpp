/*
 * Shows a machine's name and picture and passes its id on when tapped.
 */
#include "screens/MachineTile.h"

#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "records/MachineCatalogue.h"
#include "services/Pictures.h"

REGISTER_COMPONENT(MachineTile);

void MachineTile::BindData(const objectLogic::Slot& machine, Parts) {
  _caption->Set(machine.name);
  if (auto icon = Resources::Find<Sprite>("General/icon_" + machine.id)) _picture->SetSprite(icon);
  if (!machine.image.empty()) Utils::DownloadImageFromUrl(machine.image, _picture, {}, false);
  // The id is captured by copy, so a later tap needs no live machine record.
  _button->OnPress.Add(this, [this, id = machine.id] { selectedGameAction(id); });
}
