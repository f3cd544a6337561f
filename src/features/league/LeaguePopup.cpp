/*
 * Gives the league's pop-ups a shared entrance and exit. Show keeps the pop-up transparent until
 * its background has arrived or the time for it has run out, and ComeIn then reveals it and starts
 * the intro. When disabled, it reports its class name, by which the service keeps count.
 */
#include "features/league/LeaguePopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "records/design/DesignSections.h"
#include "records/design/ManagerDesignUnity.h"
#include "services/Pictures.h"

using objectLogic::ManagerDesignUnity;

REGISTER_COMPONENT(LeaguePopup);

const Vora::Features::LeagueOfStars::LeagueOfStarsDesign& LeaguePopup::Design() {
  return ManagerDesignUnity::Current(&ManagerDesignUnity::LeagueOfStarsDesign);
}

void LeaguePopup::Show(const Ref<Animator>& animator, const Ref<Image>& image, const Background& background) {
  _animator = animator;
  if (background.url.empty()) return ComeIn();
  _wait.emplace();
  if (auto fade = Get<FadeGroup>()) fade->SetAlpha(0);
  // Timeout and download both end in this job's completion, so ComeIn has a single trigger. It is
  // set up before the fetch, which may never answer.
  Job coming = After(PlayerWaits::ForPicture, this, {});
  coming.OnComplete({this, &LeaguePopup::ComeIn});
  Action<bool> take(this, [coming, complaint = background.complaint](bool hasCome) {
    if (!hasCome && !complaint.empty()) log::Error(complaint);
    Job(coming).Complete();
  });
  Guard("fetching the league's background",
        [&] { Utils::DownloadImageFromUrl(background.url, image, take, true, background.notModifiedCounts); });
}

void LeaguePopup::ComeIn() {
  _wait.reset();
  if (auto fade = Get<FadeGroup>()) fade->SetAlpha(1);
  if (_animator) _animator->SetTrigger(START);
}

void LeaguePopup::ClosePopup() {
  DestroyAfterOutro(_animator, "Popup_ScaleUpWithRotation_Outro");
}

void LeaguePopup::OnDisabled() {
  _wait.reset();
  // Emptied before the call, so disabling the pop-up again doesn't report it twice.
  std::exchange(DialogResponseObj, {})(std::string(ClassName(*this)));
}
