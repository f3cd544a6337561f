// Animators: named triggers that play named clips. Game code sets triggers and asks how long a clip is; what a clip
// looks like is data, in content/clips.xml or in the template.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Action.h"
#include "engine/Ease.h"
#include "engine/Object.h"

namespace engine {

enum class MotionKind { Slide, Scale, Fade, Spin, Pulse, Shake, Field };
BOOST_DESCRIBE_ENUM(MotionKind, Slide, Scale, Fade, Spin, Pulse, Shake, Field)

// One change during a clip. Values are relative to how the object was when the animator first ran.
struct Motion {
  MotionKind kind = MotionKind::Scale;
  std::string path;          // the child that moves; none: the animator's own object
  Vec2 from, to{1, 1};       // an offset, a factor, an alpha (x), degrees (x) or a strength
  float begin = 0, end = 1;  // shares of the clip
  Ease ease = Ease::OutQuad;
  std::string field;  // Field: "Component.member" of a number
  BOOST_DESCRIBE_CLASS(Motion, (), (kind, path, from, to, begin, end, ease, field), (), ())
};

// At a moment of the clip: calls an operation of a component of the animator's object, or tells a text.
struct ClipEvent {
  float at = 1;      // seconds; beyond the end: at the end
  std::string call;  // "Operation" or "Component.Operation"
  std::string text;
  BOOST_DESCRIBE_CLASS(ClipEvent, (), (at, call, text), (), ())
};

struct AnimationClip {
  std::string name;
  float seconds = 0.3f;
  bool loops = false;
  std::vector<Motion> motions;
  std::vector<ClipEvent> events;
  BOOST_DESCRIBE_CLASS(AnimationClip, (), (name, seconds, loops, motions, events), (), ())
};

// A trigger (or a bool or int that takes a value) that starts a clip. Tracks play side by side.
struct AnimatorRule {
  std::string trigger;
  std::string value;  // for a bool or int: the value that starts it
  std::string clip;
  std::string track;
  std::string then;  // the clip that follows
  BOOST_DESCRIBE_CLASS(AnimatorRule, (), (trigger, value, clip, track, then), (), ())
};

// What several animators share. One named "Common" serves every screen that names no other.
struct AnimatorSet {
  std::string name;
  std::string first;  // the clip that plays when it is shown
  std::vector<AnimatorRule> rules;
  std::vector<AnimationClip> clips;  // before the shared table
};
using AnimatorSetPtr = std::shared_ptr<AnimatorSet>;

class Animator : public Component {
 public:
  AnimatorSetPtr set;
  float speed = 1;
  bool keepsStateWhenHidden = false;
  Event<const std::string&> OnClipText;                  // a clip told a text
  Event<const std::string&> OnClipStarted, OnClipEnded;  // its name

  // Unknown names are harmless. A trigger stays set until a clip takes it; on a hidden object it is lost.
  void SetTrigger(std::string_view trigger);
  void ResetTrigger(std::string_view trigger);
  void ResetAllTriggers();
  bool IsTriggerSet(std::string_view trigger) const;
  void SetBool(std::string_view name, bool value);
  bool GetBool(std::string_view name) const;
  void SetInt(std::string_view name, int value);
  int GetInt(std::string_view name) const;
  void SetFloat(std::string_view name, float value);

  void Play(std::string_view clip);
  std::string Playing(std::string_view track = {}) const;
  void GoToEnd();  // of what plays now, at once

  bool HasClips() const;
  // Seconds at the present speed, letter case ignored; 0 when there is no such clip.
  float ClipLength(std::string_view clip) const;
  static std::shared_ptr<const AnimationClip> FindShared(std::string_view clip);

  static void StepAll();  // the engine's animator round

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  struct State;
  std::shared_ptr<State> _state;
  BOOST_DESCRIBE_CLASS(Animator, (Component), (set, speed, keepsStateWhenHidden), (), ())
};

}  // namespace engine
