// The game that the stand-in server plays. Each feature has a file beside this one, with one function that fills the
// tables below, and one line in Answers.cpp:
//
//   void AnswerPiggyBank(Casino& casino) {
//     casino.OnNewPlayer([](Player& player) { player["piggy"] = 5000; });
//     casino.OnLogin([](Json& answer, Player& player) { At(answer, "user/piggyBank/amount") = player["piggy"]; });
//     casino.OnSpin([](Spin& spin, Player& player) { Add(player["piggy"], spin.totalBet / 10); });
//     casino.On("piggy/get_piggy_data", [](const Request&, Player& player) { return Json::Object{...}; });
//   }
#pragma once

#include <limits>

#include "desk/game/CallWith.h"
#include "desk/game/Documents.h"
#include "desk/game/Wallet.h"
#include "desk/game/slots/Levels.h"
#include "desk/server/Server.h"

namespace desk {

enum class PlayerKind {
  New,      // at the first level, with every tutorial ahead
  Veteran,  // everything is open
};

struct CasinoSettings {
  PlayerKind player = PlayerKind::New;  // who is made when there is nobody yet
  std::set<std::string> switches;       // choose between features that exclude each other
  bool isQuiet = false;                 // nothing comes up by itself, but what the switches name
};

// A spin that was dealt and paid. Listeners may still add to its answer.
struct Spin {
  int machine = 0;
  std::int64_t totalBet = 0, win = 0;
  bool isFree = false, isBigWin = false;
  const Json& question;
  Json& answer;
  bool isBonus = false;  // no spin, but what a bonus game has paid that one has won: free, and by its bet
};

class Casino {
 public:
  static constexpr int VeteranLevel = 120;

  // With the answers of every feature.
  explicit Casino(Server& server, CasinoSettings settings = {});

  Server& server;
  Player& GetPlayer();                     // made when there is none yet
  void HandOver(CasinoSettings settings);  // somebody else logs in next
  // Answers an endpoint or an event, with an empty record where the handler gives nothing. It is about the request, or
  // the Json that was asked with.
  template <typename Handler>
  void On(const std::string& name, Handler handler) {
    Answer(name, [this, handler = std::move(handler)](const Request& request, Player& player) mutable {
      if constexpr (std::is_void_v<decltype(CallWith(handler, *this, request, player))>)
        return CallWith(handler, *this, request, player), Reply(Json::Object{});
      else
        return Reply(CallWith(handler, *this, request, player));
    });
  }
  // For what is given once, and asked for over the socket: whoever has lost the answer asks again, by the same id, and
  // gets it once more. So does who asks for what is no longer there (null) after a login, which may have overtaken it.
  void OnGivenOnce(const std::string& event, std::function<Json(Player&)> give);
  void Push(const std::string& event, const Json& message);  // after the answer that is being written
  // For what nothing else would tell: news that no game has heard are told again after the next login, as they read by
  // then.
  void PushUntilHeard(const std::string& event, const Json& message, double seconds = 0);
  void OnToldAgain(const std::string& event, std::function<Json(const Json& message, Player&)> rewrite);  // null: never

  bool IsVeteran() { return GetPlayer()["isVeteran"].Bool(); }
  bool IsOn(const std::string& name) const { return _asked.insert(name), _settings.switches.contains(name); }
  std::vector<std::string> UnknownSwitches() const;  // they are on, and nobody has asked for them
  // Whatever takes the screen unasked asks this first, so that a journey meets only what it came for.
  bool MayInterrupt(const std::string& name) const { return !_settings.isQuiet || IsOn(name); }
  // The same, for what awaits its level (see Openings.h) and the end of the welcome missions.
  bool IsOpen(const std::string& name) { return IsOpen(name, name); }
  bool IsOpen(const std::string& name, const std::string& feature);

  // ---- What features add, in the order of Answers.cpp. All listeners take what they need: see CallWith.h.
  void OnNewPlayer(std::function<void(Player&)> prepare) { _onNewPlayer.push_back(std::move(prepare)); }
  void OnDesign(std::function<void(Json& design)> add) { _onDesign.push_back(std::move(add)); }
  void OnDesign(const std::string& path, const Json& value) {
    OnDesign([=](Json& design) { At(design, path) = value; });
  }
  void OnLogin(auto add) { _onLogin.push_back(Listener<Json>(std::move(add))); }
  void OnManager(const std::string& name, std::function<Json()> write) { _managers[name] = std::move(write); }
  void OnSpin(auto hear) {
    OnWin([hear = Listener<Spin>(std::move(hear))](Spin& spin, Player& player) {
      if (!spin.isBonus) hear(spin, player);
    });
  }
  // Hears of each spin, and of each step of a bonus game that has paid: for who counts what is won.
  void OnWin(auto hear) { _onWin.push_back(Listener<Spin>(std::move(hear))); }
  // Adds to an answer that another feature writes, such as a machine's "game data".
  void OnDocument(const std::string& name, auto add) { _onDocument.emplace(name, Listener<Json>(std::move(add))); }
  // Settles player[event], as it was then, once its "ends" has passed, be it seen by a question, a login or the clock.
  // What is begun there in its place has an end of its own. The event may lie deeper: "celebs/daily". With time to
  // collect, who has the prize on the screen as it ends may still take it there; the next login doesn't wait for that.
  void AtTheEnd(const std::string& event, auto settle, std::int64_t timeToCollect = 0) {
    _ends.push_back({event, Listener<const Json>(std::move(settle)), timeToCollect});
  }
  // What one feature tells all others, such as "level up" or "purchase".
  void OnNews(const std::string& topic, auto hear) { _onNews.emplace(topic, Listener<const Json>(std::move(hear))); }

  // ---- For those who deal and answer
  void AddToDesign(Json& design) const;
  void AddToLogin(Json& answer);
  void AddTo(const std::string& name, Json& document);
  Json Manager(const std::string& name) const;  // a document of "social/economy"
  void TellSpin(Spin& spin);
  void BeginLogin();
  // Once the player is in the lobby, or wherever they play, and listens.
  void Tell(std::function<void()> tell, double seconds = 0);
  void TellNews(const std::string& topic, const Json& details = {});

 private:
  static constexpr double Never = std::numeric_limits<double>::infinity();

  template <typename About>
  std::function<void(About&, Player&)> Listener(auto function) {
    return [this, function = std::move(function)](About& about, Player& player) mutable {
      CallWith(function, *this, about, player);
    };
  }
  void Answer(const std::string& name, Server::Handler handler);
  void SettleWhatHasEnded();
  void WatchTheClock();
  void TellWhatWaits();
  void LookAgainAt(double time);
  void PushNews(std::int64_t number);
  void ForgetNews(std::int64_t number);

  CasinoSettings _settings;
  mutable std::set<std::string> _asked;  // the names of switches
  std::vector<std::function<void(Player&)>> _onNewPlayer;
  std::vector<std::function<void(Json&)>> _onDesign;
  std::vector<std::function<void(Json&, Player&)>> _onLogin;
  std::map<std::string, std::function<Json()>> _managers;
  std::vector<std::function<void(Spin&, Player&)>> _onWin;
  struct End {
    std::string event;
    std::function<void(const Json& event, Player&)> settle;
    std::int64_t timeToCollect;
  };
  std::vector<End> _ends;
  bool _isLoggedIn = false, _isSettling = false;
  double _lobbyAt = 0;
  struct Waiting {
    double due;
    Json player;
    std::function<void()> tell;
  };
  std::vector<Waiting> _waiting;  // to be told, in this order
  double _nextLook = Never;
  std::set<std::int64_t> _freshNews, _newsOfLogin;  // never pushed yet; pushed since the last login
  std::map<std::string, std::function<Json(const Json&, Player&)>> _onToldAgain;
  std::multimap<std::string, std::function<void(const Json&, Player&)>> _onNews;
  std::multimap<std::string, std::function<void(Json&, Player&)>> _onDocument;
};

void AnswerEverything(Casino& casino);

}  // namespace desk
