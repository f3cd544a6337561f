#include "engine/text/GlyphPictures.h"

#include <hb-ot.h>
#include <pango/pangocairo.h>

#include "engine/basics/Clock.h"
#include "engine/basics/FrameMeter.h"
#include "engine/drawing/Sprite.h"

namespace engine {
namespace {

constexpr int SheetSize = 512;
constexpr int Gap = 2;  // around each picture, since smaller ones are drawn out of several pixels
constexpr double RingOverlap = 1.5;
constexpr std::size_t MostSheets = 8;
constexpr int SmallestHeight = 12, LargestHeight = 320;
constexpr std::uint64_t FramesBetweenTidying = 600, FramesToChangeOver = 60;

// Plain letters are white, so a byte for each pixel is enough.
class WhiteSheet : public Texture {
 public:
  WhiteSheet() { _alpha.reserve(SheetSize * SheetSize); }
  int Width() const override { return SheetSize; }
  int Height() const override { return SheetSize; }
  Sizes SharpSizes() const override { return Sizes::Natural; }
  void WritePart(int x, int y, const Pixels& part) override {
    _alpha.resize(std::max(CountRows(), y + part.height) * SheetSize);
    for (int row = 0; row < part.height; ++row)
      for (int column = 0; column < part.width; ++column)
        _alpha[(y + row) * SheetSize + x + column] = part.rgba[(row * part.width + column) * 4 + 3];
    ChangedAt({x, y, part.width, part.height});
  }
  CardPixels Render(int, int) const override { return RenderArea({0, 0, SheetSize, SheetSize}); }
  CardPixels RenderArea(const Area& area) const override {
    CardPixels pixels{area.width, area.height, std::vector<std::uint32_t>(area.width * area.height)};
    for (int row = 0; row < std::min(area.height, CountRows() - area.y); ++row)
      for (int column = 0; column < area.width; ++column)
        pixels.argb[row * area.width + column] = _alpha[(area.y + row) * SheetSize + area.x + column] * 0x01010101u;
    return pixels;
  }

 private:
  int CountRows() const { return static_cast<int>(_alpha.size()) / SheetSize; }

  // The rows so far: fresh memory is slow to touch. Not within the sheet itself, whose room stays taken as long as a
  // hidden text remembers it.
  std::vector<std::uint8_t> _alpha;
};

// A sheet is filled in shelves: rows of pictures of about the same height.
struct Shelf {
  int top, height, right;
};
struct Sheet {
  std::shared_ptr<Texture> texture;
  bool isColored = false;
  std::vector<Shelf> shelves;
  int bottom = 0;

  std::optional<std::pair<int, int>> FindRoom(int width, int height) {
    for (Shelf& shelf : shelves) {
      if (shelf.height < height || shelf.height > height * 5 / 4 + 4 || shelf.right + width > SheetSize) continue;
      shelf.right += width;
      return std::pair(shelf.right - width, shelf.top);
    }
    if (bottom + height > SheetSize) return {};
    shelves.push_back({bottom, height, width});
    bottom += height;
    return std::pair(0, shelves.back().top);
  }
};

struct PictureKey {
  PangoFont* font;
  unsigned glyph;
  int height;
  int outline;  // in sixteenths of a pixel
  bool operator==(const PictureKey&) const = default;
};
struct PictureHash {
  std::size_t operator()(const PictureKey& key) const {
    std::size_t hash = reinterpret_cast<std::size_t>(key.font) >> 4;
    for (std::size_t part : {std::size_t(key.glyph), std::size_t(key.height), std::size_t(key.outline)}) {
      hash = hash * 1000003 ^ part;
    }
    return hash;
  }
};

struct ScaledFont {
  cairo_scaled_font_t* font;
  bool isColored;
};

struct State {
  std::vector<Sheet> sheets;
  std::vector<Sheet> dropped;  // texts are shown from them until their new pictures are made
  std::unordered_map<PictureKey, GlyphPicture, PictureHash> pictures;
  std::map<std::pair<PangoFont*, int>, ScaledFont> fonts;
  std::optional<GlyphPicture> solid;
  unsigned generation = 1;
  std::uint64_t tidiedAt = 0;
  double millisecondsLeft = INFINITY;
  bool areAnyLate = false;
};
State& state = *new State;  // stays until the process ends: textures must not go after the screen has

const ScaledFont& FindFont(PangoFont* font, int height) {
  auto [found, isNew] = state.fonts.try_emplace({font, height});
  if (isNew) {
    cairo_font_face_t* face = cairo_scaled_font_get_font_face(pango_cairo_font_get_scaled_font(PANGO_CAIRO_FONT(font)));
    cairo_matrix_t size, screen;
    cairo_matrix_init_scale(&size, height, height);
    cairo_matrix_init_identity(&screen);
    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
    hb_face_t* shapes = hb_font_get_face(pango_font_get_hb_font(font));
    found->second = {cairo_scaled_font_create(face, &size, &screen, options),
                     hb_ot_color_has_png(shapes) || hb_ot_color_has_layers(shapes)};
    cairo_font_options_destroy(options);
  }
  return found->second;
}

// The screen mixes neighbouring pixels: empty ones must not bring in a colour that is not there.
void ColorEmptyPixels(Pixels& pixels) {
  std::array<std::uint64_t, 4> sum{};
  for (std::size_t i = 0; i < pixels.rgba.size(); i += 4) {
    for (int part = 0; part < 3; ++part) sum[part] += pixels.rgba[i + part] * pixels.rgba[i + 3];
    sum[3] += pixels.rgba[i + 3];
  }
  for (std::size_t i = 0; i < pixels.rgba.size() && sum[3] > 0; i += 4) {
    for (int part = 0; part < 3 && pixels.rgba[i + 3] == 0; ++part) {
      pixels.rgba[i + part] = static_cast<std::uint8_t>(sum[part] / sum[3]);
    }
  }
}

// White with the surface's alpha, or its own colours. Cairo multiplies alpha in, textures don't.
Pixels ReadSurface(cairo_surface_t* surface, bool isColored) {
  cairo_surface_flush(surface);
  Pixels pixels{cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface), {}};
  pixels.rgba.assign(static_cast<std::size_t>(pixels.width) * pixels.height * 4, 255);
  for (int y = 0; y < pixels.height; ++y) {
    const unsigned char* row = cairo_image_surface_get_data(surface) + y * cairo_image_surface_get_stride(surface);
    std::uint8_t* out = &pixels.rgba[static_cast<std::size_t>(y) * pixels.width * 4];
    for (int x = 0; x < pixels.width; ++x, out += 4) {
      if (!isColored) {
        out[3] = row[x];
        continue;
      }
      std::uint32_t argb;
      std::memcpy(&argb, row + x * 4, 4);
      const std::uint32_t alpha = argb >> 24;
      for (int part = 0; part < 3 && alpha > 0; ++part) {
        out[part] = static_cast<std::uint8_t>(std::min(255u, ((argb >> (16 - 8 * part)) & 255) * 255 / alpha));
      }
      out[3] = static_cast<std::uint8_t>(alpha);
    }
  }
  if (isColored) ColorEmptyPixels(pixels);
  return pixels;
}

Sheet& AddSheet(bool isColored) {
  TexturePtr texture = isColored ? Texture::FromPixels({SheetSize, SheetSize, {}}) : std::make_shared<WhiteSheet>();
  texture->name = "Letters";
  return state.sheets.emplace_back(Sheet{texture, isColored});
}

void Put(const Pixels& pixels, GlyphPicture& picture) {
  Sheet* sheet = nullptr;
  for (Sheet& each : state.sheets)
    if (each.isColored == picture.isColored) sheet = &each;
  auto place = sheet ? sheet->FindRoom(pixels.width, pixels.height) : std::nullopt;
  if (!place) {
    sheet = &AddSheet(picture.isColored);
    place = sheet->FindRoom(pixels.width, pixels.height);
  }
  const auto [x, y] = *place;
  picture.sheet = sheet->texture;
  picture.sheet->WritePart(x, y, pixels);
  constexpr float Share = 1.0f / SheetSize;
  picture.uv = {Vec2{float(x), float(y)} * Share, Vec2{float(x + pixels.width), float(y + pixels.height)} * Share};
}

// The glyph's shape, made smaller, becomes the drawing's path.
void Trace(cairo_t* drawing, const cairo_glyph_t& glyph, double scale) {
  cairo_glyph_path(drawing, &glyph, 1);
  cairo_path_t* shape = cairo_copy_path(drawing);
  cairo_new_path(drawing);
  cairo_save(drawing);
  cairo_scale(drawing, scale, scale);
  cairo_append_path(drawing, shape);
  cairo_restore(drawing);
  cairo_path_destroy(shape);
}

// Cairo keeps every glyph in every size that it was asked for, so plain letters are all made from the largest.
GlyphPicture Make(const PictureKey& key) {
  const int fontHeight = FindFont(key.font, LargestHeight).isColored ? key.height : LargestHeight;
  const ScaledFont& font = FindFont(key.font, fontHeight);
  const double scale = static_cast<double>(key.height) / fontHeight;
  GlyphPicture picture;
  picture.isColored = font.isColored;
  const float outline = font.isColored ? 0 : static_cast<float>(key.outline) / 16;

  cairo_glyph_t glyph{key.glyph, 0, 0};
  cairo_text_extents_t extents;
  cairo_scaled_font_glyph_extents(font.font, &glyph, 1, &extents);
  if (extents.width <= 0 || extents.height <= 0) return picture;
  const int left = static_cast<int>(std::floor(extents.x_bearing * scale - outline)) - Gap;
  const int top = static_cast<int>(std::floor(extents.y_bearing * scale - outline)) - Gap;
  const int right = static_cast<int>(std::ceil((extents.x_bearing + extents.width) * scale + outline)) + Gap;
  const int bottom = static_cast<int>(std::ceil((extents.y_bearing + extents.height) * scale + outline)) + Gap;
  if (right - left > SheetSize || bottom - top > SheetSize) return picture;

  cairo_surface_t* surface =
      cairo_image_surface_create(font.isColored ? CAIRO_FORMAT_ARGB32 : CAIRO_FORMAT_A8, right - left, bottom - top);
  cairo_t* drawing = cairo_create(surface);
  cairo_translate(drawing, -left, -top);
  cairo_set_scaled_font(drawing, font.font);
  cairo_set_source_rgb(drawing, 1, 1, 1);
  if (font.isColored) {
    cairo_show_glyphs(drawing, &glyph, 1);
  } else if (outline > 0) {
    Trace(drawing, glyph, scale);
    cairo_set_line_join(drawing, CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_width(drawing, outline * 2);
    cairo_stroke_preserve(drawing);
    // Only a ring: under a letter that is faded it must not show. It reaches a little under the letter's edge.
    cairo_set_operator(drawing, CAIRO_OPERATOR_DEST_OUT);
    cairo_fill_preserve(drawing);
    cairo_set_operator(drawing, CAIRO_OPERATOR_OVER);
    cairo_set_line_width(drawing, RingOverlap * 2);
    cairo_stroke(drawing);
  } else {
    Trace(drawing, glyph, scale);
    cairo_fill(drawing);
  }
  Put(ReadSurface(surface, font.isColored), picture);
  cairo_destroy(drawing);
  cairo_surface_destroy(surface);

  const float share = 1.0f / static_cast<float>(key.height);
  picture.box = {Vec2{float(left), float(-bottom)} * share, Vec2{float(right), float(-top)} * share};
  return picture;
}

// Steps that grow with the width: an outline of a text that changes its size a little keeps its pictures.
int OutlineStep(float pixels) {
  if (pixels <= 0) return 0;
  const float step = std::exp2(std::floor(std::log2(std::max(pixels, 0.5f))) - 3);
  return std::max(1, static_cast<int>(std::round(std::round(pixels / step) * step * 16)));
}

}  // namespace

int GlyphPictures::HeightFor(float pixels) {
  // Small letters stand between the pixels of the screen: they stay sharp when they are made from a finer picture.
  const float wanted = pixels < 48 ? pixels * 1.25f : pixels;
  float height = SmallestHeight;
  while (height < wanted && height < LargestHeight) height *= 1.25f;
  return std::min(static_cast<int>(height), LargestHeight);
}

void GlyphPictures::BeginFrame(double milliseconds) {
  state.millisecondsLeft = milliseconds;
  state.areAnyLate = false;
}

bool GlyphPictures::AreAnyLate() {
  return state.areAnyLate;
}

const GlyphPicture* GlyphPictures::Get(PangoFont* font, unsigned glyph, int height, float outline) {
  const PictureKey key{font, glyph, height, OutlineStep(outline * static_cast<float>(height))};
  if (auto found = state.pictures.find(key); found != state.pictures.end()) return &found->second;
  if (state.millisecondsLeft <= 0) {
    state.areAnyLate = true;
    return nullptr;
  }
  double start = FrameMeter::ThreadMilliseconds();
  const GlyphPicture& made = state.pictures.emplace(key, Make(key)).first->second;
  state.millisecondsLeft -= FrameMeter::ThreadMilliseconds() - start;
  return &made;
}

const GlyphPicture& GlyphPictures::Solid() {
  if (!state.solid) {
    constexpr int Side = 8;
    state.solid.emplace();
    Put({Side, Side, std::vector<std::uint8_t>(Side * Side * 4, 255)}, *state.solid);
    // Its middle only, where no neighbour shines in.
    state.solid->uv = {state.solid->uv.Center(), state.solid->uv.Center()};
  }
  return *state.solid;
}

unsigned GlyphPictures::Generation() {
  return state.generation;
}

void GlyphPictures::TidyUp() {
  if (Clock::Frame() > state.tidiedAt + FramesToChangeOver) state.dropped.clear();
  // When all of them are in use at once there is nothing to win: so not too often.
  std::uint64_t pause = state.sheets.size() > 2 * MostSheets ? 2 * FramesToChangeOver : FramesBetweenTidying;
  if (state.sheets.size() <= MostSheets || Clock::Frame() < state.tidiedAt + pause) return;
  state.dropped = std::exchange(state.sheets, {});
  state.pictures.clear();
  state.solid.reset();
  state.tidiedAt = Clock::Frame();
  ++state.generation;
}

}  // namespace engine
