// Runs the league over either protocol: fetches its state, keeps its side button and opens its three pop-ups.
#pragma once

#include <map>

#include "core/OfLogin.h"
#include "core/VoraSingleton.h"
#include "engine/motion/Job.h"
#include "kit/PlayerWaits.h"
#include "records/league/LeagueRecords.h"
#include "ui/Popup.h"

class LeagueOfStarsSideButton;

namespace UIlogic {

class LeagueOfStarsService : public VoraSingleton<LeagueOfStarsService> {
 public:
  void Initialize();
  void ShowLeagueOfStars();
  void OpenResultsPopup(const AnyData& popupData);  // a LeagueOfStarsRanking or a leagueScoreData
  bool IsLeagueActive() const;
  bool PaysWithNextLogin() const;  // the league has ended since this one

  const Shared<objectLogic::LeagueDesign>& GetLeagueDesign() const { return unityDesign; }
  void SetLeagueDesign(const Shared<objectLogic::LeagueDesign>& design);
  void SetLeagueId(const std::string& id);

  // The package stays loaded while any of its pop-ups is queued or up.
  void AddOpenedPopupToList(const std::string& nameOfPopup) { ++openedPopupsList[nameOfPopup]; }
  void CheckForUnloadingAssetBundle(const AnyData& nameOfPopup);

 private:
  using Record = std::shared_ptr<convertableObjects>;
  using SocketError = std::shared_ptr<objectLogic::SocketAPIerror>;

  void StartNewAPI();
  void RequestUpdatedLeagueData(Action<> onUpdated, Action<> onLost = {}, Action<> onRefused = {});
  bool GetLeagueOfStarsData(std::shared_ptr<objectLogic::LeagueOfStarsData> answer,
                            std::shared_ptr<objectLogic::HttpAPIError> error);  // false: it was none
  void CheckSideButtonDisplayDuration(std::int64_t seconds);
  void OnGetLeagueOfStarsScoreData(Record record, SocketError error);
  void CheckForLeagueOfStarsScoreData();

  void StartOldAPI();
  void LookForLeague();  // at a login, by itself
  void GetLeagueInfoFromServer(bool checkIfLeagueExist);
  void OnSendLeagueScore(Record record, SocketError error);
  void OnShowLeagueScorePoints(Record record, SocketError error);
  void UpdateSideButton();
  void UpdateSideButtonTimer(std::int64_t duration);
  void OnLeagueNotActive();

  void OpenLeagueOfStarsPopup();
  void LoadLeagueOfStarsPopup();
  void CheckForQualificationPopup(const std::string& leagueCounter);
  void OpenQualificationPopup();
  void OnPopupAnswered(bool yes);

  Ref<LeagueOfStarsSideButton> CheckForSideButton();
  void RemoveSideButton();

  Shared<objectLogic::LeagueOfStarResponse> data;
  std::string leagueId = "-1";
  Vora::Core::OfLogin<std::string> _newLeague;  // its invitation has yet to come
  Shared<objectLogic::LeagueDesign> unityDesign;
  std::map<std::string, int> openedPopupsList;
  Guid _timerGuid;
  Ref<LeagueOfStarsSideButton> _leagueOfStarsButton;
  Job _displayPeriod;
  UtcTime _begun;                    // this login's visit
  std::optional<PlayerWaits> _wait;  // for the older protocol's answer
};

}  // namespace UIlogic

using UIlogic::LeagueOfStarsService;
