#include "kit/SideAdvert.h"

#include "records/GameState.h"
#include "records/design/AppDesign.h"
#include "records/design/ManagerDesignUnity.h"
#include "services/Pictures.h"

Shared<objectLogic::advertising> SideAdvert() {
  auto& design = GameState::AppDesign;
  auto inbox = design && design->managerDesignUnity ? design->managerDesignUnity->inboxAndGifts : nullptr;
  return inbox ? inbox->advertising : nullptr;
}

void ShowSideAdvert(const Ref<Image>& image) {
  auto advert = SideAdvert();
  if (!advert || advert->image.empty()) return;
  Utils::DownloadImageFromUrl(advert->image, {image.Get(), [image](const TexturePtr&, const SpritePtr& picture) {
                                                image->SetSprite(picture);
                                                image->GetObject().SetActive(picture != nullptr);
                                              }});
}
