// Draws the paying lines across the reels, each in a colour of its own.
#pragma once

#include "engine/drawing/Graphic.h"
#include "slots/engine/SlotEvents.h"

class Slot;

class SlotWinLines : public Component {
 public:
  void ShowWinLines(const std::vector<SlotWinDataPtr>& wins);
  void ShowWinLines(const SlotWinDataPtr& win, bool isFirstLoop);
  int GetWinLineLayer() const { return _layer.order; }  // dancing symbols lie one above it

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void FindLayer();
  void Show(int lineNumber);
  Ref<Object> MakeLine(int lineNumber);
  std::vector<Vec2> PointsOf(int lineNumber) const;
  void HideAll();

  Ref<Slot> _slot;
  Ref<Object> _lineTemplate, _winLinesContainer;
  std::map<int, Ref<Object>> _winLinesObjectsDictionary;
  Layer _layer;

  BOOST_DESCRIBE_CLASS(SlotWinLines, (Component), (), (), ())
};
