/*
 * Reads animator sets from XML. Each element's attributes go into the described members of a set,
 * rule, motion or clip, while child elements are taken apart here. One element may name several
 * clips or triggers and then yields a copy for each. Clips are read from top to bottom, so "like"
 * finds only those above it or shared ones.
 */
#include "engine/content/FieldType.h"
#include "engine/motion/Animator.h"

namespace engine {
namespace {

// A blank text gives no words, so a clip without a name or a rule without a trigger adds nothing.
std::vector<std::string> Words(std::string_view text) {
  std::vector<std::string> words;
  for (size_t begin = 0; (begin = text.find_first_not_of(" \n\t\r", begin)) != std::string_view::npos;) {
    size_t end = std::min(text.find_first_of(" \n\t\r", begin), text.size());
    words.emplace_back(text.substr(begin, end - begin));
    begin = end;
  }
  return words;
}

// The attributes, but for those that are read apart.
template <class Group>
void ReadAttributes(const ContentValue& from, Group& group, std::initializer_list<std::string_view> apart = {}) {
  // Without the child elements, which the callers read themselves, but with file and line, so that
  // errors name their place.
  ContentValue plain{from.name, from.text, from.attributes, {}, from.file, from.line};
  std::erase_if(plain.attributes,
                [&](auto& each) { return std::find(apart.begin(), apart.end(), each.name) != apart.end(); });
  ReadGroup(plain, &group, GroupMembersOf<Group>(), nullptr);
}

Motion ReadMotion(const ContentValue& from) {
  Motion motion;
  auto kind = ParseEnum<MotionKind>(from.name);
  if (!kind) from.Fail(fmt::format("a clip has no <{}>", from.name));
  motion.kind = *kind;
  // Set before the attributes are read, so that written values win. A slide with only "from" thus
  // ends at home, and a scale with only "to" starts at full size.
  if (motion.kind == MotionKind::Slide || motion.kind == MotionKind::Spin) motion.to = {};
  if (motion.kind == MotionKind::Scale || motion.kind == MotionKind::Fade) motion.from = {1, 1};
  if (motion.kind != MotionKind::Tint) {
    ReadAttributes(from, motion);
    return motion;
  }
  // Here "from" and "to" are colors and go into members of their own.
  ReadAttributes(from, motion, {"from", "to"});
  if (auto* color = from.Attribute("from")) ReadValue(*color, motion.fromColor);
  if (auto* color = from.Attribute("to")) ReadValue(*color, motion.toColor);
  return motion;
}

void ReadClip(const ContentValue& from, std::vector<AnimationClip>& clips) {
  AnimationClip clip;
  if (const std::string& like = from.Text("like"); !like.empty()) {
    auto model = std::find_if(clips.begin(), clips.end(), [&](auto& each) { return each.name == like; });
    // While the shared files themselves are being read, this sees those added so far.
    auto shared = model == clips.end() ? Animator::FindShared(like) : nullptr;
    if (model == clips.end() && !shared) from.Fail(fmt::format("there is no clip {} above", like));
    clip = shared ? *shared : *model;
  }
  // After the model was copied, so that attributes change the copy. Its motions and events stay,
  // and those below are added to them.
  ReadAttributes(from, clip, {"like", "name"});
  for (auto& part : from.elements) {
    if (part.name != "event") {
      clip.motions.push_back(ReadMotion(part));
      continue;
    }
    // Without "at" an event falls on the end of the clip, whose seconds are known by now.
    ClipEvent event{clip.seconds, {}, {}};
    ReadAttributes(part, event);
    clip.events.push_back(std::move(event));
  }
  for (auto& name : Words(from.Text("name"))) {
    clip.name = name;
    clips.push_back(clip);
  }
}

}  // namespace

AnimatorSetPtr ReadAnimatorSet(const ContentValue& from) {
  auto set = std::make_shared<AnimatorSet>();
  ReadAttributes(from, *set);
  for (auto& part : from.elements) {
    if (part.name == "clip") {
      ReadClip(part, set->clips);
    } else if (part.name == "on") {
      AnimatorRule rule;
      ReadAttributes(part, rule, {"trigger"});
      for (auto& trigger : Words(part.Text("trigger"))) {
        rule.trigger = trigger;
        set->rules.push_back(rule);
      }
    } else {
      part.Fail(fmt::format("an animator has no <{}>", part.name));
    }
  }
  return set;
}

AnimatorSetPtr ReadAnimatorSet(std::string_view xml, std::string_view fileName) {
  return ReadAnimatorSet(ContentValue::Read(xml, fileName));
}

}  // namespace engine
