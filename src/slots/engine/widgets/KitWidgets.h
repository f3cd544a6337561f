// Small helpers for the scenes of machines.
#pragma once

#include <map>
#include <optional>

#include "core/Names.h"
#include "engine/text/Text.h"
#include "engine/widgets/TextField.h"
#include "engine/widgets/Widgets.h"

// For developers: shows how long the spin takes.
class SlotSpinTimer : public Component {
  void OnStart() override;
  void OnFrame() override;

  Ref<Text> _timerText;
  std::optional<double> _startedAt;  // while it runs
  double _elapsed = 0;
  BOOST_DESCRIBE_CLASS(SlotSpinTimer, (Component), (), (), (_timerText))
};

// Puts the particles and the text of its object on a layer.
class ExposeSortingLayer : public Component {
 public:
  std::string sortingLayerName;
  int sortingLayerOrder = 0;
  bool realTime = false;  // in every frame
  void setSorting();

 private:
  void OnStart() override { setSorting(); }
  void OnFrame() override;
  BOOST_DESCRIBE_CLASS(ExposeSortingLayer, (Component), (sortingLayerName, sortingLayerOrder, realTime), (), ())
};

// Knows the children of its object by their names. Of two with one name it knows the first.
class GUIMgr : public Component {
 public:
  static Ref<GUIMgr> ins() { return World::FindFirst<GUIMgr>(); }

  void cacheGui();
  Ref<Object> getUI(const std::string& name) const;
  Ref<Text> getText(const std::string& name) const { return Find<Text>(name); }
  Ref<TextField> getInputField(const std::string& name) const { return Find<TextField>(name); }
  Ref<engine::Slider> getSlider(const std::string& name) const { return Find<engine::Slider>(name); }
  Ref<Image> getImage(const std::string& name) const { return Find<Image>(name); }
  Ref<Button> getButton(const std::string& name) const { return Find<Button>(name); }

  void activatePanel(const std::string& name);    // on top of the others
  void deactivatePanel(const std::string& name);  // it stays, but reacts no more

 private:
  void OnCreated() override { cacheGui(); }
  template <class T>
  Ref<T> Find(const std::string& name) const {
    auto object = getUI(name);
    return object ? object->Get<T>() : nullptr;
  }

  std::map<std::string, Ref<Object>> elements;
  BOOST_DESCRIBE_CLASS(GUIMgr, (Component), (), (), ())
};
