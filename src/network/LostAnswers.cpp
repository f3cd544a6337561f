#include "network/LostAnswers.h"

#include <map>

#include "network/SameQuestion.h"
#include "network/httpAPICommand.h"

namespace http {
namespace {

constexpr double SecondsToAskAgain = 300;

struct Question {
  std::int64_t tse = 0, asked = 0;
  double goesOnUntil = 0;  // later, who asks the same may mean a new one
  bool isForGift = false;
};

// By their texts.
std::map<std::string, Question>& Lost() {
  static auto& questions = *new std::map<std::string, Question>;
  return questions;
}

std::string TextOf(const HttpRequestBase& request) {
  return request.apiCommand + TextOfQuestion(*request.data);
}

const Question* FindLost(const HttpRequestBase& request) {
  if (Lost().empty()) return nullptr;
  auto lost = Lost().find(TextOf(request));
  return lost != Lost().end() ? &lost->second : nullptr;
}

void Become(const Question& lost, HttpRequestBase& request) {
  request.tse = lost.tse;
  request.mayBeAnsweredSince = lost.asked;
}

bool IsNamed(const HttpRequestBase& request, std::initializer_list<const char*> names) {
  return std::ranges::any_of(names, [&](auto name) { return request.apiCommand.find(name) != std::string::npos; });
}

// A machine's next turn, and the reward of the next advert or trick, are new each time. A receipt the server knows
// again by itself, and it tells what the player has by then.
bool IsGivenOnce(const HttpRequestBase& request) {
  return LostAnswers::IsChange(request) &&
         !IsNamed(request, {httpAPICommand::SLOT, httpAPICommand::COLLECT_ADS_PLACEMENT, httpAPICommand::COLLECT_TRICK,
                            httpAPICommand::COLLECT_PERK, httpAPICommand::EXCUTE_RECIPT});
}

}  // namespace

bool LostAnswers::IsQuestion(const HttpRequestBase& request) {
  return IsNamed(request, {"get_", "request_for_"});
}

bool LostAnswers::IsChange(const HttpRequestBase& request) {
  return request.requestType == requestType::Cached && !IsQuestion(request);
}

void LostAnswers::Note(const HttpRequestBase& request) {
  if (!IsGivenOnce(request)) return;
  auto firstAsked = request.mayBeAnsweredSince > 0 ? request.mayBeAnsweredSince : request.asked;
  Lost()[TextOf(request)] = {request.tse, firstAsked, Clock::Steady() + SecondsToAskAgain,
                             IsNamed(request, {"collect", "score_"})};
}

void LostAnswers::GoOn(HttpRequestBase& request) {
  auto* lost = FindLost(request);
  if (lost && Clock::Steady() <= lost->goesOnUntil) Become(*lost, request);
}

bool LostAnswers::Explain(HttpRequestBase& refused) {
  auto* lost = FindLost(refused);
  if (!lost || lost->tse == refused.tse) return false;
  Become(*lost, refused);
  return true;
}

// What was asked before it knows nothing of it. And a gift that was given may still wait to be told of.
void LostAnswers::EndWith(const HttpRequestBase& answered) {
  if (Lost().empty() || answered.apiCommand == httpAPICommand::POST_CLIENT_EVENTS) return;
  std::string family = answered.Family(), question = TextOf(answered);
  auto isKnown = [&](const auto& each) {
    return each.first.starts_with(family) && answered.asked >= each.second.asked;
  };
  std::erase_if(Lost(),
                [&](const auto& each) { return isKnown(each) && (!each.second.isForGift || each.first == question); });
  for (auto& each : Lost())
    if (isKnown(each)) each.second.goesOnUntil = 0;
}

bool LostAnswers::IsAny() {
  return !Lost().empty();
}

void LostAnswers::Forget() {
  Lost().clear();
}

}  // namespace http
