// Everything that is seen: pictures on canvases and in the world, and what changes how they are drawn.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

#include "engine/basics/Action.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Object.h"

namespace engine {

class Clip;
class Painter;

// A drawing layer and an order in it, for things of the world and nested canvases. Without a name: where it
// stands in the tree, moved up or down among its neighbours by its order.
struct Layer {
  std::string name;
  int order = 0;
  bool operator==(const Layer&) const = default;
  BOOST_DESCRIBE_CLASS(Layer, (), (name, order), (), ())
};

// Named numbers and colours that change how a picture is drawn. Of them show: _FillLevel and _GaugeLevel (filled from
// the bottom), _BarLevel and _Fill (from the left), _Opacity, _Gray, _Tint, and _ShineLocation with _ShineWidth, a band
// of light that crosses the picture while the location goes from 0 to 1. With _Spotlight_Radius the picture is a
// plain shade with a hole (see Spotlight.h). The rest is kept for who asks.
class Material {
 public:
  std::string name;
  bool Has(std::string_view property) const;
  float Number(std::string_view property, float otherwise = 0) const;
  Color Tint(std::string_view property, Color otherwise = {}) const;
  void Set(std::string_view property, float value);
  void Set(std::string_view property, Color value);
  int Version() const { return _version; }

 private:
  std::map<std::string, std::variant<float, Color>, std::less<>> _properties;
  int _version = 0;
};

// Where a graphic shows: inside the clips above it, everywhere, or only outside them.
BOOST_DEFINE_ENUM_CLASS(Clipping, Inside, None, Outside)

// A component that draws itself on its object's place. Later siblings lie on top; canvases, sprites and particles can
// name a layer and an order instead.
class Graphic : public Component {
 public:
  Graphic() { _drawRole = DrawRole::Graphic; }
  Color color;
  bool takesTouches = true;
  std::shared_ptr<Material> material;
  Color tint;             // drawn times the colour: the state of the widget that it belongs to
  bool additive = false;  // it is light: it brightens what lies below instead of covering it
  Clipping clipping = Clipping::Inside;
  Ref<Clip> ownClip;  // counts in place of the clips above it

  float Alpha() const { return color.a; }
  void SetAlpha(float alpha) { color.a = alpha; }

  virtual void Draw(Painter& painter) = 0;  // in local units; the fade groups above are applied by the painter
  virtual Box DrawnBox() const;             // local; the object's rectangle unless said otherwise
  virtual bool IsHit(Vec2 localPoint) const;
  virtual const Layer* OwnLayer() const { return nullptr; }  // of things of the world

 protected:
  const Sprite* Shown(const SpritePtr& own) const;  // a clip of an animator may show another picture in its place

 private:
  friend class Renderer;
  float _sharpness = 0, _lastScale = 0;  // see Painter::PixelsPerUnit
  Vec2 _lastStretch;                     // by its clips
  BOOST_DESCRIBE_CLASS(Graphic, (Component), (color, takesTouches, material, additive, clipping), (), ())
};

BOOST_DEFINE_ENUM_CLASS(FillKind, None, Horizontal, Vertical, Radial)

// A picture that fills its rectangle. No sprite draws nothing, unless it is plain: then a rectangle of its colour.
class Image : public Graphic {
 public:
  SpritePtr sprite;
  bool plain = false;
  bool keepAspect = false;
  FillKind fillKind = FillKind::None;

  float Fill() const { return _fill; }
  void SetFill(float share);  // held between 0 and 1; without a kind of fill it is cut off from the left
  void SetSprite(SpritePtr newSprite) { sprite = std::move(newSprite); }
  void SetNativeSize();
  void Draw(Painter& painter) override;

 private:
  float _fill = 1;
  BOOST_DESCRIBE_CLASS(Image, (Graphic), (sprite, plain, keepAspect, fillKind), (), (_fill))
};

// A whole texture, repeated or scrolled by its rectangle of texture shares.
class RawImage : public Graphic {
 public:
  TexturePtr texture;
  Box part{{0, 0}, {1, 1}};
  void Draw(Painter& painter) override;
  BOOST_DESCRIBE_CLASS(RawImage, (Graphic), (texture, part), (), ())
};

// A picture in the world: as large as its pixels tell.
class SpriteRenderer : public Graphic {
 public:
  SpriteRenderer();
  ~SpriteRenderer() override;
  SpritePtr sprite;
  Layer layer;
  bool flipX = false, flipY = false;
  Event<> OnBecameVisible;  // came into view, or was shown there; raised before it is drawn
  Box Bounds() const;       // in the world
  void Draw(Painter& painter) override;
  Box DrawnBox() const override;
  const Layer* OwnLayer() const override { return &layer; }

 private:
  friend class Renderer;
  static bool DoesAnybodyWatch();
  long _lastRoundSeen = -1;
  BOOST_DESCRIBE_CLASS(SpriteRenderer, (Graphic), (sprite, layer, flipX, flipY), (), ())
};

// Fades everything below it together, and switches its touches.
class FadeGroup : public Component {
 public:
  FadeGroup() { _drawRole = DrawRole::FadeGroup; }
  bool interactable = true;  // widgets below react
  bool takesTouches = true;  // pictures below catch touches
  bool ignoresParents = false;
  float Alpha() const { return _alpha * GetPlace().SwayingAlpha(); }  // with what running clips make of it
  void SetAlpha(float alpha);                                         // held between 0 and 1

 protected:
  void OnLateFrame() override;  // lets the widgets below show that they react no more, or again

 private:
  float _alpha = 1;
  bool _shownInteractable = true;
  BOOST_DESCRIBE_CLASS(FadeGroup, (Component), (interactable, takesTouches, ignoresParents), (), (_alpha))
};

// Cuts off what its children draw outside its rectangle; touches there miss them, too.
class Clip : public Component {
 public:
  Clip() { _drawRole = DrawRole::Clip; }
  Vec2 inset;             // so far inside its left and right edges, and its upper and lower ones
  Box WindowBox() const;  // local
  BOOST_DESCRIBE_CLASS(Clip, (Component), (inset), (), ())
};

// The sprites and texts below it are drawn as one, at this layer and order.
class SortingGroup : public Component {
 public:
  SortingGroup() { _drawRole = DrawRole::SortingGroup; }
  Layer layer;
  BOOST_DESCRIBE_CLASS(SortingGroup, (Component), (layer), (), ())
};

// Makes the picture on its object a cover that is scratched off. The mask is half as large as the cover's pixels.
class ScratchMask : public Component {
 public:
  ScratchMask() { _drawRole = DrawRole::ScratchMask; }
  void Reset();
  void Stamp(Vec2 localPoint, float radius);  // clears a disc
  void Stroke(Vec2 localFrom, Vec2 localTo, float radius);
  float ClearedShare() const;  // 0..1

  // For the renderer: what is left of this picture.
  TexturePtr Cover(const TexturePtr& picture) const;

 private:
  struct Mask;
  Mask& Prepared();
  std::shared_ptr<Mask> _mask;
  BOOST_DESCRIBE_CLASS(ScratchMask, (Component), (), (), ())
};

}  // namespace engine
