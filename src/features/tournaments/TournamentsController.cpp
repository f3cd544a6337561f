#include "features/tournaments/TournamentsController.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "features/tournaments/TournamentRow.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "records/AppDesign.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/LobbyDesign.h"
#include "records/ManagerDesignUnity.h"
#include "services/GameUtils.h"
#include "services/Pictures.h"

REGISTER_COMPONENT(TournamentsController);

namespace {

constexpr float LongestWait = 6, Quickly = 0.3f, Dimmed = 0.5f;

Shared<objectLogic::advertising> SideAdvert() {
  auto& design = GameState::AppDesign;
  auto inbox = design && design->managerDesignUnity ? design->managerDesignUnity->inboxAndGifts : nullptr;
  return inbox ? inbox->advertising : nullptr;
}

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

void TournamentsController::initPopup(const AnyData&) {
  PopupData->BundleType = AssetBundleControllerType::TOURNAMENTS;
  loader->SetActive(true);
  parent->SetActive(false);
  RunTimeout(LongestWait, {this, [this] {
                             if (loader->IsActive()) DestroyPopup();
                           }});
  HttpProvider::PostData<objectLogic::TournamentsHallResponse>(httpAPICommand::GET_ACTIVE_TOURNAMENTS)
      ->onResult({this, &TournamentsController::OnTournaments})
      ->Send();
  if (auto advert = SideAdvert(); advert && !advert->image.empty())
    Utils::DownloadImageFromUrl(advert->image, sideBarImage,
                                {this, [this](bool hasCome) { sideBarImage->GetObject().SetActive(hasCome); }}, false);
}

void TournamentsController::OnTournaments(std::shared_ptr<objectLogic::TournamentsHallResponse> answer,
                                          std::shared_ptr<objectLogic::HttpAPIError> error) {
  if (error) {
    log::logMsg(LogLevel::Error, error->msg);
    return Close();
  }
  if (!answer) return;
  loader->SetActive(false);
  Grow(parent);
  Tween::Fade(blackRect, Dimmed, 0.5);
  ListInPages(answer->TournamentsHallList);
}

void TournamentsController::ListInPages(const std::vector<objectLogic::TournamentsHall>& tournaments) {
  Ref<Object> page;
  for (auto& tournament : tournaments) {
    if (tournament.gameIDs.empty()) {
      log::logMsg(LogLevel::Error, "Failed to Setup TournamentRow: " + tournament.name + " has no machine");
      continue;
    }
    if (!page || page->ChildCount() >= maxperpage) page = Object::Copy(screenLayout_PREFAB, contentGrid);
    Object::Copy(row_PREFAB, page)->Get<TournamentRow>()->Setup(tournament, this);
  }
  layoutObj->SetActive(bool(page));
  noCurrTournaments->SetActive(!page);
  if (page) slider->InitSlider(contentGrid->ChildCount());
}

void TournamentsController::Close() {
  if (std::exchange(_isClosing, true)) return;
  Get<FadeGroup>()->interactable = false;
  if (currMoreSlots) currMoreSlots->SetActive(false);
  Tween::Fade(blackRect, 0, Quickly);
  Tween::Scale(parent, 0, Quickly).OnDone({this, &TournamentsController::DestroyPopup});
}

void TournamentsController::OnClick_BtnTab(int index) {
  enum { Leave, OpenInfo, Advert, CloseInfo };
  if (index == Leave) Close();
  if (index == OpenInfo || index == CloseInfo) ShowInfo(index == OpenInfo);
  if (index == Advert) SideImgClick();
}

void TournamentsController::ShowInfo(bool isShown) {
  Dim(infoBlackrect, isShown ? Dimmed : 0, !isShown);
  if (isShown) return Grow(infoLayout);
  Tween::Scale(infoLayout, 0, Quickly).OnDone({this, [this] { infoLayout->SetActive(false); }});
}

void TournamentsController::OpenCloseMoreSlots(bool hide, float alpha) {
  Dim(moreSlotsBlackrect, alpha, hide);
}

void TournamentsController::SideImgClick() {
  auto advert = SideAdvert();
  if (!advert) return;
  Close();
  GameUtils::OpenGameActionByType(advert->action);
}
