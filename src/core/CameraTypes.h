// The classes of screens for which layouts differ.
#pragma once

#include <boost/describe/enum.hpp>

#include "engine/scene/Canvas.h"

BOOST_DEFINE_ENUM_CLASS(CameraTypes, NONE, PHONE, WIDE_PHONE, TABLET)

namespace Utils {

inline CameraTypes GetCurrentDeviceType(const engine::Ref<engine::Camera>& cam) {
  if (!cam) return CameraTypes::NONE;
  if (cam->Aspect() >= 1.9f) return CameraTypes::WIDE_PHONE;
  return cam->Aspect() >= 1.7f ? CameraTypes::PHONE : CameraTypes::TABLET;
}

}  // namespace Utils
