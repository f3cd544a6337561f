// What an awake pet grants in a spin: a trick pays coins, a perk brings envelopes. Both are shown after the spin.
#pragma once

#include "core/BasicCommand.h"
#include "engine/text/Text.h"
#include "features/pets/PetsUtils.h"
#include "player/balance/PrizeMessageService.h"
#include "ui/PopupBase.h"

namespace Vora::Pets {

// Only asks for the coins: they come as a prize message, which the service takes.
class HandlePetTrickCommand : public BasicCommand<> {
  void InternalExecute() override;
};

class HandlePetPerkCommand : public BasicCommand<> {
  void InternalExecute() override;
};

void ShowAfterSpin(const PopupPtr& request);  // at once, when the machine is at rest

// Waits for the pets room to come up, plays its clip, and ends. Where no room answers, it plays all the same.
class PetActivationPopup : public PopupBase {
 protected:
  struct Show {
    const char *trigger, *clip;
    SoundControlPtr sound;
  };
  void Announce(const VoraEvent& activated, Show show);

 private:
  void Play(const Show& show);

  bool _isPlaying = false;
  BOOST_DESCRIBE_CLASS(PetActivationPopup, (PopupBase), (), (), ())
};

// Its data is the prize message, which it pays exactly once.
class TrickActivationPopup : public PetActivationPopup {
 public:
  void initPopup(const AnyData& data) override;

 protected:
  void OnStart() override;
  void OnRemoved() override;

 private:
  static constexpr const char* WITH_TEXT = "WithText";

  void Pay();

  std::vector<Ref<Text>> _headerTexts, _amountTexts;
  Ref<Object> _coinTransform;
  SoundControlPtr _trickActivationSound;
  PrizeMessage _cachedMessage;  // until it is paid
  BOOST_DESCRIBE_CLASS(TrickActivationPopup, (PetActivationPopup), (), (),
                       (_headerTexts, _amountTexts, _coinTransform, _trickActivationSound))
};

class PerkActivationPopup : public PetActivationPopup {
  static constexpr const char* NO_TEXT = "NoText";

  void OnStart() override;

  SoundControlPtr _perkActivationSound;
  BOOST_DESCRIBE_CLASS(PerkActivationPopup, (PetActivationPopup), (), (), (_perkActivationSound))
};

}  // namespace Vora::Pets
