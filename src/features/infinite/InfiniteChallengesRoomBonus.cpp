/*
 * Shows a free bonus either as a countdown or as a button, as the server's answer decides. Check
 * asks and Show draws the answer; the end of the countdown, a collected bonus and a refused one
 * all lead back to Check, so the component keeps no bonus state of its own.
 */
#include "features/infinite/InfiniteChallengesRoomBonus.h"

#include "core/NumberText.h"
#include "core/TimerUtils.h"
#include "features/infinite/InfiniteChallengesEvents.h"
#include "kit/AskUntilAnswered.h"
#include "kit/Collect.h"
#include "network/httpAPICommand.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "records/bonuses/TimedBonusRecords.h"

namespace Features::InfiniteChallenges {

REGISTER_COMPONENT(InfiniteChallengesRoomBonus);

namespace {

constexpr const char* BONUS_REQUEST_NAME = "InfiChallengesBonus";

// Checking and collecting send the same body and differ in the endpoint. Each request gets a new
// object.
auto Question() {
  return std::make_shared<objectLogic::BonusRequest>(BONUS_REQUEST_NAME);
}

}  // namespace

void InfiniteChallengesRoomBonus::OnStart() {
  RoomBonusCollectButton->OnPress.Add(this, &InfiniteChallengesRoomBonus::CollectBonus);
  Check();
}

void InfiniteChallengesRoomBonus::Check() {
  // Clears the old countdown and hides the button first, so nothing outdated can be pressed while
  // the question is open.
  RoomBonusTimerText->Set("");
  RoomBonusCollectButton->GetObject().SetActive(false);
  AskUntilAnswered({this, [this](Action<> askAgain) {
                      // A failed question hides the whole component and asks again. Show makes it
                      // visible once an answer comes, and the player sees no network popup in
                      // between.
                      auto hide = [this, askAgain] {
                        GetObject().SetActive(false);
                        askAgain();
                      };
                      Collect<InfiChallengesBonusResponse>({.endpoint = httpAPICommand::CHECK_USER_BONUS_INFI,
                                                            .body = Question(),
                                                            .type = http::requestType::Regular,
                                                            .showsNetworkPopups = false,
                                                            .onCollected = {this, &InfiniteChallengesRoomBonus::Show},
                                                            .onFailed = {this, hide}});
                    }});
}

void InfiniteChallengesRoomBonus::Show(std::shared_ptr<InfiChallengesBonusResponse> bonus) {
  GetObject().SetActive(true);
  RoomBonusRewardText->Set(Utils::ToNumberFormatted(bonus->reward, 3));
  // A timeLeft of 0 or less shows the button and ends there; from 1 upwards the button stays
  // hidden and the timer runs.
  RoomBonusCollectButton->GetObject().SetActive(bonus->timeLeft < 1);
  RoomBonusCollectButton->SetInteractable(true);
  if (bonus->timeLeft < 1) return;
  TimerUtils::SetTimer({.timerName = "InfiniteChallenges Room Bonus",
                        .timerType = TimerUtils::SHORT,
                        .timeLeftInterval = bonus->timeLeft,
                        .text = RoomBonusTimerText,
                        .onTimerEnded = {this, &InfiniteChallengesRoomBonus::Check},
                        .includeDays = true,
                        .pauseOnDisable = true});
}

void InfiniteChallengesRoomBonus::CollectBonus() {
  using Answer = std::shared_ptr<InfiChallengesCollectBonusResponse>;
  ClientEventsHandler::SendEvent(InfiniteChallengesEvents::FreebieClickEvent);
  // Captures the source of the flying coins but not the component, so paying does not depend on
  // this object still being there. The balance is set to the total in the answer, not raised by
  // the reward.
  auto pay = [from = Ref<Object>(CoinsParticles->GetObject())](Answer paid) {
    New<SetVoraCoinsCommand>()
        ->WithTotalVoraCoins(paid->userCoins)
        .WithVoraCoinsStr(paid->voraCoinsStr)
        .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from))
        .Execute();
  };
  auto celebrate = [this](Answer) {
    CoinsParticles->Play();
    Check();
  };
  // For a component that was closed before the answer: it looks up whichever one exists now and
  // refreshes that. If there is none, nothing happens.
  auto checkAgain = [] {
    if (auto reopened = World::FindFirst<InfiniteChallengesRoomBonus>()) reopened->Check();
  };
  Collect<InfiChallengesCollectBonusResponse>({.endpoint = httpAPICommand::COLLECT_USER_BONUS_INFI,
                                               .body = Question(),
                                               .buttons = {RoomBonusCollectButton},
                                               .pay = pay,
                                               .onCollected = {this, celebrate},
                                               .ifClosed = checkAgain,
                                               .onFailed = {this, &InfiniteChallengesRoomBonus::Check}});
}

}  // namespace Features::InfiniteChallenges
