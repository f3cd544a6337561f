// Shows the page of a swiper as a row of dots. The first page's dot is lit by the template.
#pragma once

#include "ui/widgets/pages/PageSwiperBase.h"

struct PaginatorData {
  Ref<engine::Image> Image;
  SpritePtr TurnedOnSprite, TurnedOffSprite;
  BOOST_DESCRIBE_CLASS(PaginatorData, (), (Image, TurnedOnSprite, TurnedOffSprite), (), ())
};

class PageSwiperPaginatorController : public Component {
 public:
  void Init(const Ref<PageSwiperBase>& swiper);
  void SetPaginatorByCurrentPage(int page);

 protected:
  void OnStart() override;
  void OnDestroyed() override;

 private:
  bool initOnStart = false;  // with the swiper around it
  std::vector<PaginatorData> paginatorDatas;
  Ref<PageSwiperBase> _genericPageSwiper;
  BOOST_DESCRIBE_CLASS(PageSwiperPaginatorController, (Component), (), (), (initOnStart, paginatorDatas))
};
