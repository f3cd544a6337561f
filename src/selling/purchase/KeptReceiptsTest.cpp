// Whose is a payment? Two players on two phones, with one account at the store, buy two things of one price and others,
// and the store says whatever stores say, in every order.
#include "selling/purchase/KeptReceipts.h"

#include <gtest/gtest.h>

#include "desk/game/Purchases.h"
#include "engine/scene/Game.h"

using desk::Json;

namespace {

// What may have become of an order, by all that was heard of it.
enum Fate : char {
  OnSheet = 's',    // the store's, which is up
  Waiting = 'w',    // for an approval, or for a store that says nothing
  BrokenOff = 'b',  // the game was closed over the sheet
  JustPaid = 'j',   // as the game was closed: the store tells it at the next start
  CalledOff = 'c',
  Refused = 'r',  // after it had waited; the server doesn't hear of that
  Paid = 'p'
};

struct Order {
  std::string id;
  int cents, player, phone;
};

struct Payment {
  int cents;
  std::string receipt, payload;
  bool isConfirmed = false;
};

class Shop {
 public:
  Shop() {
    for (int player : {0, 1}) _accounts[player]["guid"] = player;
  }

  // Tries all that can happen next, and after it all that can happen then.
  void Play(int steps) const {
    if (testing::Test::HasFailure()) return;
    if (steps == 0) return Finish();
    for (int cents : {499, 199}) {
      if (_running < 0 && _isServerHeard)
        Try(steps, fmt::format("buys for {}", cents), [=](Shop& shop) { shop.Buy(cents); });
      if (Can([&](int order, char fate) { return CanBePaid(order, fate, cents); }))
        Try(steps, fmt::format("{} are paid", cents), [=](Shop& shop) { shop.Pay(cents); });
      if (Can([&](int order, char fate) { return CanFail(order, fate, cents); }))
        Try(steps, fmt::format("{} fail", cents), [=](Shop& shop) { shop.Fail(cents); });
    }
    for (int named = 0; named < std::ssize(_orders); ++named)
      if (Can([&](int order, char fate) { return order == named && fate != Paid; }))
        Try(steps, fmt::format("order {} is paid", named),
            [=](Shop& shop) { shop.Pay(shop._orders[named].cents, named); });
    if (_running >= 0) Try(steps, "waits", [](Shop& shop) { shop.Wait(); });
    if (_orders.empty() || _hasJustStarted) return;
    if (_isServerHeard) Try(steps, "the server falls silent", [](Shop& shop) { shop._isServerHeard = false; });
    bool doesUnnamedWait =  // nobody could know that it belongs to the other phone
        std::ranges::any_of(_payments, [](auto& each) { return !each.isConfirmed && each.payload.empty(); });
    for (int phone : {0, 1})
      for (int player : {0, 1})
        if (phone == _phone || !doesUnnamedWait)
          Try(steps, fmt::format("player {} starts phone {}", player, phone),
              [=](Shop& shop) { shop.Start(phone, player); });
  }

 private:
  void Try(int steps, const std::string& what, auto happen) const {
    constexpr int TooOdd = 4;
    Shop next = *this;
    next._story += what + "; ";
    next._hasJustStarted = false;
    happen(next);
    if (LeastOdds(next._possible) >= TooOdd) return;
    next.ExpectTheLikeliest();
    next.Play(steps - 1);
  }

  // Whatever happened, in the end each payment has come.
  void Finish() const {
    Shop end = *this;
    for (int phone : {_phone, 1 - _phone})
      for (int player : {0, 1, 0}) end.Start(phone, player);
    end.ExpectTheLikeliest();
    EXPECT_TRUE(std::ranges::all_of(end._payments, &Payment::isConfirmed)) << _story;
    EXPECT_EQ(std::ranges::count_if(end._orders, [&](auto& order) { return end.IsDelivered(order); }),
              std::ssize(end._payments))
        << _story;
  }

  // ---- What happens, and what the game and the server do then

  void Buy(int cents) {
    const Json id = desk::PreCheck(Json::Object{{"IAP", desk::Product(cents)}}, _accounts[_player])["uniqID"];
    List().Keep({.player = _player, .productId = desk::ProductId(cents), .uniqID = id.Text()});
    _running = static_cast<int>(_orders.size());
    _orders.push_back({id.Text(), cents, _player, _phone});
    Become([](const std::string& fates, int odds, auto add) { add(fates + char(OnSheet), odds); });
  }
  void Wait() {
    List().Waits(RunningID());
    Become([this](auto& fates, int odds, auto add) { add(With(fates, _running, Waiting), odds); });
    _running = -1;
  }
  void Fail(int cents) {
    bool isOfRunning = IsRunning(cents);
    List().Forget(desk::ProductId(cents), isOfRunning ? RunningID() : "");
    if (isOfRunning)
      desk::CallOff(Json::Object{{"store_object", Json::Object{{"price", cents / 100.0}}}}, _accounts[_player]);
    Become([=, this](auto& fates, int odds, auto add) {
      for (int i = 0; i < std::ssize(_orders); ++i)
        if (CanFail(i, fates[i], cents))
          add(With(fates, i, isOfRunning ? CalledOff : Refused), odds + (isOfRunning && fates[i] == Waiting));
    });
    if (isOfRunning) _running = -1;
  }
  void Pay(int cents, int named = -1) {
    Become([=, this](auto& fates, int odds, auto add) {
      for (int i = 0; i < std::ssize(_orders); ++i)
        if (named < 0 ? CanBePaid(i, fates[i], cents) : i == named && fates[i] != Paid)
          add(With(fates, i, Paid), odds + OddsOfPaying(i, fates[i]));
    });
    std::string receipt = fmt::format("desk-receipt {} {}", desk::ProductId(cents), _payments.size());
    _payments.push_back({cents, receipt, named < 0 ? "" : _orders[named].id});
    Tell(_payments.back());
  }
  void Start(int phone, int player) {
    Become([this](auto& fates, int odds, auto add) {
      odds += static_cast<int>(std::ranges::count(fates, JustPaid));  // the store would have told of it by now
      if (_running < 0) return add(fates, odds);
      add(With(fates, _running, BrokenOff), odds);
      add(With(fates, _running, JustPaid), odds + 1);
    });
    _running = -1;
    _phone = phone;
    _player = player;
    _hasJustStarted = _isServerHeard = true;
    HandOff();
    for (auto& payment : _payments)
      if (!payment.isConfirmed) Tell(payment);
  }

  void Tell(Payment& payment) {
    auto purchase =
        List().Pay({.id = desk::ProductId(payment.cents), .receipt = payment.receipt, .payload = payment.payload},
                   RunningID(), _player);
    if (_running >= 0 && purchase.uniqID == RunningID()) _running = -1;
    if (purchase.isSettled && !purchase.isFromElsewhere) payment.isConfirmed = true;
    HandOff();
  }
  void HandOff() {
    if (!_isServerHeard) return;
    for (auto& kept : List().Of(_player)) {
      auto payment = std::ranges::find(_payments, kept.receipt, &Payment::receipt);
      const Json question = Json::Object{{"receipt", kept.receipt}, {"uniqID", kept.uniqID}};
      std::string id = desk::PurchaseOf(question, payment->cents, _accounts[_player]);
      bool isDelivered = !_accounts[_player]["purchases"][id].IsNull();
      if (isDelivered) desk::At(_accounts[_player]["purchases"], id + "/answer") = payment->receipt;
      payment->isConfirmed |= List().Settle(kept.receipt, _player, isDelivered);
    }
  }

  // ---- What anybody could know

  using Fates = std::map<std::string, int>;  // a letter for each order, and how odd it is that all that has happened

  void Become(auto change) {
    for (auto* all : {&_possible, &_believed})
      for (auto& [fates, odds] : std::exchange(*all, {}))
        change(fates, odds, [all](const std::string& next, int nextOdds) {
          auto [known, isNew] = all->emplace(next, nextOdds);
          known->second = std::min(known->second, nextOdds);
        });
  }
  static std::string With(std::string fates, int order, Fate fate) {
    fates[order] = fate;
    return fates;
  }
  static int LeastOdds(const Fates& all) {
    int least = INT_MAX;
    for (auto& [fates, odds] : all) least = std::min(least, odds);
    return least;
  }
  bool Can(auto happen) const {
    return std::ranges::any_of(_possible, [&](auto& each) {
      for (int i = 0; i < std::ssize(_orders); ++i)
        if (happen(i, each.first[i])) return true;
      return false;
    });
  }
  bool CanBePaid(int order, char fate, int cents) const {
    auto& [id, price, player, phone] = _orders[order];
    return price == cents && fate != Paid && (phone == _phone || player == _player);
  }
  bool CanFail(int order, char fate, int cents) const {
    auto& [id, price, player, phone] = _orders[order];
    return price == cents && phone == _phone && (fate == OnSheet || fate == Waiting);
  }
  int OddsOfPaying(int order, char fate) const {
    if (fate == CalledOff) return 3;
    if (fate == BrokenOff || fate == Refused || _orders[order].phone != _phone) return 2;
    return fate == Waiting && IsRunning(_orders[order].cents);
  }

  // No other orders are likelier to have been paid than those that were given. That can't be taken back, so from then
  // on it is believed: who learns later that it was wrong could not have known.
  void ExpectTheLikeliest() {
    std::string given;
    for (auto& order : _orders) given += IsDelivered(order) || IsKept(order) ? Paid : '-';
    if (std::ranges::count(given, Paid) < std::ssize(_payments)) {  // one has yet to find its player
      if (_payments.back().payload.empty()) _believed.clear();
      return;
    }
    if (_believed.empty()) return;
    const int least = LeastOdds(_believed);
    std::erase_if(_believed, [&](auto& each) {
      return !std::ranges::equal(each.first, given, [](char fate, char is) { return (fate == Paid) == (is == Paid); });
    });
    EXPECT_EQ(LeastOdds(_believed), least) << _story << "given: " << given;
  }
  bool IsDelivered(const Order& order) const {
    return !_accounts[order.player]["purchases"][order.id]["answer"].IsNull();
  }
  bool IsKept(const Order& order) const {  // for who paid it, and has yet to come back
    auto kept = _phones[order.phone].Of(order.player);
    return std::ranges::count(kept, order.id, &KeptReceipt::uniqID) > 0;
  }

  ReceiptList& List() { return _phones[_phone]; }
  std::string RunningID() const { return _running < 0 ? "" : _orders[_running].id; }
  bool IsRunning(int cents) const { return _running >= 0 && _orders[_running].cents == cents; }

  std::array<ReceiptList, 2> _phones;
  mutable std::array<desk::Player, 2> _accounts{desk::Player(""), desk::Player("")};
  std::vector<Order> _orders;
  std::vector<Payment> _payments;
  Fates _possible{{"", 0}}, _believed = _possible;
  int _phone = 0, _player = 0, _running = -1;
  bool _hasJustStarted = false, _isServerHeard = true;
  std::string _story;
};

TEST(KeptReceiptsTest, EachPaymentComesOnceToWhoPaidAsWhatWasPaidWhereAnybodyCouldKnow) {
  engine::TestGame game;
  Shop().Play(6);
}

}  // namespace
