// Where an object is: its position, turn and scale in its parent, and for rectangles how they hang on their parent's.
#pragma once

#include "engine/basics/Geometry.h"

namespace engine {

class Object;
class Sway;

class Place {
 public:
  Vec2 LocalPosition() const;  // of the pivot, from the parent's pivot
  void SetLocalPosition(Vec2 position);
  void SetLocalX(float x) { SetLocalPosition({x, LocalPosition().y}); }
  void SetLocalY(float y) { SetLocalPosition({LocalPosition().x, y}); }
  float LocalRotation() const { return _rotation; }  // degrees, against the clock
  void SetLocalRotation(float degrees);
  Vec2 LocalScale() const { return _scale; }
  void SetLocalScale(Vec2 scale);
  void SetLocalScale(float scale) { SetLocalScale({scale, scale}); }

  Vec2 WorldPosition() const { return ToWorld().origin; }
  void SetWorldPosition(Vec2 position);
  float WorldRotation() const;
  void SetWorldRotation(float degrees);
  Vec2 WorldScale() const;

  const Matrix& ToWorld() const;  // with all that sways it for now
  Vec2 LocalToWorld(Vec2 point) const { return ToWorld() * point; }
  Vec2 WorldToLocal(Vec2 point) const { return ToWorld().Inverse() * point; }

  // Rectangles. Anchors are shares of the parent's rectangle; the size adds to what lies between them. An object
  // without a rectangle is a point to its children.
  bool IsRect() const { return _isRect; }
  void MakeRect() { _isRect = true; }
  Vec2 AnchorMin() const { return _anchorMin; }
  Vec2 AnchorMax() const { return _anchorMax; }
  void SetAnchors(Vec2 min, Vec2 max);  // keeps the anchored position and the added size
  Vec2 Pivot() const { return _pivot; }
  void SetPivot(Vec2 pivot);
  Vec2 AnchoredPosition() const { return _anchored; }
  void SetAnchoredPosition(Vec2 position);
  Vec2 AddedSize() const { return _addedSize; }
  void SetAddedSize(Vec2 size);
  Vec2 Size() const;
  void SetSize(Vec2 size);  // whatever the anchors are
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  void SetWidth(float width) { SetSize({width, Height()}); }
  void SetHeight(float height) { SetSize({Width(), height}); }
  void Stretch(float margin = 0);  // covers the parent
  Box LocalBox() const;            // around the pivot
  Box WorldBox() const;            // upright box around the turned one

  // Grows with every change of the place in the world or of the size: who caches something drawn compares it.
  unsigned Version() const { return _version; }

  void CopyFrom(const Place& other);             // everything but the parent and what sways it
  float SwayingAlpha() const;                    // how much of the object its clips show at the moment
  const Sway* Swaying() const { return _sway; }  // none while it rests

 private:
  friend class Object;
  friend class Sway;
  explicit Place(Object& object) : _object(object) {}
  const Place* Parent() const;
  Vec2 AnchorPoint() const;
  void Changed();
  Matrix ToParent() const;

  Object& _object;
  Sway* _sway = nullptr;  // the latest of those that lie over this place
  Vec2 _position;         // of objects that are no rectangles; rectangles have _anchored
  Vec2 _scale{1, 1};
  float _rotation = 0;
  bool _isRect = false;
  Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f}, _anchored, _addedSize;
  mutable Matrix _toWorld;
  mutable bool _stale = true;
  unsigned _version = 0;
};

}  // namespace engine
