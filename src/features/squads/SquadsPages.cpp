/*
 * Fills two paged screens whose label texts carry marks such as {end_date}, and adds animation to
 * their page turns. SetPopup supplies the info screen and Init the tutorial, both by replacing
 * marks in the text the label holds at that moment. The paging itself stays with PageSwiperBase.
 */
#include "features/squads/SquadsPages.h"

#include "core/Replaced.h"
#include "records/GameState.h"
#include "records/User.h"

namespace Features::Squads::Popups {

REGISTER_COMPONENT(SquadsInfoPopup);
REGISTER_COMPONENT(SquadsTutorialPopup);

// The result goes back into the label, so a mark is used up: a second call for the same place
// finds nothing to replace.
void FillIn(Text& label, std::string_view place, const std::string& text) {
  label.Set(Replaced(label.Value(), place, text));
}

// A time without a zone mark is read as UTC, as the text then says. 14:30 comes out as 02:30 PM.
std::string DateAndTime(const DateTime& date) {
  UtcTime utc = date.Utc(DateTime::Unmarked::IsUtc);
  return "<color=#FFEA89>" + ToText(utc, "MM/dd/yyyy") + "<color=#FFFFFF> at <color=#FFEA89>" +
         ToText(utc, "hh:mm tt") + "<color=#FFFFFF> (UTC)";
}

// ---- The rules

void SquadsInfoPopup::OnStart() {
  BindData();
  _animator->SetTrigger("Start");
}

void SquadsInfoPopup::SetPopup(const SquadsCoreManager& manager) {
  auto& event = *manager.GetCurrentData();
  if (event.clientData && !event.clientData->eventName.empty())
    FillIn(*Slide1Text, "{event_name}", Capitals(event.clientData->eventName));
  FillIn(*Slide1Text, "{end_date}", DateAndTime(event.endDate));
  FillIn(*Slide2Text, "{squad_points}", ToText(event.minimalPointsRewardForBasicPrize, "N0"));
  if (!event.tasksList.empty()) {
    FillIn(*Slide3Text, "{squad_points}", ToText(event.tasksList.front().pointsReward, "N0"));
    FillIn(*Slide3Text, "{mission_text}", event.tasksList.front().text);
  }
  // An id that the manager has no sprite for keeps the image it already has.
  for (int id = 0; id < std::ssize(squadsImages); ++id)
    if (auto sprite = manager.GetSquadSpriteById(id)) squadsImages[id]->SetSprite(sprite);
}

// The trigger comes before the base call, while the test still speaks of the page that is being
// left.
void SquadsInfoPopup::OnClickNextScreen() {
  if (IsAbleToForNextScreen()) _animator->SetTrigger(NEXT_TRIGGER);
  PageSwiperBase::OnClickNextScreen();
}

void SquadsInfoPopup::OnClickPrevScreen() {
  if (IsAbleToForBackScreen()) _animator->SetTrigger(BACK_TRIGGER);
  PageSwiperBase::OnClickPrevScreen();
}

void SquadsInfoPopup::OnClickedClose() {
  _animator->SetTrigger("End");
  After(_animator->ClipLength("Popup_Info_Outro"), this, [this] { GetObject().Destroy(); });
}

// ---- The first visit

void SquadsTutorialPopup::Init(const std::string& eventName, const std::string& mission) {
  BindData();
  if (!Part1Text) return;
  FillIn(*Part1Text, "{event_name}", Capitals(eventName));
  FillIn(*Part1Text, "{mission}", mission);
  FillIn(*Part1Text, "{user_name}", GameState::user->fname);
}

// The old page gets one second for its End animation before the next one shows. _turning drops
// clicks in that second, which would otherwise turn a further page.
void SquadsTutorialPopup::OnClickNextScreen() {
  if (_turning) return;
  if (!IsAbleToForNextScreen()) return OnReachedLastPage();
  if (auto* page = GetScreenPartByType(_currentViewedPage); page && page->AnimatorParent)
    page->AnimatorParent->SetTrigger("End");
  _turning = After(1, this, [this] { TryShowNextScreen(); });
}

void SquadsTutorialPopup::OnReachedLastPage() {
  Tween::Fade(Get<FadeGroup>(), 0, 0.5).OnDone([this] { GetObject().Destroy(); });
}

}  // namespace Features::Squads::Popups
