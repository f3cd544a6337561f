#include "kit/PinnedRow.h"

#include "engine/content/Describe.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/ScrollView.h"

REGISTER_COMPONENT(PinnedRow);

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
  float middle = _row ? place.WorldToLocal(_row->place.WorldBox().Center()).y : 0;
  bool isAway = !_row || middle < window.min.y || middle > window.max.y;
  _copy->SetActive(isAway);
  auto topOfCopy = [&] {  // not of its upright box: the page may come turning in
    return place.WorldToLocal(_copy->place.LocalToWorld(_copy->place.LocalBox().max)).y;
  };
  EndHigher(isAway ? std::max(topOfCopy() - window.min.y, 0.f) : 0);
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
