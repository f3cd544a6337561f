/*
 * Runs the lounge scene from entry to exit. The routine Enter waits for two answers that arrive
 * independently: the league state, which settles whether the player may stay, and the list of
 * machines, from which the tiles are built. It then opens the curtains and offers the welcome and
 * the tutorial, while later league answers go on refreshing the prize, the countdown and the
 * checks for an early end. Leaving for the lobby, leaving for a machine and being disabled all
 * pass through UnloadAndDestroy, which stops the music and marks the lounge as closed.
 */
#include "features/high_rollers/HighRollersLoungeManager.h"

#include "core/Attempt.h"
#include "core/ConstPlayerPrefs.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/Layout.h"
#include "features/high_rollers/HighRollersGuides.h"
#include "features/high_rollers/PickSlot_HighRollersPopup.h"
#include "features/lounge/LoungeListener.h"
#include "kit/AskUntilAnswered.h"
#include "kit/OnePress.h"
#include "kit/OpenPopupCommand.h"
#include "network/httpAPICommand.h"
#include "records/AssetBundleControllerType.h"
#include "records/design/MachineCatalogue.h"
#include "records/lounge/LoungeRecords.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbyStage.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(HighRollersLoungeManager);

using Listener = HighRollersLoungeListener;

namespace {

// Text that does not parse as a date gives an empty optional, which the callers take as nothing
// stored yet.
std::optional<UtcTime> StoredDate(const char* preference) {
  auto date = DateTime::Parse(Preferences::GetText(preference));
  return date ? std::optional(date->Utc()) : std::nullopt;
}

// Only the lobby's catalogue knows where a machine's package lies.
void LendPackage(objectLogic::Slot& machine) {
  auto listed = objectLogic::ListedMachine(machine.id);
  // A machine that is not listed, or has no bundle on either side, keeps what the server sent.
  if (!listed || !listed->sceneBundle || !machine.sceneBundle) return;
  machine.sceneBundle->iOS = listed->sceneBundle->iOS;
  machine.sceneBundle->android = listed->sceneBundle->android;
  machine.sceneBundle->webgl = listed->sceneBundle->webgl;
}

}  // namespace

// ---- Coming in

void HighRollersLoungeManager::OnStart() {
  BindButtons();
  // The buttons wait at 400 until SlideInFurniture brings them to 0.
  for (auto& button : SideButtonsContainer->Children()) button->place.SetLocalX(400);
  MainCanvas::instance->ShowHideLoadingScreen(false);
  RequestCelebExtraChallengesData();
  AskUntilAnswered({this, &HighRollersLoungeManager::RequestMachines});

  // This has to be read before the flag is set below. Here it is still true only for a player who
  // comes back from a machine, and StartMusic then leaves out the opener.
  bool isBackFromMachine = Listener::IsInHighRollersLounge();
  Listener::Instance->SubscribeForCelebLeagueState(*this);
  Listener::Instance->UpdateIsInLounge(true);
  Start(this, Enter(isBackFromMachine));
}

Routine HighRollersLoungeManager::Enter(bool isBackFromMachine) {
  StartMusic(isBackFromMachine);
  VoraSceneManager::ToggleLoadingScreenEvent();
  clicksBlockerObj->SetActive(true);
  // The first league state sets this. After a failed request the listener asks again, so clicks
  // stay blocked until a good answer comes.
  co_await Until([this] { return recivedServerAnswer; });

  clicksBlockerObj->SetActive(false);
  SlideInFurniture();
  auto isNothingUp = [] { return PopupManager::CheckForExitingPopupsCount() == 0; };  // a prize may have come first
  if (!isLoungeUnlocked) {
    co_await Until(isNothingUp);
    TurnAway();
    co_return;
  }
  // The list may arrive before or after the league state; slotsData stays null until one with
  // machines in it has come.
  co_await Until([this] { return slotsData != nullptr; });

  BuildTiles();
  CurtainsAnimator->SetTrigger(OPEN);
  // Goes on two seconds before the curtains are done: an animation of 5 seconds holds the routine
  // for 3.
  co_await Seconds(Utils::GetAnimationDuration(CurtainsAnimator, "FrontalCurtains_UnveilSideways") - 2);

  Listener::Instance->UpdateIsHighRollersLoungeOpen(true);
  LoungeListener::ToggleLoungeLobbyButtons(true);
  co_await Until(isNothingUp);
  // The tutorial is handed over as the next step, so it is asked for after the welcome has opened,
  // failed to load or proved not to be due. Its key is stored when it ends or is skipped, so one
  // broken off earlier comes again at the next visit.
  WelcomeIfDue({this, [this] {
                  if (!Preferences::Has(ConstPlayerPrefs::HIGH_ROLLERS_LOUNGE_TUTORIAL))
                    openChildPopup(HighRollersTutorialController);
                }});
}

void HighRollersLoungeManager::SlideInFurniture() {
  HighRollersTournamentController->AnimateTournamentContainer();
  double delay = 0;
  // The delay grows before it is used, so the buttons start after 0.25, 0.5, 0.75 seconds and so
  // on, one behind the other.
  for (auto& button : SideButtonsContainer->Children())
    Tween::MoveLocalX(button, 0, 1).Ease(Ease::InOutBack).Delay(delay += 0.25);
}

// The end of the announcement, played through or skipped, leads the player out, so its handler is
// set before the popup opens.
void HighRollersLoungeManager::TurnAway() {
  ::HighRollersAnnouncementController::OnAnnouncementEnd = {this, &HighRollersLoungeManager::UnloadAndMoveScene};
  openChildPopup(HighRollersAnnouncementController);
}

// ---- The machines

void HighRollersLoungeManager::RequestMachines(Action<> onFailed) {
  HttpProvider::PostData<objectLogic::LoungeSlotData>(httpAPICommand::GET_CELEB_LOUNGE_LOBBY_DATA)
      ->onResult({this,
                  [=, this](auto answer, auto error) {
                    if (answer) return getLoungeLobbyData(answer);
                    if (error) log::Error("{0}: NetworkError -> {1}", ClassName(*this), error->ToString());
                    // Reporting the failure is what makes AskUntilAnswered send the request again.
                    onFailed();
                  }})
      ->Send();
}

void HighRollersLoungeManager::getLoungeLobbyData(std::shared_ptr<objectLogic::LoungeSlotData> answer) {
  LeaveOnFailure("{0}: Error Converting LoungeSlotsData in HighRollersLoungeManager script -> ex: {1}", [&] {
    // Packages are lent before slotsData is set, because Enter builds the tiles from it as soon as
    // it is there.
    for (auto& machine : answer->slots) LendPackage(*machine);
    if (!answer->slots.empty()) slotsData = answer;
  });
}

void HighRollersLoungeManager::BuildTiles() {
  auto tiles = LobbyStage::CreateLoungeSlots(slotsData->slots, SlotsContainer,
                                             {this, &HighRollersLoungeManager::OnRequestGoToSlotScene});
  // One index pairs a tile with its machine, so the tiles must come back in the order of the slots
  // and not outnumber them.
  for (size_t i = 0; i < tiles.size(); ++i)
    tiles[i]->BindData(slotsData->slots[i], {.includeJackpot = true, .includeSlotHunt = true});

  // Scrolling is off during the slide, so that a drag does not compete with the tween for the
  // container's position.
  SlotsScrollRect->SetEnabled(false);
  // Arranging comes first, so that the resting place and the width are those of the filled row. A
  // row 2,000 wide starts at -3,000 and slides to its resting place in three seconds.
  SlotsContainer->Get<Layout>()->Arrange();
  float restingX = SlotsContainer->place.LocalPosition().x;
  SlotsContainer->place.SetLocalX(-1.5f * SlotsContainer->place.Size().x);
  Tween::MoveLocalX(SlotsContainer, restingX, 3).Ease(Ease::InOutBack).OnDone({this, [this] {
                                                                                 SlotsScrollRect->SetEnabled(true);
                                                                               }});
}

// The player stays a guest of the lounge, so the way back leads here.
void HighRollersLoungeManager::OnRequestGoToSlotScene(LobbySlotIcon& tile, const std::string& id) {
  UnloadAndDestroy();
  tile.MoveToSlotScene(id, false);
}

// ---- The leagues

void HighRollersLoungeManager::OnGetCelebLeagueStateDaily(const objectLogic::CelebLeagueStateDailyResponse& state) {
  recivedServerAnswer = true;
  LeaveOnFailure("{0} Error getting CelebLeagueStateDaily -> {1}", [&] {
    // Each answer sets this afresh from the club. ShowWeeklyLeague may then grant entry to a lower
    // club, but cannot take it from a higher one.
    isLoungeUnlocked = PlayersClub() > Vora::Clubs::ClubType::BILLIONAIRE;
    auto daily = state.dailyCelebLeague ? state.dailyCelebLeague->info : nullptr;
    auto weekly = state.weeklyCelebLeague ? state.weeklyCelebLeague->info : nullptr;
    if (weekly) ShowWeeklyLeague(*weekly);
    // Each league's check has a guard of its own, so the log tells which of them failed.
    if (daily)
      LeaveOnFailure("{0} Error checking for end of Daily League popup -> {1}", [&] {
        CheckForEnd(ConstPlayerPrefs::HIGH_ROLLERS_LOUNGE_DAILY_TOURNAMENT_END_DATE, daily->endDate);
      });
    if (weekly)
      LeaveOnFailure("{0} Error checking for end of Weekly League popup  -> {1}", [&] {
        CheckForEnd(ConstPlayerPrefs::HIGH_ROLLERS_LOUNGE_WEEKLY_TOURNAMENT_END_DATE, weekly->endDate);
      });
  });
}

void HighRollersLoungeManager::ShowWeeklyLeague(const objectLogic::Info& info) {
  // A countdown that fails is merely logged, while a prize that fails leads the player out of the
  // lounge.
  Attempt("{0} setting timer for CelebLeague side button -> {1}", ClassName(*this), [&] { SetLeagueTimer(info); });
  LeaveOnFailure("{0} Error setting PrizePool -> {1}", [&] { LobbyJackpotObject->SetJackpot(info.prize); });
  isLoungeUnlocked |= info.isSpecialCelebLeagueUnlock;
}

void HighRollersLoungeManager::SetLeagueTimer(const objectLogic::Info& info) {
  if (info.endTime < 1) return;
  // Every league answer with a weekly league comes through here, so the former countdown goes
  // first; otherwise two would write to the same text.
  TimerUtils::RemoveTimer(_leagueCountdown);
  _leagueCountdown = TimerUtils::SetTimer({.timerName = "Celeb League",
                                           .timerType = TimerUtils::EVENT,
                                           .timeLeftInterval = info.endTime,
                                           .text = CelebLeagueTimerText,
                                           .includeDays = true,
                                           .pauseOnDisable = true});
}

// A league was ended early when the server names an earlier end than it did before.
void HighRollersLoungeManager::CheckForEnd(const char* preference, const DateTime& endDate) {
  // An empty optional is less than any date, so nothing opens on the first check. An end stored as
  // the 10th opens the popup if the server now says the 8th, but not if it says the 12th. Storing
  // the new end afterwards keeps the same change from being announced again.
  if (StoredDate(preference) > endDate.Utc()) OpenFromPackage(CELEB_LEAGUE_ENDED_POPUP);
  Preferences::SetText(preference, endDate.ToText());
}

// ---- Buttons and pop-ups

void HighRollersLoungeManager::BindButtons() {
  OnOnePress(CloseButton, this, {this, &HighRollersLoungeManager::UnloadAndMoveScene});
  auto opens = [this](const Ref<Button>& button, const char* name) {
    button->OnPress.Add(this, [=, this] { onSideButtonClick(button, [=, this] { OpenFromPackage(name); }); });
  };
  // Pressed while the opener still plays, this button starts the theme early. Once the theme has
  // taken over, no job is pending and the music is left alone.
  CelebLeagueButton->OnPress.Add(this, [this] {
    if (loungeBgMusicJob) PlayTheme();
  });
  opens(InfoButton, HIGH_ROLLERS_INFO_POPUP);
  opens(DailyMissionsButton, Listener::DAILY_CELEB_MISSIONS_POPUP);
  opens(HallOfFameButton, HALL_OF_FAME_POPUP);
  opens(CelebLeagueButton, CELEB_LEAGUE_POPUP);
}

void HighRollersLoungeManager::onSideButtonClick(const Ref<Button>& button, Action<> action) {
  // All four go off together, so no second popup can be asked for meanwhile. If the animation
  // takes 0.3 seconds, the action runs at 0.3 and the buttons return at 0.8.
  std::vector loungeButtonsList{InfoButton, DailyMissionsButton, HallOfFameButton, CelebLeagueButton};
  SetButtonsInteractable(loungeButtonsList, false);
  float pressed = Utils::DoPressAnimation(button);
  After(pressed + 0.5, this, [=] { SetButtonsInteractable(loungeButtonsList, true); });
  After(pressed, this, action);
}

// What follows is run whether or not the pop-up could be opened.
void HighRollersLoungeManager::OpenFromPackage(const std::string& name, Action<> then) {
  auto open = [this, then](Ref<Object> popup) {
    openChildPopup(popup);
    then();
  };
  auto giveUp = [name, then] {
    log::Error("HighRollersLoungeManager: Couldn't load " + name + "!!!");
    then();
  };
  LoadTemplateFromPackage(AssetBundleControllerType::HIGH_ROLLERS_LOUNGE, name, {this, open}, giveUp);
}

void HighRollersLoungeManager::openChildPopup(const Ref<Object>& popup) {
  // The request is kept so that CloseChildPopups can find it later, whether it is still queued or
  // already shown.
  _childPopups.push_back(Popup::New()
                             ->WithName(Listener::POPUP_NAME)
                             ->WithPrefab(popup)
                             ->WithNotification(PopupShowNotification::All)
                             ->WithBundleType(AssetBundleControllerType::HIGH_ROLLERS_LOUNGE));
  PopupManager::showChildPopup(_childPopups.back());
}

void HighRollersLoungeManager::WelcomeIfDue(Action<> then) {
  auto last = StoredDate(ConstPlayerPrefs::HIGH_ROLLERS_WELCOME_POPUP_DATETIME);
  // A welcome shown at 10:00 holds back the next until just after 10:00 the following day, as
  // exactly 24 hours is still too soon. The popup stores the time itself when it opens, so one
  // that fails to load stays due.
  if (last && Clock::Utc() <= *last + std::chrono::hours(24)) return then();
  OpenFromPackage(HIGH_ROLLERS_WELCOME_POPUP, then);
}

// Child pop-ups lie on the game's canvas, and would outlive the scene.
void HighRollersLoungeManager::CloseChildPopups() {
  if (!World::IsRunning()) return;
  // Waiting requests leave the queues before any popup is destroyed, so that closing one does not
  // bring up the next.
  for (auto& request : _childPopups) PopupManager::RemoveFromQueues(request);
  // The list is emptied before the loop, so nothing that a closing popup sets off can disturb it.
  // A request that was never shown may have no script.
  for (auto& request : std::exchange(_childPopups, {}))
    if (request->script) request->script->DestroyPopup();
}

void HighRollersLoungeManager::ResetTutorialPrefs() {
  ::HighRollersTutorialController::ResetPrefsAndCache();
}

void HighRollersLoungeManager::ResetWelcomePopupPrefs() {
  Preferences::Delete(ConstPlayerPrefs::HIGH_ROLLERS_WELCOME_POPUP_DATETIME);
  log::logMsg(LogLevel::Log, "Removed HIGH_ROLLERS_WELCOME_POPUP_DATETIME prefs");
}

// ---- Music

void HighRollersLoungeManager::StartMusic(bool isBackFromMachine) {
  auto& sounds = *VoraSoundManager::Instance;
  sounds.PlayEffect(ambianceLoop, 1, true);
  if (isBackFromMachine) return PlayTheme();

  sounds.Hush(NewMusic());
  sounds.PlayEffect(highRollersLoungeOpenerMusic, 0.2f);
  // The theme comes in two seconds before the opener ends, so a 20-second opener gives way at 18.
  // The kept job also shows that the opener has not been replaced yet.
  loungeBgMusicJob =
      After(highRollersLoungeOpenerMusic->Seconds() - 2, this, {this, &HighRollersLoungeManager::PlayTheme});
}

void HighRollersLoungeManager::PlayTheme() {
  if (loungeBgMusicJob) StopOpener();  // cut short; else it rings out
  VoraSoundManager::Instance->PlayMusicClip(highRollersLoungeBgMusic, NewMusic(), 0.5f);
}

Ref<Object> HighRollersLoungeManager::NewMusic() {
  // The former object goes before a new one is made, so one music object at most belongs to the
  // lounge.
  if (_music) _music->Destroy();
  return _music = Object::Make("Music", GetObject());
}

void HighRollersLoungeManager::StopOpener() {
  // Without this the theme would still start by itself after the player has left.
  loungeBgMusicJob.Kill();
  VoraSoundManager::Instance->StopEffect(highRollersLoungeOpenerMusic);
}

void HighRollersLoungeManager::StopAllMusic() {
  auto sounds = VoraSoundManager::Instance;
  // The sound manager may be gone before this object is disabled, and then there is nothing to
  // stop.
  if (!sounds) return;
  StopOpener();
  if (_music) _music->Destroy();
  sounds->StopEffect(ambianceLoop);
}

// ---- Leaving

void HighRollersLoungeManager::LeaveOnFailure(const char* complaint, const std::function<void()>& step) {
  // The step runs before this returns, so the callers' lambdas may hold their locals by reference.
  if (!Attempt(complaint, ClassName(*this), step)) UnloadAndMoveScene();
}

void HighRollersLoungeManager::UnloadAndMoveScene() {
  // Only the way to the lobby clears this flag. Leaving for a machine keeps it, which is how the
  // next OnStart recognises a return.
  Listener::Instance->UpdateIsInLounge(false);
  UnloadAndDestroy();
  VoraSceneManager::SwitchScene(MainScene::lobby);
}

// One exit can run this twice, first from a button or tile and again from OnDisabled, so each step
// has to bear repeating.
void HighRollersLoungeManager::UnloadAndDestroy() {
  StopAllMusic();
  if (Listener::Instance) Listener::Instance->UpdateIsHighRollersLoungeOpen(false);
}

void HighRollersLoungeManager::OnDisabled() {
  // The listener holds a raw pointer and outlives this scene; without this it would go on telling
  // a manager that no longer exists.
  if (Listener::Instance) Listener::Instance->Unsubscribe(*this);
  UnloadAndDestroy();
  CloseChildPopups();
}
