// A fixed sequence of pages, as tutorials and information screens have it: the player steps through with buttons or by
// swiping, may skip the rest or close it.
#pragma once

#include "ui/widgets/VoraButton.h"
#include "ui/widgets/pages/SwipeDetector.h"

namespace Vora::Scripts::Helper {

// A page and its place in the sequence.
enum class PAGE_PARTS {
  NONE = -1,
  PART_01,
  PART_02,
  PART_03,
  PART_04,
  PART_05,
  PART_06,
  PART_07,
  PART_08,
  PART_09,
  PART_10
};
BOOST_DESCRIBE_ENUM(PAGE_PARTS, NONE, PART_01, PART_02, PART_03, PART_04, PART_05, PART_06, PART_07, PART_08, PART_09,
                    PART_10)

struct PartData {
  PAGE_PARTS PartType = PAGE_PARTS::NONE;
  Ref<Object> ParentObj;  // shown while the page is on view
  Ref<Animator> AnimatorParent;
  BOOST_DESCRIBE_CLASS(PartData, (), (PartType, ParentObj, AnimatorParent), (), ())
};

class PageSwiperBase : public Component {
 public:
  // What subclasses tell their animators.
  static constexpr const char *NEXT_TRIGGER = "Next", *BACK_TRIGGER = "Back";

  Event<> OnUserReachedLastPage;  // the player asked for the page after the last one
  Event<int> OnMovedScreen;       // with the new page

  virtual void BindData();  // starts the sequence; which pages are shown at first is the template's choice
  virtual void SetButtons();
  virtual void OnClickedSkip();
  virtual void OnClickNextScreen();
  virtual void OnClickPrevScreen();
  virtual void OnClickedClose();
  virtual void TryShowPrevScreen();
  virtual void TryShowNextScreen();
  virtual void OnReachedLastPage();

  bool IsAbleToForNextScreen() const;
  bool IsAbleToForBackScreen() const;
  const PartData* GetScreenPartByType(PAGE_PARTS type) const;
  void TurnOffOnCurrentPages(const PartData* previous, const PartData* current);  // either may be none
  void SetButtonInteractable(const Ref<VoraButton>& button, bool interactable);
  void CheckButtonsState();
  void CheckForSwipeDetector();
  void TryDisableRayCastTouch();  // swipes wait a second after each step; buttons don't

 protected:
  bool addSwipeDetector = false;
  Ref<VoraButton> closeBtn, backBtn, nextBtn, skipTutorialBtn;  // each may be absent
  std::vector<PartData> partsObjs;
  PAGE_PARTS _currentViewedPage = PAGE_PARTS::NONE;
  bool _inMovingTranstion = false;

 private:
  int Page() const { return static_cast<int>(_currentViewedPage); }
  int LastPage() const { return static_cast<int>(partsObjs.size()) - 1; }
  void MoveBy(int pages);
  void OnSwipe(SwipeDetector::SWIPE_TYPES direction);
  BOOST_DESCRIBE_CLASS(PageSwiperBase, (Component), (BindData),
                       (addSwipeDetector, closeBtn, backBtn, nextBtn, skipTutorialBtn, partsObjs), ())
};

}  // namespace Vora::Scripts::Helper

using Vora::Scripts::Helper::PAGE_PARTS;
using Vora::Scripts::Helper::PageSwiperBase;
using Vora::Scripts::Helper::PartData;
