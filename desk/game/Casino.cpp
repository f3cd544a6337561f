#include "desk/game/Casino.h"

#include <algorithm>

#include "engine/basics/Clock.h"

namespace desk {

Casino::Casino(Server& server, CasinoSettings settings) : server(server), _settings(std::move(settings)) {
  AnswerEverything(*this);
}

Player& Casino::GetPlayer() {
  Player& player = server.GetPlayer();
  if (player.Has("guid")) return player;
  bool isVeteran = _settings.player == PlayerKind::Veteran;
  player["guid"] = 1000 + Now() / 1000 % 1'000'000;
  player["isVeteran"] = isVeteran;
  player["create_date"] = DateText(Now() - (isVeteran ? 400 * Day : 0));
  player["level"] = isVeteran ? VeteranLevel : 1;
  SetBalance(player, isVeteran ? 2'500'000'000 : 1'000'000);
  for (const auto& prepare : _onNewPlayer) prepare(player);
  return player;
}

void Casino::HandOver(CasinoSettings settings) {
  _settings = std::move(settings);
  server.GetPlayer().ForgetAll();
}

std::vector<std::string> Casino::UnknownSwitches() const {
  std::vector<std::string> unknown;
  std::ranges::set_difference(_settings.switches, _asked, std::back_inserter(unknown));
  return unknown;
}

void Casino::Push(const std::string& event, const Json& message) {
  server.Later(0, [this, event, message] { server.Push(event, message); });
}

void Casino::OnNews(const std::string& topic, std::function<void(const Json&, Player&)> hear) {
  _onNews.emplace(topic, std::move(hear));
}

void Casino::OnDocument(const std::string& name, std::function<void(Json&, Player&)> add) {
  _onDocument.emplace(name, std::move(add));
}

void Casino::AddTo(const std::string& name, Json& document) {
  for (auto [each, end] = _onDocument.equal_range(name); each != end; ++each) each->second(document, GetPlayer());
}

void Casino::AddToDesign(Json& design) const {
  for (const auto& add : _onDesign) add(design);
}

void Casino::AddToLogin(Json& answer) {
  for (const auto& add : _onLogin) add(answer, GetPlayer());
}

Json Casino::Manager(const std::string& name) const {
  auto found = _managers.find(name);
  return found == _managers.end() ? Json::Object{} : found->second();
}

void Casino::TellSpin(Spin& spin) {
  for (const auto& hear : _onSpin) hear(spin, GetPlayer());
}

void Casino::TellNews(const std::string& topic, const Json& details) {
  for (auto [each, end] = _onNews.equal_range(topic); each != end; ++each) each->second(details, GetPlayer());
}

}  // namespace desk
