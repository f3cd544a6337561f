/*
 * Decides whether a server's answer can be used and, if not, logs the reason under the caller's
 * type and method. Both names are cut from the text that std::source_location gives.
 */
#include "services/ServerAnswers.h"

#include "core/log.h"

namespace Utils {
namespace {

struct Caller {
  std::string type, method;
};

// The compiler tells "virtual void Features::Lounge::Show(std::function<void(int)>) const".
Caller NameCaller(const std::source_location& caller) {
  std::string_view text = caller.function_name();
  size_t start = 0, end = 0;
  // Stops at the first '(' outside of <>, with start behind the last space before it. The example
  // above leaves "Features::Lounge::Show", which becomes type "Features.Lounge" and method "Show".
  for (int depth = 0; end < text.size() && (depth > 0 || text[end] != '('); ++end) {
    if (text[end] == '<') ++depth;
    if (text[end] == '>') --depth;
    if (text[end] == ' ' && depth == 0) start = end + 1;
  }
  std::string name(text.substr(start, end - start));
  for (size_t at; (at = name.find("::")) != std::string::npos;) name.replace(at, 2, ".");
  size_t dot = name.rfind('.');
  // A function outside of any class or namespace has no type.
  if (dot == std::string::npos) return {"", name};
  return {name.substr(0, dot), name.substr(dot + 1)};
}

}  // namespace

std::string GetCurrentFunctionName(const std::source_location& caller) {
  return NameCaller(caller).method;
}

bool IsGoodResponse(const convertableObjects* response, const objectLogic::NetworkError* error,
                    const std::source_location& caller) {
  // An error text that is there but empty does not count as a refusal.
  bool isRefused = response && response->error && !response->error->empty();
  if (!error && response && !isRefused) return true;
  auto [type, method] = NameCaller(caller);
  // Comes first, since a network error makes the response irrelevant.
  if (error) {
    log::Error("{0}: {1} - Error getting response object. {2}", type, method, error->ToString());
  } else if (!response) {
    log::Error(type + ": " + method + " - response object is null");
  } else {
    log::Error(type + ": " + method + "  - response object return with error. " + *response->error);
  }
  return false;
}

}  // namespace Utils
