/*
 * Gives a side button its click, countdown and picture. InitButton wires the press to the two
 * callbacks and settles the picture: with an address, the button is hidden until the download
 * succeeds; with none, and no other picture awaited, it counts as finished at once. The bar reads
 * that finished state before it shows the button. The countdown object is copied from the bar's
 * template at the first SetTimer.
 */
#include "player/buttons/SideButtonBase.h"

#include "engine/content/Describe.h"
#include "engine/records/EnumNames.h"
#include "player/buttons/SideButtonsManager.h"
#include "services/Pictures.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(SideButtonBase);

constexpr double SecondsToNextTry = 60;  // for its picture, without which there is no way into the feature

void SideButtonBase::InitButton(const Click& baseCallback, const Click& additionalCallback,
                                const std::string& imageURL) {
  // Clearing first lets InitButton run again without doubling the callbacks.
  OnButtonClick.RemoveAll();
  OnButtonClick.Add(baseCallback);
  OnButtonClick.Add(additionalCallback);
  if (!Button) Button = GetInChildren<VoraButton>(true);
  if (Button) {
    Button->OnPress.RemoveAll();
    Button->OnPress.Add(this, &SideButtonBase::OnButtonClickedHandler);
  }
  if (!imageURL.empty())
    SetButtonImage(imageURL);
  else if (!_awaitsImage)
    finishedDownloadingImage = true;
}

void SideButtonBase::OnButtonClickedHandler() {
  Utils::DoPressAnimation(Ref<engine::Button>(Button));
  OnButtonClick(*this);
}

void SideButtonBase::ToggleInteraction(bool state) {
  if (Button) Button->SetEnabled(state);
}

// ---- The countdown

Guid SideButtonBase::SetTimer(std::int64_t time, const SideTimerOptions& options) {
  if (!enableTimer) {
    SideButtonsManager::LogError("SideButtonBase - Can't enable timer for " + NameOf(Type) +
                                 " since timer is disabled for this feature!!!");
    return {};
  }
  CreateTimerObject();
  if (!sideButtonTimer) return {};
  return sideButtonTimer->SetTimer(options.isEventTimer ? TimerUtils::EVENT : TimerUtils::SHORT, time, options);
}

void SideButtonBase::CreateTimerObject() {
  auto& bar = SideButtonsManager::Instance;
  // One countdown object serves all later calls. Without a bar or its template none is made, and
  // SetTimer then returns an empty id.
  if (sideButtonTimer || !bar || !bar->GetButtonTimerPrefab()) return;
  auto timer = Object::Copy(bar->GetButtonTimerPrefab(), GetObject());
  sideButtonTimer = timer->Get<SideButtonTimer>();
  timer->SetActive(true);
}

void SideButtonBase::ToggleTimer(bool state) {
  enableTimer = state;
  // Turning the timer off removes the object for good; ToggleTimerVisibility only hides it.
  if (!state && sideButtonTimer) sideButtonTimer->GetObject().Destroy();
}

void SideButtonBase::ToggleTimerVisibility(bool state) {
  if (sideButtonTimer) sideButtonTimer->GetObject().SetActive(state);
}

// ---- The picture

Ref<Image> SideButtonBase::Picture() {
  if (!Button) Button = GetInChildren<VoraButton>(true);
  return Button ? Button->Get<Image>() : nullptr;
}

void SideButtonBase::SetButtonImage(const std::string& imageURL) {
  GetObject().SetActive(false);
  _awaitsImage = true;
  auto picture = Picture();
  if (!picture) return;
  Action<bool> show(this, [this, imageURL](bool hasCome) {
    if (!hasCome) {
      SideButtonsManager::LogError("SideButtonBase - Couldn't download image URL -> " + imageURL + " !!!");
      After(SecondsToNextTry, this, [this, imageURL] {
        // Another picture may have come within the 60 seconds, and then the retry is dropped.
        if (_awaitsImage) SetButtonImage(imageURL);
      });
      return;
    }
    _awaitsImage = false;
    finishedDownloadingImage = true;
    // Up to here the button was kept inactive, so it is not seen with the template's picture.
    GetObject().SetActive(true);
  });
  Guard("fetching a side button's picture", [&] { Utils::DownloadImageFromUrl(imageURL, picture, show, false, true); });
}

void SideButtonBase::SetButtonImage(const SpritePtr& picture) {
  if (auto image = Picture()) image->SetSprite(picture);
}
