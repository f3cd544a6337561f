/*
 * Turns the XML text of an animator into an AnimatorSet in one pass from top to bottom. Read
 * parses the text and sends each child of the root to ReadRule or ReadClip, which append to the
 * one set that the reader holds. A clip can build on clips above it, so the order in the text
 * matters. What the checks reject goes to Fail, which throws a ContentError with file and line, so
 * no half-read set is returned.
 */
#include <charconv>

#include <boost/describe/enum_from_string.hpp>
#include <pugixml.hpp>

#include "engine/Animator.h"
#include "engine/Template.h"

namespace engine {
namespace {

class Reader {
 public:
  // Both views are kept without a copy, so the text and the file name must outlive the reader.
  Reader(std::string_view xml, std::string_view fileName) : _xml(xml), _fileName(fileName) {}

  AnimatorSetPtr Read() {
    pugi::xml_document document;
    auto result = document.load_buffer(_xml.data(), _xml.size());
    if (!result) Fail(result.offset, result.description());
    auto root = document.document_element();
    _set->name = root.attribute("name").as_string();
    _set->first = root.attribute("first").as_string();
    for (auto node : root.children()) {
      if (Is(node, "on"))
        ReadRule(node);
      else if (Is(node, "clip"))
        ReadClip(node);
      else
        Fail(node, fmt::format("an animator has no <{}>", node.name()));
    }
    return _set;
  }

 private:
  [[noreturn]] void Fail(std::ptrdiff_t offset, std::string_view what) const {
    auto line = 1 + std::count(_xml.begin(), _xml.begin() + std::max<std::ptrdiff_t>(offset, 0), '\n');
    throw ContentError(fmt::format("{}:{}: {}", _fileName, line, what));
  }
  [[noreturn]] void Fail(pugi::xml_node node, std::string_view what) const { Fail(node.offset_debug(), what); }

  static bool Is(pugi::xml_node node, std::string_view name) { return node.name() == name; }

  static std::vector<std::string> Words(std::string_view text) {
    std::vector<std::string> words;
    // In " a  b" the words start at 1 and 4. The last one has no blank behind it, so npos is cut
    // down to the size, 5, and the next search ends the loop. Blank text gives no words.
    for (size_t begin = 0; (begin = text.find_first_not_of(" \n\t\r", begin)) != std::string_view::npos;) {
      size_t end = std::min(text.find_first_of(" \n\t\r", begin), text.size());
      words.emplace_back(text.substr(begin, end - begin));
      begin = end;
    }
    return words;
  }

  void ReadRule(pugi::xml_node node) {
    CheckAttributes(node, {"trigger", "value", "clip", "track", "then"});
    AnimatorRule rule;
    rule.value = node.attribute("value").as_string();
    rule.clip = node.attribute("clip").as_string();
    rule.track = node.attribute("track").as_string();
    rule.then = node.attribute("then").as_string();
    // One rule for each word: trigger="Win Lose" adds two that differ only in their trigger.
    // Without a trigger nothing is added.
    for (auto& trigger : Words(node.attribute("trigger").as_string())) {
      rule.trigger = trigger;
      _set->rules.push_back(rule);
    }
  }

  void ReadClip(pugi::xml_node node) {
    CheckAttributes(node, {"name", "like", "seconds", "loops"});
    AnimationClip clip;
    // The model is copied first, so that the attributes below override it. Its events and motions
    // stay, and the children of this node are added behind them.
    if (auto like = node.attribute("like")) clip = FindModel(node, like.as_string());
    if (auto seconds = node.attribute("seconds")) clip.seconds = ReadNumbers(node, seconds).x;
    if (auto loops = node.attribute("loops")) clip.loops = loops.as_bool();
    for (auto part : node.children()) {
      if (Is(part, "event"))
        ReadEvent(part, clip);
      else
        ReadMotion(part, clip);
    }
    // Set last, because a clip made with "like" still carries its model's name. Several names give
    // as many equal clips.
    for (auto& name : Words(node.attribute("name").as_string())) {
      clip.name = name;
      _set->clips.push_back(clip);
    }
  }

  AnimationClip FindModel(pugi::xml_node node, std::string_view name) const {
    // Only clips already read are in the set, so a clip can't be like itself or a later one. Of
    // two with the same name the first is taken.
    for (auto& clip : _set->clips)
      if (clip.name == name) return clip;
    Fail(node, fmt::format("there is no clip {} above", name));
  }

  void ReadEvent(pugi::xml_node node, AnimationClip& clip) {
    CheckAttributes(node, {"at", "call", "text"});
    ClipEvent event;
    // Without "at" the event falls on the clip's end. ReadClip must therefore have settled the
    // seconds before it reads the children.
    event.at = node.attribute("at") ? ReadNumbers(node, node.attribute("at")).x : clip.seconds;
    event.call = node.attribute("call").as_string();
    event.text = node.attribute("text").as_string();
    clip.events.push_back(std::move(event));
  }

  void ReadMotion(pugi::xml_node node, AnimationClip& clip) {
    CheckAttributes(node, {"path", "from", "to", "begin", "end", "ease", "field"});
    Motion motion;
    std::string kind = node.name();
    // Tags are written small and the enumerators with a capital: "slide" is looked up as "Slide".
    // Text between tags is a node without a name, hence the check for empty; it then fails below.
    if (!kind.empty()) kind[0] = static_cast<char>(std::toupper(kind[0]));
    if (!boost::describe::enum_from_string(kind.c_str(), motion.kind))
      Fail(node, fmt::format("a clip has no <{}>", node.name()));
    // These defaults depend on the kind, so they must come after it is known and before "from" and
    // "to" are read, which replace them.
    if (motion.kind == MotionKind::Slide || motion.kind == MotionKind::Spin) motion.to = {};
    if (motion.kind == MotionKind::Scale || motion.kind == MotionKind::Fade) motion.from = {1, 1};
    motion.path = node.attribute("path").as_string();
    motion.field = node.attribute("field").as_string();
    if (auto from = node.attribute("from")) motion.from = ReadNumbers(node, from);
    if (auto to = node.attribute("to")) motion.to = ReadNumbers(node, to);
    if (auto begin = node.attribute("begin")) motion.begin = ReadNumbers(node, begin).x;
    if (auto end = node.attribute("end")) motion.end = ReadNumbers(node, end).x;
    if (auto ease = node.attribute("ease"); ease && !boost::describe::enum_from_string(ease.as_string(), motion.ease))
      Fail(node, fmt::format("there is no ease {}", ease.as_string()));
    clip.motions.push_back(std::move(motion));
  }

  // "0.5" stands for both numbers, "0 200" for one each.
  Vec2 ReadNumbers(pugi::xml_node node, pugi::xml_attribute attribute) const {
    float numbers[2] = {};
    auto words = Words(attribute.as_string());
    bool isGood = words.size() == 1 || words.size() == 2;
    for (size_t i = 0; isGood && i < words.size(); ++i) {
      const char* end = words[i].data() + words[i].size();
      auto result = std::from_chars(words[i].data(), end, numbers[i]);
      // The whole word must be used up, so "2s" fails although it begins with a number. from_chars
      // also accepts "inf" and "nan"; isfinite turns them away.
      isGood = result.ec == std::errc() && result.ptr == end && std::isfinite(numbers[i]);
    }
    if (!isGood) Fail(node, fmt::format("{}=\"{}\" is no number", attribute.name(), attribute.as_string()));
    return {numbers[0], words.size() == 1 ? numbers[0] : numbers[1]};
  }

  void CheckAttributes(pugi::xml_node node, std::initializer_list<std::string_view> known) const {
    for (auto attribute : node.attributes())
      if (std::find(known.begin(), known.end(), attribute.name()) == known.end())
        Fail(node, fmt::format("<{}> has no {}", node.name(), attribute.name()));
  }

  std::string_view _xml, _fileName;
  AnimatorSetPtr _set = std::make_shared<AnimatorSet>();
};

}  // namespace

AnimatorSetPtr ReadAnimatorSet(std::string_view xml, std::string_view fileName) {
  return Reader(xml, fileName).Read();
}

}  // namespace engine
