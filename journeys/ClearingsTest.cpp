// All that waits in the busiest lobby is told, whatever clears the screen before anybody has seen it.
#include <gmock/gmock.h>

#include "desk/game/Prizes.h"
#include "journeys/Journey.h"
#include "network/HttpProvider.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace {

using testing::IsSupersetOf;
using Names = std::vector<std::string>;

class Clearings : public Journey {
 protected:
  Clearings() {
    PopupManager::OnPopupDataCreated.Add([this](PopupBase& popup) { _told.push_back(popup.popupName); });
  }

  // Those that are not passing.
  Names FillQueue() {
    Start({.player = desk::PlayerKind::Veteran});
    desk::SendPrizes(*casino, {desk::WheelPrize(2)}, "gift");
    casino->Push("update_vip_info", engine::Json::Object{{"id", 3}, {"name", "Gold"}});
    Run(10);
    WaitUntil("the wheel", [] { return IsUpOrComing("SPIN_OF_FORTUNE_WHEEL_POPUP", false); });
    Names waiting;
    for (auto& popup : PopupManager::PopupQueue())
      if (!IsPassing(popup)) waiting.push_back(popup->PopupName);
    _told.insert(_told.end(), waiting.begin(), waiting.end());  // one may be up already
    EXPECT_THAT(_told, IsSupersetOf({"SPIN_OF_FORTUNE_WHEEL_POPUP", "VIP_TIER_UP_POPUP"}));
    _told.clear();
    return waiting;
  }

  // A bonus that is closed before its answer has come is told once more.
  Names CloseAll() {
    for (double busyAt = Clock::Steady(); Clock::Steady() < busyAt + 5; Run(0.5)) {
      WaitUntil("the answers", [] { return !HttpProvider::IsAwaitingAnswers(); });
      if (Moment::Now().doesPlayerWait) busyAt = Clock::Steady();
      for (auto& popup : World::FindAll<PopupBase>()) {
        if (popup->popupName.empty() || popup->IsDestroyed()) continue;
        popup->DestroyPopup();
        busyAt = Clock::Steady();
      }
    }
    return _told;
  }

 private:
  Names _told;
};

TEST_F(Clearings, WhatWaitsComesAfterATapForSomethingElse) {
  auto expected = FillQueue();
  GameUtils::OpenGameActionByType(BtnActionType::OPEN_STORE);
  expected.push_back("OPEN_STORE");
  auto told = CloseAll();
  EXPECT_THAT(told, IsSupersetOf(expected));
  EXPECT_EQ(told.front(), "OPEN_STORE");
}

TEST_F(Clearings, WhatWaitsComesAfterALongBreak) {
  auto waiting = FillQueue();
  TakeBreak(601);
  WaitForLobby();
  EXPECT_THAT(CloseAll(), IsSupersetOf(waiting));
}

}  // namespace
