/*
 * Fills and moves the side panel of a tournament. One call hands over the whole answer: leaders
 * are built once, from the first answer that has some, while prize rows are built once and then
 * refilled by later answers. The tabs switch between the two lists, and the panel slides in when
 * shown and slides out before it is switched off.
 */
#include "features/tournaments/PrizesAndLeaders.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"
#include "player/prizes/ProfileSpriteService.h"

REGISTER_COMPONENT(prizeRow);
REGISTER_COMPONENT(LeaderRow);
REGISTER_COMPONENT(PrizesAndLeaders);

void prizeRow::InitData(const objectLogic::TournamentPlayerPrize& prize) {
  // A range of one rank shows a single number: 1 to 1 gives "#1", 4 to 10 gives "#4 - 10".
  RankText->Set(
      Format("#{0}{1}", prize.rankStart, prize.rankEnd == prize.rankStart ? "" : " - " + ToText(prize.rankEnd)));
  PrizeText->Set(ToText(prize.prize, "N0"));
}

void LeaderRow::Setup(const std::string& name, std::int64_t points, std::int64_t coins, const std::string& picture,
                      const SpritePtr& rankIcon) {
  username->Set(name);
  score->Set("Score: " + Utils::ToNumberFormatted(points, 1));
  prize->Set(Utils::ToNumberFormatted(coins, 1));
  iconImg->SetSprite(rankIcon);
  ProfileSpriteService::Instance().Show(picture, userImg);
}

void PrizesAndLeaders::initData(const objectLogic::TournamentResponse& tournament) {
  InitLeaderList(tournament);
  initPrizeList(tournament.prizes);
}

void PrizesAndLeaders::InitLeaderList(const objectLogic::TournamentResponse& tournament) {
  // The order of the tests matters: an empty list returns before the flag is set, so a later
  // answer can still fill the leaders.
  if (tournament.topPlayers.empty() || std::exchange(initLeaders, true)) return;
  for (auto& player : tournament.topPlayers) {
    // Ranks count from 1 and icons from 0: with three icons, rank 3 takes index 2 and rank 4 gets
    // none.
    auto icon = player.rank >= 1 && player.rank <= std::ssize(leadersIcons) ? leadersIcons[player.rank - 1] : nullptr;
    auto row = Object::Copy(LeaderRowTemplate, leaderContentGrid)->Get<LeaderRow>();
    row->Setup(player.name, player.score, player.bets, player.image, icon);
  }
}

void PrizesAndLeaders::initPrizeList(const std::vector<objectLogic::TournamentPlayerPrize>& prizes) {
  playerPrizes = prizes;
  if (prizeRowList.empty())
    while (prizeRowList.size() < prizes.size())
      prizeRowList.push_back(Object::Copy(PrizeRowTemplate, PrizesPanel)->Get<prizeRow>());
  // The smaller of the two sizes keeps the index inside both lists.
  for (size_t i = 0; i < std::min(prizes.size(), prizeRowList.size()); ++i) prizeRowList[i]->InitData(prizes[i]);
}

void PrizesAndLeaders::ShowTab(bool isPrizes) {
  prizesTab->SetAlpha(isPrizes ? 1 : 0.7f);
  leadersTab->SetAlpha(isPrizes ? 0.7f : 1);
  PrizesPanelWrapper->SetActive(isPrizes);
  LeadersPanel->SetActive(!isPrizes);
}

void PrizesAndLeaders::Show() {
  GetObject().SetActive(true);
  // A slide out that is still running would pull against the slide in.
  Tweens::KillOf(GetObject());
  Tween::MoveLocalX(GetObject(), XPos, 1);
}

void PrizesAndLeaders::TournmaentEnded() {
  Tween::MoveLocalX(GetObject(), -511, 1).OnDone({this, [this] { GetObject().SetActive(false); }});
}
