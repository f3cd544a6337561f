/*
 * Finds a picture's size in the first bytes of its file without decoding it. A PNG has it at fixed
 * places, while a JPEG is walked part by part up to its frame header, and a turned camera is noted
 * on the way. Numbers are put together byte by byte, in either byte order.
 */
#include "engine/drawing/PhotoHead.h"

#include <cstdint>

namespace engine {
namespace {

// Beyond the end there are zeros.
std::uint32_t Number(std::string_view bytes, size_t at, size_t length, bool beginsWithLast = false) {
  std::uint32_t number = 0;
  for (size_t i = 0; i < length; ++i) {
    size_t place = at + (beginsWithLast ? length - 1 - i : i);
    number = number << 8 | (place < bytes.size() ? static_cast<std::uint8_t>(bytes[place]) : 0);
  }
  return number;
}

// A list of numbered notes, each of 12 bytes.
bool IsOnItsSide(std::string_view notes) {
  // Orientations 5 to 8 are those that swap width and height.
  constexpr std::uint32_t Orientation = 0x112, FirstOnSide = 5;
  bool beginsWithLast = notes.starts_with("II");
  // Bytes 4 to 7 say where the list begins, counted from the start of the notes. Its first two
  // bytes are the number of entries, and an entry's value stands 8 bytes into it.
  size_t list = Number(notes, 4, 4, beginsWithLast), count = Number(notes, list, 2, beginsWithLast);
  for (size_t note = list + 2; note < list + 2 + 12 * count; note += 12)
    if (Number(notes, note, 2, beginsWithLast) == Orientation)
      return Number(notes, note + 8, 2, beginsWithLast) >= FirstOnSide;
  return false;
}

PhotoHead ReadJpeg(std::string_view bytes) {
  constexpr std::uint32_t Notes = 0xffe1, Shapes = 0xffc0;
  constexpr std::string_view Exif("Exif\0\0", 6);
  PhotoHead head;
  // The first two bytes are the start marker. A part's length includes its own two bytes but not
  // the marker's, so a length of 16 leads 18 bytes on.
  for (size_t at = 2; at < bytes.size(); at += 2 + Number(bytes, at + 2, 2)) {
    while (Number(bytes, at, 2) == 0xffff) ++at;  // it may be filled up
    std::uint32_t kind = Number(bytes, at, 2);
    // No marker. Past the end the number is 0, so a file that is cut short ends here, too, with a
    // size of 0.
    if (kind < 0xff00) break;
    auto part = bytes.substr(std::min(bytes.size(), at + 4), Number(bytes, at + 2, 2));
    if (kind == Notes && part.starts_with(Exif)) head.isOnItsSide = IsOnItsSide(part.substr(Exif.size()));
    // The markers from 0xffc0 to 0xffcf begin a frame, but for these three, which carry tables or
    // are reserved.
    if ((kind & 0xfff0) != Shapes || kind == 0xffc4 || kind == 0xffc8 || kind == 0xffcc) continue;
    // Byte 0 is the sample precision; the height comes before the width.
    head.height = static_cast<int>(Number(part, 1, 2));
    head.width = static_cast<int>(Number(part, 3, 2));
    break;
  }
  return head;
}

}  // namespace

PhotoHead PhotoHead::Read(std::string_view bytes) {
  if (!bytes.starts_with("\x89PNG")) return ReadJpeg(bytes);
  if (bytes.substr(12, 4) != "IHDR") return {};
  return {static_cast<int>(Number(bytes, 16, 4)), static_cast<int>(Number(bytes, 20, 4))};
}

}  // namespace engine
