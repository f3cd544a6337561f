#include "network/LostAnswers.h"

#include <map>

#include "network/SameQuestion.h"
#include "network/httpAPICommand.h"

namespace http {
namespace {

constexpr double SecondsToAskAgain = 300;

struct Question {
  std::string text;
  std::int64_t tse = 0, asked = 0;
  double lostAt = 0;
};

// The last one of each family, such as "teams/".
std::map<std::string, Question>& Lost() {
  static auto& questions = *new std::map<std::string, Question>;
  return questions;
}

std::string FamilyOf(const HttpRequestBase& request) {
  return request.apiCommand.substr(0, request.apiCommand.find('/'));
}

std::string TextOf(const HttpRequestBase& request) {
  return request.apiCommand + TextOfQuestion(*request.data);
}

const Question* FindLost(const HttpRequestBase& request) {
  auto lost = Lost().find(FamilyOf(request));
  return lost != Lost().end() && lost->second.text == TextOf(request) ? &lost->second : nullptr;
}

void Become(const Question& lost, HttpRequestBase& request) {
  request.tse = lost.tse;
  request.mayBeAnsweredSince = lost.asked;
}

bool IsNamed(const HttpRequestBase& request, std::initializer_list<const char*> names) {
  return std::ranges::any_of(names, [&](auto name) { return request.apiCommand.find(name) != std::string::npos; });
}

// A machine's next turn, and the reward of the next advert or trick, are new each time.
bool IsGivenOnce(const HttpRequestBase& request) {
  return LostAnswers::IsChange(request) &&
         !IsNamed(request, {httpAPICommand::SLOT, httpAPICommand::COLLECT_ADS_PLACEMENT, httpAPICommand::COLLECT_TRICK,
                            httpAPICommand::COLLECT_PERK});
}

}  // namespace

bool LostAnswers::IsChange(const HttpRequestBase& request) {
  return request.requestType == requestType::Cached && !IsNamed(request, {"get_", "request_for_"});
}

void LostAnswers::Note(const HttpRequestBase& request) {
  if (IsGivenOnce(request)) Lost()[FamilyOf(request)] = {TextOf(request), request.tse, request.asked, Clock::Steady()};
}

void LostAnswers::GoOn(HttpRequestBase& request) {
  auto* lost = FindLost(request);
  if (lost && Clock::Steady() <= lost->lostAt + SecondsToAskAgain) Become(*lost, request);
}

bool LostAnswers::Explain(HttpRequestBase& refused) {
  auto* lost = FindLost(refused);
  if (!lost || lost->tse == refused.tse) return false;
  Become(*lost, refused);
  return true;
}

// What was asked before it knows nothing of it.
void LostAnswers::EndWith(const HttpRequestBase& answered) {
  auto lost = Lost().find(FamilyOf(answered));
  if (lost != Lost().end() && answered.asked >= lost->second.asked &&
      answered.apiCommand != httpAPICommand::POST_CLIENT_EVENTS)
    Lost().erase(lost);
}

void LostAnswers::Forget() {
  Lost().clear();
}

}  // namespace http
