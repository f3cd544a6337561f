/*
 * Gives pixels, SVGs, photos and grey copies one interface: a texture knows its size at once and
 * yields a card of premultiplied ARGB when Render is called. FromBytes and FromFile choose the
 * kind by the first bytes and return null for what they can't use. SVGs and photos keep their
 * source, or a way to read it, and decode it at each drawing that needs it. Pixels hold plain
 * RGBA, so Pack and FromCard convert between the two. Changes raise a version, which tells users
 * that a card is out of date.
 */
#include "engine/drawing/Texture.h"

#include <gdk-pixbuf/gdk-pixbuf.h>
#include <librsvg/rsvg.h>
#include <pugixml.hpp>

#include "engine/basics/Console.h"
#include "engine/basics/Words.h"
#include "engine/drawing/DrawnPictures.h"
#include "engine/drawing/PhotoHead.h"

namespace engine {
namespace {

// A plain number without a lock, so textures have to be made and destroyed on one thread.
int texturesAlive = 0;

constexpr int LargestSide = 4096;  // larger photos are read smaller
constexpr size_t BytesOfSvgHead = 256;
// In pixels, and still within an int: 8192 by 8192 just passes.
constexpr int LargestArea = 64 * 1024 * 1024;

std::uint32_t Pack(std::uint32_t r, std::uint32_t g, std::uint32_t b, std::uint32_t a) {
  // Adding 127 rounds to the nearest: 200 at alpha 128 becomes 100.
  auto times = [a](std::uint32_t channel) { return (channel * a + 127) / 255; };
  return a << 24 | times(r) << 16 | times(g) << 8 | times(b);
}

CardPixels ToCard(const Pixels& pixels) {
  CardPixels card{pixels.width, pixels.height, {}};
  card.argb.resize(static_cast<size_t>(pixels.width) * pixels.height);
  // Read without checks, so rgba must hold four bytes for each pixel.
  const std::uint8_t* from = pixels.rgba.data();
  for (auto& to : card.argb) {
    to = from[3] == 0 ? 0 : Pack(from[0], from[1], from[2], from[3]);
    from += 4;
  }
  return card;
}

Pixels FromCard(const CardPixels& card) {
  Pixels pixels{card.width, card.height, {}};
  pixels.rgba.resize(card.argb.size() * 4);
  std::uint8_t* to = pixels.rgba.data();
  for (std::uint32_t argb : card.argb) {
    std::uint32_t a = argb >> 24;
    // Undoes Pack as far as rounding allows: 100 at alpha 128 becomes 199, where 200 went in.
    // Alpha 0 would divide by zero, and a channel above its alpha would exceed 255.
    auto without = [a](std::uint32_t channel) {
      return static_cast<std::uint8_t>(a == 0 ? 0 : std::min<std::uint32_t>(255, (channel * 255 + a / 2) / a));
    };
    *to++ = without(argb >> 16 & 255);
    *to++ = without(argb >> 8 & 255);
    *to++ = without(argb & 255);
    *to++ = static_cast<std::uint8_t>(a);
  }
  return pixels;
}

// Each new pixel is the mean of those below it.
CardPixels Shrink(const CardPixels& from, int width, int height) {
  CardPixels to{width, height, {}};
  to.argb.resize(static_cast<size_t>(width) * height);
  for (int y = 0; y < height; ++y) {
    // Shrinking 10 rows to 4 takes rows 0-1, 2-4, 5-6 and 7-9. One direction may grow while the
    // other shrinks; then the range would be empty, so it has at least one row.
    int top = y * from.height / height, bottom = std::max(top + 1, (y + 1) * from.height / height);
    for (int x = 0; x < width; ++x) {
      int left = x * from.width / width, right = std::max(left + 1, (x + 1) * from.width / width);
      // The channels are premultiplied, so transparent pixels don't tint the mean with their
      // hidden colour.
      std::array<std::uint32_t, 4> sum{};
      for (int row = top; row < bottom; ++row)
        for (int column = left; column < right; ++column) {
          std::uint32_t argb = from.argb[static_cast<size_t>(row) * from.width + column];
          for (int i = 0; i < 4; ++i) sum[i] += argb >> (8 * i) & 255;
        }
      std::uint32_t count = static_cast<std::uint32_t>((bottom - top) * (right - left)), mean = 0;
      for (int i = 0; i < 4; ++i) mean |= (sum[i] + count / 2) / count << (8 * i);
      to.argb[static_cast<size_t>(y) * width + x] = mean;
    }
  }
  return to;
}

class PixelTexture : public Texture {
 public:
  explicit PixelTexture(Pixels pixels) { Write(std::move(pixels)); }
  int Width() const override { return _pixels.width; }
  int Height() const override { return _pixels.height; }
  Pixels Read() const override { return _pixels; }
  // The buffer is brought to exactly four bytes per pixel, filled up with transparent ones,
  // because the other methods index it without checks. Negative sides count as 0.
  void Write(Pixels pixels) override {
    _pixels = std::move(pixels);
    _pixels.width = std::max(0, _pixels.width);
    _pixels.height = std::max(0, _pixels.height);
    _pixels.rgba.resize(static_cast<size_t>(_pixels.width) * _pixels.height * 4);
    Changed();
  }
  // A sheet of many small pictures, as of letters, would lose them when it is made smaller.
  void WritePart(int x, int y, const Pixels& part) override {
    // This stays set, even after a later Write.
    _isSheet = true;
    // Only what lies on the texture is copied. A part 10 wide at x = -2 gives an area of 8 from x
    // = 0, read from the third column of the part on.
    Area area{std::max(0, x), std::max(0, y), 0, 0};
    area.width = std::min(_pixels.width, x + part.width) - area.x;
    area.height = std::min(_pixels.height, y + part.height) - area.y;
    if (area.IsEmpty()) return;
    for (int row = area.y; row < area.y + area.height; ++row)
      std::copy_n(part.rgba.data() + (static_cast<size_t>(row - y) * part.width + (area.x - x)) * 4, area.width * 4,
                  _pixels.rgba.data() + (static_cast<size_t>(row) * _pixels.width + area.x) * 4);
    // Only this area is reported, so that a new letter needn't cost the whole sheet.
    ChangedAt(area);
  }
  Sizes SharpSizes() const override { return _isSheet ? Sizes::Natural : Sizes::Halves; }
  CardPixels Render(int width, int height) const override {
    auto card = ToCard(_pixels);
    // It isn't enlarged here: if neither side is smaller than the texture, the card comes in the
    // natural size, whatever was asked for.
    if (width < card.width || height < card.height) return Shrink(card, width, height);
    return card;
  }
  // In natural size, without scaling; the area has to lie within the texture.
  CardPixels RenderArea(const Area& area) const override {
    Pixels part{area.width, area.height, {}};
    part.rgba.reserve(static_cast<size_t>(area.width) * area.height * 4);
    for (int row = area.y; row < area.y + area.height; ++row) {
      const std::uint8_t* from = _pixels.rgba.data() + (static_cast<size_t>(row) * _pixels.width + area.x) * 4;
      part.rgba.insert(part.rgba.end(), from, from + area.width * 4);
    }
    return ToCard(part);
  }

 private:
  Pixels _pixels;
  bool _isSheet = false;
};

// Reads what it needs to know at once, and the shapes each time it is drawn: they take far more room than their text.
class SvgTexture : public Texture {
 public:
  SvgTexture(FileReader read, Vec2 size, bool isSoft) : _read(std::move(read)), _size(size), _isSoft(isSoft) {}
  int Width() const override { return static_cast<int>(std::lround(_size.x)); }
  int Height() const override { return static_cast<int>(std::lround(_size.y)); }
  Sizes SharpSizes() const override { return _isSoft ? Sizes::UpToNatural : Sizes::Any; }

  CardPixels Render(int width, int height) const override {
    std::string svg = _read(SIZE_MAX);
    // The key is a hash of the text together with the size, so equal pictures share it whatever
    // their names. The drawing is handed over as a function and not done beforehand.
    return DrawnPictures::Get(std::hash<std::string>{}(svg), width, height, [&] { return Draw(svg, width, height); });
  }

 private:
  CardPixels Draw(const std::string& svg, int width, int height) const {
    auto* shapes = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), nullptr);
    if (!shapes) return {};
    CardPixels card{width, height, {}};
    card.argb.resize(static_cast<size_t>(width) * height);
    // Cairo draws straight into the card, whose layout is the same as that of Pack: premultiplied,
    // 32 bits a pixel, rows without padding. The card begins transparent, as resize fills it with
    // zeros.
    auto* surface = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(card.argb.data()),
                                                        CAIRO_FORMAT_ARGB32, width, height, width * 4);
    auto* cairo = cairo_create(surface);
    // Each axis has its own scale, so the picture fills the card even if the proportions differ.
    cairo_scale(cairo, width / _size.x, height / _size.y);
    RsvgRectangle whole{0, 0, _size.x, _size.y};
    bool drawn = rsvg_handle_render_document(shapes, cairo, &whole, nullptr);
    g_object_unref(shapes);
    cairo_destroy(cairo);
    // Finishing makes cairo write what is pending and let go of the card's memory before the card
    // is returned.
    cairo_surface_finish(surface);
    cairo_surface_destroy(surface);
    if (!drawn) return {};
    return card;
  }

  FileReader _read;
  Vec2 _size;
  bool _isSoft;  // without sharp edges: it may be stretched
};

class GreyTexture : public Texture {
 public:
  explicit GreyTexture(TexturePtr coloured) : _coloured(std::move(coloured)) { name = _coloured->name; }
  int Width() const override { return _coloured->Width(); }
  int Height() const override { return _coloured->Height(); }
  // The version is that of the coloured texture, so a change there makes the grey one out of date
  // as well.
  int Version() const override { return _coloured->Version(); }
  Sizes SharpSizes() const override { return _coloured->SharpSizes(); }
  CardPixels Render(int width, int height) const override {
    auto card = _coloured->Render(width, height);
    for (auto& argb : card.argb) {
      // The weights add up to 256, so white stays white and pure red becomes 76. As they are
      // applied to premultiplied channels, the result can't exceed alpha.
      std::uint32_t light = ((argb >> 16 & 255) * 77 + (argb >> 8 & 255) * 150 + (argb & 255) * 29) >> 8;
      argb = (argb & 0xff000000u) | light << 16 | light << 8 | light;
    }
    return card;
  }

 private:
  TexturePtr _coloured;
};

float ReadLength(const pugi::xml_attribute& attribute) {
  std::string_view text = attribute.as_string();
  // A percentage has no size of its own; 0 sends ReadSvg to the viewBox, as a missing attribute
  // does.
  return text.ends_with('%') ? 0 : attribute.as_float();
}

// The outermost element of a picture that begins as ours do, without its shapes.
std::optional<std::string> OutermostOf(std::string_view beginning) {
  size_t end = beginning.find('>');
  // Nothing is returned if the element doesn't end within this beginning or closes itself.
  // Otherwise a closing tag is added, so that the parser gets a complete document.
  if (!beginning.starts_with("<svg ") || end == std::string_view::npos || beginning[end - 1] == '/') return {};
  return std::string(beginning.substr(0, end + 1)) + "</svg>";
}

int Count(std::string_view text, std::string_view what) {
  int count = 0;
  for (size_t at = text.find(what); at != std::string_view::npos; at = text.find(what, at + 1)) ++count;
  return count;
}

// A stranger's few hundred bytes could keep a drawing thread busy for hours: with shapes that are drawn again and
// again, as masks within masks, or with noise. So each shape is drawn once, and shadows are few. Elsewhere than in
// plain UTF-8, and in texts that stand for others, such shapes would hide.
bool IsQuicklyDrawn(std::string_view svg) {
  constexpr int MostFiltered = 20;
  constexpr std::string_view DrawnAgain[] = {"mask", "pattern", "use", "image", "marker", "include"};
  auto has = [&](std::string_view element) {
    // Compares only the beginnings of names, with or without a namespace prefix, so longer names
    // that begin alike are refused too.
    return Count(svg, fmt::format("<{}", element)) + Count(svg, fmt::format(":{}", element)) > 0;
  };
  std::string_view declaration = svg.substr(0, svg.find('>'));
  // If no encoding is named, the search starts at npos and finds nothing, which counts as UTF-8.
  size_t encoding = declaration.find_first_of("'\"", declaration.find("encoding"));
  bool isPlain = svg.find('\0') == svg.npos && Count(svg, "<!ENTITY") == 0 &&
                 (encoding == svg.npos || SmallLetters(svg.substr(encoding + 1, 5)) == "utf-8");
  // Blur is the one filter step allowed, so every element that begins with fe must be one. The
  // word filter may occur 60 times, three for each of 20.
  return isPlain && std::ranges::none_of(DrawnAgain, has) && Count(svg, ":fe") == 0 &&
         Count(svg, "<fe") == Count(svg, "<feGaussianBlur") && Count(svg, "filter") <= 3 * MostFiltered;
}

TexturePtr ReadSvg(std::string head, FileReader read) {
  pugi::xml_document document;
  // The parser works inside head and changes it, which is why head is taken by value and has to
  // outlive the document.
  if (!document.load_buffer_inplace(head.data(), head.size(), pugi::parse_minimal | pugi::parse_doctype)) return {};
  auto svg = document.document_element();
  std::string_view root = svg.name();
  if (root != "svg" && !root.ends_with(":svg")) return {};
  Vec2 size{ReadLength(svg.attribute("width")), ReadLength(svg.attribute("height"))};
  // If either length is missing, both come from the viewBox, whose four numbers may be parted by
  // commas or spaces.
  if (size.x <= 0 || size.y <= 0) {
    float x = 0, y = 0;
    std::string view = svg.attribute("viewBox").as_string();
    std::replace(view.begin(), view.end(), ',', ' ');
    if (std::sscanf(view.c_str(), "%f %f %f %f", &x, &y, &size.x, &size.y) != 4) return {};
  }
  // Put as a negation so that NaN is refused too, since each comparison with it is false.
  if (!(size.x >= 1 && size.y >= 1 && size.x <= LargestSide && size.y <= LargestSide)) return {};
  auto texture = std::make_shared<SvgTexture>(std::move(read), size,
                                              std::string_view(svg.attribute("class").as_string()) == "soft");
  Borders& borders = texture->borders;
  // If fewer than four numbers are given, the remaining borders keep their defaults.
  std::sscanf(svg.attribute("data-borders").as_string(), "%f %f %f %f", &borders.left, &borders.top, &borders.right,
              &borders.bottom);
  return texture;
}

// Kept as it came: at first only its head is read, and the rest where it is drawn, beside the game.
class PhotoTexture : public Texture {
 public:
  explicit PhotoTexture(std::string_view bytes) : _bytes(bytes) { ReadHead(); }
  // The width stays 0 if ReadHead refuses the photo, and FromBytes then drops it.
  bool IsReadable() const { return _width > 0; }
  int Width() const override { return _isTurned ? _height : _width; }
  int Height() const override { return _isTurned ? _width : _height; }
  Sizes SharpSizes() const override { return Sizes::Any; }

  CardPixels Render(int width, int height) const override {
    width = std::min(width, Width());  // no larger than it came: the card enlarges it as well
    height = std::min(height, Height());
    Loader loader = Open();
    // The loader scales before the photo is turned upright, so it needs the sides as the file has
    // them.
    std::pair size = _isTurned ? std::pair(height, width) : std::pair(width, height);
    // The plus makes the lambda a plain function pointer, as a C callback must be. It gets the
    // address of size, which therefore has to last until the loader is closed.
    auto prepare = +[](GdkPixbufLoader* self, int, int, std::pair<int, int>* wanted) {
      gdk_pixbuf_loader_set_size(self, wanted->first, wanted->second);
    };
    // Connected before the first write, because the signal comes during writing, as soon as the
    // size is known.
    g_signal_connect(loader.get(), "size-prepared", G_CALLBACK(prepare), &size);
    bool isRead =
        gdk_pixbuf_loader_write(loader.get(), reinterpret_cast<const guchar*>(_bytes.data()), _bytes.size(), nullptr);
    // The close stands first in the condition, so that it happens even if writing failed.
    if (!gdk_pixbuf_loader_close(loader.get(), nullptr) || !isRead) return {};
    // This gives a reference of our own, to be released below; the loader's pixbuf remains the
    // loader's.
    auto* upright = gdk_pixbuf_apply_embedded_orientation(gdk_pixbuf_loader_get_pixbuf(loader.get()));
    CardPixels card{gdk_pixbuf_get_width(upright), gdk_pixbuf_get_height(upright), {}};
    int channels = gdk_pixbuf_get_n_channels(upright), stride = gdk_pixbuf_get_rowstride(upright);
    const std::uint8_t* rows = gdk_pixbuf_read_pixels(upright);
    card.argb.reserve(static_cast<size_t>(card.width) * card.height);
    for (int y = 0; y < card.height; ++y)
      for (int x = 0; x < card.width; ++x) {
        // Rows may have padding at their ends, so the stride counts and not the width times the
        // channels.
        const std::uint8_t* from = rows + static_cast<size_t>(y) * stride + static_cast<size_t>(x) * channels;
        card.argb.push_back(Pack(from[0], from[1], from[2], channels == 4 ? from[3] : 255));
      }
    g_object_unref(upright);
    return card;
  }

 private:
  using Loader = std::unique_ptr<GdkPixbufLoader, decltype(&g_object_unref)>;

  Loader Open() const {
    // FromBytes lets only PNG and JPEG through, so the first byte is enough to tell them apart.
    return {gdk_pixbuf_loader_new_with_type(_bytes.starts_with('\x89') ? "png" : "jpeg", nullptr), &g_object_unref};
  }

  void ReadHead() {
    auto head = PhotoHead::Read(_bytes);
    // Multiplied in 64 bits, since two large sides would overflow an int.
    if (head.width <= 0 || head.height <= 0 || std::int64_t{head.width} * head.height > LargestArea) return;
    // One factor keeps the proportions: 8192 by 2048 becomes 4096 by 1024. A very thin photo keeps
    // at least one pixel.
    double share = std::min(1.0, static_cast<double>(LargestSide) / std::max(head.width, head.height));
    _width = std::max(1, static_cast<int>(head.width * share));
    _height = std::max(1, static_cast<int>(head.height * share));
    _isTurned = head.isOnItsSide;
  }

  std::string _bytes;
  int _width = 0, _height = 0;  // as the file has them
  bool _isTurned = false;
};

}  // namespace

Color Pixels::At(int x, int y) const {
  // Points outside are transparent, so callers may look past the edge.
  if (x < 0 || y < 0 || x >= width || y >= height) return Color::Clear();
  const std::uint8_t* pixel = rgba.data() + (static_cast<size_t>(y) * width + x) * 4;
  return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

Texture::Texture() {
  ++texturesAlive;
}
Texture::~Texture() {
  --texturesAlive;
}
int Texture::CountAlive() {
  return texturesAlive;
}

TexturePtr Texture::FromPixels(Pixels pixels) {
  return std::make_shared<PixelTexture>(std::move(pixels));
}

TexturePtr Texture::FromBytes(std::string_view bytes, std::string name) {
  TexturePtr texture;
  if (bytes.starts_with("\x89PNG") || bytes.starts_with("\xff\xd8\xff")) {
    auto photo = std::make_shared<PhotoTexture>(bytes);
    if (photo->IsReadable()) texture = std::move(photo);
  } else if (bytes.substr(0, 4096).find("<") != std::string_view::npos && IsQuicklyDrawn(bytes)) {
    bool isWhole = bytes.ends_with("</svg>") || bytes.ends_with("</svg>\n");
    // The short way, parsing just the outermost element, is taken if the text has its end.
    // Otherwise all of it is parsed, so that a broken file is refused here and not when it is
    // drawn.
    auto head = isWhole ? OutermostOf(bytes) : std::nullopt;
    texture = ReadSvg(head ? *head : std::string(bytes),
                      [svg = std::string(bytes)](size_t atMost) { return svg.substr(0, atMost); });
  }
  if (texture) texture->name = std::move(name);
  return texture;
}

TexturePtr Texture::FromFile(const FileReader& read, std::string name) {
  // Often the outermost element fits into the first 256 bytes, and the rest isn't read before the
  // picture is drawn. If it doesn't, or this is no such SVG, the whole file is read and FromBytes
  // decides.
  auto head = OutermostOf(read(BytesOfSvgHead));
  if (!head) return FromBytes(read(SIZE_MAX), std::move(name));
  auto texture = ReadSvg(std::move(*head), read);
  if (texture) texture->name = std::move(name);
  return texture;
}

Pixels Texture::Read() const {
  auto card = Render(Width(), Height());
  // Makes the number of pixels agree with the card's sides, as FromCard takes it from the buffer.
  // A failed drawing gives an empty picture.
  card.argb.resize(static_cast<size_t>(card.width) * card.height);
  return FromCard(card);
}

void Texture::Write(Pixels) {
  Console::Error("The texture {} can't be written", name);
}
void Texture::WritePart(int, int, const Pixels&) {
  Console::Error("The texture {} can't be written", name);
}

void Texture::Changed() {
  _wholeVersion = ++_version;
  // The area starts anew, so it covers just the parts changed since the last change of the whole.
  _changedArea = {};
}

void Texture::ChangedAt(const Area& area) {
  ++_version;
  Area& all = _changedArea;
  if (all.IsEmpty()) {
    all = area;
    return;
  }
  // The far edges have to be found before x and y move. A 10 by 10 area at 0, 0 and another at 20,
  // 5 become one of 30 by 15, which also takes in pixels that didn't change.
  int right = std::max(all.x + all.width, area.x + area.width);
  int bottom = std::max(all.y + all.height, area.y + area.height);
  all.x = std::min(all.x, area.x);
  all.y = std::min(all.y, area.y);
  all.width = right - all.x;
  all.height = bottom - all.y;
}

TexturePtr Texture::InGrey() {
  auto grey = _grey.lock();
  // The grey texture holds this one, so this one keeps only a weak pointer to it; otherwise
  // neither would ever be freed. A shared pointer must already own this texture, or
  // shared_from_this throws.
  if (!grey) _grey = grey = std::make_shared<GreyTexture>(shared_from_this());
  return grey;
}

}  // namespace engine
