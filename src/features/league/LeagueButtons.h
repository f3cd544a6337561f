// The two ways into the league: from the side bar, and from the lobby's column.
#pragma once

#include "player/buttons/LobbyDynamicButtonBase.h"
#include "player/buttons/SideButtonBase.h"

class BaseWidget;
class DownloadSign;
namespace objectLogic {
struct SocketAPIerror;
}

// Counts down to the league's end, and tells of points as they are earned.
class LeagueOfStarsSideButton : public SideButtonBase {
 public:
  void OnButtonClickedHandler() override;
  void CheckLeagueDurationTime();
  void UpdateSideButtonTimer(std::int64_t duration);
  void OnLeagueNotActive();
  void ToggleAutoDestroyTimer(bool state);

 private:
  using Record = std::shared_ptr<objectLogic::convertableObjects>;
  using SocketError = std::shared_ptr<objectLogic::SocketAPIerror>;

  void OnEnabled() override;
  void OnDisabled() override;
  void OnUpdateLeagueOfStarsData(Record data, SocketError error);
  void OnSentLeaguePoints(Record data, SocketError error);
  void ShowPoints(const std::string& mission, std::int64_t points);

  Ref<BaseWidget> _leagueOfStarsSideWidget;
  Ref<Text> _missionText, _pointsAmountText;
  Guid _timerGuid;
  Ref<DownloadSign> _downloadObject;

  BOOST_DESCRIBE_CLASS(LeagueOfStarsSideButton, (SideButtonBase), (), (),
                       (_leagueOfStarsSideWidget, _missionText, _pointsAmountText))
};

namespace Lobby::Side {

class LobbyLeagueOfStarsBtn : public LobbyDynamicButtonBase {
 public:
  void OnButtonClicked() override;
  BOOST_DESCRIBE_CLASS(LobbyLeagueOfStarsBtn, (LobbyDynamicButtonBase), (), (), ())
};

}  // namespace Lobby::Side
