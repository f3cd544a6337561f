/*
 * Gives the survivor pop-ups their shared music, closing and way back to the lobby, and splits the
 * main coin gift from a prize list.
 */
#include "features/survivor/SurvivorPopup.h"

#include "engine/content/Describe.h"
#include "player/balance/header.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "slots/engine/Slot.h"
#include "sound/VoraSoundManager.h"

namespace Vora::TournamentRoyal {

REGISTER_COMPONENT(SurvivorPopup);

void SurvivorPopup::PlayTheme(const SoundControlPtr& theme) {
  auto sounds = VoraSoundManager::Instance;
  if (!sounds) return;
  // Stops the former theme only if it differs; a null theme just ends the music.
  if (auto before = std::exchange(_playingTheme, theme); before && before != theme) sounds->StopMusicClip(before);
  if (theme) sounds->PlayMusicClip(theme);
}

// Not before the machine's free spins are played.
void SurvivorPopup::ReturnToLobby() {
  auto machine = Slot::instance;
  // Looks again after a second until the machine's mode is none.
  if (machine && machine->mode != SlotMode::none) return void(After(1, machine, &ReturnToLobby));
  if (header::instance) header::instance->ReturnToLobby(true);
}

void SurvivorPopup::CloseWith(const std::string& outroClip, Action<> insteadOfEnding) {
  // The flag lets a second press of the close button pass without a second outro.
  if (!std::exchange(_isClosing, true) && !IsDestroyed())
    DestroyAfterOutro(_animator, outroClip, std::move(insteadOfEnding));
}

// Changes the caller's list: null gifts go first, since coinsOf() reads through each pointer, then
// the winner is removed. Other gifts count as -1, so a list without coins returns null and keeps
// its real gifts.
AvailablePrizesUtils::Prize TakeBiggestCoinGift(AvailablePrizesUtils::Prizes& gifts) {
  std::erase_if(gifts, [](const auto& gift) { return !gift; });
  auto coinsOf = [](const AvailablePrizesUtils::Prize& gift) -> std::int64_t {
    bool isCoins = gift->giftType == AvailablePrizes::COINS || gift->giftType == AvailablePrizes::COINSMULTI;
    return isCoins ? gift->voraCoins : -1;
  };
  auto biggest = std::ranges::max_element(gifts, {}, coinsOf);
  if (biggest == gifts.end() || coinsOf(*biggest) < 0) return {};
  auto taken = *biggest;
  gifts.erase(biggest);
  return taken;
}

}  // namespace Vora::TournamentRoyal
