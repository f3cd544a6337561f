// The banner at the head of the row of machines: pictures of the server that slide by, and each open something.
#pragma once

#include "engine/content/Designed.h"
#include "records/design/DesignSections.h"
#include "ui/widgets/pages/ModifyedSlider.h"

namespace Features::SpecialsCarousel {

using Scripts::Features::SpecialsCarousel::SpecialsCarouselData;
using Scripts::Features::SpecialsCarousel::SpecialsCarouselLotData;

// One page.
class SpecialsCarouselLot : public Designed {
 public:
  void Init(const SpritePtr& picture, const Shared<SpecialsCarouselLotData>& lot);
  void CountDown(Action<> onEnded);  // at once when its time has passed, never when it has none

 private:
  Ref<Text> timerText;
  Shared<SpecialsCarouselLotData> _lotData;
  BOOST_DESCRIBE_CLASS(SpecialsCarouselLot, (Designed), (), (), (timerText))
};

class SpecialsCarousel : public Designed {
 public:
  static constexpr size_t LIMIT_TO_CREATE = 9;
  static constexpr double DURATION_REAPET = 4;

  void Init(const Shared<SpecialsCarouselData>& data, int siblingIndex);

 private:
  void DownloadNext();
  void ShowPages();
  void RemovePage(const Ref<SpecialsCarouselLot>& page);
  void DoDurationFade();
  void Step();
  void StopSliding();

  Ref<SpecialsCarouselLot> specialsCarouselLotPrefab;
  Ref<ModifyedSlider> slider;
  Ref<ModifyedSliderPaginator> sliderPaginator;
  Ref<Object> loaderUi, trToSpawnLotAt;

  Shared<SpecialsCarouselData> _data;
  size_t _currentDownloadIndex = 0;
  std::vector<Ref<SpecialsCarouselLot>> _spawnedLots;
  Job _tryOnEndDrag, _durationRepeat, _returnToZeroJob;
  BOOST_DESCRIBE_CLASS(SpecialsCarousel, (Designed), (), (),
                       (specialsCarouselLotPrefab, slider, sliderPaginator, loaderUi, trToSpawnLotAt))
};

// Builds it with the grid, and anew after a login or a long visit to a machine.
class SpecialsCarouselListener : public Component {
  void OnCreated() override;
  void OnMovedScene(const std::string& scene);
  void Refresh();
  void CreateCarouselObject();

  Ref<SpecialsCarousel> _specialsCarousel;
  Ref<Object> _parentTransform;
  int _siblingIndex = 0;
  UtcTime _refreshCarouselTime;
  BOOST_DESCRIBE_CLASS(SpecialsCarouselListener, (Component), (), (), ())
};

}  // namespace Features::SpecialsCarousel
