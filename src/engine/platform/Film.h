// A film of the net: MP4, WebM and what else is usual. Reading one takes long, so it is done on a worker's thread.
#pragma once

#include "engine/drawing/Texture.h"
#include "engine/platform/Sound.h"

namespace engine {

class Film {
 public:
  static std::shared_ptr<Film> Open(std::string bytes);  // none when it can't be read
  ~Film();

  double Seconds() const;
  const SoundClipPtr& Sound() const { return _sound; }  // none: it is silent
  std::optional<Pixels> PictureAt(double seconds);      // none: the last one still shows

 private:
  class Track;
  Film(std::unique_ptr<Track> pictures, SoundClipPtr sound);

  std::unique_ptr<Track> _pictures;
  SoundClipPtr _sound;
};

}  // namespace engine
