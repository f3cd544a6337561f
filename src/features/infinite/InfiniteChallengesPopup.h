// The screen of the infinite challenges. It first shows what the player has completed unseen, with both bars counting
// along, then follows the state.
#pragma once

#include <deque>

#include "features/infinite/ChallengesProgressBar.h"
#include "features/infinite/InfiniteChallengesSecondaryBar.h"
#include "features/infinite/InfiniteChallengesTaskContainer.h"
#include "records/store/PurchaseRecords.h"
#include "ui/PopupBase.h"

namespace Features::InfiniteChallenges {

// One lock covers all four buttons, and it is a plain switch, not a counter: the last call of
// toggleButtonsInteraction decides, however many locks came before it.
class InfiniteChallengesPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void onChildPopupStart() override { toggleButtonsInteraction(false); }
  // Also called when the secondary bar's present has been claimed and when the tutorial ends.
  void onChildPopupEnd() override { toggleButtonsInteraction(true); }
  void ClosePopup() override;

 private:
  void OnDisabled() override;
  void SetDayTimer(const InfiniteChallengesData& state);
  void EndWithDay();
  // Appends to the queue of completed tasks besides filling the containers.
  void SetTasks(const InfiniteChallengesData& state);
  void CheckForTutorial();

  void CheckForCompletedTasksSequence();
  void CountCompletions(const InfiniteChallengeTask& task, int times);
  void EndReplay();
  // Takes the state as mutable because showing the prizes empties them in it.
  void CheckForMainBarUpdates(InfiniteChallengesData& state);
  void Follow(const InfiniteChallengesListener::State& state);
  void ReplayMore();

  void BindButtons();
  void toggleButtonsInteraction(bool state);
  void ShowRules();
  void OpenCollections();
  void OpenSale();
  void OnSalePurchased(PaymentStatus status);

  Ref<Animator> popupAnimator;
  Ref<Text> TimerText;
  Ref<Button> CloseButton, InfoButton;
  Ref<Button> TopRightButton, TopLeftButton;  // to the sale, and to the collection rooms
  Ref<ChallengesProgressBar> _mainBar;
  Ref<InfiniteChallengesSecondaryBar> _secondaryBar;
  std::vector<Ref<InfiniteChallengesTaskContainer>> tasksContainer;
  std::vector<Ref<Object>> roundTwoObjects;
  Ref<Object> InformationPopup, _tutorialPrefab;
  SoundClipPtr ThemeSound;

  // One step of the replay: a container and how often its task was completed in total.
  struct Completed {
    Ref<InfiniteChallengesTaskContainer> container;
    int times;
  };
  std::deque<Completed> _completedTasks;
  // Set while a step is still to come; Follow and ReplayMore take that as a replay under way.
  Job _replay;
  bool _hasFanfare = false;  // one for all: they follow each other faster than it rings
  bool _areCounted = false;
  // The points that the secondary bar has reached in the replay, not those of the held state.
  int _previousSecondaryBarPoints = 0;
  PopupPtr _salePopup;
  // While it is set, EndReplay neither unlocks the buttons nor checks for closing.
  Ref<Object> _tutorialInstance;

  // Boost.Describe records these members under their names, so a renamed member is described under
  // the new name. The replay's own state is left out.
  BOOST_DESCRIBE_CLASS(InfiniteChallengesPopup, (PopupBase), (), (),
                       (popupAnimator, TimerText, CloseButton, InfoButton, TopRightButton, TopLeftButton, _mainBar,
                        _secondaryBar, tasksContainer, roundTwoObjects, InformationPopup, _tutorialPrefab, ThemeSound))
};

}  // namespace Features::InfiniteChallenges
