// The player's rank in a tournament that has ended, and its prize to collect.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"

// Lets the coins fly from the pop-up, also when it has gone by then, and closes it whatever the server says.
void CollectTournamentPrizeAndClose(const std::string& uniqID, const Ref<PopupBase>& popup);

class TournamentResultsPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  void OnCloseButtonClicked();

  Ref<Text> _coinsAmount, _rankText, _tournamentName;
  Ref<Button> _amazingButton;
  std::string _uniqID;
  BOOST_DESCRIBE_CLASS(TournamentResultsPopup, (PopupBase), (), (),
                       (_coinsAmount, _rankText, _tournamentName, _amazingButton))
};
