/*
 * Keeps finished pictures as compressed files in one folder. Get in the header asks FileFor for a
 * name, tries Read, and calls Write after a drawing that took long enough. Read answers a missing
 * or broken file with no pixels, which makes Get draw again. Without a folder the name is empty,
 * so nothing is read or written. The folder is shared by all callers and has no lock, so SetFolder
 * belongs before the threads that call Get.
 */
#include "engine/drawing/DrawnPictures.h"

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <numeric>

#include <librsvg/rsvg.h>
#include <zlib.h>

#include "engine/basics/Clock.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::uintmax_t MostBytesAtStart = 64'000'000;  // an evening may add some more
constexpr std::uintmax_t LeftToOthers = 20'000'000;      // on a nearly full device

std::string& Folder() {
  static auto* folder = new std::string;
  return *folder;
}

// Tells a file that never reached the disk whole.
std::uint64_t SumOf(const CardPixels& pixels) {
  return std::accumulate(pixels.argb.begin(), pixels.argb.end(), std::uint64_t{1});
}

// What was not read for longest goes first.
void MakeRoom() {
  std::error_code error;
  // An unreadable folder gives the end iterator at once, so the list is empty and nothing is
  // removed.
  std::vector<fs::directory_entry> files(fs::directory_iterator(Folder(), error), {});
  std::ranges::sort(files, {}, [&](const auto& file) { return file.last_write_time(error); });
  std::uintmax_t bytes = 0;
  for (const auto& file : files) bytes += file.file_size(error);
  for (size_t i = 0; bytes > MostBytesAtStart && i < files.size(); ++i) {
    bytes -= files[i].file_size(error);
    fs::remove(files[i], error);
  }
}

}  // namespace

void DrawnPictures::SetFolder(std::string folder) {
  Folder() = std::move(folder);
  if (Folder().empty()) return;
  std::error_code error;
  fs::create_directories(Folder(), error);
  MakeRoom();
}

double DrawnPictures::Now() {
  return Clock::Steady();
}

std::string DrawnPictures::FileFor(std::uint64_t drawing, int width, int height) {
  if (Folder().empty()) return {};
  // The librsvg version is in the name because another one may draw other pixels. Files of the old
  // one are then no longer asked for and age out.
  return fmt::format("{}/{:016x}_{}x{}_{}", Folder(), drawing, width, height, LIBRSVG_VERSION);
}

CardPixels DrawnPictures::Read(const std::string& file, int width, int height) {
  std::ifstream stream(file, std::ios::binary);
  std::uint64_t sum = 0;
  if (!stream.read(reinterpret_cast<char*>(&sum), sizeof(sum))) return {};
  std::string packed(std::istreambuf_iterator<char>(stream), {});
  CardPixels pixels{width, height, std::vector<std::uint32_t>(static_cast<size_t>(width) * height)};
  // Goes in as the room in bytes and comes back as the length unpacked, so a stream for a smaller
  // picture is noticed, too.
  uLongf bytes = pixels.argb.size() * 4;
  int result = uncompress(reinterpret_cast<Bytef*>(pixels.argb.data()), &bytes,
                          reinterpret_cast<const Bytef*>(packed.data()), packed.size());
  if (result != Z_OK || bytes != pixels.argb.size() * 4 || SumOf(pixels) != sum) return {};
  std::error_code error;
  // Marks the file as just used; MakeRoom sorts by this time.
  fs::last_write_time(file, fs::file_time_type::clock::now(), error);
  return pixels;
}

void DrawnPictures::Write(const std::string& file, const CardPixels& pixels) {
  std::error_code error;
  if (file.empty() || pixels.argb.empty() || fs::space(Folder(), error).available < LeftToOthers) return;
  // Written under a name of its own and renamed when complete, so a reader meets the old file or
  // the whole new one.
  std::string fresh = fmt::format("{}.{}.{}", file, getpid(),
                                  static_cast<const void*>(&pixels));  // another game or thread may write it, too
  std::ofstream stream(fresh, std::ios::binary);
  std::uint64_t sum = SumOf(pixels);
  stream.write(reinterpret_cast<const char*>(&sum), sizeof(sum));
  uLongf bytes = compressBound(pixels.argb.size() * 4);
  std::string packed(bytes, 0);
  compress2(reinterpret_cast<Bytef*>(packed.data()), &bytes, reinterpret_cast<const Bytef*>(pixels.argb.data()),
            pixels.argb.size() * 4, Z_BEST_SPEED);
  stream.write(packed.data(), static_cast<std::streamsize>(bytes));
  // Closing flushes the rest and may fail, so the stream is checked only afterwards.
  stream.close();
  if (stream)
    fs::rename(fresh, file, error);
  else
    fs::remove(fresh, error);
}

}  // namespace engine
