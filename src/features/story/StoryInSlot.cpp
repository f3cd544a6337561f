/*
 * Accompanies the player through a slot machine while the tasks of a story chapter are done there,
 * and sees that the chapter's prize is paid. Setup ties the visit to scene changes, spins and
 * logins, and ShowDetective brings the task panel. Server news is queued as it comes and shown
 * when a spin is over; once all tasks are done, a pop-up lets the player collect and return to the
 * book. The visit can also end by leaving the machine or by a new login, and _isPaid keeps these
 * ways from paying twice.
 */
#include "features/story/StoryInSlot.h"

#include "core/OfLogin.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "features/story/VoraBookController.h"
#include "kit/ShowUntilSeen.h"
#include "network/socketProvidor.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/balance/header.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/PlayState.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/controls/slotController.h"
#include "sound/SoundComponents.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

namespace VoraStoryBook {

REGISTER_COMPONENT(InSlotVoraChallenge);
REGISTER_COMPONENT(VoraStorySlotChallengerController);
REGISTER_COMPONENT(VoraStoryInSlotController);
REGISTER_COMPONENT(DetectivePopup);
REGISTER_COMPONENT(VoraStoryChapterCompletePopup);

namespace {

void Pay(std::int64_t prize, const objectLogic::AnswerOrder& order) {
  New<SetVoraCoinsCommand>()
      ->WithDeltaVoraCoins(prize)
      .Of(order)
      .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>())
      .Execute();
}

}  // namespace

// ---- Tasks

void InSlotVoraChallenge::Setup(const VoraStoryTasksList& task) {
  _task = task;
  DoBubblesCalculate();
  Refresh();
}

// Only the counters are taken over, so a late count can't undo a completed row or change its text.
void InSlotVoraChallenge::UpdateData(const VoraStoryTasksList& task) {
  _task.num = task.num;
  _task.numLeft = task.numLeft;
  Refresh();
}

void InSlotVoraChallenge::CompletedChallenge() {
  if (!std::exchange(_task.isComplete, true)) Refresh();
}

void InSlotVoraChallenge::DoBubblesCalculate() {
  Vec2 size = rawImageBubbles->GetPlace().Size();
  // The height follows the shape of the image, so that the bubbles aren't stretched: at 400 by 100
  // and a repeat of 4, the part is 4 wide and 1 high.
  rawImageBubbles->part = {{0, 0}, {repeat, repeat * size.y / size.x}};
}

void InSlotVoraChallenge::UpdateBubbleFrame() {
  Box& part = rawImageBubbles->part;
  Vec2 moved = part.min + Vec2{slidingSpeedX, slidingSpeedY} * static_cast<float>(Clock::UnscaledDelta());
  // Keeps the corner between 0 and 1, so that it doesn't grow without end. As floor rounds down,
  // it works in both directions: 1.25 becomes 0.25 and -0.25 becomes 0.75.
  Vec2 corner{moved.x - std::floor(moved.x), moved.y - std::floor(moved.y)};
  part = {corner, corner + part.Size()};
}

void InSlotVoraChallenge::Refresh() {
  Show({.text = _task.text, .progress = {_task.num, _task.numLeft}, .isComplete = _task.isComplete});
}

void VoraStorySlotChallengerController::Setup(const VoraStoryChallenges& challenges) {
  using enum socketDelegateEnum;
  // The assignment replaces whoever listened to these two messages before.
  for (auto slot : {UPDATE_STORY_TASK_PROGRESS, UPDATE_STORY_CHALLENGES_DATA})
    socketProvidor::socketDelegate(slot) = {this, &VoraStorySlotChallengerController::OnPush};
  for (auto& task : challenges.tasksList) childs.emplace_back(Object::Copy(rowPrefab, grid))->Setup(task);
  if (slotController::instance) slotController::instance->ToggleStampsBetIndicatorObj(false);
}

void VoraStorySlotChallengerController::OnPush(std::shared_ptr<convertableObjects> push,
                                               std::shared_ptr<objectLogic::SocketAPIerror>) {
  // The cast gives null for an empty push or another type, so each push lands in the queue of its
  // own type or in none.
  if (auto* task = dynamic_cast<VoraStoryTasksList*>(push.get())) voraStoryTasksResponses.push_back(*task);
  auto* all = dynamic_cast<VoraStoryChallenges*>(push.get());
  if (!all) return;
  voraStoryChallengesResponses.push_back(*all);
  // Noted at once, though the rows wait for the spin to end, so that a player who leaves early is
  // still paid. The first answer's order is kept for the payment.
  if (all->completedAll && !std::exchange(completedAll, true)) _completedWith = all->answerOrder;
}

void VoraStorySlotChallengerController::UpdateChallenegeUi() {
  // Counts are applied before completions, so a row has its last number when it is ticked off. The
  // exchange empties the queue, and a later call doesn't apply the same news again.
  for (auto& task : std::exchange(voraStoryTasksResponses, {}))
    for (auto& row : childs)
      if (row->GetID() == task.id) row->UpdateData(task);
  for (auto& news : std::exchange(voraStoryChallengesResponses, {}))
    for (auto& row : childs)
      if (news.completedAll || row->GetID() == news.completedTask) row->CompletedChallenge();
}

// ---- The visit

namespace {
OfLogin<std::function<void()>> beginInNextMachine;
}

// The server counts the tasks of a page that was read in the next machine, however the player gets there.
void VoraStoryInSlotController::BeginInNextMachine(Shared<VoraStoryChallenges> challenges, int gameId,
                                                   std::string storyId, std::int64_t prize, int chapter) {
  *beginInNextMachine = [=] {
    // Nothing begins while another visit is running or in a machine other than the one meant.
    if (Instance || Slot::instance->gameId != gameId) return;
    auto visit = Create();
    visit->Setup(challenges, std::to_string(gameId), storyId, prize, chapter);
    visit->ShowDetective();
    if (SideButtonsManager::Instance) SideButtonsManager::Instance->ToggleSideButtonPanel(true);  // it gives way
  };
}

void VoraStoryInSlotController::OnMachine() {
  // Taken out before it runs, so it has one try: if the next machine is a different one, the visit
  // is dropped.
  if (auto begin = std::exchange(*beginInNextMachine, {})) begin();
}

Ref<VoraStoryInSlotController> VoraStoryInSlotController::Create() {
  // The old visit has to be gone at once, because its OnDestroyed clears PlayState. Coming later,
  // that would wipe out what Setup writes for the new visit.
  if (Instance) Instance->GetObject().DestroyNow();
  return Instance = Object::Copy(Resources::LoadTemplate("Story/InSlot"), World::Scenes().front()->Root())
                        ->Get<VoraStoryInSlotController>();
}

void VoraStoryInSlotController::Setup(Shared<VoraStoryChallenges> challenges, std::string gameId, std::string storyId,
                                      std::int64_t prize, int chapter) {
  voraStoryChallenges = std::move(challenges);
  sceneThatNeededToBeLoaded = "slotGame_" + gameId;
  currentChapterWinPrize = prize;
  currentChapterIndex = chapter;
  PlayState::isInStory = true;
  PlayState::storyId = std::move(storyId);
  ShownScene::MovedScene.Add(this, &VoraStoryInSlotController::LoadedLevel);
  Slot::OnInitializing.Add(this, &VoraStoryInSlotController::ShowDetective);
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, &VoraStoryInSlotController::ComeAfterLogin});
  Slot::OnSpinDone.Add(this, [this](std::int64_t, std::int64_t) { OnSpinDone(); });
  Every({.every = 0.5}, this, [this] {  // the news of a spin may come after its reels have stopped
    if (!Slot::instance || !Slot::instance->IsAtRest()) return;
    // This may run again and again: the queues are then empty, and finishedChapter lets the pop-up
    // through once.
    OnSpinDone();
    SlotPendingPopups::Instance().ShowLastPopups();
  });
  // Looks every 18 seconds whether the machine has come. A pop-up that is still open puts the
  // decision off to the next round, so the earliest end is then at 36 seconds.
  Every({.every = 18, .first = 18}, this, [this] {
    if (loadedOnce || ShownScene::IsSlot() || PopupManager::AnyPopupsLeft()) return;  // a question may stand before it
    log::Error("Failed to load scene in 18 seconds!, moving back to lobby");
    GetObject().Destroy();
  });
}

void VoraStoryInSlotController::LoadedLevel(const std::string& scene) {
  if (scene == sceneThatNeededToBeLoaded) return;
  if (CheckIfCompletedAllSlotCurrentChallenges() && !_isPaid) {  // the player has left while the reels still turned
    // Paid before the pop-up is shown, because the visit is destroyed below and the collect button
    // will no longer find it.
    PayChapter();
    PopupManager::AddAndShowPopup(ChapterEnd());
  } else if (!_isPaid) {
    // Tasks may still turn out to be done, so a listener that outlives the visit is left behind.
    AwaitChapterEnd();
  }
  // The book opens only now that the other scene is there, not when the pop-up asks for it.
  if (_returnsToBook) VoraBookController::Open();
  GetObject().Destroy();
}

void VoraStoryInSlotController::OnDestroyed() {
  PlayState::isInStory = false;
  PlayState::storyId.clear();
  if (SideButtonsManager::Instance) SideButtonsManager::Instance->ToggleSideButtonPanel(true);
}

void VoraStoryInSlotController::ShowDetective() {
  // From here on the 18-second check no longer ends the visit, and a new login keeps it.
  loadedOnce = true;
  // Without tasks there is no panel, and without a panel the chapter never counts as completed.
  if (voraStoryChallenges && !voraStoryChallenges->tasksList.empty()) {
    voraStorySlotChallengerController = Object::Copy(panelPrefab, GetObject());
    voraStorySlotChallengerController->Setup(*voraStoryChallenges);
  }
  PopupManager::OpenPopup(Popup::New()
                              ->WithName("HI_DETECTIVE")
                              ->WithPrefab(detectivePrefab)
                              ->WithNotification(PopupShowNotification::All));
}

void VoraStoryInSlotController::OnSpinDone() {
  if (voraStorySlotChallengerController) voraStorySlotChallengerController->UpdateChallenegeUi();
  if (CheckIfCompletedAllSlotCurrentChallenges()) FinishedChapterPopup();
}

bool VoraStoryInSlotController::CheckIfCompletedAllSlotCurrentChallenges() const {
  return voraStorySlotChallengerController && voraStorySlotChallengerController->IsCompletedAll();
}

void VoraStoryInSlotController::FinishedChapterPopup() {
  // OnSpinDone comes here after each spin once all is done, but the pop-up is queued once per
  // visit.
  if (std::exchange(finishedChapter, true)) return;
  SlotPendingPopups::Instance().AddLastPopup(
      SlotPendingPopups::MakePopup("FINISHED_CHAPTER", chapterCompletePrefab, SlotsPopupPriority::None,
                                   VoraStoryChapterCompleted{currentChapterWinPrize, currentChapterIndex}));
}

PopupPtr VoraStoryInSlotController::ChapterEnd() const {
  return Popup::New()
      ->WithName("FINISHED_CHAPTER")
      ->WithPrefab(chapterCompletePrefab)
      ->WithData(VoraStoryChapterCompleted{currentChapterWinPrize, currentChapterIndex});
}

// The new login's balance has the prize.
void VoraStoryInSlotController::ComeAfterLogin() {
  // A visit whose machine never opened has nothing to carry over the login.
  if (!loadedOnce) return GetObject().Destroy();
  // _isPaid is set without a payment, so that neither the collect button nor a scene change adds
  // the prize again. The exchange comes last, since an unfinished chapter must stay unpaid.
  if (!CheckIfCompletedAllSlotCurrentChallenges() || std::exchange(_isPaid, true)) return;
  ShowAfterLogin("FINISHED_CHAPTER", [request = ChapterEnd()] { PopupManager::AddAndShowPopup(request); });
}

// On a slow line the word of the last spin comes when the player is home.
void VoraStoryInSlotController::AwaitChapterEnd() const {
  auto& word = socketProvidor::socketDelegate(socketDelegateEnum::UPDATE_STORY_CHALLENGES_DATA);
  // The handler holds copies of the prize and the pop-up rather than the visit, which LoadedLevel
  // destroys right after. It takes the place of the panel's handler for this message.
  word = {PresentLogin::Get(), [&word, prize = currentChapterWinPrize, request = ChapterEnd()](auto push, auto) {
            auto news = std::dynamic_pointer_cast<VoraStoryChallenges>(push);
            if (!news || !news->completedAll) return;
            word.RemoveAll();
            Pay(prize, news->answerOrder);
            PopupManager::AddAndShowPopup(request);
          }};
}

void VoraStoryInSlotController::PayChapter() {
  // Needs the task panel for the answer's order. It is there whenever the chapter has been found
  // completed, which the callers rely on.
  if (!std::exchange(_isPaid, true)) Pay(currentChapterWinPrize, voraStorySlotChallengerController->CompletedWith());
}

void VoraStoryInSlotController::MoveBackToVoraStory() {
  // Set before the return to the lobby, because LoadedLevel reads it when that scene arrives.
  _returnsToBook = true;
  FinishedChapter();
  header::instance->ReturnToLobby(true);
}

// ---- Pop-ups

void DetectivePopup::OnStart() {
  Utils::PlaySound("HiDetective", {}, introClip, SOUNDS_NAMES::other, 1);
}

void VoraStoryChapterCompletePopup::initPopup(const AnyData& data) {
  auto completed = data.As<VoraStoryChapterCompleted>();
  if (!completed) return DestroyPopup();
  Fanfare::Play(complete_Clip, GetObject());
  // Chapters count from 1 and icons from 0, so chapter 3 takes icon 2. A number outside the list
  // keeps the template's picture.
  if (int chapter = completed->chapterIndex; chapter >= 1 && chapter <= std::ssize(chaptersIcons))
    chapterIcon->SetSprite(chaptersIcons[chapter - 1]);
  Utils::TweenTextEffect(prizeText, completed->prize, 2.5f);
}

void VoraStoryChapterCompletePopup::OnClick_Collect() {
  auto visit = VoraStoryInSlotController::Instance;
  // Once the visit is gone, the prize was settled before this pop-up appeared, so there is only
  // the closing left.
  if (!visit) return DestroyPopup();
  // Further presses during the 1.5 seconds below are ignored.
  if (std::exchange(_isCollected, true)) return;
  visit->PayChapter();
  // The visit is tested again after the wait, as a scene change may have ended it meanwhile; the
  // pop-up closes in either case.
  After(1.5, this, [this, visit] {
    if (visit) visit->MoveBackToVoraStory();
    DestroyPopup();
  });
}

}  // namespace VoraStoryBook
