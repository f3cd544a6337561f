#include "features/welcome/WelcomeBonusPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Routine.h"
#include "player/analytics/ClientEventsHandler.h"
#include "player/analytics/GameEvents.h"
#include "records/ShownScene.h"
#include "records/design/MachineCatalogue.h"
#include "records/sales/PrizePopups.h"
#include "shell/packages/CacheManager.h"
#include "shell/scenes/ReferencerProvider.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(WelcomeBonusPopup);

namespace {

constexpr float CountSeconds = 2.5f;
constexpr double LongestDownload = 20;

bool IsFirstMachineMissing() {
  auto machine = LobbyStage::GetSlotDataById(WelcomeBonusPopup::TUTORIAL_GAME_ID);
  auto cache = ReferencerProvider::GetMonoRefByType<CacheManager>(Mono_References::CacheManager);
  return machine && machine->sceneBundle &&
         cache->IsScenesOnCache(machine->sceneBundle) != ASSET_BUNDLE_DOWNLOAD_STATUS::COMPLETE;
}

// This only fetches a machine that is missing.
void PressFirstTile() {
  if (LobbySlotIcons::Instance)
    LobbySlotIcons::Instance->GoToSlotIconOnLobbyByIdAndClick(WelcomeBonusPopup::TUTORIAL_GAME_ID);
}

Routine EnterFirstMachine() {
  for (double end = Clock::Time() + LongestDownload; IsFirstMachineMissing(); co_await Seconds(0.2))
    if (Clock::Time() > end) co_return;
  if (ShownScene::IsLobby()) PressFirstTile();
}

}  // namespace

void WelcomeBonusPopup::initPopup(const AnyData& data) {
  auto gift = data.As<objectLogic::GeneralPopup>();
  if (!_animator) return GiveUp("WelcomeBonusPopup -> initPopup -> Animator Is Null");
  if (!gift) return GiveUp("WelcomeBonusPopup -> initPopup -> Data Is Not From Type GeneralPopup");
  float seconds = Utils::GetAnimationDuration(_animator, "WelcomeBonusPopup_FullAnimation");
  if (seconds <= 0) return GiveUp("Failed Init WelcomeBonusPopup - its animation is missing");

  Utils::TweenTextEffect(_rewardText, gift->totalWin, CountSeconds, 0, {this, [this] {
                                                                          if (auto shine = _rewardText->Get<Animator>())
                                                                            shine->SetEnabled(true);
                                                                        }});
  Utils::PlaySound("WelcomeBonusPopup_Coins", "Sounds/WelcomeBonusPopup_Coins", nullptr, SOUNDS_NAMES::other, 1);
  After(seconds, this, {this, &WelcomeBonusPopup::StartSlot});
  ClientEventsHandler::SendEvent(FTUEEvents::WelcomeCollectImpression);
  if (IsFirstMachineMissing()) PressFirstTile();
}

void WelcomeBonusPopup::GiveUp(const std::string& reason) {
  log::Error(reason);
  DestroyPopup();
}

void WelcomeBonusPopup::StartSlot() {
  DestroyPopup();
  if (!LobbyStage::Instance)
    return log::Error("WelcomeBonusPopup -> StartSlot -> Lobby Controller Instance Is Not Set!!");
  Start(LobbyStage::Instance, EnterFirstMachine());
}
