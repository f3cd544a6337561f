// What phones offer and other firms run: the game reaches each through a small interface. On a desk a stand-in logs the
// call and answers a moment later, as on a phone.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/basics/Action.h"
#include "engine/basics/Clock.h"
#include "engine/records/Json.h"

namespace engine {

// Where the one implementation of a service is kept: StoreService::Get().Buy(...).
template <class Service>
class Replaceable {
 public:
  static Service& Get() {
    if (!Current()) Current() = Service::MakeDesk();
    return *Current();
  }
  static void Replace(std::shared_ptr<Service> service) { Current() = std::move(service); }

 private:
  static std::shared_ptr<Service>& Current() {
    static std::shared_ptr<Service> current;
    return current;
  }
};

using Values = std::map<std::string, std::string>;

// ---- The platform's store

struct StoreProduct {
  std::string id;
  bool isConsumable = true;
  bool isAvailable = false;
  std::string priceText;  // "$4.99"
  std::string currency;   // ISO code
  std::string price;      // exact decimal text
  std::string receipt;    // of a purchase that was paid but not confirmed yet
  std::string payload;    // what Buy() was told about it, where the platform gives that back
  Values storeIds;        // by the name of a store, where it knows the product under another id
};

enum class PurchaseFailure { Cancelled, Unavailable, Declined, Duplicate, Unknown };

// A receipt belongs to one payment, and names it. The store may tell of a payment late, more than once, on another of
// the player's phones, and without the payload.
class StoreService : public Replaceable<StoreService> {
 public:
  virtual ~StoreService() = default;
  virtual void Start(std::vector<StoreProduct> wanted, Action<bool, const std::string&> ready) = 0;  // or the reason
  virtual std::vector<StoreProduct> Products() const = 0;
  virtual void Buy(const std::string& productId, const std::string& payload) = 0;
  virtual void Confirm(const std::string& receipt) = 0;  // until then it is handed over at every start
  Event<const StoreProduct&> OnPaid;
  Event<const std::string&> OnWaiting;  // for somebody's approval: OnPaid comes later, or never
  Event<const std::string&, PurchaseFailure> OnFailed;
  static std::shared_ptr<StoreService> MakeDesk();
};

// How the desk's store answers the next purchases. Its payments outlast the game, as on a phone.
enum class DeskPurchase { Pay, Cancel, Decline };
struct DeskStoreHabits {
  static constexpr double Never = -1;
  double secondsToApprove = 0;  // by a parent
  bool tellsTwice = false, forgetsPayload = false;
  bool refusesSecondOrder = false;  // of a product, until the first one is confirmed
};
void SetDeskPurchases(DeskPurchase answer, DeskStoreHabits habits = {});

// ---- Adverts

enum class AdvertKind { Rewarded, Interstitial };

class AdvertService : public Replaceable<AdvertService> {
 public:
  virtual ~AdvertService() = default;
  virtual void Start(const std::string& key, const std::string& userId, bool consent, Action<> ready) = 0;
  virtual void Load(AdvertKind kind, const std::string& unit) = 0;
  virtual bool IsReady(AdvertKind kind, const std::string& unit) const = 0;
  virtual void Show(AdvertKind kind, const std::string& unit) = 0;
  virtual void ShowDebugger() = 0;
  Event<AdvertKind, const std::string&> OnLoaded, OnLoadFailed, OnShown, OnShowFailed, OnRewarded, OnHidden;
  static std::shared_ptr<AdvertService> MakeDesk();
};

// How the desk's adverts behave from now on. One that plays is the template "DeskAdvert", which counts down. Real
// networks tell of the reward in the middle of the film or some time after it, or forget it, and a phone may take the
// screen away without a word of its end.
enum class DeskAdvert { Play, FailToLoad, FailToShow, RewardEarly, RewardLate, NoReward, NoEnd };
void SetDeskAdverts(DeskAdvert behaviour, double secondsLate = 2);

// ---- Who wants to know what players do

using Parameters = std::vector<std::pair<std::string, std::string>>;

struct AttributionEvent {
  struct Revenue {
    double amount;
    std::string currency;
  };
  std::string token;
  std::optional<Revenue> revenue;
  std::string callbackId, transactionId;  // empty: none
  Parameters callbackParameters, partnerParameters;
};

class AttributionService : public Replaceable<AttributionService> {
 public:
  struct Settings {
    std::string token;
    bool isSandbox = false, isSilent = false;
  };
  virtual ~AttributionService() = default;
  virtual void Start(const Settings& settings) = 0;
  virtual void SetEnabled(bool enabled) = 0;
  virtual void Track(const AttributionEvent& event) = 0;
  // They go along with every later event.
  virtual void AddGlobalCallbackParameter(const std::string& key, const std::string& value) = 0;
  virtual void AddGlobalPartnerParameter(const std::string& key, const std::string& value) = 0;
  virtual void ResetGlobalParameters() = 0;
  virtual void SetPushToken(const std::string& token) = 0;
  virtual void AskForDeviceId(Action<const std::string&> answer) = 0;
  virtual Json Attribution() const = 0;  // where this installation came from; null while that is unknown
  Event<const Json&> OnAttributionChanged;
  static std::shared_ptr<AttributionService> MakeDesk();
};

class AnalyticsService : public Replaceable<AnalyticsService> {
 public:
  virtual ~AnalyticsService() = default;
  virtual void Start(Action<bool> ready) = 0;
  virtual void Track(const std::string& event, const Values& values) = 0;
  virtual void SetUser(const std::string& id, const Values& properties) = 0;
  virtual void SetCrashKey(const std::string& key, const std::string& value) = 0;
  virtual void MakeLink(const std::string& address, Action<const std::string&> answer) = 0;  // nothing when it fails
  Event<const std::string&> OnLinkOpened;
  static std::shared_ptr<AnalyticsService> MakeDesk();
};

// ---- Notifications

BOOST_DEFINE_ENUM_CLASS(Permission, NotRequested, Allowed, Denied, DeniedForGood, Pending, Blocked)

struct LocalNotification {
  std::string title, text, channel, smallIcon, largeIcon, data;
  UtcTime at;
};

struct NotificationChannel {
  std::string id, name, description;
  bool isImportant = false;
};

struct PushSubscription {
  std::string token, id;  // empty: there is none yet
};

// Its events are raised on the game's thread, wherever the service itself runs.
class NotificationService : public Replaceable<NotificationService> {
 public:
  virtual ~NotificationService() = default;

  // The push service.
  virtual void StartPush(const std::string& key, bool showsAlerts) = 0;
  virtual void SetPushConsent(bool given) = 0;
  virtual void SetPushConsentRequired(bool required) = 0;
  virtual PushSubscription Subscription() const = 0;
  virtual void LogIn(const std::string& externalId) = 0;
  virtual void AddTag(const std::string& key, const std::string& value) = 0;
  virtual void AddOutcome(const std::string& name) = 0;
  Event<const Values&> OnPushClicked, OnPushInForeground;                         // with its extra data, if any
  Event<const PushSubscription&, const PushSubscription&> OnSubscriptionChanged;  // from, to

  // The phone.
  virtual Permission GetPermission() const = 0;
  virtual void AskPermission(const std::string& name, Action<Permission> answer) = 0;
  virtual void AddChannel(const NotificationChannel& channel) = 0;
  virtual void Schedule(const LocalNotification& notification) = 0;  // in place of a planned one with the same data
  virtual void CancelPlanned() = 0;
  virtual std::string LaunchedFrom() const = 0;  // the data of the notification that started the game
  Event<Permission> OnPermissionChanged;

  static std::shared_ptr<NotificationService> MakeDesk();
};

// What the desk's phone has allowed so far; it remembers that. Asked, it allows.
void SetDeskPermission(Permission permission);
const std::vector<LocalNotification>& DeskNotificationsPlanned();

// ---- Friends elsewhere

struct SocialAccount {
  std::string id, name, email, token, pictureAddress;
  std::string firstName, lastName;
  std::string error;  // why there is none, when the network has failed
};
enum class SocialOutcome { Done, Cancelled, Failed, NotSupported };

class SocialService : public Replaceable<SocialService> {
 public:
  virtual ~SocialService() = default;
  virtual void Start(Action<bool> ready) = 0;
  virtual bool IsLoggedIn() const = 0;
  virtual void LogIn(Action<SocialOutcome, const SocialAccount&> done) = 0;
  virtual void AskForAccount(Action<SocialOutcome, const SocialAccount&> answer) = 0;  // of who is logged in
  virtual void LogOut() = 0;
  virtual void EnableAdvertiserTracking() {}
  virtual void AskForFriends(Action<const std::vector<SocialAccount>&> answer) = 0;
  virtual void Invite(const std::string& text, Action<bool> done) = 0;
  // The platform's own sign-in, beside the network's.
  virtual void PlatformSignIn(Action<SocialOutcome, const SocialAccount&> done) = 0;
  Event<bool> OnGameCovered;  // by a window of the network's own; false: no more
  static std::shared_ptr<SocialService> MakeDesk();
};

// ---- Small things of the phone

class ShareService : public Replaceable<ShareService> {
 public:
  virtual ~ShareService() = default;
  virtual void Share(const std::string& title, const std::string& text, const std::string& target,
                     Action<bool> done) = 0;
  virtual void PickPicture(Action<const std::string&> path) = 0;  // nothing when cancelled
  virtual void AskForReview(Action<bool> prepared) = 0;
  virtual void ShowReview(Action<bool> done) = 0;
  static std::shared_ptr<ShareService> MakeDesk();
};

struct Mail {
  std::string server;  // all of these are settings, never built in
  int port = 587;
  std::string account, password;  // the account is the sender's address
  std::string to;                 // one address, or several with commas
  std::string subject, text;
};

// Sends through an SMTP server, and only over TLS.
class MailService : public Replaceable<MailService> {
 public:
  virtual ~MailService() = default;
  virtual void Send(const Mail& mail, Action<bool, const std::string&> done) = 0;  // or the reason
  static std::shared_ptr<MailService> MakeDesk();
};

}  // namespace engine
