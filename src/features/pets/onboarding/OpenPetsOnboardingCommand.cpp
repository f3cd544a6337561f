/*
 * Queues the intro video and fetches the pet packages side by side, then opens the egg once all
 * those jobs have ended. The joined job is static, so a second call while it runs fetches nothing
 * anew; a tapped call just waits for the same job. Accepting the hatched pet raises
 * PetHatchedEvent, which was subscribed to before the egg could open and is answered with the
 * naming pop-up.
 */
#include "features/pets/onboarding/OpenPetsOnboardingCommand.h"

#include "core/OfLogin.h"
#include "core/log.h"
#include "engine/platform/VideoPlayer.h"
#include "features/pets/PetsService.h"
#include "kit/AfterGifts.h"
#include "kit/OpenPopupCommand.h"
#include "kit/TourOfTheDay.h"
#include "records/AssetBundleControllerType.h"
#include "screens/VideoPopup.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace Vora::Pets {

namespace {

void ShowVideoPopup(VideoPopup::VideoPopupData video) {
  PopupManager::AddAndShowPopup(Popup::New()
                                    ->WithPrefabResourcePath("Prefab/popups/VideoPopup")
                                    ->WithPopupType(PopupType::PopupCanvas)
                                    ->WithData(std::move(video)));
}

}  // namespace

void OpenPetsOnboardingCommand::ExecuteIfItsTurn() {
  AfterGifts([] {
    // The tour's name is looked at only when onboarding is still due. The result also goes back to
    // AfterGifts, so it must say whether this call took the turn.
    bool isDue = Service().ShouldDoOnboarding() && (IsTourOfTheDay(PopupName) || WasTourOfTheDay(PopupName));
    if (isDue) New<OpenPetsOnboardingCommand>()->Execute();
    return isDue;
  });
}

void OpenPetsOnboardingCommand::InternalExecute() {
  static OfLogin<Job> packages;
  // An untapped call gives way to a running fetch. A tapped one goes on, skips the block below and
  // adds its own continuation to the same job.
  if (IsUpOrComing(PopupName, _isTappedFor) || (packages->IsPending() && !_isTappedFor)) return;
  if (!packages->IsPending()) {
    Events().PetHatchedEvent.AddSingle(&ShowPetNamePopup);
    // The video's job is part of the join, so its pop-up has been requested before the egg is.
    std::vector<Job> jobs{New<OpenPetsVideoCommand>()->Execute()};
    for (auto package : {PackageType::DRAGON, PackageType::FOX, PackageType::PANDA, PackageType::PETS_LOUNGE})
      jobs.push_back(ReferencerProvider::ManagerAssetsBundle()->GetBundleJob(package));
    packages = Job::WhenAll(jobs);
  }
  auto wait = _isTappedFor ? std::optional(PlayerWaits()) : std::nullopt;
  // Without a tap there is no wait to run out, and the egg is requested whenever the packages
  // come. After a tap it is requested only while the player's wait still lasts.
  packages->OnComplete({PresentLogin::Get(), [wait] {
                          if (!wait || !wait->IsOver()) LoadPetHatch(wait.has_value());
                        }});
}

// The egg waits for somebody to name the pet. Who lets a machine spin by itself finds it in the lobby.
void OpenPetsOnboardingCommand::LoadPetHatch(bool isTappedFor) {
  if (neighbours::isAutoSpinning()) return;
  OpenPopupFromPackage({.package = PackageType::PETS_ONBOARDING,
                        .templateName = "PetHatchPopup",
                        .request = Popup::New()->WithName(PopupName)->WithBundleType(PackageType::PETS_ONBOARDING),
                        .wait = isTappedFor ? PopupOpener::Wait::AfterTap : PopupOpener::Wait::Unseen,
                        .isOwed = !isTappedFor});
}

void OpenPetsOnboardingCommand::ShowPetNamePopup() {
  // Drops the subscription first, so one hatching leads to one naming even when no pet is found
  // below.
  Events().PetHatchedEvent.RemoveListener(&ShowPetNamePopup);
  auto pet = Service().FirstUnlockedPet();
  if (!pet) return log::Error("OpenPetsOnboardingCommand: Did not find any unlocked pets for me to select");
  // The request bears the egg's PopupName, and the egg is still up when it raises the event, hence
  // IfOpen::Again.
  OpenPopupFromPackage(
      {.package = PackageType::PETS_ONBOARDING,
       .templateName = "PetNamePopup",
       .request = Popup::New()->WithName(PopupName)->WithBundleType(PackageType::PETS_ONBOARDING)->WithData(pet),
       .ifOpen = PopupOpener::IfOpen::Again,
       .isOwed = true},
      SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT);
}

Job OpenPetsVideoCommand::InternalExecute() {
  auto& design = FeatureDesign();
  if (!design.UsePetsAssetBundleIntroVideo) {
    if (!design.PetOnboardingVideoUrl.empty()) ShowVideoPopup({.Url = design.PetOnboardingVideoUrl});
    _job.Complete();
    return _job;
  }
  // Both outcomes of the fetch end here, and both complete the job; otherwise the join would stay
  // pending and the egg would not come. The pending check keeps a second outcome from queueing the
  // video again.
  Action<bool> end(PresentLogin::Get(), [job = _job](bool hasClip) mutable {
    if (hasClip && job.IsPending()) ShowVideoPopup({.Clip = "Intro"});
    job.Complete();
  });
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByType(
      PackageType::PETS_INTRO_VIDEO,
      [end](AssetPackagePtr package) { end(package && package->OpenForAssets() && VideoPlayer::HasClip("Intro")); }, {},
      {}, false, [end](const auto&) { end(false); });
  return _job;
}

}  // namespace Vora::Pets
