// Animators: named triggers that play named clips. Game code sets triggers and asks how long a clip is; what a clip
// looks like is data, in the files of content/clips/ or in the template.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Action.h"
#include "engine/content/Content.h"
#include "engine/motion/Motion.h"
#include "engine/scene/Object.h"

namespace engine {

// At a moment of the clip: calls an operation of a component of the animator's object, or tells a text.
struct ClipEvent {
  float at = 1;      // seconds; beyond the end: at the end
  std::string call;  // "Operation" or "Component.Operation", of the object or the nearest one around it that has it
  std::string text;  // with a call: its argument
  BOOST_DESCRIBE_CLASS(ClipEvent, (), (at, call, text), (), ())
};

struct AnimationClip {
  std::string name;  // "*_Outro" stands for all that end so and have no clip of their own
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

// What several animators share. The files of content/clips/ make one that stands behind all others: it has the
// triggers and clips that an animator's own set doesn't name.
struct AnimatorSet {
  std::string name;
  std::string first;  // the clip that plays when the object is shown
  std::vector<AnimatorRule> rules;
  std::vector<AnimationClip> clips;  // before the shared table
  BOOST_DESCRIBE_CLASS(AnimatorSet, (), (name, first, rules, clips), (), ())
};
using AnimatorSetPtr = std::shared_ptr<AnimatorSet>;

//   <animator name="Tab" first="Idle">
//     <on trigger="Select Open" clip="Grow"/>
//     <clip name="Grow" seconds="0.3">
//       <scale from="1" to="1.1" ease="OutBack"/>
//       <event at="0.1" call="PlaySound" text="tab"/>
//     </clip>
//     <clip name="Shrink Idle" like="Grow" seconds="0.2"/>
//   </animator>
//
// Throws ContentError, which names the file and line.
AnimatorSetPtr ReadAnimatorSet(const ContentValue& from);
AnimatorSetPtr ReadAnimatorSet(std::string_view xml, std::string_view fileName);

class Animator : public Component {
 public:
  AnimatorSetPtr set;
  std::string first;  // the clip that plays when the object is shown; none: the set's
  float speed = 1;
  bool keepsStateWhenHidden = false;
  Event<const std::string&> OnClipText;                  // a clip told a text
  Event<const std::string&> OnClipStarted, OnClipEnded;  // its name

  // Unknown names are harmless. A trigger is taken in the next animator round. Of several that are set in one frame for
  // one track, each waits for the clip before it, unless that loops. On a hidden object they are lost.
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
  void Reset();  // at once to how it was when it was shown: no trigger, no value, its first clip

  bool HasClips() const;
  // Seconds at the present speed, letter case ignored; 0 when there is no such clip.
  float ClipLength(std::string_view clip) const;
  static std::shared_ptr<const AnimationClip> FindShared(std::string_view clip);

  static void StepAll();  // the engine's animator round

  struct State;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  State& Awake();
  void SetValue(std::string_view name, std::string value);
  std::string GetValue(std::string_view name) const;
  std::shared_ptr<State> _state;
  BOOST_DESCRIBE_CLASS(Animator, (Component), (set, first, speed, keepsStateWhenHidden), (), ())
};

}  // namespace engine
