/*
 * Lets a picture be scratched away. Stroke lays overlapping stamps along a line, Stamp turns each
 * one from the object's units into pixels of the mask, and Clear lowers the values there. Once a
 * mask exists, Cover hands it out in place of the picture, and its Render gives the picture with
 * the scratched parts taken out. Scratching and Render may run on different threads, so the values
 * and the range of stale rows pass between them under one lock.
 */
#include <mutex>

#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"

namespace engine {

REGISTER_COMPONENT(ScratchMask);

namespace {

constexpr int SmallestSide = 8, LargestSide = 2048;
constexpr std::uint8_t Whole = 255;

}  // namespace

// How much is left of the cover, from the top left; and the picture of that, which is drawn on another thread.
struct ScratchMask::Mask : Texture {
  int width, height;
  std::vector<std::uint8_t> left;
  int cleared = 0;

  Mask(int width, int height) : width(width), height(height), left(static_cast<size_t>(width) * height, Whole) {}

  // A disc with an edge that is soft over one pixel; centre and radius in pixels of the mask.
  void Clear(Vec2 center, Vec2 radius) {
    int firstX = std::max(0, static_cast<int>(center.x - radius.x) - 1);
    int firstY = std::max(0, static_cast<int>(center.y - radius.y) - 1);
    int lastX = std::min(width - 1, static_cast<int>(center.x + radius.x) + 1);
    int lastY = std::min(height - 1, static_cast<int>(center.y + radius.y) + 1);
    if (firstX > lastX || firstY > lastY) return;
    std::lock_guard lock(_scratching);
    // Distances below are in radii, so one pixel of softness is one part of the smaller radius.
    // With a radius of 10 it is 0.1: a pixel 10.5 away has distance 1.05, which gives half of 255,
    // cut to 127.
    float softness = 1 / std::max(1.0f, std::min(radius.x, radius.y));
    for (int y = firstY; y <= lastY; ++y)
      for (int x = firstX; x <= lastX; ++x) {
        Vec2 way = Vec2{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f} - center;
        float distance = Vec2{way.x / radius.x, way.y / radius.y}.Length();
        auto rest = static_cast<std::uint8_t>(std::clamp((distance - 1) / softness, 0.0f, 1.0f) * Whole);
        std::uint8_t& pixel = left[static_cast<size_t>(y) * width + x];
        // Values can sink but not rise, so the soft edge of a later stamp doesn't bring back what
        // is gone, and a pixel is counted as cleared once at most.
        if (rest >= pixel) continue;
        if (rest == 0) ++cleared;
        pixel = rest;
      }
    _staleFrom = std::min(_staleFrom, firstY);
    _staleTo = std::max(_staleTo, lastY + 1);
    Changed();
  }

  void SetCover(const TexturePtr& cover) {
    // The same cover again must not raise the version, or the picture would be drawn anew for
    // nothing.
    if (!_covers.empty() && _covers.back() == cover) return;
    std::lock_guard lock(_scratching);
    // Earlier covers stay in the list, since Render uses a bare pointer to its cover after it has
    // let go of the lock.
    std::erase(_covers, cover);
    _covers.push_back(cover);
    Changed();
  }

  // The sizes come from the cover, not from the mask, so SetCover has to come first;
  // ScratchMask::Cover sees to that.
  int Width() const override { return _covers.back()->Width(); }
  int Height() const override { return _covers.back()->Height(); }
  Sizes SharpSizes() const override { return _covers.back()->SharpSizes(); }

  CardPixels Render(int cardWidth, int cardHeight) const override {
    std::unique_lock lock(_scratching);
    const Texture* cover = _covers.back().get();
    // A copy, so that scratching can go on while the rows are cut.
    const auto mask = left;
    // Taking the range leaves an empty one behind, from height to 0, which the next Clear narrows
    // to its own rows by min and max.
    int staleFrom = std::exchange(_staleFrom, height), staleTo = std::exchange(_staleTo, 0);
    lock.unlock();

    // Another size, cover or version of the cover makes both pictures worthless, so all rows are
    // cut again.
    if (_whole.width != cardWidth || _whole.height != cardHeight || _drawnCover != cover ||
        _drawnVersion != cover->Version()) {
      _whole = _rest = cover->Render(cardWidth, cardHeight);
      _drawnCover = cover;
      _drawnVersion = cover->Version();
      staleFrom = 0;
      staleTo = height;
    }
    // Only the rows that were scratched since the last time, and those that their smooth edge reaches.
    int firstRow = std::max(0, (staleFrom - 1) * _whole.height / height);
    // If rows 40 to 49 of a mask of 100 were scratched and the picture has 300, rows 117 to 153
    // are cut.
    int endRow = std::min(_whole.height, (staleTo + 1) * _whole.height / height + 1);
    for (int row = firstRow; row < endRow; ++row) CutRow(mask, row);
    return _rest;
  }

 private:
  // The mask is enlarged smoothly to the size of the picture.
  void CutRow(const std::vector<std::uint8_t>& mask, int row) const {
    // Values of the mask belong to the centres of its pixels, hence the halves. From 2 mask pixels
    // to 4 columns the places are 0, 0.25, 0.75 and 1; the outer ones are clamped.
    auto place = [](int i, int count, int masks) {
      float at = (static_cast<float>(i) + 0.5f) * static_cast<float>(masks) / static_cast<float>(count) - 0.5f;
      return std::clamp(at, 0.0f, static_cast<float>(masks - 1));
    };
    float y = place(row, _whole.height, height);
    const std::uint8_t* upper = mask.data() + static_cast<size_t>(y) * width;
    const std::uint8_t* lower = mask.data() + std::min(static_cast<size_t>(y) + 1, size_t(height) - 1) * width;
    float down = y - std::floor(y);
    for (int column = 0; column < _whole.width; ++column) {
      float x = place(column, _whole.width, width);
      auto here = static_cast<size_t>(x), next = std::min(here + 1, size_t(width) - 1);
      float along = x - std::floor(x);
      float top = upper[here] + static_cast<float>(upper[next] - upper[here]) * along;
      float bottom = lower[here] + static_cast<float>(lower[next] - lower[here]) * along;
      // NOLINTNEXTLINE(bugprone-incorrect-roundings): never negative
      auto share = static_cast<std::uint32_t>((top + (bottom - top) * down) * 256 / Whole + 0.5f);
      // The share runs to 256, not 255, so that an untouched pixel comes out of the shift by 8
      // unchanged. The colours are premultiplied, so all four channels take the same factor.
      size_t i = static_cast<size_t>(row) * _whole.width + column;
      std::uint32_t argb = _whole.argb[i];
      // Two channels at a time.
      _rest.argb[i] = ((argb & 0x00ff00ff) * share >> 8 & 0x00ff00ff) | ((argb >> 8 & 0x00ff00ff) * share & 0xff00ff00);
    }
  }

  mutable std::mutex _scratching;
  std::vector<TexturePtr> _covers;  // the last one counts; the others may still be being drawn
  // Render uses these without the lock, so two calls for one mask must not overlap.
  mutable CardPixels _whole, _rest;
  mutable const Texture* _drawnCover = nullptr;
  mutable int _drawnVersion = -1;
  mutable int _staleFrom = 0, _staleTo = 0;  // rows of the mask
};

// Half the picture's pixels on each side are enough, as CutRow smooths between them: 300 become
// 150, 10 become 8, and 5000 become 2048. The size stays until Reset, even if the picture changes.
ScratchMask::Mask& ScratchMask::Prepared() {
  if (_mask) return *_mask;
  auto image = Get<Image>();
  Vec2 size = image && image->sprite ? image->sprite->PixelSize() : GetPlace().Size();
  auto half = [](float side) { return std::clamp(static_cast<int>(std::lround(side / 2)), SmallestSide, LargestSide); };
  _mask = std::make_shared<Mask>(half(size.x), half(size.y));
  return *_mask;
}

void ScratchMask::Reset() {
  // Whoever still holds the old mask as a texture keeps it alive; the next Stamp begins with a
  // full cover.
  _mask = nullptr;
}

void ScratchMask::Stamp(Vec2 localPoint, float radius) {
  Mask& mask = Prepared();
  Box box = GetPlace().LocalBox();
  if (box.IsEmpty() || radius <= 0) return;
  Vec2 perUnit{static_cast<float>(mask.width) / box.Width(), static_cast<float>(mask.height) / box.Height()};
  // The mask counts its rows from the top, while y points up in the object, so y is taken from the
  // upper edge. Each axis has its own scale, so a circle may become an ellipse in the mask.
  mask.Clear(Vec2{localPoint.x - box.min.x, box.max.y - localPoint.y} * perUnit, perUnit * radius);
}

void ScratchMask::Stroke(Vec2 localFrom, Vec2 localTo, float radius) {
  if (radius <= 0) return;
  constexpr float MostStamps = 500;
  // A third of the radius between stamps makes them overlap: 30 units at radius 9 give 10 steps
  // and 11 stamps. Beyond 500 steps they lie further apart. A stroke without length is one stamp.
  float stamps = std::min(std::ceil((localTo - localFrom).Length() / (radius / 3)), MostStamps);
  for (float i = 0; i <= stamps; ++i) Stamp(Lerp(localFrom, localTo, stamps > 0 ? i / stamps : 0), radius);
}

float ScratchMask::ClearedShare() const {
  // Half-cleared edge pixels don't count. The mask has at least 8 by 8 pixels, so the division is
  // never by zero.
  return _mask ? static_cast<float>(_mask->cleared) / static_cast<float>(_mask->left.size()) : 0;
}

TexturePtr ScratchMask::Cover(const TexturePtr& picture) const {
  if (!_mask) return picture;
  _mask->SetCover(picture);
  return _mask;
}

}  // namespace engine
