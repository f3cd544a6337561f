// The player's coins, and what collecting some of them brings.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct AdvanceAlbumToNextRoundInfo;

struct Winnings {
  std::int64_t voraCoins = 0;
  std::string voraCoinsStr;               // shown instead, once the balance has outgrown the number
  std::int64_t voraCoinsQuintillion = 0;  // above 0: it has
  int diamonds = 0;
  std::int64_t piggyAmount = 0;
  BOOST_DESCRIBE_CLASS(Winnings, (), (voraCoins, voraCoinsStr, voraCoinsQuintillion, diamonds, piggyAmount), (), ())
};

// The answer of most collects.
struct VoraCoinsWin : convertableObjects {
  std::int64_t totalVoraCoins = 0;  // the new balance
  std::int64_t voraCoinsAdded = 0;
  std::string voraCoinsStr;  // the new balance as text
  std::string totalWinStr;   // the collected amount as text
  Shared<AdvanceAlbumToNextRoundInfo> advanceAlbumToNextRoundInfo;
  explicit VoraCoinsWin(std::int64_t totalVoraCoins = 0) : totalVoraCoins(totalVoraCoins) {}
  BOOST_DESCRIBE_CLASS(VoraCoinsWin, (convertableObjects),
                       (totalVoraCoins, voraCoinsAdded, voraCoinsStr, totalWinStr, advanceAlbumToNextRoundInfo), (), ())
};

// ---- The best wins of a day and a week ----

struct DailyRecord {
  std::int64_t record = 0;
  BOOST_DESCRIBE_CLASS(DailyRecord, (), (record), (), ())
};
struct DailyWin {
  std::int64_t winSum = 0;
  BOOST_DESCRIBE_CLASS(DailyWin, (), (winSum), (), ())
};
struct Day {
  std::int64_t winSum = 0;
  std::string starDate, endDate;
  BOOST_DESCRIBE_CLASS(Day, (), (winSum, starDate, endDate), (), ())
};
struct BestDayOfTheWeek {
  std::vector<Day> days;
  std::int64_t record = 0;
  BOOST_DESCRIBE_CLASS(BestDayOfTheWeek, (), (days, record), (), ())
};
struct Records {
  int multiplierReward = 0;
  bool isCollectReward = false;
  std::string starDate, endDate;
  Shared<DailyRecord> dailyRecord;
  Shared<DailyWin> dailyWin;
  Shared<BestDayOfTheWeek> bestDayOfTheWeek;
  BOOST_DESCRIBE_CLASS(Records, (),
                       (multiplierReward, isCollectReward, starDate, endDate, dailyRecord, dailyWin, bestDayOfTheWeek),
                       (), ())
};

// ---- Prizes ----

// A gift for a player who stayed away.
struct WelcomeBackPopup {
  std::int64_t totalWin = 0;
  int daysFromLogin = 0;
  BOOST_DESCRIBE_CLASS(WelcomeBackPopup, (), (totalWin, daysFromLogin), (), ())
};

// Won in the inbox.
struct FreeSpins {
  int num = 0;
  int gameId = 0;  // the machine
  BOOST_DESCRIBE_CLASS(FreeSpins, (), (num, gameId), (), ())
};

// A badge of the story book.
struct AddedBadge {
  std::string image, badgeId, text;
  AddedBadge() = default;
  AddedBadge(std::string badgeId, std::string image, std::string text)
      : image(std::move(image)), badgeId(std::move(badgeId)), text(std::move(text)) {}
  BOOST_DESCRIBE_CLASS(AddedBadge, (), (image, badgeId, text), (), ())
};

// The wheel of payments: a prize, and what each wedge adds to it.
struct WOP {
  std::int64_t wopPrize = 0;
  std::vector<int> percents;
  BOOST_DESCRIBE_CLASS(WOP, (), (wopPrize, percents), (), ())
};

}  // namespace objectLogic
