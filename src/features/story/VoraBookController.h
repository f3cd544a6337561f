// The story book. It covers the lobby, turns its pages as far as the server lets it, and sends the player from a
// challenge page into a machine.
#pragma once

#include "features/story/StoryPages.h"
#include "sound/SoundControl.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct SocketAPIerror;
}

namespace VoraStoryBook {

class VoraBookSceneManager;

class VoraBookController : public PopupBase {
 public:
  static void Open();
  void initPopup(const AnyData& data) override;
  void UnloadAndDestroy();
  void FadeAway() { DestroyAfterOutro(Get<Animator>(), "FadeOut"); }
  void ClosePopup() override { UnloadAndDestroy(); }

  void OnClick_StartBook();
  void OnClick_ChooceDiffuclty(int index);
  void OnClick_Next();
  void OnClick_Back();
  void OnClick_RewatchStory();
  void OnClick_StartMission();
  void CollectFinishPage();
  void OpenInitBook();   // the cover is open
  void CurelPageFade();  // the leaf has landed
  const std::string& GetCurrentStoryId() const { return currentStoryId; }
  int GetDiffuclty() const { return selectedDiffucltyIndex; }
  int GetLastPageBeforeFinish() const { return lastPageID; }
  SpritePtr GetChapterSpriteByIndex(int index) const;
  bool IsCoverShut() const { return frontCover->IsActive(); }
  int GetCurrentServerId() const { return voraCompleteBook ? voraCompleteBook->currentPage : 0; }

 private:
  using Record = std::shared_ptr<convertableObjects>;
  static constexpr int FirstEndingPage = 57;

  void OnAnswer(Record answer, std::shared_ptr<objectLogic::SocketAPIerror> error);
  template <class Answer>
  void Take(const Record& answer, void (VoraBookController::*handle)(const Answer&), const char* failure);
  void OnStories(const VoraAllStories& stories);
  void OnSelected(const VoraStorySelected& choice);
  void OnStory(const VoraCompleteBook& book);
  void GetCurrentStorePageByServer(const VoraStoryGetCurrentPage& place);
  void GetResponseAdvancedStoryPage(const VoraAdvanceToSpecificPage& move);
  void GetResponseFinishPage(const VoraAdvanceNextToPage& end);
  void OnReached(const VoraStoryCurrentPage& page);
  void OnLostAnswer();
  void OnRefused();
  void GiveUp();  // before it has opened
  void AskForStory();
  std::shared_ptr<VoraStoryMovingEmitToPage> MoveRequest() const;
  void SendVoraStoryMovingEmitToPage(int pageId);

  Ref<VoraStoryPageMono> CreatePageByData(const VoraStoryPage& page);
  bool CheckIfNextPageIsChallenge() const;
  void AwaitAnswer();
  void Ask(Action<> question);
  bool IsAwaited() const;
  void Setup();
  void Flip(int pageId);
  void TurnTo(const Ref<Object>& spread, bool isForwards);
  void ShowFinishPage(std::int64_t prize);
  void CelebrateFinish();
  void PlayMusicByChapter();
  void PlayMusic(const std::string& name, const SoundClipPtr& clip, float volume = 1);
  void StopMusic();
  void OnRemoved() override { StopMusic(); }
  void SetLoader(bool isShown) { loader->SetActive(isShown); }

  Ref<VoraStoryPageMono> storyPagePrefab, chapterPagePrefab, challengePagePrefab;
  Ref<VoraBookSceneManager> sceneManager;
  Ref<Object> turnPrefab, frontCover, loader, book3DModel, bookCanvasChild, startFromScratch, chooceDiffuclty;
  Ref<VoraBookFinishPage> finishPage;
  Ref<VoraBookDifficultyPanel> diffucltyPanel;
  std::vector<SpritePtr> allChapters;  // by page
  std::vector<SoundClipPtr> chapter_Clips;
  SoundClipPtr pageFlip_Clip, selectDiff_Clip, intro_Clip, finishCartoonWin_Clip, finishMusic_Clip;
  std::string currentStoryId;
  int selectedDiffucltyIndex = 0, lastPageID = 0;
  Shared<VoraStoryData> voraCompleteBook;
  Ref<Object> _spread, _turn;  // what lies open, and the leaf in the air
  Ref<VoraStoryPageMono> _shownPage;
  std::optional<VoraStoryCurrentPage> _challenge;  // that the player stands at
  std::optional<int> _awaitedPage;                 // shows when the server has moved there
  bool bookIsOpened = false, currentlyFliping = false, selectingDiffuclty = false;
  std::string lastSoundName;  // the music that plays
  Job _patience;
  Action<> _question;  // for whose answer the player waits
  BOOST_DESCRIBE_CLASS(VoraBookController, (PopupBase), (OnClick_StartBook, OnClick_ChooceDiffuclty), (),
                       (turnPrefab, frontCover, storyPagePrefab, chapterPagePrefab, challengePagePrefab, loader,
                        book3DModel, bookCanvasChild, startFromScratch, chooceDiffuclty, finishPage, diffucltyPanel,
                        allChapters, chapter_Clips, pageFlip_Clip, selectDiff_Clip, intro_Clip, finishCartoonWin_Clip,
                        finishMusic_Clip))
};

// Tells the book when a clip of its cover or of a leaf has ended.
class VoraBookAnimationEventCaller : public Component {
 public:
  void FinishedOpenBaseCover() { GetInParents<VoraBookController>()->OpenInitBook(); }
  void FinishedCurlPage() { GetInParents<VoraBookController>()->CurelPageFade(); }
  BOOST_DESCRIBE_CLASS(VoraBookAnimationEventCaller, (Component), (FinishedOpenBaseCover, FinishedCurlPage), (), ())
};

}  // namespace VoraStoryBook
