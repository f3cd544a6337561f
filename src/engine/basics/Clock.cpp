/*
 * Keeps the game's time: frame times that can be scaled, a steady count and a UTC time that can be
 * corrected. All of it lives in one shared state and is read from a replaceable time source, by
 * default the device. BeginFrame moves the frame times on once per call, while Steady and Utc ask
 * the source at every call. The correction is added on top of the source's UTC, so the source
 * itself is not touched.
 */
#include "engine/basics/Clock.h"

#include <ctime>

#include "engine/basics/CorrectClock.h"

namespace engine {
namespace {

class DeviceTime final : public TimeSource {
 public:
  double SteadySeconds() override {
    timespec now{};
    // CLOCK_BOOTTIME also counts while the device sleeps, so time spent suspended shows up in the
    // difference.
    clock_gettime(CLOCK_BOOTTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
  }
  // Goes on evenly, whoever sets the device's clock meanwhile.
  UtcTime Utc() override {
    std::chrono::duration<double> passed(SteadySeconds() - _since);
    return _began + std::chrono::duration_cast<UtcTime::duration>(passed);
  }
  static UtcTime AsSet() { return std::chrono::system_clock::now(); }
  std::chrono::seconds LocalOffset(UtcTime utc) override {
    std::time_t seconds = std::chrono::system_clock::to_time_t(utc);
    std::tm local{};
    localtime_r(&seconds, &local);
    return std::chrono::seconds(local.tm_gmtoff);
  }

 private:
  const UtcTime _began = AsSet();
  const double _since = SteadySeconds();
};

// A hitch must not make everything jump to its end.
constexpr double LongestFrame = 0.25;

// Members are initialized in this order: source needs device, and lastSteady needs source.
struct ClockState {
  const std::shared_ptr<TimeSource> device = std::make_shared<DeviceTime>();
  std::shared_ptr<TimeSource> source = device;
  double lastSteady = source->SteadySeconds();
  double time = 0, delta = 0, unscaledTime = 0, unscaledDelta = 0, scale = 1;
  std::uint64_t frame = 0;
  UtcTime::duration correction{};
  UtcTime pausedAt;
};

ClockState& State() {
  static ClockState state;
  return state;
}

}  // namespace

void TestTime::Pass(double seconds) {
  _steady += seconds;
  _utc += std::chrono::duration_cast<UtcTime::duration>(std::chrono::duration<double>(seconds));
}

double Clock::Time() {
  return State().time;
}
double Clock::Delta() {
  return State().delta;
}
double Clock::UnscaledTime() {
  return State().unscaledTime;
}
double Clock::UnscaledDelta() {
  return State().unscaledDelta;
}
std::uint64_t Clock::Frame() {
  return State().frame;
}
double Clock::Scale() {
  return State().scale;
}
void Clock::SetScale(double scale) {
  State().scale = std::max(0.0, scale);
}
double Clock::Steady() {
  return State().source->SteadySeconds();
}
UtcTime Clock::Utc() {
  return State().source->Utc() + State().correction;
}
// On the device this reads the system clock afresh, so it follows changes that Utc() ignores; the
// correction is left out.
UtcTime DeviceUtc() {
  return State().source == State().device ? DeviceTime::AsSet() : State().source->Utc();
}
void CorrectClock(UtcTime now, double tolerance) {
  auto ahead = Clock::Utc() - now;
  // A clock that is behind is always moved forward; one that is ahead is set back only beyond the
  // tolerance. With a tolerance of 5, being 3 s ahead stays, while 8 s ahead takes 8 s off the
  // correction.
  if (ahead < ahead.zero() || ahead > std::chrono::duration<double>(tolerance)) State().correction -= ahead;
}
void BeginPause() {
  Clock::SkipPause();
  State().pausedAt = Clock::Utc();
}
void EndPause() {
  // Time away counts from the lastSteady that BeginPause set, so no frame may begin in between,
  // and SkipPause must come after this reading.
  std::chrono::duration<double> away(Clock::Steady() - State().lastSteady);
  UtcTime now = State().pausedAt + std::chrono::duration_cast<UtcTime::duration>(away);
  if (std::chrono::abs(now - Clock::Utc()) > std::chrono::seconds(1)) CorrectClock(now);
  Clock::SkipPause();
}
UtcTime Clock::Local() {
  return Utc() + LocalOffset(Utc());
}
std::chrono::seconds Clock::LocalOffset(UtcTime utc) {
  return State().source->LocalOffset(utc);
}

void Clock::Replace(std::shared_ptr<TimeSource> source) {
  State().source = source ? std::move(source) : State().device;
  // The correction was measured against the old source. The steady count restarts below for the
  // same reason: two sources need not share a zero point.
  State().correction = {};
  SkipPause();
}

// Makes the next frame measure from now, so the time before it is not counted in any delta.
void Clock::SkipPause() {
  State().lastSteady = State().source->SteadySeconds();
}

void Clock::BeginFrame() {
  auto& state = State();
  double now = state.source->SteadySeconds();
  // After a 2 s hitch at scale 0.5, unscaledDelta is 0.25 and delta 0.125; the other 1.75 s are
  // dropped. A source that runs backwards gives 0.
  state.unscaledDelta = std::clamp(now - state.lastSteady, 0.0, LongestFrame);
  state.lastSteady = now;
  state.delta = state.unscaledDelta * state.scale;
  state.unscaledTime += state.unscaledDelta;
  state.time += state.delta;
  ++state.frame;
}

}  // namespace engine
