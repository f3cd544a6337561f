// Ready-made events for ClientEventsHandler::SendEvent.
#pragma once

#include "player/analytics/ClientEventsHandler.h"

// A new player's first steps.
struct FTUEEvents {
  // The first text of every event in this struct, so a change here renames the whole group in the
  // statistics.
  static constexpr const char* FTUE = "ftue";
  // Only declared here: a new event also needs its definition in GameEvents.cpp, or its use will
  // not link.
  static const GameEvent SignInImpressionEvent, GuestSignInClick, FBSignInClick, AppleSignInClick, PrivacySignInClick,
      TermsSignInClick, LoadedConfirm;
  static const GameEvent PrivacyImpression, PrivacyAcceptClick, PrivacyPrivacyClick, PrivacyTermsClick;
  static const GameEvent WelcomeCollectImpression, FirstSpinHelperImpression, FirstSpinHelperClick;
  static const GameEvent FirstBigWinImpression, FirstBigWinExitClick, FirstBigWinGreatClick;
  // Three chests with two stages, reveal and collect, each seen and clicked, make twelve events:
  // six here and six below.
  static const GameEvent Chest1RevealImpression, Chest2RevealImpression, Chest3RevealImpression, Chest1RevealClick,
      Chest2RevealClick, Chest3RevealClick;
  static const GameEvent Chest1CollectImpression, Chest2CollectImpression, Chest3CollectImpression, Chest1CollectClick,
      Chest2CollectClick, Chest3CollectClick;
  static const GameEvent NotificationImpression, NotificationExitClick, NotificationApproveClick;
  static const GameEvent FTUEMissionsImpression, FTUEMissionsExitClick;
};

// These are impressions only; no click on a win popup is defined here.
struct PopupEvents {
  static constexpr const char* ST1 = "popup";
  static const GameEvent BigWinImpression, MegaWinImpression, LegendaryWinImpression;
};

struct ChaseEvents {
  static const GameEvent SideButtonClickEvent;
  // Sends a copy of SideButtonClickEvent with the given id in its m_info.
  static void SendClickAnalyticsEvent(int id);
  static std::string GetChaseClientEventData(int id);
};

struct LeagueOfStarsEvents {
  // The star belongs to each name and not to the type, so a further constant in this list needs
  // its own.
  static constexpr const char *CHALLENGES = "challenge", *LEAGUE_CHALLENGES = "league_challenges";
  // To be sent through SendAnalyticsEvent below, which fills in m_info.
  static const GameEvent RankChartButtonClickEvent, PointsChartButtonClickEvent, InfoButtonClickEvent;
  static void SendAnalyticsEvent(GameEvent event);  // with the number of the running league
  static std::string GetLeagueOfStarsClientEventData();
};

struct SlotHuntEvents {
  static const GameEvent SideButtonClickEvent;
};

struct TournamentEvents {
  static constexpr const char* TOURNAMENT = "tournament";
  static const GameEvent PrizesClickEvent, SideButtonClickEvent;
};

// The words from which the adverts build theirs.
struct AdsEvents {
  // Texts only: unlike the structs above, this one holds no finished GameEvent, so the caller has
  // to put one together.
  static constexpr const char *ADS = "ads_monetization", *VIEW_COLLECT_POPUP = "view_collect_popup",
                              *APPLICABLE = "applicable", *VIEW_AD_POPUP = "view_ad_popup",
                              *VIEW_AD_STARTED = "view_ad_started", *VIEW_AD_COMPLETED = "view_ad_completed",
                              *COLLECT_REWARD = "collect_reward";
};
