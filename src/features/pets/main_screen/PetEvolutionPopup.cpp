/*
 * Plays a pet's evolution and then sums up what it gained. initPopup hides the confirm button,
 * asks for the pet's artwork and fills in the texts; when the artwork arrives the intro runs, and
 * ShowSummary follows after a fixed delay. Without artwork ShowSummary comes straight away. It
 * alone brings the button back, whose press leads to ClosePopup and the outro. The numbers told
 * are read from the service, not from the popup's own data.
 */
#include "features/pets/main_screen/PetEvolutionPopup.h"

#include "core/Replaced.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "features/pets/PetsService.h"
#include "sound/VoraSoundManager.h"
#include "ui/Utils.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetEvolutionPopup);

namespace {

// From 1.5 to 2, the first placeholder gets the gain, 0.5, and the second the new value, 2.
std::string TellGrowth(const std::string& text, float before, float after) {
  return Replaced(
      Replaced(text, PetsFeatureDesign::EVOLUTION_POPUP_DYNAMIC_VALUE_FIRST, ToText(after - before, "0.##")),
      PetsFeatureDesign::EVOLUTION_POPUP_DYNAMIC_VALUE_SECOND, ToText(after, "0.##"));
}

}  // namespace

void PetEvolutionPopup::initPopup(const AnyData& data) {
  auto pet = data.As<UserPetData>();
  if (!pet) return DestroyPopup();
  // Scaled to nothing and switched off until ShowSummary, so the button cannot be pressed in the
  // middle of the intro.
  _confirmButton->GetObject().Parent()->place.SetLocalScale(0);
  _confirmButton->SetInteractable(false);
  _confirmButton->OnPress.Add(this, &PetEvolutionPopup::ClosePopup);
  New<GetAdditionalPetAssetsCommand>()
      ->WithPet(pet->petId)
      .With({this, &PetEvolutionPopup::OnPetAdditionalAssetsLoadedHandler})
      .Execute();
  SetPetAttributesTexts();
  PlayMusic(_evolutionBackgroundMusic, GetObject());
  PlayEffect(_evolutionSound);
}

// What the pet was promised for its next level before the answer is what it has now.
void PetEvolutionPopup::SetPetAttributesTexts() {
  auto* texts = Service().GetPetAttributesTexts();
  auto &before = Service().PreviousClientData, &now = Service().PreviousClientDataNextLevel;
  if (!texts || !before || !now) return log::Error("PetEvolutionPopup: Couldn't get pet's attributes texts!");
  auto& pet = Service().SelectedPet;
  _petTrickHeadlineText->Set(texts->EvolutionPopupTrickHeadlineText);
  _petTrickDescriptionText->Set(TellGrowth(texts->EvolutionPopupTrickDescriptionText, before->trick, now->trick));
  _petPerkHeadlineText->Set(texts->EvolutionPopupPerkHeadlineText);
  _petPerkDescriptionText->Set(TellGrowth(texts->EvolutionPopupPerkDescriptionText, before->perk, now->perk));
  // The pet already has its new form here: 2 means that it came from 1, and any other value takes
  // the second text.
  _evolutionStampsRarityText->Set(pet->evolution == 2 ? texts->EvolutionPopupFirstEvoStampsRarityText
                                                      : texts->EvolutionPopupSecondEvoStampsRarityText);
  // Going from 120 to 180 minutes tells of 60 and 180.
  _evolutionActivationTimeText->Set(
      TellGrowth(texts->EvolutionPopupActivationTimeText, Service().PreEvolutionMaxMinutes, pet->maxMinutes));
}

void PetEvolutionPopup::OnPetAdditionalAssetsLoadedHandler(Ref<AdditionalPetAssets> assets) {
  // The player still needs the button to leave, so missing assets skip the intro but not the
  // summary.
  if (!assets) return ShowSummary();
  _petPlatformImage->SetSprite(assets->_petPlatformSprite);
  auto show =
      Service().SelectedPet->evolution == 2 ? assets->_petEvolution1to2Prefab : assets->_petEveolution2to3Prefab;
  if (show) Object::Copy(show, _petEvolutionContainer);
  StartIntroAnimation();
}

void PetEvolutionPopup::StartIntroAnimation() {
  Get<Animator>()->SetTrigger(START);
  _perksAndTricksSummaryAnimator->SetTrigger("Reset");
  After(SUMMARY_INTRO_DELAY_DURATION, this, {this, &PetEvolutionPopup::ShowSummary});
}

void PetEvolutionPopup::ShowSummary() {
  _perksAndTricksSummaryAnimator->SetTrigger(SUMMARY);
  Tween::Scale(_confirmButton->GetObject().Parent(), 1, 0.5).Ease(Ease::InOutBounce);
  _confirmButton->SetInteractable(true);
}

void PetEvolutionPopup::ClosePopup() {
  // Off first, as a second press during the press animation would start the outro twice.
  _confirmButton->SetInteractable(false);
  After(Utils::DoPressAnimation(Ref<Button>(_confirmButton)), this,
        [this] { DestroyAfterOutro(Get<Animator>(), "Popup_FromTop_Outro"); });
}

}  // namespace Vora::Pets
