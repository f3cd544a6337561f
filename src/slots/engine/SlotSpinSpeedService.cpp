/*
 * Picks one of two sources for each reel speed and keeps the result within bounds. The static
 * getters differ only in the developer's value and the server field they hand to Speed, and they
 * work without the component. The component itself just owns the timer on screen.
 */
#include "slots/engine/SlotSpinSpeedService.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "records/slots/GameDataRecords.h"
#include "shell/devtools/DebugOptionsPage.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(SlotSpinSpeedService);

using objectLogic::SlotSpinSpeedSettings;

namespace {

// A speed of 0 would hold the reels for ever.
float Speed(float developers, float SlotSpinSpeedSettings::*servers) {
  // Stays 1 when there is no machine or its settings lack speeds. Of the values found, 35 is cut
  // to 20, while 0 and -2 turn into 1.
  float speed = 1;
  auto settings = Slot::instance ? Slot::instance->Settings : nullptr;
  if (DebugOptionsPage::overrideSettings)
    speed = developers;
  else if (settings && settings->clientData && settings->clientData->slotSpinSpeedSettings)
    speed = (*settings->clientData->slotSpinSpeedSettings).*servers;
  return speed > 0 ? std::min(speed, 20.f) : 1;
}

}  // namespace

float SlotSpinSpeedService::GetSlotInitSpinSpeed() {
  return Speed(DebugOptionsPage::initSpinSpeed, &SlotSpinSpeedSettings::initSpinSpeed);
}

float SlotSpinSpeedService::GetSlotMidSpinSpeed() {
  return Speed(DebugOptionsPage::midSpinSpeed, &SlotSpinSpeedSettings::midSpinSpeed);
}

float SlotSpinSpeedService::GetSlotStopSpinSpeed() {
  return Speed(DebugOptionsPage::stopSpinSpeed, &SlotSpinSpeedSettings::stopSpinSpeed);
}

void SlotSpinSpeedService::OnStart() {
  constexpr const char* Path = "Slots/Debug/SlotSpinTimer";
  if (auto timer = Template::Find(Path))
    _timer = Object::Copy(timer, PopupManager::GetCanvas(PopupType::MainCanvas));
  else
    log::Error("SlotSpinSpeedService: Couldn't load timer prefab from path -> {0}", Path);
}

// The timer hangs on the main canvas, not below this component, so it has to be removed by hand.
void SlotSpinSpeedService::OnDestroyed() {
  if (_timer) _timer->Destroy();
}
