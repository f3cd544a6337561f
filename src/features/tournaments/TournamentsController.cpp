/*
 * Asks the server for the active tournaments, shows a loader meanwhile, and lays the answer out as
 * rows on the pages of a slider. initPopup sends the request and sets a time limit, and
 * OnTournaments either swaps the loader for the list or closes with a message. Rows report back
 * through OnEnded, which refreshes the list in place. Close is the animated way out: _isClosing
 * lets it run once and turns late answers away, and _afterwards holds what is to happen when the
 * pop-up has gone.
 */
#include "features/tournaments/TournamentsController.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Newcomers.h"
#include "engine/motion/Tween.h"
#include "features/tournaments/TournamentLooks.h"
#include "features/tournaments/TournamentRow.h"
#include "kit/PlayerWaits.h"
#include "kit/SideAdvert.h"
#include "network/ConnectionWarnings.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "records/AssetBundleControllerType.h"
#include "records/design/LobbyDesign.h"
#include "screens/ConnectionPopups.h"
#include "services/GameUtils.h"

REGISTER_COMPONENT(TournamentsController);

namespace {

constexpr float LongestWait = 6, Quickly = 0.3f, Dimmed = 0.5f;

// The dimmer is switched on even for a fade to 0, and is switched off at the end of the fade if
// asked. An earlier fade is killed first, or its end could hide a dimmer that has just been shown
// again.
void Dim(const Ref<Image>& dimmer, float alpha, bool hideAfterwards) {
  dimmer->GetObject().SetActive(true);
  Tweens::KillOf(dimmer);
  Tween::Fade(dimmer, alpha, Quickly).OnDone([=] { dimmer->GetObject().SetActive(!hideAfterwards); });
}

void Grow(const Ref<Object>& object) {
  object->SetActive(true);
  object->place.SetLocalScale(0);
  Tweens::KillOf(object);
  Tween::Scale(object, 1, Quickly);
}

}  // namespace

void TournamentsController::initPopup(const AnyData&) try {
  PopupData->BundleType = AssetBundleControllerType::TOURNAMENTS;
  loader->SetActive(true);
  parent->SetActive(false);
  Tween::Fade(blackRect, Dimmed, 0.5);
  // If the loader is still up after 6 seconds, the pop-up goes at once, without the closing
  // animation. An answer hides the loader, so a list that has arrived is left alone.
  RunTimeout(LongestWait, {this, [this] {
                             if (!loader->IsActive() || _isClosing) return;
                             http::TellOfLostConnection();
                             DestroyPopup();
                           }});
  HttpProvider::PostData<objectLogic::TournamentsHallResponse>(httpAPICommand::GET_ACTIVE_TOURNAMENTS)
      ->onResult({this, &TournamentsController::OnTournaments})
      ->Send();
  ShowSideAdvert(sideBarImage);
} catch (const std::exception& failure) {
  log::Error("Failed to InitPopup TournamentsController: {0}", failure.what());
  Close();
}

void TournamentsController::OnTournaments(std::shared_ptr<objectLogic::TournamentsHallResponse> answer,
                                          std::shared_ptr<objectLogic::HttpAPIError> error) try {
  // The request's own error comes before the one inside the answer. With neither a message nor an
  // answer the method just returns below, and the loader stays until the time limit set in
  // initPopup.
  if (std::string problem = error ? error->msg : answer ? answer->error.value_or("") : ""; !problem.empty()) {
    log::Error(problem);
    Close();
    return UIlogic::TellOfRefusal();
  }
  if (!answer || _isClosing) return;
  loader->SetActive(false);
  parent->SetActive(true);
  Newcomers::Add(parent);
  ListInPages(*answer);
} catch (const std::exception& failure) {
  log::Error("Failed to GetTournamentsDataResponse: {0}", failure.what());
  Close();
}

// A page is made only when a row needs it, so a tournament without a machine takes no place and
// leaves no empty page. With maxperpage at 3, seven good tournaments give pages of 3, 3 and 1, and
// the slider is told of three pages. With none, the slider isn't set up at all.
void TournamentsController::ListInPages(const objectLogic::TournamentsHallResponse& answer) {
  Ref<Object> page;
  for (auto& tournament : answer.TournamentsHallList) {
    if (!tournament || tournament->gameIDs.empty()) {
      log::Error("Failed to Setup TournamentRow: the tournament has no machine");
      continue;
    }
    if (!page || page->ChildCount() >= maxperpage) page = Object::Copy(screenLayout_PREFAB, contentGrid);
    Object::Copy(row_PREFAB, page)->Get<TournamentRow>()->Setup(*tournament, this);
  }
  ShowWhetherAnyRuns();
  if (page) slider->InitSlider(contentGrid->ChildCount());
}

// Hidden rows are fetched too, but a row counts only while its own object is active. The list and
// the notice of no tournaments are exact opposites, so one of them is up.
void TournamentsController::ShowWhetherAnyRuns() {
  auto rows = contentGrid->GetAllInChildren<TournamentRow>(true);
  bool doesAnyRun = std::ranges::any_of(rows, [](auto& row) { return row->GetObject().IsActive(); });
  layoutObj->SetActive(doesAnyRun);
  noCurrTournaments->SetActive(!doesAnyRun);
}

// The screen is judged twice: now, since a row may just have ended, and again when the running
// tournaments are known and rows may have been replaced. The callback keeps its own copy of fill,
// because it runs after this method has returned.
void TournamentsController::OnEnded() {
  ShowWhetherAnyRuns();
  auto fill = [this](TournamentRow& row, auto& tournament) { row.Setup(*tournament, this); };
  TournamentLooks::AwaitNext(this, _next, {this, [=, this](const TournamentLooks::Tournaments& running) {
                                             TournamentLooks::ReplaceEnded<TournamentRow>(contentGrid, row_PREFAB,
                                                                                          running, fill);
                                             ShowWhetherAnyRuns();
                                           }});
}

void TournamentsController::Close() {
  // The second and later calls stop here, so the tweens aren't started again and the pop-up isn't
  // destroyed twice by them.
  if (std::exchange(_isClosing, true)) return;
  Get<FadeGroup>()->interactable = false;
  if (currMoreSlots) currMoreSlots->SetActive(false);
  Tweens::KillOf(blackRect);
  Tween::Fade(blackRect, 0, Quickly);
  Tween::Scale(parent, 0, Quickly).OnDone({this, [this] {
                                             if (!_afterwards) return DestroyPopup();
                                             // Lives to the end of this callback, so it spans both
                                             // the destruction and the start of the action.
                                             PlayerWaits wait;  // what waits behind it comes after that
                                             DestroyPopup();
                                             _afterwards();
                                           }});
}

void TournamentsController::OnClick_BtnTab(int index) {
  // The order is the mapping: 0 leaves, 1 opens the info, 2 follows the advert and 3 closes the
  // info. Any other index does nothing.
  enum { Leave, OpenInfo, Advert, CloseInfo };
  if (index == Leave) Close();
  if (index == OpenInfo || index == CloseInfo) ShowInfo(index == OpenInfo);
  if (index == Advert) SideImgClick();
}

void TournamentsController::ShowInfo(bool isShown) {
  Dim(infoBlackrect, isShown ? Dimmed : 0, !isShown);
  if (isShown) return Grow(infoLayout);
  // The layout is switched off only after it has shrunk, or the shrinking would not be seen.
  Tween::Scale(infoLayout, 0, Quickly).OnDone({this, [this] { infoLayout->SetActive(false); }});
}

void TournamentsController::OpenCloseMoreSlots(bool hide, float alpha) {
  Dim(moreSlotsBlackrect, alpha, hide);
}

// The action waits until this screen has gone: the champions' hall is refused while a pop-up of its name is up.
void TournamentsController::SideImgClick() {
  auto advert = SideAdvert();
  if (!advert) return;
  // Must be set before Close, whose last tween looks at it. The action is copied out, so the
  // advert itself needn't be kept until then.
  _afterwards = [action = advert->action] { GameUtils::OpenGameActionByType(action); };
  Close();
}
