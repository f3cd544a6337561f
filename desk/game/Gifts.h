// What the casino gives to who pays nothing: whoever wants a richer or a poorer one turns it here. Coins are in usual
// bets. An evening of 45 minutes stakes some 400 of them, and the machines keep 25; all gifts together bring about 500.
#pragma once

#include "desk/game/People.h"

namespace desk::gifts {

// ---- For coming

constexpr std::array DailyBonus{15, 20, 25, 30, 30, 30, 35};            // from day to day
constexpr std::array BesideDailyBonus{5, 10, 15, 20};                   // in the upper clubs, mostly for an advert each
constexpr std::array DailyWheel{3, 10, 5, 20, 4, 12, 3, 8, 6, 25, 10};  // its wedges beside the jackpot
constexpr int DailyWheelJackpot = 150;
constexpr int HourlyBonus = 10;
constexpr int InfiniteBonus = 5;  // every four hours
constexpr int LoungeBonus = 6;    // every three hours
constexpr int FeedBonus = 15;     // every eight hours, with the news
constexpr int DailyMail = 15;
constexpr int WeeklyReward = 20;  // beside a scratch card, which is worth 150 and more
constexpr int FriendsGift = 2;    // from each, every day
constexpr int FriendWhoJoined = 10;
constexpr int LobbysAdvert = 15, OutOfCoinsAdvert = 20, OtherAdvert = 10;  // each place rests for ten minutes

// ---- For playing

constexpr int EarlyLevels = 25, EarlyLevel = 15, NewLevel = 4;  // so that nobody runs dry in the first hour
constexpr int VipPointsOfALevel = 5;
constexpr int TenLevels = 10;                        // a letter
constexpr int FirstBox = 10, LevelsForABox = 55;     // which holds some 300
constexpr std::array Chests{8, 16, 35};              // after 10 minutes, one hour and four
constexpr std::array Chase{3, 5, 10};                // for each of its tasks; the first is done twice
constexpr std::array Hunt{20, 80, 400};              // for three, four and five items
constexpr std::array InfiniteBar{3, 4, 6, 12};       // twice a day
constexpr int InfinitePresent = 2;                   // again and again
constexpr std::array LoungeBar{2, 3, 5, 8, 12, 30};  // twice in six days
constexpr int LoungeRoom = 4;                        // the first; the fifth brings five times as much
constexpr int SeasonChest = 7;                       // for who has climbed the ladder
constexpr std::array QuestChests{3, 5, 10};          // in the first round; twice and three times as much in the others
constexpr int QuestPoints = 2;                       // for the market
constexpr int KeyGameStage = 2, KeyGameRound = 2;    // the first stage; for each stage of a round
constexpr int Story = 100;                           // the easy one; a chapter pays a tenth of it

// ---- For collecting: an album takes three weeks of evenings and more, a glossy collection about two

constexpr int Album = 1000;
constexpr int SpinsPerEnvelope = 300, SpinsPerPetsEnvelope = 450;
constexpr int EnvelopesPerDiamondOne = 100, EnvelopesPerGlossyOne = 10, GrabsPerGenie = 20;

// ---- What a pet adds to a big win now and then, in percent: no machine may return more than is bet

constexpr int PetsTrickPercent(int petLevel) {
  return 20 + 7 * petLevel / 4;
}
constexpr int BigWinsPerTrick(int petLevel) {  // of which an evening brings some eight
  return 5 + petLevel / 5;
}

// ---- For being better than others, from rank to rank

constexpr PaidRanks Tournament[] = {{1, 1, 200}, {2, 2, 120}, {3, 3, 80}, {4, 5, 50}, {6, 10, 25}, {11, 20, 10}};
constexpr int ChampionOfTheDay = 500;
constexpr PaidRanks Survivor[] = {{1, 1, 60}, {2, 2, 30}, {3, 3, 20}, {4, 8, 10}};
constexpr PaidRanks HighRollers[] = {{1, 1, 50, 14}, {2, 2, 30, 13}, {3, 3, 20, 12}, {4, 10, 10, 0}, {11, 20, 4, 0}};
constexpr int League = 300, Squads = 600;  // in the league the first has half of it, the second a third

}  // namespace desk::gifts
