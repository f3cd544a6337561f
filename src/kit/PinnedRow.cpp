#include "kit/PinnedRow.h"

#include "engine/content/Describe.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/ScrollView.h"

REGISTER_COMPONENT(PinnedRow);

namespace {

constexpr float MostCutOff = 0.15f;  // of the row, at the list's lower end, before the copy takes its place

}  // namespace

void PinnedRow::Pin(const Ref<Object>& row, const Ref<Object>& copy) {
  _row = row;
  _copy = copy;
  Get<ScrollView>()->OnMoved.AddOnly(this, [this](Vec2) { ShowCopyIfNeeded(); });
  if (auto layout = row ? row->Parent()->Get<Layout>() : nullptr) layout->Arrange();
  ShowCopyIfNeeded();
  After(0.01, this, {this, &PinnedRow::ShowCopyIfNeeded});  // by then the page has its size
}

void PinnedRow::ShowCopyIfNeeded() {
  if (!_copy) return EndHigher(0);
  auto& place = GetPlace();
  Box window = place.LocalBox();
  window.min.y -= _endsHigherBy;
  // Not of its upright box: the page may come turning in.
  auto heightOf = [&](const Place& row, Vec2 corner) { return place.WorldToLocal(row.LocalToWorld(corner)).y; };
  auto isAway = [&] {
    if (!_row) return true;
    Box row = _row->place.LocalBox();
    float bottom = heightOf(_row->place, row.min), top = heightOf(_row->place, row.max);
    return bottom + MostCutOff * (top - bottom) < window.min.y || (bottom + top) / 2 > window.max.y;
  }();
  _copy->SetActive(isAway);
  EndHigher(isAway ? std::max(heightOf(_copy->place, _copy->place.LocalBox().max) - window.min.y, 0.f) : 0);
}

void PinnedRow::EndHigher(float by) {
  float more = by - _endsHigherBy;
  if (std::abs(more) < 0.5f) return;
  _endsHigherBy = by;
  auto& place = GetPlace();
  Vec2 at = place.AnchoredPosition();
  place.SetSize(place.Size() - Vec2{0, more});
  place.SetAnchoredPosition(at + Vec2{0, more * (1 - place.Pivot().y)});
}
