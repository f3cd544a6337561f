/*
 * Runs the banner for a new level: it fills the texts, reports the level, queues a pop-up for a
 * machine unlocked by it, then slides in, pays and slides back. The steps are chained by tween
 * callbacks and a waiting job, from Slide through SlideBack to HideLevelUp. The flag for the owed
 * reward is shared between them, so that a level which cuts the chain short still settles the one
 * before.
 */
#include "screens/LevelUp.h"

#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/AppDesign.h"
#include "records/design/MachineCatalogue.h"
#include "screens/Neighbours.h"
#include "services/Analytics.h"
#include "ui/AfterSeen.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

namespace UIlogic {

REGISTER_COMPONENT(LevelUp);

void LevelUp::ShowLevelUp(const Shared<objectLogic::LevelInfo>& level) {
  if (!level) return;
  _latest = *this;
  NewMaxBet->Set(ToText(level->nextMaxBet, "N0"));
  Reward->Set(ToText(level->levelUpBonus, "N0"));
  levelText->Set("COMPLETED");
  GetObject().SetActive(true);
  TellOfLevel(level->levelNum);
  Utils::PlaySound("levelUp", "Sounds/levelUp");
  QueueUnlockedMachine(level->levelNum);
  Slide();
}

// The server may want to hear of some levels only.
void LevelUp::TellOfLevel(int level) {
  auto& events = objectLogic::ManagerSettingsUnity::Current().adjustEventsData;
  // No list, or an empty one, means that all levels are reported. With [10, 20], level 15 stays
  // silent and 20 is told.
  if (!events || events->levelsToSend.empty()) return CheckLevel(level);
  for (int each : events->levelsToSend)
    if (each == level) CheckLevel(level);
}

void LevelUp::CheckLevel(int levelNumber) {
  using neighbours::AnalyticType;
  // The flags are joined as bits: the event goes out with 13, the tag with 15, since the partner
  // adds 2.
  constexpr int Wanted = AnalyticType::Attribution | AnalyticType::AnalyticsService | AnalyticType::PushEvents;
  neighbours::tagPlayer("level", std::to_string(levelNumber), Wanted | AnalyticType::AttributionPartner);
  neighbours::sendOutsideEvent({"LEVEL_UP", Wanted, {}});
}

void LevelUp::QueueUnlockedMachine(int level) {
  if (!GameState::managerSlots || neighbours::isUnlockedMachineHeldBack()) return;
  for (auto& unlocked : GameState::managerSlots->unlocksInformation) {
    if (!unlocked || unlocked->level != level) continue;
    constexpr const char* Name = "UNLOCKED_SLOTS";
    // While an announcement waits, its data is replaced and no second pop-up is queued.
    if (auto waiting = PopupManager::GetAllPopupsByName(Name); !waiting.empty()) {
      waiting.front()->WithData(unlocked);  // the newest one is news
      return;
    }
    PopupManager::addGlobalPopup(Popup::New()
                                     ->WithPrefabResourcePath("Slots/Prefabs/Unlocked_Slot_Popup")
                                     ->WithData(unlocked)
                                     ->WithPriority(SlotsPopupPriority::NewGameUnlocked)
                                     ->WithNotification(PopupShowNotification::All)
                                     ->WithName(Name)
                                     ->WithBlackBackground(true));
    // One machine for a level is enough: with entries for levels 3, 4 and 4, reaching 4 announces
    // the first 4.
    return;
  }
}

// A player may reach the next level while the banner is still out: it slides on from where it is. It stays until it was
// seen, since what the level has unlocked may cover it.
void LevelUp::Slide() {
  // Both must be stopped first, or the old chain would send the banner back in the middle of the
  // new one.
  _slide.Kill();
  _stay.Kill();
  // Settles the previous level before the flag is set again; otherwise two levels would end in one
  // payment.
  PayReward();
  _owesReward = true;
  Ref<Object> banner = GetObject();
  _slide = Sequence(this)
               .Append(Tween::MoveLocalY(banner, endYPos, 1).Ease(Ease::InBack))
               .OnDone({this, [this] {
                          PayReward();
                          AfterSeen(3, _stay, this, {this, &LevelUp::SlideBack});
                        }});
}

void LevelUp::SlideBack() {
  _slide = Tween::MoveLocalY(GetObject(), startYPos, 0.7).Ease(Ease::InBack).OnDone({this, &LevelUp::HideLevelUp});
}

void LevelUp::PayReward() {
  // The flag is cleared before the spin is looked up, so without a spin nothing is paid later
  // either.
  if (std::exchange(_owesReward, false) && neighbours::spinOutcome()) neighbours::payLevelReward(coinIconTransform);
}

void LevelUp::HideLevelUp() {
  if (GetObject().IsActiveInScene())
    neighbours::showMaxBetRush({this, [this] {
                                  // Another level may have come while the hint was out; then the
                                  // banner is moving or waiting again and must stay.
                                  if (!_slide.IsActive() && !_stay.IsPending()) GetObject().SetActive(false);
                                }});
  if (GameState::user && GameState::user->levelInfo)
    levelText->Set("LVL " + std::to_string(GameState::user->levelInfo->levelNum));
}

}  // namespace UIlogic
