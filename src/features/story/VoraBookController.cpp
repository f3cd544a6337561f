#include "features/story/VoraBookController.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/story/StoryInSlot.h"
#include "kit/OpenPopupCommand.h"
#include "network/socketProvidor.h"
#include "records/GameState.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "sound/VoraSoundManager.h"

namespace VoraStoryBook {

REGISTER_COMPONENT(VoraBookController);

namespace {

using socketAPI::socketAPIcommand;
using enum VoraStoryPageTypes;

constexpr double FlipSeconds = 0.7;

void Play(const SoundClipPtr& clip) {
  VoraSoundManager::Instance->PlayEffect(clip);
}

}  // namespace

void VoraBookController::Open() {
  OpenPopupFromPackage({.templateName = "Story/Book", .request = Popup::New()->WithName("VORA_STORY")});
}

void VoraBookController::initPopup(const AnyData&) {
  using enum socketDelegateEnum;
  for (auto slot : {GET_ALL_STORIES, GET_STORY, GET_STORY_PAGE})
    socketProvidor::socketDelegate(slot) = {this, &VoraBookController::OnAnswer};
  RunTimeout(5, {this, [this] {
                   if (!book3DModel->IsActive()) UnloadAndDestroy();
                 }});
  socketProvidor::emitSocket(socketAPIcommand::GET_ALL_STORIES, std::make_shared<objectLogic::EmptyRequest>(),
                             GET_ALL_STORIES);
}

// ---- What the server says

void VoraBookController::OnAnswer(Record answer, std::shared_ptr<objectLogic::SocketAPIerror> error) {
  if (error || !answer || !answer->error.value_or("").empty()) return OnRefused();
  try {
    if (auto* stories = dynamic_cast<VoraAllStories*>(answer.get())) OnStories(*stories);
    if (auto* choice = dynamic_cast<VoraStorySelected*>(answer.get())) OnSelected(choice->isSelectedSuccessfully);
    if (auto* book = dynamic_cast<VoraCompleteBook*>(answer.get())) OnStory(book->storyData);
    if (auto* place = dynamic_cast<VoraStoryGetCurrentPage*>(answer.get())) OnReached(*place->currentPage);
    if (auto* end = dynamic_cast<VoraAdvanceNextToPage*>(answer.get()))
      finishPage->OnCollected(end->advanceNextPageResponse);
    if (auto* move = dynamic_cast<VoraAdvanceToSpecificPage*>(answer.get())) {
      auto reached = move->advanceToPageResponse.nextPageData;
      reached ? OnReached(*reached) : OnRefused();
    }
  } catch (const std::exception& failure) {
    log::logMsg(LogLevel::Error, "Failed to get the story pages " + ExceptionText(failure));
    UnloadAndDestroy();
  }
}

// Whatever it was, the player may try again.
void VoraBookController::OnRefused() {
  if (!book3DModel->IsActive()) return UnloadAndDestroy();
  selectingDiffuclty = false;
  _awaitedPage.reset();
  finishPage->OnCollectFailed();
}

void VoraBookController::OnStories(const VoraAllStories& stories) {
  if (stories.allStories.empty()) return UnloadAndDestroy();
  auto& story = stories.allStories.front();
  currentStoryId = story.storyId;
  if (story.selectedDifficulty) {
    selectedDiffucltyIndex = *story.selectedDifficulty;
    return AskForStory();
  }
  PlayMusic(intro_Clip);
  diffucltyPanel->Set(story.difficulties);
  SetLoader(false);
  book3DModel->SetActive(true);
  startFromScratch->SetActive(true);
}

void VoraBookController::AskForStory() {
  socketProvidor::emitSocket(socketAPIcommand::GET_STORY,
                             std::make_shared<VoraStoryData>(currentStoryId, selectedDiffucltyIndex),
                             socketDelegateEnum::GET_STORY);
}

void VoraBookController::OnStory(const Shared<VoraStoryData>& story) {
  _story = story;
  auto& page = story->pages.at(story->currentPage);
  lastPageID = static_cast<int>(story->pages.size()) - 1;
  chooceDiffuclty->SetActive(false);
  if (PageTypeOf(page.pageType) == CHALLENGE) {
    _awaitedPage = page.pageId;
    return socketProvidor::emitSocket(socketAPIcommand::GET_STORY_PAGE,
                                      std::make_shared<VoraStoryGetCurrentPage>(currentStoryId, selectedDiffucltyIndex),
                                      socketDelegateEnum::GET_STORY_PAGE);
  }
  page.pageId == lastPageID ? ShowFinishPage(page.totalWin.value()) : Flip(page.pageId);
}

void VoraBookController::OnReached(const VoraStoryCurrentPage& page) {
  auto type = PageTypeOf(page.pageType);
  if (type == NEXT || !_awaitedPage) return;
  _story->currentPage = *std::exchange(_awaitedPage, {});
  if (type == FINISH) return ShowFinishPage(page.totalWin);
  _challenge = page;
  Flip(_story->currentPage);
}

// ---- The difficulty

void VoraBookController::OnClick_StartBook() {
  Play(pageFlip_Clip);
  startFromScratch->Get<Animator>()->Play("Flip");
  After(FlipSeconds, this, [this] { startFromScratch->SetActive(false); });
  chooceDiffuclty->SetActive(true);
}

void VoraBookController::OnClick_ChooceDiffuclty(int index) {
  if (std::exchange(selectingDiffuclty, true)) return;
  selectedDiffucltyIndex = index;
  socketProvidor::emitSocket(StoryEvents::SELECT_DIFFICULTY, std::make_shared<VoraStoryData>(currentStoryId, index),
                             socketDelegateEnum::GET_STORY);
}

void VoraBookController::OnSelected(bool isAccepted) {
  if (!isAccepted) return OnRefused();
  Play(selectDiff_Clip);
  log::logMsg(LogLevel::Log,
              "Player chose diffuclty: " + VoraBookDifficultyPanel::GetDiffucltyName(selectedDiffucltyIndex));
  AskForStory();
}

// ---- Turning pages

// A page of text turns at once. A challenge and the end wait for the server, which has their tasks and prizes.
void VoraBookController::OnClick_Next() {
  int next = _shownPage->GetPageID() + 1;
  if (currentlyFliping || _awaitedPage || next > lastPageID) return;
  bool isNewChallenge =
      PageTypeOf(_story->pages[next].pageType) == CHALLENGE && next >= GetCurrentServerId() && !_challenge;
  bool waits = isNewChallenge || next == lastPageID;
  if (waits || next > GetCurrentServerId()) SendVoraStoryMovingEmitToPage(next);
  if (waits)
    _awaitedPage = next;
  else
    Flip(next);
}

void VoraBookController::OnClick_Back() {
  if (!currentlyFliping && !_awaitedPage && _shownPage->GetPageID() > 0) Flip(_shownPage->GetPageID() - 1);
}

void VoraBookController::OnClick_RewatchStory() {
  if (!currentlyFliping)
    Flip(std::ranges::find(_story->pages, _shownPage->GetPageChapter(), &VoraStoryPage::chapter)->pageId);
}

std::shared_ptr<VoraStoryMovingEmitToPage> VoraBookController::MoveRequest() const {
  auto request = std::make_shared<VoraStoryMovingEmitToPage>();
  request->storyId = currentStoryId;
  request->difficulty = selectedDiffucltyIndex;
  return request;
}

void VoraBookController::SendVoraStoryMovingEmitToPage(int pageId) {
  auto request = MoveRequest();
  request->destinationPageId = pageId;
  socketProvidor::emitSocket(StoryEvents::ADVANCE_TO_PAGE, request, socketDelegateEnum::GET_STORY_PAGE);
}

Ref<VoraStoryPageMono> VoraBookController::CreatePageByData(const VoraStoryPage& page) {
  bool isTitle = page.clientData && page.clientData->isMainChapterPage;
  bool isChallenge = PageTypeOf(page.pageType) == CHALLENGE;
  auto made = Object::Copy(isTitle       ? chapterPagePrefab
                           : isChallenge ? challengePagePrefab
                                         : storyPagePrefab,
                           bookCanvasChild);
  made->Init(this, page);
  if (page.pageId >= 0 && page.pageId < std::ssize(allChapters)) made->SetNextPageImgType(allChapters[page.pageId]);
  made->OnShown();
  if (auto challenge = made->Get<VoraStoryChallengePage>(); challenge && _challenge && !made->GetIsOldChapterState())
    challenge->Setup(_challenge->totalWin, _challenge->gameId);
  return made;
}

// Only the two leaves of a turn exist.
void VoraBookController::Flip(int pageId) {
  SetLoader(false);
  book3DModel->SetActive(true);
  auto left = std::exchange(_shownPage, CreatePageByData(_story->pages.at(pageId)));
  PlayMusicByChapter();
  if (!left) return;
  Play(pageFlip_Clip);
  bool isForwards = pageId > left->GetPageID();
  auto turning = isForwards ? left : _shownPage;
  turning->GetObject().MoveLast();
  turning->PlayAnimation(isForwards ? "Flip" : "FlipBack");
  currentlyFliping = true;
  for (auto& page : {left, _shownPage}) page->TurnOnOffBtnsRaycast(false);
  After(FlipSeconds, this, [this, left] {
    left->GetObject().Destroy();
    _shownPage->TurnOnOffBtnsRaycast(true);
    currentlyFliping = false;
  });
}

// ---- Music

void VoraBookController::PlayMusicByChapter() {
  int chapter = _shownPage->GetPageChapter();
  if (_shownPage->GetPageID() >= FirstEndingPage) return PlayMusic(finishMusic_Clip);
  if (chapter >= 1 && chapter <= std::ssize(chapter_Clips))
    PlayMusic(chapter_Clips[chapter - 1], chapter == 2 ? 0.5f : 1);
}

void VoraBookController::PlayMusic(const SoundClipPtr& clip, float volume) {
  if (clip == _music) return;
  if (_music) VoraSoundManager::Instance->StopMusicClip(_music);
  VoraSoundManager::Instance->PlayMusicClip(_music = clip, GetObject(), volume);
}

// ---- Leaving

void VoraBookController::OnClick_StartMission() {
  auto tile = _challenge ? LobbySlotIcons::Instance->GetSlotIcon(_challenge->gameId) : nullptr;
  UnloadAndDestroy();
  if (!tile) return log::logMsg(LogLevel::Error, "Failed safe net - vorabookscenemanager");
  VoraStoryInSlotController::Create()->Setup(_challenge->challenges, tile->GetSlotId(), currentStoryId,
                                             _challenge->totalWin, _shownPage->GetPageChapter());
  GameState::RecentSlotSceneID = tile->GetSlotId();
  tile->GotoGame();
}

void VoraBookController::ShowFinishPage(std::int64_t prize) {
  SetLoader(false);
  book3DModel->SetActive(true);
  bookCanvasChild->DestroyChildren();
  finishPage->Setup(prize, selectedDiffucltyIndex);
  Play(finishCartoonWin_Clip);
  PlayMusic(finishMusic_Clip);
}

void VoraBookController::CollectFinishPage() {
  auto request = MoveRequest();
  request->pageId = lastPageID;
  socketProvidor::emitSocket(StoryEvents::COLLECT_FINISH, request, socketDelegateEnum::GET_STORY_PAGE);
}

}  // namespace VoraStoryBook
