// Pictures as the screen draws from them: shared, and gone when nobody holds them any more.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Geometry.h"

namespace engine {

// Red, green, blue, alpha bytes from the top left, alpha not multiplied in.
struct Pixels {
  int width = 0, height = 0;
  std::vector<std::uint8_t> rgba;

  Color At(int x, int y) const;
};

// What the graphics card gets: a number for each pixel, alpha in its highest byte, then red, green, blue with the alpha
// multiplied in, so that edges never turn dark or white.
struct CardPixels {
  int width = 0, height = 0;
  std::vector<std::uint32_t> argb;
};

struct Borders {
  float left = 0, top = 0, right = 0, bottom = 0;
  bool Any() const { return left != 0 || top != 0 || right != 0 || bottom != 0; }
};

// Gives a file, or so many bytes of its beginning, on any thread.
using FileReader = std::function<std::string(size_t atMost)>;

// What the screen draws from. Its pixels reach the graphics card when it is first drawn, an SVG's at the size needed.
class Texture : public std::enable_shared_from_this<Texture> {
 public:
  static std::shared_ptr<Texture> FromPixels(Pixels pixels);
  // PNG, JPEG or SVG bytes; none when they can't be read.
  static std::shared_ptr<Texture> FromBytes(std::string_view bytes, std::string name = "DownloadedTexture");
  // The same of a file that stays. Of an SVG only the beginning is read until it is drawn: most never are.
  static std::shared_ptr<Texture> FromFile(const FileReader& read, std::string name);
  virtual ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  virtual int Width() const = 0;  // natural size in pixels
  virtual int Height() const = 0;
  virtual Pixels Read() const;
  virtual void Write(Pixels pixels);                         // for textures made from pixels
  virtual void WritePart(int x, int y, const Pixels& part);  // only there, from the top left
  std::string name;
  Borders borders;  // as an SVG names them: data-borders="left top right bottom"

  // For the renderer: the whole picture at this size, or nothing when it can't be drawn. Runs on several threads.
  virtual CardPixels Render(int width, int height) const = 0;
  enum class Sizes { Any, UpToNatural, Halves, Natural };
  virtual Sizes SharpSizes() const { return Sizes::Halves; }  // those that it should be asked for
  struct Area {
    int x = 0, y = 0, width = 0, height = 0;
    bool IsEmpty() const { return width <= 0 || height <= 0; }
  };
  virtual CardPixels RenderArea(const Area&) const { return {}; }  // at natural size
  virtual int Version() const { return _version; }                 // grows when the picture changes
  std::shared_ptr<Texture> InGrey();                               // shared by all who want it
  static int CountAlive();

 protected:
  Texture();
  void Changed();
  void ChangedAt(const Area& area);  // the rest is as before

 private:
  friend class TexturePages;
  int _version = 0;
  int _wholeVersion = 0;  // since which only the area changed
  Area _changedArea;
  std::shared_ptr<struct TextureSpot> _spot;  // where it lies on the graphics card
  std::weak_ptr<Texture> _grey;
};

using TexturePtr = std::shared_ptr<Texture>;

}  // namespace engine
