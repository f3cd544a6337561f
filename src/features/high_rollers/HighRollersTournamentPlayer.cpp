/*
 * Fills a row of the standings and lays out the whole list. CelebStandings::Show gives each row
 * its player, clears surplus rows and decides whether the player's own row is needed. A row that
 * already showed someone plays its update animation first and writes the new texts when that ends.
 * Pictures come from the player's own profile, from the board's store or queue, or straight from
 * the sprite service when there is no board.
 */
#include "features/high_rollers/HighRollersTournamentPlayer.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "features/high_rollers/HighRollersTournamentController.h"
#include "player/prizes/ProfileButton.h"
#include "player/prizes/ProfileSpriteService.h"
#include "records/GameState.h"
#include "records/User.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(HighRollersTournamentPlayer);

void HighRollersTournamentPlayer::OnStart() {
  // Every started row listens, and the handler itself ignores the news unless the row shows the
  // local player.
  ProfileButton::OnChangedProfileImage.Add(this, &HighRollersTournamentPlayer::SetLocalUserProfileImage);
  // The id is read at the time of the press, so a reused row reports whom it shows now.
  if (auto button = PlayerImage->Get<Button>())
    button->OnPress.Add(this, [this] { OnPlayerClicked(tournamentPlayerID); });
}

void HighRollersTournamentPlayer::SetPlayer(const objectLogic::CelebLeaguePlayer& player, const Board& board) {
  _controller = board;
  GetObject().SetActive(true);
  // The id changes at once, before any animation, so pictures that arrive meanwhile are matched to
  // the new player. An id of 0 marks an empty row.
  int shownBefore = std::exchange(tournamentPlayerID, player.guid);
  bool refreshProfilePicture = shownBefore != player.guid;
  // Takes away the previous player's face while the new one is fetched. For the same player the
  // picture stays, which avoids a flicker.
  if (refreshProfilePicture) PlayerImage->SetSprite(EmptyPlayerImg);

  // A write still waiting from an earlier update would put old figures over the new ones.
  _writing.Kill();
  auto animator = Get<Animator>();
  if (!animator || shownBefore == 0) return Write(player);  // an empty row has nothing to turn over
  animator->SetTrigger(UPDATE);
  // The player is captured by copy, since the record may be gone when the animation ends.
  _writing = After(Utils::GetAnimationDuration(animator, "UserRankUpdate_1"), this, [this, player] { Write(player); });
}

void HighRollersTournamentPlayer::Write(const objectLogic::CelebLeaguePlayer& player) {
  // 9,999 is still written in full; 10,000 is the first to go through ToNumberFormatted.
  PointsText->Set(player.points >= 10'000 ? Utils::ToNumberFormatted(player.points, 1, 70, Utils::RoundingType::Closest)
                                          : ToText(player.points, "N0"));
  RankText->Set("<size=65%># <size=100%>" + std::to_string(player.rank));
  UserPanelImage->SetSprite(IsLocalUser() ? LocalPlayerSprite : OtherPlyerSprite);
  ShowPicture(player.img);
  // A narrow row is finished here and keeps the rank with its # sign. A full row replaces that
  // text below.
  if (!RankDifference || !RankIcon || !PlayerNameText) return;

  WriteRankChange(player.previousDayRank == 0 ? 0 : player.rank - player.previousDayRank);  // 0: not there yesterday
  RankText->Set(Utils::GetRankText(player.rank));
  PlayerNameText->Set(player.name);
}

// A smaller rank is better, so the signs turn round: from 5th to 3rd gives a change of -2, shown
// as "+2" with the up sprite. From 3rd to 5th shows "-2", and 0 hides the icon and empties the
// text.
void HighRollersTournamentPlayer::WriteRankChange(int change) {
  RankIcon->GetObject().SetActive(change != 0);
  RankIcon->SetSprite(change < 0 ? RankUpSprite : RankDownSprite);
  RankDifference->Set(change == 0 ? "" : (change < 0 ? "+" : "-") + std::to_string(std::abs(change)));
}

// The pending write is stopped so that it cannot fill a row already given up. With the id back at
// 0, the next player is written without the update animation.
void HighRollersTournamentPlayer::resetPlayer() {
  _writing.Kill();
  tournamentPlayerID = 0;
  GetObject().SetActive(false);
}

bool HighRollersTournamentPlayer::IsLocalUser() const {
  return GameState::user && GameState::user->guid == tournamentPlayerID;
}

// ---- The picture

void HighRollersTournamentPlayer::ShowPicture(const std::string& address) {
  if (IsLocalUser()) return SetLocalUserProfileImage(nullptr);
  if (!_controller) return ProfileSpriteService::Instance().Show(address, PlayerImage);
  if (auto known = _controller->GetPlayerSprite(tournamentPlayerID)) return PlayerImage->SetSprite(known);
  _controller->GetPlayerImage(tournamentPlayerID, address);
  _controller->CheckForNextRequest();
}

// Both an event handler and a direct call. Null stands for the picture that ProfileButton has now.
void HighRollersTournamentPlayer::SetLocalUserProfileImage(const SpritePtr& picture) {
  if (IsLocalUser()) PlayerImage->SetSprite(picture ? picture : ProfileButton::Instance->GetUserSprite());
}

void HighRollersTournamentPlayer::ShowPictureOf(int playerId, const SpritePtr& picture) {
  if (playerId == tournamentPlayerID) PlayerImage->SetSprite(picture);
}

// ---- All rows

void CelebStandings::Show(const objectLogic::CelebLeague& league) const {
  // There can be more rows than players, left over from a longer list, so the loop runs over the
  // rows and tests the index before using it. Null entries clear their row as well.
  auto rows = AtLeastRows(league.top100.size(), container, rowTemplate);
  bool isMyUserInTopList = false;
  for (size_t i = 0; i < rows.size(); ++i) {
    if (i >= league.top100.size() || !league.top100[i]) {
      rows[i]->resetPlayer();
      continue;
    }
    rows[i]->SetPlayer(*league.top100[i], board);
    rows[i]->OnPlayerClicked = onPlayerClicked;
    isMyUserInTopList |= rows[i]->IsLocalUser();
  }

  if (!ownRow) return;
  ownRow->OnPlayerClicked = onPlayerClicked;
  auto myself = league.myself.empty() ? nullptr : league.myself.front();
  // The own row appears only for a player outside the list with at least 1 point; with 0 points it
  // stays hidden. It gets no board, so its picture does not wait in the queue.
  if (!isMyUserInTopList && myself && myself->points >= 1)
    ownRow->SetPlayer(*myself);
  else
    ownRow->resetPlayer();
}
