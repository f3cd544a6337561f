/*
 * Shows pop-ups built from the server's designs, with buttons, a video or an advert's prizes. The
 * general one attaches its handlers and up to three buttons, then gives the design to the
 * generator, which reports back when the structure is finished or has failed. The advert one first
 * checks that there is something to watch, subscribes its prizes to that same report and then
 * follows the general path. The video one skips the shared building and counts as ready once its
 * clip is prepared. Handlers are attached before the call that may fire them, and that order has
 * to stay.
 */
#include "selling/sales/views/GeneralPopupViews.h"

#include "core/log.h"
#include "player/adverts/VoraAdsService.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "services/GameUtils.h"
#include "sound/VoraSoundManager.h"
#include "ui/Utils.h"

namespace DynamicPopups::GeneralPopup::General {

REGISTER_COMPONENT(GeneralPopupController);
REGISTER_COMPONENT(VideoPopupController);
REGISTER_COMPONENT(WatchAdPopupController);

// ---- The general one

Shared<GeneralPopupDesignData> GeneralPopupController::DesignOf(const AnyData& data) {
  // Gives null both for data of another kind and for a record without a design, so one check by
  // the caller covers the two.
  auto popup = data.As<objectLogic::GeneralPopupObject>();
  return popup ? popup->popupDesign : nullptr;
}

void GeneralPopupController::initPopup(const AnyData& data) {
  PopupBasicStructure::initPopup(data);
  _popupData = data.As<objectLogic::GeneralPopupObject>();
  if (!_popupData) return CloseCallback();
  try {
    // An exception can leave the structure half built, so it is logged and the pop-up is sent to
    // close instead of staying that way.
    GenerateUI();
  } catch (const std::exception& error) {
    log::Error("GeneralPopup BindData failed - " + ExceptionText(error));
    CloseCallback();
  }
}

void GeneralPopupController::GenerateUI() {
  GetObject().name = "(GENERAL) - " + _popupData->popupKey;
  // These two go straight to Close, while CloseCallback plays the wrapper's animation first and
  // can be held back by the close state.
  Gui()->OnClickedCloseButton.Add(this, &GeneralPopupController::Close);
  Gui()->OnFailedGeneratingStructureUI.Add(this, &GeneralPopupController::Close);
  auto& design = *_popupData->popupDesign;
  GenerateActionButton(design.buttonAction, "ActionButton");
  GenerateActionButton(design.buttonAction2, "ActionButton2");
  GenerateActionButton(design.buttonAction3, "ActionButton3");
  FinishBinding();
}

void GeneralPopupController::GenerateActionButton(const Shared<GeneralButtonAction>& design, const char* name) {
  // Each button is optional. A design with only the first and the third makes two, still named
  // ActionButton and ActionButton3.
  if (!design || !design->btnUIData) return;
  auto button = Gui()->GenerateButton(*design->btnUIData, Gui()->popupMainImage->GetObject());
  button->GetObject().name = name;
  // The handler keeps its own reference to the action, as the design passed in belongs to the
  // caller.
  button->OnButtonClick.Add(this, [this, action = design->clickActionData] { OnClickedBtnAction(action); });
}

// The pop-up counts as ready with its picture, so that one that never comes doesn't leave the player with the spinner.
void GeneralPopupController::FinishBinding() {
  auto& design = _popupData->popupDesign;
  // The id is written into the design itself before it is bound. A monitor with the id 12 gives
  // "12", and no monitor gives an empty string.
  design->PopupId = _popupData->monitor ? std::to_string(_popupData->monitor->id) : "";
  Gui()->OnFinishedGeneratingStructureUI.Add(this, [this] { _finishedBindingData = true; });
  Gui()->BindData(design.Get());
  CheckForAutoClose(GENERAL_POPUP_NAME);
}

// The holder's callback runs before the action. If either throws, the error is logged and the
// pop-up still goes on to close, so a broken action doesn't trap the player.
void GeneralPopupController::OnClickedBtnAction(const Shared<GeneralActionClickData>& action) {
  try {
    OnClickedActionBtn();
    GameUtils::OpenGameActionByType(action->type, action.Get());
  } catch (const std::exception& error) {
    log::Error("OnClickedBtnAction Failed - " + ExceptionText(error));
  }
  CloseCallback();
}

void GeneralPopupController::CloseCallback() {
  // With the state NONE the pop-up stays open, whoever asks: a clicked button, a failed build or
  // ClosePopup. Otherwise the animation runs first and Close is what it calls afterwards.
  if (_onClickType == AfterClickActionTypes::NONE) return;
  if (auto gui = Gui()) gui->CloseWrapperAnimation({this, &GeneralPopupController::Close});
}

// ---- With a video

void VideoPopupController::initPopup(const AnyData& data) {
  // The base's initPopup isn't called here, so _popupData stays empty and GetPopupKeyName returns
  // an empty string for a video.
  auto design = DesignOf(data);
  if (!design || !design->video) {
    log::Error("Failed Init Video Popup");
    return Close();
  }
  VoraSoundManager::Instance->Hush(GetObject());  // it has a sound of its own
  closeBtn->OnButtonClick.Add(this, &VideoPopupController::Close);
  // Subscribed before Init, so that a clip that is prepared at once is still noticed.
  videoPlayerExtension->OnVideoIsPrepared.Add(this, &VideoPopupController::OnVideoIsPrepared);
  videoPlayerExtension->Init(design->video->src);
}

void VideoPopupController::OnVideoIsPrepared() {
  _finishedBindingData = true;
  Gui()->TurnOnWrapper();
  videoPlayerExtension->PlayVideo();
}

// ---- With an advert

void WatchAdPopupController::initPopup(const AnyData& data) {
  auto design = DesignOf(data);
  if (!design || !design->watchAd) {
    log::Error("WatchAdPopupController: Failed Init Popup");
    return Close();
  }
  // Asked before anything is built: without an advert the pop-up closes and the general path never
  // starts.
  if (!VoraAdsService::Instance().CanWatchAd(_adSource, true)) {
    log::logMsg(LogLevel::Log, Format("{0}: No available ad for type {1}, closing popup", "WatchAdPopupController",
                                      NameOf(_adSource)));
    return Close();
  }
  // Must come before the base's initPopup, which binds the design and may finish the structure
  // within that call.
  Gui()->OnFinishedGeneratingStructureUI.Add(this, &WatchAdPopupController::SetPrizes);
  SetPrizesContainer(design->prizesContainer);
  GeneralPopupController::initPopup(data);
}

void WatchAdPopupController::SetPrizesContainer(const Shared<PrizesContainer>& placement) {
  if (!placement)
    return log::logMsg(LogLevel::Log,
                       "WatchAdPopupController: No settings for 'PrizesContainer', using default values.");
  // The parent of the coins row is what moves and scales, so whatever else sits under that parent
  // goes along with the row. Without a placement it keeps the place it already has.
  Place& place = _coinsRowContainer->Parent()->place;
  place.SetLocalPosition({placement->localPosition.X, placement->localPosition.Y});
  place.SetLocalScale({placement->localScale.X, placement->localScale.Y});
}

void WatchAdPopupController::SetPrizes() {
  auto prizes = VoraAdsModel::Instance().GetAvailablePrizesBySource(_adSource);
  // At most one of the three containers is on. A single COINSMULTI prize turns on the coins row, a
  // single prize of another type the single container, and three prizes the multiple one. With
  // none, all are off and the pop-up is sent to close.
  bool isCoins = prizes.size() == 1 && prizes.front()->giftType == AvailablePrizes::COINSMULTI;
  _coinsRowContainer->SetActive(isCoins);
  _singleAvailablePrizeContainer->SetActive(prizes.size() == 1 && !isCoins);
  _multiAvailablePrizeContainer->SetActive(prizes.size() > 1);
  if (prizes.empty()) {
    log::Error("WatchAdPopupController: Error showing prizes for ad!");
    return CloseCallback();
  }
  if (prizes.size() > 1) return ShowSeveralPrizes(prizes);
  if (isCoins) return AnimateWinAmount(prizes.front()->voraCoins);
  _singlePrizeIcon->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(prizes.front()));
  _singlePrizeText->Set(prizes.front()->title);
}

// Each but the first has a plus before it.
void WatchAdPopupController::ShowSeveralPrizes(const VoraAdsData::Prizes& prizes) {
  for (size_t i = 0; i < prizes.size(); ++i) {
    // The first prize uses the existing picture and the others use copies of it, so three prizes
    // make two copies. The copies are taken after the first one's plus was switched off, which is
    // why the plus is set again for each.
    auto icon = i == 0 ? _multiPrizeObject : Object::Copy(_multiPrizeObject, _multiPrizesTransformContainer);
    icon->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(prizes[i]));
    if (auto plus = icon->GetInChildren<Text>(true)) plus->GetObject().SetActive(i > 0);
  }
}

void WatchAdPopupController::AnimateWinAmount(std::int64_t amount) {
  Utils::TweenTextEffect(_rewardAmountText, amount, 1);
}

}  // namespace DynamicPopups::GeneralPopup::General
