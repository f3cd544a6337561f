// Loading scenes on top of the first one, by name: content/scenes/<name>.xml, or a scene of an open package.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Action.h"

namespace engine {

class Scene;

class Scenes {
 public:
  // Done a frame later at the earliest; told false when there is no such scene. All its objects exist, and ran their
  // created and enabled hooks, before anything awaited goes on.
  static void Load(std::string name, Action<bool> done = {});
  static void CancelLoad(std::string_view name);  // nobody is told
  static Scene* LoadNow(std::string name);
  static void Unload(std::string name, Action<bool> done = {});
  static bool UnloadNow(std::string_view name);
  static std::vector<std::string> Loaded();
  static Event<const std::string&> OnLoaded, OnUnloaded;
  static void Step();
};

}  // namespace engine
