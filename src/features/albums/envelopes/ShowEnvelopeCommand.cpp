/*
 * Loads what an envelope popup needs and then hands the popup to the queue. The steps run one
 * after another: regular stamps, glossy stamps if there are sticky ones, the popup's template, and
 * at last the queueing. As loading takes time, the login is checked again before the template is
 * loaded, and duplicates are looked for just before queueing. The envelope's source then decides
 * between the queues, opening at once, or a state named in the source itself.
 */
#include "features/albums/envelopes/ShowEnvelopeCommand.h"

#include "core/log.h"
#include "engine/basics/Words.h"
#include "engine/records/EnumNames.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/StampCollectionService.h"
#include "features/albums/StampsAlbumController.h"
#include "features/albums/envelopes/ShownEnvelopes.h"
#include "kit/OpenPopupCommand.h"
#include "records/AssetBundleControllerType.h"
#include "records/albums/AlbumRecords.h"
#include "records/inbox/Message.h"
#include "ui/PopupManager.h"

namespace Features::Album {

namespace {

// Expects the name in small letters, as the enumerators' names are lowered for the comparison.
// Gives nothing if none matches.
std::optional<SHOW_POPUP_STATE> StateNamed(const std::string& smallName) {
  std::optional<SHOW_POPUP_STATE> found;
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<SHOW_POPUP_STATE>>([&](auto state) {
    if (SmallLetters(state.name) == smallName) found = state.value;
  });
  return found;
}

}  // namespace

ShowEnvelopeCommand& ShowEnvelopeCommand::WithEnvelopeEmitType(std::string source) {
  // The source is stored in the envelope itself, so With has to be called first.
  if (_envelopeData)
    _envelopeData->albumEnvelopeEmitType = std::move(source);
  else
    log::Error("ShowEnvelopeCommand: First set the _envelopeData parameter and then set the 'albumEnvelopeEmitType'!");
  return *this;
}

// Without the regular stamps' pictures nothing is queued: the server keeps the envelope for the next login.
void ShowEnvelopeCommand::InternalExecute() {
  if (!_envelopeData) return log::Error("ShowEnvelopeCommand: Can't show envelope without data");
  StampCollectionService::Instance()
      .LoadStamps(AssetBundleControllerType::STAMPS)
      .OnComplete({this, &ShowEnvelopeCommand::LoadGlossyStamps});
}

// One without its picture is still shown.
void ShowEnvelopeCommand::LoadGlossyStamps() {
  Action<> goOn(this, &ShowEnvelopeCommand::LoadPopup);
  // Most of the wait is spared when no stamp is sticky. Null stamps can still be in the list at
  // this point.
  if (std::ranges::none_of(_envelopeData->stamps, [](auto& stamp) { return stamp && stamp->isSticky; })) return goOn();
  // A load that is killed goes on just like one that completes, so missing glossy pictures do not
  // hold the envelope back.
  StampCollectionService::Instance().LoadStamps(AssetBundleControllerType::STAMPS_GLOSSY).OnComplete(goOn).OnKill(goOn);
}

void ShowEnvelopeCommand::LoadPopup() {
  // The login this command was made in may have ended during the loads, and its envelope must not
  // open in the next one.
  if (!_login) return;
  auto complain = [this] {
    if (_login) log::Error("ShowEnvelopeCommand: Failed to show envelope because popup is null");
  };
  LoadTemplateFromPackage(AssetBundleControllerType::ENVELOPES, ENVELOPE_OPENING_POPUP,
                          {this, &ShowEnvelopeCommand::Queue}, {this, complain},
                          {Format("{0}: Error couldn't find object named '{1}' in AssetBundle {2}!",
                                  "ShowEnvelopeCommand", ENVELOPE_OPENING_POPUP, "ENVELOPES")});
}

// Pending envelopes are asked for by more than one screen, and one that is given during a login comes with its answer
// and by itself. While the second loads its pictures, the first may open.
bool ShowEnvelopeCommand::IsKnownAlready() const {
  if (ShownEnvelopes::Has(_envelopeData->uniqId)) return true;
  // An empty id says nothing about which envelope it is, so two without ids are not taken for the
  // same one in the queue.
  return !_envelopeData->uniqId.empty() &&
         std::ranges::any_of(StampsAlbumController::GetEnvelopePopupsInQueue(), [this](const PopupPtr& popup) {
           auto waiting = popup->prefabObject.As<objectLogic::StampsEnvelope>();
           return waiting && waiting->uniqId == _envelopeData->uniqId;
         });
}

void ShowEnvelopeCommand::Queue(Ref<Object> prefab) {
  // Asked only now, after the loads, because a twin command may have queued or shown the envelope
  // in the meantime.
  if (IsKnownAlready()) return;
  auto popup = AlbumHelp::Request(StampsAlbumController::ENVELOPE_POPUP, _envelopeData)
                   ->WithPrefab(prefab)
                   ->WithBundleType(AssetBundleControllerType::ENVELOPES)
                   ->WithPopupType(PopupType::Prizes);
  // Sources are compared in small letters. PETS_PERK has a capital, so it is lowered too where it
  // is compared with this text, while couponSource is compared as it came.
  std::string source = SmallLetters(_envelopeData->albumEnvelopeEmitType);
  if (source.find(SHOW_POPUP_STATE_SPECIAL_CHAR) != source.npos) return ShowAsNamed(popup, source);

  auto queue = [&](bool waitsForMachine) {
    waitsForMachine ? PopupManager::addGlobalPopup(popup) : PopupManager::AddAndShowPopup(popup);
  };
  if (source == MESSAGE || source == GIFT) return queue(false);
  if (source == SOURCE_SLOTS_SPINS || source == SmallLetters(PETS_PERK)) return queue(true);
  if (source == DYNAMIMC_POPUP || source == PAYMENT_SOURCE || source == CHAMPION_OF_THE_DAY_ENVELOPE)
    return queue(_envelopeData->couponSource == PETS_PERK);
  // The rest, such as "league", "piggy" or "promo", opens at once.
  PopupManager::ShowPopupByState(popup, SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
}

void ShowEnvelopeCommand::ShowAsNamed(const PopupPtr& popup, const std::string& source) {
  // Cuts the state off the stored source: "gift@open_immediately" leaves "gift", and the part
  // behind the last special character names the state. The popup is shown only if that name
  // matches an enumerator.
  _envelopeData->albumEnvelopeEmitType.resize(source.find(SHOW_POPUP_STATE_SPECIAL_CHAR));
  auto state = StateNamed(source.substr(source.rfind(SHOW_POPUP_STATE_SPECIAL_CHAR) + 1));
  if (state) PopupManager::ShowPopupByState(popup, *state);
}

}  // namespace Features::Album
