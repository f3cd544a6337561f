// Shakes, punches and clips move things for a time. They lie over the object's place and leave the place itself alone:
// code reads and writes where the object rests, several of them add up, and once they are gone it is exactly there.
#pragma once

#include "engine/scene/Object.h"

namespace engine {

class Sprite;

struct Lean {
  Vec2 offset;
  float turn = 0;  // degrees
  Vec2 stretch{1, 1};
  float alpha = 1;                  // shows where the object has a fade group
  Color tint;                       // of all that is drawn on it and below it
  const Sprite* picture = nullptr;  // in place of its own
  bool operator==(const Lean&) const = default;
  Lean operator+(const Lean& other) const {
    return {offset + other.offset, turn + other.turn, stretch * other.stretch,
            alpha * other.alpha,   tint * other.tint, picture ? picture : other.picture};
  }
};

// One hand on an object. It lets go when it ends.
class Sway {
 public:
  explicit Sway(const Ref<Object>& object);
  ~Sway();
  Sway(const Sway&) = delete;
  Sway& operator=(const Sway&) = delete;

  void Set(const Lean& lean);
  const Lean& Get() const { return _lean; }
  Lean Sum() const;  // with those that came before it

 private:
  Ref<Object> _object;
  Sway* _next;
  Lean _lean;
};

}  // namespace engine
