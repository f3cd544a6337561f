// An information panel that a button opens inside a screen, and that is gone when it is closed. Screens with numbers of
// their own derive theirs from it.
#pragma once

#include "core/Names.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Widgets.h"
#include "ui/widgets/pages/SwipeDetector.h"

namespace Vora::General {

class InfoPopup : public Component {
 public:
  static constexpr const char *NEXT_ANIM = "Next", *BACK_ANIM = "Back", *START_ANIM = "Start", *END_ANIM = "End";

  Action<> InformationPopupDestroyedEvent;
  void SetClosePopupCallback(Action<> callback) { _closePopupCallBack = std::move(callback); }
  bool IsLastPage() const { return _maxPageCount == _currentPage + 1; }

 protected:
  void OnEnabled() override;
  void OnStart() override;

  Ref<Animator> popupAnimator;

 private:
  void OnSwipe(SwipeDetector::SWIPE_TYPES direction);
  void MoveScreen(int step);
  void OnStepClicked(const Ref<Button>& button, int step);
  void OnCloseClicked();
  void ShowButtons();

  Ref<Button> _nextBtn, _prevBtn, _closeBtn;
  std::vector<Ref<Toggle>> _navImgs;  // one for each page
  Ref<SwipeDetector> _swipeDetector;
  Action<> _closePopupCallBack;
  int _currentPage = 0, _maxPageCount = 1;
  bool _inMovingTranstion = false;
  BOOST_DESCRIBE_CLASS(InfoPopup, (Component), (), (popupAnimator),
                       (_nextBtn, _prevBtn, _closeBtn, _navImgs, _swipeDetector))
};

// Opens one panel at a time.
class InfoPopupButton : public Component {
 public:
  Event<> OnClicked;  // for those who count it
  Event<const Ref<InfoPopup>&> OnInfoPopupInstantiated;

 protected:
  void OnStart() override;

 private:
  void OpenInfoPopup();

  Ref<Button> _button;  // none: the one on its object
  Ref<InfoPopup> _popupPrefab;
  Ref<Object> _popupParent;
  BOOST_DESCRIBE_CLASS(InfoPopupButton, (Component), (), (), (_button, _popupPrefab, _popupParent))
};

}  // namespace Vora::General

using Vora::General::InfoPopup;
using Vora::General::InfoPopupButton;
