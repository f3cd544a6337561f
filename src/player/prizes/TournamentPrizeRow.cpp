/*
 * Fills a row of a prize table with a rank or a span of ranks and the prize for it. One Init takes
 * a prize record and remembers where its span ends, the other takes plain numbers and a prize
 * picture; Reset hides the row and puts -1 in place of its values.
 */
#include "player/prizes/TournamentPrizeRow.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/tournaments/TournamentRecords.h"

REGISTER_COMPONENT(TournamentPrizeRow);

void TournamentPrizeRow::Init(const objectLogic::TournamentPlayerPrize& prize) {
  GetObject().SetActive(true);
  rankEnd = prize.rankEnd;
  auto ranks = Utils::GetRankText(prize.rankStart);
  // A negative end leaves the span open: 4 to 10 joins both rank texts with "-", while 4 to -1
  // just adds "+" to the first.
  if (rankEnd != prize.rankStart) ranks += rankEnd < 0 ? "+" : "-" + Utils::GetRankText(rankEnd);
  RankText->Set(ranks);
  PointsText->Set(Utils::ToNumberFormatted(prize.prize, 1));
}

void TournamentPrizeRow::Init(int from, int to, std::int64_t coins, bool shortensMillions,
                              const SpritePtr& prizeSprite) {
  GetObject().SetActive(true);
  RankText->Set(from == to ? Utils::GetRankText(from) : Format("{0}-{1}", from, to));
  // 999,999 is still written in full; the short form begins at 1,000,000.
  PointsText->Set(shortensMillions && coins > 999'999 ? Utils::ToNumberFormatted(coins, 2) : ToText(coins, "N0"));
  if (!PrizeImage) return;
  if (prizeSprite) PrizeImage->SetSprite(prizeSprite);
  // Without a picture the image is switched off, so a reused row can't show an earlier prize.
  PrizeImage->SetEnabled(prizeSprite != nullptr);
}

void TournamentPrizeRow::Reset() {
  GetObject().SetActive(false);
  RankText->Set("-1");
  PointsText->Set("-1");
  rankEnd = -1;
  TogglePanelSprite(false);
}

void TournamentPrizeRow::TogglePanelSprite(bool isOwn) {
  if (panelImage && DefaultSprite && UserSprite) panelImage->SetSprite(isOwn ? UserSprite : DefaultSprite);
}

void NamePrizesButton(const Component& button, bool arePrizesShown) {
  if (auto label = button.GetInChildren<Text>(true)) label->Set(arePrizesShown ? "RANKING" : "PRIZES");
}
