// Screens, cameras and canvases. Everything shares one world, in which a unit is a pixel of a 1920 x 1080 screen.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/Graphic.h"
#include "engine/scene/Object.h"

namespace engine {

constexpr Vec2 ReferenceSize{1920, 1080};

class Screen {
 public:
  static Vec2 Size();                // in pixels
  static void SetSize(Vec2 pixels);  // as the window's size changes; canvases follow before the next layout
  static float DotsPerInch();
  static void SetDotsPerInch(float dots);
  static float Aspect() { return Size().x / Size().y; }
};

// A widget surface. The outermost one is scaled so that its reference size fits the screen by width (0), height (1) or
// a blend; nested ones may lie on a layer of their own.
class Canvas : public Component {
 public:
  Canvas() { _drawRole = DrawRole::Canvas; }
  float matchHeight = 1;  // blend between fitting the width and the height
  Layer layer;
  bool ownLayer = false;     // nested: drawn at its own layer and order, not in its parent's
  bool takesTouches = true;  // the canvas's own switch; a nested one with its own layer has its own, too

  bool IsOutermost() const;
  void Fit();            // takes the screen's size now
  static void FitAll();  // the engine's round: when the screen changed

 protected:
  void OnCreated() override;

 private:
  BOOST_DESCRIBE_CLASS(Canvas, (Component), (matchHeight, layer, ownLayer, takesTouches), (), ())
};

// The names of all layers, from the back to the front. An unknown one, and none, is drawn with the first.
class Layers {
 public:
  static void SetOrder(std::vector<std::string> backToFront);  // a layer may have several names, with spaces between
  static void ReadOrder();                                     // as content/layers.xml gives it
  static int IndexOf(std::string_view name);
};

// Looks at the world. Each scene draws with its own camera (not one of the kind "UI"), else with the one of the kind
// "machine"; canvases always with the screen's own view.
class Camera : public Component {
 public:
  std::string kind;  // "main", "machine", "lobby", "UI"
  float zoom = 1;    // larger shows less
  bool orthographic = true;

  // What machines know: half the height that is seen, and the angle that shows as much. Both set the zoom.
  float OrthographicSize() const;
  void SetOrthographicSize(float size);
  float FieldOfView() const;
  void SetFieldOfView(float degrees);
  float Aspect() const { return Screen::Aspect(); }

  Vec2 WorldToScreen(Vec2 world) const;  // pixels, from the bottom left
  Vec2 ScreenToWorld(Vec2 pixels) const;
  Vec2 ViewportToWorld(Vec2 share) const;
  Matrix View() const;                             // from the world to pixels from the bottom left
  static Ref<Camera> Find(std::string_view kind);  // may find none
  static Ref<Camera> Of(const Object& object);     // that draws it; none: the screen's own view

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  float UnitsPerHalfHeight() const;
  BOOST_DESCRIBE_CLASS(Camera, (Component), (kind, zoom, orthographic), (), ())
};

// The screen's own view, which canvases use: the reference height fits the screen, the origin is in its middle.
Matrix ScreenView();
Vec2 WorldToScreen(Vec2 world);
Vec2 ScreenToWorld(Vec2 pixels);

}  // namespace engine
