/*
 * Holds the steps that several teams' screens share: showing logos, faces and counts, running
 * countdowns, and buying upgrades. A countdown keeps the id of its timer, so that starting it
 * again replaces the old one. After a purchase the team is fetched only when the prizes are gone,
 * and the answer goes to the caller or else to the service.
 */
#include "features/teams/TeamsLooks.h"

#include "core/TimeLeft.h"
#include "core/TimeText.h"
#include "core/log.h"
#include "features/teams/TeamsCommands.h"
#include "kit/AskUntilAnswered.h"
#include "player/prizes/IconsManager.h"
#include "player/prizes/ProfileButton.h"
#include "player/prizes/ProfileSpriteService.h"
#include "selling/purchase/FeatureStoreCommands.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

namespace Teams {
namespace {

constexpr std::chrono::hours SINGLE_DAY_HOURS{24};

// Exactly 24 hours still shows as a clock; only more than that shows as days.
std::string SeasonTimeText(TimeSpan left) {
  return left > SINGLE_DAY_HOURS ? TimeUtils::ToDaysLeftString(left) : TimeUtils::ToClockString(left);
}

// The action is taken by value because the coroutine suspends and would outlive a reference to the
// caller's argument.
Routine FetchAfterPrizes(Action<TeamsService::TeamAnswer> onTeam) {
  co_await Until([] { return PopupManager::GetCanvasChildCountByCanvasType(PopupType::Prizes) == 0; });
  auto take = [onTeam](TeamsService::TeamAnswer answer) {
    onTeam ? onTeam(answer) : Service().UpdateTeamsData(answer);
  };
  // Each attempt makes a new command, whose error handler reports back that it has failed.
  AskUntilAnswered([take](Action<> onFailed) {
    New<RefreshTeamCommand>()->WithResponseHandler(take).WithErrorHandler(onFailed).Execute();
  });
}

}  // namespace

void AfterPress(const Ref<Button>& button, Component* screen, Action<> deed) {
  button->SetInteractable(false);
  // The length of the press animation is the delay before the deed.
  After(Utils::DoPressAnimation(button), screen, deed);
}

void ShowLogo(const Ref<Image>& image, const std::string& teamLogoId) {
  image->SetSprite(IconsManager::Instance->GetTeamsSprite(TeamsSpriteTypes::TEAM_ICON, 0, teamLogoId));
}

void ShowFace(const Ref<Image>& image, int userId, const std::string& picture) {
  // Before the profile button exists, the player's own face is loaded like anyone else's.
  if (userId == TeamsModel::UserId() && ProfileButton::Instance)
    return image->SetSprite(ProfileButton::Instance->GetUserSprite());
  ProfileSpriteService::Instance().Show(picture, image);
}

void ShowCount(const Ref<Object>& badge, const Ref<Text>& label, int count) {
  badge->SetActive(count > 0);
  label->Set(ToText(count));
}

void CountUp(const Ref<Text>& label, std::int64_t from, std::int64_t to, double seconds) {
  // A tween still running on the label would overwrite the new numbers.
  Tweens::KillOf(label);
  label->Set(ToText(from, "N0"));
  if (from != to) Utils::TweenTextEffect(label, to, static_cast<float>(seconds), from);
}

float ShareDone(const TeamsTaskData& task) {
  // With num 5 and numLeft 2 the share is 1 - 2/5 = 0.6. A task with num 0 counts as not begun,
  // which also avoids dividing by zero.
  if (task.isComplete) return 1;  // a mate's last steps are not pushed
  return task.num > 0 ? 1 - static_cast<float>(task.numLeft) / static_cast<float>(task.num) : 0;
}

void CloseWithoutTeam(PopupBase* screen) {
  // The event may concern a mate, so the screen closes only if the player has no team left.
  Events().OnTeamMemberRemoved.AddListener({screen, [screen] {
                                              if (!Model().IsUserInTeam()) screen->ClosePopup();
                                            }});
}

// ---- Countdowns

void OnSeasonEnd(Component* screen, Action<> work) {
  // IsSeasonActive has checked the login data and the end date, so both can be dereferenced here.
  if (Model().IsSeasonActive())
    OnDate(Model().TeamsLoginData->seasonEndDate->Utc(DateTime::Unmarked::IsUtc), screen, std::move(work));
}

bool Countdown::Run(const TimerRequestData& request) {
  // The old timer goes first, even if the new request is then refused. A refused request doesn't
  // call its onTimerEnded.
  Stop();
  if (request.timeLeftInterval <= 1) return false;
  _timerGuid = TimerUtils::SetTimer(request);
  return true;
}

bool Countdown::RunToSeasonEnd(const std::string& name, const Ref<Text>& label, Action<> onEnded) {
  // Set before the start, so the text is right if Run refuses; otherwise the ticks replace it.
  label->Set("SEASON ENDED");
  auto end = [=] {
    label->Set("SEASON ENDED");
    onEnded();
  };
  return Run({.timerName = name,
              .timerType = TimerUtils::EVENT,
              .timeLeftInterval = Service().GetSeasonTimeLeft(),
              .text = label,
              .onTimerEnded = end,
              .includeDays = true,
              .onTimerTick = [=](TimeSpan left) { label->Set(SeasonTimeText(left)); },
              .pauseOnDisable = true,
              .amountOfTimeParams = 3});
}

// ---- Upgrades

bool IsBought(const PrizeMessage& message, AvailablePrizes upgrade) {
  return message && message->couponSource == PrizeMessageService::BUY_STORE_PRIZE && message->giftType == upgrade;
}

void WhenPrizesAreSeen(Action<TeamsService::TeamAnswer> onTeam) {
  FetchAfterPrizes(std::move(onTeam));
}

void BuyUpgrade(const Shared<Vora::FeatureStore::StoreObject>& item, const Ref<Button>& button,
                const std::string& logName) {
  // Off before anything else, so a second press can't buy twice. It comes back on only if the
  // payment fails, and stays off without an item.
  button->SetInteractable(false);
  if (!item) return;
  Action<PaymentStatus> onEnd = [=](PaymentStatus status) {
    bool isPaid = status == PaymentStatus::succeded;
    log::logMsg(LogLevel::Log, logName + (isPaid ? ": Payment SUCCEEDED!" : ": Payment FAILED!"));
    if (!isPaid && button) button->SetInteractable(true);
  };
  New<Vora::FeatureStore::PurchaseStoreItemCommand>()
      ->With(item)
      .With(onEnd)
      .SoldOnce()
      .WithStoreType(StoreType::buyStorePrize)
      .Execute();
}

}  // namespace Teams
