// What the start-up asks of the rooms above the shell. Each of those rooms plugs its answers in.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/Hook.h"
#include "core/Names.h"
#include "records/login/LoginRecords.h"
#include "services/Analytics.h"
#include "ui/AnyData.h"

namespace engine {
class ScrollView;
}

namespace neighbours {

// ---- Who outside is told what ----

inline Hook<void(int service, bool isOn)> setAnalyticStatus;
inline Hook<void(const std::string& link)> openDynamicLink;  // it led the player into the game
inline Hook<std::optional<bool>()> areNotificationsAllowed;  // none: nobody knows yet
inline Hook<void(bool isOn, const Action<>& onApproved)> switchNotifications;

inline Hook<void(bool isProduction)> startAttribution;
inline Hook<void()> startPushService;
inline Hook<void(const objectLogic::loginCompleteResponse& login)> setAttributionParameters;
inline Hook<Shared<objectLogic::AttributionData>()> attributionOfInstallation;

inline Event<> onReturn;  // the game was away

// ---- A login ----

inline Hook<std::shared_ptr<void>()> coverScreen;  // for as long as the result lives

inline Hook<void(const Shared<objectLogic::DynamicPopup>& data)> initDynamicPopup;
inline Hook<void(const Shared<objectLogic::IAPstore>& catalogue)> initStore;
inline Hook<void()> checkSocialLogin;
inline Event<int, int> onGameGivenUp;   // a player's, for that of the account that is being connected
inline Event<int> onScratchCardAmount;  // the feature raises it

// ---- The lobby ----

struct LobbyTiles {
  Ref<ScrollView> SlotsScrollRect;
  Ref<Object> SlotsContainer;
};
inline Hook<LobbyTiles()> lobbyTiles;
inline Hook<bool()> isLobbySetUp;     // all tiles are there
inline Hook<void()> checkHeaderSale;  // the top bar's timed sale, and its coins
inline Event<> onManagersCameLate;    // the start went on without them: who lacks a section looks again

// ---- Steps of the start that belong to features ----

struct StartStep {
  const char* name;
  std::function<void()> run;  // none as long as there is no such feature
};
inline std::vector<StartStep> servicesToStart;  // once the server's design is there, in this order
inline Hook<bool()> hasStoreStarted;            // or failed to
inline Hook<void()> tellNewsFeed;               // that the start data is ready
// After the loading screen has gone:
inline Hook<void()> connectToLobby, openDailyBonus, checkForSquadEvent, startNotifications, checkForRetentionChest;
inline std::vector<StartStep> servicesToStartLater;  // after all of these, and with each new login
inline Hook<void(bool mayStart)> startAdverts;       // not before the player has agreed to the privacy policy
inline Hook<AnyData(std::int64_t coins)> welcomeGift;

}  // namespace neighbours
