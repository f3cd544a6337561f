// Makes the dots for a number of pages, then sets the paging engine going.
#pragma once

#include "engine/motion/Routine.h"
#include "ui/widgets/pages/HorizontalScrollSnap.h"

namespace Assets::SimpleSlider::Scripts {

struct Banner {
  std::string Name, Url;
  SpritePtr Sprite;
};

class Slider : public Component {
 public:
  bool Random = false;         // opens on any page
  bool Elastic = true;         // springs back at its ends
  bool hideToggles = false;    // the dots work unseen
  int staticInit = 0;          // so many pages are there from the start
  Ref<Object> PaginationGrid;  // for the dots, with their toggle group
  Ref<Object> PagePrefab;      // the template of a dot
  Ref<Scripts::HorizontalScrollSnap> HorizontalScrollSnap;
  Ref<Object> overridedPage_PREFAB;  // in place of PagePrefab

  void InitSlider(int pageCount, const Ref<Object>& dotTemplate = {});
  Routine CreateToggles(int count);
  void CreateToggle(const Ref<Object>& dotTemplate);
  void SetSpecific(int page);
  void SetSliderInt(int count) { staticInit = count; }
  void RemoveBtns();

 protected:
  void OnStart() override;

 private:
  BOOST_DESCRIBE_CLASS(Slider, (Component),
                       (Random, Elastic, hideToggles, staticInit, PaginationGrid, PagePrefab, HorizontalScrollSnap), (),
                       ())
};

// Steps by itself, forth to the last page and back to the first. A page that the player has chosen stays as long as
// any.
class SliderAutoSlidePerTimeExtention : public Component {
 public:
  void Rest() { StepIn(repeatRate); }  // on this page, for a whole step

 protected:
  void OnCreated() override;

 private:
  void OnInitialized(int lastPage);
  void StepIn(float seconds);
  void Step();

  Ref<HorizontalScrollSnap> slider;
  float repeatRate = 4, repeatStart = 1;  // seconds between two steps, and to the first
  int maxPages = 0;                       // the last page
  bool reachedEnd = false;                // on its way back
  Job _steps;
  BOOST_DESCRIBE_CLASS(SliderAutoSlidePerTimeExtention, (Component), (), (), (slider, repeatRate, repeatStart))
};

}  // namespace Assets::SimpleSlider::Scripts
