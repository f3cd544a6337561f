// Shows the pet turning into its next form, then what that has brought. Its data is the pet.
#pragma once

#include "features/pets/PetAssets.h"
#include "ui/PopupBase.h"

namespace Vora::Pets {

// Popup that goes from initPopup through an intro to the summary, and closes by its confirm
// button. The steps in between run from callbacks: first the arrival of the assets, then a delay.
class PetEvolutionPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 protected:
  // Answers on removal rather than on the press, and with true in every case, so the answer tells
  // nothing of how the popup ended.
  void OnRemoved() override { DialogResponse(true); }

 private:
  static constexpr const char* SUMMARY = "Summary";
  // Seconds from the start of the intro to the summary; a longer intro would be overlapped by it.
  static constexpr double SUMMARY_INTRO_DELAY_DURATION = 6;

  void SetPetAttributesTexts();
  void OnPetAdditionalAssetsLoadedHandler(Ref<AdditionalPetAssets> assets);
  void StartIntroAnimation();
  void ShowSummary();

  Ref<Object> _petEvolutionContainer;
  Ref<VoraButton> _confirmButton;
  Ref<Image> _petPlatformImage;
  Ref<Text> _petTrickHeadlineText, _petTrickDescriptionText, _petPerkHeadlineText, _petPerkDescriptionText;
  Ref<Text> _evolutionStampsRarityText, _evolutionActivationTimeText;
  Ref<Animator> _perksAndTricksSummaryAnimator;
  SoundControlPtr _evolutionBackgroundMusic, _evolutionSound;
  BOOST_DESCRIBE_CLASS(PetEvolutionPopup, (PopupBase), (), (),
                       (_petEvolutionContainer, _confirmButton, _petPlatformImage, _petTrickHeadlineText,
                        _petTrickDescriptionText, _petPerkHeadlineText, _petPerkDescriptionText,
                        _evolutionStampsRarityText, _evolutionActivationTimeText, _perksAndTricksSummaryAnimator,
                        _evolutionBackgroundMusic, _evolutionSound))
};

}  // namespace Vora::Pets
