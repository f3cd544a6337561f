/*
 * Builds the carousel from the lots in the design data and keeps it sliding. The listener creates
 * it in the grid; it then downloads the pictures one after another, makes a page of each that
 * arrives, and only when the list is through shows them and starts the countdowns. From then on a
 * repeating job turns the pages, a drag interrupts it, and a lot whose time is up takes its page
 * away. With no page left the carousel destroys itself.
 */
#include "lobby/SpecialsCarousel.h"

#include "core/StartState.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/design/AppDesign.h"
#include "records/design/ManagerFetch.h"
#include "records/design/ManagerSettingsUnity.h"
#include "records/design/PopupDesign.h"
#include "services/GameUtils.h"
#include "services/Pictures.h"
#include "slots/tiles/LobbyStage.h"

namespace Features::SpecialsCarousel {

REGISTER_COMPONENT(SpecialsCarouselLot);
REGISTER_COMPONENT(SpecialsCarousel);
REGISTER_COMPONENT(SpecialsCarouselListener);

namespace {
constexpr float UsualSpeed = 5, RewindSpeed = 1000;
constexpr double RestAfterDrag = 3;
}  // namespace

// ---- A page

void SpecialsCarouselLot::Init(const SpritePtr& picture, const Shared<SpecialsCarouselLotData>& lot) {
  _lotData = lot;
  Get<Image>()->SetSprite(picture);
  Get<Button>()->OnPress.Add(this, [action = lot->clickActionData] {
    if (action) GameUtils::OpenGameActionByType(action->type, action.Get());
  });
}

void SpecialsCarouselLot::CountDown(Action<> onEnded) {
  if (!_lotData->endDate) return;
  auto left = MillisecondsUntil(_lotData->endDate);
  // The callback may destroy this page, so nothing of it is touched afterwards.
  if (left <= 0) return onEnded();
  timerText->GetObject().Parent()->SetActive(true);
  TimerUtils::SetTimer({.timerName = "Specials Carousel timer",
                        .timerType = TimerUtils::EVENT,
                        .timeLeftInterval = left,
                        .text = timerText,
                        .onTimerEnded = onEnded,
                        .includeDays = true,
                        .amountOfTimeParams = 3});
}

// ---- Its pages come and go

void SpecialsCarousel::Init(const Shared<SpecialsCarouselData>& data, int siblingIndex) {
  _data = data;
  GetObject().SetIndex(siblingIndex);
  trToSpawnLotAt->SetActive(false);
  slider->OnStartDrag.Add(this, &SpecialsCarousel::StopSliding);
  slider->OnEndedDrag.Add(this, [this] {
    // The job that then starts waits its own 4 seconds before the first step, so the pages turn
    // again 7 seconds after a drag.
    _tryOnEndDrag = After(RestAfterDrag, this, {this, &SpecialsCarousel::DoDurationFade});
  });
  DownloadNext();
}

void SpecialsCarousel::DownloadNext() {
  // The limit counts lots tried, not pages made: if two of the first nine bring no picture, there
  // are seven pages and no tenth lot is asked for.
  if (_currentDownloadIndex >= std::min(_data->lots.size(), LIMIT_TO_CREATE)) return ShowPages();
  auto lot = _data->lots[_currentDownloadIndex++];
  if (!lot || lot->imgUrl.empty()) return DownloadNext();
  Utils::DownloadImageFromUrl(lot->imgUrl,
                              {this, [this, lot](const TexturePtr&, const SpritePtr& picture) {
                                 if (picture) {
                                   _spawnedLots.push_back(Object::Copy(specialsCarouselLotPrefab, trToSpawnLotAt));
                                   _spawnedLots.back()->Init(picture, lot);
                                 }
                                 // Goes on after a failed picture too, or the loader would stay
                                 // for good.
                                 DownloadNext();
                               }});
}

void SpecialsCarousel::ShowPages() {
  if (_spawnedLots.empty()) return GetObject().Destroy();
  loaderUi->SetActive(false);
  trToSpawnLotAt->SetActive(true);
  sliderPaginator->Initialize();
  slider->Initialize(static_cast<int>(_spawnedLots.size()), 0);
  DoDurationFade();
  // Walks over a copy, since a lot that has already ended calls RemovePage at once, which erases
  // from _spawnedLots during the loop.
  for (auto& page : std::vector(_spawnedLots)) page->CountDown({this, [this, page] { RemovePage(page); }});
}

void SpecialsCarousel::RemovePage(const Ref<SpecialsCarouselLot>& page) {
  // The page's index among its siblings is also that of its dot, so it is read before either is
  // destroyed.
  int index = page->GetObject().Index();
  auto dot = sliderPaginator->GetToggleByIndex(index);
  sliderPaginator->RemoveToggle(dot, index);
  dot->GetObject().Destroy();
  std::erase(_spawnedLots, page);
  page->GetObject().Destroy();
  if (_spawnedLots.empty()) return GetObject().Destroy();
  // The number of pages has changed, so slider and dots are set up anew from the first page.
  slider->Initialize(static_cast<int>(_spawnedLots.size()), 0);
  sliderPaginator->UpdatePaginator(0);
}

// ---- Sliding by itself

void SpecialsCarousel::DoDurationFade() {
  // Ends an earlier repeat first, so that two never turn the pages together.
  StopSliding();
  _durationRepeat = Every({.every = DURATION_REAPET, .first = DURATION_REAPET}, this, {this, &SpecialsCarousel::Step});
}

void SpecialsCarousel::Step() {
  if (slider->IsHeld()) return;
  // With four pages, indices 0 to 2 slide on; at 3 the test 3 + 1 < 4 fails and the rewind begins.
  if (slider->GetCurrentPageIndex() + 1 < slider->GetMaxPages()) return slider->SlideNext();
  slider->ChangeSpeedValue(RewindSpeed);
  // Runs back quickly through all the pages, one step each hundredth of a second, and the usual
  // speed returns with the last step.
  _returnToZeroJob = Every({.every = 0.01, .times = slider->GetMaxPages()}, this, [this] { slider->SlidePrev(); });
  _returnToZeroJob.OnComplete({this, [this] { slider->ChangeSpeedValue(UsualSpeed); }});
}

void SpecialsCarousel::StopSliding() {
  for (auto* job : {&_tryOnEndDrag, &_durationRepeat, &_returnToZeroJob}) job->Kill();
  // A rewind may have been cut short, which would leave its high speed behind.
  slider->ChangeSpeedValue(UsualSpeed);
}

// ---- The listener

void SpecialsCarouselListener::OnCreated() {
  _refreshCarouselTime = Clock::Utc();
  LobbyStage::OnCreatedFirstFeatureInGrid.Add(this, [this](const Ref<Object>& grid) {
    _parentTransform = grid;
    CreateCarouselObject();
  });
  ShownScene::MovedScene.Add(this, &SpecialsCarouselListener::OnMovedScene);
  StartState::OnUserReLogin.Add(this, &SpecialsCarouselListener::Refresh);
}

void SpecialsCarouselListener::OnMovedScene(const std::string&) {
  // ResetCarouselTime counts in minutes: with 30, coming back to the lobby half an hour after the
  // last build fetches the data again.
  std::chrono::duration<double, std::ratio<60>> keptFor(objectLogic::ManagerSettingsUnity::Current().ResetCarouselTime);
  if (ShownScene::IsLobby() && Clock::Utc() - _refreshCarouselTime >= keptFor) Refresh();
}

// Until there is a grid, its creation will build the carousel.
void SpecialsCarouselListener::Refresh() {
  if (_parentTransform) ManagerFetch::GetCarouselManager({this, &SpecialsCarouselListener::CreateCarouselObject});
}

void SpecialsCarouselListener::CreateCarouselObject() {
  if (!_parentTransform) return log::Error("SpecialsCarouselListener - The parameter _parentTransform is null");
  if (_specialsCarousel) {
    // The new carousel takes the place of the old one, which goes even if the checks below allow
    // no successor.
    _siblingIndex = _specialsCarousel->GetObject().Index();
    _specialsCarousel->GetObject().Destroy();
  }
  auto& switches = GameState::user->enableBySwitch;
  auto data = GameState::AppDesign->managerCarousel;
  if (!switches || !switches->carosel || !data || !data->enable || data->lots.empty()) return;
  auto original = Resources::LoadTemplate("Prefab/SpecialsCarousel");
  if (!original)
    return log::Error("SpecialsCarouselListener - The prefab 'SpecialsCarousel' was not found in the resources.");
  // Only a carousel that is really built starts the time afresh.
  _refreshCarouselTime = Clock::Utc();
  _specialsCarousel = Object::Copy(original, _parentTransform)->Get<SpecialsCarousel>();
  _specialsCarousel->Init(data, _siblingIndex);
}

}  // namespace Features::SpecialsCarousel
