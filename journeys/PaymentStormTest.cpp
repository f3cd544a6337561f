// Payments as real stores treat them: approved late or never, told twice, without the purchase that they belong to,
// while answers get lost, the program is killed and started anew, and the game is installed again. In the end all that
// was paid has been delivered, once.
//
// For a long evening: STORM_LIVES=100 STORM_SEED=7 journeys --gtest_filter='*PaymentStorm*/OverHttp'. The same seed
// plays the same game; DESK_LINE_SLOW=1 slows the line, JOURNEY_LOG=1 tells every deed.
#include "desk/game/Purchases.h"
#include "journeys/Life.h"
#include "journeys/RandomHand.h"
#include "records/User.h"
#include "records/slots/FortuneWheelRecords.h"
#include "records/store/Catalogue.h"
#include "records/store/PiggyBank.h"
#include "selling/purchase/Buy.h"
#include "selling/purchase/IAPManager.h"
#include "selling/purchase/KeptReceipts.h"
#include "selling/purchase/PurchasePopup.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

using desk::Fault;
namespace files = std::filesystem;

namespace {

// Frames of a quarter second keep long lives short to compute: ten seconds of play take 40 frames.
constexpr double LongFrame = 0.25, Minute = 60, Hour = 3600, Day = 24 * Hour;
constexpr int PurchasesOfLife = 25;

// An unset or empty setting gives the usual number. Text that doesn't begin with a number makes
// std::stoi throw, which fails the test.
int NumberSetting(const char* name, int usual) {
  return Journey::Setting(name).empty() ? usual : std::stoi(Journey::Setting(name));
}

// A line break at the end adds no empty line: "a\nb\n" gives two lines. The number of entries is
// therefore the number of notes.
std::vector<std::string> LinesOf(const std::string& file) {
  std::vector<std::string> lines;
  std::istringstream text(Files::Read(file));
  for (std::string line; std::getline(text, line);) lines.push_back(line);
  return lines;
}

// One run of the program on a folder that all lives share. What is paid and what is delivered is
// written to files there, because the object is gone when its life ends while the count goes on
// over all of them.
class PayersLife : public Life {
 public:
  PayersLife(const std::string& folder, bool isBySocket, int seed, int life)
      : Life(folder), _hand(game, 1000 * seed + life) {
    auto& casino = Prepare(Veteran(isBySocket ? std::set<std::string>{"buy by socket"} : std::set<std::string>{}));
    casino.OnNews("purchase", [this](const Json& news, auto&) { Note("delivered", news["type"].Text()); });
    StoreService::Get().OnPaid.Add([this](const StoreProduct& payment) { Note("paid", payment.receipt); });
  }

  void Play() {
    // The phone's files go before Start reads them. The server's record stays, so open payments
    // have to be found again without what the phone had kept.
    if (_hand.Sometimes(5))  // a new phone
      for (auto* file : {"protected", "preferences.json"}) Files::Delete(Files::DataFolder() + file);
    Start();
    for (int purchase = 0; purchase < PurchasesOfLife; ++purchase) {
      ChooseWeather();
      BuySomething();
      if (_hand.Sometimes(PurchasesOfLife))
        game.Run(_hand.Below(60) / 10.0, LongFrame);
      else
        Live(4 + _hand.Below(25));
      if (_hand.Sometimes(6)) Leave();
    }
  }

  void SettleAll() {
    // Three days are more than the longest approval time of two days, so whatever will ever be
    // approved is approved now.
    game.Time().Pass(3 * Day);
    Start();
    // Settled means that the game keeps no receipt for this player and that no product in the
    // store still carries one.
    auto isSettled = [] {
      return KeptReceipts::Of(GameState::user->guid).empty() &&
             std::ranges::all_of(StoreService::Get().Products(), &std::string::empty, &StoreProduct::receipt);
    };
    for (int i = 0; i < 200 && !isSettled(); ++i) Live(10);
    EXPECT_TRUE(isSettled()) << "a payment stays open for ever";
    Live(20);
    TakeBreak(Hour);
    // Live would tap the popup away that is looked for here, so the game runs without a hand.
    game.Run(30, LongFrame);
    EXPECT_FALSE(PurchasePopup::OnScreen()) << "what is settled is shown as new";
    Live(60);
    ExpectServersBalance();
  }

 private:
  void Note(const std::string& file, const std::string& line) { Files::Append(_folder + file, line + "\n"); }

  void ChooseWeather() {
    // Zero stands four times among the nine, so that approval at once is drawn more often than
    // each of the other times.
    static constexpr std::array Approvals{
        0.0, 0.0, 0.0, 0.0, 5.0, 5 * Minute, 5 * Hour, 2 * Day, DeskStoreHabits::Never};
    auto answer = static_cast<DeskPurchase>(_hand.Sometimes(5) ? _hand.Below(3) : 0);
    SetDeskPurchases(answer, {.secondsToApprove = _hand.OneOf(Approvals),
                              .tellsTwice = _hand.Sometimes(3),
                              .forgetsPayload = _hand.Sometimes(2),
                              .refusesSecondOrder = _hand.Sometimes(3)});
    // The faults of the last purchase are cleared before new ones are set; they would pile up
    // otherwise.
    server.Behave();
    const std::vector<Fault> faults{Fault::Delay(8), Fault::Delay(40), Fault::Refusal(500), Fault::Refusal(400),
                                    Fault::Broken(), Fault::CutOff(),  Fault::Silence(),    Fault::LostSockets()};
    for (auto* name : {"verify_purchase_request", "excute_recipt"})
      if (_hand.Sometimes(3))
        for (auto* way : {"payment/", "", "unity_"})
          server.Misbehave(way + std::string(name), _hand.OneOf(faults).Times(1 + _hand.Below(6)));
  }

  void BuySomething() {
    using Start = std::function<bool(IAPManager&)>;
    // The flag tells Buy whether the thing is sold only once at a time. Each entry looks up its
    // goods when it is called, so nothing from an earlier login is held.
    const std::vector<std::pair<Start, bool>> things{
        {[](IAPManager& store) { return store.buyStoreCoins(store.iAPstore->coinsPackage.at(0)); }, false},
        {[](IAPManager& store) { return store.buyStoreCoins(store.iAPstore->coinsPackage.at(1)); }, false},
        {[](IAPManager& store) { return store.BuyNewScratchCard(1); }, false},
        {[](IAPManager& store) { return store.buyPiggy(GameState::user->piggyBank); }, true},
        {[](IAPManager& store) { return store.buyDailyFortuneWheelPremium(); }, true},
        {[](IAPManager& store) {
           auto wheel = Shared<objectLogic::WOF>::New();
           wheel->wheelType = 1;
           return store.buyWOF(wheel);
         },
         true}};
    auto& [start, isSoldOnce] = _hand.OneOf(things);
    if (GameManager::iAPManager) Buy({.start = start, .isSoldOnce = isSoldOnce});
  }

  void Live(double seconds) {
    for (double end = Clock::Steady() + seconds; Clock::Steady() < end; game.Run(1, LongFrame))
      for (auto* button : {"collect", "PurchasePopupObject/Button"}) _hand.TapNamed(button);
  }

  void Leave() {
    static constexpr std::array Breaks{Minute, 11 * Minute, 5 * Hour, 26 * Hour};
    TakeBreak(_hand.OneOf(Breaks));
    game.Run(10, LongFrame);
  }

  RandomHand _hand;
};

struct Road {
  // The name becomes the end of the test's name, so it may hold only letters, digits and
  // underscores.
  const char* name;
  bool isBySocket;
  friend void PrintTo(const Road& road, std::ostream* out) { *out << road.name; }
};

class PaymentStorm : public testing::TestWithParam<Road> {
 protected:
  ~PaymentStorm() override { files::remove_all(folder); }

  void PlayLife(void (PayersLife::*course)(), int number) {
    SCOPED_TRACE(fmt::format("seed {}, life {}", seed, number));
    ::PlayLife<PayersLife>([&] { return std::make_unique<PayersLife>(folder, GetParam().isBySocket, seed, number); },
                           [course](PayersLife& life) { (life.*course)(); });
  }

  const int seed = NumberSetting("STORM_SEED", 1);
  // The process number keeps runs apart that go on at the same time. File names are simply
  // appended, so the slash at the end is needed.
  const std::string folder = (files::temp_directory_path() / fmt::format("payment_storm_{}/", getpid())).string();
};

TEST_P(PaymentStorm, DeliversEachPaymentOnce) {
  files::create_directories(folder + "phone");
  int lives = NumberSetting("STORM_LIVES", 3);
  for (int life = 0; life < lives; ++life) PlayLife(&PayersLife::Play, life);
  PlayLife(&PayersLife::SettleAll, lives);

  // A payment may be told twice, so the set holds each receipt once, while deliveries are counted
  // line by line. With A, A and B told, there are two payments; they must have paid for two
  // different purchases, and a third delivery would be one too many.
  auto told = LinesOf(folder + "paid");
  std::set<std::string> payments(told.begin(), told.end()), purchases;
  desk::Player player(folder + "player");
  for (auto& [receipt, purchase] : player["receipts"].Members())
    if (payments.contains(receipt)) purchases.insert(purchase.Text());
  auto delivered = LinesOf(folder + "delivered").size();
  fmt::print("{} payments, told {} times; they paid for {} purchases, and {} were delivered\n", payments.size(),
             told.size(), purchases.size(), delivered);
  EXPECT_GT(payments.size(), 0u);
  EXPECT_EQ(purchases.size(), payments.size());
  EXPECT_EQ(delivered, payments.size());
}
INSTANTIATE_TEST_SUITE_P(Roads, PaymentStorm, testing::Values(Road{"OverHttp", false}, Road{"OverTheSocket", true}),
                         testing::PrintToStringParamName());

}  // namespace
