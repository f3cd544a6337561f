// Opening the two pop-ups around an advert.
#pragma once

#include "core/BasicCommand.h"
#include "player/adverts/VoraAdsModel.h"
#include "ui/PopupTurns.h"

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
  // Who has just watched it waits for that. A late reward comes by itself.
  OpenCollectAdRewardPopupCommand& WithOffer(const VoraAdsModel::Offer& offer, Asker asker);
  OpenCollectAdRewardPopupCommand& WithErrorHandler(Action<> onError);

 protected:
  void InternalExecute() override;

 private:
  VoraAdsModel::Offer _offer;
  Asker _asker = Asker::Player;
  Action<> _onError;
};
