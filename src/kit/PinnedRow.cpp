#include "kit/PinnedRow.h"

#include "engine/content/Describe.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/ScrollView.h"

REGISTER_COMPONENT(PinnedRow);

void PinnedRow::Pin(const Ref<Object>& row, const Ref<Object>& copy) {
  _row = row;
  _copy = copy;
  Get<ScrollView>()->OnMoved.AddOnly(this, [this](Vec2) { ShowCopyIfNeeded(); });
  if (auto layout = row->Parent()->Get<Layout>()) layout->Arrange();
  ShowCopyIfNeeded();
  After(0.01, this, {this, &PinnedRow::ShowCopyIfNeeded});  // by then the page has its size
}

void PinnedRow::ShowCopyIfNeeded() {
  if (!_row || !_copy) return;
  Box window = GetPlace().LocalBox();
  float middle = GetPlace().WorldToLocal(_row->place.WorldBox().Center()).y;
  _copy->SetActive(middle < window.min.y || middle > window.max.y);
}
