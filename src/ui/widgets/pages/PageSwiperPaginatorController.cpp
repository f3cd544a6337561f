/*
 * Swaps the sprites of a row of dots so that the one at the swiper's page is lit, following
 * OnMovedScreen from Init() until it is destroyed.
 */
#include "ui/widgets/pages/PageSwiperPaginatorController.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(PageSwiperPaginatorController);

void PageSwiperPaginatorController::OnStart() {
  if (initOnStart) Init(GetInParents<PageSwiperBase>());
}

void PageSwiperPaginatorController::Init(const Ref<PageSwiperBase>& swiper) {
  if (!swiper) return;
  _genericPageSwiper = swiper;
  swiper->OnMovedScreen.Add(this, &PageSwiperPaginatorController::SetPaginatorByCurrentPage);
}

// Dots count from 0 in the order of paginatorDatas. Page 2 with only two dots turns both off.
void PageSwiperPaginatorController::SetPaginatorByCurrentPage(int page) {
  for (int i = 0; auto& dot : paginatorDatas) {
    bool isOn = i++ == page;
    if (dot.Image) dot.Image->SetSprite(isOn ? dot.TurnedOnSprite : dot.TurnedOffSprite);
  }
}

void PageSwiperPaginatorController::OnDestroyed() {
  if (_genericPageSwiper)
    _genericPageSwiper->OnMovedScreen.Remove(this, &PageSwiperPaginatorController::SetPaginatorByCurrentPage);
}
