/*
 * Takes the advertisement from the design of inbox and gifts and loads its picture into an image
 * that the caller provides.
 */
#include "kit/SideAdvert.h"

#include "records/design/ManagerDesignUnity.h"
#include "services/Pictures.h"

using objectLogic::ManagerDesignUnity;

Shared<objectLogic::advertising> SideAdvert() {
  return ManagerDesignUnity::Current(&ManagerDesignUnity::inboxAndGifts).advertising;
}

void ShowSideAdvert(const Ref<Image>& image) {
  auto advert = SideAdvert();
  // With nothing to load, the image stays as it was, shown or hidden.
  if (!advert || advert->image.empty()) return;
  Utils::DownloadImageFromUrl(advert->image, {image.Get(), [image](const TexturePtr&, const SpritePtr& picture) {
                                                image->SetSprite(picture);
                                                // An answer without a picture hides it.
                                                image->GetObject().SetActive(picture != nullptr);
                                              }});
}
