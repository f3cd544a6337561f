/*
 * Builds a row of round cells, finished rounds first and then those in the data. initPopup checks
 * the animator, the data and its list in turn, and GiveUp logs and closes when one is missing.
 * BuildCells then numbers the cells and scrolls the row, while each RoundCell fills in its own
 * coins, prizes and status.
 */
#include "features/key_games/mini_game/popups/RoundsPopup.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "features/key_games/KeyEvent.h"
#include "features/key_games/mini_game/popups/PrizeViews.h"
#include "kit/ShowInRow.h"
#include "player/prizes/PrizeCell.h"
#include "records/AssetBundleControllerType.h"

namespace Features::MiniGame::Popups {

REGISTER_COMPONENT(RoundCell);
REGISTER_COMPONENT(RoundsPopup);

namespace {
// Caps the finished cells alone; the rounds from the data's list are all built.
constexpr int MostRounds = 100;
constexpr float Dimmed = 0.6f;
}  // namespace

void RoundCell::InitRoundCell(int roundIndex, std::int64_t totalCoin, const Data::Prizes& prizesList,
                              RoundStatus roundStatus) {
  if (_stageText)
    _stageText->Set(Format("Round {0}", roundIndex));
  else
    log::Error("RoundCell - The round text reference is null");
  SetCoins(totalCoin);
  SetAvailablePrizes(prizesList);
  // The status comes last, when the prize pictures have already been handed to the darkener it
  // sets.
  SetStatus(roundStatus);
}

void RoundCell::SetCoins(std::int64_t coins) {
  if (!_coinsText) return log::Error("RoundCell - The coins text reference is null");
  _coinsText->Set(Utils::ToNumberFormatted(coins, 2));
  // A round worth 0 coins shows no amount. Finished rounds in BuildCells are passed 0 for this.
  _coinsText->GetObject().SetActive(coins != 0);
}

// Adds to what the parent holds and clears nothing, so a cell is meant to be filled once.
void RoundCell::SetAvailablePrizes(const Data::Prizes& prizes) {
  for (auto& prize : prizes) {
    if (!prize) continue;
    auto view = Object::Copy(_roundPrize, _prizesParent)->Get<RoundPrize>();
    view->InitRoundPrize(PrizeCell::AmountOf(prize), AvailablePrizesUtils::GetAvailablePrizeSprite(prize));
    if (_objectDarkener) _objectDarkener->AddObjectsToDark({view->GetImage()});
  }
}

void RoundCell::SetStatus(RoundStatus status) {
  _lockStatus->SetActive(status == RoundStatus::Locked);
  _inProgressStatus->SetActive(status == RoundStatus::InProgress);
  _completeStatus->SetActive(status == RoundStatus::Completed);
  // The round in progress keeps full brightness; locked and completed ones are dimmed alike.
  if (_objectDarkener) _objectDarkener->ChangeDarknessLevel(status == RoundStatus::InProgress ? 0 : Dimmed);
}

void RoundsPopup::initPopup(const AnyData& data) {
  if (PopupData->BundleType == AssetBundleControllerType::NONE)
    PopupData->BundleType = AssetBundleControllerType::MINI_GAMES;
  if (!_popupAnimator) return GiveUp("RoundsPopup - The animator reference is null.");
  _popupAnimator->SetTrigger(START);
  auto rounds = data.As<Data::RoundDataObject>();
  if (!rounds) return GiveUp("RoundsPopup- The data object is not of type RoundDataObject");
  if (!rounds->rounds) return GiveUp("RoundsPopup - The list of NotFinishedRoundData is null");
  _closeButton->OnPress.Add(this, &RoundsPopup::ClosePopup);
  OnEventEnd(this, {this, &RoundsPopup::ClosePopup});
  try {
    BuildCells(*rounds);
  } catch (const std::exception& error) {
    GiveUp(Format("{0} - There is an exception on the initPopup - ex :{1}", "RoundsPopup", ExceptionText(error)));
  }
}

void RoundsPopup::BuildCells(const Data::RoundDataObject& data) {
  // Without the prefab the pop-up stays open with no cells, and can still be closed.
  if (!_roundCellPrefab) return log::Error("RoundsPopup - The prefab _roundCellPrefab is null");
  auto newCell = [this] { return Object::Copy(_roundCellPrefab, _roundCellParent)->Get<RoundCell>(); };
  // The number runs on through both loops. With currentRound 2 and three rounds in the list, cells
  // 1 and 2 are completed and 3 to 5 come from the list; number ends at 6, so the row is told of 5
  // cells. A currentRound of 0 gives no completed cells.
  int number = 1;
  for (; number <= std::min(data.currentRound, MostRounds); ++number)
    newCell()->InitRoundCell(number, 0, {}, RoundStatus::Completed);
  for (auto& round : *data.rounds)
    newCell()->InitRoundCell(number++, round.grandPrize, round.grandAvailablePrizesOnComplete,
                             round.isLocked ? RoundStatus::Locked : RoundStatus::InProgress);
  ShowInRow(GetInChildren<ScrollView>(), data.currentRound, number - 1);
}

void RoundsPopup::ClosePopup() {
  _closeButton->SetInteractable(false);
  DestroyAfterOutro(_popupAnimator, "MG_Rounds_Out");
}

// Closes without an outro, so it also works when the animator is the missing part.
void RoundsPopup::GiveUp(const std::string& why) {
  log::Error(why);
  DestroyPopup();
}

}  // namespace Features::MiniGame::Popups
