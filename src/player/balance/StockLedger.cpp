/*
 * Keeps a book of the server's words for each stock and reads the balance from its last entry.
 * Listen fills the books from OnMoney, Add enters a bare change, and Now enters a number from a
 * record if the book lacks it. They all go through Put, where Enter sorts a late answer into its
 * place.
 */
#include "player/balance/StockLedger.h"

#include <map>

#include "player/balance/ServersOrder.h"

using objectLogic::AnswerOrder;
using objectLogic::Balance;
using objectLogic::Counted;
using objectLogic::Road;

namespace {

std::map<StockLedger::Stock, std::vector<Told>> books;  // in the server's order

void Put(StockLedger::Stock stock, Told news) {
  auto& book = books[stock];
  // PutInOrder leaves index 0 where it is, so the first word has a balance to continue and can
  // still change places with later ones.
  if (book.empty()) book.push_back({.total = Balance{0}});  // what comes first may be a push, and newer than an answer
  Enter(book, std::move(news));
}

AnswerOrder Now() {
  auto now = AnswerOrder::Next();
  return {now, now};
}

void Tell(const Counted& counted, const AnswerOrder& order, Road road) {
  Told news{.order = order, .road = road, .total = Balance{counted.total}};
  // A total of 15 with a change of 5 continues a balance of 10, which is how JumpFrom finds the
  // entry it follows.
  if (counted.change != 0) news.before = counted.total - counted.change;
  Put(counted.stock, std::move(news));
}

}  // namespace

void StockLedger::Listen() {
  objectLogic::OnMoney.Add([](const objectLogic::Money& money, const AnswerOrder& order, Road road) {
    // The books go before the login's own stocks are entered, so nothing from earlier is mixed
    // with them.
    if (money.isOfLogin) books.clear();
    for (const Counted& counted : money.stocks) Tell(counted, order, road);
  });
}

std::int64_t StockLedger::Now(Stock stock) {
  auto& book = books[stock];
  return book.empty() ? 0 : book.back().after.ToInt64();
}

int StockLedger::Now(const Counted& told, const convertableObjects& record) {
  auto& order = record.answerOrder;
  // An answer is known by its arrival number; if it is in the book with this total, entering it
  // again would count it twice.
  auto tellsIt = [&](const Told& each) { return each.order.arrived == order.arrived && each.Tells(told.total); };
  if (order.arrived == 0)
    Tell(told, ::Now(), Road::Http);
  else if (std::ranges::none_of(books[told.stock], tellsIt))
    Tell(told, order, order.asked > 0 ? Road::Http : Road::Socket);
  return static_cast<int>(Now(told.stock));
}

void StockLedger::Add(Stock stock, std::int64_t change) {
  Put(stock, {.order = ::Now(), .change = change});
}
