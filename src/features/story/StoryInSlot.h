// A challenge of the story inside its machine: the greeting, the panel of tasks, and the chapter's prize.
#pragma once

#include "kit/TaskRow.h"
#include "records/story/StoryRecords.h"
#include "sound/SoundControl.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct SocketAPIerror;
}

namespace VoraStoryBook {

// A task row that keeps its own copy of the task it shows. Setup and UpdateData take the same
// record type, so a row can be fed again with newer progress instead of being made anew.
class InSlotVoraChallenge : public TaskRow {
 public:
  void Setup(const VoraStoryTasksList& task);
  void UpdateData(const VoraStoryTasksList& task);
  void CompletedChallenge();
  // Read from the row's stored copy, so it follows whatever task the row holds now and is the
  // default record's id before one is stored.
  int GetID() const { return _task.id; }
  void DoBubblesCalculate();

 private:
  // The frame hook is private and does nothing but forward, so the base class drives the sliding
  // and other code has no direct way to call it.
  void OnFrame() override { UpdateBubbleFrame(); }
  void UpdateBubbleFrame();
  void Refresh();

  Ref<RawImage> rawImageBubbles;
  float repeat = 3;                                 // tiles of bubbles across the row
  // At -0.09 tiles a second vertically, the pattern needs about 11 seconds (1 / 0.09) to move by
  // one whole tile. The zero X speed leaves the columns where they are.
  float slidingSpeedX = 0, slidingSpeedY = -0.09f;  // tiles a second
  VoraStoryTasksList _task;
  // The fourth list holds the private members open to reflection. _task is left out because it is
  // state of the running game, not something set in content.
  BOOST_DESCRIBE_CLASS(InSlotVoraChallenge, (TaskRow), (), (), (rawImageBubbles, repeat, slidingSpeedX, slidingSpeedY))
};

// What the server pushes during a spin shows at its end, once.
class VoraStorySlotChallengerController : public Designed {
 public:
  void Setup(const VoraStoryChallenges& challenges);
  void UpdateChallenegeUi();
  bool IsCompletedAll() const { return completedAll; }  // as soon as the server says so
  // Returns a reference to a member, so a caller that outlives this panel has to take a copy.
  const objectLogic::AnswerOrder& CompletedWith() const { return _completedWith; }

 private:
  void OnPush(std::shared_ptr<convertableObjects> push, std::shared_ptr<objectLogic::SocketAPIerror> error);

  Ref<InSlotVoraChallenge> rowPrefab;
  Ref<Object> grid;
  std::vector<Ref<InSlotVoraChallenge>> childs;
  std::vector<VoraStoryTasksList> voraStoryTasksResponses;
  std::vector<VoraStoryChallenges> voraStoryChallengesResponses;
  bool completedAll = false;
  objectLogic::AnswerOrder _completedWith;
  BOOST_DESCRIBE_CLASS(VoraStorySlotChallengerController, (Designed), (), (), (rowPrefab, grid))
};

// Lives from the start of a challenge until its machine is left.
class VoraStoryInSlotController : public Designed {
 public:
  // One reference for the whole program. Being inline, it may be defined in this header without
  // clashing between the sources that include it.
  static inline Ref<VoraStoryInSlotController> Instance;
  static Ref<VoraStoryInSlotController> Create();
  // The book calls this as soon as a challenge page is reached, before the player presses start.
  // Here the game's id is a number, while Setup below takes it as text.
  static void BeginInNextMachine(Shared<VoraStoryChallenges> challenges, int gameId, std::string storyId,
                                 std::int64_t prize, int chapter);
  // Called through Slot::OnInitializing. It is static, so it can run while no controller exists.
  static void OnMachine();
  Event<> FinishedChapter;

  // The start button calls this on the result of Create, just before the book unloads towards the
  // machine.
  void Setup(Shared<VoraStoryChallenges> challenges, std::string gameId, std::string storyId, std::int64_t prize,
             int chapter);
  bool CheckIfCompletedAllSlotCurrentChallenges() const;
  void PayChapter();  // once
  void MoveBackToVoraStory();

 private:
  void OnDestroyed() override;
  void LoadedLevel(const std::string& scene);
  void ShowDetective();
  void OnSpinDone();
  void FinishedChapterPopup();
  PopupPtr ChapterEnd() const;  // for the lobby
  void AwaitChapterEnd() const;
  void ComeAfterLogin();

  Ref<VoraStorySlotChallengerController> panelPrefab;
  Ref<Object> detectivePrefab, chapterCompletePrefab;
  Ref<VoraStorySlotChallengerController> voraStorySlotChallengerController;
  Shared<VoraStoryChallenges> voraStoryChallenges;
  std::string sceneThatNeededToBeLoaded;
  int currentChapterIndex = 0;
  std::int64_t currentChapterWinPrize = 0;
  bool loadedOnce = false, finishedChapter = false;
  bool _isPaid = false, _returnsToBook = false;
  BOOST_DESCRIBE_CLASS(VoraStoryInSlotController, (Designed), (), (),
                       (panelPrefab, detectivePrefab, chapterCompletePrefab))
};

class DetectivePopup : public PopupBase {
 public:
  // Play has no action of its own beyond closing the greeting.
  void OnClick_Play() { DestroyPopup(); }

 private:
  void OnStart() override;

  SoundClipPtr introClip;
  BOOST_DESCRIBE_CLASS(DetectivePopup, (PopupBase), (OnClick_Play), (), (introClip))
};

struct VoraStoryChapterCompleted {
  std::int64_t prize = 0;
  int chapterIndex = 0;
};

class VoraStoryChapterCompletePopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnClick_Collect();

 private:
  Ref<Text> prizeText;
  Ref<Image> chapterIcon;
  SoundClipPtr complete_Clip;
  std::vector<SpritePtr> chaptersIcons;
  bool _isCollected = false;
  BOOST_DESCRIBE_CLASS(VoraStoryChapterCompletePopup, (PopupBase), (OnClick_Collect), (),
                       (prizeText, chapterIcon, complete_Clip, chaptersIcons))
};

}  // namespace VoraStoryBook
