/*
 * Fills a lobby row for one tournament, together with the panel of its machines. Setup chooses the
 * machine that Play leads to, copies one entry per machine into the grid and starts two repeating
 * jobs: a countdown that retires the row, and a fade between title and total prizes. Play and the
 * panel's entries meet in GoToGame, which closes the list before it goes to the machine.
 */
#include "features/tournaments/TournamentRow.h"

#include "core/Counted.h"
#include "core/NumberText.h"
#include "core/TimerUtils.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "features/tournaments/TournamentLooks.h"
#include "features/tournaments/TournamentsController.h"
#include "slots/tiles/LobbySlotIcons.h"

REGISTER_COMPONENT(TournamentRow);
REGISTER_COMPONENT(MoreSlotsSingle);

// Call once for each row: the copied machines, the press handler and the two jobs would otherwise
// add up.
void TournamentRow::Setup(const objectLogic::TournamentsHall& data, const Ref<TournamentsController>& screen) {
  controller = screen;
  auto isOpen = [](auto& machine) {
    return !TournamentLooks::IsLocked(machine.unlock) && TournamentLooks::IsInLobby(machine.gameID);
  };
  auto open = std::ranges::find_if(data.gameIDs, isOpen);
  // Takes the first machine that is both unlocked and in the lobby, else the first listed. With 7
  // locked and 9 open it gives 9; with both locked it gives 7. An empty list makes at(0) throw.
  gameID = open == data.gameIDs.end() ? data.gameIDs.at(0).gameID : open->gameID;
  titleText->Set(data.name);
  prizeNumText->Set(Utils::ToNumberFormatted(data.prize, 1));
  xPlayersInText->Set(Utils::Counted(data.players, "Player") + " \nEnds in:");
  slotImg->SetSprite(LobbySlotIcons::GetSlotIconSprite(gameID));
  for (auto& machine : data.gameIDs)
    Object::Copy(moreSlotsSingle_PREFAB, moreSlotsGrid)
        ->Get<MoreSlotsSingle>()
        ->Setup(this, machine.gameID, TournamentLooks::IsLocked(machine.unlock));
  closeMoreSlotsBtn->OnPress.Add(this, [this] { ShowMachines(false); });

  // The end is fixed once as a point in time, so a late tick doesn't make the countdown drift.
  Every({.every = 1}, this, [this, end = TimerUtils::EndAfter(data.duration - data.elapsedTime)] {
    timerText->Set(TimeUtils::ToClockString(end - Clock::Utc()));
    if (end > Clock::Utc()) return;
    // An open panel hangs under the screen, not the row, and would stay there when the row is
    // hidden.
    if (moreSlotsParent->IsActive()) ShowMachines(false);
    // ReplaceEnded knows an ended row by its being inactive, so this comes before the screen is
    // told.
    GetObject().SetActive(false);
    controller->OnEnded();
  });
  totalPrizes->SetAlpha(0);
  Every({.every = 4, .first = 0.8}, this, {this, &TournamentRow::TakeTurnsOnTv});
}

void TournamentRow::TakeTurnsOnTv() {
  // Flips before it fades: from the initial false, the first turn shows the title and the second
  // the total prizes.
  currTvShows = !currTvShows;
  Tween::Fade(titleText, currTvShows ? 1 : 0, 0.3);
  Tween::Fade(totalPrizes, currTvShows ? 0 : 1, 0.3);
}

void TournamentRow::OnClick_BtnTab(int index) {
  // Play is 0, OpenMachines 1 and CloseMachines 2; another index does nothing.
  enum { Play, OpenMachines, CloseMachines };
  if (index == Play) GoToGame(gameID);
  if (index == OpenMachines || index == CloseMachines) ShowMachines(index == OpenMachines);
}

// Inside the pages it would be cut off.
void TournamentRow::ShowMachines(bool isShown) {
  if (isShown) controller->SetMoreSlots(moreSlotsParent);
  moreSlotsParent->SetParent(isShown ? controller->GetObject() : GetObject(), Keep::LocalPlace);
  moreSlotsParent->SetActive(isShown);
  controller->OpenCloseMoreSlots(!isShown, isShown ? 0.5f : 0);
}

void TournamentRow::GoToGame(int id) {
  controller->Close();
  TournamentLooks::GoToMachine(id);
}

void MoreSlotsSingle::Setup(const Ref<TournamentRow>& row, int machine, bool isLocked) {
  controller = row;
  id = machine;
  img->SetSprite(LobbySlotIcons::GetSlotIconSprite(id));
  // The entry removes itself when its machine has no picture or no lobby tile, so the panel may
  // show fewer machines than the tournament names.
  if (!img->sprite || !TournamentLooks::IsInLobby(id)) return GetObject().Destroy();
  if (isLocked) img->color = lockedColor;
  // A locked machine stays in view, tinted and under its lock, but takes no touches.
  img->takesTouches = !isLocked;
  lockObj->SetActive(isLocked);
}

void MoreSlotsSingle::OnClick_GoWin() {
  controller->GoToGame(id);
  GetObject().SetActive(false);
}
