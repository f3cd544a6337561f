/*
 * Builds the pop-up for a won jackpot from its template and the caller's data, starts its sound,
 * and shows it either as a child pop-up or through the machine's pending pop-ups.
 */
#include "slots/engine/jackpots/JackpotHandler.h"

#include "engine/content/Describe.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotSounds.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(JackpotHandler);

void JackpotHandler::AddJackpotPopup(JackpotID symbol, AnyData data, const std::string& soundName, bool isChildPopup) {
  auto entry =
      std::find_if(_jackpotPrefabs.begin(), _jackpotPrefabs.end(), [&](auto& each) { return each.id == symbol; });
  // A missing entry and an empty template both end here, before a sound starts that no pop-up
  // would stop.
  if (entry == _jackpotPrefabs.end() || !entry->popupPrefab) return;
  auto popup = Popup::New()
                   ->WithName("BONUS_JACKPOT")
                   ->WithPopupManagerType(PopupManagerType::Slots)
                   ->WithPrefab(entry->popupPrefab)
                   ->WithData(std::move(data))
                   ->WithPriority(SlotsPopupPriority::Jackpot)
                   ->WithNotification(PopupShowNotification::All)
                   ->WithPopupDestroyed([soundName] {
                     // soundName is captured by value, since this runs after the call has
                     // returned.
                     SlotSounds::Stop(SOUNDS_NAMES::jackpotSymbolWinAnim);
                     if (!soundName.empty()) SlotSounds::Stop(soundName);
                   });
  soundName.empty() ? SlotSounds::Play(SOUNDS_NAMES::jackpotSymbolWinAnim) : SlotSounds::Play(soundName);
  if (isChildPopup)
    PopupManager::showChildPopup(popup);
  else
    SlotPendingPopups::Instance().AddAndShowPopup(popup);
}
