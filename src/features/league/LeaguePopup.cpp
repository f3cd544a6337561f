#include "features/league/LeaguePopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "records/design/DesignSections.h"
#include "records/design/ManagerDesignUnity.h"
#include "services/Pictures.h"
#include "shell/scenes/MainCanvas.h"

using objectLogic::ManagerDesignUnity;

REGISTER_COMPONENT(LeaguePopup);

const Vora::Features::LeagueOfStars::LeagueOfStarsDesign& LeaguePopup::Design() {
  return ManagerDesignUnity::Current(&ManagerDesignUnity::LeagueOfStarsDesign);
}

void LeaguePopup::Show(const Ref<Animator>& animator, const Ref<Image>& image, const Background& background) {
  _animator = animator;
  Action<bool> appear(this, [this, complaint = background.complaint](bool hasCome) {
    if (!hasCome && !complaint.empty()) log::Error(complaint);
    CoverScreen(false);
    if (_animator) _animator->SetTrigger(START);
  });
  if (background.url.empty()) return appear(true);
  CoverScreen(true);
  Guard("fetching the league's background",
        [&] { Utils::DownloadImageFromUrl(background.url, image, appear, true, background.notModifiedCounts); });
}

void LeaguePopup::CloseAnd(Action<> then) {
  DestroyAfterOutro(_animator, "Popup_ScaleUpWithRotation_Outro", {this, [this, then] {
                                                                     then();
                                                                     DestroyPopup();
                                                                   }});
}

void LeaguePopup::OnDisabled() {
  CoverScreen(false);
  std::exchange(DialogResponseObj, {})(std::string(ClassName(*this)));
}

void LeaguePopup::CoverScreen(bool isCovered) {
  if (std::exchange(_coversScreen, isCovered) == isCovered) return;
  if (auto fade = Get<FadeGroup>()) fade->SetAlpha(isCovered ? 0 : 1);
  if (MainCanvas::instance) MainCanvas::instance->ShowHideLoadingScreen(isCovered);
}
