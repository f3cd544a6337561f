/*
 * Stamps each event with the time, holds it in the singleton's list until GameState::user exists,
 * and then posts the whole list as one batch. Failures on the way end in the log and never reach
 * the caller.
 */
#include "player/analytics/ClientEventsHandler.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "network/HttpProvider.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "records/GameState.h"
#include "records/analytics/AnalyticsRecords.h"

namespace {

using namespace objectLogic;

void LogFailure(const std::string& reason) {
  log::Error("{0}: Error sending client event!, ex -> {1}", "ClientEventsHandler", reason);
}

// "2024-03-05T17:04:09.1234567Z"
std::string Stamp(UtcTime time) {
  using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
  // Floored to the whole second, so the rest lies between 0 and 9,999,999 ticks of 100 ns. Half a
  // tenth of a second is 500,000 ticks and is padded to 0500000.
  auto second = std::chrono::floor<std::chrono::seconds>(time);
  return fmt::format("{}T{}.{:07}Z", ToText(time, "yyyy-MM-dd"), ToText(time, "HH:mm:ss"),
                     std::chrono::floor<Ticks>(time - second).count());
}

// A request can succeed and still bring an error text in its answer, so both are looked at.
void OnResponse(const std::shared_ptr<EmptyRequest>& answer, const std::shared_ptr<HttpAPIError>& error) {
  if (error) return LogFailure(error->ToString());
  if (answer && answer->error && !answer->error->empty()) LogFailure(*answer->error);
}

// A batch that fails is gone.
void Post(std::vector<GameEvent> events) {
  auto batch = std::make_shared<Events>();
  for (auto& event : events) batch->events.push_back({std::move(event)});
  NobodyWaits unseen;
  HttpProvider::PostData<EmptyRequest>(httpAPICommand::POST_CLIENT_EVENTS, batch, http::requestType::Regular, true)
      ->disableRetry()
      ->onResult(&OnResponse)
      ->onError([](const std::shared_ptr<HttpAPIError>& error) { LogFailure(error ? error->data : ""); })
      ->Send();
}

}  // namespace

void ClientEventsHandler::SendEvent(GameEvent event) {
  try {
    auto& held = Instance()._cachedEvents;
    // Taken at the call, so an event that waits for the login keeps its own time.
    event.eventTime = Stamp(Clock::Utc());
    held.push_back(std::move(event));
    // The list is emptied before Post runs, so no event is posted twice. With three held, the
    // first event after the login posts four, oldest first.
    if (GameState::user) Post(std::exchange(held, {}));
  } catch (const std::exception& error) {
    LogFailure(ExceptionText(error));
  }
}
