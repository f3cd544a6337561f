/*
 * Fills the celebration from the new VipStatus: badge, texts, and the colours that belong to the
 * rank. It then plays the intro and the sound, and asks for the charts to come next. The claim
 * button doesn't fetch the coins; it closes the pop-up, and RewardOfRank in VipCommands.cpp lets
 * the held coins through when the pop-up's callback goes.
 */
#include "player/vip/VipTierUpPopup.h"

#include "core/log.h"
#include "engine/basics/Color.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "player/prizes/IconsManager.h"
#include "player/settings/PremiumSupportPopup.h"
#include "player/vip/VipCommands.h"
#include "records/vip/VipRecords.h"
#include "ui/Utils.h"
#include "ui/widgets/effects/MaterialEffects.h"

namespace Features::VIP {

REGISTER_COMPONENT(VipTierUpPopup);

namespace {

// Ranks with a lower id get a text about bonuses in place of an amount of coins.
constexpr int FirstRankWithReward = 2;

// Takes the colour without "#", so "FFAA00" is parsed as "#FFAA00". Text that can't be parsed is
// logged, and the image keeps its colour.
void Paint(const Ref<Image>& image, const std::string& hex) {
  if (auto color = ParseColor("#" + hex))
    image->color = *color;
  else
    log::Error("VipTierUpPopup: Error parsing color hex of -> " + hex);
}

struct Hue {
  float low, high;
  bool usesSpriteColor, isVivid;
};

void SetHue(const Ref<Image>& image, Hue hue) {
  auto effect = image->Get<UI_HueSaturation_Effects>();
  // The effect is optional: an image without it is only painted.
  if (!effect) return;
  effect->SetLow(hue.low);
  effect->SetHigh(hue.high);
  effect->ToggleSpriteOriginalColor(hue.usesSpriteColor);
  effect->ToggleBlendModeVividMulti(hue.isVivid);
}

}  // namespace

void VipTierUpPopup::initPopup(const AnyData& data) {
  _claimButton->OnPress.Add(this, &VipTierUpPopup::OnClaim);
  auto status = data.As<objectLogic::VipStatus>();
  // Without a status there is no rank to show, so neither the intro, the sound nor the charts are
  // started.
  if (!status) return;
  Show(*status);
  _popupAnimator->SetTrigger(START);
  Utils::PlaySound("VipTierUp", {}, _openPopupSound);
  // The charts are asked for after a delay of 1, without waiting for the claim.
  After(1, this,
        [] { New<OpenVipChartsPopupCommand>()->SetPopupShowState(SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT).Execute(); });
}

void VipTierUpPopup::Show(const objectLogic::VipStatus& status) {
  // For id 1 the headline is hidden, the button says "GREAT!" and the text speaks of bonuses. For
  // id 2 with "$" and 5, the text reads "$5 WORTH OF COINS", with the symbol smaller.
  bool hasReward = status.id >= FirstRankWithReward;
  _vipIcon->SetSprite(IconsManager::Instance->GetVipBadgeIconByIndex(status.id));
  _headlineText->GetObject().SetActive(hasReward);
  if (!hasReward) _claimButton->GetInChildren<Text>()->Set("GREAT!");
  _mainText->Set(hasReward ? Format("<size=80%>{0}</size>{1} WORTH OF COINS", status.CurrencySymbol,
                                    status.oneTimeCurrencyPackageReward)
                           : "ALL BONUSES ARE ENHANCED!");
  // The id is the index into the colours. A rank outside the list keeps the look that the pop-up
  // came with.
  if (status.id >= 0 && status.id < std::ssize(_dynamicColorsGuid)) ApplyColors(_dynamicColorsGuid[status.id]);
}

void VipTierUpPopup::ApplyColors(const DynamicColorsGuide& guide) {
  for (const auto& leather : _leatherPatternImages) {
    Paint(leather, guide.LeatherPatternColor);
    // The guide has no vivid setting for the leather, so it is always off here.
    SetHue(leather,
           {guide.LeatherPatternLow, guide.LeatherPatternHigh, guide.LeatherPatternUseSpriteOriginalColor, false});
  }
  Paint(_neonFrameImage, guide.NeonFrameColor);
  SetHue(_neonFrameImage, {guide.NeonFrameLow, guide.NeonFrameHigh, guide.NeonFrameUseSpriteOriginalColor,
                           guide.NeonBlendModeVividMulti});
  Paint(_glowShaderImage, guide.GlowShaderColor);
  Paint(_coinRowImage, guide.CoinRowColor);
}

void VipTierUpPopup::OnClaim() {
  // Turned off at once, so a second tap during the press animation does nothing.
  _claimButton->SetInteractable(false);
  After(Utils::DoPressAnimation(_claimButton), this, {this, &VipTierUpPopup::ClosePopup});
  // Doesn't wait for the animation or the closing. The level check is left to that command.
  New<OpenPremiumSupportPopupCommand>()->WithVIPLevelCheck(true).Execute();
}

void VipTierUpPopup::ClosePopup() {
  // Closing may also start without a claim, so the button is turned off here too.
  _claimButton->SetInteractable(false);
  DestroyAfterOutro(_popupAnimator, "VipTierUp_Popup_Outro");
}

}  // namespace Features::VIP
