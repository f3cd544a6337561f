/*
 * Brings the analytics service up in a limited number of attempts and keeps a record of what
 * happened. Init drives the loop; each round awaits InitFirebase, which turns the service's
 * callback into a Job and sleeps until InitFirebaseOnMainThread has dealt with the answer. That
 * handler sets _isInit, which ends the loop. Its messages gather in _logsList and are written
 * together after the last round.
 */
#include "shell/startup/FirebaseInitScript.h"

#include "core/log.h"
#include "engine/platform/OutsideServices.h"
#include "shell/startup/Neighbours.h"

using Vora::Analytics::AnalyticType;

namespace UIlogic {
namespace {

void OnDynamicLink(const std::string& link) {
  neighbours::openDynamicLink(link);
}

}  // namespace

Routine FirebaseInitScript::Init() {
  // Keeps the object alive while the routine sleeps, even if its owner lets go. The object must
  // already be held by a shared_ptr.
  auto self = shared_from_this();
  for (int attempt = 0; attempt < MAX_RETRIES && !_isInit; ++attempt) {
    co_await InitFirebase();
    if (!_isInit)
      log::Error("{0}: Firebase init failed ({1} / {2}), trying again...", "FirebaseInitScript", attempt, MAX_RETRIES);
  }
  SendLogs();
  if (!_isInit) log::Error("FirebaseInitScript: Failed initiating Firebase!!!");
}

Routine FirebaseInitScript::InitFirebase() {
  AddLog(LogLevel::Log, "FirebaseInitScript: Started InitFirebase");
  Job check = Job::Make();
  AnalyticsService::Get().Start([self = shared_from_this(), check](bool isAvailable) mutable {
    self->InitFirebaseOnMainThread(isAvailable);
    // Comes after the handler, so that _isInit is settled when Init wakes and checks it.
    check.Complete();
  });
  co_await check;
}

void FirebaseInitScript::InitFirebaseOnMainThread(bool isAvailable) {
  AddLog(LogLevel::Log, "FirebaseInitScript: InitFirebase post 'CheckAndFixDependenciesAsync'");
  const char* result = isAvailable ? "Available" : "Unavailable";
  AddLog(LogLevel::Log, fmt::format("{}: Current dependencyResult = {} | dependencyStatus = {}", "FirebaseInitScript",
                                    result, "RanToCompletion"));
  if (!isAvailable)
    return AddLog(LogLevel::Error,
                  fmt::format("{}: Could not resolve all Firebase dependencies: {}", "FirebaseInitScript", result));

  auto& links = AnalyticsService::Get().OnLinkOpened;
  // Another attempt passes here again when enabling throws further down; removing first keeps a
  // link from being opened twice.
  links.Remove(&OnDynamicLink);
  links.Add(&OnDynamicLink);
  AddLog(LogLevel::Log, "FirebaseInitScript: Registered to 'DynamicLinkReceived' event");
  try {
    neighbours::setAnalyticStatus(AnalyticType::AnalyticsService, true);
    AddLog(LogLevel::Log, "FirebaseInitScript: SetAnalyticStatus to 'true'");
    // Reached only if setAnalyticStatus did not throw. Otherwise the flag stays false and Init
    // tries again, while attempts are left.
    _isInit = true;
    AddLog(LogLevel::Log, "FirebaseInitScript: Finished Firebase init!");
  } catch (const std::exception& error) {
    AddLog(LogLevel::Error, fmt::format("{}: Failed to enable analytics for firebase, ex -> {}", "FirebaseInitScript",
                                        ExceptionText(error)));
    AddLog(LogLevel::Exception, "FirebaseInitScript: Error initiating Firebase Analytics!");
  }
}

void FirebaseInitScript::SendLogs() {
  for (const auto& [level, text] : std::exchange(_logsList, {})) log::logMsg(level, text);
}

}  // namespace UIlogic
