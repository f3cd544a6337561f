/*
 * Registers the answers that a game needs to start: addresses, design, login and the player's
 * record. A local login may be turned away first; otherwise a login links an account where one is
 * given, moves the player's records to a changed id and counts itself, and that count makes the
 * token which Refuse compares on later requests. The design and the last step of the login begin
 * with a base from here, to which the casino then adds what features have registered. The state is
 * kept in the player's record, so a new login makes former tokens invalid.
 */
#include "desk/game/Login.h"

#include "desk/game/Casino.h"

namespace desk {
namespace {

constexpr const char* VolumesSheetPath = "sound_volumes.csv";
constexpr const char* VolumesSheet = "Sound,Volume\r\npress,0.5\r\nreel_spin,0.5\r\n";

// ---- Where the servers are ----

std::string Configuration(const Server& server) {
  std::string address = server.Address();
  // Drops the last character, on the assumption that the address ends with a slash: one ending in
  // `8080/` ends in `8080` here. The paths below rely on that slash too, as they are joined on
  // directly.
  std::string socketAddress = address.substr(0, address.size() - 1);
  std::string xml = "<config>\n";
  for (const auto& [key, value] : std::initializer_list<std::pair<const char*, std::string>>{
           {"AppID", "1"},
           {"build", ""},
           {"socketTimeOut", "15"},
           {"managerSlots", "managerSlots"},
           {"managerAssetsBundle", "managerAssetsBundle"},
           {"AppResourceLink", address + "resources"},
           {"EconomyResourceLink", address + "economy_resource"},
           {"profilePicturesHost", address},
           {"avatarImagesAddress", address + "common/master/assets/images/avatars/"},
           {"httpHost", address},
           {"httpAPIversion", "3"},
           {"tournamentRoyalHost", address},
           {"socketHost", socketAddress},
           {"socketAPIversion", EventVersion},
           {"tournamentRoyalSocketHost", socketAddress},
           {"resetEmitCounter", "5"},
           {"maxEmitAllowd", "10"},
           {"resetErrorsEmitCounter", "60"},
           {"maxErrorEmitAllowd", "10"},
           {"soundVolumesSheet", address + VolumesSheetPath},
           {"webSite", "https://vora.example/"},
           {"probeHost", address + "health"},
           {"socialNetworkAddress", address},
           {"debugMode", "false"}}) {
    // Values go in as they are, without escaping, so none may contain `<` or `&`. The key is used
    // twice, which gives `<AppID>1</AppID>`.
    xml += fmt::format("  <{0}>{1}</{0}>\n", key, value);
  }
  return xml + "</config>\n";
}

Json::Object Servers(const Server& server) {
  std::string address = server.Address();
  return {{"HTTP_PREFIX_UNITY", address}, {"SOCKET_PREFIX_UNITY", address.substr(0, address.size() - 1)}};
}

// ---- Who plays ----

Json::Object Winnings(Player& player) {
  std::string text = CoinsText(player);
  return {
      {"voraCoins", Coins(player)}, {"voraCoinsStr", text}, {"voraCoinsQuintillion", text.empty() ? 0 : Coins(player)}};
}

// After the third login this is token-3, and a request that still brings token-2 gets 401 from
// Refuse.
std::string TokenOf(Player& player) {
  return fmt::format("token-{}", player["logins"].Int());
}

// Has to be made after CountLogin, because the token and the socket's id take the login's number
// from the player.
Json::Object ShortPlayer(Player& player) {
  return {{"guid", player["guid"]},
          {"socket_guid", fmt::format("socket-{}", player["logins"].Int())},
          {"loginToken", TokenOf(player)},
          {"create_date", player["create_date"]},
          {"timezone", 0},
          {"winnings", Winnings(player)},
          {"level", Json::Object{{"levelNumber", player["level"]}, {"experiencePoints", 100}, {"vipPoints", 0}}}};
}

Json WholePlayer(Player& player, const Json& question) {
  // Lays the second set over the first, so the token in the answer is the one that the question
  // brought, not the one from ShortPlayer.
  return With(
      ShortPlayer(player),
      {{"loginToken", question["loginToken"]},
       {"last_action_time", DateText(Now())},  // to log in is one
       {"facebookID", player["facebookID"].Text()},
       {"fname", "Lucky"},
       {"isNewUser", false},
       {"isDev", player["isDev"].Bool()},
       {"levelInfo", Json::Object{{"levelNum", player["level"]}, {"defaultBet", 100}}},
       {"club", Json::Object{{"id", 0}}},
       {"segment", Json::Object{{"ENP", player["isVeteran"].Bool() ? 15 : 0}}},  // dollars that one is likely to pay
       {"enableBySwitch", Json::Object{{"voraCoinsQuintillion", true}}},
       {"uiRestrictions", Json::List{}}});
}

// Who comes with the token of a former login, or with none, plays elsewhere by now. Before that, a developer's game may
// have asked for any refusal.
std::optional<Reply> Refuse(const Request& request, Player& player) {
  // A login can't have the current token yet, as its answer is what hands it out. Saving the
  // session comes afterwards, so it is checked like other requests.
  bool isFree = request.name == "log_unity_error" ||
                (request.name.starts_with("login/") && request.name != "login/save_session_for_http");
  const Json question = request.Record();
  const Json& asker = question["applicationInfo"];
  // Without a record of the asking application there is nothing to compare. An empty result means
  // no refusal.
  if (isFree || !asker.IsObject()) return {};
  // A missing code reads as 0 and means no wish. 503 is answered with that status, while 200 gives
  // an ordinary reply whose body holds an error. This comes before the comparison of tokens, so
  // the wish is granted with an old one too.
  if (int wanted = static_cast<int>(asker["returnStatusCode"].Int()); wanted != 0 && !request.IsEvent())
    return wanted == 200 ? Reply(Json::Object{{"error", "as was wished"}}) : Reply::Status(wanted, "as was wished");
  if (asker["loginToken"].Text() == TokenOf(player)) return {};
  return Reply::Status(401, "invalid login token");
}

// At a desk the device is known, and the game is new, unless a switch says otherwise.
std::optional<Reply> TurnAway(Casino& casino) {
  constexpr int TooOld = 555, AskThePlayer = 556;
  if (casino.IsOn("outdated")) return Reply::Status(TooOld);
  // Ends once another way of logging in has set `hasChosenLogin`.
  if (casino.IsOn("login choice") && !casino.GetPlayer()["hasChosenLogin"].Bool()) return Reply::Status(AskThePlayer);
  return {};
}

// ---- Social accounts ----

// With the switch "two-profiles", the account has been played with on another device.
Json OtherProfile() {
  // Named by the check for an existing account and taken over by LinkAccount, so the player gets
  // the same level 57 and balance that the check has told of.
  return Json::Object{{"guid", 2002},
                      {"last_action_time", DateText(Now() - 30 * Day)},
                      {"level", Json::Object{{"levelNumber", 57}, {"experiencePoints", 0}, {"vipPoints", 0}}},
                      {"winnings", Json::Object{{"voraCoins", 84'250'000}}}};
}

// Some of them are written as text.
void Replace(Json& part, const std::string& former, const Json& id) {
  // Just fields with these names are compared, so that a number elsewhere which happens to equal
  // the id stays as it is.
  static const std::set<std::string> Ids{"guid", "userId", "startedTaskUserId", "completedTaskUserId"};
  // Goes down through objects and lists; other values end the descent. With 1001 replaced by 2002,
  // a `guid` written as a number becomes the number 2002, and a `userId` written as text becomes
  // the text 2002.
  if (part.IsObject())
    for (auto& [name, each] : part.MakeObject())
      Ids.contains(name) && each.Text() == former ? void(each = each.IsText() ? Json(id.Text()) : id)
                                                  : Replace(each, former, id);
  else if (part.IsList())
    for (Json& each : part.MakeList()) Replace(each, former, id);
}

// Whoever goes on with another game has another id. All that knows the player by the former one follows: their row in
// the team, its tasks and messages, and what they have won there.
void TakeRecordsAlong(Player& player) {
  const Json id = player["guid"];
  // Notes the present id at once and gives the one noted before, so the next login finds both
  // equal and stops below, unless the id has changed again.
  Json former = std::exchange(player["recordsOf"], id);
  if (former.IsNull()) {  // of an older file, where only the team still tells
    Json team = player["team"];
    // The name is the one that WholePlayer gives as `fname`.
    if (const Json* own = Find(At(team, "members"), "name", "Lucky")) former = (*own)["guid"];
  }
  if (former.IsNull() || former == id) return;
  for (auto& [name, record] : player) Replace(record, former.Text(), id);
}

void LinkAccount(std::string_view way, Json question, Player& player) {
  if (!way.starts_with("connect") && way != "login_by_facebook") return;
  player["facebookID"] = At(question, "facebookProfile/id");
  // The other ways of connecting keep the present game and just note the account.
  if (way != "connect_facebook_to_guest") return;
  Json other = OtherProfile();
  player["guid"] = other["guid"];
  player["level"] = At(other, "level/levelNumber");
  player["experience"] = 0;
  SetBalance(player, At(other, "winnings/voraCoins").Int());
}

void CountLogin(Player& player) {
  Add(player["logins"], 1);  // each has a token of its own
  // Whole division numbers the days, so what counts is a new day and not 24 hours: logins an hour
  // apart can fall on two days.
  std::int64_t last = std::exchange(player["lastLogin"], Now()).Int();
  // Needs the count already raised. If the fifth login opens the day, 5 is noted; a sixth on the
  // same day leaves it, and IsMorning turns false.
  if (last / Day != Now() / Day) player["firstLoginOfDay"] = player["logins"];
}

// ---- How the game is designed ----

// Packages in folders of their own belong to machines.
Json::List FeaturePackages(const Server& server) {
  // One that was withdrawn: a game may still keep it.
  Json::List packages{Json::Object{{"bundleName", "COREALBUM"}, {"canBeRemovedFromCache", true}}};
  for (const auto& [name, version] : server.Packages().List()) {
    if (name.find('/') != name.npos) continue;
    std::string address = server.Address() + "packages/" + name;
    packages.push_back(Json::Object{{"bundleName", name},
                                    {"isLoadOnDemand", true},
                                    {"androidUrl", address},
                                    {"iosUrl", address},
                                    {"androidVersion", version},
                                    {"iosVersion", version}});
  }
  return packages;
}

Json DesignDocument(const Server& server) {
  Json::Object looks{{"showBackgroundObjectsImages", true}, {"showLogoImage", true}};
  // Names with slashes are paths into nested objects. The bundles must be here from the start,
  // since SendUnasked alters only those it finds.
  return With({}, {{"managerDesignUnity/newUserDays", 7},
                   {"managerDesignUnity/shareSettings/titleText", "Join me at Vora Casino!"},
                   {"managerDesignUnity/userLobbyDesign", Json::Object{{"oldUser", looks}, {"newUser", looks}}},
                   {"managerAssetsBundle/bundles", FeaturePackages(server)},
                   {"managerSettingsUnity/disconnectSocket", true},
                   {"managerSettingsUnity/timeoutSettings/storeTimeoutConfig",
                    Json::Object{{"storeInitTimeout", 2}, {"bypassAfterTimeout", true}}},
                   {"managerSettingsUnity/CacheManagerSettings/maxParallelDownloads", 2},
                   {"managerSettingsUnity/sideButtonWidgetSettings/widgetOpenPercentageInterval", 25},
                   {"managerSettingsUnity/AutoSpinTimeouts", Json::Object{}},
                   {"managerSideButtons/sideButtons", Json::List{}},
                   {"managerIAP", Json::Object{}}});
}

}  // namespace

bool IsMorning(Player& player) {
  // Holds for the whole of that session, until the next login raises the count.
  return player["logins"] == player["firstLoginOfDay"];
}

void AnswerLogins(Casino& casino) {
  Server& server = casino.server;
  server.refuse = &Refuse;
  server.On(ConfigurationPath, [&server](const Request&, Player&) { return Configuration(server); });
  server.On(VolumesSheetPath, [](const Request&, Player&) { return std::string(VolumesSheet); });
  server.On("resources", [&casino](const Request&, Player&) {
    // Made anew at each request, and the base first, because the features' callbacks change and
    // extend what it holds.
    Json design = DesignDocument(casino.server);
    casino.AddToDesign(design);
    return design;
  });

  for (const char* way :
       {"local_login", "login_as_guest", "login_by_apple", "login_by_facebook", "connect_guest_to_facebook_unity",
        "connect_facebook_to_guest", "connect_guest_to_facebook_when_facebook_exist_unity"}) {
    // A view of a literal stays valid in the callback, and `==` compares its text rather than a
    // pointer.
    server.On(std::string("login/") + way, [&casino, way = std::string_view(way)](const Request& request, Player&) {
      bool isKnown = way == "local_login";
      // Comes before BeginLogin and CountLogin, so a login that is turned away leaves the count
      // and the token alone.
      if (auto refusal = isKnown ? TurnAway(casino) : std::nullopt) return *refusal;
      casino.BeginLogin();
      if (!isKnown) casino.GetPlayer()["hasChosenLogin"] = true;
      // The order matters: linking may change the id, the records then follow it, and the count
      // has to be raised before ShortPlayer writes the token.
      LinkAccount(way, request.Record(), casino.GetPlayer());
      TakeRecordsAlong(casino.GetPlayer());
      CountLogin(casino.GetPlayer());
      return Reply(Json::Object{{"user", ShortPlayer(casino.GetPlayer())}, {"managerAPI", Servers(casino.server)}});
    });
  }
  casino.On("login/check_facebook_account_exist", [](Casino& casino, const Json& question, Player& player) {
    // A linked account wins, so the other profile is offered only with the switch on and nothing
    // linked yet. With neither, `userDoesNotExist` is true and the user is null.
    bool isOwn = !player["facebookID"].Text().empty(), isOthers = casino.IsOn("two-profiles") && !isOwn;
    return Json::Object{{"userDoesNotExist", !isOwn && !isOthers},
                        {"user", isOwn      ? Json(Json::Object{{"guid", player["guid"]}})
                                 : isOthers ? OtherProfile()
                                            : Json()},
                        {"facebookProfile", question["facebookProfile"]}};
  });
  server.On("login/finish_login", [&casino](const Request& request, Player&) {
    // The base comes first, because features write below `user`, such as the lobby's locks in
    // place of the empty `uiRestrictions`.
    Json answer = Json::Object{{"user", WholePlayer(casino.GetPlayer(), request.Record())},
                               {"dynamicPopup", Json::Object{}},
                               {"IAPManager", Json::Object{}}};
    casino.AddToLogin(answer);
    return answer;
  });

  casino.On("social/economy", [](Casino& casino, const Json& question) {
    Json::Object answer;
    for (const Json& name : question["managerNames"].Elements()) answer[name.Text()] = casino.Manager(name.Text());
    return answer;
  });
  casino.On("player/update_notification_setting", [](const Json& told, Player& player) {
    // Replaces the former settings as a whole, so an old push token doesn't linger when none is
    // told.
    player["notifications"] =
        Json::Object{{"subscribed", told["subscribed"]}, {"pushToken", told["pushToken"]}, {"userId", told["userId"]}};
  });
  casino.On("notification/get_player_notification_settings", [](Player& player) {
    return With(player["notifications"], {{"OSexternalUserId", player["guid"].Text()}});
  });
  // Nothing is kept from these. Apart from log_unity_error, they still pass through the token
  // check in Refuse.
  for (const char* endpoint :
       {"login/save_session_for_http", "player/client_events", "notification/send_remote_notification",
        "log_unity_error", "log_unity_debug", "reporte_unity_bug"})
    casino.On(endpoint, [] {});
  casino.On("notification/opt_in_by_socket",
            [](Casino& casino) { casino.Push("authorize_notifications", Json::Object{}); });
  // Once a player has come to like the place.
  casino.OnSpin([&casino](Spin& spin, Player& player) {
    constexpr int SpinsBefore = 60;
    // Returns before counting, so spins in a quiet casino don't bring the question nearer.
    if (!casino.MayInterrupt("ask for notifications")) return;
    Add(player["spinsBeforeAsking"], 1);
    // True for the sixtieth counted spin alone. The count goes on and is kept with the player, so
    // the question isn't repeated at the sixty-first.
    At(spin.answer, "shouldAuthorizeNotifications") = player["spinsBeforeAsking"].Int() == SpinsBefore;
  });
}

}  // namespace desk
