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

class VoraBookController : public PopupBase {
 public:
  static void Open();
  void initPopup(const AnyData& data) override;
  void UnloadAndDestroy() { DestroyPopup(); }

  void OnClick_StartBook();
  void OnClick_ChooceDiffuclty(int index);
  void OnClick_Next();
  void OnClick_Back();
  void OnClick_RewatchStory();
  void OnClick_StartMission();
  void CollectFinishPage();
  int GetCurrentServerId() const { return _story ? _story->currentPage : 0; }

 private:
  using Record = std::shared_ptr<convertableObjects>;
  static constexpr int FirstEndingPage = 57;

  void OnAnswer(Record answer, std::shared_ptr<objectLogic::SocketAPIerror> error);
  void OnStories(const VoraAllStories& stories);
  void OnSelected(bool isAccepted);
  void OnStory(const Shared<VoraStoryData>& story);
  void OnReached(const VoraStoryCurrentPage& page);
  void OnRefused();
  void AskForStory();
  std::shared_ptr<VoraStoryMovingEmitToPage> MoveRequest() const;
  void SendVoraStoryMovingEmitToPage(int pageId);

  Ref<VoraStoryPageMono> CreatePageByData(const VoraStoryPage& page);
  void Flip(int pageId);
  void ShowFinishPage(std::int64_t prize);
  void PlayMusicByChapter();
  void PlayMusic(const SoundClipPtr& clip, float volume = 1);
  void SetLoader(bool isShown) { loader->SetActive(isShown); }

  Ref<VoraStoryPageMono> storyPagePrefab, chapterPagePrefab, challengePagePrefab;
  Ref<Object> loader, book3DModel, bookCanvasChild, startFromScratch, chooceDiffuclty;
  Ref<VoraBookFinishPage> finishPage;
  Ref<VoraBookDifficultyPanel> diffucltyPanel;
  std::vector<SpritePtr> allChapters;  // by page
  std::vector<SoundClipPtr> chapter_Clips;
  SoundClipPtr pageFlip_Clip, selectDiff_Clip, intro_Clip, finishCartoonWin_Clip, finishMusic_Clip;
  std::string currentStoryId;
  int selectedDiffucltyIndex = 0, lastPageID = 0;
  Shared<VoraStoryData> _story;
  Ref<VoraStoryPageMono> _shownPage;
  std::optional<VoraStoryCurrentPage> _challenge;  // that the player stands at
  std::optional<int> _awaitedPage;                 // shows when the server has moved there
  bool currentlyFliping = false, selectingDiffuclty = false;
  SoundClipPtr _music;
  BOOST_DESCRIBE_CLASS(VoraBookController, (PopupBase), (UnloadAndDestroy, OnClick_StartBook, OnClick_ChooceDiffuclty),
                       (),
                       (storyPagePrefab, chapterPagePrefab, challengePagePrefab, loader, book3DModel, bookCanvasChild,
                        startFromScratch, chooceDiffuclty, finishPage, diffucltyPanel, allChapters, chapter_Clips,
                        pageFlip_Clip, selectDiff_Clip, intro_Clip, finishCartoonWin_Clip, finishMusic_Clip))
};

}  // namespace VoraStoryBook
