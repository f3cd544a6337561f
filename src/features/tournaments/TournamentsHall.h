// The hall with two tabs: the champions of the day, and the tournaments that are running.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "ui/PopupBase.h"
#include "ui/widgets/pages/Slider.h"

namespace objectLogic {
// Declares the hall pop-up and two plain groups of references, one for each tab. The groups are
// members of the hall and are described like it, so their fields are reached by name through the
// hall's description. Switching tabs only changes which section is active; the content of both
// stays. The flags record what has been asked for or built, and together with _championsResponse
// they decide whether a click needs new work.
class convertableObjects;
struct ChampionsResponse;
struct SocketAPIerror;
struct TournamentsHallResponse;
}  // namespace objectLogic

namespace UIlogic {

// TournamentRow is the pattern that is copied into ContentContainer for each tournament.
// NoTournamentsSprite shows exactly when TitlesPanel and PanelContent don't.
struct TournamentsHallTab {
  Ref<Object> NoTournamentsSprite, TitlesPanel, PanelContent, ContentContainer, TournamentRow, InfoContainer,
      LoaderTournaments;
  BOOST_DESCRIBE_CLASS(TournamentsHallTab, (),
                       (NoTournamentsSprite, TitlesPanel, PanelContent, ContentContainer, TournamentRow, InfoContainer,
                        LoaderTournaments),
                       (), ())
};

// Each list exists twice: as a few boxes on the tab, copied from the box templates, and in full on
// a sheet of its own, copied from the row templates. The two SeeAllObject fields are the sheets
// that slide, and the two SeeAllPanel fields are the parents of their rows.
struct ChampionsHallTab {
  Ref<Object> ChampionsContainer, LeadersContainer, ChampionBoxTemplate, LeaderBoxTemplate;
  Ref<Text> LeadersGroup, LeaderTimeLeft, PrizeAmount, LoaderChampions, LoaderLeaders;
  Ref<Object> ChampionsSeeAll, LeadersSeeAll;
  Ref<Object> ChampionSeeAllObject, ChampionsSeeAllPanel, ChampionRowTemplate;
  Ref<Object> LeadersSeeAllObject, LeadersSeeAllPanel, LeadersRowTemplate;
  BOOST_DESCRIBE_CLASS(ChampionsHallTab, (),
                       (ChampionsContainer, LeadersContainer, ChampionBoxTemplate, LeaderBoxTemplate, LeadersGroup,
                        LeaderTimeLeft, PrizeAmount, LoaderChampions, LoaderLeaders, ChampionsSeeAll, LeadersSeeAll,
                        ChampionSeeAllObject, ChampionsSeeAllPanel, ChampionRowTemplate, LeadersSeeAllObject,
                        LeadersSeeAllPanel, LeadersRowTemplate),
                       (), ())
};

class TournamentsHall : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnClose();
  void OnEnded();  // by a tournament's row, each second
  void ClosePopup() override { OnClose(); }

 private:
  // Must follow each change of the rows, since nothing else updates the notice of no tournaments.
  void ShowWhetherAnyRuns();
  void OnChampionsTab();
  void OnTournamentsTab();
  void ShowSection(const Ref<Object>& section);
  void onGetActiveTournaments(const objectLogic::TournamentsHallResponse& answer);
  void AskForChampions();
  // Receives the general type and casts it itself; an answer of another type is ignored, and what
  // is on screen stays.
  void OnChampions(std::shared_ptr<objectLogic::convertableObjects> answer,
                   std::shared_ptr<objectLogic::SocketAPIerror> error);
  void CountDownTheDay();
  void ShowChampions();
  void ShowLeaders();

  void OnSeeAllClick(int page);  // 0: the champions, 1: the leaders
  void OnBackFromSeeAll(int page);
  // Gives the leaders' sheet for any number but 0.
  Ref<Object> SeeAllPage(int page) const;
  void OnShowInfo();
  void OnCloseInfo() { TournamentsProps.InfoContainer->SetActive(false); }
  void OnLeaderboardInfo();

  Ref<Object> infoTemplate, TournamentsSection, ChampionsSection, _board;
  TournamentsHallTab TournamentsProps;
  ChampionsHallTab ChampionsProps;
  Ref<Button> ChampionsTab, TournamentsTab;
  Ref<Assets::SimpleSlider::Scripts::Slider> ScrollSnapRect;
  // The first two go up once and stay up. isChampionsInitialized goes down again at the end of the
  // day, so that new champions can be taken.
  bool infoSliderInitialized = false, isTournamentsInitialized = false, isChampionsInitialized = false;
  // The two for the full lists go down with each new answer, since their rows then show old data.
  bool isChampionsSeeAllInitialized = false, isLeadersSeeAllInitialized = false, _isClosing = false;
  // Null until the first good answer, then replaced by each later one. The full lists are read
  // from it at the click, so it must outlive the filling of the boxes.
  std::shared_ptr<objectLogic::ChampionsResponse> _championsResponse;
  Job _next;

  BOOST_DESCRIBE_CLASS(TournamentsHall, (PopupBase), (OnClose), (),
                       (infoTemplate, TournamentsSection, ChampionsSection, _board, TournamentsProps, ChampionsProps,
                        ChampionsTab, TournamentsTab, ScrollSnapRect, OnChampionsTab, OnTournamentsTab, OnSeeAllClick,
                        OnBackFromSeeAll, OnShowInfo, OnCloseInfo, OnLeaderboardInfo))
};

}  // namespace UIlogic
