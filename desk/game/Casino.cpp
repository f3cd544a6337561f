/*
 * Runs the tables that the features fill: it makes the player, wraps each handler, gathers the
 * login answer, settles what has ended and times what is pushed unasked. A question first settles
 * ended events, then reaches its handler, and coins gained there go out as "paid" news. Messages
 * queue in _waiting until the lobby is there and the game listens; news also stay in the player's
 * record until heard. A login shuts the _isLoggedIn gate, and only a finished login answer opens
 * it again.
 */
#include "desk/game/Casino.h"

#include "desk/game/Absent.h"
#include "desk/game/Openings.h"
#include "desk/game/Promises.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Console.h"

namespace desk {
namespace {

constexpr double LoginTakes = 6;  // seconds, until the lobby is there

// Splits at the first slash: "celebs/daily" gives the root "celebs" and the path "daily" within
// it. The root is tested first, so that looking for an event doesn't create it.
Json* FindEvent(Player& player, const std::string& path) {
  auto slash = path.find('/');
  if (!player.Has(path.substr(0, slash))) return nullptr;
  Json& root = player[path.substr(0, slash)];
  return slash == path.npos ? &root : &At(root, path.substr(slash + 1));
}

}  // namespace

// Handlers and timers made here hold this pointer, so the casino must keep its address as long as
// the server may call them.
Casino::Casino(Server& server, CasinoSettings settings) : server(server), _settings(std::move(settings)) {
  AnswerEverything(*this);
  WatchTheClock();
}

// "guid" marks a finished player. It is set before the listeners run, so one that asks for the
// player again doesn't start a second making.
Player& Casino::GetPlayer() {
  Player& player = server.GetPlayer();
  if (player.Has("guid")) return player;
  bool isVeteran = _settings.player == PlayerKind::Veteran;
  player["guid"] = 10'000 + Now() / 1000 % 1'000'000;  // the other players' ids lie below
  player["isVeteran"] = isVeteran;
  // The game offers the first daily bonus a day after this: so it is there the next evening, at about the same hour.
  player["create_date"] = DateText(Now() - (isVeteran ? 400 * Day : 4 * Hour));
  player["level"] = isVeteran ? VeteranLevel : 1;
  player["levelBeforeSpread"] = 0;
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

// Whoever had reached the earlier opening level keeps it. With before 10 and level 25, a stored 12
// opens at 10, a stored 8 at 25. The level is stored at the first question, so later progress
// doesn't change the choice.
int OpensFor(Player& player, std::string_view feature) {
  auto& opening = OpeningOf(feature);
  if (!player.Has("levelBeforeSpread")) player["levelBeforeSpread"] = LevelOf(player);  // a new player has 0
  return player["levelBeforeSpread"].Int() >= opening.before ? std::min(opening.before, opening.level) : opening.level;
}

bool Casino::IsOpen(const std::string& name, const std::string& feature) {
  Player& player = GetPlayer();
  bool isAbsent = _settings.switches.contains("no " + feature);  // such as "no album"
  return !isAbsent && LevelOf(player) >= OpensFor(player, feature) && !player.Has("welcomeMissions") &&
         MayInterrupt(name);
}

void Casino::Answer(const std::string& name, Server::Handler handler) {
  server.On(name, [this, handler = std::move(handler)](const Request& request, Player& player) {
    if (_isLoggedIn) SettleWhatHasEnded();
    // Taken after settling, so that prizes of ended events don't count as paid by this question.
    // Only a net gain is told: 1000 before and 1500 after gives 500.
    auto before = Balance(player);
    Reply reply = handler(request, player);
    if (_onDocument.contains(PrizeInDoubt))
      if (auto told = Json::Parse(reply.body)) reply.body = WithPrizesThatExist(*this, *told).Write();
    if (auto paid = Balance(player) - before; paid > 0)
      TellNews("paid", Json::Object{{"question", request.name}, {"coins", paid.ToText()}});
    return reply;
  });
}

void Casino::OnGivenOnce(const std::string& event, std::function<Json(Player&)> give) {
  constexpr size_t AnswersRemembered = 20;
  On(event, [event, give = std::move(give)](const Json& question, Player& player) {
    const Json& id = question["RequestID"];
    Json::List given = player["given"][event].Elements();  // the last at the end
    auto last = std::ranges::find_if(given, [&](const Json& each) { return each["id"] == id; });
    // A known id must not reach give again, or the prize would be paid twice.
    Json answer = last != given.end() ? Json() : give(player);
    // A new id with nothing left to give gets the newest kept answer, if that is from another
    // login. It is then stored under the new id and this login, so a further id is refused.
    if (answer.IsNull() && last == given.end() && !given.empty() && given.back()["login"] != player["logins"]) --last;
    if (last != given.end())
      answer = With((*last)["answer"],
                    {{"voraCoins", Coins(player)}, {"voraCoinsStr", CoinsText(player)}, {"newAmount", Coins(player)}});
    if (answer.IsNull()) return Refusal("there is nothing to give");
    std::erase_if(given, [&](const Json& each) { return each["id"] == id; });
    if (given.size() == AnswersRemembered) given.erase(given.begin());
    given.push_back(Json::Object{{"id", id}, {"login", player["logins"]}, {"answer", answer}});
    player["given"].MakeObject()[event] = given;
    return answer;
  });
}

void Casino::BeginLogin() {
  _isLoggedIn = false;
  _lobbyAt = engine::Clock::UnscaledTime() + LoginTakes;
}

// May call tell before it returns, if nothing holds it back.
void Casino::Tell(std::function<void()> tell, double seconds) {
  _waiting.push_back({engine::Clock::UnscaledTime() + seconds, GetPlayer()["guid"], std::move(tell)});
  TellWhatWaits();
}

// Nothing overtakes what was said before it.
void Casino::TellWhatWaits() {
  constexpr double UntilHeard = 0.5;
  double now = engine::Clock::UnscaledTime();
  bool isHeard = now >= _lobbyAt && server.IsHeard();
  auto waits = [&](const Waiting& each) { return !isHeard || each.due > now; };
  // Those that still wait move to the front, the due ones behind them, both in their old order.
  auto firstDue = std::ranges::stable_partition(_waiting, waits).begin();
  std::vector<Waiting> due(std::make_move_iterator(firstDue), std::make_move_iterator(_waiting.end()));
  // Taken out before any is told, because telling may queue more and come back into this function.
  _waiting.erase(firstDue, _waiting.end());
  for (const Waiting& each : due)
    if (GetPlayer()["guid"] == each.player) engine::Guard("telling at the desk", each.tell);
  // With the lobby at 10, a message due at 4 and the time 5, the next look is at 10. Once the
  // lobby is there but nobody listens, it looks every half second.
  for (const Waiting& each : _waiting) LookAgainAt(std::max({each.due, _lobbyAt, now + (isHeard ? 0 : UntilHeard)}));
}

// Only the earliest look counts. If 7 is asked for after 10, the timer for 10 finds another time
// in _nextLook and does nothing. The reset to Never must precede TellWhatWaits, or later looks
// would be turned away.
void Casino::LookAgainAt(double time) {
  if (time >= _nextLook) return;
  _nextLook = time;
  server.Later(time - engine::Clock::UnscaledTime(), [this, time] {
    if (_nextLook != time) return;  // another look comes before it
    _nextLook = Never;
    TellWhatWaits();
  });
}

// What has ended before a login is told by its answer, also when it waits here since an earlier one.
void Casino::Push(const std::string& event, const Json& message) {
  auto push = [this, event, message = WithPrizesThatExist(*this, message)] { server.Push(event, message); };
  if (!_isSettling)
    server.Later(0, push);
  else if (_isLoggedIn)
    Tell([push, login = GetPlayer()["logins"], &player = GetPlayer()] {
      if (player["logins"] == login) push();
    });
}

// ---- News, which the player's file keeps until they were heard

void Casino::PushUntilHeard(const std::string& event, const Json& message, double seconds) {
  Player& player = GetPlayer();
  Add(player["newsSoFar"], 1);
  auto number = player["newsSoFar"].Int();
  Append(player["news"], Json::Object{{"number", number}, {"event", event}, {"message", message}});
  _freshNews.insert(number);
  Tell([this, number] { PushNews(number); }, seconds);
}

void Casino::OnToldAgain(const std::string& event, std::function<Json(const Json&, Player&)> rewrite) {
  _onToldAgain[event] = std::move(rewrite);
}

void Casino::PushNews(std::int64_t number) {
  const Json* found = Find(GetPlayer()["news"], "number", number);
  // The same number can wait twice, from before a login and from the login itself; the first to
  // arrive pushes it, the second stops here.
  if (!found || !_newsOfLogin.insert(number).second) return;
  const std::string event = (*found)["event"].Text();
  Json message = (*found)["message"];
  // Fresh news go out as written. After that, or when the program was restarted, the number is no
  // longer in _freshNews and the rewriter brings the message up to date.
  bool isToldAgain = _freshNews.erase(number) == 0;
  if (auto rewrite = _onToldAgain.find(event); isToldAgain && rewrite != _onToldAgain.end())
    message = rewrite->second(message, GetPlayer());
  if (message.IsNull()) return ForgetNews(number);
  server.Later(0, [=, this] { server.Push(event, message, [=, this] { ForgetNews(number); }); });
}

// Saved at once: a game that was killed after hearing it tells of it by itself.
void Casino::ForgetNews(std::int64_t number) {
  std::erase_if(GetPlayer()["news"].MakeList(), [=](const Json& each) { return each["number"].Int() == number; });
  GetPlayer().Save();
}

void Casino::AddTo(const std::string& name, Json& document) {
  for (auto [each, end] = _onDocument.equal_range(name); each != end; ++each) each->second(document, GetPlayer());
}

void Casino::AddToDesign(Json& design) const {
  for (const auto& add : _onDesign) add(design);
}

void Casino::AddToLogin(Json& answer) {
  // Shuts the gate before settling, so that events settle without their time to collect and their
  // pushes are dropped in favour of the answer.
  BeginLogin();
  KeepFormerSums(GetPlayer());
  SettleWhatHasEnded();
  for (const auto& add : _onLogin) add(answer, GetPlayer());
  answer = WithPrizesThatExist(*this, std::move(answer));
  _isLoggedIn = true;
  // Must be emptied before the news are queued again, or PushNews would take them for already
  // told.
  _newsOfLogin.clear();
  for (const Json& each : GetPlayer()["news"].Elements())
    Tell([this, number = each["number"].Int()] { PushNews(number); });
}

Json Casino::Manager(const std::string& name) const {
  auto found = _managers.find(name);
  return found == _managers.end() ? Json::Object{} : found->second();
}

void Casino::TellSpin(Spin& spin) {
  for (const auto& hear : _onWin) hear(spin, GetPlayer());
}

// ---- What ends

void Casino::SettleWhatHasEnded() {
  // Asks the server directly, since GetPlayer would make a player where there is none yet.
  Player& player = server.GetPlayer();
  if (!player.Has("guid")) return;
  _isSettling = true;
  for (const auto& [event, settle, timeToCollect] : _ends) {
    Json* record = FindEvent(player, event);
    // With an end at 1000 and 300 to collect, a logged-in player's event settles from 1300 on, but
    // a login at 1000 settles it at once.
    std::int64_t since = Now() - (_isLoggedIn ? timeToCollect : 0);
    if (!record || (*record)["isSettled"].Bool() || (*record)["ends"].IsNull() || (*record)["ends"].Int() > since)
      continue;
    // A copy, because settle may put a new event in the record's place while it still reads the
    // old one.
    const Json last = *record;
    At(*record, "isSettled") = true;  // first: settling may ask for what has ended
    engine::Guard("settling at the desk", [&] { settle(last, player); });
  }
  _isSettling = false;
}

// What nobody has asked for is paid without an answer, which would save it.
void Casino::WatchTheClock() {
  // Each look orders the next, a second later, also while nobody is logged in.
  server.Later(1, [this] {
    if (_isLoggedIn) SettleWhatHasEnded(), server.GetPlayer().Save();
    WatchTheClock();
  });
}

void Casino::TellNews(const std::string& topic, const Json& details) {
  for (auto [each, end] = _onNews.equal_range(topic); each != end; ++each) each->second(details, GetPlayer());
}

}  // namespace desk
