/*
 * Keeps the selected pet, the list of pets and the treat counts in step with the server's answers,
 * and tells the screens through events. Initialize leads to a first question to the server, whose
 * answer passes through UpdateData and Store before the pets count as initialized. From then on a
 * check once a second compares the energy state with the last one, as energy runs down without any
 * answer. Using a treat sends a command whose answer goes the same way through Store. Trick wins
 * wait in a list until they are shown or paid, so that leaving a machine loses none of them.
 */
#include "features/pets/PetsService.h"

#include "core/log.h"
#include "engine/content/Resources.h"
#include "features/pets/PetsHttpCommands.h"
#include "features/pets/PetsPodium.h"
#include "features/pets/machine/TricksAndPerks.h"
#include "features/pets/onboarding/OpenPetsOnboardingCommand.h"
#include "kit/AskUntilAnswered.h"
#include "kit/OpenPopupCommand.h"
#include "network/socketProvidor.h"
#include "player/analytics/ClientEventsHandler.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/inbox/Message.h"
#include "screens/ConnectionPopups.h"
#include "slots/engine/Slot.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "ui/PopupManager.h"
#include "ui/UIRestrictionsEvents.h"

namespace Vora::Pets {

namespace {

using namespace std::chrono_literals;
using enum PetEnergyState;

constexpr const char* RESTRICTION = "pets";
constexpr const char* TRICK_POPUP = "PETS_TRICK_ACTIVATION_POPUP";

// Both events read SelectedPet unchecked. They are sent from CheckPetEnergyRoutine, which has
// returned by then if there is no pet.
struct PetAnalyticEvents {
  static constexpr const char* ST1 = "pets";
  static GameEvent TrickTimeEndedEvent() { return {ST1, "trick", Service().SelectedPet->petId, EventNameTypes::end}; }
  static GameEvent PerkTimeEndedEvent() { return {ST1, "perk", Service().SelectedPet->petId, EventNameTypes::end}; }
};

using Stock = StockLedger::Stock;

bool NamesPets(const std::vector<std::string>& restrictions) {
  return std::ranges::count(restrictions, RESTRICTION) > 0;
}

// A date that carries no zone is read as UTC, not as the device's local time.
UtcTime InUtc(const DateTime& date) {
  return date.Utc(DateTime::Unmarked::IsUtc);
}

// Sends the command and reports whether the count changes. The parameter before refers to the
// service's own count, which moves with each stored answer, so it must be a field that outlives
// the request and never a local.
template <class Command>
void Give(int PetsResponse::*left, const int& before, const Action<bool>& onAnswer, const Action<>& onError) {
  auto take = [=, &before](std::shared_ptr<SelectPetResponse> answer) {
    // Has to come before UpdateData, which stores the new count: afterwards the two would be equal
    // and the screen would hear of no change.
    Guard("showing a treat", [&] { onAnswer((*answer).*left != before); });
    Service().UpdateData(*answer);
  };
  auto fail = [=, &before] {
    onError();
    // The copy in had is taken before the server is asked again. With 5 cookies, a fresh count of
    // 4 means the treat was used and the screen is told so, while 5 means a refusal.
    Service().LookHowItStands([onAnswer, &before, had = before] {
      before < had ? onAnswer(true) : UIlogic::TellOfRefusal();  // only the answer may have been lost
    });
  };
  New<Command>()->WithResponseHandler(take).WithErrorHandler(fail).Execute();
}

}  // namespace

// ---- What is asked of it

bool PetsService::IsEnabled() const {
  // Before login, or without the switches, the answer is no. IsActive relies on this check before
  // it reads the user.
  return GameState::user && GameState::user->enableBySwitch && GameState::user->enableBySwitch->pets;
}

bool PetsService::IsActive() const {
  // A spin's unlock counts for the login even if the user's restrictions still name the pets.
  return IsEnabled() && (IsReceivedDuringSession || !NamesPets(GameState::user->uiRestrictions));
}

Shared<UserPetData> PetsService::FirstUnlockedPet() const {
  auto found = std::ranges::find_if(AllPets, [](auto& pet) { return !pet->isLocked; });
  return found == AllPets.end() ? nullptr : *found;
}

// Needs a selected pet. The offset turns the device's clock into the server's: with the device at
// 12:00, the server at 12:02 and energy until 12:32, 30 minutes are left. The result stays between
// zero and the pet's maximum, whatever the dates say.
TimeSpan PetsService::SelectedPetEnergyDuration() const {
  auto left = InUtc(SelectedPet->activeTillDate) - (Clock::Utc() + SelectedPet->ClientServerTimeOffset);
  return std::clamp(left, TimeSpan::zero(), FromMinutes(SelectedPet->maxMinutes));
}

PetEnergyState PetsService::SelectedPetState() const {
  if (!SelectedPet) {
    log::Error("Calling SelectedPetState in wrong situation, no selected pet yet");
    return Sleepy;
  }
  float minutes = ToMinutes(SelectedPetEnergyDuration());
  // The trick limit itself still counts as Energized. With maxMinutesTrick at 60, 60 minutes give
  // Energized, 59 Playful and 0 Sleepy.
  return minutes >= SelectedPet->maxMinutesTrick ? Energized : minutes > 0 ? Playful : Sleepy;
}

bool PetsService::IsCollectedDailyReward() const {
  // Uses the same extra second as GetFreeCookiesDuration, so the reward and its countdown change
  // over together.
  return Clock::Utc() < InUtc(DailyCookiesRewardDate) + 1s;
}

std::int64_t PetsService::GetFreeCookiesDuration() const {
  return DailyCookiesRewardDate ? ToMilliseconds(InUtc(DailyCookiesRewardDate) - Clock::Utc() + 1s) : -1;
}

bool PetsService::IsJuiceOfUse() const {
  // Locked pets don't count, so an empty list or one with only locked pets gives false.
  return std::ranges::any_of(AllPets, [](auto& pet) { return !pet->isLocked && !pet->isMaxLevel; });
}

const objectLogic::PetAttributesTexts* PetsService::GetPetAttributesTexts() const {
  auto* design = SelectedPet ? FeatureDesign().Find(SelectedPet->petId) : nullptr;
  return design ? &design->PetAttributesTexts : nullptr;
}

const objectLogic::PetsNotificationsDesign& PetsService::GetPetsNotificationsDesign() const {
  return FeatureDesign().PetsNotificationsDesign;
}

// ---- The start

void InitializePetsCommand::InternalExecute() {
  // Listens before Initialize, which may lead to the event. The listener removes itself on its
  // first call, so one start brings one onboarding check.
  Events().PetsInitializedEvent.AddSingle(&CheckForPetsOnBoarding);
  Service().Initialize();
}

void InitializePetsCommand::CheckForPetsOnBoarding() {
  Events().PetsInitializedEvent.RemoveListener(&CheckForPetsOnBoarding);
  OpenPetsOnboardingCommand::ExecuteIfItsTurn();
}

// The podium is made for a player whose pets are still locked as well, since it shows the lock.
// The watch for the unlock is set before the pets are started, and it starts them later if they
// aren't active now.
void PetsService::Initialize() {
  if (!IsActive()) ForgetPets();
  if (!IsEnabled()) return;
  CreatePetsPodium();
  UIRestrictionsEvents::OnFeaturesReached.AddOnly(this, &PetsService::CheckForPetsRestrictionReceived);
  if (IsActive()) InitPetsFeature();
}

// Once another player has logged in, the pets are no longer theirs.
void PetsService::ForgetPets() {
  _energyLoop.Kill();
  // An empty list also makes Initialized() false, though _dataInitialized keeps its value. The
  // event is raised only if there was a selected pet to lose.
  AllPets.clear();
  if (std::exchange(SelectedPet, nullptr)) Events().PetsDataUpdatedEvent.Invoke();
}

void PetsService::CreatePetsPodium() {
  if (!LobbySlotIcons::Instance) return;
  Object& lobby = LobbySlotIcons::Instance->GetObject();
  // The lobby's children are searched first, so a repeated start adds no second podium.
  if (!lobby.GetInChildren<PetsPodium>(true))
    Object::Copy(Resources::LoadTemplate("Prefab/Pets/PetsPodium"), lobby.FindDeep("PetCorner"));
}

void PetsService::CheckForPetsRestrictionReceived(const std::vector<std::string>& unlocked) {
  if (!NamesPets(unlocked)) return;
  // Set before the start, because IsActive depends on it while the restrictions still name the
  // pets.
  IsReceivedDuringSession = true;
  InitPetsFeature();
}

void PetsService::InitPetsFeature() {
  GetInitialDataFromServer();
  // The feature may be started again at another login, so the old subscription is taken off first
  // and a message isn't delivered twice.
  PrizeMessageService::Instance().Unsubscribe(this);
  PrizeMessageService::Instance().SubscribeForMessages(this);
  socketProvidor::socketDelegate(socketDelegateEnum::PET_REWARDS_NOTIFICATION) = {
      this, &PetsService::OnPetRewardsNotification};
  Slot::OnDestroySlot.AddOnly(this, &PetsService::PayUnshownTricks);
}

void PetsService::GetInitialDataFromServer() {
  _dataInitialized = false;
  bool isOfAnother = std::exchange(_player, GameState::user->guid) != GameState::user->guid;
  // Worked out before the answer, because storing it may clear the flag when the evolution has
  // gone up. For the same player an evolution not yet shown stays so, while for another player the
  // flag begins as true.
  bool isEvolutionSeen = ShouldSavePreviousMaxMins || isOfAnother;
  LookHowItStands([this, isEvolutionSeen] {
    ShouldSavePreviousMaxMins = isEvolutionSeen;  // what is new since another login is no evolution
    _dataInitialized = true;
    // Starts from the present state, so the first tick finds no change and reports no trick or
    // perk as ended.
    _lastState = SelectedPet ? SelectedPetState() : NONE;
    // The old loop must go first, or two of them would tick after a second login.
    _energyLoop.Kill();
    _energyLoop = Every({.every = 1, .first = 1}, nullptr, {this, &PetsService::CheckPetEnergyRoutine});
    // Comes last, as the listeners ask Initialized() and the pet's state.
    Events().PetsInitializedEvent.Invoke();
  });
}

// The follow-up runs after UpdateData, so it sees the counts and the pet as just stored. A failed
// request goes back to AskUntilAnswered through onFailed.
void PetsService::LookHowItStands(const Action<>& then) {
  AskUntilAnswered([=, this](Action<> onFailed) {
    auto take = [=, this](std::shared_ptr<AllPetsResponse> answer) {
      UpdateData(*answer);
      then();
    };
    New<HttpGetAllPetsCommand>()->WithResponseHandler(take).WithErrorHandler(onFailed).Execute();
  });
}

// Does nothing without a pet, without the bar or if the button is there already, so it can be
// called after every full answer.
void PetsService::CheckForPetsSideButton() const {
  auto& bar = SideButtonsManager::Instance;
  if (SelectedPet && bar && !bar->CheckForButton(SideButtonType::Pets)) bar->CreatePetsSideButton();
}

// ---- Answers

void PetsService::UpdateData(const AllPetsResponse& answer) {
  // An answer that is no longer the latest is dropped, so it can't put old counts over newer ones.
  if (!_latest.Take(answer)) return;
  AllPets = answer.pets;
  // Empty entries are taken out here, since the searches through AllPets read each pet without a
  // check.
  std::erase(AllPets, Shared<UserPetData>());
  StoreItemIds = answer.storeItems;
  auto selected = std::ranges::find_if(AllPets, [](auto& pet) { return pet->isSelected; });
  Store(answer, selected == AllPets.end() ? nullptr : *selected);
  CheckForPetsSideButton();
  Events().PetsDataUpdatedEvent.Invoke();
}

// After a lost connection a later question may have been answered first, and doesn't know of this treat.
void PetsService::UpdateData(const SelectPetResponse& answer) {
  if (!_latest.Take(answer)) return LookHowItStands();
  // An answer without a pet leaves the present one selected.
  auto selected = answer.selectedPet ? answer.selectedPet : SelectedPet;
  // The list must hold the same object as SelectedPet, otherwise its entry would keep the old
  // level and energy.
  for (auto& pet : AllPets)
    if (selected && pet->petId == selected->petId) pet = selected;
  Store(answer, selected);
  Events().PetsDataUpdatedEvent.Invoke();
}

// The order matters: the old values are kept before the new ones overwrite them, and the clock
// offset is set before the events, whose listeners may ask for the energy. If the maximum goes
// from 120 to 180 by an evolution, PreEvolutionMaxMinutes stays at 120, because CheckPetsEvents
// then clears the flag and later answers no longer touch it.
void PetsService::Store(const PetsResponse& answer, const Shared<UserPetData>& selected) {
  auto previous = std::exchange(SelectedPet, selected);
  if (previous && ShouldSavePreviousMaxMins) {
    PreEvolutionMaxMinutes = previous->maxMinutes;
    PreviousClientData = ClientData;
    PreviousClientDataNextLevel = ClientDataNextLevel;
  }
  Cookies = StockLedger::Now({Stock::Cookies, answer.cookies}, answer);  // some may have been won meanwhile
  Juice = StockLedger::Now({Stock::Juice, answer.juice}, answer);
  ClientData = answer.clientData;
  ClientDataNextLevel = answer.clientDataNextLevel;
  DailyCookiesRewardDate = answer.dailyCookiesRewardDate;
  DailyCookiesReward = answer.dailyCookiesReward;
  UpdateSelectedPetCalculatedTimes(answer.ServerResponseDate);
  CheckPetsEvents(previous);
}

void PetsService::UpdateDailyCookieData(const CollectPetDailyRewardResponse& answer) {
  DailyCookiesRewardDate = answer.dailyCookiesRewardDate;
  DailyCookiesReward = answer.dailyCookiesReward;
  Events().PetsDataUpdatedEvent.Invoke();
}

void PetsService::TakeCount(const objectLogic::Counted& treats, const convertableObjects& message) {
  // A negative total is ignored and raises no event. Stock other than juice goes to the cookies.
  if (treats.total < 0) return;
  (treats.stock == Stock::Juice ? Juice : Cookies) = StockLedger::Now(treats, message);
  Events().PetsDataUpdatedEvent.Invoke();
}

void PetsService::UpdateSelectedPetCalculatedTimes(std::optional<UtcTime> serverDate) {
  // Positive when the server is ahead: server 10:05 and device 10:00 give 5 minutes. Without a
  // server date the offset is about zero and the device's clock is trusted.
  if (SelectedPet) SelectedPet->ClientServerTimeOffset = serverDate.value_or(Clock::Utc()) - Clock::Utc();
}

void PetsService::CheckPetsEvents(const Shared<UserPetData>& previous) {
  // The first pet of a session has nothing to be compared with, so it raises none of these events.
  if (!previous || !SelectedPet) return;
  if (SelectedPet->level > previous->level) Events().PetLevelUpEvent.Invoke();
  if (SelectedPet->experience != previous->experience) Events().PetsExperienceUpdatedEvent.Invoke();
  if (SelectedPet->isMaxLevel && !previous->isMaxLevel) Events().PetReachedMaxLevelEvent.Invoke();
  if (SelectedPet->evolution <= previous->evolution) return;
  // Cleared before the event, so the values from before the evolution are already fixed when the
  // listeners run.
  ShouldSavePreviousMaxMins = false;
  Events().PetEvolutionEvent.Invoke();
}

void PetsService::UseCookie(const Action<bool>& onAnswer, const Action<>& onError) {
  Give<HttpUseCookieCommand>(&PetsResponse::cookies, Cookies, onAnswer, onError);
}

void PetsService::UseJuice(const Action<bool>& onAnswer, const Action<>& onError) {
  Give<HttpUseJuiceCommand>(&PetsResponse::juice, Juice, onAnswer, onError);
}

// Runs once a second. A change raises the general event, but only a step down by one raises an
// ending: Energized to Playful ends the trick, Playful to Sleepy the perk. Energy gained from a
// cookie ends nothing, and gaining or losing the pet itself is no change of energy.
void PetsService::CheckPetEnergyRoutine() {
  auto state = SelectedPet ? SelectedPetState() : NONE;
  auto before = std::exchange(_lastState, state);
  if (state == before || state == NONE || before == NONE) return;
  Events().PetsEnergyStateUpdatedEvent.Invoke();
  if (before == Playful && state == Sleepy) {
    ClientEventsHandler::SendEvent(PetAnalyticEvents::PerkTimeEndedEvent());
    Events().PerkTimeEndedEvent.Invoke();
  } else if (before == Energized && state == Playful) {
    ClientEventsHandler::SendEvent(PetAnalyticEvents::TrickTimeEndedEvent());
    Events().TrickTimeEndedEvent.Invoke();
  }
}

// ---- Tricks and perks

void PetsService::OnPetRewardsNotification(std::shared_ptr<convertableObjects> push,
                                           std::shared_ptr<objectLogic::SocketAPIerror> error) {
  if (error) return log::Error("{0}: Socket Error -> ex: {1}", "PetsService", error->ToString());
  // A push of another type gives null here and is passed over. One push may carry both a trick and
  // a perk.
  auto won = std::dynamic_pointer_cast<PetRewardsNotification>(push);
  if (won && won->trickWin) New<HandlePetTrickCommand>()->Execute();
  if (won && won->perkWin) New<HandlePetPerkCommand>()->Execute();
}

bool PetsService::CanHandle(const PrizeMessage& message) {
  return message->couponSource == TRICK_SOURCE;
}

// The message names a balance, so it shows ahead of the pop-ups that pay more.
void PetsService::Handle(const PrizeMessage& message) {
  // Messages whose source has been changed since are done with and leave the list here.
  std::erase_if(*_waitingTricks, [this](auto& each) { return !CanHandle(each); });
  _waitingTricks->push_back(message);
  if (!ShownScene::IsSlot()) return PayUnshownTricks();
  auto queue = [this, message](Ref<Object> prefab) {
    // The template may arrive after PayUnshownTricks has paid this message, for instance when the
    // player has left the machine. The pop-up would then show a win that is already settled.
    if (!CanHandle(message) || !std::ranges::count(*_waitingTricks, message)) return;
    ShowAfterSpin(Popup::New()
                      ->WithName(TRICK_POPUP)
                      ->WithPrefab(prefab)
                      ->WithData(message)
                      ->WithPriority(SlotsPopupPriority::Challenges));
  };
  LoadTemplateFromPackage(PackageType::PETS_TRICK_PERK, "TrickActivationPopup", queue,
                          {this, &PetsService::PayUnshownTricks});
}

// Serves wins that can't be shown: outside a machine, when the machine goes, or when the template
// fails to load. The list is emptied before the loop, so a nested call finds nothing to pay again.
void PetsService::PayUnshownTricks() {
  for (auto& message : std::exchange(*_waitingTricks, {})) {
    if (!CanHandle(message)) continue;
    // The source becomes petsTrick_handled, which CanHandle refuses, so handing the message back
    // doesn't bring it round to Handle again.
    message->couponSource += "_handled";
    PopupManager::RemoveFromQueues(TRICK_POPUP);
    PrizeMessageService::Instance().HandlePrizeMessage(message);
  }
}

}  // namespace Vora::Pets
