/*
 * Fills the entries of the tournaments hall. Binding a tournament row writes its texts, makes
 * icons for the machines found in the lobby, picks the one behind the Play button and starts a
 * countdown. A press closes the hall through parent before going to the machine, and the countdown
 * reports the end to the same parent, so parent must be set by then. Leader boxes share one
 * routine for name, points and face, which also tells whether the player is the local one.
 */
#include "features/tournaments/HallRows.h"

#include "core/Replaced.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "features/tournaments/TournamentLooks.h"
#include "features/tournaments/TournamentsHall.h"
#include "records/GameState.h"
#include "records/User.h"
#include "slots/tiles/LobbySlotIcons.h"

namespace UIlogic {

REGISTER_COMPONENT(TournamentHallRow);
REGISTER_COMPONENT(LeaderBox);

void TournamentHallRow::BindData(const Shared<objectLogic::TournamentsHall>& TournamentData) {
  // Hidden before the null check, so a row without data offers no game.
  for (auto& button : {PlayBtn, MoreGamesBtn}) button->GetObject().SetActive(false);
  if (!TournamentData) return log::Error("Tournament data is null while trying to bind to Tournament Row in Hall");
  auto& tournament = *TournamentData;
  Name->Set(tournament.name);
  PlayersCountText->Set(ToText(tournament.players, "N0"));
  PrizePoolText->Set(ToText(tournament.prize, "N0"));
  if (!tournament.gameIDs.empty()) OfferMachine(TournamentImage, tournament.gameIDs.front());
  setMoreGames(tournament.gameIDs);
  // Has to follow setMoreGames, which picks the machine this button starts.
  PlayBtn->GetObject().SetActive(availbleGameToPlay.has_value());
  setTimer(tournament);
}

void TournamentHallRow::setMoreGames(const std::vector<objectLogic::GameID>& machines) {
  for (auto& machine : machines) {
    if (!TournamentLooks::IsInLobby(machine.gameID)) continue;
    OfferMachine(Object::Copy(SlotIconTemplate, MoreGamesContainer)->Get<Button>(), machine);
    // The first machine in list order that is both in the lobby and unlocked is kept; later ones
    // don't replace it.
    if (!availbleGameToPlay && !TournamentLooks::IsLocked(machine.unlock)) availbleGameToPlay = machine.gameID;
  }
  MoreGamesBtn->GetObject().SetActive(machines.size() >= 2);
  auto label = MoreGamesBtn->GetInChildren<Text>(true);
  label->Set(Replaced(label->Value(), "{number}", std::to_string(machines.size())));
}

void TournamentHallRow::OfferMachine(const Ref<Button>& icon, const objectLogic::GameID& machine) {
  bool isLocked = TournamentLooks::IsLocked(machine.unlock);
  auto image = icon->Get<Image>();
  // Without a sprite for the machine the icon keeps the picture it already has.
  if (auto picture = LobbySlotIcons::GetSlotIconSprite(machine.gameID)) image->SetSprite(picture);
  image->SetAlpha(isLocked ? 0.5f : 1);
  icon->GetObject().Find("lock")->SetActive(isLocked);
  icon->SetEnabled(!isLocked && TournamentLooks::IsInLobby(machine.gameID));
  icon->OnPress.Add(this, [this, id = machine.gameID] { Play(id); });
}

void TournamentHallRow::setTimer(const objectLogic::TournamentsHall& tournament) {
  // The end is fixed once and each tick subtracts the clock from it, so late ticks don't add up to
  // an error.
  auto end = TimerUtils::EndAfter(tournament.duration - tournament.elapsedTime);
  Every({.every = 1}, this, [this, end, duration = tournament.duration] {
    auto left = end - Clock::Utc();
    TimeLeftText->Set(TimeUtils::ToClockString(left));
    // Times are in milliseconds: with a duration of 600000 and 450000 left the fill is 0.25. A
    // duration of 0 would divide by zero, hence the test.
    TimerBg->SetFill(duration > 0 ? 1 - std::chrono::duration<float, std::milli>(left).count() / duration : 0);
    if (left > TimeSpan()) return;
    GetObject().SetActive(false);
    parent->OnEnded();
  });
}

void TournamentHallRow::ShowMoreGames() {
  // Ends a slide still under way, or two tweens would pull the panel to different places.
  Tweens::KillOf(MoreGamesPanel);
  Tween::MoveLocalX(MoreGamesPanel, -222, 1);
}

void TournamentHallRow::HideMoreGames() {
  Tweens::KillOf(MoreGamesPanel);
  Tween::MoveLocalX(MoreGamesPanel, -2000, 1);
}

void TournamentHallRow::PlayGame() {
  // value() throws on an empty optional; BindData shows the Play button only when a machine was
  // picked.
  Play(availbleGameToPlay.value());
}

void TournamentHallRow::Play(int machine) {
  parent->OnClose();
  TournamentLooks::GoToMachine(machine);
}

// ---- LeaderBox

void LeaderBox::BindDataLeader(const objectLogic::RankUser& player) {
  RankTxt->Set(Format("#{0}", player.rank));
  if (!ShowPlayer(player, LeaderGoldSprite)) return;
  PlayerImgObj->place.SetLocalScale(1.35f);
  // The shift starts from the current position: an x of 100 becomes 70.
  PlayerImgObj->place.SetLocalX(PlayerImgObj->place.LocalPosition().x - 30);
}

void LeaderBox::BindDataChampion(const objectLogic::ChampionsList& champion) {
  VipGroupLevelTxt->Set(champion.groupName);
  ShowPlayer(*champion.user, ChampionGoldSprite);
}

bool LeaderBox::ShowPlayer(const objectLogic::RankUser& player, const SpritePtr& ownLook) {
  bool isOwn = player.guid == GameState::user->guid;
  PlayerNameTxt->Set(player.name);
  CoinsAmountTxt->Set(Format("{0} Pts.", ToText(player.totalWin, "N0")));
  TournamentLooks::ShowFace(PlayerImg, player.PlayerImage, isOwn);
  // Other players' boxes keep the sprite they came with.
  if (isOwn) Get<Image>()->SetSprite(ownLook);
  return isOwn;
}

}  // namespace UIlogic
