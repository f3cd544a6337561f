// One page of the book. When it comes to the front it turns, reveals the stamps that are new, and has its collection
// scored and celebrated if that is complete.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Job.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/albums/StampsAlbumController.h"
#include "kit/PlayerWaits.h"
#include "network/HttpProvider.h"
#include "records/albums/AlbumRecords.h"
#include "records/convertableObjects.h"

class AlbumController;
class AlbumStamp;

// SetCollection has to come before the rest, since the id, the sequences and the scoring all read
// _collection. A subclass can send its reports and its scoring elsewhere by overriding the two
// virtual methods.
class AlbumStampCollection : public Designed {
 public:
  // SetPageAnimator uses these names as animator triggers, so renaming one here means renaming its
  // trigger too. NONE turns nothing and takes no time.
  enum class PageState { NONE = 0, NextOutro, NextIntro, BackOutro, BackIntro };
  BOOST_DESCRIBE_NESTED_ENUM(PageState, NONE, NextOutro, NextIntro, BackOutro, BackIntro)

  struct DisplayedStampsResponse : convertableObjects {
    std::vector<int> stampIds;
    BOOST_DESCRIBE_CLASS(DisplayedStampsResponse, (convertableObjects), (stampIds), (), ())
  };
  using Collection = Shared<objectLogic::StampsCollectionBase>;

  // Shared by all pages: a listener learns that a sequence has ended, but not on which page.
  static inline Event<> OnFinishedPageAnimationSequence;

  // Again, for each new answer.
  void SetCollection(AlbumController& controller, const Collection& collection, const Ref<Object>& stampLayout);
  int GetCollectionID() const { return _collection->collectionId; }
  // Stays true after the scoring, until the next SetCollection asks the record again; use
  // IsNeedToBeCollected to learn whether there is still something to claim.
  bool IsCompleted() const { return isCompleted; }
  bool IsNeedToBeCollected() const { return isCompleted && !isShownCompleted; }
  void ToggleButtonsInteraction(bool areOn);

  // The pause is added to the reveal time, so it delays the celebration and the end, not the turn
  // or the first reveal. Without new stamps, 0.3 puts the celebration at 0.5 seconds.
  void OpenPage(Action<> onStart, Action<> onEnd) { BeginSequence({PageState::NextIntro, onStart, onEnd}, 0.3f); }
  void ReOpenPage(Action<> onStart, Action<> onEnd) { BeginSequence({PageState::BackIntro, onStart, onEnd}, 0.45f); }
  void ShowNews(Action<> onEnd) { BeginSequence({PageState::NONE, {}, onEnd}, 0); }  // it is in front already
  void ClosePage(bool isForward);

  void SetStampsLogicForWildGenie(bool isAlbumCompleted, WildGenieType genie);
  void EndGenieState();
  void CompleteByWish(Action<> onEnd);
  void SendDisplayedStampsIDsToServer(std::vector<int> stampIds) const;

 protected:
  // Called as the report is put together, and its result is kept for the repeats.
  virtual const char* SeenEndpoint() const;
  virtual void PostCompletedCollectionDataToServer();

  // What the server has paid counts, though the page has gone by then. What it has told in vain it tells again.
  template <class Answer>
  void Score(const char* endpoint, std::function<void(const Answer&)> pay, bool isRepeated = false);
  // Its coins show once its new stamps are in, though the album may be closed by then.
  static void ShowCoins(float wait, std::int64_t total, const std::string& totalText);
  // Holds good between BeginSequence and the moment doPostCompletionLogic takes _sequence away;
  // after that it gives a bare 0.2.
  float SecondsToCelebration() const { return _sequence.revealSeconds + 0.2f; }
  const Collection& GetCollection() const { return _collection; }

 private:
  // The plan for one coming to the front, kept here while the server is asked. Callers fill it by
  // position as turn, onStart, onEnd, so the order of the fields matters. completionSeconds of 0
  // means that there is nothing to celebrate.
  struct PageSequence {
    PageState turn = PageState::NONE;
    Action<> onStart, onEnd;
    float revealSeconds = 0, completionSeconds = 0;
  };
  static constexpr float STAMP_DELAY_ANIMATION_TIME = 0.3f;
  static constexpr const char* COMPLETION = "Completion";

  void ShowReward();
  void ShowLogoAndColor();
  void MakeStamps();
  void CheckForStampsDuplications();

  void BeginSequence(PageSequence sequence, float pause);
  void doPostCompletionLogic();
  float SetPageAnimator(PageState turn);
  float CheckForNewStampsAnimation();
  void DoStampCollectAnimation();
  void collectionCompletedResponse(const std::string& problem);
  void doCollectionCompletedAnimation(float delay);
  void ToggleCompletionObjects(bool isShown);
  // The two halves follow each other: completionSeconds covers the wait for the answer, and
  // _celebration takes over when doPostCompletionLogic has emptied the plan.
  bool IsCelebrating() const { return _sequence.completionSeconds > 0 || _celebration.IsPending(); }  // or about to

  Ref<Image> CollectionLogo;
  Ref<Button> ConvertDuplicationButton;
  Ref<Animator> PageAnimator, CompletionAnimator;
  Ref<Object> CompletionParticles, CoinsParticles, RightSideLayoutContainer;
  Ref<Text> HeadlineText;
  std::vector<Ref<Text>> CoinsAmountText, AmountOfStampsText, ReColorTexts;
  std::vector<Ref<Object>> CompletedObjects, TurnOffObjects;
  std::vector<Ref<Image>> ReColorImages;
  SoundClipPtr CollectionCompletedSound, CollectionCompletedCoinsSound;
  Ref<AlbumStamp> _regularStampPrefab, _diamondStampPrefab;

  Ref<AlbumController> albumController;
  Collection _collection;
  Ref<Object> _layoutObject;
  // newStampsList holds those of collectionStamps that wait for their reveal, in page order, and
  // shrinks from the front as they play.
  std::vector<Ref<AlbumStamp>> collectionStamps, newStampsList;
  bool isCompleted = false, isShownCompleted = false;
  PageSequence _sequence;
  // These are kept because they get killed or queried later: a new reveal replaces the old one,
  // reopening cancels the hiding, and IsCelebrating asks the last.
  Job repeatJob, _hiding, _celebration;

  BOOST_DESCRIBE_CLASS(AlbumStampCollection, (Designed), (), (),
                       (CollectionLogo, ConvertDuplicationButton, PageAnimator, CompletionAnimator, CompletionParticles,
                        CoinsParticles, RightSideLayoutContainer, HeadlineText, CoinsAmountText, AmountOfStampsText,
                        ReColorTexts, CompletedObjects, TurnOffObjects, ReColorImages, CollectionCompletedSound,
                        CollectionCompletedCoinsSound, _regularStampPrefab, _diamondStampPrefab))
};

// Posts the collection's id and sorts the outcome: success pays, notes the score and tells the
// page; a first failure sends the request once more; a second one goes to the page as a problem.
template <class Answer>
void AlbumStampCollection::Score(const char* endpoint, std::function<void(const Answer&)> pay, bool isRepeated) {
  auto body = std::make_shared<objectLogic::CompleteAlbumCollectionResponse>(GetCollectionID());
  auto request = HttpProvider::PostData<Answer>(endpoint, body, http::requestType::Cached, true);
  request->disableNetworkPopup();
  // This and repeat are bound to the page, while the handler below uses captured copies, so paying
  // and noting don't go through the page.
  Action<const std::string&> tell(this, &AlbumStampCollection::collectionCompletedResponse);
  Action<> repeat(this, [=, this] { Score(endpoint, pay, true); });
  request->onResult([=, collection = _collection, wait = PlayerWaits()](
                        std::shared_ptr<Answer> answer, std::shared_ptr<objectLogic::HttpAPIError> error) {
    // The request's own error comes first, then one inside the answer. A missing answer also
    // counts as a problem, so pay isn't handed a null one.
    std::string problem = error ? error->ToString() : answer ? answer->error.value_or("") : "no answer";
    if (!problem.empty() && !isRepeated) return repeat();
    if (problem.empty()) Guard("paying for a collection", [&] { pay(*answer); });
    // Noted before the page is told, because telling it starts the celebration and the callbacks
    // of whoever opened it.
    if (problem.empty()) StampsAlbumController::instance->NoteScored(*collection);
    tell(problem);
  });
  request->Send();
}
