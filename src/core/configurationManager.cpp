/*
 * Loads the named values of an environment and answers lookups in them. InitConfig picks the
 * source: the packaged document for Development without a set address, otherwise a download that
 * is repeated, after asking the player, until a document is good. Either way the text goes through
 * ApplyDocument, which parses it, stores the values and has applicationInfo build its block from
 * them. The values and the doubt about them are shared by all functions here: settled values are
 * not replaced until Doubt() is called.
 */
#include "core/configurationManager.h"

#include <pugixml.hpp>

#include "core/AskAtStart.h"
#include "core/Neighbours.h"
#include "core/VoraAppBuildDataManager.h"
#include "core/applicationInfo.h"
#include "core/log.h"
#include "engine/content/Resources.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"

using config::applicationInfo;
using VoraScriptedBuild::VoraAppBuildDataManager;

namespace {

using Values = std::map<std::string, std::string>;

constexpr const char* POST_FIX_URL = "/config/{}config.xml";
constexpr const char* fileName = "development.xml";

// The first values stay to the end of the program, unless somebody has doubts about them.
std::optional<Values>& Config() {
  static std::optional<Values> values;
  return values;
}
bool isInDoubt = false;

bool IsSettled() {
  return Config() && !isInDoubt;
}

std::string& Address() {
  static std::string address;
  return address;
}

// A set address wins over the environment. Otherwise Production, with version 1.2, gives its base
// plus "/config/1.2/config.xml", while Stage and PreProduction give theirs plus
// "/config/config.xml".
std::string AddressFor(Environment environment) {
  if (!Address().empty()) return Address();
  auto bases = configurationManager::GetConfigsUrlsByCurrentApp();
  if (bases.empty()) {
    log::Error("configurationManager: Error getting environments URLs dictionary!");
  }
  bool hasVersion = environment != Environment::PreProduction && environment != Environment::Stage;
  return bases[hasVersion ? Environment::Production : environment] +
         fmt::format(POST_FIX_URL, hasVersion ? Device::Version() + "/" : "");
}

// The values of a document whose root holds an element for each. Throws when it is broken.
Values ReadDocument(const std::string& xml) {
  pugi::xml_document document;
  if (auto result = document.load_buffer(xml.data(), xml.size()); !result)
    throw std::runtime_error(result.description());
  Values values;
  for (auto element : document.document_element().children()) {
    if (element.type() != pugi::node_element) continue;
    std::string key = element.name();
    // Drops a namespace prefix: "a:AppID" becomes "AppID". Without a colon, npos + 1 wraps to 0
    // and nothing is erased.
    key.erase(0, key.find(':') + 1);
    // string() joins all text within the element, so a comment in the middle doesn't cut the value
    // short.
    std::string value = pugi::xpath_query("string()").evaluate_string(element);
    // Only for an element that is there but empty; a document without one leaves the key missing.
    if (key == "build" && value.empty()) value = Device::Version();
    // Compared without prefixes, so "a:AppID" and "AppID" clash as well.
    if (!values.emplace(key, value).second) throw std::runtime_error("The key " + key + " occurs twice");
  }
  return values;
}

// Done when the player wants another attempt.
Job AskToTryAgain() {
  Job answer = Job::Make();
  neighbours::showNoInternetPopup([answer]() mutable { answer.Complete(); });
  return answer;
}

}  // namespace

int configurationManager::GetSavedEnvironment() {
  return Preferences::GetInt("Environment", -1);
}

Environment configurationManager::LoadEnvironment() {
  auto saved = static_cast<Environment>(GetSavedEnvironment());
  // Production is then only the answer: StartState isn't told of a change.
  if (saved == Environment::NONE) return Environment::Production;
  StartState::ChangeEnvironment(saved);
  return saved;
}

std::map<Environment, std::string> configurationManager::GetConfigsUrlsByCurrentApp() {
  auto app = VoraAppBuildDataManager::Instance().GetCurrentAppDataForBuild();
  if (!app) return {};
  return {{Environment::Production, app->ProductionUrl},
          {Environment::PreProduction, app->PreProductionUrl},
          {Environment::Stage, app->StageUrl}};
}

Routine configurationManager::InitConfig(Environment savedEnvironment) {
  // Makes further calls free until Doubt() asks for a new document.
  if (IsSettled()) co_return;
  if (savedEnvironment != Environment::Development || !Address().empty()) {
    co_await GetRemoteConfig(AddressFor(savedEnvironment));
    co_return;
  }
  auto document = Resources::LoadText(std::string("config/") + fileName);
  // A missing file counts as an empty text and fails like a broken one. It throws instead of
  // asking the player, as another attempt would read the same package.
  if (auto problem = ApplyDocument(document.value_or("")); !problem.empty()) throw std::runtime_error(problem);
}

Routine configurationManager::GetRemoteConfig(std::string address) {
  while (true) {
    auto answer = std::make_shared<HttpAnswer>();
    Job download = Job::Make();
    AskAtStart({.address = address}, [answer, download](const HttpAnswer& received) mutable {
      *answer = received;
      download.Complete();
    });
    co_await download;

    bool isGood = answer->status >= 200 && answer->status < 300;
    // The body of a refused request is never parsed, so an error page can't become the
    // configuration.
    std::string problem = isGood ? ApplyDocument(answer->body) : answer->problem + answer->message;
    if (isGood && problem.empty()) co_return;
    log::Error("{0}: Network error {1}: {2}", "configurationManager", answer->status, problem);
    co_await AskToTryAgain();
  }
}

std::string configurationManager::ApplyDocument(const std::string& xml) {
  // Holding the old block also keeps its address in use, so a new block can't be mistaken for it
  // below.
  auto before = applicationInfo::GetApplicationInfo();
  auto valuesBefore = Config();
  try {
    AssignConfigWithData(ReadDocument(xml));
  } catch (const std::exception& error) {
    return error.what();
  }
  // setData() reports a missing number only by leaving the old block in place, so an unchanged
  // pointer means failure.
  if (applicationInfo::GetApplicationInfo() != before) return "";
  // The rejected values were already stored. The earlier ones return, and the doubt makes sure
  // that IsSettled() doesn't turn away the next document.
  Config() = valuesBefore;
  isInDoubt = true;
  return "The document lacks a number that every request tells";
}

void configurationManager::AssignConfigWithData(Values values) {
  if (IsSettled()) return;
  // Must come before setData(), which reads AppID and socketTimeOut back through GetConfigNumber.
  Config() = std::move(values);
  isInDoubt = false;
  applicationInfo::setData();
}

void configurationManager::Doubt() {
  isInDoubt = true;
}

void configurationManager::SetAddress(std::string address) {
  Address() = std::move(address);
}

std::optional<std::string> configurationManager::GetConfigValue(std::string_view key) {
  if (!Config()) return {};
  auto found = Config()->find(std::string(key));
  return found == Config()->end() ? std::nullopt : std::optional(found->second);
}

// Blanks around the number are allowed, but it has to fill the rest: " 7 " gives first = 1 and end
// = 2 and is read as 7, while "7a" stops before the end and gives none. So do "+7" and a number
// too large for an int.
std::optional<int> configurationManager::GetConfigNumber(std::string_view key) {
  std::string text = GetConfigValue(key).value_or("");
  auto first = std::min(text.find_first_not_of(" \t\r\n"), text.size());
  auto end = text.find_last_not_of(" \t\r\n") + 1;
  int number = 0;
  auto [stop, error] = std::from_chars(text.data() + first, text.data() + end, number);
  return error == std::errc() && stop == text.data() + end ? std::optional(number) : std::nullopt;
}

// Everything but Production shares the stage code. Empty when the build has no entry for this
// application.
std::string configurationManager::PushApplicationCode() {
  auto app = VoraAppBuildDataManager::Instance().GetCurrentAppDataForBuild();
  if (!app) return "";
  switch (StartState::CurrentEnvironment()) {
    case Environment::Production:
      return app->ProductionPushApplicationCode;
    case Environment::PreProduction:
    case Environment::Stage:
    case Environment::Development:
      return app->StagePushApplicationCode;
    default:
      return "";
  }
}
