/*
 * Reads the bounds of the reels' window once at the start, then each frame enables the text only
 * while its parent's height in the world lies between them, bounds included; without a window it
 * stays disabled.
 */
#include "ui/widgets/SymbolTextHider.h"

#include "engine/content/Describe.h"
#include "ui/Neighbours.h"

REGISTER_COMPONENT(SymbolTextHider);

void SymbolTextHider::TakeText() {
  if (!_text) _text = Get<Text>();
  if (_text) _text->SetEnabled(false);
}

void SymbolTextHider::OnStart() {
  _target = GetObject().Parent();
  TakeText();
  auto window = neighbours::reelWindow();
  if (!window || !_text) return;
  maxY = window->maxY;
  minY = window->minY;
  setup = true;
}

void SymbolTextHider::OnFrame() {
  if (!setup) return;
  float y = _target->place.WorldPosition().y;
  _text->SetEnabled(y >= minY && y <= maxY);
}
