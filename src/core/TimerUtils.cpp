/*
 * Counts down to end dates on text labels and writes lengths of time in fields. SetTimer keeps a
 * copy of the request in a map under its id, and Start gives it a job that calls Tick each second.
 * Tick lowers the count, corrects it by the end date and writes the label, until End takes the
 * entry out and calls onTimerEnded. While a job runs its entry must be in the map, since Tick
 * looks it up with at(). RemoveTimer drops a countdown without calling onTimerEnded.
 */
#include "core/TimerUtils.h"

#include "core/RunState.h"
#include "core/TimeLeft.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/motion/Job.h"

namespace TimerIntervals {
namespace {

using namespace std::chrono_literals;
using std::chrono::milliseconds;

struct Countdown {
  TimerRequestData request;
  Job timerJobInterval;
};

std::map<Guid, Countdown>& Timers() {
  static auto* timers = new std::map<Guid, Countdown>;
  return *timers;
}

std::string AllFields(TimeSpan span, bool includeDays) {
  return (includeDays ? TimerUtils::GetDays(span) : "") + TimerUtils::GetHours(span, includeDays) +
         TimerUtils::GetMinuets(span) + TimerUtils::GetSeconds(span);
}

// A field that is only just reached is passed over: a day shows as hours.
std::string LargestFields(TimeSpan span, bool includeDays, int most, bool alwaysHasMinutes) {
  std::string text;
  auto add = [&](bool isReached, const std::string& field) {
    // A field that is not reached must not use up the count, so isReached is tested first. With
    // two fields, 27h 20m gives "01d 03h ".
    if (isReached && most-- > 0) text += field;
  };
  add(includeDays && span > 24h, TimerUtils::GetDays(span));
  add(span > 1h, TimerUtils::GetHours(span, includeDays));
  add(span > 1min || alwaysHasMinutes, TimerUtils::GetMinuets(span));
  add(true, TimerUtils::GetSeconds(span));
  return text;
}

std::string TimeText(const TimerRequestData& request, TimeSpan left) {
  if (request.timerType == TimerUtils::SHORT)
    return TimerUtils::GetShortTimerFormat(left, request.includeDays, request.amountOfTimeParams);
  // -1 has to be caught here: LargestFields would take it as no fields at all and give an empty
  // text.
  if (request.amountOfTimeParams == -1) return AllFields(left, request.includeDays);
  return LargestFields(left, request.includeDays, request.amountOfTimeParams, true);
}

void End(const Guid& id) {
  // Taken out before the callback runs, so that this may set the same timer anew, and a second End
  // finds nothing. The extracted node keeps the request alive until the callback is done.
  auto ended = Timers().extract(id);
  if (ended.empty()) return;
  auto& [request, job] = ended.mapped();
  job.KillSilently();
  log::logMsg(LogLevel::Log, "<color=white>TimerUtils:</color><color=cyan> Timer ended for object <color=white>" +
                                 request.timerName + "</color> !!!</color>");
  request.onTimerEnded();
}

void ShowTimeLeft(const TimerRequestData& request) {
  TimeSpan left = milliseconds(request.timeLeftInterval);
  bool hasTextBefore = request.textBeforeTimer.find_first_not_of(" \t\n") != std::string::npos;
  request.text->Set((hasTextBefore ? request.textBeforeTimer : "") + TimeText(request, left));
  // The callback may remove this timer and with it the request, so a copy is called.
  auto onTimerTick = request.onTimerTick;
  onTimerTick(left);
}

void Tick(const Guid& id) {
  auto& request = Timers().at(id).request;
  // Ticks come late or not at all in a break, behind an advert, and while the label is hidden.
  auto left = MillisecondsUntil(request.endDate);
  // With 99000 counted and 69000 really left, the count drops to 69000 and this tick writes 68
  // seconds. A lag of up to a second is left alone.
  bool isLate = left + 1000 < request.timeLeftInterval;
  if (isLate) request.timeLeftInterval = std::max<std::int64_t>(left, 0);
  if (request.timeLeftInterval < 1) {
    // The label still shows the time from before the gap, so it gets its zero first. In a punctual
    // countdown the tick before has written that already.
    if (isLate) ShowTimeLeft(request);
    return End(id);
  }
  request.timeLeftInterval -= 1000;
  ShowTimeLeft(request);
}

void Start(Countdown& timer) {
  auto& request = timer.request;
  // Silently, because the handler set below with OnKill would remove the very entry that is being
  // started.
  timer.timerJobInterval.KillSilently();
  // Counted anew from the end date, so a request that is set a second time does not gain time.
  request.timeLeftInterval = MillisecondsUntil(request.endDate);
  if (request.timerType == TimerUtils::EVENT && request.timeLeftInterval < 0) {
    return log::Error("TimerEventFormat: Trying to set a timer with negative time!");
  }
  if (request.timerType == TimerUtils::SHORT && request.timeLeftInterval < 1) {
    return log::Error("TimerShortFormat: Trying to set a timer with negative time on object named \"" +
                      request.text->Name() + "\"");
  }
  Owner owner = request.text;
  if (!request.pauseOnDisable) owner.object = nullptr;  // then nobody asks whether it is hidden
  timer.timerJobInterval = Every({.every = 1}, owner, [id = request.guid] { Tick(id); });
  // When the label is destroyed its job is killed, and this drops the entry without calling
  // onTimerEnded. Both lambdas hold the id and not the entry, which may be gone by then.
  timer.timerJobInterval.OnKill([id = request.guid] { TimerUtils::RemoveTimer(id); });
}

}  // namespace

Guid TimerUtils::SetTimer(const TimerRequestData& request) {
  if (request.timerType == NONE || !request.text) return {};
  if (request.endDate < Clock::Utc()) {
    log::Error("TimerUtils: Trying to set a timer with a negative duration for Timer named " + request.timerName + "!");
    return {};
  }
  // Removed first, so that the handler is registered once however many timers are set.
  RunState::OnPauseOrFocusWithoutRelogin.Remove(&OnReturnFromPauseOrFocusWithoutRelogin);
  RunState::OnPauseOrFocusWithoutRelogin.Add(&OnReturnFromPauseOrFocusWithoutRelogin);
  // A known id gives the entry that is there, with its old job still in it for Start to kill.
  auto& timer = Timers()[request.guid];
  timer.request = request;
  Start(timer);
  return request.guid;
}

bool TimerUtils::UpdateTimer(const Guid& id, std::int64_t remaining) {
  auto timer = Timers().find(id);
  if (timer == Timers().end()) return false;
  timer->second.request.endDate = EndAfter(remaining);
  Start(timer->second);
  return true;
}

void TimerUtils::RemoveTimer(const Guid& id) {
  if (auto removed = Timers().extract(id)) removed.mapped().timerJobInterval.KillSilently();
}

// The last tick comes up to a second late, and a phone's clock may be behind the server's.
void TimerUtils::FinishTimer(const Guid& id) {
  constexpr std::int64_t LastMoments = 2000;
  auto timer = Timers().find(id);
  if (timer == Timers().end()) return;
  // With 1500 ms left, or with the end already past, onTimerEnded is called; with 5000 ms left the
  // timer goes without it.
  MillisecondsUntil(timer->second.request.endDate) < LastMoments ? End(id) : RemoveTimer(id);
}

UtcTime TimerUtils::EndAfter(std::int64_t remaining) {
  constexpr milliseconds Most = std::chrono::years(100);
  return Clock::Utc() + std::clamp(milliseconds(remaining), -Most, Most);
}

void TimerUtils::OnReturnFromPauseOrFocusWithoutRelogin() {
  // Copied first, since Tick may call onTimerEnded, and a callback that sets or removes timers
  // changes the map during the loop.
  std::vector<std::pair<Guid, UtcTime>> running;
  for (const auto& [id, timer] : Timers()) running.emplace_back(id, timer.request.endDate);
  for (const auto& [id, endDate] : running) {
    // What still has time gets a fresh job and count. What is over ticks right now, unless a
    // callback earlier in this loop has removed it.
    if (auto remaining = MillisecondsUntil(endDate); remaining > 0)
      UpdateTimer(id, remaining);
    else if (Timers().contains(id))
      Tick(id);
  }
}

std::string TimerUtils::GetDays(TimeSpan span, bool shorten) {
  int days = TimeFields(span).days;
  return days < 1 ? "" : Format(shorten ? "{0}d " : "{0:D2}d ", days);
}

std::string TimerUtils::GetHours(TimeSpan span, bool dontIncludeDays) {
  TimeFields time(span);
  if (!dontIncludeDays) time.hours += std::max(time.days, 0) * 24;
  // Zero hours are left out only when there is no field for days before them: 5 minutes give "",
  // but one day and 5 minutes keep "00h ".
  return time.hours == 0 && !dontIncludeDays ? "" : Format("{0:D2}h ", time.hours);
}

std::string TimerUtils::GetMinuets(TimeSpan span) {
  return Format("{0:D2}m ", TimeFields(span).minutes);
}

std::string TimerUtils::GetSeconds(TimeSpan span) {
  return Format("{0:D2}s ", TimeFields(span).seconds);
}

std::string TimerUtils::GetTimeString(TimeSpan span, bool hoursIncludeDays) {
  TimeFields time(span);
  std::string hours = GetHours(span, !hoursIncludeDays), minutes = GetMinuets(span), seconds = GetSeconds(span);
  if (time.days >= 1 && !hoursIncludeDays) return GetDays(span, true) + " " + hours + " " + minutes + " " + seconds;
  // The days are asked too, because time.hours holds only what is left beyond whole days: for 24h
  // 5m it is 0, though the text of the hours says "24h ".
  if (time.hours >= 1 || time.days >= 1) return hours + " " + minutes + " " + seconds;
  return time.minutes >= 1 ? minutes + " " + seconds : seconds;
}

std::string TimerUtils::GetShortTimeString(TimeSpan span) {
  if (TimeFields(span).days < 1) return GetTimeString(span);
  return GetDays(span) + " " + GetHours(span, true) + " " + GetMinuets(span);
}

std::string TimerUtils::GetShortTimerFormat(TimeSpan span, bool includeDays, int amountOfTimeParams) {
  if (span < 1ms) return "";
  if (amountOfTimeParams == -1) return AllFields(span, includeDays);
  return LargestFields(span, includeDays, amountOfTimeParams, false);
}

std::string TimerUtils::GetDaysFormat(TimeSpan span, std::chrono::hours limit, int amountOfTimeParams,
                                      const char* oneDay) {
  // At the limit itself the hours are still shown. Above it the days are rounded down, so 30h with
  // a limit of 24h is 1 and takes the wording of oneDay.
  if (span <= limit) return GetShortTimerFormat(span, false, amountOfTimeParams);
  int days = TimeFields(span).days;
  return std::to_string(days) + (days > 1 ? " Days" : oneDay);
}

}  // namespace TimerIntervals
