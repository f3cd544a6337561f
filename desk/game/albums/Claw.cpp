// Duplicates buy a grab of the claw, which then rests for a while.
#include "desk/game/Gifts.h"
#include "desk/game/Prizes.h"
#include "desk/game/albums/Stamps.h"
#include "engine/basics/Random.h"

namespace desk {
namespace {

using namespace albums;

// Prices in tickets, which must rise: Convert walks down from the last until the tickets suffice.
constexpr int Costs[] = {15, 40, 100};
constexpr std::int64_t Rest = 20 * Hour;  // so that who comes each evening has a grab

// One for each ball, from the first.
Json::List PrizesOf(int claw, Player& player) {
  auto bag = [&](int percent) { return BagPrize(Bets(player, Costs[claw]) * percent / 100); };
  auto envelope = [](int type) { return With(EnvelopePrize(type), {{"title", "Stamp Envelope"}}); };
  // A plain, a diamond and a glossy envelope: types 12, 15 and 20 for the first claw, 14, 17 and
  // 24 for the last.
  Json::List prizes{bag(25), bag(50), envelope(12 + claw), envelope(15 + claw), envelope(20 + 2 * claw)};
  // Has to stay at the end of the list, where Convert looks for the genie and whence it leaves it
  // out of the ordinary draw.
  if (claw > 0) prizes.push_back(GeniePrize(GenieWithWish(claw, Album(player)["genies"].Elements(), player)));
  return prizes;
}

Json Machine(Casino& casino, Player& player) {
  Json machine;
  At(machine, "stampsToConvert") = Json::List{};
  for (auto& stamp : Duplicates(casino)) Append(At(machine, "stampsToConvert"), DescribeStamp(stamp, player));
  for (int claw = 0; claw < std::ssize(Costs); ++claw)
    Append(At(machine, "priceList"),
           Json::Object{{"cost", Costs[claw]}, {"uniquePossibleAvailablePrizes", PrizesOf(claw, player)}});
  for (int type = FirstStampType; type < FirstGlossyType; ++type)
    At(machine, "stampTypeToTickets/" + std::to_string(type)) = TicketsOfType(type);
  return machine;
}

// Checks the whole order before it takes anything, so that a refusal leaves the album as it was.
Json Convert(Casino& casino, const Json& order, Player& player) {
  std::map<int, int> given;
  int tickets = 0, claw = std::ssize(Costs) - 1;
  for (auto& line : order["stampsToConvert"].Elements()) {
    auto* stamp = FindStamp(line["stampId"].Int());
    auto count = line["count"].Int();
    // One copy must stay, also when a stamp is in several lines. Of 3 copies a line may take 2; a
    // second line for 1 more fails, as 1 >= 3 - 2.
    if (!stamp || count < 1 || count >= CountOfStamp(player, stamp->id) - given[stamp->id])
      return Refusal("no such duplicates");
    given[stamp->id] += static_cast<int>(count);
    tickets += static_cast<int>(count) * TicketsOfType(stamp->type);
  }
  while (claw >= 0 && tickets < Costs[claw]) --claw;
  // The dearest claw that the tickets pay for is used, and what is left over is lost: 55 tickets
  // work the claw for 40.
  if (claw < 0 || tickets != order["ticketsCheck"].Int()) return Refusal("wrong number of tickets");
  // A grab that comes up to three seconds early still counts.
  if (Now() + 3 * Second < Album(player)["clawRestsUntil"].Int()) return Refusal("the claw is resting");

  for (auto [id, count] : given) SetCountOfStamp(player, id, CountOfStamp(player, id) - count);
  At(Album(player), "clawRestsUntil") = Now() + Rest;
  Json::List prizes = PrizesOf(claw, player);
  bool hasGenie = claw > 0, isGenie = hasGenie && engine::Random::Int(0, gifts::GrabsPerGenie) == 0;
  // The upper bound of Int is left out: with six prizes the ordinary draw is Int(0, 5), balls 0 to
  // 4, and the genie comes by its own chance alone. Where nothing may interrupt, it is the first
  // bag.
  auto ball = !casino.MayInterrupt("claw prizes") ? 0
              : isGenie                           ? std::ssize(prizes) - 1
                                                  : engine::Random::Int(0, std::ssize(prizes) - hasGenie);
  SendPrizes(casino, {prizes[ball]}, "albumClawMachine");
  return Json::Object{{"packageId", ball + 1}, {"rewardMessages", Json::List{prizes[ball]}}};
}

// One that was won elsewhere holds coins, which are granted in its place.
void GrabFor(Casino& casino, Json& message, Player& player) {
  int claw = static_cast<int>(std::clamp<std::int64_t>(message["clawId"].Int(), 1, std::size(Costs)));
  // Ball 0 or 1, which are the two bags of coins.
  int ball = engine::Random::Int(0, 2);
  message = With(message, PrizesOf(claw - 1, player)[ball].Members());
  casino.AddTo("prize message", message);
  At(message, "clawId") = claw;
  At(message, "packageId") = ball + 1;
}

}  // namespace

void AnswerClaw(Casino& casino) {
  OnPrize(casino, ClawGift, GrabFor);
  casino.On("album/get_claw_machine", Machine);
  casino.On("album/convert_stamps_to_random_prize", Convert);
}

}  // namespace desk
