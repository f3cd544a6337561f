#include "player/balance/CoinLedger.h"

#include <limits>
#include <map>
#include <numeric>
#include <ranges>

#include "engine/platform/Preferences.h"
#include "player/balance/HeaderCoinBalance.h"
#include "player/balance/ServersOrder.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/User.h"
#include "ui/PopupManager.h"

using objectLogic::Money;
using objectLogic::Road;

namespace {

using Balance = CoinLedger::Balance;
using Order = CoinLedger::Order;

constexpr double LongestWait = 60;  // of a prize for its pop-up, in seconds

struct Win {
  Decimal coins, waiting;  // for their show
  bool isNamed = false;    // a command has shown them: who names as many again means others
  bool isKept = false;     // for a pop-up of its own: what shows all the others leaves it out
  bool isOfLevel = false;  // a new one, which is told wherever the player goes
  void Show() {
    if (waiting > 0) isNamed = true;
    waiting = 0;
    isKept = false;
  }
};

// What one answer has told, and what of it waits for its show.
struct Entry : Told {
  std::vector<Win> wins;
  bool isOfMachine = false, isOfBonus = false, isShownAgain = false;
  std::int64_t tse = 0;
  std::weak_ptr<void> receipt;
  bool isWinGuessed = false;  // from the balance before it
  Decimal unheard;            // that a spin has won before it, whose answer is still on its way

  // Whether it tells this balance: with all its wins, or with the first ones.
  bool Names(const Decimal& balance) const {
    Decimal with = after;
    return total && (with == balance || std::any_of(wins.rbegin(), wins.rend(), [&](const Win& win) {
                       return std::exchange(with, with - win.coins) == balance;
                     }));
  }
  bool Brings(const Decimal& coins) const {
    return std::ranges::any_of(wins, [&](const Win& win) { return win.coins == coins && !win.isNamed; });
  }
  Decimal Sum(Decimal Win::*coins) const {
    return std::accumulate(wins.begin(), wins.end(), Decimal(),
                           [=](const Decimal& sum, const Win& win) { return sum + win.*coins; });
  }
  Decimal Waiting() const { return Sum(&Win::waiting) + unheard; }
  bool IsPrizeToNote() const { return !isOfMachine && !isShownAgain && receipt.expired(); }

  void Show(Decimal coins) {
    if (auto same = std::ranges::find(wins, coins, &Win::waiting); same != wins.end()) return same->Show();
    for (Win& win : wins) {
      if (win.isKept) continue;
      Decimal part = std::min(win.waiting, coins);
      win.waiting -= part;
      coins -= part;
    }
  }
  void ShowUpTo(const Decimal& balance) {
    Decimal with = after;
    for (Win& win : wins | std::views::reverse) {
      if (with <= balance && !win.isKept) win.Show();
      with -= win.coins;
    }
  }
  void ShowAll() {
    for (Win& win : wins)
      if (!win.isKept) win.waiting = 0;
    unheard = 0;
  }
  void Forget() {
    for (Win& win : wins) win.isKept = false;
    ShowAll();
  }
  // Another answer tells of coins that this one has counted as its win. True when they still wait.
  bool PassOn(const Decimal& coins) {
    if (wins.empty() || wins.front().coins < coins) return false;
    Win& win = wins.front();
    win.coins -= coins;
    return std::exchange(win.waiting, std::min(win.waiting, win.coins)) > win.coins;
  }
  // An older answer has come after it, and explains what it seemed to have won. True when that still waited.
  bool GiveBack(const Decimal& balanceBefore) {
    if (unheard > 0) {
      Decimal waited = std::exchange(unheard, std::clamp(*before - balanceBefore, Decimal(), unheard));
      return waited > unheard;
    }
    if (!isWinGuessed) return false;
    Win& win = wins.front();
    win.coins = std::max(after - balanceBefore, Decimal());
    return std::exchange(win.waiting, std::min(win.waiting, win.coins)) > win.coins;
  }
};

std::vector<Entry> book;  // in the server's order
constexpr auto NoMachine = std::numeric_limits<std::int64_t>::max();
std::int64_t machineSince = NoMachine;  // it shows what was asked for later
int machine = 0;                        // the last one
std::map<std::int64_t, int> visits;     // each machine, by when the player came to it

void BeginWith(Entry first) {
  first.after = first.total->coins;
  book = {std::move(first)};
}

// A login has told the first balance.
void Open() {
  auto& user = GameState::user;
  if (book.empty()) BeginWith({{.total = Balance{user && user->winnings ? user->winnings->voraCoins : 0}}});
}

std::vector<Entry>::iterator Find(const Order& order) {
  return std::ranges::find(book, order.arrived, [](const Entry& entry) { return entry.order.arrived; });
}

std::vector<Entry>::iterator Add(Entry entry) {
  Open();
  Order order = entry.order;
  Enter(book, std::move(entry));
  return Find(order);
}

void AddUntold(Entry entry) {
  if (entry.order.arrived == 0) entry.order.arrived = Order::Next();
  if (entry.order.asked == 0) entry.order.asked = entry.order.arrived;
  Add(std::move(entry));
}

// ---- What waits for its show

// A prize comes with its pop-up, however long the player reads those before it.
void ShowForgottenPrizes() {
  if (PopupManager::Instance && PopupManager::AnyPopupsLeft()) return;
  for (Entry& entry : book)
    if (!entry.isOfMachine && entry.came + LongestWait < Clock::Steady()) entry.Forget();
}

// What the player has yet to hear of. It outlives the program, which a phone ends as it likes.
class UntoldWin {
 public:
  explicit UntoldWin(int ofMachine = machine)
      : _key(fmt::format("UntoldWin_{}_{}", GameState::user ? GameState::user->guid : 0, ofMachine)) {}
  Decimal Take() {
    Decimal win = Decimal::Parse(Preferences::GetText(_key)).value_or(Decimal());
    Preferences::Delete(_key);
    return win;
  }
  void Add(const Decimal& coins) {
    if (Decimal sum = Take() + coins; sum > 0) Preferences::SetText(_key, sum.ToText());
  }

 private:
  std::string _key;
};

int MachineAt(std::int64_t time) {
  auto next = visits.upper_bound(time);
  return next == visits.begin() ? machine : std::prev(next)->second;
}

Decimal notedBonus;  // of what waits in the machine, so much is noted already

// More than the lines of a spin, which nobody asks for later.
Decimal WaitingBonus() {
  Decimal coins;
  for (const Entry& entry : book)
    for (const Win& win : entry.wins)
      if (entry.isOfBonus || win.isOfLevel) coins += win.waiting;
  return coins;
}

// The machine needn't tell of them later: only the program's end keeps a level from being told.
void LeaveLevelsToTheirNews() {
  for (Entry& entry : book)
    for (Win& win : entry.wins)
      if (win.isOfLevel) win.waiting = 0;
  CoinLedger::NoteUntoldWin();
}

void TakeMoney(const Money& money, const Order& order, Road road) {
  if (!money.total && money.won.empty()) return;
  if (money.tse != 0 && std::ranges::count(book, money.tse, &Entry::tse) > 0) return;
  Entry news{{.order = order, .road = road, .total = money.total}};
  news.isOfMachine = money.isOfMachine;
  news.isOfBonus = money.isOfBonus;
  news.isShownAgain = money.isShownAgain;
  news.tse = money.tse;
  news.receipt = money.receipt;
  if (money.isOfLogin) {
    LeaveLevelsToTheirNews();
    notedBonus = 0;  // whatever it showed no more stays noted
    return BeginWith(news);
  }
  bool tellsChange = money.paid != 0 || std::ranges::any_of(money.won, [](const Decimal& won) { return won != 0; });
  news.change = std::accumulate(money.won.begin(), money.won.end(), -money.paid);
  if (money.total && tellsChange) news.before = money.total->coins - news.change;

  auto entry = Add(std::move(news));
  entry->isWinGuessed = !tellsChange;
  auto won = tellsChange ? money.won : std::vector{std::max(entry->after - std::prev(entry)->after, Decimal())};
  // Coins of a balance that was told before are in the top bar already, unless they wait there; so are those of a
  // machine that has gone.
  auto previous = std::prev(entry);
  bool isShown = entry->change > 0 && previous->total && entry->Tells(previous->after);
  bool isWaiting = isShown && previous->PassOn(entry->change);
  for (auto later = entry + 1; later != book.end(); ++later) {
    isShown |= later->total.has_value();
    isWaiting |= later->GiveBack(std::prev(later)->after);
  }
  bool hasMachineGone = entry->isOfMachine && entry->Time() < machineSince;
  bool waits = (!isShown || isWaiting) && !hasMachineGone;
  for (const Decimal& coins : won) entry->wins.push_back({coins, waits ? coins : Decimal()});
  if (money.levelAt >= 0) entry->wins[money.levelAt].isOfLevel = true;
  bool isPrizeOfSpin = road == Road::Socket && !entry->isOfMachine && entry->Time() > machineSince;
  if (isPrizeOfSpin && entry->before && entry + 1 == book.end())
    entry->unheard = std::max(*entry->before - std::prev(entry)->after, Decimal());
  if (!hasMachineGone) return;
  if (entry->isOfBonus) {
    const Decimal ofLevel = money.levelAt >= 0 ? money.won[money.levelAt] : Decimal();
    UntoldWin(MachineAt(entry->Time())).Add(entry->Sum(&Win::coins) - ofLevel);
    CoinLedger::OnUntoldWin();
  }
  header::ShowBalance();
}

auto OfMachine() {
  return book | std::views::reverse | std::views::filter(&Entry::isOfMachine);
}

}  // namespace

void CoinLedger::Listen() {
  objectLogic::OnMoney.Add(&TakeMoney);
}

CoinLedger::Balance CoinLedger::Shown() {
  Open();
  ShowForgottenPrizes();
  auto lastTotal =
      std::ranges::find_if(book | std::views::reverse, [](auto& entry) { return entry.total.has_value(); });
  Decimal coins = book.back().after;
  for (const Entry& entry : book) coins -= entry.Waiting();
  return lastTotal->total->With(std::max(coins, Decimal()));
}

void CoinLedger::ShowTotal(const Balance& total, bool isPrize) {
  auto names = [&](const Entry& entry) { return entry.Names(total.coins); };
  for (bool isOfMachine : {false, true})
    for (Entry& entry : book | std::views::reverse)
      if (entry.isOfMachine == isOfMachine && entry.Waiting() > 0 && names(entry)) return entry.ShowUpTo(total.coins);
  bool isNews = std::ranges::none_of(book, names) && (!isPrize || total.coins > Shown().coins);
  if (isNews) AddUntold({{.total = total}});
}

void CoinLedger::ShowNotice(const Balance& total, const Decimal& coins) {
  if (std::ranges::any_of(book, [&](auto& entry) { return entry.Names(total.coins); })) return ShowTotal(total);
  if (coins == 0) return ShowTotal(total, true);
  Decimal before = total.coins - coins;
  auto answer = std::find_if(book.rbegin(), book.rend(), [&](auto& entry) { return entry.after == before; });
  if (answer != book.rend()) AddUntold({{.order = answer->order, .total = total, .before = before}});
}

void CoinLedger::ShowChange(const Decimal& change, const Order& answer) {
  if (answer.arrived != 0) {
    auto entry = Find(answer);
    if (entry != book.end()) return entry->Show(change);
    bool isInFirst = !book.empty() && answer.arrived < book.front().order.arrived;  // as after a new login
    if (!isInFirst) AddUntold({{.order = answer, .change = change}});
    return;
  }
  auto brings = [&](const Entry& entry) { return !entry.isOfMachine && entry.Brings(change); };
  for (Entry& entry : book | std::views::reverse)
    if (brings(entry) && entry.Waiting() > 0) return entry.Show(change);
  if (std::ranges::none_of(book, brings)) AddUntold({{.change = change}});
}

void CoinLedger::ShowWins(const std::optional<Balance>& upTo) {
  if (upTo && OfMachine().empty()) return AddUntold({{.total = upTo}});
  bool isPart = upTo.has_value();  // of the last answer; what came before it is over
  for (Entry& entry : OfMachine()) std::exchange(isPart, false) ? entry.ShowUpTo(upTo->coins) : entry.ShowAll();
}

void CoinLedger::ShowWin(const Decimal& win) {
  for (Entry& entry : OfMachine())
    if (entry.Waiting() >= win) return entry.Show(win);
  if (std::ranges::none_of(OfMachine(), [&](auto& entry) { return entry.Sum(&Win::coins) >= win; }))
    AddUntold({{.change = win}});
}

void CoinLedger::KeepWin(const Decimal& win) {
  if (win <= 0 || OfMachine().empty()) return;
  auto wins = OfMachine().front().wins | std::views::reverse;
  auto same = std::ranges::find(wins, win, &Win::waiting);
  if (same != wins.end()) same->isKept = true;
}

Decimal CoinLedger::KeptWin() {
  for (Entry& entry : OfMachine())
    for (Win& win : entry.wins)
      if (win.isKept) return win.waiting;
  return 0;
}

void CoinLedger::BeginMachine(int id) {
  machineSince = Order::Next();
  visits[machineSince] = machine = id;
}

void CoinLedger::EndMachine() {
  machineSince = NoMachine;
  for (Entry& entry : book) entry.unheard = 0;
  LeaveLevelsToTheirNews();
  notedBonus = 0;  // the note stays
  KeepNone();
  ShowWins();
}

Decimal CoinLedger::TakeUntoldWin() {
  const Decimal all = UntoldWin().Take();
  UntoldWin().Add(notedBonus);  // the machine is about to show it
  return all - notedBonus;
}

void CoinLedger::NoteUntoldWin() {
  const Decimal before = std::exchange(notedBonus, WaitingBonus());
  if (notedBonus == before) return;
  UntoldWin().Add(notedBonus - before);
  if (before == 0 || notedBonus == 0) Preferences::Flush();  // a crash neither hides it nor has it told again
}

void CoinLedger::AddUntoldWin(const Decimal& win) {
  UntoldWin().Add(win);
}

Decimal CoinLedger::WaitingPrizes() {
  Decimal coins;
  for (const Entry& entry : book)
    if (entry.IsPrizeToNote()) coins += entry.Sum(&Win::waiting);
  return coins;
}

bool CoinLedger::IsWaiting(const Decimal& prize) {
  return std::ranges::any_of(book, [&](const Entry& entry) {
    return entry.IsPrizeToNote() && std::ranges::count(entry.wins, prize, &Win::waiting) > 0;
  });
}

Decimal CoinLedger::ServersCount() {
  Open();
  return book.back().after;
}

void CoinLedger::ShowPrizes() {
  Decimal coins;
  for (Entry& entry : book) {
    if (entry.isOfMachine) continue;
    coins += entry.Waiting();
    entry.ShowAll();
  }
  if (coins == 0) return;
  header::ShowBalance();
  if (header::instance) header::instance->CoinBalanceUI()->PlayCoinAddedAnim(coins.ToInt64());
}

void CoinLedger::KeepNone() {
  for (Entry& entry : book)
    for (Win& win : entry.wins) win.isKept = false;
}

void CoinLedger::ShowAll() {
  KeepNone();
  for (Entry& entry : book) entry.ShowAll();
}

void CoinLedger::Correct(const Balance& balance) {
  ShowAll();
  AddUntold({{.total = balance}});
}
