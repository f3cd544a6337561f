/*
 * Puts league records into the labels and images of row objects and adds one copied item for each
 * extra prize. A rank row gets its standing and face first. Its prizes then come either as one
 * list through SetPrizes, or apart, as coins through SetMainReward and pictures through
 * SetExtraRewards. Both ways end in AddItem, which shows the extra container, so a row with
 * nothing but coins leaves it hidden.
 */
#include "features/league/LeagueRows.h"

#include "core/NumberText.h"
#include "core/Replaced.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "player/prizes/IconsManager.h"
#include "player/prizes/ProfileButton.h"
#include "player/prizes/ProfileSpriteService.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"

REGISTER_COMPONENT(LeagueOfStarsUserPanel);
REGISTER_COMPONENT(LeagueOfStarsPointChart);

namespace {

std::string AmountText(std::int64_t amount) {
  // 999,999 itself already takes the short form; 12500 is still written in full with its digits
  // grouped.
  return amount < 999'999 ? Format("{0:N0}", amount) : Utils::ToNumberFormatted(amount, 2);
}

}  // namespace

// A null prize and one without a picture are both skipped, so the result may be shorter than the
// input and its positions need not match.
std::vector<SpritePtr> PicturesOfLeaguePrizes(const AvailablePrizesUtils::Prizes& prizes) {
  std::vector<SpritePtr> pictures;
  for (auto& prize : prizes)
    if (auto picture = prize ? AvailablePrizesUtils::ConvertAvailablePrizeData(prize).second : nullptr)
      pictures.push_back(picture);
  return pictures;
}

void FillLeagueText(const Ref<Text>& label, const std::string& placeholder, const std::string& value) {
  // Works on the label's present text, not on a kept template, so a second call sees what the
  // first has put there.
  label->Set(Replaced(label->Value(), placeholder, value));
}

// ---- The rank board

void LeagueOfStarsUserPanel::ShowStanding(int rank, const std::string& name, std::int64_t points) {
  // Rank -1 means none and shows a dash. Rank 7 gives a smaller # followed by a full-size 7.
  PlayerRankText->Set(rank == -1 ? "-" : "<size=80%>#<size=100%>" + std::to_string(rank));
  PlayerNameText->Set(name);
  PointsText->Set(AmountText(points));
}

void LeagueOfStarsUserPanel::ShowFace(const std::string& picture, const SpritePtr& background) {
  // Without a background the picture goes through the profile service and the panel's image stays
  // untouched.
  if (!background) return ProfileSpriteService::Instance().Show(picture, AvatarImage);
  BackgroundPanelImage->SetSprite(background);
  if (ProfileButton::Instance) AvatarImage->SetSprite(ProfileButton::Instance->GetUserSprite());
}

void LeagueOfStarsUserPanel::SetPrizes(const AvailablePrizesUtils::Prizes& prizes) {
  using Utils = AvailablePrizesUtils;
  _extraRewardsContainer->SetActive(false);
  if (prizes.empty()) CoinsAmounttsText->Set("0");
  for (auto& prize : prizes) {
    if (!prize) continue;
    // Coins have a label of their own; other kinds become items, with text only where their type
    // has one.
    if (prize->giftType == AvailablePrizes::COINSMULTI)
      CoinsAmounttsText->Set(AmountText(prize->voraCoins));
    else
      AddItem(Utils::GetAvailablePrizeSprite(prize),
              Utils::HasPrizeText(prize->giftType) ? Utils::GetAvailablePrizeText(prize) : "");
  }
}

void LeagueOfStarsUserPanel::SetMainReward(const Shared<objectLogic::LeaguePrize>& prize) {
  if (prize) CoinsAmounttsText->Set(AmountText(prize->voraCoins));
}

void LeagueOfStarsUserPanel::SetExtraRewards(const std::vector<SpritePtr>& pictures) {
  _extraRewardsContainer->SetActive(false);
  for (auto& picture : pictures) AddItem(picture, "");
}

void LeagueOfStarsUserPanel::AddItem(const SpritePtr& picture, const std::string& text) {
  _extraRewardsContainer->SetActive(true);
  // The template stays as it is; its copy becomes a child of the items' container and is switched
  // on, whatever state the template is in.
  auto item = Object::Copy(_itemContainer->GetObject(), _itemsContainer);
  item->SetActive(true);
  item->Get<Image>()->SetSprite(picture);
  if (auto label = item->GetInChildren<Text>()) label->Set(text);
}

// ---- The point chart

void LeagueOfStarsPointChart::SetPointChartObject(const objectLogic::LeagueOfStarsTask& task) {
  _iconImage->SetSprite(IconsManager::Instance->GetMissionSpriteByID(task.id, task.iconVar));
  _pointsAmountText->Set(std::to_string(task.Points()));
  _descriptionText->Set(task.text);
  // A missing rank and -1 both leave the label blank, so the optional is dereferenced only when it
  // holds a value.
  _rankText->Set(task.rank.value_or(-1) == -1 ? "" : std::to_string(*task.rank));
}
