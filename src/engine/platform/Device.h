// What the game may ask of the device that it runs on.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

enum class Platform { Android, Ios, Web };

class Device {
 public:
  static inline Platform platform = Platform::Android;  // a test may set another before the game starts
  static std::string Version();                         // of the application
  static std::string Id();                              // the same at every start
  static std::string Name();
  static std::string Model();
  static std::string System();
  static std::string Processor();
  static int ProcessorCount();
  static int ProcessorMegahertz();
  static int MemoryMegabytes();
  static std::string Graphics();           // the card's name
  static std::string GraphicsInterface();  // as "opengl"
  static std::string GraphicsVersion();
  static int ShaderLevel();  // as shader models are counted: 20, 30, 40, 41, 50; 0: unknown
  static int GraphicsMegabytes();
  static int LargestTexture();
  static std::int64_t UsedMemory();  // bytes
  static std::int64_t FreeMemory();
  static void ReturnFreedMemory();  // what the game no longer uses, to the system

  // Only http, https, mailto and the store's scheme, and never through a shell. False when refused.
  static bool OpenAddress(std::string_view address);
  static void Vibrate();
  static void SetClipboard(std::string_view text);
  static std::string Clipboard();
  static void KeepAwake(bool awake);
};

}  // namespace engine
