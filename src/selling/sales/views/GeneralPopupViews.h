// The views of the server's pop-ups that have a design and sell nothing.
#pragma once

#include "player/adverts/VoraAdsModel.h"
#include "selling/sales/generator/PopupBasicStructure.h"
#include "selling/sales/generator/PopupGuiGenerator.h"
#include "ui/widgets/VideoPlayerExtension.h"

namespace DynamicPopups::GeneralPopup::General {

enum class AfterClickActionTypes { NONE = 0, CLOSE };

// A picture, texts, and up to three buttons that each open something.
class GeneralPopupController : public PopupBasicStructure {
 public:
  static constexpr const char* GENERAL_POPUP_NAME = "GeneralPopup";
  Action<> OnClickedActionBtn;  // for a screen that holds it: told before the button's own action

  void initPopup(const AnyData& data) override;
  void ClosePopup() override { CloseCallback(); }
  void CloseCallback();
  void SetCloseState(AfterClickActionTypes state) { _onClickType = state; }
  std::string GetPopupKeyName() const { return _popupData ? _popupData->popupKey : ""; }

 protected:
  static Shared<GeneralPopupDesignData> DesignOf(const AnyData& data);
  Ref<DynamicPopupGuiGenerator> Gui() const { return Get<DynamicPopupGuiGenerator>(); }

 private:
  void GenerateUI();
  void GenerateActionButton(const Shared<GeneralButtonAction>& design, const char* name);
  void FinishBinding();
  void OnClickedBtnAction(const Shared<GeneralActionClickData>& action);

  Shared<objectLogic::GeneralPopupObject> _popupData;
  AfterClickActionTypes _onClickType = AfterClickActionTypes::CLOSE;
  BOOST_DESCRIBE_CLASS(GeneralPopupController, (PopupBasicStructure), (), (), ())
};

// Plays a clip until the player closes it.
class VideoPopupController : public GeneralPopupController {
 public:
  void initPopup(const AnyData& data) override;

 private:
  void OnVideoIsPrepared();

  Ref<DynamicBtnUI> closeBtn;
  Ref<VideoPlayerExtension> videoPlayerExtension;
  BOOST_DESCRIBE_CLASS(VideoPopupController, (GeneralPopupController), (), (), (closeBtn, videoPlayerExtension))
};

// Shows what an advert would bring. A button of its design starts the advert.
class WatchAdPopupController : public GeneralPopupController {
 public:
  void initPopup(const AnyData& data) override;

 private:
  void SetPrizesContainer(const Shared<PrizesContainer>& placement);
  void SetPrizes();
  void ShowSeveralPrizes(const VoraAdsData::Prizes& prizes);
  void AnimateWinAmount(std::int64_t amount);

  Ref<Object> _coinsRowContainer, _singleAvailablePrizeContainer, _multiAvailablePrizeContainer;
  Ref<Text> _rewardAmountText, _singlePrizeText;
  Ref<Image> _singlePrizeIcon, _multiPrizeObject;
  Ref<Object> _multiPrizesTransformContainer;
  AdSource _adSource = AdSource::DynamicAds;
  BOOST_DESCRIBE_CLASS(WatchAdPopupController, (GeneralPopupController), (), (),
                       (_coinsRowContainer, _singleAvailablePrizeContainer, _multiAvailablePrizeContainer,
                        _rewardAmountText, _singlePrizeText, _singlePrizeIcon, _multiPrizeObject,
                        _multiPrizesTransformContainer, _adSource))
};

}  // namespace DynamicPopups::GeneralPopup::General
