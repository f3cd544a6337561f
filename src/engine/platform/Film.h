// A film of the net: MP4, WebM and what else is usual. Reading one takes long, so it is done on a worker's thread.
#pragma once

#include "engine/drawing/Texture.h"

namespace engine {

class SoundClip;

class Film {
 public:
  static std::shared_ptr<Film> Open(std::string bytes);  // none when it can't be read
  virtual ~Film() = default;

  virtual double Seconds() const = 0;
  virtual std::optional<Pixels> PictureAt(double seconds) = 0;  // none: the last one still shows
  std::shared_ptr<SoundClip> sound;                             // none: it is silent

 protected:
  static constexpr int SoundRate = 44'100;
};

}  // namespace engine
