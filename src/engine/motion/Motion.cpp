/*
 * Works out how an object stands at one moment of a clip. PoseAt maps the clip's share to each
 * motion's own share, adds up pulses and shakes, writes fields straight into components and lets
 * one motion per other kind decide. Nothing is remembered between calls, so a clip can be asked
 * for any share in any order.
 */
#include "engine/motion/Motion.h"

#include "engine/content/Describe.h"

namespace engine {
namespace {

Vec2 Between(const Motion& motion, double share) {
  // At the ends the exact values are returned, without rounding from the interpolation.
  if (share <= 0 || share >= 1) return share <= 0 ? motion.from : motion.to;
  return Lerp(motion.from, motion.to, static_cast<float>(Apply(motion.ease, share)));
}

double ShareOf(const Motion& motion, double share) {
  double length = motion.end - motion.begin;
  // From 0.25 to 0.75, a share of 0.4 becomes 0.3. A motion without length jumps from 0 to 1 where
  // it begins, which also avoids dividing by 0.
  return length > 0 ? std::clamp((share - motion.begin) / length, 0.0, 1.0) : share >= motion.begin;
}

void SetField(const Object& object, const std::string& path, float value) {
  // Split at the last dot. A path without one, an unknown member or one that is neither float nor
  // double writes nothing.
  auto dot = path.rfind('.');
  if (dot == std::string::npos) return;
  for (auto& component : object.Components()) {
    const ComponentType* type = ComponentType::Find(typeid(*component));
    if (!type || Component::ClassNameOf(*component) != path.substr(0, dot)) continue;
    const Field* field = type->FindField(path.substr(dot + 1));
    if (field && *field->type->type == typeid(float)) *static_cast<float*>(field->slot(*component)) = value;
    if (field && *field->type->type == typeid(double)) *static_cast<double*>(field->slot(*component)) = value;
  }
}

const Sprite* PictureAt(const Motion& motion, double share) {
  if (motion.sprites.empty() || share < motion.begin) return nullptr;
  // With three sprites 0.5 gives 1.5, so index 1; a share of 1 gives 3 and is held at the last, 2.
  auto index = static_cast<size_t>(ShareOf(motion, share) * static_cast<double>(motion.sprites.size()));
  return motion.sprites[std::min(index, motion.sprites.size() - 1)].get();
}

// Over and back, and nothing at both ends.
Lean Swing(const Motion& motion, double share) {
  if (share <= 0 || share >= 1) return {};
  double eased = Apply(motion.ease, share);
  // Strongest where the eased share is 0.5: there a strength of 0.2 stretches to 1.2.
  if (motion.kind == MotionKind::Pulse)
    return {.stretch = Vec2{1, 1} + motion.to * static_cast<float>(std::sin(eased * Pi))};
  constexpr double Swings = 4;
  // Four full swings that die down with the uneased share: at 0.75 a quarter of the strength is
  // left.
  float swing = static_cast<float>(std::sin(eased * Swings * 2 * Pi) * (1 - share));
  return {.offset = motion.to * swing};
}

}  // namespace

Lean PoseAt(const std::vector<Motion>& motions, double share, const Object& object) {
  // Indexed by kind, so Picture must stay the last of the enum.
  std::array<const Motion*, static_cast<size_t>(MotionKind::Picture) + 1> latest{};
  Lean pose;
  for (auto& motion : motions) {
    if (motion.kind == MotionKind::Pulse || motion.kind == MotionKind::Shake) {
      pose = pose + Swing(motion, ShareOf(motion, share));
      continue;
    }
    if (motion.kind == MotionKind::Field) {
      if (motion.begin <= share) SetField(object, motion.field, Between(motion, ShareOf(motion, share)).x);
      continue;
    }
    auto& chosen = latest[static_cast<size_t>(motion.kind)];
    // The first of a kind holds its start value even before it begins; a later one in the list
    // takes over once it has begun. Between two slides the earlier therefore rests at its end.
    if (!chosen || motion.begin <= share) chosen = &motion;
  }
  for (auto* motion : latest) {
    if (!motion) continue;
    Vec2 value = Between(*motion, ShareOf(*motion, share));
    if (motion->kind == MotionKind::Slide) pose.offset += value;
    if (motion->kind == MotionKind::Scale) pose.stretch = pose.stretch * value;
    if (motion->kind == MotionKind::Fade) pose.alpha *= value.x;
    if (motion->kind == MotionKind::Spin) pose.turn += value.x;
    if (motion->kind == MotionKind::Tint)
      pose.tint =
          Lerp(motion->fromColor, motion->toColor, static_cast<float>(Apply(motion->ease, ShareOf(*motion, share))));
    if (motion->kind == MotionKind::Picture) pose.picture = PictureAt(*motion, share);
  }
  return pose;
}

}  // namespace engine
