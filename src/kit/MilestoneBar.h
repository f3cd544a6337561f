// A bar of points with marks along it, which need not stand where a straight scale would have them.
//
//   <bar name="_bar" component="MilestoneBar" _fill="fill"/>
//   auto marks = _bar->SetMilestones({{100, 0.25f}, {1000, 0.6f}, {5000, 1}}, 5000, _prizeTemplate);
//   _bar->ShowPoints(points, 1);
//
// A child of a mark named "reached" shows once the fill has come to it.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Tween.h"

class MilestoneBar : public Designed {
 public:
  struct Milestone {
    std::int64_t points = 0;
    float place = 0;  // a share of the bar
  };
  using Milestones = std::vector<Milestone>;  // in rising order

  // On the line between the two milestones around the points; before the first and after the last it goes on as it
  // came. Where milestones make no line, the points count as a share of the maximum.
  static float PlaceOf(std::int64_t points, const Milestones& milestones, std::int64_t maximum);

  // Gives a copy of the template for each milestone, to be filled. Without a template there are none.
  const std::vector<Ref<Object>>& SetMilestones(Milestones milestones, std::int64_t maximum,
                                                const Ref<Object>& markTemplate = {});
  void ShowPoints(std::int64_t points, double seconds = 0);
  void ShowFill(float fill, double seconds = 0);

 private:
  void Show(float fill);

  Ref<Image> _fill;
  Ref<Object> _marker;  // rides on the end of the fill; may be left out
  Milestones _milestones;
  std::int64_t _maximum = 0;
  std::vector<Ref<Object>> _marks;
  Tween _move;

  BOOST_DESCRIBE_CLASS(MilestoneBar, (Designed), (), (), (_fill, _marker))
};
