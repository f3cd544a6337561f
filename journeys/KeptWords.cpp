#include "journeys/KeptWords.h"

#include <deque>
#include <regex>

#include "engine/motion/Job.h"
#include "engine/text/Text.h"
#include "engine/widgets/Input.h"
#include "journeys/Proofreader.h"
#include "player/balance/header.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

using namespace engine;

namespace {

constexpr double LooksEvery = 0.4, ReadBefore = 90, SecondsFromPressToPurchase = 3;
constexpr std::size_t WordsKept = 20'000;  // far more than one promise and its payment see
constexpr int QuietLooks = 40;  // what has yet to be told may have to wait for its turn, however long others take

struct Payment {
  std::string question;
  double coins = 0;
  Decimal balance;  // with them
  desk::Json login;
  int quietLooks = 0;
};
std::vector<Payment> unnamed;
std::deque<double> paidLately;  // the last ones

// All words with a number in them, and when they were last seen.
std::map<std::string, double>& WordsSeen() {
  static std::map<std::string, double> words;
  return words;
}

// A long evening shows millions of different words: the older half goes.
void ForgetOldWords() {
  auto& seen = WordsSeen();
  if (seen.size() < WordsKept) return;
  std::vector<double> times;
  for (const auto& [words, time] : seen) times.push_back(time);
  std::ranges::nth_element(times, times.begin() + static_cast<std::ptrdiff_t>(WordsKept / 2));
  std::erase_if(seen, [oldest = times[WordsKept / 2]](auto& words) { return words.second < oldest; });
}

const std::regex& Number() {
  static const std::regex number("([0-9][0-9,]*)(\\.[0-9]+)?(?:<[^>]*>)*([KMBTQk]?)(?:<[^>]*>)*");
  return number;
}

// "2,000,000" is that number; "2.5M" is any that begins with it.
struct Named {
  explicit Named(const std::smatch& number) {
    std::string digits = number[1].str() + number[2].str(), letter = number[3].str();
    std::erase(digits, ',');
    double unit = letter.empty() ? 1 : std::pow(1000, std::string(" KMBTQ").find(letter == "k" ? 'K' : letter[0]));
    least = std::stod(digits) * unit;
    end = least + unit / std::pow(10, std::max<double>(number[2].length() - 1., 0));
  }
  double least = 0, end = 0;
};

bool HasNumber(const std::string& words, const std::function<bool(const Named&)>& isIt) {
  return std::any_of(std::sregex_iterator(words.begin(), words.end(), Number()), {},
                     [&](auto& number) { return isIt(Named(number)); });
}

void Look(desk::Casino& casino) {
  ReadScreens();
  bool isQuiet = neighbours::isGameAtRest() && !PopupManager::AnyPopupsLeft();
  std::erase_if(unnamed, [&](auto& each) {
    if (each.login != casino.GetPlayer()["logins"]) return true;  // a new one clears the screen
    if (!isQuiet || ++each.quietLooks < QuietLooks) return false;
    Console::Error("No screen names the {} coins of {}", static_cast<std::int64_t>(each.coins), each.question);
    return true;
  });
}

}  // namespace

std::set<std::string> NumbersThatShow() {
  std::set<std::string> all;
  for (const auto& text : World::FindAll<Text>())
    if (text->Value().find_first_of("0123456789") != std::string::npos && Shows(*text)) all.insert(text->Value());
  return all;
}

bool Names(const std::string& words, double coins) {
  return HasNumber(words, [=](auto& named) { return coins > named.least - 0.5 && coins < named.end; });
}

// Two parts that one answer pays name their own coins each.
static bool NameTogether(const std::set<std::string>& shown, double coins) {
  std::set<double> sums;
  for (const std::string& words : shown)
    if (std::smatch number; std::regex_match(words, number, Number())) sums.insert(Named(number).least);
  return std::ranges::any_of(sums, [&](double sum) { return sum > 0 && sums.contains(coins - sum); });
}

// What flies to the top bar at the same time is named there by its sum, until the bar has it. When a page is cleared
// away, the bar has it at once, and names the sum of two that it had yet to show.
static bool FliesInWithOthers(const Payment& payment) {
  bool isInTheAir = UIlogic::header::StoredBalance() < payment.balance;
  auto holdsIt = [&](const Named& named) {
    if (isInTheAir) return payment.coins < named.end;
    auto others = paidLately;
    if (auto own = std::ranges::find(others, payment.coins); own != others.end()) others.erase(own);
    return std::ranges::any_of(others, [&](double other) {
      return payment.coins + other > named.least - 0.5 && payment.coins + other < named.end;
    });
  };
  return std::ranges::any_of(World::FindAll<Text>(), [&](auto& text) {
    return text->Name() == "_coinAddedLabel" && Shows(*text) && HasNumber(text->Value(), holdsIt);
  });
}

void ReadScreens() {
  auto shown = NumbersThatShow();
  for (const std::string& words : shown) WordsSeen()[words] = Clock::Steady();
  ForgetOldWords();
  std::erase_if(unnamed, [&](auto& each) {
    return std::ranges::any_of(shown, [&](auto& words) { return Names(words, each.coins); }) ||
           NameTogether(shown, each.coins) || FliesInWithOthers(each);
  });
}

bool HaveScreensNamed(double coins, double since) {
  return std::ranges::any_of(WordsSeen(),
                             [&](auto& words) { return words.second >= since && Names(words.first, coins); });
}

// Of what a finger has asked for: tests buy without one, too.
static void CheckPrice(const Json& purchase, double lastTouch) {
  double since = Clock::Steady() - SecondsFromPressToPurchase;
  if (lastTouch < since || purchase["cents"].Int() == 0) return;
  ReadScreens();
  std::string price = fmt::format("${:.2f}", purchase["cents"].Number() / 100);
  auto isIt = [&](auto& words) { return words.second >= since && words.first.find(price) != words.first.npos; };
  if (std::ranges::none_of(WordsSeen(), isIt))
    Console::Error("A press buys {} for {}, which no screen has named", purchase["type"].Text(), price);
}

void WatchForBrokenWords(desk::Casino& casino) {
  unnamed.clear();
  paidLately.clear();
  Every({.every = LooksEvery}, nullptr, [&casino] { Look(casino); });
  static double lastTouch;
  lastTouch = -SecondsFromPressToPurchase;
  casino.OnNews("purchase begins", [](const Json& purchase, desk::Player&) { CheckPrice(purchase, lastTouch); });
  Input::OnAnyTouchDown.Add([](const Touch&) {  // who collects at once reads the sum as its screen goes
    lastTouch = Clock::Steady();
    for (double wait : {0.1, 0.25}) After(wait, nullptr, &ReadScreens);
  });
  static double welcome;  // of a club that a purchase leads to: it has a screen of its own
  welcome = 0;
  casino.OnNews("club bought", [](const Json& notice, desk::Player&) {
    welcome = static_cast<double>(notice["totalWinAfterUpgradeClub"].Int());
  });
  casino.OnNews("paid", [](const Json& news, desk::Player& player) {
    std::string question = news["question"].Text();
    for (auto* other : {"slot/", "test/"})  // with records, or without a screen
      if (question.find(other) != question.npos) return;
    // Each friend's gift is named for itself.
    bool isGift = question == "coupon/collect_gift";
    double coins = isGift ? static_cast<double>(player["giftAmount"].Int()) : std::stod(news["coins"].Text());
    coins -= std::exchange(welcome, 0);
    paidLately.push_back(coins);
    if (paidLately.size() > 4) paidLately.pop_front();
    ReadScreens();
    if (!HaveScreensNamed(coins, Clock::Steady() - ReadBefore))
      unnamed.push_back({question, coins, desk::Balance(player), player["logins"]});
  });
}
