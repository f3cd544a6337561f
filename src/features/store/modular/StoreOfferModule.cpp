/*
 * Fills a store tile by passing its package, or an announcement's settings, to the sub-modules on
 * the same object, which are looked up anew on each call. The derived tiles run the base Init
 * first and then add their own part. The banner goes another way: Announce hides it and starts a
 * download, and only a picture that arrives brings it into view.
 */
#include "features/store/modular/StoreOfferModule.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/store/StoreWidgets.h"
#include "services/Pictures.h"

REGISTER_COMPONENT(StoreOfferModule_SubModule);
REGISTER_COMPONENT(StoreOfferModule);
REGISTER_COMPONENT(StoreOffer_Horizontal);
REGISTER_COMPONENT(StoreOffer_Vertical);
REGISTER_COMPONENT(StoreOffer_SingleItem);
REGISTER_COMPONENT(FirstPurchaseBenefits_Panel);
REGISTER_COMPONENT(StoreAnnouncement);

void StoreOfferModule::Init(const Package& package, const Design& design) {
  for (auto& part : modules()) part->Init(package, design);
  if (!_picture || !design.packageDesign) return;
  auto& icon = design.packageDesign->packageIcon;
  StoreWidgets::ShowArtwork(icon, _picture, _pictures);
  // An index outside the list keeps the template's card: with 4 cards, 0 to 3 change it, while -1
  // and 4 don't.
  if (icon && icon->imageIndex >= 0 && icon->imageIndex < std::ssize(_cards))
    GetObject().Get<Image>()->SetSprite(_cards[icon->imageIndex]);
}

void StoreOfferModule::ToggleBuyButton(bool isActive) {
  for (auto& part : modules()) part->HandleButtonInteraction(isActive);
}

void StoreOfferModule::PlayEntrance() {
  for (auto& part : modules()) part->HandleModuleInteraction();
}

void StoreOffer_SingleItem::Init(const Package& package, const Design& design) {
  StoreOfferModule::Init(package, design);
  vipText->Set(Format("+{0:N0}", StoreWidgets::VipPointsOf(package->IAP)));
}

void StoreOffer_Horizontal::Init(const Package& package, const Design& design) {
  StoreOfferModule::Init(package, design);
  // The button appears from the third prize on.
  offerTabButton->GetObject().SetActive(package->availablePrizesData.size() > 2);
  // Two handlers would undo each other's toggle, hence AddOnly.
  offerTabButton->OnPress.AddOnly(this, &StoreOffer_Horizontal::HandleMoreLessButton);
}

// Init sets neither the list nor the label, so the template has to come folded, in step with the
// flag that starts as false.
void StoreOffer_Horizontal::HandleMoreLessButton() {
  _isShowingMore = !_isShowingMore;
  _morePrizes->SetActive(_isShowingMore);
  offerTabButton->GetInChildren<Text>()->Set(_isShowingMore ? "Less" : "More");
}

void StoreAnnouncement::Announce(const objectLogic::AnnouncmentSettings& settings) {
  // Hidden until the picture is there, so an empty address or a failed download leaves no gap with
  // a blank banner.
  GetObject().SetActive(false);
  for (auto& part : modules()) part->Init(settings);
  if (settings.announcementImageURL.empty())
    return log::Error("StoreAnnouncement - No valid announcement image URL. Please check store settings!");
  Utils::DownloadImageFromUrl(settings.announcementImageURL, {this, &StoreAnnouncement::CheckDownloadedSprite});
}

// Where the picture comes only now, it takes the last place, so that no price moves under the finger.
void StoreAnnouncement::PlayEntrance() {
  StoreOfferModule::PlayEntrance();
  if (!GetObject().IsActive()) GetObject().MoveLast();
}

void StoreAnnouncement::CheckDownloadedSprite(const TexturePtr&, const SpritePtr& picture) {
  if (!picture) return log::Error("StoreAnnouncement - URL is not producing an image!");
  announcementImage->SetSprite(picture);
  // Clear and without width before it is switched on, so that the full picture doesn't flash up
  // ahead of the tweens. The particles wait until it has its full size.
  announcementImage->color = {0, 0, 0, 0};
  GetPlace().SetLocalScale({0, 1});
  GetObject().SetActive(true);
  Tween::Tint(announcementImage, Color{1, 1, 1, 1}, 1);
  Tween::Scale(GetObject(), 1, 1).OnDone([this] {
    for (auto& sparks : GetObject().GetAllInChildren<Particles>()) sparks->Play();
  });
}
