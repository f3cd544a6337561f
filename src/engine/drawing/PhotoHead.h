// What the beginning of a PNG or JPEG file tells. The decoders would make room for the whole picture to say the same.
#pragma once

#include <string_view>

namespace engine {

struct PhotoHead {
  int width = 0, height = 0;  // as the file has them; 0: it can't be read
  bool isOnItsSide = false;   // as the phone was held

  static PhotoHead Read(std::string_view bytes);
};

}  // namespace engine
