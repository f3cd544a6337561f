// The lobby's list of running tournaments, in pages.
#pragma once

#include "engine/drawing/Graphic.h"
#include "ui/PopupBase.h"
#include "ui/widgets/pages/Slider.h"

namespace objectLogic {
// Declares the lobby pop-up: what its rows and panels may call, the private steps from request to
// list, and the references it works on. The references, maxperpage and the tab handler are in the
// class's description, which makes them known by name. What is left out of it is state of the
// running screen: the open panel, the closing flag, the action for afterwards and the job.
struct HttpAPIError;
struct TournamentsHallResponse;
}  // namespace objectLogic

class TournamentsController : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void Close();
  void ClosePopup() override { Close(); }

  // Remembered so that Close can hide the panel together with the screen.
  void SetMoreSlots(const Ref<Object>& panel) { currMoreSlots = panel; }
  void OpenCloseMoreSlots(bool hide, float alpha);
  void OnEnded();  // by a tournament's row, each second

 private:
  void ShowWhetherAnyRuns();
  void OnTournaments(std::shared_ptr<objectLogic::TournamentsHallResponse> answer,
                     std::shared_ptr<objectLogic::HttpAPIError> error);
  void ListInPages(const objectLogic::TournamentsHallResponse& answer);
  void OnClick_BtnTab(int index);
  void ShowInfo(bool isShown);
  void SideImgClick();

  Ref<Object> row_PREFAB, screenLayout_PREFAB;
  Ref<Assets::SimpleSlider::Scripts::Slider> slider;
  Ref<Object> parent, loader, contentGrid, noCurrTournaments, layoutObj, infoLayout;
  Ref<Image> blackRect, sideBarImage, moreSlotsBlackrect, infoBlackrect;
  Ref<Object> currMoreSlots;
  // ListInPages starts a new page when the current one has this many children.
  int maxperpage = 3;
  // Set by Close and not reset, so a closing screen can't come back to life.
  bool _isClosing = false;
  // Empty unless the side advert was clicked; then it runs after the pop-up is destroyed.
  Action<> _afterwards;
  Job _next;

  BOOST_DESCRIBE_CLASS(TournamentsController, (PopupBase), (), (),
                       (row_PREFAB, screenLayout_PREFAB, slider, parent, loader, contentGrid, noCurrTournaments,
                        layoutObj, infoLayout, blackRect, sideBarImage, moreSlotsBlackrect, infoBlackrect, maxperpage,
                        OnClick_BtnTab))
};
