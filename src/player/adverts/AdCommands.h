// Fetching the placements, and opening the two pop-ups around an advert.
#pragma once

#include "network/HttpCommand.h"
#include "network/httpAPICommand.h"
#include "player/adverts/VoraAdsModel.h"
#include "ui/Popup.h"

class GetAdsHttpCommand : public HttpCommand<VoraAdsData::AdsClient, GetAdsHttpCommand> {
 protected:
  std::string EndPoint() const override { return httpAPICommand::GET_ADS_ITEMS; }
};

class OpenWatchAdPopupCommand : public BasicCommand<> {
 public:
  OpenWatchAdPopupCommand& WithErrorHandler(Action<> onError);
  OpenWatchAdPopupCommand& WithShowPopupState(SHOW_POPUP_STATE state);
  OpenWatchAdPopupCommand& WithPrefabByAdSource(AdSource source);

 protected:
  void InternalExecute() override;

 private:
  std::string GetPrefabName() const;

  Action<> _onError;
  SHOW_POPUP_STATE _showPopupState = SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT;
  AdSource _adSource = AdSource::NONE;
};

class OpenCollectAdRewardPopupCommand : public BasicCommand<> {
 public:
  OpenCollectAdRewardPopupCommand& WithErrorHandler(Action<> onError);

 protected:
  void InternalExecute() override;

 private:
  Action<> _onError;
};
