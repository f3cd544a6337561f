/*
 * Plays clips on objects by named triggers. Setting a trigger or value only queues it and puts the
 * animator on a list; the shared round then steps each listed animator. A step moves the running
 * tracks on, lets queued triggers begin clips, shows the poses, and last tells what happened,
 * because listeners may change or destroy anything. An animator with nothing left to move drops
 * off the list until it is woken again. Clips are sought in the animator's own set and in a common
 * one, which is read from the content folder at first use.
 */
#include "engine/motion/Animator.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Words.h"
#include "engine/content/ContentFolder.h"
#include "engine/content/Describe.h"
#include "engine/content/TemplateShelf.h"
#include "engine/drawing/Graphic.h"
#include "engine/drawing/Newcomers.h"
#include "engine/motion/Sway.h"

namespace engine {
namespace {

using ClipPtr = std::shared_ptr<const AnimationClip>;

// How long the pose of an interrupted clip takes to pass into the next one.
constexpr double BlendSeconds = 0.1;

struct Limb {  // an object that a clip moves
  Ref<Object> object;
  std::unique_ptr<Sway> sway;
  std::optional<Lean> before;  // how an interrupted clip left it
  std::vector<Motion> motions;
};

// The limbs outlive the clip: once it is over they go on holding its last pose, until another clip
// begins or the state is dropped.
struct Track {
  std::string name;
  std::string clipName;  // as it was asked for
  ClipPtr clip;          // none once it is over
  std::string then;
  double time = 0, length = 0;
  std::vector<Limb> limbs;
};

// An empty value marks a plain trigger; a change of a bool, int or float carries its new text. The
// reset methods tell the two apart by this.
struct Trigger {
  std::string name, value;
  bool waits = false;  // for the clip of another one that was set in the same frame
};

// What has to be told once the animator is in order: it may bring about anything.
struct Happening {
  enum class Kind { Started, Ended, Event } kind;
  std::string clip;
  ClipEvent event;
};

}  // namespace

struct Animator::State {
  std::vector<Track> tracks;
  std::vector<Trigger> triggers;
  std::map<std::string, std::string, std::less<>> values;
  std::vector<Happening> happenings;
  // Clock time of the last step. Awake sets it anew for an animator that was off the list, so that
  // time spent at rest doesn't count as passed.
  double seen = 0;
  bool isListed = false;
};

namespace {

using State = Animator::State;
using Kind = Happening::Kind;

struct Stage {
  AnimatorSetPtr common;
  std::vector<Ref<Animator>> moving;
};

// Never deleted, so no destructor of the references in it runs while the program shuts down.
Stage& TheStage() {
  static auto* stage = new Stage;
  return *stage;
}

bool HasRuleFor(const AnimatorSet& set, std::string_view trigger) {
  return std::any_of(set.rules.begin(), set.rules.end(), [&](auto& rule) { return rule.trigger == trigger; });
}

// A feature's file may give a clip of the common one new looks; a trigger means one thing for all.
void AddShared(AnimatorSet& all, const ContentValue& file) {
  auto added = ReadAnimatorSet(file);
  // Checked before anything is added: a file that fails leaves the table as it was, and one file
  // may still have several rules for the same trigger.
  for (auto& rule : added->rules)
    if (HasRuleFor(all, rule.trigger))
      file.Fail(fmt::format("the trigger {} is shared already: give the animator a set of its own", rule.trigger));
  // In front, because FindClip takes the first match: a later file's clip hides an earlier one of
  // the same name.
  all.clips.insert(all.clips.begin(), added->clips.begin(), added->clips.end());
  all.rules.insert(all.rules.end(), added->rules.begin(), added->rules.end());
}

const AnimatorSetPtr& Common() {
  auto& common = TheStage().common;
  if (common) return common;
  // Stored before the files are read. A clip with "like" comes back here through FindShared, and
  // must find the half-filled set instead of starting to read again.
  common = std::make_shared<AnimatorSet>();
  const ContentFolder& content = *ContentFolder::All().back();
  auto files = content.List("clips");
  // The common file goes first, so that the clips of the others can be modelled on its own.
  std::stable_partition(files.begin(), files.end(), [](auto& each) { return each == "clips/common.xml"; });
  for (auto& file : files) {
    // A bad file is reported and left out; the remaining ones are still read.
    try {
      AddShared(*common, ContentValue::Read(content.Read(content.Path() + file), content.Path() + file));
    } catch (const ContentError& error) {
      TemplateShelf::TellFault(error.what());
    }
  }
  return common;
}

// "*_Outro" fits "Popup_Outro" but not "_Outro" itself, since the name must be longer than the
// ending. Names with a star are met only in the pass by ending, plain ones only in the other.
bool IsNamed(const AnimationClip& clip, std::string_view name, bool byEnding) {
  std::string_view own = clip.name;
  if (!own.starts_with('*')) return !byEnding && IsSameWord(own, name);
  own.remove_prefix(1);
  return byEnding && own.size() < name.size() && IsSameWord(own, name.substr(name.size() - own.size()));
}

// Full names go before endings in both sets: an exact clip of the common set beats a starred one
// of the animator's own. The result points into the set's vector and keeps the whole set alive, so
// clips must not be added or removed while a track holds one.
ClipPtr FindClip(const AnimatorSetPtr& set, std::string_view name) {
  if (name.empty()) return nullptr;
  for (bool byEnding : {false, true})
    for (auto& from : {set, Common()}) {
      if (!from) continue;
      for (auto& clip : from->clips)
        if (IsNamed(clip, name, byEnding)) return ClipPtr(from, &clip);
    }
  return nullptr;
}

// ---- Poses

Lean Blend(const Lean& a, const Lean& b, float share) {
  // The picture can't be mixed, so it is the new one from the start.
  return {Lerp(a.offset, b.offset, share),       a.turn + (b.turn - a.turn) * share, Lerp(a.stretch, b.stretch, share),
          a.alpha + (b.alpha - a.alpha) * share, Lerp(a.tint, b.tint, share),        b.picture};
}

// False when nothing is left to be moved: the clip is over and the interrupted one has faded.
bool ShowPose(Track& track) {
  // Capped at 1, so a clip that is over holds its end; a clip without length is at its end at
  // once, which also avoids dividing by zero. 0.15 s into 0.3 s gives 0.5.
  double share = track.length > 0 ? std::min(track.time / track.length, 1.0) : 1;
  bool isBlending = track.time < BlendSeconds;
  for (auto& limb : track.limbs) {
    if (!limb.object) continue;
    Lean pose = PoseAt(limb.motions, share, *limb.object);
    // 0.025 s after the start, the pose is a quarter new and three quarters what the interrupted
    // clip left.
    if (limb.before && isBlending) pose = Blend(*limb.before, pose, static_cast<float>(track.time / BlendSeconds));
    if (!limb.sway) limb.sway = std::make_unique<Sway>(limb.object);
    limb.sway->Set(pose);
  }
  // A running clip needs further rounds even if it moves nothing, or its end and events would go
  // unnoticed.
  if (track.clip) return true;
  isBlending =
      isBlending && std::any_of(track.limbs.begin(), track.limbs.end(), [](auto& each) { return each.before; });
  // Limbs back at rest are let go. The others stay with their sway, so an object that slid 10 to
  // the side remains there though the animator is no longer stepped.
  if (!isBlending) std::erase_if(track.limbs, [](auto& limb) { return !limb.sway || limb.sway->Get() == Lean{}; });
  return isBlending;
}

// The reference holds only until the next call, which may grow the vector.
Limb& LimbOf(std::vector<Limb>& limbs, const Ref<Object>& object) {
  for (auto& limb : limbs)
    if (limb.object == object) return limb;
  limbs.push_back({object, {}, {}, {}});
  return limbs.back();
}

// Changes nothing when the clip is unknown: whatever plays goes on. Otherwise the new clip takes
// over the track at time 0.
void Begin(Animator& animator, State& state, Track& track, std::string_view name, std::string then = {}) {
  ClipPtr clip = FindClip(animator.set, name);
  if (!clip) return;
  auto before = std::exchange(track.limbs, {});
  for (auto& motion : clip->motions) {
    Ref<Object> object =
        motion.path.empty() ? Ref<Object>(animator.GetObject()) : animator.GetObject().Find(motion.path);
    if (!object) continue;  // a clip of the shared table may know more than this screen has
    LimbOf(track.limbs, object).motions.push_back(motion);
    if (motion.kind == MotionKind::Fade) object->GetOrAdd<FadeGroup>();
  }
  // A limb that the new clip doesn't move gets an entry too, so that its old lean passes away over
  // the blend instead of jumping.
  for (auto& limb : before)
    if (limb.object && limb.sway && !(limb.sway->Get() == Lean{}))
      LimbOf(track.limbs, limb.object).before = limb.sway->Get();
  track.clipName = name;
  track.clip = clip;
  track.length = clip->seconds;
  track.then = std::move(then);
  track.time = 0;
  // Only the start is told here. A clip that is interrupted never tells an end.
  state.happenings.push_back({Kind::Started, track.clipName, {}});
  // AddEvents leaves out the moment it starts from, so events at 0 must be queued here. In a clip
  // of no length that is all of them.
  for (auto& event : clip->events)
    if (std::min(event.at, clip->seconds) <= 0) state.happenings.push_back({Kind::Event, track.clipName, event});
}

// Takes events after the first time and up to the second, so one that falls on the border of two
// steps is told once. An event at 9 in a clip of 0.5 s counts as 0.5. The track must have a clip.
void AddEvents(State& state, const Track& track, double after, double until) {
  std::vector<ClipEvent> due;
  for (auto& event : track.clip->events) {
    double at = std::min(event.at, track.clip->seconds);
    if (at > after && at <= until) due.push_back(event);
  }
  std::stable_sort(due.begin(), due.end(), [](auto& a, auto& b) { return a.at < b.at; });
  for (auto& event : due) state.happenings.push_back({Kind::Event, track.clipName, std::move(event)});
}

void MoveOn(Animator& animator, State& state, Track& track, double seconds) {
  double before = track.time, length = track.length;
  track.time += seconds;
  // Time runs on without a clip, because ShowPose still measures the blend by it: a clip of 0.05 s
  // is over before the 0.1 s of blending are.
  if (!track.clip) return;
  AddEvents(state, track, before, track.time);
  if (track.time < length) return;
  if (track.clip->loops && length > 0) {
    // With a length of 0.3, a time of 0.7 becomes 0.1. The -1 lets events at 0 be told again in
    // the new round.
    track.time = std::fmod(track.time, length);
    AddEvents(state, track, -1, track.time);
    // The time is small again after the wrap; without this the blend from the interrupted clip
    // would be repeated in each round.
    for (auto& limb : track.limbs) limb.before.reset();
    return;
  }
  state.happenings.push_back({Kind::Ended, track.clipName, {}});
  track.clip = nullptr;
  // Taken before Begin sets the time to 0. The next clip starts by this much further on: 0.32 s
  // into a clip of 0.3 s leaves 0.02.
  double left = track.time - length;
  if (track.then.empty()) return;
  // Begin without a following clip empties the field, so such a chain is one link long.
  Begin(animator, state, track, std::exchange(track.then, {}));
  if (track.clip) AddEvents(state, track, 0, track.time = left);
}

// ---- Triggers

const std::vector<AnimatorRule>& RulesOf(const Animator& animator, std::string_view trigger) {
  // One rule for the trigger in the own set is enough to shut out all common rules for it; the two
  // are not merged.
  return (animator.set && HasRuleFor(*animator.set, trigger) ? animator.set : Common())->rules;
}

// Makes the track when it is missing, which may move the others: don't keep a reference across
// calls. The empty name is the track of Play and of rules that name none.
Track& TrackOf(State& state, std::string_view name) {
  for (auto& track : state.tracks)
    if (track.name == name) return track;
  state.tracks.emplace_back().name = name;
  return state.tracks.back();
}

// Compares exactly, letter case included, unlike the search for clips.
bool Starts(const AnimatorRule& rule, const Trigger& trigger) {
  return rule.trigger == trigger.name && rule.value == trigger.value;
}

// A trigger set since the last round interrupts what runs on its track; a second one for the same
// track is put back as waiting. With Crack and Shake set together, Crack begins, and Shake stays
// queued until Crack's 0.3 s are over. A clip that follows by "then" also goes before a waiting
// trigger.
void TakeTriggers(Animator& animator, State& state) {
  auto triggers = std::exchange(state.triggers, {});
  std::set<std::string> taken, renewed;
  // Collected first, because a waiting trigger gives up a track that any newly set one is about to
  // start, wherever that stands in the queue.
  for (auto& trigger : triggers)
    for (auto& rule : RulesOf(animator, trigger.name))
      if (!trigger.waits && Starts(rule, trigger)) renewed.insert(rule.track);
  for (auto& trigger : triggers) {
    bool stays = false;
    for (auto& rule : RulesOf(animator, trigger.name)) {
      if (!Starts(rule, trigger)) continue;
      if (trigger.waits && renewed.contains(rule.track)) continue;  // overtaken
      Track& track = TrackOf(state, rule.track);
      if (taken.contains(rule.track) || (trigger.waits && track.clip && !track.clip->loops)) {
        stays = true;
        continue;
      }
      Begin(animator, state, track, rule.clip, rule.then);
      // A clip of no length doesn't occupy the track, so the next trigger of the same frame can
      // begin at once.
      if (track.clip && track.clip->seconds > 0) taken.insert(rule.track);
    }
    if (stays) state.triggers.push_back({trigger.name, trigger.value, true});
  }
}

// ---- What it tells

void Tell(const Ref<Animator>& animator, State& state) {
  // The list is taken out first: a listener that plays a clip adds to it, and those entries are
  // told in the next round.
  for (auto& happening : std::exchange(state.happenings, {})) {
    if (!animator) return;  // what was told before ended it
    if (happening.kind == Kind::Started) animator->OnClipStarted.Raise(happening.clip);
    if (happening.kind == Kind::Ended) animator->OnClipEnded.Raise(happening.clip);
    if (happening.kind != Kind::Event) continue;
    if (happening.event.call.empty())
      animator->OnClipText.Raise(happening.event.text);
    else
      RunOperation(animator->GetObject(), happening.event.text.empty()
                                              ? happening.event.call
                                              : happening.event.call + "(" + happening.event.text + ")");
  }
}

// Nobody sees it yet: its pictures are made for how it will rest.
void Wait(State& state) {
  // Keeps the clock current, so that the clips don't leap ahead by the hidden time.
  state.seen = Clock::Time();
  for (auto& track : state.tracks)
    for (auto& limb : track.limbs)
      if (limb.sway) limb.sway->Set({});
}

// False when it has nothing left to do.
bool Step(const Ref<Animator>& animator, State& state) {
  if (Newcomers::IsHidden(animator->GetObject())) {
    Wait(state);
    return true;
  }
  // At speed 0 no time passes and the clips stand still, yet triggers are taken.
  double now = Clock::Time(), passed = (now - std::exchange(state.seen, now)) * animator->speed;
  for (size_t i = 0; i < state.tracks.size(); ++i) MoveOn(*animator, state, state.tracks[i], passed);
  TakeTriggers(*animator, state);
  bool isMoving = !state.triggers.empty();
  // ShowPose stands first in the condition, or the poses after the first moving track would not be
  // shown.
  for (auto& track : state.tracks) isMoving = ShowPose(track) || isMoving;
  Tell(animator, state);
  return isMoving;
}

}  // namespace

// ---- Animator

// The state, made to move from the next round on.
Animator::State& Animator::Awake() {
  if (!_state) _state = std::make_shared<State>();
  if (!std::exchange(_state->isListed, true)) {
    _state->seen = Clock::Time();
    TheStage().moving.emplace_back(*this);
  }
  return *_state;
}

void Animator::SetTrigger(std::string_view trigger) {
  // Another component's enabled hook may set a trigger before the animator's own has run.
  if (!GetObject().IsActiveInScene() || !IsEnabled()) return;
  auto& rules = RulesOf(*this, trigger);
  bool isKnown = std::any_of(rules.begin(), rules.end(),
                             [&](auto& rule) { return rule.trigger == trigger && rule.value.empty(); });
  if (!isKnown) return;
  // Set twice, a trigger counts once: it goes to the end of the queue and no longer as a waiting
  // one.
  ResetTrigger(trigger);
  Awake().triggers.push_back({std::string(trigger), {}});
}

void Animator::ResetTrigger(std::string_view trigger) {
  if (_state) std::erase_if(_state->triggers, [&](auto& each) { return each.name == trigger && each.value.empty(); });
}

void Animator::ResetAllTriggers() {
  if (_state) std::erase_if(_state->triggers, [](auto& each) { return each.value.empty(); });
}

bool Animator::IsTriggerSet(std::string_view trigger) const {
  return _state && std::any_of(_state->triggers.begin(), _state->triggers.end(),
                               [&](auto& each) { return each.name == trigger && each.value.empty(); });
}

// Stores names without a rule too, since the getters must give them back; a queued change that no
// rule answers is dropped in the next round.
void Animator::SetValue(std::string_view name, std::string value) {
  if (!GetObject().IsActiveInScene() || !IsEnabled()) return;
  State& state = Awake();
  if (std::exchange(state.values[std::string(name)], value) == value) return;
  // Only the newest value of a name stays queued: 1 and then 2 in one frame starts just the clip
  // for 2.
  std::erase_if(state.triggers, [&](auto& each) { return each.name == name && !each.value.empty(); });
  state.triggers.push_back({std::string(name), std::move(value)});
}

std::string Animator::GetValue(std::string_view name) const {
  if (!_state) return {};
  auto found = _state->values.find(name);
  return found == _state->values.end() ? std::string() : found->second;
}

void Animator::SetBool(std::string_view name, bool value) {
  // An unset bool reads as false, so setting false first does nothing and starts no clip. SetInt
  // treats 0 likewise.
  if (value != GetBool(name)) SetValue(name, value ? "true" : "false");
}
bool Animator::GetBool(std::string_view name) const {
  return GetValue(name) == "true";
}
void Animator::SetInt(std::string_view name, int value) {
  if (value != GetInt(name)) SetValue(name, std::to_string(value));
}
int Animator::GetInt(std::string_view name) const {
  // Gives 0 for an unset name or a text that is no number.
  return std::atoi(GetValue(name).c_str());
}
void Animator::SetFloat(std::string_view name, float value) {
  SetValue(name, fmt::to_string(value));
}

// Begins at once and shows the first pose without waiting for the round, but the start is told
// only in the next one.
void Animator::Play(std::string_view clip) {
  if (!GetObject().IsActiveInScene() || !IsEnabled()) return;
  State& state = Awake();
  Track& track = TrackOf(state, {});
  Begin(*this, state, track, clip);
  ShowPose(track);
}

// Gives the name that was asked for, not the starred one of the clip that was found.
std::string Animator::Playing(std::string_view track) const {
  if (_state)
    for (auto& each : _state->tracks)
      if (each.name == track && each.clip) return each.clipName;
  return {};
}

void Animator::Reset() {
  if (_state) _state->tracks.clear();  // whoever is being told of it still holds the state
  _state.reset();
  if (IsActiveAndEnabled()) OnEnabled();
}

bool Animator::HasClips() const {
  return (set && !set->clips.empty()) || !Common()->clips.empty();
}

float Animator::ClipLength(std::string_view clip) const {
  auto found = FindClip(set, clip);
  if (!found) return 0;
  return speed > 0 ? found->seconds / speed : found->seconds;  // nobody waits for ever on one that stands still
}

ClipPtr Animator::FindShared(std::string_view clip) {
  return FindClip(nullptr, clip);
}

void Animator::OnEnabled() {
  if (keepsStateWhenHidden && _state) {
    Awake();
    return;
  }
  // The animator's own first clip goes before that of its set.
  const std::string& own = first.empty() ? (set ? set : Common())->first : first;
  if (!own.empty()) Play(own);
}

// The object rests while it is hidden, and starts anew when it is shown again.
void Animator::OnDisabled() {
  if (!keepsStateWhenHidden) _state.reset();
}

// The list is taken out, so that animators woken during the loop join the next round. Each state
// is held by a copy, because a listener may reset or destroy its animator in the middle of the
// step.
void Animator::StepAll() {
  auto moving = std::exchange(TheStage().moving, {});
  for (auto& animator : moving) {
    if (!animator || !animator->_state) continue;
    auto state = animator->_state;
    // Cleared before the step, so that a call to Awake from a listener lists the animator again.
    // The check after the step then keeps it from being listed twice.
    state->isListed = false;
    if (!animator->IsActiveAndEnabled()) continue;
    // What it told may have set it going again, or ended it.
    if (Step(animator, *state) && animator && animator->_state == state && !std::exchange(state->isListed, true))
      TheStage().moving.push_back(animator);
  }
}

REGISTER_COMPONENT(Animator);

}  // namespace engine
