// Queues the pop-up of one envelope. Where it comes from says how.
#pragma once

#include "core/BasicCommand.h"
#include "core/Names.h"
#include "core/OfLogin.h"
#include "records/albums/StampsEnvelope.h"
#include "ui/Popup.h"

namespace Features::Album {

class ShowEnvelopeCommand : public BasicCommand<> {
 public:
  static constexpr const char *DYNAMIMC_POPUP = "dynamicpopup", *PAYMENT_SOURCE = "payment",
                              *SOURCE_SLOTS_SPINS = "slotsspins", *PETS_PERK = "petsPerk", *GIFT = "gift",
                              *MESSAGE = "message", *TOURNAMENT = "tournament",
                              *CHAMPIONS_OF_THE_DAY = "championsOfTheDay",
                              *CHAMPION_OF_THE_DAY_ENVELOPE = "championsoftheday", *LEAGUE = "league", *PROMO = "promo",
                              *REDEEM = "reedem", *PIGGY = "piggy", *CHALLENGES = "challenges";
  static constexpr const char* ENVELOPE_OPENING_POPUP = "EnvelopeOpeningPopup";
  static constexpr char SHOW_POPUP_STATE_SPECIAL_CHAR = '@';  // behind it, a source may name how it is shown

  ShowEnvelopeCommand& With(Shared<objectLogic::StampsEnvelope> envelope) { return _envelopeData = envelope, *this; }
  ShowEnvelopeCommand& WithEnvelopeEmitType(std::string source);

 private:
  void InternalExecute() override;
  void LoadGlossyStamps();
  void LoadPopup();
  void Queue(Ref<Object> prefab);
  void ShowAsNamed(const PopupPtr& popup, const std::string& source);
  bool IsKnownAlready() const;

  Shared<objectLogic::StampsEnvelope> _envelopeData;
  Ref<PresentLogin> _login = PresentLogin::Get();  // the next one brings what it has not seen
};

}  // namespace Features::Album
using Features::Album::ShowEnvelopeCommand;
