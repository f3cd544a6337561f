// The player's rank in a tournament that has ended, and its prize to collect.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct TournamentPrizePopup;
}

// Closes the pop-up whatever the server says. The coins fly from it, also when it has gone by then.
void CollectTournamentPrizeAndClose(const std::string& uniqID, const Ref<PopupBase>& popup);

class TournamentResultsPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  void SetTournamentPopupData();
  void ActivateRunningCoins();

  Ref<Text> _coinsAmount, _rankText, _tournamentName;
  Ref<Button> _amazingButton;
  std::shared_ptr<objectLogic::TournamentPrizePopup> _tournamentPrizeData;
  bool _isCollecting = false;
  BOOST_DESCRIBE_CLASS(TournamentResultsPopup, (PopupBase), (), (),
                       (_coinsAmount, _rankText, _tournamentName, _amazingButton))
};
