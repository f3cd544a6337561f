// What an answer tells of the player's coins, and of all else that is counted. Each record that tells of them says so
// beside its registration:
//
//   REGISTER_RECORD(VoraCoinsWin);
//   REGISTER_MONEY(VoraCoinsWin, {.total = Balance::Of(it.totalVoraCoins, it.voraCoinsStr), .won =
//   {it.voraCoinsAdded}});
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/basics/Decimal.h"
#include "records/convertableObjects.h"

namespace objectLogic {

struct Message;

// One that has outgrown the number comes as a text, and is shown as one.
struct Balance {
  Decimal coins;
  std::string text;

  static std::optional<Balance> Of(std::int64_t number, const std::string& text = {});  // none: neither tells one
  Balance With(const Decimal& others) const;                                            // written like this one
};

// Whatever else the player has some of, and the server counts.
enum class Stock { VipPoints, Cookies, Juice, MazeKeys, MapKeys };

struct Counted {
  Stock stock;
  std::int64_t total = 0;
  std::int64_t change = 0;  // what came or went; 0: that is not told
};

struct Money {
  std::optional<Balance> total;  // with all that was won; none: only a change is told
  std::vector<Decimal> won;      // in the order in which it is shown; empty: it is not told
  int levelAt = -1;              // which of these is a new level's, told wherever the player is by then
  Decimal paid;                  // before that, as a bet
  bool isOfMachine = false;      // it shows them once its reels and games are done
  bool isOfBonus = false;        // of such a game, which ends by telling their sum
  bool isShownAgain = false;     // by the server, until the player has seen it
  bool isOfLogin = false;        // nothing from before it counts
  std::int64_t tse = 0;          // of a spin, whose answer may come by both roads
  std::weak_ptr<void> receipt;   // while somebody holds on to it, the server would tell it again at the next start
  std::vector<Counted> stocks;   // beside the coins

  Money With(std::vector<Counted> others) const;
};

// Of prizes that come as messages, one after the other.
Money MoneyOf(const std::vector<Shared<Message>>& prizes);

// Whoever reads an answer tells what it says of coins, before anybody else hears of it.
enum class Road { Http, Socket };
inline Event<const Money&, const AnswerOrder&, Road> OnMoney;
void TellMoney(const convertableObjects& answer, Road road, const convertableObjects* question = nullptr,
               const std::weak_ptr<void>& receipt = {});

// ---- For REGISTER_MONEY ----

using MoneyReader = std::function<Money(const convertableObjects& answer, const convertableObjects* question)>;
bool RegisterMoney(std::type_index record, MoneyReader reader);

}  // namespace objectLogic

#define REGISTER_MONEY(Type, ...) REGISTER_MONEY_(Type, __COUNTER__, __VA_ARGS__)
#define REGISTER_MONEY_(Type, number, ...) REGISTER_MONEY__(Type, number, __VA_ARGS__)
#define REGISTER_MONEY__(Type, number, ...)                                                                            \
  [[maybe_unused]] static const bool moneyIsRegistered##number = ::objectLogic::RegisterMoney(                         \
      typeid(Type), [](const convertableObjects& answer, const convertableObjects* question) -> ::objectLogic::Money { \
        using namespace ::objectLogic;                                                                                 \
        [[maybe_unused]] const Type& it = static_cast<const Type&>(answer);                                            \
        return __VA_ARGS__;                                                                                            \
      })
