// The player's dragon: its energy runs down with the clock, juice makes it grow, and while it is awake spins bring
// tricks and perks. A veteran has one that is about to evolve, unless the switch "pet egg" is on.
#include "desk/game/Pets.h"

#include "desk/game/Gifts.h"
#include "desk/game/Lobby.h"
#include "desk/game/Openings.h"
#include "desk/game/Purchases.h"
#include "engine/basics/Format.h"

namespace desk {
namespace {

constexpr int UnlockLevel = OpensAt("pets"), MaxLevel = 50, EvolutionLevels[] = {10, 25};
constexpr int ExperiencePerJuice = 100, DailyCookies = 3;
constexpr std::int64_t PortionEvery = 20 * Hour;  // so that it is ready when somebody comes at the same hour each day
constexpr int TrickMinutes = 15, PerkMinutes = 5;
constexpr int SpinsPerCookie = 23, SpinsPerJuice = 31, SpinsPerPerk = gifts::SpinsPerPetsEnvelope;
constexpr int BetsForBest = 10;  // usual ones: the highest that machines take

struct Offer {
  int id;
  int type;
  int count, cents, previousId = 0;
};
constexpr Offer Offers[] = {{401, CookiesGift, 10, 199}, {402, CookiesGift, 30, 499}, {403, CookiesGift, 75, 999, 407},
                            {404, JuiceGift, 5, 199},    {405, JuiceGift, 15, 499},   {406, JuiceGift, 40, 999}};
constexpr Offer EarlierOffer{407, CookiesGift, 60, 999};
constexpr int PercentMore = 100 * Offers[2].count / EarlierOffer.count - 100;

// The envelopes that a perk brings. The next kind is what high bets bring.
struct Rarity {
  int envelope;
  const char *best, *next;
};
constexpr Rarity Rarities[] = {{3, "Best stamp: 3 stars (high bets: 5)", "At level 10: 5 stars"},
                               {4, "Best stamp: 5 stars (high bets: diamond)", "At level 50: diamond"},
                               {5, "Best stamp: diamond (5 stars with high bets)", ""}};
constexpr const char* EvolutionsRarity = "Best stamp: <color=#fff608>Diamond </color>(at Level 50)";
// Without an album they hold coins.
constexpr const char* CoinsInside = "In each envelope: coins";

// What a pet is worth at a level.
struct Level {
  int number;

  int Evolution() const { return 1 + (number >= EvolutionLevels[0]) + (number >= EvolutionLevels[1]); }
  int Experience() const { return ExperiencePerJuice * (1 + number / 2); }
  int TrickPercent() const { return gifts::PetsTrickPercent(number); }
  double PerkPercent() const { return 4.5 + number / 2.0; }
  const Rarity& Stamps() const { return Rarities[(number >= EvolutionLevels[0]) + (number >= MaxLevel)]; }
  Json Powers(bool hasStamps) const {
    return Json::Object{{"trick", TrickPercent()},
                        {"perk", PerkPercent()},
                        {"bestStamp", hasStamps ? Stamps().best : CoinsInside},
                        {"nextStamp", hasStamps ? Stamps().next : ""}};
  }
};

// The player's "pets", which older players get when it is first asked for.
class Owner {
 public:
  Owner(Casino& casino) : _player(casino.GetPlayer()), _hasStamps(!casino.IsOn("no album")) {
    if (_player.Has("pets")) return;
    _player["pets"] = Json::Object{{"cookies", 5}, {"juice", 5}, {"level", 1}, {"experience", 0}};
    if (!casino.IsVeteran() || casino.IsOn("pet egg")) return;
    Set("name", "Ember");
    Set("level", EvolutionLevels[0] - 1);
    Set("experience", Level().Experience() - 2 * ExperiencePerJuice);
  }

  const Json& operator[](const char* key) const { return _player["pets"][key]; }
  void Set(const char* key, Json value) { At(_player["pets"], key) = std::move(value); }
  std::int64_t Change(const char* key, std::int64_t by) {
    Set(key, (*this)[key].Int() + by);
    return (*this)[key].Int();
  }

  bool HasPet() const { return !(*this)["name"].IsNull(); }
  desk::Level Level() const { return {static_cast<int>((*this)["level"].Int())}; }
  int MinutesPerCookie() const { return 15 + 5 * Level().Evolution(); }
  int MaxMinutes() const { return 30 + 30 * Level().Evolution(); }
  std::int64_t Energy() const { return TimeTo((*this)["awakeUntil"]); }
  bool IsPortionReady() const { return (*this)["nextPortion"].Int() <= Now(); }

  bool HasRoomFor(int minutes) const { return Energy() <= (MaxMinutes() - minutes) * Minute; }
  void Feed() { Set("awakeUntil", Now() + std::min(Energy() + MinutesPerCookie() * Minute, MaxMinutes() * Minute)); }

  bool Drink() {  // true at a new level
    if (Change("experience", ExperiencePerJuice) < Level().Experience()) return false;
    Change("experience", -Level().Experience());
    Change("level", 1);
    return true;
  }

  // Each spin with an awake pet brings the next perk nearer, and the more so the higher its level. The higher the bet,
  // the sooner one of them is a better one; at the highest all are.
  bool ComesToPerk(std::int64_t bet, std::int64_t usualBet) {
    const std::int64_t step = 1000 + std::lround(10 * Level().PerkPercent()), best = BetsForBest * usualBet;
    Change("towardsBetterPerk", step * std::min(bet, best) / best);
    Change("towardsPerk", step);
    return TakeFull("towardsPerk");
  }
  void WinPerk() {
    Change("perks", 1);
    if (TakeFull("towardsBetterPerk")) Change("betterPerks", 1);
  }
  Json TakePerk() {
    Change("perks", -1);
    const bool isBetter = (*this)["betterPerks"].Int() > 0;
    if (isBetter) Change("betterPerks", -1);
    return EnvelopePrize(Level().Stamps().envelope + isBetter);
  }

  Json Dragon() const {
    return Json::Object{{"petId", "dragon"},
                        {"isSelected", HasPet()},
                        {"petName", HasPet() ? (*this)["name"].Text() : ""},
                        {"level", Level().number},
                        {"evolution", Level().Evolution()},
                        {"isMaxLevel", Level().number >= MaxLevel},
                        {"experience", (*this)["experience"]},
                        {"maxExperience", Level().Experience()},
                        {"activeTillDate", DateText((*this)["awakeUntil"].Int())},
                        {"maxMinutesPerk", PerkMinutes},
                        {"maxMinutesTrick", TrickMinutes},
                        {"maxMinutes", MaxMinutes()}};
  }

  Json State() const {
    return Json::Object{{"cookies", (*this)["cookies"]},
                        {"juice", (*this)["juice"]},
                        {"selectedPet", Dragon()},
                        {"clientData", Level().Powers(_hasStamps)},
                        {"clientDataNextLevel",
                         Level().number < MaxLevel ? desk::Level{Level().number + 1}.Powers(_hasStamps) : Json()},
                        {"dailyCookiesReward", DailyCookies},
                        {"dailyCookiesRewardDate", DateText((*this)["nextPortion"].Int())}};
  }

 private:
  bool TakeFull(const char* meter) {
    constexpr int Full = 1000 * SpinsPerPerk;
    if ((*this)[meter].Int() < Full) return false;
    Change(meter, -Full);
    return true;
  }

  Player& _player;
  bool _hasStamps;
};

void Tell(Casino& casino, PetDeed deed) {
  casino.TellNews("pet deed", Json::Object{{"id", int(deed)}});
}

Json AllPets(Owner owner) {
  Json answer = owner.State();
  auto locked = [](const char* kind) {
    return Json::Object{{"petId", kind}, {"isLocked", true}, {"evolution", 1}, {"level", 1}};
  };
  At(answer, "pets") = Json::List{owner.Dragon(), locked("panda"), locked("fox")};
  for (auto& offer : Offers) Append(At(answer, "storeItems"), offer.id);
  return answer;
}

Json Select(Owner owner, const Json& choice) {
  if (choice["petId"].Text() != "dragon") return Refusal("pet is locked");
  owner.Set("name", choice["petName"]);
  return owner.State();
}

// A pet that is full leaves the cookie.
Json UseCookie(Owner owner) {
  if (!owner.HasPet() || owner["cookies"].Int() < 1) return Refusal("no cookies");
  if (owner.HasRoomFor(1)) {
    owner.Change("cookies", -1);
    owner.Feed();
  }
  return owner.State();
}

Json UseJuice(Casino& casino) {
  Owner owner(casino);
  if (!owner.HasPet() || owner["juice"].Int() < 1 || owner.Level().number >= MaxLevel) return Refusal("no juice");
  owner.Change("juice", -1);
  if (!owner.Drink()) return owner.State();
  Tell(casino, PetLevelUp);
  if (auto left = owner["juice"].Int(); left > 0 && owner.Level().number >= MaxLevel) {  // it can still eat
    owner.Set("juice", 0);
    SendPrizes(casino, {ItemsPrize(CookiesGift, static_cast<int>(left))}, "buyStorePrize");
  }
  return owner.State();
}

Json TakePortion(Casino& casino) {
  Owner owner(casino);
  if (!owner.IsPortionReady()) return Refusal("already collected");
  owner.Set("nextPortion", Now() + PortionEvery);
  SendPrizes(casino, {ItemsPrize(CookiesGift, DailyCookies)}, "petsDailyCookieReward");
  return owner.State();
}

// What the pet can't eat is kept for it.
Json EatPortion(Owner owner) {
  if (!owner.IsPortionReady()) return Refusal("already collected");
  owner.Set("nextPortion", Now() + PortionEvery);
  for (int cookie = 0; cookie < DailyCookies; ++cookie)
    owner.HasRoomFor(owner.MinutesPerCookie()) ? owner.Feed() : void(owner.Change("cookies", 1));
  return owner.State();
}

Json CollectTrick(Casino& casino) {
  Owner owner(casino);
  auto coins = owner["trickCoins"].Int();
  owner.Set("trickCoins", 0);
  if (coins > 0) {
    SendPrizes(casino, {CoinsPrize(coins)}, "petsTrick");
    Tell(casino, PetTrick);
  }
  return Json::Object{{"isSuccess", coins > 0}};
}

Json CollectPerk(Casino& casino) {
  Owner owner(casino);
  bool isDue = owner["perks"].Int() > 0;
  if (isDue) {
    SendPrizes(casino, {owner.TakePerk()}, "petsPerk");
    Tell(casino, PetPerk);
  }
  return Json::Object{{"isSuccess", isDue}};
}

// The game that was told of them has gone.
void SendUncollected(Casino& casino, Owner owner) {
  Json::List left;
  if (auto coins = owner["trickCoins"].Int(); coins > 0) left.push_back(CoinsPrize(coins));
  owner.Set("trickCoins", 0);
  while (owner["perks"].Int() > 0) left.push_back(owner.TakePerk());
  SendLetters(casino, left, "From your pet", "It did this for you on your last visit.");
  // A payment may have been approved after its last level.
  if (auto juice = owner["juice"].Int(); juice > 0 && owner.Level().number >= MaxLevel) {
    owner.Set("juice", 0);
    SendLetters(casino, {ItemsPrize(CookiesGift, static_cast<int>(juice))}, "From your pet",
                "It is fully grown, and has changed its juice for cookies.");
  }
}

void HearSpin(Casino& casino, const Spin& spin, Player& player) {
  Owner owner(casino);
  if (!owner.HasPet() || spin.isFree) return;
  auto spins = owner.Change("spins", 1);
  if (spins % SpinsPerCookie == 0) SendPrizes(casino, {ItemsPrize(CookiesGift, 1)}, "petSpin");
  bool grows = owner.Level().number < MaxLevel;  // else juice would be of no use
  if (spins % SpinsPerJuice == 0) SendPrizes(casino, {ItemsPrize(grows ? JuiceGift : CookiesGift, 1)}, "petSpin");

  // After a trick it rests for some big wins. They count though it isn't full: whoever feeds it then soon sees the
  // next. The missions ask for spins and no more, so they count though the pet sleeps. While the trick's is up, every
  // spin is a big win.
  std::int64_t rest = owner["bigWinsToRest"].Int();
  bool mayTrick = rest <= 0 && owner.Energy() >= TrickMinutes * Minute;
  bool isTrick = spin.isBigWin && (mayTrick || IsPetMissionUp(player, PetTrick));
  bool isPerk = IsPetMissionUp(player, PetPerk) ||
                (owner.Energy() > 0 && owner.ComesToPerk(spin.totalBet, UsualBetOnArrival(player)));
  if (isTrick) owner.Change("trickCoins", spin.win / 100 * owner.Level().TrickPercent());
  if (spin.isBigWin) owner.Set("bigWinsToRest", (isTrick ? gifts::BigWinsPerTrick(owner.Level().number) : rest) - 1);
  if (isPerk) owner.WinPerk();
  if (isTrick || isPerk)
    casino.Push("pet_rewards_notification", Json::Object{{"trickWin", isTrick}, {"perkWin", isPerk}});
}

template <int Type>
void BookTreat(Casino& casino, Json& message) {
  const char* stock = Type == CookiesGift ? "cookies" : "juice";
  auto total = Owner(casino).Change(stock, std::max<std::int64_t>(message["amountOfItems"].Int(), 1));
  At(message, stock) = total;
}

void Sell(Casino& casino, const Offer& offer) {
  SellStoreItem(casino, {.id = offer.id,
                         .name = offer.type == CookiesGift ? "cookies" : "juice",
                         .cents = offer.cents,
                         .prizes = {ItemsPrize(offer.type, offer.count)},
                         .clientData = offer.previousId ? Json(Json::Object{{"previousStoreItemId", offer.previousId}})
                                                        : Json()});
}

}  // namespace

// The podium stands in front of the machines, so a quiet casino has none.
void AnswerPets(Casino& casino) {
  OnPrize(casino, CookiesGift, BookTreat<CookiesGift>);
  OnPrize(casino, JuiceGift, BookTreat<JuiceGift>);
  if (!casino.MayInterrupt("pets")) return;
  LockUntil(casino, "pets", UnlockLevel);
  casino.OnLogin([&casino](Json& answer, Player&) {
    At(answer, "user/enableBySwitch/pets") = true;
    SendUncollected(casino, casino);
  });
  casino.OnDesign([rarity = casino.IsOn("no album") ? CoinsInside : EvolutionsRarity](Json& design) {
    Json store =
        Json::Object{{"EnableCookieSaleSign", true},
                     {"CookieSaleSignLeftSideText", "<size=60%>The Biggest\n<size=100%>Bag"},
                     {"CookieSaleSignRightSideText", engine::Format("<size=60%>Extra\n<size=100%>{0}%", PercentMore)}};
    Json texts = Json::Object{{"EvolutionPopupFirstEvoStampsRarityText", rarity},
                              {"EvolutionPopupSecondEvoStampsRarityText", rarity}};
    At(design, "managerDesignUnity/PetsFeatureDesign") =
        Json::Object{{"UnlocksAtLevel", UnlockLevel},
                     {"PetsStoreDesign", store},
                     {"Pets", Json::List{Json::Object{{"PetId", "dragon"}, {"PetAttributesTexts", texts}}}}};
  });
  casino.OnSpin(HearSpin);
  for (auto& offer : Offers) Sell(casino, offer);
  Sell(casino, EarlierOffer);

  casino.On("pets/get_all_pets", AllPets);
  casino.On("pets/select_pet", Select);
  casino.On("pets/use_cookie", UseCookie);
  casino.On("pets/use_juice", UseJuice);
  casino.On("pets/use_pet_daily_reward", EatPortion);
  casino.On("pets/collect_pet_daily_reward", TakePortion);
  casino.On("pets/collect_trick", CollectTrick);
  casino.On("pets/collect_perk", CollectPerk);
}

}  // namespace desk
