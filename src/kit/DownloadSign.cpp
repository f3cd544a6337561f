/*
 * Puts a download indicator on a button while its packages are not in storage, and fetches them on
 * demand. On comes first, as it sets the packages; IsStoredElseFetch then tells the caller whether
 * to go on or starts the download.
 */
#include "kit/DownloadSign.h"

#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/DownloadObjectManager.h"
#include "shell/scenes/ReferencerProvider.h"

REGISTER_COMPONENT(DownloadSign);

Ref<DownloadSign> DownloadSign::On(const Ref<Object>& button, Packages packages, float scale) {
  auto self = button->GetOrAdd<DownloadSign>();
  self->_packages = std::move(packages);
  // On may be called again for the same button, which would otherwise carry two signs.
  if (self->_sign) self->_sign->GetObject().Destroy();
  if (self->IsStored()) return self;

  auto sign = Object::Copy(Resources::LoadTemplate("DownloadIndicator"), button);
  sign->place.SetAnchors({1, 1}, {1, 1});
  // A sign of 80 by 80 at scale 0.5 is moved by -20 on both axes, half its scaled size.
  sign->place.SetAnchoredPosition(sign->place.Size() * (-0.5f * scale));
  sign->place.SetLocalScale(scale);
  self->_sign = sign->Get<DownloadObjectManager>();
  self->_sign->SetRequiredAssetBundles(self->_packages);
  self->_sign->OnDownloadCompleted = {self.Get(), [self] { self->OnStored(); }};
  // A new sign takes over what SetHidden was told earlier.
  self->SetHidden(self->_isHidden);
  return self;
}

void DownloadSign::SetHidden(bool isHidden) {
  _isHidden = isHidden;
  if (_sign) _sign->GetObject().SetActive(!isHidden);
}

bool DownloadSign::IsStored() const {
  return _packages.empty() || ReferencerProvider::ManagerAssetsBundle()->IsFeatureInStorage(_packages);
}

bool DownloadSign::IsStoredElseFetch() {
  if (IsStored()) return true;
  // A sign that is missing or already completed can't fetch what is absent now, so a new one is
  // made.
  if (!_sign || _sign->GetCurrentState() == DownloadObjectManager::State::Completed) On(GetObject(), _packages);
  _sign->StartDownloading();
  return false;
}
