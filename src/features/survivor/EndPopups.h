// The player's place in the survivor tournament, and what it has won. The server's score is collected as it is shown.
#pragma once

#include "engine/text/Text.h"
#include "features/survivor/SurvivorPopup.h"
#include "player/balance/PrizeMessageService.h"
#include "player/prizes/PrizeCell.h"
#include "ui/widgets/VoraButton.h"

namespace Vora::TournamentRoyal {

// Common part of the win and lose pop-ups. Subclasses supply just the music and the outro clip;
// initPopup() asks for the first, ClosePopup() for the second.
class EndPopup : public SurvivorPopup, public IPrizeMessageSubscriber {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;
  // Passes the envelope on to the pop-up queue itself and returns false, which is why Handle() has
  // an empty body.
  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage&) override {}

 private:
  virtual SoundControlPtr Theme() const = 0;
  // Name of the animator clip that CloseWith() plays, so it must match a clip of the subclass's
  // own design.
  virtual std::string OutroClip() const = 0;

  void Populate(int rank, AvailablePrizesUtils::Prizes gifts);
  // Needs a non-empty id; without one it logs an error and sends nothing.
  void CollectPrize(const std::string& uniqID);

  Ref<VoraButton> _closeButton;
  Ref<Text> _placeLabel, _coinLabel;
  Ref<Object> _noPrizeActivation;  // shown when there ARE prizes
  Ref<Object> _paidLater;          // the others still play
  // Holds what remains after the biggest coin gift has gone to _coinLabel.
  Ref<PrizeRow> _gifts;

  BOOST_DESCRIBE_CLASS(EndPopup, (SurvivorPopup), (), (),
                       (_closeButton, _placeLabel, _coinLabel, _noPrizeActivation, _paidLater, _gifts))
};

class TournamentRoyalWinPopup : public EndPopup {
  SoundControlPtr Theme() const override { return _wonRoyalSurvivorTheme; }
  std::string OutroClip() const override { return "RoyaleSurvivor_WinnerPopup_Outro"; }

  SoundControlPtr _wonRoyalSurvivorTheme;
  BOOST_DESCRIBE_CLASS(TournamentRoyalWinPopup, (EndPopup), (), (), (_wonRoyalSurvivorTheme))
};

class TournamentRoyalLosePopup : public EndPopup {
  SoundControlPtr Theme() const override { return _lostRoyalSurvivorTheme; }
  std::string OutroClip() const override { return "RoyaleSurvivor_GameLostPopup_NoCoinsOutro"; }

  SoundControlPtr _lostRoyalSurvivorTheme;
  BOOST_DESCRIBE_CLASS(TournamentRoyalLosePopup, (EndPopup), (), (), (_lostRoyalSurvivorTheme))
};

}  // namespace Vora::TournamentRoyal
