// Gathers what all graphics draw in one frame, cut to their windows, and sorts it into batches for the card.
#pragma once

#include <vector>

#include "engine/drawing/HiddenPlaces.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/TexturePages.h"

namespace engine {

class ScratchMask;

class Batches : public Painter {
 public:
  // What lies below a shade is painted with half the pixels in each direction: there it looks the same.
  static constexpr float ShadedDetail = 0.5f;

  // As the card takes it.
  struct Corner {
    Vec2 pixel;  // from the top left
    std::uint32_t color;
    Vec2 uv;
    bool operator==(const Corner&) const = default;
  };
  struct Batch {
    SDL_Texture* page;
    int firstCorner, corners, firstIndex, indices;
    bool operator==(const Batch&) const = default;
  };
  struct Picture {
    std::vector<Corner> corners;
    std::vector<int> indices;  // from the batch's first corner
    std::vector<Batch> batches;
    size_t shaded = 0;        // so many of them have less detail, as what lies below a shade
    std::uint32_t shade = 0;  // the colour of one that lies on them
    bool operator==(const Picture&) const = default;
    float CountPixels() const;  // a place that is painted twice counts twice
  };

  // How the next graphic lies on the screen.
  struct Stand {
    Matrix toPixels;  // from the top left
    Box window;       // the pixels that it may touch, from the top left
    Color tint;
    float groupAlpha = 1;  // of the fade groups that it belongs to, part of the tint
    float pixelsPerUnit = 1;
    const ScratchMask* mask = nullptr;
    bool isLight = false;
    Vec2 toRest{1, 1};                        // so much larger it will be when it has come to rest
    Vec2 largestTexture{INFINITY, INFINITY};  // in its own units
  };

  explicit Batches(bool multipliesAlpha = true) : _multipliesAlpha(multipliesAlpha) {}
  void Begin(bool onPicture = false);  // on one that is held: then nothing has less detail
  void Next(const Stand& stand) { _stand = stand; }
  void Triangles(const std::shared_ptr<Texture>& texture, std::span<const Vertex> vertices,
                 std::span<const int> indices) override;
  void LimitTextures(Vec2 units) override { _stand.largestTexture = units; }
  float PixelsPerUnit() const override { return _stand.pixelsPerUnit; }
  void AddFading(const Batches& others, float alpha);  // what was drawn there, before it was finished

  // The textures get their places, then the picture is whole. True when a texture changed.
  bool Finish(TexturePages& pages, bool waitsForPictures = true);
  Picture& Result() { return _picture; }

 private:
  // Of one texture: a run in the lists.
  struct Piece {
    std::shared_ptr<Texture> texture;
    Vec2 size;  // of the whole texture on the screen
    int firstCorner, firstIndex;
    bool isLarge;  // one upright picture alone, in four corners; else many, or a turned one
    std::uint32_t groupAlpha;
    int corners = 0, indices = 0;
    std::shared_ptr<Texture> unscratched = nullptr;  // shown until the scratched one is drawn
    TexturePages::Part part{};
    Box box{};        // all that it may touch
    size_t next = 0;  // in its batch; none: 0
    bool IsSoft() const;
  };
  std::uint32_t Pack(Color color, float light) const;
  void AddCut(std::span<const int> indices, int firstCorner, Box window);
  void AddPart(int firstCorner, Box part);
  Matrix ToShares(int firstCorner) const;
  void LeaveOutHidden();
  float CountPixels(const Piece& piece) const;
  size_t FindShadeEnd() const;
  size_t FindShadedEnd();
  void AddToBatches(size_t firstPiece, size_t endPiece, TexturePages::Part plain);
  void CutToSeen(Piece& piece, const HiddenPlaces& hidden);
  size_t FindBatch(Box box, SDL_Texture* page);
  void Sort();

  bool _multipliesAlpha, _onPicture = false;
  Stand _stand;
  std::vector<Corner> _corners;  // in the order in which they were drawn
  std::vector<int> _indices;
  std::vector<Piece> _pieces;
  std::vector<Box> _seenParts;  // these two only keep their memory
  std::vector<int> _whole;
  struct Run {
    Box box;
    size_t first, last;
  };
  std::vector<Run> _runs;  // the pieces of each batch
  Picture _picture;        // in the order of the batches
};

}  // namespace engine
