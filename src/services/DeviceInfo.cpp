/*
 * Gathers facts about the device as pairs of name and text, and writes them out either as one HTML
 * text or as log lines. Both draw on the same list, so a fact added to LookAtHardware appears in
 * both, in list order. The other functions answer single questions: whether the server's settings
 * bar this device, and where the store page is.
 */
#include "services/DeviceInfo.h"

#include "core/VoraAppBuildDataManager.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/platform/Device.h"
#include "engine/scene/Canvas.h"
#include "engine/scene/Game.h"
#include "records/design/ManagerSettingsUnity.h"

namespace Utils {
namespace {

using Facts = std::vector<std::pair<const char*, std::string>>;

Facts LookAtHardware() {
  Vec2 screen = Screen::Size();
  return {{"Graphics Device Name", Device::Graphics()},
          {"Graphics Device Type", Device::GraphicsInterface()},
          {"Graphics Device Version", Device::GraphicsVersion()},
          {"Graphics Memory Size", MBtoGB(Device::GraphicsMegabytes())},
          {"Graphics Shader Level", ShaderLevel(Device::ShaderLevel())},
          {"Maximum Texture Size", std::to_string(Device::LargestTexture())},
          {"Operating System", Device::System()},
          {"Processor Type", Device::Processor()},
          {"Processor Count", std::to_string(Device::ProcessorCount())},
          {"Processor Frequency", std::to_string(Device::ProcessorMegahertz())},
          {"System Memory Size", MBtoGB(Device::MemoryMegabytes())},
          {"Screen Size", fmt::format("{}x{}", screen.x, screen.y)}};
}

}  // namespace

// Leaves out the device's name and model, which only LogDeviceInfo adds.
std::string GetHardwareInfo() {
  std::string text;
  for (const auto& [name, value] : LookAtHardware())
    text += fmt::format("{}{}: {}", text.empty() ? "" : "<br/>", name, value);
  return text;
}

std::string MBtoGB(int mb) {
  // Dividing by 1024.0 keeps the fraction for the rounding: 5700 MB is about 5.57 and becomes 6,
  // where a whole-number division would give 5.
  return fmt::format("{}GB", std::ceil(mb / 1024.0));
}

std::string ShaderLevel(int level) {
  switch (level) {
    case 20:
      return "Shader Model 2.x";
    case 30:
      return "Shader Model 3.0";
    case 40:
      return "Shader Model 4.0 ( DX10.0 )";
    case 41:
      return "Shader Model 4.1 ( DX10.1 )";
    case 50:
      return "Shader Model 5.0 ( DX11.0 )";
    default:
      // A level not listed, such as 45, gives an empty text, so its line in the report ends after
      // the colon.
      return {};
  }
}

void LogDeviceInfo() {
  Facts facts = LookAtHardware();
  facts.insert(facts.begin(), {{"Device Name", Device::Name()}, {"Device Model", Device::Model()}});
  log::logMsg(LogLevel::Log, "Device Info");
  for (const auto& [name, value] : facts) log::logMsg(LogLevel::Log, Format("{0}:\t{1}", name, value));
}

bool CheckBlacklist() {
  return objectLogic::ManagerSettingsUnity::Current().IsDeviceBlacklisted();
}

std::string GetStoreLink() {
  auto app = VoraAppBuildDataManager::Instance().GetCurrentAppDataForBuild();
  // On iOS the link comes from the build's data and is empty when there is none; other devices get
  // the fixed one.
  if (IsIOS()) return app ? app->AppStoreUrl : "";
  return "market://details?id=com.vora";
}

void RestartApp() {
  Game::Quit();
}

}  // namespace Utils
