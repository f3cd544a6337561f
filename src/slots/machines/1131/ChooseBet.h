// Offers the bets of Pot of Plenty. It closes only by a choice, whose index is its answer.
#pragma once

#include "engine/text/Text.h"
#include "records/slots/GameDataRecords.h"
#include "ui/PopupBase.h"

namespace UIlogic {

class ChooseBet : public PopupBase {
 public:
  void initPopup(const AnyData& options) override;
  void OnSelectBet(int index);

 private:
  void MarkCurrentBet();

  std::vector<Ref<Text>> Bets;
  Ref<Object> Arrow, ArrowText;
  Shared<objectLogic::SpecialBetOptions> data;
  BOOST_DESCRIBE_CLASS(ChooseBet, (PopupBase), (OnSelectBet), (), (Bets, Arrow, ArrowText))
};

}  // namespace UIlogic
