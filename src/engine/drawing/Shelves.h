// Finds room for rectangles on a page: they stand side by side on shelves, and a place given back is used again.
#pragma once

#include <optional>
#include <vector>

namespace engine {

class Shelves {
 public:
  struct Spot {
    int x = 0, y = 0;
  };
  Shelves(int width, int height) : _width(width), _height(height) {}

  std::optional<Spot> Take(int width, int height);
  void GiveBack(int x, int y);  // the corner that Take returned

 private:
  struct Stretch {
    int x, width;
    bool taken;
  };
  struct Shelf {
    int y, height;
    std::vector<Stretch> stretches;  // from left to right, without gaps
    bool IsEmpty() const { return stretches.size() == 1 && !stretches.front().taken; }
  };
  static std::optional<Spot> TakeOn(Shelf& shelf, int width);
  void DropEmptyShelves();

  int _width, _height;
  std::vector<Shelf> _shelves;  // from top to bottom
};

}  // namespace engine
