// Templates: XML files that say of which objects and components a screen is made.
//
//   <popup name="Prefab/popups/RateUs" component="RateUsPopup">
//     <text name="title">Enjoying the game?</text>
//     <button name="_rateButton" press="OnClickRate">Rate us</button>
//   </popup>
#pragma once

#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Object.h"

namespace engine {

// Says what is wrong in which file and line: "content/templates/RateUs.xml:3: there is no component named Butten".
class ContentError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

class Template {
 public:
  // The template as an object that never runs; Object::Copy makes live ones of it. A fault inside leaves that object
  // out and is logged. None when there is no such template or its file can't be read.
  static Ref<Object> Find(std::string_view name);
  static Ref<Object> FromText(std::string_view xml, std::string_view fileName);

  // Reads every template that ships and returns its faults.
  static std::vector<std::string> CheckAll();
  static std::vector<std::string> Names();
};

}  // namespace engine
