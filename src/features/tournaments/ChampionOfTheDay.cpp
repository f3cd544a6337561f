/*
 * Shows the player's rank and points on a side button when the server pushes them, and opens the
 * champions' pop-up on a press. The listener creates the button when the managers have come, keeps
 * a reference to it and passes each push on. The button checks the push, writes the numbers, and
 * unfolds its panel for a while before folding it again.
 */
#include "features/tournaments/ChampionOfTheDay.h"

#include "core/NumberText.h"
#include "core/Replaced.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "kit/DownloadSign.h"
#include "network/socketProvidor.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/tournaments/ChampionRecords.h"
#include "services/GameUtils.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/AfterSeen.h"

namespace SideButtons::SideButtons_Scripts {

REGISTER_COMPONENT(ChampionOfTheDaySideButton);

void ChampionOfTheDaySideButton::OnCreated() {
  // Taken before the first push overwrites the labels; after that "{X}" is found only in these
  // copies.
  _rankPattern = _leaderProgress.RankNumberText->Value();
  _pointsPattern = _leaderProgress.PointsAmountText->Value();
}

void ChampionOfTheDaySideButton::OnStart() {
  _downloadObject = DownloadSign::On(Button->GetObject(),
                                     GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_CHANPION_OF_THE_DAY));
}

void ChampionOfTheDaySideButton::OnButtonClickedHandler() {
  // While the pop-up's assets are not stored, a press gets no further than this, and the pop-up
  // opens only on a later one.
  if (!_downloadObject->IsStoredElseFetch()) return;
  SideButtonBase::OnButtonClickedHandler();
  LobbyStage::OpenChampionOfTheDayPopup();
}

void ChampionOfTheDaySideButton::SetChampionOfTheDayProgress(
    const std::shared_ptr<convertableObjects>& data, const std::shared_ptr<objectLogic::SocketAPIerror>& error) {
  constexpr std::int64_t MostPointsInFull = 9'999'999;
  constexpr int SecondsShown = 8;
  if (error) return log::Error(error->msg);
  // A push can carry its error in the data as well as beside it, and either is logged and shown
  // nowhere.
  if (data && !data->error.value_or("").empty()) return log::Error(*data->error);
  auto update = std::dynamic_pointer_cast<objectLogic::RanksUpdate>(data);
  // Empty data, another kind of message and an update without a rank all end here, with the old
  // numbers left in place.
  if (!update || !update->groupRank) return;

  auto points = update->groupRank->totalWin;
  _leaderProgress.RankNumberText->Set(Replaced(_rankPattern, "{X}", ToText(update->groupRank->rank)));
  // Up to 9,999,999 the points are written in full; from 10,000,000 on they take the formatter's
  // form.
  _leaderProgress.PointsAmountText->Set(Replaced(
      _pointsPattern, "{X}", points > MostPointsInFull ? Utils::ToNumberFormatted(points, 2) : ToText(points, "N0")));
  // A push that comes while the panel waits to close only changes its numbers, so the opening does
  // not play again.
  if (!_closing) ToggleWidget(true);
  AfterSeen(SecondsShown, _closing, this, [this] { ToggleWidget(false); });
}

void ChampionOfTheDaySideButton::ToggleWidget(bool shouldOpen) {
  if (auto animator = _leaderProgress.Wrapper->Get<Animator>()) animator->SetTrigger(shouldOpen ? "Open" : "Close");
}

}  // namespace SideButtons::SideButtons_Scripts

REGISTER_COMPONENT(ChampionOfTheDayListener);

void ChampionOfTheDayListener::OnStart() {
  GameState::OnReceivedManagers.Add(this, &ChampionOfTheDayListener::OnReceivedManagers);
  socketProvidor::socketDelegate(socketDelegateEnum::SEND_RANK_TO_CLIENT)
      .Add(this, &ChampionOfTheDayListener::UpdateChampionOfTheDayProgress);
}

void ChampionOfTheDayListener::OnReceivedManagers() {
  // Without the bar or the button the reference stays as it was.
  auto bar = SideButtonsManager::Instance;
  if (auto button = bar ? bar->CreateChampionOfTheDayButton() : nullptr)
    _championOfTheDaySideButton = button->Get<SideButtons::SideButtons_Scripts::ChampionOfTheDaySideButton>();
}

void ChampionOfTheDayListener::UpdateChampionOfTheDayProgress(std::shared_ptr<convertableObjects> data,
                                                              std::shared_ptr<objectLogic::SocketAPIerror> error) {
  // Pushes may arrive before the button is made, and are then dropped.
  if (_championOfTheDaySideButton) _championOfTheDaySideButton->SetChampionOfTheDayProgress(data, error);
}
