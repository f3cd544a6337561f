// Everything that is shown, from the back to the front, with what the tree above each thing does to it.
#pragma once

#include <vector>

#include "engine/drawing/Graphic.h"
#include "engine/scene/Canvas.h"

namespace engine {

class DrawList {
 public:
  struct Item {
    Graphic* graphic;
    const ScratchMask* mask;
    int view;           // how the world lies on the screen for it
    Box window;         // pixels from the bottom left that it may touch
    bool takesTouches;  // it lies on a canvas, and nothing lets them pass
    float alpha;
    float restingScale;  // pixels for a unit when nothing is tweened; 0: unknown
    Color tint;          // what the clips of animators do to it for now
    Vec2 stretch;
    Box hole;       // pixels inside its window that it may not touch
    bool isHidden;  // it shows with all of its newcomer, and is only made ready
  };

  void Gather();  // holds as long as no object comes, goes or moves
  const std::vector<Item>& Items() const { return _ordered; }
  const Matrix& View(int index) const { return _views[static_cast<size_t>(index)]; }

 private:
  // What is sorted together: the world, a canvas, or a sorting group.
  struct Entry {
    int layer, order;
    int item, bucket;  // one of them; the other is -1
  };
  struct Bucket {
    std::vector<Entry> entries;
    bool isCanvas;
  };
  struct Around {
    int bucket = 0;
    int view = 0;
    Box window;
    float alpha = 1;
    float restingScale = 0;
    Color tint;
    Vec2 stretch{1, 1};
    bool onCanvas = false;
    bool canvasTakesTouches = false, groupsTakeTouches = true;
    bool isHidden = false;
  };

  void Look(const Object& object, Around around);
  void AddGraphic(Graphic& graphic, const ScratchMask* mask, const Around& around);
  Box WindowOf(const Clip& clip, int view) const;
  void EnterCanvas(const Canvas& canvas, Around& around);
  int AddBucket(int parent, const Layer& layer, bool isCanvas);
  void Add(int bucket, const Layer* layer, int item, int newBucket);
  void Flatten(int bucket);

  std::vector<Matrix> _views;
  std::vector<Item> _items, _ordered;
  std::vector<Bucket> _buckets;
  int _bucketCount = 0;
  bool _areAnyHidden = false;
};

}  // namespace engine
