/*
 * Runs the story book as a conversation with the server: it asks for the stories, then for the
 * chosen story's pages, and turns to a leaf, the difficulty panel or the finish page as the
 * answers come. Three socket slots lead to one OnAnswer, which hands a record to the handler for
 * its type. selectingDiffuclty, _awaitedPage and a locked canvas mark a question the player is
 * waiting on, and currentlyFliping marks a turn under way; the click handlers check these flags to
 * keep actions from overlapping. The book is left through the scene manager, for the lobby or a
 * machine.
 */
#include "features/story/VoraBookController.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/widgets/StayPressed.h"
#include "features/story/StoryInSlot.h"
#include "features/story/VoraBookSceneManager.h"
#include "kit/OpenPopupCommand.h"
#include "network/ConnectionWarnings.h"
#include "network/NobodyWaits.h"
#include "network/socketProvidor.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "sound/GameSounds.h"
#include "sound/SoundComponents.h"
#include "ui/Utils.h"

namespace VoraStoryBook {

REGISTER_COMPONENT(VoraBookController);
REGISTER_COMPONENT(VoraBookAnimationEventCaller);

namespace {

using socketAPI::socketAPIcommand;
using enum VoraStoryPageTypes;

// Shared by the last story pages and the finish page. PlayMusic ignores a name that is already
// playing, so the tune runs on between them.
constexpr const char* EndingMusic = "HappySwing";

void Play(const char* name, const SoundClipPtr& clip) {
  Utils::PlaySound(name, {}, clip, SOUNDS_NAMES::other, 1);
}

// Puts the left (-1) or right (1) half of a spread on a hinge at the spine.
void HangHalf(const Ref<Object>& hinge, const Ref<Object>& spread, float side) {
  auto window = hinge->Find("window");
  // The two shifts cancel out: for the right half of a window 800 wide, the window moves to 400
  // and the copy inside it to -400. The copy thus stays centred on the spine while the window
  // covers one side.
  float middle = side * window->place.Width() / 2;
  window->place.SetLocalX(middle);
  Object::Copy(spread, *window)->place.SetLocalPosition({-middle, 0});
}

}  // namespace

void VoraBookController::Open() {
  OpenPopupFromPackage({.templateName = "Story/Book", .request = Popup::New()->WithName("VORA_STORY")});
}

void VoraBookController::initPopup(const AnyData&) {
  using enum socketDelegateEnum;
  // Taken first, because refusals and IsAwaited go through it.
  sceneManager = Get<VoraBookSceneManager>();
  // The slots need no handlers of their own, as OnAnswer tells answers apart by type. They are set
  // before the first request goes out, so its answer finds them.
  for (auto slot : {GET_ALL_STORIES, GET_STORY, GET_STORY_PAGE})
    socketProvidor::socketDelegate(slot) = {this, &VoraBookController::OnAnswer};
  AwaitAnswer();
  socketProvidor::emitSocket(socketAPIcommand::GET_ALL_STORIES, std::make_shared<objectLogic::EmptyRequest>(),
                             GET_ALL_STORIES);
}

// Up to three come before the book opens.
void VoraBookController::AwaitAnswer() {
  // A new call starts the five seconds again. Once the book is open their end does nothing by
  // itself, but OnLostAnswer still reads whether they are running.
  _patience.Kill();
  _patience = After(5, this, [this] {
    if (!bookIsOpened) GiveUp();
  });
}

// Keeps the question so that OnLostAnswer can put it again. It must therefore bear being sent more
// than once.
void VoraBookController::Ask(Action<> question) {
  AwaitAnswer();
  _question = std::move(question);
  _question();
}

// The locked canvas stands for collecting the prize or starting a mission, which set no flag of
// their own.
bool VoraBookController::IsAwaited() const {
  return selectingDiffuclty || _awaitedPage || !sceneManager->IsCanvasInteractable();
}

void VoraBookController::Setup() {
  SetLoader(false);
  // The loader goes away on each call, but the cover and the book are brought in just once.
  if (std::exchange(bookIsOpened, true)) return;
  for (auto& part : {frontCover, book3DModel}) part->SetActive(true);
}

// Does what had to wait for the cover: the page is shown a second time, now with its typing, and a
// finish page gets the celebration that ShowFinishPage held back.
void VoraBookController::OpenInitBook() {
  frontCover->SetActive(false);
  Play("bookFlip", pageFlip_Clip);
  if (_shownPage) _shownPage->OnShown();
  if (finishPage->GetObject().IsActive()) CelebrateFinish();
}

// ---- What the server says

void VoraBookController::OnAnswer(Record answer, std::shared_ptr<objectLogic::SocketAPIerror> error) {
  // An absent error text counts as an empty one, so a record without that field passes as a good
  // answer.
  if (error || !answer || !answer->error.value_or("").empty()) return OnLostAnswer();
  // A good answer renews the patience, since another question may follow from it, as when the list
  // of stories leads to the request for pages.
  AwaitAnswer();
  using Book = VoraBookController;
  // Take does nothing for a record of another type, so the calls can simply stand in a row.
  Take(answer, &Book::OnStories, "Failed init vora story popup: ");
  Take(answer, &Book::OnSelected, "Failed set vora story difficulty: ");
  Take(answer, &Book::OnStory, "Failed to get the story pages");
  Take(answer, &Book::GetCurrentStorePageByServer, "Failed to GetCurrentStorePageByServer");
  Take(answer, &Book::GetResponseAdvancedStoryPage, "Failed GetResponseAdvancedStoryPage ");
  Take(answer, &Book::GetResponseFinishPage, "Failed to GetResponseFinishPage");
}

template <class Answer>
void VoraBookController::Take(const Record& answer, void (VoraBookController::*handle)(const Answer&),
                              const char* failure) {
  // Handlers may throw on incomplete data, for example at() for a page that is not there or
  // value() on a missing prize. Caught here, that becomes a refusal, which frees the player again.
  try {
    if (auto* known = dynamic_cast<Answer*>(answer.get())) (this->*handle)(*known);
  } catch (const std::exception& error) {
    log::Error(failure + ExceptionText(error));
    OnRefused();
  }
}

void VoraBookController::OnLostAnswer() {
  // Repeats the question without renewing the patience, so the tries stay within one window: lost
  // after 1 second it is sent again at 1.5, but lost after 5.2 seconds it is given up.
  if (bookIsOpened && IsAwaited() && _patience.IsPending()) return void(After(0.5, this, _question));
  OnRefused();
}

// Whatever it was, the player may try again.
void VoraBookController::OnRefused() {
  if (!bookIsOpened) return GiveUp();
  // The warning is for a wait that ran out. When the server says no in time, the controls are
  // simply freed. This check has to come before the lines below, which clear what IsAwaited reads.
  if (IsAwaited() && !_patience.IsPending()) http::TellOfLostConnection();
  // Also releases the pressed difficulty button, which watches this flag.
  selectingDiffuclty = false;
  _awaitedPage.reset();
  SetLoader(false);
  sceneManager->SetCanvasInteractable(true);
}

void VoraBookController::OnStories(const VoraAllStories& stories) {
  // Without a story there is nothing to open. Of several, the first is used.
  if (stories.allStories.empty()) return UnloadAndDestroy();
  auto& story = stories.allStories.front();
  currentStoryId = story.storyId;
  // A difficulty chosen earlier skips the opening spread and the choice, and goes straight to the
  // pages.
  if (story.selectedDifficulty) {
    selectedDiffucltyIndex = *story.selectedDifficulty;
    return AskForStory();
  }
  PlayMusic("IntroAndFinishMusic", intro_Clip);
  diffucltyPanel->Set(story.difficulties);
  TurnTo(startFromScratch, true);
}

void VoraBookController::AskForStory() {
  socketProvidor::emitSocket(socketAPIcommand::GET_STORY,
                             std::make_shared<VoraStoryData>(currentStoryId, selectedDiffucltyIndex),
                             socketDelegateEnum::GET_STORY);
}

void VoraBookController::OnStory(const VoraCompleteBook& book) {
  auto story = voraCompleteBook = book.storyData;
  auto& page = story->pages.at(story->currentPage);
  // Page IDs double as positions in the list, so with 10 pages the last ID is 9.
  lastPageID = static_cast<int>(story->pages.size()) - 1;
  if (PageTypeOf(page.pageType) == CHALLENGE) {
    // A challenge needs its tasks and prize before it can be shown, so the place is asked for
    // first. Without this mark OnReached would drop the answer.
    _awaitedPage = page.pageId;
    return socketProvidor::emitSocket(socketAPIcommand::GET_STORY_PAGE,
                                      std::make_shared<VoraStoryGetCurrentPage>(currentStoryId, selectedDiffucltyIndex),
                                      socketDelegateEnum::GET_STORY_PAGE);
  }
  // The last page has no leaf of its own and becomes the finish page. A missing total win throws
  // here, and Take turns that into a refusal.
  page.pageId == lastPageID ? ShowFinishPage(page.totalWin.value()) : Flip(page.pageId);
}

void VoraBookController::GetCurrentStorePageByServer(const VoraStoryGetCurrentPage& place) {
  // An answer without a page counts as a refusal, so the player is not left waiting.
  place.currentPage ? OnReached(*place.currentPage) : OnRefused();
}

void VoraBookController::GetResponseAdvancedStoryPage(const VoraAdvanceToSpecificPage& move) {
  auto reached = move.advanceToPageResponse.nextPageData;
  reached ? OnReached(*reached) : OnRefused();
}

void VoraBookController::GetResponseFinishPage(const VoraAdvanceNextToPage& end) {
  // Refused, it was paid already, and only that answer was lost.
  end.advanceNextPageResponse.success ? finishPage->OnCollected(end) : UnloadAndDestroy();
}

void VoraBookController::OnReached(const VoraStoryCurrentPage& page) {
  auto type = PageTypeOf(page.pageType);
  // Answers about text pages are dropped, because those have turned already. So is an answer
  // nobody awaits, such as a second one after a repeated question.
  if (type == NEXT || !_awaitedPage) return;
  // Moves the book on to the page that was asked for and ends the wait in one step.
  voraCompleteBook->currentPage = *std::exchange(_awaitedPage, {});
  if (type == FINISH) return ShowFinishPage(page.totalWin);
  // Kept for the leaf that Flip makes and for the start button, so it must be set before the turn.
  _challenge = page;
  int chapter = voraCompleteBook->pages.at(voraCompleteBook->currentPage).chapter;
  VoraStoryInSlotController::BeginInNextMachine(page.challenges, page.gameId, currentStoryId, page.totalWin, chapter);
  Flip(voraCompleteBook->currentPage);
}

// ---- The difficulty

void VoraBookController::OnClick_StartBook() {
  if (!currentlyFliping) TurnTo(chooceDiffuclty, true);
}

void VoraBookController::OnClick_ChooceDiffuclty(int index) {
  // A second press before the server has answered changes nothing, so the index kept below matches
  // the request that was sent.
  if (std::exchange(selectingDiffuclty, true)) return;
  selectedDiffucltyIndex = index;
  // Also ends when the book is gone, as the condition may be asked after that.
  StayPressedUntil([book = Ref(this)] { return !book || !book->selectingDiffuclty; });  // the pages are asked for next
  Ask({this, [=, this] {
         socketProvidor::emitSocket(StoryEvents::SELECT_DIFFICULTY,
                                    std::make_shared<VoraStoryData>(currentStoryId, index),
                                    socketDelegateEnum::GET_STORY);
       }});
}

// selectingDiffuclty stays set on success, since the pages are still to come. TurnTo clears it
// when the first of them shows.
void VoraBookController::OnSelected(const VoraStorySelected& choice) {
  if (!choice.isSelectedSuccessfully) return OnRefused();
  Play("selectDiff", selectDiff_Clip);
  log::logMsg(LogLevel::Log,
              "Player chose difficulty: " + VoraBookDifficultyPanel::GetDiffucltyName(selectedDiffucltyIndex));
  AskForStory();
}

// ---- Turning pages

// A page of text turns at once. A challenge and the end wait for the server, which has their tasks and prizes.
void VoraBookController::OnClick_Next() {
  int next = _shownPage->GetPageID() + 1;
  // Also stops at the end of the book: with 10 pages, nothing follows page 9.
  if (currentlyFliping || _awaitedPage || next > lastPageID) return;
  if (next == lastPageID) log::logMsg(LogLevel::Log, "Finish page is next!");
  bool waits = CheckIfNextPageIsChallenge() || next == lastPageID;
  // Pages the server has passed are turned without telling it. With the server on page 4, going
  // from 2 to 3 sends nothing, while going from 4 to 5 does.
  bool isNew = next > GetCurrentServerId();
  if (isNew && !waits) log::logMsg(LogLevel::Log, "Try emit advance to next page");
  Action<> move(this, [=, this] { SendVoraStoryMovingEmitToPage(next); });
  if (waits) {
    // Set before asking, so that the answer is recognised when it comes. The turn itself then
    // happens in OnReached.
    _awaitedPage = next;
    return Ask(move);
  }
  if (isNew) {
    // Lives just for the braces, so it covers this one request and not what follows.
    NobodyWaits itTurnsAtOnce;
    move();
  }
  Flip(next);
}

// A challenge the server has passed needs no new answer, nor does one when challenge data is
// already held.
bool VoraBookController::CheckIfNextPageIsChallenge() const {
  int next = _shownPage->GetPageID() + 1;
  return PageTypeOf(voraCompleteBook->pages.at(next).pageType) == CHALLENGE && next >= GetCurrentServerId() &&
         !_challenge;
}

// Page 0 is the first, so there is no turning back from it.
void VoraBookController::OnClick_Back() {
  if (!currentlyFliping && !_awaitedPage && _shownPage->GetPageID() > 0) Flip(_shownPage->GetPageID() - 1);
}

// Goes to the first page of the shown chapter, as find stops at the first match. It relies on the
// shown page coming from this same list, so that a match exists.
void VoraBookController::OnClick_RewatchStory() {
  if (!currentlyFliping)
    Flip(std::ranges::find(voraCompleteBook->pages, _shownPage->GetPageChapter(), &VoraStoryPage::chapter)->pageId);
}

// Fills in what the requests have in common. The caller adds the destination, or the page it
// collects from.
std::shared_ptr<VoraStoryMovingEmitToPage> VoraBookController::MoveRequest() const {
  auto request = std::make_shared<VoraStoryMovingEmitToPage>();
  request->storyId = GetCurrentStoryId();
  request->difficulty = GetDiffuclty();
  return request;
}

void VoraBookController::SendVoraStoryMovingEmitToPage(int pageId) {
  log::logMsg(LogLevel::Log, "Setting up an emit page!");
  auto request = MoveRequest();
  request->destinationPageId = pageId;
  socketProvidor::emitSocket(StoryEvents::ADVANCE_TO_PAGE, request, socketDelegateEnum::GET_STORY_PAGE);
}

// Returns null for a page without a picture, which SetNextPageImgType takes as leaving the leaf's
// own.
SpritePtr VoraBookController::GetChapterSpriteByIndex(int index) const {
  return index >= 0 && index < std::ssize(allChapters) ? allChapters[index] : nullptr;
}

// The title flag wins over the page type, so a challenge marked as a title gets the title leaf.
Ref<VoraStoryPageMono> VoraBookController::CreatePageByData(const VoraStoryPage& page) {
  bool isTitle = page.clientData && page.clientData->isMainChapterPage;
  bool isChallenge = PageTypeOf(page.pageType) == CHALLENGE;
  auto made = Object::Copy(isTitle       ? chapterPagePrefab
                           : isChallenge ? challengePagePrefab
                                         : storyPagePrefab,
                           bookCanvasChild);
  // Init comes first, because OnShown and the check for an old chapter need the controller and the
  // page ID.
  made->Init(this, page);
  made->SetNextPageImgType(GetChapterSpriteByIndex(page.pageId));
  made->OnShown();
  // Comes after OnShown, and only for a challenge not yet behind the player. An old one already
  // reads as completed, and Setup would write a prize over that.
  if (auto challenge = made->Get<VoraStoryChallengePage>(); challenge && _challenge && !made->GetIsOldChapterState())
    challenge->Setup(_challenge->totalWin, _challenge->gameId);
  return made;
}

// Only the page that lies open exists.
void VoraBookController::Flip(int pageId) {
  Setup();  // a hidden page would not type
  // The new leaf is made while the old one still exists, because TurnTo copies halves of both.
  auto left = std::exchange(_shownPage, CreatePageByData(voraCompleteBook->pages.at(pageId)));
  // The first page counts as forwards. After that the IDs decide: from 3 to 4 is forwards, from 4
  // to 3 is back.
  TurnTo(_shownPage->GetObject(), !left || pageId > left->GetPageID());
  // Not before TurnTo, which takes its copies from this page.
  if (left) left->GetObject().Destroy();
  PlayMusicByChapter();
}

// The new spread lies below from the start. Over it one half of the old one stays, and the other lifts to the spine,
// where a half of the new one takes over and lands.
void VoraBookController::TurnTo(const Ref<Object>& spread, bool isForwards) {
  Setup();
  selectingDiffuclty = false;
  spread->SetActive(true);
  auto old = std::exchange(_spread, spread);
  // The first spread has nothing to turn away from, and a spread cannot turn to itself. Neither
  // starts a turn, so currentlyFliping stays as it was.
  if (!old || old == spread) return;
  // Removes what is left of an earlier turn, so two sets of halves never lie over the book.
  if (_turn) _turn->Destroy();
  _turn = Object::Copy(turnPrefab, *book3DModel);
  // Forwards, the old left half stays, the old right half lifts, and the new left half lands.
  // Backwards the sides are swapped.
  float side = isForwards ? 1 : -1;
  HangHalf(_turn->Find("stays"), old, -side);
  HangHalf(_turn->Find("lifts"), old, side);
  HangHalf(_turn->Find("lands"), spread, -side);
  // Hidden only once its halves are copied; the copies now stand in for it.
  old->SetActive(false);
  // Holds until CurelPageFade. Until then the next, back, rewatch and difficulty buttons do
  // nothing.
  currentlyFliping = true;
  Play("bookFlip", pageFlip_Clip);
}

// The end of a turn: the copied halves go and the real spread beneath is uncovered. It needs a
// turn to be there, as _turn is used unchecked.
void VoraBookController::CurelPageFade() {
  _turn->Destroy();
  currentlyFliping = false;
}

// ---- Music

void VoraBookController::PlayMusicByChapter() {
  int chapter = _shownPage->GetPageChapter();
  // The ending goes by page ID and is tested before the chapter, so the last pages leave their
  // chapter's tune.
  if (_shownPage->GetPageID() >= FirstEndingPage) return PlayMusic(EndingMusic, finishMusic_Clip);
  // Chapter 1 plays clip 0. A chapter without a clip leaves the current music running, and chapter
  // 2 plays at half volume.
  if (chapter >= 1 && chapter <= std::ssize(chapter_Clips))
    PlayMusic(Format("Chapter{0}", chapter), chapter_Clips[chapter - 1], chapter == 2 ? 0.5f : 1);
}

void VoraBookController::PlayMusic(const std::string& name, const SoundClipPtr& clip, float volume) {
  // Turning pages within a chapter asks for the same name again, and this keeps the tune from
  // starting over each time.
  if (name == lastSoundName) return;
  StopMusic();
  lastSoundName = name;
  GameSounds::GeneralSoundsInstance->AddSound(SOUNDS_NAMES::other, name, clip, true, volume);
  GameSounds::GeneralSoundsInstance->PlaySound(SOUNDS_NAMES::other, name);
}

void VoraBookController::StopMusic() {
  auto sounds = GameSounds::GeneralSoundsInstance;
  if (!sounds || lastSoundName.empty()) return;
  sounds->Stop(SOUNDS_NAMES::other, lastSoundName);
  // Clears the name as it removes the sound, so the same tune can be started again later.
  sounds->RemoveSoundByName(std::exchange(lastSoundName, {}));
}

// ---- Leaving

void VoraBookController::UnloadAndDestroy() {
  sceneManager->ChangeToLobby();
}

void VoraBookController::GiveUp() {
  UnloadAndDestroy();
  http::TellOfLostConnection();
}

// A machine that is locked only shows its hint, and no challenge begins.
void VoraBookController::OnClick_StartMission() {
  // 0 stands for having no challenge. In that case, or without the machine's icon in the lobby,
  // the press does nothing and nothing is locked.
  int gameIdToLoad = _challenge ? _challenge->gameId : 0;
  auto currentSlotToLoad = LobbySlotIcons::Instance ? LobbySlotIcons::Instance->GetSlotIcon(gameIdToLoad) : nullptr;
  if (gameIdToLoad == 0 || !currentSlotToLoad) return;
  sceneManager->SetCanvasInteractable(false);
  SetLoader(true);
  After(0.8, this, [=, this] {
    // Checked again because the icon may have gone during the 0.8 seconds. Unload is called either
    // way, so the scene manager also handles the locked machine.
    if (currentSlotToLoad && !currentSlotToLoad->IsLocked())
      VoraStoryInSlotController::Create()->Setup(_challenge->challenges, std::to_string(gameIdToLoad), currentStoryId,
                                                 _challenge->totalWin, _shownPage->GetPageChapter());
    sceneManager->Unload(gameIdToLoad, currentSlotToLoad);
  });
}

void VoraBookController::ShowFinishPage(std::int64_t prize) {
  finishPage->Setup(prize, GetDiffuclty());
  TurnTo(finishPage->GetObject(), true);
  // With the cover still shut the celebration is left to OpenInitBook, so it is not played unseen.
  if (!IsCoverShut()) After(0.5, this, {this, &VoraBookController::CelebrateFinish});
  PlayMusic(EndingMusic, finishMusic_Clip);
}

void VoraBookController::CelebrateFinish() {
  Fanfare::Play(finishCartoonWin_Clip, GetObject());
  finishPage->CountPrize();
}

// Nobody leaves before the answer, or the prize would not be shown.
void VoraBookController::CollectFinishPage() {
  auto request = MoveRequest();
  // The finish page has no ID here, so the request names the page before it.
  request->pageId = GetLastPageBeforeFinish();
  // The locked canvas makes IsAwaited true, so a lost answer is asked for again. OnRefused unlocks
  // it if that fails.
  sceneManager->SetCanvasInteractable(false);
  // The request is captured as a shared pointer, so a repeat sends the very same one.
  Ask([request] {
    socketProvidor::emitSocket(StoryEvents::COLLECT_FINISH, request, socketDelegateEnum::GET_STORY_PAGE);
  });
}

}  // namespace VoraStoryBook
