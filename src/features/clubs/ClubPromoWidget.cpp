/*
 * Shows a card with the progress towards a club, or the time left of a bought one, and hides it
 * after fifteen seconds, on a scene change or on a press. The animator's "Show" flag is the record
 * of whether the card is open. Showing and hiding both pass through SetShown, which keeps that
 * flag, the touches, the hanging sign and the hide timer in step.
 */
#include "features/clubs/ClubPromoWidget.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "features/clubs/BoughtClub.h"
#include "features/clubs/ClubCommands.h"
#include "features/clubs/PlatinumClubService.h"
#include "features/clubs/PlatinumCommands.h"
#include "records/ShownScene.h"
#include "ui/widgets/HangingSign.h"

namespace Vora::Clubs {

REGISTER_COMPONENT(ClubPromoWidget);

void ClubPromoWidget::OnStart() {
  ShownScene::MovedScene.Add(this, [this](auto&) { HideClubPromo(); });
}

bool ClubPromoWidget::IsShowingClubWidget() const {
  return Get<Animator>()->GetBool("Show");
}

void ClubPromoWidget::ShowClubPromo(ClubType type, float progress) {
  constexpr double SecondsShown = 15;
  if (IsShowingClubWidget()) return;
  _shown = type;
  // A bought club has no progress to tell, so its time left replaces the bar and the label.
  bool isBought = HasBoughtClub() && type == ClubType::TRILLIONAIRE;
  _timeLeft->SetActive(isBought);
  for (auto& field : _clubFields) field.label->SetActive(field.club == type && !isBought);
  _bar->SetActive(!isBought);
  // Rounded, then clamped: 0.426 reads 43%, and 1.2 reads 100%.
  _progressLabel->Set(Format("{0}%", static_cast<int>(std::clamp(std::nearbyint(progress * 100), 0.f, 100.f))));
  _progressFill->SetFill(progress);
  SetShown(true);
  // Has to follow SetShown, which kills _runningJob and would end this timer at once.
  _runningJob = After(SecondsShown, this, {this, &ClubPromoWidget::HideClubPromo});
}

void ClubPromoWidget::HideClubPromo() {
  SetShown(false);
}

void ClubPromoWidget::SetShown(bool isShown) {
  _runningJob.Kill();
  if (isShown) _card->GetObject().SetActive(true);
  _card->takesTouches = isShown;
  Get<Animator>()->SetBool("Show", isShown);
  isShown ? HangingSign::StayAt(_card->GetObject()) : HangingSign::GoOn(_card->GetObject());
}

void ClubPromoWidget::OnWidgetBannerPressed() {
  IsShowingClubWidget() ? HideClubPromo() : New<ShowClubPromoWidgetCommand>()->Execute();
}

void ClubPromoWidget::OpenBenefits() {
  auto platinum = PlatinumClubService::PlatinumClubData();
  // A bought trillionaire club also reaches the last branch below, and gets its own benefits page.
  auto next = _shown == ClubType::MILLIONAIRE ? ClubType::BILLIONAIRE : ClubType::TRILLIONAIRE;
  if (_shown == ClubType::TRILLIONAIRE && !HasBoughtClub())
    New<OpenPlatinumBenefitsPopupCommand>()->With(platinum).Execute();
  else if (_shown == ClubType::PLATINUM)
    New<OpenPlatinumMainPopupCommand>()->With(platinum).Execute();
  else
    New<OpenClubBenefitsPopupCommand>()->With(SHOW_POPUP_STATE::ADD_AND_SHOW).With(next).Execute();
  HideClubPromo();
}

}  // namespace Vora::Clubs
