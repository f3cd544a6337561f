// The order in which the server has acted on a balance. Answers overtake each other, but each tells what came of it.
#pragma once

#include <algorithm>
#include <limits>
#include <optional>
#include <vector>

#include "engine/basics/Clock.h"
#include "records/Money.h"

// What one answer has told of a balance.
struct Told {
  objectLogic::AnswerOrder order;
  objectLogic::Road road = objectLogic::Road::Http;
  double came = Clock::Steady();
  std::optional<objectLogic::Balance> total;
  std::optional<Decimal> before;  // the balance that the total comes from
  Decimal change;
  Decimal after;  // the balance with it

  static constexpr double LongestWay = 10;  // of a push to the game, in seconds

  // The server acts after it was asked and before it answers, and a socket keeps the order of what it carries.
  bool IsSurelyBefore(const Told& other) const {
    using enum objectLogic::Road;
    if (road == Socket && other.road == Socket) return order.arrived < other.order.arrived;
    return other.order.asked > 0 ? order.arrived < other.order.asked : came + LongestWay < other.came;
  }
  bool Tells(const Decimal& balance) const { return total && total->coins == balance; }
  Decimal Continue(const Decimal& balance) const { return total ? total->coins : balance + change; }
  // How badly it continues a balance. It is half a jump when that has counted its coins already, or when the answer
  // doesn't tell what has changed.
  int JumpFrom(const Decimal& balance) const {
    if (!total || (before ? *before == balance : Tells(balance))) return 0;
    return !before || Tells(balance) ? 1 : 2;
  }
  std::int64_t Time() const { return order.asked > 0 ? order.asked : order.arrived; }
};

// In the order with the fewest jumps; of several such orders, the one in which the answers were asked for. Nothing
// comes before the first.
template <class Entry>
void PutInOrder(std::vector<Entry>& book, size_t first) {
  constexpr int MostTries = 1000;  // to order what came at nearly the same time
  first = std::max<size_t>(first, 1);
  std::vector<Entry> entries(book.begin() + first, book.end());
  std::ranges::stable_sort(entries, {}, &Entry::Time);
  std::vector<const Entry*> order, best;
  int fewestJumps = std::numeric_limits<int>::max(), tries = 0;
  auto isOpen = [&](const Entry& entry) { return std::ranges::count(order, &entry) == 0; };
  auto goOn = [&](auto& self, const Decimal& balance, int jumps) -> void {
    if (jumps >= fewestJumps || ++tries > MostTries) return;
    if (order.size() == entries.size()) {
      best = order;
      fewestJumps = jumps;
    }
    for (const Entry& entry : entries) {
      auto mustPrecede = [&](const Entry& other) { return isOpen(other) && other.IsSurelyBefore(entry); };
      if (!isOpen(entry) || std::ranges::any_of(entries, mustPrecede)) continue;
      order.push_back(&entry);
      self(self, entry.Continue(balance), jumps + entry.JumpFrom(balance));
      order.pop_back();
    }
  };
  goOn(goOn, book[first - 1].after, 0);
  for (size_t i = first; i < book.size(); ++i) {
    book[i] = *best[i - first];
    book[i].after = book[i].Continue(book[i - 1].after);
  }
}

// Where it belongs. The first entries are forgotten once there are many.
template <class Entry>
void Enter(std::vector<Entry>& book, Entry entry) {
  constexpr size_t LongestBook = 60;
  if (book.size() == LongestBook) {
    if (!book[1].total) book[1].total = book[0].total->With(book[1].after);
    book.erase(book.begin());
  }
  size_t settled = std::ranges::find_if(book, [&](auto& each) { return !each.IsSurelyBefore(entry); }) - book.begin();
  book.push_back(std::move(entry));
  PutInOrder(book, settled);
}
