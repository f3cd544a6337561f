/*
 * Works out where objects lie, from values stored relative to the parent. Setters store a local
 * value and mark the place and all below it stale; ToWorld() rebuilds a stale matrix when asked,
 * parents first, and keeps it. A rectangle's size and position depend on its parent's size, so
 * they are derived at each reading. Sway is laid over the stored values only while the matrix is
 * built.
 */
#include "engine/scene/Place.h"

#include "engine/motion/Stillness.h"
#include "engine/motion/Sway.h"
#include "engine/scene/Object.h"

namespace engine {

Matrix Matrix::Of(Vec2 position, float degrees, Vec2 scale) {
  if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};
  float c = std::cos(degrees * Pi / 180), s = std::sin(degrees * Pi / 180);
  return {{c * scale.x, s * scale.x}, {-s * scale.y, c * scale.y}, position};
}

Matrix Matrix::Inverse() const {
  float d = Determinant();
  // A scale of zero cannot be undone; every point then maps to 0, 0 instead of being divided by
  // zero.
  if (d == 0) return {{0, 0}, {0, 0}, {0, 0}};
  Matrix inverse{{yAxis.y / d, -xAxis.y / d}, {-yAxis.x / d, xAxis.x / d}, {}};
  inverse.origin = -inverse.Turn(origin);
  return inverse;
}

const Place* Place::Parent() const {
  return _object._parent ? &_object._parent->place : nullptr;
}

void Place::Changed() {
  ++_version;
  // ToWorld() refreshes the parents before the place itself, so a fresh place never lies below a
  // stale one and the descent can end here.
  if (_stale) return;  // then everything below is stale, too
  _stale = true;
  for (auto& child : _object._children)
    if (child) child->place.Changed();
}

// Where the anchors hold the pivot, from the parent's pivot.
Vec2 Place::AnchorPoint() const {
  const Place* parent = Parent();
  if (!parent || !parent->_isRect) return {};
  // With anchors from 0 to 1 and a pivot of 0.25, in a parent 400 wide with its pivot at 0.5, this
  // gives 400 * (0.25 - 0.5) = -100.
  Vec2 share = _anchorMin + (_anchorMax - _anchorMin) * _pivot;
  return parent->Size() * (share - parent->_pivot);
}

Vec2 Place::LocalPosition() const {
  return _isRect ? AnchorPoint() + _anchored : _position;
}

// A rectangle stores only the distance from its anchor point, so its local position moves when the
// parent is resized.
void Place::SetLocalPosition(Vec2 position) {
  (_isRect ? _anchored : _position) = _isRect ? position - AnchorPoint() : position;
  Changed();
}

void Place::SetLocalRotation(float degrees) {
  _rotation = degrees;
  Changed();
}

void Place::SetLocalScale(Vec2 scale) {
  _scale = scale;
  Changed();
}

void Place::SetWorldPosition(Vec2 position) {
  const Place* parent = Parent();
  SetLocalPosition(parent ? parent->WorldToLocal(position) : position);
}

// Sums the stored turns, without sway and without wrapping at 360.
float Place::WorldRotation() const {
  const Place* parent = Parent();
  return parent ? parent->WorldRotation() + _rotation : _rotation;
}

void Place::SetWorldRotation(float degrees) {
  const Place* parent = Parent();
  SetLocalRotation(parent ? degrees - parent->WorldRotation() : degrees);
}

Vec2 Place::WorldScale() const {
  const Place* parent = Parent();
  return parent ? parent->WorldScale() * _scale : _scale;
}

Matrix Place::ToParent() const {
  if (!_sway || Stillness::Is()) return Matrix::Of(LocalPosition(), _rotation, _scale);
  Lean lean = _sway->Sum();
  return Matrix::Of(LocalPosition() + lean.offset, _rotation + lean.turn, _scale * lean.stretch);
}

float Place::SwayingAlpha() const {
  return _sway ? _sway->Sum().alpha : 1;
}

const Matrix& Place::ToWorld() const {
  if (_stale) {
    const Place* parent = Parent();
    // The parent's matrix stands on the left: a point goes through this place first, then through
    // the parent's.
    _toWorld = parent ? parent->ToWorld() * ToParent() : ToParent();
    _stale = false;
  }
  return _toWorld;
}

void Place::SetAnchors(Vec2 min, Vec2 max) {
  _isRect = true;
  _anchorMin = min;
  _anchorMax = max;
  Changed();
}

void Place::SetPivot(Vec2 pivot) {
  _isRect = true;
  _pivot = pivot;
  Changed();
}

void Place::SetAnchoredPosition(Vec2 position) {
  _isRect = true;
  _anchored = position;
  Changed();
}

void Place::SetAddedSize(Vec2 size) {
  _isRect = true;
  _addedSize = size;
  Changed();
}

Vec2 Place::Size() const {
  if (_anchorMin == _anchorMax) return _addedSize;
  const Place* parent = Parent();
  return parent ? parent->Size() * (_anchorMax - _anchorMin) + _addedSize : _addedSize;
}

void Place::SetSize(Vec2 size) {
  if (_isRect && size == Size()) return;
  // Takes off the part that the anchors already span: stretched over a parent 400 wide, a wanted
  // width of 380 is stored as -20.
  SetAddedSize(size - (Size() - _addedSize));
}

void Place::Stretch(float margin) {
  _isRect = true;
  _anchorMin = {0, 0};
  _anchorMax = {1, 1};
  _anchored = {};
  _addedSize = {-2 * margin, -2 * margin};
  Changed();
}

Box Place::LocalBox() const {
  Vec2 size = Size();
  Vec2 min = -(size * _pivot);
  return {min, min + size};
}

Box Place::WorldBox() const {
  return ToWorld().Around(LocalBox());
}

// The version is not copied but counts on, so that whoever cached something of this place notices
// the change.
void Place::CopyFrom(const Place& other) {
  _position = other._position;
  _scale = other._scale;
  _rotation = other._rotation;
  _isRect = other._isRect;
  _anchorMin = other._anchorMin;
  _anchorMax = other._anchorMax;
  _pivot = other._pivot;
  _anchored = other._anchored;
  _addedSize = other._addedSize;
  Changed();
}

}  // namespace engine
