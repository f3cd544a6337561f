/*
 * Asks the server for the list of envelopes and keeps it for lookups by others. An answer that is
 * not a success leads to another request after a pause.
 */
#include "player/prizes/EnvelopeResourceService.h"

#include "core/AskAtStart.h"
#include "core/configurationManager.h"
#include "core/log.h"
#include "engine/network/Http.h"

namespace {
constexpr const char* Me = "EnvelopeResourceService";
}  // namespace

void EnvelopeResourceService::InitResourceService() {
  // Until an answer has been read, lookups find no envelope.
  _envelopes.clear();
  try {
    LoadResourcesAsync();
  } catch (const std::exception& error) {
    log::Error("{0} Exception while initializing: {1}", Me, ExceptionText(error));
  }
}

Job EnvelopeResourceService::LoadResourcesAsync() {
  auto& token = objectLogic::GeneralManagerRequest::AccessValue;
  // A configured token replaces the one held; without one, the held token stays in use.
  token = configurationManager::GetConfigValue("economyAccessToken").value_or(token);
  Json body = Json::Object{{"managerName", "managerEnvelopes"}, {"authentication", token}};
  Job handled = Job::Make();
  AskAtStart({.method = "POST",
              .address = configurationManager::GetConfigValue("EconomyResourceLink").value_or(""),
              .body = body.Write(),
              .headers = {{"Content-Type", "application/json"}}},
             [this, handled](const HttpAnswer& answer) mutable {
               TakeAnswer(answer);
               handled.Complete();
             });
  return handled;
}

void EnvelopeResourceService::TakeAnswer(const HttpAnswer& answer) {
  // Integer division lets 200 to 299 pass.
  if (answer.status / 100 != 2) {
    constexpr double SecondsToNextTry = 30;
    // The next try makes a job of its own; the first job is completed without waiting for it.
    After(SecondsToNextTry, nullptr, [] { Instance().LoadResourcesAsync(); });
    return log::Error("{0} - Could not get envelopes data from managerEnvelopes\nResponse: {1}, {2}", Me, answer.status,
                      answer.answered ? answer.message : answer.problem);
  }
  std::string failure;
  // The list is replaced only when the answer could be read, so a bad one leaves the former list.
  if (auto data = objectLogic::convertFromJSON<objectLogic::ManagerEnvelopesData>(answer.body, &failure))
    _envelopes = std::move(data->envelopes);
  else if (!failure.empty())
    log::logMsg(LogLevel::Exception, Format("{0}: Failed To Parse App Resource, Ex -> {1}", Me, failure));
}
