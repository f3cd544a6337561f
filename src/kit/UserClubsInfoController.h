// Pages of information that are turned by arrows and swipes, and close themselves. The template "InfoPages" is one to
// extend.
#pragma once

#include "core/Names.h"
#include "engine/widgets/Widgets.h"
#include "ui/widgets/pages/SwipeDetector.h"

namespace AssetBundleFolderIgnore::UserClubsImprove::Scripts {

class UserClubsInfoController : public Component {
 public:
  Event<> OnClosing, OnPopupDestroyed;

  void OnClickNextScreen() { MoveScreen(+1); }
  void OnClickPrevScreen() { MoveScreen(-1); }
  void OnClickClose();
  int Page() const { return _page; }
  bool IsLastPage() const { return _page + 1 >= maxPageCount; }
  void OverrideCanvasLayer(const std::string& layerName);

 protected:
  void OnEnabled() override;
  void OnStart() override;
  void OnDestroyed() override { OnPopupDestroyed(); }

 private:
  static constexpr const char *NEXT_ANIM = "Next", *BACK_ANIM = "Back", *START_ANIM = "Start", *END_ANIM = "End";

  void MakeDots();
  void MoveScreen(int step);
  void OnSwipe(SwipeDetector::SWIPE_TYPES swipe);
  void ShowPage();
  void CheckBtnsState();

  Ref<Animator> _animator;
  Ref<Button> _nextButton, _prevButton, _closeButton;
  Ref<Object> _pages;  // its children, of which one shows
  Ref<Object> _dots;   // gets a dot for each of them, unless the template lists its own
  std::vector<Ref<Toggle>> navImgs;
  int maxPageCount = 1, _page = 0;
  bool _isMoving = false;

  BOOST_DESCRIBE_CLASS(UserClubsInfoController, (Component), (), (),
                       (_animator, _nextButton, _prevButton, _closeButton, _pages, _dots, navImgs, maxPageCount))
};

}  // namespace AssetBundleFolderIgnore::UserClubsImprove::Scripts

using AssetBundleFolderIgnore::UserClubsImprove::Scripts::UserClubsInfoController;
