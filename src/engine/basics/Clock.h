// The one source of time. Nothing in the game reads another clock, so a test can replace it and play an hour in a
// second.
#pragma once

#include <chrono>
#include <cstdint>
#include <memory>

namespace engine {

using UtcTime = std::chrono::system_clock::time_point;

// Where the clock takes its time from.
class TimeSource {
 public:
  virtual ~TimeSource() = default;
  virtual double SteadySeconds() = 0;  // never jumps, and counts while the device sleeps
  virtual UtcTime Utc() = 0;
  virtual std::chrono::seconds LocalOffset(UtcTime utc) = 0;  // local wall time minus UTC
};

// Moves only when told to. Starts at a fixed date: 2026-01-05 12:00 UTC, local time one hour ahead.
class TestTime : public TimeSource {
 public:
  void Pass(double seconds);
  void SetUtc(UtcTime utc) { _utc = utc; }
  void SetLocalOffset(std::chrono::seconds offset) { _offset = offset; }
  double SteadySeconds() override { return _steady; }
  UtcTime Utc() override { return _utc; }
  std::chrono::seconds LocalOffset(UtcTime) override { return _offset; }

 private:
  double _steady = 0;
  UtcTime _utc = UtcTime(std::chrono::seconds(1767614400));
  std::chrono::seconds _offset{3600};
};

class Clock {
 public:
  static double Time();          // seconds of game time, scaled; jobs, tweens and animators follow it
  static double Delta();         // game time of this frame
  static double UnscaledTime();  // the same without the scale
  static double UnscaledDelta();
  static std::uint64_t Frame();  // frames since the start
  static double Scale();
  static void SetScale(double scale);  // 0 stops the game

  static double Steady();  // for the length of a pause
  static UtcTime Utc();
  static UtcTime Local();  // local wall time, in the shape of a UtcTime
  static std::chrono::seconds LocalOffset(UtcTime utc);

  static void Replace(std::shared_ptr<TimeSource> source);  // none: the device's own time
  static void BeginFrame();  // called by the engine; a frame lasts a quarter second at most
  static void SkipPause();   // the time away counts as no game time
};

}  // namespace engine
