/*
 * Turns the feature's name into a title and a picture, and plays the popup in. Both buttons go
 * through Leave to ClosePopup, which sends the answer and plays the popup out.
 */
#include "screens/UnlockedRestrictionPopup.h"

#include "core/log.h"
#include "engine/basics/Words.h"
#include "engine/content/Describe.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(UnlockedRestrictionPopup);

namespace {

struct Feature {
  const char* name;
  const char* title;
};
// The position here is also the index into sprites, so "piggybank" takes sprites[1]. Names stand
// in small letters because the incoming one is lowered before it is compared.
constexpr Feature Features[] = {
    {"envelopes", "Stamps Album"}, {"piggybank", "Piggy Coin Saver"}, {"scratchcards", "Scratch Cards"}};

}  // namespace

void UnlockedRestrictionPopup::initPopup(const AnyData& data) {
  try {
    auto name = data.As<std::string>();
    auto feature = std::find_if(std::begin(Features), std::end(Features),
                                [&](auto& each) { return name && SmallLetters(*name) == each.name; });
    // A name without a row, such as "tournaments", or data that holds no text ends the popup here
    // without an answer from ClosePopup.
    if (feature == std::end(Features)) return DestroyPopup();
    text->Set(feature->title);
    unlockedItemIcon->SetSprite(sprites.at(static_cast<size_t>(feature - Features)));
    unlockedItemIcon->SetNativeSize();
    _popupAnimator->GetObject().SetActive(true);
    _popupAnimator->SetTrigger(START);
  } catch (const std::exception& error) {
    log::Error("{0}: Error initiating popup 'UnlockedRestrictionPopup', ex: {1}", "UnlockedRestrictionPopup",
               ExceptionText(error));
    DestroyPopup();
  }
}

// Whichever way it is closed, the lock goes with it.
void UnlockedRestrictionPopup::ClosePopup() {
  // The response is taken out before it is called, so it isn't kept for a second close.
  std::exchange(DialogResponse, {})(true);
  DestroyAfterOutro(_popupAnimator, "Unlocked_Feature_Outro");
}

void UnlockedRestrictionPopup::Leave(const Ref<Button>& pressed) {
  // Both are switched off, so no second tap can start another close during the press animation.
  for (auto& button : {_greatButton, _closeButton}) button->SetInteractable(false);
  After(Utils::DoPressAnimation(pressed), this, {this, &UnlockedRestrictionPopup::ClosePopup});
}
