/*
 * Turns points into a share of the bar and moves the fill, the marker and the marks' reached state
 * by it. ShowPoints gets the share from PlaceOf, ShowFill goes there at once or by a tween, and
 * both end in Show. Before SetMilestones, points count as 0, since there are neither milestones
 * nor a maximum.
 */
#include "kit/MilestoneBar.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(MilestoneBar);

namespace {

void PutAlong(const Place& bar, float share, Place& thing) {
  Box box = bar.LocalBox();
  Vec2 point = bar.LocalToWorld({std::lerp(box.min.x, box.max.x, share), 0});
  thing.SetWorldPosition({point.x, thing.WorldPosition().y});
}

}  // namespace

float MilestoneBar::PlaceOf(std::int64_t points, const Milestones& milestones, std::int64_t maximum) {
  auto share = [](std::int64_t part, std::int64_t whole) { return static_cast<float>(double(part) / double(whole)); };
  if (milestones.size() < 2 || milestones.front().points == milestones.back().points)
    return maximum > 0 ? share(points, maximum) : 0;
  // The first is never the upper end and the last is taken unasked, so points outside extend the
  // nearest line: with 100 at 0.25 and 200 at 0.5, 50 points give 0.125.
  auto to =
      std::find_if(milestones.begin() + 1, milestones.end() - 1, [=](auto& each) { return points <= each.points; });
  auto from = to - 1;
  // Equal points would divide by zero below. Whoever has reached them gets the later place.
  if (from->points == to->points) return points < from->points ? 0 : to->place;
  return std::lerp(from->place, to->place, share(points - from->points, to->points - from->points));
}

const std::vector<Ref<Object>>& MilestoneBar::SetMilestones(Milestones milestones, std::int64_t maximum,
                                                            const Ref<Object>& markTemplate) {
  for (auto& mark : std::exchange(_marks, {}))
    if (mark) mark->Destroy();
  _milestones = std::move(milestones);
  _maximum = maximum;
  if (!markTemplate) return _marks;
  for (auto& milestone : _milestones) {
    auto mark = _marks.emplace_back(Object::Copy(markTemplate, _fill->GetObject()));
    mark->SetActive(true);
    PutAlong(_fill->GetPlace(), milestone.place, mark->place);
  }
  // The fill stays where it was, but the new marks must learn whether it has reached them.
  Show(_fill->Fill());
  return _marks;
}

void MilestoneBar::ShowPoints(std::int64_t points, double seconds) {
  ShowFill(PlaceOf(points, _milestones, _maximum), seconds);
}

void MilestoneBar::ShowFill(float fill, double seconds) {
  // An older tween would go on pulling the fill towards its own end.
  _move.Kill();
  if (seconds <= 0) return Show(fill);
  _move = Tween::Value(this, _fill->Fill(), fill, seconds, [this](double now) { Show(static_cast<float>(now)); });
}

void MilestoneBar::Show(float fill) {
  _fill->SetFill(fill);
  if (_marker) PutAlong(_fill->GetPlace(), _fill->Fill(), _marker->place);
  for (size_t i = 0; i < _marks.size(); ++i)
    if (auto reached = _marks[i] ? _marks[i]->FindDeep("reached") : nullptr)
      reached->SetActive(_fill->Fill() >= _milestones[i].place);
}
