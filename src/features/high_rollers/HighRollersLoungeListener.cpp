/*
 * Polls the server for the state of the daily league, hands good answers to the current
 * subscribers, and opens the lounge, its popups and the rewards of ended leagues. Polling starts
 * with the first subscriber and stops with the last, and the flags of the latest answer choose
 * what the next request asks. Rewards come from a socket push or from the user's login record, and
 * both ways meet in one handler that drops those already told. A shared flag remembers whether the
 * player is a guest of the lounge.
 */
#include "features/high_rollers/HighRollersLoungeListener.h"

#include "core/Attempt.h"
#include "core/StartState.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "features/high_rollers/CelebCommands.h"
#include "kit/OpenPopupCommand.h"
#include "kit/ToldOnce.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(HighRollersLoungeListener);

using namespace objectLogic;
using enum AssetBundleControllerType;

namespace {

constexpr const char *ProfilePopup = "PROFILE_POPUP", *WinnerPopup = "CELEB_LEAGUE_WINNER";

PopupPtr Request(const char* name, AssetBundleControllerType package) {
  return Popup::New()->WithName(name)->WithNotification(PopupShowNotification::All)->WithBundleType(package);
}

void Complain(const char* pattern, const std::string& reason) {
  log::Error(pattern, "HighRollersLoungeListener", reason);
}

}  // namespace

void HighRollersLoungeListener::OnStart() {
  Preferences::Delete(::Slot::HIGH_ROLLER_OVERRIDE_KEY);  // left over when the game was ended in that machine
  socketProvidor::socketDelegate(socketDelegateEnum::SEND_CELEB_LEAGUE_SCORE).Add(this, [this](auto pushed, auto) {
    if (auto reward = std::dynamic_pointer_cast<CelebLeaguePendingRewards>(pushed)) onReceiveCelebLeagueScore(reward);
  });
  StartState::OnUserReLogin.Add(this, &HighRollersLoungeListener::onUserRelogin);
  ShownScene::MovedScene.Add(this, &HighRollersLoungeListener::OnMovedScene);
}

// A sale's button or a machine that fails to load may lead out of the lounge, too.
void HighRollersLoungeListener::OnMovedScene(const std::string& scene) {
  // A machine does not clear the flag, because one entered from the lounge has to lead back there.
  if (!ShownScene::IsSlot() && scene != NameOf(MainScene::HighRollersLounge)) UpdateIsInLounge(false);
}

// ---- Opening

void HighRollersLoungeListener::loadAndOpenHighRollersLounge() {
  // From within the lounge this does nothing, so the scene is not loaded a second time.
  if (ShownScene::currentSceneName != NameOf(MainScene::HighRollersLounge))
    VoraSceneManager::SwitchScene(MainScene::HighRollersLounge);
}

void HighRollersLoungeListener::loadAndOpenHighRollersDailyMissionsPopup() {
  OpenPopupFromPackage({.package = HIGH_ROLLERS_LOUNGE,
                        .templateName = DAILY_CELEB_MISSIONS_POPUP,
                        .request = Request(POPUP_NAME, HIGH_ROLLERS_LOUNGE),
                        .wait = PopupOpener::Wait::AfterTap},
                       SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
}

void HighRollersLoungeListener::OnPlayerClickedHandler(int playerId, Action<> beforeOpening) {
  Utils::PlaySound("press");
  // The wait is taken at the tap, before loading starts. If it is over when the template arrives,
  // or a profile is already up, neither beforeOpening nor the popup follows.
  LoadTemplateFromPackage(AVATARSELECTIONANDUSERPROFILE, USER_PROFILE, [=, wait = PlayerWaits()](Ref<Object> profile) {
    if (wait.IsOver() || PopupManager::IsPopupDisplaying(ProfilePopup)) return;
    beforeOpening();
    PopupManager::OpenPopup(
        Request(ProfilePopup, AVATARSELECTIONANDUSERPROFILE)->WithPrefab(profile)->WithData(playerId));
  });
}

// ---- Rewards

void HighRollersLoungeListener::ShowRewardsOfLogin() {
  if (!GameState::user) return;
  // The list is emptied before the loop, so a second call finds nothing left to show. Null entries
  // are passed over.
  for (auto& reward : std::exchange(GameState::user->celebLeagueScore, {}))
    if (reward) onReceiveCelebLeagueScore(reward);
}

void HighRollersLoungeListener::onReceiveCelebLeagueScore(const Shared<CelebLeaguePendingRewards>& reward) {
  // The same reward may come by the socket and again with the login; its uniqID lets only the
  // first through.
  if (IsToldBefore(WinnerPopup, reward->uniqID)) return;
  OpenPopupFromPackage({.package = HIGH_ROLLERS_LOUNGE,
                        .templateName = CELEB_LEAGUE_WINNER_POPUP,
                        .request = Won(Request(WinnerPopup, HIGH_ROLLERS_LOUNGE)->WithData(reward)),
                        .ifOpen = PopupOpener::IfOpen::Again,
                        .isOwed = true},
                       SHOW_POPUP_STATE::ADD_GLOBAL_POPUP, [] {
                         Complain("{0}: Error opening 'CelebLeagueWinnerPopup': {1}", "its template did not come");
                       });
}

// ---- The daily league

void HighRollersLoungeListener::SubscribeForCelebLeagueState(ICelebLeagueSubscriber& subscriber) {
  // The check comes before the push: an empty list means that no polling is going on. Later
  // subscribers start no request of their own and are told with the next answer.
  if (_celebLeagueStateSubscribers.empty()) UpdateCelebLeagueStateDaily(true, false);
  _celebLeagueStateSubscribers.push_back(&subscriber);
}

void HighRollersLoungeListener::Unsubscribe(ICelebLeagueSubscriber& subscriber) {
  // When the last one leaves, the pending request is cancelled. An answer already under way then
  // finds nobody to tell and, even if it failed, plans no new attempt.
  std::erase(_celebLeagueStateSubscribers, &subscriber);
  if (_celebLeagueStateSubscribers.empty()) UpdateCelebLeagueStateDailyInterval.Kill();
}

void HighRollersLoungeListener::UpdateCelebLeagueStateDaily(bool isRoomFirstEnter, bool checkIfExist) {
  NobodyWaits unseen;  // it is asked again, and the curtains have a sign of their own
  HttpProvider::PostData<CelebLeagueStateDailyResponse>(
      httpAPICommand::SEND_CELEB_LEAGUE_STATE_DAILY,
      std::make_shared<CelebLeagueStateRequest>(isRoomFirstEnter, checkIfExist))
      ->onResult({this,
                  [this](auto answer, auto error) {
                    // A problem found in either the answer or the error becomes a null answer,
                    // which the handler takes as a failure.
                    GetCelebLeagueStateDaily(ProblemOf(answer.get(), error.get()).empty() ? answer : nullptr);
                  }})
      ->Send();
  // The next request is planned when this one is sent, so polling goes on even if no answer comes.
  // A failure replaces the wait of 30 seconds with one of 3, counted from the failure.
  UpdateCelebLeagueStateDailyIn(CELEB_LEAGUE_REFRESH_INTERVAL);
}

void HighRollersLoungeListener::UpdateCelebLeagueStateDailyIn(float seconds) {
  // Dropping the former job first leaves one pending request at most, whoever plans it.
  UpdateCelebLeagueStateDailyInterval.Kill();
  UpdateCelebLeagueStateDailyInterval = After(seconds, this, [this] {
    // The flags are read when the timer fires, so the latest answer counts. Data of the current
    // week sends false, false; otherwise isExist sends true, false, and its absence false, true.
    UpdateCelebLeagueStateDaily(!isCurrentWeekData && isExist, !isCurrentWeekData && !isExist);
  });
}

void HighRollersLoungeListener::GetCelebLeagueStateDaily(const std::shared_ptr<CelebLeagueStateDailyResponse>& answer) {
  constexpr float SecondsAfterFailure = 3;  // the lounge's curtains wait for it
  if (!answer && !_celebLeagueStateSubscribers.empty()) UpdateCelebLeagueStateDailyIn(SecondsAfterFailure);
  if (!answer || answer->code != 0) return;
  isCurrentWeekData = answer->isCurrentWeekData;
  isExist = answer->isExist;
  Attempt("{0}: Error getting CelebLeagueStateDaily -> {1}", ClassName(*this), [&] {
    // The loop runs over a copy, since a subscriber may join or leave while it is told. The lookup
    // in the live list skips one that left during an earlier call, whose pointer may no longer be
    // valid.
    for (auto* subscriber : std::vector(_celebLeagueStateSubscribers))
      if (std::ranges::count(_celebLeagueStateSubscribers, subscriber)) subscriber->OnGetCelebLeagueStateDaily(*answer);
  });
}

// ---- Missions

void HighRollersLoungeListener::GetCelebChallengesData(Action<std::shared_ptr<CelebChallengesData>> onAnswer,
                                                       Action<> onError) {
  // Nothing is asked again here: the caller's error handler decides that, as the side button does
  // through AskUntilAnswered.
  New<GetCelebChallengesDataCommand>()->WithResponseHandler(onAnswer).WithErrorHandler(onError).Execute();
}

void HighRollersLoungeListener::GetCelebExtraChallengesData(Action<std::shared_ptr<CelebExtraChallengesData>> onAnswer,
                                                            Action<> onError) {
  New<GetCelebExtraChallengesDataCommand>()->WithResponseHandler(onAnswer).WithErrorHandler(onError).Execute();
}
