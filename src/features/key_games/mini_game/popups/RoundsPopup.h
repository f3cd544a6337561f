// The rounds of an event side by side, each with its grand prize. Both key games open it with a RoundDataObject.
#pragma once

#include "engine/text/Text.h"
#include "records/key_games/MiniGameRecords.h"
#include "ui/PopupBase.h"
#include "ui/widgets/VoraButton.h"
#include "ui/widgets/effects/ObjectEffects.h"

namespace Features::MiniGame::Popups {

enum class RoundStatus { Locked = 0, InProgress, Completed };

class RoundCell : public Component {
 public:
  void InitRoundCell(int roundIndex, std::int64_t totalCoin, const Data::Prizes& prizesList, RoundStatus roundStatus);

 private:
  void SetCoins(std::int64_t coins);
  void SetAvailablePrizes(const Data::Prizes& prizes);
  void SetStatus(RoundStatus status);

  Ref<Text> _stageText, _coinsText;
  Ref<Object> _prizesParent, _roundPrize;  // the second is a template with a RoundPrize
  Ref<Object> _lockStatus, _inProgressStatus, _completeStatus;
  Ref<ObjectDarkener> _objectDarkener;
  BOOST_DESCRIBE_CLASS(RoundCell, (Component), (), (),
                       (_stageText, _coinsText, _prizesParent, _roundPrize, _lockStatus, _inProgressStatus,
                        _completeStatus, _objectDarkener))
};

class RoundsPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  void BuildCells(const Data::RoundDataObject& data);
  void GiveUp(const std::string& why);

  Ref<VoraButton> _closeButton;
  Ref<Object> _roundCellParent, _roundCellPrefab;
  Ref<Animator> _popupAnimator;
  BOOST_DESCRIBE_CLASS(RoundsPopup, (PopupBase), (), (),
                       (_closeButton, _roundCellParent, _roundCellPrefab, _popupAnimator))
};

}  // namespace Features::MiniGame::Popups
