// What the stand-in server's features give. Coins and boosts of experience are booked here; a feature books its own
// gift type with OnPrize, and completes the message.
//
//   SendPrizes(casino, {CoinsPrize(5000), MultiXPPrize(2, 1)}, "spinOfFortune");
#pragma once

#include "desk/game/Casino.h"

namespace desk {

// The gift types that there are.
constexpr int CoinsGift = 1, FreeSpinsGift = 4, MultiXPGift = 5, EnvelopeGift = 6, PiggyGift = 7, BagGift = 8,
              EnvelopePackageGift = 9, OldScratchCardGift = 10, KeysGift = 13, BoughtKeysGift = 14,
              ScratchCardGift = 15, SwapTokenGift = 16, GenieGift = 17, ClawGift = 20, JuiceGift = 21, CookiesGift = 22,
              QuestPointsGift = 23, WheelGift = 24, TicketUpgradeGift = 25, PremiumPassGift = 26, StoreVoucherGift = 30,
              SaleVoucherGift = 31, KeyBoosterGift = 33, AlbumBoosterGift = 34;

Json CoinsPrize(std::int64_t coins);
Json BagPrize(std::int64_t coins);                                                 // the same, in a bag
Json ItemsPrize(int type, std::int64_t count = 1, const Json::Object& more = {});  // of any other kind
Json EnvelopePrize(int type, int count = 1);  // an envelope's id is its type: 1 to 8, 10 to 24
Json MultiXPPrize(int multiplier, int hours);
// A double one that comes alone. At the top, where it leads nowhere, the other prize takes its place.
Json BoostOr(Player& player, const Json& otherwise, int hours = 1);
Json FreeSpinsPrize(int machine, int spins);  // who takes it is led there
Json ScratchCardPrize(int count = 1);
Json WheelPrize(int kind, int spins = 1);        // of the spin of fortune: kind 1 has one ring, kind 2 three
Json GeniePrize(int genieType, int hours = 24);  // 1: regular, 2: diamond
Json ClawPrize(int claw);                        // a grab: 1 silver, 2 gold, 3 diamond
std::int64_t XPMultiplier(Player& player);       // of the boost that runs; 1: none

std::int64_t CoinsIn(const Json& prizes);

// The player has the prize from now on. Gives the message that says so, for a feature's own answer.
Json GrantPrize(Casino& casino, Json prize, const std::string& couponSource);
void OnPrize(Casino& casino, int type, auto book) {  // (Json& message, Player&)
  casino.OnDocument("prize message", [=](Casino& casino, Json& message, Player& player) mutable {
    if (message["giftType"].Int() == type) CallWith(book, casino, message, player);
  });
}
// Grants them, and pushes their messages down the game's prize chain, later if a screen is to come first. Gives
// these.
Json::List SendPrizes(Casino& casino, const Json::List& prizes, const std::string& couponSource, double seconds = 0);
// For news of coins that are paid already, and have a page of their own. A new login has closed it: where the news were
// not heard before, the coins come as a gift does.
void TellAgainAsGift(Casino& casino, const std::string& event, std::function<std::int64_t(const Json& news)> coinsIn);
// They wait in the inbox, with a word of what they are for: for what its event's end has left over.
void SendLetters(Casino& casino, const Json::List& prizes, const std::string& title, const std::string& text);
// Pays the coins among them, sends the others, and answers as most collects do.
Json::Object GivePrizes(Casino& casino, const Json::List& prizes, const std::string& couponSource, double seconds = 0);

}  // namespace desk
