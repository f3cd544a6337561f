// Placements for adverts, each of which rests for a while once it has paid. At a quiet casino there are none without
// the switch "adverts". A feature adds its own to the document "advert placements", a list.
#include "desk/game/Gifts.h"
#include "desk/game/Prizes.h"
#include "engine/platform/OutsideServices.h"

namespace desk {
namespace {

constexpr int Interstitial = 2;
constexpr std::int64_t Rest = 10 * Minute;
constexpr size_t AdvertsRemembered = 100;

// Why a placement rests. Who still has its offer on the screen may watch it, unless it has paid.
constexpr const char *Paid = "advertsRestUntil", *Offered = "advertsOfferedUntil";

Json Rewarded(const char* name, std::int64_t coins, Json::Object clientData = {}) {
  return Json::Object{{"placement", name},
                      {"adUnitsID", "desk-rewarded"},
                      {"availablePrizes", Json::List{BagPrize(coins)}},
                      {"clientData", clientData}};
}

Json Placements(Casino& casino, int level) {
  Player& player = casino.GetPlayer();
  std::int64_t bet = UsualBet(level);
  Json placements = Json::List{
      Rewarded("lobby", gifts::LobbysAdvert * bet),
      Rewarded("inbox", gifts::OtherAdvert * bet),
      Rewarded("dynamicAds", gifts::OtherAdvert * bet),
      Rewarded("hourly", gifts::OtherAdvert * bet, {{"autoShowAd", false}}),
      Rewarded("outOfCoins", gifts::OutOfCoinsAdvert * bet, {{"autoShowAd", false}}),
      Rewarded("bigWin", gifts::OtherAdvert * bet, {{"autoShowAd", false}}),
      Rewarded("levelUp", gifts::OtherAdvert * bet,
               {{"autoShowAd", false}, {"showFromLevel", 28}, {"showEveryLevel", 7}}),
      Json::Object{
          {"placement", "backToLobby"},
          {"adUnitsID", "desk-interstitial"},
          {"clientData", Json::Object{{"type", Interstitial}, {"backToLobbyAdInterval", 3}, {"minutesInterval", 15}}}}};
  casino.AddTo("advert placements", placements);
  for (Json& each : placements.MakeList()) {
    std::int64_t next = 0;
    for (const char* reason : {Paid, Offered}) next = std::max(next, player[reason][each["placement"].Text()].Int());
    At(each, "nextDate") = DateText(next > Now() ? next : Now() - Hour);
  }
  return placements;
}

// What it promises is paid, also to who has risen meanwhile: its id is the level that it was made for.
Json Offer(Casino& casino) {
  int level = LevelOf(casino.GetPlayer());
  return Json::Object{{"adsClientInfo", Json::Object{{"adsItemId", level}, {"placements", Placements(casino, level)}}}};
}

void LetRest(Casino& casino, const std::string& name, const char* reason, std::int64_t time = Rest) {
  casino.GetPlayer()[reason].MakeObject()[name] = Now() + time;
  casino.server.Later(static_cast<double>(time) / Second + 1,
                      [&casino] { casino.Push("ads_item_update", Offer(casino)); });
}

// Who has not taken the offer two minutes after a big win doesn't hear it again with the next.
void OfferOnceInAWhile(Casino& casino, const Spin& spin, Player&) {
  constexpr const char* Placement = "bigWin";
  if (!spin.isBigWin || !casino.MayInterrupt("adverts")) return;
  casino.server.Later(120, [&casino] {
    if (casino.GetPlayer()[Paid][Placement].Int() > Now()) return;
    LetRest(casino, Placement, Offered, 3 * Rest);
    casino.Push("ads_item_update", Offer(casino));
  });
}

// Each advert is paid once, however often its reward is asked for: also anew by the next login, after a lost answer.
Json Collect(Casino& casino, const Json& request) {
  Player& player = casino.GetPlayer();
  const std::string name = request["placement"].Text();
  const Json& advert = request["currentAdId"];
  if (Holds(player["advertsPaid"], advert)) return Offer(casino);
  Json placements =
      Placements(casino, static_cast<int>(std::clamp<std::int64_t>(request["adsItemId"].Int(), 1, LevelOf(player))));
  Json* placement = Find(placements, "placement", name);
  if (!placement || player[Paid][name].Int() > Now()) return Refusal("This placement has nothing to collect");
  LetRest(casino, name, Paid);
  auto& paid = player["advertsPaid"].MakeList();
  if (paid.size() == AdvertsRemembered) paid.erase(paid.begin());
  paid.push_back(advert);

  Json answer = Offer(casino);
  const auto& prizes = (*placement)["availablePrizes"].Elements();
  if ((*placement)["clientData"]["openClaimPopup"] == Json(false))
    SendPrizes(casino, prizes, "adsMonetization");
  else
    for (const Json& prize : prizes) Append(At(answer, "rewardMessages"), GrantPrize(casino, prize, "adsMonetization"));
  return answer;
}

}  // namespace

void AnswerAdverts(Casino& casino) {
  if (casino.IsOn("late rewards")) engine::SetDeskAdverts(engine::DeskAdvert::RewardLate, 10);
  casino.OnLogin([&casino](Json& answer, Player&) {
    At(answer, "user/enableBySwitch/adsMonetization") = casino.MayInterrupt("adverts");
  });
  casino.OnSpin(OfferOnceInAWhile);
  casino.On("vorastore/get_ads_item", Offer);
  casino.On("vorastore/collect_ads_placement", Collect);
}

}  // namespace desk
