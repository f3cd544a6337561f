// From the fresh scene to the first spin, and out again. The game data and the end of the loading screen may come in
// either order: the machine opens when both are there.
#include "slots/engine/Slot.h"

#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/motion/Routine.h"
#include "engine/platform/Preferences.h"
#include "kit/ShouldDoService.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/balance/CoinLedger.h"
#include "player/balance/header.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/PlayState.h"
#include "records/slots/BonusGameRecords.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "shell/devtools/DebugOptionsPage.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/scenes/VoraSceneManager.h"
#include "shell/startup/GameManager.h"
#include "shell/startup/loginUI.h"
#include "slots/engine/AnimatedWinMultiplier.h"
#include "slots/engine/Neighbours.h"
#include "slots/engine/SlotCompute.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotOverrides.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSpinSpeedService.h"
#include "slots/engine/SlotWinLines.h"
#include "slots/engine/SlotWins.h"
#include "slots/engine/popups/FeatureStep.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"

using objectLogic::ErrorPopupObj;
using objectLogic::HttpAPIError;
using objectLogic::NetworkError;
using objectLogic::SlotsInitGameRequest;
using objectLogic::SlotsInitGameResponse;

namespace {

using GameDataTaker = Action<std::shared_ptr<SlotsInitGameResponse>, std::shared_ptr<NetworkError>>;

constexpr double LoadingScreenSeconds = 3, SecondsToSettle = 1;

// Of the last visit. The pop-up that tells it holds it until the player has closed that.
std::weak_ptr<objectLogic::SlotsBonusGameResponse> sumBeingTold;

// A record that is still alive means that its pop-up has not been closed, so the sum goes back
// into the ledger. The reset keeps a second call from adding it again: a new login calls this, and
// so does OnDisabled.
void EndMachineInLedger() {
  if (auto sum = sumBeingTold.lock()) CoinLedger::AddUntoldWin(sum->currentGameAmount);
  sumBeingTold.reset();
  CoinLedger::EndMachine();
}

Ref<Object> MainCanvasObject() {
  return MainCanvas::instance ? &MainCanvas::instance->GetObject() : nullptr;
}

// A missing template gives null instead of a copy, which is why CreateSlotsRoomFeature tests what
// it gets.
Ref<Object> PutOnMainCanvas(const Ref<Object>& original) {
  return original ? Object::Copy(original, MainCanvasObject()) : nullptr;
}

Ref<SideButtonsManager> SideButtons() {
  return ReferencerProvider::GetMonoRefByType<SideButtonsManager>(Mono_References::SideButtonsManager);
}

// Silence lies over the lobby's music, which so stays quiet in a machine that brings none.
SoundControlPtr Silence() {
  // Each call makes a new control, so the one that starts the silence and the one that ends it
  // share just their name and type.
  return std::make_shared<SoundControl>(SoundControl{.name = "slot_music_override", .AudioType = EAudioType::Music});
}

// A bonus that goes on finds the reels as it has left them.
void StandAsLeft(Slot& slot) {
  // Without a bonus, or with an empty grid, the symbols that the machine already has stay as they
  // are.
  if (!slot.Settings->isBonusGame) return;
  const auto grid = objectLogic::GridOf(slot.Settings->isBonusGame->finalSymbol);
  if (grid.IsEmpty()) return;
  slot.symbleInit = true;
  // The array holds reelHeight cells for each reel, one reel after the other, and the visible rows
  // count backwards from the end of a reel's block. With a reelHeight of 5 and a reelIndent of 1,
  // rows 0 to 2 of reel key 1 go to 8, 7 and 6. Cells outside the view keep their default.
  slot.symbolArray.assign(slot.reelHeight * slot.numberOfReels, {});
  for (int key = 0; key < slot.numberOfReels; ++key)
    for (int row = 0; row < slot.reelViewHeight(); ++row)
      slot.symbolArray[slot.reelHeight * (key + 1) - 1 - slot.reelIndent - row].value =
          objectLogic::SymbolAt(grid, {row, key});
}

// Never joined with the request of a machine that the player has just left. Asked once more when the answer gets lost,
// or is long in coming; the first one that comes counts.
class GameDataQuestion : public std::enable_shared_from_this<GameDataQuestion> {
 public:
  GameDataQuestion(std::shared_ptr<SlotsInitGameRequest> request, GameDataTaker take)
      : _request(std::move(request)), _take(std::move(take)) {}

  // The timer and the callbacks hold the question by shared_from_this, so it lives on after
  // AskForGameData has returned.
  void Ask() {
    constexpr double SecondsOfPatience = 4;
    Send();
    After(SecondsOfPatience, nullptr, [self = shared_from_this()] {
      // The count is still 1 only if nothing has come back yet. A loss that was asked again and a
      // result that was passed on both leave it at 2, so at most two requests go out.
      if (self->_tries == 1) self->Send();
    });
  }

 private:
  void Send() {
    // Once the taker has been used there is nobody left to ask for.
    if (!_take) return;
    ++_tries;
    ++_underWay;
    HttpProvider::PostData<SlotsInitGameResponse>(httpAPICommand::GET_SLOTS_GAME_DATA, _request,
                                                  http::requestType::Regular, true)
        ->disableNetworkPopup()
        ->onResult([self = shared_from_this()](auto answer, auto error) { self->Hear(answer, error); })
        ->Send();
  }

  void Hear(const std::shared_ptr<SlotsInitGameResponse>& answer, const std::shared_ptr<HttpAPIError>& error) {
    --_underWay;
    // An error that the API itself has given counts as an answer and is passed on. Lost means that
    // neither data nor such an error came.
    bool isLost = !answer && !(error && error->isHttpAPIError);
    if (isLost && _tries == 1) return Send();
    // The other request may still bring the data. If both are out and the first is lost, _underWay
    // falls to 1 and nothing is told; if the second is lost too, it falls to 0 and the error goes
    // to the taker.
    if (isLost && _underWay > 0) return;
    // Keeps the timer from asking again after an early answer. The taker is emptied before it is
    // called, so a later answer no longer finds it.
    _tries = 2;
    std::exchange(_take, {})(answer, error);
  }

  std::shared_ptr<SlotsInitGameRequest> _request;
  GameDataTaker _take;
  int _tries = 0, _underWay = 0;
};

void AskForGameData(const std::shared_ptr<SlotsInitGameRequest>& request, const GameDataTaker& take) {
  std::make_shared<GameDataQuestion>(request, take)->Ask();
}

// What an earlier visit has asked in vain is asked again, and may yet play the bonus that the data would promise.
Routine AskOnceTurnsAreOver(std::shared_ptr<SlotsInitGameRequest> request, GameDataTaker take) {
  auto isOver = [] { return !HttpProvider::IsAwaitingChange(httpAPICommand::SLOT); };
  // With no spin request pending, the question goes out without a wait.
  if (!isOver()) co_await Until(isOver);
  if (take) AskForGameData(request, take);
}

void ReturnToLobby() {
  if (header::instance)
    header::instance->ReturnToLobby(true);
  else
    VoraSceneManager::SwitchScene(MainScene::lobby);
}

}  // namespace

// ---- Its life

void Slot::OnCreated() {
  // Set before the request goes out, so that what runs from here on finds the machine.
  instance = this;
  auto request = std::make_shared<SlotsInitGameRequest>(gameId);
  request->slotsFeatureKey = CheckSlotsFeatureKey();
  static int lastEntered = 0;
  GameDataTaker take{this, &Slot::getSlotsSettings};
  // The static outlives the machine. The exchange stores this id and compares the former one, so
  // only a second visit in a row to the same machine waits for its pending spins; another machine
  // asks at once.
  if (std::exchange(lastEntered, gameId) == gameId)
    AskOnceTurnsAreOver(request, take);
  else
    AskForGameData(request, take);
  SlotController = PutOnMainCanvas(Resources::LoadTemplate("Prefab/SlotsController"));
}

void Slot::OnEnabled() {
  SlotReel::OnReelDoneSpinning.Add(this, &Slot::OnReelDoneSpinning);
  // Assigned, while the events around it are added to. OnDisabled takes back all three by their
  // owner.
  socketProvidor::socketDelegate(socketDelegateEnum::SLOTS_SPIN) = {this, &Slot::spinsComplete};
  if (header::instance) header::instance->OnClickReturnedToLobbyBtn.Add(this, &Slot::OnClickReturnedToLobby);
}

void Slot::OnStart() {
  // What another machine has left in the queue goes before this one listens for the queue's end.
  SlotPendingPopups::Instance().RemoveAllSlotPopups();
  PopupManager::OnPopupSlotsEnd.Add(this, &Slot::ContinueSlotPostPopups);
  CoinLedger::BeginMachine(gameId);
  // A win that turns up before the machine is open is told by Open. One that turns up while the
  // login ends stays in the ledger for a later visit.
  CoinLedger::OnUntoldWin.Add(this, [this] {
    if (_isOpen && !isLoginEnding) TellUntoldWin();
  });
  VoraSceneManager::OnFinishedLoadingScene.Add(this, &Slot::OnFinishedLoadingScene);
  VoraEventSystem::Instance().AboutToRelogin.AddListener(
      {this, [this] {
         // Set before the ledger is touched, so that the listener above does not take back at once
         // what EndMachineInLedger puts in.
         isLoginEnding = true;
         EndMachineInLedger();  // nobody sees what it goes on to show
       }});
  if (Canvas) Canvas->SetActive(true);
  if (GameMaskFreeSpins) FadeFreeSpinsMask(0, 0);
  if (DebugOptionsPage::isSpinSpeedCheatEnabled) GetObject().Add<SlotSpinSpeedService>();
}

void Slot::OnDisabled() {
  // Undoes OnCreated, OnEnabled and OnStart. Listeners that are added there have to be removed
  // here, as the events belong to the game and outlive the machine.
  OnDestroySlot();
  Preferences::Delete(HIGH_ROLLER_OVERRIDE_KEY);
  socketProvidor::socketDelegate(socketDelegateEnum::SLOTS_SPIN).RemoveAllOf(this);
  SlotReel::OnReelDoneSpinning.RemoveAllOf(this);
  PopupManager::OnPopupSlotsEnd.RemoveAllOf(this);
  PopupManager::OnPopupDataCreated.RemoveAllOf(this);
  VoraSceneManager::OnFinishedLoadingScene.RemoveAllOf(this);
  if (header::instance) header::instance->OnClickReturnedToLobbyBtn.RemoveAllOf(this);
  // These jobs fire the next spin or finish the last one, and must not run on for a machine that
  // has gone.
  Jobs::KillByTag(FIRE_SPIN_JOB);
  Jobs::KillByTag(END_OF_SPIN_JOB);

  EndMachineInLedger();
  if (header::instance) header::ShowBalance();
  ReleasePools();
  // Both panels were copied onto the main canvas and not below the machine, so they would stay
  // behind in the next scene.
  for (auto& panel : {SlotController, SlotsRoomPanel})
    if (panel) panel->Destroy();
  SlotPendingPopups::Instance().RemoveAllSlotPopups();
  if (PopupManager::Instance) PopupManager::RemoveAllSlotsPopup();
  for (auto& popup : World::FindAll<PopupBase>(true))  // one may be hidden while the reels go on
    if (popup && popup->PopupData && popup->PopupData->PopupManagerType == PopupManagerType::Slots)
      popup->DestroyPopup();
  StopSilentMusic();
}

void Slot::OnClickReturnedToLobby(bool) {
  // The next scene to finish loading is the lobby, and its signal must not open this machine on
  // the way out.
  VoraSceneManager::OnFinishedLoadingScene.RemoveAllOf(this);
}

// ---- The game data

void Slot::getSlotsSettings(std::shared_ptr<SlotsInitGameResponse> answer, std::shared_ptr<NetworkError> error) {
  // An answer may carry an error text of its own. It is turned into a NetworkError and ends the
  // visit like a failed request, unless the request already brought an error.
  if (!error && answer && !answer->error.value_or("").empty()) error = std::make_shared<NetworkError>(*answer->error);
  if (error || !answer) return ShowErrorGettingSlotSettings(error);
  try {
    Settings = answer;
    // A reference, so clearing it changes Settings itself, and ResumeFeatures then borrows no bet
    // from a finished series. While a bonus is still open, a series at 0 is kept.
    auto& series = answer->isFreeSpins;
    if (series && series->number < 1 && !answer->isBonusGame) series = nullptr;  // it is over
    // With an animated start, building is left to OnSceneStart and what follows from it; otherwise
    // it happens here.
    if (IsScenceStartAnimated)
      OnSceneStart();
    else
      SetSlotReady();
    auto& scripts = answer->adminScriptedSpins;
    if (scripts && !scripts->scriptedSpins.empty() && header::instance)
      header::instance->SetScriptedScripts(scripts->scriptedSpins);
    if (IsWinLinesActive()) refs.winLines = GetObject().Add<SlotWinLines>();
  } catch (const std::exception& failure) {
    LogSlotError("Failed to load slot game ID " + GameState::RecentSlotSceneID, &failure);
  }
}

void Slot::ShowErrorGettingSlotSettings(const std::shared_ptr<NetworkError>& error) {
  // The error may be null, when there was neither an answer nor a reason; the text then ends
  // empty.
  LogSlotError("Failed to get getSlotsSettings for slot ID " + GameState::RecentSlotSceneID + " ex -> " +
               (error ? error->msg : ""));
}

// With an exception or without, the player gets the pop-up that leads to the lobby.
void Slot::LogSlotError(const std::string& text, const std::exception* error) {
  if (error)
    log::logMsg(LogLevel::Error, *error, text);
  else
    log::Error(text);
  showGameNotLoadMsg();
}

void Slot::showGameNotLoadMsg() {
  PlayState::isInLounge = false;
  ShowErrorPopup(
      "ERROR_SLOT_GAME_NOT_LOAD",
      ErrorPopupObj{"Oops", "This game is not available at this moment, please try again later", "To Lobby"});
}

// However the player closes it, it leads to the lobby. Who plays on another device is told that alone.
void Slot::ShowErrorPopup(const std::string& name, AnyData texts) {
  // One pop-up of a name is enough when several steps fail in a row, and during a reconnection
  // none is added.
  if (UIlogic::loginUI::IsInReConnectionProcess() || PopupManager::IsPopupDisplaying(name)) return;
  // At the answer, and not only once it has gone: what waits in the queue would cover the way.
  auto goHome = [visit = Visit()] {
    // Both the answer and the closing of the pop-up come here. Once the visit is over, neither
    // moves the player away from where he is by then.
    if (!visit.IsOver()) ReturnToLobby();
  };
  PopupManager::OpenSystemPopup(Popup::New()
                                    ->WithName(name)
                                    ->WithPrefabResourcePath("Prefab/popups/NetworkErrorPopup")
                                    ->WithParent(MainCanvasObject())
                                    ->WithNotification(PopupShowNotification::All)
                                    ->WithData(std::move(texts))
                                    ->WithDialogResponse({this, [goHome](bool) { goHome(); }})
                                    ->WithPopupDestroyed({this, goHome}));
}

// Writes gameId into the {0} of the failure text, tells the player, and returns false, so that a
// chain of steps can stop at the first one that throws.
bool Slot::TryLoading(std::string_view failure, const std::function<void()>& step) {
  try {
    step();
    return true;
  } catch (const std::exception& error) {
    LogSlotError(Format(failure, gameId), &error);
    return false;
  }
}

// ---- Building

void Slot::SetSlotReady() {
  // Later calls do nothing once the machine stands. A build that has failed leaves _isBuilt false.
  if (_isBuilt) return;
  // Fetched before Build, whose steps already use the credits and the overrides.
  refs.credits = Get<SlotCredits>();
  refs.wins = Get<SlotWins>();
  refs.compute = Get<SlotCompute>();
  refs.Overrides = Get<SlotOverrides>();
  refs.AnimatedWinMultiplier = Get<AnimatedWinMultiplier>();
  if (!Settings) return ShowErrorGettingSlotSettings(nullptr);

  // Build catches the failures of its chained steps itself. This outer guard is for what throws
  // before them, such as the search for special symbols.
  TryLoading("Failed to load slot game ID {0} on 'SetSlotReady'! ", [this] { _isBuilt = Build(); });
  if (!_isBuilt) return;
  // The loading counts: the screen stays no longer than it needs.
  const double left = LoadingScreenSeconds - VoraSceneManager::SecondsBehindLoadingScreen();
  // After 1.2 seconds behind the loading screen 1.8 are left to wait. After 2.5 it would be 0.5,
  // so the full second to settle counts instead.
  After(std::max(left, SecondsToSettle), this, [] { VoraSceneManager::ToggleLoadingScreenEvent(); });
  // Opens at once if the scene has already been shown; otherwise OnFinishedLoadingScene does it.
  Open();
}

bool Slot::Build() {
  tableIndexWild = Settings->tableIndexWild;
  CustomReels = Settings->customReels;
  // An amount above 0 is what GetAmountForSymbol then gives for every symbol, unless a listener
  // provides its own.
  if (Settings->progressBar) progressBarFillingSymbolAmount = Settings->progressBar->amountForSymbol;
  if (!reelCenter) reelCenter = GetObject();
  // Zero stands for one box per reel.
  if (displayLineBoxes == 0) displayLineBoxes = numberOfReels;
  FindSpecialSymbols();

  auto buildBets = [this] {
    buildBetsArray(Settings->betOptions);
    // Thrown so that a machine without bets fails here like any other step, and does not open with
    // nothing to stake.
    if (betsPerLine.empty()) throw std::runtime_error("The game data has no bets");
  };
  auto createPools = [this] {
    CreateSymbolPool();
    CreateWinboxPool();
    CreateSpreadedPool();
  };
  // The order matters: the places of the symbols can be saved only when the reels exist. The first
  // step that fails skips the rest, and SetSlotReady then leaves the machine closed.
  return TryLoading("Error building bets array for slot game ID {0} on 'SetSlotReady'! ", buildBets) &&
         TryLoading("Failed using pool for slot game ID {0} on 'SetSlotReady'! ", createPools) &&
         TryLoading("Error creating ReelGameObjects for slot game ID {0} on 'SetSlotReady'! ",
                    [this] { CreateReelGameObjects(); }) &&
         TryLoading("Error saving symbols init positions for slot game ID {0} on 'SetSlotReady'! ",
                    [this] { SaveSymbolsPositions(); }) &&
         TryLoading("Failed setting setCreditsAndBets for slot game ID {0} on 'SetSlotReady'! ",
                    [this] { refs.credits->setCreditsAndBets(0, -1, 0); }) &&
         TryLoading("Error on 'OnSlotObjectsReady' event of slot game ID {0} on 'SetSlotReady'! ",
                    [] { OnSlotObjectsReady.RaiseUnder([](const auto& call) { call(); }); });
}

void Slot::FindSpecialSymbols() {
  int symbol = 0;
  for (auto& set : symbolSets) {
    // Raised before it is used, so symbols count from 1: a scatter set in third place gives
    // ScatterSymbolIndex 3. If two sets have the same type, the later one counts.
    ++symbol;
    if (set.typeofSet == SetsType::scatter) ScatterSymbolIndex = symbol;
    if (set.typeofSet == SetsType::bonus) BonusSymbolIndex = symbol;
    if (set.typeofSet == SetsType::jackpot) JackpotSymbolIndex = symbol;
    if (set.typeofSet == SetsType::wild) WildSymbolIndex = symbol;
  }
  // The empty symbol is known by its flag and carries its own index; here the first one found
  // counts.
  auto empty = std::find_if(symbolInfo.begin(), symbolInfo.end(), [](auto& info) { return info.isEmpty; });
  if (empty != symbolInfo.end()) emptySymbolIndex = empty->symbolIndex;
}

void Slot::CreateReelGameObjects() {
  // Turned round before StandAsLeft, which writes its cells by their final index. The other way
  // round, a resumed bonus would stand on the wrong reels and rows.
  std::reverse(symbolArray.begin(), symbolArray.end());
  StandAsLeft(*this);
  for (int key = 0; key < numberOfReels; ++key) {
    // Stored under its key, from 0, which is how the rest of the machine looks it up. A machine
    // with SlotOverrides builds its own reels.
    auto reel = reels[key] = refs.Overrides ? refs.Overrides->CreateSlotReel(*this, key) : CreateReel(key);
    if (SymbolsMask && !reel->GetObject().IsBelow(*SymbolsMask)) reel->GetObject().SetParent(SymbolsMask);
  }
  setState(IdexOfAnimate ? SlotState::showingSpecialSymbols : SlotState::ready);
  // With IdexOfAnimate set, the machine counts as showing special symbols for one second before it
  // is ready.
  if (IdexOfAnimate) After(1, this, [this] { setState(SlotState::ready); });
  reelAnticipationObj = CreateAnticipation(ReelAnticipationPrefab);
  reelAnticipationJackpotObj = CreateAnticipation(ReelAnticipationJackpotPrefab);
}

Ref<SlotReel> Slot::CreateReel(int reelKey) {
  // Made inactive and switched on at the end, so that the reel has its index and its wild flag
  // when it wakes.
  auto object = Object::Make(fmt::format("Reel{}", reelKey + 1), GetObject(), false);
  auto reel = object->Add<SlotReel>();
  // The reel counts from 1 and its key from 0: key 0 becomes Reel1. The wild columns are compared
  // by key.
  reel->reelIndex = reelKey + 1;
  reel->isWildReel = !IgnoreTableIndexWild && std::ranges::count(Settings->wildCols, reelKey) > 0;
  object->SetActive(true);
  return reel;
}

void Slot::SaveSymbolsPositions() {
  // Stores the place of each visible symbol under reel key and row. A place that is already stored
  // stays, as emplace does not overwrite.
  for (int row = 0; row < reelViewHeight(); ++row)
    for (int key = 0; key < numberOfReels; ++key)
      symbolsPositionsDictionary.emplace(std::pair(key, row), LocalPlaceOf(*GetMPFSymbol(key, row)));
}

// ---- Opening

void Slot::OnFinishedLoadingScene() {
  // Remembered, because the scene may be shown before the game data has come; then SetSlotReady
  // opens the machine.
  _isSceneShown = true;
  Open();
}

void Slot::Open() {
  // The exchange comes last, so _isOpen turns true only when both halves are there. A further call
  // finds it true and leaves.
  if (!_isBuilt || !_isSceneShown || std::exchange(_isOpen, true)) return;
  auto raise = [this](const Event<>& event, std::string_view failure) {
    // Every listener runs under its own guard: one that throws is reported, and the others still
    // get their turn.
    event.RaiseUnder([&](const auto& call) { TryLoading(failure, call); });
  };
  TryLoading("Failed to load slots game on 'SetSlotReady' for slot ID {0} ", [&] {
    // The silence starts before the listeners are called, so music that they bring comes after it.
    PlaySilentMusic();
    raise(OnInitializing, "Failed to load slots game on 'OnInitializing' for slot ID {0} ");
    raise(OnPlayIntroSounds, "Failed to load slots game on 'OnPlayIntroSounds' for slot ID {0} ");
    bool isTutorial = GameManager::IsNeededToShowUserTutorial();
    // The tutorial takes the place of the panels; EndTutorial brings them later.
    if (isTutorial)
      PutOnMainCanvas(Template::Find("Prefab/InGameTutorial"));
    else
      ShowPanels();
    TellUntoldWin();
    TellOfLostStep(*this);
    bool hasResumed = ResumeFeatures();
    // ResumeFeatures also gives false when a machine's own listener has taken over, so the
    // missions may open then too.
    if (!isTutorial && !hasResumed && ShouldDoService::Instance().ShouldAutoOpenMissionRoyal())
      neighbours::openMissionsFromSlot();
    OnSlotReady();
    // Resuming may have barred the spin while the reels stand ready. The state then says that a
    // pop-up has the floor.
    if (disableSpin && state == SlotState::ready) setState(SlotState::showingPopup);
  });
}

void Slot::ShowPanels() {
  CreateSlotsRoomFeature();
  auto buttons = SideButtons();
  if (!buttons) return;
  if (PlayState::isInQuestSlot)
    buttons->InitializeQuestChallengesGameplayPanel();
  else
    buttons->CheckForGameplayPanels();
}

// Of a bonus, jackpot or big win that the player has left when it was won, but before its sum was there. A bonus that
// goes on comes first: then the next visit tells it.
void Slot::TellUntoldWin() {
  if (Settings->isBonusGame) return;
  auto sum = std::make_shared<objectLogic::SlotsBonusGameResponse>();
  sum->currentGameAmount = CoinLedger::TakeUntoldWin().ToInt64();
  if (sum->currentGameAmount < 1) return;
  // The sum has left the ledger and now lives only in this record, which the pop-up holds. If the
  // player leaves with 500 still on show, EndMachineInLedger puts the 500 back; once the pop-up
  // has let go of it, nothing is added.
  sumBeingTold = sum;
  auto popup = Resources::LoadTemplate("Slots/UntoldWin");
  auto& pending = SlotPendingPopups::Instance();
  pending.AddPopup(SlotPendingPopups::MakePopup("BONUS_GAME_END", popup, SlotsPopupPriority::BonusGameEndPopup, sum));
  if (pending.IsSpinShown()) pending.ShowPopups();  // else once it is: its answer may come late
}

// True when the engine has found something that the player left unfinished. It goes on with the bet that has won it.
bool Slot::ResumeFeatures() {
  // The data has the total bet, while BorrowBet takes the bet per line: 100 on 20 lines gives 5.
  // The maximum avoids a division by zero when linesNum is 0.
  if (auto bonus = Settings->isBonusGame; bonus && bonus->totalBet > 0)
    refs.credits->BorrowBet(0, bonus->totalBet / std::max(Settings->linesNum, 1));
  if (auto left = Settings->isFreeSpins) refs.credits->BorrowBet(left->lines, left->bet);
  // A machine that listens here resumes in its own way, and the common steps below are skipped.
  if (OnSetSpecialFeatures.HasListeners()) {
    OnSetSpecialFeatures();
    return false;
  }
  // Both are called before either result is tested, since a bonus and free spins may be left
  // together. The queue is shown only after both have had the chance to add to it.
  bool hasBonusGame = ResumeBonusGame(), hasFreeSpins = ResumeFreeSpins();
  if (!hasBonusGame && !hasFreeSpins) {
    neighbours::showEnterGameSale(gameId);
    return false;
  }
  SlotPendingPopups::Instance().ShowPopups();
  return true;
}

bool Slot::ResumeBonusGame() {
  if (!Settings->isBonusGame || IgnoreBonusGamePrefab || !QueueBonusGame(true, false)) return false;
  // Set only once the bonus is queued; otherwise the spin would stay barred with no pop-up to
  // release it. ContinueSlotPostPopups lifts the bar.
  disableSpin = true;
  mode = SlotMode::bonusFeature;
  OnDisableJackpotNotice();
  return true;
}

bool Slot::ResumeFreeSpins() {
  auto left = Settings->isFreeSpins;
  if (!left || left->number < 1) return false;
  // With an optionID of 0 or more the series goes on at once with its multiplier. Otherwise the
  // FREE_SPINS pop-up comes first, and the spin is barred until then.
  if (left->special && left->special->optionID >= 0) {
    StartFreeSpins(left->number, true);
    SetWinMultiplier(left->special->multiplier);
    SlotSounds::Play(SOUNDS_NAMES::freeSpinsBg);
  } else {
    disableSpin = true;
    ShowFreeSpinsBackground();  // a bonus may still come first
    SlotPendingPopups::Instance().AddPopup(
        SlotPendingPopups::MakePopup("FREE_SPINS", FreeSpins, SlotsPopupPriority::FreeSpins, left->number)
            ->WithParent(GetObject()));
  }
  return true;
}

void Slot::EndTutorial() {
  // Makes up for the panels that Open leaves out during the tutorial.
  if (auto buttons = SideButtons()) buttons->CheckForGameplayPanels();
  CreateSlotsRoomFeature();
}

void Slot::CreateSlotsRoomFeature() {
  // A second call keeps the panel that is there. OnDisabled destroys it.
  if (SlotsRoomPanel) return;
  SlotsRoomPanel = PutOnMainCanvas(Template::Find("Slots/SlotsRoom/SlotsRoomPrefab"));
  if (SlotsRoomPanel) SlotsRoomPanel->MoveFirst();
}

void Slot::PlaySilentMusic() {
  if (VoraSoundManager::Instance) VoraSoundManager::Instance->PlayMusicClip(Silence());
}

void Slot::StopSilentMusic() {
  // Only Open starts the silence, so a machine that never opened has none to stop.
  if (VoraSoundManager::Instance && _isOpen) VoraSoundManager::Instance->StopMusicClip(Silence());
}
