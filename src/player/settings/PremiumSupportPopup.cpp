/*
 * Opens a popup with a mail link and a messenger link to support, which closes after either of
 * them. The command can first check whether the offer is due; the popup itself writes the mark
 * that this check reads, so the checked offer doesn't come back for the same user while the
 * preferences last.
 */
#include "player/settings/PremiumSupportPopup.h"

#include "engine/content/Describe.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "kit/OpenPopupCommand.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/DesignSections.h"
#include "records/design/ManagerDesignUnity.h"

using objectLogic::ManagerDesignUnity;

namespace Vora::PremiumSupport {

REGISTER_COMPONENT(PremiumSupportPopup);

namespace {

const PremiumSupportDesign& Design() {
  return ManagerDesignUnity::Current(&ManagerDesignUnity::PremiumSupportDesign);
}

// The guid in the key keeps the accounts that share a device apart.
std::string KeyOfOffer() {
  return fmt::format("PREMIUM_SUPPORT_OFFERED_{}", GameState::user->guid);
}

// With the rank that opens it, or with the next one for who has passed both at once.
bool IsDue() {
  // The id counts plus one: for a design level of 5, id 4 is due and id 3 isn't. Without a status
  // nothing is due.
  const auto& status = GameState::user->vipStatus;
  return status && status->id + 1 >= Design().VIPLevelToShowPopup && !Preferences::Has(KeyOfOffer());
}

}  // namespace

OpenPremiumSupportPopupCommand& OpenPremiumSupportPopupCommand::WithVIPLevelCheck(bool check) {
  _shouldCheckTierLevel = check;
  return *this;
}

void OpenPremiumSupportPopupCommand::InternalExecute() {
  // Without the check the popup opens whatever the rank and earlier offers.
  if (_shouldCheckTierLevel && !IsDue()) return;
  OpenPopupFromPackage(
      {AssetBundleControllerType::PREMIUM_SUPPORT, "Premium Support Popup", Popup::New()->WithName("PREMIUM SUPPORT")});
}

void PremiumSupportPopup::initPopup(const AnyData&) {
  _animator->SetTrigger(START);
  // Written on opening, whichever way the popup was asked for, so a later checked command stays
  // quiet.
  Preferences::SetInt(KeyOfOffer(), 1);
  _closeButton->OnPress.Add(this, &PremiumSupportPopup::ClosePopup);
  _emailButton->OnPress.Add(this, [this] { OpenLink(Design().EmailLink); });
  _messengerButton->OnPress.Add(this, [this] { OpenLink(Design().FacebookLink); });
}

void PremiumSupportPopup::OpenLink(const std::string& link) {
  // An empty link opens nothing, but the popup closes all the same.
  if (!link.empty()) Device::OpenAddress(link);
  ClosePopup();
}

void PremiumSupportPopup::ClosePopup() {
  DestroyAfterOutro(_animator, _outAnimation);
}

}  // namespace Vora::PremiumSupport
