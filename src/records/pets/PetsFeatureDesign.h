// The texts and switches of the pets. What the server leaves out keeps these values.
#pragma once

#include <vector>

#include "records/pets/PetsNotificationsDesign.h"

namespace objectLogic {

// Texts with one number mark its place with {value}; those with two use {value_first} and
// {value_second}. A text that replaces a default needs the same marks, or the number has no place
// to go.
struct PetAttributesTexts {
  std::string TrickHeadlineText = "Big Win <color=#fff608>Booster</color>";
  // The percent sign is part of the text, so the value is a bare number: 15 gives "by 15%".
  std::string TrickDescriptionText = "A chance to increase a random Big Win by <color=#fff608>{value}%</color>";
  std::string PerkHeadlineText = "Extra <color=#08e5ff>Envelopes</color>";
  std::string PerkDescriptionText =
      "Chance to get Extra Envelopes from Spins increased by: <color=#08e5ff>{value}%</color>";
  std::string TrickNextLevelText = "Next Level <color=#fff608>{value}%</color>";
  std::string PerkNextLevelText = "Next Level <color=#08e5ff>{value}%</color>";
  std::string EvolutionPopupTrickHeadlineText = "Big Wins <color=#fff608>Booster</color>";
  std::string EvolutionPopupTrickDescriptionText =
      "A chance to increase a random\nBig Win, increased by <color=#fff608>+{value_first}%</color> ({value_second}%)";
  std::string EvolutionPopupPerkHeadlineText = "Extra <color=#08e5ff>Envelopes</color>";
  std::string EvolutionPopupPerkDescriptionText =
      "Chance to get Extra Envelopes from\nSpins increased by: <color=#08e5ff>+{value_first}% "
      "</color>({value_second}%)";
  // Has no mark to fill: the colours and level 50 are fixed words, so a change of the rule needs a
  // new text.
  std::string EvolutionPopupFirstEvoStampsRarityText =
      "Stamps Rarity <color=#fff608>Black / Pink </color>(at Level 50)";
  // Copies the default above while the object is built. Members are initialised in the order of
  // declaration, so the first text has to stay above this one; a later change to the first does
  // not carry over.
  std::string EvolutionPopupSecondEvoStampsRarityText = EvolutionPopupFirstEvoStampsRarityText;
  // The first value is the gain and the second the new sum: 10 and 30 give "+10 Min. (30 Min.
  // Total)", with the plus sign supplied by the text.
  std::string EvolutionPopupActivationTimeText =
      "Activation Time <color=#fff608>+{value_first} Min. </color>({value_second} Min. Total)";
  BOOST_DESCRIBE_CLASS(PetAttributesTexts, (),
                       (TrickHeadlineText, TrickDescriptionText, PerkHeadlineText, PerkDescriptionText,
                        TrickNextLevelText, PerkNextLevelText, EvolutionPopupTrickHeadlineText,
                        EvolutionPopupTrickDescriptionText, EvolutionPopupPerkHeadlineText,
                        EvolutionPopupPerkDescriptionText, EvolutionPopupFirstEvoStampsRarityText,
                        EvolutionPopupSecondEvoStampsRarityText, EvolutionPopupActivationTimeText),
                       (), ())
};

// The member PetAttributesTexts bears the name of its type, which is why the type is written with
// its full qualification; PetsFeatureDesign does the same with its blocks.
struct PetDesign {
  std::string PetId = "dragon", DefaultPetName = "Ember";
  ::objectLogic::PetAttributesTexts PetAttributesTexts;
  BOOST_DESCRIBE_CLASS(PetDesign, (), (PetId, DefaultPetName, PetAttributesTexts), (), ())
};

struct PetSlotsRoomTexts {
  // The curly apostrophe and the ellipsis are not ASCII, so this file has to stay in an encoding
  // that the compiler reads as such.
  std::string SleepyText = "I’m sleepy…\nGive me Cookies to activate my powers!";
  std::string PlayfulText = "Want to see a Trick?\nThrow me some Cookies";
  std::string EnergizedText = "I’m full.\nLet’s play!";
  std::string PowerJuiceIncomingText = "Juice!\nKeep spinning to get more!";
  std::string CookieIncomingText = "Nice, a cookie!\nSpin to get more!";
  BOOST_DESCRIBE_CLASS(PetSlotsRoomTexts, (),
                       (SleepyText, PlayfulText, EnergizedText, PowerJuiceIncomingText, CookieIncomingText), (), ())
};

struct PetsStoreDesign {
  // With nothing sent, the juice store is on and both sale signs are off.
  bool EnableCookieSaleSign = false, EnableJuiceSaleSign = false, EnableJuiceStore = true;
  std::string CookieSaleSignLeftSideText = "<size=60%>All Cookie\n<size=100%>Offers";
  // The 50% is plain text with no mark in it, so it follows no actual sale; a different discount
  // needs a different text.
  std::string CookieSaleSignRightSideText = "<size=60%>Extra\n<size=100%>50%";
  std::string JuiceSaleSignLeftSideText = "<size=60%>All Juice\n<size=100%>Offers";
  std::string JuiceSaleSignRightSideText = "<size=60%>Extra\n<size=100%>50%";
  BOOST_DESCRIBE_CLASS(PetsStoreDesign, (),
                       (EnableCookieSaleSign, EnableJuiceSaleSign, EnableJuiceStore, CookieSaleSignLeftSideText,
                        CookieSaleSignRightSideText, JuiceSaleSignLeftSideText, JuiceSaleSignRightSideText),
                       (), ())
};

struct PetsFeatureDesign {
  // Static members are not in the described list below, so they are no part of the record. The
  // default texts spell these colours out themselves, and a change here does not recolour them.
  static constexpr const char *YELLOW_COLOR_HEX = "#fff608", *BLUE_COLOR_HEX = "#08e5ff";
  // Replacing this mark leaves the two longer ones intact, since {value_first} has an underscore
  // where this one closes its brace.
  static constexpr const char* DYNAMIC_VALUE = "{value}";
  static constexpr const char* EVOLUTION_POPUP_DYNAMIC_VALUE_FIRST = "{value_first}";
  static constexpr const char* EVOLUTION_POPUP_DYNAMIC_VALUE_SECOND = "{value_second}";

  // Starts with one default pet, so Find("dragon") succeeds on a design that nothing has been read
  // into.
  std::vector<PetDesign> Pets{PetDesign()};
  ::objectLogic::PetSlotsRoomTexts PetSlotsRoomTexts;
  ::objectLogic::PetsStoreDesign PetsStoreDesign;
  ::objectLogic::PetsNotificationsDesign PetsNotificationsDesign;
  std::string MaxLevelText = "You reached the MAX level";
  int UnlocksAtLevel = 99;
  std::string PetOnboardingVideoUrl;
  bool UsePetsAssetBundleIntroVideo = false;

  // Compares ids exactly, so "Dragon" does not find "dragon", and the first of two equal ids wins.
  // The pointer leads into Pets: it is null for an unknown id and must not be kept once the list
  // changes or the design is gone.
  const PetDesign* Find(const std::string& petId) const {
    for (auto& pet : Pets)
      if (pet.PetId == petId) return &pet;
    return nullptr;
  }
  BOOST_DESCRIBE_CLASS(PetsFeatureDesign, (),
                       (Pets, PetSlotsRoomTexts, PetsStoreDesign, PetsNotificationsDesign, MaxLevelText, UnlocksAtLevel,
                        PetOnboardingVideoUrl, UsePetsAssetBundleIntroVideo),
                       (), ())
};

}  // namespace objectLogic
