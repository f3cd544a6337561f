/*
 * Gives coins through pop-ups: prizes owed from contests and promotions, a gift after a week away,
 * and a bonus that is paid once. Handlers at login put designs and offers into the answer, and
 * endpoints pay when the game asks for the coins. Between the two, the player's record holds what
 * is due or was collected. Pictures and films are served under their content path, and their
 * address is handed out as a function, to be called only when an answer is written.
 */
#include "desk/game/Rewards.h"

#include "desk/game/Albums.h"
#include "desk/game/Promises.h"
#include "desk/game/SalePosters.h"
#include "desk/game/Turns.h"
#include "engine/content/Resources.h"

namespace desk {
namespace {

// ---- The designs of the collect-coins pop-up

Json Line(const char* text, int top, int size, const char* color) {
  // Height and outline follow the size of the letters: size 64 gives a height of 96 and an outline
  // of 6, size 38 gives 57 and 4.
  return OlderText(text, {0, top, 860, size * 3 / 2}, size, color, size / 16 + 2);
}

// Words in braces, such as {rank} or {totalWin}, go out as they stand; nothing here fills them in.
// `kind` becomes the `subType` that tells the designs apart.
Json Design(const char* kind, const std::string& picture, const char* title, const char* reason) {
  Json caption = Json::Object{{"text", "COLLECT"}, {"top", 6},          {"height", 70},
                              {"fontSize", 52},    {"align", "center"}, {"color", "#FFFFFF"}};
  return Json::Object{
      {"type", "collectCoins"},
      {"subType", kind},
      {"image", Json::Object{{"src", picture}, {"width", 1200}, {"height", 900}, {"top", 20}, {"left", 0}}},
      {"texts", Json::List{Line(title, 20, 64, "#FFFFFF"), Line(reason, -62, 38, "#FFF1C9"),
                           Line("{totalWin}", -190, 92, "#FFDF57")}},
      {"buttonAction",
       Json::Object{{"spriteName", "button_green"}, {"width", 440}, {"height", 130}, {"top", -385}, {"text", caption}}},
      {"buttonClose", Json::Object{{"left", 560}, {"top", 290}}}};
}

void AnswerPrizePopups(Casino& casino) {
  // An envelope comes with many, and they name its source.
  for (auto [endpoint, source] : {std::pair{"tournaments/collect_tournament_score", "tournament"},
                                  {"lounge/collect_league_score", "league"},
                                  {"lounge/collect_cotd_score", "championsOfTheDay"},
                                  {"popup/collect_promo_win", "promo"}})
    PayOwed(casino, endpoint, source, [source](Casino& casino, const Json::List& prizes) {
      // Envelopes come on top of the prize and are sent before it. Without them the prize is given
      // all the same.
      if (casino.IsOpen("envelopes", "album") && HasTurn(casino)) SendEnvelopes(casino, {12}, source);
      return GivePrizes(casino, prizes, source);
    });
  // These are functions and not addresses, since an address holds only once the server listens.
  // The handler keeps copies and calls them at each login.
  auto trophy = ServePicture(casino, "Desk/collect_trophy"), crown = ServePicture(casino, "Desk/collect_crown"),
       gift = ServePicture(casino, "Desk/collect_gift");
  casino.OnLogin([=](Json& answer, Player&) {
    At(answer, "dynamicPopup/managerCollectCoins/popups") =
        Json::List{Design("TOURNAMENT_PRIZE", trophy(), "{tournamentName}", "You finished in place {rank} and won"),
                   Design("LEAGUE_SCORE", trophy(), "{leagueName}", "You finished in place {rank} and won"),
                   Design("COTD_SCORE", crown(), "Champion of the Day!", "Nobody in your group won more. Your prize:"),
                   Design("PROMO_BUX_X_GET_Y", gift(), "{promoName}", "Your purchases have earned you"),
                   Design("PROMO_MULTIPLE_TOUR_WIN", gift(), "{promoName}", "{orginalWin} x {multiple} makes"),
                   Design("WELCOME_POPUP", gift(), "Welcome!", "Here is something to start with"),
                   Design("PUNCHES_CARD", gift(), "Your card is full!", "Thank you. These are on the house:")};
  });
}

// ---- For who has stayed away for a week

void AnswerWelcomeBack(Casino& casino) {
  casino.OnLogin([&casino](Json& answer, Player& player) {
    // Has to be reckoned before `lastSeen` is overwritten. Only full days count, so 6 days and 23
    // hours make 6, and a player without `lastSeen` has been away for 0.
    std::int64_t days = player.Has("lastSeen") ? (Now() - player["lastSeen"].Int()) / Day : 0;
    player["lastSeen"] = Now();
    // The sum is fixed at this login, by the level of the moment. It is stored, not added, so a
    // second long absence replaces a gift that was never collected.
    if (days >= 7) player["welcomeBack"] = 100 * UsualBet(LevelOf(player));
    // Looks at the stored sum and not at the days, so a gift that was not collected is offered
    // again at later logins.
    if (player["welcomeBack"].Int() > 0 && casino.MayInterrupt("welcome back"))
      At(answer, "user/welcomeBackPopup") = Json::Object{{"totalWin", player["welcomeBack"]}};
  });
  casino.On("popup/collect_welcome_back_popup", [](Player& player) -> Json {
    // Reads the sum and sets it to 0 in one step, so asking again finds nothing and is refused.
    std::int64_t coins = std::exchange(player["welcomeBack"], 0).Int();
    return coins > 0 ? Json(Collected(player, coins)) : Refusal("there is no such prize");
  });
}

// ---- For who plays a new build

void AnswerVersionBonus(Casino& casino) {
  // Shared by the two endpoints below, so that the sum which is shown and the one which is paid
  // are promised for the same number of bets.
  constexpr int Bets = 20;
  casino.OnLogin([&casino](Json& answer, Player&) {
    At(answer, "user/enableBySwitch/unityBonus") = casino.IsVeteran() && casino.MayInterrupt("version bonus");
  });
  casino.On("vorastore/check_user_bonus_unity", [&casino](Player& player) {
    bool isCollected = player["hasVersionBonus"].Bool();
    return Json::Object{{"reward", Promised(player, "version bonus", Bets)},
                        {"isCollected", isCollected},
                        {"isAvailable", !isCollected},
                        {"availableForUnityVersion", casino.IsOn("old version") ? "99.0" : "0.9"}};
  });
  casino.On("vorastore/collect_user_bonus_unity", [](Player& player) -> Json {
    // Marks the bonus as collected and learns in the same step whether it already was; only the
    // first question gets to the payment.
    if (std::exchange(player["hasVersionBonus"], true).Bool()) return Refusal("it was collected");
    return Won(player, TakePromised(player, "version bonus", Bets), {{"isSucceeded", true}});
  });
}

// The file is read anew for each request, and one that can't be loaded gives an empty text. The
// returned function refers to the casino's server, so it mustn't outlive it; the path is copied
// into both functions.
std::function<std::string()> ServeContent(Casino& casino, const std::string& path) {
  casino.On(path, [path] { return engine::Resources::LoadText(path).value_or(""); });
  return [&server = casino.server, path] { return server.Address() + path; };
}

}  // namespace

std::function<std::string()> ServePicture(Casino& casino, const std::string& name) {
  // The name may hold a folder: "Desk/collect_gift" is served as "pictures/Desk/collect_gift.svg".
  return ServeContent(casino, "pictures/" + name + ".svg");
}

std::function<std::string()> ServeFilm(Casino& casino, const std::string& name) {
  return ServeContent(casino, "films/" + name + ".mp4");
}

void AnswerRewards(Casino& casino) {
  AnswerPrizePopups(casino);
  AnswerWelcomeBack(casino);
  AnswerVersionBonus(casino);
}

}  // namespace desk
