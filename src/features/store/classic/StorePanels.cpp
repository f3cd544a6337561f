/*
 * Draws three panels around the store's offers from the player's record in GameState: club and VIP
 * rank, the timed coin bonus, and the punch card. Each panel is drawn by its Show, which must run
 * before the panel means anything. The VIP panel then waits for the server's ranks and animates
 * towards them, and the bonus panel draws itself again whenever the bonus service reports a change
 * or a collection succeeds. The punch card redraws its marks on request and its remaining time by
 * a timer.
 */
#include "features/store/classic/StorePanels.h"

#include "core/NumberText.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "kit/Collect.h"
#include "network/httpAPICommand.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/balance/StoreBonusService.h"
#include "player/prizes/IconsManager.h"
#include "player/vip/VipPointsService.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/User.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(StoreVipPanel);
REGISTER_COMPONENT(StoreBonusPanel);
REGISTER_COMPONENT(StorePunchPanel);

// ---- VIP

void StoreVipPanel::Show() {
  // Platinum has no club index of its own here: the flag in PlayState overrides the club and picks
  // the fourth sprite.
  constexpr size_t Platinum = 3;
  auto club = GameState::user->club ? GameState::user->club->clubEnum() : Vora::Clubs::ClubType::NONE;
  size_t badge = PlayState::isInPlatinumClub ? Platinum : Vora::Clubs::ClubInfo::GetCurrentIndexByClub(club);
  // An index past the end of the sprites clears the badge instead of reading beyond the list.
  ClubButton->SetSprite(badge < ClubsSprites.size() ? ClubsSprites[badge] : nullptr);
  VipTooltip.Bind();
  // Empties the bar before the ranks are asked for, so that the answer fills it from zero. A later
  // Refresh skips this and moves on from where the bar stands.
  updateLevelFill(0);
  Refresh();
}

void StoreVipPanel::Refresh() {
  // The rank known locally shows at once; the answer to the request below may replace it.
  VipIconImage->SetSprite(VipPointsService::GetCurrentVipRankSprite());
  StoreWidgets::AskForVipRanks({this, &StoreVipPanel::VipDataResponse});
}

void StoreVipPanel::VipDataResponse(const objectLogic::VipRoot& ranks) {
  VipIconImage->SetSprite(IconsManager::Instance->GetVipBadgeIconByIndex(ranks.currentVipRank->id));  // a new one, too
  // The highest rank has no next goal, so it gets a full bar without an edge and returns before
  // any counting starts.
  if (ranks.currentVipRank->id == StoreWidgets::HighestVipRank) {
    VipProgressionText->Set("Master Level!");
    StoreWidgets::TellOfHighestRank(VipTooltip);
    VipProgressbarEdge->SetActive(false);
    return updateLevelFill(1);
  }
  // The goal is one point past the end of the current rank. With 400 points and a rank that ends
  // at 999, the goal is 1000: the text runs to "600 TO GO" and the bar to 0.4.
  After(0.5, this, [this, points = ranks.vipPoints, target = ranks.currentVipRank->toVipPoints + 1] {
    TweenVipProgression(points, target);
  });
}

void StoreVipPanel::TweenVipProgression(std::int64_t points, std::int64_t target) {
  // Keeps the division below from a goal of zero, and leaves text and bar as they were.
  if (target <= 0) return;
  // Counts from the number last shown, which each step stores, so a second refresh goes on from
  // there instead of starting over at zero.
  Tween::Number(this, _pointsToGo, target - points, 1.5, [this](std::int64_t toGo) {
    _pointsToGo = toGo;
    VipProgressionText->Set(ToText(toGo, "N0") + " TO GO");
  });
  Tween::Value(this, VipProgressbarFillAmount->Fill(), static_cast<double>(points) / target, 1.5,
               [this](double share) { updateLevelFill(share); });
}

void StoreVipPanel::updateLevelFill(double share) {
  VipProgressbarFillAmount->SetFill(static_cast<float>(share));
  // Puts the edge at the end of the filled part, measured from the middle of the bar: at a width
  // of 200, a fill of 0 gives -100, 0.5 gives 0 and 0.75 gives 50.
  VipProgressbarEdge->place.SetLocalX((VipProgressbarFillAmount->Fill() - 0.5f) *
                                      VipProgressbarFillAmount->GetPlace().Width());
}

// ---- The bonus

void StoreBonusPanel::OnEnabled() {
  BonusButton->OnPress.AddOnly(this, &StoreBonusPanel::CollectBonus);
  // A change in the service leads back to Show, which decides anew whether the panel is visible
  // and what it says.
  StoreBonusService::Instance().OnStoreBonusChange.AddSingle({this, &StoreBonusPanel::Show});
}

void StoreBonusPanel::Show() {
  constexpr int Marks = 5;
  auto bonus = GameState::user->storeBonus;
  // No bonus, or one worth nothing, hides the whole panel. The return below also keeps the later
  // lines from reading a missing bonus.
  GetObject().SetActive(bonus && bonus->totalWin > 0);
  if (!GetObject().IsActive()) return;

  auto& service = StoreBonusService::Instance();
  // Either the button with its amount shows, or the amount with the time left; the texts of the
  // waiting state are emptied when the bonus is ready. The time is the one at this call.
  bool isReady = service.StoreBonusReady();
  std::string amount = Utils::ToNumberFormatted(bonus->totalWin, 2);
  BonusCounterArray->Show(bonus->count, Marks);
  BonusButton->GetObject().SetActive(isReady);
  ButtonBonusAmountText->Set(amount);
  BonusAmountText->Set(isReady ? "" : amount + "<size=100%> COINS <color=#fff>in:");
  BonusAmountTimerText->Set(isReady ? "" : TimerUtils::GetShortTimerFormat(service.TimeLeftToCollect(), false));
}

void StoreBonusPanel::CollectBonus() {
  using Bonus = std::shared_ptr<objectLogic::StoreBonusResponse>;
  // Captures the button and not the panel, so paying needs nothing of the panel itself. The new
  // bonus must be stored before celebrate runs, because Show reads it back from GameState.
  auto pay = [button = Ref<Object>(BonusButton->GetObject())](Bonus next) {
    GameState::user->updateStoreBonus(next);
    New<SetVoraCoinsCommand>()
        ->WithTotalVoraCoins(next->totalVoraCoins)
        .WithVoraCoinsStr(next->voraCoinsStr)
        .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(button))
        .Execute();
  };
  auto celebrate = [this](Bonus) {
    if (HourlyBonusCollectClip) Utils::PlaySound("storeBonus", {}, HourlyBonusCollectClip);
    BonusButton->SetInteractable(true);
    Show();
  };
  Collect<objectLogic::StoreBonusResponse>(
      {.endpoint = httpAPICommand::COLLECT_STORE_BONUS,
       .buttons = {BonusButton},
       .pay = pay,
       .onCollected = {this, celebrate},
       .failureTexts = {.transport = "CoinsStoreController: Error Collecting Store bonus. ex: "}});
}

// ---- The punch card

void StorePunchPanel::Show() {
  auto card = GameState::user->punches;
  // The card may be null here: the needed number still comes from PunchRow, and the count below
  // falls back to 0.
  punchesCountText->Set(
      fmt::format("Buy <color=#ffea89>{0} <color=#ffffff>get <color=#ffea89>1 for FREE", PunchRow::Needed(card)));
  PurchaseCardInfoButton->OnPress.Add(this, &StorePunchPanel::ShowInfo);
  PurchaseCardPanelCloseButton->OnPress.Add(this, &StorePunchPanel::HideInfo);
  UpdatePunchesCard(card ? card->counter : 0);
  // Only cards from version 2 on get the countdown; for older ones the time text is left alone.
  if (card && card->version >= 2) Every({.every = 1}, this, {this, &StorePunchPanel::ShowTimeLeft});
}

void StorePunchPanel::UpdatePunchesCard(int punched) {
  int needed = PunchRow::Needed(GameState::user->punches);
  PunchesObjects->Show(punched, needed);
  // The free reward lights up once the marks reach the needed number, and any lower count sends it
  // back.
  BigFreeRewardObject->SetTrigger(punched >= needed ? "Activate" : "Reset");
}

// A card that was paid out makes way for one without a date.
void StorePunchPanel::ShowTimeLeft() {
  auto reset = DateTime::Parse(GameState::user->punches->resetDate);
  // A date that can't be parsed counts as no time left. Below one second the plain text shows, so
  // 999 ms gives no countdown and 1000 ms does.
  std::chrono::milliseconds left(reset ? MillisecondsUntil(*reset) : 0);
  punchesTimeLeft->Set(left < std::chrono::seconds(1) ? "Complete to Win"
                                                      : TimeUtils::ToHoursString("Complete to Win  {}H {}M {}S", left));
}

void StorePunchPanel::ShowInfo() {
  // HideInfo switches the popup off after its outro, so it has to be on again before its animator
  // is given the trigger.
  PurchaseCardInfoPopup->GetObject().SetActive(true);
  PurchaseCardInfoPopup->SetTrigger("Start");
  PurchaseCardPanelCloseButton->SetInteractable(true);
}

void StorePunchPanel::HideInfo() {
  // Locked while the popup leaves, so that a second press can't start the outro again; ShowInfo
  // unlocks it.
  PurchaseCardPanelCloseButton->SetInteractable(false);
  PurchaseCardInfoPopup->SetTrigger("End");
  // The popup stays active for the length of its outro, since switching it off at once would cut
  // the animation.
  After(Utils::GetAnimationDuration(PurchaseCardInfoPopup, "Popup_FromTop_Outro"), this,
        [this] { PurchaseCardInfoPopup->GetObject().SetActive(false); });
}
