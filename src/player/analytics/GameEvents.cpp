/*
 * Defines the ready-made events and the few functions that send one with an id. The constants are
 * templates: a sender takes a copy, writes the id into m_info as JSON and hands the copy to
 * ClientEventsHandler, which adds the time. Events that need no id can be handed over as they are.
 */
#include "player/analytics/GameEvents.h"

#include "engine/records/Json.h"
#include "player/analytics/Neighbours.h"

using enum EventNameTypes;

namespace {

// The id is written as a number, not as a text: 12 gives an object whose event_id is 12.
std::string EventIdInfo(int id) {
  return engine::Json(engine::Json::Object{{"event_id", id}}).Write();
}

}  // namespace

// The texts go from the general to the particular, and the kind comes last; an event about a whole
// screen leaves out the third text. FTUE needs no prefix because the initialiser of a static
// member is looked up in the scope of its class, while click and impression come from the using
// enum above.
const GameEvent FTUEEvents::SignInImpressionEvent{FTUE, "signin", impression};
const GameEvent FTUEEvents::GuestSignInClick{FTUE, "signin", "guest", click};
const GameEvent FTUEEvents::FBSignInClick{FTUE, "signin", "fb", click};
const GameEvent FTUEEvents::AppleSignInClick{FTUE, "signin", "apple", click};
const GameEvent FTUEEvents::PrivacySignInClick{FTUE, "signin", "privacy", click};
const GameEvent FTUEEvents::TermsSignInClick{FTUE, "signin", "terms", click};
const GameEvent FTUEEvents::LoadedConfirm{FTUE, "loaded_assets", "loaded", impression};
// This and the next event have the same three texts, so only the kind tells the sight of the
// button from its press.
const GameEvent FTUEEvents::PrivacyImpression{FTUE, "privacy", "accept", impression};
const GameEvent FTUEEvents::PrivacyAcceptClick{FTUE, "privacy", "accept", click};
const GameEvent FTUEEvents::PrivacyPrivacyClick{FTUE, "privacy", "privacy", click};
const GameEvent FTUEEvents::PrivacyTermsClick{FTUE, "privacy", "terms", click};
const GameEvent FTUEEvents::WelcomeCollectImpression{FTUE, "welcome_bonus", "collect", impression};
const GameEvent FTUEEvents::FirstSpinHelperImpression{FTUE, "tutorial1", "first_spin", impression};
const GameEvent FTUEEvents::FirstSpinHelperClick{FTUE, "tutorial1", "first_spin", click};
const GameEvent FTUEEvents::FirstBigWinImpression{FTUE, "first_win", impression};
const GameEvent FTUEEvents::FirstBigWinExitClick{FTUE, "first_win", "exit", click};
const GameEvent FTUEEvents::FirstBigWinGreatClick{FTUE, "first_win", "great", click};
// The number of the chest is part of the second text, and the third tells the two stages apart:
// collect_box for the reveal, collect_reward for the collecting.
const GameEvent FTUEEvents::Chest1RevealImpression{FTUE, "retention_box1", "collect_box", impression};
const GameEvent FTUEEvents::Chest2RevealImpression{FTUE, "retention_box2", "collect_box", impression};
const GameEvent FTUEEvents::Chest3RevealImpression{FTUE, "retention_box3", "collect_box", impression};
const GameEvent FTUEEvents::Chest1RevealClick{FTUE, "retention_box1", "collect_box", click};
const GameEvent FTUEEvents::Chest2RevealClick{FTUE, "retention_box2", "collect_box", click};
const GameEvent FTUEEvents::Chest3RevealClick{FTUE, "retention_box3", "collect_box", click};
const GameEvent FTUEEvents::Chest1CollectImpression{FTUE, "retention_box1", "collect_reward", impression};
const GameEvent FTUEEvents::Chest2CollectImpression{FTUE, "retention_box2", "collect_reward", impression};
const GameEvent FTUEEvents::Chest3CollectImpression{FTUE, "retention_box3", "collect_reward", impression};
const GameEvent FTUEEvents::Chest1CollectClick{FTUE, "retention_box1", "collect_reward", click};
const GameEvent FTUEEvents::Chest2CollectClick{FTUE, "retention_box2", "collect_reward", click};
const GameEvent FTUEEvents::Chest3CollectClick{FTUE, "retention_box3", "collect_reward", click};
const GameEvent FTUEEvents::NotificationImpression{FTUE, "approve_notifications", impression};
const GameEvent FTUEEvents::NotificationExitClick{FTUE, "approve_notifications", "exit", click};
const GameEvent FTUEEvents::NotificationApproveClick{FTUE, "approve_notifications", "approve", click};
const GameEvent FTUEEvents::FTUEMissionsImpression{FTUE, "welcome_missions_popup", impression};
const GameEvent FTUEEvents::FTUEMissionsExitClick{FTUE, "welcome_missions_popup", "exit", click};

const GameEvent PopupEvents::BigWinImpression{ST1, "big_win", impression};
const GameEvent PopupEvents::MegaWinImpression{ST1, "mega_win", impression};
// The statistics receive the text dovededo_win; the member's name is known only to the code.
const GameEvent PopupEvents::LegendaryWinImpression{ST1, "dovededo_win", impression};

const GameEvent SlotHuntEvents::SideButtonClickEvent{"slot_hunt", "slot_hunt_widget", click};

const GameEvent TournamentEvents::PrizesClickEvent{TOURNAMENT, "view_rewards", click};
const GameEvent TournamentEvents::SideButtonClickEvent{TOURNAMENT, "tournament_widget", click};

// Shares its first text with the league's events below, so the second text, chase, is what
// separates them.
const GameEvent ChaseEvents::SideButtonClickEvent{"challenge", "chase", "chase_widget", click};

void ChaseEvents::SendClickAnalyticsEvent(int id) {
  // A copy, as the constant is shared by all presses and must stay without an id.
  GameEvent event = SideButtonClickEvent;
  event.m_info = GetChaseClientEventData(id);
  ClientEventsHandler::SendEvent(event);
}

std::string ChaseEvents::GetChaseClientEventData(int id) {
  return EventIdInfo(id);
}

// These three hold no event_id. They get it from SendAnalyticsEvent below, so handing them
// straight to ClientEventsHandler would send them without the league's number.
const GameEvent LeagueOfStarsEvents::RankChartButtonClickEvent{CHALLENGES, LEAGUE_CHALLENGES, "rank_chart", click};
const GameEvent LeagueOfStarsEvents::PointsChartButtonClickEvent{CHALLENGES, LEAGUE_CHALLENGES, "points_chart", click};
const GameEvent LeagueOfStarsEvents::InfoButtonClickEvent{CHALLENGES, LEAGUE_CHALLENGES, "general_info", click};

// Takes the event by value and so may change it; an m_info that the caller has set is overwritten.
void LeagueOfStarsEvents::SendAnalyticsEvent(GameEvent event) {
  event.m_info = GetLeagueOfStarsClientEventData();
  ClientEventsHandler::SendEvent(event);
}

std::string LeagueOfStarsEvents::GetLeagueOfStarsClientEventData() {
  // The number is asked for at each call and not kept, so an event carries the league that runs
  // when it is sent.
  return EventIdInfo(neighbours::leagueCounter());
}
