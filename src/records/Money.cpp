/*
 * Keeps one reader for each record type and, when an answer of that type comes in, turns it into a
 * Money and raises OnMoney. Balances are parsed from the server's text first, and from the plain
 * number only if the text has no digits to read.
 */
#include "records/Money.h"

#include <limits>
#include <unordered_map>

#include "engine/basics/Format.h"

namespace objectLogic {
namespace {

std::unordered_map<std::type_index, MoneyReader>& Readers() {
  // Made at the first call and never destroyed, as registrations run during static initialization,
  // in no fixed order between files.
  static auto& readers = *new std::unordered_map<std::type_index, MoneyReader>;
  return readers;
}

}  // namespace

std::optional<Balance> Balance::Of(std::int64_t number, const std::string& text) {
  std::string digits = text;
  // "1,234,567" is parsed as 1234567, while the balance keeps the text as it came.
  std::erase_if(digits, [](unsigned char sign) { return std::ispunct(sign) || std::isspace(sign); });
  if (auto coins = Decimal::Parse(digits)) return Balance{*coins, text};
  bool isTold = number > 0 && number < std::numeric_limits<std::int64_t>::max();
  return isTold ? std::optional(Balance{number}) : std::nullopt;
}

Balance Balance::With(const Decimal& others) const {
  if (text.empty() || others == coins) return {others, text};
  // "1,234" has 5 characters against 4 of "1234", so the new amount is grouped as well.
  bool isGrouped = text.size() > coins.ToText().size();
  return {others, isGrouped ? ToText(others, "N0") : others.ToText()};
}

Money Money::With(std::vector<Counted> others) const {
  Money all = *this;
  all.stocks = std::move(others);
  return all;
}

bool RegisterMoney(std::type_index record, MoneyReader reader) {
  // A second reader for the same type is dropped: the first stays, and the result is false.
  return Readers().emplace(record, std::move(reader)).second;
}

void TellMoney(const convertableObjects& answer, Road road, const convertableObjects* question,
               const std::weak_ptr<void>& receipt) {
  auto reader = Readers().find(typeid(answer));
  // An answer that carries an error tells nothing of coins, even if its type has a reader.
  if (reader == Readers().end() || !answer.error.value_or("").empty()) return;
  Guard("reading what an answer tells of coins", [&] {
    Money money = reader->second(answer, question);
    money.receipt = receipt;
    if (money.total || !money.won.empty() || !money.stocks.empty()) OnMoney(money, answer.answerOrder, road);
  });
}

}  // namespace objectLogic
