/*
 * Collects what a trick or a perk grants and plays the popups for them. A popup announces its
 * activation, which turns the pets room up, and plays when the room reports completion or a time
 * limit passes. The trick popup also carries the prize message and hands it over at the coin
 * moment of its animation, or at its removal at the latest.
 */
#include "features/pets/machine/TricksAndPerks.h"

#include "core/Replaced.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "features/pets/PetsService.h"
#include "features/pets/machine/PetsRoomSwitch.h"
#include "kit/Collect.h"
#include "kit/OpenPopupCommand.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "records/AssetBundleControllerType.h"
#include "records/ShownScene.h"
#include "records/inbox/Message.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "sound/SoundComponents.h"
#include "ui/PopupTurns.h"
#include "ui/widgets/effects/AnimationEventCapture.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetActivationPopup);
REGISTER_COMPONENT(TrickActivationPopup);
REGISTER_COMPONENT(PerkActivationPopup);

namespace {

void CollectAt(const char* endpoint, const FailureTexts& texts = {}) {
  NobodyWaits unseen;
  Collect<PetCollectResponse>({.endpoint = endpoint, .untilPaid = true, .failureTexts = texts});
}

}  // namespace

void ShowAfterSpin(const PopupPtr& request) {
  SlotPendingPopups::Instance().AddPopup(request->WithNotification(PopupShowNotification::All));
  // The popup is queued in any case; unless the machine is ready, it stays in the queue.
  if (Slot::instance && Slot::instance->GetSlotState() == SlotState::ready) SlotPendingPopups::Instance().ShowPopups();
}

void HandlePetTrickCommand::InternalExecute() {
  CollectAt(httpAPICommand::COLLECT_TRICK);
}

void HandlePetPerkCommand::InternalExecute() {
  // Serves both outcomes of the load. A failed one passes no prefab, so the perk is still
  // collected, only without a popup.
  auto collect = [](Ref<Object> prefab) {
    if (prefab && ShownScene::IsSlot())
      ShowAfterSpin(Popup::New()->WithName("PETS_PERK_ACTIVATION_POPUP")->WithPrefab(prefab));
    CollectAt(httpAPICommand::COLLECT_PERK, {"HandlePetPerkCommand: Error in 'OnCollectPerkResponse', ex -> "});
  };
  LoadTemplateFromPackage(PackageType::PETS_TRICK_PERK, "PerkActivationPopup", collect,
                          [collect] { collect(nullptr); });
}

void PetActivationPopup::Announce(const VoraEvent& activated, Show show) {
  constexpr double LongestSwitch = 1.5;
  Action<> play(this, [this, show] { Play(show); });
  // The listener and the timer are set before the event is invoked, so an answer cannot be missed.
  // Without a room, or with a switch longer than 1.5 seconds, the timer starts the show.
  Events().PetRoomToggleCompletedEvent.AddListener(play);
  After(LongestSwitch, this, play);
  activated.Invoke();
}

void PetActivationPopup::Play(const Show& show) {
  // Both the room's event and the timer call this; the second one to come is ignored.
  if (std::exchange(_isPlaying, true)) return;
  if (Moment::Now().isOnTheWay) return DestroyPopup();  // the player has left meanwhile
  if (show.sound) Fanfare::Play(show.sound->audioclip, GetObject());
  Get<Animator>()->SetTrigger(show.trigger);
  After(Get<Animator>()->ClipLength(show.clip), this, [this] { DestroyPopup(); });
  if (PetsRoomSwitch::Instance) PetsRoomSwitch::Instance->GetPetRoomController()->StartActivationExperience();
}

void TrickActivationPopup::initPopup(const AnyData& data) {
  if (auto& pet = Service().SelectedPet)
    for (auto& header : _headerTexts)
      header->Set(Replaced(header->Value(), PetsFeatureDesign::DYNAMIC_VALUE, NameInRichText(*pet)));
  PrizeMessage message = data.As<objectLogic::Message>();
  if (!message) log::Error("no Message passed to Trick popup");
  // Nothing is cached yet, so a popup that ends here pays nothing.
  if (!message || !Service().CanHandle(message)) return DestroyPopup();

  // Comes after CanHandle, which thus judges the source as it arrived: "x" becomes "x_handled"
  // only once it is accepted.
  message->couponSource += "_handled";
  _cachedMessage = message;
  for (auto& amount : _amountTexts) amount->Set(ToText(message->voraCoins, "N0"));
  // Normally the animation's "Coin" event pays. Without a capture no event would come, so the
  // coins are paid at once.
  if (auto capture = GetInChildren<AnimationEventCapture>())
    return capture->SetEventCallback("Coin", {this, &TrickActivationPopup::Pay});
  log::Error("No 'Coin' event detected on animation event capture");
  Pay();
}

void TrickActivationPopup::OnStart() {
  Announce(Events().PetTrickActivatedEvent, {WITH_TEXT, "Trick&PerkActivation_Text_Animation", _trickActivationSound});
}

void TrickActivationPopup::Pay() {
  // The exchange empties the cache first, so of several calls only one pays.
  if (auto message = std::exchange(_cachedMessage, {}))
    PrizeMessageService::Instance().HandlePrizeMessage(message, _coinTransform);
}

void TrickActivationPopup::OnRemoved() {
  // Still cached means that the popup went before its coin event, for example because the player
  // left. It is logged, and Pay makes up for it.
  if (_cachedMessage) log::Error("Missed Message handling on Trick");
  Pay();
}

void PerkActivationPopup::OnStart() {
  Announce(Events().PetPerkActivatedEvent, {NO_TEXT, "Trick&PerkActivation_NoText_Animation", _perkActivationSound});
}

}  // namespace Vora::Pets
