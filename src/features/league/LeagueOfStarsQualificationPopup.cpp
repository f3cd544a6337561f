/*
 * Shows the invitation to a new league and passes the player's choice on. The background's address
 * comes from the design section under the new protocol, and from the pop-up's data under the old
 * one. Either button closes the pop-up, but confirm alone first answers the dialog with true.
 */
#include "features/league/LeagueOfStarsQualificationPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/league/LeagueOfStarsModel.h"
#include "kit/Collect.h"
#include "records/design/DesignSections.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(LeagueOfStarsQualificationPopup);

void LeagueOfStarsQualificationPopup::initPopup(const AnyData& data) {
  try {
    Show(_popupAnimator, _backgroundImage, BackgroundFor(data));
    for (const auto& button : {_closeButton, _confirmButton})
      button->OnPress.Add(this, [this, button] { OnPress(button); });
  } catch (const std::exception& failure) {
    log::Error("{0}: Error showing qualification popup! ex -> {1}", ClassName(*this), failure.what());
    DestroyPopup();
  }
}

LeaguePopup::Background LeagueOfStarsQualificationPopup::BackgroundFor(const AnyData& data) {
  // Without a complaint, a failed download isn't logged by Show.
  if (LeagueOfStarsModel::UsesNewAPI()) return {.url = Design().qualificationPopupBackgroundURL};
  auto design = data.As<objectLogic::LeagueDesign>();
  return {.url = design ? design->qualificationPopupURL : "",
          .complaint = "LeagueOfStarsQualificationPopup: Couldn't download background image!!!"};
}

void LeagueOfStarsQualificationPopup::OnPress(const Ref<VoraButton>& button) {
  // Both buttons are locked before the animation starts, so a second press can't answer twice.
  SetButtonsInteractable({_closeButton, _confirmButton}, false);
  After(Utils::DoPressAnimation(Ref<Button>(button)), this, [this, button] {
    if (button == _confirmButton) DialogResponse(true);
    ClosePopup();
  });
}
