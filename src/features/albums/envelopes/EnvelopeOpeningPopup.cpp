/*
 * Runs the life of one envelope popup, from its data to its removal. The envelope's type is turned
 * into a kind, which picks colours, texts, rarity and prefab; then the opening plays with the
 * buttons off, and they come on when it ends. From there the player closes, goes on to the next
 * envelope, opens all waiting ones or goes to the album. Those ways out meet in closePopup, which
 * plays the outro, runs what should follow and then destroys the popup. The envelope record, the
 * torn envelope object and the closing flag are shared by these steps.
 */
#include "features/albums/envelopes/EnvelopeOpeningPopup.h"

#include "core/log.h"
#include "engine/basics/Color.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "engine/records/Record.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/CollectedStamp.h"
#include "features/albums/Neighbours.h"
#include "features/albums/OpenAlbumCommand.h"
#include "features/albums/StampCollectionService.h"
#include "features/albums/StampsAlbumController.h"
#include "features/albums/envelopes/EnvelopeOpeningObject.h"
#include "features/albums/envelopes/ShowEnvelopeCommand.h"
#include "features/albums/envelopes/ShownEnvelopes.h"
#include "features/key_games/mini_game/encounter/MiniGameEncounterPopup.h"
#include "features/key_games/mini_game/map/MiniGameProgressionPopup.h"
#include "features/pets/PetsUtils.h"
#include "kit/Collect.h"
#include "player/prizes/IconsManager.h"
#include "player/prizes/StampRules.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/analytics/GameEvent.h"
#include "screens/ConnectionPopups.h"
#include "selling/sales/DynamicPopupTriggers.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(EnvelopeOpeningPopup);
REGISTER_RECORD(EnvelopeOpeningPopup::DisplayedEnvelopes);

using objectLogic::StampsEnvelope;
using Bundle = AssetBundleControllerType;

namespace {

void ShowGroup(const Ref<Button>& button, bool isShown) {
  button->GetObject().Parent()->SetActive(isShown);
}

// The album would take the player away from these.
bool IsBusyElsewhere() {
  for (auto* name :
       {"QUEST_CHALLENGES_MAIN_SCREEN", "MAZE_MAIN_SCREEN_POPUP", "SPIN_OF_FORTUNE_WHEEL_POPUP", "DAILY_FORTUNE_WHEEL",
        "SCRATCH_CARD_REDESIGN", "PETS_STORE_POPUP", "STAMPS_MASTER", StampsAlbumController::ALBUM_POPUP})
    if (PopupManager::CheckForPopupCountByName(name) > 0) return true;
  using namespace Features::MiniGame;
  return Encounter::MiniGameEncounterPopup::IsEncounterPopupOpen ||
         Popups::MiniGameProgressionPopup::IsProgressionPopupOpen || neighbours::isMissionsRoyalePopupOpen();
}

void CheckForExcitementSale() {
  // An offer would get in the way while envelopes are still pending, so it waits for the last one.
  if (GameState::user->pedingEnvelope.empty()) DynamicPopupTriggers::ShowEnvelopeExcitementSale();
}

// The album is full now, and comes after the envelope. Nobody has tapped for it.
void BringAlbum() {
  New<OpenAlbumCommand>()
      ->WithWait(PopupOpener::Wait::Unseen)
      .WithPopupOpenState(SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT)
      .Execute();
}

}  // namespace

// ---- Opening

void EnvelopeOpeningPopup::initPopup(const AnyData& data) {
  if (UIlogic::LacksMemoryFor(*this)) return;
  _envelope = data.As<StampsEnvelope>();
  if (!_envelope) return DestroyPopup();
  // Done before anything is built, so the pending entry is already gone if the code below throws.
  GameState::user->RemovePendingPopup(_envelope->uniqId);
  // Only this envelope is cleared of null stamps here. Those of waiting envelopes are skipped
  // later, in MakeViews.
  std::erase(_envelope->stamps, nullptr);

  try {
    // The lists filled in the editor are read with at(), so a prefab list that is too short
    // throws, is logged below and closes the popup instead of leaving it half built.
    HandlePopupData();
  } catch (const std::exception& error) {
    log::Error("{0}: Error while opening envelope popup! -> {1}", _className, ExceptionText(error));
    DestroyPopup();
  }
}

// Leans on the order of the enumerators: plain stars first, then diamond, then glossy. The three
// special types are picked out before the range check, so they need not lie within that range.
// Anything else outside it is None.
EnvelopeOpeningPopup::Kind EnvelopeOpeningPopup::KindOf(int envelopeType) {
  using enum IconsManager::EnvelopeType;
  auto type = static_cast<IconsManager::EnvelopeType>(envelopeType);
  if (type == GOLD) return Gold;
  if (type == DRAGON) return Dragon;
  if (type == COLLECTION) return Collection;
  if (type < ONE_STAR || type > FIVE_STAR_GLOSSY) return None;
  return type <= FIVE_STAR ? Star : type <= FIVE_STAR_DIAMOND ? Diamond : Glossy;
}

void EnvelopeOpeningPopup::HandlePopupData() {
  // They stay off until StartShow's timer ends, so nothing can be pressed while the envelope is
  // still opening.
  ToggleButtons(false);
  // A type sent with the envelope wins. Only without one, below 1, is it looked up by the
  // envelope's id, and 0 then means that it was not found.
  int type = _envelope->typeId >= 1 ? _envelope->typeId : IconsManager::GetEnvelopeType(_envelope->envelopeId);
  if (type == 0) {
    log::Error("EnvelopeOpeningPopup: Couldn't get type of envelope!");
    return DestroyPopup();
  }
  Kind kind = KindOf(type);
  ApplyLook(kind);
  ShowRarity(RarityOf(kind, type));
  // The golden flag replaces the prefab and, in RarityOf, the rarity. Colours and texts still
  // follow the kind that the type gives.
  MakeEnvelope(_envelope->isGolden ? Gold : kind, type);
  TellShown();
  BindButtons();
  StartShow();
}

void EnvelopeOpeningPopup::ApplyLook(Kind kind) {
  // Needs at least two headline texts, as the gradient goes to the second. Collection and None
  // call none of this and keep the colours of the prefab, and Dragon changes only the secondary
  // spot.
  auto paint = [this](const char* spot, const char* top, const char* bottom) {
    SpotImage->color = *ParseColor(spot);
    HeadlineTexts.at(1)->gradient = {*ParseColor(top), *ParseColor(bottom), true};
  };
  if (kind == Star || kind == Gold) paint("#05208C", "#00D9FF", "#0036D4");
  if (kind == Diamond) paint("#63058C", "#FF00CB", "#CA0052");
  if (kind == Glossy) paint("#05208C", "#20CDFF", "#FF77FA");
  if (kind == Dragon) SecondarySpotImage->color = *ParseColor("#FFAC15");

  for (auto& headline : HeadlineTexts) headline->Set(kind == Dragon ? "RARRRRRR" : "WONDERFUL!");
  SecondaryHeadlineText->Set(kind == Dragon       ? "You won a Dragon Envelope!"
                             : kind == Collection ? "Claim your Stamps"
                             : kind == Glossy     ? "You Won a Glossy Envelope!"
                                                  : "You won a Stamp Envelope!");
  bool namesSource = kind != Collection && kind != Glossy;
  EnvelopeSourceText->Set(namesSource ? GetEnvelopeSourceText(_envelope->albumEnvelopeEmitType) : "");
}

// From 1 to 5, as stars count it.
int EnvelopeOpeningPopup::RarityOf(Kind kind, int envelopeType) const {
  // The flag comes first, so a golden envelope gets full rarity whatever its type. Only kinds with
  // stars ask the rules for a count; the others have a fixed one.
  if (_envelope->isGolden) return 5;
  if (kind == Dragon) return 4;
  return kind == Collection || kind == None ? 2 : StampRules::GetStarsCount(envelopeType);
}

void EnvelopeOpeningPopup::ShowRarity(int stars) {
  // Rarity 4 takes ground 3, scales the burst to 0.6 + 0.2 * 4 = 1.4 and gives 20 twinkles a
  // second. A value below 1 or above the number of grounds would throw here.
  Ground->SetSprite(Grounds.at(static_cast<size_t>(stars) - 1));
  auto share = static_cast<float>(stars);
  Burst->place.SetLocalScale(0.6F + 0.2F * share);
  Twinkles->perSecond = 5 * share;
}

std::string EnvelopeOpeningPopup::GetEnvelopeSourceText(const std::string& source) {
  using From = ShowEnvelopeCommand;
  static const std::map<std::string, const char*> texts{
      {From::LEAGUE, "FROM A LEAGUE OF STARS WIN"},
      {From::MESSAGE, "FROM A COIN PURCHASE"},
      {From::PIGGY, "FROM A PIGGY BANK UNLOCK"},
      {From::REDEEM, "FROM THE ENVELOPES MACHINE"},
      {From::SOURCE_SLOTS_SPINS, "FROM SLOT SPINS"},
      {From::PROMO, "FROM A SPECIAL OFFER"},
      {From::GIFT, "FROM AN INBOX GIFT"},
      {From::TOURNAMENT, "FROM A TOURNAMENT WIN"},
      {From::DYNAMIMC_POPUP, "FROM A PURCHASE"},
      {From::PAYMENT_SOURCE, "FROM A COIN PURCHASE"},
      {From::CHALLENGES, "FROM WILD CHALLENGES"},
      {From::CHAMPIONS_OF_THE_DAY, "FROM A CHAMPIONS OF THE DAY WIN"}};
  // A source may carry a display state behind the special character: "gift@something" is looked up
  // as "gift". Without that character the whole text is kept.
  const std::string from = source.substr(0, source.find(From::SHOW_POPUP_STATE_SPECIAL_CHAR));
  if (auto found = texts.find(from); found != texts.end()) return Format("- {0} -", found->second);
  // The pet's perk is not in the map because its text holds the name of the selected pet. An
  // unknown source, or no pet, gives an empty text.
  std::string pet = from == From::PETS_PERK ? Vora::Pets::SelectedPetName() : "";
  return pet.empty() ? "" : Format("- FROM {0} -", pet);
}

// One of the old kinds has no envelope to tear: its stamps are just laid out.
void EnvelopeOpeningPopup::MakeEnvelope(Kind kind, int envelopeType) {
  // envelopeOpeningObject stays empty on this path. StartShow then waits no time, and the outro is
  // skipped on closing.
  if (kind == None) return ShowAllStamps(_envelope->stamps);
  // The kind is itself the index into the prefab list, which is why None has to leave before this
  // line.
  envelopeOpeningObject = Object::Copy(Envelopes_PREFABS.at(kind), EnvelopeObjectContainer);
  // Dragon and collection envelopes have no star rating, so they keep what their prefab shows.
  if (kind != Dragon && kind != Collection) envelopeOpeningObject->SetStarsAmount(envelopeType);
  envelopeOpeningObject->SetEnvelopeObject(MakeViews(_envelope->stamps));
  if (auto ofCollection = envelopeOpeningObject->Get<CollectionEnvelopeOpeningObject>())
    ofCollection->SetCollectionLogoSprite(StampCollectionService::Instance().IconOf(_envelope->logoFileName));
}

std::vector<Ref<Object>> EnvelopeOpeningPopup::MakeViews(const Stamps& stamps) const {
  std::vector<Ref<Object>> views;
  for (auto& stamp : stamps) {
    if (!stamp) continue;
    // The container is only a first home: SetEnvelopeObject or SetAllStamps moves the views into
    // their rows.
    auto view = Object::Copy(stamp->isSticky ? _glossyStampPrefab : _newStampObject, EnvelopeObjectContainer);
    view->GetObject().name = stamp->name;
    view->SetStamp(*stamp);
    views.push_back(view->GetObject());
  }
  return views;
}

void EnvelopeOpeningPopup::TellShown() {
  ShownEnvelopes::Add(_envelope);
  auto& album = StampsAlbumController::instance;
  // The album is queued while this popup is still up, and shows after it.
  if (_envelope->albumCompletedNow) BringAlbum();
  album->UpdateGuaranteedCollectionSaleData(_envelope->guaranteedCollectionSaleData);
}

void EnvelopeOpeningPopup::StartShow() {
  parentObj->SetActive(true);
  parentObj->Get<Animator>()->SetTrigger(START);
  // The wait is as long as the opening clip, or nothing for stamps laid out without an envelope. A
  // close that began meanwhile must not get its buttons back, nor start the automatic close.
  After(envelopeOpeningObject ? envelopeOpeningObject->GetAnimationLength() : 0, this, [this] {
    if (_isClosing) return;
    ToggleButtons(true);
    CheckForAutoClose(ENVELOPE_POPUP_NAME);
  });
  if (EnvelopeBGSound) VoraSoundManager::Instance->PlayMusicClip(EnvelopeBGSound, GetObject());
  PlayEffect(EnvelopeTitleInSound);
  AlbumHelp::PlayAfter(0.5, this, EnvelopeVoiceOverSound);
  AlbumHelp::PlayAfter(2, this, EnvelopeFlyInSound);
  AlbumHelp::PlayAfter(3, this, EnvelopeStampsRevleadSound);
}

// ---- The buttons

void EnvelopeOpeningPopup::ToggleButtons(bool areOn) {
  if (areOn) setMultiEnvelopesButtons();  // those of the same push have joined the queue meanwhile
  SetButtonsInteractable({OpenAlbumButton, NextButton, OpenAllButton, CloseButton}, areOn);
}

// All buttons go off at the first press, so a second one cannot start another deed during the
// press animation. A deed that leaves the popup open has to turn them on again itself, as
// onOpenAllClick does.
void EnvelopeOpeningPopup::OnPressed(const Ref<Button>& button, Action<> deed) {
  button->OnPress.Add(this, [=, this] {
    ToggleButtons(false);
    After(Utils::DoPressAnimation(button), this, deed);
  });
}

void EnvelopeOpeningPopup::BindButtons() {
  OnPressed(CloseButton, {this, &EnvelopeOpeningPopup::ClosePopup});
  OnPressed(NextButton, {this, &EnvelopeOpeningPopup::GoOnToNext});
  OnPressed(OpenAllButton, {this, &EnvelopeOpeningPopup::onOpenAllClick});
  // The album opens only after the outro, as the continuation of closePopup. The next envelope is
  // instead requested first, and GoOnToNext then closes this one.
  OnPressed(OpenAlbumButton, {this, [this] { closePopup({this, &EnvelopeOpeningPopup::GoOnToAlbum}); }});
  // Decided once, so that the label and what the press does agree even if other popups open or
  // close later.
  openAlbum = StampsAlbumController::instance->IsUnlocked() && !IsBusyElsewhere();
  OpenAlbumButton->GetInChildren<Text>(true)->Set(openAlbum ? "OPEN ALBUM" : "THANKS");
}

// Only those of the main queue can be opened all at once.
void EnvelopeOpeningPopup::setMultiEnvelopesButtons() {
  auto NextEnvelopes = StampsAlbumController::GetEnvelopePopupsInQueue();
  // Asked apart from the list above, so "next" can show while "open all" does not. Exactly one of
  // the album and next buttons is shown.
  bool hasNext = StampsAlbumController::IsMoreEnvelopePopupsInQueue();
  ShowGroup(OpenAlbumButton, !hasNext);
  ShowGroup(NextButton, hasNext);
  ShowGroup(OpenAllButton, !NextEnvelopes.empty());
  OpenAllButton->GetInChildren<Text>(true)->Set(Format("OPEN ALL ({0})", NextEnvelopes.size()));

  // The picture previews the front of the queue, the same one that GoOnToNext takes.
  auto next = NextEnvelopes.empty() ? nullptr : NextEnvelopes.front()->prefabObject.As<StampsEnvelope>();
  NextButtonEnvelopeImg->GetObject().SetActive(next != nullptr);
  if (!next) return;
  auto& icons = IconsManager::Instance;
  NextButtonEnvelopeImg->SetSprite(next->isGolden ? icons->GetEnvelopeSprite(IconsManager::EnvelopeType::GOLD)
                                                  : icons->GetEnvelopeSprite(next->envelopeId, 0));
}

void EnvelopeOpeningPopup::onOpenAllClick() {
  // Stamps of a torn envelope have been seen and leave with it, so only the waiting ones are
  // gathered. Where there was no envelope, ShowAllStamps would wipe the ones laid out now, so they
  // are carried along.
  Stamps stamps = envelopeOpeningObject ? Stamps() : _envelope->stamps;
  std::vector<std::string> ids;
  for (auto& waiting : StampsAlbumController::GetEnvelopePopupsInQueue()) {
    // Each one leaves the queue and the pending list here, since its own popup will not open to do
    // that. A full album is announced for the same reason.
    PopupManager::RemoveFromQueues(waiting);
    auto envelope = waiting->prefabObject.As<StampsEnvelope>();
    stamps.insert(stamps.end(), envelope->stamps.begin(), envelope->stamps.end());
    ids.push_back(envelope->uniqId);
    GameState::user->RemovePendingPopup(envelope->uniqId);
    if (envelope->albumCompletedNow) BringAlbum();
  }
  ShownEnvelopes::Add(ids);
  ShowGroup(OpenAllButton, false);
  ShowGroup(NextButton, false);

  Job leaving;
  // The new stamps wait for the outro, because ShowAllStamps destroys the envelope that plays it.
  if (envelopeOpeningObject) {
    envelopeOpeningObject->DoOutro();
    leaving = After(envelopeOpeningObject->GetAnimationLength("Envelope_Outro"), this, [] {});
  }
  leaving.OnComplete({this, [this, stamps] {
                        ShowAllStamps(stamps);
                        // The closing headline is kept back as long as another envelope is to
                        // follow.
                        if (!StampsAlbumController::IsMoreEnvelopePopupsInQueue())
                          HeadlineTextsAnimator->SetTrigger(SWITCH);
                        if (!_isClosing) ToggleButtons(true);
                      }});
}

void EnvelopeOpeningPopup::ShowAllStamps(const Stamps& stamps) {
  // Clearing has to come first: the new views start out in this same container and would be
  // destroyed with the old content.
  EnvelopeObjectContainer->DestroyChildren();
  Object::Copy(AllEnvelopes_PREFAB, EnvelopeObjectContainer)->SetAllStamps(MakeViews(stamps));
}

// ---- Closing

// Nothing else comes in between. Where this one lies over a screen, so does the next: in the main queue it would wait
// until that is closed.
void EnvelopeOpeningPopup::GoOnToNext() {
  auto& shown = PopupManager::currentShownPopup;
  auto waiting = StampsAlbumController::GetEnvelopePopupsInQueue();
  if (!waiting.empty()) {
    // If the popup shown from the queue is another one, this one was opened on top of it.
    bool isOverScreen = shown && shown != PopupData;
    // Taken out before it is opened directly, or it would stay in the queue and come a second
    // time.
    PopupManager::RemoveFromQueues(waiting.front());
    SetAsker(waiting.front(), Asker::Player);
    isOverScreen ? PopupManager::OpenPopup(waiting.front()) : PopupManager::AddAndShowNextPopup(waiting.front());
  }
  closePopup();
}

void EnvelopeOpeningPopup::GoOnToAlbum() {
  // With the "THANKS" label there is no album to open. closePopup skips its sale check when it has
  // a continuation, so the check is made here.
  if (!openAlbum) return CheckForExcitementSale();
  for (auto& sale : PopupManager::GetAllPopupsByName("COINS_MULTIPLE_POPUP"))
    if (IsPassing(sale)) PopupManager::RemoveFromQueues(sale);
  PopupManager::RemoveFromQueues("EXCITEMENT_ENVELOPE_POPUP");
  PopupManager::CloseCurrentlyOpenedPopup();
  StampsAlbumController::instance->OpenAlbum({}, true);
  AlbumHelp::Report("envelope", "lounge", EventNameTypes::click);
}

void EnvelopeOpeningPopup::ClosePopup() {
  // Checked here as well as in closePopup, so that a repeated close does not request the album
  // data again.
  if (_isClosing) return;
  StampsAlbumController::instance->GetAlbumDataResponse();
  closePopup();
}

void EnvelopeOpeningPopup::closePopup(Action<> continuation) {
  // The first call wins. Later ones return at once, and their continuation is dropped.
  if (std::exchange(_isClosing, true)) return;
  ToggleButtons(false);
  if (envelopeOpeningObject) envelopeOpeningObject->DoOutro();
  Action<> leave(this, [this, continuation] {
    // Without a continuation the player is going nowhere else, so the sale may be offered, after
    // this popup has been destroyed.
    bool leadsOn = bool(continuation);
    Guard("leaving an envelope", [&] { continuation(); });
    DestroyPopup();
    if (!leadsOn) CheckForExcitementSale();
  });
  DestroyAfterOutro(parentObj->Get<Animator>(), "EnvelopeOpeningExperience_Outro", leave);
}

void EnvelopeOpeningPopup::OnRemoved() {
  if (!World::IsRunning() || !PopupManager::Instance || openAlbum) return;
  // Stamps still in the scene need their bundles, so the album is only refreshed. Otherwise the
  // bundles are offered for unloading, once no other envelope popup remains.
  if (StampsAlbumController::StampInScene()) return AlbumHelp::Refresh();
  if (PopupManager::CheckForPopupCountByName(StampsAlbumController::ENVELOPE_POPUP) == 0)
    AlbumHelp::UnloadUnlessWanted({Bundle::ENVELOPES, Bundle::STAMPS, Bundle::STAMPS_GLOSSY});
}
