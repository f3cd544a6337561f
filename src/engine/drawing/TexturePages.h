// Where textures lie on the graphics card. Small ones share pages, so that a whole screen is drawn in few batches.
#pragma once

#include <memory>

#include "engine/basics/Geometry.h"
#include "engine/drawing/Opacity.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

class Texture;

class TexturePages {
 public:
  // Which part of which page shows the texture.
  struct Part {
    SDL_Texture* page = nullptr;
    Vec2 origin, size{1, 1};  // shares of the page, y down
    Vec2 plain;               // where the page is white, for shapes without a texture
    bool hasPlain = false;
    const Opacity* opacity = nullptr;  // of the texture; none: unknown
  };

  // Not all cards can draw with the alpha multiplied in; then the pixels go there without.
  explicit TexturePages(SDL_Renderer* card, unsigned blendMode, bool multiplied);
  ~TexturePages();

  // While a frame is gathered: it is drawn at least so large, in pixels of the screen.
  void Want(Texture& texture, Vec2 size, double within = 0);  // so many seconds
  // Then: draws what is missing, changed, or too coarse. True when a page changed.
  bool Update(bool waitsForPictures);
  // How much the next update brings to the card, 1 being usual. 0: all waits, also what leaves the card.
  void SetShare(double share);
  void AwaitDrawings() const;
  bool AwaitsDrawings() const;
  Part Find(const Texture& texture) const;  // without a page while its first drawing is under way
  Part Plain();

  void ForgetAll();  // the card lost its memory

 private:
  struct State;
  std::shared_ptr<State> _state;
};

}  // namespace engine
