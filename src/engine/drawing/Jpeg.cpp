/*
 * Copies the colour bytes without alpha into a tight buffer and has gdk-pixbuf encode it in
 * memory.
 */
#include "engine/drawing/Jpeg.h"

#include <gdk-pixbuf/gdk-pixbuf.h>

namespace engine {

std::string ToJpeg(const Pixels& pixels) {
  if (pixels.rgba.empty()) return {};
  std::vector<std::uint8_t> rgb;
  for (size_t i = 0; i < pixels.rgba.size(); ++i)
    if (i % 4 != 3) rgb.push_back(pixels.rgba[i]);
  // The pixbuf borrows these bytes and is given no function to free them, so rgb must outlive it.
  auto* picture = gdk_pixbuf_new_from_data(rgb.data(), GDK_COLORSPACE_RGB, false, 8, pixels.width, pixels.height,
                                           pixels.width * 3, nullptr, nullptr);
  char* buffer = nullptr;
  gsize size = 0;
  std::string bytes;
  if (gdk_pixbuf_save_to_buffer(picture, &buffer, &size, "jpeg", nullptr, nullptr)) bytes.assign(buffer, size);
  g_free(buffer);
  g_object_unref(picture);
  return bytes;
}

}  // namespace engine
