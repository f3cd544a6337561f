#include "engine/drawing/DrawnPictures.h"

#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <numeric>

#include <librsvg/rsvg.h>

#include "engine/basics/Clock.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::uintmax_t MostBytes = 256 * 1024 * 1024;

std::string& Folder() {
  static auto* folder = new std::string;
  return *folder;
}

// Tells a file that never reached the disk whole.
std::uint64_t SumOf(const CardPixels& pixels) {
  return std::accumulate(pixels.argb.begin(), pixels.argb.end(), std::uint64_t{1});
}

}  // namespace

void DrawnPictures::SetFolder(std::string folder) {
  Folder() = std::move(folder);
  if (Folder().empty()) return;
  std::error_code error;
  std::uintmax_t bytes = 0;
  for (const auto& file : fs::directory_iterator(Folder(), error)) bytes += file.file_size(error);
  if (bytes > MostBytes) fs::remove_all(Folder(), error);
  fs::create_directories(Folder(), error);
}

double DrawnPictures::Now() {
  return Clock::Steady();
}

std::string DrawnPictures::FileFor(std::uint64_t drawing, int width, int height) {
  if (Folder().empty()) return {};
  return fmt::format("{}/{:016x}_{}x{}_{}", Folder(), drawing, width, height, LIBRSVG_VERSION);
}

CardPixels DrawnPictures::Read(const std::string& file, int width, int height) {
  std::ifstream stream(file, std::ios::binary);
  std::uint64_t sum = 0;
  if (!stream.read(reinterpret_cast<char*>(&sum), sizeof(sum))) return {};
  CardPixels pixels{width, height, std::vector<std::uint32_t>(static_cast<size_t>(width) * height)};
  stream.read(reinterpret_cast<char*>(pixels.argb.data()), static_cast<std::streamsize>(pixels.argb.size() * 4));
  if (!stream || SumOf(pixels) != sum) return {};
  return pixels;
}

void DrawnPictures::Write(const std::string& file, const CardPixels& pixels) {
  if (file.empty() || pixels.argb.empty()) return;
  std::string fresh = fmt::format("{}.{}.{}", file, getpid(),
                                  static_cast<const void*>(&pixels));  // another game or thread may write it, too
  std::ofstream stream(fresh, std::ios::binary);
  std::uint64_t sum = SumOf(pixels);
  stream.write(reinterpret_cast<const char*>(&sum), sizeof(sum));
  stream.write(reinterpret_cast<const char*>(pixels.argb.data()), static_cast<std::streamsize>(pixels.argb.size() * 4));
  stream.close();
  std::error_code error;
  if (stream)
    fs::rename(fresh, file, error);
  else
    fs::remove(fresh, error);
}

}  // namespace engine
