// Adverts as real networks play them: the reward comes before, with or long after the end of the film, or never, the
// phone takes the film away, answers get lost, and the player leaves on the way. Each one that has a reward is paid
// once.
//
//   STORM_ROUNDS=1000 STORM_SEED=2 DESK_LINE=2 DESK_LINE_SLOW=3 build/bin/journeys --gtest_filter='AdvertStorm.*'
#include "desk/game/Wallet.h"
#include "engine/platform/OutsideServices.h"
#include "journeys/Journey.h"
#include "journeys/RandomHand.h"
#include "player/adverts/VoraAdsService.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

using desk::Fault;

namespace {

class AdvertStorm : public Journey {
 protected:
  static int Number(const char* setting, int usual) {
    return Setting(setting).empty() ? usual : std::stoi(Setting(setting));
  }

  void BeginRound() {
    server.Behave();
    EndRests();
    WaitUntil(
        "an advert",
        [] {
          VoraAdsService::Instance().RequestAdsFromServer();  // one that is under way may tell of the round before
          return VoraAdsService::Instance().CanWatchAd(AdSource::DynamicAds, false) &&
                 VoraAdsService::Instance().CanWatchAd(AdSource::LobbySideButton, false);
        },
        90);
  }

  void EndRests() {
    Player()["advertsRestUntil"] = {};
    VoraAdsService::Instance().RequestAdsFromServer();
  }

  void SpoilLine() {
    static const std::vector<Fault> faults{Fault::None(),       Fault::None(),   Fault::Delay(2),  Fault::Delay(12),
                                           Fault::Refusal(500), Fault::CutOff(), Fault::Silence(), Fault::Refusal(401)};
    for (const char* endpoint : {"vorastore/collect_ads_placement", "vorastore/get_ads_item"})
      for (int times = hand.Below(3); times > 0; --times) server.Misbehave(endpoint, hand.OneOf(faults).Times(1));
  }

  // What it was, for whoever has to find out. A reward that is late may look like a reason to watch another film.
  std::string Watch() {
    bool isSideButton = hand.Sometimes(2);
    pay = isSideButton ? 30'000'000 : 20'000'000;
    std::string deeds = WatchAt(isSideButton);
    if (hand.Sometimes(2)) deeds += "; then " + WatchAt(isSideButton);
    return deeds;
  }

  std::string WatchAt(bool isSideButton) {
    using enum DeskAdvert;
    static const std::vector<DeskAdvert> networks{Play, Play, RewardEarly, RewardLate, RewardLate, NoReward, NoEnd};
    static const std::vector<double> delays{0, 0.1, 1, 5, 40};
    auto network = hand.OneOf(networks);
    double late = hand.OneOf(delays);
    SetDeskAdverts(network, late);
    isSideButton ? hand.TapNamed("WatchAdSideButton/Button") : GameUtils::OpenGameActionByType(BtnActionType::OPEN_AD);
    std::string deeds = fmt::format("{} {} late, {}", int(network), late, isSideButton ? "side button" : "link");
    Run(1.5);
    if (hand.Sometimes(8)) {
      hand.TapNamed("closeAdvert");
      return deeds + ", closed";
    }
    Run(3);
    if (hand.Sometimes(3)) {
      double away = hand.Sometimes(2) ? 30 : 700;
      TakeBreak(away);
      deeds += fmt::format(", a break of {}", away);
    } else if (hand.Sometimes(4)) {
      MakeWayForTapped();
      deeds += ", cleared";
    }
    return deeds;
  }

  void FindBack() {
    for (double end = Clock::Steady() + 180, quietSince = Clock::Steady(); Clock::Steady() < end; Run(0.5)) {
      bool isQuiet = IsInLobby() && PopupManager::CheckForPopupsCount() == 0 && NamesOfPopups().empty() &&
                     WatchedAdverts::Of(GameState::user->guid).empty() && !GameManager::BlockPauseTimeOut;
      if (!isQuiet) quietSince = Clock::Steady();
      if (Clock::Steady() > quietSince + 45) return;  // as late as a reward may come
      for (const char* button : {"panel/_collectButton", "panel/answer"}) hand.TapNamed(button);
      if (hand.Sometimes(60)) EndRests();
    }
  }

  std::int64_t pay = 0;  // of the last one
  RandomHand hand{game, static_cast<std::uint64_t>(Number("STORM_SEED", 1))};
};

TEST_F(AdvertStorm, EachOneThatWasWatchedIsPaidOnce) {
  Provoke("");
  mayLosePushes = true;
  Start(Veteran({"adverts"}));
  int rewards = 0, wrong = 0, all = 0;
  AdvertService::Get().OnRewarded.Add([&](auto, auto) { ++rewards; });
  for (int round = 0; round < Number("STORM_ROUNDS", 12); ++round) {
    BeginRound();
    auto before = desk::Coins(Player());
    rewards = 0;
    SpoilLine();
    auto deeds = Watch();
    FindBack();
    auto paid = desk::Coins(Player()) - before;
    all += rewards;
    bool isShown = ShownBalance() == desk::Balance(Player()).ToText();
    if (paid == rewards * pay && isShown && !GameManager::BlockPauseTimeOut) continue;
    ++wrong;
    fmt::print("Round {}: {} rewards, {} paid, shown {} of {}, after {}\n", round, rewards, paid, ShownBalance(),
               desk::Coins(Player()), deeds);
  }
  fmt::print("{} adverts were watched to their end\n", all);
  EXPECT_EQ(wrong, 0);
}

}  // namespace
