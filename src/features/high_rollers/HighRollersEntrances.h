// The lobby's two ways into the lounge.
#pragma once

#include "engine/motion/Job.h"
#include "player/buttons/LobbyPackageButton.h"
#include "records/BtnActionType.h"

class DownloadObjectManager;
namespace objectLogic {
struct CelebLeagueStateDailyResponse;
}

// Its tile among the machines, with a prize pool that ticks up.
class HighRollersLoungeLobbyIcon : public Component {
  void OnStart() override;
  void OnEnabled() override;
  void OnHighRollersLobbyIconClicked();
  // Sends the request and returns; the answer comes through the subscription made in OnStart.
  void AskForPrizePool();
  void ShowPrizePool(const objectLogic::CelebLeagueStateDailyResponse& state);
  // Asks afresh on each call and keeps no result, so a finished download is noticed at the next
  // press.
  static bool IsFeatureInStorage();
  void CreateDownloadObject();
  void ResetDownloadObject();

  Ref<Button> button;
  Ref<Text> PrizePoolText;
  // The number on display, not the server's: it runs ahead by 1 with each tick and is overwritten
  // by the next answer.
  std::int64_t currentAmount = 0;
  Job _ticking;
  // Empty until a download is needed; CreateDownloadObject fills it.
  Ref<DownloadObjectManager> _downloadObject;

  BOOST_DESCRIBE_CLASS(HighRollersLoungeLobbyIcon, (Component), (), (), (button, PrizePoolText))
};

namespace Lobby::Footer {

class LobbyHighRollersBtn : public LobbyPackageButton {
 public:
  // The action type tells the base class which button this is; Open adds what happens on entering.
  LobbyHighRollersBtn() : LobbyPackageButton(BtnActionType::OPEN_HIGH_ROLLERS) {}

 private:
  void Open() override;
  BOOST_DESCRIBE_CLASS(LobbyHighRollersBtn, (LobbyPackageButton), (), (), ())
};

}  // namespace Lobby::Footer
