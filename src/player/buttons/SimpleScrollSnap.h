// An upright list of panels that comes to rest on one of them. Its first panel is the lowest; the window shows the
// nearest panel at its top, and those before it below.
#pragma once

#include "core/Names.h"
#include "engine/widgets/ScrollView.h"

class SimpleScrollSnap : public ScrollView {
 public:
  Event<> OnPanelChanged;  // it has come to rest, or has other panels

  int NumberOfPanels() const { return _panels; }  // the shown children of its content
  int NearestPanel() const;
  void Rebuild();  // who has scrolled still sees the same panel at the top
  void ShowEnd();  // at once

  void GoToPanel(int panel);
  void GoToPreviousPanel() { GoToPanel(NearestPanel() - 1); }
  void GoToEnd() { GoToPanel(_panels - 1); }

  void OnDragEnd(const Touch& touch) override;

 protected:
  void OnCreated() override;
  void OnLateFrame() override;

 private:
  int CountPanels() const;
  int PanelsAbove(float scrolled) const;

  float panelHeight = 200;
  int _panels = 0;

  BOOST_DESCRIBE_CLASS(SimpleScrollSnap, (ScrollView), (), (), (panelHeight))
};
