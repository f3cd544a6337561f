/*
 * Moves values over the clock's time. States lie in one list; Tweens::Step passes those that are
 * not parts to Advance, which turns passed time into the tween's own time, and MoveTo turns that
 * into a loop and a share of the way. The eased share goes to a Change, which writes the value, or
 * in a sequence to the parts, which the same MoveTo moves. Actions may kill, restart or complete a
 * tween while it is being moved: such calls raise its turn, and the code further up the stack then
 * stops. Ended states leave the list only between rounds.
 */
#include "engine/motion/Tween.h"

#include <random>

#include "engine/basics/Clock.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Sway.h"

namespace engine {
namespace {

// Frame times add up to a little less than the whole second.
constexpr double Tolerance = 1e-6;

// What a tween does with its share of the way.
class Change {
 public:
  virtual ~Change() = default;
  virtual void Begin() {}  // reads the start values
  virtual void Show(double share) = 0;
};

struct Part {  // of a sequence: a tween or a call
  double at;
  std::shared_ptr<Tween::State> tween;
  Action<> call;
  bool passed = false;
};

}  // namespace

// Shared by the handles, the list and, for a part, its sequence. A tween has a change, a sequence
// has parts instead; MoveTo tells them apart by whether there is a change.
struct Tween::State {
  Owner owner;
  std::unique_ptr<Change> change;
  std::vector<Part> parts;
  engine::Ease ease = engine::Ease::OutQuad;
  std::function<float(float)> curve;
  double seconds = 0, delay = 0, speed = 1;
  int loops = 1;  // below 0: endless
  Loop loopKind = Loop::Restart;
  std::string id;
  Event<> onStart, onDone, onKill;
  Event<double> onStep;

  double time = 0;              // since it began, with the delay
  double seen = Clock::Time();  // when it was last moved on
  double skipped = 0;           // what it begins with
  double leftOver = 0;
  int loop = 0;
  double joinAt = 0, shown = 0;  // of a sequence: where its last part begins, and the time of its run that shows
  bool begun = false;            // the start values are known
  bool started = false;          // the delay is over
  bool paused = false, backwards = false, ended = false, kept = false;
  // isPart: a sequence moves it, and the round passes it over. completing: Complete is at work and
  // must not enter itself. released: nothing is left to play, so Play and Restart do nothing.
  bool isPart = false, completing = false, released = false;
  unsigned turn = 0;  // grows when it is sent elsewhere: who moves it on then stops

  double Length() const { return loops >= 0 ? seconds * loops : seconds > 0 ? HUGE_VAL : 0; }
  double Total() const { return delay + Length(); }
};

namespace {

using State = Tween::State;

struct Running {
  std::vector<std::shared_ptr<State>> tweens;  // and those that are kept for another run
  bool stepping = false;
};

Running& All();
bool MoveTo(State& tween, double time);

double Eased(const State& tween, double share) {
  if (share <= 0 || share >= 1) return share <= 0 ? 0 : 1;
  return tween.curve ? tween.curve(static_cast<float>(share)) : Apply(tween.ease, share);
}

void Enlist(std::shared_ptr<State> tween) {
  All().tweens.push_back(std::move(tween));
}

// Lets go of all that the tween holds: its actions may hold the tween.
void Release(State& tween) {
  // Marked first, so that Play, PlayBackwards and Restart do nothing when called through a handle
  // that still lives.
  tween.released = tween.ended = true;
  tween.change = {};
  for (auto& part : tween.parts)
    if (part.tween) Release(*part.tween);
  tween.parts.clear();
  tween.curve = {};
  tween.onStart.RemoveAll();
  tween.onStep.RemoveAll();
  tween.onDone.RemoveAll();
  tween.onKill.RemoveAll();
}

void RemoveEnded() {
  if (All().stepping) return;  // the round does it when it is over
  std::vector<std::shared_ptr<State>> ended;
  std::erase_if(All().tweens, [&](auto& tween) {
    // A kept one stays after its end as long as somebody outside holds it. A count of 1 means that
    // just the list does, so nobody could play it again.
    bool isOver = tween->ended && (!tween->kept || tween.use_count() == 1);
    if (isOver) ended.push_back(tween);
    return isOver || tween->isPart;
  });
  for (auto& tween : ended) Release(*tween);
}

// Ends a tween where it stands, without moving it to its end. An ended but kept one passes the
// first check, too: it loses its right to stay, yet onKill is silent, as it was no longer active.
void Kill(State& tween, bool tells = true) {
  if (tween.ended && !tween.kept) return;
  bool wasActive = !std::exchange(tween.ended, true);
  ++tween.turn;
  tween.kept = false;
  for (auto& part : tween.parts)
    if (part.tween && !part.passed) Kill(*part.tween, tells);
  if (wasActive && tells) tween.onKill.Raise();
}

void KillOrphan(State& tween) {
  // Once the owner's memory is gone, nobody may be told: the actions may lead there.
  Kill(tween, !tween.owner.pulse.IsGone());
}

Running& All() {
  static auto* running = [] {
    World::BeforeRemoval().Add([] {
      auto& tweens = All().tweens;
      for (size_t i = 0; i < tweens.size(); ++i)
        if (tweens[i]->owner.IsGone()) KillOrphan(*tweens[i]);
      RemoveEnded();
    });
    return new Running;
  }();
  return *running;
}

// Ended before the listeners hear of it, so that one of them may call Restart: set afterwards, the
// flag would undo that. The raised turn stops whoever is still moving it.
void Finish(State& tween) {
  tween.ended = true;
  ++tween.turn;
  tween.onDone.Raise();
}

void GoToStart(State& tween);

// The latest parts first, as several may have changed the same thing.
void PutPartsToStart(State& sequence) {
  sequence.shown = 0;
  for (auto part = sequence.parts.rbegin(); part != sequence.parts.rend(); ++part) {
    part->passed = false;
    if (part->tween) GoToStart(*part->tween);
  }
}

// begun stays set and the start values stay as read, so another run begins from the same value and
// not from wherever the object is now. The raised turn makes a MoveTo that is under way return
// false.
void GoToStart(State& tween) {
  ++tween.turn;
  PutPartsToStart(tween);
  if (tween.begun && tween.change && !tween.owner.IsGone()) Guard("rewinding a tween", [&] { tween.change->Show(0); });
  tween.time = 0;
  tween.loop = 0;
  tween.started = tween.ended = false;
}

// A part's time is what has passed since its place in the sequence, times its own speed. With at
// 0.5, speed 2 and a total of 1, the sequence's time 0.75 gives 0.5, and from 1.0 on the part is
// over.
void PlayPart(Part& part, double time) {
  if (auto tween = part.tween) {
    double total = tween->Total(), reached = (time - part.at) * tween->speed;
    // passed is set before the part moves: afterwards an action may have cleared the parts, and
    // this one with them.
    bool isOver = part.passed = reached >= total - Tolerance || tween->ended || tween->owner.IsGone();
    if (tween->ended || tween->owner.IsGone()) return;
    if (MoveTo(*tween, isOver ? total : reached) && isOver) Finish(*tween);
  } else {
    part.passed = true;
    Guard("calling from a sequence", [call = part.call] { call(); });
  }
}

void PlayPartBack(Part& part, double time) {
  double total = part.tween ? part.tween->Total() : 0;
  double reached = (time - part.at) * (part.tween ? part.tween->speed : 1);
  part.passed = part.passed && reached >= total;
  if (!part.tween || !part.tween->started || part.tween->owner.IsGone()) return;
  part.tween->ended = false;
  MoveTo(*part.tween, std::clamp(reached, 0.0, total));
}

// Moves the parts of a sequence to this time of its run. False when one of them sent the sequence elsewhere.
bool PlayParts(State& sequence, double time) {
  unsigned turn = sequence.turn;
  if (time < std::exchange(sequence.shown, time)) {
    for (size_t i = sequence.parts.size(); i-- > 0 && turn == sequence.turn;) PlayPartBack(sequence.parts[i], time);
    return turn == sequence.turn;
  }
  for (size_t i = 0; i < sequence.parts.size() && sequence.parts[i].at <= time + Tolerance; ++i) {
    if (sequence.parts[i].passed) continue;
    PlayPart(sequence.parts[i], time);
    if (turn != sequence.turn) return false;
  }
  return true;
}

bool ShowSequence(State& sequence, int loop, double share) {
  // Without this, a frame that crosses into a new run would lose what was left of the old one.
  // With runs of 1 second that restart, time 1.2 takes the parts to 1, back to their start and
  // then to 0.2.
  if (loop > std::exchange(sequence.loop, loop)) {  // first the run before it to its end
    bool turns = sequence.loopKind == Loop::BackAndForth;
    // Back and forth, run 0 ends at the full time and run 1 at 0. So an even loop closes the run
    // before it at 0, and nothing is rewound.
    if (!PlayParts(sequence, turns && loop % 2 == 0 ? 0 : sequence.seconds)) return false;
    if (!turns) PutPartsToStart(sequence);
  }
  return PlayParts(sequence, Eased(sequence, share) * sequence.seconds);
}

// Shows the tween as it is at this time, its delay included. False when an action sent it elsewhere meanwhile.
bool MoveTo(State& tween, double time) {
  unsigned turn = tween.turn;
  tween.time = time;
  double run = time - tween.delay;
  if (run < -Tolerance && !tween.started) return true;
  if (!std::exchange(tween.started, true)) tween.onStart.Raise();
  if (turn != tween.turn) return false;
  // The start values are read after onStart, so what its listeners set is where the tween begins.
  // Later runs use the same values.
  if (!std::exchange(tween.begun, true) && tween.change) Guard("starting a tween", [&] { tween.change->Begin(); });

  int loop = std::max(tween.loops - 1, 0);
  double share = 1, elapsed = 1;
  if (run < tween.Length() - Tolerance) {
    // With 3 loops of 2 seconds, a run of 5 gives runs 2.5, loop 2, share 0.5 and elapsed 2.5 / 3,
    // about 0.83.
    double runs = std::max(run, 0.0) / tween.seconds;
    loop = static_cast<int>(runs);
    share = runs - loop;
    elapsed = tween.loops > 0 ? runs / tween.loops : share;
  }
  // The odd runs go back: share 0.25 becomes 0.75. With an even number of loops it therefore ends
  // where it began.
  if (tween.loopKind == Loop::BackAndForth && loop % 2 == 1) share = 1 - share;

  if (tween.change) {
    // One that fails is reported once. It goes on without showing anything, as somebody may wait for its end.
    if (!Guard("moving a tween", [&] { tween.change->Show(Eased(tween, share)); })) tween.change = {};
  } else if (!ShowSequence(tween, loop, share)) {
    return false;
  }
  if (turn == tween.turn && tween.onStep.HasListeners()) tween.onStep.Raise(elapsed);
  return turn == tween.turn;
}

void Advance(State& tween, double now) {
  // Taken even when it is paused, so that the pause does not count once it plays on.
  double passed = now - std::exchange(tween.seen, now);
  if (tween.owner.IsGone()) return KillOrphan(tween);
  if (tween.ended || tween.paused) return;
  // What StartAt gave is used up in one step and scaled as well: 0.2 and a frame of 0.1 at speed 2
  // make 0.6.
  passed = (passed + std::exchange(tween.skipped, 0)) * tween.speed;
  double total = tween.Total();
  double time = tween.time + (tween.backwards ? -passed : passed);
  if (tween.backwards) {
    if (!MoveTo(tween, std::max(time, 0.0)) || time > 0) return;
    GoToStart(tween);
    // GoToStart has cleared the flag. Back at its start the tween is over, but onDone is not
    // raised for it.
    tween.ended = true;
    return;
  }
  if (time < total - Tolerance) {
    MoveTo(tween, time);
  } else if (MoveTo(tween, total)) {
    // In clock seconds again: a total of 1 and a time of 1.3 at speed 2 leave 0.15. Set before
    // Finish, so that an onDone action can pass it on to the next tween.
    tween.leftOver = tween.speed > 0 ? std::max(time - total, 0.0) / tween.speed : 0;
    Finish(tween);
  }
}

// Jumps to the end and raises onDone; an endless one has no end and is killed instead. The raised
// turn stops a move that is under way, and completing turns away an action that calls this again
// during the jump.
void Complete(State& tween) {
  if (tween.ended || tween.completing) return;
  if (tween.Total() == HUGE_VAL) return Kill(tween);
  ++tween.turn;
  tween.completing = true;
  tween.backwards = false;
  tween.leftOver = 0;
  if (MoveTo(tween, tween.Total())) Finish(tween);
  tween.completing = false;
}

// ---- Changes

float Between(float from, float to, double share) {
  return static_cast<float>(from + (static_cast<double>(to) - from) * share);
}
double Between(double from, double to, double share) {
  return from + (to - from) * share;
}
Vec2 Between(Vec2 from, Vec2 to, double share) {
  return {Between(from.x, to.x, share), Between(from.y, to.y, share)};
}
Color Between(Color from, Color to, double share) {
  return {Between(from.r, to.r, share), Between(from.g, to.g, share), Between(from.b, to.b, share),
          Between(from.a, to.a, share)};
}
// A double can't hold all big whole numbers, so just the share is turned into parts of 2^52 and
// the product is made in 128 bits. From 0 to 10 at 0.25 gives 2.5, cut to 2. The clamp catches
// curves that overshoot near the limits.
std::int64_t Between(std::int64_t from, std::int64_t to, double share) {
  using Wide = __int128;
  constexpr std::int64_t Parts = 1ll << 52;
  Wide way = (static_cast<Wide>(to) - from) * static_cast<std::int64_t>(share * Parts) / Parts;
  return static_cast<std::int64_t>(std::clamp<Wide>(from + way, INT64_MIN, INT64_MAX));
}

// Reads where it begins, aims from there, and writes everything in between.
template <class Read, class Aim, class Write>
class ValueChange : public Change {
 public:
  ValueChange(Read read, Aim aim, Write write)
      : _read(std::move(read)), _aim(std::move(aim)), _write(std::move(write)) {}
  // Called when the delay is over, not when the tween is made: one that follows another begins
  // where that one left the value.
  void Begin() override {
    _from = _read();
    _to = _aim(_from);
  }
  // The ends are written without reckoning, so no rounding keeps the value from its goal.
  void Show(double share) override { _write(share == 0 ? _from : share == 1 ? _to : Between(_from, _to, share)); }

 private:
  Read _read;
  Aim _aim;
  Write _write;
  std::invoke_result_t<Read> _from{}, _to{};
};

// Any function of the share.
template <class Paint>
class PathChange : public Change {
 public:
  PathChange(Ref<Object> object, Paint paint) : _object(std::move(object)), _paint(std::move(paint)) {}
  void Begin() override { _from = _object->place.WorldPosition(); }
  void Show(double share) override { _object->place.SetWorldPosition(_paint(_from, share)); }

 private:
  Ref<Object> _object;
  Paint _paint;
  Vec2 _from;
};

// Lies over the place, and is nothing at the start and the end.
template <class Paint>
class SwayChange : public Change {
 public:
  SwayChange(Ref<Object> object, Paint paint) : _object(std::move(object)), _paint(std::move(paint)) {}
  // The sway lasts as long as this change. Release drops both, so a shake that was killed midway
  // leaves the object at rest.
  void Begin() override { _sway.emplace(_object); }
  void Show(double share) override { _sway->Set(share > 0 && share < 1 ? _paint(share) : Lean{}); }

 private:
  Ref<Object> _object;
  Paint _paint;
  std::optional<Sway> _sway;
};

// Enlisted at once, so a tween runs without a call to start it. The list holds it until it is
// over, and the caller may drop the handle.
std::shared_ptr<State> Make(Owner owner, double seconds, std::unique_ptr<Change> change) {
  auto tween = std::make_shared<State>();
  tween->owner = std::move(owner);
  tween->seconds = std::max(seconds, 0.0);
  tween->change = std::move(change);
  Enlist(tween);
  return tween;
}

template <class Read, class Aim, class Write>
std::shared_ptr<State> MakeValue(Owner owner, double seconds, Read read, Aim aim, Write write) {
  return Make(std::move(owner), seconds,
              std::make_unique<ValueChange<Read, Aim, Write>>(std::move(read), std::move(aim), std::move(write)));
}

template <class Value>
std::shared_ptr<State> MakeFree(Owner owner, Value from, Value to, double seconds, std::function<void(Value)> set) {
  return MakeValue(
      std::move(owner), seconds, [from] { return from; }, [to](Value) { return to; }, std::move(set));
}

// A change of one value of an object's place.
template <class Aim, class Value>
std::shared_ptr<State> MakePlace(const Ref<Object>& object, double seconds, Value (Place::*read)() const, Aim aim,
                                 void (Place::*write)(Value)) {
  *object;  // an absent one is told to the caller
  return MakeValue(
      object, seconds, [object, read] { return (object->place.*read)(); }, std::move(aim),
      [object, write](Value value) { (object->place.*write)(value); });
}

template <class Value>
auto Always(Value to) {
  return [to](Value) { return to; };
}

template <class Change, class Paint>
std::shared_ptr<State> MakePath(const Ref<Object>& object, double seconds, Paint paint) {
  *object;
  return Make(object, seconds, std::make_unique<Change>(object, std::move(paint)));
}

// Where a shake turns round: each time roughly back over the middle, by a little less than before.
std::vector<Vec2> ShakePoints(Vec2 strength, int count, float randomness, bool fadeOut) {
  static std::minstd_rand random;
  std::uniform_real_distribution<float> turn(-randomness, randomness), any(0, 360);
  // One more point than swings. The loop leaves out the first and the last, so the shake begins
  // and ends in the middle. With 10 swings that fade out, point 1 has 0.9 of the strength and
  // point 9 has 0.1.
  std::vector<Vec2> points(static_cast<size_t>(count) + 1);
  float angle = any(random);
  for (int i = 1; i < count; ++i) {
    angle += 180 + turn(random);
    float share = fadeOut ? 1 - static_cast<float>(i) / static_cast<float>(count) : 1;
    points[static_cast<size_t>(i)] =
        Vec2{std::cos(angle * Pi / 180) * strength.x, std::sin(angle * Pi / 180) * strength.y} * share;
  }
  return points;
}

// How often a punch or shake changes its direction: so often a second, but it goes out and comes back at least.
int CountSwings(int vibrato, double seconds) {
  constexpr double Most = 10000;
  // 10 a second give 5 over 0.5 seconds; over 0.1 seconds they would give 1 and are raised to 2.
  // The upper bound limits the list of points.
  return static_cast<int>(std::clamp(vibrato * seconds, 2.0, Most));
}

}  // namespace

// ---- Making tweens

Tween Tween::Number(Owner owner, std::int64_t from, std::int64_t to, double seconds,
                    std::function<void(std::int64_t)> set) {
  return Tween(MakeFree(std::move(owner), from, to, seconds, std::move(set)));
}
Tween Tween::Value(Owner owner, double from, double to, double seconds, std::function<void(double)> set) {
  return Tween(MakeFree(std::move(owner), from, to, seconds, std::move(set)));
}
Tween Tween::Tint(Owner owner, Color from, Color to, double seconds, std::function<void(Color)> set) {
  return Tween(MakeFree(std::move(owner), from, to, seconds, std::move(set)));
}

Tween Tween::MoveLocal(Ref<Object> object, Vec2 to, double seconds) {
  return Tween(MakePlace(object, seconds, &Place::LocalPosition, Always(to), &Place::SetLocalPosition));
}

Tween Tween::MoveLocalX(Ref<Object> object, float to, double seconds) {
  *object;
  return Tween(MakeValue(
      object, seconds, [object] { return object->place.LocalPosition().x; }, Always(to),
      [object](float x) { object->place.SetLocalX(x); }));
}

Tween Tween::MoveLocalY(Ref<Object> object, float to, double seconds) {
  *object;
  return Tween(MakeValue(
      object, seconds, [object] { return object->place.LocalPosition().y; }, Always(to),
      [object](float y) { object->place.SetLocalY(y); }));
}

Tween Tween::MoveLocalBy(Ref<Object> object, Vec2 by, double seconds) {
  *object;
  // An axis that it does not move is left to others.
  return Tween(MakeValue(
      object, seconds, [object] { return object->place.LocalPosition(); }, [by](Vec2 from) { return from + by; },
      [object, by](Vec2 position) {
        Vec2 present = object->place.LocalPosition();
        object->place.SetLocalPosition({by.x != 0 ? position.x : present.x, by.y != 0 ? position.y : present.y});
      }));
}

Tween Tween::MoveWorld(Ref<Object> object, Vec2 to, double seconds) {
  return Tween(MakePlace(object, seconds, &Place::WorldPosition, Always(to), &Place::SetWorldPosition));
}

Tween Tween::MoveAnchored(Ref<Object> object, Vec2 to, double seconds) {
  return Tween(MakePlace(object, seconds, &Place::AnchoredPosition, Always(to), &Place::SetAnchoredPosition));
}

Tween Tween::JumpWorld(Ref<Object> object, Vec2 to, float height, int jumps, double seconds) {
  auto path = [to, height, jumps](Vec2 from, double share) {
    if (share == 1) return to;
    // Each jump is a parabola, 0 at its ends and height in its middle. With 2 jumps at share 0.25,
    // jump is 0.5 and 4 * 0.5 * 0.5 is 1: the full height.
    double jump = share * std::max(jumps, 1);
    jump -= std::floor(jump);
    return Between(from, to, share) + Vec2{0, static_cast<float>(4 * height * jump * (1 - jump))};
  };
  return Tween(MakePath<PathChange<decltype(path)>>(object, seconds, path));
}

Tween Tween::Scale(Ref<Object> object, Vec2 to, double seconds) {
  return Tween(MakePlace(object, seconds, &Place::LocalScale, Always(to), &Place::SetLocalScale));
}

Tween Tween::Resize(Ref<Object> object, Vec2 to, double seconds) {
  return Tween(MakePlace(object, seconds, &Place::Size, Always(to), &Place::SetSize));
}

Tween Tween::Rotate(Ref<Object> object, float toDegrees, double seconds) {
  // remainder gives a way between -180 and 180 degrees. From 350 to 10 it is 20, so the tween goes
  // on to 370 instead of back by 340.
  auto shortest = [toDegrees](float from) { return from + std::remainder(toDegrees - from, 360.0f); };
  return Tween(MakePlace(object, seconds, &Place::LocalRotation, shortest, &Place::SetLocalRotation));
}

Tween Tween::RotateBy(Ref<Object> object, float degrees, double seconds) {
  // Nothing is shortened here: 720 makes two full turns.
  auto further = [degrees](float from) { return from + degrees; };
  return Tween(MakePlace(object, seconds, &Place::LocalRotation, further, &Place::SetLocalRotation));
}

Tween Tween::PunchScale(Ref<Object> object, Vec2 by, double seconds, int vibrato, float elasticity) {
  int swings = CountSwings(vibrato, seconds) - 1;
  auto punch = [by, swings, elasticity](double share) {
    // Every other half wave goes against the punch, and 1 - share lets them all die down to 0.
    // elasticity scales those that go against it: at 0 the object never swings past its rest.
    double swing = std::sin(share * swings * Pi) * (1 - share);
    return Lean{.stretch = Vec2{1, 1} + by * static_cast<float>(swing < 0 ? swing * elasticity : swing)};
  };
  return Tween(MakePath<SwayChange<decltype(punch)>>(object, seconds, punch)).Ease(engine::Ease::Linear);
}

Tween Tween::ShakePosition(Ref<Object> object, Vec2 strength, double seconds, int vibrato, float randomness,
                           bool fadeOut) {
  auto points = ShakePoints(strength, CountSwings(vibrato, seconds), std::abs(randomness), fadeOut);
  auto shake = [points = std::move(points)](double share) {
    // SwayChange asks only for shares between 0 and 1, both excluded, so last + 1 is still a
    // point. With 11 points, share 0.25 gives 2.5: halfway from point 2 to point 3.
    double way = share * static_cast<double>(points.size() - 1);
    auto last = static_cast<size_t>(way);
    return Lean{.offset = Between(points[last], points[last + 1],
                                  Apply(engine::Ease::InOutSine, way - static_cast<double>(last)))};
  };
  return Tween(MakePath<SwayChange<decltype(shake)>>(object, seconds, std::move(shake))).Ease(engine::Ease::Linear);
}

Tween Tween::Fade(Ref<Graphic> graphic, float toAlpha, double seconds) {
  *graphic;
  return Tween(MakeValue(
      graphic, seconds, [graphic] { return graphic->Alpha(); }, Always(toAlpha),
      [graphic](float alpha) { graphic->SetAlpha(alpha); }));
}

Tween Tween::Fade(Ref<FadeGroup> group, float toAlpha, double seconds) {
  *group;
  return Tween(MakeValue(
      group, seconds, [group] { return group->Alpha(); }, Always(toAlpha),
      [group](float alpha) { group->SetAlpha(alpha); }));
}

Tween Tween::Tint(Ref<Graphic> graphic, Color to, double seconds) {
  *graphic;
  return Tween(MakeValue(
      graphic, seconds, [graphic] { return graphic->color; }, Always(to),
      [graphic](Color color) { graphic->color = color; }));
}

Tween Tween::Fill(Ref<Image> image, float to, double seconds) {
  *image;
  return Tween(MakeValue(
      image, seconds, [image] { return image->Fill(); }, Always(to), [image](float share) { image->SetFill(share); }));
}

// ---- Shaping them

Tween& Tween::Ease(engine::Ease ease) {
  if (_state) _state->ease = ease;
  return *this;
}
Tween& Tween::Ease(std::function<float(float)> curve) {
  if (_state) _state->curve = std::move(curve);
  return *this;
}
Tween& Tween::Delay(double seconds) {
  if (_state) _state->delay = std::max(seconds, 0.0);
  return *this;
}
Tween& Tween::Loops(int times, Loop kind) {
  if (!_state) return *this;
  // The exchange hands the wrong number to the message and leaves 1. Allowed are -1 for endless
  // and 0, which shows the end value as soon as the delay is over.
  if (times < -1) Console::Error("A tween can't loop {} times: it plays once", std::exchange(times, 1));
  _state->loops = times;
  _state->loopKind = kind;
  return *this;
}
Tween& Tween::Speed(double factor) {
  if (_state) _state->speed = std::max(factor, 0.0);
  return *this;
}
Tween& Tween::Id(std::string id) {
  if (_state) _state->id = std::move(id);
  return *this;
}

Tween& Tween::OnStart(Action<> action) {
  if (_state) _state->onStart.Add(std::move(action));
  return *this;
}
Tween& Tween::OnStep(Action<double> action) {
  if (_state) _state->onStep.Add(std::move(action));
  return *this;
}
Tween& Tween::OnDone(Action<> action) {
  if (_state) _state->onDone.Add(std::move(action));
  return *this;
}
Tween& Tween::OnKill(Action<> action) {
  if (_state) _state->onKill.Add(std::move(action));
  return *this;
}
Tween& Tween::Keep() {
  if (_state) _state->kept = true;
  return *this;
}
Tween& Tween::StartAt(double seconds) {
  if (_state) _state->skipped = std::max(seconds, 0.0);
  return *this;
}

// ---- Steering them

void Tween::Kill() {
  // The copy holds the state while onKill runs, as a listener may throw this handle away.
  if (auto tween = _state) engine::Kill(*tween);
}
void Tween::Complete() {
  if (auto tween = _state) engine::Complete(*tween);
}
void Tween::Pause() {
  if (_state) _state->paused = true;
}

void Tween::Play() {
  // One that has reached its end stays there until Restart. A kept one that ended by going back to
  // 0 may play forward again.
  if (!_state || _state->released || (_state->ended && _state->time >= _state->Total())) return;
  _state->paused = _state->backwards = _state->ended = false;
  _state->seen = Clock::Time();
}

void Tween::PlayBackwards() {
  if (!_state || _state->released) return;
  _state->paused = _state->ended = false;
  _state->backwards = true;
  _state->seen = Clock::Time();
}

void Tween::Restart() {
  if (!_state || _state->released) return;
  GoToStart(*_state);
  _state->paused = _state->backwards = false;
  _state->seen = Clock::Time();
}

void Tween::Rewind() {
  if (!_state) return;
  Restart();
  _state->paused = true;
}

bool Tween::IsActive() const {
  return _state && !_state->ended;
}
bool Tween::IsPlaying() const {
  return IsActive() && !_state->paused;
}
double Tween::Seconds() const {
  return _state ? _state->seconds : 0;
}
double Tween::LeftOver() const {
  return _state ? _state->leftOver : 0;
}

// ---- Sequences

Sequence::Sequence(Owner owner) : Tween(Make(std::move(owner), 0, nullptr)) {
  // A sequence's time must run evenly: the parts have their own eases, and an eased run would
  // shift when they begin and when calls are made.
  _state->ease = engine::Ease::Linear;
}

// The length is reckoned here, once. Set a part's delay, loops and speed before it is added, or
// the sequence keeps the old length.
static void AddPart(State& sequence, Part part) {
  double end = part.at;
  if (part.tween) {
    if (part.tween->loops < 0) part.tween->loops = 1;  // nothing could follow an endless one
    part.tween->isPart = true;
    // A part at 1 with a total of 2 at speed 4 ends at 1.5.
    end += part.tween->speed > 0 ? part.tween->Total() / part.tween->speed : 0;
  }
  sequence.joinAt = part.at;
  sequence.seconds = std::max(sequence.seconds, end);
  // Behind those with the same time, so parts of one moment play in the order in which they were
  // added.
  auto later = std::upper_bound(sequence.parts.begin(), sequence.parts.end(), part.at,
                                [](double at, const Part& each) { return at < each.at; });
  sequence.parts.insert(later, std::move(part));
}

Sequence& Sequence::Append(const Tween& tween) {
  return Insert(_state->seconds, tween);
}
Sequence& Sequence::Join(const Tween& tween) {
  // Beside the last part: when one runs from 0 to 1 and another was appended at 1, the joined one
  // begins at 1, too.
  return Insert(_state->joinAt, tween);
}

Sequence& Sequence::Insert(double at, const Tween& tween) {
  if (tween.IsActive()) AddPart(*_state, {at, tween._state, {}});
  return *this;
}

Sequence& Sequence::Wait(double seconds) {
  // A tween joined after this runs during the wait; an appended one comes after it.
  _state->joinAt = _state->seconds;
  _state->seconds += std::max(seconds, 0.0);
  return *this;
}

Sequence& Sequence::Call(Action<> action) {
  return CallAt(_state->seconds, std::move(action));
}

Sequence& Sequence::CallAt(double at, Action<> action) {
  AddPart(*_state, {at, nullptr, std::move(action)});
  return *this;
}

// ---- All of them

void Tweens::Step() {
  auto& all = All();
  double now = Clock::Time();
  // While this is set, RemoveEnded leaves the list alone, so the index stays right whatever the
  // actions end.
  all.stepping = true;
  // One that continues another joins this round; the others that come meanwhile wait for the next. A chain of nearly
  // endless speed must not hold the frame.
  constexpr size_t MostFollowers = 1000;
  // Beyond count, only those with something to catch up from StartAt are moved. When a tween ends
  // 0.02 late, a follower started with that LeftOver goes on by 0.02 in the same round, and the
  // chain loses no time.
  for (size_t i = 0, count = all.tweens.size(); i < std::min(all.tweens.size(), count + MostFollowers); ++i) {
    auto tween = all.tweens[i];
    if (tween->isPart || (i >= count && tween->skipped == 0)) continue;
    Advance(*tween, now);
  }
  all.stepping = false;
  RemoveEnded();
}

template <class Wanted, class Work>
static void ForAll(const Wanted& isWanted, const Work& work) {
  auto tweens = All().tweens;  // the work may start and end others
  for (auto& tween : tweens)
    if (!tween->isPart && isWanted(*tween)) work(*tween);
}

static auto BelongsTo(const Owner& owner) {
  return [pulse = owner.object.GetPulse()](const State& tween) {
    // Without the first check, an owner that has no object would match all tweens that have none
    // either.
    return pulse.IsSet() && tween.owner.object.GetPulse() == pulse;
  };
}

void Tweens::KillOf(const Owner& owner) {
  ForAll(BelongsTo(owner), [](State& tween) { Kill(tween); });
}

void Tweens::KillById(std::string_view id) {
  ForAll([id](const State& tween) { return tween.id == id; }, [](State& tween) { Kill(tween); });
}

void Tweens::PlayById(std::string_view id) {
  for (auto tweens = All().tweens; auto& tween : tweens)
    if (tween->id == id) Tween(tween).Play();
}

void Tweens::CompleteById(std::string_view id) {
  ForAll([id](const State& tween) { return tween.id == id && !tween.paused; }, [](State& tween) { Complete(tween); });
}

int Tweens::Count() {
  auto& tweens = All().tweens;
  return static_cast<int>(std::count_if(tweens.begin(), tweens.end(), [](auto& tween) {
    // Ended ones may lie in the list until the round is over, and those of a gone owner until they
    // are next moved or removed.
    return !tween->ended && !tween->isPart && !tween->owner.IsGone();
  }));
}

void Tweens::Clear() {
  // Nobody is told, and kept ones go as well. Within a round, the removal waits for the end of
  // Step.
  ForAll([](const State&) { return true; }, [](State& tween) { Kill(tween, false); });
  RemoveEnded();
}

}  // namespace engine
