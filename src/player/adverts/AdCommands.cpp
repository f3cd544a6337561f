/*
 * Two commands that gather options by chained calls and, once executed, ask for a pop-up of the
 * WATCH_ADS package. One offers an advert, the other hands over its reward. What the player waits
 * for opens with Wait::AfterTap, what comes by itself with Wait::Unseen. The error handler is
 * optional and goes along with the request.
 */
#include "player/adverts/AdCommands.h"

#include "kit/OpenPopupCommand.h"
#include "records/AssetBundleControllerType.h"

OpenWatchAdPopupCommand& OpenWatchAdPopupCommand::WithErrorHandler(Action<> onError) {
  _onError = std::move(onError);
  return *this;
}

OpenWatchAdPopupCommand& OpenWatchAdPopupCommand::WithShowPopupState(SHOW_POPUP_STATE state) {
  _showPopupState = state;
  return *this;
}

OpenWatchAdPopupCommand& OpenWatchAdPopupCommand::WithPrefabByAdSource(AdSource source) {
  _adSource = source;
  return *this;
}

// Four sources have a prefab of their own, named by the source: BigWin gives "WatchAdPopup_" and
// its name. A new source gets the common "WatchAdPopup" until it is added here, and its prefab has
// to exist by then.
std::string OpenWatchAdPopupCommand::GetPrefabName() const {
  using enum AdSource;
  bool hasItsOwn = _adSource == HourlyBonus || _adSource == OutOfCoins || _adSource == BigWin || _adSource == LevelUp;
  return hasItsOwn ? "WatchAdPopup_" + NameOf(_adSource) : "WatchAdPopup";
}

void OpenWatchAdPopupCommand::InternalExecute() {
  // The offer is read from the model now, not when the command was put together.
  bool isForSpin = _adSource == AdSource::OutOfCoins;
  OpenPopupFromPackage(
      {.package = AssetBundleControllerType::WATCH_ADS,
       .templateName = GetPrefabName(),
       .request = Passing(Popup::New()->WithName("WATCH_AD_POPUP")->WithData(VoraAdsModel::Instance().Current())),
       .wait = isForSpin ? PopupOpener::Wait::AfterTap : PopupOpener::Wait::Unseen,
       // One spin may bring a new level and a big win, and each offers its own.
       .ifOpen = isForSpin ? PopupOpener::IfOpen::Refuse : PopupOpener::IfOpen::Again},
      _showPopupState, _onError);
}

OpenCollectAdRewardPopupCommand& OpenCollectAdRewardPopupCommand::WithOffer(const VoraAdsModel::Offer& offer,
                                                                            Asker asker) {
  // Kept as a copy, so the pop-up shows this offer even if the model has moved on.
  _offer = offer;
  _asker = asker;
  return *this;
}

OpenCollectAdRewardPopupCommand& OpenCollectAdRewardPopupCommand::WithErrorHandler(Action<> onError) {
  _onError = std::move(onError);
  return *this;
}

void OpenCollectAdRewardPopupCommand::InternalExecute() {
  bool isAwaited = _asker == Asker::Player;
  auto request = Popup::New()->WithName("COLLECT_AD_REWARD_POPUP")->WithData(_offer);
  // The asker is set only for a reward that nobody waits for.
  if (!isAwaited) SetAsker(request, _asker);
  OpenPopupFromPackage({.package = AssetBundleControllerType::WATCH_ADS,
                        .templateName = "CollectAdRewardPopup",
                        .request = request,
                        .wait = isAwaited ? PopupOpener::Wait::AfterTap : PopupOpener::Wait::Unseen,
                        .ifOpen = PopupOpener::IfOpen::Again},
                       SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT, _onError);
}
