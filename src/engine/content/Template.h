// Templates: XML files that say of which objects and components a screen is made. content/templates/common/Example.xml
// shows all that can stand in one.
//
//   <popup name="Prefab/popups/RateUs" component="RateUsPopup">
//     <text name="title">Enjoying the game?</text>
//     <button name="_rateButton" press="OnClickRate">Rate us</button>
//   </popup>
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

namespace engine {

class Template {
 public:
  // The template as an object that never runs; Object::Copy makes live ones of it. A fault inside leaves out what is
  // faulty and is logged. None when there is no such template or its file can't be read.
  static Ref<Object> Find(std::string_view name);
  static Ref<Object> FromText(std::string_view xml, std::string_view fileName);  // kept until the content changes

  // From now on, where a template says <button> or "Button", it gets the game's own kind of it.
  static bool UseInstead(std::string_view plainComponent, std::string_view special);

  // Reads every template and scene of the open content folders and returns the faults that were ever found in them.
  static std::vector<std::string> CheckAll();
  static std::vector<std::string> Names();

 private:
  friend class Resources;
  static void ForgetAll();
};

}  // namespace engine
