/*
 * Takes a link that has opened the app, cuts out its query and reads it into keys and values. Any
 * query that can be read is handed to a coupon command, and one with a team_id is also kept as a
 * team invitation, so one link can bring both.
 */
#include "features/notifications/DynamicLinksManager.h"

#include "core/log.h"
#include "features/notifications/CollectCouponCommand.h"
#include "records/teams/TeamInvitation.h"

namespace Vora::DynamicLinks {
namespace {

std::vector<std::string> Split(const std::string& text, char mark) {
  // Starts with one empty piece, so the result is never empty and callers may read the first piece
  // unchecked. Two marks in a row give an empty piece between them.
  std::vector<std::string> pieces(1);
  for (char letter : text) {
    if (letter == mark)
      pieces.emplace_back();
    else
      pieces.back() += letter;
  }
  return pieces;
}

// None without a query, or with a key that stands there twice. Nothing is decoded; a key without a value is left out.
std::optional<Values> ParseQuery(const std::string& payload) {
  auto halves = Split(payload, '?');
  if (halves.size() < 2) return std::nullopt;
  Values values;
  std::set<std::string> keys;
  for (const auto& part : Split(halves[1], '&')) {
    auto pieces = Split(part, '=');
    // Keys without a value are counted as well, so "a&a=1" is refused.
    if (!keys.insert(pieces[0]).second) return std::nullopt;
    if (pieces.size() > 1) values[pieces[0]] = pieces[1];
  }
  return values;
}

}  // namespace

void DynamicLinksManager::OnDynamicLink(const std::string& link) {
  // Without this cut the fragment would stick to the last value: "?a=1#top" has to give 1 for a.
  std::string address = link.substr(0, link.find('#'));
  size_t query = address.find('?');
  // Only the part before the query is logged here, since the query may hold a coupon.
  log::logMsg(LogLevel::Log, "DynamicLinksManager: Opened from " + address.substr(0, query));
  HandleDynamicLinkPayload(query == std::string::npos ? link : address.substr(query));
}

void DynamicLinksManager::HandleDynamicLinkPayload(const std::string& payload) {
  if (payload.empty()) return;
  auto values = ParseQuery(payload);
  if (!values) return log::Error("Failed to parse Query string");
  log::logMsg(LogLevel::Log, CollectCouponCommand::ForLog(*values));
  New<CollectCouponCommand>()->WithPayload(*values).Execute();
  if (auto team = values->find("team_id"); team != values->end()) {
    log::logMsg(LogLevel::Log, "Team Invite Link ID - " + team->second);
    Teams::TeamInvitation::Keep(team->second);
    Teams::TeamInvitation::OnLinkTapped();
  }
}

}  // namespace Vora::DynamicLinks
