#include "engine/platform/Device.h"

#include <malloc.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <fstream>
#include <random>
#include <thread>

#include <SDL2/SDL.h>

#include "engine/basics/Console.h"
#include "engine/platform/KeptFile.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Window.h"

namespace engine {
namespace {

constexpr const char* ApplicationVersion = "1.0.0";
constexpr size_t IdLength = 32;
constexpr std::string_view AllowedSchemes[] = {"http", "https", "mailto", "market", "itms-apps"};

// The value behind a name in one of the system's lists, as "MemTotal:  16384 kB".
std::string Look(const char* file, std::string_view name) {
  std::ifstream lines(file);
  for (std::string line; std::getline(lines, line);) {
    if (!line.starts_with(name)) continue;
    auto value = line.find_first_not_of(" \t:", name.size());
    return value == std::string::npos ? "" : line.substr(value);
  }
  return {};
}

std::int64_t LookNumber(const char* file, std::string_view name) {
  return std::strtoll(Look(file, name).c_str(), nullptr, 10);
}

std::string ReadLine(const char* file) {
  std::ifstream lines(file);
  std::string line;
  std::getline(lines, line);
  return line;
}

std::string MakeId() {
  std::random_device random;
  return fmt::format("{:08x}{:08x}{:08x}{:08x}", random(), random(), random(), random());
}

// Kept here while there is no display that has a clipboard.
std::string& OwnClipboard() {
  static std::string text;
  return text;
}

}  // namespace

std::string Device::Version() {
  return ApplicationVersion;
}

std::string Device::Id() {
  std::string path = Files::DataFolder() + "device-id";
  std::string id = KeptFile::Read(path).substr(0, IdLength);
  if (id.size() != IdLength || id.find_first_not_of("0123456789abcdef") != std::string::npos) {
    id = MakeId();
    KeptFile::Write(path, id);
  }
  return id;
}

std::string Device::Name() {
  char name[256] = {};
  return gethostname(name, sizeof(name) - 1) == 0 ? name : "desk";
}

std::string Device::Model() {
  std::string model = ReadLine("/sys/class/dmi/id/product_name");
  return model.empty() ? "Desk machine" : model;
}

std::string Device::System() {
  utsname system{};
  return uname(&system) == 0 ? fmt::format("{} {}", system.sysname, system.release) : "Linux";
}

std::string Device::Processor() {
  std::string name = Look("/proc/cpuinfo", "model name");
  return name.empty() ? "unknown" : name;
}
int Device::ProcessorCount() {
  return std::max(1, static_cast<int>(std::thread::hardware_concurrency()));
}
int Device::ProcessorMegahertz() {
  return static_cast<int>(LookNumber("/proc/cpuinfo", "cpu MHz"));
}
int Device::MemoryMegabytes() {
  return static_cast<int>(LookNumber("/proc/meminfo", "MemTotal") / 1024);
}

std::string Device::Graphics() {
  return Window::CardFact(CardFact::Name);
}
std::string Device::GraphicsInterface() {
  return Window::CardName();
}
std::string Device::GraphicsVersion() {
  return Window::CardFact(CardFact::Version);
}
int Device::ShaderLevel() {
  double version = std::strtod(Window::CardFact(CardFact::ShaderVersion).c_str(), nullptr);
  constexpr std::pair<double, int> Levels[] = {{4.3, 50}, {4, 41}, {3.3, 40}, {1.3, 30}, {1, 20}};
  for (auto [least, level] : Levels)
    if (version >= least) return level;
  return 0;
}
int Device::GraphicsMegabytes() {
  // Only some drivers tell; the others take what they need of the machine's memory.
  auto bytes = std::strtoll(ReadLine("/sys/class/drm/card0/device/mem_info_vram_total").c_str(), nullptr, 10);
  return bytes > 0 ? static_cast<int>(bytes >> 20) : MemoryMegabytes() / 4;
}
int Device::LargestTexture() {
  return Window::LargestTexture();
}

std::int64_t Device::UsedMemory() {
  return LookNumber("/proc/self/status", "VmRSS") * 1024;
}
std::int64_t Device::FreeMemory() {
  return LookNumber("/proc/meminfo", "MemAvailable") * 1024;
}

// Large blocks, such as a picture's pixels, come from the system and go back to it. Left alone, the allocator raises
// this limit with use, and then each drawing thread keeps a backdrop's worth for good. A sheet of letters stays below
// it.
[[maybe_unused]] static const int isLimitFixed = mallopt(M_MMAP_THRESHOLD, 300 * 1024);
// Nor does the heap's end go back and forth with each smaller one. Every thread's heap keeps so much at its end.
[[maybe_unused]] static const int isEndCalm = mallopt(M_TRIM_THRESHOLD, 512 * 1024);
// Small blocks are joined as they are freed, not by the thousand in the frame that next wants a large one.
[[maybe_unused]] static const int isFreeingEven = mallopt(M_MXFAST, 0);

#if __has_feature(address_sanitizer)
// The sanitizer looks for the size of a loaded library's thread variables before them, where only an old C library
// wrote it. By chance it believes what stands there, and the leak finder reads where nothing is. That one needs no
// size: whatever the loader has allocated counts as reachable. ASAN_OPTIONS overrides this.
extern "C" const char* __asan_default_options() {
  return "intercept_tls_get_addr=0";
}
#endif

void Device::ReturnFreedMemory() {
  malloc_trim(0);
}

bool Device::OpenAddress(std::string_view address) {
  std::string scheme(address.substr(0, address.find(':')));
  for (char& letter : scheme) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  bool isAllowed = scheme.size() < address.size() &&
                   std::find(std::begin(AllowedSchemes), std::end(AllowedSchemes), scheme) != std::end(AllowedSchemes);
  bool isClean = std::none_of(address.begin(), address.end(),
                              [](char letter) { return static_cast<unsigned char>(letter) <= ' ' || letter == 127; });
  if (!isAllowed || !isClean) {
    Console::Warning("An address of the kind \"{}\" is not opened", isAllowed ? "broken" : scheme.substr(0, 20));
    return false;
  }
  if (!Window::IsVisible()) {
    // What follows may name the player.
    Console::Log("Would open {}", scheme == "mailto" ? scheme : address.substr(0, address.find('?')));
    return true;
  }
  if (SDL_OpenURL(std::string(address).c_str()) == 0) return true;
  Console::Warning("{} can't be opened: {}", address, SDL_GetError());
  return false;
}

void Device::Vibrate() {
  // A desk machine stands still.
}

void Device::SetClipboard(std::string_view text) {
  OwnClipboard() = text;
  if (Window::IsVisible()) SDL_SetClipboardText(OwnClipboard().c_str());
}

std::string Device::Clipboard() {
  if (!Window::IsVisible()) return OwnClipboard();
  char* text = SDL_GetClipboardText();
  std::string copy = text ? text : "";
  SDL_free(text);
  return copy;
}

void Device::KeepAwake(bool awake) {
  if (!Window::IsVisible()) return;
  if (awake)
    SDL_DisableScreenSaver();
  else
    SDL_EnableScreenSaver();
}

}  // namespace engine
