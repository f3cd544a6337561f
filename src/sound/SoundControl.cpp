/*
 * Decides when two controls mean the same sound, which is what the music stack and the manager go
 * by when they look for one.
 */
#include "sound/SoundControl.h"

#include <boost/describe/enum_to_string.hpp>

namespace {

std::string ClipName(const SoundControl& control) {
  return control.audioclip ? control.audioclip->name : std::string();
}

}  // namespace

bool SoundControl::operator==(const SoundControl& other) const {
  // A common name is enough even when the clips differ, and two empty names are equal too. The
  // clips count only when both are there, and by name, not by pointer.
  return name == other.name || (audioclip && other.audioclip && audioclip->name == other.audioclip->name);
}

bool SoundControl::Equals(const SoundControlPtr& a, const SoundControlPtr& b) {
  return a && b ? *a == *b : !a && !b;
}

std::string SoundControl::ToString() const {
  return fmt::format("{}-{}-{}-loop:{}", name, ClipName(*this), boost::describe::enum_to_string(AudioType, ""),
                     loop ? "True" : "False");
}

size_t std::hash<SoundControl>::operator()(const SoundControl& control) const {
  return std::hash<std::string>()(control.name.empty() ? ClipName(control) : control.name);
}
