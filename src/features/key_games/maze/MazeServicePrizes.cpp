// Prizes wait in the service until the screen has shown them, and then go down the prize chain.
#include "core/log.h"
#include "features/key_games/maze/MazeCommands.h"
#include "features/key_games/maze/MazeService.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/prizes/AvailablePrizes.h"
#include "ui/PopupManager.h"

namespace Features::Maze {

namespace {

// Null for a prize that belongs to no door, which is how the claim by door tells the two kinds
// apart.
MazeMessage* AsDoorPrize(const PrizeMessage& message) {
  return dynamic_cast<MazeMessage*>(message.Get());
}

}  // namespace

bool MazeService::CanHandle(const PrizeMessage& message) {
  return message->couponSource == COUPON_SOURCE || message->couponSource == "mini_game_picker_stage";
}

void MazeService::Handle(const PrizeMessage& message) {
  log::logMsg(LogLevel::Log, Format("MAZE : Received PrizeService Message From Coupon - {0} With GiftType - {1}",
                                    message->couponSource, NameOf(message->giftType)));
  Hold(message);
}

// Only coins are made into a message here.
void MazeService::HoldDoorPrize(const Maze::MazeStateData& answer, int doorIndex) {
  if (!answer.BringsCoinsOfDoor()) return;
  auto message = Shared<MazeMessage>::New();
  AvailablePrizesUtils::ConvertAvailablePrizesDataToMessage(answer.availablePrize, message);
  // Ties the coins to their door, so that a claim for another door leaves them waiting.
  message->DoorIndex = doorIndex;
  message->couponSource = COUPON_SOURCE;
  Hold(message);
}

// What comes after the screen has gone would wait for nobody.
void MazeService::Hold(const PrizeMessage& message) {
  // Pushed before the screen is looked for, since the claim takes the whole list: this prize goes
  // out together with any older ones still held.
  RewardedMessages.push_back(message);
  if (!PopupManager::IsPopupDisplaying(OpenMazeCommand::PopupName)) ClaimAnyRemainingRewards();
}

void MazeService::TakeBalance(const Maze::MazeStateData& answer) {
  // A total of 0 or less is not passed on, so such an answer leaves the balance alone.
  if (answer.currentVoracoins <= 0) return;
  New<SetVoraCoinsCommand>()
      ->WithVoraCoinsStr(answer.voraCoinsStr)
      .WithTotalVoraCoins(answer.currentVoracoins)
      .Execute();
}

// Claims the prizes of this door and those of no door, and keeps the rest. With prizes held for
// doors 2 and 5 and one without a door, a call for door 2 claims two and leaves that of door 5.
void MazeService::ClaimIndexRelatedRemainingRewards(const Ref<Object>& prizeTransform, int doorIndex) {
  std::vector<PrizeMessage> due;
  // The exchange empties the member first, so the loop walks the old list while the kept prizes
  // are pushed back into the new one in their old order.
  for (auto& message : std::exchange(RewardedMessages, {})) {
    auto* ofDoor = AsDoorPrize(message);
    (!ofDoor || ofDoor->DoorIndex == doorIndex ? due : RewardedMessages).push_back(message);
  }
  ClaimMessageRewards(due, prizeTransform);
}

// Claims everything held, whatever its door. The member is already empty when the first prize is
// shown, so a prize that arrives meanwhile joins a fresh list and not the one being walked.
void MazeService::ClaimAnyRemainingRewards(const Ref<Object>& prizeTransform) {
  ClaimMessageRewards(std::exchange(RewardedMessages, {}), prizeTransform);
}

void MazeService::ClaimMessageRewards(const std::vector<PrizeMessage>& messages, const Ref<Object>& prizeTransform) {
  for (auto& message : messages) {
    // CanHandle does not accept this source, so a prize sent down the chain is not taken back and
    // held again. It must be set before the message is handed on.
    message->couponSource = "mini_game_picker_handled";
    PrizeMessageService::ShowEnvelopeBy(message, SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
    PrizeMessageService::Instance().HandleExternalMessage(message, prizeTransform);
  }
}

}  // namespace Features::Maze
