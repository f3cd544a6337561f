// The classes of screens for which layouts differ.
#pragma once

#include <boost/describe/enum.hpp>

#include "engine/scene/Canvas.h"

BOOST_DEFINE_ENUM_CLASS(CameraTypes, NONE, PHONE, WIDE_PHONE, TABLET)

namespace Utils {

// What is less wide for its height is a tablet. Its machines are laid out anew; pages, which are drawn smaller where
// they lack width, only below the second limit.
constexpr float NarrowestPhone = 1.7f, NarrowestPhonePage = 1.55f;

inline CameraTypes GetCurrentDeviceType(const engine::Ref<engine::Camera>& cam) {
  if (!cam) return CameraTypes::NONE;
  if (cam->Aspect() >= 1.9f) return CameraTypes::WIDE_PHONE;
  return cam->Aspect() >= NarrowestPhone ? CameraTypes::PHONE : CameraTypes::TABLET;
}

}  // namespace Utils
