// The services of phones and other firms, played on a desk: each call is logged, each answer comes a moment later.
#include "engine/basics/FrameMeter.h"
#include "engine/basics/Guid.h"
#include "engine/content/Resources.h"
#include "engine/drawing/Renderer.h"
#include "engine/motion/Job.h"
#include "engine/platform/KeptFile.h"
#include "engine/platform/OutsideServices.h"
#include "engine/platform/Preferences.h"
#include "engine/records/Record.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

namespace engine {
namespace {

// Stands in for the store, adverts, attribution, analytics, notifications, social and sharing
// services on a desk. The MakeDesk functions at the end hand out one class for each, and the
// SetDesk functions change globals that those classes read while they work, so a test can steer a
// service that already runs. Answers that take time go through Later or After and reach the game
// by its own callback or an On event. Payments and the notification permission are kept in files
// and outlast a run. Timers hold a bare pointer to their service, which has to live until its last
// answer.
constexpr double Moment = 0.2;

// Returns before the answer runs, so callers meet the order of a real service: the asking code
// finishes first, and the callback finds what it set up.
void Later(Action<> answer) {
  After(Moment, nullptr, std::move(answer));
}

// Shared by every DeskStore and read only when a purchase is decided or told, not when it is
// begun.
DeskPurchase deskPurchases = DeskPurchase::Pay;
DeskStoreHabits deskStore;

// One that the game hasn't confirmed yet. Receipts are never written down in the clear.
struct DeskPayment {
  // The number is a fresh Guid for each order, which keeps two receipts for the same product
  // apart.
  std::string product, number, payload;
  std::int64_t approvedAt = 0;  // in seconds since 1970
  // Left out of the described members below, so it isn't part of the record: a payment read from
  // the file counts as untold.
  bool isTold = false;
  std::string Receipt() const { return fmt::format("desk-receipt {} {}", product, number); }
  BOOST_DESCRIBE_CLASS(DeskPayment, (), (product, number, payload, approvedAt), (), ())
};
REGISTER_RECORD(DeskPayment);

// A purchase runs from Buy through Refusal or TakeOrder to TellApproved, which raises OnPaid. The
// payment stays in the list and the file until Confirm gets its receipt, so one that the game
// never confirmed is offered again at the next Start.
class DeskStore : public StoreService {
 public:
  DeskStore() {
    if (auto file = KeptFile::Read(File()); !file.empty()) ReadRecord(file, _payments);
  }
  void Start(std::vector<StoreProduct> wanted, Action<bool, const std::string&> ready) override {
    _products = std::move(wanted);
    for (auto& product : _products) {
      // Takes the digits at the id's end as cents: in "vora_499" the last other character is at 4,
      // so reading starts at 5 and gives 499, or "4.99". An id without such digits leaves an empty
      // text and costs 0.00; one of digits alone is read whole, since npos + 1 is 0.
      int cents = std::atoi(product.id.c_str() + product.id.find_last_not_of("0123456789") + 1);  // "vora_499"
      product.isAvailable = true;
      product.currency = "USD";
      product.price = fmt::format("{}.{:02}", cents / 100, cents % 100);
      product.priceText = "$" + product.price;
    }
    // The game hears that the store is ready before it hears of old payments. Clearing isTold lets
    // a second Start tell the unconfirmed ones again.
    Later([this, ready] {
      ready(true, "");
      for (auto& payment : _payments) payment.isTold = false;
      TellApproved();
    });
  }
  std::vector<StoreProduct> Products() const override {
    // Works on a copy, so receipts never stick to the stored products: once a payment is
    // confirmed, the next call shows none for it. If a product has several payments, the last
    // one's receipt stands.
    auto products = _products;
    for (auto& payment : _payments)
      for (auto& product : products)
        if (product.id == payment.product) product.receipt = payment.Receipt();
    return products;
  }
  void Buy(const std::string& productId, const std::string& payload) override {
    Console::Log("Desk store: buying {}", productId);
    auto sheet = Object::Copy(Resources::LoadTemplate("DeskStore"), World::Scenes().front()->Root());
    auto product = std::ranges::find(_products, productId, &StoreProduct::id);
    bool isKnown = product != _products.end();
    // An unknown product still gets its sheet, without a price set here, and fails as Unavailable
    // when the wait is over.
    if (isKnown) sheet->FindDeep("price")->Get<Text>()->Set(product->priceText);
    // The outcome is chosen at the end of the wait, so a SetDeskPurchases call made while the
    // sheet is up still counts. The sheet is tested first because it may be gone by then.
    After(SecondsToPay, nullptr, [this, productId, payload, sheet, isKnown] {
      if (sheet) sheet->Destroy();
      if (auto refusal = isKnown ? Refusal(productId) : std::optional(PurchaseFailure::Unavailable))
        OnFailed.Raise(productId, *refusal);
      else
        TakeOrder(productId, deskStore.forgetsPayload ? "" : payload);
    });
  }
  void Confirm(const std::string& receipt) override {
    // A receipt that matches nothing removes nothing, so confirming twice does no harm.
    std::erase_if(_payments, [&](auto& payment) { return payment.Receipt() == receipt; });
    Save();
  }

 private:
  static constexpr double SecondsToPay = 1.5, SecondsBetweenLooks = 1;

  static std::string File() { return Files::DataFolder() + "desk_store"; }
  static std::int64_t Now() {
    // Wall-clock time, since approvedAt is compared with it again after a restart. An order that
    // waits goes on ripening while the game is closed.
    return std::chrono::floor<std::chrono::seconds>(Clock::Utc()).time_since_epoch().count();
  }
  void Save() { KeptFile::Write(File(), WriteRecord(_payments)); }

  // Empty means that the order may go ahead. The player's cancelling and the declined payment are
  // looked at before the duplicate, so those settings win even when the product already has an
  // unconfirmed payment.
  std::optional<PurchaseFailure> Refusal(const std::string& productId) const {
    if (deskPurchases == DeskPurchase::Cancel) return PurchaseFailure::Cancelled;
    if (deskPurchases == DeskPurchase::Decline) return PurchaseFailure::Declined;
    if (deskStore.refusesSecondOrder && std::ranges::count(_payments, productId, &DeskPayment::product) > 0)
      return PurchaseFailure::Duplicate;
    return {};
  }

  void TakeOrder(const std::string& productId, const std::string& payload) {
    double wait = deskStore.secondsToApprove;
    // Any wait at all is announced first, even one that never ends. Such an order is then dropped
    // without being kept, so nothing about it follows, not even after a restart.
    if (wait != 0) OnWaiting.Raise(productId);
    if (wait == DeskStoreHabits::Never) return;
    // The wait loses its fraction: 90.7 becomes 90 seconds from now. With a wait of 0 the payment
    // is due at once, and TellApproved below raises OnPaid within this same call.
    _payments.push_back({productId, Guid::New().ToText(), payload, Now() + static_cast<std::int64_t>(wait)});
    // Written before anyone is told, so the payment is on file even if the game stops while
    // handling OnPaid.
    Save();
    TellApproved();
  }

  // Gathers first and raises afterwards, because a handler may call Confirm, which erases from
  // _payments and would break a loop over it.
  void TellApproved() {
    std::vector<StoreProduct> paid;
    // The exchange marks a payment as told in the same step that picks it, and runs only for one
    // that is due. Those still waiting keep false and are looked at again.
    for (auto& payment : _payments)
      if (payment.approvedAt <= Now() && !std::exchange(payment.isTold, true))
        paid.push_back({.id = payment.product, .receipt = payment.Receipt(), .payload = payment.payload});
    // At most one look is pending, however often this is called. It is planned before the handlers
    // run, so an order made inside one replaces it instead of adding a second.
    _nextLook.Kill();
    if (std::ranges::count(_payments, false, &DeskPayment::isTold) > 0)
      _nextLook = After(SecondsBetweenLooks, nullptr, [this] { TellApproved(); });
    for (auto& payment : paid) {
      OnPaid.Raise(payment);
      // The repeat carries its own copy and comes even if the game has confirmed the payment in
      // between, which tries out whether the game gives the goods only once.
      if (deskStore.tellsTwice) Later([this, payment] { OnPaid.Raise(payment); });
    }
  }

  std::vector<StoreProduct> _products;
  std::vector<DeskPayment> _payments;
  Job _nextLook;
};

DeskAdvert deskAdverts = DeskAdvert::Play;
double secondsOfLateReward = 0;

// An advert goes from Load into _ready, and Show takes it out again, so each showing needs a load
// of its own. Loading the same unit twice before showing it still gives one.
class DeskAdverts : public AdvertService {
 public:
  void Start(const std::string&, const std::string&, bool, Action<> ready) override { Later(ready); }
  void Load(AdvertKind kind, const std::string& unit) override {
    Later([this, kind, unit] {
      // The setting is read when the answer is due. A failed load leaves _ready alone, so a unit
      // loaded earlier stays ready.
      if (deskAdverts == DeskAdvert::FailToLoad) return OnLoadFailed.Raise(kind, unit);
      _ready.insert({kind, unit});
      OnLoaded.Raise(kind, unit);
    });
  }
  bool IsReady(AdvertKind kind, const std::string& unit) const override { return _ready.contains({kind, unit}); }
  void Show(AdvertKind kind, const std::string& unit) override {
    // The erase comes first and so happens even when the showing is set to fail: the advert is
    // used up either way. Failure is told a moment later, while OnShown is raised before Show
    // returns.
    if (!_ready.erase({kind, unit}) || deskAdverts == DeskAdvert::FailToShow)
      return Later([this, kind, unit] { OnShowFailed.Raise(kind, unit); });
    Console::Log("Desk adverts: showing {}", unit);
    Play(kind, unit);
    OnShown.Raise(kind, unit);
  }
  void ShowDebugger() override { Console::Log("Desk adverts: {} are loaded", _ready.size()); }

 private:
  static constexpr int Seconds = 3;

  // Who closes it before its end gets no reward.
  void Play(AdvertKind kind, const std::string& unit) {
    auto screen = Object::Copy(Resources::LoadTemplate("DeskAdvert"), World::Scenes().front()->Root());
    // The close button and the timer at the end share this, so OnHidden is raised in the same way
    // for both.
    auto hide = [this, screen, kind, unit] {
      screen->Destroy();
      OnHidden.Raise(kind, unit);
    };
    screen->FindDeep("closeAdvert")->Get<Button>()->OnPress.Add(hide);
    // Timers at 0, 1 and 2 seconds write 3, 2 and 1.
    for (int second = 0; second < Seconds; ++second)
      After(second, screen, [=] { screen->FindDeep("countdown")->Get<Text>()->Set(std::to_string(Seconds - second)); });
    // Here the screen leaves at its end without OnHidden and no reward is planned. Pressing the
    // close button still raises OnHidden.
    if (deskAdverts == DeskAdvert::NoEnd) {
      After(Seconds, screen, [screen] { screen->Destroy(); });
      return;
    }
    if (kind == AdvertKind::Rewarded) GrantReward(screen, unit);
    After(Seconds, screen, hide);
  }

  void GrantReward(const Ref<Object>& screen, const std::string& unit) {
    // By default the reward falls due with the advert's end at 3 seconds, and RewardEarly brings
    // it to 1. RewardLate starts a second wait at the end, free of the screen: with 5 seconds
    // late, the advert goes at 3 and the reward comes at 8, after OnHidden. The lateness is copied
    // as the advert begins, so later changes don't touch it.
    auto grant = [this, unit] { OnRewarded.Raise(AdvertKind::Rewarded, unit); };
    if (deskAdverts == DeskAdvert::NoReward) return;
    if (deskAdverts == DeskAdvert::RewardLate)
      After(Seconds, screen, [=, late = secondsOfLateReward] { After(late, nullptr, grant); });
    else
      After(deskAdverts == DeskAdvert::RewardEarly ? 1 : Seconds, screen, grant);
  }

  std::set<std::pair<AdvertKind, std::string>> _ready;
};

// Only tracked events leave a trace, by their token in the log. The settings and parameters are
// taken and dropped, and the two questions get fixed answers.
class DeskAttribution : public AttributionService {
 public:
  void Start(const Settings&) override {}
  void SetEnabled(bool) override {}
  void Track(const AttributionEvent& event) override { Console::Log("Desk attribution: {}", event.token); }
  void AddGlobalCallbackParameter(const std::string&, const std::string&) override {}
  void AddGlobalPartnerParameter(const std::string&, const std::string&) override {}
  void ResetGlobalParameters() override {}
  void SetPushToken(const std::string&) override {}
  void AskForDeviceId(Action<const std::string&> answer) override {
    Later([answer] { answer("desk-device"); });
  }
  Json Attribution() const override { return Json::Object{{"network", "Organic"}}; }
};

class DeskAnalytics : public AnalyticsService {
 public:
  void Start(Action<bool> ready) override {
    Later([ready] { ready(true); });
  }
  // Logs the name alone; the values are dropped.
  void Track(const std::string& event, const Values&) override { Console::Log("Desk analytics: {}", event); }
  void SetUser(const std::string&, const Values&) override {}
  void SetCrashKey(const std::string&, const std::string&) override {}
  void MakeLink(const std::string& address, Action<const std::string&> answer) override {
    // The address itself serves as the link, so it can be followed without a link service.
    Later([address, answer] { answer(address); });
  }
};

// The phone's own: it outlasts the game's preferences.
std::string PermissionFile() {
  return Files::DataFolder() + "desk_permission";
}

// Outside the class, so that DeskNotificationsPlanned can read it without a service at hand. All
// DeskNotifications share it.
std::vector<LocalNotification> plannedNotifications;

class DeskNotifications : public NotificationService {
 public:
  void StartPush(const std::string&, bool) override {
    Later([this] {
      // Stored before the event, so a handler that calls Subscription() finds the new one.
      _subscription = {"desk-push-token", "desk-subscriber"};
      OnSubscriptionChanged.Raise({}, _subscription);
    });
  }
  void SetPushConsent(bool) override {}
  void SetPushConsentRequired(bool) override {}
  PushSubscription Subscription() const override { return _subscription; }
  void LogIn(const std::string&) override {}
  void AddTag(const std::string&, const std::string&) override {}
  void AddOutcome(const std::string& name) override { Console::Log("Desk push service: {}", name); }

  Permission GetPermission() const override {
    // The file holds the enum's number, so renumbering Permission would change what kept files
    // mean. An empty text reads as 0.
    return static_cast<Permission>(std::atoi(KeptFile::Read(PermissionFile()).c_str()));
  }
  void AskPermission(const std::string&, Action<Permission> answer) override {
    Later([this, answer] {
      // A lasting refusal is answered without asking or raising the event. Anything else turns
      // into Allowed, and is written first so that GetPermission agrees inside both callbacks.
      if (GetPermission() == Permission::DeniedForGood) return answer(Permission::DeniedForGood);
      SetDeskPermission(Permission::Allowed);
      answer(Permission::Allowed);
      OnPermissionChanged.Raise(Permission::Allowed);
    });
  }
  void AddChannel(const NotificationChannel&) override {}
  void Schedule(const LocalNotification& notification) override {
    Console::Log("Desk notifications: \"{}\" is planned", notification.title);
    // The data serves as the key: planning again with the same data replaces the earlier
    // notification and moves it to the end.
    std::erase_if(plannedNotifications, [&](auto& planned) { return planned.data == notification.data; });
    plannedNotifications.push_back(notification);
  }
  void CancelPlanned() override { plannedNotifications.clear(); }
  std::string LaunchedFrom() const override { return {}; }

 private:
  PushSubscription _subscription;
};

class DeskSocial : public SocialService {
 public:
  void Start(Action<bool> ready) override {
    Later([ready] { ready(true); });
  }
  bool IsLoggedIn() const override { return _loggedIn; }
  void LogIn(Action<SocialOutcome, const SocialAccount&> done) override {
    Later([this, done] {
      // Set before the callback, so IsLoggedIn is already true inside it. AskForAccount hands out
      // the same account without logging in.
      _loggedIn = true;
      done(SocialOutcome::Done, DeskFriend());
    });
  }
  void AskForAccount(Action<SocialOutcome, const SocialAccount&> answer) override {
    Later([answer] { answer(SocialOutcome::Done, DeskFriend()); });
  }
  void LogOut() override { _loggedIn = false; }
  void AskForFriends(Action<const std::vector<SocialAccount>&> answer) override {
    Later([answer] { answer({}); });
  }
  void Invite(const std::string&, Action<bool> done) override {
    Later([done] { done(true); });
  }
  void PlatformSignIn(Action<SocialOutcome, const SocialAccount&> done) override {
    Later([done] { done(SocialOutcome::NotSupported, {}); });
  }

 private:
  static SocialAccount DeskFriend() {
    return {
        .id = "desk-friend", .name = "Desk Player", .token = "desk-token", .firstName = "Desk", .lastName = "Player"};
  }
  bool _loggedIn = false;
};

class DeskShare : public ShareService {
 public:
  void Share(const std::string& title, const std::string& text, const std::string&, Action<bool> done) override {
    constexpr double SecondsToRead = 3;
    Console::Log("Desk share: {}", title);
    auto sheet = Object::Copy(Resources::LoadTemplate("DeskShare"), World::Scenes().front()->Root());
    sheet->FindDeep("words")->Get<Text>()->Set(text);
    After(SecondsToRead, sheet, [sheet] { sheet->Destroy(); });
    // Success is reported after a moment, while the sheet stays up for its 3 seconds.
    Later([done] { done(true); });
  }
  // The desk's gallery holds one picture: that of the screen. A phone's has its pictures ready.
  static bool SaveScreen(const std::string& file) {
    // Lives until the function returns and so spans the saving of the picture.
    FrameMeter::Stretch gallery(FrameMeter::Work::NotOurs);
    return Renderer::SavePicture(file);
  }
  void PickPicture(Action<const std::string&> path) override {
    // An empty path tells the game that no picture came.
    Later([path, file = Files::DataFolder() + "screenshot.png"] { path(SaveScreen(file) ? file : ""); });
  }
  void AskForReview(Action<bool> prepared) override {
    Later([prepared] { prepared(true); });
  }
  void ShowReview(Action<bool> done) override {
    Console::Log("Desk review: shown");
    Later([done] { done(true); });
  }
};

}  // namespace

// Replaces both settings as a whole. Payments already taken keep their approval time.
void SetDeskPurchases(DeskPurchase answer, DeskStoreHabits habits) {
  deskPurchases = answer;
  deskStore = habits;
}

void SetDeskAdverts(DeskAdvert behaviour, double secondsLate) {
  deskAdverts = behaviour;
  secondsOfLateReward = secondsLate;
}

void SetDeskPermission(Permission permission) {
  // Writes the file only and raises no event; AskPermission does that itself. Services read the
  // file at each question, so they see the change at once.
  KeptFile::Write(PermissionFile(), std::to_string(static_cast<int>(permission)));
}

const std::vector<LocalNotification>& DeskNotificationsPlanned() {
  // The live list, not a copy: later Schedule and CancelPlanned calls change what the caller
  // holds.
  return plannedNotifications;
}

std::shared_ptr<StoreService> StoreService::MakeDesk() {
  // Kept payments are read here, but the products and the telling wait for Start.
  return std::make_shared<DeskStore>();
}
std::shared_ptr<AdvertService> AdvertService::MakeDesk() {
  return std::make_shared<DeskAdverts>();
}
std::shared_ptr<AttributionService> AttributionService::MakeDesk() {
  return std::make_shared<DeskAttribution>();
}
std::shared_ptr<AnalyticsService> AnalyticsService::MakeDesk() {
  return std::make_shared<DeskAnalytics>();
}
std::shared_ptr<NotificationService> NotificationService::MakeDesk() {
  return std::make_shared<DeskNotifications>();
}
std::shared_ptr<SocialService> SocialService::MakeDesk() {
  return std::make_shared<DeskSocial>();
}
std::shared_ptr<ShareService> ShareService::MakeDesk() {
  return std::make_shared<DeskShare>();
}

}  // namespace engine
